#pragma once
#include "engine/scene/ScenePlayer.h"

// The one instance of a plain service.
template <class T>
class Singleton {
public:
    static T* Create() {
        if (!instance) instance = New<T>();
        return instance;
    }
    static T* Instance() { return instance; }
    static void Release() { instance = nullptr; }

private:
    static inline Ptr<T> instance;
};

// A service that is a scene component made by its own creator; the first one made wins, later ones end their object.
template <class T>
class SingletonBehaviour : public Component {
public:
    static T* Instance() {
        if (!mInstance) mInstance = ScenePlayer::FindFirst<T>();
        return mInstance;
    }
    static bool HasInstance() { return mInstance; }

    void Awake() override { CheckInstance(); }
    void OnDestroy() override { mInstance = nullptr; }
    bool CheckInstance() {
        if (mInstance && mInstance != this) {
            Owner()->Destroy();
            return false;
        }
        mInstance = static_cast<T*>(this);
        return true;
    }

protected:
    // On an object of its own that stays for the whole run.
    static T* MakeKept(const std::string& name) {
        auto* object = SceneObject::Create(name);
        object->KeepOverScenes();
        return object->template Add<T>();
    }

private:
    static inline Ref<T> mInstance;
};

// A service that is made on first use, lives for the whole run and is never made again once it was destroyed.
// T::FULL_NAME names its object.
template <class T>
class SingletonPersistentBehaviour : public Component {
public:
    static T* Instance() {
        if (mApplicationIsQuitting || ScenePlayer::IsShutDown()) return nullptr;
        if (!mInstance) {
            auto found = ScenePlayer::FindAll<T>();
            if (!found.empty()) mInstance = found.front();
            if (found.size() > 1) return mInstance;
            if (!mInstance) {
                std::string name = "(singleton)";  // in one expression g++ warns of what is not there
                name += T::FULL_NAME;
                mInstance = SceneObject::Create(name)->template Add<T>();
            }
            mInstance->Owner()->KeepOverScenes();
        }
        return mInstance;
    }
    static bool IsValidInstance() { return !mApplicationIsQuitting && mInstance; }
    static void Release() {
        if (mInstance) mInstance->Owner()->Destroy();
    }
    void OnDestroy() override {
        mApplicationIsQuitting = !ScenePlayer::IsShutDown();
        mInstance = nullptr;
    }

    static inline bool mApplicationIsQuitting = false;

private:
    static inline Ref<T> mInstance;
};

// A service that is made as a component by whoever needs it, and ends with its object. The first one counts; whatever
// object gets a second one ends.
template <class T>
class BCSingleton : public Component {
public:
    static T* Instance() { return instance; }
    static T* CreateCore(bool dontDestroy = false) {
        if (instance) return instance;
        auto* object = SceneObject::Create(ComponentType::Of<T>().name);
        if (dontDestroy) object->KeepOverScenes();
        return object->template Add<T>();
    }
    static void DestroyCore() {
        if (instance) instance->Owner()->Destroy();
    }

    void Awake() final {
        if (instance) return Owner()->Destroy();
        instance = static_cast<T*>(this), m_IsInstance = true;
        OnSingletonAwake();
    }
    void OnDestroy() final {
        if (!std::exchange(m_IsInstance, false)) return;
        instance = nullptr;
        OnSingletonDestroy();
    }

protected:
    virtual void OnSingletonAwake() {}
    virtual void OnSingletonDestroy() {}

private:
    static inline Ref<T> instance;
    bool m_IsInstance = false;
};

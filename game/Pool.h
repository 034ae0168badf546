#pragma once
#include "engine/base/Number.h"
#include "game/MainSceneBase.h"

// An element of a Pool.
class PoolObject : public PausableBehaviour {
public:
    bool use = false;
    int32_t poolIndex = 0;
    virtual void Alloc() { use = true; }
    virtual void Free() { use = false; }
    virtual void Create() {}  // once, after it is made
    virtual void Dispose() { Owner()->Destroy(); }
    void PausableAwake() override {}
    void PausableStart() override {}
    void PausableUpdate() override {}
    void PausableInPause() override {}
};

// Copies of one template, made in advance and taken in turn.
template <class T>
class Pool {
public:
    std::string name;
    Ref<SceneObject> prefab;
    int32_t capacity = 0;

    void Create(SceneObject* parent) { Create({}, parent, prefab, capacity); }
    void Create(const std::string& header, SceneObject* parent) { Create(header, parent, prefab, capacity); }
    void Create(const std::string& header, SceneObject* parent, SceneObject* from, int32_t count) {
        if (!from) return;
        std::string rootName = header + "Pool(" + from->Name() + ")";
        bool canvas = from->GetRect();
        mRootObject = canvas ? SceneObject::CreateRect(rootName, parent) : SceneObject::Create(rootName);
        if (canvas)
            mRootObject->SetLayer(5);
        else if (parent)
            mRootObject->SetParent(parent, ePlace::KEEP_WORLD);
        for (int32_t i = 0; i < count; ++i) {
            SceneObject* made = from->Clone(mRootObject);
            T* element = made->template Get<T>();
            if (!element) return LogError("Pool: " + from->Name() + " has no such component");
            element->poolIndex = i;
            element->Create();
            made->SetActive(false);
            made->SetName(from->Name() + "-" + ToTextPadded(i, 3));
            mList.push_back(element);
        }
    }
    T* Alloc() {
        for (size_t looked = 0; looked < mList.size(); ++looked) {
            T* element = mList[mNext];
            mNext = (mNext + 1) % mList.size();
            if (element && !element->use) return element->Alloc(), element;
        }
        return nullptr;
    }
    T* AllocForce() {  // takes one that is in use when none is free
        if (T* element = Alloc()) return element;
        if (mList.empty()) return nullptr;
        mNext = (mNext + 1) % mList.size();
        T* element = mList[mNext];
        if (element) element->Alloc();
        return element;
    }
    void FreeAll() {
        for (auto& element : mList)
            if (element) element->Free(), element->Owner()->SetActive(false);
    }
    std::vector<T*> MakeUsingList() const {
        std::vector<T*> list;
        for (auto& element : mList)
            if (element && element->use) list.push_back(element);
        return list;
    }
    void Dispose() {
        for (auto& element : std::exchange(mList, {}))
            if (element) element->Dispose();
        if (mRootObject) mRootObject->Destroy();
        mNext = 0;
    }

private:
    std::vector<Ref<T>> mList;
    size_t mNext = 0;
    Ref<SceneObject> mRootObject;
};

// A timing log that keeps nothing.
struct EtLog {
    static void Start(auto&&...) {}
    static void End(auto&&...) {}
    static void Marker(auto&&...) {}
    static void ss_Start(auto&&...) {}
    static void ss_End(auto&&...) {}
    static void ss_SetType(auto&&...) {}
    static void ss_SetName(auto&&...) {}
    static void ss_SetComment(auto&&...) {}
    static void ss_MinusStart(auto&&...) {}
    static void ss_MinusEnd(auto&&...) {}
};

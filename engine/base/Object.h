#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <type_traits>
#include <unordered_map>
#include <unordered_set>
#include <utility>

// Lives of objects. Everything here belongs to the main thread.
//
//   Ptr<T> job = New<Job>(arguments);   counted; the object's memory goes at the end of the frame in which the last
//                                       Ptr went, so it may end itself from inside its own step or callback
//   Ref<T> opener = job;                looks without holding; empty once the object is destroyed or gone
//
// Both convert to T* and may be members while T is only declared. Counted objects are always made with New.

class Object;

struct ObjectLink {
    Object* object;
    int32_t refs;
};

class Object {
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    // True from the moment in which every Ref to it reads as empty.
    bool IsDestroyed() const { return m_Destroyed; }

protected:
    Object();
    virtual ~Object();
    // Makes every Ref read as empty at once; the memory stays until the last Ptr is gone.
    void MarkDestroyed();

private:
    friend struct ObjectCount;
    ObjectLink* m_Link = nullptr;
    int32_t m_Count = 0;
    bool m_Queued = false;
    bool m_Destroyed = false;
};

struct ObjectCount {
    static void Add(Object* object) { ++object->m_Count; }
    static void Drop(Object* object) {
        if (--object->m_Count == 0) Released(object);
    }
    static ObjectLink* Link(Object* object);
    static void DropLink(ObjectLink* link) {
        if (--link->refs == 0) delete link;
    }
    static void Released(Object* object);
    static void FreeReleased();
};

// Runs while an object tree is copied and notes every Ref that is made meanwhile, so that those which look into the
// original can afterwards be led into the copy.
class RefCopies {
public:
    RefCopies();
    ~RefCopies();
    void Lead(const std::unordered_map<const Object*, Object*>& copies);

    static inline RefCopies* s_Running = nullptr;
    static void Note(void* ref) {
        if (s_Running) [[unlikely]]
            Insert(ref);
    }
    static void Forget(void* ref) {
        if (s_Running) [[unlikely]]
            Erase(ref);
    }

private:
    // Not in the header: every source would compile the set's operations.
    static void Insert(void* ref);
    static void Erase(void* ref);
    RefCopies* m_Outer;
    std::unordered_set<void*> m_Refs;
};

// Called once at the end of every frame (and by tests): deletes what nobody holds any more.
inline void FreeReleasedObjects() { ObjectCount::FreeReleased(); }
// How many counted objects exist; tests look for leaks with it.
int32_t LiveObjects();

template <class T>
class Ptr {
public:
    Ptr() = default;
    Ptr(std::nullptr_t) {}
    Ptr(T* object) : m_Object(object), m_Base(const_cast<std::remove_const_t<T>*>(object)) { Add(); }
    Ptr(const Ptr& other) : m_Object(other.m_Object), m_Base(other.m_Base) { Add(); }
    Ptr(Ptr&& other) noexcept
        : m_Object(std::exchange(other.m_Object, nullptr)), m_Base(std::exchange(other.m_Base, nullptr)) {}
    template <class U>
    requires std::is_convertible_v<U*, T*> Ptr(const Ptr<U>& other) : m_Object(other.Get()), m_Base(other.Base()) {
        Add();
    }
    ~Ptr() {
        if (m_Base) ObjectCount::Drop(m_Base);
    }
    Ptr& operator=(Ptr other) noexcept {
        std::swap(m_Object, other.m_Object);
        std::swap(m_Base, other.m_Base);
        return *this;
    }

    T* Get() const { return m_Object; }
    T* operator->() const { return m_Object; }
    operator T*() const { return m_Object; }
    Object* Base() const { return m_Base; }

private:
    void Add() {
        if (m_Base) ObjectCount::Add(m_Base);
    }
    T* m_Object = nullptr;
    Object* m_Base = nullptr;
};

template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : m_Object(object), m_Link(object ? ObjectCount::Link(Base(object)) : nullptr) { Add(); }
    Ref(const Ref& other) : m_Object(other.m_Object), m_Link(other.m_Link) { Add(); }
    Ref(Ref&& other) noexcept
        : m_Object(std::exchange(other.m_Object, nullptr)), m_Link(std::exchange(other.m_Link, nullptr)) {
        RefCopies::Note(this);
    }
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.Get())) {}
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ptr<U>& other) : Ref(static_cast<T*>(other.Get())) {}
    ~Ref() {
        RefCopies::Forget(this);
        if (m_Link) ObjectCount::DropLink(m_Link);
    }
    Ref& operator=(Ref other) noexcept {
        std::swap(m_Object, other.m_Object);
        std::swap(m_Link, other.m_Link);
        RefCopies::Note(this);
        return *this;
    }

    T* Get() const { return m_Link && m_Link->object ? m_Object : nullptr; }
    T* operator->() const { return Get(); }
    operator T*() const { return Get(); }

private:
    static Object* Base(T* object) { return const_cast<std::remove_const_t<T>*>(object); }
    void Add() {
        RefCopies::Note(this);
        if (m_Link) ++m_Link->refs;
    }
    T* m_Object = nullptr;  // RefCopies knows this layout
    ObjectLink* m_Link = nullptr;
};

template <class T, class... A>
Ptr<T> New(A&&... arguments) {
    return Ptr<T>(new T(std::forward<A>(arguments)...));
}

template <class T, class U>
T* As(U* object) {
    return dynamic_cast<T*>(object);
}
template <class T, class U>
T* As(const Ptr<U>& object) {
    return dynamic_cast<T*>(object.Get());
}
template <class T, class U>
T* As(const Ref<U>& object) {
    return dynamic_cast<T*>(object.Get());
}

// A callback that may come late is bound to a Scope that its owner holds; when the Scope goes, the callback is dropped.
class Scope {
public:
    Scope() = default;
    Scope(const Scope&) = delete;
    Scope& operator=(const Scope&) = delete;

    template <class F>
    auto Bind(F function) const {
        return [alive = std::weak_ptr<char>(m_Alive), function = std::move(function)](auto&&... arguments) mutable {
            if (auto held = alive.lock()) function(std::forward<decltype(arguments)>(arguments)...);
        };
    }
    // Drops every callback that was bound until now.
    void Reset() { m_Alive = Alive(); }

private:
    static std::shared_ptr<char> Alive();
    std::shared_ptr<char> m_Alive = Alive();
};

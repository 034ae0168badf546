#pragma once
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/base/Base.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class CanvasRect;

ENUM(ePlace, KEEP_LOCAL, KEEP_WORLD);  // what stays when the parent changes: the local values, or the place on screen
ENUM(eSearch, ALL, ACTIVE);            // ACTIVE leaves out what is inactive in the hierarchy

// A thing in a scene: a name, a parent, ordered children (the last is drawn on top), a placement and components.
// The tree holds it; everybody else keeps a Ref<SceneObject>, which is empty from Destroy() on. Its memory goes at the
// end of the frame, so it may be destroyed from inside its own components.
class SceneObject final : public Object {
public:
    // Without a parent it belongs to the active scene, as the last of the top-level objects.
    static SceneObject* Create(std::string name, SceneObject* parent = nullptr);
    static SceneObject* CreateRect(std::string name, SceneObject* parent = nullptr);  // with a CanvasRect

    // Ends this object and all below it at once: their components get OnDisable and OnDestroy, and every Ref is empty.
    void Destroy();
    // A copy of this object and all below it, named "<name>(Clone)", with the same local placement. `before` gets the
    // copy before any of its components awakes.
    SceneObject* Clone(SceneObject* parent = nullptr, const std::function<void(SceneObject&)>& before = {}) const;
    // Lives on when scenes are replaced. Holds for top-level objects.
    void KeepOverScenes();

    const std::string& Name() const { return m_Name; }
    void SetName(std::string name) { m_Name = std::move(name); }

    // --- Tree
    SceneObject* Parent() const { return m_Parent; }
    void SetParent(SceneObject* parent, ePlace place = ePlace::KEEP_LOCAL);       // becomes the last child
    const std::vector<Ptr<SceneObject>>& Children() const { return m_Children; }  // copy it before changing the tree
    int32_t ChildCount() const { return static_cast<int32_t>(m_Children.size()); }
    SceneObject* Child(int32_t index) const;  // none outside
    int32_t SiblingIndex() const;
    void SetSiblingIndex(int32_t index);  // past the end = last
    void SetFirstSibling() { SetSiblingIndex(0); }
    void SetLastSibling() { SetSiblingIndex(INT32_MAX); }
    bool IsBelow(const SceneObject* other) const;  // or the object itself

    // --- Activity
    bool ActiveSelf() const { return m_ActiveSelf; }
    bool ActiveInHierarchy() const { return m_Active; }
    void SetActive(bool active);
    void SetActiveChildren(bool active);

    int32_t Layer() const { return m_Layer; }  // 0 to 31
    void SetLayer(int32_t layer) { m_Layer = layer; }
    void SetLayerBelow(int32_t layer);  // of this object and all below it

    // --- Placement. Of a canvas object x and y of the local position follow from its rectangle, and can be written
    // too.
    Vec3 LocalPosition() const;
    void SetLocalPosition(Vec3 position);
    const Quat& LocalRotation() const { return m_Rotation; }
    void SetLocalRotation(const Quat& rotation);
    Vec3 LocalEuler() const { return m_Rotation.EulerDegrees(); }
    void SetLocalEuler(Vec3 degrees);
    void SetLocalTurn(float degrees) { SetLocalEuler({0, 0, degrees}); }  // about z, counter-clockwise
    Vec3 LocalScale() const { return m_Scale; }
    void SetLocalScale(Vec3 scale);
    void SetLocalScale(float scale) { SetLocalScale({scale, scale, scale}); }

    // From this object's space to the world's (for a canvas: the canvas units).
    const Matrix44& World() const {
        if (!m_WorldValid) Place();
        return m_World;
    }
    Vec3 Position() const { return World().Position(); }
    void SetPosition(Vec3 position);
    Quat Rotation() const;
    void SetRotation(const Quat& rotation);
    Vec3 WorldScale() const;
    Vec3 ToWorld(Vec3 local) const { return World().Point(local); }
    Vec3 ToLocal(Vec3 world) const { return World().Inverse().Point(world); }

    CanvasRect* GetRect() const { return m_Rect; }  // none when it is no canvas object

    // --- Components. T may also be an interface that components implement.
    template <class T>
    T* Add();
    template <class T, class F>
    T* Add(F setUp);  // setUp(T&) runs before the component awakes
    template <class T>
    T* Get() const;  // the first one, or none
    template <class T>
    T* GetOrAdd();
    template <class T>
    std::vector<T*> GetAll() const;
    const std::vector<Ptr<Component>>& Components() const { return m_Components; }

    // The object itself first, then its children in order, depth first.
    template <class T>
    T* GetBelow(eSearch search = eSearch::ALL) const;
    template <class T>
    std::vector<T*> GetAllBelow(eSearch search = eSearch::ALL) const;
    // The nearest one on the object itself or above it.
    template <class T>
    T* GetAbove() const;
    SceneObject* FindBelow(std::string_view name) const;        // the object itself first, inactive ones included
    SceneObject* FindChild(std::string_view nameOrPath) const;  // a direct child, or "child/grandchild"
    // Calls visit(SceneObject&) for this object and all below it in tree order; the tree must not change meanwhile.
    template <class F>
    void ForAllBelow(F&& visit);

    // Something that a canvas above may draw has changed.
    void MarkChanged();

private:
    friend class ScenePlayer;
    friend class TemplateStore;
    friend class Component;
    friend class CanvasRect;
    friend class Graphic;
    friend class Canvas;
    friend struct CanvasWalk;
    friend struct SceneWorld;
    explicit SceneObject(std::string name);
    ~SceneObject() override;
    void FindCanvasParts();
    Component* Attach(Ptr<Component> component, const ComponentType& type);
    std::vector<Ptr<SceneObject>>& Siblings() const;
    void Insert(SceneObject* parent, struct SceneRoots* scene);
    void TakeOut();
    void RefreshActive();
    void PlacementChanged();
    void Place() const;
    void End();
    Ptr<SceneObject> Copy(std::unordered_map<const Object*, Object*>& copies) const;

    // What drawing reads stands together.
    mutable bool m_WorldValid = false;
    bool m_ActiveSelf = true, m_Active = false;
    bool m_Changed = true;      // this object or one below it, since its canvas was last drawn
    int32_t m_CanvasRoles = 0;  // of all its components
    CanvasRect* m_Rect = nullptr;
    Component* m_Graphic = nullptr;  // the first of its graphics
    SceneObject* m_Parent = nullptr;
    std::vector<Ptr<SceneObject>> m_Children;
    std::vector<Ptr<Component>> m_Components;
    mutable Matrix44 m_World;
    Quat m_Rotation;
    Vec3 m_Scale{1, 1, 1}, m_Position;
    int32_t m_Layer = 0;
    struct SceneRoots* m_Scene = nullptr;  // of a top-level object
    std::string m_Name;
};

// ---------------------------------------------------------------------------------------------------------------------

template <class T>
T* SceneObject::Get() const {
    for (auto& component : m_Components)
        if (T* found = dynamic_cast<T*>(component.Get())) return found;
    return nullptr;
}
template <class T>
T* Component::Get() const {
    return m_Owner ? m_Owner->Get<T>() : nullptr;
}
template <class T>
std::vector<T*> SceneObject::GetAll() const {
    std::vector<T*> found;
    for (auto& component : m_Components)
        if (T* one = dynamic_cast<T*>(component.Get())) found.push_back(one);
    return found;
}
template <class T, class F>
T* SceneObject::Add(F setUp) {
    T* made = new T();
    Ptr<Component> held(made);
    setUp(*made);
    Attach(held, ComponentType::Of<T>());
    return made;
}
template <class T>
T* SceneObject::Add() {
    return Add<T>([](T&) {});
}
template <class T>
T* SceneObject::GetOrAdd() {
    T* found = Get<T>();
    return found ? found : Add<T>();
}
template <class F>
void SceneObject::ForAllBelow(F&& visit) {
    visit(*this);
    for (auto& child : m_Children) child->ForAllBelow(visit);
}
template <class T>
T* SceneObject::GetBelow(eSearch search) const {
    if (search == eSearch::ACTIVE && !m_Active) return nullptr;
    if (T* found = Get<T>()) return found;
    for (auto& child : m_Children)
        if (T* found = child->GetBelow<T>(search)) return found;
    return nullptr;
}
template <class T>
std::vector<T*> SceneObject::GetAllBelow(eSearch search) const {
    std::vector<T*> found;
    const_cast<SceneObject*>(this)->ForAllBelow([&](SceneObject& object) {
        if (search == eSearch::ACTIVE && !object.m_Active) return;
        for (auto& component : object.m_Components)
            if (T* one = dynamic_cast<T*>(component.Get())) found.push_back(one);
    });
    return found;
}
template <class T>
T* SceneObject::GetAbove() const {
    for (auto* object = this; object; object = object->m_Parent)
        if (T* found = object->Get<T>()) return found;
    return nullptr;
}

template <class T>
ComponentType ComponentType::Describe() {
    ComponentType type{NameOf(typeid(T).name()), T::FRAME_ORDER, T::CANVAS_ROLE, true, true, true, nullptr, nullptr};
    if constexpr (requires { &T::Update; }) type.updates = !std::is_same_v<decltype(&T::Update), void (Component::*)()>;
    if constexpr (requires { &T::LateUpdate; })
        type.lateUpdates = !std::is_same_v<decltype(&T::LateUpdate), void (Component::*)()>;
    if constexpr (requires { &T::Start; }) type.starts = !std::is_same_v<decltype(&T::Start), void (Component::*)()>;
    if constexpr (std::is_default_constructible_v<T>) type.make = []() -> Component* { return new T(); };
    if constexpr (std::is_copy_constructible_v<T>)
        type.copy = [](const Component& other) -> Component* { return new T(static_cast<const T&>(other)); };
    return type;
}

#include "engine/scene/SceneObject.h"

#include <algorithm>

#include "engine/canvas/CanvasRect.h"
#include "engine/scene/SceneWorld.h"

namespace {
// Calls visit for each element though it may change the list: what went is not called, what is new is.
template <class T, class F>
void ForEachStill(std::vector<Ptr<T>>& list, F&& visit) {
    for (size_t i = 0; i < list.size();) {
        Ptr<T> one = list[i];
        visit(*one);
        if (i < list.size() && list[i].Get() == one.Get()) ++i;
    }
}
}  // namespace

SceneObject::SceneObject(std::string name) : m_Name(std::move(name)) {}

SceneObject::~SceneObject() {
    for (auto& component : m_Components) component->m_Owner = nullptr;
    for (auto& child : m_Children) child->m_Parent = nullptr;
}

SceneObject* SceneObject::Create(std::string name, SceneObject* parent) {
    Ptr<SceneObject> object(new SceneObject(std::move(name)));
    object->Insert(parent, &SceneWorld::Get().ForNew());
    return object;
}

SceneObject* SceneObject::CreateRect(std::string name, SceneObject* parent) {
    SceneObject* object = Create(std::move(name), parent);
    object->Add<CanvasRect>();
    return object;
}

void SceneObject::Destroy() {
    if (IsDestroyed()) return;
    Ptr<SceneObject> held(this);
    End();
    if (m_Parent) m_Parent->MarkChanged();
    TakeOut();
    m_Parent = nullptr;
    if (auto& world = SceneWorld::Get(); world.room < 0) world.waiting.push_back(std::move(held));
}

void SceneObject::End() {
    if (IsDestroyed()) return;
    m_Active = false;
    --SceneWorld::Get().room;
    MarkDestroyed();
    ForEachStill(m_Components, [](Component& component) { component.End(); });
    ForEachStill(m_Children, [](SceneObject& child) { child.End(); });
}

SceneObject* SceneObject::Clone(SceneObject* parent, const std::function<void(SceneObject&)>& before) const {
    std::unordered_map<const Object*, Object*> copies;
    Ptr<SceneObject> copy;
    {
        RefCopies refs;
        copy = Copy(copies);
        refs.Lead(copies);
    }
    copy->m_Name += "(Clone)";
    if (before) before(*copy);
    copy->Insert(parent, &SceneWorld::Get().ForNew());
    return copy;
}

Ptr<SceneObject> SceneObject::Copy(std::unordered_map<const Object*, Object*>& copies) const {
    Ptr<SceneObject> copy(new SceneObject(m_Name));
    copies.emplace(this, copy.Get());
    copy->m_Position = m_Position, copy->m_Rotation = m_Rotation, copy->m_Scale = m_Scale;
    copy->m_Layer = m_Layer, copy->m_ActiveSelf = m_ActiveSelf;
    for (auto& component : m_Components) {
        auto* type = component->m_Type;
        if (!type->copy) {
            LogError(type->name + " of \"" + m_Name + "\" cannot be copied");
            continue;
        }
        Ptr<Component> other(type->copy(*component));
        copies.emplace(component.Get(), other.Get());
        copy->Attach(other, *type);
    }
    for (auto& child : m_Children) {
        Ptr<SceneObject> below = child->Copy(copies);
        below->m_Parent = copy;
        copy->m_Children.push_back(std::move(below));
    }
    return copy;
}

void SceneObject::FindCanvasParts() {
    CanvasRect* rect = nullptr;
    m_Graphic = nullptr, m_CanvasRoles = 0;
    for (auto& component : m_Components) {
        int32_t role = component->m_Type->canvasRole;
        m_CanvasRoles |= role;
        if (role == eCanvasRole::RECT && !rect) rect = static_cast<CanvasRect*>(component.Get());
        if (role == eCanvasRole::GRAPHIC && !m_Graphic) m_Graphic = component;
    }
    if (std::exchange(m_Rect, rect) != rect) PlacementChanged();
}

Component* SceneObject::Attach(Ptr<Component> component, const ComponentType& type) {
    component->m_Owner = this;
    component->m_Type = &type;
    m_Components.push_back(component);
    FindCanvasParts();
    MarkChanged();
    component->Refresh();
    return component;
}

// --- Tree

std::vector<Ptr<SceneObject>>& SceneObject::Siblings() const {
    return m_Parent ? m_Parent->m_Children : m_Scene->roots;
}

void SceneObject::Insert(SceneObject* parent, SceneRoots* scene) {
    m_Parent = parent;
    m_Scene = parent ? nullptr : scene;
    Siblings().push_back(this);
    m_WorldValid = true, PlacementChanged();
    if (parent) parent->MarkChanged();
    RefreshActive();
}

void SceneObject::TakeOut() {
    if (!m_Parent && !m_Scene) return;
    auto& list = Siblings();
    auto found = std::find_if(list.begin(), list.end(), [&](auto& one) { return one.Get() == this; });
    if (found != list.end()) list.erase(found);
    m_Scene = nullptr;
}

void SceneObject::SetParent(SceneObject* parent, ePlace place) {
    if (parent == m_Parent || IsDestroyed()) return;
    if (parent && (parent->IsBelow(this) || parent->IsDestroyed())) {
        LogError("\"" + m_Name + "\" cannot be put under \"" + parent->m_Name + "\", which is below it or destroyed");
        return;
    }
    Ptr<SceneObject> held(this);
    Matrix44 world;
    if (place == ePlace::KEEP_WORLD) world = World();
    SceneObject* top = this;
    while (top->m_Parent) top = top->m_Parent;
    SceneRoots* scene = top->m_Scene;
    if (m_Parent) m_Parent->MarkChanged();
    TakeOut();
    m_Parent = parent;
    m_Scene = parent ? nullptr : scene;
    if (place == ePlace::KEEP_WORLD) {
        m_WorldValid = true, PlacementChanged();
        Vec3 position;
        (parent ? parent->World().Inverse() * world : world).Split(position, m_Rotation, m_Scale);
        SetLocalPosition(position);
    }
    Insert(parent, scene);
}

void SceneObject::KeepOverScenes() {
    auto& world = SceneWorld::Get();
    if (m_Parent || !m_Scene || m_Scene->asleep || m_Scene == &world.kept) return;
    Ptr<SceneObject> held(this);
    TakeOut();
    m_Scene = &world.kept;
    world.kept.roots.push_back(held);
}

SceneObject* SceneObject::Child(int32_t index) const {
    return index >= 0 && index < ChildCount() ? m_Children[index].Get() : nullptr;
}

int32_t SceneObject::SiblingIndex() const {
    if (!m_Parent && !m_Scene) return 0;
    auto& list = Siblings();
    return static_cast<int32_t>(std::find_if(list.begin(), list.end(), [&](auto& one) { return one.Get() == this; }) -
                                list.begin());
}

void SceneObject::SetSiblingIndex(int32_t index) {
    if (!m_Parent && !m_Scene) return;
    auto& list = Siblings();
    int32_t from = SiblingIndex(), to = std::clamp(index, 0, static_cast<int32_t>(list.size()) - 1);
    if (from < to) std::rotate(list.begin() + from, list.begin() + from + 1, list.begin() + to + 1);
    if (from > to) std::rotate(list.begin() + to, list.begin() + from, list.begin() + from + 1);
    if (from != to && m_Parent) m_Parent->MarkChanged();
}

bool SceneObject::IsBelow(const SceneObject* other) const {
    for (auto* object = this; object; object = object->m_Parent)
        if (object == other) return true;
    return false;
}

SceneObject* SceneObject::FindBelow(std::string_view name) const {
    if (m_Name == name) return const_cast<SceneObject*>(this);
    for (auto& child : m_Children)
        if (SceneObject* found = child->FindBelow(name)) return found;
    return nullptr;
}

SceneObject* SceneObject::FindChild(std::string_view path) const {
    for (auto& child : m_Children)  // names may hold a "/" themselves
        if (child->m_Name == path) return child;
    size_t slash = path.find('/');
    if (slash == path.npos) return nullptr;
    for (auto& child : m_Children)
        if (child->m_Name == path.substr(0, slash))
            if (SceneObject* found = child->FindChild(path.substr(slash + 1))) return found;
    return nullptr;
}

// --- Activity

void SceneObject::SetActive(bool active) {
    if (m_ActiveSelf == active || IsDestroyed()) return;
    m_ActiveSelf = active;
    if (m_Parent) m_Parent->MarkChanged();
    RefreshActive();
}

void SceneObject::SetActiveChildren(bool active) {
    ForEachStill(m_Children, [&](SceneObject& child) { child.SetActive(active); });
}

void SceneObject::RefreshActive() {
    bool active = m_ActiveSelf && !IsDestroyed() && (m_Parent ? m_Parent->m_Active : m_Scene && !m_Scene->asleep);
    if (active == m_Active) return;
    m_Active = active;
    m_Changed = true;
    ForEachStill(m_Components, [](Component& component) { component.Refresh(); });
    ForEachStill(m_Children, [](SceneObject& child) { child.RefreshActive(); });
}

void SceneObject::SetLayerBelow(int32_t layer) {
    ForAllBelow([&](SceneObject& object) { object.m_Layer = layer; });
}

void SceneObject::MarkChanged() {
    for (SceneObject* object = this; object && !object->m_Changed; object = object->m_Parent) object->m_Changed = true;
}

// --- Placement

void SceneObject::PlacementChanged() {
    // Whoever is valid has valid ones above it, so below an invalid one nothing is left to do.
    if (!m_WorldValid) return;
    m_WorldValid = false;
    for (auto& child : m_Children) child->PlacementChanged();
}

void SceneObject::Place() const {
    static const Matrix44 none;
    const Matrix44& above = m_Parent ? m_Parent->World() : none;
    Vec3 position = m_Position;
    if (m_Rect) {
        m_Rect->Measure(m_Parent ? m_Parent->m_Rect : nullptr);
        position = {m_Rect->LocalPoint(), m_Position.z};
    }
    static constexpr Quat straight;
    if (!std::memcmp(&m_Rotation, &straight, sizeof straight)) {  // nearly always: then the axes are only scaled
        const Float4 x = Load4(above.m[0]), y = Load4(above.m[1]), z = Load4(above.m[2]);
        Store4(m_World.m[0], x * m_Scale.x), Store4(m_World.m[1], y * m_Scale.y), Store4(m_World.m[2], z * m_Scale.z);
        Store4(m_World.m[3], x * position.x + y * position.y + z * position.z + Load4(above.m[3]));
    } else {
        m_World = above * Matrix44::TRS(position, m_Rotation, m_Scale);
    }
    m_WorldValid = true;
}

Vec3 SceneObject::LocalPosition() const {
    if (!m_Rect) return m_Position;
    World();
    return {m_Rect->LocalPoint(), m_Position.z};
}

void SceneObject::SetLocalPosition(Vec3 position) {
    if (m_Rect) {
        m_Rect->SetLocalPoint(position.XY());
        if (m_Position.z == position.z) return;
        m_Position.z = position.z;
    } else {
        if (m_Position == position) return;
        m_Position = position;
    }
    PlacementChanged(), MarkChanged();
}

void SceneObject::SetLocalRotation(const Quat& rotation) {
    if (m_Rotation == rotation) return;
    m_Rotation = rotation;
    PlacementChanged(), MarkChanged();
}
void SceneObject::SetLocalEuler(Vec3 degrees) { SetLocalRotation(Quat::Euler(degrees)); }

void SceneObject::SetLocalScale(Vec3 scale) {
    if (m_Scale == scale) return;
    m_Scale = scale;
    PlacementChanged(), MarkChanged();
}

void SceneObject::SetPosition(Vec3 position) { SetLocalPosition(m_Parent ? m_Parent->ToLocal(position) : position); }

Quat SceneObject::Rotation() const { return m_Parent ? m_Parent->Rotation() * m_Rotation : m_Rotation; }
void SceneObject::SetRotation(const Quat& rotation) {
    SetLocalRotation(m_Parent ? m_Parent->Rotation().Inverse() * rotation : rotation);
}

Vec3 SceneObject::WorldScale() const {
    Vec3 position, scale;
    Quat rotation;
    World().Split(position, rotation, scale);
    return scale;
}

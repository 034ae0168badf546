#include "engine/canvas/Graphic.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasRect.h"

Graphic::Graphic(const Graphic& other)
    : Component(other), m_RaycastTarget(other.m_RaycastTarget), m_Material(other.m_Material), m_Color(other.m_Color) {}

void Graphic::SetColor(const ::Color& color) {
    if (m_Color == color) return;
    m_Color = color;
    MarkDirty();
}

void Graphic::SetMaterial(MaterialPtr material) {
    if (m_Material == material) return;
    m_Material = std::move(material);
    if (Owner()) Owner()->MarkChanged();
}

void Graphic::MarkDirty() {
    m_Dirty = true;
    if (Owner()) Owner()->MarkChanged();
}

bool Graphic::HitTest(Vec2 local) const {
    CanvasRect* rect = Owner()->GetRect();
    return rect && rect->LocalRect().Contains(local);
}

::Canvas* Graphic::Canvas() const { return Owner() ? Owner()->GetAbove<::Canvas>() : nullptr; }

const MeshBuilder& Graphic::Mesh() {
    CanvasRect* rect = Owner()->GetRect();
    Rect now = rect ? rect->LocalRect() : Rect{};
    if (std::memcmp(&now, &m_BuiltFor, sizeof now) || IsStale()) {
        m_BuiltFor = now;
        RectChanged();
        m_Dirty = true;
    }
    if (!m_Dirty) return m_Mesh;
    m_Dirty = false;
    m_Mesh.Clear();
    Build(m_Mesh);
    if (Owner()->m_CanvasRoles & eCanvasRole::EFFECT) {
        m_Mesh.ToVertices();
        for (auto& component : Owner()->Components())
            if (component->m_Type->canvasRole == eCanvasRole::EFFECT && component->IsRunning())
                static_cast<MeshEffect*>(component.Get())->Modify(m_Mesh);
    }
    m_Mesh.Measure();
    return m_Mesh;
}

void MeshEffect::Changed() {
    if (!Owner()) return;
    for (auto* graphic : Owner()->GetAll<Graphic>()) graphic->MarkDirty();
}

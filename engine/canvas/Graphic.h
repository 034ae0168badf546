#pragma once
#include "engine/canvas/MeshBuilder.h"
#include "engine/scene/Component.h"

class Canvas;
class Material;
using MaterialPtr = std::shared_ptr<Material>;

// Something that a canvas draws in its object's rectangle. Its triangles are built when something about them changed.
class Graphic : public Component {
public:
    static constexpr int CANVAS_ROLE = eCanvasRole::GRAPHIC;

    const ::Color& Color() const { return m_Color; }
    void SetColor(const ::Color& color);
    void SetAlpha(float alpha) { SetColor(m_Color.WithAlpha(alpha)); }
    // None: ordinary blending. One with a plain shader only says how to blend.
    const MaterialPtr& Material() const { return m_Material; }
    void SetMaterial(MaterialPtr material);
    // Whether it takes touches, wherever HitTest says so.
    bool RaycastTarget() const { return m_RaycastTarget; }
    void SetRaycastTarget(bool target) { m_RaycastTarget = target; }

    virtual void Build(MeshBuilder&) {}      // nothing: it draws nothing and may still take touches
    virtual bool HitTest(Vec2 local) const;  // the rectangle
    void MarkDirty();                        // builds again before the next drawing
    ::Canvas* Canvas() const;                // the nearest one above

    const MeshBuilder& Mesh();  // as drawn, brought up to date

protected:
    Graphic() = default;
    Graphic(const Graphic& other);
    virtual void RectChanged() {}                   // or what IsStale tells of; it is built again right after
    virtual bool IsStale() const { return false; }  // asked before each drawing

private:
    friend struct CanvasWalk;
    Rect m_BuiltFor;
    bool m_Dirty = true;
    bool m_RaycastTarget = true;
    MaterialPtr m_Material;
    MeshBuilder m_Mesh;
    ::Color m_Color;
};

// Lets the graphic beside it take touches only at some points of its rectangle.
class TouchFilter : public Component {
public:
    virtual bool IsRaycastLocationValid(Vec2 local) = 0;
};

// Changes the triangles of the graphic beside it, in the order of the components.
class MeshEffect : public Component {
public:
    static constexpr int CANVAS_ROLE = eCanvasRole::EFFECT;

    virtual void Modify(MeshBuilder& mesh) = 0;

protected:
    void OnEnable() override { Changed(); }
    void OnDisable() override { Changed(); }
    void Changed();
};

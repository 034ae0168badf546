#pragma once
#include <array>

#include "engine/scene/Component.h"

// The rectangle of a canvas object. Stored are the anchors (fractions of the parent's rectangle, (0, 0) lower left),
// the pivot (a fraction of its own), the anchored position and the size delta; writing one never adjusts another.
//   size  = size delta + (anchor maximum - anchor minimum) x parent size
//   pivot point from the parent's lower left corner = parent size x (minimum + (maximum - minimum) x pivot) + anchored
//   position
// Rotation and scale are the object's.
class CanvasRect : public Component {
public:
    static constexpr int CANVAS_ROLE = eCanvasRole::RECT;

    Vec2 AnchorMin() const { return m_AnchorMin; }
    Vec2 AnchorMax() const { return m_AnchorMax; }
    Vec2 Pivot() const { return m_Pivot; }
    Vec2 AnchoredPosition() const { return m_AnchoredPosition; }
    Vec2 SizeDelta() const { return m_SizeDelta; }
    void SetAnchorMin(Vec2 v) { Set(m_AnchorMin, v); }
    void SetAnchorMax(Vec2 v) { Set(m_AnchorMax, v); }
    void SetAnchors(Vec2 v) { Set(m_AnchorMin, v), Set(m_AnchorMax, v); }
    void SetPivot(Vec2 v) { Set(m_Pivot, v); }
    void SetAnchoredPosition(Vec2 v) { Set(m_AnchoredPosition, v); }
    void SetSizeDelta(Vec2 v) { Set(m_SizeDelta, v); }
    // From the anchors' corners to the rectangle's: lower left and upper right.
    Vec2 OffsetMin() const { return m_AnchoredPosition - m_SizeDelta * m_Pivot; }
    Vec2 OffsetMax() const { return m_AnchoredPosition + m_SizeDelta * (Vec2{1, 1} - m_Pivot); }
    void SetOffsetMin(Vec2 v);
    void SetOffsetMax(Vec2 v);

    Vec2 Size() const;
    float Width() const { return Size().x; }
    float Height() const { return Size().y; }
    void SetSize(Vec2 size);  // with the current anchors
    void SetWidth(float width) { SetSize({width, Size().y}); }
    void SetHeight(float height) { SetSize({Size().x, height}); }
    void Fill();  // the parent's whole rectangle

    Rect LocalRect() const;                    // measured from the pivot
    std::array<Vec3, 4> WorldCorners() const;  // lower left, upper left, upper right, lower right
    Vec3 WorldCenter() const;                  // their mean

    // Short ways to the object's own values.
    void SetScale(Vec2 scale);
    void SetTurn(float degrees);

private:
    friend class SceneObject;
    friend class Canvas;
    void Set(Vec2& field, Vec2 value) {
        if (field == value) return;
        field = value;
        Changed();
    }
    void Changed();
    void Measure(const CanvasRect* above) const;
    Vec2 LocalPoint() const;
    void SetLocalPoint(Vec2 point);

    Vec2 m_AnchorMin{0.5f, 0.5f}, m_AnchorMax{0.5f, 0.5f}, m_Pivot{0.5f, 0.5f}, m_AnchoredPosition,
        m_SizeDelta{100, 100};
    mutable Vec2 m_Size, m_ParentSize, m_ParentPivot;  // as of the object's World()
};

inline Vec2 CanvasRect::Size() const {
    if (Owner())
        Owner()->World();
    else
        m_Size = m_SizeDelta;
    return m_Size;
}
inline Rect CanvasRect::LocalRect() const {
    Vec2 size = Size();
    return {-m_Pivot.x * size.x, -m_Pivot.y * size.y, size.x, size.y};
}
// Called with everything above up to date.
inline void CanvasRect::Measure(const CanvasRect* above) const {
    m_ParentSize = above ? above->m_Size : Vec2{};
    m_ParentPivot = above ? above->m_Pivot : Vec2{};
    m_Size = m_SizeDelta + (m_AnchorMax - m_AnchorMin) * m_ParentSize;
}
inline Vec2 CanvasRect::LocalPoint() const {
    return m_ParentSize * (m_AnchorMin + (m_AnchorMax - m_AnchorMin) * m_Pivot) + m_AnchoredPosition -
           m_ParentPivot * m_ParentSize;
}

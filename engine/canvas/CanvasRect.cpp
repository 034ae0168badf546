/*
 * Converts sizes, offsets and points into the stored position and size delta, and gives the
 * corners in world space. Writes go through Set, which calls Changed only when a value differs.
 */
#include "engine/canvas/CanvasRect.h"

#include "engine/scene/SceneObject.h"

void CanvasRect::SetLocalPoint(Vec2 point) {
    // Called for its effect: it brings m_ParentSize and m_ParentPivot up to date before
    // LocalPoint() reads them.
    Size();
    SetAnchoredPosition(m_AnchoredPosition + (point - LocalPoint()));
}

void CanvasRect::Changed() {
    if (!Owner()) return;
    Owner()->PlacementChanged();
    Owner()->MarkChanged();
}

void CanvasRect::SetSize(Vec2 size) {
    Size();
    // With anchors from 0 to 1 in a parent 400 wide, a width of 300 is stored as -100.
    SetSizeDelta(size - (m_AnchorMax - m_AnchorMin) * m_ParentSize);
}

void CanvasRect::SetOffsetMin(Vec2 v) {
    Vec2 change = v - OffsetMin();
    SetSizeDelta(m_SizeDelta - change);
    // Keeps the upper right corner in place: with a change of 10 and pivot 0.5 the size shrinks by
    // 10 and the position moves by 5.
    SetAnchoredPosition(m_AnchoredPosition + change * (Vec2{1, 1} - m_Pivot));
}
void CanvasRect::SetOffsetMax(Vec2 v) {
    Vec2 change = v - OffsetMax();
    SetSizeDelta(m_SizeDelta + change);
    SetAnchoredPosition(m_AnchoredPosition + change * m_Pivot);
}

void CanvasRect::Fill() {
    SetAnchorMin({0, 0}), SetAnchorMax({1, 1});
    SetSizeDelta({}), SetAnchoredPosition({});
}

std::array<Vec3, 4> CanvasRect::WorldCorners() const {
    Rect r = LocalRect();
    const Matrix44& world = Owner()->World();
    return {world.Point({r.x, r.y}), world.Point({r.x, r.YMax()}), world.Point({r.XMax(), r.YMax()}),
            world.Point({r.XMax(), r.y})};
}

Vec3 CanvasRect::WorldCenter() const {
    auto corners = WorldCorners();
    return (corners[0] + corners[1] + corners[2] + corners[3]) / 4;
}

void CanvasRect::SetScale(Vec2 scale) { Owner()->SetLocalScale({scale.x, scale.y, Owner()->LocalScale().z}); }
void CanvasRect::SetTurn(float degrees) { Owner()->SetLocalTurn(degrees); }

/*
 * Groups the placement and look of a view or key frame as plain values, with property names laid
 * over single components as well as whole vectors, so both reach the same storage.
 */
#pragma once
#include "engine/base/Base.h"
#include "engine/base/Math.h"

// Where a view or a key frame stands: layout pixels from the parent's upper left corner, y down, angles in radians.
struct ViewTransformData {
    Vec2 m_Pos, m_Move, m_Size, m_Scale{1, 1};
    float m_Rot = 0;
    Color m_Color{1, 1, 1, 1};
    Vec2 m_Center, m_BasePos;

    PROPERTY(float, X, m_Pos.x)
    PROPERTY(float, Y, m_Pos.y)
    PROPERTY(float, BaseX, m_BasePos.x)
    PROPERTY(float, BaseY, m_BasePos.y)
    PROPERTY(float, MoveX, m_Move.x)
    PROPERTY(float, MoveY, m_Move.y)
    PROPERTY(float, Width, m_Size.x)
    PROPERTY(float, Height, m_Size.y)
    PROPERTY(float, ScaleX, m_Scale.x)
    PROPERTY(float, ScaleY, m_Scale.y)
    PROPERTY(float, CenterX, m_Center.x)
    PROPERTY(float, CenterY, m_Center.y)
    PROPERTY(float, Rot, m_Rot)
    PROPERTY(const Color&, Col, m_Color)
    PROPERTY(Vec2, Pos, m_Pos)
    PROPERTY(Vec2, Move, m_Move)
    PROPERTY(Vec2, Size, m_Size)
    PROPERTY(Vec2, Scale, m_Scale)
    PROPERTY(Vec2, Center, m_Center)
    float Left() const { return m_Pos.x + m_BasePos.x; }
    // The base position is added to the own one, m_Move is not: y 30 with base y 100 gives 130.
    float Top() const { return m_Pos.y + m_BasePos.y; }
    // Called for a key frame with a plain transform as the target, this copies the common part and
    // leaves out the handles.
    void CopyTo(ViewTransformData& other) const { other = *this; }
};

// A key frame's transform; the handles are absolute move values.
struct AnimViewTransformData : ViewTransformData {
    Vec2 m_MoveBezierNext, m_MoveBezierPrev;

    PROPERTY(Vec2, MoveBezierNext, m_MoveBezierNext)
    PROPERTY(Vec2, MoveBezierPrev, m_MoveBezierPrev)
    PROPERTY(float, MoveBezierNextX, m_MoveBezierNext.x)
    PROPERTY(float, MoveBezierNextY, m_MoveBezierNext.y)
    PROPERTY(float, MoveBezierPrevX, m_MoveBezierPrev.x)
    PROPERTY(float, MoveBezierPrevY, m_MoveBezierPrev.y)
    using ViewTransformData::CopyTo;
    // The using line above keeps the base overload visible, which this one would otherwise hide.
    void CopyTo(AnimViewTransformData& other) const { other = *this; }
};

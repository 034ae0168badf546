#pragma once
#include "engine/base/Base.h"
#include "engine/base/Math.h"
#include "engine/scene/Listeners.h"

class Graphic;
class SceneObject;

ENUM(ePointerEvent, ENTER, EXIT, DOWN, UP, CLICK, BEGIN_DRAG, DRAG, END_DRAG, SCROLL, NUM);

// One finger (or the mouse). Positions are screen pixels from the lower left corner.
struct PointerData {
    int32_t m_Id = 0;
    Vec2 m_Position, m_PressPosition;
    Vec2 m_Delta;        // since the last frame
    float m_Scroll = 0;  // of the wheel; up is positive
    bool m_Dragging = false;
    Ref<Graphic> m_Hit;          // the topmost graphic under it now
    Ref<SceneObject> m_Pressed;  // whose handler took the press
    Ref<SceneObject> m_Dragged;  // whose handler takes the drag
};

// Implemented by components that take touches. An event goes from the graphic hit to the nearest object on or above it
// with a running component that handles this kind; all such components of that object get it.
class PointerHandler {
public:
    virtual ~PointerHandler() = default;
    virtual bool Handles(ePointerEvent kind) const = 0;
    virtual void OnPointer(ePointerEvent kind, const PointerData& pointer) = 0;
};

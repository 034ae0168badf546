#pragma once
#include "engine/canvas/PointerEvents.h"

// Turns the frame's touches into pointer events: one pointer a finger; the topmost hit wins; a click is a release over
// the object that took the press, also after a drag, and comes before the end of the drag.
class CanvasInput {
public:
    static void Frame();  // reads Input; called at the start of a frame
    static void SetDragThreshold(int32_t pixels);
    // Sends an event from this object upwards; the object whose component took it, or none.
    static SceneObject* Send(SceneObject* from, ePointerEvent kind, const PointerData& pointer);
    static SceneObject* HandlerOf(SceneObject* from, ePointerEvent kind);
    static const PointerData* Pointer(int32_t id);  // none when that finger is not down
    static void Reset();
};

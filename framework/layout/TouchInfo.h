#pragma once
#include "engine/base/Base.h"
#include "engine/base/Math.h"

ENUM(TouchState, BEGAN, ENDED, MOVED);
ENUM(TouchSwipeDirection, None, Up, Down, Left, Right);

// One touch in one frame.
struct TouchInfo {
    Vec3 appPosition;                         // in the coordinates of the layouts
    int32_t id = 0;                           // of the finger; 0 and 1 are the mouse buttons
    Vec3 position, prevPosition, delta;       // screen pixels from the upper left corner, y down
    Vec3 nativePosition, nativePrevPosition;  // from the lower left corner, y up
    TouchState state = TouchState::BEGAN;
    double startTime = 0;  // game time at which the finger went down
    Vec3 startPosition;
    float touchedTime = 0;

    // From a native position and the finger's record of the frame before (ui/InputManager.cpp).
    static TouchInfo CreateBegan(int32_t id, float x, float y, float z);
    static TouchInfo CreateMoved(int32_t id, float x, float y, float z, const TouchInfo* prevInfo);
    static TouchInfo CreateEnded(int32_t id, const TouchInfo& prevInfo);  // where the finger was last seen

    const Vec3& renderPosition() const { return appPosition; }
    float x() const { return position.x; }
    float y() const { return position.y; }
    bool isBegan() const { return state == TouchState::BEGAN; }
    bool isMoved() const { return state == TouchState::MOVED; }
    bool isEnded() const { return state == TouchState::ENDED; }
    bool IsBegan() const { return isBegan(); }
    bool IsMoved() const { return isMoved(); }
    bool IsEnded() const { return isEnded(); }
    // Of a touch that ended while it moved fast, far enough from where it began.
    TouchSwipeDirection GetSwipeDirection() const;
};

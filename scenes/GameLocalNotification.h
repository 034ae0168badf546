#pragma once
#include "engine/base/Base.h"

// Plans the reminders that the device shows while the game is away.
class GameLocalNotification : public Object {
public:
    void ContWaitMain();  // once a frame
    void SetOnApplicationPause(bool paused);
};

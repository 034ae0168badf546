#pragma once
#include "engine/base/DateTime.h"
#include "engine/base/Object.h"

// Reminders that the device shows while the game is not in front.
class LocalNotification : public Object {
public:
    static inline DateTime m_StaminaRecorveryTime;  // when the stamina will be full; the default = not known
};

#pragma once
#include <array>

#include "data/player/GameUser.h"

// Plans the reminders that the device shows while the game is away, as far as the player wants them.
class GameLocalNotification : public Object {
public:
    // Also a reminder's id on the device.
    ENUM(eUseType, STAMINA, DISPATCH_A, DISPATCH_B, DISPATCH_C, DISPATCH_D, DISPATCH_E, CORP_GVG_AM_1, CORP_GVG_AM_2,
         CORP_GVG_AM_3, CORP_GVG_PM_1, CORP_GVG_PM_2, CORP_GVG_PM_3, START_GVG_AM_1, START_GVG_AM_2, START_GVG_AM_3,
         START_GVG_PM_1, START_GVG_PM_2, START_GVG_PM_3, PLZ_RELOGIN, NUM);
    static_assert(eUseType::PLZ_RELOGIN == 18);

    void ContWaitMain();  // once a frame
    void SetOnApplicationPause(bool pause);
    void SetNotificationRequest(const std::string& text, int32_t second, int32_t type);  // so many seconds from now
    void SetNotificationCancel(int32_t type);
    void SetNotificationCancelAll();
    void SetStaminaRecorveryTime(const DateTime& time) { m_StaminaRecorveryTime = time; }

    // When the stamina will be full; the default = not known.
    static inline DateTime& m_StaminaRecorveryTime = GameUser::m_StaminaFullTime;

private:
    std::array<bool, 4> m_IsEnable{};  // as last read from the options
};

#include "scenes/GameLocalNotification.h"

#include <cmath>

#include "data/GameClock.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameTextData.h"
#include "data/player/GameOption.h"
#include "game/GameUpdate.h"
#include "platform/LocalNotificationManager.h"

namespace {
using Use = GameLocalNotification::eUseType;
enum { OPERATION, STAMINA, DISPATCH, CONFLICT };  // the player's switches
struct Group {
    int32_t number, first, last;
};
constexpr Group GROUPS[] = {{OPERATION, Use::PLZ_RELOGIN, Use::PLZ_RELOGIN},
                            {DISPATCH, Use::DISPATCH_A, Use::DISPATCH_E},
                            {STAMINA, Use::STAMINA, Use::STAMINA},
                            {CONFLICT, Use::CORP_GVG_AM_1, Use::START_GVG_PM_3}};

// Noon or eight in the evening, whichever is nearer to the time of day; hours and minutes count as one number.
int32_t ReminderHour(const DateTime& now) {
    int32_t time = now.Hour() * 100 + now.Minute();
    auto distance = [time](int32_t to) {
        int32_t far = std::abs(time - to);
        return far > 1200 ? 2400 - far : far;
    };
    return distance(1200) < distance(2000) ? 12 : 20;
}
int32_t SecondsUntil(const DateTime& time, const DateTime& now) { return ToInt((time - now).TotalSeconds()); }
}  // namespace

void GameLocalNotification::ContWaitMain() {
    for (auto& [number, first, last] : GROUPS) {
        if (!m_IsEnable[number] || GameOption::m_PushNoticeFg[number]) continue;
        for (int32_t type = first; type <= last; ++type) SetNotificationCancel(type);
    }
    m_IsEnable = GameOption::m_PushNoticeFg;
}

void GameLocalNotification::SetOnApplicationPause(bool pause) {
    if (!pause) {
        SetNotificationCancel(Use::PLZ_RELOGIN);
        SetNotificationCancel(Use::STAMINA);
        return;
    }
    DateTime now = GameUpdate::Instance()->Clock()->GetServerClock();
    if (m_IsEnable[OPERATION]) {
        DateTime target = now.Date().AddDays(3).AddHours(ReminderHour(now));
        SetNotificationRequest(GameTextData::GetTextData(GameTextData::eTextNo::RELOGIN_NOTICE),
                               SecondsUntil(target, now), Use::PLZ_RELOGIN);
    }
    if (m_IsEnable[STAMINA] && m_StaminaRecorveryTime != DateTime())
        SetNotificationRequest(ComMes(common_StaminaFull), SecondsUntil(m_StaminaRecorveryTime, now), Use::STAMINA);
}

void GameLocalNotification::SetNotificationRequest(const std::string& text, int32_t second, int32_t type) {
    if (second < 0) return;
    for (auto& [number, first, last] : GROUPS)
        if (type >= first && type <= last && !m_IsEnable[number]) return;
    if (auto* manager = LocalNotificationManager::Instance()) manager->SetNotification(text, second, type);
}

void GameLocalNotification::SetNotificationCancel(int32_t type) { LocalNotificationManager::CancelNotification(type); }
void GameLocalNotification::SetNotificationCancelAll() {
    for (int32_t type = 0; type < Use::NUM; ++type) SetNotificationCancel(type);
}

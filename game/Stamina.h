#pragma once
#include "data/GameClock.h"
#include "data/GameDefine.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"

// Strength for fights, the header's or an event's. It comes back by itself up to its most. `next`: when a point does;
// none when nothing is missing, or the server has told no interval.
struct Stamina {
    int32_t now = 0, max = 0;
    DateTime next;

    void Recover(int32_t seconds) {
        if (max <= 0 || now >= max || next == DateTime()) return;
        for (const DateTime clock = GameClock::ServerNow(); clock > next; next = next.AddSeconds(seconds))
            if (++now >= max || seconds <= 0) {
                next = {};
                return;
            }
    }
    // How long until the next point.
    std::string RestText() const {
        const TimeSpan rest = next == DateTime() ? TimeSpan() : next.AddSeconds(1) - GameClock::ServerNow();
        return ComMes(common_ClockAnother, {DateTimeExtension::ToStringMMSS(std::max(rest, TimeSpan()))});
    }
};

// The player's strength for quests, with what has come back by now. The header asks all the time; where there is none,
// whoever needs the figure asks.
inline int32_t RecoverStamina() {
    Stamina points{GameUser::m_Stamina, GameUser::m_MaxStamina, GameUser::m_StaminaRecoverTime};
    points.Recover(GameDefine::QuestPointRecoverySec());
    GameUser::m_StaminaRecoverTime = points.next;
    return GameUser::m_Stamina = points.now;
}

#pragma once
#include "engine/base/Base.h"
#include "framework/util/OfPlayer.h"

// What the tournament's screen shows; the guild's reply tells it on the way there.
struct MenuGuildTournamentTypes {
    static inline OfPlayer<int32_t> m_gvgLeagueZone = 1, m_gvgEventType = 0, m_gvgLogoImage = 0;
};

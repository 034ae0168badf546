#pragma once
#include <cstdio>
#include <cstdlib>

#include "engine/base/Clock.h"

// Tests and measurements begin at one moment, a quiet morning, as play scripts do (tools/play); GAME_TIME="2026-12-31
// 23:59" tries another one. False when that is no time.
inline bool BeginTestTime() {
    const char* asked = std::getenv("GAME_TIME");
    const auto begin = DateTime::Parse(asked ? asked : "2026-06-17 08:00", "yyyy-MM-dd HH:mm");
    if (begin) return Clock::Move(begin->ToUtc() - DateTime::UtcNow()), true;
    std::fputs("GAME_TIME is no time like \"2026-12-31 23:59\"\n", stderr);
    return false;
}

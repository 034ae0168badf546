#pragma once
#include <cstdio>
#include <cstdlib>

#include "engine/base/Clock.h"

// Tests and measurements begin at one moment, a quiet morning, as play scripts do (tools/play); GAME_TIME="2026-12-31
// 23:59" tries another one. None when that is no time.
inline std::optional<DateTime> TestTime() {
    const char* asked = std::getenv("GAME_TIME");
    const auto begin = DateTime::Parse(asked ? asked : "2026-06-17 08:00", "yyyy-MM-dd HH:mm");
    return begin ? std::optional(begin->ToUtc()) : std::nullopt;
}
inline bool BeginTestTime() {
    if (const auto begin = TestTime()) return Clock::Move(*begin - DateTime::UtcNow()), true;
    std::fputs("GAME_TIME is no time like \"2026-12-31 23:59\"\n", stderr);
    return false;
}
// What others do as time passes hangs on the very second, and a busy machine takes some: here the clock stands.
struct StandingClock {
    StandingClock() { Clock::FollowFrames(TestTime()); }
    ~StandingClock() { Clock::FollowFrames({}); }
};

#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>

#include "engine/base/Clock.h"

// All tests begin at one moment, a quiet morning; GAME_TIME="2026-12-31 23:59" tries another one, as in tools/play.
int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    const char* asked = std::getenv("GAME_TIME");
    const auto begin = DateTime::Parse(asked ? asked : "2026-06-17 08:00", "yyyy-MM-dd HH:mm");
    if (!begin) return std::fprintf(stderr, "GAME_TIME is no time like \"2026-12-31 23:59\"\n"), 2;
    Clock::Move(begin->ToUtc() - DateTime::UtcNow());
    return RUN_ALL_TESTS();
}

#include "engine/device/GameLoop.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"

namespace {
TEST(GameLoop, TriesAFullDiskNowAndThen) {
    Clock::FollowFrames(DateTime(2030, 1, 1));
    (void)AppPreferences().Open("/proc/nothing/preferences");
    AppPreferences().SetInt("volume", 3);
    LogCapture log;
    for (int32_t frame = 0; frame < 30 * 60; ++frame) GameLoop::Frame(1 / 30.0, GameLoop::eDrawing::SKIP);
    EXPECT_GE(log.Count("cannot be saved"), 2);
    EXPECT_LE(log.Count("cannot be saved"), 6);
    (void)AppPreferences().Open("");
    GameLoop::Shutdown();
    Clock::Reset();
}

TEST(GameLoop, AHurryHoldsForOneFrameAndNotForLong) {
    const double usual = GameLoop::Pace();
    GameLoop::Hurry();
    EXPECT_LT(GameLoop::Pace(), usual);
    EXPECT_EQ(GameLoop::Pace(), usual);
    double waited = 0;
    do GameLoop::Hurry();
    while ((waited += GameLoop::Pace()) < 10);
    GameLoop::Hurry();
    EXPECT_EQ(GameLoop::Pace(), usual) << "a lost answer keeps the processor busy";
    GameLoop::Hurry();
    GameLoop::Answered();
    EXPECT_LT(GameLoop::Pace(), usual) << "on a slow line the steps after each answer are slow, too";
}
}  // namespace

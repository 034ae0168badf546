#include "engine/device/Input.h"

#include <gtest/gtest.h>

namespace {
std::string Phases() {
    std::string all;
    for (auto& touch : Input::Touches()) all += std::to_string(touch.id) + "BMSEC"[touch.phase];
    return all;
}

TEST(Input, AQuickSwipeIsSeenToBeginToMoveAndToEnd) {
    Input::BeginFrame();
    Input::AddTouch(0, eTouchPhase::BEGAN, {10, 20});
    for (float y : {40, 60}) Input::AddTouch(0, eTouchPhase::MOVED, {10, y});
    Input::AddTouch(0, eTouchPhase::ENDED, {10, 70});
    Input::AddTouch(0, eTouchPhase::BEGAN, {50, 50});  // a second tap in the same frame
    Input::AddTouch(1, eTouchPhase::BEGAN, {90, 90});
    const std::pair<const char*, float> expected[] = {
        {"0B1B", 20}, {"0M1S", 60}, {"0E1S", 70}, {"1S0B", 90}, {"1S0S", 90}};
    for (auto [phases, y] : expected) {
        Input::BeginFrame();
        EXPECT_EQ(Phases(), phases);
        EXPECT_EQ(Input::Touches()[0].position.y, y);
        EXPECT_EQ(Input::IsButtonPressed(0), std::string(phases).find('B') != std::string::npos);
        EXPECT_TRUE(Input::IsButtonHeld(0));
    }
    Input::AddTouch(0, eTouchPhase::CANCELLED, {});
    Input::AddTouch(1, eTouchPhase::ENDED, {});
    Input::AddTouch(7, eTouchPhase::ENDED, {});  // never came down
    Input::BeginFrame();
    EXPECT_EQ(Phases(), "1E0C");
    Input::BeginFrame();
    EXPECT_EQ(Phases(), "");
    EXPECT_FALSE(Input::IsButtonHeld(0));
}

TEST(Input, AFingerWhoseEndWasLostHoldsUpNothing) {
    for (auto phase : {eTouchPhase::BEGAN, eTouchPhase::BEGAN, eTouchPhase::ENDED}) Input::AddTouch(0, phase, {});
    for (auto* phases : {"0B", "0C", "0B", "0E", ""}) {
        Input::BeginFrame();
        EXPECT_EQ(Phases(), phases);
    }
    EXPECT_FALSE(Input::IsButtonHeld(0));
}

TEST(Input, ASecondFingerIsNotSeenWhereOneCounts) {
    Input::SetMultiTouch(false);
    const std::pair<int32_t, eTouchPhase> events[] = {{0, eTouchPhase::BEGAN}, {1, eTouchPhase::BEGAN},
                                                      {0, eTouchPhase::ENDED}, {1, eTouchPhase::ENDED},
                                                      {1, eTouchPhase::BEGAN}, {1, eTouchPhase::ENDED}};
    const char* expected[] = {"0B", "0S", "0E", "", "1B", "1E"};
    for (size_t i = 0; i < std::size(events); ++i) {
        Input::AddTouch(events[i].first, events[i].second, {});
        Input::BeginFrame();
        EXPECT_EQ(Phases(), expected[i]) << i;
    }
    Input::SetMultiTouch(true);
    Input::BeginFrame();
}

TEST(Input, EverybodySeesTheBackKeyForOneFrame) {
    Input::AddBack();
    EXPECT_FALSE(Input::IsBackPressed());
    Input::BeginFrame();
    EXPECT_TRUE(Input::IsBackPressed());
    Input::BeginFrame();
    EXPECT_FALSE(Input::IsBackPressed());
}
}  // namespace

/*
 * Tests the debug GUI helpers: the counting of disabled groups, rectangle scaling and number
 * parsing, and a simulated touch on a button. The helpers and the engine keep static state, so the
 * tests put back or reset what they change. The last test drives whole frames, because a click
 * spans several of them.
 */
#include "framework/sys/DebugGui.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/sys/SystemManager.h"

namespace {
TEST(WyxImGUI, GroupsWithinADisabledOneAreDisabled) {
    WyxImGUI::BeginDisabledGroup(true);
    // Passes false on purpose: the outer group must win.
    WyxImGUI::BeginDisabledGroup(false);
    EXPECT_FALSE(ImmediateGui::IsEnabled());
    // Takes the disabled count from 2 to 1, so controls stay off.
    WyxImGUI::EndDisabledGroup();
    EXPECT_FALSE(ImmediateGui::IsEnabled());
    WyxImGUI::EndDisabledGroup();
    EXPECT_TRUE(ImmediateGui::IsEnabled());
    EXPECT_EQ(WyxImGUI::enabledCount + WyxImGUI::disabledCount, 0);
    LogCapture log;
    // One End too many: both counts are 0, so it just logs a warning.
    WyxImGUI::EndDisabledGroup();
    EXPECT_EQ(log.Count("WyxImGUI"), 1);
    // The first 33 calls are counted and the 34th is refused with an error, the second message
    // since the capture began.
    for (int i = 0; i < 34; ++i) WyxImGUI::BeginDisabledGroup(false);
    EXPECT_EQ(log.Count("WyxImGUI"), 2);
    EXPECT_EQ(WyxImGUI::enabledCount, 33);
    // Without this the 33 open groups would carry over into later tests.
    WyxImGUI::ClearDisabledGroup();
}

TEST(GUIUtil, ScalesAndReads) {
    Vec2 before = std::exchange(SystemManager::AdjustScale, Vec2{2, 2});
    EXPECT_EQ(ScaleGUI::CreateRect({1, 2, 3, 4}), (Rect{2, 4, 6, 8}));
    SystemManager::AdjustScale = before;
    EXPECT_EQ(ScaleGUI::CreateRateRect(0, 0.5f, 1, 1), (Rect{0, 375, 1334, 750}));
    int32_t value = 7;
    // A trailing letter makes the whole text invalid, and the old value has to survive.
    EXPECT_FALSE(GUIUtil::IntText("7a", value));
    EXPECT_EQ(value, 7);
}

TEST(ImmediateGui, AButtonIsClickedWhereItStands) {
    Clock::Reset();
    float height = static_cast<float>(Screen::Height());
    int clicks = 0, others = 0;
    std::string text = "a";
    Vec2 scroll;
    auto frame = [&](int32_t phase) {
        // Touches count y from the bottom and rectangles from the top, hence the subtraction. The
        // point lies 30 from the left and top; inside the group offset of 10, "here" covers 20 to
        // 40 both ways, while "beside" starts at x = 110.
        if (phase >= 0) Input::AddTouch(0, static_cast<eTouchPhase>(phase), {30, height - 30});
        Input::BeginFrame();
        Clock::NextFrame(1 / 30.0);
        ScenePlayer::Frame(1 / 30.0f);
        ImmediateGui::BeginGroup({10, 10, 200, 200}, "group");
        others += ImmediateGui::Button({100, 10, 20, 20}, "beside");
        clicks += ImmediateGui::Button({10, 10, 20, 20}, "here");
        ImmediateGui::EndGroup();
        text = ImmediateGui::TextField({10, 100, 100, 20}, text, 5);
        scroll = ImmediateGui::BeginScrollView({10, 200, 100, 100}, scroll, {0, 0, 100, 500});
        ImmediateGui::Toggle({0, 0, 20, 20}, true, "t");
        ImmediateGui::EndScrollView();
        EXPECT_EQ(GUIUtil::IntField("n", 5), 5);
        // The widths in force before are noted to show that EndScrollView brings them back after
        // 30 and 8.
        const float bar = ImmediateGui::ScrollBarWidth(), thumb = ImmediateGui::ScrollBarThumbWidth();
        WyxImGUI::BeginScrollView({300, 10, 100, 100}, {}, {0, 0, 50, 500}, 30, 8);
        EXPECT_EQ(ImmediateGui::ScrollBarWidth(), 30);
        EXPECT_EQ(ImmediateGui::ScrollBarThumbWidth(), 8);
        WyxImGUI::EndScrollView();
        EXPECT_EQ(ImmediateGui::ScrollBarWidth(), bar);
        EXPECT_EQ(ImmediateGui::ScrollBarThumbWidth(), thumb);
    };
    // Idle, press, move, release, idle: the controls are drawn in all five frames, yet the click
    // may count only once.
    frame(-1);
    frame(eTouchPhase::BEGAN);
    frame(eTouchPhase::MOVED);
    frame(eTouchPhase::ENDED);
    frame(-1);
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(others, 0);
    EXPECT_EQ(text, "a");
    ScenePlayer::Reset();
    FreeReleasedObjects();
}
}  // namespace

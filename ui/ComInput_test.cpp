#include "ui/ComInput.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/device/DeviceWork.h"
#include "engine/device/Input.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/gfx/RenderManager.h"
#include "framework/sys/SystemManager.h"
#include "ui/InputManager.h"
#include "ui/UGUIPress.h"

namespace {
using eSwipeState = ComInput::eSwipeState;
using eDirection = ComInput::eDirection;

// Fingers on a screen of the layouts' own size; positions have y down.
struct Touches : testing::Test {
    void SetUp() override {
        Clock::Reset();
        Clock::FollowFrames(DateTime(2026, 1, 1));
        SystemManager::BaseAspect = 1334 / 750.0f;  // rounded otherwise, which leaves a margin of half a pixel
        RenderManager::UpdateParameter();
        input = InputManager::Create()->Get<InputManager>();
        com->InitStart();
    }
    void TearDown() override {
        for (int32_t id = 0; id < 3; ++id) Input::AddTouch(id, eTouchPhase::ENDED, {});
        Frame(0.1, 3);
        com->SetUnuseVirtualStickAll();
        ScenePlayer::Reset();
        Clock::Reset();
    }
    void Frame(double seconds = 0.1, int32_t count = 1) {
        while (count--) {
            Clock::NextFrame(seconds);
            Input::BeginFrame();
            ScenePlayer::Frame(Clock::FrameSeconds());
            com->ContUpdate();
        }
    }
    void Touch(eTouchPhase phase, float x, float y, double seconds = 0.1, int32_t id = 0) {
        Input::AddTouch(id, phase, {x, 750 - y});
        Frame(seconds);
    }
    // From a place to another, still held there.
    void Move(float x, float y, float dx, float dy) {
        Touch(eTouchPhase::BEGAN, x, y);
        Touch(eTouchPhase::MOVED, x + dx, y + dy);
    }
    void Release() {
        Touch(eTouchPhase::ENDED, 0, 0);
        Frame(0.1, 2);
    }
    Ref<InputManager> input;
    Ptr<ComInput> com = ComInput::Create();
};
}  // namespace

TEST_F(Touches, RunFromBeganToEnded) {
    for (bool fingers : {false, true}) {
        input->m_UseFingers = fingers;
        Touch(eTouchPhase::BEGAN, 100, 200);
        const TouchInfo* touch = input->GetTouchInfo(0);
        ASSERT_TRUE(touch && touch->isBegan());
        EXPECT_EQ(touch->position, (Vec3{100, 200}));
        EXPECT_EQ(touch->nativePosition, (Vec3{100, 550}));
        EXPECT_EQ(touch->appPosition, (Vec3{100, 200}));
        Frame();
        EXPECT_TRUE(input->GetTouchInfo(0)->isMoved()) << "also while it rests";
        Touch(eTouchPhase::MOVED, 250, 350);
        EXPECT_EQ(input->GetMoveDelta(0), (Vec3{150, 150}));
        EXPECT_NEAR(input->GetTouchInfo(0)->touchedTime, 0.2f, 0.001f);
        Touch(eTouchPhase::ENDED, 700, 700);
        touch = input->GetTouchInfoFingerId(0);
        ASSERT_TRUE(touch && touch->isEnded());
        EXPECT_EQ(touch->position, (Vec3{250, 350})) << "where it was last seen";
        EXPECT_EQ(touch->GetSwipeDirection(), TouchSwipeDirection::Right) << "sideways comes first";
        Frame();
        EXPECT_TRUE(InputManager::isTouchEmpty());
        EXPECT_FALSE(input->GetTouchInfo(0));
    }
}

TEST_F(Touches, PinchByTwoFingersOrTheWheel) {
    input->m_UseFingers = true;
    Input::AddTouch(1, eTouchPhase::BEGAN, {300, 100});
    Touch(eTouchPhase::BEGAN, 100, 650);
    EXPECT_EQ(input->PinchRatio(), 1);
    Touch(eTouchPhase::MOVED, 200, 650, 0.1, 1);
    EXPECT_NEAR(input->PinchRatio(), 0.5f, 0.001f);
    EXPECT_NEAR(input->PinchDelta(), -0.5f, 0.001f);
    EXPECT_EQ(input->PinchCnt(), 2);
    EXPECT_EQ(input->PinchCenterPos(), (Vec3{150, 100}));
    Touch(eTouchPhase::ENDED, 0, 0, 0.1, 1);
    Release();
    EXPECT_EQ(input->PinchRatio(), 1);

    input->m_UseFingers = false;
    Input::AddWheel(2);
    Frame();
    EXPECT_EQ(input->PinchRatio(), 1) << "only while a button is held";
    Input::AddWheel(2);
    Touch(eTouchPhase::BEGAN, 10, 10);
    EXPECT_LT(input->PinchRatio(), 1);
    Release();
    EXPECT_EQ(input->PinchRatio(), 1);

    // The right button leaves a second finger where it was when the left one joins.
    DeviceWork::SetMouse({50, 50});
    DeviceWork::SetButton(1, true);
    Frame();
    DeviceWork::SetMouse({90, 90});
    DeviceWork::SetButton(0, true);
    Frame();
    ASSERT_EQ(input->TouchCount(), 2);
    EXPECT_EQ(input->SearchTouchInfo(0)->nativePosition, (Vec3{90, 90}));
    EXPECT_EQ(input->SearchTouchInfo(1)->nativePosition, (Vec3{50, 50}));
    DeviceWork::SetButton(0, false);
    DeviceWork::SetButton(1, false);
    Frame();
}

TEST_F(Touches, SwipesByDirection) {
    EXPECT_EQ(com->ChkSwipe(eDirection::CROSS), eSwipeState::NO_TOUCH);
    struct Row {
        float dx, dy;
        eDirection dir;
        eSwipeState swipe;
    } rows[] = {{70, 69, eDirection::CROSS, eSwipeState::RIGHT},    {70, 70, eDirection::CROSS, eSwipeState::NONE},
                {69, 69, eDirection::CROSS, eSwipeState::NONE},     {-90, 80, eDirection::HORIZONAL, eSwipeState::LEFT},
                {-90, 80, eDirection::VERTICAL, eSwipeState::NONE}, {10, -80, eDirection::VERTICAL, eSwipeState::UP},
                {10, 80, eDirection::CROSS, eSwipeState::DOWN},     {10, 80, eDirection::HORIZONAL, eSwipeState::NONE}};
    for (auto& row : rows) {
        Move(400, 400, row.dx, row.dy);
        EXPECT_EQ(com->ChkSwipe(row.dir), row.swipe) << row.dx << " " << row.dy;
        Release();
    }
    const Rect area{100, 0, 1000, 1000};
    Row inArea[] = {{-250, 0, eDirection::CROSS, eSwipeState::LEFT},
                    {-150, 0, eDirection::CROSS, eSwipeState::NONE},
                    {-300, -250, eDirection::CROSS, eSwipeState::UP},
                    {250, 0, eDirection::VERTICAL, eSwipeState::NONE},
                    {600, 0, eDirection::CROSS, eSwipeState::OUT_OF_RANGE}};
    for (auto& row : inArea) {
        Move(500, 500, row.dx, row.dy);
        EXPECT_EQ(com->ChkSwipe(row.dir, area), row.swipe) << row.dx << " " << row.dy;
        Release();
    }
}

TEST_F(Touches, AreHeldAndReleasedOnce) {
    int32_t x, y;
    Move(10, 20, 5.7f, 0);
    Frame(0.1, 3);
    EXPECT_TRUE(com->GetTouchStartPos(x, y));
    EXPECT_EQ(x, 10);
    EXPECT_EQ(com->GetTouchPos(x, y), 5);
    EXPECT_EQ(x, 15);
    EXPECT_FALSE(com->GetTouchReleasePos(x, y));
    Touch(eTouchPhase::ENDED, 0, 0);
    EXPECT_TRUE(com->GetTouchReleasePos(x, y));
    Frame();
    EXPECT_FALSE(com->GetTouchReleasePos(x, y));
    EXPECT_EQ(com->GetTouchPos(x, y), 0);
}

TEST_F(Touches, DriveASmallStick) {
    com->SetUseVirtualStick(0);
    com->SetVirtualStickInputRange(0, 0, 500, 0, 750);
    float dir, per, euler, x, y;
    Move(600, 300, -200, 0);
    EXPECT_FALSE(com->GetVirtualStickData(dir, per)) << "it began outside";
    Release();
    Move(300, 300, 0, -72);
    EXPECT_TRUE(com->GetVirtualStickPerData(dir, per));
    EXPECT_NEAR(dir, 90, 0.01f);
    EXPECT_NEAR(per, 0.5f, 0.001f);
    Release();

    struct Row {
        float dx, dy;
        double seconds;
        ComInput::eDirType swipe;
        float euler;
        bool tap;
    } rows[] = {
        {100, 0, 0.05, ComInput::eDirType::Right, 0, false}, {100, 0, 0.2, ComInput::eDirType::None, -1, false},
        {0, 100, 0.05, ComInput::eDirType::Down, 90, false}, {-100, -100, 0.05, ComInput::eDirType::UpLeft, 225, false},
        {3, 0, 0.1, ComInput::eDirType::None, -1, true},     {3, 0, 0.2, ComInput::eDirType::None, -1, false}};
    for (auto& row : rows) {
        Touch(eTouchPhase::BEGAN, 300, 300);
        Touch(eTouchPhase::MOVED, 300 + row.dx, 300 + row.dy, row.seconds);
        Touch(eTouchPhase::ENDED, 0, 0, 0.01);
        EXPECT_EQ(com->GetVirtualStickSwipeData(euler), row.swipe) << row.dx << " " << row.dy;
        EXPECT_NEAR(euler, row.euler, 0.01f);
        EXPECT_EQ(com->GetVertualStickTriggerPos(x, y), row.tap) << row.dx << " " << row.seconds;
        Frame();
        EXPECT_EQ(com->GetVirtualStickSwipeData(euler), ComInput::eDirType::None);
        EXPECT_FALSE(com->GetVertualStickTriggerPos(x, y));
    }
}

TEST_F(Touches, TheBackKeyCanBeLockedForAWhile) {
    auto pressed = [&] {
        Input::AddBack();
        Frame();
        return com->ChkAndroidBackKey() && com->ChkAndroidBackKey();
    };
    EXPECT_TRUE(pressed());
    com->SetAndroidBackKeyStop();
    for (int32_t i = 0; i < 14; ++i) EXPECT_FALSE(pressed());
    EXPECT_TRUE(pressed());
    Frame();
    EXPECT_FALSE(com->ChkAndroidBackKey());
}

TEST_F(Touches, DoubleAndLongPresses) {
    auto* object = SceneObject::CreateRect("area");
    int32_t doubles = 0, longs = 0;
    auto* twice = object->Add<UGUIDoubleClick>();
    twice->onDoubleClick.Add([&] { ++doubles; });
    auto click = [&](double wait) {
        for (auto kind : {ePointerEvent::DOWN, ePointerEvent::UP}) twice->OnPointer(kind, {});
        Frame(wait);
    };
    click(0.6), click(0.1);
    EXPECT_EQ(doubles, 0) << "too late";
    click(0.2), click(0.1);
    EXPECT_EQ(doubles, 1);

    auto* held = object->Add<UGUILongPress>();
    held->onLongPress.Add([&] { ++longs; });
    held->OnPointer(ePointerEvent::DOWN, {});
    Frame(0.01, 50);
    EXPECT_EQ(longs, 2);
    held->OnPointer(ePointerEvent::UP, {});
    Frame(0.01, 50);
    EXPECT_EQ(longs, 2);
}

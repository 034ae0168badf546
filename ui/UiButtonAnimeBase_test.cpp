#include "ui/UiButtonAnimeBase.h"

#include <gtest/gtest.h>

#include "engine/canvas/CanvasRect.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/screen/MenuMan.h"
#include "ui/UiButtonNotifyBase.h"

namespace {
using eState = UiButtonAnimeBase::eState;

// As a layout's template wires them.
struct Buttons : testing::Test {
    std::string heard;
    static UiButtonNotifyBase* Relay(UiButtonAnimeBase* button) { return button->ButtonNotify(); }
    static void Touch(UiButtonAnimeBase* button, ePointerEvent kind) { Relay(button)->EventTrigger()->Call(kind); }
    UiButtonAnimeBase* Button(const char* name, SceneObject* parent = nullptr) {
        SceneObject* object = SceneObject::CreateRect(name, parent);
        SceneObject* area = SceneObject::CreateRect("hit_check", object);
        auto* relay = area->Add<UiButtonNotifyBase>();
        relay->ListenTo(*area->Add<EventTrigger>());
        auto* button = object->Add<UiButtonAnimeBase>([&](auto& made) { made.m_HitTarget = area; });
        relay->m_NotifyTouchObj = object;
        for (auto [kind, step] : {std::pair{ePointerEvent::DOWN, &UiButtonAnimeBase::OnDown},
                                  std::pair{ePointerEvent::CLICK, &UiButtonAnimeBase::OnClick},
                                  std::pair{ePointerEvent::EXIT, &UiButtonAnimeBase::OnExit},
                                  std::pair{ePointerEvent::BEGIN_DRAG, &UiButtonAnimeBase::BeginDrag}})
            relay->m_CallbackTrigger.emplace_back(kind, [button, step = step] { (button->*step)(); });
        auto say = [this, text = std::string(name)](const char* what) {
            return [this, text, what](auto*, auto&) { heard += text + what; };
        };
        button->SetCallbackDown(say("v"));
        button->SetCallbackOnClick(say("!"));
        button->SetCallbackExit(say("^"));
        button->SetCallbackAnimEnd(say("."));
        return button;
    }
    void TearDown() override { ScenePlayer::Reset(); }
};
}  // namespace

TEST_F(Buttons, OnlyOneIsHeldAtATime) {
    auto *a = Button("a"), *b = Button("b");
    Touch(a, ePointerEvent::DOWN);
    Touch(b, ePointerEvent::DOWN);
    Touch(b, ePointerEvent::CLICK);
    EXPECT_EQ(heard, "av");
    Relay(a)->SetIsEnableLayer(false);  // lets go of the touch
    Touch(b, ePointerEvent::DOWN);
    EXPECT_EQ(heard, "ava^bv");
    Relay(b)->m_NotifyTouchObj = nullptr;
    Relay(b)->SetIsEnableLayer(false);
    Relay(a)->SetIsEnableLayer(true);
    Touch(a, ePointerEvent::DOWN);
    EXPECT_EQ(heard, "ava^bvav") << "a relay without a button lets go too";

    Relay(a)->SetIsEnableLayer(false);
    heard.clear();
    auto* gone = Button("c");
    gone->Owner()->SetActive(false);
    Touch(gone, ePointerEvent::DOWN);  // on its way when the screen closed
    Relay(b)->SetIsEnableLayer(true);
    Touch(b, ePointerEvent::DOWN);
    EXPECT_EQ(heard, "cvbv");
}

TEST_F(Buttons, AClickIsTakenOnceUntilItsAnimationHasEnded) {
    auto* a = Button("a");
    for (int32_t i = 0; i < 2; ++i) {
        Touch(a, ePointerEvent::DOWN);
        Touch(a, ePointerEvent::CLICK);
    }
    EXPECT_EQ(heard, "ava!");
    ScenePlayer::Frame(0.1f);
    EXPECT_EQ(heard, "ava!a.");
    EXPECT_EQ(a->State(), eState::OffIdle);
}

TEST_F(Buttons, AClickActsBeforeWhatActsAtOnce) {
    auto *buy = Button("b"), *more = Button("m");
    const auto click = [&] {
        Touch(buy, ePointerEvent::DOWN);
        Touch(buy, ePointerEvent::CLICK);
    };
    click();
    Touch(more, ePointerEvent::DOWN);
    EXPECT_EQ(heard, "bvb!b.mv");
    Touch(more, ePointerEvent::CLICK);
    ScenePlayer::Frame(0.1f);
    EXPECT_EQ(std::exchange(heard, ""), "bvb!b.mvm!m.") << "and not twice";

    buy->SetCallbackAnimEnd([](auto*, auto&) { MenuMan::MenuStackPush(New<MenuStackBase>()); });
    click();
    Touch(more, ePointerEvent::DOWN);
    Touch(more, ePointerEvent::CLICK);
    EXPECT_EQ(std::exchange(heard, ""), "bvb!") << "a screen lies over it now";
    MenuMan::MenuStackPop();

    auto* home = Button("h");
    home->SetCallbackDown({});
    click();
    Touch(home, ePointerEvent::DOWN);
    ScenePlayer::Frame(0.1f);
    Touch(home, ePointerEvent::CLICK);
    EXPECT_EQ(heard, "bvb!h^") << "it was let go only when that click had ended by itself";
    MenuMan::MenuStackPop();
}

TEST_F(Buttons, ADragGoesToTheListAroundIt) {
    SceneObject* list = SceneObject::CreateRect("list");
    auto* area = list->Add<ScrollArea>();
    area->m_Content = SceneObject::CreateRect("content", list)->GetRect();
    auto *a = Button("a", list), *keep = Button("k", list);
    keep->SetDragKeepFlag(true);
    for (auto* button : {a, keep}) {
        Touch(button, ePointerEvent::DOWN);
        Touch(button, ePointerEvent::BEGIN_DRAG);
        EXPECT_TRUE(area->IsDragging());
        Touch(button, ePointerEvent::END_DRAG);
        EXPECT_FALSE(area->IsDragging());
    }
    EXPECT_EQ(heard, "ava^kv");
}

TEST_F(Buttons, QueuedTouchesRunOneAFrame) {
    auto* a = Button("a");
    a->SetUseEventCueue(true);
    a->OnDown();
    a->OnClick();
    EXPECT_EQ(heard, "");
    ScenePlayer::Frame(0.1f);
    EXPECT_EQ(heard, "av");
    ScenePlayer::Frame(0.1f);
    EXPECT_EQ(heard, "ava!");
}

TEST_F(Buttons, GreyedAndBack) {
    auto* a = Button("a");
    int32_t changes = 0;
    a->SetChangeState([&](auto, auto) { ++changes; });
    a->ForceOffNoEnable(false);
    changes = 0;
    a->ForceOffNoEnable(false);
    EXPECT_EQ(a->State(), eState::None);
    EXPECT_EQ(changes, 0);
    a->ForceOffNoEnable(true);
    EXPECT_EQ(a->State(), eState::OffIdle);
    EXPECT_TRUE(a->IsEnableTouch());
    EXPECT_FALSE(a->IsPushFlag());
}

TEST_F(Buttons, GreyedByItsOwnTouchItIsNotHeld) {
    auto* more = Button("a");
    more->SetCallbackDown([&](auto*, auto&) { more->ForceOff(false); });  // that was the last one
    Touch(more, ePointerEvent::DOWN);
    ScenePlayer::Frame(0.1f);
    EXPECT_NE(more->State(), eState::DownIdle);
}

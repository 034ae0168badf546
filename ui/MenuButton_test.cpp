#include "framework/screen/MenuButton.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/canvas/EventTrigger.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/screen/MenuMan.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiButtonNotifyBase.h"

namespace {
struct MenuButtons : testing::Test {
    Ptr<MenuMan> man = New<MenuMan>();
    Ptr<MenuButton> first = MenuMan::CreateMenuButton(), second = MenuMan::CreateMenuButton();
    std::string heard;

    UiButtonAnimeBase* Button() {
        SceneObject* object = SceneObject::CreateRect("btn");
        SceneObject* area = SceneObject::CreateRect("hit_check", object);
        area->Add<EventTrigger>();
        area->Add<UiButtonNotifyBase>();
        return object->Add<UiButtonAnimeBase>([&](auto& button) { button.m_HitTarget = area; });
    }
    MenuButton::Handler Says(const char* text) {
        return [this, text](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) {
            heard += text + std::to_string(args.Id());
        };
    }
    static void Press(UiButtonAnimeBase* button) {
        button->OnDown();
        button->OnClick();
    }
    void Run(double seconds) {
        Clock::NextFrame(seconds);
        man->Update();
        ScenePlayer::Frame(Clock::FrameSeconds());
    }
    void TearDown() override {
        MenuMan::SetAllInputEnable(true);
        MenuMan::DestroyMenuButton(first);
        MenuMan::DestroyMenuButton(second);
        ScenePlayer::Reset();
        Clock::Reset();
    }
};
}  // namespace

TEST_F(MenuButtons, OneTouchBlocksAllMenusForAFifthOfASecond) {
    auto *a = Button(), *b = Button();
    first->AddButton(a, Says("a"), 1);
    first->AddButton(a, Says("never"), 2);
    second->AddButton(b, Says("b"), 2);
    Press(a);
    Press(b);
    EXPECT_EQ(heard, "a1");
    Run(0.1);
    Press(b);  // its animation has ended meanwhile
    EXPECT_EQ(heard, "a1");
    Run(0.15);
    Run(0.05);
    Press(b);
    EXPECT_EQ(heard, "a1b2");
    Clock::SetTimeScale(0.5f);
    Run(0.3);
    EXPECT_TRUE(MenuMan::IsInputDisableWait());
    Run(0.15);
    EXPECT_FALSE(MenuMan::IsInputDisableWait());
}

TEST_F(MenuButtons, TheEndOfATakenClickAlwaysComes) {
    auto* a = Button();
    first->AddButton(a, Says("click"));
    first->SetCallbackOnAnimEnd(a, Says("end"));
    MenuMan::SetAllInputEnable(false);
    Press(a);
    EXPECT_EQ(heard, "");
    Run(0.01);
    EXPECT_EQ(heard, "end0");
}

TEST_F(MenuButtons, ARestingMenuKeepsEachButtonsOwnSetting) {
    auto *on = Button(), *off = Button(), *changed = Button(), *back = Button();
    first->AddButton({on, off, changed, back});
    off->SetEnableTouch(false);
    back->SetEnableTouch(false);
    first->SetTempEnableTouch(false);
    first->SetTempEnableTouch(false);
    EXPECT_FALSE(on->IsEnableTouch());
    first->SetEnableTouch(changed, false);
    back->SetEnableTouch(true);  // by its screen, not through the menu
    first->SetTempEnableTouch(true);
    EXPECT_TRUE(on->IsEnableTouch());
    EXPECT_FALSE(off->IsEnableTouch());
    EXPECT_FALSE(changed->IsEnableTouch());
    EXPECT_TRUE(back->IsEnableTouch());
}

TEST_F(MenuButtons, AButtonOutlivesItsMenu) {
    auto* a = Button();
    first->AddButton(a, Says("a"));
    MenuMan::DestroyMenuButton(first);
    first = nullptr;
    FreeReleasedObjects();
    Press(a);
    EXPECT_EQ(heard, "");
}

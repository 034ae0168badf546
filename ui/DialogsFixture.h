#pragma once
#include <gtest/gtest.h>

#include "data/player/GameUser.h"
#include "data/source/SampleData.h"
#include "engine/base/Clock.h"
#include "engine/base/Path.h"
#include "engine/canvas/CanvasText.h"
#include "engine/device/GameLoop.h"
#include "engine/device/Input.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/screen/MenuMan.h"
#include "framework/sys/SystemManager.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "ui/GameUiContDialog.h"
#include "ui/GameUiObject.h"
#include "ui/LayoutScripts.h"
#include "ui/UiButtonAnimeBase.h"

using Btn = eUiBtnType_;

struct BelowStack : MenuStackBase {};

// The game's services with its own content, and a screen under the dialogs.
struct Dialogs : testing::Test {
    void SetUp() override {
        m_Before = Folders().shipped;
        Folders().shipped = "content";
        Clock::Reset();
        Clock::FollowFrames(DateTime(2026, 1, 1));
        ReadSampleData();
        GameUser::Clear();
        GameUser::m_FreeStone = 100, GameUser::m_PayStone = 23;
        SystemManager::Create();
        GameManager::Create();
        GameUpdate::Create();
        ComUpdate::Create();
        Run();
        MenuMan::MenuStackPush(New<BelowStack>());
        for (int32_t i = 0;
             i < 100 && !(GameUiContDialog::ContLayoutInitAll() && GameUiContDialog::ContInitItemLayout()); ++i)
            Run();
        ASSERT_TRUE(GameUiContDialog::ContInitItemLayout());
    }
    void TearDown() override {
        GameLoop::Shutdown();
        ScenePlayer::Reset();
        Clock::Reset();
        GameParam::Reset();
        Folders().shipped = m_Before;
    }
    static GameUiDialogMain& Service() { return *GameUiDialogMain::Instance(); }
    static GameUiObject& Window() { return *GameUiContDialog::Window(Service().GetDialogSize()); }
    static void Run(int32_t frames = 1) {
        while (frames--) GameLoop::Frame(1 / 30.0, GameLoop::eDrawing::SKIP);
    }
    static void Appear() {  // the dialog asked for
        auto shown = [] {
            return Service().GetDialogOpen() && GameUiContDialog::GetInitAllFg() && Window().GetActive();
        };
        for (int32_t i = 0; i < 60 && !shown(); ++i) Run();
        Run(10);
    }
    static void Press(GameUiObject& element, eUiBtnType type) {
        auto* button = element.GetButton(type);
        ASSERT_TRUE(button && button->IsEnableTouch()) << ButtonTypeName(type);
        button->OnDown();
        Run(6);
        button->OnClick();
        Run(10);
    }
    static void Back() {
        Input::AddBack();
        Run();
    }
    static std::string Text(int32_t number) { return Window().GetText(number)->Text(); }
    std::string m_Before;
};

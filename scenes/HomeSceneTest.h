#pragma once
#include <unistd.h>

#include "data/master/GameParam.h"
#include "features/home/HomeGetListAccess.h"
#include "scenes/SceneHome.h"
#include "scenes/SceneTest.h"
#include "ui/GameUiLoadingMain.h"
#include "ui/home/HomeFade.h"

// The home scene by itself: the first tab is asked for here.
struct HomeScene : SceneTest {
    HomeScene() : SceneTest("build/test_home_" + std::to_string(getpid())) {
        SceneHome::SkipCreateBootFlag = true;
        ScenePlayer::Load("Home");
        for (int32_t i = 0; i < 100 && !SceneHome::Instance(); ++i) Frame();
        // What a player brings along from the title, without the war's decks, in which all of these few cards stand.
        const auto all = New<HomeGetListAccess>(NetHomeGetHomeList::Keys{.userCharacterListFlg = 1,
                                                                         .userItemListFlg = 1,
                                                                         .corpsDataListFlg = 1,
                                                                         .systemParamFlg = 1,
                                                                         .profileListFlg = 1,
                                                                         .userBondListFlg = 1,
                                                                         .raidCorpsListFlg = 1,
                                                                         .userEquipListFlg = 1,
                                                                         .urlListFlg = 1,
                                                                         .pvpResultDisplayFlg = 1});
        EXPECT_TRUE(Wait([&] { return all->ContMain() == GameNetStepBase::eAccessStat::COMPLETE; }));
        // The day's gifts have been seen: without their characters' data the game would leave for the error page.
        HomeGetListAccess::News = HomeNews();
        SceneHome::Transition(SceneHome::SceneTab::SCENE_HOME, {}, true);
        EXPECT_TRUE(Settle());
    }
    static void Frame() {
        GameParam::SetFailLoadCharaData(false);  // no character's data are loaded here
        SceneTest::Frame();
    }
    static void Run(int32_t frames) {
        while (frames-- > 0) Frame();
    }
    template <class F>
    static bool Wait(F done) {
        for (int32_t i = 0; i < 900; ++i) {
            if (done()) return true;
            Frame();
        }
        return false;
    }
    // Until a screen stands there and nothing covers it.
    static bool Settle() {
        for (int32_t i = 0; i < 300; ++i) {
            Frame();
            if (!SceneHome::IsTransition() && !MenuMan::m_MenuNext && MenuMan::m_MenuCurrent &&
                MenuMan::IsCurrentMenuReady() && !GameUiLoadingMain::Instance()->IsDispLayout() &&
                !HomeFade::IsFading() && !HomeFade::IsDispFade())
                return true;
        }
        return false;
    }
    static void Go(SceneHome::SceneTab tab, SceneHome::Argument argument = {}) {
        SceneHome::Transition(tab, argument);
        EXPECT_TRUE(Settle()) << tab;
    }
    static void Back() {
        SceneHome::PrevTransition();
        EXPECT_TRUE(Settle());
    }
};

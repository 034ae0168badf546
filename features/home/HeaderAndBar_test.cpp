#include "ui/home/HeaderAndBar.h"

#include "data/GameClock.h"
#include "data/GameDefine.h"
#include "data/player/GameUser.h"
#include "features/home/HomeLayoutRootRes.h"
#include "game/GameUpdate.h"
#include "scenes/HomeSceneTest.h"
#include "scenes/MenuBootStack.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HdRootLayout.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeBottomButtonLayout.h"

namespace {
struct Bars : HomeScene {
    static HomeResource& Header() { return *HomeResource::Instance(); }
    static HdRootLayoutRes* Layouts() {
        for (auto& res : Header().m_ResList)
            if (auto* layouts = As<HdRootLayoutRes>(res)) return layouts;
        return nullptr;
    }
    static bool TakesTouches() {
        return Layouts()->Layout(HdRootLayoutRes::eRootLayout::MAIN)->GetButton(eUiBtnType::Btn05)->IsEnableTouch();
    }
};

TEST_F(Bars, AreOffAsLongAsAScreenWantsItAndNoLonger) {
    ASSERT_TRUE(TakesTouches());
    struct Screen : Object {
        HeaderAndBarOff off;
    };
    auto first = New<Screen>(), second = New<Screen>();
    first->off.Set(true), first->off.Set(true), second->off.Set(true);
    EXPECT_FALSE(TakesTouches());
    first->off.Set(false);
    EXPECT_FALSE(TakesTouches());
    second = nullptr;
    Frame();
    EXPECT_TRUE(TakesTouches());
}

// A window takes them away and a screen over it has them again, whatever happens in between.
TEST_F(Bars, AreThoseOfTheUppermostScreen) {
    struct Screen : MenuStackBase {
        void MenuInsert() override { CreateHeaderAndBar(*this); }
    };
    const auto push = [](Ptr<MenuStackBase> stack) { MenuMan::MenuStackPush(std::move(stack)), Run(10); };
    const auto pop = [] { MenuMan::MenuStackPop(), Run(2); };
    HeaderAndBarOff off;
    push(New<MenuStackBase>());
    EXPECT_FALSE(TakesTouches());
    off.Set(true), off.Set(false);
    EXPECT_FALSE(TakesTouches()) << "nobody wants them off any more, but the window still lies there";
    push(New<Screen>());
    EXPECT_TRUE(TakesTouches());
    pop();
    EXPECT_FALSE(TakesTouches());
    {
        FillsScreen profile;
        profile.Set(true);
        EXPECT_TRUE(TakesTouches());
        push(New<MenuStackBase>());
        EXPECT_FALSE(TakesTouches());
        pop();
        EXPECT_TRUE(TakesTouches());
    }
    EXPECT_FALSE(TakesTouches());
    pop();
    EXPECT_TRUE(TakesTouches());
}

TEST_F(Bars, AreSeenAgainWhenWhoeverHidThemHasGone) {
    const auto seen = [] {
        auto* bar = As<HomeBottomButtonRes>(HomeBottomButton::Instance()->m_ResList[0]);
        return std::pair(Layouts()->Layout(HdRootLayoutRes::eRootLayout::MAIN)->GetActive(),
                         bar->m_ChatLayout->GetActive());
    };
    HeaderAndBarHidden chat{HeaderAndBarHidden::CHAT};
    chat.Set(true);
    EXPECT_EQ(seen(), std::pair(true, false));
    {
        HeaderAndBarHidden all;
        all.Set(true), all.Set(true);
        chat.Set(false);
        EXPECT_EQ(seen(), std::pair(false, false));
    }
    EXPECT_EQ(seen(), std::pair(true, true));
}

TEST_F(Bars, StaminaComesBackOnlyUpToItsMaximum) {
    GameDefine::SetQuestPointRecoverySec(100);
    double apart = 0;
    for (auto [before, after] : {std::pair{9, 10}, {10, 10}, {25, 25}, {1, 4}}) {  // all that came while he slept
        GameUser::m_MaxStamina = 10, GameUser::m_Stamina = before;
        GameUser::m_StaminaRecoverTime = GameClock::ServerNow() - TimeSpan::FromSeconds(250);
        Run(60);
        EXPECT_EQ(GameUser::m_Stamina, after);
        GameUpdate::Instance()->Clock()->m_ClientTimeDiff = TimeSpan::FromSeconds(apart += 3600);  // it was fast
    }
}

TEST_F(Bars, BannersMoveTogetherAndAreWhatATapOpens) {
    GameAddress::SetAutoSelectUrl(server.Url(), server.Url() + "/data/", "", "");
    HomeBottomButtonForm* form = nullptr;
    for (auto& one : HomeBottomButton::Instance()->m_FormList)
        if (auto* bar = As<HomeBottomButtonForm>(one)) form = bar;
    ASSERT_TRUE(form);
    auto& places = As<HomeBottomButtonRes>(HomeBottomButton::Instance()->m_ResList[0])->m_BannerLayout;
    BannerList banner;
    banner.endDt = banner.eventEndDt = GameClock::ServerNow() + TimeSpan::FromSeconds(90000);
    const struct {
        int32_t id;
        const char* picture;
        SceneHome::eSceneTranType leads;
    } banners[] = {{21, "res_banner_none.png", SceneHome::eSceneTranType::SCENE_GACHA_RARE},
                   {22, "res_banner_0001.png", SceneHome::eSceneTranType::SCENE_SHOP_ITEM},
                   {23, "res_banner_0002.png", SceneHome::eSceneTranType::SCENE_ACHIEVEMENT}};
    for (int32_t i = 0; i < 3; ++i) {
        banner.bannerId = banners[i].id, banner.imageFileName = banners[i].picture, banner.tranType = banners[i].leads;
        form->SetBanner(i, &banner);
    }
    ASSERT_TRUE(Wait([&] { return places[1]->GetActive(); }));
    EXPECT_FALSE(places[2]->GetActive()) << "one has no picture";
    form->SetBanner(1, nullptr);
    form->SetActive(true, false);
    Run(30);
    EXPECT_TRUE(places[0]->GetActive());
    EXPECT_FALSE(places[1]->GetActive()) << "one was withdrawn";
    const Ptr<UiButtonAnimeBase> button = places[0]->ButtonList()[0].Get();
    button->OnDown(), Run(8), button->OnClick(), Run(12);
    EXPECT_TRUE(Settle());
    EXPECT_EQ(SceneHome::GetNowScene(), SceneHome::SceneTab::SCENE_MISSION);
}

TEST_F(Bars, TheBackButtonIsAWindowsAsLongAsItIsOpen) {
    Go(SceneHome::SceneTab::SCENE_FRIEND);
    Run(60);  // the header has come in
    std::string pressed;
    auto press = [&] { Header().ActPrevBotton(), Run(30); };
    HeaderBack screen, window;
    screen.Set([&] { pressed += "screen "; });
    {
        HeaderBack chart;
        window.Set([&] { pressed += "window "; });
        chart.Set([&] { pressed += "chart "; });
        press(), press();
    }
    press();
    window.Clear();
    press();
    EXPECT_EQ(pressed, "chart chart window screen ");
}

TEST_F(Bars, TheHeaderIsWhatItWasWhicheverWindowGoesFirst) {
    using Mode = HomeResource::eModeType;
    OwnHeader page, list;
    page.Set({.name = Mode::FRIEND_STATUS});
    list.Set({.name = Mode::LIST});
    page.Set({.name = Mode::FRIEND_STATUS});  // once more, now over the list
    EXPECT_EQ(Header().NowType(), Mode::FRIEND_STATUS);
    {
        OwnHeader chart;
        chart.Set({.name = Mode::GUILD});
        page.Clear();
        EXPECT_EQ(Header().NowType(), Mode::GUILD);
    }
    EXPECT_EQ(Header().NowType(), Mode::LIST);
    EXPECT_TRUE(Header().IsSubLayout());
    list.Clear();
    EXPECT_EQ(Header().NowType(), Mode::MAP);
    EXPECT_FALSE(Header().IsSubLayout());
}

TEST_F(Bars, ThePlusIsNotThatOfAWindowBelow) {
    bool closed = false;
    OwnHeader profile;
    profile.Set({.shop = [&] { closed = true; }});
    MenuMan::MenuStackPush(New<MenuCommonStack>());
    Run(10);
    Header().PushShopPlusUniqueEvent();
    EXPECT_TRUE(Settle());
    EXPECT_FALSE(closed);
    EXPECT_EQ(SceneHome::GetNowScene(), SceneHome::SceneTab::SCENE_SHOP);
}
}  // namespace

// The strip shows what a tap opens: the same announcements in the same order.
TEST_F(Bars, AnnouncementsWithoutADateHaveNoEnd) {
    GameAddress::SetAutoSelectUrl(server.Url(), server.Url() + "/data/", "", "");
    std::vector<BannerList> banners(3);
    for (int32_t i = 0; i < 3; ++i)
        banners[size_t(i)].bannerId = 31 + i, banners[size_t(i)].displayFlg = 1,
        banners[size_t(i)].imageFileName = "res_banner_0001.png";
    banners[0].endDt = GameClock::ServerNow() - TimeSpan::FromSeconds(1);
    banners[2].endDt = GameClock::ServerNow() + TimeSpan::FromSeconds(90000);
    auto strip = New<HomeLayoutRootRes>();
    strip->SetBanner(banners);
    ASSERT_TRUE(Wait([&] { return strip->BannerImageList().size() == 2; }));
    for (size_t i : {0, 1}) {
        EXPECT_EQ(strip->BannerImageList()[i].m_BannerId, 32 + int32_t(i));
        EXPECT_EQ(strip->NetBannerDataList()[i].bannerId, 32 + int32_t(i));
    }
    strip->Destroy();
}

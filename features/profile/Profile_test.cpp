#include <algorithm>

#include "data/source/SampleData.h"
#include "features/cards/MenuListStack.h"
#include "features/home/HomeResource.h"
#include "features/profile/LikeLogWindow.h"
#include "features/profile/MenuPlayerStatusStack.h"
#include "features/profile/MenuUiStatusPlayer.h"
#include "features/profile/MenuUiStatusPlayerBase.h"
#include "features/profile/StatusCharaList.h"
#include "features/profile/StatusPlateList.h"
#include "scenes/HomeSceneTest.h"

namespace {
using Plates = MenuUiStatusPlayerPlateListForm;

TEST(EventPlates, RanksHaveNoGaps) {
    std::vector<Plates::EventPlateInfo> plates;
    for (int32_t id = 1; id <= 14; ++id) plates.push_back({id, id, false, 0});
    auto favorites = [&](std::initializer_list<int32_t> taps) {
        for (int32_t id : taps) Plates::Mark(plates, id);
        return Plates::Favorites(plates);
    };
    using Ids = std::vector<int32_t>;
    EXPECT_EQ(favorites({5, 2, 9}), (Ids{5, 2, 9}));
    EXPECT_EQ(favorites({2}), (Ids{5, 9}));
    EXPECT_EQ(favorites({7, 99}), (Ids{5, 9, 7}));
    EXPECT_EQ(favorites({1, 2, 3, 4, 6, 8, 10, 11, 12}).size(), 12u);
    EXPECT_EQ(favorites({13}).size(), 12u) << "a thirteenth is refused";
    EXPECT_EQ(favorites({9, 13}).back(), 13);
}

TEST(LikeLog, HasTenPagesAtMost) {
    for (auto [likes, pages] : {std::pair{0, 1}, {10, 1}, {11, 2}, {25, 3}, {100, 10}, {250, 10}})
        EXPECT_EQ(LikeLogWindowMenu::PageCount(static_cast<size_t>(likes)), pages) << likes;
}

struct Profile : HomeScene {
    using Page = StatusFrameTypes::ePage;
    Profile() { ReadSampleData(); }
    static MenuUiStatusPlayerBase& Window() { return *MenuUiStatusPlayerBase::Instance(); }
    static void Frames(int32_t count) {
        while (count--) Frame();
    }
    static bool Opens() {
        for (int32_t i = 0; i < 200 && !(Window().m_Form && Window().m_Form->IsOpen()); ++i) Frame();
        Frames(30);
        return Window().IsOpen() && MenuUiStatusPlayer::Instance()->IsOpen();
    }
};

TEST_F(Profile, GivesTheHeaderBack) {
    auto& header = *HomeResource::Instance();
    int32_t before = 0;
    header.PushBackUniqueEvent = [&] { ++before; };
    for (int32_t time = 0; time < 2; ++time) {
        Window().Initialize();
        ASSERT_TRUE(Opens());
        EXPECT_EQ(header.NowType(), HomeResource::eModeType::PLAYER_STATUS);
        // A second tap right after the first turns no page.
        Window().m_Form->CallBackBtnAction(eUiBtnType::Btn10);
        Window().m_Form->CallBackBtnAction(eUiBtnType::Btn10);
        Frames(30);
        EXPECT_EQ(Window().Page(), Page::CHARA);
        header.ActPrevBotton();
        Frames(30);
        EXPECT_FALSE(Window().IsOpen() || MenuUiStatusPlayer::Instance()->IsOpen());
        EXPECT_EQ(header.NowType(), HomeResource::eModeType::MAP);
        EXPECT_FALSE(header.IsSubLayout());
    }
    header.PushBackUniqueEvent();
    EXPECT_EQ(before, 1);
}

TEST_F(Profile, ComesBackWithTheChosenFavourites) {
    Window().Initialize();
    ASSERT_TRUE(Opens());
    Ptr<MenuUiStatusPlayerCharaListForm> page = As<MenuUiStatusPlayerCharaListForm>(Window().m_CharaListForm);
    Go(SceneHome::SceneTab::SCENE_ALL_LIST);
    MenuListStack::m_SelectDbid = {3, 2};
    page->DecideList();
    page = nullptr;
    SceneHome::Transition(SceneHome::SceneTab::SCENE_HOME);
    Frames(150);
    ASSERT_TRUE(MenuUiStatusPlayerBase::Instance());
    EXPECT_EQ(Window().Page(), Page::CHARA);
    EXPECT_TRUE(Window().IsOpen());
    EXPECT_EQ(MenuUiStatusPlayer::m_UseType, MenuUiStatusPlayer::eUseListType::ALL_LIST);
    auto log = server.Log();
    auto saved = std::ranges::find(log, "/User/editProfileFavoriteCharaCorps");
    EXPECT_NE(std::find(saved, log.end(), "/User/getProfileFavoriteCharaCorps"), log.end());
    EXPECT_TRUE(Settle()) << "the cover goes when the window stands there";
}

TEST_F(Profile, LeavesTheScreenThatItCovered) {
    Go(SceneHome::SceneTab::SCENE_FRIEND);
    Ptr<MenuStackBase> below = MenuMan::m_MenuCurrent;
    for (Page page : {Page::MAIN, Page::CHARA}) {
        MenuMan::MenuStackPush(New<MenuPlayerStatusStack>([] { Window().Initialize(); }));
        for (int32_t i = 0; i < 60 && !MenuUiStatusPlayerBase::Instance(); ++i) Frame();
        ASSERT_TRUE(Opens());
        if (page != Page::MAIN) Window().SetPrevPage(Page::MAIN), Window().SetPage(page);
        Frames(30);
        HomeResource::Instance()->ActPrevBotton();
        Frames(30);
        EXPECT_EQ(MenuMan::m_MenuCurrent, below) << page;
        EXPECT_FALSE(MenuUiStatusPlayerBase::Instance());
    }
}
}  // namespace

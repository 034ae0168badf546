#include <algorithm>

#include "data/player/GameUser.h"
#include "data/source/SampleData.h"
#include "engine/render/Camera.h"
#include "features/cards/MenuListStack.h"
#include "features/chat/ChatLayoutForm.h"
#include "features/chat/GuildOrganizationChartOpenMenu.h"
#include "features/dispatch/DispatchStack.h"
#include "features/guild/members/MenuGuildApplicationApproval.h"
#include "features/profile/LikeLogWindow.h"
#include "features/profile/MenuPlayerStatusStack.h"
#include "features/profile/MenuUiStatusFriend.h"
#include "features/profile/MenuUiStatusFriendBase.h"
#include "features/profile/MenuUiStatusFriendForm.h"
#include "features/profile/MenuUiStatusPlayer.h"
#include "features/profile/MenuUiStatusPlayerBase.h"
#include "features/profile/StatusCharaList.h"
#include "features/profile/StatusPlateList.h"
#include "features/status/MenuUiStatusUnit.h"
#include "features/status/MenuUiStatusUnitRes.h"
#include "presentation/CardLLayout.h"
#include "scenes/HomeSceneTest.h"
#include "ui/GameUiContDialog.h"
#include "ui/GameUiDialogMain.h"
#include "ui/GameUiSpine.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"
#include "ui/home/SideModel.h"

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
    static bool CardHasFigure() {  // in its window
        auto& card = *MenuUiStatusUnit::Instance();
        auto* model = card.IsOpenComplete() ? card.m_MenuUiStatusUnitRes->m_CardL->GetSpine() : nullptr;
        return model && model->GetModSpineGameObject() && model->GetModSpineGameObject()->ActiveSelf();
    }
};

TEST_F(Profile, GivesTheHeaderBack) {
    auto& header = *HomeResource::Instance();
    int32_t before = 0;
    HeaderBack below;
    below.Set([&] { ++before; });
    auto* other = MenuUiStatusFriendBase::Instance()->m_Res->IndicatorObject()->Root();
    for (int32_t time = 0; time < 2; ++time) {
        other->SetLastSibling();
        Window().Initialize();
        ASSERT_TRUE(Opens());
        EXPECT_GT(Window().m_Res->BgLayout()->Root()->SiblingIndex(), other->SiblingIndex()) << "it would be seen";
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
    HeaderBack::Newest()();
    EXPECT_EQ(before, 1);
}

TEST_F(Profile, CoversACardsWindowWithEachPage) {
    Go(SceneHome::SceneTab::SCENE_ALL_LIST);
    MenuUiStatusUnit::Instance()->Open(2, GameUpdateTypes::eCanvasType::OVER);
    ASSERT_TRUE(Wait(CardHasFigure));
    MenuMan::MenuStackPush(New<MenuPlayerStatusStack>([] { Window().Initialize(); }));
    ASSERT_TRUE(Wait([] { return MenuUiStatusPlayerBase::Instance(); }));
    ASSERT_TRUE(Opens());
    // Its own figure outlives that of a card in its list.
    As<MenuUiStatusPlayerCharaListForm>(Window().m_CharaListForm)->Edit();
    ASSERT_TRUE(Wait([] { return MenuMan::IsCurrentMenuType<MenuListStack>() && MenuMan::IsCurrentMenuReady(); }));
    MenuUiStatusUnit::Instance()->Open(3, GameUpdateTypes::eCanvasType::OVER);
    ASSERT_TRUE(Wait(CardHasFigure));
    MenuMan::FindStackType<MenuListStack>()->Choose({});
    ASSERT_TRUE(Settle());
    Frames(60);
    EXPECT_TRUE(RenderTextureMan::Instance()->GetRenderCamera()->IsEnabled());
    Window().SetPrevPage(Page::MAIN), Window().SetPage(Page::CHARA);
    Frames(60);
    EXPECT_FALSE(CardHasFigure());
    HomeResource::Instance()->ActPrevBotton();
    Frames(60);
    EXPECT_TRUE(CardHasFigure());
}

// Wherever it was opened, the card list gives back to its page.
TEST_F(Profile, IsThereAgainWhenFavouritesWereChosen) {
    using Tab = SceneHome::SceneTab;
    for (auto tab : {Tab::SCENE_HOME, Tab::SCENE_DISPATCH, Tab::SCENE_RANKING}) {
        Go(tab);
        Frames(60);
        if (MenuUiStatusPlayer::Instance())
            Window().Initialize();
        else
            MenuMan::MenuStackPush(New<MenuPlayerStatusStack>([] { Window().Initialize(); }));
        ASSERT_TRUE(Wait([] { return MenuUiStatusPlayer::Instance() && MenuUiStatusPlayer::Instance()->IsOpen(); }));
        ASSERT_TRUE(Opens()) << tab;
        As<MenuUiStatusPlayerCharaListForm>(Window().m_CharaListForm)->Edit();
        ASSERT_TRUE(Wait([] { return MenuMan::IsCurrentMenuType<MenuListStack>() && MenuMan::IsCurrentMenuReady(); }));
        MenuMan::FindStackType<MenuListStack>()->Choose({3, 2, 0, 0});
        EXPECT_TRUE(Settle()) << tab;
        EXPECT_TRUE(Window().IsOpen()) << tab;
        EXPECT_TRUE(Wait([&] { return server.Log().back() == "/User/getProfileFavoriteCharaCorps"; })) << tab;
        Frames(60);
        HomeResource::Instance()->ActPrevBotton();
        Frames(60);
        EXPECT_FALSE(MenuUiStatusPlayerBase::Instance() && Window().IsOpen()) << tab;
        DispatchStack::Forget();
    }
}

// Another player's window, over whatever screen.
struct FriendProfile : Profile {
    FriendProfile() {
        LiveAsIn("guild-home");
        LiveAsIn("friends");
    }
    static MenuUiStatusFriend& Page() { return *MenuUiStatusFriend::Instance(); }
    static bool Shows(int64_t userId, int64_t applyId = -1, bool isScout = false) {
        MenuUiStatusFriendBase::Instance()->Initialize(userId, false, false, applyId, isScout);
        Frames(5);
        for (int32_t i = 0; i < 200 && !Page().IsOpen(true); ++i) Frame();
        Frames(30);
        return Page().IsOpen(true) && Page().Form()->SelectUserId() == userId;
    }
    static bool ShowsOnItsOwnStack(int64_t userId) {
        const auto ready = std::make_shared<bool>();
        MenuMan::MenuStackPush(New<MenuFriendStatusStack>([ready] { *ready = true; }));
        for (int32_t i = 0; i < 100 && !*ready; ++i) Frame();
        return Shows(userId);
    }
    // Raises the wish, says yes to its question, and closes what tells its end.
    static void Do(bool MenuUiStatusFriend::*wish) {
        Page().*wish = true;
        Frames(3);
        auto& dialog = *GameUiDialogMain::Instance();
        for (int32_t i = 0; i < 300 && !Page().IsIdle(); ++i) {
            using Set = GameUiDialogMain::eBtnSet;
            const auto set = dialog.GetDialogBtnSet();
            if (i % 20 == 19)
                GameUiContDialog::CallbackDialogBtnAnimEnd(set == Set::YES_NO    ? eUiBtnType::Yes
                                                           : set == Set::OK_ONLY ? eUiBtnType::Ok
                                                                                 : eUiBtnType::Scr);
            Frame();
        }
        EXPECT_TRUE(Page().IsIdle());
    }
};

TEST_F(FriendProfile, ChangesTheRelation) {
    constexpr int64_t FOLLOWER = 200003;
    ASSERT_TRUE(Shows(FOLLOWER));
    using Menu = MenuUiStatusFriend;
    int64_t told = 0;
    Page().m_FriendAppFunc = [&](int64_t userId) { told = userId; };
    for (auto [wish, friendType, blockFlag, follows] : {std::tuple{&Menu::m_FriendAppReq, 3, 0, true},
                                                        {&Menu::m_FriendReleaseReq, 1, 0, false},
                                                        {&Menu::m_FriendBlockReq, 0, 2, false},
                                                        {&Menu::m_FriendUnBlockReq, 0, 0, false}}) {
        Do(wish);
        auto* user = Page().Form()->GetUserData();
        ASSERT_TRUE(user);
        EXPECT_EQ(user->friendType, friendType);
        EXPECT_EQ(user->blockFlag, blockFlag);
        EXPECT_EQ(GameUser::IsUserFollow(FOLLOWER), follows);
    }
    EXPECT_EQ(told, FOLLOWER);
    // The server refuses and the page stays as it was.
    server.AddFault({"/Friend/followUser", "code -20824", 1});
    Do(&Menu::m_FriendAppReq);
    EXPECT_EQ(Page().Form()->GetUserData()->friendType, 0);
}

TEST_F(FriendProfile, OffersAPlaceInTheGuild) {
    constexpr int64_t FREE = 200005;
    const auto asked = [&] { return std::ranges::count(server.Log(), "/Guild/applyScout"); };
    ASSERT_TRUE(Shows(FREE));
    GameUser::m_GuildPost = 5;
    Do(&MenuUiStatusFriend::m_ScoutReq);
    EXPECT_EQ(asked(), 0) << "only who leads a guild";
    GameUser::m_GuildPost = 1;
    server.AddFault({"/Guild/applyScout", "code -20909", 1});
    Do(&MenuUiStatusFriend::m_ScoutReq);
    EXPECT_EQ(asked(), 1);
    EXPECT_EQ(Page().Form()->GetUserData()->scoutFlg, 0);
    Do(&MenuUiStatusFriend::m_ScoutReq);
    EXPECT_EQ(asked(), 2);
    EXPECT_EQ(Page().Form()->GetUserData()->scoutFlg, 1);
}

TEST_F(FriendProfile, WaitsNoLongerForATalkThatThePlayerDeclines) {
    ASSERT_TRUE(Shows(200002));
    for (auto& form : HomeBottomButton::Instance()->m_FormList)
        if (auto* chat = As<ChatLayoutForm>(form))
            chat->GetChatList = [](int16_t, int16_t, auto task) {
                ChatLayoutForm::ListData data;
                data.friendList.resize(ChatLayoutForm::ROOM_MAX);
                task(data);
            };
    Page().WaitChatMode();
    Frames(20);
    EXPECT_FALSE(Page().IsIdle());
    GameUiContDialog::CallbackDialogBtnAnimEnd(eUiBtnType::No);
    Frames(30);
    EXPECT_TRUE(Page().IsIdle());
    EXPECT_FALSE(HomeBottomButton::Instance()->IsOpenChat());
}

TEST_F(FriendProfile, GivesTheHeaderBackAfterSeveralPlayers) {
    auto& header = *HomeResource::Instance();
    int32_t before = 0;
    HeaderBack below;
    below.Set([&] { ++before; });
    ASSERT_TRUE(Shows(200002));
    EXPECT_EQ(header.NowType(), HomeResource::eModeType::FRIEND_STATUS);
    ASSERT_TRUE(Shows(200004));
    header.ActPrevBotton();
    Frames(40);
    EXPECT_TRUE(Page().IsCloseComp());
    EXPECT_EQ(header.NowType(), HomeResource::eModeType::MAP);
    HeaderBack::Newest()();
    EXPECT_EQ(before, 1);
}

TEST_F(FriendProfile, GoesWithTheStackThatItCameWith) {
    Go(SceneHome::SceneTab::SCENE_SHOP);
    Ptr<MenuStackBase> below = MenuMan::m_MenuCurrent;
    ASSERT_FALSE(MenuUiStatusFriend::Instance());
    ASSERT_TRUE(ShowsOnItsOwnStack(200002));
    HomeResource::Instance()->ActPrevBotton();
    Frames(60);
    EXPECT_EQ(MenuMan::m_MenuCurrent, below);
    EXPECT_FALSE(MenuUiStatusFriend::Instance());
}

// A character beside a list is drawn over the window's canvas, and over that of a guild's chart.
TEST_F(FriendProfile, HidesTheCharacterOfTheScreenBelow) {
    Go(SceneHome::SceneTab::SCENE_SHOP);
    SideModel beside;
    beside.Load(1300001);
    for (int32_t i = 0; i < 300 && !beside.IsReady("menu_present"); ++i) Frame();
    beside.Stand("menu_present");
    const auto isThere = [&] {
        beside.SpineMoveUpdate();
        return beside.Chara()->IsCameraEnabled();
    };
    EXPECT_TRUE(isThere());
    ASSERT_TRUE(ShowsOnItsOwnStack(200002));
    EXPECT_FALSE(isThere());
    HomeResource::Instance()->ActPrevBotton();
    Frames(60);
    EXPECT_TRUE(isThere());
    MenuMan::MenuStackPush(New<GuildOrganizationChartOpenMenuStack>(71));
    for (int32_t i = 0; i < 300 && !GuildOrganizationChartOpenMenu::IsOpen(); ++i) Frame();
    Frames(60);
    EXPECT_FALSE(isThere());
    HomeResource::Instance()->ActPrevBotton();
    Frames(60);
    EXPECT_TRUE(isThere());
    beside.Release();
}

// From the likes over the player's own window: that closes, and all the stacks go.
TEST_F(FriendProfile, LeavesNothingOfTheOwnWindowBelowIt) {
    Go(SceneHome::SceneTab::SCENE_SHOP);
    Ptr<MenuStackBase> below = MenuMan::m_MenuCurrent;
    MenuMan::MenuStackPush(New<MenuPlayerStatusStack>([] { Window().Initialize(); }));
    for (int32_t i = 0; i < 60 && !MenuUiStatusPlayerBase::Instance(); ++i) Frame();
    ASSERT_TRUE(Opens());
    auto likes = New<LikeLogWindowMenuStack>();
    MenuMan::MenuStackPush(likes);
    Frames(60);
    ASSERT_TRUE(likes->MenuFind<LikeLogWindowMenu>());
    likes->MenuFind<LikeLogWindowMenu>()->Close();
    ASSERT_TRUE(ShowsOnItsOwnStack(200002));
    HomeResource::Instance()->ActPrevBotton();
    Frames(90);
    EXPECT_EQ(MenuMan::m_MenuCurrent, below);
}

// Over a card's window over the list for other favourites: all that is there again, with the card's figure.
TEST_F(FriendProfile, LeavesTheOwnWindowsListAsItWas) {
    Window().Initialize();
    ASSERT_TRUE(Opens());
    As<MenuUiStatusPlayerCharaListForm>(Window().m_CharaListForm)->Edit();
    ASSERT_TRUE(Wait([] { return MenuMan::IsCurrentMenuType<MenuListStack>() && MenuMan::IsCurrentMenuReady(); }));
    MenuUiStatusUnit::Instance()->Open(2, GameUpdateTypes::eCanvasType::OVER);
    ASSERT_TRUE(Wait(CardHasFigure));
    ASSERT_TRUE(Shows(200002));
    EXPECT_FALSE(CardHasFigure());
    HomeResource::Instance()->ActPrevBotton();
    Frames(60);
    EXPECT_TRUE(Window().IsOpen());
    EXPECT_EQ(HomeResource::Instance()->NowType(), HomeResource::eModeType::UNIT_STATUS);
    EXPECT_TRUE(CardHasFigure());
}

// The page that was to come does not come after all.
TEST_F(FriendProfile, CanBeLeftRightAfterAnArrow) {
    for (bool own : {true, false}) {
        if (own) Window().Initialize();
        ASSERT_TRUE(own ? Opens() : Shows(200002));
        StatusFrame& frame = own ? static_cast<StatusFrame&>(Window()) : *MenuUiStatusFriendBase::Instance();
        frame.m_Form->CallBackBtnAction(eUiBtnType::Btn06);
        HomeResource::Instance()->ActPrevBotton();
        Frames(60);
        EXPECT_EQ(frame.Page(), Page::PLATE);
        EXPECT_TRUE(frame.m_PlateListForm->IsClose()) << own;
    }
}

TEST_F(FriendProfile, AnswersAnApplication) {
    using Approval = MenuGuildApplicationApprovalStack;
    for (bool isScout : {true, false}) {
        ASSERT_TRUE(Shows(200005, 77, isScout));
        Do(&MenuUiStatusFriend::m_ApplyPermitReq);
        Frames(40);
        EXPECT_TRUE(Page().IsClose());
        EXPECT_EQ(Approval::m_applyId, std::vector<int64_t>{77});
        EXPECT_EQ(Approval::m_UpDateType, isScout ? Approval::ApplyListType::SCOUT : Approval::ApplyListType::GUILD);
        auto log = server.Log();
        EXPECT_NE(std::ranges::find(log, isScout ? "/Guild/acceptScout" : "/Guild/acceptGuild"), log.end());
    }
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

#include "features/profile/sFollowListData.h"

#include <algorithm>

#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/source/SampleData.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/device/Input.h"
#include "features/guild/MenuGuild.h"
#include "features/profile/MenuBaseFriendList.h"
#include "features/profile/MenuFormFriendList.h"
#include "features/profile/MenuUiStatusFriend.h"
#include "framework/screen/MenuMan.h"
#include "scenes/HomeSceneTest.h"
#include "ui/GameUiContDialog.h"
#include "ui/GameUiDialogMain.h"
#include "ui/UiScrollList.h"

namespace {
using Lists = sFollowListData;
using Btn = MenuFriendListCell::eFriendListCellBtn_;
using Tab = MenuFormFriendList::eMainButton_;

TEST(FriendLists, AreOrderedByKeyThenByLeader) {
    ReadSampleData();
    // Level of the player, of the leader, days since the last visit, leader; 3 is rarer than 2.
    struct Row {
        int32_t playerLevel, level, days, chara;
    };
    static constexpr Row ROWS[] = {{5, 30, 1, 2}, {9, 10, 2, 2}, {5, 30, 0, 3}, {7, 20, 9, 2}};
    const auto ordered = [](int32_t tab, int32_t order) {
        Lists::Entries<Lists::sBlockList> list;
        for (auto& row : ROWS) {
            auto entry = std::make_shared<Lists::sBlockList>();
            entry->userId = std::ssize(list), entry->playerLevel = row.playerLevel;
            entry->level = static_cast<int16_t>(row.level), entry->mCharaId = static_cast<int16_t>(row.chara);
            entry->lastAccessDate = DateTime(2026, 1, 20 - row.days);
            list.push_back(std::move(entry));
        }
        Lists::Sort(list, tab, order);
        std::string ids;
        for (auto& entry : list) ids += static_cast<char>('0' + entry->userId);
        return ids;
    };
    for (auto [tab, ids] : {std::pair{MenuFormFriendSortMenu::eSortTab::SORT_LOGIN, "2013"},
                            {MenuFormFriendSortMenu::eSortTab::SORT_LV, "1302"},
                            {MenuFormFriendSortMenu::eSortTab::SORT_RANK, "0231"}}) {
        EXPECT_EQ(ordered(tab, 0), ids) << tab;
        std::string reversed = ids;
        std::ranges::reverse(reversed);
        EXPECT_EQ(ordered(tab, 1), reversed) << tab;
    }
}

TEST(FriendLists, TellTheLastVisit) {
    ReadSampleData();
    for (auto [ago, text] : {std::pair{TimeSpan::FromDays(400), "1年前"},
                             {TimeSpan::FromDays(45), "1か月前"},
                             {TimeSpan::FromDays(29), "29日前"},
                             {TimeSpan::FromMinutes(90), "1時間前"},
                             {TimeSpan::FromSeconds(59), "59秒前"}})
        EXPECT_EQ(MenuFriendListCell::LastAccessDateTimeString(ago), text);
}

struct FriendScreen : HomeScene {
    FriendScreen() {
        ReadSampleData();
        LiveAsIn("friends");
        Go(SceneHome::SceneTab::SCENE_FRIEND);
        menu = MenuMan::FindStackType<MenuStackFirendList>()->MenuFind<MenuBaseFriendList>();
        Until([&] { return menu->Form()->IsShown(); });
    }
    static void Until(const std::function<bool()>& done) {
        for (int32_t i = 0; i < 300 && !done(); ++i) Frame();
        EXPECT_TRUE(done());
    }
    // Presses a button of somebody's panel, says yes, and reads what is told.
    void Press(int32_t button, const MenuFriendListCell::Entry& user) {
        using Set = GameUiDialogMain::eBtnSet;
        menu->Form()->CallbackPanelBtnAnimEnd(button, user);
        int32_t frame = 0;
        Until([&] {
            const auto set = GameUiDialogMain::Instance()->GetDialogBtnSet();
            if (++frame % 20 == 0)
                GameUiContDialog::CallbackDialogBtnAnimEnd(set == Set::YES_NO    ? eUiBtnType::Yes
                                                           : set == Set::OK_ONLY ? eUiBtnType::Ok
                                                                                 : eUiBtnType::Scr);
            return frame > 3 && menu->StepMain() == MenuBaseFriendList::eStepMain::CONT_WAIT;
        });
    }
    Lists& All() const { return *menu->m_FollowListData; }
    Ptr<MenuBaseFriendList> menu;
};

TEST_F(FriendScreen, KeepsItsListsInStep) {
    const auto follower = *std::ranges::find(All().followerList, 0, &Lists::sFollowerList::eachOtherFlag);
    const int64_t userId = follower->userId;
    const int32_t count = All().m_Follower.number;
    Press(Btn::FOLLOW_L, follower);
    EXPECT_TRUE(GameUser::IsUserFollow(userId));
    EXPECT_EQ(follower->eachOtherFlag, 1);
    Press(Btn::FOLLOWER_RELEASE, follower);
    EXPECT_EQ(All().m_Follower.number, count - 1);
    EXPECT_FALSE(Lists::Find(All().followerList, userId));
    EXPECT_EQ(Lists::Find(*GameUser::m_FollowList, userId)->eachOtherFlag, 0);
    Press(Btn::FOLLOW_RELEASE, follower);
    EXPECT_FALSE(GameUser::IsUserFollow(userId));
    Press(Btn::BLOCK_RELEASE, All().blockList.at(0));
    server.AddFault({"/Friend/followUser", "code -20824", 1});
    Press(Btn::FOLLOW_R, follower);
    EXPECT_FALSE(GameUser::IsUserFollow(userId));
    Until([&] { return All().blockList.empty() && menu->StepMain() == MenuBaseFriendList::eStepMain::CONT_WAIT; });
}

TEST_F(FriendScreen, ReordersOnlyWhenThePlayerDecides) {
    using Sort = MenuFormFriendSortMenu;
    const auto choose = [&](bool decides) {
        auto& window = *menu->Form()->m_SortMenu;
        menu->Form()->CallbackMain(Tab::SORT);
        Run(30);  // the window takes the key once it can be seen
        window.CallbackTennantSelectLayoutBtnAnimEnd(eUiBtnType::Btn13);
        decides ? window.CallbackTennantSelectLayoutBtnAnimEnd(eUiBtnType::Decide) : Input::AddBack();
        Until([&] { return !window.IsOpen(); });
        return GameOption::m_FriendSortType[0];
    };
    GameOption::m_FriendSortType[0] = Sort::eSortTab::SORT_LOGIN;
    EXPECT_EQ(choose(false), Sort::eSortTab::SORT_LOGIN);
    EXPECT_EQ(choose(true), Sort::eSortTab::SORT_RANK);
}

// Between two pages the followers change: then all pages come again.
TEST_F(FriendScreen, LoadsThePagesOnlyWhole) {
    All().m_Follower.number += 1;
    const size_t first = All().followerList.size();
    menu->Form()->CallbackMain(Tab::FOLLOWER_LIST);
    menu->Form()->List()->ScrollRect()->SetVerticalPosition(0);
    const auto asked = [&] { return std::ranges::count(server.Log(), "/Friend/getFollowerPageList"); };
    Until([&] { return asked() == 3 && menu->StepMain() == MenuBaseFriendList::eStepMain::CONT_WAIT; });
    EXPECT_GT(All().followerList.size(), first);
    EXPECT_EQ(std::ssize(All().followerList), All().m_Follower.number);
}

TEST_F(FriendScreen, GivesWayToAGuildAndComesBack) {
    const auto& user = *std::ranges::find_if(*GameUser::m_FollowList, [](auto& entry) { return entry->guildId > 0; });
    const auto profileOpens = [&] { return MenuUiStatusFriend::Instance()->IsOpen(true); };
    menu->Form()->CallbackPanelBtnAnimEnd(Btn::PANEL, user);
    Until(profileOpens);
    MenuUiStatusFriend::Instance()->m_FriendGuildReq = true;
    Ptr<MenuGuild> guild;
    Until([&] {
        auto stack = MenuMan::FindStackType<MenuGuildStack>();
        if (stack) guild = stack->MenuFind<MenuGuild>();
        return guild && guild->Prev;
    });
    EXPECT_TRUE(MenuUiStatusFriend::Instance()->IsClose());
    EXPECT_EQ(guild->GetGuildData()->guildId, user->guildId);
    Until([n = 0]() mutable { return ++n > 60; });
    Input::AddBack();
    Until(profileOpens);
    EXPECT_FALSE(MenuMan::FindStackType<MenuGuildStack>());
}
}  // namespace

#include <algorithm>

#include "data/player/GameUser.h"
#include "data/source/SampleData.h"
#include "features/gacha/MenuNewCardGet.h"
#include "features/missions/MenuMission2.h"
#include "features/missions/MenuMissionStack.h"
#include "features/missions/MenuPanelMission.h"
#include "features/missions/MissionJumps.h"
#include "features/missions/MissionLayoutForm.h"
#include "features/missions/MissionPanelForm.h"
#include "scenes/HomeSceneTest.h"
#include "ui/GameUiContDialog.h"
#include "ui/GameUiDialogMain.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Btn = eUiBtnType_;
using Kbn = MenuMission2Types::eComAchieveKbn;
using Tab = MissionLayoutFormTypes::eBtnTab;
using Tran = SceneHomeTypes::eSceneTranType;
using Entry = NetAchieveGetAchieveList::sAchieveDtlList;

MissionRules::Records Records(std::initializer_list<std::pair<int32_t, std::vector<int32_t>>> lists) {
    MissionRules::Records records;
    for (auto& [kind, images] : lists) {
        auto& record = records.emplace_back();
        record.achieveKbn = kind, record.achieveCount = 1;
        for (int32_t image : images) {
            auto& entry = record.achieveDtlList.emplace_back();
            entry.achieveId = kind * 100 + static_cast<int32_t>(record.achieveDtlList.size());
            entry.imageId = image;
            entry.achieveFlg = 2;
        }
    }
    return records;
}
std::vector<int32_t> Kinds(const MissionRules::Lists& lists) {
    std::vector<int32_t> kinds;
    for (auto& list : lists) kinds.push_back(list.achieveKbn);
    return kinds;
}
using Numbers = std::vector<int32_t>;
}  // namespace

TEST(MissionRules, ListsBecomeTabs) {
    auto lists = MissionRules::MakeLists(Records({{Kbn::PERMANENT, {}},
                                                  {Kbn::DAILY, {0, 12, 13}},
                                                  {Kbn::SCRATCH_DAILY, {}},
                                                  {Kbn::RAID_DAILY, {0}},
                                                  {Kbn::CAMPAIGN_DAYLY_1, {0}},
                                                  {Kbn::CAMPAIGN_PERMANENT_1, {0}},
                                                  {Kbn::RAID_PERMANENT, {0}},
                                                  {Kbn::CIRCLING_DAILY, {0}},
                                                  {Kbn::RESERVE_5_DAILY, {0}}}));
    ASSERT_EQ(lists.size(), 8u) << "only the first two may be empty";
    EXPECT_EQ(lists[1].missionDataList.size(), 1u);
    EXPECT_EQ(lists[1].compMission->imageId, "00000012");
    EXPECT_FALSE(lists[1].missionDataList[0]->achieveFlg);
    EXPECT_EQ(lists[2].missionDataList[0]->thisTab, 3);
    lists = MissionRules::SortCampaignMission(lists);
    EXPECT_EQ(Kinds(lists), (Numbers{Kbn::PERMANENT, Kbn::DAILY, Kbn::CAMPAIGN_DAYLY_1, Kbn::CAMPAIGN_PERMANENT_1,
                                     Kbn::RAID_DAILY, Kbn::RAID_PERMANENT, Kbn::CIRCLING_DAILY, Kbn::RESERVE_5_DAILY}));
    auto tabs = MissionRules::MakeTabs(lists);
    ASSERT_EQ(tabs.size(), 6u);
    EXPECT_EQ(tabs[0].arrayIndexList, Numbers{1}) << "today's";
    EXPECT_EQ(tabs[3].arrayIndexList, (Numbers{4, 5}));
    EXPECT_EQ(tabs[3].count, 2);

    const struct {
        Tab opened;
        int32_t place;
    } rows[] = {{Tab::DAILY, 0},
                {Tab::PERMANENT, 1},
                {Tab::CAMPAIGN_DAILY_1, 2},
                {Tab::MANAGEMENT_EVENT_03, 3},
                {Tab::MANAGEMENT_EVENT_06, 4},
                {Tab::RESERVE_5, 5},
                {Tab::RESERVE_1, 1},
                {Tab::NONE, 1}};
    for (auto& row : rows)
        EXPECT_EQ(MissionRules::TabPlace(MissionRules::TabSearch(tabs, row.opened)), row.place) << row.opened;
}

TEST(MissionRules, AClaimOfAllHasARequestForEachList) {
    std::vector<MenuMission2Types::Mission> rows;
    const auto add = [&](int32_t id, int32_t kind, int32_t reward, bool done, bool claimed = false) {
        auto mission = std::make_shared<MenuMission2Types::sMissionData>();
        mission->id = id, mission->achieveKbn = kind, mission->rewardKind = 1, mission->rewardId = reward;
        mission->achieveFlg = done, mission->rewardFlg = claimed;
        rows.push_back(mission);
    };
    add(1, Kbn::RAID_DAILY, 5, true), add(2, Kbn::RAID_DAILY, 5, true), add(3, Kbn::RAID_DAILY, 6, false);
    rows.push_back(nullptr);
    add(4, Kbn::RAID_PERMANENT, 7, true, true), add(5, Kbn::RAID_PERMANENT, 8, true);
    int32_t kinds = 0;
    auto claim = MissionRules::ClaimAll(rows, kinds);
    ASSERT_EQ(claim.size(), 2u);
    EXPECT_EQ(claim[0].missionId, (Numbers{1, 2}));
    EXPECT_EQ(claim[0].achieveKbn, Kbn::RAID_DAILY);
    EXPECT_EQ(claim[1].missionId, Numbers{5});
    EXPECT_EQ(claim[1].achieveKbn, Kbn::RAID_PERMANENT);
    EXPECT_EQ(kinds, 2);
}

// --- The screens

namespace {
struct MissionScene : HomeScene {
    MissionScene() {
        ReadSampleData();
        LiveAsIn("missions");
    }
    template <class F>
    static bool Wait(F done) {
        for (int32_t i = 0; i < 600; ++i) {
            if (done()) return true;
            Frame();
        }
        return false;
    }
    template <class Stack, class Menu>
    static Menu* Find() {
        auto stack = MenuMan::FindStackType<Stack>();
        return stack ? stack->template MenuFind<Menu>().Get() : nullptr;
    }
    static MenuMission2* Menu() { return Find<MenuMissionStack, MenuMission2>(); }
    static bool Idle() {
        return Menu() && Menu()->m_BaseMode == MenuBase::BASEMODE::MENU_IDLE &&
               Menu()->JobMode() == MenuMission2::JOB_MODE::IDLE;
    }
    static void Open(Tab tab) {
        Go(SceneHome::SceneTab::SCENE_MISSION, New<MenuMission2Types::sMissionTransitionArgument>(tab));
        ASSERT_TRUE(Wait(Idle));
    }
    static void Answer(eUiBtnType type) {
        auto* dialog = GameUiDialogMain::Instance();
        ASSERT_TRUE(Wait([&] { return dialog->GetDialogOpen(); }));
        for (int32_t i = 0; i < 40; ++i) Frame();
        auto* button = GameUiContDialog::Window(dialog->GetDialogSize())->GetButton(type);
        ASSERT_TRUE(button && button->IsEnableTouch());
        button->OnDown();
        for (int32_t i = 0; i < 6; ++i) Frame();
        button->OnClick();
        for (int32_t i = 0; i < 32; ++i) Frame();
    }
    static void CloseRewards() {
        MenuRewardGetWindow* window = nullptr;
        ASSERT_TRUE(Wait([&] {
            window = Find<MenuRewardGetWindowStack, MenuRewardGetWindow>();
            return window && window->m_BaseMode == MenuBase::BASEMODE::MENU_IDLE;
        }));
        for (int32_t i = 0; i < 20; ++i) Frame();
        window->Close();
        ASSERT_TRUE(Wait([] { return !MenuMan::FindStackType<MenuRewardGetWindowStack>(); }));
    }
    size_t Asked(const char* path) { return static_cast<size_t>(std::ranges::count(server.Log(), path)); }
};
}  // namespace

TEST_F(MissionScene, RewardsAreClaimedOnceAndWaysAreAskedFor) {
    Open(Tab::MANAGEMENT_EVENT_03);
    ASSERT_EQ(Menu()->NowTabDataList().size(), 6u) << "two lists and room for a title";
    const int64_t money = GameUser::m_Money;
    Back();
    Open(Tab::DAILY);
    ASSERT_TRUE(Menu()->NowTabDataList()[0]->IsClaimable());
    Menu()->PushAllGetBtn();
    CloseRewards();
    ASSERT_TRUE(Wait(Idle));
    EXPECT_EQ(GameUser::m_Money, money + 3000);
    EXPECT_EQ(std::ranges::count_if(Menu()->NowTabDataList(), [](auto& mission) { return mission->IsClaimable(); }), 0);
    Menu()->PushAllGetBtn();
    EXPECT_EQ(Asked("/Achieve/getAchieveReward"), 1u) << "nothing is left to ask for";

    // What the server refuses is told, and the screen goes on.
    Menu()->MissionRewardGet({{{201}, Kbn::DAILY}}, 0);
    Answer(Btn::Close);
    ASSERT_TRUE(Wait(Idle));
    EXPECT_EQ(GameUser::m_Money, money + 3000);

    // One of two comes: its window first, then that something is missing.
    Menu()->MissionRewardGet({{{103, 102}, Kbn::PERMANENT}}, 0);
    CloseRewards();
    Answer(Btn::Ok);
    ASSERT_TRUE(Wait(Idle));

    GameUser::m_GuildFlag = false;
    Menu()->MissionModeChange(Tran::SCENE_GUILD, -1);
    EXPECT_EQ(Menu()->JobMode(), MenuMission2::JOB_MODE::NOT_OPEN_DIALOG);
    Answer(Btn::Ok);
    ASSERT_TRUE(Wait(Idle));
    GameUser::m_GuildFlag = true;
    Menu()->MissionModeChange(Tran::SCENE_GUILD, -1);
    Answer(Btn::No);
    ASSERT_TRUE(Wait(Idle));
    Menu()->MissionModeChange(Tran::SCENE_GUILD, -1);
    Answer(Btn::Yes);
    EXPECT_TRUE(Settle());
    EXPECT_EQ(SceneHome::GetNowScene(), SceneHome::SceneTab::SCENE_GUILD);

    // Their time is over: the player learns it and is led home.
    Back();
    ASSERT_TRUE(Wait(Idle));
    server.AddFault({"/Achieve/getAchieveReward", "code -21901", 1});
    Menu()->MissionRewardGet({{{102}, Kbn::PERMANENT}}, 0);
    Answer(Btn::Ok);
    EXPECT_TRUE(Settle());
    EXPECT_EQ(SceneHome::GetNowScene(), SceneHome::SceneTab::SCENE_HOME);
}

TEST_F(MissionScene, WhoCameWithTheFirstOfTwoListsIntroducesHimself) {
    ASSERT_TRUE(server.Order("give 2 10 12"));  // companions enough
    Open(Tab::PERMANENT);
    Menu()->MissionRewardGet({{{107}, Kbn::PERMANENT}, {{201}, Kbn::DAILY}}, 0);
    CloseRewards();
    EXPECT_TRUE(Wait([] { return MenuMan::FindStackType<MenuGachaNewCardGetStack>() != nullptr; }));
}

// What the sample's missions, its beginner's board and its banners name as their target.
TEST_F(MissionScene, EveryWayLeadsSomewhere) {
    const auto check = [](const Json& entries, const char* name, auto ask) {
        for (auto& entry : entries.Items()) {
            const auto type = static_cast<Tran>(entry["tranType"].AsLong());
            if (type == Tran::NONE) continue;
            EXPECT_TRUE(SceneHome::HasWay(type)) << entry[name].AsText();
            EXPECT_NE(ask(type).answer, MissionJumps::eAnswer::STOP) << entry[name].AsText();
        }
    };
    const auto fromList = [](Tran type) { return MissionJumps::FromList(type, -1); };
    const Json lists = server.Sample("/Achieve/getAchieveList")["achieveList"];
    for (auto& list : lists.Items()) check(list["achieveDtlList"], "achieveContent", fromList);
    check(server.Sample("/Achieve/getAchieveCompleteList")["achieveCompleteList"], "achieveContent",
          MissionJumps::FromBoard);
    check(server.Sample("/Home/getHomeList")["bannerList"], "imageFileName", [](Tran) {
        return MissionJumps::Question{MissionJumps::eAnswer::CONFIRM, {}, {}};
    });
}

TEST_F(MissionScene, TheBoardTellsOnceWhatWasDone) {
    const auto idle = [] {
        auto* board = Find<MenuPanelMissionStack, MenuPanelMission>();
        return board && board->m_BaseMode == MenuBase::BASEMODE::MENU_IDLE &&
               board->JobMode() == MenuPanelMission::JOB_MODE::IDLE;
    };
    Go(SceneHome::SceneTab::SCENE_PANEL_MISSION);
    CloseRewards();
    ASSERT_TRUE(Wait(idle));
    Find<MenuPanelMissionStack, MenuPanelMission>()->MissionModeChange(Tran::SCENE_QUEST_STORY);
    Answer(Btn::No);
    ASSERT_TRUE(Wait(idle));
    Back();
    Go(SceneHome::SceneTab::SCENE_PANEL_MISSION);
    ASSERT_TRUE(Wait(idle));
    EXPECT_FALSE(MenuMan::FindStackType<MenuRewardGetWindowStack>());
}

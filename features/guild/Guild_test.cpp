#include <algorithm>

#include "data/source/SampleData.h"
#include "features/guild/GuildBadge.h"
#include "features/guild/GuildOtherUserDataGetCom.h"
#include "features/guild/MenuGuild.h"
#include "features/guild/chart/MenuGuildOrganizationChart.h"
#include "features/guild/invest/MenuGuildInvestmentWindow.h"
#include "features/guild/members/MenuGuildJoinConfirm.h"
#include "features/guild/members/MenuGuildScoutApplyRandomSoloStack.h"
#include "features/guild/profile/MenuGuildProfile.h"
#include "features/guild/search/MenuGuildList.h"
#include "features/guild/search/MenuGuildSearch.h"
#include "features/guild/top/GuildTopClock.h"
#include "features/guild/tournament/GuildTournament.h"
#include "scenes/HomeSceneTest.h"
#include "ui/GameUiContDialog.h"
#include "ui/GameUiDialogMain.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HdRootLayout.h"
#include "ui/home/HomeResource.h"

namespace {
using Tab = SceneHome::SceneTab;

std::vector<int64_t> Ids(const GuildSearchResult& result) {
    std::vector<int64_t> ids;
    for (auto& row : result.rows) ids.push_back(row.guild.guildId * (row.applyId ? -1 : 1));
    return ids;
}
}  // namespace

TEST(GuildSearch, GuildsForWhichThePlayerWaitsComeFirst) {
    GuildSearchResult result;
    for (int64_t id = 1; id <= 4; ++id) result.rows.emplace_back().guild.guildId = id;
    result.Applied(3, 70);
    result.Applied(2, 71);
    result.Applied(9, 72);
    EXPECT_EQ(Ids(result), (std::vector<int64_t>{-3, -2, 1, 4}));
    result.Withdrawn(70);
    EXPECT_EQ(Ids(result), (std::vector<int64_t>{-2, 3, 1, 4})) << "the first of the rest";
    result.Withdrawn(99);
    EXPECT_EQ(result.rows.size(), 4u);
}

TEST(GuildSearch, ANameSearchesAlone) {
    MenuGuildSearch::Info info{.rank = MenuGuildTypes::eGvGRank::S, .application = 2, .gvgDt1 = 3};
    auto keys = MenuGuildSearch::Keys(info);
    EXPECT_EQ(keys.gvgRank, 8);
    EXPECT_EQ(keys.requestStatus, 2);
    EXPECT_EQ(keys.gvgDtType1, 3);
    info.guildName = "灯";
    keys = MenuGuildSearch::Keys(info);
    EXPECT_EQ(keys.guildName, "灯");
    EXPECT_EQ(keys.gvgRank + keys.moodType + keys.wantedType + keys.requestStatus + keys.gvgDtType1, 0);
}

TEST(GuildInvestment, PointsRunOverIntoTheNextGauge) {
    GuildSupportGauge gauge{150, 200};
    EXPECT_EQ(gauge.Add(300), 1);
    EXPECT_EQ(gauge.carried, 250);
    gauge = {0, 1};
    gauge.Add(5000);
    EXPECT_EQ(gauge.carried, 2) << "nobody watches it fill a thousand times";
    gauge = {0, 200};
    EXPECT_EQ(gauge.Add(50), 0.25f);
    EXPECT_EQ(gauge.carried, 0);
    gauge = {};
    EXPECT_EQ(gauge.Add(300), 0) << "there is no next reward";
    EXPECT_EQ(gauge.carried, 0);
}

TEST(GuildClock, ShowsWhatFourDigitsCan) {
    EXPECT_EQ(GuildTopClock::HHMM(TimeSpan::FromMinutes(95)), 135);
    EXPECT_EQ(GuildTopClock::HHMM(TimeSpan::FromMinutes(200 * 60)), 9959);
    EXPECT_EQ(GuildTopClock::HHMM(TimeSpan::FromMinutes(-3)), 0);
}

TEST(GuildTournament, LightsTheWayOfTheWinners) {
    using Lines = std::set<std::string>;
    const GuildTournament league(GuildTournament::CreateDummyList());
    EXPECT_EQ(league.Lines(0), (Lines{"l_02_a", "l_02_b", "l_03_a", "l_03_b", "l_05_a", "l_06_a", "l_06_b", "l_07_a",
                                      "r_02_a", "r_02_b", "r_03_a", "r_03_b", "r_05_a", "r_05_b", "r_06_a", "08"}));
    EXPECT_EQ(league.Lines(GuildTournament::FINAL),
              (Lines{"l_02_a", "l_02_b", "l_03_a", "l_03_b", "l_05_a", "l_05_b", "l_06_a", "l_07_a", "r_01_a", "r_01_b",
                     "r_03_a", "r_03_b", "r_05_a", "r_06_a", "r_06_b", "08"}));
    std::vector<int32_t> finalists;
    for (int32_t place = 0; place < GuildTournament::PLACES; ++place)
        finalists.push_back(league.Guild(GuildTournament::FINAL, place)->position);
    EXPECT_EQ(finalists, (std::vector<int32_t>{3, 15, 21, 25, 33, 41, 49, 57}));
    const auto last = league.FindMatch(GuildTournament::FINAL, 2, 0);
    ASSERT_TRUE(last);
    EXPECT_EQ((*last)[0]->position, 15);
    EXPECT_EQ((*last)[1]->position, 49);
}

TEST(GuildTournament, StandsWhatIsMissing) {
    auto records = GuildTournament::CreateDummyList();
    // The second guild is not told of; the second round has only been played in the first block.
    std::erase_if(records, [](auto& record) {
        return record.position == 2 || record.round > 2 || (record.round == 2 && record.position > 8);
    });
    const GuildTournament league(records);
    EXPECT_FALSE(league.Guild(0, 1));
    EXPECT_FALSE(league.IsComplete() || league.IsKnown(0) || league.IsKnown(GuildTournament::FINAL));
    EXPECT_TRUE(league.IsKnown(1));
    EXPECT_FALSE(league.FindMatch(0, 0, 0)) << "nobody played there";
    ASSERT_TRUE(league.FindMatch(0, 0, 3));
    EXPECT_EQ((*league.FindMatch(0, 0, 3))[0]->position, 7);
    EXPECT_FALSE(league.FindMatch(1, 1, 0));
    EXPECT_FALSE(league.Guild(GuildTournament::FINAL, 0));
    EXPECT_TRUE(league.Lines(GuildTournament::FINAL).empty());

    const GuildTournament none({});
    for (int32_t page = 0; page <= GuildTournament::FINAL; ++page)
        for (int32_t place = 0; place < GuildTournament::PLACES; ++place) EXPECT_FALSE(none.Guild(page, place));
    EXPECT_FALSE(none.IsComplete());
}

struct GuildScene : HomeScene {
    GuildScene() {
        ReadSampleData();  // the characters, too
        LiveAsIn("guild-home");
    }
    static MenuGuild* Menu() {
        auto stack = MenuMan::FindStackType<MenuGuildStack>();
        return stack ? stack->MenuFind<MenuGuild>().Get() : nullptr;
    }
    static void Answer(eUiBtnType button) {
        EXPECT_TRUE(Wait([] { return GameUiDialogMain::Instance()->GetDialogOpen(); }));
        Run(20);
        GameUiContDialog::CallbackDialogBtnAnimEnd(button);
        EXPECT_TRUE(Wait([] { return GameUiDialogMain::Instance()->GetDialogCloseComp(); }));
        Run(5);
    }
};

TEST_F(GuildScene, WhatTheServerRefusesIsAsBefore) {
    Go(Tab::SCENE_GUILD);
    ASSERT_TRUE(Menu());
    GuildData& guild = *Menu()->GetGuildData();
    const std::string comment = guild.bossComment;
    server.AddFault({"/Guild/setBossComment", "code -20128", 1});
    Menu()->SendBossComment("だめ");
    Answer(eUiBtnType::Ok);
    EXPECT_EQ(guild.bossComment, comment);
    Menu()->SendBossComment("よし");
    Run(30);
    EXPECT_EQ(guild.bossComment, "よし");

    OpenGuildScreen<MenuGuildProfile>(Menu());
    ASSERT_TRUE(Settle());
    auto* profile = MenuMan::m_MenuCurrent->MenuFind<MenuGuildProfile>().Get();
    const std::string name = guild.guildName;
    server.AddFault({"/Guild/setProfile", "code -20128", 1});
    profile->SetName("あたらしい灯");
    Answer(eUiBtnType::Ok);
    EXPECT_EQ(profile->GetInfo().guildName, name);
    EXPECT_EQ(guild.guildName, name);
    profile->SetName("あいうえおかきくけこさしす");
    Run(30);
    EXPECT_EQ(guild.guildName, "あいうえおかきくけこ") << "no longer than that";

    // The game has no words of its own for this one.
    server.AddFault({"/Dispute/setEntry", "code -19999", 1});
    int32_t heard = 0;
    GuildRequest<NetDisputeSetEntry>({}, [&](auto*, int32_t code) { heard = code; });
    Answer(eUiBtnType::Ok);
    EXPECT_TRUE(Wait([&] { return heard == -19999; }));
}

TEST_F(GuildScene, ALeagueThatIsOverLeadsBack) {
    server.AddFault({"/Dispute/getTournamentInfo", "code -20507", 1});
    SceneHome::Transition(Tab::SCENE_GUILD_TORNAMENT);
    Answer(eUiBtnType::Ok);
    ASSERT_TRUE(Settle());
    EXPECT_EQ(SceneHome::GetNowScene(), Tab::SCENE_GUILD);
}

TEST_F(GuildScene, ThePlayerReadsWhyTheGuildOpensAnew) {
    const auto reads = [this] { return std::ranges::count(server.Log(), "/Guild/getGuildInfo"); };
    Go(Tab::SCENE_GUILD);
    ASSERT_TRUE(Menu());
    OpenGuildScreen<MenuGuildProfile>(Menu());
    ASSERT_TRUE(Settle());
    server.AddFault({"/Guild/setProfile", "code -20915", 1});
    MenuMan::m_MenuCurrent->MenuFind<MenuGuildProfile>()->SetComment("よし");
    ASSERT_TRUE(Wait([] { return GameUiDialogMain::Instance()->GetDialogOpen(); }));
    Run(60);
    EXPECT_EQ(reads(), 1) << "not before he has read it";
    Answer(eUiBtnType::Ok);
    EXPECT_TRUE(Wait([&] { return reads() == 2; }));
    EXPECT_TRUE(Settle());
}

TEST_F(GuildScene, AnApplicationOnAGuildsChartShowsInTheList) {
    Go(Tab::SCENE_GUILD);
    ASSERT_TRUE(Menu());
    GuildData& own = *Menu()->GetGuildData();
    GuildSearchResult::Row row;
    row.guild.guildId = 4001;  // which the local server knows
    MenuGuildList::Open(Menu(), {{row}, {}});
    ASSERT_TRUE(Settle());
    MenuMan::m_MenuCurrent->MenuFind<MenuGuildList>()->PushRow(eUiBtnType::Btn00, row);
    Ptr<MenuGuildOrganizationChart> chart;
    ASSERT_TRUE(Wait([&] {
        chart = MenuMan::m_MenuCurrent->MenuFind<MenuGuildOrganizationChart>();
        return chart && chart->m_Applied;
    }));
    NetGuildApplyGuild::DecodeData reply;
    reply.applyId = 70;
    chart->m_Applied(reply);
    ASSERT_FALSE(own.acceptList.empty());
    EXPECT_EQ(own.acceptList.back().acceptId, 70);
}

TEST_F(GuildScene, PostsGoRoundAndAreSentOnce) {
    Go(Tab::SCENE_GUILD);
    ASSERT_TRUE(Menu());
    Menu()->MenuTransition(MenuGuildTypes::MenuKind::ORGANIZATION_CHART);
    ASSERT_TRUE(Settle());
    Run(60);
    auto& chart = *MenuMan::m_MenuCurrent->MenuFind<MenuGuildOrganizationChart>();
    const GuildData& guild = *Menu()->GetGuildData();
    const int64_t under = guild.FirstOf(GuildData::ePostType::UNDER_BOSS)->userList.userId,
                  deputy = guild.FirstOf(GuildData::ePostType::DEPUTY_UNDER_BOSS)->userList.userId,
                  comrade = guild.FirstOf(GuildData::ePostType::WAKASHU)->userList.userId;
    chart.Exchange(1, 2);  // the under-boss becomes a deputy, and then a comrade
    chart.Exchange(2, 6);
    auto changes = chart.PostChangeSearch();
    EXPECT_EQ(changes.userId, (std::vector<int64_t>{deputy, comrade, under}));
    EXPECT_EQ(changes.postType, (std::vector<int16_t>{2, 3, 4}));
    chart.Exchange(2, 6);
    chart.Exchange(1, 2);
    EXPECT_TRUE(chart.PostChangeSearch().userId.empty()) << "all as before";

    chart.Exchange(1, 2);
    server.AddFault({"/Guild/setPostType", "code -20128", 1});
    chart.SendPosts();
    Answer(eUiBtnType::Ok);
    EXPECT_TRUE(chart.PostChangeSearch().userId.empty()) << "refused";
    server.AddFault({"/Guild/setPostType", "code -20906", 1});
    chart.Exchange(1, 2);
    chart.SendPosts();
    EXPECT_TRUE(Wait([&] { return chart.PostChangeSearch().userId.empty(); }));
    EXPECT_FALSE(GameSceneBase::ChkErrorAccess());
    chart.Exchange(1, 2);
    chart.SendPosts();
    EXPECT_TRUE(Wait([&] { return guild.FirstOf(GuildData::ePostType::UNDER_BOSS)->userList.userId == deputy; }));
}

TEST_F(GuildScene, NobodyLeavesWithExchangedPostsUnasked) {
    const auto home = [] {
        auto* header = As<HdRootLayoutRes>(HomeResource::Instance()->m_ResList[0]);
        return header->Layout(HdRootLayoutRes::eRootLayout::RIGHT)->GetButton(eUiBtnType::Btn06)->IsEnableTouch();
    };
    Go(Tab::SCENE_GUILD);
    Menu()->GetGuildData()->myPostType = GuildData::ePostType::BOSS;
    Menu()->MenuTransition(MenuGuildTypes::MenuKind::ORGANIZATION_CHART);
    ASSERT_TRUE(Settle());
    Run(60);
    auto& chart = *MenuMan::m_MenuCurrent->MenuFind<MenuGuildOrganizationChart>();
    chart.StartEdit(MenuGuildOrganizationChart::eMode::POST_CHANGE);
    Answer(eUiBtnType::Ok);
    chart.Exchange(1, 2);
    EXPECT_FALSE(home());
    HomeResource::Instance()->ActPrevBotton();
    Answer(eUiBtnType::Yes);
    EXPECT_TRUE(chart.PostChangeSearch().userId.empty());
    EXPECT_TRUE(home());
}

TEST_F(GuildScene, TheSameButtonAsksToJoinAndWithdraws) {
    Go(Tab::SCENE_GUILD);
    const Ptr<MenuGuild> own = Menu();
    MenuGuild::OpenOther(own, 4003);
    Ptr<MenuGuild> other;
    ASSERT_TRUE(Wait([&] { return (other = MenuMan::m_MenuCurrent->MenuFind<MenuGuild>()) && other != own; }));
    ASSERT_TRUE(Settle());
    GuildData& guild = *other->GetGuildData();
    guild.acceptList = {{70, 9}};  // he waits for another one, too
    guild.gvgBattleFlg = 1;
    other->PushJoinApplyBtn();
    Answer(eUiBtnType::Ok);
    EXPECT_EQ(guild.acceptList.size(), 1u) << "not while it fights";
    guild.gvgBattleFlg = 0;
    other->PushJoinApplyBtn();
    Answer(eUiBtnType::Yes);  // he leads his own
    Answer(eUiBtnType::Ok);
    ASSERT_EQ(guild.acceptList.size(), 2u);
    other->PushJoinApplyBtn();
    ASSERT_TRUE(Wait([&] { return guild.acceptList.size() == 1; }));
    EXPECT_EQ(guild.acceptList[0].acceptId, 70);
}

TEST_F(GuildScene, AGuildThatIsGoneLeadsBack) {
    server.AddFault({"/Guild/getGuildInfo", "code -20901", 1});
    SceneHome::Transition(Tab::SCENE_GUILD);
    EXPECT_TRUE(Wait([] { return SceneHome::GetNowScene() == Tab::SCENE_GUILD; }));
    EXPECT_TRUE(Wait([] { return SceneHome::GetNowScene() == Tab::SCENE_HOME; }));
    Answer(eUiBtnType::Ok);
    EXPECT_TRUE(Settle());
}

TEST_F(GuildScene, AnApplicantGetsThePostThatIsChosen) {
    Go(Tab::SCENE_GUILD);
    GuildData& guild = *Menu()->GetGuildData();
    std::vector<GuildMemberList> applicants;
    GuildRequest<NetGuildGetGuildAcceptList>({}, [&](auto* reply, int32_t) {
        for (auto& one : reply->guildAcceptList) applicants.push_back(one.entryList.memberList);
    });
    ASSERT_TRUE(Wait([&] { return applicants.size() >= 2; }));
    size_t next = 0;
    for (int32_t post : {GuildData::ePostType::WAKASHU, GuildData::ePostType::MEMBER}) {
        const int64_t userId = applicants[next++].userList.userId;
        const int32_t members = guild.memberNum;
        MenuGuildJoinConfirm::Open(Menu(), userId, userId);
        ASSERT_TRUE(Settle());
        auto* window = MenuMan::m_MenuCurrent->MenuFind<MenuGuildJoinConfirm>().Get();
        ASSERT_TRUE(window);
        window->Choose(post);
        window->Decide();
        ASSERT_TRUE(Wait([&] { return guild.Member(userId) && guild.Member(userId)->postType == post; })) << post;
        EXPECT_EQ(guild.memberNum, members + 1);
        ASSERT_TRUE(Settle());
    }
}

TEST_F(GuildScene, SomePlayersWithoutAGuildAreScoutedAtOnce) {
    struct Answer {
        bool success;
        int32_t code, count;
        bool operator==(const Answer&) const = default;
    };
    std::vector<Answer> answers;
    const auto scout = [&] {
        auto scouting = New<MenuGuildScoutApplyRandomSoloStack>("いっしょに灯そう");
        scouting->DecideFunc = [&](bool success, int32_t code, int32_t count) {
            answers.push_back({success, code, count});
        };
        MenuMan::MenuStackPush(scouting);
    };
    scout();
    ASSERT_TRUE(Wait([&] { return answers.size() == 1; }));
    EXPECT_TRUE(answers[0].success && answers[0].code == 0 && answers[0].count > 0);
    server.AddFault({"/Guild/applyScoutRandomSolo", "code -20908", 1});
    scout();
    ASSERT_TRUE(Wait([] { return GameUiDialogMain::Instance()->GetDialogOpen(); }));
    Run(60);
    EXPECT_EQ(answers.size(), 1u) << "not before he has read why";
    GuildScene::Answer(eUiBtnType::Ok);
    ASSERT_TRUE(Wait([&] { return answers.size() == 2; }));
    EXPECT_EQ(answers[1], (Answer{false, -20908, 0}));
}

TEST_F(GuildScene, BadgesCountAndGo) {
    auto loader = New<GuildBadgeAsNeeded>()->Setup("Layout/c_parts/sub_c_parts_notice_layout_root");
    GameUiObject* badge = loader->Res()->UiObject();
    auto count = New<GuildNewBadgeForm>()->Setup(badge);
    ASSERT_TRUE(Wait([&] { return loader->IsReady() && count->IsReady(); }));
    for (auto [number, text] : {std::pair{1, "1"}, {99, "99"}, {100, "99+"}}) {
        count->SetNewNum(number);
        EXPECT_EQ(badge->GetText(0)->Text(), text);
        EXPECT_TRUE(badge->GetActive());
    }
    count->SetNewNum(0);
    EXPECT_FALSE(badge->GetActive());
    loader->AsNeededDestroy();
    EXPECT_FALSE(loader->Res()->UiObject());
    loader = New<GuildBadgeAsNeeded>()->Setup("Layout/c_parts/sub_c_parts_notice_layout_root");
    badge = loader->Res()->UiObject();
    auto mark = New<GuildExclamationBadgeForm>()->Setup(badge);  // at once
    mark->SetNum(2);
    ASSERT_TRUE(Wait([&] { return mark->IsReady(); }));
    EXPECT_EQ(badge->GetText(0)->Text(), "!");
    EXPECT_TRUE(badge->GetActive());
    loader->AsNeededDestroy();
    count->Destroy(), mark->Destroy();
}

TEST_F(GuildScene, ARequestWithNothingToFetchLeavesTheScreenAsItWas) {
    const Ref<MenuStackBase> home = MenuMan::m_MenuCurrent;
    int32_t ends = 0;
    MenuMan::MenuStackPush(New<GuildUserProfileComStack>([&] { ++ends; }));
    Run(20);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(MenuMan::m_MenuCurrent.Get(), home.Get());
}

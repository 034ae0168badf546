#include <set>

#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerGvGCorps.h"
#include "data/source/SampleData.h"
#include "features/gvg/battle/MenuGvGBtlFormStage.h"
#include "features/gvg/battle/PointEffectWork.h"
#include "features/gvg/lobby/GvGMarkTally.h"
#include "features/gvg/lobby/GvGResult.h"
#include "features/gvg/lobby/GvGTopInfo.h"
#include "features/gvg/lobby/GvGWarStarObject.h"
#include "features/gvg/org/GvGCorpsCom.h"
#include "features/gvg/org/GvGOrgUtil.h"
#include "framework/sys/SystemManager.h"
#include "localserver/WarDay.h"
#include "scenes/HomeSceneTest.h"
#include "story/GameTuto.h"

TEST(GvGLobby, MarksWanderTenAtATime) {
    GvGMarkTally tally(25, 0);
    std::vector<int64_t> shown;
    while (!tally.IsOver()) {
        tally.Launch(eGvGSide::OWNER);
        EXPECT_FALSE(tally.Launch(eGvGSide::ENEMY)) << "there are none";
        tally.Follow();
        shown.push_back(tally.Shown(eGvGSide::OWNER));
    }
    EXPECT_EQ(shown, (std::vector<int64_t>{10, 20, 25}));
    EXPECT_EQ(tally.Pool(), 0);
    GvGMarkTally skipped(25, 12);
    skipped.Launch(eGvGSide::ENEMY);
    skipped.Skip();
    EXPECT_EQ(skipped.Shown(eGvGSide::ENEMY), 12);
    EXPECT_EQ(skipped.Missing(eGvGSide::OWNER), 0);
}

TEST(GvGLobby, ADayTellsWhoWasBestAndWhatItBrings) {
    using Reward = GvGResult::Reward;
    NetDisputeGetDisputeResult::DecodeData reply{};
    reply.sallyStatus = 1;
    reply.allyPoint = reply.enemyPoint = 5000000000;
    reply.entryAddRewardCount = 2, reply.winAddRewardCount = 3;
    for (int32_t trigger : {Reward::eTrigger::JOIN, Reward::eTrigger::WIN})
        reply.conditionRewardList.emplace_back().trigger = trigger;
    auto& best = reply.mvpList.emplace_back().mvpUserList;
    for (int32_t type : {3, 0, 99}) best.emplace_back().mvpType = type;
    GvGResult day;
    day.RewardList.resize(7);
    day.InitializeFormResult(20261223, 2, reply);
    EXPECT_EQ(day.GuildOwner.Point, 5000000000);
    ASSERT_EQ(day.RewardList.size(), 2u) << "nothing of the day before";
    EXPECT_EQ(day.RewardList[0].winAddRewardCount, 0) << "only for a victory";
    EXPECT_EQ(day.RewardList[1].winAddRewardCount, 3);
    EXPECT_EQ(day.Record.MVPList[2].UserName, "該当者なし");
    EXPECT_EQ(day.Record.MVPList[3].m_item, 3);
}

struct GvGLobbyScene : HomeScene {
    GvGLobbyScene() { ReadSampleData(); }
};

TEST_F(GvGLobbyScene, MarksFlyToTheirGuild) {
    auto star = New<GvGWarStarObject>();
    star->Create();
    ASSERT_TRUE(Wait([&] { return star->ChkInitLayout(); }));
    star->StartMove({10, 0, 0}, {110, 50, 0}, {10, 50, 0});
    ASSERT_TRUE(Wait([&] { return !star->IsMove(); }));
    EXPECT_EQ(star->Position().x, 110);
    EXPECT_EQ(star->Position().y, 50);
    star->StartMove({0, 0, 0}, {2, -1, 0});
    ASSERT_TRUE(Wait([&] { return !star->IsMove(); }));
    EXPECT_EQ(star->Position().x, 2 * GvGWarStarObject::STAR_MOVE_FRAME);

    auto coin = GameUiObject::Create("Layout/m_gvg/sub_ef_money_kira_layout_root", GameUiObject::eCanvasType::BOTTOM);
    ASSERT_TRUE(Wait([&] { return coin->ChkInitLayout(); }));
    PointEffectWork points;
    points.Set(coin.Get(), {0, 0, 0}, {100, 40, 0});
    int32_t frames = 0;
    for (; !points.MoveEnd && frames < 100; ++frames) points.Move();
    EXPECT_EQ(frames, 28) << "slower over the last quarter";
    EXPECT_NEAR(points.CurrentPos.x, 100, 0.01f);
    EXPECT_FLOAT_EQ(points.Scale, 0.3f);
    EXPECT_FALSE(coin->Root()->ActiveSelf());
    coin->SetRelease();
    star->SetRelease();
}

TEST_F(GvGLobbyScene, ALedBattleGoesOnWithItsResult) {
    constexpr int32_t AFTER_GREETING = 6;
    GameAddress::SetAutoSelectUrl(server.Url(), server.Url() + "/data/", "", "");
    SystemManager::BinaryEncryptFg = false;
    auto& tutorial = *GameTuto::Instance();
    TaskList tasks;
    tasks.Start(MenuGvGBtlFormStage::ToResultTransit());
    Run(5);
    tasks.Update(0);
    EXPECT_FALSE(SceneHome::IsTransition()) << "no tutorial waits";
    ASSERT_TRUE(tutorial.SetStartReq(GameTuto::eTutoDef::STEP_TUTO_FLAG011, AFTER_GREETING, true));
    EXPECT_TRUE(Wait([&] {
        tasks.Update(0);
        return SceneHome::GetNowScene() == SceneHome::SceneTab::SCENE_GVG_RESULT;
    }));
    tutorial.SetPlayFinish();
    tutorial.SetPlayForcedTermination();
}

TEST_F(GvGLobbyScene, ADeckIsPutTogetherFromWhoeverIsThere) {
    using Type = GvGOrgUtil::eRecommendType;
    const auto all = GvGOrgUtil::Candidates();
    ASSERT_GE(all.size(), 2u);
    for (int32_t type = Type::ANNIHILATION; type <= Type::RECOMMEND; ++type)
        for (size_t count = 0; count <= all.size(); ++count) {
            const auto sides = GvGOrgUtil::GetAtkDefDbIdList(
                static_cast<Type>(type), {all.begin(), all.begin() + static_cast<ptrdiff_t>(count)});
            std::set<int64_t> ids(sides.attack.begin(), sides.attack.end());
            ids.insert(sides.defence.begin(), sides.defence.end());
            EXPECT_EQ(ids.size(), std::min<size_t>(count, 10)) << type << " of " << count;
            EXPECT_EQ(ids.size(), sides.attack.size() + sides.defence.size()) << "nobody stands twice";
            if (count > 1) {
                EXPECT_FALSE(sides.attack.empty());
                EXPECT_FALSE(sides.defence.empty());
            }
        }
}

TEST_F(GvGLobbyScene, TheLessonsDayIsWonByThePlayer) {
    GameOption::m_GvGTutorialComboMax = 7, GameOption::m_GvGTutorialDefeatNum = 3;
    GvGResult day;
    day.BoostFlg = true;
    day.SetupTutorialData();
    EXPECT_EQ(day.Result, 1);
    EXPECT_FALSE(day.BoostFlg);
    EXPECT_NE(day.GuildOwner.Name.find(GameUser::UserName()), std::string::npos);
    EXPECT_GT(day.GuildOwner.mCharaId, 0);
    EXPECT_EQ(day.GuildOwner.ChainNum, 7);
    EXPECT_EQ(day.GuildOwner.Defeat, 3);
    EXPECT_GT(day.GuildOwner.Point, day.GuildEnemy.Point);
    ASSERT_EQ(day.RewardList.size(), 1u);
    EXPECT_EQ(day.RewardList[0].Trigger, GvGResult::Reward::eTrigger::JOIN);
}

TEST_F(GvGLobbyScene, AnOrderIsChosenBeforeTheBattle) {
    const auto choose = [] {
        auto order = New<GvGTopGuildSetOrderTypeAccess>(int16_t(3));
        int32_t status = 0;
        EXPECT_TRUE(Wait([&] { return (status = order->ContMain()) != 0; }));
        return status;
    };
    EXPECT_EQ(choose(), 1);
    WarDay::Begin(server);
    server.MoveClock(61);
    EXPECT_EQ(choose(), -1) << "the asker tells the refusal";
    EXPECT_EQ(GameSceneBase::ErrorCode(), 0);
}

TEST_F(GvGLobbyScene, ADeckThatTheServerRefusesIsAsBefore) {
    Go(SceneHome::SceneTab::SCENE_GVG_ORG);
    GvGCorps& corps = *GameUser::GvGCorps().GetCorps(1);
    const std::string name = corps.CorpsName();
    const auto save = [&] {
        std::string why = "?";
        corps.SetCorpsName("あたらしい風");
        MenuMan::MenuStackPush(
            New<MenuGvGOrgCorpsEditGvGCoprsStack>([&] { why = ""; }, [&](const std::string& text) { why = text; }));
        EXPECT_TRUE(Wait([&] { return why != "?"; }));
        return why;
    };
    WarDay::Begin(server);
    server.MoveClock(61);
    WarDay::Came(server);
    EXPECT_NE(save(), "") << "the guild fights";
    EXPECT_EQ(GameUser::GvGCorps().GetCorps(1)->CorpsName(), name);
    server.MoveClock(3600);
    EXPECT_EQ(save(), "");
    EXPECT_EQ(GameUser::GvGCorps().GetCorps(1)->CorpsName(), "あたらしい風");
}

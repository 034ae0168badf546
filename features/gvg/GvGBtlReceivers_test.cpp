#include <gtest/gtest.h>

#include "data/master/GameParam.h"
#include "data/master/ParamFeature.h"
#include "data/player/GameUser.h"
#include "data/source/SampleData.h"
#include "features/gvg/GameNetWSCmdBase.h"
#include "features/gvg/GameNetWSCmdManager.h"
#include "features/gvg/GvGBtlEventQueue.h"
#include "features/gvg/GvGBtlOfflineManager.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/MenuGvGBtlFormErrorHandler.h"
#include "features/gvg/NetWSCmdLogManager.h"
#include "features/gvg/battle/MenuGvGBtlFormMission.h"
#include "features/gvg/battle/MenuGvGBtlFormRootOugiDuringIcon.h"

namespace {
using State = GvGBtlStateContext;
using GvG::GuildWar;

// A war of its own plays the server; the battle's real receivers take what it says.
class GvGReceiversTest : public testing::Test {
protected:
    GvGReceiversTest() {
        ReadSampleData();
        State::CreateInstance()->Initialize(EnGvGSetType::SetGvG);
        GvGBtlOfflineManager::CreateInstance();
        GvGBtlOfflineManager::Instance()->SetupDefaultGuild(3);
        State::m_SoloPlayFlag = State::m_IsLoading = false;
        GvGBtlEventQueue::Instance()->AllClear();
        MenuGvGBtlFormErrorHandler::Clear();
    }
    ~GvGReceiversTest() override {
        GvGBtlEventQueue::Instance()->AllClear();
        MenuGvGBtlFormErrorHandler::Clear();
        State::Instance()->Initialize(EnGvGSetType::SetGvG);
        State::m_GoBattle = false;
        GameUser::Clear();
        GameParam::Reset();
    }
    static GuildWar& War() { return *GvGBtlOfflineManager::Instance()->War(); }
    static State& TheState() { return *State::Instance(); }
    static std::string TextOf(const GuildWar::Answer& answer) {
        JsonWriter writer;
        WriteJson(writer, answer->Type(), answer.get());
        return writer.Result();
    }
    std::string EndOfStrike(int32_t damage) {
        War().m_AttackDamageToEnemy = 2 * damage;
        return TextOf(War().Receive(GvG::STRIKE_END::ParamaterSend()));
    }
    Ptr<GameNetWSCmdManager> m_Connection = New<GameNetWSCmdManager>(false);
};

TEST_F(GvGReceiversTest, AStrikeIsGrantedOnceAndItsResultCounts) {
    m_Connection->OnRecvMessage(TextOf(War().Receive(GvG::STRIKE_BEGIN::ParamaterSend())));
    EXPECT_TRUE(TheState().BeginAttackMySelf);
    ASSERT_EQ(TheState().UnitData1.size(), 2u);
    EXPECT_EQ(TheState().UnitData1[1].UNIT_POS.size(), 5u);
    EXPECT_EQ(TheState().GuildBtlInfoOwner().EnemyName, "敵1");
    const int32_t points = TheState().GuildBtlInfoEnemy().Point();
    m_Connection->OnRecvMessage(EndOfStrike(700));
    EXPECT_EQ(TheState().GuildBtlInfoEnemy().Point(), points - 700);
    ASSERT_TRUE(State::PointInfo);
    EXPECT_EQ(State::PointInfo->PointGet, 700);
}

TEST_F(GvGReceiversTest, WhatArrivesLateTwiceOrCutOffTakesNothingBack) {
    const int32_t points = TheState().GuildBtlInfoEnemy().Point();
    const std::string first = EndOfStrike(100), second = EndOfStrike(300);
    for (const std::string& message : {second, first, second}) {
        m_Connection->OnRecvMessage(message);
        EXPECT_EQ(TheState().GuildBtlInfoEnemy().Point(), points - 400);
    }
    const std::string third = EndOfStrike(50);
    m_Connection->OnRecvMessage(third.substr(0, third.size() / 2));
    EXPECT_EQ(TheState().GuildBtlInfoEnemy().Point(), points - 400);
    EXPECT_TRUE(MenuGvGBtlFormErrorHandler::IsErrorOccurred());
}

TEST_F(GvGReceiversTest, EachOrderTakesAUseUntilNoneIsLeft) {
    auto& moves = TheState().PlayerBtlInfoOwner.UsableOugiList;
    moves = {{.ABILITY_ID = State::COERCION_GOUREI_ID, .COUNT = 2}};
    GvG::USE_ABILITY::ParamaterSend order;
    order.ABILITY_ID = State::COERCION_GOUREI_ID;
    for (const int32_t left : {1, 0, 0}) {
        m_Connection->OnRecvMessage(TextOf(War().Receive(order)));
        EXPECT_EQ(moves[0].COUNT, left);
    }
}

TEST_F(GvGReceiversTest, ARefusedStrikeLeavesTheScreenFree) {
    const struct {
        const char* message;
        bool tells, ends;
    } cases[] = {{R"({"command":"STRIKE_BEGIN","sc":-20105,"em":"nobody defends"})", true, false},
                 {R"({"command":"STRIKE_BEGIN","sc":-11001,"em":"the battle is over"})", false, true}};
    for (auto& [message, tells, ends] : cases) {
        SCOPED_TRACE(message);
        MenuGvGBtlFormErrorHandler::Clear();
        State::m_GoBattle = true;
        m_Connection->OnRecvMessage(message);
        EXPECT_FALSE(State::m_GoBattle);
        EXPECT_FALSE(TheState().BeginAttackMySelf);
        EXPECT_EQ(MenuGvGBtlFormErrorHandler::IsExec(), tells);
        EXPECT_EQ(TheState().GvGEndFlag, ends);
    }
}

TEST_F(GvGReceiversTest, OnlyWhoWasLetInIsInTheLog) {
    NetWSCmdLogManager::ClearLogList();
    m_Connection->OnRecvMessage(R"({"command":"GET_JOIN","sc":-20105,"em":"full"})");
    EXPECT_TRUE(NetWSCmdLogManager::LogList.empty());
    m_Connection->OnRecvMessage(R"({"command":"GET_JOIN","sc":0})");
    EXPECT_EQ(NetWSCmdLogManager::LogList.size(), 1u);
}

TEST_F(GvGReceiversTest, MissionsFollowTheirSchedule) {
    using Form = MenuGvGBtlFormMission;
    Form::Missions missions;
    for (size_t i = 0; i < 2; i++) {
        missions[i].MissionParam = GameParam::GetGvGRoundEffectArrayIndex(1);
        missions[i].BeginTime = 100000 + static_cast<int64_t>(i) * 200000;
        missions[i].EndTime = missions[i].BeginTime + 60000;
        missions[i].MissionTargetValue = 10;
    }
    const struct {
        int64_t second;
        int32_t running, next, last;
        bool isBetween;
    } cases[] = {{69, -1, -1, -1, false}, {70, -1, 0, -1, false}, {101, 0, -1, -1, false}, {160, 0, -1, -1, false},
                 {161, -1, -1, 0, true},  {270, -1, 1, 0, true},  {330, 1, -1, 0, false},  {361, -1, -1, 1, true}};
    for (auto& [second, running, next, last, isBetween] : cases) {
        SCOPED_TRACE(second);
        const int64_t now = second * 1000;
        EXPECT_EQ(Form::FindRunning(missions, now), running);
        EXPECT_EQ(Form::FindNext(missions, now, Form::ANNOUNCE_MS), next);
        EXPECT_EQ(Form::GetLastCompleteMissionNo(missions, now), last);
        EXPECT_EQ(Form::IsMissionInterval(missions, now), isBetween);
    }
    missions[0].EnemyProgress = 10;  // done by the other guild before its time is up
    EXPECT_EQ(Form::FindRunning(missions, 120000), -1);
    EXPECT_TRUE(Form::IsMissionInterval(missions, 120000));
}

TEST_F(GvGReceiversTest, UsesOfOneMoveBecomeOneIcon) {
    const int64_t now = State::GetNowUnixTime() * 1000, me = GameUser::UserId();
    auto use = [&](int32_t id, int64_t user, int64_t begin, int64_t end) {
        return GvG::sOugiDuring{.ABILITY_ID = id,
                                .TIME_LIMIT = now + end,
                                .BEGIN_TIME = now + begin,
                                .USER_ID = user,
                                .LEVEL = 1,
                                .VARIATION = 1};
    };
    auto merged = MenuGvGBtlFormRootOugiDuringIcon::Merge({use(1, me, -9000, 20000), use(2, me + 1, -1000, 30000),
                                                           use(1, me, -5000, 10000), use(1, me + 1, -2000, 40000),
                                                           use(3, me, -8000, -2000)});
    ASSERT_EQ(merged.own.size(), 1u);
    EXPECT_EQ(merged.own[0].margeCount, 2);
    EXPECT_EQ(merged.own[0].ougi.TIME_LIMIT, now + 20000);
    ASSERT_EQ(merged.all.size(), 2u) << "the third has ended";
    EXPECT_EQ(merged.all[0].ougi.ABILITY_ID, 2) << "the newest comes first";
    EXPECT_EQ(merged.all[1].margeCount, 3);
    EXPECT_EQ(merged.all[1].ougi.TIME_LIMIT, now + 40000);
    EXPECT_EQ(merged.all[1].timeList.size(), 2u);
}
}  // namespace

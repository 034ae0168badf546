/*
 * Checks the battle's requests against a local HTTP server. A test sets reply and code, Run drives
 * one request frame by frame, and the test then compares what the server received and what the
 * reply changed in BtlCalcMain, GameBattle and PvPMgr. The fixture loads the sample player and
 * puts a new BtlCalcMain into SceneBtl, where the requests look for the battle. Much of this state
 * is static, so later steps of a test build on what earlier ones left behind.
 */
#include "battle/net/BtlComAccess.h"

#include <gtest/gtest.h>

#include "battle/GameBattle.h"
#include "battle/GameBattleData.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/net/BtlNetPvPEndAccess.h"
#include "battle/net/BtlResultStatus.h"
#include "battle/net/PvpResultCom.h"
#include "battle/scene/SceneBtl.h"
#include "data/player/GameUser.h"
#include "data/source/SampleData.h"
#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/base/Json.h"
#include "engine/base/Path.h"
#include "engine/http/HttpTest.h"
#include "engine/scene/ScenePlayer.h"
#include "features/pvp/PvPMgr.h"
#include "framework/screen/JobBase.h"
#include "localserver/HttpServer.h"
#include "net/ApplyReply.h"
#include "net/GameAddress.h"
#include "net/commands/Home.h"
#include "net/web/WebRequestManager.h"

namespace {
using Int = GameBattle::eQuestInt;
using Data = BtlCalcUnitData;

// The sample player in a battle, and a server that says what it is told to.
struct BattleRequests : testing::Test {
    BattleRequests()
        : server({.request = [this](const ServerRequest& request) {
              received = Json::Parse(request.form.at("param"));
              // The body is put together anew for each request from the current code and reply.
              // The reply is pasted in behind "seq", so a text that isn't empty must begin with a
              // comma and hold bare members without the outer braces.
              return ServerReply{.body =
                                     R"({"param":{"sc":")" + code + R"(","ver":"0","fv":"0","seq":"1")" + reply + "}}"};
          }}) {
        Folders().persistent = Folders().cache = "build/test_battle_net";
        ReadSampleData();
        GameUser::Clear();
        decltype(NetHomeGetHomeList::data) home;
        ReadJson(*ReadTextFile("content/server/Home/getHomeList.json"), home);
        ApplyReply(home);
        WebRequestManager::Create();
        GameAddress::SetAutoSelectUrl(server.Url(), "", "", "");
        // The 55 is the helper's owner, which the start request has to send as reserveUnitUserId.
        GameBattle::SetParamBeforeBattle(7, 2, 3, 55, 0, 0, GameBattle::eReturnScene::STORY, "", 1, 0, {}, {}, 0, 0);
        SceneBtl::m_CalcMain = New<BtlCalcMain>();
    }
    ~BattleRequests() override {
        SceneBtl::m_CalcMain = nullptr;
        GameAddress::ResetAutoSelectUrl();
        ScenePlayer::Reset();
        FreeReleasedObjects();
        GameUser::Clear();
        GameParam::Reset();
        // Has to come before Folders() is reset, as the path is read from there.
        EXPECT_TRUE(DeleteFolder(Folders().persistent));
        Folders() = {};
    }
    template <class Com>
    Ptr<Com> Run() {
        auto com = New<Com>();
        com->SetEnable(true);
        // Each round lets transfers finish, moves the clock and the scene on by a thirtieth of a
        // second and then runs the jobs, which is where the request makes progress. The limit
        // turns a request that never gets ready into a failed expectation instead of an endless
        // loop.
        for (int32_t i = 0; i < 20000 && !com->IsReady(); ++i) {
            AwaitTransfers();
            Clock::NextFrame(1.0 / 30);
            ScenePlayer::Frame(1.0f / 30);
            JobMan::ExecJob();
        }
        EXPECT_TRUE(com->IsReady());
        return com;
    }
    BtlCalcMain& Calc() { return *SceneBtl::m_CalcMain; }
    const Data& Slot(int32_t team, size_t wave, size_t pos) {
        return *Calc().m_BattleMain->m_TeamMain[team]->m_UnitData[wave][pos];
    }

    std::string reply, code = "0";
    Json received;
    // Declared last, so it is destroyed first: its handler uses the three members above.
    HttpServer server;
};
}  // namespace

TEST_F(BattleRequests, AQuestStartsAsItsReplySays) {
    // The entries cover the edges: unitNo 5 lands in the slot with index 4, unitNo 9 gets no slot
    // that is reported later, the second wave has battleFieldNo 0, and card 999999 is not one the
    // player owns.
    reply =
        R"(,"cpuCorpsList":[{"battleFieldNo":4,"afterDramaId":"x","winCond":1,"winCondNum":60,"baseLv":9,"cpuUnitList":[
                 {"unitNo":5,"mCharaId":1,"level":12,"bossFlg":1,"spineId":77},{"unitNo":9,"mCharaId":1,"level":1}]},
                 {"battleFieldNo":0}],
               "userCharaId1":1,"userCharaId2":999999,"userCharaId3":2,"limitTime":120,"reserveUnitData":[{"mCharaId":3,"level":20}],
               "chestList":[{"waveNo":1,"unitNo":5,"goldCount":2}],"attainKind1":3,"attainVal1":4,"attainFlg2":1,"guildRank":6)";
    EXPECT_EQ(Run<BtlComStartAccess>()->m_StartFaildType, 0);
    EXPECT_EQ(received["reserveUnitUserId"].AsText(), "55");
    auto& battle = *Calc().m_BattleMain;
    EXPECT_EQ(battle.m_Setting->m_WaveMax, 2);
    EXPECT_EQ(Calc().m_WaveBgTexNo[0], 4);
    EXPECT_EQ(Calc().m_WaveBgTexNo[1], 2) << "0 keeps what was there";
    EXPECT_EQ(Calc().m_WaveCaptionNo[0], -1);
    EXPECT_EQ(Slot(eTeamNo::ENEMY, 0, 4).m_ServerUnitNo, 5);
    EXPECT_TRUE(Slot(eTeamNo::ENEMY, 0, 4).m_BossFg);
    EXPECT_EQ(Slot(eTeamNo::PLAYER, 0, 0).m_DbId, 1);
    EXPECT_LT(Slot(eTeamNo::PLAYER, 0, 1).GetParam(Data::DATA_ID, true), 1) << "no such card";
    EXPECT_EQ(battle.m_TeamMain[eTeamNo::PLAYER]->m_FriendUnitPosNo, 4);
    ASSERT_EQ(battle.m_Setting->m_DropItemList.size(), 1u);
    EXPECT_EQ(battle.m_Setting->m_DropItemList[0].m_ItemNum[0], 2);
    EXPECT_TRUE(battle.m_MissionMain.m_Data[1].m_StartClearFg);

    battle.m_Setting->m_Result = eBattleResult::LOSE;
    // Each wave loses its fraction before the sum: 10 + 20 + 3 gives the 33 expected below, not
    // 35. The 3.5 belongs to the tenth wave, which has no duration field of its own but still
    // counts in the total.
    battle.m_Setting->m_AggregateWaveSec = {10.9f, 20.9f};
    battle.m_Setting->m_AggregateWaveSec[9] = 3.5f;
    battle.m_MissionMain.m_Data[0].m_ClearFg = true;
    // The report takes the MVP's card from m_UnitMain, which the start reply does not fill here,
    // so the third place is linked by hand to its set-up data. That card is userCharaId3, hence
    // the id 2.
    auto& own = *battle.m_TeamMain[eTeamNo::PLAYER];
    own.m_UnitMain[2]->m_UnitData = own.m_UnitData[0][2].get();
    Calc().m_MvpUnitPos = 2;
    // A nextBattleFlg of 0 means that a next quest follows, so userQuestNextId 8 must be taken
    // over. The area in the list must be ignored, because the result was set to LOSE above.
    reply =
        R"(,"playerExp":30,"rewardList":[{"kind":1,"value":2,"count":3,"chestKind":1}],"nextBattleFlg":0,"userQuestNextId":8,
               "reserveUnitStatus":2,"rsvUnitList":[],"areaUnlockList":[{"areaId":4}])";
    Run<BtlComEndAccess>();
    const std::pair<const char*, const char*> sent[] = {
        {"battleResult", "1"},   {"attainFlg1", "1"},     {"attainFlg2", "1"},        {"attainFlg3", "0"},
        {"durationWave2", "20"}, {"totalDuration", "33"}, {"mvpUserCharacterId", "2"}};
    for (auto [key, value] : sent) EXPECT_EQ(received[key].AsText(), value) << key;
    ASSERT_EQ(received["unitNos"].Count(), 1u);
    EXPECT_EQ(received["unitNos"][size_t(0)].AsText(), "5");
    const auto& status = *battle.m_Setting->m_ResultStatus;
    ASSERT_EQ(status.m_RewardList.size(), 1u);
    EXPECT_EQ(status.m_RewardList[0][BtlResultStatus::eRewardItem::CHEST], 1);
    EXPECT_EQ(status.m_GetPlayerExp, 30);
    EXPECT_TRUE(status.m_ReserveFriendReq && status.m_UserFollowMaxFg);
    EXPECT_TRUE(GameBattle::m_NextQuestFg);
    EXPECT_EQ(GameBattle::GetQuestParam(true).m_UserQuestId, 8);
    EXPECT_NE(GameBattle::m_AreaUnlockId, 4) << "a lost battle unlocks nothing";

    // The same class now has to take its arena branch, which reports positions. Just the third
    // place holds a unit, so "pos" has the single entry 2.
    GameBattle::m_QuestListInt[GameBattle::eQuestInt::BATTLE_KIND] = eBattleKind::ARENA;
    GameBattle::m_QuestListInt[GameBattle::eQuestInt::EVENT_ID] = 21;
    reply = "";
    Run<BtlComEndAccess>();
    EXPECT_EQ(received["eventId"].AsText(), "21");
    ASSERT_EQ(received["pos"].Count(), 1u);
    EXPECT_EQ(received["pos"][size_t(0)].AsText(), "2");
}

TEST_F(BattleRequests, TheGuildsRankCountsInTheFirstFight) {
    const auto attack = [&](const char* rank) {
        // A new battle for each start, so that both attack values come from slots filled by their
        // own reply.
        SceneBtl::m_CalcMain = New<BtlCalcMain>();
        reply = R"(,"cpuCorpsList":[{"cpuUnitList":[]}],"userCharaId1":1,"guildRank":)" + std::string(rank);
        Run<BtlComStartAccess>();
        return Slot(eTeamNo::PLAYER, 0, 0).GetParam(Data::ATTACK, true);
    };
    EXPECT_GT(attack("2"), attack("1")) << "rank 2 brings attack";
}

TEST_F(BattleRequests, RefusalsAreToldApart) {
    // Run also expects the job to get ready, and a refusal does that only if the class's
    // TakeStatus claims it. So each case checks both the claim and the value it is translated to.
    code = "-21208";
    EXPECT_EQ(Run<BtlComStartAccess>()->m_StartFaildType, BtlComAccess::eStartFailedType::LIMIT_OVER);
    code = "-21218";
    EXPECT_EQ(Run<BtlComTowerStartAccess>()->m_StartFaildType, BtlComAccess::eStartFailedType::COST_FAILED);
    code = "-22004";
    EXPECT_EQ(Run<BtlComRaidStartAccess>()->m_StartFaildType, 1);
    code = "-20309";
    EXPECT_EQ(Run<BtlComTroubleStartAccess>()->m_StartFaildType, 1);
}

// What is left of a raid's boss, and of units in battles between players.
TEST_F(BattleRequests, TheOtherKindsReportTheirOwnFigures) {
    // The boss starts with what earlier attacks have left: 1000 - 250 = 750. The second, empty
    // wave must not count, and the level 3 unit beside the boss must show the boss's level 80.
    reply =
        R"(,"cpuCorpsList":[{"cpuUnitList":[{"unitNo":1,"mCharaId":1,"level":3},{"unitNo":2,"mCharaId":1,"level":80,"bossFlg":1}]},{}],
               "bossHp":1000,"bossDamage":250)";
    Run<BtlComRaidStartAccess>();
    EXPECT_EQ(Calc().m_RaidBossStartHp, 750);
    EXPECT_EQ(Calc().m_BattleMain->m_Setting->m_WaveMax, 1);
    EXPECT_EQ(Slot(eTeamNo::ENEMY, 0, 0).GetParam(Data::LEVEL, false), 80) << "as strong as the boss";

    GameBattle::m_ResultData = std::make_shared<BtlCalcResultData>();
    auto& own = GameBattle::m_ResultData->m_TeamData[eTeamNo::PLAYER].m_UnitData;
    // Id, HP at the start and HP at the end. Of 1000 HP, 1 is 0.1 percent and is raised to 1, 25
    // is 2.5 and goes to 2, 35 is 3.5 and goes to 4, and 0 stays 0. The fallen opponent is
    // reported by its index, 1.
    own[0] = {1, 1000, 1}, own[1] = {2, 1000, 25}, own[2] = {3, 1000, 35}, own[3] = {4, 1000, 0};
    GameBattle::m_ResultData->m_TeamData[eTeamNo::ENEMY].m_UnitData[1] = {5, 10, 0};
    const auto keys = As<NetPvpEndPvpBattle>(New<BtlNetPvPEndAccess>()->CreateNetPostBase())->keys;
    EXPECT_EQ(keys.unitHpRate1, 1);
    EXPECT_EQ(keys.unitHpRate2, 2);
    EXPECT_EQ(keys.unitHpRate3, 4);
    EXPECT_EQ(keys.unitHpRate4, 0);
    EXPECT_EQ(keys.unitNos, std::vector<int16_t>{1});

    reply = R"(,"pvpPoint":310,"defeatFlag":1,"defeatNum":2,"defeatPt":40)";
    // Emptied first, so that the assertion below can only hold if this reply has filled it.
    GameBattle::PvPBattleResultData = nullptr;
    Run<PvpResultCom>();
    ASSERT_TRUE(GameBattle::PvPBattleResultData && GameBattle::PvPBattleResultData->data);
    EXPECT_EQ(GameBattle::PvPBattleResultData->data->pvpPoint, 310);
    EXPECT_TRUE(PvPMgr::Instance()->m_DefeatFlag);
    EXPECT_EQ(PvPMgr::Instance()->m_DefeatPt, 40);
    // The fixture does not reset these two statics itself, so they are emptied here to keep them
    // out of the next test.
    GameBattle::PvPBattleResultData = nullptr;
    GameBattle::m_ResultData = nullptr;
}

// In the same scene, where nobody chooses him.
TEST_F(BattleRequests, TheNextQuestSaysWhoComesAlong) {
    const std::string helper = R"({"mCharaId":1,"level":5,"equipId1":{"mEquipId":7,"equipLevel":1}})";
    // What the next quest's reply adds, the card expected in the helper's slot (-1 for nobody) and
    // the owner the start must send (0 for nobody). The last case repeats the first, to show that
    // a quest with a fixed helper or none leaves nothing behind.
    struct {
        std::string quest;
        int32_t chara;
        int64_t owner;
    } const cases[] = {
        {"", 1, 2}, {R"(,"mCharacterId":3,"level":20)", 3, 0}, {R"(,"reserveUnitUseFlg":1)", -1, 0}, {"", 1, 2}};
    for (auto& [quest, chara, owner] : cases) {
        reply = quest + R"(,"rsvUnitList":[{"userId":2,"charaList":)" + helper + "}]";
        // A marker for the current choice: when the next quest allows no chosen helper, the 5 must
        // survive its reply, and yet the following start must send 0.
        GameBattle::GetFriendParam(true).m_ReserveUserId = 5;
        Run<BtlComNextQuestAccess>();
        EXPECT_EQ(GameBattle::GetFriendParam(true).m_ReserveUserId, owner ? owner : 5) << "for this quest once more";
        GameBattle::SetFriendParamCopy();
        GameBattle::SetParamBeforeNextBattle(8, 40, 0, {}, {});
        reply = R"(,"cpuCorpsList":[],"reserveUnitData":[)" + (owner ? helper : "") + "]";
        Run<BtlComStartAccess>();
        EXPECT_EQ(received["reserveUnitUserId"].AsText(), std::to_string(owner)) << quest;
        const Data& along = Slot(eTeamNo::PLAYER, 0, 4);
        EXPECT_EQ(along.GetParam(Data::DATA_ID, true), chara) << quest;
        if (chara == 3) {
            EXPECT_EQ(along.GetParam(Data::LEVEL, true), 20);
            // The first case's helper wore equipId1, so this fails if the slot is not cleared
            // before the quest's own unit goes in.
            EXPECT_LT(along.GetParam(Data::EQUIP_A_ID, true), 1) << "the last helper's";
        }
    }
}

TEST_F(BattleRequests, TheResultsAskForWhatComesNext) {
    GameBattle::SetQuestParam(true, "", 8, 0, 0, 0, "", "", {});
    reply = R"(,"battleFlg":1,"clearCount":2,"mQuestId":40,"questName":"n","rsvUnitList":[
                 {"userId":1,"charaList":{"mCharaId":1,"level":90}},{"userId":2,"unitType":1,"charaList":{"mCharaId":1,"level":5}}])";
    Run<BtlComNextQuestAccess>();
    EXPECT_EQ(received["userQuestId"].AsText(), "8");
    EXPECT_EQ(GameBattle::m_NextQuestListInt[Int::BATTLE_FG], 0) << "it is only a story";
    EXPECT_EQ(GameBattle::m_NextQuestListInt[Int::QUEST_ID], 40);
    EXPECT_TRUE(GameBattle::m_QuestClearFlg);
    EXPECT_EQ(GameBattle::GetFriendParam(true).m_ReserveUserId, 2) << "friends go before the stronger";
    // The body still carries the fields of the last reply, so the code alone must keep them from
    // being applied.
    code = "-21201";
    Run<BtlComNextQuestAccess>();
    EXPECT_EQ(GameBattle::GetQuestParam(true).m_UserQuestId, 8) << "a refusal changes nothing";

    // The code has to go back to "0" here, or the continue request would be refused as well.
    code = "0", reply = "";
    Calc().m_BattleMain->m_Setting->m_WaveNo = 3;
    Run<BtlComContinueAccess>();
    EXPECT_EQ(received["continueWaveNum"].AsText(), "3");
}

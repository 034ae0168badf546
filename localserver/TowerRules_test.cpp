#include "localserver/RulesTest.h"

namespace {
struct TowerOfTheServer : RulesTest {
    int64_t Points() { return reply["stamina"][0]["towerPoint"].AsLong(); }
};
constexpr const char* START = R"({"userQuestId": "692", "corpsNo": "0"})";

TEST_F(TowerOfTheServer, AsksForStrengthThatComesBack) {
    EXPECT_EQ(Ask("/Quest/startTowerBattle", START), 0);
    EXPECT_EQ(Ask("/Quest/startTowerBattle", START), 0);
    EXPECT_EQ(Points(), 1);
    EXPECT_EQ(Ask("/Quest/startTowerBattle", START), -21218);
    server.MoveClock(1810);
    EXPECT_EQ(Ask("/Quest/startTowerBattle", START), 0);
    EXPECT_EQ(Points(), 0);
    EXPECT_EQ(Ask("/Tower/recoveryTower", R"({"kind": "2", "itemId": "342", "count": "1"})"), FORGED) << "he has none";
    EXPECT_EQ(Ask("/Tower/recoveryTower", R"({"kind": "1"})"), 0);
    EXPECT_EQ(Points(), 5);
    server.MoveClock(8 * 86400);
    EXPECT_EQ(Ask("/Quest/startTowerBattle", START), -21208) << "it is over";
}

TEST_F(TowerOfTheServer, APassSavesNoneOfIt) {
    Json passes = Json::MakeObject();
    for (const char* vip : {"1", "2", "3", "4", "5"}) passes.Set(vip, "2099-01-01 00:00:00");
    server.Keep("vipEnds", std::move(passes));
    EXPECT_EQ(Ask("/Quest/startTowerBattle", R"({"userQuestId": "691", "corpsNo": "0"})"), 0);
    EXPECT_EQ(Points(), 4);
}

TEST_F(TowerOfTheServer, GivesTheRewardOfARankOnce) {
    const char* won = R"({"userQuestId": "692", "battleResult": "0", "corpsNo": "0", "aliveNumWave1": "2",
        "aliveNumWave2": "2", "aliveNumWave3": "1", "durationWave1": "20", "durationWave2": "20", "durationWave3": "70"})";
    EXPECT_EQ(Ask("/Quest/endTowerBattle", won), 0);
    EXPECT_EQ(reply["totalScore"].AsLong(), (3 * 300 + 2 * 200 + 5 * 40) * 21 / 20)
        << "floors, time, who stood, and a twentieth for one whom the event favours";
    EXPECT_EQ(reply["eventFirstArrivalRewardList"].Count(), 2u);
    EXPECT_EQ(Ask("/Quest/endTowerBattle", won), 0);
    EXPECT_EQ(reply["bestScore"].AsLong(), 1575);
    EXPECT_EQ(reply["eventFirstArrivalRewardList"].Count(), 0u);
    EXPECT_EQ(reply["rankingTotal"][0]["point"].AsLong(), 3150);
    EXPECT_EQ(reply["rankingHiscore"][0]["point"].AsLong(), 1575);
    EXPECT_EQ(Ask("/Tower/getTowerRankingRewardList"), 0);
    EXPECT_EQ(reply["rankingTotalRewardList"][0]["point"].AsLong(), 3150);
    EXPECT_EQ(reply["firstArrivalRewardList"][1]["rewardFlg"].AsLong(), 1);
    EXPECT_EQ(reply["firstArrivalRewardList"][2]["rewardFlg"].AsLong(), 0);
    server.MoveClock(5 * 86400);
    EXPECT_EQ(Ask("/Tower/getTowerRankingNumber", R"({"ranking_kind": "1", "number": "1"})"), 0);
    EXPECT_LT(reply["rankingList"][0]["eventPoint"].AsLong(), 10000) << "no fight brings more to anybody";
}
}  // namespace

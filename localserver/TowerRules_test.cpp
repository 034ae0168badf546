#include "localserver/RulesTest.h"

namespace {
struct TowerOfTheServer : RulesTest {
    int64_t Points() { return reply["stamina"][0]["towerPoint"].AsLong(); }
};
constexpr const char *START = R"({"userQuestId": "692", "corpsNo": "0"})",
                     *LOST = R"({"userQuestId": "692", "corpsNo": "0", "battleResult": "1"})";

TEST_F(TowerOfTheServer, AsksForStrengthThatComesBack) {
    for (int64_t left : {3, 1}) {
        EXPECT_EQ(Ask("/Quest/startTowerBattle", START), 0);
        EXPECT_EQ(Ask("/Quest/endTowerBattle", LOST), 0);
        EXPECT_EQ(Points(), left);
    }
    EXPECT_EQ(Ask("/Quest/startTowerBattle", START), -21218);
    server.MoveClock(1810);
    EXPECT_EQ(Ask("/Quest/startTowerBattle", START), 0);
    EXPECT_EQ(Points(), 0);
    EXPECT_EQ(Ask("/Quest/endTowerBattle", LOST), 0);
    EXPECT_EQ(Ask("/Tower/recoveryTower", R"({"kind": "2", "itemId": "342", "count": "1"})"), FORGED) << "he has none";
    EXPECT_EQ(Ask("/Tower/recoveryTower", R"({"kind": "1"})"), 0);
    EXPECT_EQ(Points(), 5);
    server.MoveClock(8 * 86400);
    EXPECT_EQ(Ask("/Quest/startTowerBattle", START), -21208) << "it is over";
}

// The game was closed in it, and he has logged in anew.
TEST_F(TowerOfTheServer, AFightThatWasCutOffCostsNothing) {
    for (int64_t had : {5, 10}) {
        for (int64_t waited : {0, 4000}) {  // some of it has come back by itself
            ASSERT_EQ(Ask("/Quest/startTowerBattle", START), 0);
            EXPECT_EQ(Points(), had - 2);
            server.MoveClock(static_cast<double>(waited));
            server.NewSession(server.UserId());
            ASSERT_EQ(Ask("/Tower/getTowerEventList"), 0);
            EXPECT_EQ(Points(), had);
            ASSERT_EQ(Ask("/Tower/getTowerEventList"), 0);
            EXPECT_EQ(Points(), had) << "once";
        }
        ASSERT_EQ(Ask("/Tower/recoveryTower", R"({"kind": "1"})"), 0);
    }
    ASSERT_EQ(Ask("/Quest/startTowerBattle", START), 0);
    const int64_t left = Points();
    for (int32_t later = 0; later < 2; ++later, server.NewSession(server.UserId())) {
        ASSERT_EQ(Ask("/Tower/getTowerEventList"), 0);
        EXPECT_EQ(Points(), left) << "he has given up";
    }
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

// Strong companions whom the event favours, unhurt and quick on every floor.
TEST_F(TowerOfTheServer, ItsTopAndTheFirstPlaceCanBeReached) {
    ASSERT_EQ(Ask("/Home/getHomeList"), 0);
    const Json cards = Belongings::Get(server, "userCharaList");
    Json decks = Belongings::Get(server, "towerCorpsList"), all = Json::MakeArray(), teams = Json::MakeArray();
    Json team = decks[0]["corpsList"][0];
    int64_t place = 0;
    for (auto& card : cards.Items()) {
        const int64_t id = card["userCharaId"].AsLong(), who = card["mCharaId"].AsLong();
        if (who != 2 && who != 15) continue;
        Belongings::Change(server, "userCharaList", "userCharaId", id, [](Json& own) { own.Set("awaken", 4); });
        team.Set("ucharaId" + std::to_string(++place), id);
    }
    ASSERT_EQ(place, 2);
    teams.Add(std::move(team));
    all.Add(decks[0]).Set("corpsList", std::move(teams));
    server.Keep("towerCorpsList", std::move(all));
    std::string fight = R"({"userQuestId": "692", "battleResult": "0", "corpsNo": "0")";
    for (const char* wave : {"1", "2", "3", "4", "5"})
        for (auto [what, value] : {std::pair{"aliveNumWave", "5"}, {"durationWave", "1"}, {"totalDamageWave", "9200"}})
            fight += std::string(", \"") + what + wave + "\": \"" + value + "\"";
    ASSERT_EQ(Ask("/Quest/endTowerBattle", (fight + "}").c_str()), 0);
    EXPECT_EQ(reply["rankingHiscore"][0]["rank"].AsLong(), 1);
    ASSERT_EQ(Ask("/Tower/getTowerEventList"), 0);
    const Json& steps = reply["firstArrivalRewardList"];
    EXPECT_EQ(steps[steps.Count() - 1]["rewardFlg"].AsLong(), 1);
}
}  // namespace

#include "localserver/Moves.h"
#include "localserver/RulesTest.h"

namespace {
struct Arenas : RulesTest {
    static std::string Key(const std::string& name, int64_t number) {
        return "\"" + name + "\": \"" + std::to_string(number) + "\"";
    }
    std::string First(const char* id) { return "{" + Key(id, reply["pvpOpList"][0]["userId"].AsLong()); }
    // Against the first one offered, with his characters as the player saw them.
    std::string Opponent(const char* id, int members) {
        const Json first = reply["pvpOpList"][0];
        std::string keys = First(id) + ", " + Key("corpsNo", 0);
        for (int i = 1; i <= members; ++i)
            keys += ", " + Key("mcharaId" + std::to_string(i),
                               first["pvpCorps"]["ucharaData" + std::to_string(i)]["mCharaId"].AsLong());
        return keys + "}";
    }
};
}  // namespace

TEST_F(Arenas, AFightInEachOfThem) {
    constexpr int32_t GONE = -22901;
    const struct {
        const char *top, *start, *end, *id;
        int members;
    } rows[] = {{"/Pvp/getPvpInfo", "/Pvp/startPvpBattle", "/Pvp/endPvpBattle", "userId", 4},
                {"/ScoutArena/getEventTop", "/ScoutArena/startBattle", "/ScoutArena/endBattle", "opUserId", 5}};
    for (auto& row : rows) {
        EXPECT_EQ(Ask(row.top), 0);
        const int64_t cost = reply["cost"].AsLong();
        const std::string keys = Opponent(row.id, row.members),
                          won = First(row.id) + ", " + Key("battleResult", 0) + "}";
        EXPECT_EQ(Ask(row.start, "{" + Key(row.id, 1) + "}"), GONE) << "he was never offered";
        EXPECT_EQ(Ask(row.start, keys), 0) << row.start;
        EXPECT_EQ(Ask(row.end, won), 0);
        EXPECT_EQ(Ask(row.end, won), FORGED) << "once";
        EXPECT_EQ(Ask(row.top), 0);
        EXPECT_LT(reply["cost"].AsLong(), cost);
        EXPECT_EQ(reply["pvpOpList"][0]["state"].AsLong(), 1) << "won";

        EXPECT_EQ(Ask(row.start, keys), 0) << row.start;
        EXPECT_EQ(Ask(row.top), 0) << "the game was closed in it";
        EXPECT_EQ(reply["pvpOpList"][0]["state"].AsLong(), 2) << "lost";
        EXPECT_EQ(Ask(row.end, won), FORGED) << "it counts no more";
    }
}

// Whoever stands there at midnight pays what he was told.
TEST_F(Arenas, TheScoutArenasFightsCostHalfAtTheWeekend) {
    const DateTime now = server.Now();
    server.MoveClock((MondayOf(now).AddDays(7) - now).TotalSeconds() - 60);  // the last minute of a Sunday
    for (auto [cheap, price] : {std::pair{1, 1}, {0, 2}}) {
        ASSERT_EQ(Ask("/ScoutArena/getEventTop"), 0);
        EXPECT_EQ(reply["eventStaminaBoostFlg"].AsLong(), cheap);
        EXPECT_EQ(reply["attackCost"].AsLong(), price);
        const int64_t before = reply["cost"].AsLong();
        const std::string opponent = Opponent("opUserId", 5);
        server.MoveClock(61);
        ASSERT_EQ(Ask("/ScoutArena/startBattle", opponent), 0);
        ASSERT_EQ(Ask("/ScoutArena/getEventTop"), 0);
        EXPECT_EQ(before - reply["cost"].AsLong(), price);
    }
}

// Others learn every day, but those who are lent to him do not.
TEST_F(Arenas, TheScoutArenaCanBeWonInLaterYears) {
    for (const double days : {0, 365, 1500}) {
        server.MoveClock(days * 86400);
        ASSERT_EQ(Ask("/Home/getHomeList"), 0);
        ASSERT_EQ(Ask("/ScoutArena/getEventTop"), 0);
        const int64_t lent = reply["userCharaList"][0]["level"].AsLong();
        for (auto& opponent : reply["pvpOpList"].Items())
            EXPECT_LE(opponent["pvpCorps"]["ucharaData1"]["level"].AsLong(), lent) << days;
    }
}

TEST_F(Arenas, StonesFillTheScoutArenasStrengthOnce) {
    ASSERT_EQ(Ask("/ScoutArena/getEventTop"), 0);
    const int64_t before = reply["cost"].AsLong();
    // The game names the price as the count.
    ASSERT_EQ(Ask("/ScoutArena/recoverScoutArena", R"({"kind": "1", "itemId": "0", "count": "10"})"), 0);
    EXPECT_EQ(reply["cost"].AsLong(), before + reply["maxCost"].AsLong());
}

TEST_F(Arenas, WhoeverPaysHasTheGuildsBlessingForAnHour) {
    ASSERT_EQ(Ask("/ScoutArena/getEventTop"), 0);
    server.Keep("scout", "buff", 2);  // others have begun it
    server.Keep("scout", "buffEnd", server.Now().AddMinutes(1).ToText());
    Belongings::AddItems(server, 389, 1);
    ASSERT_EQ(Ask("/ScoutArena/execGuildBuff", R"({"kind": "2", "itemId": "389", "count": "1"})"), 0);
    EXPECT_EQ(reply["guildBuffList"][0]["buffMembers"].AsLong(), 3);
    EXPECT_EQ(reply["guildBuffList"][0]["execBuffDt"].AsText(), server.Now().AddMinutes(60).ToText());
}

TEST_F(Arenas, AnAttackCountsForTheSeasonInWhichItWas) {
    ASSERT_EQ(Ask("/Pvp/getPvpInfo"), 0);
    const DateTime end = *DateTime::Parse(reply["endDate"].AsText());
    server.MoveClock((end - server.Now()).TotalSeconds() + 10800);
    ASSERT_EQ(Ask("/Pvp/getDefenseLog", R"({"number": "1"})"), 0);
    const Json log = reply["interceptLogList"];
    ASSERT_NE(log[0]["seasonNum"].AsLong(), log[log.Count() - 1]["seasonNum"].AsLong()) << "some in each";
    for (auto& entry : log.Items())
        EXPECT_EQ(entry["seasonNum"].AsLong(),
                  log[0]["seasonNum"].AsLong() - (*DateTime::Parse(entry["interceptTime"].AsText()) < end));
}

TEST_F(Arenas, AStrongerDefenceHoldsMoreOften) {
    const auto held = [this](int64_t level) {
        Json cards = Json::MakeArray();
        for (const Json own = Belongings::Get(server, "userCharaList"); auto& card : own.Items())
            cards.Add(card).Set("level", level);
        Belongings::Set(server, "userCharaList", std::move(cards));
        EXPECT_EQ(Ask("/Pvp/getPvpInfo"), 0);
        server.Keep("pvp", "log", Json::MakeArray());
        server.MoveClock(86400);
        EXPECT_EQ(Ask("/Pvp/getPvpInfo"), 0);
        const Json log = server.State()["pvp"]["log"];
        EXPECT_GT(log.Count(), 20u);
        return 100 * std::ranges::count_if(log.Items(), [](auto& one) { return one["battleResult"].AsLong() == 2; }) /
               static_cast<int64_t>(log.Count());
    };
    const int64_t weak = held(1), strong = held(80);
    EXPECT_GT(weak, 15);
    EXPECT_GT(strong, weak + 20);
}

TEST_F(Arenas, ADungeonFromItsWayInToItsEnd) {
    EXPECT_EQ(Ask("/Challenge/getChalEventList"), 0);
    const Json cards = Belongings::Get(server, "userCharaList");
    const std::string member = std::to_string(cards[0]["userCharaId"].AsLong()),
                      who = "\"ucharaId\": [\"" + member + "\"]";
    EXPECT_EQ(Ask("/Challenge/startChalBattle", "{" + who + "}"), -22704) << "he is in none";
    EXPECT_EQ(Ask("/Challenge/sallyChal", "{\"chalId\": \"1\", \"kind\": \"0\", \"cost\": \"0\", " + who + "}"), 0);
    for (int battle = 1; battle <= 3; ++battle) {
        EXPECT_EQ(Ask("/Challenge/startChalBattle", "{" + who + "}"), 0);
        EXPECT_GT(reply["cpuCorpsList"].Count(), 0u) << battle;
        EXPECT_EQ(reply["corpsList"][0]["hp"].AsLong(), battle == 1 ? -1 : 50) << "all that he has, then what is left";
        EXPECT_EQ(Ask("/Challenge/endChalBattle",
                      "{\"battleResult\": \"0\", \"haGauge\": \"120\", \"hp\": [\"50\"], " + who + "}"),
                  0);
        EXPECT_EQ(reply["chalClearFlg"].AsLong(), battle == 3) << battle;
    }
    EXPECT_EQ(Ask("/Challenge/getChalEventList"), 0);
    EXPECT_EQ(reply["chalTryList"].Count(), 0u);
    EXPECT_EQ(reply["chalEventList"][0]["uChalList"][1]["unlockFlg"].AsLong(), 1) << "the next one is open";
    EXPECT_EQ(Ask("/Challenge/sallyChal", "{\"chalId\": \"2\", \"kind\": \"0\", \"cost\": \"0\", " + who + "}"), 0);
    EXPECT_EQ(
        Ask("/Challenge/endChalBattle", "{\"battleResult\": \"1\", \"haGauge\": \"0\", \"hp\": [\"0\"], " + who + "}"),
        0);
    EXPECT_EQ(reply["chalClearFlg"].AsLong(), 2) << "nobody stands";
}

TEST_F(Arenas, ADungeonGoesOnWhenItsLastFighterIsSold) {
    const Json cards = Belongings::Get(server, "userCharaList");
    const int64_t fallen = cards[0]["userCharaId"].AsLong(), last = cards[1]["userCharaId"].AsLong();
    const std::string who = R"("ucharaId": [")" + std::to_string(fallen) + R"(", ")" + std::to_string(last) + "\"]";
    ASSERT_EQ(Ask("/Challenge/sallyChal", R"({"chalId": "1", "kind": "0", "cost": "0", )" + who + "}"), 0);
    ASSERT_EQ(
        Ask("/Challenge/endChalBattle", R"({"battleResult": "0", "haGauge": "0", "hp": ["0", "50"], )" + who + "}"), 0);
    Belongings::RemoveCards(server, {last});
    ASSERT_EQ(Ask("/Challenge/getChalEventList"), 0);
    const Json corps = reply["chalTryList"][0]["uChalCrpList"];
    ASSERT_EQ(corps.Count(), 2u);
    EXPECT_EQ(corps[0]["ucharaId"].AsLong(), fallen);
    EXPECT_EQ(corps[0]["hp"].AsLong(), 0) << "who has fallen does not come back";
    EXPECT_GT(corps[1]["hp"].AsLong(), 0);
    EXPECT_EQ(corps[1]["pos"].AsLong(), 1);
}

TEST_F(Arenas, ClassesAndPlacesFollowThePoints) {
    const auto fight = [this](int64_t points, const char* result) {
        Json arena = Json::MakeObject();
        arena.Set("points", points);
        server.Keep("pvp", std::move(arena));
        EXPECT_EQ(Ask("/Pvp/getPvpInfo"), 0);
        const std::string end = First("userId") + ", \"battleResult\": \"" + result + "\"}";
        EXPECT_EQ(Ask("/Pvp/startPvpBattle", Opponent("userId", 4)), 0);
        EXPECT_EQ(Ask("/Pvp/endPvpBattle", end), 0);
        return std::pair{reply["pvpLevel"].AsLong(), reply["nextLevelPt"].AsLong()};
    };
    constexpr const char *VICTORY = "0", *DEFEAT = "1", *LEFT = "4";
    using Class = std::pair<int64_t, int64_t>;  // and what is missing to the next
    EXPECT_EQ(fight(230, VICTORY), Class(6, 500)) << "50, and 20 for one whom the season favours";
    EXPECT_EQ(fight(229, VICTORY), Class(7, 1));
    EXPECT_EQ(fight(300, DEFEAT), Class(7, 15));
    EXPECT_EQ(fight(5014, LEFT), Class(2, 1));
    EXPECT_EQ(fight(10, DEFEAT), Class(7, 300)) << "nobody has less than nothing";

    // An hour before the season's end many are in the highest class.
    EXPECT_EQ(Ask("/Pvp/getPvpInfo"), 0);
    server.MoveClock((*DateTime::Parse(reply["endDate"].AsText()) - server.Now()).TotalSeconds() - 3600);
    EXPECT_EQ(Ask("/Pvp/getPvpInfo"), 0) << "others have attacked meanwhile";
    const auto rank = [&](const char* result) { return fight(6000, result), reply["pvpRank"].AsLong(); };
    const int64_t lost = rank(DEFEAT), won = rank(VICTORY);
    EXPECT_LT(won, lost);
    EXPECT_GT(won, 1);

    // Its end is told once, though the player was in the arena when it came.
    server.MoveClock(7200);
    EXPECT_EQ(Ask("/Pvp/getPvpInfo"), 0);
    EXPECT_EQ(reply["pvpLevel"].AsLong(), 3) << "with half of the points";
    EXPECT_EQ(Ask("/Home/getHomeList"), 0);
    EXPECT_GT(reply["pvpResultList"][0]["pvpRank"].AsLong(), 1);
    EXPECT_GT(reply["pvpResultList"][0]["seasonRewardList"].Count(), 0u);
    EXPECT_EQ(Ask("/Home/getHomeList"), 0);
    EXPECT_EQ(reply["pvpResultList"].Count(), 0u);

    // Its best are named ever after.
    EXPECT_EQ(fight(90000, VICTORY).first, 1);
    server.MoveClock(86400 * 14);
    EXPECT_EQ(Ask("/Pvp/getPvpHistoryList", R"({"seasonId": "0"})"), 0);
    const Json& best = reply["historyList"][0];
    EXPECT_EQ(best["rankingList"]["userId"].AsLong(), server.UserId());
    EXPECT_EQ(best["rankingList"]["winNum"].AsLong(), 1);
    EXPECT_GT(best["mCharaId1"].AsLong(), 0);
}

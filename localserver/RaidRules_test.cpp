#include "localserver/RulesTest.h"

namespace {
struct Raids : RulesTest {
    std::string Boss(const std::string& more = "") {
        EXPECT_EQ(Ask("/Raid/getRaidEventList"), 0);
        const Json& boss = reply["raidEventList"][0]["bossList"][0];
        return R"({"userRaidDtlId": ")" + std::to_string(boss["userRaidDtlId"].AsLong()) + "\"" + more + "}";
    }
};

TEST_F(Raids, ABossIsCalledStruckAndBringsRewardsOnce) {
    const int64_t bells = Belongings::Items(server, 156), points = Belongings::Items(server, 157);
    ASSERT_GT(bells, 0);
    EXPECT_EQ(Ask("/Raid/startRaid", R"({"drawType": "3", "findType": "0"})"), 0);
    EXPECT_EQ(Belongings::Items(server, 156), bells - 1);
    EXPECT_EQ(Ask("/Raid/startRaid", R"({"drawType": "3", "findType": "0"})"), FORGED) << "there is one";

    Belongings::Change(server, "userCharaList", "userCharaId", 1, [](Json& card) {
        card.Set("equipId3", Json::Parse(R"({"userEquipId": 99, "mEquipId": 15, "equipLevel": 1})"));
    });
    const std::string boss = Boss(), attack = Boss(R"(, "corpsNo": "0")"), struck = Boss(R"(, "damage": "1000")");
    const auto strength = [&] { return Ask("/Raid/getRaidEventList"), reply["raidEventList"][0]["bp"].AsLong(); };
    ASSERT_EQ(Ask("/Raid/startAttackRaid", attack), 0);
    server.NewSession(server.UserId());
    EXPECT_EQ(strength(), 100) << "the game was closed in the fight";
    ASSERT_EQ(Ask("/Raid/startAttackRaid", attack), 0);
    const int64_t hp = reply["bossHp"].AsLong();
    EXPECT_GT(hp, 0);
    EXPECT_EQ(Ask("/Raid/endAttackRaid", struck), 0);
    EXPECT_EQ(reply["raidResultList"][0]["raidRewardList"].Count(), 0u);
    EXPECT_LT(strength(), 100);
    EXPECT_EQ(Ask("/Raid/endAttackRaid", Boss(R"(, "damage": ")" + std::to_string(hp) + "\"")), 0);
    EXPECT_GT(reply["raidResultList"][0]["raidRewardList"].Count(), 0u);
    EXPECT_EQ(reply["raidResultList"][0]["pointUpRate"].AsLong(), 35) << "two of the deck are favoured, and a lantern";
    const int64_t won = Belongings::Items(server, 157);
    EXPECT_GT(won, points);
    EXPECT_EQ(Ask("/Raid/getRaidResultList", boss), 0) << "from the history";
    EXPECT_EQ(Belongings::Items(server, 157), won);
    EXPECT_EQ(Ask("/Raid/getRaidEventList"), 0);
    EXPECT_EQ(reply["raidEventList"][0]["bossList"].Count(), 0u);
    EXPECT_EQ(reply["bossLevelList"][0]["bossLevel"].AsLong(), 2);
}

TEST_F(Raids, EndsWithItsStoryAndBeginsAnew) {
    constexpr double DAY = 86400;
    const auto flags = [&] {
        const int32_t code = Ask("/Raid/getRaidEventList");
        const Json& event = reply["raidEventList"][0];
        return std::tuple(code, event["prologueFlg"].AsLong(), event["epilogueFlg"].AsLong());
    };
    EXPECT_EQ(flags(), std::tuple(0, 2, 0)) << "the first story plays by itself";
    EXPECT_EQ(flags(), std::tuple(0, 1, 0)) << "once";
    server.MoveClock(9 * DAY);
    EXPECT_EQ(flags(), std::tuple(0, 1, 2));
    EXPECT_EQ(Ask("/Raid/startRaid", R"({"drawType": "3", "findType": "0"})"), -22002) << "it is over";
    server.MoveClock(3 * DAY);
    EXPECT_EQ(Ask("/Raid/getRaidEventList"), -22014);
    server.MoveClock(3 * DAY);
    EXPECT_EQ(flags(), std::tuple(0, 2, 0));
}

TEST_F(Raids, OthersHelpOnceTheyAreAsked) {
    EXPECT_EQ(Ask("/Raid/startRaid", R"({"drawType": "3", "findType": "1"})"), 0);
    EXPECT_EQ(Ask("/Raid/sendRaidRescue", Boss(R"(, "rescueType": "7")")), 0);
    EXPECT_EQ(Ask("/Raid/sendRaidRescue", Boss(R"(, "rescueType": "7")")), FORGED);
    server.MoveClock(1800);
    Boss();
    EXPECT_GT(reply["raidEventList"][0]["bossList"][0]["rescueCount"].AsLong(), 0);
    server.MoveClock(48 * 3600);  // they don't wait for him
    ASSERT_EQ(Ask("/Raid/getRaidEventList"), 0);
    const Json boss = reply["raidEventList"][0]["bossList"][0];
    EXPECT_GT(boss["bossHp"].AsLong(), 0);
    EXPECT_EQ(boss["bossDamage"].AsLong(), boss["bossHp"].AsLong());
}

TEST_F(Raids, WhoHelpsGetsHisShareForATenth) {
    ASSERT_EQ(Ask("/Raid/getRaidEventList"), 0);
    const Json bosses = reply["raidEventList"][0]["bossRescueList"];
    const auto id = [&](size_t i) {
        return "{\"userRaidDtlId\": " + std::to_string(bosses[i]["userRaidDtlId"].AsLong());
    };
    const auto strike = [&](size_t i, int64_t part) {
        ASSERT_EQ(Ask("/Raid/startAttackRaid", id(i) + R"(, "corpsNo": 0})"), 0);
        const std::string damage = std::to_string(bosses[i]["bossHp"].AsLong() / part);
        ASSERT_EQ(Ask("/Raid/endAttackRaid", id(i) + ", \"damage\": " + damage + "}"), 0);
    };
    strike(0, 11);
    ASSERT_EQ(Ask("/Raid/recoveryRaid", R"({"kind": 1})"), 0);
    strike(1, 10);
    server.MoveClock(3500);  // others do the rest
    for (const size_t i : {0u, 1u}) {
        ASSERT_EQ(Ask("/Raid/getRaidResultList", id(i) + "}"), 0);
        int64_t shares = 0;
        for (auto& reward : reply["raidResultList"][0]["raidRewardList"].Items())
            shares += reward["rewardType"].AsLong() == 2;
        EXPECT_EQ(shares > 0, i == 1);
    }
}

TEST_F(Raids, AFightThatWasCutOffBringsNothingWhenOthersWin) {
    ASSERT_EQ(Ask("/Raid/getRaidEventList"), 0);
    const int64_t id = reply["raidEventList"][0]["bossRescueList"][0]["userRaidDtlId"].AsLong();
    const std::string boss = "{\"userRaidDtlId\": " + std::to_string(id);
    for (auto [closed, entered] : {std::pair{true, 0}, {false, 1}, {true, 1}}) {
        server.Keep("raid", "bp", 100);
        ASSERT_EQ(Ask("/Raid/startAttackRaid", boss + R"(, "corpsNo": 0})"), 0);
        if (closed) server.NewSession(server.UserId());
        ASSERT_EQ(Ask("/Raid/getRaidEventList"), 0);
        const Json& bosses = reply["raidEventList"][0]["bossRescueList"];
        const auto one = std::ranges::find(bosses.Items(), id, [](auto& it) { return it["userRaidDtlId"].AsLong(); });
        ASSERT_NE(one, bosses.Items().end());
        EXPECT_EQ((*one)["entryFlg"].AsLong(), entered) << "but who gives up has paid";
    }
}

TEST_F(Raids, OthersAskForHelpAlsoAfterHisFirstVisit) {
    ASSERT_EQ(Ask("/Raid/getRaidEventList"), 0);
    size_t calls = 0;
    for (int visit = 0; visit < 10; ++visit) {
        server.MoveClock(5 * 3600);
        ASSERT_EQ(Ask("/Raid/getRaidEventList"), 0);
        calls += reply["raidEventList"][0]["bossRescueList"].Count();
    }
    EXPECT_GT(calls, 0u);
}

TEST_F(Raids, OnlyWhatHeHasFoughtIsHisStory) {
    const auto flees = [&](bool fought) {
        EXPECT_EQ(Ask("/Raid/startRaid", R"({"drawType": "3", "findType": "0"})"), 0);
        if (fought) {
            EXPECT_EQ(Ask("/Raid/startAttackRaid", Boss(R"(, "corpsNo": "0")")), 0);
        }
        server.MoveClock(3700);
        EXPECT_EQ(Ask("/Raid/getRaidCombatLog"), 0);
        return reply["combatLogList"];
    };
    EXPECT_EQ(flees(false).Count(), 0u);
    const Json fights = flees(true);
    ASSERT_EQ(fights.Count(), 1u);
    EXPECT_FALSE(fights[0]["entryDt"].AsText().empty());
}
}  // namespace

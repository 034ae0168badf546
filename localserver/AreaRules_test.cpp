#include "data/RewardKind.h"
#include "localserver/RulesTest.h"

namespace {
struct Areas : RulesTest {
    int32_t Ask(const std::string& action, const std::string& keys) { return RulesTest::Ask("/Area/" + action, keys); }
    int32_t Send(const std::string& store, const std::string& ticket, const std::string& members = "12345") {
        std::string keys = R"({"areaId": "1", "storeId": ")" + store + R"(", "troubleType": ")" + ticket + "\"";
        for (size_t i = 0; i < members.size(); ++i)
            keys += ", \"ucharaId" + std::to_string(i + 1) + "\": \"" + members[i] + "\"";
        return Ask("setDispatch", keys + "}");
    }
    int64_t Status() { return reply["dispatchList"][0]["status"].AsLong(); }
};
constexpr const char *AREA = R"({"areaId": "1"})", *WON = R"({"areaId": "1", "battleResult": "0"})",
                     *LOST = R"({"areaId": "1", "battleResult": "1"})";

TEST_F(Areas, PartiesComeBackInTheirTime) {
    EXPECT_EQ(Send("4", "0"), FORGED) << "that store opens later";
    EXPECT_EQ(Send("1", "0"), 0);
    EXPECT_EQ(Status(), 1);
    EXPECT_EQ(Send("1", "0"), FORGED) << "they are away";
    EXPECT_EQ(Ask("resultDispatch", AREA), FORGED);
    EXPECT_EQ(Ask("returnDispatch", R"({"areaId": "1", "kind": "1", "cost": "7"})"), -21307);
    const int64_t stones = Belongings::Figure(server, "magicStone");
    EXPECT_EQ(Ask("returnDispatch", R"({"areaId": "1", "kind": "1", "cost": "1"})"), 0);
    EXPECT_EQ(Belongings::Figure(server, "magicStone"), stones - 1);
    EXPECT_EQ(Status(), 2);
    EXPECT_EQ(Ask("cancelDispatch", AREA), -20308) << "too late";
    EXPECT_EQ(Ask("resultDispatch", AREA), 0);
    EXPECT_EQ(reply["rewardList"].Count(), 2u) << "as many as the rank has places";
    EXPECT_EQ(Status(), 0);
}

TEST_F(Areas, TroubleIsWorthAFight) {
    for (const char* end : {WON, LOST}) {
        const int64_t tickets = Belongings::Items(server, 244);
        ASSERT_EQ(Send("1", "1"), 0);
        EXPECT_EQ(Belongings::Items(server, 244), tickets - 1);
        server.MoveClock(100);
        ASSERT_EQ(Ask("startTroubleBattle", AREA), 0);
        EXPECT_EQ(reply["userCharaId5"].AsLong(), 5);
        const Json waves = reply["cpuCorpsList"], &leader = waves[waves.Count() - 1]["cpuUnitList"][0];
        EXPECT_EQ(leader["spineId"].AsLong(), server.Table("m_dispatch_trouble_int").Find(1)["ENEMY_PICTURE"])
            << "who was shown";
        ASSERT_EQ(Ask("endTroubleBattle", end), 0);
        EXPECT_EQ(reply["troubleRewardList"].Count(), end == WON ? 1u : 0u);
        EXPECT_EQ(Ask("endTroubleBattle", end), FORGED) << "once";
    }
}

TEST_F(Areas, OnlyTheStrongBringTwiceAsMuch) {
    for (const char* members : {"1", "12345"}) {
        int32_t great = 0;
        for (int32_t trip = 0; trip < 10; ++trip) {
            ASSERT_EQ(Send("1", "0", members), 0);
            server.MoveClock(100);
            ASSERT_EQ(Ask("resultDispatch", AREA), 0);
            great += reply["successType"].AsLong() == 2;
        }
        EXPECT_EQ(great, std::string_view(members).size() == 5 ? 2 : 0);
    }
}

TEST_F(Areas, ALongerTripBringsMore) {
    ASSERT_EQ(RulesTest::Ask("/Debug/editAreaLv", R"({"areaId": "1", "lv": "7"})"), 0);
    int64_t before = 0;
    for (const char* store : {"1", "2", "3", "4"}) {
        ASSERT_EQ(Send(store, "0"), 0);
        server.MoveClock(7 * 3600);
        ASSERT_EQ(Ask("resultDispatch", AREA), 0);
        int64_t found = 0;
        for (auto& reward : reply["rewardList"].Items())
            found += reward["count"].AsLong() / (reward["kind"].AsLong() == eRewardKind::MONEY ? 500 : 1);
        EXPECT_GT(found, before) << store;
        before = found;
    }
}
}  // namespace

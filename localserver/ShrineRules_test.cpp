#include "localserver/QuestBook.h"
#include "localserver/RulesTest.h"

namespace {
constexpr int64_t POINT = 295, OFFERING = 296, TANGERINE = 7, PASS = 323;

struct Shrine : RulesTest {
    int32_t Exchange(int64_t offer, int64_t count) {
        return Ask("/Shop/buyShopLineup", R"({"shopKind": "101", "shopLineupId": ")" + std::to_string(offer) +
                                              R"(", "buyNum": ")" + std::to_string(count) + "\"}");
    }
    int64_t Points() { return Belongings::Items(server, POINT); }
};

TEST_F(Shrine, GivesPointsOnceADay) {
    const int64_t before = Points(), offerings = Belongings::Items(server, OFFERING);
    ASSERT_EQ(Ask("/Shrine/getShrineTop"), 0);
    EXPECT_EQ(reply["visitFlg"].AsLong(), 1);
    ASSERT_EQ(Ask("/Shrine/execVisit"), 0);
    EXPECT_EQ(reply["addShrinePoint"].AsLong(), 15) << "with the boost that runs";
    EXPECT_EQ(Ask("/Shrine/execVisit"), FORGED);
    ASSERT_EQ(Ask("/Shrine/execOffering"), 0);
    EXPECT_EQ(Ask("/Shrine/execOffering"), FORGED);
    EXPECT_EQ(Points(), before + 45);
    EXPECT_EQ(Belongings::Items(server, OFFERING), offerings - 1);
    server.MoveClock(86400);
    ASSERT_EQ(Ask("/Shrine/getShrineTop"), 0);
    EXPECT_EQ(reply["visitFlg"].AsLong(), 1);
    EXPECT_EQ(reply["penaltyFlg"].AsLong(), 0);
    server.MoveClock(5 * 86400);
    ASSERT_EQ(Ask("/Shrine/getShrineTop"), 0);
    EXPECT_EQ(reply["penaltyFlg"].AsLong(), 1);
    EXPECT_EQ(reply["oldShrinePoint"].AsLong(), before + 45);
    EXPECT_LT(Points(), before + 45);
}

TEST_F(Shrine, TakesPointsForWhatWasChosen) {
    const int64_t before = Points(), fruit = Belongings::Items(server, TANGERINE);
    ASSERT_EQ(Exchange(10102, 1), 0);
    EXPECT_EQ(Belongings::Items(server, TANGERINE), fruit + 5) << "the second of two offers of one item";
    EXPECT_EQ(Points(), before - 20);
    EXPECT_EQ(Exchange(10102, 1), FORGED) << "too few points are left";
    ASSERT_EQ(Ask("/Shrine/getShrineTop"), 0);
    EXPECT_EQ(reply["shopList"][1]["buyCount"].AsLong(), 1);
}

TEST_F(Shrine, APassRunsForItsDays) {
    const std::string pass = R"({"itemId": "323"})";
    const int64_t cost = QuestBook(server).Quest(12)["cost"].AsLong();
    const std::string start = R"({"userQuestId": "1", "corpsNo": "0", "cost": ")" +
                              std::to_string(QuestBook(server).Quest(1)["cost"].AsLong()) + "\"}";
    ASSERT_EQ(Belongings::Items(server, PASS), 1);
    ASSERT_EQ(Ask("/Vip/useVipPass", pass), 0);
    EXPECT_EQ(reply["vipList"]["effect"].Count(), 3u);
    EXPECT_EQ(QuestBook(server).Quest(12)["cost"].AsLong(), cost * 4 / 5) << "it spares stamina";
    EXPECT_EQ(QuestBook(server).Quest(501)["cost"].AsLong(), 1) << "but no tickets";
    EXPECT_EQ(Ask("/Quest/startQuestBattle", start), -21218) << "the game still shows the old price";
    EXPECT_EQ(Ask("/Vip/useVipPass", pass), FORGED) << "it is used up";
    const auto goods = [&] {
        EXPECT_EQ(Ask("/Shop/getShopLineupList", R"({"shopKind": "21"})"), 0);
        return reply["shopList"].Count();
    };
    const size_t usual = goods();
    Belongings::AddItems(server, 324, 1);
    ASSERT_EQ(Ask("/Vip/useVipPass", R"({"itemId": "324"})"), 0);
    EXPECT_EQ(goods(), usual + 1) << "some goods are for its holders";
    constexpr int64_t MASTER_PASS = 325;
    Belongings::AddItems(server, MASTER_PASS, 1);
    ASSERT_EQ(Ask("/Vip/useVipPass", R"({"itemId": "325"})"), 0);
    EXPECT_EQ(reply["profileList"][0]["maxCharacterCount"].AsLong(), 150) << "it gives room";
    Belongings::AddItems(server, PASS, 20);
    int32_t used = 1;
    while (Ask("/Vip/useVipPass", pass) == 0) ++used;
    EXPECT_EQ(used, 12) << "90 days at most";
    server.MoveClock(91 * 86400);
    ASSERT_EQ(Ask("/Home/getHomeList"), 0);
    EXPECT_EQ(reply["vipList"]["effect"].Count(), 0u);
    EXPECT_EQ(reply["profileList"][0]["maxCharacterCount"].AsLong(), 100);
}
}  // namespace

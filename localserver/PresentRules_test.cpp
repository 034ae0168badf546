#include <chrono>

#include "localserver/PresentRules.h"
#include "localserver/RankingRules.h"
#include "localserver/RulesTest.h"

namespace {
struct Presents : RulesTest {};

TEST_F(Presents, AFullBoxIsReceivedBeforeTheGameGivesUp) {
    constexpr int64_t CARDS = 2000;
    Json box = Json::MakeArray(), cards = Json::MakeArray();
    std::string ids;
    const Json card = Belongings::Get(server, "userCharaList")[4];
    for (int64_t id = 1; id <= CARDS; ++id) {
        cards.Add(card).Set("userCharaId", id);
        Json& present = box.Add(Json::Parse(R"({"_boxKind": 1, "recevedFlg": 0, "limitDt": "2999-01-01 00:00:00"})"));
        present.Set("userPresentId", id), present.Set("kind", id % 6 + 1), present.Set("value", id % 6 < 2 ? 1 : 0);
        present.Set("count", 1);
        ids += (id > 1 ? ",\"" : "\"") + std::to_string(id) + "\"";
    }
    server.Keep("presents", std::move(box)), Belongings::Set(server, "userCharaList", std::move(cards));
    const int64_t stones = Belongings::Figure(server, "magicStone");
    const auto start = std::chrono::steady_clock::now();
    EXPECT_EQ(Ask("/Home/getPresent", "{\"userPresentId\": [" + ids + "], \"boxKind\": \"1\"}"), 0);
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(10));
    EXPECT_EQ(reply["rewardList"].Count(), size_t(CARDS));
    EXPECT_EQ(Belongings::Figure(server, "magicStone"), stones + CARDS / 6 + 1);
    EXPECT_GT(Belongings::Get(server, "userCharaList").Count(), size_t(CARDS));
}

TEST_F(Presents, TheHomeScreenCountsWhatAContestHasJustBrought) {
    ASSERT_EQ(Ask("/Home/getHomeList"), 0);
    const int64_t before = reply["presentCount"].AsLong();
    Contest::Add(server, "raid", 1000000);
    server.MoveClock(86400 * 13);
    ASSERT_EQ(Ask("/Home/getHomeList"), 0);
    EXPECT_GT(reply["presentCount"].AsLong(), before);
    EXPECT_EQ(reply["presentCount"].AsLong(), PresentBox::Waiting(server));
}
}  // namespace

#include "localserver/LegionRules.h"

#include <set>

#include "localserver/People.h"
#include "localserver/RulesTest.h"

namespace {
struct Legion : RulesTest {
    static constexpr int64_t POINTS = 259, KINDS = 6;
    std::set<int64_t> Kinds(const char* list, const char* kind, const char* flag) {
        std::set<int64_t> kinds;
        for (auto& one : reply[list].Items())
            if (!flag || one[flag].AsLong() == 1) kinds.insert(one[kind].AsLong());
        return kinds;
    }
};

// What the day's window names brings more, and is what the next day's shows in yellow.
TEST_F(Legion, PaysMoreForTheDaysGoals) {
    ASSERT_EQ(Ask("/Legion/joinLegion", R"({"legionId": "1", "useFunds": "0"})"), 0);
    ASSERT_EQ(Ask("/Legion/getLegionInfo"), 0);
    const auto goals = Kinds("orderList", "kind", nullptr);
    EXPECT_EQ(goals.size(), 3u);
    for (int64_t kind = 1; kind <= KINDS; ++kind) {
        const int64_t before = Belongings::Items(server, POINTS);
        Legions::Earn(server, kind, 10);
        EXPECT_EQ(Belongings::Items(server, POINTS) - before, goals.contains(kind) ? 30 : 10) << kind;
    }
    server.MoveClock(86400);
    ASSERT_EQ(Ask("/Legion/getYesterdayPointLog"), 0);
    EXPECT_EQ(Kinds("pointLogList", "categoryId", "rateUpFlg"), goals);

    ASSERT_EQ(Ask("/Legion/getFeverRanking", R"({"type": "2", "number": "0"})"), 0);
    EXPECT_EQ(reply["myFeverPoint"].AsLong(), 120);
    server.MoveClock(86400 * 7);
    ASSERT_EQ(Ask("/Legion/joinLegion", R"({"legionId": "2", "useFunds": "0"})"), 0);
    ASSERT_EQ(Ask("/Legion/getFeverRanking", R"({"type": "2", "number": "0"})"), 0);
    EXPECT_EQ(reply["myFeverPoint"].AsLong(), 0) << "they were earned for another legion";
}

TEST_F(Legion, TakesNoMoreThanItsHighestRankAsksFor) {
    constexpr int64_t MORE = 70;
    int64_t most = 0;
    for (auto rank : server.Table("m_legion_love_level_int")) most = std::max<int64_t>(most, rank["EXP"]);
    ASSERT_EQ(Ask("/Legion/joinLegion", R"({"legionId": "1", "useFunds": "0"})"), 0);
    Belongings::AddItems(server, POINTS, most + MORE - Belongings::Items(server, POINTS));
    ASSERT_EQ(Ask("/Legion/transferLegionPoint"), 0);
    EXPECT_EQ(reply["loveExp"].AsLong(), most);
    EXPECT_EQ(Belongings::Items(server, POINTS), MORE);
    EXPECT_EQ(Ask("/Legion/transferLegionPoint"), FORGED) << "the game offers it to nobody up there";
    server.MoveClock(86400 * 7);
    Belongings::Add(server, "funds", 10'000'000);
    ASSERT_EQ(Ask("/Legion/joinLegion", R"({"legionId": "2", "useFunds": "0"})"), 0);
    ASSERT_EQ(Ask("/Legion/transferLegionPoint"), 0);
    EXPECT_EQ(reply["loveExp"].AsLong(), MORE);
}

TEST_F(Legion, MovingLosesNoFestivalThatIsReady) {
    ASSERT_EQ(Ask("/Legion/joinLegion", R"({"legionId": "1", "useFunds": "0"})"), 0);
    server.MoveClock(86400 * 7);
    ASSERT_EQ(Ask("/Legion/getLegionInfo"), 0);
    ASSERT_EQ(reply["feverFlg"].AsLong(), 1);
    ASSERT_EQ(Ask("/Legion/joinLegion", R"({"legionId": "2", "useFunds": "0"})"), 0);
    ASSERT_EQ(Ask("/Legion/getLegionInfo"), 0);
    EXPECT_EQ(reply["feverFlg"].AsLong(), 1);
}

TEST_F(Legion, ItsNewsAreTrue) {
    enum { NEWCOMER = 2, PROMOTION = 4 };
    ASSERT_EQ(Ask("/Legion/joinLegion", R"({"legionId": "1", "useFunds": "0"})"), 0);
    ASSERT_EQ(Ask("/User/editUserName", R"({"userName": "ひかり"})"), 0);
    ASSERT_EQ(Ask("/Legion/getLegionNewsList"), 0);
    EXPECT_EQ(reply["legionNewsList"][0]["userName"].AsText(), "ひかり");
    server.MoveClock(86400 * 3);
    ASSERT_EQ(Ask("/Legion/getLegionInfo"), 0);
    std::set<int64_t> newcomers, promoted;
    for (auto& line : server.State()["legion"]["news"].Items()) {  // the latest first
        const int64_t kind = line["kind"].AsLong(), who = line["userId"].AsLong();
        if (kind == NEWCOMER) {
            EXPECT_TRUE(newcomers.insert(who).second) << "nobody comes twice";
        } else if (kind == PROMOTION && promoted.insert(who).second) {
            EXPECT_EQ(People::Find(server, who)["legionLevel"].AsLong(), line["value"].AsLong());
        }
    }
    EXPECT_FALSE(promoted.empty());
}

// Who has no points stands nowhere, also when nobody has any.
TEST_F(Legion, AFestivalBeginsWithoutPlaces) {
    ASSERT_EQ(Ask("/Legion/joinLegion", R"({"legionId": "1", "useFunds": "0"})"), 0);
    Json legion = server.State()["legion"];
    legion.Set("fever", 1);
    server.Keep("legion", std::move(legion));
    ASSERT_EQ(Ask("/Legion/execFever"), 0);
    ASSERT_EQ(Ask("/Legion/getFeverRanking", R"({"type": "1", "number": "1"})"), 0);
    EXPECT_EQ(reply["rankingList"].Count(), 0u);
    EXPECT_EQ(reply["myPointRank"].AsLong(), 0);
}
}  // namespace

#include "localserver/RankingRules.h"
#include "localserver/RulesTest.h"

namespace {
struct Events : RulesTest {
    const Json& Event(int kind) {
        Ask("/Quest/getQuestOpList", "{\"eventKind\": " + Text(kind) + "}");
        return reply["userQuestOpList"][0];
    }
    static std::string Text(int64_t number) { return "\"" + std::to_string(number) + "\""; }
    int32_t Walk(std::vector<int64_t> way) {
        std::string ids;
        for (int64_t id : way) ids += (ids.empty() ? "" : ",") + Text(id);
        return Ask("/Quest/selectCirclSquare", "{\"squareId\": [" + ids + "]}");
    }
};

// Whoever stands on the board when the event ends has paid for it.
TEST_F(Events, ALateThrowBringsItsFight) {
    constexpr int64_t DICE_4 = 225;
    const DateTime end = *DateTime::Parse(Event(6)["eventEndDt"].AsText());
    server.MoveClock((end - server.Now()).TotalSeconds() + 60);
    Belongings::AddItems(server, DICE_4, 1);
    ASSERT_EQ(Ask("/Quest/shakeCirclDice", "{\"itemId\": " + Text(DICE_4) + "}"), 0);
    ASSERT_EQ(Walk({2, 3, 4, 5}), 0);
    const int64_t fight = reply["circleUserQuestId"].AsLong();
    ASSERT_GT(fight, 0);
    EXPECT_EQ(Ask("/Quest/startQuestBattle", "{\"userQuestId\": " + Text(fight) + ", \"corpsNo\": \"0\"}"), 0);
}

// Throws until the lap is done, always along the outer squares.
TEST_F(Events, ALapOfTheBoard) {
    constexpr int64_t SQUARES = 20, DICE_3 = 224, FIGHTS_END = 9130, POINT_ITEM = 231;
    EXPECT_EQ(Event(6)["circleSquareId"].AsLong(), 1);
    EXPECT_EQ(Ask("/Quest/shakeCirclDice", "{\"itemId\": " + Text(DICE_3) + "}"), 0);
    EXPECT_EQ(reply["circleDice1"].AsLong(), 3);
    EXPECT_EQ(Ask("/Quest/shakeCirclDice", "{\"itemId\": \"0\"}"), FORGED);
    for (auto& way : std::vector<std::vector<int64_t>>{{10}, {2, 3}, {2, 3, 4, 5}, {2, 3, 2}, {}})
        EXPECT_EQ(Walk(way), FORGED) << way.size();
    EXPECT_EQ(Walk({2, 3, 4}), 0);
    EXPECT_EQ(Walk({5}), FORGED) << "without a throw";

    int64_t square = 4;
    for (int throws = 0; square != 1 && throws < 20; ++throws) {
        Belongings::Add(server, "questPoint", 5);
        ASSERT_EQ(Ask("/Quest/shakeCirclDice", "{\"itemId\": \"0\"}"), 0);
        std::vector<int64_t> way;
        for (int64_t pips = reply["circleDice1"].AsLong(); pips > 0 && square != 1; --pips)
            way.push_back(square = square % SQUARES + 1);
        ASSERT_EQ(Walk(way), 0);
        const int64_t quest = reply["circleUserQuestId"].AsLong();
        if (quest == 0 || square == 1) continue;
        const int64_t points = Contest::Points(server, "event 6"), charms = Belongings::Items(server, POINT_ITEM);
        const auto leave = [&] {
            return quest > FIGHTS_END ? Ask("/Quest/clearQuestOp", "{\"userQuestId\": " + Text(quest) + "}")
                                      : Ask("/Quest/cancelCirclBattle");
        };
        ASSERT_EQ(leave(), 0);
        EXPECT_EQ(Contest::Points(server, "event 6") - points, Belongings::Items(server, POINT_ITEM) - charms);
        EXPECT_NE(leave(), 0) << "only once";
    }
    const int64_t guard = reply["circleUserQuestId"].AsLong(), gems = Belongings::Figure(server, "stone");
    ASSERT_GT(guard, 0);
    Ask("/Quest/startQuestBattle", "{\"userQuestId\": " + Text(guard) + "}");
    Ask("/Quest/endQuestBattle", "{\"userQuestId\": " + Text(guard) + ", \"battleResult\": \"0\"}");
    const Json& event = Event(6);
    EXPECT_EQ(event["circle"].AsLong(), 1);
    EXPECT_EQ(event["circleSelectSquareList"].Count(), 0u) << "all squares are new again";
    EXPECT_EQ(event["circleGoalRewardList"].Count(), 1u);
    EXPECT_GE(Belongings::Figure(server, "stone"), gems);
    EXPECT_EQ(event["achieveRewardCount"].AsLong(), 2) << "throws enough, and a lap";
    EXPECT_EQ(Event(6)["circleGoalRewardList"].Count(), 0u) << "told once";

    // The guard grows from lap to lap, and says so.
    const auto levelOfGuard = [&](int64_t lap) {
        Json board = server.State()["board"];
        board.Set("status", 3), board.Set("quest", guard), board.Set("circle", lap);
        server.Keep("board", std::move(board));
        Ask("/Quest/startQuestBattle", "{\"userQuestId\": " + Text(guard) + "}");
        const Json& waves = reply["cpuCorpsList"];
        return waves[waves.Count() - 1]["bossLv"].AsLong() - reply["circleLevel"].AsLong();
    };
    EXPECT_GT(levelOfGuard(0), 0);
    EXPECT_EQ(levelOfGuard(3), levelOfGuard(0));
}

TEST_F(Events, BonusTimeAndDrinkDoubleEachFind) {
    constexpr int64_t FIND = 9132, COUNT = 1500;
    Event(6);
    const Json over = server.Now().AddMinutes(-1).ToText(), runs = server.Now().AddMinutes(1).ToText();
    for (auto& [bonus, drink, times] : {std::tuple{over, over, 1}, {runs, over, 2}, {over, runs, 2}, {runs, runs, 4}}) {
        Json board = server.State()["board"];
        JsonValues::Set(board, {{"status", 3}, {"quest", FIND}, {"bonusEnd", bonus}, {"boostEnd", drink}});
        server.Keep("board", std::move(board));
        EXPECT_EQ(Ask("/Quest/clearQuestOp", "{\"userQuestId\": " + Text(FIND) + "}"), 0);
        EXPECT_EQ(reply["rewardList"][0]["count"].AsLong(), COUNT * times);
    }
}

// However many cards: what the first one shows belongs to the best grade, and the server's books are right.
TEST_F(Events, ScratchCardsShowWhatTheyBring) {
    constexpr int64_t SILVER = 245, GOLD = 246, POINTS = 249, BLANK = 7;
    Event(3);
    Belongings::AddItems(server, SILVER, 500), Belongings::AddItems(server, GOLD, 100);
    EXPECT_EQ(Ask("/Quest/drawQuestScratch", R"({"kind": "1", "count": "0"})"), FORGED);
    EXPECT_EQ(Ask("/Quest/drawQuestScratch", R"({"kind": "3", "count": "1"})"), FORGED);
    EXPECT_EQ(Ask("/Quest/drawQuestScratch", R"({"kind": "2", "count": "-5"})"), FORGED);
    for (int i = 0; i < 120; ++i) {
        const bool gold = i % 2;
        const int64_t count = i % 5 == 0 ? 3 : 1, tickets = Belongings::Items(server, gold ? GOLD : SILVER),
                      points = Belongings::Items(server, POINTS);
        const int32_t code =
            Ask("/Quest/drawQuestScratch", "{\"kind\": " + Text(gold ? 2 : 1) + ", \"count\": " + Text(count) + "}");
        if (tickets < count * (gold ? 1 : 5)) {
            EXPECT_EQ(code, FORGED);
            continue;
        }
        ASSERT_EQ(code, 0);
        EXPECT_GT(Belongings::Items(server, POINTS), points);
        EXPECT_EQ(Contest::Points(server, "event 3"), Belongings::Items(server, POINTS)) << "in the ranking, too";
        EXPECT_EQ(reply["pictureList"].Count(), gold ? 8u : 4u);
        std::map<std::string, size_t> seen;
        size_t most = 0;
        for (auto& picture : reply["pictureList"].Items()) {
            if (picture["pictureKind"].AsLong() == 3) break;
            most = std::max(most, ++seen[picture["imageId"].AsText()]);
        }
        EXPECT_EQ(most >= (gold ? 3u : 2u), reply["grade"].AsLong() != BLANK);
        EXPECT_EQ(reply["outFlg"].AsLong() == 1, reply["grade"].AsLong() == BLANK);
        int64_t cards = 0;
        for (auto& line : reply["lotteryList"].Items()) cards += std::stoi(line["count"].AsText());
        EXPECT_EQ(cards, count);
    }
}

TEST_F(Events, EndAndBeginAnew) {
    constexpr int32_t GONE = -21217, LEVEL_UP = 1, DAYS = 2, SCRATCH = 3, BOARD = 6, SCOUTS = 8;
    constexpr double DAY = 86400;
    const auto ask = [&](int32_t kind) { return Ask("/Quest/getQuestOpList", "{\"eventKind\": " + Text(kind) + "}"); };
    EXPECT_EQ(Event(LEVEL_UP)["prologueFlg"].AsLong(), 2);
    EXPECT_EQ(Event(LEVEL_UP)["prologueFlg"].AsLong(), 1);
    const size_t days = Event(DAYS)["uQstFldList"].Count();
    server.MoveClock(DAY);
    EXPECT_EQ(Event(DAYS)["uQstFldList"].Count(), days + 1) << "each day brings more";
    ASSERT_EQ(Event(BOARD)["achieveClearCount"].AsLong(), 0);
    ASSERT_EQ(Ask("/Quest/shakeCirclDice", R"({"itemId": "0"})"), 0);
    server.MoveClock(12.5 * DAY);
    for (int32_t kind : {LEVEL_UP, DAYS, SCRATCH, BOARD, SCOUTS}) EXPECT_EQ(ask(kind), GONE) << kind;
    server.MoveClock(DAY);
    for (int32_t kind : {LEVEL_UP, DAYS, SCRATCH, BOARD, SCOUTS}) EXPECT_EQ(ask(kind), 0) << kind;
    EXPECT_LE(Event(DAYS)["uQstFldList"].Count(), days + 1) << "midnight may have passed";
    EXPECT_EQ(Event(BOARD)["circleStatus"].AsLong(), 1) << "the old throw is forgotten";
}
}  // namespace

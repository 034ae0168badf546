#include <algorithm>

#include "localserver/QuestRules.h"
#include "localserver/RulesTest.h"
#include "localserver/WarDay.h"

namespace {
struct Lottery : RulesTest {};
}  // namespace

TEST_F(Lottery, DrawsAsManyAsTheKeysName) {
    for (const char* item : {"122", "3"}) Belongings::AddItems(server, std::stoll(item), 20);
    Belongings::Add(server, "magicStone", 1000);
    const struct {
        int32_t code;
        size_t rewards;
        const char* keys;
    } ASKED[] = {
        {0, 10, R"("gachaId": 1, "gachaKbn": 1, "cost": 150, "execCount": 10)"},
        {FORGED, 0, R"("gachaId": 1, "gachaKbn": 0, "cost": 0, "execCount": 0)"},
        {0, 3, R"("gachaId": 1, "itemId": 122, "count": 3, "cost": 3)"},                  // a ticket
        {0, 3, R"("gachaId": 1, "itemId": 122, "count": 3, "cost": 3, "execCount": 3)"},  // the same again
        {0, 10, R"("gachaId": 3, "gachaKbn": 0, "cost": 10, "execCount": 10)"},           // costs items
        {0, 5, R"("gachaId": 8, "gachaKbn": 1, "cost": 100, "execCount": 0)"},            // a lucky bag
        {FORGED, 0, R"("gachaId": 10, "gachaKbn": 1, "cost": 15, "execCount": 1)"},       // nobody was chosen
        {FORGED, 0, R"("gachaId": 1, "gachaKbn": 0, "cost": 15, "execCount": 1, "selectValue": 3)"},
    };
    for (auto& asked : ASKED) {
        EXPECT_EQ(Ask("/Gacha/gacha", "{" + std::string(asked.keys) + "}"), asked.code) << asked.keys;
        EXPECT_EQ(reply["rewardList"].Count(), asked.rewards) << asked.keys;
    }
    Belongings::AddReward(server, Belongings::Reward(2, 3, 2000));
    const int64_t tickets = Belongings::Items(server, 122);
    EXPECT_EQ(Ask("/Gacha/gacha", R"({"gachaId": 1, "itemId": 122, "count": 3, "cost": 3})"), -21307) << "no room";
    EXPECT_EQ(Belongings::Items(server, 122), tickets);
}

// A player who never heard of it would be led to a second one, which costs stones.
TEST_F(Lottery, TheFreeDrawEndsItsLesson) {
    server.Keep("tutorialList", Json::Parse(R"([{"tutorialId": 2}, {"tutorialId": 4}])"));
    EXPECT_EQ(Ask("/Gacha/gacha", R"({"gachaId": 1, "gachaKbn": 0, "cost": 0, "execCount": 1})"), 0);
    EXPECT_FALSE(IsTutorialOpen(server, 2));
    EXPECT_TRUE(IsTutorialOpen(server, 4));
}

TEST_F(Lottery, TicketsKeepTheirPromise) {
    const Json charas = server.Sample("/rules/lottery")["charas"];
    for (const char* ticket : {"110", "233"}) {
        Belongings::AddItems(server, std::stoll(ticket), 10);
        const std::string keys = std::string(R"({"gachaId": 1, "count": 10, "cost": 10, "itemId": )") + ticket + "}";
        EXPECT_EQ(Ask("/Gacha/gacha", keys), 0) << ticket;
        EXPECT_EQ(reply["rewardList"].Count(), 10U) << ticket;
        for (auto& reward : reply["rewardList"].Items())
            for (size_t common : {0, 1})
                for (auto& chara : charas[common].Items())
                    EXPECT_NE(reward["value"].AsLong(), chara.AsLong()) << ticket;
    }
}

TEST_F(Lottery, WhoeverIsChosenComesForEachTicket) {
    Belongings::AddItems(server, 123, 10);
    const char* keys = R"({"gachaId": 10, "gachaKbn": 1, "count": 10, "cost": 10, "itemId": 123, "selectValue": 14})";
    ASSERT_EQ(Ask("/Gacha/gacha", keys), 0);
    for (auto& reward : reply["rewardList"].Items()) EXPECT_EQ(reward["value"].AsLong(), 14);
}

TEST_F(Lottery, WhomItFeaturesComesMoreOften) {
    EXPECT_EQ(Ask("/Gacha/getRate", R"({"gachaId": 1})"), 0);
    std::map<int64_t, int64_t> rates;
    for (auto& rarity : reply["gachaRateList"][0]["rarityList"].Items())
        for (auto& one : rarity["rewardList"].Items()) rates[one["value"].AsLong()] = one["rate"].AsLong();
    EXPECT_GT(rates[20], 2 * rates[3]);
    EXPECT_GT(rates[3], 0);
}

// The game asks then whether he likes it.
TEST_F(Lottery, WhomItFeaturesIsAGoodMomentOnce) {
    for (const char* money : {"magicStone", "virtues"}) Belongings::Add(server, money, 3000);
    const auto draw = [&](const char* lineup, int64_t featured) {
        int64_t asked = 0, came = 0;
        for (int i = 0; i < 20; ++i) {
            EXPECT_EQ(Ask("/Gacha/gacha",
                          std::string(R"({"gachaKbn": 1, "cost": 150, "execCount": 10, "gachaId": )") + lineup + "}"),
                      0);
            asked += reply["reviewRequestFlg"].AsLong();
            for (auto& one : reply["rewardList"].Items()) came += one["value"].AsLong() == featured;
        }
        EXPECT_GT(came, 1);
        return asked;
    };
    EXPECT_EQ(draw("2", 6), 0) << "a common one";
    EXPECT_EQ(draw("1", 20), 1);
}

TEST_F(Lottery, EachDayBringsItsChance) {
    const auto chance = [&] {
        Ask("/Gacha/getRate", R"({"gachaId": 1})");
        return reply["gachaChanceRateList"].Count() > 0;
    };
    for (int64_t ticket : {110, 122}) Belongings::AddItems(server, ticket, 3);
    for (int draws = 0; draws < 3; ++draws) {
        EXPECT_EQ(Ask("/Gacha/gacha", R"({"gachaId": 1, "itemId": 110, "count": 1, "cost": 1})"), 0);  // none of them
        EXPECT_TRUE(chance()) << draws;
        EXPECT_EQ(Ask("/Gacha/gacha", R"({"gachaId": 1, "itemId": 122, "count": 1, "cost": 1})"), 0);
    }
    EXPECT_FALSE(chance());
    Belongings::AddItems(server, 246, 30);
    do ASSERT_EQ(Ask("/Quest/drawQuestScratch", R"({"kind": "2", "count": "1"})"), 0);
    while (reply["chanceFlg"].AsLong() != 1);
    EXPECT_TRUE(chance()) << "a card told so";
    server.MoveClock(24 * 60 * 60);
    EXPECT_TRUE(chance());
}

TEST_F(Lottery, TellsOnceWhenABoxHasNothingFeaturedAndWhenItIsEmpty) {
    constexpr int64_t FEATURED[] = {18, 13, 21}, FEATURED_ARE_OUT = 1, EMPTY = 2;
    Belongings::Add(server, "magicStone", 1000);
    for (int64_t left = 11, featured = 4; left >= 0; --left) {
        ASSERT_EQ(Ask("/Gacha/gacha", R"({"gachaId": 9, "gachaKbn": 0, "cost": 10, "execCount": 1})"), 0);
        const bool isFeatured = std::ranges::count(FEATURED, reply["rewardList"][0]["value"].AsLong()) > 0;
        featured -= isFeatured;
        EXPECT_EQ(reply["boxGachaResetInfo"][0]["status"].AsLong(), left == 0                     ? EMPTY
                                                                    : isFeatured && featured == 0 ? FEATURED_ARE_OUT
                                                                                                  : 0)
            << left;
    }
}

TEST_F(Lottery, CostsLessOnceAfterAWonBattle) {
    constexpr const char *WHOLE = R"({"gachaId": 1, "gachaKbn": 1, "cost": 150, "execCount": 10})",
                         *LESS = R"({"gachaId": 1, "gachaKbn": 1, "cost": 120, "execCount": 10})";
    Belongings::Add(server, "magicStone", 1000);
    EXPECT_NE(Ask("/Gacha/gacha", LESS), 0);
    server.Order(std::string("know ") + WarDay::WON_LAST + " 1");
    EXPECT_EQ(Ask("/Gacha/gacha", LESS), 0);
    EXPECT_EQ(Ask("/Gacha/gacha", WHOLE), 0);
}

TEST_F(Lottery, KnowsOfAWonBattleOnceItIsOver) {
    WaitForNight();           // each of the days has its battles still before it
    WarDay::CatchUp(server);  // with those before he came
    for (int day = 0; day < 4; ++day) {
        ASSERT_EQ(Ask("/Home/getHomeList"), 0);  // tells of the next one
        WaitForNight();
        WarDay::CatchUp(server);
        ASSERT_EQ(Ask("/Gacha/getGachaList"), 0);
        EXPECT_EQ(reply["gachaList"][0]["seriesGvgWinFlg"].AsLong(), WarDay::Last(server)["result"].AsLong() == 1)
            << WarDay::Last(server)["start"].AsText();
    }
    // One that an earlier server has finished, and nobody looked at since.
    WarDay::Fought(server, JsonValues::Object({{"result", WarDay::WIN}, {"noted", {}}}));
    server.Keep(WarDay::WON_LAST, {});
    WarDay::Conclude(server);
    EXPECT_TRUE(server.State()[WarDay::WON_LAST]);
}

TEST_F(Lottery, WhoComesCanBeCalledToTheScoutArenaOnceThePlayerKnowsIt) {
    const auto called = [&] {
        Belongings::AddItems(server, 122, 10);
        EXPECT_EQ(Ask("/Gacha/gacha", R"({"gachaId": 1, "itemId": 122, "count": 10, "cost": 10})"), 0);
        return reply["scoutArenaNewCharaList"].Count();
    };
    EXPECT_EQ(called(), 0U);
    server.Order("know scoutCards []");
    EXPECT_GT(called(), 0U);
}

TEST_F(Lottery, InALongSeriesStrangersMayComeMoreOften) {
    EXPECT_EQ(Ask("/Gacha/getRate", R"({"gachaId": 12})"), 0);
    const Json& rarities = reply["unregisteredCharaGachaRateList"][0]["rarityList"];
    std::map<int64_t, int64_t> more;
    for (auto& rarity : rarities.Items())
        for (auto& one : rarity["rewardList"].Items())
            more[one["value"].AsLong()] = one["adjustRate"].AsLong() - one["normalRate"].AsLong();
    EXPECT_LT(more[1], 0);  // whom everybody has
    EXPECT_GT(more[5], 0);
}

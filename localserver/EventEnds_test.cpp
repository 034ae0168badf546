#include <map>
#include <set>

#include "localserver/AchieveRules.h"
#include "localserver/RankingRules.h"
#include "localserver/RulesTest.h"

// The player stands in an event while it ends: he is told so, and pays nothing. What he has begun counts.
namespace {
constexpr double HOUR = 3600, DAY = 24 * HOUR, ROUND = 14 * DAY + 1;
struct EventEnds : RulesTest {
    std::string Held() {  // all that he could pay with
        return Belongings::Get(server, "userItemList").ToText() +
               std::to_string(Belongings::Figure(server, "virtues")) + " " +
               std::to_string(Belongings::Figure(server, "magicStone"));
    }
    // Of events, the first one first: kind, value and count.
    std::vector<std::array<int64_t, 3>> Presents() {
        Ask("/Home/getPresentList", R"({"boxKind": "1"})");
        std::vector<std::array<int64_t, 3>> presents;
        for (auto& present : reply["presentList"].Items())
            if (present["messageId"].AsText() == "1003")
                presents.insert(presents.begin(),
                                {present["kind"].AsLong(), present["value"].AsLong(), present["count"].AsLong()});
        return presents;
    }
    static std::string Text(int64_t number) { return "\"" + std::to_string(number) + "\""; }
};

TEST_F(EventEnds, WhoStandsInItIsToldAndPaysNothing) {
    constexpr struct {
        const char *list, *keys, *command, *sent;
        int32_t code;
    } EVENTS[] = {
        {"/Challenge/getChalEventList", "{}", "/Challenge/sallyChal",
         R"({"chalId": "1", "kind": "1", "cost": "30", "ucharaId": ["1"]})", -22703},
        {"/Batting/getBattingInfo", "{}", "/Batting/startBatting", R"({"battingId": "102"})", -22601},
        {"/Gacha/getGachaList", "{}", "/Gacha/gacha", R"({"gachaId": 8, "gachaKbn": 1, "cost": 100, "execCount": 1})",
         -21307},
        {"/Quest/getQuestOpList", R"({"eventKind": "8"})", "/ScoutArena/recoverScoutArena",
         R"({"kind": "2", "itemId": "342", "count": "1"})", -22002},
        {"/Quest/getQuestOpList", R"({"eventKind": "8"})", "/ScoutArena/execGuildBuff",
         R"({"kind": "2", "itemId": "389", "count": "1"})", -21217},
        {"/Raid/getRaidEventList", "{}", "/Raid/startRaid", R"({"drawType": "3", "findType": "0"})", -22002},
        {"/Raid/getRaidEventList", "{}", "/Raid/recoveryRaid", R"({"kind": "2", "itemId": "132", "count": "1"})",
         -22002},
        {"/Tower/getTowerEventList", "{}", "/Tower/recoveryTower", R"({"kind": "2", "itemId": "342", "count": "1"})",
         -22002},
        {"/Quest/getQuestOpList", R"({"eventKind": "3"})", "/Quest/drawQuestScratch", R"({"kind": "1", "count": "1"})",
         -21216},
        {"/Quest/getEventList", "{}", "/Quest/startQuestBattle", R"({"userQuestId": "601", "corpsNo": "0"})", -21208},
        {"/Shop/getShopLineupList", R"({"shopKind": "7"})", "/Shop/buyShopLineup", "", -21004},
    };
    ASSERT_EQ(Ask("/Home/getHomeList"), 0);
    for (int64_t item : {132, 245, 342, 389}) Belongings::AddItems(server, item, 20);
    Belongings::Add(server, "magicStone", 1000);
    // The first bag and the first course are used up; in a new event they would be there again.
    ASSERT_EQ(Ask("/Gacha/gacha", R"({"gachaId": 8, "gachaKbn": 1, "cost": 100, "execCount": 0})"), 0);
    ASSERT_EQ(Ask("/Batting/startBatting", R"({"battingId": "101"})"), 0);
    ASSERT_EQ(Ask("/Batting/endBatting", R"({"battingId": "101", "hrNum": "9", "twoBreak": "0"})"), 0);
    int64_t goods = 0;
    for (auto& event : EVENTS) {
        ASSERT_EQ(Ask(event.list, event.keys), 0) << event.list;
        if (reply["shopList"]) goods = reply["shopList"][0]["shopLineupId"].AsLong();
    }
    server.MoveClock(ROUND);
    const std::string held = Held();
    for (auto& event : EVENTS) {
        const std::string bought = "{\"shopLineupId\": " + Text(goods) + R"(, "shopKind": "7", "buyNum": "1"})";
        EXPECT_EQ(Ask(event.command, *event.sent ? event.sent : bought), event.code) << event.command;
    }
    EXPECT_EQ(Held(), held);
}

TEST_F(EventEnds, NoMissionLeadsToAFightThatIsOver) {
    constexpr int64_t TOWER = 27, SCOUT_ARENA = 31;
    ASSERT_EQ(Ask("/Home/getHomeList"), 0);
    server.MoveClock(8 * DAY);
    ASSERT_EQ(Ask("/Achieve/getAchieveList"), 0);
    std::map<int64_t, bool> leads;
    for (auto& list : reply["achieveList"].Items())
        leads[list["achieveKbn"].AsLong()] = list["achieveDtlList"][0]["tranType"].AsLong() > 0;
    EXPECT_FALSE(leads.at(TOWER));
    EXPECT_TRUE(leads.at(SCOUT_ARENA));
}

TEST_F(EventEnds, AMissionThatIsOverLeavesThoseBesideIt) {
    ASSERT_EQ(Ask("/Home/getHomeList"), 0);
    server.MoveClock(11 * DAY);
    ASSERT_EQ(Ask("/Achieve/getAchieveList"), 0);
    std::vector<int64_t> left;
    for (auto& list : reply["achieveList"].Items())
        if (list["achieveKbn"].AsLong() == 21)  // the maze and the guilds' battles
            for (auto& mission : list["achieveDtlList"].Items()) left.push_back(mission["achieveId"].AsLong());
    EXPECT_EQ(left, std::vector<int64_t>{2102});
    EXPECT_EQ(Ask("/Achieve/getAchieveReward", R"({"achieveKbn": "21", "achieveId": ["2101"]})"), -21901);
}

// What is left of them then is lost: no later day is named.
TEST_F(EventEnds, AnEventsMissionsOfTheDayEndAtMidnight) {
    constexpr int64_t RAID = 7, OF_ALL_DAYS = 14;
    const std::string midnight = server.Now().Date().AddDays(1).ToText();
    ASSERT_EQ(Ask("/Achieve/getAchieveList"), 0);
    std::map<int64_t, std::string> ends;
    for (auto& list : reply["achieveList"].Items())
        ends[list["achieveKbn"].AsLong()] = list["achieveDtlList"][0]["eventEndDt"].AsText();
    EXPECT_EQ(ends[RAID], midnight);
    EXPECT_GT(ends[OF_ALL_DAYS], midnight);
}

// In the last hours of the old events, on the day on which the next ones begin.
TEST_F(EventEnds, AMissionClaimedAtTheLastMomentCanBeDoneAgain) {
    constexpr double HALF_AN_HOUR = HOUR / 2;
    for (double wait : {ROUND - HALF_AN_HOUR, HOUR}) {
        server.MoveClock(wait);
        ASSERT_EQ(Ask("/Home/getHomeList"), 0);
        Achievements::Count(server, "guildBattle", 3);
        ASSERT_EQ(Ask("/Achieve/getAchieveReward", R"({"achieveKbn": "9", "achieveId": ["901"]})"), 0);
        EXPECT_EQ(reply["rewardList"].Count(), 1u) << server.Now().ToText();
    }
}

// New events begin behind the shop's window that lies over the board. What is always sold still is.
TEST_F(EventEnds, APurchaseInBetweenChangesNothing) {
    ASSERT_EQ(Ask("/Home/getHomeList"), 0);
    ASSERT_EQ(Ask("/Quest/getQuestOpList", R"({"eventKind": "6"})"), 0);
    ASSERT_EQ(Ask("/Quest/shakeCirclDice", R"({"itemId": "224"})"), 0);  // a three
    server.MoveClock(ROUND);
    ASSERT_EQ(Ask("/Shop/getShopLineupList", R"({"shopKind": "1"})"), 0);
    for (auto& stones : reply["chargeList"].Items())
        EXPECT_EQ(stones["buyFlag"].AsLong() == 1, !stones["vipGoodsType"]) << stones["shopLineupName"].AsText();
    EXPECT_EQ(Ask("/Shop/buyShopLineup", R"({"shopKind": "2", "shopLineupId": "209", "buyNum": "1"})"), 0);
    EXPECT_EQ(Ask("/Quest/selectCirclSquare", R"({"squareId": ["2", "3", "4"]})"), 0);
}

TEST_F(EventEnds, TheNextEventBringsOtherLuck) {
    constexpr int64_t TICKET = 245;
    std::set<std::string> cards;
    for (int i = 0; i < 2; ++i, server.MoveClock(ROUND)) {
        ASSERT_EQ(Ask("/Home/getHomeList"), 0);
        ASSERT_EQ(Ask("/Quest/getQuestOpList", R"({"eventKind": "3"})"), 0);
        Belongings::AddItems(server, TICKET, 100);
        ASSERT_EQ(Ask("/Quest/drawQuestScratch", R"({"kind": "1", "count": "20"})"), 0);
        cards.insert(reply["lotteryList"].ToText());
        EXPECT_EQ(server.State()["deedsOfEvents"]["scratch"].AsLong(), 20) << "its missions count each card";
        ASSERT_EQ(Ask("/Raid/getRaidEventList"), 0);
        EXPECT_GE(reply["raidEventList"][0]["bossRescueList"].Count(), 2u) << "nobody asks for help";
    }
    EXPECT_EQ(cards.size(), 2u);
}

TEST_F(EventEnds, AFightThatIsOnCounts) {
    ASSERT_EQ(Ask("/Home/getHomeList"), 0);
    ASSERT_EQ(Ask("/Raid/startRaid", R"({"drawType": "3", "findType": "0"})"), 0);
    const std::string boss =
        "{\"userRaidDtlId\": " + Text(reply["raidEventList"][0]["bossList"][0]["userRaidDtlId"].AsLong());
    ASSERT_EQ(Ask("/Raid/startAttackRaid", boss + R"(, "corpsNo": "0"})"), 0);
    ASSERT_EQ(Ask("/Challenge/sallyChal", R"({"chalId": "1", "kind": "0", "cost": "0", "ucharaId": ["1"]})"), 0);
    ASSERT_EQ(Ask("/Challenge/startChalBattle", R"({"ucharaId": ["1"]})"), 0);
    ASSERT_EQ(Ask("/Batting/startBatting", R"({"battingId": "101"})"), 0);
    constexpr double TILL_THE_LAST_DAY = 12 * DAY;
    server.MoveClock(TILL_THE_LAST_DAY);
    EXPECT_EQ(Ask("/Challenge/getChalEventList"), 0);
    EXPECT_EQ(reply["chalTryList"].Count(), 1u) << "whoever is in a labyrinth has some days more";
    server.MoveClock(ROUND - TILL_THE_LAST_DAY);
    EXPECT_EQ(Ask("/Raid/endAttackRaid", boss + R"(, "damage": "9999999"})"), 0);
    EXPECT_GT(reply["raidResultList"][0]["raidRewardList"].Count(), 0u);
    EXPECT_EQ(
        Ask("/Challenge/endChalBattle", R"({"battleResult": "0", "haGauge": "0", "ucharaId": ["1"], "hp": ["5"]})"), 0);
    EXPECT_EQ(reply["rewardList"].Count(), 1u);
    EXPECT_EQ(Ask("/Batting/endBatting", R"({"battingId": "101", "hrNum": "5", "twoBreak": "0"})"), 0);
    EXPECT_EQ(reply["hrNumPoint"].AsLong(), 50);
    // The next event knows nothing of it.
    EXPECT_EQ(Ask("/Batting/getBattingInfo"), 0);
    EXPECT_EQ(reply["battingList"][0]["battingInfoList"][1]["lockFlg"].AsLong(), 1);
    EXPECT_EQ(Ask("/Challenge/getChalEventList"), 0);
    EXPECT_EQ(reply["chalTryList"].Count(), 0u);
}

TEST_F(EventEnds, AFightForAnEventsPrizesCountsByItsBegin) {
    constexpr int64_t TICKET = 251, PRIZE = 250;
    constexpr const char *FIGHT = R"({"userQuestId": "611", "corpsNo": "0"})",
                         *WON = R"({"userQuestId": "611", "battleResult": "0"})";
    ASSERT_EQ(Ask("/Home/getHomeList"), 0);
    Belongings::AddItems(server, TICKET, 1);
    server.MoveClock(7 * DAY - 60);
    ASSERT_EQ(Ask("/Quest/startQuestBattle", FIGHT), 0);
    server.MoveClock(120);
    ASSERT_EQ(Ask("/Quest/endQuestBattle", WON), 0);
    EXPECT_GT(Belongings::Items(server, PRIZE), 0);
    EXPECT_GT(reply["eventArrivalRewardList"].Count() + Contest::Points(server, "event 1"), 0u);
}

TEST_F(EventEnds, ALabyrinthThatIsOverLetsNobodyIn) {
    constexpr int64_t BANNER = 82, LABYRINTH = 49, EXCHANGE = 53;
    const auto leadsTo = [&] {
        EXPECT_EQ(Ask("/Home/getHomeList"), 0);
        for (auto& banner : reply["bannerList"].Items())
            if (banner["bannerId"].AsLong() == BANNER) return banner["tranType"].AsLong();
        return int64_t{0};
    };
    EXPECT_EQ(leadsTo(), LABYRINTH);
    server.MoveClock(12 * DAY);
    EXPECT_EQ(leadsTo(), EXCHANGE) << "which is open some days longer";
    EXPECT_EQ(Ask("/Challenge/getChalEventList"), 0);
    EXPECT_EQ(reply["chalEventList"].Count(), 0u);
}

TEST_F(EventEnds, TheMapHasOneEachDay) {
    for (int day = 0; day < 14; ++day, server.MoveClock(DAY)) {
        ASSERT_EQ(Ask("/Quest/getEventList"), 0);
        EXPECT_GT(reply["eventList"].Count(), 0u) << day;
        for (auto& event : reply["eventList"].Items()) {
            EXPECT_FALSE(server.HasPassed(event["endDt"])) << event["eventName"].AsText();
            const Json quest = event["uQstFldList"][0]["uQstList"][0]["userQuestId"], end = event["eventEndDt"];
            const int64_t id = event["eventId"].AsLong();
            if (!quest || server.HasPassed(end)) continue;
            Belongings::Add(server, "questPoint", 50);
            ASSERT_EQ(Ask("/Quest/startQuestBattle", "{\"userQuestId\": " + Text(quest.AsLong()) + "}"), 0);
            EXPECT_EQ(reply["endDt"].AsText(), end.AsText()) << "so long may it be left";
            ASSERT_EQ(Ask("/Home/getHomeList"), 0);
            int64_t announced = 0;  // by the town's banner that has not ended
            for (auto& banner : reply["bannerList"].Items()) {
                EXPECT_FALSE(banner["iconBackImgId"].AsLong() > 0 && server.HasPassed(banner["eventEndDt"]))
                    << "a button of the town leads to what is over";
                if (banner["tranType"].AsLong() == 25 && !server.HasPassed(banner["endDt"]))
                    announced = banner["tranId"].AsLong();
            }
            EXPECT_EQ(announced, id) << day;
            break;
        }
    }
}

// What the map leads to is open, and what is open has its way on the map.
TEST_F(EventEnds, TheMapKnowsTheEventsWithScreensOfTheirOwn) {
    for (int32_t day = 0; day < 14; ++day, server.MoveClock(DAY)) {
        ASSERT_EQ(Ask("/Quest/getEventList"), 0);
        std::set<int64_t> kinds;  // 0: the raid
        for (auto& event : reply["eventList"].Items())
            if (!event["uQstFldList"].Count()) kinds.insert(event["eventKind"].AsLong());
        EXPECT_EQ(Ask("/Raid/getRaidEventList") == 0 && reply["raidEventList"].Count(), kinds.contains(0)) << day;
        for (int64_t kind : {1, 2, 3, 5, 6, 7, 8}) {
            const bool open = Ask("/Quest/getQuestOpList", "{\"eventKind\": " + Text(kind) + "}") == 0;
            EXPECT_EQ(open, kinds.contains(kind)) << kind << " on day " << day;
        }
    }
}

TEST_F(EventEnds, WhatIsDoneLaterCountsForNoCampaign) {
    const auto done = [&] {
        EXPECT_EQ(Ask("/Cropro/getCampaignList"), 0);
        return reply["campaignList"][0]["responseMissionList"][0]["qualityCount"].AsLong();
    };
    ASSERT_EQ(Ask("/Home/getHomeList"), 0);
    Achievements::Count(server, "quest", 2);
    EXPECT_EQ(done(), 2);
    server.MoveClock(11 * DAY);
    ASSERT_EQ(Ask("/Home/getHomeList"), 0);
    Achievements::Count(server, "quest");
    EXPECT_EQ(done(), 2);
}

struct Won : EventEnds, testing::WithParamInterface<double> {};
// He is at home in time, or not before new events have begun.
INSTANTIATE_TEST_SUITE_P(EventEnds, Won, testing::Values(11 * DAY, 15 * DAY));

TEST_P(Won, IsSentToHim) {
    constexpr int64_t ITEM = 1, STONES = 3, MONEY = 4, COIN = 157, BELL = 156, FIRST_STEP = 500, BOSSES = 5;
    ASSERT_EQ(Ask("/Home/getHomeList"), 0);
    ASSERT_EQ(Ask("/Raid/startRaid", R"({"drawType": "3", "findType": "0"})"), 0);
    // Others have beaten his boss, and he has not looked.
    Json raid = server.State()["raid"], bosses = Json::MakeArray();
    Json boss = raid["bosses"][0], blows = Json::MakeArray();
    blows.Add(Json::Parse(R"({"userId": 100, "damage": 5, "exeDt": "2026-01-01 00:00:00"})"));
    boss.Set("bossDamage", boss["bossHp"]), boss.Set("beatDt", server.Now().ToText());
    boss.Set("blows", std::move(blows));
    bosses.Add(std::move(boss));
    raid.Set("bosses", std::move(bosses));
    server.Keep("raid", std::move(raid));
    ASSERT_EQ(Ask("/ScoutArena/getEventTop"), 0);
    Contest::Add(server, "event 8", FIRST_STEP - 1);  // his defence earns the last one
    Achievements::Count(server, "train", 5);          // a mission that he has not claimed
    Achievements::Count(server, "raidWon", BOSSES - 1);
    server.MoveClock(GetParam());
    for (int visit = 0; visit < 2; ++visit) {  // once
        ASSERT_EQ(Ask("/Home/getHomeList"), 0);
        EXPECT_EQ(Presents(), (std::vector<std::array<int64_t, 3>>{{ITEM, COIN, 110},
                                                                   {MONEY, 0, 1200},
                                                                   {ITEM, COIN, 55},
                                                                   {STONES, 0, 10},
                                                                   {ITEM, BELL, 1},
                                                                   {STONES, 0, 20},
                                                                   {MONEY, 0, 5000},
                                                                   {ITEM, 626, 1},
                                                                   {ITEM, 630, 1}}))
            << "of the boss, the first victory, the defence, and the missions: his boss was the fifth";
    }
}
}  // namespace

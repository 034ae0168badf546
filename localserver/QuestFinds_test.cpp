#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "engine/base/Number.h"
#include "localserver/FriendRules.h"
#include "localserver/QuestBook.h"
#include "localserver/QuestRules.h"
#include "localserver/RankingRules.h"
#include "localserver/RulesTest.h"

namespace {
struct Finds : RulesTest {
    Json Ask(const std::string& path, const std::string& keys) {
        EXPECT_EQ(RulesTest::Ask(path, keys), 0) << path;
        return reply;
    }
    static auto Kinds(const Json& rewards) {
        std::set<std::pair<int64_t, int64_t>> kinds;
        for (auto& one : rewards.Items()) kinds.emplace(one["kind"].AsLong(), one["value"].AsLong());
        return kinds;
    }
};

TEST_F(Finds, AQuestBringsWhatItsWindowTellsToThoseWhoFought) {
    constexpr int64_t BOOK = 11, OF_EVENT = 252;
    QuestBook(server).Note(32, {{"clearCount", 1}});  // which opens 801
    for (const char* quest : {"4", "12", "302", "503", "801", "10004", "641"}) {
        const std::string id = std::string(R"({"userQuestId": ")") + quest + "\"";
        Belongings::Add(server, "questPoint", 50);
        const Json told = Ask("/Quest/getQuestReward", id + "}");
        const Json started = Ask("/Quest/startQuestBattle", id + R"(, "corpsNo": "1"})");
        const int64_t books = Belongings::Items(server, BOOK);
        const Json won = Ask("/Quest/endQuestBattle", id + R"(, "battleResult": "0"})");
        EXPECT_GE(won["rewardList"].Count(), 2U) << quest;
        EXPECT_TRUE(std::ranges::includes(Kinds(won["rewardList"]), Kinds(told["questRewardList"]))) << quest;
        EXPECT_EQ(Kinds(told["questRewardList"]).contains({1, OF_EVENT}), quest == std::string("641")) << quest;
        EXPECT_GE(started["chestList"].Count(), 2U) << quest;
        EXPECT_EQ(won["charaExpList"][0]["userCharaId"].AsLong(), started["userCharaId1"].AsLong()) << quest;
        EXPECT_EQ(Belongings::Items(server, BOOK) > books, Kinds(won["rewardList"]).contains({1, BOOK})) << quest;
    }
}

TEST_F(Finds, WhoeverHelpsBringsVirtue) {
    const Json helper = Helpers(server)[0];
    const int64_t virtues = Belongings::Figure(server, "virtues"), promised = helper["rewardCount"].AsLong();
    EXPECT_GT(promised, 0);
    for (const std::string& with : {ToText(helper["userId"].AsLong()), std::string("0")}) {
        Ask("/Quest/startQuestBattle", R"({"userQuestId": "4", "corpsNo": "1", "reserveUnitUserId": ")" + with + "\"}");
        Ask("/Quest/endQuestBattle", R"({"userQuestId": "4", "battleResult": "0"})");
        EXPECT_EQ(Belongings::Figure(server, "virtues"), virtues + promised) << "nobody helps the second time";
    }
}

// At each new level others come along: whoever fights at once again would have had nobody.
TEST_F(Finds, WhoeverIsOfferedForTheNextFightComesAlong) {
    Ask("/Quest/startQuestBattle", R"({"userQuestId": "12", "corpsNo": "1"})");
    const Json before = Helpers(server),
               won = Ask("/Quest/endQuestBattle", R"({"userQuestId": "12", "battleResult": "0"})");
    EXPECT_NE(before.ToText(), Helpers(server).ToText());
    EXPECT_EQ(won["rsvUnitList"].ToText(), Helpers(server).ToText());
}

TEST_F(Finds, WhoeverComesBackAfterAYearFindsHelp) {
    const size_t before = Helpers(server).Count();
    server.MoveClock(365 * 86400.0);
    EXPECT_EQ(Helpers(server).Count(), before);
}

// But the collectors' event has no ranking, as the story has none.
TEST_F(Finds, AnEventsFightsBringItsPoints) {
    for (auto [quest, kind] : {std::pair{"601", "4"}, {"671", "3"}, {"641", "2"}, {"4", "1"}}) {
        SCOPED_TRACE(quest);
        const std::string event = std::string(R"({"event_kind": ")") + kind + R"("})";
        const std::string id = std::string(R"({"userQuestId": ")") + quest + "\"";
        const bool isContest = kind > std::string("2");
        EXPECT_EQ(Ask("/EventCommon/getRewardList", event)["point"].AsLong(), 0);
        int64_t reached = 0;
        for (int32_t i = 0; i < 8; ++i) {
            Belongings::Add(server, "questPoint", 50);
            Ask("/Quest/startQuestBattle", id + R"(, "corpsNo": "0"})");
            reached += static_cast<int64_t>(
                Ask("/Quest/endQuestBattle", id + R"(, "battleResult": "0"})")["eventArrivalRewardList"].Count());
        }
        const Json told = Ask("/EventCommon/getRewardList", event);
        EXPECT_EQ(told["point"].AsLong() > 0, isContest);
        EXPECT_EQ(told["rank"].AsLong() > 0, isContest);
        EXPECT_EQ(reached > 0, isContest) << "the first reward is not far";
    }
}

// What asks for more of an event's tickets brings more, too.
TEST_F(Finds, AnEventsHarderFightIsWorthItsTickets) {
    constexpr int64_t TICKET = 251, PRIZE = 250;
    Belongings::AddReward(server, Json::Parse(R"({"kind": 1, "value": 251, "count": 5})"));
    std::vector<int64_t> won, points;
    for (const char* quest : {"611", "612"}) {
        const std::string id = std::string(R"({"userQuestId": ")") + quest + "\"";
        const int64_t before = Belongings::Items(server, PRIZE), tickets = Belongings::Items(server, TICKET);
        Ask("/Quest/startQuestBattle", id + R"(, "corpsNo": "0"})");
        Ask("/Quest/endQuestBattle", id + R"(, "battleResult": "0"})");
        EXPECT_LT(Belongings::Items(server, TICKET), tickets) << quest;
        won.push_back(Belongings::Items(server, PRIZE) - before);
        points.push_back(Contest::Points(server, "event 1"));
    }
    EXPECT_GT(won[1], won[0]);
    EXPECT_GT(points[1] - points[0], 2 * points[0]) << "for two tickets";
}

TEST_F(Finds, BeginnersLearnMoreForTwoWeeks) {
    const auto fight = [&] {
        Ask("/Quest/startQuestBattle", R"({"userQuestId": "1", "corpsNo": "0"})");
        return Ask("/Quest/endQuestBattle", R"({"userQuestId": "1", "battleResult": "0"})")["playerExp"].AsLong();
    };
    server.MoveClock(13 * 86400);
    const int64_t beginner = fight();
    server.MoveClock(2 * 86400);
    EXPECT_GT(beginner, fight());
}

TEST_F(Finds, AnEventsFightsEndBeforeTheEvent) {
    const char* fight = R"({"userQuestId": "601", "corpsNo": "0"})";
    Ask("/Quest/startQuestBattle", fight);
    EXPECT_EQ(reply["guildRank"].AsLong(), Belongings::Figure(server, "guildRank"));
    server.MoveClock(11 * 86400);
    EXPECT_EQ(RulesTest::Ask("/Quest/startQuestBattle", fight), -21208);
    Ask("/Quest/startQuestBattle", R"({"userQuestId": "1", "corpsNo": "0"})");
}

TEST_F(Finds, AStoryOfSomeDaysLeavesTheMapWhenTheyAreOver) {
    const auto parts = [&] {
        return Ask("/Quest/getQuestFolderList", R"({"questType": "3"})")["uQstDffList"][0]["uQstPrtList"].Count();
    };
    const auto isNamed = [&] {  // by the items that are found there
        return Ask("/UserItem/getItemDtlList", "{}")["itemDtlList"].ToText().find("雨宿りの影") != std::string::npos;
    };
    const size_t before = parts();
    EXPECT_TRUE(isNamed());
    server.MoveClock(5 * 86400 + 3600);
    EXPECT_EQ(parts(), before - 1);
    EXPECT_FALSE(isNamed());
}

// Nothing that raises characters is only to be had by luck.
TEST_F(Finds, EveryMaterialLiesInSomeQuest) {
    const auto found = [&] {
        Ask("/UserItem/getItemDtlList", "{}");
        std::set<int64_t> items;
        for (auto& item : reply["itemDtlList"].Items()) items.insert(item["itemId"].AsLong());
        return items;
    };
    const size_t early = found().size();
    Json all = Json::MakeObject();
    for (int64_t id = 1; id < 50; ++id) all.Set(std::to_string(id), Json::Parse(R"({"clearCount": 1})"));
    server.Keep("quests", all);
    const std::set<int64_t> items = found();
    EXPECT_GE(items.size(), early);
    for (const char* table : {"m_character_strength_int", "m_soulboard_int"})
        for (auto row : server.Table(table)) {
            const int64_t item = row["ITEM_1_ID"];
            EXPECT_TRUE(item < 1 || items.contains(item)) << table << " " << item;
        }
}

TEST_F(Finds, WhatHadMadeRoomForStaminaStaysWithANewLevel) {
    constexpr int64_t TONIC = 124;
    Belongings::AddItems(server, TONIC, 1);
    Ask("/UserItem/useUserItem", R"({"itemId": "124", "count": "1", "useType": "1"})");
    const auto raised = [this] {
        const auto row = server.Table("m_user_lv_int").Find(Belongings::Figure(server, "playerLevel"));
        return Belongings::Figure(server, "questPointMax") - row["STAMINA"];
    };
    const int64_t before = raised(), level = Belongings::Figure(server, "playerLevel");
    GrowPlayer(server, 5000);
    EXPECT_GT(Belongings::Figure(server, "playerLevel"), level);
    EXPECT_EQ(raised(), before);
}

TEST_F(Finds, GoingOnAfterADefeatCostsACharmOrStones) {
    constexpr int64_t CHARM = 2, STONES = 10;
    Belongings::AddItems(server, CHARM, 1 - Belongings::Items(server, CHARM));
    const int64_t stones = Belongings::Figure(server, "magicStone");
    Ask("/Quest/continueQuest", R"({"userQuestId": "1", "continueKbn": "1"})");
    EXPECT_EQ(Belongings::Items(server, CHARM), 0);
    EXPECT_EQ(Belongings::Figure(server, "magicStone"), stones);
    EXPECT_EQ(RulesTest::Ask("/Quest/continueQuest", R"({"userQuestId": "1", "continueKbn": "1"})"), FORGED);
    Ask("/Quest/continueQuest", R"({"userQuestId": "1", "continueKbn": "0"})");
    EXPECT_EQ(Belongings::Figure(server, "magicStone"), stones - STONES);
}

TEST_F(Finds, ALimitedQuestCanBeLostAsOftenAsItMay) {
    const std::string id = R"({"userQuestId": "602")";
    std::string goesOn;  // with the next one; beside it the game offers this one again
    for (const char* result : {"1", "0", "1", "0"}) {
        Ask("/Quest/startQuestBattle", id + R"(, "corpsNo": "0"})");
        EXPECT_EQ(Ask("/Quest/getQuest", id + "}")["readStatus"].AsLong(), 1) << "who fights knows it";
        const Json end = Ask("/Quest/endQuestBattle", id + R"(, "battleResult": ")" + result + "\"}");
        goesOn += end["userQuestNextId"].AsLong() > 0 ? '+' : '-';
    }
    EXPECT_EQ(goesOn, "-+--");
    EXPECT_EQ(RulesTest::Ask("/Quest/startQuestBattle", id + R"(, "corpsNo": "0"})"), -21208);
}

TEST_F(Finds, ALockedQuestNeedsItsKey) {
    constexpr int64_t KEY = 240;
    const char* fight = R"({"userQuestId": "802", "corpsNo": "0"})";
    Belongings::Add(server, "questPoint", 50);
    EXPECT_EQ(RulesTest::Ask("/Quest/startQuestBattle", fight), -21201);
    Belongings::AddItems(server, KEY, 1);
    Ask("/Quest/unlockQuestLimit", R"({"mFolderId": "802", "kind": "2"})");
    Ask("/Quest/startQuestBattle", fight);
}

TEST_F(Finds, TheThirdChaptersEndOpensTheTrials) {
    constexpr int64_t TRIALS = 8;
    Belongings::Add(server, "questPoint", 200);
    const char *fight = R"({"userQuestId": "801", "corpsNo": "0"})",
               *last = R"({"userQuestId": "32", "battleResult": "0"})";
    EXPECT_EQ(RulesTest::Ask("/Quest/startQuestBattle", fight), -21201);
    const auto told = [&] {
        const Json list = Ask("/Quest/endQuestBattle", last)["questTypeUnlockList"];
        return std::ranges::count(list.Items(), TRIALS, [](auto& one) { return one["questType"].AsLong(); });
    };
    EXPECT_EQ(told(), 1);
    EXPECT_EQ(told(), 0) << "only the first time";
    Ask("/Quest/startQuestBattle", fight);
}

TEST_F(Finds, WhoeverHasWonAQuestTookAlongWhomItAsksFor) {
    constexpr int64_t HARD = 10000, REN = 1;
    const auto& characters = server.Table("m_character_int");
    const int64_t quest = QuestBook(server).Find(8).quest["mQuestId"].AsLong();
    for (const int64_t number : {quest, HARD + quest}) {
        Ask("/Quest/getClearCorps", R"({"questType": "1", "mQuestId": ")" + ToText(number) + "\"}");
        EXPECT_GT(reply["clearCorpsList"].Count(), 0U);
        for (auto& winner : reply["clearCorpsList"].Items())
            EXPECT_TRUE(std::ranges::any_of(winner["userCharaList"].Items(), [&](auto& card) {
                return characters.Find(card["mCharaId"].AsLong())["PERSON"] == REN;
            })) << number;
    }
}

TEST_F(Finds, EveryPieceOfEquipmentLiesInSomeChest) {
    constexpr int64_t EQUIP = 6, HARD = 10000;
    std::set<int64_t> found;
    for (const Json kinds = server.Sample("/rules/quests")["kinds"]; auto& kind : kinds.Items())
        for (auto& part : kind["parts"].Items())
            for (auto& folder : part["folders"].Items())
                for (auto& quest : folder["quests"].Items())
                    for (int64_t hard = 0; hard <= kind["hard"].AsLong(); ++hard) {
                        const int64_t id = quest["userQuestId"].AsLong() + hard * HARD;
                        Ask("/Quest/getQuestReward", R"({"userQuestId": ")" + ToText(id) + "\"}");
                        for (auto& find : reply["questRewardList"].Items())
                            if (find["kind"].AsLong() == EQUIP) found.insert(find["value"].AsLong());
                    }
    for (auto row : server.Table("m_equip_int")) EXPECT_TRUE(row["ID"] < 1 || found.contains(row["ID"])) << row["ID"];
}
}  // namespace

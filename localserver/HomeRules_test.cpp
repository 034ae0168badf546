#include "data/UrlDefine.h"
#include "localserver/GuildLeagueRules.h"
#include "localserver/GuildState.h"
#include "localserver/PresentRules.h"
#include "localserver/QuestBook.h"
#include "localserver/QuestRules.h"
#include "localserver/RulesTest.h"
#include "localserver/ShopRules.h"
#include "localserver/WarDay.h"

namespace {
struct Tutorials : RulesTest {};

// The guide shows something more on each day with a quest, until the player has seen it or found it himself.
TEST_F(Tutorials, OpenDayByDay) {
    const auto ask = [&](const std::string& path, const std::string& keys) {
        EXPECT_EQ(Ask(path, keys), 0) << path;
        return reply;
    };
    const auto afterQuest = [&](int64_t day) {
        server.Keep("bonusDays", day);
        ask("/Quest/endQuestBattle", "{}");
        std::string open;
        for (int64_t id = 1; id < 50; ++id)
            if (IsTutorialOpen(server, id)) open += std::to_string(id) + " ";
        for (int64_t id = 1; id < 50; ++id) CloseTutorial(server, id);
        return open;
    };
    EXPECT_EQ(afterQuest(0), "");
    server.Keep("quests", Json::Parse(R"({"24": {"clearCount": 2}})"));
    EXPECT_EQ(afterQuest(0), "") << "again";
    server.Keep("quests", Json::Parse(R"({"24": {"clearCount": 1}})"));
    EXPECT_EQ(afterQuest(0), "14 15 ");
    EXPECT_EQ(afterQuest(0), "") << "once";
    WaitForNight();
    WarDay::Announce(server, server.Now().AddSeconds(60));
    ask("/Dispute/getDisputeInfo", "{}");
    server.MoveClock(61);
    EXPECT_EQ(afterQuest(1), "") << "his guild fights";
    server.MoveClock(3600);
    ask("/Dispute/getDisputeInfo", "{}");
    EXPECT_EQ(afterQuest(1), "10 11 12 ");
    EXPECT_EQ(afterQuest(1), "");
    EXPECT_EQ(afterQuest(2), "7 8 ");
    ask("/Legion/joinLegion", R"({"legionId": "1"})");
    EXPECT_EQ(afterQuest(3), "") << "he is in a legion";
    const int64_t whistles = Belongings::Items(server, 248);
    for (bool open : {true, false}) {
        if (open) server.Keep("tutorialList", Json::Parse(R"([{"tutorialId": 7}])"));
        ask("/User/editTutorialData", R"({"tutorialId": "7"})");
        EXPECT_EQ(Belongings::Items(server, 248), whistles + 1) << "once";
    }
}

// Who loses a lesson's fight can begin it as often as he needs, also from a map that he has fetched before the lesson.
TEST_F(Tutorials, AskForFightsThatCostNothing) {
    for (const auto& [open, cost] :
         {std::pair{R"([{"tutorialId": 4}])", 0}, {R"([{"tutorialId": 14}])", 0}, {"[]", 10}}) {
        server.Keep("tutorialList", Json::Parse(open));
        const int64_t before = Belongings::Figure(server, "questPoint");
        EXPECT_EQ(Ask("/Quest/startQuestBattle", R"({"userQuestId": "2", "corpsNo": "0", "cost": "10"})"), 0);
        EXPECT_EQ(before - Belongings::Figure(server, "questPoint"), cost) << open;
    }
}

// Its fight may have been won without the game's hearing of it: the second one has a story and a lesson of its own.
TEST_F(Tutorials, BeginWithTheFirstFightUntilTheyAreOver) {
    QuestBook(server).Note(1, {{"clearCount", 1}});
    for (const auto& [open, fight] : {std::pair{R"([{"tutorialId": 1}])", 1}, {"[]", 2}}) {
        server.Keep("tutorialList", Json::Parse(open));
        ASSERT_EQ(Ask("/Home/getHomeList"), 0);
        EXPECT_EQ(reply["userQuestId"].AsLong(), fight);
    }
}

struct Home : RulesTest {};

// The game was closed in it, or never heard that it had begun. The title offers a lost one once more, too.
TEST_F(Home, GivesBackWhatAFightThatNobodyHasEndedCost) {
    enum { LOST, GIVEN_UP, RESUMED_AND_GIVEN_UP, CUT_OFF, OVERNIGHT };
    const int64_t most = Belongings::Figure(server, "questPointMax");
    for (auto [end, cost] :
         {std::pair{LOST, 0}, {GIVEN_UP, 10}, {RESUMED_AND_GIVEN_UP, 10}, {CUT_OFF, 0}, {OVERNIGHT, 0}}) {
        Belongings::Add(server, "questPoint", most - Belongings::Figure(server, "questPoint"));
        ASSERT_EQ(Ask("/Quest/startQuestBattle", R"({"userQuestId": "2", "corpsNo": "0", "cost": "10"})"), 0);
        if (end == LOST) Ask("/Quest/endQuestBattle", R"({"userQuestId": "2", "battleResult": "1"})");
        if (end == GIVEN_UP) Ask("/Home/getHomeList");
        if (end == OVERNIGHT) server.MoveClock(36000);  // then it has come back by itself
        if (end == RESUMED_AND_GIVEN_UP) {
            server.NewSession(server.UserId());
            Ask("/Common/getCommonList", R"({"eventCharaListFlg": "1"})");
            Ask("/Home/getHomeList");
        }
        for (int32_t day = 0; day < 2; ++day) {
            server.NewSession(server.UserId());
            ASSERT_EQ(Ask("/Home/getHomeList"), 0);
            EXPECT_EQ(most - Belongings::Figure(server, "questPoint"), cost) << end;
        }
    }
}

// The server hears of each defeat before he pays.
TEST_F(Home, GivesBackWhatItCostToGoOnWithAFightThatWasCutOff) {
    enum { CUT_OFF, RESUMED, WON };
    Belongings::AddStones(server, 100, true);
    Belongings::Add(server, "questPoint", 30);
    for (int32_t end : {CUT_OFF, RESUMED, WON}) {
        ASSERT_EQ(Ask("/Quest/startQuestBattle", R"({"userQuestId": "2", "corpsNo": "0", "cost": "10"})"), 0);
        for (int64_t left : {90, 80}) {
            ASSERT_EQ(Ask("/Quest/endQuestBattle", R"({"userQuestId": "2", "battleResult": "1"})"), 0);
            ASSERT_EQ(Ask("/Quest/continueQuest", R"({"continueKbn": "2"})"), 0);
            EXPECT_EQ(Belongings::Figure(server, "magicStoneCharge"), left);
        }
        Ask("/Common/getCommonList", R"({"eventCharaListFlg": "1"})");  // as after each pause
        if (end == WON) Ask("/Quest/endQuestBattle", R"({"userQuestId": "2", "battleResult": "0"})");
        server.NewSession(server.UserId());
        if (end == RESUMED) Ask("/Common/getCommonList", R"({"eventCharaListFlg": "1"})");
        ASSERT_EQ(Ask("/Home/getHomeList"), 0);
        EXPECT_EQ(Belongings::Figure(server, "magicStoneCharge"), end == WON ? 80 : 100) << end;
    }
}

// Of an item, as the last reply told the game.
int64_t Told(const Json& reply, int64_t itemId) {
    for (auto& item : reply["userItemList"].Items())
        if (item["itemId"].AsLong() == itemId) return item["count"].AsLong();
    return 0;
}

TEST_F(Home, ExchangesTheScrollsOfEarlierVersions) {
    constexpr int64_t SCROLL = 14, BOOK = 271;
    const int64_t before = Belongings::Items(server, BOOK);
    Belongings::AddItems(server, SCROLL, 3);
    ASSERT_EQ(Ask("/Home/getHomeList"), 0);
    EXPECT_EQ(Belongings::Items(server, SCROLL), 0);
    EXPECT_EQ(Belongings::Items(server, BOOK), before + 3);
    EXPECT_EQ(Told(reply, BOOK), before + 3) << "the game has to know";
}

TEST_F(Home, GivesBackTheTicketOfABattingGameThatWasCutOff) {
    constexpr int64_t TICKET = 242;
    ASSERT_EQ(Ask("/Home/getHomeList"), 0);  // the events begin
    server.Keep("batting", Json::Parse(R"({"101": {"played": 1}})"));
    Belongings::AddItems(server, TICKET, 2);
    for (bool cutOff : {true, false}) {
        const int64_t before = Belongings::Items(server, TICKET);
        ASSERT_EQ(Ask("/Batting/startBatting", R"({"battingId": "101"})"), 0);
        EXPECT_EQ(Belongings::Items(server, TICKET), before - 1);
        if (cutOff) server.NewSession(server.UserId());
        ASSERT_EQ(Ask("/Home/getHomeList"), 0);
        EXPECT_EQ(Told(reply, TICKET), before - !cutOff) << "the game has to know";
        ASSERT_EQ(Ask("/Batting/getBattingInfo"), 0);
        EXPECT_EQ(Belongings::Items(server, TICKET), before - !cutOff);
    }
    ASSERT_EQ(Ask("/Batting/startBatting", R"({"battingId": "101"})"), 0);
    server.MoveClock(15 * 86400);
    server.NewSession(server.UserId());
    ASSERT_EQ(Ask("/Home/getHomeList"), 0);
    EXPECT_EQ(Belongings::Items(server, TICKET), 1) << "the next events have begun meanwhile";
}

// A mission's reward stays until there is room for it.
TEST_F(Home, KeepsWhatThePlayerCannotHold) {
    constexpr int64_t TEA = 11, MOST = 9999, IS_FULL = 3;
    constexpr const char *CLAIM = "/Achieve/getAchieveReward",
                         *PRESENTS = R"({"achieveKbn": "1", "achieveId": ["103"]})";
    server.Keep("deeds", Json::Parse(R"({"present": 5})"));
    const int64_t more = MOST - Belongings::Items(server, TEA);
    Belongings::AddItems(server, TEA, more);
    EXPECT_EQ(Ask(CLAIM, PRESENTS), 0);
    EXPECT_EQ(reply["notGetAchieveList"][0]["notGetType"].AsLong(), IS_FULL);
    EXPECT_EQ(reply["rewardList"].Count(), 0u);
    Belongings::AddItems(server, TEA, -more);
    EXPECT_EQ(Ask(CLAIM, PRESENTS), 0);
    EXPECT_EQ(reply["rewardList"].Count(), 1u);
}

TEST_F(Home, TellsTheListsThatItIsAskedFor) {
    constexpr std::pair<const char*, const char*> LISTS[] = {{"userCharacterListFlg", "userCharaList"},
                                                             {"userItemListFlg", "userItemList"},
                                                             {"corpsDataListFlg", "corpsDataList"},
                                                             {"gvgCorpsListFlg", "gvgCorpsList"},
                                                             {"systemParamFlg", "systemParam"},
                                                             {"profileListFlg", "profileList"},
                                                             {"tutorialListFlg", "tutorialList"},
                                                             {"userBondListFlg", "userBondList"},
                                                             {"dispatchListFlg", "dispatchList"},
                                                             {"raidCorpsListFlg", "raidCorpsList"},
                                                             {"userEquipListFlg", "userEquipList"},
                                                             {"urlListFlg", "urlList"},
                                                             {"pvpCorpsListFlg", "pvpCorpsList"},
                                                             {"towerCorpsListFlg", "towerCorpsList"},
                                                             {"stampListFlg", "stampList"}};
    for (auto& [asked, wanted] : LISTS) {
        Json keys = Json::MakeObject();
        for (auto& [flag, list] : LISTS) keys.Set(flag, flag == std::string_view(asked) ? "1" : "0");
        ASSERT_EQ(Ask("/Home/getHomeList", keys.ToText()), 0);
        for (auto& [flag, list] : LISTS) EXPECT_EQ(bool(reply[list]), flag == std::string_view(asked)) << list;
    }
}

// A banner goes when nothing is left behind it.
TEST_F(Home, LeadsToWarsAndBoardUntilTheyAreDone) {
    constexpr int64_t TO_WARS = 31, TO_BOARD = 69;
    const auto shown = [&] {
        EXPECT_EQ(Ask("/Home/getHomeList"), 0);
        const auto has = [&](const char* list, const char* key, int64_t value) {
            return std::ranges::any_of(reply[list].Items(), [&](auto& one) { return one[key].AsLong() == value; });
        };
        return std::pair(has("tutorialList", "tutorialId", TO_WARS), has("bannerList", "tranType", TO_BOARD));
    };
    EXPECT_EQ(shown(), std::pair(false, true));
    ASSERT_EQ(Ask("/Achieve/getAchieveCompleteList", R"({"completeKind": "1"})"), 0);
    for (auto& task : reply["achieveCompleteList"].Items())
        EXPECT_EQ(task["rewardFlg"].AsLong(), 0) << task["achieveContent"].AsText() << ": he has done nothing yet";
    QuestBook(server).Note(24, {{"clearCount", 1}});
    for (int64_t war : {701, 702, 703, 704, 705}) {
        EXPECT_EQ(shown(), std::pair(true, true)) << war;
        QuestBook(server).Note(war, {{"clearCount", 1}});
    }
    server.Keep("deeds", Json::Parse(R"({"quest": 10, "item": 1, "wear": 1, "strengthen": 3, "corps": 1})"));
    server.Keep("bonusDays", 3);
    EXPECT_EQ(shown(), std::pair(false, true)) << "the last gifts are waiting there";
    ASSERT_EQ(Ask("/Achieve/getAchieveCompleteList", R"({"completeKind": "1"})"), 0);
    EXPECT_EQ(shown(), std::pair(false, false));
}

// What the player gets elsewhere is told although the game does not ask for it.
TEST_F(Home, TellsOfBondsThatCameWithACode) {
    constexpr int64_t PERSON = 3;
    const std::string nothing = R"({"userBondListFlg": "0", "systemParamFlg": "0"})";
    ASSERT_EQ(Ask("/SpecialFavor/registSerialCode", R"({"serialCode": "DENJU"})"), 0);
    ASSERT_EQ(Ask("/Home/getHomeList", nothing), 0);
    EXPECT_TRUE(std::ranges::any_of(reply["userBondList"].Items(), [](auto& bond) {
        return bond["charaGroupNo"].AsLong() == PERSON && bond["level"].AsLong() == 3;
    }));
    ShopPass::Extend(server);
    ASSERT_EQ(Ask("/Home/getHomeList", nothing), 0);
    EXPECT_FALSE(reply["userBondList"]) << "told once";
    EXPECT_GT(reply["couponList"][0]["couponId"].AsLong(), 0) << "the pass's window would be empty";
}

TEST_F(Home, BringsThePassesStonesAlsoForDaysAway) {
    constexpr int64_t DAILY = 100;
    ShopPass::Extend(server);  // brings the first day's
    for (auto [later, days] : {std::pair{0, 0}, {1, 1}, {9, 9}, {0, 0}, {50, 19}, {0, 0}}) {
        server.MoveClock(later * 86400);
        const int64_t had = Belongings::Figure(server, "magicStone");
        ASSERT_EQ(Ask("/Home/getHomeList"), 0);
        EXPECT_EQ(Belongings::Figure(server, "magicStone") - had, days * DAILY) << later << " days later";
        const Json pass = reply["couponList"][0];
        EXPECT_EQ(pass["rewardFlg"].AsLong(), days > 0);
        if (days > 0) {
            EXPECT_EQ(pass["couponRewardList"][0]["count"].AsLong(), days * DAILY);
        }
    }
    // His game was left open in the shop, where he buys the next ones.
    for (int64_t days : {1, 30}) {
        server.MoveClock(40 * 86400);
        const int64_t had = Belongings::Figure(server, "magicStone");
        ShopPass::Extend(server);
        EXPECT_EQ(Belongings::Figure(server, "magicStone") - had, days * DAILY);
    }
}

// A link's address comes in base64.
TEST_F(Home, GivesWhatALinkPromisesOnce) {
    const std::string link = R"({"uri": "cWVsZC5hdG9tOi8vZ2lmdC9UT01PU0hJQkk="})";  // qeld.atom://gift/TOMOSHIBI
    const int64_t waiting = PresentBox::Waiting(server);
    EXPECT_EQ(Ask("/SpecialFavor/getSerialReward", link), 0);
    EXPECT_EQ(PresentBox::Waiting(server), waiting + 1);
    EXPECT_EQ(Ask("/SpecialFavor/getSerialReward", link), -22502);
    EXPECT_EQ(Ask("/SpecialFavor/getSerialReward", R"({"uri": "cWVsZC5hdG9tOi8vZ2lmdC8="})"), -21701)
        << "qeld.atom://gift/";
}

TEST_F(Home, KnowsTheDeckThatWasSentOutLast) {
    ASSERT_EQ(Ask("/Quest/startQuestBattle", R"({"userQuestId": "3", "corpsNo": "1"})"), 0);
    ASSERT_EQ(Ask("/Home/getHomeList"), 0);
    EXPECT_EQ(reply["corpsDataList"][0]["activeNo"].AsLong(), 1);
    EXPECT_GT(reply["corpsDataList"][0]["corpsList"].Count(), 1u);
}

TEST_F(Home, HasEachWebPage) {
    ASSERT_EQ(Ask("/Home/getHomeList"), 0);
    EXPECT_EQ(reply["urlList"].Count(), size_t(UrlDefine::eUrlType::NUM));
    for (auto& page : reply["urlList"].Items()) {
        const std::string url = page["androidUrl"].AsText(), name = url.substr(url.rfind('/'));
        EXPECT_TRUE(std::filesystem::exists(Content() + "/server/pages" + name.substr(0, name.find('#')) + ".html"))
            << url;
    }
}

TEST_F(Home, GivesEachDaysPresentOnce) {
    const auto gifts = [&] {  // also of who never left the game overnight
        EXPECT_EQ(Ask("/Home/getHomeList", R"({"userCharacterListFlg": "0"})"), 0);
        return reply["loginBonusList"];
    };
    server.Keep("bonusDay", server.Now().Date().ToText());
    EXPECT_EQ(gifts().Count(), 0u) << "on the first day";
    for (int64_t day : {1, 2, 3, 4, 5, 6, 7, 1}) {
        server.Keep("bonusDay", "yesterday");
        ASSERT_EQ(Ask("/Home/getHomeList", R"({"pvpResultDisplayFlg": "0"})"), 0);
        EXPECT_EQ(reply["loginBonusList"].Count(), 0u) << "after a fight nobody would see them";
        const Json given = gifts();
        EXPECT_EQ(given[0]["days"].AsLong(), day);
        EXPECT_EQ(given[0]["loginBonusRewardList"][1]["rewardFlg"].AsLong(), day >= 2);
        EXPECT_EQ(gifts().Count(), 0u);
    }
}

TEST_F(Home, WelcomesWhoWasAwayForTwoWeeks) {
    const auto day = [&](double later) {  // of these gifts
        constexpr int64_t COME_BACK = 3;
        server.MoveClock(later * 86400);
        EXPECT_EQ(Ask("/Home/getHomeList", R"({"userCharacterListFlg": "1"})"), 0);
        const auto& lists = reply["loginBonusList"].Items();
        const auto own = std::ranges::find(lists, COME_BACK, [](auto& list) { return list["type"].AsLong(); });
        return own == lists.end() ? 0 : (*own)["days"].AsLong();
    };
    EXPECT_EQ(day(0), 0);
    EXPECT_EQ(day(13), 0);
    EXPECT_EQ(day(14), 1);
    for (int64_t next = 2; next <= 7; ++next) EXPECT_EQ(day(1), next);
    EXPECT_EQ(day(1), 0);
}

// Beginners see their gifts through once; members get theirs as long as the pass runs.
TEST_F(Home, GivesMoreToBeginnersAndMembers) {
    enum { ALL = 1, BEGINNER, MEMBER = 4 };
    constexpr int64_t PASS = 324;
    const auto gifts = [&] {
        server.Keep("bonusDay", "yesterday");
        EXPECT_EQ(Ask("/Home/getHomeList", R"({"userCharacterListFlg": "1"})"), 0);
        std::map<int64_t, int64_t> days;
        for (auto& list : reply["loginBonusList"].Items()) days[list["type"].AsLong()] = list["days"].AsLong();
        return days;
    };
    using Days = std::map<int64_t, int64_t>;
    for (int64_t day = 1; day <= 7; ++day) EXPECT_EQ(gifts(), (Days{{ALL, day}, {BEGINNER, day}}));
    EXPECT_EQ(gifts(), (Days{{ALL, 1}}));
    Belongings::AddItems(server, PASS, 1);
    ASSERT_EQ(Ask("/Vip/useVipPass", R"({"itemId": "324"})"), 0);
    EXPECT_EQ(gifts(), (Days{{ALL, 2}, {MEMBER, 1}}));
    server.MoveClock(40 * 86400);
    EXPECT_EQ(gifts(), (Days{{ALL, 3}}));
}

// The first chapter's end opens the arena, and is the moment to ask whether he likes the game.
TEST_F(Home, OpensTheArenaAfterTheFirstChapter) {
    constexpr const char* LAST = R"({"userQuestId": "12", "battleResult": "0"})";
    const auto decks = [&] {
        EXPECT_EQ(Ask("/Home/getHomeList"), 0);
        return reply["pvpCorpsList"].Count();
    };
    EXPECT_GT(decks(), 0u) << "whoever has played before it was locked goes on";
    ASSERT_EQ(Ask("/Login/registUserNameSp", R"({"uuid": "a", "userName": "b"})"), 0);
    const auto winUpTo = [&](int64_t quest) {
        Json quests = Json::MakeObject();
        for (int64_t id = 1; id < quest; ++id) quests.Set(std::to_string(id), Json::Parse(R"({"clearCount": 1})"));
        server.Keep("quests", std::move(quests));
    };
    winUpTo(12);
    EXPECT_EQ(decks(), 0u);
    EXPECT_TRUE(IsTutorialOpen(server, ARENA_OPENS));
    ASSERT_EQ(Ask("/Quest/endQuestBattle", LAST), 0);
    EXPECT_EQ(reply["reviewRequestFlg"].AsLong(), 1);
    EXPECT_GT(decks(), 0u);
    EXPECT_FALSE(IsTutorialOpen(server, ARENA_OPENS));
    winUpTo(26);
    ASSERT_EQ(Ask("/Quest/endQuestBattle", R"({"userQuestId": "26", "battleResult": "0"})"), 0);
    EXPECT_EQ(reply["reviewRequestFlg"].AsLong(), 0) << "once";
}

TEST_F(Home, SellsACompanionOnce) {
    constexpr int64_t MEDAL = 24, PRICE = 150, YUKI = 21;
    constexpr const char* BUY = R"({"shopKind": "3", "shopLineupId": "319", "buyNum": "1"})";
    const auto offer = [&] {
        EXPECT_EQ(Ask("/Shop/getShopLineupList", R"({"shopKind": "3"})"), 0);
        for (auto& entry : reply["shopList"].Items())
            if (entry["shopLineupId"].AsLong() == 319) return entry;
        return Json();
    };
    EXPECT_EQ(offer()["possessionFlg"].AsLong(), 0);
    Belongings::AddItems(server, MEDAL, 2 * PRICE);
    ASSERT_EQ(Ask("/Shop/buyShopLineup", BUY), 0);
    EXPECT_EQ(reply["rewardList"][0]["rewardNewFlg"].AsLong(), 1);
    EXPECT_EQ(reply["userCharaList"].Items().back()["mCharaId"].AsLong(), YUKI);
    EXPECT_EQ(offer()["possessionFlg"].AsLong(), 1);
    EXPECT_EQ(Ask("/Shop/buyShopLineup", BUY), -21004);
}

TEST_F(Home, SellsSomeStonesToMembersOnly) {
    constexpr const char* OFFER = R"({"shopLineupId": "909"})";
    EXPECT_EQ(Ask("/Shop/spPaymentCheck", OFFER), -21605);
    Belongings::AddItems(server, 324, 1);
    ASSERT_EQ(Ask("/Vip/useVipPass", R"({"itemId": "324"})"), 0);
    EXPECT_NE(Ask("/Shop/spPaymentCheck", OFFER), -21605);
}

// A mark stands as long as something waits.
TEST_F(Home, MarksWhatWaits) {
    const auto home = [&]() -> const Json& {
        EXPECT_EQ(Ask("/Home/getHomeList"), 0);
        return reply;
    };
    EXPECT_EQ(home()["gachaChanceFlg"].AsLong(), 1);
    for (int32_t draw = 0; draw < 3; ++draw)
        ASSERT_EQ(Ask("/Gacha/gacha", draw == 0 ? R"({"gachaId": "1", "execCount": "1", "cost": "0"})"
                                                : R"({"gachaId": "1", "execCount": "1", "cost": "15"})"),
                  0);
    EXPECT_EQ(home()["gachaChanceFlg"].AsLong(), 0) << "the day's lucky draws are used up";

    const auto rewards = [&] { return home()["achieveCompleteCountList"][0]["rewardCount"].AsLong(); };
    const auto tasks = R"({"completeKind": "2"})";
    ASSERT_EQ(Ask("/Achieve/getAchieveCompleteList", tasks), 0);
    EXPECT_EQ(rewards(), 0);
    ASSERT_EQ(Ask("/Corps/editCorps", R"({"activeNo": "0", "corpsNo": ["0"], "ucharaId1": ["1"]})"), 0);
    EXPECT_EQ(rewards(), 1);
    ASSERT_EQ(Ask("/Achieve/getAchieveCompleteList", tasks), 0);
    EXPECT_EQ(rewards(), 0) << "he has seen it";

    const auto calls = [&] {
        EXPECT_EQ(Ask("/Msg/getUnreadCount"), 0);
        return reply["raidRescueFlg"].AsLong();
    };
    EXPECT_EQ(calls(), 1);
    ASSERT_EQ(Ask("/Msg/getMsgList", R"({"msgType": "4", "page": "0"})"), 0);
    EXPECT_GT(reply["noticeRaidList"].Count(), 0u);
    EXPECT_EQ(calls(), 0);
}

// Whoever is liked enough goes out with the player, and that is told once.
TEST_F(Home, HostessesGoOut) {
    const auto talk = [&] {
        EXPECT_EQ(Ask("/ZoveradClub/hostessTalkSelect", R"({"hostessId": "1", "addIntimacy": "100", "talkNo": ["1"]})"),
                  0);
        return reply["subQuestIdList"][0]["subQuestId"].AsLong();
    };
    EXPECT_EQ(talk(), 0);
    const int64_t outing = talk();
    EXPECT_EQ(talk(), 0);
    EXPECT_EQ(QuestBook(server).Find(outing).folder["mFolderId"].AsLong(), outing);
    ASSERT_EQ(Ask("/Quest/getQuestFolderList", R"({"questType": "4"})"), 0);
    int64_t open = 0;
    for (auto& part : reply["uQstDffList"][0]["uQstPrtList"].Items())
        for (auto& folder : part["uQstFldList"].Items())
            if (part["mPartId"].AsLong() == 23) open += folder["unlockFlg"].AsLong() > 0;
    EXPECT_EQ(open, 1);
}

// Its finals are announced. What it has brought his guild is paid and told, also when he has left it since.
TEST_F(Home, PaysForTheLeague) {
    const auto isTold = [&](double days) {
        server.MoveClock(days * 86400);
        EXPECT_EQ(Ask("/Home/getHomeList", R"({"userCharacterListFlg": "1"})"), 0);
        EXPECT_FALSE(server.State()[GuildLeagues::NEWS]) << "it has been paid, and he does not know for what";
        return reply["unityNoticeFlg"].AsLong() == 1;
    };
    (void)GuildState::Own(server);
    server.Keep("bonusDay", server.Now().Date().ToText());  // he has come today
    EXPECT_FALSE(isTold(0));
    server.MoveClock((server.Now().Date().AddDays(1).AddHours(9) - server.Now()).TotalSeconds());
    for (double days : {0, 1}) EXPECT_FALSE(isTold(days));
    EXPECT_TRUE(isTold(1)) << "of the one before he came";
    EXPECT_FALSE(isTold(26)) << "the next finals are only played";
    EXPECT_EQ(reply["gvgTournamentNoticeFlg"].AsLong(), 1);
    EXPECT_TRUE(reply["gvgStartDt"].AsText().ends_with(":20:00")) << "when all guilds fight";

    server.MoveClock((GuildLeagues::LeagueEnd(server, server.Now()) - server.Now()).TotalSeconds() - 60);
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    const Json guild = reply;
    EXPECT_GT(guild["gvgWinMarkTotal"].AsLong(), 0);
    server.MoveClock(30 * 60);
    ASSERT_EQ(Ask("/Guild/walkout"), 0);
    ASSERT_TRUE(isTold(0));
    EXPECT_EQ(reply["unityGuildName"].AsText(), guild["guildName"].AsText());
    EXPECT_EQ(reply["unityPointRank"].AsLong(), guild["pointRank"].AsLong());
    EXPECT_EQ(reply["gvgWinMarkTotal"].AsLong(), guild["gvgWinMarkTotal"].AsLong());
    Json told = reply["unityRewardList"];
    told.Add(Json::Parse("{\"kind\": 3, \"count\": " + reply["unityRewardMagicStone"].ToText() + "}"));
    ASSERT_EQ(Ask("/Home/getPresentList", R"({"boxKind": "1"})"), 0);
    for (auto& reward : told.Items())
        EXPECT_TRUE(std::ranges::any_of(reply["presentList"].Items(), [&](auto& present) {
            return present["kind"].AsLong() == reward["kind"].AsLong() &&
                   present["count"].AsLong() == reward["count"].AsLong();
        }));
    EXPECT_FALSE(isTold(1)) << "once";
}
}  // namespace

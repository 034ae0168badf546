#include <gtest/gtest.h>

#include <map>
#include <set>

#include "localserver/AchieveRules.h"
#include "localserver/GuildLeagueRules.h"
#include "localserver/GuildState.h"
#include "localserver/RulesTest.h"
#include "localserver/WarDay.h"

using namespace GuildState;
using namespace GuildLeagues;

namespace {
struct Guilds : RulesTest {
    void SetUp() override { ChangeOwn(server, {{"post", BOSS}}); }
    int64_t With(int64_t post) {
        for (auto& member : Members(server, OwnGuild(server)))
            if (member["post"].AsLong() == post) return member["userId"].AsLong();
        return 0;
    }
    // Until that hour of their first day, unless they have only begun later.
    void WaitForFinals(double hour) {
        server.MoveClock(std::max((LastFinals(server).AddHours(hour) - server.Now()).TotalSeconds(), 0.0));
    }
    int64_t TakeIn() {
        EXPECT_EQ(Ask("/Guild/getGuildAcceptList"), 0);
        const int64_t comes = reply["guildAcceptList"][0]["entryList"]["applyId"].AsLong();
        EXPECT_EQ(Ask("/Guild/acceptGuild", "{\"applyId\": " + Text(comes) + ", \"acceptStatus\": \"2\"}"), 0);
        return comes;
    }
    // One that counts, whoever comes.
    void AnnounceBattle() { WarDay::Announce(server, server.Now().AddSeconds(60)); }
    static std::string Text(int64_t number) { return "\"" + std::to_string(number) + "\""; }
};

TEST_F(Guilds, OnlyThoseAboveMayChangeAnything) {
    const int64_t deputy = With(DEPUTY), comrade = With(COMRADE);
    const std::string both = "{\"userId\": [" + Text(deputy) + "," + Text(comrade) + "], \"postType\": [\"4\",\"3\"]}";
    EXPECT_EQ(Ask("/Guild/setPostType", both), 0);
    EXPECT_EQ(People::Find(server, comrade)["post"].AsLong(), DEPUTY);
    EXPECT_EQ(Ask("/Guild/expulsion", "{\"expulsionUserId\": " + Text(deputy) + "}"), 0);
    EXPECT_EQ(Ask("/Guild/expulsion", "{\"expulsionUserId\": " + Text(deputy) + "}"), eRefusal::POST_CHANGED)
        << "he is gone";
    ChangeOwn(server, {{"post", DEPUTY}});
    EXPECT_EQ(Ask("/Guild/setPostType", both), eRefusal::POST_CHANGED);
    EXPECT_EQ(Ask("/Guild/setBossComment", R"({"comment": "x"})"), eRefusal::POST_CHANGED);
    for (auto* applications : {"/Guild/getGuildAcceptList", "/Guild/acceptGuild", "/Guild/applyGuildReject"})
        EXPECT_EQ(Ask(applications, "{}"), eRefusal::POST_CHANGED) << applications;
}

TEST_F(Guilds, WhatWasInvestedAndSaidIsThereAtTheNextVisit) {
    Belongings::AddItems(server, 205, 30);
    ASSERT_EQ(Ask("/Guild/setRankUp", R"({"point": "30"})"), 0);
    const int64_t invested = reply["poolPoint"].AsLong();
    ASSERT_EQ(Ask("/Guild/setBossComment", R"({"comment": "今夜も行こう"})"), 0);
    ASSERT_EQ(Ask("/Guild/getGuildInfo", "{}"), 0);
    EXPECT_EQ(reply["poolPoint"].AsLong(), invested);
    EXPECT_EQ(reply["supportPt"].AsLong(), 30);
    EXPECT_EQ(reply["bossComment"].AsText(), "今夜も行こう");
}

TEST_F(Guilds, CheersThatAnEarlierServerHasKeptStay) {
    WaitForNight();
    const auto all = std::ssize(Members(server, OwnGuild(server)));  // his own among them
    ChangeOwn(server, {{"cheers", all}, {"cheersFor", 1}});
    for (int32_t hours : {0, 6}) {
        server.MoveClock(hours * 3600);
        ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
        EXPECT_EQ(reply["gvgSupportPoint"].AsLong(), all) << hours;
    }
}

TEST_F(Guilds, ThePlayersProfileFollowsHim) {
    const auto ask = [&] { return Ask("/User/getUserData", "{\"targetUserId\": " + Text(server.UserId()) + "}"); };
    const int64_t experience = Belongings::Figure(server, "playerExpPoint");
    Belongings::Add(server, "playerExpPoint", 7);
    EXPECT_EQ(ask(), 0);
    EXPECT_EQ(reply["playerExpPoint"].AsLong(), experience + 7);
    EXPECT_EQ(reply["guilPostType"].AsLong(), BOSS);
    EXPECT_GT(reply["beginnerDate"].AsText(), server.Now().ToText());
    EXPECT_EQ(reply["memberNum"].AsLong(), std::ssize(Members(server, OwnGuild(server))));
    ChangeOwn(server, {{"guildId", 0}});
    server.MoveClock(86400 * 15);
    EXPECT_EQ(ask(), 0);
    EXPECT_LT(reply["beginnerDate"].AsText(), server.Now().ToText()) << "he has been here for two weeks";
    EXPECT_EQ(reply["guildId"].AsLong(), 0);
    EXPECT_EQ(reply["guildName"].AsText(), "");
}

TEST_F(Guilds, OffersAreLimited) {
    ASSERT_EQ(Ask("/Guild/searchRandomSolo", "{}"), 0);
    std::string ids;
    for (auto& one : reply["soloList"].Items())
        ids += (ids.empty() ? "" : ",") + Text(one["userList"]["userId"].AsLong());
    ASSERT_GT(reply["soloList"].Count(), 20u);
    const int64_t last = reply["soloList"][reply["soloList"].Count() - 1]["userList"]["userId"].AsLong();
    EXPECT_EQ(Ask("/Guild/applyScoutRandomSolo", "{}"), 0);
    EXPECT_EQ(reply["scoutEntryList"].Count(), 5u);
    const Json sent = reply["scoutEntryList"];
    for (auto& one : sent.Items())
        EXPECT_EQ(Ask("/Guild/applyScoutCancel", "{\"applyId\": " + Text(one["userId"].AsLong()) + "}"), 0);
    EXPECT_EQ(Ask("/Guild/applyScoutMulti", "{\"userIdList\": [" + ids + "]}"), 0);
    EXPECT_EQ(reply["applyScoutList"].Count(), 20u);
    EXPECT_EQ(Ask("/Guild/applyScoutRandomSolo", "{}"), -20908);
    EXPECT_EQ(Ask("/Guild/applyScout", "{\"userId\": " + Text(last) + "}"), eRefusal::OFFERS_FULL);
    EXPECT_EQ(Ask("/Guild/applyScoutCancel", "{\"applyId\": " + Text(last) + "}"), eRefusal::REQUEST_GONE);

    server.Keep("scouted", {});
    for (auto& one : sent.Items())
        People::Change(server, one["userId"].AsLong(), {{"guildId", OwnGuild(server)}, {"post", COMRADE}});
    ASSERT_TRUE(IsFull(server, OwnGuild(server)));
    for (auto& [url, whom] : {std::pair{"", "\"userId\": " + Text(last)}, {"Multi", "\"userIdList\": [" + ids + "]"}})
        EXPECT_EQ(Ask(std::string("/Guild/applyScout") + url, "{" + whom + "}"), eRefusal::GUILD_FULL) << url;
}

TEST_F(Guilds, WhoIsAloneFoundsAGuildWithOthersTheNextMorning) {
    server.NewSession(7);
    WaitForNight();
    ASSERT_EQ(Ask("/Guild/getGuildInfo", "{}"), 0);
    ASSERT_EQ(Ask("/Dispute/setSupport", "{}"), 0);
    ASSERT_EQ(Ask("/Guild/walkout", "{}"), 0);
    EXPECT_EQ(Ask("/Guild/searchGuild", "{}"), 0);
    EXPECT_GT(reply["guildSearchList"].Count(), 0u) << "his old one too, with what he changed there";
    ASSERT_EQ(Ask("/Guild/applyAggregation", "{}"), 0);
    ASSERT_EQ(Ask("/Guild/getGuildInfo", "{}"), 0);
    EXPECT_EQ(reply["applyAggregationFlg"].AsLong(), 1);
    EXPECT_EQ(reply["memberList"].Count(), 1u);
    ASSERT_EQ(Ask("/User/getUserData", "{\"targetUserId\": " + People::All(server)[0]["userId"].ToText() + "}"), 0);
    EXPECT_EQ(reply["applyAggregationFlg"].AsLong(), 1) << "who invites from a profile is told that this ends it";
    server.MoveClock(86400);
    ASSERT_EQ(Ask("/Guild/getGuildInfo", "{\"guildId\": " + Text(OwnGuild(server)) + "}"), 0);
    EXPECT_EQ(reply["guildFormationFlg"].AsLong(), 0) << "who opens its chart from a profile is not told";
    ASSERT_EQ(Ask("/Guild/getGuildInfo", "{}"), 0);
    EXPECT_EQ(reply["guildFormationFlg"].AsLong(), 1);
    EXPECT_EQ(reply["memberList"].Count(), 8u);
    EXPECT_EQ(reply["mvpUserList"].Count(), 0u) << "they have not fought there yet";
    for (auto& present : server.State()["presents"].Items())
        EXPECT_NE(present["messageId"].AsText(), "1007") << "he has not fought";
    EXPECT_EQ(reply["aggregationDt"].AsText(), server.Now().ToText()) << "its sign says that it is new";
    ASSERT_EQ(Ask("/Guild/getGuildInfo", "{}"), 0);
    EXPECT_EQ(reply["guildFormationFlg"].AsLong(), 0);
    server.MoveClock(3600);  // when it fights nobody leaves
    ASSERT_EQ(Ask("/Guild/walkout", "{}"), 0);
    EXPECT_EQ(Members(server, OwnGuild(server)).size(), 1u) << "the others keep theirs";
    // It is still there for everybody, him too.
    ASSERT_EQ(Ask("/Guild/searchGuild", R"({"guildName": "の連合"})"), 0);
    ASSERT_EQ(reply["guildSearchList"].Count(), 1u);
    const Json old = reply["guildSearchList"][0]["guildStandardInfo"]["guildId"];
    EXPECT_NE(Guild(server, old.AsLong())["guildName"].AsText(), Guild(server, OwnGuild(server))["guildName"].AsText());
    ASSERT_EQ(Ask("/Guild/applyGuild", "{\"guildId\": " + old.ToText() + "}"), 0);
    server.MoveClock(3600);
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    EXPECT_EQ(reply["guildId"].AsLong(), old.AsLong());
    EXPECT_EQ(reply["memberList"].Count(), 8u);
}

TEST_F(Guilds, AFoundedOneIsRememberedLikeAnyOther) {
    WaitForNight();
    ASSERT_EQ(Ask("/Guild/walkout"), 0);
    ASSERT_EQ(Ask("/Guild/applyAggregation"), 0);
    server.MoveClock(86400);
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    EXPECT_EQ(reply["recordList2"].Count(), 0u);
    server.MoveClock(86400 * 32);
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    ASSERT_GT(reply["recordList2"].Count(), 0u);
    EXPECT_GT(reply["recordList2"][0]["allyPoint"].AsLong(), 0);
    EXPECT_LE(reply["recordList2"].Count(), 2u) << "not of months before it began";
}

TEST_F(Guilds, OneThatHasTakenOthersInFightsAlsoWhileItsLeaderIsAway) {
    WaitForNight();
    ASSERT_EQ(Ask("/Guild/walkout"), 0);
    const int64_t first = TakeIn();
    constexpr int32_t DAYS = 10;
    server.MoveClock(86400 * DAYS);
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    const auto battles = [&] {
        return WarDay::Battles(server, OwnGuild(server), server.Now().AddDays(-DAYS), server.Now()).size();
    };
    EXPECT_EQ(battles(), 2u * DAYS);
    TakeIn();
    ASSERT_EQ(Ask("/Guild/expulsion", "{\"expulsionUserId\": " + Text(first) + "}"), 0);
    EXPECT_EQ(battles(), 2u * DAYS) << "they stay when the first one goes";
    ChangeGuild(server, OwnGuild(server), {{"aggregationDt", {}}});
    EXPECT_EQ(battles(), 2u * DAYS) << "also when an earlier server let them in";
}

TEST_F(Guilds, WhoHasFoundMembersSinceOnlyGoesToTheOneThatHeAsksNow) {
    WaitForNight();
    std::vector<int64_t> others;
    for (auto& guild : People::Guilds(server))
        if (guild["requestStatus"].AsLong() == 1) others.push_back(guild["guildId"].AsLong());
    const auto ask = [&](int64_t guild) {
        EXPECT_EQ(Ask("/Guild/applyGuild", "{\"guildId\": " + Text(guild) + "}"), 0);
    };
    const auto isInAnHourLater = [&] {
        server.MoveClock(3700);
        EXPECT_EQ(Ask("/Guild/getGuildInfo"), 0);
        return OwnGuild(server);
    };
    ASSERT_EQ(Ask("/Guild/walkout"), 0);
    const int64_t own = isInAnHourLater();
    ask(others[0]);
    TakeIn();
    EXPECT_EQ(isInAnHourLater(), own) << "he leads somebody now";
    ChangeOwn(server, {{"post", UNDER_BOSS}});
    EXPECT_EQ(isInAnHourLater(), own) << "nor does he go when another one leads";
    ASSERT_EQ(Ask("/Guild/walkout"), 0);
    ask(others[0]);
    TakeIn();
    ask(others[1]);
    EXPECT_EQ(isInAnHourLater(), others[1]) << "the game has asked him";
}

// The others wait elsewhere.
TEST_F(Guilds, TheMissionsButtonMarksWhatItsTabHas) {
    for (int64_t waiting : {0, 1}) {
        Achievements::Count(server, "guildBattle");
        ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
        EXPECT_EQ(reply["achieveRewardCount"].AsLong(), waiting);
    }
}

// Or he would come once more later, as a comrade without the post that he was given.
TEST_F(Guilds, WhoAskedAndWasTakenInIsInvitedNoLonger) {
    ASSERT_EQ(Ask("/Guild/getGuildAcceptList"), 0);
    const int64_t comes = reply["guildAcceptList"][0]["entryList"]["applyId"].AsLong();
    ASSERT_EQ(Ask("/Guild/applyScout", "{\"userId\": " + Text(comes) + "}"), 0);
    ASSERT_EQ(TakeIn(), comes);
    ASSERT_EQ(Ask("/Guild/getScoutEntryList"), 0);
    EXPECT_EQ(reply["scoutEntryList"].Count(), 0u);
}

TEST_F(Guilds, NothingOfTheOldOneComesAlongIntoAnother) {
    WaitForNight();
    const int64_t old = OwnGuild(server), invited = People::All(server)[3]["userId"].AsLong();
    const auto applied = [&] { return server.State()["appliedGuilds"].Count(); };
    const auto apply = [&](int64_t status) {
        for (auto& guild : People::Guilds(server))
            if (guild["requestStatus"].AsLong() == status && guild["guildId"].AsLong() != OwnGuild(server))
                return Ask("/Guild/applyGuild", "{\"guildId\": " + Text(guild["guildId"].AsLong()) + "}");
        return -1;
    };
    ASSERT_EQ(Ask("/Guild/applyScout", "{\"userId\": " + Text(invited) + "}"), 0);
    ASSERT_EQ(apply(1), 0);
    ASSERT_EQ(applied(), 1u);
    ASSERT_EQ(Ask("/Guild/getScoutAcceptList"), 0);
    const Json offer = reply["scoutAcceptList"][0];
    const int64_t offered = offer["guildStandardInfo"]["guildId"].AsLong();
    EXPECT_EQ(offer["guildStandardInfo"]["memberNum"].AsLong(), std::ssize(Members(server, offered)));
    const std::string yes =
        "{\"applyId\": " + Text(offer["entryList"]["applyId"].AsLong()) + ", \"acceptStatus\": \"2\"}";
    constexpr int64_t BEFORE = 2;  // when he was in the tea house last
    ChangeGuild(server, old, {{"gvgRank", BEFORE + 1}});
    server.Keep("salonRank", BEFORE);
    ASSERT_EQ(Ask("/Guild/acceptScout", yes), 0);
    EXPECT_EQ(server.State()["presents"][0]["count"].AsLong(), 5000) << "but the gift for its rise does";
    EXPECT_EQ(OwnGuild(server), offered);
    EXPECT_EQ(Own(server)["post"].AsLong(), COMRADE);
    EXPECT_EQ(applied(), 0u);
    EXPECT_EQ(Members(server, old)[0]["post"].AsLong(), BOSS) << "somebody leads those whom he has left";
    EXPECT_EQ(Ask("/Guild/acceptScout", yes), eRefusal::REQUEST_GONE);
    EXPECT_EQ(Ask("/Guild/getScoutEntryList"), 0);
    EXPECT_EQ(reply["scoutEntryList"].Count(), 0u);
    EXPECT_EQ(Ask("/Msg/getMsgList", R"({"msgType": "1", "page": "0"})"), 0);
    EXPECT_EQ(reply["guildList"].Count(), 0u) << "what others have said to each other";

    // An application is answered also when he has a guild, and leads it: the game has asked him.
    ChangeOwn(server, {{"post", BOSS}});
    ASSERT_EQ(apply(1), 0);
    const int64_t wanted = server.State()["appliedGuilds"][0].AsLong();
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    server.MoveClock(3700);
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    EXPECT_EQ(OwnGuild(server), wanted);
    ASSERT_EQ(Ask("/Msg/getMsgList", R"({"msgType": "6", "page": "0"})"), 0);
    EXPECT_EQ(reply["noticeGvgList"][0]["noticeList"][0]["param1"].AsText(),
              Guild(server, wanted)["guildName"].AsText())
        << "he is told";
}

TEST_F(Guilds, AWeekEndsWithItsRewards) {
    const auto home = [&] {
        EXPECT_EQ(Ask("/Home/getHomeList", R"({"userCharacterListFlg": "0"})"), 0);  // he never left the game
        return server.State()["presents"].Count();
    };
    const auto before = home();
    server.MoveClock(86400 * 7);
    const int64_t rank = Guild(server, OwnGuild(server))["gvgRank"].AsLong();
    EXPECT_GT(home(), before + 1);
    const int64_t now = Guild(server, OwnGuild(server))["gvgRank"].AsLong();
    EXPECT_LE(std::abs(now - rank), 1);
    EXPECT_EQ(reply["gvgRankAfter"].AsLong(), now == rank ? 0 : now);
    // The tea house tells of it once, also of a fall.
    for (const int64_t told : {rank, int64_t(0)}) {
        ASSERT_EQ(Ask("/ZoveradClub/getZoveradClubInfo"), 0);
        EXPECT_EQ(reply["gvgRankBefore"].AsLong(), told);
        EXPECT_EQ(reply["gvgRankRewardList"].Count() > 0, told > 0 && now > rank);
    }
}

// Back after forty days, on a month's first day that is a Monday: what the windows told at each end is what he gets.
TEST_F(Guilds, EachWeekMonthAndLeagueOfAnAbsenceIsPaidAsItWasTold) {
    DateTime back = server.Now().Date().AddDays(45);
    while (back.Day() != 1 || back.DayOfWeek() != 1) back = back.AddDays(1);
    const auto home = [this] { ASSERT_EQ(Ask("/Home/getHomeList", R"({"userCharacterListFlg": "1"})"), 0); };
    server.MoveClock((back.AddDays(-40).AddHours(9) - server.Now()).TotalSeconds());
    server.Keep("bonusDays", 3);  // he is not new
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    Enter(server, People::Guilds(server)[3]["guildId"].AsLong());
    home();
    // Alone in its class it rises each week, until all others are there.
    constexpr int64_t HIGHEST = 8, WEEKS = 6;
    for (auto& guild : People::Guilds(server)) ChangeGuild(server, guild["guildId"].AsLong(), {{"gvgRank", HIGHEST}});
    ChangeGuild(server, OwnGuild(server), {{"gvgRank", HIGHEST - WEEKS}});
    server.Keep("presents", Json::MakeArray());
    int64_t group = HIGHEST - WEEKS;
    server.MoveClock((back.AddHours(9) - server.Now()).TotalSeconds());
    home();

    std::vector<std::string> told, paid;
    for (auto& present : server.State()["presents"].Items())
        if (!present["param1"].AsText().empty())  // says for which place or stars
            paid.insert(paid.begin(), present["kind"].ToText() + " " + present["count"].ToText());
    GameServer then{{.content = Content()}};
    TakeOver(then);
    const auto window = [&](const char* path, const std::string& keys = "{}") {
        return then.Ask(path, Json::Parse(keys)).reply;
    };
    const auto add = [&](const Json& reward) {
        told.push_back(reward["kind"].ToText() + " " + reward["count"].ToText());
    };
    const auto addFor = [&](const Json& rank, const Json& bands) {
        for (auto& band : bands.Items())
            if (band["startRank"].AsLong() <= rank.AsLong() && rank.AsLong() <= band["endRank"].AsLong())
                for (auto& reward : band["rewardList"].Items()) add(reward);
    };
    for (DateTime day = back.AddDays(-39); day <= back; day = day.AddDays(1)) {
        const bool endsLeague = LeagueEnd(then, day.AddSeconds(-1)) == day;
        if (day.Day() != 1 && day.DayOfWeek() != 1 && !endsLeague) continue;
        then.MoveClock((day.AddSeconds(-1) - then.Now()).TotalSeconds());
        ChangeGuild(then, OwnGuild(then), {{"gvgRank", group}});
        if (day.Day() == 1) {
            const Json month = window("/Dispute/gvgMonthRewardList");
            addFor(month["myPointRank"], month["rankingRewardList"]);
        }
        if (day.DayOfWeek() == 1) {
            const Json rewards = window("/Dispute/gvgRankRewardList")["gvgRankRewardList"],
                       week = window("/Dispute/getDisputeRankingType",
                                     R"({"type": "2", "gvgRank": "0", "rangeType": "0"})");
            for (auto& reward : rewards.Items())
                if (reward["gvgRank"].AsLong() == group) add(reward);
            const int64_t rank = week["myPointRank"].AsLong(),
                          step = (rank == week["upEndRank"].AsLong()) - (rank == week["downEndRank"].AsLong());
            group += step;
        }
        if (endsLeague) {
            const Json league = window("/Dispute/getUnityRankingType", R"({"type": "2", "leagueZone": "0"})");
            addFor(league["myPointRank"], window("/Dispute/gvgUnityRewardList")["rankingRewardList"]);
            constexpr int64_t STARS_FOR_A_STONE = 25;
            const int64_t stars = GuildLeagues::Sum(GuildLeagues::Stars(then, OwnGuild(then)));
            add(JsonValues::Object({{"kind", 3}, {"count", stars / STARS_FOR_A_STONE}}));
        }
    }
    EXPECT_EQ(paid, told);
    EXPECT_EQ(group, HIGHEST);
    EXPECT_EQ(Guild(server, OwnGuild(server))["gvgRank"].AsLong(), group);

    // The last battles are those of the day before, and the months stay as they were told.
    const auto months = [](GameServer& one) {
        return one.Ask("/Guild/getGuildInfo", Json::MakeObject()).reply["recordList2"].ToText();
    };
    then.MoveClock((server.Now() - then.Now()).TotalSeconds());
    EXPECT_EQ(months(then), months(server)) << "after a new start";
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    EXPECT_EQ(reply["ymd"].AsLong(), DayNumber(back.AddDays(-1)));
    ASSERT_EQ(Ask("/Dispute/getDisputeInfo"), 0);
    EXPECT_EQ(reply["recordList"].Count(), 2u);
    EXPECT_EQ(reply["oldRecordFlg1"].AsLong(), 1);
}

TEST_F(Guilds, ABattleIsPaidToWhomeverLeavesBeforeHeSeesIt) {
    server.NewSession(7);
    AnnounceBattle();
    ASSERT_EQ(Ask("/Dispute/getDisputeInfo"), 0);
    ASSERT_EQ(Ask("/Dispute/setProxyEntry"), 0);
    server.MoveClock(25 * 60);
    const auto before = server.State()["presents"].Count();
    const int64_t old = OwnGuild(server);
    Enter(server, People::Guilds(server)[3]["guildId"].AsLong());
    EXPECT_GT(server.State()["presents"].Count(), before);

    // The next battle is that of his new guild.
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    ASSERT_EQ(Ask("/Dispute/setProxyEntry"), 0);  // for the one that is announced
    ASSERT_EQ(Ask("/Dispute/getDisputeInfo"), 0);
    server.MoveClock(5 * 60);
    ASSERT_EQ(Ask("/Dispute/getDisputeInfo"), 0);
    const Json war = WarDay::Current(server);
    EXPECT_GT(war["log"].Count(), 0u);
    for (auto& line : war["log"].Items()) EXPECT_NE(line["GUILD_ID"].AsLong(), old);
    // One that he began in the lobby and to which he never came leaves no trace.
    const auto known = WarDay::Over(server).size();
    server.MoveClock(20 * 60);
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    EXPECT_EQ(reply["gvgProxyEntryFlg"].AsLong(), 1);
    ASSERT_EQ(Ask("/Dispute/getDisputeInfo"), 0);
    EXPECT_EQ(reply["status"].AsLong(), WarDay::WAIT);
    EXPECT_EQ(WarDay::Over(server).size(), known);
}

TEST_F(Guilds, ANewMemberRisesToTheTop) {
    ASSERT_EQ(Ask("/Guild/getGuildInfo", "{}"), 0);
    const int64_t guild = People::Guilds(server)[3]["guildId"].AsLong();
    ChangeOwn(server, {{"guildId", guild}, {"post", COMRADE}});
    const auto members = Members(server, guild).size();
    const auto visit = [&](double later) {
        server.MoveClock(later);
        EXPECT_EQ(Ask("/Guild/getGuildInfo", "{}"), 0);
        return Own(server)["post"].AsLong();
    };
    EXPECT_EQ(visit(86400), DEPUTY);
    EXPECT_EQ(visit(86400 * 3), DEPUTY) << "what is higher he has to ask for";
    for (int64_t post : {UNDER_BOSS, BOSS}) {
        ASSERT_EQ(Ask("/Guild/applyBossShift", "{}"), 0);
        EXPECT_EQ(visit(3600), post);
    }
    EXPECT_EQ(Ask("/Guild/applyBossShift", "{}"), eRefusal::POST_CHANGED);
    int64_t bosses = 0;
    for (auto& member : Members(server, guild)) bosses += member["post"].AsLong() == BOSS;
    EXPECT_EQ(bosses, 1);
    EXPECT_EQ(Members(server, guild).size(), members);
}

TEST_F(Guilds, EverybodyHasAPlaceInTheChartOfAFullOne) {
    ChangeOwn(server, {{"post", COMRADE}});
    People::Change(server, With(UNDER_BOSS), {{"post", int64_t(COMRADE)}});
    for (auto& person : People::All(server))
        if (person["guildId"].AsLong() == 0 && !IsFull(server, OwnGuild(server)))
            People::Change(server, person["userId"].AsLong(), {{"guildId", OwnGuild(server)}, {"post", COMRADE}});
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    std::map<int64_t, int64_t> posts;
    for (auto& member : reply["memberList"].Items()) ++posts[member["postType"].AsLong()];
    EXPECT_EQ(posts[UNDER_BOSS], reply["underBossMax"].AsLong());
    EXPECT_EQ(posts[DEPUTY], reply["deputyUnderBossMax"].AsLong());
    EXPECT_EQ(posts[COMRADE], reply["childMax"].AsLong());
}

TEST_F(Guilds, TheNextBattleIsAtOneOfTheGuildsTimes) {
    const auto next = [&] {
        EXPECT_EQ(Ask("/Guild/getGuildInfo", "{}"), 0);
        const DateTime start = DateTime::Parse(reply["gvgStartDt"].AsText()).value_or(DateTime());
        EXPECT_GT(start, server.Now());
        EXPECT_LE(start, server.Now().AddDays(1));
        return start.ToText().substr(11, 5);
    };
    const auto time = [&](bool night, size_t which) {
        return WarDay::Times(night)[which]["start"].AsText().substr(0, 5);
    };
    WaitForNight();  // so that none of the quarters lies in a battle
    for (size_t slot : {0, 1}) {
        const int64_t type = WarDay::Times(false)[slot]["type"].AsLong();
        ChangeGuild(server, OwnGuild(server), {{"gvgDtType1", type}, {"gvgDtType2", type}});
        std::set<std::string> seen;
        for (int quarter = 0; quarter < 4; ++quarter, server.MoveClock(6 * 3600)) seen.insert(next());
        EXPECT_EQ(seen, (std::set{time(false, slot), time(true, slot)}));
        ASSERT_EQ(Ask("/Home/getHomeList", R"({"userCharacterListFlg": "0"})"), 0);
        EXPECT_EQ(reply["gvgDtType2"].AsLong(), type) << "the game reminds him of it";
    }
}

// Neither with another time nor in the guild that was the enemy does he fight twice in half a day.
TEST_F(Guilds, EachGuildFightsOnceAtNoonAndOnceInTheEvening) {
    const auto next = [&] {
        EXPECT_EQ(Ask("/Guild/getGuildInfo", "{}"), 0);
        return DateTime::Parse(reply["gvgStartDt"].AsText()).value_or(DateTime());
    };
    for (auto& guild : People::Guilds(server))
        ChangeGuild(server, guild["guildId"].AsLong(), {{"gvgDtType1", 1}, {"gvgDtType2", 1}, {"requestStatus", 2}});
    WaitForNight();
    const DateTime noon = next();
    server.MoveClock((noon - server.Now()).TotalSeconds() + 60 * WarDay::MINUTES + WarDay::COUNTED);
    const int64_t enemy = (next(), WarDay::Current(server)["enemy"].AsLong());
    for (int64_t guild : {OwnGuild(server), enemy}) {
        ChangeGuild(server, guild, {{"gvgDtType1", 3}});
        if (guild != OwnGuild(server)) Ask("/Guild/applyGuild", "{\"guildId\": " + Text(guild) + "}");
        EXPECT_EQ(OwnGuild(server), guild);
        EXPECT_EQ(next(), WarDay::StartOn(noon, true, 1));
    }
}
TEST_F(Guilds, ALaterTimeSetBeforeTheBattleBringsNoSecondOne) {
    ChangeGuild(server, OwnGuild(server), {{"gvgDtType1", 1}, {"gvgDtType2", 1}});
    WaitForNight();
    ASSERT_EQ(Ask("/Guild/getGuildInfo", "{}"), 0);
    const DateTime noon = *DateTime::Parse(reply["gvgStartDt"].AsText());
    server.MoveClock((noon - server.Now()).TotalSeconds() - 900);
    ASSERT_EQ(Ask("/Guild/getGuildInfo", "{}"), 0);
    ChangeGuild(server, OwnGuild(server), {{"gvgDtType1", 3}});
    for (int32_t i = 0; i < 2; ++i) ASSERT_EQ(Ask("/Dispute/getDisputeInfo"), 0);  // how the last one ended, too
    server.MoveClock(2 * 3600);
    ASSERT_EQ(Ask("/Guild/getGuildInfo", "{}"), 0);
    EXPECT_EQ(std::ranges::count_if(WarDay::Over(server),
                                    [&](const Json& war) { return WarDay::Time(war, "start") >= noon; }),
              1);
}
TEST_F(Guilds, ATimeThatHasPassedIsSetForTheNextDay) {
    ChangeGuild(server, OwnGuild(server), {{"gvgDtType1", 3}});
    WaitForNight();
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    const Json noon = reply["gvgStartDt"];
    server.MoveClock((*DateTime::Parse(noon.AsText()) - server.Now()).TotalSeconds() - 900);
    ChangeGuild(server, OwnGuild(server), {{"gvgDtType1", 1}});
    for (int32_t i = 0; i < 2; ++i) {
        ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
        EXPECT_EQ(reply["gvgStartDt"].AsText(), noon.AsText());
    }
    server.MoveClock(1000);
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    EXPECT_EQ(reply["gvgBattleFlg"].AsLong(), 1);
}
TEST_F(Guilds, ATimeSetWhileTheyPractiseCutsNothingOffTheBattle) {
    ChangeGuild(server, OwnGuild(server), {{"gvgDtType1", 3}});
    WaitForNight();
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    const DateTime announced = *DateTime::Parse(reply["gvgStartDt"].AsText());
    server.MoveClock((announced - server.Now()).TotalSeconds() - 60 * 35);
    ASSERT_EQ(Ask("/Dispute/getDisputeInfo"), 0);
    ChangeGuild(server, OwnGuild(server), {{"gvgDtType1", 2}});
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    EXPECT_EQ(DateTime::Parse(reply["gvgStartDt"].AsText()), announced);
}
// What was told of a guild and its enemies before he came to it stays so.
TEST_F(Guilds, WhoeverComesToAGuildChangesNothingOfItsPast) {
    WaitForNight();
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    server.MoveClock(86400 * 4);
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    const auto told = [this] {
        std::vector<std::string> records;
        for (auto& guild : People::Guilds(server)) {
            const auto record = WarDay::RecordOf(server, guild["guildId"].AsLong());
            records.push_back(guild["guildId"].ToText() + ": " + std::to_string(record.won) + " " +
                              std::to_string(record.lost) + " " + std::to_string(record.taken));
        }
        return records;
    };
    const auto before = told();
    Enter(server, People::Guilds(server)[3]["guildId"].AsLong());
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    EXPECT_EQ(told(), before);
    // The record of the last ones says the same.
    int64_t won = 0, lost = 0;
    for (auto& war : WarDay::Over(server)) (war["result"].AsLong() == WarDay::WIN ? won : lost)++;
    const auto record = WarDay::RecordOf(server, OwnGuild(server), server.Now().AddDays(-2), server.Now());
    EXPECT_EQ(won, record.won);
    EXPECT_EQ(lost, record.lost);
}

// Places depend on what is taken: a guild does not fall since he has come and stays away.
TEST_F(Guilds, ASmallOneWinsAsMuchWithHimAsBefore) {
    WaitForNight();
    std::set<size_t> sizes;
    for (auto& guild : People::Guilds(server)) {
        const int64_t id = guild["guildId"].AsLong();
        if (const size_t size = Members(server, id).size(); size < 1 || size > 4 || !sizes.insert(size).second)
            continue;
        Enter(server, id);
        const DateTime begin = server.Now();
        server.MoveClock(86400 * 2);
        ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
        EXPECT_GT(WarDay::RecordOf(server, id, begin, server.Now()).taken, 4 * 300000) << sizes.size();
    }
    EXPECT_GT(sizes.size(), 2u);
}

// He goes from one to the other, and practises each morning.
TEST_F(Guilds, AllHaveTheirTwoBattlesADayWhateverHeDoes) {
    server.NewSession(7);
    const auto guilds = People::Guilds(server);
    for (auto& guild : guilds) ChangeGuild(server, guild["guildId"].AsLong(), {{"requestStatus", 2}});
    WaitForNight();
    constexpr int32_t DAYS = 8, HOUR = 3600;
    const DateTime begin = server.Now();
    for (size_t day = 0; day < DAYS; ++day) {
        server.MoveClock(8 * HOUR);
        ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
        for (int32_t i = 0; i < 2; ++i) ASSERT_EQ(Ask("/Dispute/getDisputeInfo"), 0);  // how the last one ended, too
        server.MoveClock(120);
        WarDay::Came(server);
        server.MoveClock(16 * HOUR - 120);
        Ask("/Guild/applyGuild", "{\"guildId\": " + guilds[day * 5 % 32]["guildId"].ToText() + "}");
    }
    for (auto& guild : guilds) {
        const int64_t id = guild["guildId"].AsLong();
        std::map<std::string, int32_t> battles;  // by their hour
        for (auto& battle : WarDay::Battles(server, id, begin, server.Now()))
            ++battles[battle.start.ToText().substr(0, 13)];
        EXPECT_EQ(battles.size(), 2u * DAYS) << id;
        for (auto& [hour, count] : battles) EXPECT_EQ(count, 1) << id << " " << hour;
    }
}

TEST_F(Guilds, ABattleBegunInTheLobbyStaysBesideTheDaysOwn) {
    WaitForNight();
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    ASSERT_EQ(Ask("/Dispute/setSupport"), 0);
    const int64_t cheers = reply["gvgSupportPoint"].AsLong(), stones = Belongings::Figure(server, "magicStone");
    const auto told = [&] {
        const auto record = WarDay::RecordOf(server, OwnGuild(server));
        return std::array{record.won, record.lost, record.taken, server.State()[WarDay::WON_LAST].AsLong()};
    };
    const auto counted = told();
    for (const bool comes : {true, false}) {
        ASSERT_EQ(Ask("/Dispute/getDisputeInfo"), 0);
        ASSERT_EQ(Ask("/Dispute/setProxyEntry"), 0);
        server.MoveClock(120);
        WarDay::Fought(server, GuildState::Object({{"rival", 1}}));
        if (comes) {
            WarDay::Came(server);
            ASSERT_EQ(Ask("/Dispute/setEntry"), 0);
        }
        server.MoveClock(60 * WarDay::MINUTES);
        const int64_t medals = Belongings::Items(server, MEDAL);
        ASSERT_EQ(Ask("/Dispute/getDisputeInfo"), 0);
        EXPECT_EQ(reply["status"].AsLong(), WarDay::RESULT);
        EXPECT_EQ(reply["sallyStatus"].AsLong(), WarDay::WIN);
        EXPECT_EQ(Belongings::Items(server, MEDAL) > medals, comes);
        EXPECT_EQ(told(), counted) << "it is practice";
        EXPECT_TRUE(reply["enemyGuildName"].AsText().starts_with("練習：")) << "and says so";
        EXPECT_TRUE(WarDay::IsStoodInFor(server)) << "in the next one that counts";
    }
    EXPECT_EQ(Belongings::Figure(server, "magicStone"), stones);
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    EXPECT_GE(reply["gvgSupportPoint"].AsLong(), cheers) << "they are for those";
    ASSERT_EQ(Ask("/Dispute/getDisputeInfo"), 0);
    server.MoveClock(120);
    ASSERT_TRUE(WarDay::IsFighting(server));
    EXPECT_NE(Ask("/Guild/setBossComment", R"({"comment": "x"})"), eRefusal::IN_WAR) << "he has only looked in";
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    EXPECT_EQ(reply["gvgBattleFlg"].AsLong(), 0);
    EXPECT_EQ(Ask("/Corps/editGvgCorps", R"({"activeNo": "0", "corpsNo": ["0"], "ucharaId1": ["1"]})"), 0);
    server.MoveClock((WarDay::StartOn(server.Now(), false, 3) - server.Now()).TotalSeconds() + 3600);
    ASSERT_EQ(Ask("/Dispute/getDisputeInfo"), 0);
    std::vector<int64_t> rounds;
    for (const Json list = reply["recordList"]; auto& record : list.Items()) {
        rounds.push_back(record["round"].AsLong());
        const std::string day = std::to_string(DayNumber(server.Now()));
        ASSERT_EQ(
            Ask("/Dispute/getDisputeResult", "{\"ymd\": \"" + day + "\", \"round\": " + Text(rounds.back()) + "}"), 0);
        EXPECT_EQ(reply["enemyGuildId"].AsLong(), record["enemyGuildId"].AsLong());
    }
    EXPECT_EQ(rounds, (std::vector<int64_t>{1, 4, 3}));
}

TEST_F(Guilds, TheAnnouncedBattleTakesPlaceWhereverThePlayerIs) {
    const auto at = [&] {
        EXPECT_EQ(Ask("/Guild/getGuildInfo", "{}"), 0);
        return DateTime::Parse(reply["gvgStartDt"].AsText()).value_or(DateTime());
    };
    const DateTime first = at();
    server.MoveClock((first - server.Now()).TotalSeconds() + 60);
    EXPECT_EQ(Ask("/Guild/walkout"), eRefusal::IN_WAR);
    EXPECT_EQ(at(), first) << "it has begun";
    EXPECT_EQ(reply["gvgBattleFlg"].AsLong(), 1);
    const DateTime second = (server.MoveClock(3600), at());
    EXPECT_GT(second, server.Now());
    server.MoveClock((second - server.Now()).TotalSeconds() + 7200);
    at();
    const std::string fought = server.State()["war"].ToText();
    at();
    EXPECT_EQ(server.State()["war"].ToText(), fought) << "once";
    ASSERT_EQ(Ask("/Dispute/getDisputeInfo", "{}"), 0);
    EXPECT_EQ(reply["status"].AsLong(), WarDay::RESULT);
    EXPECT_EQ(DateTime::Parse(reply["startDt"].AsText()), second) << "nobody was there";
    EXPECT_EQ(reply["recordList"].Count(), second.Date() == first.Date() ? 2u : 1u);

    // So it is in a guild into which he has come and not looked since: each once.
    Enter(server, People::Guilds(server)[3]["guildId"].AsLong());
    server.MoveClock(86400);
    at();
    std::set<std::string> starts;
    for (auto& war : WarDay::Over(server)) EXPECT_TRUE(starts.insert(war["start"].AsText()).second);
    EXPECT_GT(starts.size(), 2u);
}

TEST_F(Guilds, TheLobbyWaitsForAnAnnouncedBattleThatIsNear) {
    WaitForNight();
    for (double minutes : {30, 20}) {
        ASSERT_EQ(Ask("/Guild/getGuildInfo", "{}"), 0);
        const DateTime start = DateTime::Parse(reply["gvgStartDt"].AsText()).value_or(DateTime());
        const int64_t left = reply["gvgRoundRem"].AsLong();
        server.MoveClock((start - server.Now()).TotalSeconds() - 60 * minutes);
        ASSERT_EQ(Ask("/Dispute/getDisputeInfo", "{}"), 0);
        EXPECT_EQ(DateTime::Parse(reply["startDt"].AsText()) == start, minutes < 22) << minutes;
        ASSERT_EQ(Ask("/Guild/getGuildInfo", "{}"), 0);
        EXPECT_EQ(reply["gvgRoundRem"].AsLong(), left) << minutes;
        server.MoveClock(3600 * 3);
        ASSERT_EQ(Ask("/Dispute/getDisputeInfo", "{}"), 0);
    }
}

TEST_F(Guilds, NobodyStandsTwiceOnASideOfTheFirstDeck) {
    const Json have = Belongings::Get(server, "userCharaList");
    Json cards = Json::MakeArray();
    for (size_t which : {0, 0, 1}) cards.Add(have[which]).Set("userCharaId", int64_t(std::ssize(cards.Items())));
    Belongings::Set(server, "userCharaList", cards);
    ASSERT_EQ(Ask("/Corps/getGvgCorps", "{}"), 0);
    const Json& deck = reply["gvgCorpsList"][0]["corpsList"][0];
    EXPECT_EQ(deck["ucharaId1"].AsLong(), 1);
    EXPECT_EQ(deck["ucharaId2"].AsLong(), 3);
}

TEST_F(Guilds, ABattleIsFoughtCountedAndToldOnce) {
    const auto status = [&] {
        EXPECT_EQ(Ask("/Dispute/getDisputeInfo", "{}"), 0);
        return reply["status"].AsLong();
    };
    const auto change = [&] {
        return Ask("/Corps/editGvgCorps", R"({"activeNo": "0", "corpsNo": ["0"], "ucharaId1": ["1"]})");
    };
    AnnounceBattle();
    EXPECT_EQ(status(), WarDay::WAIT);
    const size_t before = reply["recordList"].Count();
    EXPECT_EQ(change(), 0);
    server.MoveClock(61);
    EXPECT_EQ(status(), WarDay::BATTLE);
    server.MoveClock(120);
    EXPECT_EQ(status(), WarDay::BATTLE);
    EXPECT_LT(reply["enemyPoint"].AsLong(), reply["enemyPointMax"].AsLong()) << "the others fight already";
    EXPECT_EQ(change(), -20128);
    server.Keep("tutorialList", Json::Parse(R"([{"tutorialId": 12}])"));
    EXPECT_EQ(change(), 0) << "the guide asks for it";
    server.Keep("tutorialList", Json::MakeArray());
    EXPECT_EQ(Ask("/Guild/walkout", "{}"), -20128);
    const Json raise = Json::Parse(R"({"userCharacterId": "1", "level": "0"})");
    EXPECT_NE(server.Ask("/Character/characterLevelUp", raise).code, -20128) << "only the others fight";
    WarDay::Came(server);
    const auto told = server.Ask("/Character/characterLevelUp", raise);
    EXPECT_EQ(told.code, -20128);
    EXPECT_FALSE(told.message.empty()) << "the game shows it";
    EXPECT_EQ(Ask("/UserEquip/slipOnEquip", R"({"userCharacterId": "3", "weaponUserEquipId": "1"})"), -20128)
        << "the first one wears it";
    server.MoveClock(18 * 60);
    EXPECT_EQ(status(), WarDay::TOTALING);
    EXPECT_EQ(reply["recordList"].Count(), before);
    EXPECT_EQ(Ask("/Dispute/setSupport", "{}"), -20124);
    server.MoveClock(30);
    ASSERT_EQ(Ask("/Dispute/setSupport", "{}"), 0);
    const int64_t cheers = reply["gvgSupportPoint"].AsLong();
    EXPECT_EQ(status(), WarDay::RESULT);
    const DateTime start = DateTime::Parse(reply["startDt"].AsText()).value_or(DateTime());  // maybe yesterday
    const std::string day = "{\"ymd\": " + Text(start.Year() * 10000 + start.Month() * 100 + start.Day()) +
                            ", \"round\": " + Text(reply["round"].AsLong()) + "}";
    const int64_t outcome = reply["sallyStatus"].AsLong();
    EXPECT_EQ(status(), WarDay::WAIT) << "for the next one";
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    EXPECT_EQ(reply["gvgSupportPoint"].AsLong(), cheers) << "for which he has cheered before he saw the last one's end";
    EXPECT_EQ(Ask("/Dispute/getDisputeResult", day), 0);
    EXPECT_EQ(reply["sallyStatus"].AsLong(), outcome);

    std::map<int64_t, Json> log;  // of each type a line
    for (int64_t page = 1, last = 1; page <= last; ++page) {
        ASSERT_EQ(
            Ask("/Dispute/getDisputeResultLog", day.substr(0, day.size() - 1) + ", \"page\": " + Text(page) + "}"), 0);
        last = reply["pageMax"].AsLong();
        for (auto& line : reply["resultLogList"].Items()) log[line["type"].AsLong()] = line;
    }
    constexpr int64_t TASK_BEGINS = 8, POINT_UP = 10;
    EXPECT_GT(log[TASK_BEGINS]["roundEffectId"].AsLong(), 0);
    for (int64_t type : {TASK_BEGINS, POINT_UP}) EXPECT_GT(log[type]["achievement"].AsLong(), 0) << type;
}

TEST_F(Guilds, OnlyWhoTakesPartInABattleIsRewarded) {
    server.NewSession(7);
    WaitForNight();
    for (bool isStoodInFor : {false, true}) {
        SCOPED_TRACE(isStoodInFor);
        AnnounceBattle();
        ASSERT_EQ(Ask("/Dispute/getDisputeInfo", "{}"), 0);
        if (isStoodInFor) {
            ASSERT_EQ(Ask("/Dispute/setProxyEntry", "{}"), 0);
        }
        server.MoveClock(25 * 60);
        ASSERT_EQ(Ask("/Dispute/getDisputeInfo", "{}"), 0);
        ASSERT_EQ(reply["status"].AsLong(), WarDay::RESULT);
        int64_t rewards = 0, points = 0;
        for (auto& one : reply["conditionRewardList"].Items()) rewards += one["count"].AsLong();
        EXPECT_EQ(rewards > 0, isStoodInFor);
        for (auto& row : reply["userRankingList"].Items()) {
            points += row["point"].AsLong();
            if (row["userId"].AsLong() == server.UserId()) {
                EXPECT_EQ(row["point"].AsLong() > 0, isStoodInFor);
            }
        }
        EXPECT_NEAR(static_cast<double>(points),
                    static_cast<double>(reply["enemyPointMax"].AsLong() - reply["enemyPoint"].AsLong()), 30)
            << "together they took what the other guild has lost";
    }
}

TEST_F(Guilds, AreFoundOnTheirOwnPageOfARanking) {
    ASSERT_EQ(Ask("/Dispute/getUnityRankingNumber", R"({"number": "41", "leagueZone": "1"})"), 0);
    const Json guild = reply["rankingList"][5]["guildId"];
    ChangeOwn(server, {{"guildId", guild}});
    ASSERT_EQ(Ask("/Dispute/getUnityRankingType", R"({"type": "2", "leagueZone": "0"})"), 0);
    EXPECT_EQ(reply["number"].AsLong(), 41);
    EXPECT_EQ(reply["rankingList"][5]["guildId"].AsLong(), guild.AsLong());
}

// A victory brings stars to whoever fought, and they are the guild's; so it is with those of the other guild.
TEST_F(Guilds, StarsAreCountedByWhoFought) {
    server.NewSession(7);
    server.Keep("guildLeague", QUALIFYING);
    WaitForNight();
    const auto page = [&](int64_t guild) {
        EXPECT_EQ(Ask("/Guild/getGuildInfo", "{\"guildId\": " + Text(guild) + "}"), 0);
        int64_t all = 0;
        for (auto& member : reply["memberList"].Items()) all += member["gvgWinMark"].AsLong();
        EXPECT_EQ(reply["gvgWinMarkTotal"].AsLong(), all);
        return all;
    };
    std::set<int64_t> results;
    for (int32_t battle = 0; battle < 6; ++battle) {
        SCOPED_TRACE(battle);
        const bool isStoodInFor = battle % 2 == 1;
        AnnounceBattle();
        ASSERT_EQ(Ask("/Dispute/getDisputeInfo"), 0);
        const int64_t enemy = reply["enemyGuildId"].AsLong(), own = page(OwnGuild(server)), theirs = page(enemy);
        if (isStoodInFor) {
            ASSERT_EQ(Ask("/Dispute/setProxyEntry"), 0);
        }
        server.MoveClock(25 * 60);
        ASSERT_EQ(Ask("/Dispute/getDisputeInfo"), 0);
        const int64_t result = reply["sallyStatus"].AsLong(),
                      each = reply["allyWinMark"].AsLong() + reply["allyLeagueBonus"].AsLong(),
                      won = each * reply["allyMemberCount"].AsLong(), lost = reply["enemyWinMark"].AsLong();
        int64_t fought = 0, rivals = 0;
        for (auto& row : reply["userRankingList"].Items()) {
            fought += row["attack"].AsLong() + row["secretSkill"].AsLong() > 0;
            rivals += row["enemyAttack"].AsLong() + row["enemySecretSkill"].AsLong() > 0;
        }
        EXPECT_EQ(reply["allyMemberCount"].AsLong(), fought);
        EXPECT_EQ(each > 0, result == WarDay::WIN);
        EXPECT_EQ(lost > 0, result == WarDay::LOSE);
        EXPECT_EQ(lost % rivals, 0);
        EXPECT_EQ(reply["myWinMark"].AsLong(), isStoodInFor ? each : 0);
        EXPECT_EQ(reply["allyWinMarkTotal"].AsLong(), own + won);
        EXPECT_EQ(reply["enemyWinMarkTotal"].AsLong(), theirs + lost);
        EXPECT_EQ(page(OwnGuild(server)), own + won);
        results.insert(result);
    }
    EXPECT_EQ(results, (std::set<int64_t>{WarDay::WIN, WarDay::LOSE}));
    const int64_t before = page(OwnGuild(server));
    ASSERT_EQ(Ask("/Guild/getGuildAcceptList"), 0);
    const int64_t comes = reply["guildAcceptList"][0]["entryList"]["applyId"].AsLong();
    ASSERT_EQ(Ask("/Guild/acceptGuild", "{\"applyId\": " + Text(comes) + ", \"acceptStatus\": \"2\"}"), 0);
    EXPECT_EQ(page(OwnGuild(server)), before) << "who comes brings none";
}

// Of each league 64 enter, as they have qualified, and nobody twice; the ranking tells how far they came.
TEST_F(Guilds, TheLeaguesPlayTheirFinals) {
    std::set<int64_t> entered;
    const auto finals = [&](int64_t league) {
        EXPECT_EQ(Ask("/Dispute/getTournamentInfo", "{\"leagueZone\": " + Text(league) + "}"), 0);
        std::map<int64_t, int64_t> ranks;  // of those who play
        for (const Json list = reply["gvgTournamentList"]; auto& entry : list.Items())
            ranks[entry["guildId"].AsLong()] = entry["leagueRank"].AsLong();
        return ranks;
    };
    for (int64_t league = 1; league <= 3; ++league) {
        const auto ranks = finals(league);
        EXPECT_EQ(ranks.size(), 64u);
        EXPECT_EQ(reply["gvgTournamentList"].Count(), 126u) << "over";
        const Json winner = reply["gvgTournamentList"][125]["result"].AsLong() == 1 ? reply["gvgTournamentList"][125]
                                                                                    : reply["gvgTournamentList"][124];
        for (auto [guild, rank] : ranks) EXPECT_TRUE(entered.insert(guild).second) << guild << " plays twice";
        ASSERT_EQ(Ask("/Dispute/getUnityRankingNumber", "{\"number\": \"1\", \"leagueZone\": " + Text(league) + "}"),
                  0);
        for (const Json list = reply["rankingList"]; auto& row : list.Items()) {
            EXPECT_EQ(ranks.at(row["guildId"].AsLong()), row["pointRank"].AsLong());
            EXPECT_EQ(row["tournamentStatus"].AsLong() == 62, row["guildId"].AsLong() == winner["guildId"].AsLong());
        }
    }
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    EXPECT_TRUE(finals(reply["gvgLeagueZone"].AsLong()).contains(OwnGuild(server)));

    server.Keep("guildLeague", QUALIFYING);
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    const Json guild = reply;
    ASSERT_EQ(Ask("/Dispute/getUnityRankingType", R"({"type": "2", "leagueZone": "0"})"), 0);
    EXPECT_GT(reply["myEventPoint"].AsLong(), 0);
    EXPECT_EQ(reply["myEventPoint"].AsLong(), guild["gvgEventPoint"].AsLong());
    EXPECT_EQ(reply["myPointRank"].AsLong(), guild["pointRank"].AsLong());

    server.Keep("guildLeague", {});
    constexpr int64_t HOUR = 3600, DAY = 24 * HOUR;
    server.MoveClock(14 * DAY);
    EXPECT_EQ(Season(server), QUALIFYING);
    server.MoveClock(14 * DAY);
    EXPECT_EQ(Season(server), FINALS);
    WaitForFinals(9);
    const auto results = [](const Json& list, size_t entries) {
        std::string all;
        for (size_t i = 0; i < entries; ++i)
            all += list[i]["guildId"].ToText() + ":" + list[i]["result"].ToText() + " ";
        return all;
    };
    std::string first;                                // who has won in the first round
    for (size_t entries : {64u, 112u, 124u, 126u}) {  // two rounds a day
        finals(1);
        const Json list = reply["gvgTournamentList"];
        EXPECT_EQ(list.Count(), entries);
        const std::string won = results(list, entries > 64 ? 64 : 0);
        EXPECT_EQ(won, first.empty() ? won : first) << "what was played stays";
        first = won;
        // Whoever comes into one of these guilds then does not change what it has played.
        for (int64_t result : {1, 2}) {
            const size_t last = list.Count() - 2, which = list[last]["result"].AsLong() == result ? last : last + 1;
            if (list[which]["result"].AsLong() != result) continue;
            Enter(server, list[which]["guildId"].AsLong());
            finals(1);
            EXPECT_EQ(results(reply["gvgTournamentList"], entries), results(list, entries)) << result;
        }
        server.MoveClock(DAY);
    }
    EXPECT_EQ(Season(server), NO_SEASON);
}

// What the tree shows of the player's guild is its own battles.
TEST_F(Guilds, FightsItsMatchOfTheFinals) {
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    const int64_t own = OwnGuild(server);
    const std::string league = "{\"leagueZone\": " + reply["gvgLeagueZone"].ToText() + "}";
    constexpr int64_t HOUR = 3600;
    server.MoveClock(28 * 24 * HOUR);
    WaitForFinals(9);
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    const auto match = [&] {
        EXPECT_EQ(Ask("/Dispute/getTournamentInfo", league), 0);
        const Json list = reply["gvgTournamentList"];
        size_t i = 0;
        while (list[i]["guildId"].AsLong() != own) ++i;
        return std::pair(list[i], list[i % 2 == 0 ? i + 1 : i - 1]["guildId"].AsLong());
    };
    const int64_t rival = match().second;
    ASSERT_EQ(Ask("/Dispute/getDisputeInfo"), 0);  // how the last one ended
    ASSERT_EQ(Ask("/Dispute/getDisputeInfo"), 0);
    EXPECT_EQ(reply["enemyGuildId"].AsLong(), rival) << "the lobby waits for it from the morning on";
    WaitForFinals(12.4);
    ASSERT_EQ(Ask("/Guild/getGuildInfo"), 0);
    EXPECT_EQ(WarDay::Current(server)["enemy"].AsLong(), rival);
    const int64_t told = InFinals(server, WarDay::Time(WarDay::Current(server), "start")).result;
    server.MoveClock(HOUR);
    EXPECT_EQ(match().first["result"].AsLong(), told) << "he has only looked";
    for (int64_t result : {1, 2}) {
        Json war = WarDay::Current(server);
        war.Set("result", result);
        server.Keep("war", std::move(war));
        server.MoveClock(HOUR);
        EXPECT_EQ(match().first["result"].AsLong(), result);
    }
}
}  // namespace

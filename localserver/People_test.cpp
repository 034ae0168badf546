#include "localserver/People.h"

#include <gtest/gtest.h>

#include <set>

#include "localserver/Moves.h"
#include "localserver/RankingRules.h"
#include "localserver/RulesTest.h"

namespace {
TEST(People, AreTheSameEverywhereAndKeepWhatChanges) {
    GameServer server({.content = RulesTest::Content()}), other({.content = RulesTest::Content()});
    const auto people = People::All(server);
    EXPECT_GT(people.size(), 400u);
    std::set<int64_t> ids;
    std::set<std::string> names;
    for (auto& person : people) {
        ids.insert(person["userId"].AsLong()), names.insert(person["userName"].AsText());
        EXPECT_EQ(person["corps"].Count(), 5u);
        const int64_t guild = person["guildId"].AsLong();
        EXPECT_TRUE(guild == 0 || People::Guild(server, guild)) << guild;
    }
    EXPECT_EQ(ids.size(), people.size());
    EXPECT_EQ(names.size(), people.size()) << "nobody could tell them apart";
    for (size_t i = 0; i < people.size(); i += 37) EXPECT_EQ(people[i].ToText(), People::All(other)[i].ToText());
    for (auto& guild : People::Guilds(server)) {
        const auto members = People::Members(server, guild["guildId"].AsLong());
        ASSERT_FALSE(members.empty());
        EXPECT_LE(members.size(), 20u);
        EXPECT_LT(members[0]["post"].AsLong(), 3) << "somebody leads";
    }

    const int64_t one = people[50]["userId"].AsLong();
    People::Change(server, one, {{"guildId", 71}});
    EXPECT_EQ(People::Find(server, one)["guildId"].AsLong(), 71);
    EXPECT_EQ(People::Find(other, one)["guildId"].AsLong(), people[50]["guildId"].AsLong());
}

TEST(People, CollectPointsAsTimePasses) {
    GameServer server({.content = RulesTest::Content()});
    const DateTime begin = server.Now().AddHours(-5), end = begin.AddDays(3);
    const auto before = People::Ranking(server, "raid", begin, end, 1000, 300);
    server.MoveClock(86400);
    const auto after = People::Ranking(server, "raid", begin, end, 1000, 300);
    const auto own = [&](auto& places) {
        return std::ranges::find(places, server.UserId(), &People::Place::userId)->rank;
    };
    EXPECT_GT(after[0].points, before[0].points);
    EXPECT_GT(own(before), 1);
    EXPECT_GT(own(after), own(before)) << "who does nothing falls behind";
    server.MoveClock(86400 * 10);
    const auto over = People::Ranking(server, "raid", begin, end, 1000, 300);
    EXPECT_LE(over[0].points, 72 * 1000);
}

struct Others : RulesTest {
    std::string Id(int64_t userId) { return "{\"userId\": \"" + std::to_string(userId) + "\"}"; }
};

TEST_F(Others, AreKnownFromRankingsOn) {
    const auto places = People::Ranking(server, "raid", server.Now().AddDays(-5), server.Now(), 900, 0);
    const std::set<int64_t> known = [&] {
        std::set<int64_t> ids;
        for (auto& person : People::All(server)) ids.insert(person["userId"].AsLong());
        return ids;
    }();
    const auto one = std::ranges::find_if(
        places, [&](auto& place) { return place.userId != server.UserId() && !known.contains(place.userId); });
    ASSERT_NE(one, places.end());
    EXPECT_EQ(Ask("/Friend/followUser", Id(one->userId)), 0);
    EXPECT_EQ(Ask("/Friend/getFollowList"), 0);
    const auto isIn = [&](const char* list) {
        return std::ranges::any_of(reply[list].Items(),
                                   [&](auto& entry) { return entry["userId"].AsLong() == one->userId; });
    };
    EXPECT_TRUE(isIn("followList"));
    const std::string openId = People::Find(server, one->userId)["openId"].AsText();
    EXPECT_EQ(openId.size(), 8u) << "as the search takes them";
    EXPECT_EQ(Ask("/User/searchFriend", "{\"openId\": \"" + openId + "\", \"userName\": \"\"}"), 0);
    EXPECT_TRUE(isIn("userList"));
}

TEST_F(Others, GrowLikeAndFollow) {
    EXPECT_EQ(Ask("/Home/getHomeList"), 0);
    const int64_t level = People::All(server)[20]["playerLevel"].AsLong();
    const auto followers = [&] {
        EXPECT_EQ(Ask("/Friend/getFollowList"), 0);
        return reply["numberFollower"].AsLong();
    };
    const int64_t before = followers();
    server.MoveClock(86400 * 20);
    EXPECT_GT(People::All(server)[20]["playerLevel"].AsLong(), level);
    EXPECT_GT(followers(), before);
    EXPECT_LT(reply["checkDate"].AsText(),
              reply["followerList"][reply["followerList"].Count() - 1]["createDate"].AsText());
    EXPECT_EQ(Ask("/User/getLikeList"), 0);
    EXPECT_GT(reply["likeList"].Count(), 10u);
    for (auto& person : People::All(server)) {
        const Json card = People::Card(server, person["chara"].AsLong(), person["level"].AsLong());
        EXPECT_EQ(card["level"].AsLong(), person["level"].AsLong()) << person["userName"].AsText();
    }
}

TEST_F(Others, SeeThePlayerAsHeWantsIt) {
    EXPECT_EQ(
        Ask("/User/editUserProfile", R"({"profile": "", "avatarId": "3", "reserveId": "0", "guildScoutFlg": "0"})"), 0);
    EXPECT_EQ(Ask("/EventCommon/getRankingType", R"({"type": "1", "event_kind": "3"})"), 0);
    const Json own = People::Shown(server, People::Find(server, server.UserId()), {"leaderCharaList", "vipIdList"});
    EXPECT_EQ(own["leaderCharaList"]["userCharaId"].AsLong(), 3);
    EXPECT_EQ(own["vipIdList"].Count(), 0u) << "he has no pass";
}

// What a place promises waits in his box when the event has ended, once.
TEST_F(Others, HaveWonWhenAnEventEnds) {
    const auto presents = [&] {
        EXPECT_EQ(Ask("/Home/getHomeList"), 0);
        int64_t count = 0;
        for (auto& present : server.State()["presents"].Items()) count += present["messageId"].AsText() == "1004";
        return count;
    };
    EXPECT_EQ(presents(), 0);
    Contest::Add(server, "raid", 1000000);
    EXPECT_EQ(presents(), 0) << "it still runs";
    for (const double days : {9, 6}) {  // its end, and that of the round
        server.MoveClock(86400 * days);
        EXPECT_EQ(presents(), 4) << "for the first place";
    }
    EXPECT_EQ(Contest::Points(server, "raid"), 0);
    Contest::Add(server, "raid", 1000000);
    server.MoveClock(86400 * 14);
    EXPECT_EQ(presents(), 8) << "he comes when the next ones run already";
}

TEST(Moves, AreTheSameHoweverOftenSomebodyLooks) {
    GameServer often({.content = RulesTest::Content()}), once({.content = RulesTest::Content()});
    std::string seen, atOnce;
    const auto look = [](GameServer& server, std::string& all) {
        CatchUp(server, "raid", 600, [&](Dice& dice, DateTime) { all += std::to_string(dice.Roll(1000)) + " "; });
    };
    look(often, seen), look(once, atOnce);
    EXPECT_EQ(seen, "") << "the first look only begins";
    for (int32_t i = 0; i < 6; ++i) often.MoveClock(3600), look(often, seen);
    once.MoveClock(6 * 3600), look(once, atOnce);
    // A move may fall into the moment between the two.
    const size_t common = std::min(seen.size(), atOnce.size());
    EXPECT_GT(common, 36u);
    EXPECT_EQ(seen.substr(0, common), atOnce.substr(0, common));
}
}  // namespace

#include "localserver/People.h"

#include <gtest/gtest.h>

#include <set>

#include "localserver/Moves.h"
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

#pragma once
#include <map>

#include "localserver/GameServer.h"
#include "localserver/People.h"
#include "localserver/WarDay.h"

// How many points the player has in a contest: "raid", "event 4", "tower 1" ... They last as long as it does.
struct Contest {
    static int64_t Points(GameServer& server, const std::string& name);
    static void Add(GameServer& server, const std::string& name, int64_t points);
    // Adds them, too, and gives the rewards that are reached with them; as replies list these.
    static Json Earn(GameServer& server, const std::string& name, int64_t points);
    // Where the player stands; 0 without points.
    static int64_t Rank(GameServer& server, const std::string& name);
    static int64_t ToNextReward(GameServer& server, const std::string& name);  // points that are missing, or 0
    // Where a guild stands in its class this week, or in its league while these play; 0 when it takes no part.
    static int64_t GuildRank(GameServer& server, int64_t guildId);
    static WarDay::Record GuildRecord(GameServer& server, int64_t guildId);  // in the same time
    // What each of a guild's members who fought has won for it in the leagues that are played, or were the last; or
    // only in the battle that began then. A victory in a higher league brings more.
    static constexpr int64_t VICTORY = 2;
    static int64_t LeagueBonus(const Json& guild) { return 4 - guild["league"].AsLong(); }
    static std::map<int64_t, int64_t> Stars(GameServer& server, int64_t guildId, std::optional<DateTime> battle = {});
    static int64_t Sum(const std::map<int64_t, int64_t>& stars);
    // How a guild did in the last three months (GvgRecord).
    static Json GuildMonths(GameServer& server, int64_t guildId);
    // When the guilds' present week, month or league ends, whichever is first; and that end: his guild's place is noted
    // and paid, and after a week its class changes.
    static DateTime TermEnd(GameServer& server);
    static void EndTerm(GameServer& server);
    // In the player's state: what the home screen has yet to tell of the last league that has ended.
    static constexpr const char* LEAGUE_NEWS = "leagueNews";
    // Everybody who takes part, the first one first.
    static std::vector<People::Place> Standings(GameServer& server, const std::string& name);
    // A league's guilds as they have qualified the last time, or before another one, the first one first; and how far
    // each has come in the tournament: 10 times the round, and 1 when it was beaten there, 2 when it has won.
    static std::vector<Json> League(GameServer& server, int64_t league, std::optional<DateTime> at = {});
    static std::map<int64_t, int64_t> InTournament(GameServer& server, int64_t league);
    // The match of the player's guild that begins then: whom it meets, 0 when there is none; and how it has ended
    // (WarDay::WIN, LOSE), if the tournament knows that already.
    struct Match {
        int64_t opponent = 0, result = 0;
    };
    static Match InFinals(GameServer& server, DateTime start);
};

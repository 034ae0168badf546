#pragma once
#include <map>

#include "localserver/WarDay.h"

// Where the guilds stand by what they have won in battle: each week in classes, in which they rise and fall, each month
// for titles, and every four weeks in leagues.
namespace GuildLeagues {
constexpr double ROUND_DAYS = GameServer::ROUND_DAYS, FINALS_DAYS = 3;
enum eSeason : int64_t { NO_SEASON, QUALIFYING, FINALS };
// What the leagues play. In every other round of events they qualify, and the next one begins with the finals.
int64_t Season(GameServer& server);
// The first midnight of those that are played, or were the last; now, or at another time.
DateTime LastFinals(GameServer& server, std::optional<DateTime> at = {});
bool IsFinalsDay(GameServer& server, DateTime day);  // of those, or of the ones for which the guilds qualify now
// Of the league that is on then, or comes next. What was played before the player came ends on his third day.
DateTime LeagueEnd(GameServer& server, DateTime at);

// When the present week, month or league ends, whichever is first; and that end: his guild's place is noted and paid,
// and after a week its class changes.
DateTime TermEnd(GameServer& server);
void EndTerm(GameServer& server);
constexpr const char* NEWS = "leagueNews";  // in the player's state: what home has yet to tell of the last league's end

// Where a guild stands in its class this week, or in its league while these play; 0 when it takes no part.
int64_t Rank(GameServer& server, int64_t guildId);
WarDay::Record RecordOf(GameServer& server, int64_t guildId);  // in the same time
Json Months(GameServer& server, int64_t guildId);              // how it did in the last three (GvgRecord)
// What each of a guild's members who fought has won for it in the leagues that are played, or were the last, now or at
// another time; or only in the battle that began then. A victory in a higher league brings more.
constexpr int64_t VICTORY = 2;
inline int64_t Bonus(const Json& guild) { return 4 - guild["league"].AsLong(); }
std::map<int64_t, int64_t> Stars(GameServer& server, int64_t guildId, std::optional<DateTime> battle = {},
                                 std::optional<DateTime> at = {});
int64_t Sum(const std::map<int64_t, int64_t>& stars);

// A league's guilds as they have qualified the last time, or before another one, the first one first.
std::vector<Json> League(GameServer& server, int64_t league, std::optional<DateTime> at = {});
// How far each has come in the tournament: 10 times the round, and 1 when it was beaten there, 2 when it has won.
std::map<int64_t, int64_t> InTournament(GameServer& server, int64_t league);
// The match of the player's guild that begins then: whom it meets, 0 when there is none; and, once it has begun, how it
// ends (WarDay::WIN, LOSE) unless he changes that.
struct Match {
    int64_t opponent = 0, result = 0;
};
Match InFinals(GameServer& server, DateTime start);
}  // namespace GuildLeagues

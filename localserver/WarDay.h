#pragma once
#include "localserver/ServerRules.h"

// The battle between the player's guild and another one. It begins at the time that was announced to him, wherever he
// is; whoever comes to the lobby before finds one that begins a minute later, so that it can be practised at any hour
// but before a match of the finals. Only the two of the day count for what a guild has won and for its places.
// It lasts twenty minutes, is counted, and then its result waits for him. A record has guild and enemy (their ids), no,
// ymd, round, start, end, own and rival (both guilds' points), ownMax and rivalMax (those at first), a log when the
// player was there and, once it is over, result and fighters (who took part, of both guilds). Those that are over stay
// as they were, also when he goes to another guild.
struct WarDay {
    enum ePhase : int64_t { NONE, WAIT, BATTLE, TOTALING, RESULT };
    enum eResult : int64_t { WIN = 1, LOSE, DRAW };
    static constexpr int64_t POINTS = 600000;                   // of a guild without rank
    static constexpr int64_t WIN_MEDALS = 8;                    // for everybody, and some more by his post
    static constexpr int32_t MINUTES = 20, HOURS[] = {12, 20};  // two a day, of which each guild chooses the exact time
    static constexpr int64_t COUNTED = 20;                      // seconds
    // In the player's state: his guild has won the last battle, and he has not yet drawn the lottery for less.
    static constexpr const char* WON_LAST = "warWon";
    static Json Current(GameServer& server);  // none before the player's first visit, and once its result was seen
    static Json Begin(GameServer& server);    // the current one, or else a new one
    static DateTime Time(const Json& war, const char* which) {
        return DateTime::Parse(war[which].AsText()).value_or(DateTime());
    }
    static int64_t GuildOf(GameServer& server, const Json& war);
    static std::string EnemyName(GameServer& server, const Json& war);  // it says when they only practise
    static int64_t PointsAtFirst(GameServer& server, const Json& war, const std::string& side);  // "own" or "rival"
    static bool TookPart(const Json& war) { return war["came"] || war["proxy"].AsLong() > 0; }
    // Others do it for him in the next battle that counts, and in the one that he has begun in the lobby to practise.
    static bool IsStoodInFor(GameServer& server);
    static void StandInFor(GameServer& server, bool wanted);

    // Of those that are over. What others fought without him is known of the last days.
    static Json Of(GameServer& server, int64_t guildId, DateTime start);  // none when there was none then
    static std::vector<Json> Over(GameServer& server);                    // of the player's guild, the newest last
    static Json Last(GameServer& server);                                 // that has been counted
    static const Json* Find(GameServer& server, int64_t ymd, int64_t round);

    static void Announce(GameServer& server, DateTime start);
    static DateTime AnnounceNext(GameServer& server);  // when the player's guild fights next
    // What has happened since, in its order: battles have begun and are over, weeks, months and leagues have ended.
    static void CatchUp(GameServer& server);
    static void Leave(GameServer& server);  // his guild, with what it owes him
    // The current one belongs to the past, and what it brings is his: as a present, unless its result tells him.
    static void Conclude(GameServer& server, bool isTold = false);
    static void Pay(GameServer& server, const Json& war, bool isTold);
    static ePhase Phase(GameServer& server, const Json& war);
    static bool IsFighting(GameServer& server);
    // The same, but a practice to which the player has not come holds up nothing.
    static bool HoldsUp(GameServer& server);
    // A rule that is refused while the player's guild fights and while its battle is counted.
    static ServerRules::Rule InPeace(ServerRules::Rule rule);
    static int64_t Task(const Json& war, int64_t slot) { return 2 + (war["no"].AsLong() + slot) % 5; }  // slots 1 to 3
    static DateTime TaskBegins(const Json& war, int64_t slot) {
        return Time(war, "start").AddSeconds(static_cast<double>(90 + (slot - 1) * 360));
    }
    // What the battle itself says: own, rival, log, tasks.
    static void Fought(GameServer& server, const Json& values);
    static void Came(GameServer& server);  // the player himself
    // His guild mostly does, unless he is all of it. What was told stays.
    static bool WinsWithoutHim(GameServer& server, const Json& war);
    // One that he has not seen is fought from its start to its end.
    static void FightItOut(GameServer& server, Json& war, bool wins);
    static void TellLast(GameServer& server, Json& reply);  // when it was, and who did most
    static void LetOthersFight(GameServer& server);         // up to now, when the player has been there and is away

    static void ShowLog(GameServer& server, Json& reply, const Json& war, int64_t page);
    static Json Times(bool night);           // at which a guild may want to fight, by their type
    static constexpr int64_t IN_FINALS = 2;  // the type at which all fight then
    static DateTime StartOn(DateTime day, bool night, int64_t type);
    static DateTime Next(GameServer& server, const Json& guild, DateTime after);
    static Json Decks(GameServer& server);
    static void RebuildBattle(GameServer& server);  // that has begun: with his new decks, or with himself
    // The player fights with his guild, and the card stands in a deck: it stays as it is until the end.
    static bool Engages(GameServer& server, int64_t userCharaId);
    static int64_t Orders(GameServer& server, int64_t guildId);
    // What a guild's rank brings it, in percent.
    enum eOfRank : int64_t { HP = 1, RAIDS = 4, EXPERIENCE, ORDER = 7, LONGER, STRIKES_LESS, RAIDS_LESS, MOVES_LESS };
    static int64_t OfRank(GameServer& server, int64_t guildId, eOfRank what);
    // The special move that its rank keeps in effect the whole battle.
    static constexpr int32_t RANKS_MOVE = 5;
    static int64_t LevelOfRanksMove(GameServer& server, int64_t guildId);
    static int64_t PointsOf(GameServer& server, int64_t guildId);                           // with which it begins
    static int64_t OfClass(const Json& guild) { return guild["gvgRank"].AsLong() * 5000; }  // of those
    // A guild's battles of that time that are over: those of the player's guild, and on all other days one at noon and
    // one in the evening.
    struct Battle {
        DateTime start;
        int64_t result, taken;  // points, from the other guild
        Json fighters;          // of both guilds; none when nobody has seen it
    };
    static std::vector<Battle> Battles(GameServer& server, int64_t guildId, DateTime begin, DateTime end);
    struct Record {
        int64_t won = 0, lost = 0, taken = 0;
    };
    static Record RecordOf(GameServer& server, int64_t guildId, DateTime begin, DateTime end);
    static Record RecordOf(GameServer& server, int64_t guildId);  // since there are guild battles
};

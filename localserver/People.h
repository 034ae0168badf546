#pragma once
#include "localserver/GameServer.h"

// Everybody else: a few hundred players and their guilds, for friends, chat, rankings, arena, raid and guild wars.
// Those of content/server/rules/people.json come first; the others are made up from its names, the same ones in every
// run. What changes about them (whom the player follows, who joins a guild) is kept with the player's state.
//
// A person has userId, openId, userName, playerLevel, profile, friendType and blockFlag (what he is to the player),
// chara (whom he shows) at `level`, helper (whom he lends), corps (mCharaId and level of five), corpsForce, guildId and
// post (of MenuGuild::ePostType), legionId, legionLevel, minutesAgo, likes. They grow with the days, as the player
// does: since he began by `grown` levels, and their corps from beganForce on. A guild has guildId, guildName, emblemId,
// comment, guildRank, gvgRank, league (1 to 3, the high one first) and how it wants to be found (moodType, wantedType,
// requestStatus, gvgDtType1, gvgDtType2).
struct People {
    static std::vector<Json> All(GameServer& server);      // without the player
    static Json Find(GameServer& server, int64_t userId);  // also the player; none when nobody has that id
    // By the whole id that everybody sees, or else a part of the name.
    static std::vector<Json> Search(GameServer& server, const std::string& openId, const std::string& name);
    static void Change(GameServer& server, int64_t userId, JsonValues::Values values);

    static constexpr int64_t OF_A_LEAGUE = 64;  // guilds
    static std::vector<Json> Guilds(GameServer& server);
    static Json Guild(GameServer& server, int64_t guildId);                 // none when there is no such guild
    static std::vector<Json> Members(GameServer& server, int64_t guildId);  // the highest post first; not the player

    // How a person is shown, in every list: the members that this one has, as userName, playerLevel, leaderCharaList
    // (or mCharaId), vipIdList, eventPlateId.
    static Json Shown(GameServer& server, const Json& person, std::initializer_list<const char*> members);
    static Json Card(GameServer& server, int64_t chara, int64_t level);  // UserCharaList
    static Json UserData(GameServer& server, const Json& person);        // UserDataList
    static std::string SeenLast(GameServer& server, const Json& person);
    static std::string BeginnerUntil(GameServer& server, const Json& person);

    // Where everybody stands in a contest, the best first, the player (server.UserId()) with his own points among them.
    // Points grow by the hour, each at his own pace; the best get `pace` an hour. Some thousands take part whom only
    // Find and Search know, until the player has to do with them.
    struct Place {
        int64_t rank, userId, points;
    };
    static std::vector<Place> Ranking(GameServer& server, const std::string& contest, DateTime begin, DateTime end,
                                      int64_t pace, int64_t own, int64_t legion = 0);  // 0: of all legions
};

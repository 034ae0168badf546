#pragma once
#include "localserver/GameServer.h"

// The player's missions, one a line in content/server/Achieve/getAchieveList.json: "_deed" is what a mission counts, or
// "_all" of its list; those of a list with "_daily" begin anew each day. The beginner's board has the same.
struct Achievements {
    static const std::string& DeedOf(const Json& mission);             // a FormatError when nobody counts that
    static int64_t Done(GameServer& server, const std::string& deed);  // how often since the events began
    static int64_t Waiting(GameServer& server);                        // rewards that can be claimed
    static void Count(GameServer& server, const char* deed, int64_t times = 1);  // where no command tells it
    // How far an event's missions are, those of each day and those of the whole event, as its replies tell it.
    // Up to SCOUT_ARENA it is the server's "eventKind".
    enum eEvent { LEVEL_UP = 1, ITEMS, SCRATCH, QUESTS, GUILD_BATTLE, BOARD, TOWER, SCOUT_ARENA, DUNGEONS, RAID, AREA };
    static void Tell(GameServer& server, Json& reply, eEvent event);
};

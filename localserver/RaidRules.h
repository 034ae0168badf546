#pragma once
#include "localserver/GameServer.h"

// Others' bosses with which the player may help, as the chat tells of them.
struct RaidCalls {
    static bool AreThere(GameServer& server);  // while the raid lasts
    static Json List(GameServer& server);      // the newest first
    static int64_t Unseen(GameServer& server);
    static void See(GameServer& server);
};

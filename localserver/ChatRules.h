#pragma once
#include "localserver/GameServer.h"

struct ChatRooms {
    // What another member says in the guild's battle stands in its room, too. Answers its number there.
    static int64_t AddInBattle(GameServer& server, int64_t userId, DateTime at, const std::string& text);
};

#pragma once
#include "localserver/GameServer.h"

// The player's missions. What he does counts, as content/server/Achieve/getAchieveList.json says: "deed" is what a
// mission counts, or "all" of its list; those of a list with "daily" begin anew each day. The beginner's board has the
// same.
struct Achievements {
    static int64_t Waiting(GameServer& server);  // rewards that can be claimed
};

// Also counts what the other rules carry out.
ServerRules WithAchieveRules(ServerRules rules);

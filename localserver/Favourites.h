#pragma once
#include "localserver/GameServer.h"

// The characters whom an event favours bring more there, as its guide tells (/Character/getSpecialEffect).
struct Favourites {
    enum eEvent { LEVEL_UP = 101, SCRATCH = 103, BOARD = 106, TOWER, SCOUT_ARENA = 108, RAID = 201 };  // its eventType
    int64_t first = 0, second = 0;  // of both groups in the guide, for all cards together

    static Favourites Of(GameServer& server, int64_t event, const std::vector<Json>& cards);
    static Favourites Of(GameServer& server, int64_t event, const std::vector<int64_t>& userCharaIds);
    // Those who have fought, as the reply about a quest's end names them.
    static Favourites OfTeam(GameServer& server, int64_t event, const Json& reply);
};

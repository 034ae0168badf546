#pragma once
#include "localserver/GameServer.h"

// What something costs the player.
struct Price {
    enum eIn { NOTHING, STONE, PAID_STONE, MONEY, ITEM, VIRTUE };
    eIn in = eIn::NOTHING;
    int64_t cost = 0, item = 0;
    int32_t Refusal(GameServer& server) const;  // the code for too little; 0: he has enough
    void Take(GameServer& server) const;
};

#pragma once
#include "localserver/GameServer.h"

// What something costs the player.
struct Price {
    enum eIn { NOTHING, STONE, PAID_STONE, MONEY, ITEM, VIRTUE };
    eIn in = eIn::NOTHING;
    int64_t cost = 0, item = 0;
    bool IsHeld(GameServer& server) const;
    void Take(GameServer& server) const;
};

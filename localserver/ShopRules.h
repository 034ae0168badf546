#pragma once
#include "localserver/GameServer.h"

// What is sold, also elsewhere than in the shop: it is bought with /Shop/buyShopLineup.
struct ShopLineup {
    static Json WithBought(GameServer& server, const Json& offers);  // how many of each the player has bought
};

// What the VIP passes that are in use do.
struct VipPass {
    enum eEffect : int64_t {
        GIFT = 2,
        ROOM,
        BONDS,
        STAMINA = 6,
        QUEST_REWARD,
        DISPATCH_FINDS,
        DISPATCH_TIME,
        GOODS,
        EXP
    };
    static int64_t Effect(GameServer& server, eEffect effect);  // in percent; how many more for room and finds
    static Json Ids(GameServer& server);                        // vipIdList
    static Json ProfileList(GameServer& server);                // with the room for characters that they add
};

// The pass that brings stones every day for a month. It can be bought again in its last days.
struct ShopPass {
    static int64_t DaysLeft(GameServer& server);  // -1: none
    static void Extend(GameServer& server);
    static void ShowOnSale(GameServer& server, Json& entry);
    // What the home screen is told of it. When it shows that, he gets the day's stones.
    static void ShowAtHome(GameServer& server, Json& reply, bool isShown);
};

#pragma once
#include <cstdint>

// Kinds of reward, as server and tables name them; the value beside it is the id of the thing given.
struct eRewardKind_ {
    enum Type : int32_t {
        NONE,
        ITEM,
        CHARA,
        MAG_STONE,
        MONEY,
        TOKU,
        EQUIP,
        MEDAL,
        SMARTPHONE,
        HOSTESS,
        STORE,
        EV_BONUS_POINT,
        COLLECTION,
        VIP,
        NUM
    };
};
using eRewardKind = eRewardKind_::Type;

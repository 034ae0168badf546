#pragma once
#include <vector>

#include "engine/base/Base.h"

class OwnerChara;

// Puts a guild battle deck together out of the player's cards.
struct GvGOrgUtil {
    ENUM(eRecommendType, CANCEL = -1, ANNIHILATION, DEFENSE, CHAIN, SPECIAL, RECOMMEND);
    struct Sides {
        std::vector<int64_t> attack, defence;  // their leaders first
    };
    // Those who may stand together, the strongest first.
    static std::vector<const OwnerChara*> Candidates();
    static Sides GetAtkDefDbIdList(eRecommendType type, std::vector<const OwnerChara*> candidates);
};

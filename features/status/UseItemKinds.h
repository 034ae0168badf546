#pragma once
#include "features/status/MenuUseItemStack.h"

// What the use-item window offers for each use type.
struct UseItemKind {
    ENUM(eWorth, POINTS, PERCENT);  // what an item restores: its first efficacy, or its second as a part of the maximum
    static constexpr int32_t STONES = 0;

    int32_t nameMessage;         // of the value that rises; 0: none
    int32_t cap;                 // at most this much
    std::vector<int32_t> items;  // ids in the list's order, STONES among them
    int32_t (*StoneCost)() = [] { return 0; };
    eWorth worth = eWorth::POINTS;

    static UseItemKind Of(MenuUseItemStackTypes::eUseType type);
    std::string Name() const;
    // That one item restores when the greatest value is `max`.
    int32_t Amount(int32_t itemId, int32_t max) const;
    // How many items may be used at once so that the cap holds.
    int32_t Limit(int32_t itemId, int32_t now, int32_t max) const;
};

#pragma once
#include "data/master/ParamItem.h"
#include "features/gacha/MenuGacha2Types.h"

// What a draw is paid with: how much of it the player has, and what it is called.
struct GachaMoney {
    static constexpr int32_t MEDAL_ITEM = 24;
    int32_t costType, itemId;  // the item counts for ITEM only

    static GachaMoney Of(const MenuGacha2Types::sGachaList& lineup);
    static GachaMoney Ticket(int32_t itemId) { return {MenuGacha2Types::eCostType::ITEM, itemId}; }
    bool IsStone() const { return costType <= MenuGacha2Types::eCostType::PAY_STONE; }
    int32_t Held() const;
    std::string Name() const;
    std::string Unit() const;  // the word behind an amount
    std::string Amount(int64_t amount) const;
    eRewardKind Kind() const;
    int32_t Value() const;  // with the kind, what its picture is
};

// What one draw and a series cost, and how many draws a series has; 0: none is offered.
struct GachaPrice {
    int32_t single = 0, series = 0, draws = 0;
    int32_t Of(int32_t count) const { return count <= 1 ? single : series; }
    // `again`: without what only the first draw or a victory brings.
    static GachaPrice Of(const MenuGacha2Types::sGachaList& lineup, int32_t held, bool again = false);
    static int32_t Affordable(const MenuGacha2Types::sGachaList& lineup, int32_t held);  // single draws
};

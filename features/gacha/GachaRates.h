#pragma once
#include "features/gacha/GachaLineup.h"
#include "net/commands/Gacha.h"

// How likely the draws of a lineup bring what, as its window lists it. Rates are hundredths of a percent.
struct GachaRates {
    ENUM(RATE_TYPE, NORMAL, BOX_GACHA, UNREGISTED);
    static constexpr int32_t NONE = -1;

    // One kind of draw: a single one, or so many of a series. Its rates stand at the places of the rarities.
    struct Column {
        int32_t count = 0;
        std::vector<int32_t> rates;
        int32_t At(size_t place) const { return place < rates.size() ? rates[place] : NONE; }
    };
    // One reward: a rate for each kind of draw.
    struct Row {
        int32_t kind = 0, value = 0;
        std::array<int32_t, 5> rates{NONE, NONE, NONE, NONE, NONE};
        int32_t maxCount = 0, remainCount = 0;  // in a box
        bool featured = false;
    };
    struct Table {
        std::vector<Column> columns;
        std::vector<Row> rows;                 // the featured ones first, then by rarity and rate
        const Column& At(size_t which) const;  // an empty one when there are fewer
    };

    GachaRates() = default;
    GachaRates(const NetGachaGetRate::DecodeData& reply, const MenuGacha2Types::sGachaList& lineup);
    static std::string Text(int32_t rate, const char* percent = "％");  // "0.25％", or "-"

    Table normal, chance, box, unregistered;
};

#pragma once
#include "engine/base/Base.h"

// The rows of a ranking's list: the entries of a page between the ways to the pages before and after it, and the bars
// where guilds rise and fall. Cells, values and the place of the player's own entry are read from them.
struct RankingRow {
    ENUM(eType, ENTRY, PREV_ARROW, NEXT_ARROW, UP_RANK_BAR, DOWN_RANK_BAR);
    eType type = eType::ENTRY;
    int32_t value = 0;  // which entry, or the rank with which the other page begins
    bool operator==(const RankingRow&) const = default;
};
struct RankingBars {
    int32_t up = -1, down = -1;  // before which entry, or after the last one; -1: none
    static RankingBars Find(const std::vector<int32_t>& ranks, int32_t upEndRank, int32_t downStartRank);
};
// Without a page size there is no way to other pages.
std::vector<RankingRow> RankingRows(size_t entries, int32_t topNo = 1, int32_t maxNo = 1, int32_t pageSize = 0,
                                    RankingBars bars = {});

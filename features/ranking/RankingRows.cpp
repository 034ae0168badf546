#include "features/ranking/RankingRows.h"

#include <algorithm>

RankingBars RankingBars::Find(const std::vector<int32_t>& ranks, int32_t upEndRank, int32_t downStartRank) {
    RankingBars bars;
    const auto count = static_cast<int32_t>(ranks.size());
    for (int32_t i = 0; i < count; ++i) {
        if (ranks[i] == upEndRank)
            bars.up = i + 1;
        else if (i == 0 && upEndRank > 0 && ranks[i] == upEndRank + 1)
            bars.up = 0;
        else if (ranks[i] == downStartRank)
            bars.down = i;
        else if (i == count - 1 && downStartRank > 0 && ranks[i] == downStartRank - 1)
            bars.down = count;
    }
    return bars;
}

std::vector<RankingRow> RankingRows(size_t entries, int32_t topNo, int32_t maxNo, int32_t pageSize, RankingBars bars) {
    using Type = RankingRow::eType;
    std::vector<RankingRow> rows;
    const auto count = static_cast<int32_t>(entries);
    if (pageSize > 0 && topNo > 1) rows.push_back({Type::PREV_ARROW, std::max(topNo - pageSize, 1)});
    for (int32_t i = 0; i <= count; ++i) {
        if (i == bars.up) rows.push_back({Type::UP_RANK_BAR});
        if (i == bars.down) rows.push_back({Type::DOWN_RANK_BAR});
        if (i < count) rows.push_back({Type::ENTRY, i});
    }
    if (pageSize > 0 && maxNo >= topNo + pageSize) rows.push_back({Type::NEXT_ARROW, topNo + pageSize});
    return rows;
}

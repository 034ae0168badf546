#include "data/master/PvPParam.h"

#include <algorithm>

PvPParamRewardLineup PvPParamRewardLineup::CreateAndInit(std::span<const int32_t> value_int_buf) {
    PvPParamRewardLineup lineup;
    auto& groups = lineup.m_PvPParamRewardLineup;
    for (auto row = value_int_buf; row.size() >= 4; row = row.subspan(4)) {
        auto group = std::find_if(groups.begin(), groups.end(), [&](auto& one) { return one.m_GroupId == row[0]; });
        if (group == groups.end()) group = groups.insert(group, {row[0], {}});
        group->m_detailList.push_back({row[1], row[2], row[3]});
    }
    return lineup;
}

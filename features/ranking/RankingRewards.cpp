#include "features/ranking/RankingRewards.h"

#include <algorithm>

#include "features/events/NetTowerCache.h"
#include "features/raid/NetRaidCache.h"
#include "features/ranking/MenuStackRanking.h"
#include "features/ranking/NetRankingCache.h"

using Type = RankingRewardCell::eRewardDispType;
using Kind = RankingKind::eRankingType;
using List = RankingTab::eList;
using Value = RankingRewards::Value;
using Values = RankingRewards::Values;

namespace {
std::vector<RewardList> Copy(const auto& rewards) {
    std::vector<RewardList> copies;
    for (auto& r : rewards)
        copies.push_back({.kind = r.kind,
                          .value = r.value,
                          .count = r.count,
                          .levelMax = r.levelMax,
                          .level = r.level,
                          .awaken = r.awaken,
                          .transcends = r.transcends});
    return copies;
}

Values Ranges(const auto& ranges, int64_t ownRank, Type type = Type::RANKING) {
    Values values;
    for (auto& range : ranges)
        values.push_back({.m_type = type,
                          .startRank = range.startRank,
                          .endRank = range.endRank,
                          .UserRankingNo = ownRank,
                          .rewardList = Copy(range.rewardList)});
    return values;
}
Values Arrivals(const auto& arrivals, int64_t own, Type type = Type::POINT) {
    Values values;
    for (auto& arrival : arrivals) {
        Value value{.m_type = type, .UserPoint = own};
        if constexpr (requires { arrival.circle; })
            value.point = arrival.circle, value.rewardList = Copy(arrival.circleRewardList);
        else if constexpr (requires { arrival.scratchRewardList; })
            value.point = arrival.point, value.rewardList = Copy(arrival.scratchRewardList);
        else
            value.point = arrival.point, value.rewardList = Copy(arrival.rewardList);
        values.push_back(std::move(value));
    }
    std::ranges::stable_sort(values, {}, &Value::point);
    return values;
}

// Who first reaches so many points takes the plate; the highest comes first.
Values Firsts(Type type) {
    Values values;
    for (auto& plate : NetTowerCache::Instance()->m_FirstComeRewardList)
        values.push_back({.m_type = type,
                          .point = plate.point,
                          .rewardFlg = plate.rewardFlg == 1,
                          .rewardList = Copy(plate.rewardList)});
    for (size_t i = 0; i < values.size(); ++i) values[i].rank = static_cast<int32_t>(values.size() - 1 - i);
    return values;
}

Values OfRaid(List list, const RankingPage* top) {
    const auto* cache = NetRaidCache::Instance();
    if (!cache) return {};
    if (list == List::RANK) return Ranges(cache->m_rankingRewardList, top ? top->myPointRank : 0);
    if (list == List::POINT) return Arrivals(cache->m_arrivalRewardList, top ? top->myEventPoint : 0);
    for (auto& kill : cache->m_killRewardList)
        if (kill.rarity == RankingPage::eRarity::SSR)
            return Arrivals(kill.arrivalRewardList, top ? top->KillCount[kill.rarity] : 0, Type::KILL);
    return {};
}
Values OfTower(List list) {
    using Of = NetTowerCache::RANKING_TYPE;
    const auto& tower = *NetTowerCache::Instance();
    if (list == List::RANK) return Ranges(tower.m_RankingRewardList, tower.GetRankByType(Of::TOTAL));
    if (list == List::HISCORE) return Ranges(tower.m_HighScoreRankingRewardList, tower.GetRankByType(Of::HISCORE));
    if (list == List::POINT) return Arrivals(tower.m_ArrivalRewardList, tower.GetRankingPointByType(Of::TOTAL));
    return Firsts(list == List::FIRST ? Type::TOWER_FIRST_ARRIVAL_REWARD : Type::TOWER_FIRST_ARRIVAL_REWARD_AMOUNT);
}
}  // namespace

Values RankingRewards::Make(Kind kind, List list, const RankingPage* top, const RankingPage* members) {
    if (kind == Kind::RAID) return OfRaid(list, top);
    if (kind == Kind::TOWER) return OfTower(list);
    const auto& event = MenuStackRanking::Opened();
    if (list == List::LAP) return Arrivals(event.lapRewards, event.reached, Type::CICLING);
    if (kind == Kind::SCRATCH && list == List::POINT) return Arrivals(event.scratchRewards, event.reached);
    const auto* cache = NetRankingCache::Instance();
    if (!cache) return {};
    if (list == List::RANK) return Ranges(cache->m_rankingRewardList, top ? top->myPointRank : 0);
    if (list == List::GUILD_POINT)
        return Arrivals(cache->m_guildArrivalRewardList, members ? members->myEventPoint : 0);
    return Arrivals(cache->m_arrivalRewardList, top ? top->myEventPoint : 0);
}

Values RankingRewards::Make(const NetDisputeGvgRankRewardList::DecodeData& reply, int32_t ownClass) {
    Values values;
    if (reply.rewardFlg != 1) return values;
    for (int32_t rank = 8; rank > 0; --rank) {
        decltype(reply.gvgRankRewardList) rewards;
        std::ranges::copy_if(reply.gvgRankRewardList, std::back_inserter(rewards),
                             [rank](auto& reward) { return reward.gvgRank == rank; });
        if (!rewards.empty())
            values.push_back(
                {.m_type = Type::RANK, .rank = rank, .UserRankingNo = ownClass, .rewardList = Copy(rewards)});
    }
    return values;
}

namespace {
// Ranges that bring nothing are left out.
Values WithHonors(const auto& ranges, int64_t ownRank, Type type) {
    Values values = Ranges(ranges, ownRank, type);
    for (size_t i = 0; i < values.size(); ++i) values[i].honorId = ranges[i].honorData.honorId;
    std::erase_if(values, [](auto& value) { return value.rewardList.empty(); });
    return values;
}
}  // namespace
Values RankingRewards::Make(const NetDisputeGvgMonthRewardList::DecodeData& reply) {
    return WithHonors(reply.rankingRewardList, reply.myPointRank, Type::MONTH_RANK);
}
Values RankingRewards::Make(const NetDisputeGvgUnityRewardList::DecodeData& reply, const RankingPage* own) {
    constexpr int32_t HIGHEST = 1;
    Values values =
        WithHonors(reply.rankingRewardList, own && own->LeagueZone == reply.leagueZone ? own->myPointRank : 0,
                   Type::GVG_WAR_RANKING);
    for (auto& value : values) value.DispHonor = reply.leagueZone == HIGHEST;
    return values;
}

int64_t RankingRewards::MissingToNext(const Values& values) {
    const auto next = std::ranges::find_if(values, [](auto& value) { return value.UserPoint < value.point; });
    return next == values.end() ? 0 : next->point - next->UserPoint;
}
int32_t RankingRewards::LastReached(const Values& values) {
    const auto last = std::find_if(values.rbegin(), values.rend(), [](auto& value) { return value.IsOwn(); });
    return last == values.rend() ? 0 : static_cast<int32_t>(values.rend() - last) - 1;
}

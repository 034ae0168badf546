#include "features/ranking/NetRankingCache.h"

#include "features/ranking/RankingPage.h"

void NetRankingCache::Create() { MakeKept("NetRankingCache"); }

namespace {
void TakeRewards(NetRankingCache& cache, const auto& reply) {
    cache.m_rankingRewardList = reply.rankingRewardList, cache.m_arrivalRewardList = reply.arrivalRewardList;
    cache.m_achieveClearCount = reply.achieveClearCount, cache.m_achieveRewardCount = reply.achieveRewardCount;
    cache.m_achieveCount = reply.achieveCount, cache.m_rank = reply.rank, cache.m_point = reply.point;
}
}  // namespace
void NetRankingCache::Renew(const Reply& reply) {
    TakeRewards(*this, reply);
    m_guildArrivalRewardList = reply.guildArrivalRewardList;
}
void NetRankingCache::Renew(const NetAssaultGetReward::DecodeData& reply) {
    TakeRewards(*this, reply);
    m_guildArrivalRewardList.clear();
}

void NetRankingCache::Renew(const RankingPage& guildMembers) {
    m_guildRank = guildMembers.myPointRank, m_guildPoint = guildMembers.myEventPoint;
}

void NetEventCommonGetRewardCom::OnSucceeded() {
    if (auto* cache = NetRankingCache::Instance()) cache->Renew(m_DecodeData);
    CommandCom::OnSucceeded();
}
void NetAssaultGetRewardCom::OnSucceeded() {
    if (auto* cache = NetRankingCache::Instance()) cache->Renew(m_DecodeData);
    CommandCom::OnSucceeded();
}

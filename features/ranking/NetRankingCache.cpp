#include "features/ranking/NetRankingCache.h"

#include "features/ranking/RankingPage.h"

void NetRankingCache::Create() { MakeKept("NetRankingCache"); }

void NetRankingCache::Renew(const Reply& reply) {
    m_rankingRewardList = reply.rankingRewardList;
    m_arrivalRewardList = reply.arrivalRewardList, m_guildArrivalRewardList = reply.guildArrivalRewardList;
    m_achieveClearCount = reply.achieveClearCount, m_achieveRewardCount = reply.achieveRewardCount;
    m_achieveCount = reply.achieveCount, m_rank = reply.rank, m_point = reply.point;
}

void NetRankingCache::Renew(const RankingPage& guildMembers) {
    m_guildRank = guildMembers.myPointRank, m_guildPoint = guildMembers.myEventPoint;
}

void NetEventCommonGetRewardCom::OnSucceeded() {
    if (auto* cache = NetRankingCache::Instance()) cache->Renew(m_DecodeData);
    CommandCom::OnSucceeded();
}

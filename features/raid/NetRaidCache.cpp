#include "features/raid/NetRaidCache.h"

#include "data/player/GameUser.h"

void NetRaidCache::Create() { MakeKept("NetRaidCache"); }

void NetRaidCache::RenewEventList(const ReplyList<RaidEventList>& events) {
    m_raidEvent = events.empty() ? nullptr : std::make_shared<RaidEventList>(events[0]);
}

void NetRaidCache::Renew(const NetRaidBossLevelUp::DecodeData& reply) {
    m_bossLevelList = reply.bossLevelList;
    RenewEventList(reply.raidEventList);
    GameUser::SetItemParamAccess(reply.userItemList);
}

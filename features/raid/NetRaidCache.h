#pragma once
#include "framework/sys/Singleton.h"
#include "framework/util/OfPlayer.h"
#include "net/commands/Raid.h"

// Keeps the raid's last replies.
class NetRaidCache : public SingletonBehaviour<NetRaidCache> {
public:
    static void Create();
    void Renew(const NetRaidBossLevelUp::DecodeData& reply);
    void Renew(const NetRaidRecoveryRaid::DecodeData& reply) { RenewEventList(reply.raidEventList); }
    void Renew(const NetRaidEndAttackRaid::DecodeData& reply) { m_raidResultListList = reply.raidResultList; }

    static inline OfPlayer<std::shared_ptr<RaidEventList>> m_raidEvent;  // the current one
    static const RaidEventList* raidEventList() { return m_raidEvent.get(); }
    ReplyList<RaidResultList> m_raidResultListList;
    ReplyList<NetRaidBossLevelUp::sBossLevelList> m_bossLevelList;

private:
    void RenewEventList(const ReplyList<RaidEventList>& events);
};

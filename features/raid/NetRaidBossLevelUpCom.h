#pragma once
#include "features/raid/NetRaidCache.h"
#include "net/LegionComBase.h"

// Spends items to raise the raid boss's level.
class NetRaidBossLevelUpCom : public CommandCom<NetRaidBossLevelUp> {
public:
    static constexpr int32_t ERR_NO_RAID = -22002;
    NetRaidBossLevelUpCom() : CommandCom({}, {ERR_NO_RAID}) {}

protected:
    void OnSucceeded() override {
        if (auto* cache = NetRaidCache::Instance()) cache->Renew(m_DecodeData);
        CommandCom::OnSucceeded();
    }
};

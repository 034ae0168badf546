#pragma once
#include "net/ApplyReply.h"
#include "net/LegionComBase.h"
#include "net/commands/Raid.h"

// Spends items to raise the raid boss's level.
class NetRaidBossLevelUpCom : public CommandCom<NetRaidBossLevelUp> {
public:
    static constexpr int32_t ERR_NO_RAID = -22002;
    NetRaidBossLevelUpCom() : CommandCom({}, {ERR_NO_RAID}) {}

protected:
    void OnSucceeded() override {
        NotBuilt("NetRaidCache: taking over the boss levels and raids of a reply");
        ApplyReply(m_DecodeData);
        CommandCom::OnSucceeded();
    }
};

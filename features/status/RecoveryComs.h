#pragma once
#include "features/events/NetTowerCache.h"
#include "features/raid/NetRaidCache.h"
#include "net/ApplyReply.h"
#include "net/CommandCom.h"
#include "net/commands/Pvp.h"
#include "net/commands/Quest.h"
#include "net/commands/Raid.h"
#include "net/commands/ScoutArena.h"
#include "net/commands/Tower.h"
#include "net/commands/Vip.h"

// Requests that refill something for items or stones. Each takes over what the reply says of the player, then reports;
// what fails goes to the error page.
template <class C>
class RecoveryCom : public CommandCom<C> {
public:
    ENUM(eKind, BREAK, DIAMOND, ITEM);
    void SetSendData(int32_t kind, int32_t itemId, int32_t count) {
        if constexpr (requires { this->m_Keys.kind; })
            this->m_Keys = {static_cast<int16_t>(kind), static_cast<int16_t>(itemId), count};
    }

protected:
    void OnSucceeded() override {
        auto& reply = this->m_DecodeData;
        if constexpr (requires { reply.userItemList; })
            if (reply.userItemList.empty()) reply.userItemList = {};  // the player still has what he had
        ApplyReply(reply);
        if constexpr (requires { NetRaidCache::Instance()->Renew(reply); })
            if (auto* cache = NetRaidCache::Instance()) cache->Renew(reply);
        if constexpr (requires { NetTowerCache::Instance()->Renew(reply); })
            if (auto* cache = NetTowerCache::Instance()) cache->Renew(reply);
        CommandCom<C>::OnSucceeded();
    }
};
using QuestRecoverQuestPointCom = RecoveryCom<NetQuestRecoverQuestPoint>;
using MenuRaidBtlRecoveryRaidCom = RecoveryCom<NetRaidRecoveryRaid>;
using PvpRecoveryCostCom = RecoveryCom<NetPvpRecoveryPvp>;
using TowerCostRecoveryCom = RecoveryCom<NetTowerRecoveryTower>;
using ScoutArenaRecoveryCostCom = RecoveryCom<NetScoutArenaRecoverScoutArena>;
using ScoutArenaExecGuildBuffCom = RecoveryCom<NetScoutArenaExecGuildBuff>;

class UseVipPassCom : public CommandCom<NetVipUseVipPass> {
public:
    void SetParams(int32_t itemId, std::function<void()> task);

protected:
    void OnSucceeded() override;
    std::function<void()> _finishAction;
};

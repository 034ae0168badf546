#pragma once
#include "features/raid/NetRaidCache.h"
#include "net/ComStack.h"
#include "net/CommandCom.h"

// The raid's requests. The cache has the answer before onSucceeded runs, and the player has read what a refusal says
// before onFailed does: that the boss has gone, or that there is no raid.
template <class C>
class NetRaidComBase : public CommandCom<C> {
public:
    explicit NetRaidComBase(typename C::Keys keys = {}) : CommandCom<C>(std::move(keys)) {
        this->m_WaitsForMessage = true;
    }

protected:
    void OnSucceeded() override {
        if (auto* cache = NetRaidCache::Instance()) cache->Renew(this->m_DecodeData);
        CommandCom<C>::OnSucceeded();
    }
};
using NetRaidBossLevelUpCom = NetRaidComBase<NetRaidBossLevelUp>;

// The event, for a screen that is being made: it says itself that there is none.
class NetRaidGetRaidEventListCom : public NetRaidComBase<NetRaidGetRaidEventList> {
public:
    NetRaidGetRaidEventListCom() { m_TellsRefusal = false; }
};

// Over a screen, which rests meanwhile. It hears whether it went well: void Screen::Answered(bool success).
//     AskRaid<NetRaidSendRaidRescue>({id, type}, this, &Screen::Answered);
template <class C, class T, class F>
void AskRaid(typename C::Keys keys, T* asker, F answered) {
    auto com = New<NetRaidComBase<C>>(std::move(keys));
    MenuMan::MenuStackPush(
        New<ComStack>(com, [com, hear = Late(asker, std::move(answered))] { hear(com->SuccessFg()); }));
}

#pragma once
#include "features/raid/NetRaidCache.h"
#include "features/raid/RaidTopRes.h"
#include "ui/home/HomeFormBase.h"

class UiBoostDtlLayout;
class UiNoticeLayout;

// What the raid's screen shows: where the player stands, the bosses that he can fight, how he calls one, and the quests
// that bring what calls them.
class RaidTopForm : public HomeForm<RaidTopRes> {
public:
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    void Root_Renew();
    bool InitForm() const { return m_InitForm; }
    const UQstList* Quest(int32_t panel) const;
    static std::optional<NetRaid::CallBossItem> CallItem();
    static int32_t LevelUpItem();  // -1: the event has none

    std::function<void(NetRaid::BossId)> OnBattle, OnResult;

private:
    void MakeBoosts();
    void RenewStanding(const RaidEventList& event);
    void RenewQuests(const RaidEventList& event);
    void RenewQuest(int32_t panel, int32_t difficulty);
    void RenewCall(const RaidEventList& event);
    void RenewBosses();
    Ptr<UiNoticeLayout> m_UiNoticeLayout;
    std::array<Ptr<UiBoostDtlLayout>, RaidTopRes::QUESTS> m_Boosts;
    bool m_InitForm = false, m_BossesChanged = false;
};

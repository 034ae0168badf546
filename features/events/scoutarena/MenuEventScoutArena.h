#pragma once
#include "features/events/MenuEventBase.h"
#include "ui/home/MenuFlow.h"

class BoostDtlForm;
class EventScoutArenaLayoutForm;
class EventScoutArenaLayoutRes;
struct BoostDtlRes;

// The scout arena: the player scouts characters for it, forms his decks of them, and fights others.
class MenuEventScoutArena : public MenuFlow<MenuEventBase> {
public:
    MenuEventScoutArena();
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    void AnimOut() override;
    static bool IsEventEnd(const UserQuestOpList* event);  // none: it is over

private:
    void RequestEventInfo(std::function<void()> then);
    void TakeEventInfo(bool keepOpponent);
    void ShowRankings();
    void Pressed(int32_t press);
    void ShowInformation();
    void SpendFor(bool guildBuff, int32_t needed = 0);

    bool TellIfOver();
    void StartBattle();
    void TellRefused();
    void AskRenewal();
    void OfferOthers();

    void AskScout(int32_t type);
    void ShowLineup(int32_t type);
    void Scout(int32_t type, int32_t count);

    Ptr<EventScoutArenaLayoutRes> m_eventLayoutRes;
    Ptr<EventScoutArenaLayoutForm> m_eventLayoutForm;
    Ptr<BoostDtlRes> m_BoostRes;  // a campaign that makes fights cheaper
    Ptr<BoostDtlForm> m_BoostForm;
    bool m_HasInfo = false, m_EnableCostCount = true, m_ResetEnable = false;
};

#pragma once
#include "features/events/MenuEventBase.h"
#include "features/events/NetTowerCache.h"
#include "ui/home/MenuFlow.h"

class BoostDtlForm;
class EventTowerLayoutForm;
class EventTowerLayoutRes;
struct BoostDtlRes;

// The tower: two fights with decks and a strength of their own, and two rankings.
class MenuEventTower : public MenuFlow<MenuEventBase> {
public:
    MenuEventTower();
    ~MenuEventTower() override;
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    void AnimOut() override;
    static void Reload();                                  // when the player comes back to the game
    void on_click_shop();                                  // where the event's things are sold
    static bool IsEventEnd(const UserQuestOpList* event);  // none: it is over

private:
    using Difficulty = NetTowerCache::QUEST_DIFFICULTY;
    void Begin();
    void PressedRight(eUiBtnType type);
    void PressedLeft(eUiBtnType type);
    void on_click_sally(int32_t difficulty);
    void on_click_reload();
    void on_click_info();
    Ptr<BoostDtlForm> CreateBadge(const Ptr<BoostDtlRes>& badge);

    Ptr<EventTowerLayoutRes> m_eventLayoutRes;
    Ptr<EventTowerLayoutForm> m_eventLayoutForm;
    Ptr<BoostDtlRes> m_BoostHardRes, m_BoostNormalRes;  // a campaign that makes fights cheaper
    int32_t m_nowType = NetTowerCache::RANKING_TYPE::HISCORE;
    bool m_HasList = false, m_EventStaminaBoostFlg = false, m_Told = false;
    WindowPlace m_Place;
};

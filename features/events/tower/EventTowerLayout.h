#pragma once
#include "features/events/EventLayoutResBase.h"
#include "features/events/MenuEventBase.h"
#include "ui/home/HomeFormBase.h"

class UiNoticeLayout;

// The tower's front: its name and period, the strength for its fights, the ways into them, and how the player stands.
class EventTowerLayoutRes : public EventLayoutResBase {
public:
    ENUM(eUI, TR, TL, BL, BR, BG_EFF, BG_EFF_2, NUM);
    EventTowerLayoutRes();
    void Setup(const MenuEventBase::Event_t& event);
    void ContInit() override;

private:
    const MenuEventBase::Event_t* m_Event = nullptr;  // the menu's
};

class EventTowerLayoutForm : public HomeForm<EventTowerLayoutRes> {
public:
    using eUI = EventTowerLayoutRes::eUI;
    std::function<void(eUI part, eUiBtnType type)> OnClick;

    EventTowerLayoutForm();
    ~EventTowerLayoutForm() override;
    void Setup(const MenuEventBase::Event_t& event, bool ended) { m_questOpData = &event, m_isEventEnd = ended; }
    void SetActive(bool active) override;
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    bool IsShown() const { return m_Shown; }

    void ReloadAll();
    void SetRanking(int32_t type);  // NetTowerCache::RANKING_TYPE

    Ref<GameUiObject> m_ConnectObjectHard, m_ConnectObjectNormal;  // the badges of a campaign

private:
    GameUiObject& Ui(eUI part) const { return (*m_Res)[part]; }
    void SetFit(eUI part, int32_t text, const std::string& words);
    void ShowEnd();
    void ShowStamina();
    const MenuEventBase::Event_t* m_questOpData = nullptr;
    Ptr<UiNoticeLayout> m_UiNoticeLayout;
    bool m_isEventEnd = false, m_Shown = false;
};

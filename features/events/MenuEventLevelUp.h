#pragma once
#include "features/events/MenuEventQuestList.h"
#include "framework/screen/FormBase.h"

class UiNoticeLayout;

class EventLevelUpLayoutRes : public EventLayoutResBase {
public:
    ENUM(eUI, FR, TL, TR);  // the last one lies above the others
    EventLevelUpLayoutRes();
    void ContInit() override;
    CardItemLayout& SallyItem() const { return Icon(0); }
    std::string m_Logo, m_GachaBanner;
};

// What stands around the quests: the event's name and time, what the player has of its items, his rank and his way to
// the next reward, and the buttons that lead on.
class EventLevelUpLayoutForm : public FormBase {
public:
    using eUI = EventLevelUpLayoutRes::eUI;
    void Setup(Ptr<EventLevelUpLayoutRes> res, const MenuEventBase::Event_t& event);
    void Destroy() override;
    void SetActive(bool active) override;
    void UpdateRankingText();
    void ResUpdateForClose();  // its fights are over

private:
    Ptr<EventLevelUpLayoutRes> m_Res;
    const MenuEventBase::Event_t* m_questOpData = nullptr;  // the menu's
    Ptr<UiNoticeLayout> m_UiNoticeLayout;
};

// The event in which the players fight for points. Each of its fights costs an item, which is found on the quest map.
class MenuEventLevelUp : public MenuEventQuestList {
public:
    MenuEventLevelUp();
    ~MenuEventLevelUp() override;
    void ResInsert() override;
    void FormInsert() override;

private:
    bool IsFormReady() const override { return m_eventLayoutForm; }
    void ShowGuide() override;
    void Retry(const Quest& quest) override;
    std::string AutoDrama() const override { return CheckAutoDrama(true); }

    void SetUpButtons();
    void SelectQuest(const Quest& quest) override;
    void UpdateRankingText() override;
    QuestRoad::Wait AskForItem();

    Ptr<EventLevelUpLayoutRes> m_eventLayoutRes;
    Ptr<EventLevelUpLayoutForm> m_eventLayoutForm;
    bool m_Asked = false;
    QuestRoad::Wait m_Answer = QuestRoad::Wait::WAIT;
};

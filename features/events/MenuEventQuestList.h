#pragma once
#include "features/events/EventLayoutResBase.h"
#include "features/events/EventQuestPanels.h"
#include "features/events/MenuEventQuests.h"

class GameUiObject;
class LayoutUGUIScrollSupport;
struct BoostDtlRes;

// The base of the events that show the fights of their first folder in a list, and how the player stands among others.
class MenuEventQuestList : public MenuEventQuests {
public:
    ~MenuEventQuestList() override;
    void ComInsert() override;
    void ResInsert() override;  // overriders call it last
    void ContMain() override;

protected:
    // The layouts of a fight and of one that cannot be fought yet.
    struct Files {
        const char *normal = "m_event/sub_m_event_list", *locked = "m_event/sub_m_event_list_lock";
    };
    MenuEventQuestList(int32_t eventType, std::string bgm, Files files);
    virtual void SelectQuest(const Quest& quest) = 0;
    virtual void UpdateRankingText() = 0;                                    // perhaps before there is a form
    void CreatePanels(GameUiObject& list);                                   // into its scroll area
    void SetPress(GameUiObject& part, std::function<void(eUiBtnType)> act);  // only while nothing else goes on
    void OpenStories();
    void OpenMissions(int32_t tab);
    void OpenShop(int32_t tab);
    void OpenRanking(int32_t type);
    void BuyScratches(bool gold, std::function<void()> closed);  // and on to where they are scratched
    void ShowForm(bool shown) override;
    void MoveForm(bool in) override;
    // Those that are listed; the first folder's, unless a screen has others.
    virtual std::vector<Quest> Quests() const;
    const std::vector<Ptr<EventListBaseForm>>& Panels() const { return m_eventPanelListForm; }
    Ptr<EventLayoutResBase> m_Layouts;  // all of the screen's

private:
    const int32_t m_Kind;
    const Files m_Files;
    Ptr<EventListRes> m_eventListRes;
    std::vector<Ptr<BoostDtlRes>> m_boostDtlResList;
    std::vector<Ptr<EventListBaseForm>> m_eventPanelListForm;
};

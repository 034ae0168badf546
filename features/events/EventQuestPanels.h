#pragma once
#include "features/quest/MenuQuest2Types.h"
#include "framework/screen/FormBase.h"
#include "ui/home/HomeResBase.h"

class BoostDtlForm;
class CardItemLayout;

// The layouts of an event's quests, each with its cards: what all goals bring, and the item that a fight or the way to
// it costs.
class EventListRes : public HomeResBase {
public:
    struct Element {
        Ptr<GameUiObject> panel;
        Ptr<CardItemLayout> reward, item;
    };
    void Setup(std::vector<std::string> files) { m_Files = std::move(files); }  // one a panel
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;
    std::vector<Element> m_Elements;

private:
    std::vector<std::string> m_Files;
};

// The layout of an event's missions, behind everything else on its canvas.
class EventMissionListRes : public HomeResBase {
public:
    void Setup(std::string file) { m_File = std::move(file); }
    void ContLoad() override;
    void ContInit() override;
    void Destroy() override;
    GameUiObject* UiObject() const { return m_UiObject; }

private:
    std::string m_File;
    Ptr<GameUiObject> m_UiObject;
};

// A quest in an event's list. The kinds below differ in what they show.
class EventListBaseForm : public FormBase {
public:
    using Quest = std::shared_ptr<MenuQuest2Types::sUserQuestList>;
    ~EventListBaseForm() override;
    void Setup(const EventListRes::Element& element, Ptr<BoostDtlForm> boost = {});
    void DisplayUpdate(Quest quest);
    void DisplayUpdateRealTime();          // what it costs follows what the player has
    void SetActive(bool active) override;  // its touches, for a while
    void SetDispActive(bool active) const { m_UiObj->SetActive(active); }
    GameUiObject* UiObject() const { return m_UiObj; }
    const Quest& userQuestList() const { return m_userQuestList; }

    std::function<void(const Quest&quest)> OnQuest, OnDrama;       // its own button, and that of its story
    std::function<Quest(int32_t mQuestId)> SearchIdQuestDataFunc;  // for what a locked one waits for
    // What condition 0 to 2 asks for; empty where the panel cannot tell.
    static std::string QuestFreeText(const MenuQuest2Types::sUserQuestList& quest, size_t condition,
                                     const std::function<Quest(int32_t mQuestId)>& find);

protected:
    virtual void Show() = 0;
    virtual void Place() {}  // the cards, once
    const MenuQuest2Types::sUserQuestList& Data() const { return *m_userQuestList; }
    std::string Condition(size_t condition) const { return QuestFreeText(Data(), condition, SearchIdQuestDataFunc); }
    void ShowPlate();
    void ShowGoals();
    bool ShowReward(int32_t text);
    void ShowBoost(bool open);
    void ShowStoryButton(bool open);

    Ptr<GameUiObject> m_UiObj;
    Ptr<CardItemLayout> m_Reward, m_Item;
    Ptr<BoostDtlForm> m_BoostDtlForm;
    Quest m_userQuestList;
    int32_t m_CostText = 10;
};

class EventListNormalForm : public EventListBaseForm {
    void Place() override;
    void Show() override;
};
class EventListLockForm : public EventListBaseForm {
    void Show() override;
};
class EventListDramaOnlyForm : public EventListBaseForm {
    void Show() override;
};

// One of the three fights of a day in the collectors' event.
class EventListQuestForm : public EventListBaseForm {
public:
    EventListQuestForm() { m_CostText = 1; }
    // Before it is filled. An extra fight has a look of its own.
    void SetBattleNumber(int32_t number, bool extra = false) { m_Number = number, m_IsExtra = extra; }
    void UpdateLockStatus(bool locked);
    static std::string GetOrbTextureName(int32_t number);  // 0 open, 1 with all goals, 2 won
    static int32_t OrbOf(const MenuQuest2Types::sUserQuestList* quest);

private:
    void Place() override;
    void Show() override;
    void ShowNumber();
    int32_t m_Number = 1;
    bool m_IsExtra = false;
};

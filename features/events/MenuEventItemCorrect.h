#pragma once
#include <map>

#include "features/events/EventLayoutResBase.h"
#include "features/events/EventQuestPanels.h"
#include "features/events/MenuEventQuests.h"
#include "framework/screen/FormBase.h"

class HomeWindowRes;
struct BoostDtlRes;

class EventItemCorrectLayoutRes : public EventLayoutResBase {
public:
    ENUM(eLayout, BC, TC, BR, TR, TL, CC, QUEST_INFO);  // the last one lies above the others
    EventItemCorrectLayoutRes();
    ~EventItemCorrectLayoutRes() override;
    void Setup(const UserQuestOpList& event, const BannerList* currentEvent);
    void ContLoad() override;
    void ContInit() override;
    void Destroy() override;
    // Behind the fights of a day.
    void QuestInfoBgSetup(int32_t imageId);
    GameUiObject* UiObjUnlockEffect() const { return m_uiObjUnlockEffect; }

private:
    Ptr<GameUiObject> m_uiObjUnlockEffect;
    std::map<std::pair<size_t, std::string>, std::string> m_Faces, m_Pictures;
    int32_t m_curLoadedQuestInfoBgTextureID = -1;
};

// What lies around the days: the event's name and time, what the player has collected, and the ways to the shop, to the
// story so far and to another event.
class EventItemCorrectLayoutForm : public FormBase {
public:
    using eLayout = EventItemCorrectLayoutRes::eLayout;
    void Setup(Ptr<EventItemCorrectLayoutRes> res, const MenuEventBase::Event_t& event, const BannerList* currentEvent);
    void SetActive(bool active) override;
    void PlayInOutAnim(bool in);
    void PlayInOutAnim_QuestInfo(bool in);
    void QuestInfoUpdate(const MenuQuest2Types::sUserQuestFolderList& folder, const DateTime* day);

    // A lock breaks in that view of the day's board.
    void PlayUnlockAnim(const std::string& view);
    bool IsUnlockEffectEnd() const;  // it has burst
    bool IsUnlockAnimEnd() const;
    void RemoveUnlockAnimLayout();

private:
    Ptr<EventItemCorrectLayoutRes> m_eventLayoutRes;
    std::string m_unlockAnimTopLayout;
    bool m_isQuestInfoShow = false;
};

// A day of the event: how its three fights stand, or when it opens.
class EventListDateForm : public FormBase {
public:
    using Folder = std::shared_ptr<MenuQuest2Types::sUserQuestFolderList>;
    void Setup(Ptr<GameUiObject> panel, Folder folder, DateTime day);
    void Update();
    void SetActive(bool active) override;
    const Folder& GetFolder() const { return m_Folder; }
    const DateTime& TargetStartDt() const { return m_targetStartDateTime; }
    GameUiObject* UiObject() const { return m_UiObj; }
    std::function<void()> OnOpen;

private:
    Ptr<GameUiObject> m_UiObj;
    Folder m_Folder;  // none: it has not begun
    DateTime m_targetStartDateTime;
};

// The event that goes from day to day. A day has three fights; what opens the harder ones is collected in the others.
class MenuEventItemCorrect : public MenuEventQuests {
public:
    static constexpr size_t MAX_QUEST_PANEL_NUM = 3;
    MenuEventItemCorrect();
    ~MenuEventItemCorrect() override;
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    void ContRelease() override;

    // 1 to 99 in the old way of writing; nothing for any other number.
    static std::string GetKanjiNumberText(int32_t num);
    static std::pair<std::string, std::string> GetKanjiMonthDateText(DateTime date);

private:
    bool IsFormReady() const override { return m_eventLayoutForm; }
    void ShowForm(bool shown) override;
    void MoveForm(bool in) override;
    void ShowGuide() override;
    void Retry(const Quest& quest) override;

    void AcceptBannerList(const std::vector<BannerList>& banners);
    void CreateDays();
    void CreateBoard();
    void SetUpButtons();
    void OpenDay(size_t day);
    void CloseDay();
    void OpenSynopsis();
    void OpenCurrentEvent();

    void SelectQuest(const Quest& quest);
    std::string WhyLocked(const Quest& quest) const;
    void Unlock(const Quest& quest);
    void ContUnlock();

    Ptr<EventItemCorrectLayoutRes> m_eventLayoutRes;
    Ptr<EventListRes> m_eventListQuestRes;
    Ptr<HomeWindowRes> m_eventListDateRes;
    std::vector<Ptr<BoostDtlRes>> m_boostDtlResList;
    Ptr<EventItemCorrectLayoutForm> m_eventLayoutForm;
    std::vector<Ptr<EventListQuestForm>> m_eventPanelListForm;
    std::vector<Ptr<EventListDateForm>> m_eventDateForm;
    std::optional<BannerList> m_CurrentEventBannerList;
    std::optional<size_t> m_openDateIdx;
    Ref<EventListQuestForm> m_Unlocking;  // its lock breaks
    bool m_Muted = false;                 // while the page with the story is open
};

#pragma once
#include "features/events/EventDramas.h"
#include "features/events/EventQuestOp.h"
#include "framework/screen/UiButtonTypes.h"
#include "net/CommandCom.h"
#include "ui/home/MenuHomeBase.h"

// The base of every event's screen: asks for the event with its quests, and has the event's stories, music and pictures
// that explain it. When the event is over, or refused, it says so and leads home; then there is no Event().
class MenuEventBase : public MenuHomeBase {
public:
    using Event_t = EventQuestOp::sUserQuestOpList;
    using Quest = std::shared_ptr<MenuQuest2Types::sUserQuestList>;
    void ComInsert() override;
    void FormInsert() override { m_FormsMade = true; }
    void ContMain() override;
    virtual void AnimOut() {}

protected:
    explicit MenuEventBase(int32_t eventType, std::string bgm = "bgm_event_lvup_top")
        : m_eventType(eventType), m_defaultBgmName(std::move(bgm)) {}

    virtual bool IsOffered() const { return Event(); }  // else it says so
    Event_t* Event() const { return m_List.userQuestOpList.empty() ? nullptr : m_List.userQuestOpList[0].get(); }
    const EventQuestOp::sEventOpList& List() const { return m_List; }
    Quest GetSelectQuestData(int64_t inQuestId) const;
    Quest GetSelectQuestDataFromMasterQuestId(int32_t inMQuestId) const;
    void UnlockQuestFlg(int64_t inQuestId, int32_t inValue);
    const NetQuestGetQuestOpList::QuestFolderDateList* GetQuestFolderDateList(int32_t folderId) const;

    std::vector<std::string> getTutorialImageList() const;
    void ShowTutorialWindow(int32_t urlType) const;
    // With a button for the characters who bring a bonus (SpecialCharaWindowMenu::eSpecialEventType).
    void ShowTutorialWindowWithSpecial(int32_t urlType, int32_t eventType) const;
    bool CheckAutoTutorial() const { return Event() && Event()->prologueFlg == AUTOMATIC; }
    // The story to play at once, or none. Some events begin with the prologue also for who comes only at the end.
    std::string CheckAutoDrama(bool prologueFirst = false) const;
    const std::string& BgmName() const {
        return Event() && !Event()->bgmName.empty() ? Event()->bgmName : m_defaultBgmName;
    }
    void PlayEventBgm() const;
    void OpenEventPage() const;  // its web page, when another screen has asked for it
    // With the screen's way out.
    void SceneTransition(SceneHomeTypes::SceneTab tab, Ptr<SceneHomeTypes::sSceneTransitionArgument> argument = {},
                         bool isPrevTransition = false);

    static constexpr int32_t AUTOMATIC = 2;  // a story that has not been seen
    EventDramaOnlyMode m_dramaOnlyMode;
    EventDramaMode m_dramaMode;

private:
    void LeaveHome(eUiBtnType answer);
    const int32_t m_eventType;
    const std::string m_defaultBgmName;
    EventQuestOp::sEventOpList m_List;
    bool m_FormsMade = false, m_Refused = false, m_Told = false;
};

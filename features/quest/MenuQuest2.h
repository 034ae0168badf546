#pragma once
#include <map>

#include "features/quest/QuestRoad.h"
#include "features/quest/QuestSelectForm.h"
#include "features/quest/QuestSelectTitleForm.h"
#include "features/quest/QuestSortWindow.h"
#include "features/quest/QuestTitlePanelCell.h"
#include "framework/screen/MenuBase.h"
#include "ui/home/HeaderAndBar.h"

class BoostDtlRes;
class QuestChapterClearRes;
class QuestEventLayoutRes;
class QuestMainLayoutRes;
class QuestSelectPanelForm;
class QuestSelectPanelRes;
class QuestSelectTitleRes;
class QuestTopLayoutRes;
class UiVariableSizeScrollList;

// The quest map: a board with the kinds of quests, then the folders of one kind, in the open one its quests. Characters
// have a list of their own; one is chosen, and his quests follow beside him.
class MenuQuest2 : public MenuBase, public MenuQuest2Types {
public:
    MenuQuest2();
    ~MenuQuest2() override;
    void ResInsert() override;
    void FormInsert() override;
    bool IsFinish() override { return true; }

    // From the stack, which fetched them.
    QuestDataList m_QuestDataList;
    QuestSelectForm::Events m_EventList;
    std::vector<RsvUnitList> m_ReserveUnitList;
    eTabKind m_StartTab = eTabKind::NONE;  // none: the board
    int32_t m_StartPart = 0;               // its id
    // Guild battles against the computer are the last part of the SUB tab, whichever list came first.
    void SetPvEData(std::shared_ptr<sQuestDataList> data) { m_PvEData = std::move(data); }
    void JoinPvEData();
    void SortWeekdays();
    bool m_BattleReturn = false;  // the folder of the last fight opens again

private:
    using Folder = std::shared_ptr<sUserQuestFolderList>;
    using Rows = std::vector<std::shared_ptr<sQuestPanelData>>;
    static constexpr int32_t TITLES = 8, PANELS = 8, CHARAS = 24, PARTS = 5;

    void BuildRows();
    void BuildForm();
    void JobExec();
    void Open(eTabKind tab);
    void OpenCharacter(int32_t folderId);
    void Back();
    void BackToBoard();
    void SetBack(bool on);
    void ChangeTab(eTabKind tab);
    void NewList();  // for other rows
    void ShowRows(bool fromStart);
    void BuildRoad();
    void SelectQuest(std::shared_ptr<sUserQuestList> quest);
    void LeaveFor(SceneHomeTypes::SceneTab tab, SceneHome::Argument argument, bool is_prev_transition);
    void ViewStory(const sUserQuestList& quest);
    void ShowRead(int64_t userQuestId);

    using CharaFilter = QuestSortLayoutForm::FilterData;
    void SortWindowOpen();
    void SetFilterData(const CharaFilter& data);

    // --- Story quests, and what is told after a fight (MenuQuest2News.cpp)
    void PlayStory(const std::string& id, std::function<void()> then);
    void PlayStoryQuest(std::shared_ptr<sUserQuestList> quest);
    void StoryCleared(const NetQuestClearQuest::DecodeData& reply);
    void ReturnFromBattle();  // to where the last quest stands
    void TellNews();          // one thing after the other
    void ShowNewChapter();
    void LeaveIfAsked(eUiBtnType answer);
    std::string OpenedPlace();
    void OpenQueued();
    void PlayEffect(GameUiObject* effect, GameUiObject* place, const char* view, const char* layer,
                    std::function<void()> burst, std::function<void()> then);
    void ContEffect();

    // --- Locked folders
    void UnlockFolder(int32_t listIndex);
    void PayForFolder(int32_t folderId, int16_t kind);
    void ShowUnlocked(int32_t folderId);
    void TellPeriodOver();

    // --- Events
    void ShowEvent();
    void OpenEvent();
    void ShowEventGuide();
    void OpenEventShop();
    void OpenEventMissions();
    void OpenEventRanking();
    bool HasOwnQuests() const;  // the event that is shown
    const sOpEventList* Event() const;
    eDifficultyState* Remembered(eTabKind tab);  // the player's choice; none: the kind has one difficulty

    const sUserDifficultyList* Difficulty() const;
    std::vector<Folder> Folders() const;  // of the part that is shown
    Rows MakeRows() const;
    static void AddQuests(Rows& rows, const sUserQuestFolderList& folder);
    QuestSelectBaseTitleForm::Folder MakeBar(const sUserQuestFolderList& folder, int32_t index) const;
    bool IsCharacterList() const { return m_Tab == eTabKind::CHARA && m_OpenFolder < 0; }
    Vec2 SizeOf(const sQuestPanelData& row) const;
    QuestSelectForm::Icon Icon(GameUiObject* layout);
    Ptr<BoostDtlForm> Boost();

    Ptr<QuestTopLayoutRes> m_TopRes;
    Ptr<QuestMainLayoutRes> m_MainRes;
    Ptr<QuestEventLayoutRes> m_EventRes;
    Ptr<QuestSelectTitleRes> m_TitleRes, m_CharaRes;
    Ptr<QuestSelectPanelRes> m_PanelRes;
    Ptr<QuestChapterClearRes> m_ChapterClearRes;
    std::vector<Ptr<BoostDtlRes>> m_BoostRes;
    size_t m_BoostsUsed = 0;
    Ptr<QuestSelectRes> m_Res;
    Ptr<QuestSelectForm> m_Form;
    std::vector<Ptr<QuestSelectTitleForm>> m_Titles;
    std::vector<Ptr<QuestSelectCharaTitleForm>> m_Charas;
    std::vector<Ptr<QuestSelectPanelForm>> m_Panels;

    QuestTitlePanelCell::QuestTitleArgument m_CellForms;
    size_t m_NextTitle = 0, m_NextPanel = 0;
    bool m_CharacterCells = false;
    Ref<UiVariableSizeScrollList> m_List;
    Rows m_Rows;
    eTabKind m_Tab = eTabKind::NONE;
    eDifficultyState m_Difficulty = eDifficultyState::NORMAL;
    int32_t m_Part = 0, m_OpenFolder = -1;  // the part's place, the folder's id
    bool m_Shown = false, m_ListReady = false, m_InStory = false, m_NewChapter = false;
    CharaFilter m_CharaQuestFilterData = CharaFilter::FromOptions();
    bool m_LeadsHome = false;
    // An effect over a folder's bar: when it bursts, and what follows.
    struct {
        Ref<GameUiObject> effect, place;
        const char *view = "", *layer = "";
        std::function<void()> burst, then;
    } m_Effect;
    HeaderAndBarOff m_BarsOff;
    std::function<void()> m_AfterStory;
    std::shared_ptr<sQuestDataList> m_PvEData;
    std::string m_AreaUnlockName;
    eDifficultyState m_StoryDifficulty = eDifficultyState::NORMAL, m_OriginalDifficulty = eDifficultyState::NORMAL,
                     m_GoldDifficulty = eDifficultyState::NORMAL;
    Ptr<QuestRoad> m_Road;
    BackKey m_BackKey;
};

#pragma once
#include <map>

#include "engine/base/Task.h"
#include "features/quest/QuestRoad.h"
#include "features/quest/QuestSelectForm.h"
#include "features/quest/QuestSelectTitleForm.h"
#include "features/quest/QuestSortWindow.h"
#include "features/quest/QuestTitlePanelCell.h"
#include "framework/screen/MenuBase.h"
#include "ui/GameUiDialogMain.h"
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
struct BoostVipRes;

// The quest map: a board with the kinds of quests, then the folders of one kind, in the open one its quests. Characters
// have a list of their own; one is chosen, and his quests follow beside him.
//
// What moves by itself is a task. While one runs, nothing can be touched and the back key rests; both follow from the
// screen's state in ContTouches.
class MenuQuest2 : public MenuBase, public MenuQuest2Types {
public:
    MenuQuest2();
    ~MenuQuest2() override;
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    bool MayLeave() override;

    // From the stack, which fetched them; what is missing comes while the map is shown.
    QuestDataList m_QuestDataList;
    QuestSelectForm::Events m_EventList;
    std::vector<RsvUnitList> m_ReserveUnitList;
    eTabKind m_StartTab = eTabKind::NONE;  // none: the board
    int32_t m_StartPart = 0;               // its id
    int64_t m_StartEvent = -1;
    bool m_BattleReturn = false;  // the folder of the quest that was fought or looked at opens again
    // Guild battles against the computer are the last part of the SUB tab, whichever list came first.
    void SetPvEData(std::shared_ptr<sQuestDataList> data) { m_PvEData = std::move(data); }
    // What the first clear has brought. After a fight the result screen tells of it; after a story the map does.
    static bool FirstClearItemRender();
    void MenuItemWindowCloase();
    // The last one of that name.
    static std::shared_ptr<sUserQuestList> SearchQuestTest(const MenuQuest2Types::Folders& folders,
                                                           const std::string& questName);

private:
    using Folder = std::shared_ptr<sUserQuestFolderList>;
    using Rows = std::vector<std::shared_ptr<sQuestPanelData>>;
    using Quest = std::shared_ptr<sUserQuestList>;
    static constexpr int32_t ROWS = QuestSelectResTypes::ROWS, CHARAS = 24, CHARAS_IN_LINE = 4, PARTS = 5;

    void BuildForm();
    void BuildRows();
    void JobExec();
    void Enter();  // where it was asked to begin
    void ContTouches();

    // --- The lists of the other kinds (MenuQuest2.cpp)
    void ContLoading();
    void SetData(eTabKind tab, std::shared_ptr<sQuestDataList> data);  // none: the guild battles
    eComStep ComStep() const;
    void JoinPvEData();
    void SortWeekdays();
    void ShowMarks();  // which kinds have something new

    // --- From one view to another
    void Open(eTabKind tab);
    bool ChangeTab(eTabKind tab);  // false: its list is still to come
    bool IsUsable(eTabKind tab) const;
    void KeepPlace(int64_t openQuest = -1);
    void SelectPart(int32_t part);
    void OpenCharacter(int32_t folderId);
    void CloseCharacter();
    void BackToBoard();
    void OpenBoard();
    void PrevMode();  // the header's back button
    void SetBack(bool on);
    void Back(bool key);

    // --- The list and its moves (MenuQuest2List.cpp)
    void NewList();  // for other rows
    void ContList();
    void ListCame();
    void ShowRows(float top);  // from there on
    void UpdateRows();         // where it stands
    float Top() const;
    void SetTop(float top);
    float BarTop(int32_t folderId) const;  // where its bar lies
    float OpenHeight() const;              // of the open folder's quests
    int32_t FolderIndex(int32_t folderId) const;
    void PinBar(int32_t folderId);  // none: -1
    void PlacePinnedBar();
    void MakeRoom(bool room);

    struct Ease {
        float rate, growth, highest, tolerance;  // of the way that is left, a frame; its growth a second
    };
    static constexpr Ease FOLDER_EASE{0.2f, 3, 0.5f, 5}, CHAPTER_EASE{0.2f, 0.8f, 0.4f, 2};
    bool IsMoving() const { return m_ListReady || !m_Tasks.IsEmpty(); }
    void StopMoves();  // another view comes
    Task ScrollTo(float top, Ease ease);
    Task RollIn();
    Task RollPanels(const char* from, const char* to);
    Task ChangeBars();
    Task OpenFolder(int32_t folderId);
    Task CloseFolder();
    Task PlayNewChapter();
    Task PlayEffect(Ref<GameUiObject> effect, std::string layer, std::function<void()> burst);

    const sUserDifficultyList* Difficulty() const;
    int32_t PartId() const;               // of the part that is shown
    std::vector<Folder> Folders() const;  // of the part that is shown
    Rows MakeRows() const;
    void AddQuests(Rows& rows, const sUserQuestFolderList& folder) const;
    QuestSelectBaseTitleForm::Folder MakeBar(const sUserQuestFolderList& folder, int32_t index) const;
    bool IsCharacterList() const { return m_Tab == eTabKind::CHARA && m_OpenFolder < 0; }
    Vec2 SizeOf(const sQuestPanelData& row) const;
    QuestSelectForm::Icon Icon(GameUiObject* layout);
    Ptr<BoostDtlForm> Boost();

    // --- A quest
    void BuildRoad();
    void SelectQuest(Quest quest);
    void SetWay();
    void LeaveFor(SceneHomeTypes::SceneTab tab, SceneHome::Argument argument, bool is_prev_transition);
    void ViewStory(const sUserQuestList& quest);
    void ShowRead(int64_t userQuestId);
    QuestSelectPanelForm* SearchQuestPanelFormUserQuestId(int64_t userQuestId) const;  // none: it is not on the screen
    Quest SearchQuest(eTabKind tab, const std::function<bool(const sUserQuestList&)>& is) const;
    bool GetTutorialMarkFlag() const { return IsGuideNeeded(m_QuestDataList[eTabKind::STORY].get()); }

    using CharaFilter = QuestSortLayoutForm::FilterData;
    void SortWindowOpen();
    void SetFilterData(const CharaFilter& data);

    // --- Stories, and what is told after a fight (MenuQuest2News.cpp)
    void PlayStory(const std::string& id, std::function<void()> then);
    void PlayStoryQuest(Quest quest);
    void ContStory();
    void ShowMap(bool shown);  // all below them
    void StoryCleared(const Quest& quest, const NetQuestClearQuest::DecodeData& reply);
    bool FindNextFight();  // the result screen asked for another one at once
    void StartNextFight();
    void ReturnFromBattle();       // to where that quest stands
    static int64_t ReturnQuest();  // the one that the player wants next, or the last one
    void TellReward();
    void TellRewards(std::vector<GameUiDialogMain::sRewardList> rewards, const std::string& title,
                     void (MenuQuest2::*read)());
    void TellNews();  // one thing after the other
    void LeaveIfAsked(eUiBtnType answer);
    std::string OpenedPlace();
    void OpenQueued();

    // --- Locked folders
    void UnlockFolder(int32_t listIndex);
    void PayForFolder(int32_t folderId, int16_t kind);
    Task ShowUnlocked(int32_t folderId);
    void TellPeriodOver();

    // --- Events
    void ShowEvent();
    void OpenEvent();
    void ShowEventGuide();
    void OpenEventShop();
    void OpenEventMissions();
    void OpenEventRanking();
    bool HasOwnQuests() const;  // the event that is shown; its fights may be over
    const sOpEventList* Event() const;
    eDifficultyState* Remembered(eTabKind tab);  // the player's choice; none: the kind has one difficulty

    void ContTutorial();  // (MenuQuest2Tutorial.cpp)
    void ChooseGuidance();
    Task GuideToQuests();

    Ptr<QuestTopLayoutRes> m_TopRes;
    Ptr<QuestMainLayoutRes> m_MainRes;
    Ptr<QuestEventLayoutRes> m_EventRes;
    Ptr<QuestSelectTitleRes> m_TitleRes, m_CharaRes;
    Ptr<QuestSelectPanelRes> m_PanelRes;
    Ptr<QuestChapterClearRes> m_ChapterClearRes;
    std::vector<Ptr<BoostDtlRes>> m_BoostRes;
    std::vector<Ptr<BoostVipRes>> m_VipRes;
    size_t m_BoostsUsed = 0;
    Ptr<QuestSelectRes> m_Res;
    Ptr<QuestSelectForm> m_Form;
    QuestSelectForm::Icon m_KeyIcon;
    std::vector<Ptr<QuestSelectTitleForm>> m_Titles;
    Ptr<QuestSelectTitleForm> m_PinnedBar;
    std::vector<Ptr<QuestSelectCharaTitleForm>> m_Charas;
    std::vector<Ptr<QuestSelectPanelForm>> m_Panels;

    QuestTitlePanelCell::QuestTitleArgument m_CellForms;
    size_t m_NextTitle = 0, m_NextPanel = 0;
    bool m_CharacterCells = false;
    Ref<UiVariableSizeScrollList> m_List;
    std::function<void()> m_ListReady;  // waits for it
    bool m_HasList = false;
    Rows m_Rows;
    eTabKind m_Tab = eTabKind::NONE, m_NextTab = eTabKind::NONE;  // next: its list is still to come
    eDifficultyState m_Difficulty = eDifficultyState::NORMAL;
    std::array<int32_t, TAB_KIND_NUM> m_SubTabIndex{};  // the part that was shown last
    int32_t m_Part = 0, m_OpenFolder = -1;              // the part's place, the folder's id
    int32_t m_PinnedFolder = -1;
    float m_CharactersTop = 0;
    ENUM(eMove, NONE, PANELS_IN, CLOSED);
    eMove m_Move = eMove::NONE;  // of the open folder's quests
    bool m_Shown = false, m_InStory = false, m_NewChapter = false;
    bool m_Arrives = true;  // its first view is still to come, and then the news
    bool m_BoardClosed = false;
    CharaFilter m_CharaQuestFilterData = CharaFilter::FromOptions();
    bool m_LeadsHome = false, m_OriginalOpened = false, m_SalonOpened = false;
    TaskList m_Tasks;
    float m_Pressed = 0;  // seconds for which a press keeps the rest quiet
    float m_DropItemAnimTime = 0, m_DropItemAnimStart = 0, m_DropItemAnimEnd = 0;
    size_t m_Loaded = 0;  // of the kinds
    bool m_IsLoading = false;
    bool m_Touchable = true, m_TellsReward = false;
    HeaderAndBarOff m_BarsOff;
    HeaderAndBarHidden m_BarsHidden;  // it only leads on to the next fight
    std::function<void()> m_AfterStory;
    std::shared_ptr<sQuestDataList> m_PvEData;
    std::string m_AreaUnlockName;
    eDifficultyState m_StoryDifficulty = eDifficultyState::NORMAL, m_OriginalDifficulty = eDifficultyState::NORMAL,
                     m_GoldDifficulty = eDifficultyState::NORMAL;
    Ptr<QuestRoad> m_Road;
    Quest m_NextFight;
    bool m_HasBack = false;
    BackKey m_BackKey;
    HeaderBack m_HeaderBack;
};

#pragma once
#include "battle/GameBattle.h"
#include "features/quest/MenuQuest2Types.h"
#include "features/quest/MenuQuestDetailsTypes.h"
#include "game/BackKey.h"
#include "net/commands/Quest.h"
#include "scenes/SceneHome.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/ScreenCover.h"

class HomeLayoutRootRes;
class MenuBase;
class MenuQuestDetails;
class MenuQuestHelperSelect;

// The road from a quest to its fight, which every screen with quests walks. The quest is asked for, unless the screen
// has it; its window opens over the screen and proposes a helper; the player may look for another one or change his
// corps; then the battle gets what it needs, and the home scene goes there. Whatever differs from screen to screen
// stands in m_Way and in the functions below it.
//
// The header's back button closes what stands above the screen, and is the screen's again afterwards.
class QuestRoad : public Object {
public:
    using Tab = SceneHomeTypes::SceneTab;
    using Quest = std::shared_ptr<MenuQuest2Types::sUserQuestList>;
    using Helper = MenuQuest2Types::sReserveUnitList;
    using Helpers = std::vector<Helper>;
    using Reply = NetQuestGetQuest::DecodeData;
    using Wait = MenuQuestDetailsTypes::eTransitionWaitState;
    using Action = std::function<void()>;

    struct Way {
        GameBattle::eReturnScene returnScene = GameBattle::eReturnScene::STORY;
        int32_t questType = eQuestType::STORY, partId = 0;
        std::optional<int32_t> folderId;  // else the quest's
        int32_t eventId = -1;             // its characters are marked
        bool eventHelpers = false;        // from level 10 on one of the event's characters is proposed
        bool corpsAbove = true;           // else they are a tab of their own
        bool coverHelpers = true;         // the screen is covered while the helpers load
        bool vipEffects = false;          // the player's passes count for these quests
    };

    explicit QuestRoad(MenuBase* screen);
    ~QuestRoad() override;

    // --- The screen's. All may be left out.
    Way m_Way;
    std::function<Quest(const Reply&, int64_t userQuestId)> Convert;  // with what the screen knows of the quest
    std::function<void(bool shown)> ShowScreen;                       // below helpers, corps and the opening story
    std::function<void(const Quest&)> StoryOnly;                      // the quest has no fight: no window opens
    Action Closed;                                                    // the player stays
    std::function<void(MenuQuestDetails&)> SetUpWindow;
    std::function<Wait()> BeforeStart;  // asked each frame once the corps may go
    Action BeforeBattle;                // adds to what GameBattle has been told
    // Leads to another tab: by itself the road asks the home scene.
    std::function<void(Tab tab, SceneHome::Argument argument, bool is_prev_transition)> Leave;

    // --- Setting out
    void Fetch(int64_t userQuestId);  // unless it was the last one; then opens the window
    void Open(Quest quest, Helpers helpers);
    struct Start {
        bool storySkip = true, repeat = true;
    };
    void Launch(Quest quest, Helpers helpers, int32_t corpsNo, Start start);  // at once, without the window
    bool IsAsking() const { return m_Asking; }
    bool IsOpen() const { return m_Window; }
    bool IsWalking() const { return m_Asking || m_Window; }
    void Release();  // ends whatever stands above the screen

    MenuQuestDetails* Window() const { return m_Window; }
    const Quest& SelectQuest() const { return m_Quest; }
    const Helper& SelectHelper() const { return m_Helper; }
    void SetBattle(int32_t corpsNo, bool storySkip, bool repeat);  // a fight without the window, too

    // --- Who comes along
    // The best of those offered: friends first, then by power and rarity. None offered: nobody.
    static Helper HighestLevelHelperSelect(const Helpers& offered, bool eventHelpers);
    // `check` is the better choice; one of the event's characters then also goes to `spSupport`.
    static bool IsChangeSupport(const Helper& now, const Helper& check, const Helper** spSupport = nullptr);
    static Helpers ConvertSupportCharaToHelperDataList(const std::vector<MenuQuest2Types::sSupportCharaList>& lent);
    static Helpers ConvertHelpers(const std::vector<RsvUnitList>& offered);

private:
    void SetOut();
    void ProposeHelper();
    void SetMenuQuestDetails(MenuQuestDetails* menu);
    void Transition(Tab tab);
    void SetWar();
    void Go(Tab tab, SceneHome::Argument argument = {}, bool is_prev_transition = false);

    void HelperSelectTransition();
    void OpenHelperSelect();
    void SetMenuQuestHelperSelect(MenuQuestHelperSelect* menu);
    void CloseHelperSelect();
    void EndHelperSelect();
    void OpenCorps();
    void CloseCorps();
    void EndCorps();
    void CloseWindow();
    void ShowAgain();  // the window and the screen

    void ContMain();
    void Cover(void (QuestRoad::*then)());  // goes on once the loading screen hides everything

    Ref<MenuBase> m_Screen;
    Quest m_Quest;
    Helpers m_Offered;
    Helper m_Helper;
    Ref<MenuQuestDetails> m_Window;
    Ref<MenuQuestHelperSelect> m_HelperSelect;
    HeaderBack m_HeaderBack;  // while something stands above the screen
    std::string m_Music;      // the screen's, while the corps is changed
    ScreenCover m_Cover;
    void (QuestRoad::*m_Covered)() = nullptr;  // follows behind it
    bool m_Asking = false;
    BackKey m_BackKey;
};

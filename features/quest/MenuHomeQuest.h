#pragma once
#include "battle/GameBattle.h"
#include "features/quest/MenuQuestDetails.h"
#include "framework/shell/BackKey.h"
#include "net/commands/Quest.h"

class MenuQuestHelperSelect;

// A quest on its way into the fight: opens its window over the screen, lets the player choose a helper, and hands the
// battle what it needs. A screen that knows only its id has it fetched first.
class MenuHomeQuest : public Object {
public:
    ENUM(eTalkQuestStep, NONE, ASK, LOAD, CAMERA_MOVE, EVENT, CLEAR_COM, REWARD);
    using Tab = SceneHomeTypes::SceneTab;
    using Helper = MenuQuest2Types::sReserveUnitList;
    using Reply = NetQuestGetQuest::DecodeData;
    using Quest = MenuQuestDetails::Quest;
    using Return = GameBattleTypes::eReturnScene;
    MenuHomeQuest(MenuBase* menu, int64_t userQuestId);
    MenuHomeQuest(MenuBase* menu, Quest quest, std::vector<RsvUnitList> helpers, Return returnScene);
    ~MenuHomeQuest() override;

    void Open();
    bool IsOpen() const { return m_MenuQuestDetails; }
    void ReleaseWindow();

    // The screen's, where it has them.
    Ref<HomeLayoutRootRes> m_RootHomeLayout;
    std::function<bool()> MoveQuestCamera;                 // before a story; true: it may begin
    std::function<void()> QuestRead;                       // the server knows that the player has seen it
    std::function<void(bool is_open)> AllLayoutInOutAnim;  // while the helpers are shown

    static bool IsChangeSupport(const RsvUnitList& now, const RsvUnitList& check);  // `check` is the better choice
    static Helper Convert_sReserveUnitList(const RsvUnitList& unit);
    static MenuQuestDetails::Quest Convert_sUserQuestList(const Reply& quest, int64_t userQuestId);

private:
    void OpenQuestDetailLayout();
    void OpenTalkOnlyQuest();
    void ContTalkQuest();
    void QuestClearAccess();
    void SetMenuQuestDetails(MenuQuestDetails* menu);
    void QuestWindowSceneTransit(Tab tab);
    void SetBattle();
    void HelperSelectTransitionFunc();
    void SetMenuQuestHelperSelect(MenuQuestHelperSelect* menu);
    void CloseHelperSelect();

    Ref<MenuBase> m_Menu;
    int64_t m_UserQuestId;
    Quest m_Quest;
    int32_t m_MasterQuestId = -1;
    std::vector<RsvUnitList> m_Helpers;
    Return m_ReturnScene = Return::STORY;
    Helper m_SelectHelper;
    Ref<MenuQuestDetails> m_MenuQuestDetails;
    std::function<void()> m_HeaderBack;  // as it was before the helpers came
    eTalkQuestStep m_TalkQuestStep = eTalkQuestStep::NONE;
    bool m_Asking = false;
    BackKey m_BackKey;
};

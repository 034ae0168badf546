#pragma once
#include "features/cards/MenuListStack.h"
#include "features/home/HomeLayoutRootRes.h"
#include "features/quest/QuestDetailsForm.h"
#include "features/quest/QuestPanels.h"
#include "framework/screen/MenuBase.h"
#include "framework/screen/MenuStackBase.h"
#include "game/BackKey.h"
#include "ui/home/ScreenCover.h"

class CardILayoutRes;
class MenuRewardGetWindow;
class ParamChara;
struct BoostDtlRes;
struct BoostSRes;

// The window in which the player looks at a quest, chooses his corps and a helper, and sets out. Whoever opens it hands
// over the quest and what shall follow; the window checks whether the corps may go, plays the story before the fight
// and tells its owner which scene comes next.
class MenuQuestDetails : public MenuBase, public MenuQuestDetailsTypes {
public:
    using Tab = SceneHomeTypes::SceneTab;
    using Quest = QuestDetailsForm::Quest;
    using Helper = MenuQuest2Types::sReserveUnitList;
    using Action = std::function<void()>;
    static constexpr int32_t PVE_UNIT_NUM_START = 5, BONUS_ICON_TEXTURE_ID = 185;
    static constexpr const char *SUB_UNIT_LAYOUT = "Layout/m_quest/sub_m_quest_unit_layout_root",
                                *SUB_RES_CARD_LAYOUT = "Layout/res_card/Resources/sub_res_card_i_layout_root",
                                *LAYOUT_PATH_QUEST_DETAIL = "Layout/m_quest/root_m_quest_start_layout_root",
                                *LAYOUT_PATH_QUEST_LIMIT_PANEL = "Layout/m_quest/sub_m_quest_limit_layout_root";
    ENUM(JOB_MODE, IDLE, RECOVER_QP_USE_STONE, SHOP_TRANSITION, NO_LEADER, TRANSITION_BEFORE_WAIT,
         DRAMA_EVENT_INIT_WAIT, DRAMA_BEFORE_WAIT, DRAMA, UNIT_FRAME_LACK, DECK_EXTENSION, DECK_EXTENSION_COM,
         ITEM_USE_COM, DISP_ITEM_DIALOG, DROP_ITEM_COM, TUTO_CLEAR_WAIT, TUTO_CLEAR_WAIT_014, READ_COM, CHARA_INFO_OPEN,
         CHARA_INFO, TUTO_5, LIMIT_TIME, CLOSE_ANIM_START, CLOSE_ANIM, DECK_EDIT_TRANSITION, FINISH);

    MenuQuestDetails();
    ~MenuQuestDetails() override;
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    void Destroy() override;
    JOB_MODE JobMode() const { return m_JobMode; }  // FINISH: it has come in

    // --- Its owner's. The first two are needed, and the third where helpers are allowed.
    Action PrevFunc;
    std::function<void(Tab tab)> SceneTransitionFunc;
    Action HelperSelectTransitionFunc;
    Action HideAllMenuFunc, QuestReadSetFunc, PushCancelBtnFunc;
    std::function<bool()> DramaBeforeWaitFunc;                       // true: the story before the fight may begin
    std::function<eTransitionWaitState()> TransitionBeforeWaitFunc;  // asked once the corps may go
    Quest m_QuestDetailsData;
    Helper m_HelperData;
    Ref<HomeLayoutRootRes> m_HomeLayout;

    int32_t SelectCorps() const { return m_QuestDetailsForm ? m_QuestDetailsForm->SelectCorpsNo() : 0; }
    bool StorySkipFlg() const { return m_QuestDetailsForm && m_QuestDetailsForm->StorySkipFlg(); }
    bool RepeatStartFlg() const { return m_RepeatStartFlg; }
    PROPERTY(bool, ReleaseCheckFlg, m_ReleaseCheckFlg)  // goes by itself when the home scene changes

    void SetFinish();
    void Cancel() { AndroidPrevMode(); }  // as the player would
    bool Release();                       // false: it tells the server first that the quest has been seen
    void SetCancelBtnType(eCancelBtnKind kind);
    void SetDetailKind(eQuestDetailKind kind);
    void SetActiveFlg(bool active);
    void DisplayEnable(bool on);
    void SetHomeLayout(HomeLayoutRootRes* layout) { m_HomeLayout = layout; }
    void SetQuestData(Quest quest) { m_QuestDetailsData = std::move(quest); }
    const Quest& GetQuestData() const { return m_QuestDetailsData; }
    void SetQuestEventId(int32_t id) { m_EventId = id; }
    void SetFriendData(const Helper& helper) { m_HelperData = helper; }
    const Helper& GetFriendData() const { return m_HelperData; }
    CardMarks Marks() const;  // while the corps is made up
    void ReloadSet();         // after another helper was chosen
    void CorpsChange(int32_t corpsNo) { m_QuestDetailsForm->SetCorpsUpdate(corpsNo); }
    void UpdateUnitInfo() { m_QuestDetailsForm->UpdateUnitData(); }
    void SetBonusPoint(int32_t point, bool flag, DateTime endTime) {
        m_BonusPoint = point, m_BonusFlg = flag, m_BonusEndTime = endTime;
    }
    void SetRepeatStartFlg(bool flag);
    void SetVipEffect(bool vipEffect, bool vipCostDownEffect) {
        _vipEffect = vipEffect, _vipCostDownEffect = vipCostDownEffect;
    }
    const std::vector<sQuestRewardList>* GetRewardList() const { return m_DropItemList ? &*m_DropItemList : nullptr; }
    // Refills from within the window. Nothing calls it yet: what is missing is refilled in a window of its own.
    void UseItemAccessStart(int32_t itemId, int32_t count);

    // What forbids the corps to go, or DRAMA when a story comes first.
    struct Check {
        eQuestNotStartCause cause;
        bool pass;
    };
    Check QuestStart() const;

private:
    using Cause = eQuestNotStartCause;
    static constexpr int32_t HELPER = 4, PVE_UNITS = 10, UNITS = 5;

    // Panels
    void BuildPanels();
    void BuildPanel(int32_t i);
    void SetUnitTexture(int32_t corpsNo);
    void SetPvEUnitTexture(int32_t corpsNo);
    void ShowOwnCard(int32_t i, int64_t dbId);
    void ShowHelper();
    void MarkBoost(int32_t i, int32_t charaId);
    bool IsEventChara(int32_t charaId) const;
    int64_t CardAt(int32_t panel) const;
    void CallBackBtnPressDecideLayout(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args);
    void CallBackBtnPressDecideLayoutPvEUnit(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args);
    void CallBackBtnOnClickLayout();
    void CallBackBtnAnimEndLayout(eUiBtnType type, int32_t panel);
    void CallBackBtnHelperDecideLayout(eUiBtnType type);
    void SetHelperBtnDisable(bool enable);
    void ShowStatus(int32_t panel);
    void OpenUnitStatus();
    void OpenHelperUnitStatus();
    void StartTutorial();

    // What drops
    void PushItemInfoBtn();
    void SetRewardGetMenu(MenuRewardGetWindow* window);
    void RewardGetWindowClose();

    // Leaving
    void JobExec();
    void ContCharaInfo();
    void ContDrama();
    void ContTransitionWait();
    void CheckRelease();
    void SceneTransitionDecision(Tab tab);
    void DeckEditTransition();
    void ShowCause(Cause cause);
    template <class Window, class F>
    void AskPlayer(JOB_MODE mode, Window window, F answered);
    void FramesAnswered(eUiBtnType answer);
    void ExtensionAnswered(eUiBtnType answer);
    void SetRepeatClear();
    void StartDrama();
    void StartStory(bool preInit);
    void SendRead();
    void QuestReadComEnd();
    void PrevMode();
    void AndroidPrevMode();

    JOB_MODE m_JobMode = JOB_MODE::IDLE;
    eDramaState m_DramaState = eDramaState::START;
    Tab m_ReadComEndTransitionTab = Tab::NONE, m_TutorialTab = Tab::NONE;
    std::vector<float> m_UiCardLongPressTimer;
    int64_t m_OpenCharaStatusUnitDbId = 0;
    std::optional<std::vector<sQuestRewardList>> m_DropItemList;
    eCancelBtnKind m_CancelBtnType = eCancelBtnKind::CANCEL;
    eQuestDetailKind m_QuestDetailKind = eQuestDetailKind::NORMAL;
    int32_t m_BonusPoint = 0, m_EventId = -1;
    DateTime m_BonusEndTime;
    bool m_ReleaseCheckFlg = true, m_QuestStartFlg = false, m_ReleaseFlg = false, m_EventBoostFlg = true,
         m_BonusFlg = false, m_RepeatStartFlg = false, _vipEffect = false, _vipCostDownEffect = false;

    Ptr<QuestDetailsRes> m_QuestDetailsRes;
    Ptr<QuestUnitRes> m_UnitRes;
    Ptr<CardILayoutRes> m_CardILayoutRes;
    Ptr<QuestLimitPanelRes> m_QuestLimitPanelRes;
    Ptr<BoostSRes> m_BoostSRes;
    Ptr<BoostDtlRes> m_BoostDtlRes;
    Ptr<BoostVipRes> _boostVipRes;
    Ptr<QuestDetailsForm> m_QuestDetailsForm;
    std::vector<Ptr<QuestUnitForm>> m_UnitForm;
    std::vector<Ptr<CardILayoutForm>> m_CardILayoutForm;
    Ptr<QuestLimitPanelForm> m_QuestLimitPanelForm;
    Ref<MenuRewardGetWindow> m_RewardGetWindow;
    BackKey m_BackKey;
    ScreenCover m_Cover;  // around the story before the fight
};

class MenuQuestDetailsStack : public MenuStackBase {
public:
    using SetMenu = std::function<void(MenuQuestDetails* menu)>;
    explicit MenuQuestDetailsStack(SetMenu setMenu);
    void MenuInsert() override;
    SetMenu SetMenuFunc;

private:
    BackKey m_BackKey;  // nothing happens while the window loads, or goes
};

/*
 * Declares a form that takes its layouts, quest, helper and card icons through Setup, then follows
 * its own progress in a mode and the chosen corps in a number. Requests go outwards through
 * std::function members, which the owner assigns, so the form needs no knowledge of the window's
 * type. The protected virtual methods are the points where a derived form can change panels,
 * buttons, texts or the start check, while the private steps stay fixed.
 */
#pragma once
#include "features/quest/MenuQuest2Types.h"
#include "features/quest/MenuQuestDetailsTypes.h"
#include "features/quest/QuestDetailsRes.h"
#include "framework/screen/FormBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "scenes/SceneHomeTypes.h"

// These types appear below only inside Ptr, so declarations are enough and the header need not
// pull in their definitions.
class BoostDtlForm;
class BoostSForm;
class CardILayoutForm;
class CardItemLayoutForm;
struct BoostVipRes;

// What the quest start window shows of the quest and of the corps that goes, and its buttons. What they do is the
// window's.
class QuestDetailsForm : public FormBase, public MenuQuestDetailsTypes {
public:
    // The order matters: IsShown compares with BTN_INIT, so a mode placed before or after it
    // changes the answer.
    ENUM(MODE, INIT, BTN_INIT, TUTO_WAIT, IDLE);
    using Tab = SceneHomeTypes::SceneTab;
    using Quest = std::shared_ptr<MenuQuest2Types::sUserQuestList>;
    using Helper = MenuQuest2Types::sReserveUnitList;
    using ItemIcons = std::vector<Ptr<CardItemLayoutForm>>;
    using CharaIcons = std::vector<Ptr<CardILayoutForm>>;
    static constexpr int32_t ENEMY_ICON_NUM = 5, CORPS_NUM = 5;

    QuestDetailsForm();
    ~QuestDetailsForm() override;
    virtual QuestDetailsForm* Setup(Ptr<QuestDetailsRes> res, Quest quest, const Helper& helper, ItemIcons itemIcons,
                                    CharaIcons charaIcons, ItemIcons cycleRewardIcons);
    void Destroy() override;
    void SetActive(bool active) override;
    void SetEnableTouch(bool enable);
    virtual void SetCorpsUpdate(int32_t no);
    virtual bool SetCorpsNo(int32_t no);  // wraps around
    // Public way to the protected virtual UnitUpdate, so a derived form's override runs here too.
    void UpdateUnitData() { UnitUpdate(); }
    virtual void ReloadSet(Quest quest, const Helper& helper);
    void SetBonusData(int32_t point, bool flag, DateTime endTime);
    void CostTextUpdate();

    GameUiObject* UiObject() const { return m_UiObj; }
    // True for TUTO_WAIT and IDLE, false for INIT and BTN_INIT.
    bool IsShown() const { return m_Mode > MODE::BTN_INIT; }
    int32_t SelectCorpsNo() const { return m_SelectCorpsNo; }
    bool StorySkipFlg() const { return m_StorySkipFlg; }

    // The window's.
    std::function<void(int32_t corpsNo)> ChangeUnitTextureFunc;
    // A std::function left unassigned throws std::bad_function_call when called, so each needs a
    // target or a check before use.
    std::function<void()> PrevFunc, PushDropItemInfoBtn, PushCancelBtnFunc;
    std::function<void(Tab tab)> SceneTransitionFunc;
    std::function<void(bool enable)> SetHelperBtnEnableFunc;
    std::function<const std::vector<sQuestRewardList>*()> GetRewardListFunc;

    bool RepeatStartFlg = false;  // by the button that repeats the quest
    Ptr<BoostDtlForm> m_BoostDtlForm;
    Ptr<BoostSForm> m_BoostSForm;
    Ptr<BoostVipRes> _boostVipRes;
    eCancelBtnKind m_CancelBtnType = eCancelBtnKind::CANCEL;
    eQuestDetailKind m_DetailKind = eQuestDetailKind::NORMAL;
    bool _vipCostDownEffect = false;
    // Starts at -1, which is no valid index; SelectCorpsNo passes it on unchanged until a corps is
    // set.
    int32_t m_SelectCorpsNo = -1;

    // -1 none; `boss`: it stands in the large box.
    static int32_t EnemyTrendIcon(int32_t trend, bool& boss);

protected:
    virtual void PanelInitLayout();
    virtual void BtnInitLayout(eUiBtnType type);
    virtual void CallBackBtnOnClickLayout(eUiBtnType type);
    virtual void CallBackBtnDecideLayout(eUiBtnType type);
    virtual void UnitUpdate();
    virtual void TextInit();
    virtual void FightingPowerTextUpdate();
    virtual std::string FightingPowerTextGet(int32_t power) const;
    virtual void SetTextureInit();
    virtual std::string MissionConditions(int32_t kind, int32_t value) const;
    virtual bool IsQuestStartCheck();

    // The scene tab for the fight; a derived form that leads to another scene overrides this
    // alone.
    virtual Tab FightTab() const { return Tab::BATTLE_SCENE; }
    virtual void UpdateStartButtons();

    Ptr<GameUiObject> m_UiObj;
    // Shared with other holders of the same quest, so changes made through any of them show here,
    // whereas m_HelperUnit is held by value.
    Quest m_QuestData;
    Helper m_HelperUnit;
    ItemIcons m_CardItemObj;

private:
    void JobExec();
    // False for the GETAWAY and HOME kinds; the default, CANCEL, gives true.
    bool HasCost() const {
        return m_CancelBtnType != eCancelBtnKind::GETAWAY && m_CancelBtnType != eCancelBtnKind::HOME;
    }
    void SetStorySkip(bool skip);
    void SetUpHelperBox();
    void SetUpBoosts();
    void SetUpStory();
    void SetUpRewards();
    void ShowReward(int32_t frame, bool shown, bool received, int32_t kind, int32_t value);
    void SetUpBoardEvent();
    void setEnemyTrendTexture(int32_t trend, int32_t number);
    void ShowBonusGauge();

    MODE m_Mode = MODE::INIT;
    Ptr<QuestDetailsRes> m_Res;
    ItemIcons m_CycleRewardObj;
    CharaIcons m_CardIObj;
    bool m_StorySkipFlg = false, m_StoryExistence = true, m_PeriodFlg = false, m_BonusFlg = false;
    int32_t m_BonusPoint = 0;
    DateTime m_BonusEndTime;
};

#pragma once
#include "data/master/GameParamExSkill.h"
#include "features/skills/ExtraWindowRes.h"
#include "framework/screen/UiButtonTypes.h"
#include "game/BackKey.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeFormBase.h"

class MenuUiStatusUnitForm;
class OwnerChara;
class ParamChara;
class SkillLearnWindowForm;
class SoulBoardTopForm;

// The window in which a character's extra skills are opened and raised, for a card of the same character or for an
// item. Screens that offer it make it with their own layouts; some show a list of the kinds of skill first.
class ExtraWindowForm : public HomeForm<ExtraWindowRes> {
public:
    ENUM(eExtraKind, EXTRA_ADD, EXTRA_UP, NUM);
    ENUM(eExtraBtnID, None = -1, LEADER_SKILL, BATTLE_SKILL, ABILITY_A, OUGI, HEATACTION, ABILITY_B, ABILITY_C,
         LEARN_SKILL);
    ENUM(eExtraBtnStatus, ACTIVE, LOCK, NONE, MAX, UNLOCK, LEVEL, NUM);
    ENUM(JOB_MODE, NONE, INIT, IDLE, START_SELECT, START_INFO, CLOSE_SELECT, CLOSE_INFO, EXTRA_SELECT,
         EXTRA_SELECT_DIALOG, START_COM, WAIT_COM, START_DIRECT_ANIM, WAIT_DIRECT_ANIM, WAIT_DIRECT_END, CLEAR,
         CLEAR_END);
    using SkillKind = GameCardDataAdapter::SkillKind;
    using SkillData = GameCardDataAdapter::SkillData;
    using PanelKind = GameParamExSkillLevelUp::PanelKind;
    using ViewAction = std::function<void(int64_t unitDbId)>;
    static constexpr int32_t KIND_NUM = 10, LEARN_SKILL_INDEX = 9;  // that one has no button in the lists
    static constexpr SkillKind EX_SKILL_KIND_LIST[KIND_NUM] = {
        SkillKind::LEADERSKILL, SkillKind::SKILLATTACK,      SkillKind::ABILITYA, SkillKind::OUGI,
        SkillKind::HEATACTION,  SkillKind::ABILITYB,         SkillKind::ABILITYC, SkillKind::ABILITYD,
        SkillKind::ABILITYE,    SkillKind::SKILLATTACK_LEARN};
    static constexpr PanelKind EX_SKILL_KIND_LEVELUP[KIND_NUM] = {
        PanelKind::EXLEADERABILITY, PanelKind::EXSKILLATTACK,    PanelKind::EXABILITYA, PanelKind::EXOUGI,
        PanelKind::EXHEATACTION,    PanelKind::EXABILITYB,       PanelKind::EXABILITYC, PanelKind::EXABILITYD,
        PanelKind::EXABILITYE,      PanelKind::EXLEARNSKILLATACK};

    ExtraWindowForm();
    ~ExtraWindowForm() override;

    // --- What its host sets before it shows anything
    int64_t m_CurUnitDbId = -1;
    int32_t m_LearnCharaId = -1;  // whose skill the card has learned
    Ref<SoulBoardTopForm> m_SoulBdForm;
    Ref<SkillLearnWindowForm> m_SkillLearnWinForm;
    Ref<MenuUiStatusUnitForm> m_MenuUiStatusUnitForm;
    ViewAction UpdateView, LearnUpdateView;  // a skill has changed

    void ViewExtraAdd() { OpenSelect(eExtraKind::EXTRA_ADD); }
    void ViewExtraUp() { OpenSelect(eExtraKind::EXTRA_UP); }
    void SetViewExtraInfoWindow(eExtraKind mode, int32_t kindIndex) { OpenInfo(mode, kindIndex); }
    void SetViewLearnExtraInfoWindow(eExtraKind mode, int32_t kindIndex) { OpenInfo(mode, kindIndex); }
    int32_t SelectExtraSkillKind() const { return m_SelectExtraKind; }
    int16_t SelectExtraUseItem() const { return m_UseItem; }
    // The player has what the next level costs.
    bool GetExtraSkillNeedItem(int32_t kindIndex);
    bool GetExtraSkillNeedCard(int32_t kindIndex);
    bool IsIdle() const { return m_JobMode == JOB_MODE::IDLE; }
    bool IsOpen() const { return m_OpenInfoDialogFlg || m_OpenSelectDialogFlg; }

    // Whether the step is open to this skill.
    static bool CanStep(eExtraKind mode, const SkillData& data);
    // Which level's costs a step has; -1: there is none.
    static int32_t TargetLevel(eExtraKind mode, const SkillData& data);

    void ContInitStart() override;
    void ContRelease() override;

private:
    using Args = const UiButtonAnimeEventArgs&;
    // One version of a skill in a box; an id below 1: the character has none.
    struct sShown {
        int32_t Id = 0, Level = 0, Max = 0;
    };
    using sStep = std::array<sShown, 2>;  // before and after
    template <class Op>
    auto Bound(Op op) {
        return [self = Ref<ExtraWindowForm>(this), op](auto&&... args) {
            if (self) std::invoke(op, *self, args...);
        };
    }

    // The windows
    void JobExec();
    void SetMode(JOB_MODE mode) { m_JobMode = mode, m_CntStepMain = 0; }
    void UpDataCurrentUnit();
    void OpenSelect(eExtraKind mode);
    const SkillData& SelectData(eExtraKind mode, int32_t index, bool& enable) const;
    void SetBtnStatus(GameUiObject& button, const SkillData& data, eExtraKind mode) const;
    void CloseSelect();
    void HideSelect();
    void OpenInfo(eExtraKind mode, int32_t index);
    void CloseInfo();
    void HideInfo();
    void CallbackSelectClick(Args args);
    void CallbackInfoClick(Args args);
    void ReturnBack();
    void TakeBackKey();
    void PressedBackKey();
    void SetAwake();

    // What the info window tells
    void SetViewExtraSKillCell();
    void SetViewExLearnSkillCell();
    void SetCells(const sStep& step);
    void SetCell(GameUiObject& cell, const sShown& shown) const;
    void SetSkillCell(GameUiObject& cell, const sShown& shown) const;
    void SetAbilityCell(GameUiObject& cell, const sShown& shown) const;
    void SetHeatCell(GameUiObject& cell, const sShown& shown, int32_t number) const;
    void ChangeHeatInfo(int32_t number);
    void SetHeatCells(int32_t number);
    sStep StepOf(SkillKind kind, int32_t charaId) const;
    std::optional<GameParamExSkillLevelUp> NextRow(int32_t kindIndex);
    static std::optional<GameParamExSkillLevelUp> RowOf(int32_t charaId, int32_t index, int32_t level);
    void FindRow(int32_t charaId, int32_t index, int32_t level);
    int32_t HeatTargetLevel(const SkillData& first, const SkillData& second) const;
    void SetExtraReleaseBtnMask(const SkillData& data, const SkillData* data2, bool cardOk);
    void SetExtraOpenBtnLock(size_t no, bool enabled);
    void SetItemButtonIdle();
    void SetMaxLevelInfoText(bool show);
    void SetCosts(int32_t charaId, int32_t cards);
    const ParamChara* Master() const { return m_UnitParam; }
    int32_t MasterParam(int32_t item) const;

    // The payment
    void CallbackUse(Args args);
    void ChooseCard();
    void ShowBelowList(bool shown);
    void ContPayment();
    void AskToPay();
    void Decided(eUiBtnType answer);
    void ExecExtraSkillOpen();
    void Answered(bool success);
    void StartExtraSkillDirectAnime();
    void ContClearEnd();

    const GameCardDataAdapter* m_CurUnit = nullptr;
    const ParamChara* m_UnitParam = nullptr;
    std::optional<GameParamExSkillLevelUp> m_Row;  // what the shown step costs
    std::array<std::string, KIND_NUM> m_ExtraBtnName;
    int32_t m_SelectExtraKind = -1, m_SkillKind = -1, m_CntStepMain = -1, m_ComExtraId = -1, m_itemId = 0;
    int64_t m_ComExtraMoney = 0, m_SelectLBUnitDbId = -1;
    eExtraKind m_ExtraKind = eExtraKind::EXTRA_ADD, m_SelectMode = eExtraKind::EXTRA_ADD;
    int16_t m_UseItem = -1;
    std::string m_AnimeName;
    std::array<bool, 2> m_ItemBtnFlg{};
    JOB_MODE m_JobMode = JOB_MODE::NONE;
    bool m_OpenSelectDialogFlg = false, m_OpenInfoDialogFlg = false, m_NoCloseWindow = false,
         m_NotCloseFirstWindowFlg = false, m_BackKeyReq = false;
    BackKey m_BackKey;
    HeaderBack m_HeaderBack;  // while the window of one kind is open
};

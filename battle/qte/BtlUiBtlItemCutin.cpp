// An item in use: its title, and the game in which each touch is a strike.
#include "assets/LayoutCache.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/effect/BtlSound.h"
#include "battle/hud/BtlFormUiMain.h"
#include "battle/hud/BtlResUiMain.h"
#include "battle/panel/BtlUiPanelEnemy.h"
#include "battle/panel/BtlUiPanelInput.h"
#include "battle/qte/BtlUiBtlItem.h"
#include "battle/qte/WeaponModelTestMgr.h"
#include "data/master/GameParam.h"
#include "data/master/ParamSkill.h"
#include "framework/screen/TakeStep.h"
#include "game/GameUpdate.h"
#include "story/GameTuto.h"
#include "ui/GameUiObject.h"

namespace {
using Step = BtlUiBtlItem::eStepDropItemCutin;
using Type = BtlCalcTeamMain::eBtlItemType;
using Action = BtlCalcDefine::eActionType;
constexpr float DROP_ITEM_CUTIN_QTE_SEC = 0.33f, TITLE_SEC = 1.5f, BAND_OUT_SEC = 0.5f, STRIKE_SEC_MAX = 3,
                HOLD_SEC = 1;
constexpr const char *TITLE = "root_btl_qte_item_obi_cc_set_qte_item_name_txt",
                     *BAND = "root_btl_qte_item_obi_bc_set_qte_item", *TIME = "sw_anim_btl_qte_item_gage_time_cover";
}  // namespace

void BtlUiBtlItem::SetDropItemCutinStart() {
    m_StepDropItemCutin = m_StepDropItemCutinReq = Step::START;
    m_CntDropItemCutin = -1;
    m_SecDropItemCutin = 0;
    // Also when the fight itself has chosen the item.
    m_UseBtlItemType = Battle().m_ActionNextActionType == Action::BTL_ITEM_SKILL ? Type::FIELD : Type::STOCK;
    m_UseBtlItemSkillId = Battle().m_ActionNextSkillId;
    m_UseBtlItemSkillLevel = Battle().m_ActionNextSkillLevel;
}

const ParamSkill* BtlUiBtlItem::UsedSkill() const { return GameParam::GetSkillFromDataIdOrNull(m_UseBtlItemSkillId); }
float BtlUiBtlItem::GetInputSec() const { return Battle().BtlItemInputSecPlaySpeedRated(); }

void BtlUiBtlItem::ContDropItemSkillCutinUpdate() {
    if (m_StepDropItemCutin != Step::NONE) {
        TakeStep(m_StepDropItemCutin, m_StepDropItemCutinReq, m_CntDropItemCutin);
        if (m_CntDropItemCutin == 0) m_SecDropItemCutin = 0;
        m_SecDropItemCutin += BattleSec();
        bool decided = Battle().m_WaveResult != eBattleResult::NONE && m_StepDropItemCutin <= Step::QTE_WAIT;
        int32_t next = ContCutinStep();
        m_StepDropItemCutinReq = next != m_StepDropItemCutin ? next : decided ? Step::QTE_FINISH : next;
        ContBtlItemCutinTargetIconUpdate();
        ContHeaderBtlItemCutinUpdate();
        if (m_StepDropItemCutinReq == Step::NONE) m_StepDropItemCutin = Step::NONE;
    }
    m_FormUiMain.m_PanelInput->m_DropItemInputFg = false;
}

int32_t BtlUiBtlItem::ContCutinStep() {
    auto& band = *Res().m_UiItemUseBCObject;
    bool first = m_CntDropItemCutin == 0;
    switch (m_StepDropItemCutin) {
        case Step::START:
            SetCutinStart();
            return Step::QTE_BEFORE;
        case Step::QTE_BEFORE:
            if (Battle().m_ActionQteType == BtlCalcBattleMain::eActionQteType::NONE) return Step::NO_QTE_TITLE;
            if (m_SecDropItemCutin < DROP_ITEM_CUTIN_QTE_SEC) return Step::QTE_BEFORE;
            WeaponModelTestMgr::WeaponStart(m_UseBtlItemSkillId, Setting().m_PlaySpeedRate);
            m_StrikeUnitPos = -1;
            return Step::QTE_START;
        case Step::QTE_START:
            SetTitle(true);
            band.SetActive(true);
            band.SetLayerAnime(BAND, "go_in", "st_in", false);
            band.SetSibilingLayerAnime(TIME, "s_00", "s_00", false);
            ContBtlItemSkillCutinRestNumberUpdate();
            Calc().m_Sound->SetPlaySe(eSeBattle::BTL_ITEM_USE);
            return Step::QTE_TITLE;
        case Step::QTE_TITLE:
            if (m_SecDropItemCutin < TITLE_SEC) return Step::QTE_TITLE;
            SetTitle(false);
            return Step::QTE_WAIT;
        case Step::QTE_WAIT:
            ContBtlItemSkillCutinRestNumberUpdate();
            band.SetSibilingLayerAnimeLabelPer(TIME, "s_00", "e_00", m_SecDropItemCutin / GetInputSec());
            return ContDropItemInput() ? Step::QTE_FINISH : Step::QTE_WAIT;
        case Step::QTE_FINISH:
            if (first) band.SetLayerAnime(BAND, "go_out", "st_out", false);
            return m_SecDropItemCutin > BAND_OUT_SEC ? Step::FINISH : Step::QTE_FINISH;
        case Step::NO_QTE_TITLE:
            if (first) SetTitle(true);
            if (m_SecDropItemCutin < TITLE_SEC) return Step::NO_QTE_TITLE;
            SetTitle(false);
            return Step::FINISH;
        default:
            SetCutinEnd();
            return Step::NONE;
    }
}

void BtlUiBtlItem::SetCutinStart() {
    auto& header = *Res().m_UiHeaderTRObject;
    const auto* skill = UsedSkill();
    for (int32_t text : {1, 2}) header.SetText(text, skill ? skill->m_Name : "");
    if (skill)
        for (const char* place : {"tes_item", "tes_item_ef"})
            LayoutCache::GetIconItem(skill->GetIconNo(), header.GetRawImageEx("res_item_0001", place));
    header.SetLayerAnime("sw_anim_item_name_set_btl_hd_item_txt", "s_00", "e_00", false);
    header.SetLayerDisp("sw_set_btl_hd_hd_tr_sw_anim_item_name", true);
    header.SetRaycastTargetTempOff();
    Res().m_UiEffectBtlItemDropObject->SetRaycastTargetTempOff();
    m_BtlItemSkillRoughly = skill ? skill->GetParam(ParamSkill::ROUGHLY) : -1;
    Battle().m_BtlItemCutinFg = true;
    Battle().m_BtlItemCutinAllRange = m_BtlItemSkillRoughly == 1;
    m_DropItemAttackNum = m_DropItemAttackMax = 0;
    for (int32_t effect = 3; skill && effect >= 0; effect--) {
        int32_t at = effect * ParamSkill::EFFECT_WIDTH;
        if (skill->GetParam(ParamSkill::EFF_A_TYPE + at) != eSkillEffType::QTE_D_DAMAGE_NUMBER) continue;
        m_DropItemAttackMax = skill->GetParam(ParamSkill::EFF_A_VALUE_FIX + at);
        break;
    }
    m_BtlFieldItemUseUnitPos = -1;
}

void BtlUiBtlItem::SetTitle(bool in) {
    auto& title = *Res().m_UiItemUseCCObject;
    title.SetLayerAnime(TITLE, in ? "go_in" : "go_out", in ? "st_in" : "st_out", false);
    if (!in) return;
    const auto* skill = UsedSkill();
    for (int32_t text : {0, 1}) title.SetText(text, skill ? skill->m_Name : "");
    title.SetText(2, skill ? skill->GetContentText(m_UseBtlItemSkillLevel) : "");
    title.SetActive(true);
}

void BtlUiBtlItem::SetCutinEnd() {
    WeaponModelTestMgr::WeaponEnd();
    auto& res = Res();
    res.m_UiItemUseCCObject->SetActive(false);
    res.m_UiItemUseBCObject->SetActive(false);
    res.m_UiHeaderTRObject->SetRaycastTargetTempRecover();
    res.m_UiEffectBtlItemDropObject->SetRaycastTargetTempRecover();
    res.m_UiHeaderTRObject->SetLayerDisp("sw_set_btl_hd_hd_tr_sw_anim_item_name", false);
    Battle().m_BtlItemCutinFg = Battle().m_BtlItemCutinAllRange = false;
}

// The weapon says when the blow lands and when the next one may follow; it is not waited for without end.
void BtlUiBtlItem::ContStrike() {
    m_SecStrike += GameUpdate::GetFrameSec();
    const bool late = m_SecStrike > STRIKE_SEC_MAX;
    const bool lands = late || WeaponModelTestMgr::IsAttackActive(),
               ends = late || WeaponModelTestMgr::IsAttackCancel();
    if (!m_StrikeHitFg && lands) {
        Battle().SetQteActionRequest(-1, m_StrikeUnitPos);
        m_StrikeHitFg = true;
    }
    if (m_StrikeHitFg && ends) {
        m_DropItemAttackNum++;
        m_StrikeUnitPos = -1;
    }
}

// True when it is over.
bool BtlUiBtlItem::ContDropItemInput() {
    if (m_CntDropItemCutin == 0) m_DropItemAttackNum = 0;
    // Nobody else acts before the last blow has landed, however fast the fight goes.
    Battle().m_ActionFreezeRestSec = Battle().m_ActionActivateRestSec = HOLD_SEC;
    if (m_StrikeUnitPos >= 0) {
        ContStrike();
    } else if (m_DropItemAttackNum < m_DropItemAttackMax && m_FormUiMain.m_PanelInput->m_DropItemInputFg) {
        m_StrikeUnitPos = std::max(Battle().m_TargetUnitPos[0], 0);
        m_SecStrike = 0;
        m_StrikeHitFg = false;
        WeaponModelTestMgr::WeaponAttack(m_StrikeUnitPos);
    }
    if (GameTuto::Instance() && GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG002)) {
        if (m_DropItemAttackNum == 0) m_SecDropItemCutin = 0.1f;
        Calc().m_Tuto.m_ItemAttackNum = m_DropItemAttackNum;
    }
    if (m_DropItemAttackNum < m_DropItemAttackMax && Battle().m_WaveResult == eBattleResult::NONE &&
        (m_SecDropItemCutin <= GetInputSec() || m_StrikeUnitPos >= 0))
        return false;
    Battle().SetBtlItemSkillFinish(m_UseBtlItemType);
    Team(0).SetBtlItemFromFieldToStock();
    return true;
}

void BtlUiBtlItem::ContBtlItemSkillCutinRestNumberUpdate() {
    constexpr const char* picture = "img_btl_qte_item_moji_suji_0";
    auto& band = *Res().m_UiItemUseBCObject;
    int32_t rest = std::max(0, m_DropItemAttackMax - m_DropItemAttackNum);
    auto digit = [&](const std::string& place, int32_t at, bool shown) {
        if (shown)
            band.SetTextureSlice(picture, BtlUiUnitPanel::DigitSlice("img_btl_qte_item_moji_suji_", rest, at), place);
        band.SetLayerDisp("sw_set_qte_item_" + place, shown);
    };
    digit("img_btl_qte_item_moji_suji_01", 0, rest > 9);
    digit("img_btl_qte_item_moji_suji_10", 1, rest > 9);
    digit(picture, 0, rest <= 9);
}

void BtlUiBtlItem::ContBtlItemCutinTargetIconUpdate() {
    using Icon = BtlUiPanelEnemy::eBtlItemTargetIconType;
    for (auto& panel : m_FormUiMain.m_PanelEnemy) {
        if (m_StepDropItemCutin == Step::QTE_FINISH || m_StepDropItemCutin == Step::FINISH)
            panel->SetBtlItemTargetIconClaer();
        if (m_StepDropItemCutin != Step::QTE_WAIT || m_BtlItemSkillRoughly < 0 || m_BtlItemSkillRoughly > 1) continue;
        bool aimed = m_BtlItemSkillRoughly == 0 && Battle().m_TargetUnitPos[0] == panel->m_UnitPos;
        panel->SetBtlItemTargetIconDisp(!Unit(1, panel->m_UnitPos).m_UnitAliveFg ? Icon::OFF
                                        : aimed                                  ? Icon::SELECT_ON
                                                                                 : Icon::SELECT_OFF);
    }
}

void BtlUiBtlItem::ContHeaderBtlItemCutinUpdate() {
    if (m_StepDropItemCutin == Step::START) {
        Res().m_UiEffectBtlItemStockObject->SetButtonEnableTouch(eUiBtnType::Btn00, false);
        Res().m_UiHeaderTRObject->SetLayerAnime("sw_anim_item_sw_anim_item_name", "s_01", "s_01", false);
    } else if (m_StepDropItemCutin == Step::FINISH) {
        SetBtlStockItemButtonDisp(false);
        m_BtlStockItemUseFg = false;
    }
}

#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/effect/BtlSound.h"
#include "battle/hud/BtlFormUiMain.h"
#include "battle/hud/BtlResUiMain.h"
#include "battle/hud/BtlUiBg.h"
#include "battle/hud/BtlUiHeader.h"
#include "battle/menu/BtlResultSteps.h"
#include "battle/panel/BtlUiDamage.h"
#include "battle/panel/BtlUiPanelEnemy.h"
#include "battle/panel/BtlUiPanelInput.h"
#include "battle/panel/BtlUiPanelPlayer.h"
#include "battle/panel/BtlUiSkillCutin.h"
#include "battle/panel/BtlUiTeam.h"
#include "battle/qte/BtlUiBtlItem.h"
#include "battle/qte/BtlUiHeatCutin.h"
#include "engine/base/Number.h"
#include "presentation/EffectManager.h"
#include "story/GameEventScriptMain.h"
#include "ui/GameUiObject.h"

namespace {
using Opening = BtlFormUiMain::eStepOpening;
constexpr float WAVE_LOGO_SEC = 1, LEADER_ABILITY_OUT_SEC = 2;
constexpr const char* TOGETHER = "root_btl_enemy_bc_sub_btl_enemy_kizuna";  // who has to fall at once
}  // namespace

void BtlFormUiMain::ContInitWaveStart() {
    m_ZoomAnimeEnemyPos = -1;
    auto& res = *m_ResUiMain;
    if (m_Setting->m_WaveNo == 1) {
        res.m_UiFooterBC3Object->SetActive(true);
        for (auto& panel : m_PanelPlayer) {
            panel->SetPlayerPanelCharaData();
            if (m_BattleMain->Unit(0, panel->m_PanelNo).m_UnitData)
                panel->SetPlayerPanelAnime(BtlUiPanelPlayer::ePlayerPanelAnimeType::WAIT);
            panel->m_PlayerBarrierGaugeBuf.Reset();
        }
    }
    for (auto& panel : m_PanelEnemy) panel->SetPanelEnemyStart();
    bool together = m_BattleMain->m_WinTermsType == eBattleWaveWinTerms::SIMULTANEOUS;
    res.m_UiEnemyBaseObject->SetLayerDisp(TOGETHER, together);
    if (together)
        res.m_UiEnemyKizunaObject->SetLayerAnime("sub_btl_enemy_kizuna_img_btl_enemy_kizuna", "e_00", "e_00", false);
    m_Header->SetWaveNumber();
    m_Header->InitHeaderWaveStart();
    m_Header->SetGameSpeed();
    m_Team->SetTraitIconChangeButton();
    m_BtlItem->ContDropItemSkillButtonUpdate();
    res.m_UiBgObject->SetLayerAnime("sw_anim_btl_bg_res_bg_0000", "s_00", "s_00", false);
    m_Header->ContBattleTimeDispUpdate();

    for (auto* part : m_PartList) part->ContInitWaveStart();
    m_PanelInput->SetInputClear();
    for (auto& panel : m_PanelPlayer) panel->ContPlayerPanelCharaUpdate();
    for (auto& panel : m_PanelEnemy) panel->ContPanelCharaUpdate();
}

void BtlFormUiMain::SetFooterAnime(const std::string& from, const std::string& to) {
    auto& res = *m_ResUiMain;
    res.m_UiFooterBCObject->SetSibilingLayerAnime("root_btl_pl_bc_sub_btl_pl_ability_dtl_00", from, to, false);
    for (const char* layer : {"root_btl_pl_bc_2_img_btl_pl_footer", "root_btl_pl_bl_img_btl_pl_heat_suji_1_1"})
        res.m_UiFooterBC2Object->SetSibilingLayerAnime(layer, from, to, false);
}

void BtlFormUiMain::ContBattleOpeningMain() {
    if (m_CalcMain->m_CntStepMain == 0 || m_StepOpeningReq == Opening::NONE) {
        for (auto& panel : m_PanelPlayer) panel->ContPlayerPanelCharaUpdate();
        m_StepLogoFg = false;
        m_StepOpening = Opening::NONE;
        m_StepOpeningReq = Opening::BEFORE;
        m_Team->ContHeatActionGaugeUpdate();
    }
    m_StepOpening = m_StepOpeningReq;
    static constexpr std::array<float, Opening::NUM> after{0.1f, 0.5f, 0.8f, 1, 0, 0};
    if (m_CalcMain->m_StepMainSec <= after[m_StepOpening]) return;
    switch (m_StepOpening) {
        case Opening::BEFORE:
            m_Header->ContBattleTimeDispUpdate();
            break;
        case Opening::WAIT_FOOTER:
            SetFooterAnime("s_00", "e_00");
            m_Team->SetLeaderAbilityDisp(true);
            break;
        case Opening::WAIT_HEADER:
            m_Header->SetHeaderInAnimeStart();
            m_Header->SetKindHeaderInAnimeStart();
            break;
        case Opening::WAIT_LOGO:
            m_Header->SetLogoStart(BtlUiHeader::eLogoType::START_BATTLE);
            m_CalcMain->m_Sound->SetPlaySe(eSeBattle::UI_BATTLE_START);
            m_CalcMain->SetPlayVoice(0, 0, eVoice::BTL_PROVOKE_ST);
            break;
        case Opening::FINISH:
            if (m_ResUiMain->m_UiFooterBC2Object->ChkLayerAnimePlayingSibling("root_btl_pl_bc_2_img_btl_pl_footer"))
                return;
            SetEffectPositions();
            break;
        default:
            return;
    }
    m_StepOpeningReq++;
}

// Where effects of the player's units appear: on their panels, now that these stand still.
void BtlFormUiMain::SetEffectPositions() {
    for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
        m_BattleMain->Unit(0, pos).m_EffectBasePos =
            BtlUiUnitPanel::LayerAppPos(*m_ResUiMain->m_UiPlayerPanelObject[pos], "sw_set_btl_pl_ef_dummy_ef_dummy");
        if (m_EffectHeatButtonPos[pos]) continue;
        auto [x, y] = BtlUiUnitPanel::LayerAppPos(*m_ResUiMain->m_UiPlayerSubObject[pos],
                                                  "sw_anim_btl_pl_heat_btn_btl_pl_skill_02");
        m_EffectHeatButtonPos[pos] = Vec2{x, y};
    }
}

void BtlFormUiMain::SetLeaderAbilityOut() {
    if (m_Team->m_LeaderAbilityDispFg) m_Team->SetLeaderAbilityDisp(false);
}

void BtlFormUiMain::ContWaveStartMain() {
    using Logo = BtlUiHeader::eLogoType;
    if (m_CalcMain->m_CntStepMain == 0) m_StepLogoFg = false;
    if (!m_StepLogoFg && m_CalcMain->m_StepMainSec >= WAVE_LOGO_SEC) {
        m_Header->SetLogoStart(m_Header->CaptionTexture() ? Logo::CAPTION : Logo::START_WAVE);
        m_CalcMain->m_Sound->SetPlaySe(eSeBattle::UI_WAVE);
        m_StepLogoFg = true;
    }
    if (m_CalcMain->m_StepMainSec >= LEADER_ABILITY_OUT_SEC) SetLeaderAbilityOut();
    m_PanelInput->ContEnemyPanelZoomUpdate();
    m_Bg->ContBgUpdate();
    m_Header->ContBattleTimeDispUpdate();
}

void BtlFormUiMain::ContBeforeCheckInvokeBattleSkillForBattleReady() {
    m_PanelInput->ContPanelPress(true);
    for (auto& panel : m_PanelPlayer) {
        if (!m_BattleMain->Unit(0, panel->m_PanelNo).m_SkillAttackFg) continue;
        m_ResUiMain->m_UiPlayerPanelObject[panel->m_PanelNo]->SetLayerAnime(
            "sw_anim_btl_pl_heat_active_img_btl_pl_heat_active_01", "s_01", "s_01", true);
        panel->m_PlayerSkillAttackDisp = false;
    }
}

void BtlFormUiMain::ContBattleMain() {
    if (!m_EffectHeatButtonPos[0]) SetEffectPositions();
    m_Damage->ContDamageEffectUpdate();
    for (auto& panel : m_PanelPlayer) panel->ContPlayerPanelCharaUpdate();
    for (auto& panel : m_PanelEnemy) panel->ContPanelCharaUpdate();
    m_Header->ContHeaderUpdate();
    m_PanelInput->ContInputPlayerPanelUpdate();
    m_Team->ContHeatActionGaugeUpdate();
    m_PanelInput->ContEnemyPanelZoomUpdate();
    m_BtlItem->ContDropItemUpdate();
    m_BtlItem->ContDropItemSkillButtonUpdate();
    m_BtlItem->ContDropItemSkillCutinUpdate();
    m_SkillCutin->ContHeatActionCutinUpdate();
    m_HeatCutin->ContHeatActionCutinEasyUpdate();
    m_SkillCutin->ContSkillAttackCutinUpdate();
    m_SkillCutin->ContEnemySkillAttackCutinUpdate();
    m_Team->ContTeamProtectAndProvoIconUpdate();
    m_Damage->ContStatDispEffectUpdate();
    m_Damage->ContDeathAgonyUpdate();
    m_Bg->ContBgUpdate();
    m_Header->ContBattleTimeDispUpdate();
    m_Header->ContGvGComboUpdate();
    m_Header->ContGvGSkipUpdate();
    ContPauseUpdate();
    SetLeaderAbilityOut();
}

void BtlFormUiMain::ContPauseUpdate() {
    using Step = BtlCalcMain::eStepMain;
    if (GameBattle::m_BtlAutoRepeatFg) m_ResUiMain->m_UiHeaderRepeatBtnObject->SetActive(true);
    if (GameBattle::m_BtlSleepFg) {
        bool goesOn = m_CalcMain->m_Tuto.m_TutoPlayFg || GameBattle::m_IsPvE ||
                      m_CalcMain->GetBattleKind() == eBattleKind::GVG || GameBattle::m_BtlAutoRepeatFg;
        if (goesOn)
            GameBattle::m_BtlSleepFg = false;
        else
            m_PauseReserveFg = true;
    }
    // Whoever gave up from a pause over a story would leave the story unfinished.
    if (!m_PauseReserveFg || m_CalcMain->m_StepMain == Step::WAVE_AFTER_INTERVAL || m_CalcMain->m_WaveCutinFg) return;
    m_Header->OpenPause();  // or in the next frame
}

void BtlFormUiMain::ContContinueMain() {
    m_PauseReserveFg = false;
    if (GameBattle::m_BtlAutoRepeatFg) m_ResUiMain->m_UiHeaderRepeatBtnObject->SetActive(false);
    for (auto& panel : m_PanelPlayer) panel->ContPlayerPanelCharaUpdate();
    if (m_CalcMain->m_ResultLogoLoseStepMain == BtlResultLogoLoseTypes::eStepMain::CONT_WAIT_ERASE2) {
        m_BtlItem->SetBtlStockItemUseFgClear();
        m_Damage->ClearDamageDispReq();
    }
    m_PanelInput->SetInputClear();
    if (m_CalcMain->GetBattleKind() != eBattleKind::TOWER) return;
    for (auto& icon : m_ResUiMain->m_UiProvoIconObject) icon->SetActive(false);
    m_Team->m_ProvoIconUnitPos.fill(-1);
    m_Team->m_TeamProtectIconUnitPos.fill(-1);
    for (auto& drop : m_ResUiMain->m_UiEffectDropObject) drop->SetActive(false);
    m_ResUiMain->m_UiEffectBtlItemDropObject->SetActive(false);
    m_BtlItem->m_BtlItemDispFg = false;
}

void BtlFormUiMain::ContResultMain() {
    auto& res = *m_ResUiMain;
    if (m_CalcMain->m_StepMainSec < BTL_RESULT_UI_FADEOUT_SEC) {
        m_BtlResultFadeOutInitFg = false;
        return;
    }
    if (!std::exchange(m_BtlResultFadeOutInitFg, true)) {
        if (GameBattle::m_BtlAutoRepeatFg) res.m_UiHeaderRepeatBtnObject->SetActive(false);
        if (m_Setting->m_Result == eBattleResult::WIN) {
            m_Header->SetHeaderOutAnimeStart();
            SetFooterAnime("e_00", "s_00");
            res.m_UiFooterBC3Object->SetActive(false);
            res.m_UiEnemyBaseObject->SetLayerDisp(TOGETHER, false);
            m_Damage->SetDeathAgonyClearAll();
            m_SkillCutin->SetSkillCutinClearAll();
            for (auto& panel : m_PanelPlayer) {
                panel->ContPlayerPanelCharaUpdate();
                res.m_UiPlayerAbilityObject[panel->m_PanelNo]->SetLayerDisp(
                    "sub_btl_pl_ability_dtl_set_btl_pl_ability_dtl", false);
            }
            for (auto& panel : m_PanelEnemy) panel->ContPanelEnemyResultMain();
            for (auto* marks : {&res.m_UiProvoIconObject, &res.m_UiTeamProtectIconObject})
                for (auto& mark : *marks) mark->SetActive(false);
        }
        res.m_UiEffectBtlItemDropObject->SetActive(false);
        EffectManager::SetForcedDispClearAllReq(true);
    }
    m_BtlItem->ContDropItemSkillCutinUpdate();
    auto* story = GameEventScriptMain::Instance();
    if (!story || !story->EventPlayFg()) res.m_UiFooterBC3Object->SetActive(false);
}

void BtlFormUiMain::SetEnemyPosAnime(int32_t enemy_pos) {
    static constexpr int32_t zooms[UNIT_NUM] = {6, 2, 0, 4, 8};  // their labels; the way back has the next one
    const int32_t from = std::exchange(m_ZoomAnimeEnemyPos, std::max(enemy_pos, -1));
    if (enemy_pos >= UNIT_NUM || (enemy_pos == -1 && from < 0)) return;
    const int32_t zoom = enemy_pos >= 0 ? zooms[enemy_pos] : from >= 0 ? zooms[from] + 1 : 0;
    const std::string label = "_0" + ToText(zoom);
    m_ResUiMain->m_UiEnemyBaseObject->SetLayerAnime("root_btl_enemy_btl_enemy_00",
                                                    enemy_pos == -2 ? "st_wait" : "s" + label,
                                                    enemy_pos == -2 ? "st_wait" : "e" + label, false);
    if (const int32_t panel = enemy_pos >= 0 ? enemy_pos : from; panel >= 0)
        m_PanelEnemy[panel]->SetPanelAnime(enemy_pos >= 0 ? 1 : enemy_pos == -1 ? 2 : 0);
}

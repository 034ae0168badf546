#include "battle/hud/BtlFormUiMain.h"

#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/hud/BtlResUiMain.h"
#include "battle/hud/BtlUiBg.h"
#include "battle/hud/BtlUiHeader.h"
#include "battle/panel/BtlUiDamage.h"
#include "battle/panel/BtlUiPanelEnemy.h"
#include "battle/panel/BtlUiPanelInput.h"
#include "battle/panel/BtlUiPanelPlayer.h"
#include "battle/panel/BtlUiSkillCutin.h"
#include "battle/panel/BtlUiTeam.h"
#include "battle/qte/BtlUiBtlItem.h"
#include "battle/qte/BtlUiHeatCutin.h"
#include "battle/scene/BtlMenuMain.h"
#include "battle/scene/SceneBtl.h"
#include "framework/screen/TakeStep.h"
#include "presentation/RenderTextureMan.h"
#include "ui/GameUiMoviePlayer.h"
#include "ui/GameUiObject.h"

BtlCalcMain& BtlUiPart::Calc() const { return *m_FormUiMain.m_CalcMain; }
BtlCalcBattleMain& BtlUiPart::Battle() const { return *m_FormUiMain.m_BattleMain; }
BtlCalcSetting& BtlUiPart::Setting() const { return *m_FormUiMain.m_Setting; }
BtlCalcTeamMain& BtlUiPart::Team(int32_t teamNo) const { return *Battle().m_TeamMain[teamNo]; }
BtlCalcUnitMain& BtlUiPart::Unit(int32_t teamNo, int32_t unitPos) const { return Battle().Unit(teamNo, unitPos); }
BtlResUiMain& BtlUiPart::Res() const { return *m_FormUiMain.m_ResUiMain; }
float BtlUiPart::BattleSec() const { return Battle().m_BattleSpeedSec; }

BtlFormUiMain::BtlFormUiMain() {
    JobAdd(&BtlFormUiMain::CallbackContUpdate);
    auto add = [this]<class T>(Ptr<T>& part, auto... arguments) {
        part = New<T>(*this, arguments...);
        m_PartList.push_back(part);
    };
    add(m_Header);
    add(m_Bg);
    for (int32_t pos = 0; pos < UNIT_NUM; pos++) add(m_PanelPlayer[pos], pos);
    for (int32_t pos = 0; pos < UNIT_NUM; pos++) add(m_PanelEnemy[pos], pos);
    add(m_PanelInput);
    add(m_HeatCutin);
    add(m_BtlItem);
    add(m_SkillCutin);
    add(m_Team);
    add(m_Damage);
}
BtlFormUiMain::~BtlFormUiMain() = default;

void BtlFormUiMain::Destroy() {
    if (auto* textures = RenderTextureMan::Instance()) textures->RenderTextureOff(false);
    if (auto* movies = GameUiMoviePlayer::Instance()) movies->SetMoviePlayerStop();
    m_Header->Destroy();
    FormBase::Destroy();
}
void BtlFormUiMain::SetResUiMain(BtlResUiMain* res) { m_ResUiMain = res; }

// --- The form's own steps

void BtlFormUiMain::CallbackContUpdate() {
    auto* calc = SceneBtl::CalcMain();
    if (!calc || !m_ResUiMain) return;
    TakeStep(m_StepMain, m_StepMainReq, m_CntStepMain);
    if (!ContStep()) return;
    if (m_CalcMain) {
        m_Header->SetGvGRestTime();
        m_Header->ContRaidHeaderUpdate();
        m_Header->ContWinDirUpdate();
    }
    auto nextQuest = [](int32_t step) {
        return step == eStepMain::INIT_NEXT_QUEST_BEFORE || step == eStepMain::INIT_NEXT_QUEST_START;
    };
    if (calc->GetUiInitStartReq() && m_StepMainReq != eStepMain::INIT_NEXT_QUEST_BEFORE && !nextQuest(m_StepMain))
        m_StepMainReq = eStepMain::INIT_START;
}

bool BtlFormUiMain::ContStep() {
    auto& calc = *SceneBtl::CalcMain();
    switch (m_StepMain) {
        case eStepMain::INIT_START:
            if (!calc.m_BtlStartAccessFg || calc.m_BtlStartFailedType != BtlCalcMain::eBtlStartFailedType::NONE ||
                !m_ResUiMain->m_UiBgObject)
                return false;
            ContInitStart();
            m_StepMainReq = eStepMain::CONT_WAIT;
            return true;
        case eStepMain::CONT_WAIT:
            ContWaitMain();
            if (calc.m_NextQuestInitFg) m_StepMainReq = eStepMain::INIT_NEXT_QUEST_BEFORE;
            return true;
        case eStepMain::INIT_NEXT_QUEST_BEFORE:
            if (!calc.m_BtlStartAccessFg) return false;
            m_StepMainReq = eStepMain::INIT_NEXT_QUEST_START;
            return true;
        case eStepMain::INIT_NEXT_QUEST_START:
            if (m_CntStepMain == 0) m_ResUiMain->ContLoadCharaTextureStart();
            if (!m_ResUiMain->ChkLoadCharaTextureComp()) return true;
            ContInitNextQuestStart();
            if (calc.m_MenuMain) calc.m_MenuMain->m_ResUiInitFg = true;
            calc.m_NextQuestInitFg = false;
            m_StepMainReq = eStepMain::INIT_START;
            return true;
        default:
            return true;
    }
}

void BtlFormUiMain::ContInitStart() {
    m_PauseReserveFg = false;
    m_CalcMain = SceneBtl::CalcMain();
    m_BattleMain = m_CalcMain->m_BattleMain.get();
    m_Setting = m_BattleMain->m_Setting.get();
    auto& res = *m_ResUiMain;
    res.m_UiFooterBCObject->SetSibilingLayerAnime("root_btl_pl_bc_sub_btl_pl_ability_dtl_00", "s_00", "s_00", false);
    res.m_UiFooterBC2Object->SetSibilingLayerAnime("root_btl_pl_bc_2_img_btl_pl_footer", "s_00", "s_00", false);
    for (auto* part : m_PartList) part->ContInitStart();
    for (auto& panel : m_PanelEnemy) panel->InitPanelLayout();
    m_Team->ContHeatActionNumberUpdate();
    m_Team->ContInitLeaderAbility();
    res.m_UiFooterBC3Object->SetActive(true);
    m_Header->SetAutoButton();
    m_Header->ContBattleTimeDispUpdate();
}

void BtlFormUiMain::ContInitNextQuestStart() {
    for (auto* part : m_PartList) part->ContInitNextQuestStart();
    m_Team->ContInitLeaderAbility();
    m_ResUiMain->m_UiFooterBC3Object->SetActive(true);
    m_Header->SetAutoButton();
    m_Header->ContBattleTimeDispUpdate();
}

// --- With the fight's steps

void BtlFormUiMain::ContWaitMain() {
    using Step = BtlCalcMain::eStepMain;
    auto& res = *m_ResUiMain;
    if (!res.m_UiHeaderTCObject || !res.m_UiHeaderTRObject || !res.m_UiHeaderTLObject) return;
    bool first = m_CalcMain->m_CntStepMain == 0;
    switch (m_CalcMain->m_StepMain) {
        case Step::INIT_WAVE_START:
            ContInitWaveStart();
            break;
        case Step::CONT_BATTLE_OPENING_MAIN:
            ContBattleOpeningMain();
            ContBeforeCheckInvokeBattleSkillForBattleReady();
            if (GameBattle::m_BtlAutoRepeatFg) m_Header->SetRepeatButtonText();
            break;
        case Step::CONT_WAVE_START_MAIN:
            ContWaveStartMain();
            ContBeforeCheckInvokeBattleSkillForBattleReady();
            break;
        case Step::CONT_BATTLE_MAIN:
        case Step::CONT_GVG_SKIP_MAIN:
            ContBattleMain();
            break;
        case Step::WAVE_AFTER_INTERVAL:
            if (first) m_Header->ContHeaderWaveAfterIntervalStart();
            ContBattleMain();
            if (m_BtlItem->m_BtlItemLoopEffectId >= 0)
                m_CalcMain->SetKillEffectFromEffNo(m_BtlItem->m_BtlItemLoopEffectId);
            break;
        case Step::CONT_WAVE_CUTIN_MAIN:
            if (first) m_Header->ContHeaderWaveAfterIntervalStart();
            ContBattleMain();
            break;
        case Step::CONT_RESULT_MAIN:
            ContResultMain();
            break;
        case Step::CONT_CONTINUE_MAIN:
            ContContinueMain();
            break;
        case Step::NEXT_QUEST_BEFORE_CUTIN:
            if (first) res.m_UiFooterBC3Object->SetActive(false);
            break;
        default:
            break;
    }
    m_Bg->ContCameraShake();
    m_Header->ContGameSpeedUpdate();
    m_Header->ContButtonUseUpdate();
    m_Bg->ContTutoUpdate();
}

#include <algorithm>

#include "assets/SoundTypes.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/effect/BtlEffectMain.h"
#include "battle/menu/BtlResultSteps.h"
#include "battle/model/BtlModelCharaMain.h"
#include "battle/model/BtlModelCharaUnit.h"
#include "battle/qte/BtlUiHeatCutin.h"
#include "data/master/GameParam.h"
#include "game/GameUpdate.h"
#include "presentation/EffectDefine.h"

namespace {
using One = BtlModelCharaOne;
using Anime = One::eCharaAnimeType;
using Use = One::eAnimUseType;
using Type = BtlModelCharaUnit::eAnimeType;
using Place = BtlModelCharaUnit::ePlUnitPosType;
using Qte = BtlModelCharaUnit::eStepQteCutin;
using Film = BtlUiHeatCutin::eStepQteDisp;
using Mvp = BtlResultLogoWinTypes::eStepMvp;
using Board = BtlResultBoardTypes::eStepMain;
using Other = GameParam::eSpineOtherType;
using Item = GameParam::eSpineOtherItem;
constexpr float CUTIN_FROM_X = -5, CUTIN_TO_X[]{0, 4}, CUTIN_SEC = 0.2f, EASY_ATTACK_SEC = 0.5f, EASY_GREY = 0.5f,
                MVP_FROM_X = -2, MVP_SPEED = 20;

Use HeatUse(int32_t heatNo) { return static_cast<Use>(Use::BTL_ATK_HEAT_A + std::clamp(heatNo, 0, 5)); }
// A number whose digits name heat actions, 1 the first.
bool Names(int32_t digits, int32_t heatNo) {
    for (int32_t place = 0; place < 7; place++, digits /= 10)
        if (digits % 10 == heatNo + 1) return true;
    return false;
}
}  // namespace

// --- Heat actions

void BtlModelCharaUnit::InitSkillCutin() {
    auto& one = *m_CharaOne;
    const auto& calc = Calc();
    const bool acts = calc.m_SkillCutinTeamNo == m_TeamNo && calc.m_SkillCutinUnitPos == m_UnitPos;
    m_StepSkillCutin = 0;
    m_StepQteCutin = Qte::INIT_START;
    m_WaitChargeFg = false;
    m_SkillCutinDispFg = acts;
    one.SetBoneAngleClear();
    if (!calc.m_SkillCutinEasyFg && !IsEnemy() && (m_AnimeType == Type::ATTACK || m_AnimeType == Type::SKILL_ATTACK))
        SetPlayerUnitPanelData();
    m_SkillCutinBeforeActiveFg = m_QteCutinBeforeFg = one.m_ActiveFg;
    if (calc.m_SkillCutinEasyFg) {
        if (acts)
            one.SetPosToBackupReq();
        else
            m_ColorReq = {EASY_GREY, EASY_GREY, EASY_GREY};
        return;
    }
    if (!acts) {
        if (IsEnemy()) one.SetActiveFg(false);
        return;
    }
    one.SetPosToBackupReq();
    PlaceAt("btl_heat_qte", true);
    one.SetLayer(One::SET_LAYER_SPINE);
    Play(Anime::WAIT, false);
    m_AlphaReq = 1;
    one.SetActiveFg(true);
}

void BtlModelCharaUnit::ContSkillCutinUpdate() {
    auto& calc = Calc();
    auto& one = *m_CharaOne;
    if (calc.m_CntSkillCutin == 0 || !m_SkillCutinFg) InitSkillCutin();
    m_SkillCutinFg = true;
    if (calc.m_SkillCutinEasyFg) return ContSkillCutinEasy();
    if (m_SkillCutinDispFg) {
        m_CharaMain.SetSkillRenderCameraUse(true);  // also when somebody else has just ended an attack
        const float part = std::clamp(calc.m_SecSkillCutin / CUTIN_SEC, 0.0f, 1.0f);
        one.m_ModOffsetPos = {CUTIN_FROM_X + (CUTIN_TO_X[m_TeamNo] - CUTIN_FROM_X) * part, 0, 0};
        if (m_StepQteCutin == Qte::INIT_START) {
            Play(Anime::WAIT, false, HeatUse(calc.m_SkillCutinHeatActionNo));
            m_StepQteCutin = Qte::WAIT_BEFORE_ATTACK;
        } else if (std::exchange(calc.m_QteSpineAttackReq, false)) {
            SetSkillCutinEnemyAttackAnime(calc.m_SkillCutinHeatActionNo);
            one.SetNextAnimeType(Anime::WAIT, true, IsDamaged());
        }
    } else if (calc.m_StepQteDisp == Film::BEFORE && calc.m_CntStepQteDisp == 0) {
        m_QteCutinBeforeFg = one.m_ActiveFg;
        one.SetActiveFg(false);
    } else if (calc.m_StepQteDisp == Film::FINISH) {
        one.SetActiveFg(m_QteCutinBeforeFg);
    }
}

void BtlModelCharaUnit::ContSkillCutinEasy() {
    const auto& calc = Calc();
    auto& one = *m_CharaOne;
    if (m_SkillCutinDispFg && m_StepSkillCutin == 0) {
        if (calc.m_SecSkillCutin > EASY_ATTACK_SEC) {
            SetSkillCutinEnemyAttackAnime(calc.m_SkillCutinHeatActionNo);
            one.SetNextAnimeType(Anime::WAIT, true, IsDamaged());
            if (IsEnemy())
                calc.m_EffectMain->SetEnemyModelEffect3dReq(EffectDefine::EFF_BTL_HEAT_HIT_EFF_01, m_UnitPos, true);
            m_StepSkillCutin = 1;
        } else if (one.ChkPlayAnimeType(Anime::CHARGE)) {
            one.SetNextAnimeType(Anime::CHARGE, true, IsDamaged());
        }
    }
    if (IsEnemy() && calc.m_SkillCutinTeamNo == m_TeamNo) ContEnemyTargetUpdate(calc.m_SkillCutinUnitPos);
}

// Models can name a motion for each heat action.
void BtlModelCharaUnit::SetSkillCutinEnemyAttackAnime(int32_t heatNo) {
    int32_t motion = Anime::NONE;
    auto rows = GameParam::GetSpineOtherTypeAllData(Other::MOTION_NAME, m_ModelId);
    auto names = GameParam::GetSpineOtherTypeAllDataString(Other::MOTION_NAME, m_ModelId);
    for (size_t i = 0; i < rows.size() && motion == Anime::NONE; i++)
        if (Names(rows[i][Item::VALUE1], heatNo)) motion = m_CharaOne->GetCharaAnimeName((*names[i])[Item::VALUE2]);
    if (motion == Anime::NONE) {
        auto special = GameParam::GetSpineOtherTypeData(Other::MOTION_SP01, m_ModelId);
        motion = special && Names(special[Item::VALUE1], heatNo) ? Anime::ATTACK2 : Anime::ATTACK;
    }
    Play(motion, false, HeatUse(heatNo));
    SetAtkMotionAddEffect(GameParam::eSpineOtherAtkType::HEAT_ACTION1 + std::clamp(heatNo, 0, 5));
}

void BtlModelCharaUnit::ContSkillCutinFinish() {
    auto& one = *m_CharaOne;
    one.SetActiveFg(m_SkillCutinBeforeActiveFg);
    if (m_SkillCutinBeforeActiveFg && m_SkillCutinDispFg) {
        one.SetBackupReqToPos();
        if (GameParam::GetSpineOtherTypeData(Other::SKILL_CUTIN_AFTER, m_ModelId))
            one.SetNextAnimeType(Anime::WAIT, true, IsDamaged());
        else
            Play(Anime::WAIT, true);
    }
    m_AlphaReq = 1;
    m_ColorReq = {1, 1, 1};
    if (IsEnemy())
        one.SetLayer(One::SET_LAYER_UNDER);
    else
        SetPlayerPos(Place::FACE);
    m_CharaMain.ResetAttackCamera();
    m_SkillCutinFg = m_SkillCutinDispFg = false;
}

// --- After the fight

void BtlModelCharaUnit::ContResultMain() {
    const auto& calc = Calc();
    auto& one = *m_CharaOne;
    if (calc.m_ResultBoardStepMain == Board::NONE) return ContResultMvpMain();
    if (IsEnemy()) return;
    if (calc.m_ResultBoardStepMain == Board::INIT_START) {
        m_ColorReq = {1, 1, 1};
        m_AlphaReq = 1;
        one.SetLayer(One::SET_LAYER_SPINE);
        one.SetActiveFg(false);
        m_KizunaInitFg = false;
    } else if (calc.m_ResultBoardStepMain == Board::CONT_WAIT_BOARD) {
        if (calc.m_KizunaLevelUpUnitPos != m_UnitPos) return one.SetActiveFg(false);
        if (std::exchange(m_KizunaInitFg, true)) return;
        SetFacePos(m_RtKizunaPos);
        one.m_ModOffsetPos = {};
        one.SetActiveFg(true);
    }
}

// The best unit slides in and strikes a pose.
void BtlModelCharaUnit::ContResultMvpMain() {
    auto& calc = Calc();
    auto& one = *m_CharaOne;
    if (IsEnemy() || calc.m_MvpUnitPos != m_UnitPos) return;
    switch (calc.m_StepMvp) {
        case Mvp::INIT_START:
            if (m_AnimeType == Type::ATTACK || m_AnimeType == Type::SKILL_ATTACK) SetPlayerUnitPanelData();
            PlaceAt("btl_result_mvp", true);
            m_MoveTargetPos = one.m_ModPos;
            m_MvpOffsetPosX = MVP_FROM_X;
            one.SetPos(m_MoveTargetPos + Vec3{m_MvpOffsetPosX, 0, 0});
            one.m_ModOffsetPos = {};
            m_ColorReq = {1, 1, 1};
            m_AlphaReq = 1;
            one.SetLayer(One::SET_LAYER_SPINE);
            one.SetActiveFg(true);
            return;
        case Mvp::CONT_WAIT:
            return m_CharaMain.SetSkillRenderCameraUse(true);
        case Mvp::CONT_SPINE_INSERT:
            m_CharaMain.SetSkillRenderCameraUse(true);
            m_MvpOffsetPosX += GameUpdate::GetFrameSec() * MVP_SPEED;
            if (m_MvpOffsetPosX >= 0) {
                m_MvpOffsetPosX = 0;
                one.SetSkinType(One::eCharaSkinType::NML, false, -1);
                one.SetAnimeType(Anime::ATTACK, false, false);
                one.SetNextAnimeType(Anime::WAIT, true, false);
                constexpr int32_t voices[]{eVoice::BTL_RESULT_01, eVoice::BTL_RESULT_02, eVoice::BTL_RESULT_03};
                if (calc.m_MvpVoiceRand >= 0 && calc.m_MvpVoiceRand < 3) SetVoice(voices[calc.m_MvpVoiceRand]);
                calc.m_StepMvp = Mvp::CONT_WAIT;
            }
            return one.SetPos(m_MoveTargetPos + Vec3{m_MvpOffsetPosX, 0, 0});
        case Mvp::FINISH:
            m_CharaMain.ResetAttackCamera();
            one.SetActiveFg(false);
            return;
        default:
            return;
    }
}

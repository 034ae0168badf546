#include "battle/panel/BtlUiPanelInput.h"

#include "battle/calc/BtlCalcMain.h"
#include "battle/hud/BtlFormUiMain.h"
#include "battle/hud/BtlResUiMain.h"
#include "battle/hud/BtlUiBg.h"
#include "battle/panel/BtlUiSkillCutin.h"
#include "engine/base/Clock.h"
#include "framework/util/UtilMath.h"
#include "story/GameTuto.h"
#include "ui/ComInput.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Input = BtlUiPanelInput::eInputPlayerPanelInputType;
using Action = BtlCalcDefine::eActionType;
constexpr float INPUT_END_SEC = 0.5f, CUTIN_END_SEC = 0.1f, SWIPE_ANGLE = 60;
constexpr int32_t TUTO_HEAT_STEP = 12;
}  // namespace

void BtlUiPanelInput::ContInitStart() {
    SetDownClear();
    auto bind = [this](GameUiObject& object, eUiBtnType type, auto down, auto click, auto exit, int32_t id) {
        auto* button = object.GetButton(type);
        if (!button) return;
        auto call = [](auto act) {
            return [act](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) { act(args.Id()); };
        };
        button->SetCallbackDown(call(down), id);
        button->SetCallbackOnClick(call(click), id);
        button->SetCallbackExit(call(exit), id);
        button->SetOnClickSeReq(-1);
        button->SetDragKeepFlag(true);
    };
    for (int32_t pos = 0; pos < BtlCalcDefine::UNIT_NUM; pos++) {
        bind(
            *Res().m_UiPlayerPanelObject[pos], eUiBtnType::Btn00,
            [this](int32_t id) { SetPanelDownClear(), m_BtnDownPlayerPanel = id; },
            [this](int32_t id) { CallbackPlayerPanelBtnOnClick(id); },
            [this](int32_t id) { m_BtnExitPlayerPanel = id, m_ExitFrame = Clock::FrameCount(); }, pos);
        bind(
            *Res().m_UiPlayerSubObject[pos], eUiBtnType::Btn02,
            [this](int32_t id) { SetDownClear(), m_BtnDownPlayerPanel = m_HeatBtnDownPlayerPanel = id; },
            [this](int32_t id) { CallbackPlayerSubPanelBtnOnClick(id); },
            [this](int32_t id) { m_HeatBtnExitPlayerPanel = id, m_ExitFrame = Clock::FrameCount(); }, pos);
    }
}
void BtlUiPanelInput::SetDownClear() {
    SetPanelDownClear();
    m_HeatBtnDownPlayerPanel = m_HeatBtnExitPlayerPanel = -1;
    m_CntHeatBtnDownPlayerPanel = 0;
}

void BtlUiPanelInput::CallbackPlayerPanelBtnOnClick(int32_t unitPos) {
    m_InputUnitPos = unitPos;
    m_InputType = Input::PANEL_ON_CLICK;
    auto* calc = m_FormUiMain.m_CalcMain;
    if (calc && !ChkSkillAttackSwipe(-1) && calc->m_StepMain <= BtlCalcMain::eStepMain::WAVE_FINISH &&
        Unit(0, unitPos).m_UnitAliveFg)
        calc->SetPlayVoice(0, unitPos, eVoice::BTL_PROVOKE);
}
void BtlUiPanelInput::CallbackPlayerSubPanelBtnOnClick(int32_t unitPos) {
    auto* tuto = GameTuto::Instance();
    if (tuto && tuto->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG001) && Calc().m_Tuto.m_StepScript < TUTO_HEAT_STEP)
        return;
    const auto& unit = Unit(0, unitPos);  // a short swipe ends on the button, too
    if ((unit.m_PowerUpHeatActionPosiFg && ChkPowerUpHeatActionSwipe(-1)) ||
        (unit.m_SkillAttackPosiFg && ChkSkillAttackSwipe(-1)))
        return;
    m_InputUnitPos = unitPos;
    m_InputType = Input::HEAT_ACTION;
}

// --- Swipes

bool BtlUiPanelInput::ChkSwipe(int32_t frames, float euler) const {
    auto* input = ComInput::Instance();
    int32_t fromX = 0, fromY = 0, x = 0, y = 0;
    if (!input) return false;
    input->GetTouchStartPos(fromX, fromY);
    int32_t touched = input->GetTouchPos(x, y);
    auto dx = static_cast<float>(x - fromX), dy = static_cast<float>(y - fromY);
    float off = UtilMath::ConvEulerNormal(UtilMath::ConvVecToEuler(dx, dy) - euler, true);
    return (frames >= 0 ? frames : touched) > 0 && UtilMath::GetDis(dx, dy) >= SKILL_ATTACK_INPUT_DIS &&
           std::abs(off) < SWIPE_ANGLE;
}
bool BtlUiPanelInput::ChkSkillAttackSwipe(int32_t frames) const { return ChkSwipe(frames, 270); }
bool BtlUiPanelInput::ChkPowerUpHeatActionSwipe(int32_t frames) const { return ChkSwipe(frames, 0); }

// The finger has left the button that it pressed, or has been up for a frame. ComInput tells of a move one frame late:
// how far it has gone is known in the frame after it has left.
bool BtlUiPanelInput::IsDecided(int32_t panel, int32_t exit, int32_t& count) const {
    int32_t x, y;
    count++;
    bool up = !ComInput::Instance() || ComInput::Instance()->GetTouchPos(x, y) < 1;
    return (count > 1 && up) || (exit == panel && Clock::FrameCount() > m_ExitFrame);
}

// --- Each frame

void BtlUiPanelInput::ContInputPlayerPanelUpdate() {
    auto& battle = Battle();
    if (battle.m_LimitBattleRestSec < INPUT_END_SEC) return;
    if (m_InputUnitPos >= 0) {
        if (m_InputType == Input::HEAT_ACTION && battle.SetActionReq(0, m_InputUnitPos, Action::HEAT_ACTION, -1, false))
            Calc().m_Tuto.m_HeatActionInputFg = true;
        m_InputUnitPos = -1;
    }
    if (int32_t panel = m_HeatBtnDownPlayerPanel;
        panel >= 0 && IsDecided(panel, m_HeatBtnExitPlayerPanel, m_CntHeatBtnDownPlayerPanel)) {
        if (ChkPowerUpHeatActionSwipe(m_CntHeatBtnDownPlayerPanel)) {
            if (Unit(0, panel).m_PowerUpHeatActionPosiFg &&
                battle.SetActionReq(0, panel, Action::HEAT_ACTION, -1, true))
                Calc().m_Tuto.m_HeatActionInputFg = true;
            SetPanelDownClear();
        }
        m_HeatBtnDownPlayerPanel = m_HeatBtnExitPlayerPanel = -1;
        m_CntHeatBtnDownPlayerPanel = 0;
    }
    ContPanelPress(false);
}

void BtlUiPanelInput::ContPanelPress(bool ready) {
    int32_t panel = m_BtnDownPlayerPanel;
    if (panel < 0) return;
    bool decided = IsDecided(panel, m_BtnExitPlayerPanel, m_CntBtnDownPlayerPanel);
    if (Team(0).m_AiLevel == BtlCalcDefine::eAiLevel::MANUAL) {
        if (!decided) return;
        if (ChkSkillAttackSwipe(m_CntBtnDownPlayerPanel)) {
            if (ready) Unit(0, panel).SetSqBattleStartBSActionReq(-1);
            if (Battle().SetActionReq(0, panel, Action::SKILL_ATTACK, -1, false))
                Calc().m_Tuto.m_SkillAttackInputFg = true;
        }
    }
    SetPanelDownClear();
}

void BtlUiPanelInput::ContEnemyPanelZoomUpdate() {
    if (m_FormUiMain.m_Bg->m_StepWaveBgAnime != BtlUiBg::eStepWaveBgAnime::NONE) return;
    auto& battle = Battle();
    auto& cutin = *m_FormUiMain.m_SkillCutin;
    if (battle.m_ActionWaveNum > m_ActionWaveNum) {
        m_ActionWaveNum = battle.m_ActionWaveNum;
        int32_t skillId = -1, level = 0;
        Unit(battle.m_ActionNextTeamNo, battle.m_ActionNextUnitPos)
            .GetActionTypeToSkillId(battle.m_ActionNextActionType, skillId, level);
        if (skillId > 0) cutin.ChkSkillCutinStart();
    } else if (cutin.m_CutinSkillDispFg && battle.m_ActionActivateRestSec < CUTIN_END_SEC) {
        cutin.SetSkillCutinFinish();
    }
}

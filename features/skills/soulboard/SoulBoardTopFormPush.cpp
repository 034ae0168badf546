#include "assets/GameSound.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Late.h"
#include "features/skills/soulboard/SoulBoardTopForm.h"
#include "features/skills/soulboard/SoulBoardTreeCell.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "story/GameTuto.h"
#include "story/TutoCommandStepList.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/SleepTask.h"

// The push button: while it is held a gauge fills, and each time that it is full the character gains a level.

namespace {
using Btn = eUiBtnType;
constexpr float FILL_SECONDS = 0.3f, REWIND = 3;  // times as fast as it fills
constexpr int32_t TUTORIAL_LV_MAX = 5;
constexpr const char* PUSH_GAUGE = "sw_anim_m_soul_gauge_push";

// A tutorial waits until the character has reached its level.
bool IsTutorialRaising() {
    using Wait = TutoCommandStepList::eTutoCommandStepDef;
    auto* tutorial = GameTuto::Instance();
    return tutorial && tutorial->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG004) &&
           tutorial->GetStepScriptNeedInput() == Wait::STEP_SOUL_LEVEL_UP_WAIT;
}
float SpeedAt(int32_t level) { return level > 100 || level < 41 ? 1.0f : level < 61 ? 0.7f : 0.6f; }
}  // namespace

void SoulBoardTopForm::StartLevelUp() {
    if (m_LevelUpStartAnim) return;
    const bool can = m_LevelUp.CanAdd();
    m_SelectSkillPanelNo = -1, m_DispType = eSBStausDispType::PARAM;
    m_Cell->SetUpBackSelectPanel();
    if (can) {
        m_LevelUpStartAnim = true, m_Fill = 0;
        m_levelupSeNo = GameSound::Instance()->PlaySeSysLoop(eSeSys::LVUP_GAGE);
        m_Lights.SetMoveEffect();
        ScrollToLevel(m_Panels.Unit()->Level() + m_LevelUp.AddLevel());
        // Whoever leaves the game lets the button go.
        GameManager::AwakeSleepTask = Late(this, &SoulBoardTopForm::EndLevelUp);
        auto* tutorial = GameTuto::Instance();
        if (tutorial && tutorial->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG004) &&
            tutorial->GetStepScriptNeedInput() == TutoCommandStepList::eTutoCommandStepDef::STEP_SOUL_LEVEL_UP_BTN_WAIT)
            tutorial->SetStepScriptNext();
    }
    SetUnit(false);
}

void SoulBoardTopForm::ContLevelUp() {
    auto& push = *m_Res->m_Push;
    const OwnerChara* unit = m_Panels.Unit();
    if (!m_LevelUpStartAnim || !unit) {
        if (m_Fill <= 0) return;
        m_Fill = std::max(m_Fill - REWIND * GameUpdate::GetFrameSec() / FILL_SECONDS, 0.0f);
        return push.SetSibilingLayerAnimeLabelPer(PUSH_GAUGE, "s_00", "e_00", m_Fill);
    }
    const auto* button = push.GetButton(Btn::Btn05);
    const bool held = button && (button->State() == UiButtonTypes::eState::Down ||
                                 button->State() == UiButtonTypes::eState::DownIdle);
    if (!held) return EndLevelUp();
    if (m_Fill >= 1) m_Fill = 0;
    m_Fill += GameUpdate::GetFrameSec() / FILL_SECONDS * SpeedAt(unit->Level() + m_LevelUp.AddLevel());
    push.SetSibilingLayerAnimeLabelPer(PUSH_GAUGE, "s_00", "e_00", std::min(m_Fill, 1.0f));
    if (m_Fill >= 1) AddLevel();
}

void SoulBoardTopForm::AddLevel() {
    m_LevelUp.Add();
    const int32_t level = m_Panels.Unit()->Level() + m_LevelUp.AddLevel();
    GameSound::Instance()->PlaySeSys(eSeSys::GAUGE_UP);
    m_Cell->UpDataLevelGauge(m_LevelUp.AddLevel());
    m_Cell->UpDataSkilTree(m_LevelUp.AddLevel());
    ScrollToLevel(level);
    SetUnit(false);
    ShowLevelMax();
    for (int32_t text : {eSoulBoardText::HP, eSoulBoardText::ATK, eSoulBoardText::DEF})
        m_Res->m_Status->SetLayerAnime("soul_flash_" + std::to_string(text), "s_00", "e_00", false);
    for (auto& logo : m_Res->m_UiLvUpAnim2Object) {
        if (logo->GetActive() && logo->ChkLayerAnimePlaying("soul_lvup")) continue;
        logo->SetActive(true);
        logo->SetLayerAnime("soul_lvup", "s_00", "e_00", false);
        break;
    }
    const bool more = m_LevelUp.CanAdd(), taught = IsTutorialRaising() && level >= TUTORIAL_LV_MAX;
    if (taught) GameTuto::Instance()->SetStepScriptNext();
    if (taught || !more) EndLevelUp();
}

void SoulBoardTopForm::EndLevelUp() {
    if (!std::exchange(m_LevelUpStartAnim, false)) return;
    UpdateListsAfterSleep();
    GameSound::Instance()->StopSeSysLoop(std::exchange(m_levelupSeNo, -1));
    if (auto* button = m_Res->m_Push->GetButton(Btn::Btn05)) button->ForceOffIdle();
    SetupSkillLvText();
    if (m_LevelUp.AddLevel() > 0 && OnLevelUp) OnLevelUp();
}

void SoulBoardTopForm::ContLights() {
    m_Lights.MoveEffect(GameUpdate::GetFrameSec(),
                        m_Cell->GetLevelbar() - m_Res->m_Push->GetLayerAppPos("sub_m_soul_ef_kira"),
                        m_LevelUpStartAnim);
}

void SoulBoardTopForm::ShowLevelMax() {
    const OwnerChara* unit = m_Panels.Unit();
    m_Cell->ShowLevelMax(unit && unit->Level() + m_LevelUp.AddLevel() >= unit->LevelMax() &&
                         unit->LimitBreakNum() >= SoulBoardPanels::ALL_BREAKS);
}

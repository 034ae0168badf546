// The battle's steps from the opening to the results.
#include "assets/GameSound.h"
#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/calc/BtlDrama.h"
#include "battle/effect/BtlEffectMain.h"
#include "battle/effect/BtlSound.h"
#include "battle/scene/BtlMenuMain.h"
#include "data/master/GameParam.h"
#include "features/events/ScoutArenaMgr.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/pvp/PvPMgr.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "ui/ComInput.h"
#include "ui/GameUiLoadingMain.h"
#include "ui/GameUiMoviePlayer.h"

namespace {
using Int = GameBattle::eQuestInt;
using Step = BtlCalcMain::eStepMain;
constexpr auto TAB = GameUiLoadingMain::SceneTab::BATTLE_SCENE;

bool IsLoadingShown() {
    auto* loading = GameUiLoadingMain::Instance();
    return loading && loading->IsDispLayout() && !loading->SetLoadingFinish(TAB);
}
}  // namespace

void BtlCalcMain::SetPauseReq() {
    // A second request, or one after the fight was decided, would lose the step to return to.
    if (m_StepMain == Step::CONT_PAUSE_MAIN || m_StepMainReq != m_StepMain) return;
    m_StepMainPause = m_StepMain;
    m_StepMainPauseSec = m_StepMainSec;
    m_CntStepMainPause = m_CntStepMain;
    SetStepMainReq(Step::CONT_PAUSE_MAIN);
}

void BtlCalcMain::SetContinueAfterPause() {
    m_StepMain = m_StepMainReq = m_StepMainPause;
    m_StepMainSec = m_StepMainPauseSec;
    m_CntStepMain = m_CntStepMainPause;
    if (auto* movies = GameUiMoviePlayer::Instance()) movies->SetMoviePlayerRestart();
}

void BtlCalcMain::SetContinueAfterLose() {
    m_BattleMain->m_WaveResult = eBattleResult::NONE;
    SetStepMainReq(Step::INIT_CONTINUE);
}

void BtlCalcMain::SetSkillCutinStart(int32_t teamNo, int32_t unitPos, bool easy, int32_t heatActionNo) {
    m_SecSkillCutin = 0;
    m_CntSkillCutin = 0;
    m_SkillCutinTeamNo = teamNo;
    m_SkillCutinUnitPos = unitPos;
    m_SkillCutinEasyFg = easy;
    m_SkillCutinHeatActionNo = heatActionNo;
}

void BtlCalcMain::ContMain() {
    if (m_StepMainReq != m_StepMain) {
        m_StepMain = m_StepMainReq;
        m_CntStepMain = -1;
        m_StepMainSec = 0;
    }
    BtlCalcDefine::AddCount(m_CntStepMain, 1);
    BtlCalcDefine::AddCount(m_CntStart, 1);
    m_FrameSec = GameUpdate::GetFrameSec();
    m_BattleMain->ContGameSpeedUpdate(m_StepMain == Step::CONT_PAUSE_MAIN, m_Tuto.m_TutoPlayFg && m_Tuto.m_BtlStopFg);
    if (auto* sound = GameSound::Instance()) sound->SetBattleSpeed(m_BattleMain->m_BattleSpeedSec);
    m_StepMainSec += m_BattleMain->m_BattleSpeedSec;
    bool finished = m_StepMain == Step::FINISH_ALL;
    ContStep();
    if (finished) return;
    m_Tuto.ContTutoUpdate();
    m_EffectMain->ContMain();
}

void BtlCalcMain::ContStep() {
    auto& battle = *m_BattleMain;
    auto& setting = *battle.m_Setting;
    switch (m_StepMain) {
        case Step::INIT_START: {
            int32_t x = 0, y = 0;
            if (ComInput::Instance()) ComInput::Instance()->GetTouchPos(x, y);
            battle.ContInitStart(x);
            GameBattle::m_SuspensionContinueNum = 0;
            GameBattle::m_LimitSec = m_LimitSec;
            m_StepMvp = -1;
            return SetStepMainReq(Step::INIT_VOICE_LOAD);
        }
        case Step::INIT_VOICE_LOAD:
            if (m_Sound->ContCriVoiceDownload(m_CntStepMain)) SetStepMainReq(Step::INIT_WAVE_START);
            return;
        case Step::INIT_WAVE_START:
            battle.ContInitWaveStart();
            m_EffectMain->SetUpBgEffect(m_WaveBgEffectName[setting.m_WaveNo - 1]);
            if (setting.m_WaveNo == 1) m_Sound->ContLoadPlayerVoiceData(eTeamNo::PLAYER);
            m_Sound->ContLoadPlayerVoiceData(eTeamNo::ENEMY);
            m_UnitModelLoadFg = false;
            m_HeatActionKillEffReq.fill(false);
            m_Shake.SetShakeClear();
            return SetStepMainReq(Step::INIT_WAVE_LOAD);
        case Step::INIT_WAVE_LOAD:
            if (!m_UnitModelLoadFg) return;
            if (setting.m_WaveNo > 1) return SetStepMainReq(Step::CONT_WAVE_START_MAIN);
            if (!IsLoadingShown()) SetStepMainReq(Step::CONT_BATTLE_OPENING_MAIN);
            return;
        case Step::CONT_BATTLE_OPENING_MAIN: {
            if (First()) ContBgmStart();
            bool gvg = m_BattleKind == eBattleKind::GVG;
            if (m_StepMainSec <= (gvg ? 3.0f : BtlCalcDefine::BATTLE_OPENING_SEC)) return;
            if (gvg) m_WaveIntervalBgFg = true;
            if (ChkBtlReplay()) m_WaveIntervalBgFg = gvg = true;
            return SetStepMainReq(gvg ? Step::CONT_BATTLE_MAIN : Step::CONT_WAVE_START_MAIN);
        }
        case Step::CONT_WAVE_START_MAIN:
            if (First()) {
                ContBgmStart();
                if (setting.m_WaveNo > 1) m_View.SetPlaySe(eSeBattle::ENEMY_APPEAR, 0);
                m_BtlWaveStartGameSpeed = setting.m_GameSpeed;
                setting.m_GameSpeed = BtlCalcDefine::eGameSpeed::NORMAL;
            }
            battle.ContWaveStartMain();
            if (m_StepMainSec <= BtlCalcDefine::WAVE_INTERVAL_START_SEC) return;
            setting.m_GameSpeed = m_BtlWaveStartGameSpeed;
            m_WaveIntervalBgFg = true;
            return SetStepMainReq(Step::CONT_BATTLE_MAIN);
        case Step::CONT_BATTLE_MAIN: {
            if (First()) m_WaveCutinAfterFg = false;
            int32_t next = battle.ContBattleMain();
            GameBattle::m_LimitBattleRestSec = m_LimitBattleRestSec;
            if (next != -1) return SetStepMainReq(next);
            m_Shake.ContShakeUpdate(m_FrameSec);
            if (m_CntSkillCutin >= 0) m_CntSkillCutin++, m_SecSkillCutin += battle.m_BattleSpeedSec;
            return;
        }
        case Step::WAVE_AFTER_INTERVAL:
            battle.ContWaveIntervalMain();
            m_Shake.ContShakeUpdate(m_FrameSec);
            if (m_StepMainSec <= ((setting.m_PlaySpeedRate - 1) * 0.5f + 1) * BtlCalcDefine::WAVE_INTERVAL_AFTER_SEC)
                return;
            m_Shake.SetShakeClear();
            return SetStepMainReq(Step::WAVE_FINISH);
        case Step::CONT_WAVE_CUTIN_MAIN:
            if (ContWaveCutin()) SetStepMainReq(Step::WAVE_AFTER_INTERVAL);
            return;
        case Step::WAVE_FINISH:
            battle.ContWaveFinish();
            return SetStepMainReq(Step::INIT_WAVE_START);
        case Step::CONT_PAUSE_MAIN:
            if (!First()) return;
            m_Shake.SetShakeClear();
            if (auto* movies = GameUiMoviePlayer::Instance()) movies->SetMoviePlayerPause();
            return m_MenuMain->InitPauseStart();
        case Step::CONT_RESULT_MAIN:
            if (First()) {
                battle.InitResultStart();
                m_Shake.SetShakeClear();
                m_ResultFinishFg = false;
                m_MenuMain->InitResultStart();
            } else if (m_ResultFinishFg) {
                SetStepMainReq(Step::FINISH_ALL);
            }
            return;
        case Step::CONT_CONTINUE_MAIN:
            if (First()) {
                m_Shake.SetShakeClear();
                m_MenuMain->InitContinueStart();
            } else if (m_ResultFinishFg) {
                SetStepMainReq(Step::FINISH_ALL);
            }
            return;
        case Step::CONT_RETIRE_MAIN:
            if (First()) GameManager::FadeOut();
            if (GameManager::IsFadeOut()) SetStepMainReq(Step::FINISH_ALL);
            return;
        case Step::CONT_GVG_SKIP_MAIN:
            if (First()) battle.m_ReplayCont.ContReplaySkip();
            if (m_StepMainSec >= BtlCalcDefine::GVG_REPLAY_SKIP_WAIT_SEC) SetStepMainReq(Step::CONT_RESULT_MAIN);
            return;
        case Step::INIT_CONTINUE:
            if (First()) battle.ContInitContinue();
            if (m_StepMainSec > BtlCalcDefine::CONTINUE_AFTER_RAG) SetStepMainReq(Step::CONT_BATTLE_MAIN);
            return;
        case Step::FINISH_ALL:
            return SetStepNext();
        case Step::NEXT_QUEST_BEFORE_CUTIN:
            if (ContBeforeCutinMain()) SetStepMainReq(Step::INIT_START);
            return;
        default:
            return;
    }
}

void BtlCalcMain::ContBgmStart() {
    auto* sound = GameSound::Instance();
    if (!sound) return;
    switch (m_BattleKind) {
        case eBattleKind::QUEST:
        case eBattleKind::RAID:
        case eBattleKind::TOWER:
            return sound->PlayBgm(GameParam::GetBtlBgmFileName(m_WaveBgmNo[m_BattleMain->m_Setting->m_WaveNo - 1]));
        case eBattleKind::GVG: {
            auto* state = GvGBtlStateContext::Instance();
            return sound->PlayBgm(state && state->gvgEventType == 2 ? eBgm::GVG_WAR_BATTLE : eBgm::BTL_GVG_COMMON);
        }
        case eBattleKind::PvP:
            return sound->PlayBgm(PvPMgr::Instance()->GetBattleBgm());
        case eBattleKind::SCOUT_ARENA:
            return sound->PlayBgm(ScoutArenaMgr::Instance()->m_DefaultBtlBGM);
        default:
            return sound->PlayBgm(eBgm::BTL_NORMAL);
    }
}

// The story scene between two waves. One that cannot play counts as seen.
bool BtlCalcMain::ContWaveCutin() {
    if (First()) m_WaveCutinInitFg = false;
    if (m_StepMainSec <= BtlCalcDefine::WAVE_CUTIN_BEFORE_SEC) return false;
    if (!m_WaveCutinInitFg) {
        int32_t next = m_BattleMain->m_Setting->m_WaveNo;
        m_WaveCutinAfterFg = false;
        m_WaveCutinInitFg = true;
        m_WaveCutinFg = next < WAVE_NUM && BtlDrama::Start(m_EventScriptName[next], true);
        if (m_WaveCutinFg) return false;
    }
    if (m_WaveCutinFg) {
        if (BtlDrama::IsPlaying()) return false;
        BtlDrama::End();
        GameManager::FadeIn(0);
        if (auto* loading = GameUiLoadingMain::Instance())
            loading->SetLoadingFinish(TAB);  // a story that a fight follows may leave its last place there
    }
    m_WaveCutinFg = false;
    m_WaveCutinAfterFg = true;
    return true;
}

// The story scene before a next quest that starts in the same scene.
bool BtlCalcMain::ContBeforeCutinMain() {
    if (m_StepCutin != m_StepCutinReq) m_StepCutin = m_StepCutinReq, m_CntStepCutin = -1;
    m_CntStepCutin++;
    switch (m_StepCutin) {
        case eStepCutin::INIT_START: {
            const auto& ints = GameBattle::m_QuestListInt;
            if (ints[Int::RETRY_QUEST_NUM] > 0 || ints[Int::THEATER_SKIP_FG] > 0 ||
                !BtlDrama::Start(GameBattle::GetQuestParam(true).m_DramaId1, false))
                return true;
            m_StepCutinReq = eStepCutin::CONT_WAIT_DRAMA;
            return false;
        }
        case eStepCutin::CONT_WAIT_DRAMA:
            if (!BtlDrama::IsPlaying()) m_StepCutinReq = eStepCutin::FINISH;
            return false;
        default:
            BtlDrama::End();
            GameManager::FadeIn();
            m_StepCutin = m_StepCutinReq = eStepCutin::INIT_START;
            return true;
    }
}

#include "battle/core/BtlCalcBattleMain.h"

#include "battle/core/BtlEvents.h"

BtlCalcBattleMain::BtlCalcBattleMain(BtlCalcCore& calcMain, int32_t kind, int32_t seed)
    : m_CalcMain(&calcMain),
      m_BattleKind(kind),
      m_Rand1(seed),
      m_Rand2(static_cast<int32_t>(static_cast<uint32_t>(seed) + 1)),
      m_Setting(std::make_unique<BtlCalcSetting>(*this)),
      m_MissionMain(*this),
      m_ReplayCont(*this) {
    for (auto& row : m_ActionList) row.fill(-1);
    m_QteChargeList.fill(-1);
    for (int32_t team = 0; team < TEAM_NUM; team++) m_TeamMain[team] = std::make_unique<BtlCalcTeamMain>(*this, team);
}

BtlCalcBattleMain::~BtlCalcBattleMain() = default;

void BtlCalcBattleMain::InitAll() {
    for (auto& team : m_TeamMain) team->InitAll();
    for (int32_t i = 0; i < BATTLE_SPEED_LIST_NUM; i++)
        m_BattleSpeedList[i] =
            static_cast<float>(m_CalcMain->GetBtlOtherDataList(BtlOtherData::GAME_SPEED_PER_A + i)) * 0.01f;
    m_BattleSpeedSec = m_CalcMain->m_FrameSec;
}

void BtlCalcBattleMain::ContInitStart(int32_t seed) {
    m_Rand2.SetSeed(seed);
    m_Rand1.SetSeed(static_cast<int32_t>(static_cast<uint32_t>(seed) + 1));
    m_MissionMain.ContInitQuestStart();
    for (auto& team : m_TeamMain) team->ContInitStart();
    bool replay = m_CalcMain->ChkBtlReplay();
    if (m_CalcMain->m_BattleSkipFg)
        m_ReplayCont.ContInitSaveStart(seed, {m_TeamMain[0]->m_GvGStyle, m_TeamMain[1]->m_GvGStyle},
                                       m_CalcMain->m_GvGMemberNum);
    if (replay) {
        m_ReplayCont.ContInitReplayStart(*m_CalcMain->m_ReplayData);
        m_Rand2.SetSeed(m_CalcMain->m_ReplayData->m_RandSeed);
    }
    m_LimitBattleRestSec =
        m_BattleKind == eBattleKind::GVG && !replay
            ? static_cast<float>(m_CalcMain->GetBtlOtherDataList(BtlOtherData::GVG_BTL_PLAYABLE_BATTLE_SEC))
            : m_Setting->m_LimitSec;
    m_CalcMain->m_LimitSec = m_LimitBattleRestSec;
    m_MvpPoint.fill(0);
    m_MvpUnitPos = -1;
    m_BtlStartSec = m_LimitWaveRestSec = m_Setting->m_BattleStartSec = 0;
    m_ContinueNum = m_CalcMain->m_SuspensionContinueNum > 0 ? 1 : 0;
    m_CalcMain->m_SuspensionContinueNum = 0;
    m_ProvocationUnitPos.fill(-1);
    m_TeamProtectUnitPos.fill(-1);
}

void BtlCalcBattleMain::SetWinConType() {
    m_WinTermsType = eBattleWaveWinTerms::NORMAL;
    m_WinTermsValue = 0;
    m_LimitWaveRestSec = m_WaveRunningSec = 0;
    int32_t waveNo = m_Setting->m_WaveNo;
    if (m_CalcMain->m_BattleSkipFg || m_CalcMain->ChkBtlReplay() || waveNo > static_cast<int32_t>(m_WinCondList.size()))
        return;
    auto [type, value] = m_WinCondList[waveNo - 1];
    switch (type) {
        case eBattleWaveWinTerms::LIMIT_TIME:
        case eBattleWaveWinTerms::SURVIVE:
            m_WinTermsType = type;
            if (waveNo == 1) m_LimitBattleRestSec = static_cast<float>(value);
            break;
        case eBattleWaveWinTerms::BOSS:
            m_WinTermsType = type;
            break;
        case eBattleWaveWinTerms::GUARD_BOSS:
        case eBattleWaveWinTerms::SIMULTANEOUS:
            m_WinTermsType = type;
            m_WinTermsValue = value;
            break;
        default:
            break;
    }
}

void BtlCalcBattleMain::ContInitWaveStart() {
    BtlEvents::Tell({.kind = BtlEvent::eKind::WAVE_START, .effect = m_Setting->m_WaveNo});
    SetWinConType();
    for (auto& team : m_TeamMain) team->ContInitWaveStart();
    m_WaveAfterCutinReq = m_CalcMain->ChkTheaterWaveNo(m_Setting->m_WaveNo) && !m_CalcMain->m_TheaterCutFg;
    m_CntWaveStart = -1;
    m_CntContinue.reset();
    m_ActionNextTeamNo = m_ActionNextUnitPos = m_ActionNextTarUnitPos = m_ActionNextActionType = m_ActionNextSkillId =
        -1;
    m_ActionQteType = eActionQteType::NONE;
    m_SkipStartSec = m_ActionFreezeRestSec = m_ActionActivateRestSec = m_ResultBeforeSec = m_SecWinSlowMotion =
        m_SkillAttackAfterSec = 0;
    m_ActionWaveNum = 0;
    m_CntWinSlowMotion = -1;
    m_QteCutinFg = m_BtlItemCutinFg = m_BtlItemCutinAllRange = m_SkillAttackCutinFg = m_ActionFreezeFg =
        m_ActionActivateFg = m_BreakFeverFg = m_WaveAfterCutinWaitFg = false;
    m_WaveResult = eBattleResult::NONE;
    m_LastAbilityApply = 0;
    m_ActionRequestWaitCnt = 0;
    m_ImpossibleTargetUnitFg = {};  // of the last wave
    SetTargetUnitPos(eTeamNo::PLAYER, -1, false, false);
    SetTargetUnitPos(eTeamNo::ENEMY, -1, false, false);
    m_TarAllyUnitPos.fill(-1);
    SetActionListClear();
}

void BtlCalcBattleMain::ContGameSpeedUpdate(bool pause, bool tutoStop) {
    m_BattleSpeedRate = 1;
    m_BattleSpeedSec = tutoStop ? 0 : m_CalcMain->m_FrameSec;
    m_Setting->m_PlaySpeedRate =
        m_BattleSpeedList[m_CalcMain->m_BattleSkipFg ? 2
                          : m_QteCutinFg             ? 0
                                         : std::clamp(m_Setting->m_GameSpeed, 0, BATTLE_SPEED_LIST_NUM - 1)];
    if (!m_QteCutinFg) m_BattleSpeedRate = m_Setting->m_PlaySpeedRate;

    if (m_CalcMain->m_StepMain != eStepMain::INIT_WAVE_START) {
        if (m_CntWinSlowMotion >= 0) AddCount(m_CntWinSlowMotion, 1);
        bool terms = m_WinTermsType != eBattleWaveWinTerms::SURVIVE && m_WinTermsType != eBattleWaveWinTerms::HORDE;
        if (terms && m_Setting->m_WaveNo >= m_Setting->m_WaveMax &&
            (m_WaveResult == eBattleResult::WIN || m_TeamMain[eTeamNo::ENEMY]->m_TeamExtinctionPreFg)) {
            ChkMvpUnitSelect();
            float t = m_SecWinSlowMotion;
            m_BattleSpeedRate = m_Setting->m_PlaySpeedRate =
                t <= RESULT_SLOWMOTION_SEC1
                    ? GetPerConv(t, 0, RESULT_SLOWMOTION_SEC1, RESULT_SLOWMOTION_PER_ST1, RESULT_SLOWMOTION_PER_ST2,
                                 true)
                    : GetPerConv(t, RESULT_SLOWMOTION_SEC1, RESULT_SLOWMOTION_SEC1 + RESULT_SLOWMOTION_SEC2,
                                 RESULT_SLOWMOTION_PER_ST2, RESULT_SLOWMOTION_PER_ED, true);
            if (m_CntWinSlowMotion == -1) {
                m_CntWinSlowMotion = 0;
                m_CalcMain->m_View.SetPlaySe(BtlCalcCore::eSe::FINISH_BLOW, 0);
                m_CalcMain->m_View.SetBgmFadeout(RESULT_BGM_FADEOUT_SEC);
            }
        }
    }
    if (m_BattleKind == eBattleKind::GVG && m_CalcMain->m_StepMain == eStepMain::CONT_BATTLE_OPENING_MAIN)
        m_BattleSpeedRate = m_Setting->m_PlaySpeedRate = 1;
    if (pause) m_Setting->m_PlaySpeedRate = 0;
    m_BattleSpeedSec *= m_Setting->m_PlaySpeedRate;
    if (m_CntWinSlowMotion >= 0) m_SecWinSlowMotion += m_BattleSpeedSec;
}

void BtlCalcBattleMain::ContWaveStartMain() {
    for (auto& team : m_TeamMain) team->ContWaveStartMain();
}

void BtlCalcBattleMain::ContWaveIntervalMain() {
    for (auto& team : m_TeamMain) team->ContWaveIntervalMain();
}

int32_t BtlCalcBattleMain::ContBattleMain() {
    float dt = m_BattleSpeedSec;
    m_Setting->m_WaveStartSec += dt;
    m_Setting->m_BattleStartSec += dt;
    m_SkipStartSec += dt;
    m_BtlStartSec += dt;
    bool stands = m_QteCutinFg || m_BtlItemCutinFg || m_SkillAttackCutinFg || m_ActionFreezeRestSec > 0 ||
                  m_WaveResult != eBattleResult::NONE;
    if (!stands) {
        m_LimitWaveRestSec -= dt;
        m_LimitBattleRestSec -= dt;
        m_WaveRunningSec += dt;
    }
    m_LimitWaveRestSec = std::max(m_LimitWaveRestSec, 0.0f);
    m_LimitBattleRestSec = std::max(m_LimitBattleRestSec, 0.0f);
    m_Setting->SetAggregateWaveSec(m_Setting->m_WaveNo, m_WaveRunningSec);
    m_CalcMain->m_LimitBattleRestSec = m_LimitBattleRestSec;
    AddCount(m_CntWaveStart, 1);

    if (m_CalcMain->ChkBtlReplay()) m_ReplayCont.ContReplayMain();
    if (m_WaveResult == eBattleResult::NONE) {
        ContBattleWaveResultCheck();
        if (m_WaveResult != eBattleResult::NONE) {
            BtlEvents::Tell({.kind = BtlEvent::eKind::WAVE_END, .effect = m_Setting->m_WaveNo});
            m_ReplayCont.SetBattleResult(m_WaveResult == eBattleResult::WIN          ? 0
                                         : m_WaveResult == eBattleResult::PVP_TIMEUP ? 2
                                                                                     : 1);
        }
    }
    if (m_WaveResult != eBattleResult::NONE) {
        if (m_BattleKind == eBattleKind::GVG && m_LastAbilityApply <= 4) {
            for (auto& team : m_TeamMain) {
                for (auto& unit : team->m_UnitMain) unit->LastAbilityCheck();
                for (auto& unit : team->m_UnitMain) unit->LastAbilityUpdate();
            }
            m_LastAbilityApply++;
        }
        int32_t next = ContBattleWaveResultConfirm();
        if (!m_WaveAfterCutinReq || next != -1) return next;
    }

    bool opening = m_Setting->m_WaveNo == 1 && m_CntWaveStart == 0;
    if (opening)
        for (int32_t priority = 0; priority < 3; priority++)
            for (auto& team : m_TeamMain) team->ContOpeningMainStart(priority);
    ContBattleActionRequestUpdate();
    DeleteImpossibleSkillAttackInSpBattleStartBSActionList();
    DeleteImpossibleSkillAttackInActionList();
    for (auto& team : m_TeamMain) team->ContBeforeMain();
    for (auto& team : m_TeamMain) team->ResetFlags();
    for (auto& team : m_TeamMain) team->ContMain();
    if (opening)
        for (auto& team : m_TeamMain) team->ContOpeningMainEnd();
    ContImpossibleTargetUpdate();
    ContProvocationUpdate();
    ContTeamProtectUpdate();
    ContTargetUnitUpdate();
    return -1;
}

void BtlCalcBattleMain::ContBattleWaveResultCheck() {
#ifdef DEVTOOLS
    if (m_DebugWaveWinReq || m_DebugLoseReq) {
        m_WaveResult = m_DebugWaveWinReq ? eBattleResult::WIN : eBattleResult::LOSE;
        m_DebugWaveWinReq = m_DebugLoseReq = false;
        return;
    }
#endif
    bool timeOut = m_LimitBattleRestSec <= 0;
    const auto& enemies = m_TeamMain[eTeamNo::ENEMY]->m_UnitMain;
    const auto& players = m_TeamMain[eTeamNo::PLAYER]->m_UnitMain;
    auto alive = [](const auto& unit) { return unit->m_UnitAliveFg; };

    if (m_CalcMain->IsBattleKind(
            {eBattleKind::QUEST, eBattleKind::RAID, eBattleKind::PvP, eBattleKind::TOWER, eBattleKind::SCOUT_ARENA})) {
        switch (m_WinTermsType) {
            case eBattleWaveWinTerms::LIMIT_TIME:
                if (timeOut) m_WaveResult = eBattleResult::LOSE;
                break;
            case eBattleWaveWinTerms::SURVIVE:
                if (timeOut) m_WaveResult = eBattleResult::WIN;
                break;
            case eBattleWaveWinTerms::BOSS:
            case eBattleWaveWinTerms::GUARD_BOSS:
            case eBattleWaveWinTerms::SIMULTANEOUS:
                if (std::none_of(enemies.begin(), enemies.end(),
                                 [&](const auto& unit) { return alive(unit) && unit->m_BossFg; }))
                    m_WaveResult = eBattleResult::WIN;
                break;
            default:
                break;
        }
        if (m_WaveResult != eBattleResult::NONE) return;
    }
    bool skip = m_CalcMain->m_BattleSkipFg, replay = m_CalcMain->ChkBtlReplay();
    if (m_BattleKind == eBattleKind::GVG && timeOut && !replay) {
        m_WaveResult = eBattleResult::PVP_TIMEUP;
        return;
    }
    int32_t aliveNum = static_cast<int32_t>(std::count_if(players.begin(), players.end(), alive));
    m_Setting->SetWaveAliveUnitCount(m_Setting->m_WaveNo, timeOut ? 0 : aliveNum);
    if (aliveNum == 0)
        m_WaveResult = eBattleResult::LOSE;
    else if (std::none_of(enemies.begin(), enemies.end(), alive))
        m_WaveResult = eBattleResult::WIN;
    else if ((skip && m_ReplayCont.ChkBattleTurnOver()) || (replay && m_ReplayCont.ChkReplayBattleTurnOver()))
        m_WaveResult = eBattleResult::SKIP_TURNUP;
    else if (timeOut && m_ActionFreezeRestSec <= 0 && (!replay || m_ReplayCont.ChkLogEnd()))
        m_WaveResult = m_BattleKind == eBattleKind::RAID ? eBattleResult::RAID_TIMEUP
                       : m_CalcMain->IsBattleKind({eBattleKind::PvP, eBattleKind::SCOUT_ARENA})
                           ? eBattleResult::PVP_TIMEUP
                           : eBattleResult::LOSE;
}

int32_t BtlCalcBattleMain::ContBattleWaveResultConfirm() {
    m_BreakFeverFg = false;
    m_ResultBeforeSec += m_BattleSpeedSec;
    bool skip = m_CalcMain->m_BattleSkipFg, logged = skip || m_CalcMain->ChkBtlReplay();
    bool atOnce = skip || (logged && m_WaveResult != eBattleResult::WIN);
    if (m_ResultBeforeSec < RESULT_BEFORE_WIN_SEC && !atOnce) return -1;
    bool quest = m_BattleKind == eBattleKind::QUEST;
    if (m_WaveResult != eBattleResult::WIN) {
        if (logged || m_CalcMain->IsBattleKind({eBattleKind::GVG, eBattleKind::RAID, eBattleKind::PvP,
                                                eBattleKind::TOWER, eBattleKind::SCOUT_ARENA}))
            m_CalcMain->SetResultData(m_WaveResult);
        if (!quest) m_CalcMain->m_View.SetParamAfterBattle(m_WaveResult, -1);
        if (skip) return eStepMain::FINISH_ALL;
        return m_CalcMain->IsBattleKind({eBattleKind::GVG, eBattleKind::RAID}) ? eStepMain::CONT_RESULT_MAIN
                                                                               : eStepMain::CONT_CONTINUE_MAIN;
    }
    if (m_Setting->m_WaveNo < m_Setting->m_WaveMax) {
        if (!m_WaveAfterCutinReq) return eStepMain::WAVE_AFTER_INTERVAL;
        m_WaveAfterCutinWaitFg = true;
        return eStepMain::CONT_WAVE_CUTIN_MAIN;
    }
    m_CalcMain->SetResultData(eBattleResult::WIN);
    m_MissionMain.SetWaveFinishMain();
    m_MissionMain.ContQuestWinMain();
    if (!quest) m_CalcMain->m_View.SetParamAfterBattle(eBattleResult::WIN, -1);
    return skip ? eStepMain::FINISH_ALL : eStepMain::CONT_RESULT_MAIN;
}

void BtlCalcBattleMain::ContWaveFinish() {
    m_MissionMain.SetWaveFinishMain();
    m_Setting->SetWaveNo(m_Setting->m_WaveNo + 1);
    m_ActionFreezeRestSec = m_ActionActivateRestSec = m_SkillAttackAfterSec = 0;
    m_ActionFreezeFg = m_ActionActivateFg = m_BreakFeverFg = false;
}

void BtlCalcBattleMain::ContInitContinue() {
    // What the player's abilities gave they give again, also to those who still stand when time ran out.
    for (auto& team : m_TeamMain) team->ContBuffEffectClear();
    m_TeamMain[eTeamNo::PLAYER]->ContInitContinue();
    m_ContinueNum++;
    m_CntContinue = m_CntWaveStart + 1;
    m_LimitBattleRestSec = m_Setting->m_LimitSec;
    if (m_LimitWaveRestSecStart > 0) m_LimitWaveRestSec = m_LimitWaveRestSecStart;
    SetActionListClear();
    if (m_ActionFreezeRestSec > 0 && !m_ActionActivateFg)
        DropAction({m_ActionNextTeamNo, m_ActionNextUnitPos, m_ActionNextActionType});
    m_ResultBeforeSec = m_ActionFreezeRestSec = 0;
    m_ActionRequestWaitCnt = 0;
}

void BtlCalcBattleMain::SetMvpPointActionAdd(int32_t teamNo, int32_t unitPos, int32_t actionType) {
    bool heat = actionType == eActionType::HEAT_ACTION;
    if (teamNo != eTeamNo::PLAYER || (!heat && actionType != eActionType::SKILL_ATTACK)) return;
    AddCount(m_MvpPoint[unitPos], m_CalcMain->GetBtlOtherDataList(heat ? BtlOtherData::MVP_POINT_HEAT_ACTION
                                                                       : BtlOtherData::MVP_POINT_SKILL_ATTACK));
    if (m_MvpUnitPos == -1 || m_MvpPoint[m_MvpUnitPos] < m_MvpPoint[unitPos]) m_MvpUnitPos = unitPos;
}

void BtlCalcBattleMain::ChkMvpUnitSelect() {
    bool none = m_CalcMain->m_View.ChkTutoPlay() || m_BattleKind == eBattleKind::GVG;
    m_CalcMain->SetMvpUnitPos(none ? -1 : std::max(m_MvpUnitPos, 0));
}

void BtlCalcBattleMain::InitResultStart() {
    m_BreakFeverFg = false;
    for (auto& team : m_TeamMain) team->InitResultStart();
}

void BtlCalcBattleMain::ContRelease() {
    for (auto& team : m_TeamMain) team->ContRelease();
}

void BtlCalcBattleMain::GetRandListReplay(std::span<int32_t> list) {
    int32_t num = static_cast<int32_t>(list.size());
    std::fill(list.begin(), list.end(), 0);
    for (int32_t i = 1; i < num; i++) {
        int32_t skip = m_Rand2.GetRand(0, num - i);
        // The place is the skip-th that is still 0.
        for (int32_t& place : list)
            if (place == 0 && skip-- == 0) {
                place = i;
                break;
            }
    }
}

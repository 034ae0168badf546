#include "battle/calc/BtlCalcTuto.h"

#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "game/GameUpdate.h"
#include "story/GameTuto.h"
#include "story/TutoCommandStepList.h"
#include "story/TutoData.h"

namespace {
using Int = GameBattle::eQuestInt;
using Id = GameTuto::eTutoDef;
using Step = BtlCalcMain::eStepMain;

bool IsPlaying(int32_t id) { return GameTuto::Instance() && GameTuto::Instance()->ChkPlayId(id); }
int32_t NeedInput() { return GameTuto::Instance()->GetStepScriptNeedInput(); }
}  // namespace

BtlCalcTuto::BtlCalcTuto(BtlCalcMain& calcMain) : m_CalcMain(&calcMain), m_BattleMain(calcMain.m_BattleMain.get()) {}

int32_t BtlCalcTuto::ChkTutoForced() const {
    const auto& ints = GameBattle::m_QuestListInt;
    return ints[Int::FOLDER_ID] == m_CalcMain->GetBtlOtherDataList(BtlOtherData::TUTO_A_FOLDER_ID) &&
           ints[Int::QUEST_ID] == m_CalcMain->GetBtlOtherDataList(BtlOtherData::TUTO_A_QUEST_ID);
}

bool BtlCalcTuto::ChkTutoShinan() const {
    const auto& ints = GameBattle::m_QuestListInt;
    return GameTuto::Instance() && !GameTuto::Instance()->ChkClear(Id::STEP_TUTO_FLAG005) &&
           (ints[Int::FOLDER_ID] == m_CalcMain->GetBtlOtherDataList(BtlOtherData::TUTO_SHINAN_FOLDER_ID) ||
            ints[Int::QUEST_ID] == m_CalcMain->GetBtlOtherDataList(BtlOtherData::TUTO_SHINAN_QUEST_ID));
}

void BtlCalcTuto::ChkTutoStart() {
    if (IsPlaying(Id::STEP_TUTO_FLAG001) || IsPlaying(Id::STEP_TUTO_FLAG002)) {
        m_TutoPlayFg = true;
        GameBattle::m_FriendReqestFg = false;
    } else if (IsPlaying(Id::STEP_TUTO_FLAG012)) {
        m_TutoPlayFg = true;
        m_StepScript = -1;
        m_StepScriptReq = 0;
    } else if (ChkTutoShinan()) {
        m_StepScript = 0;
        m_TutoShinanFg = true;
    } else if (ChkTutoForced() && GameTuto::Instance() &&
               GameTuto::Instance()->SetStartReq(
                   Id::STEP_TUTO_FLAG001, m_CalcMain->GetBtlOtherDataList(BtlOtherData::TUTO_A_SCRIPT_START), true)) {
        m_TutoPlayFg = m_TutoForcedFg = true;
        GameBattle::m_FriendReqestFg = false;
    } else {
        m_TutoPlayFg = false;
        const bool learns = GameBattle::m_QuestListInt[Int::RETURN_SCENE] == GameBattle::eReturnScene::STORY &&
                            !m_CalcMain->m_BattleSkipFg && GameTuto::Instance() &&
                            GameTuto::Instance()->SetStartReq(Id::STEP_TUTO_FLAG006);
        if (learns) m_StepScript = -1, m_StepScriptReq = 0;
    }
}

void BtlCalcTuto::ContTutoUpdate() {
    if (m_StepScriptReq != m_StepScript) {
        m_StepScript = m_StepScriptReq;
        m_SecStepScript = 0;
        m_CntStepScript = -1;
    }
    BtlCalcDefine::AddCount(m_CntStepScript, 1);
    m_BtlStopFg = false;
    m_SecStepScript += GameUpdate::GetFrameSec();
    if (IsPlaying(Id::STEP_TUTO_FLAG001))
        ContFirstBattle();
    else if (IsPlaying(Id::STEP_TUTO_FLAG002))
        ContSecondBattle();
    else if (IsPlaying(Id::STEP_TUTO_FLAG006))
        ContAttributes();
    else if (IsPlaying(Id::STEP_TUTO_FLAG012))
        ContGvG();
    else if (m_TutoShinanFg)
        ContShinan();
}

void BtlCalcTuto::Next(bool script) {
    m_StepScriptReq = m_StepScript + 1;
    if (script) GameTuto::Instance()->SetStepScriptNext();
}

bool BtlCalcTuto::ContClearAccess(int32_t id) {
    if (m_CntStepScript == 0) return !GameTuto::Instance()->SetClearAccessReq(id, false);
    return GameTuto::Instance()->ChkClearAccessComp();
}

// Skill attack and heat action.
void BtlCalcTuto::ContFirstBattle() {
    auto& tuto = *GameTuto::Instance();
    auto &own = m_BattleMain->Unit(0, 0), &second = m_BattleMain->Unit(0, 1), &enemy = m_BattleMain->Unit(1, 0);
    if (m_CalcMain->m_StepMain == Step::CONT_RESULT_MAIN && m_StepScript <= 17) {
        m_ResultFinishFg = false;
        m_StepScriptReq = 19;
        m_TutoInterruptFg = true;
        tuto.SetStepScriptReq(93);
        m_CalcMain->m_BtlResultSkipReq = true;
        return;
    }
    // Goes on when that holds; holds the fight from that frame on, or until then.
    auto stopFrom = [&](bool holds) {
        m_BtlStopFg = holds;
        if (holds) Next(true);
        return holds;
    };
    auto stopUntil = [&](bool holds, bool script = false) {
        m_BtlStopFg = true;
        if (holds) Next(script);
    };
    auto wait = [&](bool holds, bool script = false) {
        if (holds) Next(script);
    };
    switch (m_StepScript) {
        case 0:
            m_BattleMain->m_TeamMain[0]->SetHeatActionGaugeNow(520);
            return Next(false);
        case 1:
            if (stopFrom(m_CalcMain->m_StepMain == Step::CONT_BATTLE_MAIN)) own.SetSkillAttackCoolSecNum(5);
            return;
        case 2:
            return stopUntil(NeedInput() == 2);
        case 3:
            enemy.m_ActGaugeNow = 0;
            stopFrom(own.m_SkillAttackPosiFg);
            return;
        case 4:
            return stopUntil(NeedInput() == 3);
        case 5:
            return stopUntil(m_SkillAttackInputFg);
        case 6:
            return Next(true);
        case 7:
            return wait(m_CalcMain->m_TutoSkillAttackFg, true);
        case 8:
            second.m_ActGaugeNow = 0;
            return stopUntil(NeedInput() == 5);
        case 9:
            enemy.m_ActGaugeNow = 0;
            stopFrom(own.m_HeatActionPosiFg && own.m_StepModelAtkAnime == -1 && second.m_StepModelAtkAnime == -1);
            return;
        case 10:
            return wait(!m_CalcMain->m_TutoUnit1AtkMotFg);
        case 11:
            return stopUntil(NeedInput() == 6);
        case 12:
            return stopUntil(m_HeatActionInputFg, true);
        case 13:
            return wait(m_HeatActionQteFg);
        case 14:
            return Next(true);
        case 15:
            return stopUntil(NeedInput() == 7);
        case 16:
            return wait(m_BattleMain->m_ActionFreezeRestSec <= 0);
        case 17:
            return Next(false);
        case 18:
            if (m_CalcMain->m_StepMain != Step::CONT_RESULT_MAIN) return;
            m_ResultFinishFg = false;
            return Next(false);
        case 19:
            return wait(ContClearAccess(-1), !m_TutoInterruptFg);
        case 20:
            return stopUntil(m_TutoInterruptFg || NeedInput() == 9);
        case 21:
            if (m_TutoForcedFg) tuto.SetPlayFinish();
            m_ResultFinishFg = true;
            return;
        default:
            return;
    }
}

// Choosing a target, and the enemy's heat action.
void BtlCalcTuto::ContSecondBattle() {
    auto &team = *m_BattleMain->m_TeamMain[0], &enemies = *m_BattleMain->m_TeamMain[1];
    auto &enemy = *enemies.m_UnitMain[0], &target = *enemies.m_UnitMain[2];
    auto& heatWait = enemies.m_CpuMain->m_EnemyContData[0].m_SecHeatActionAfter;
    auto holdHeat = [&] { heatWait = 999999; };
    auto gauges = [&](std::array<float, 4> values) {
        for (size_t pos = 0; pos < values.size(); pos++) team.m_UnitMain[pos]->m_ActGaugeNow = values[pos];
    };
    // Whoever was quicker than the guide has seen enough.
    if (m_CalcMain->m_StepMain == Step::CONT_RESULT_MAIN && m_StepScript < 14) {
        m_StepScriptReq = 15;
        return;
    }
    switch (m_StepScript) {
        case 0:
            return Next(false);
        case 1:
            if (m_CalcMain->m_StepMain != Step::CONT_BATTLE_MAIN) return;
            gauges({90, 15, 40, 65});
            enemy.m_ActGaugeNow = enemies.m_UnitMain[1]->m_ActGaugeNow = 0;
            for (int32_t pos = 0; pos < 4; pos++)
                team.m_UnitMain[pos]->SetSkillAttackCoolSecNum(team.m_UnitMain[pos]->m_SecSkillAttackCoolMax);
            m_BtlStopFg = true;
            return Next(true);
        case 2:
            m_BtlStopFg = true;
            if (NeedInput() != 24) return;
            gauges({85, 25, 50, 75});
            return Next(false);
        case 3:
            m_BtlStopFg = true;
            if (m_BattleMain->m_TargetUnitPos[0] == 2) Next(true);
            return;
        case 4:
            holdHeat();
            m_BtlStopFg = m_SecStepScript >= 0.5f;
            if (m_BtlStopFg && NeedInput() == 25) Next(false);
            return;
        case 5:
            holdHeat();
            if (target.m_HpNow < target.GetMaxHP()) Next(false);
            return;
        case 6:
            holdHeat();
            return Next(true);
        case 7:
            holdHeat();
            m_BtlStopFg = true;
            if (NeedInput() == 26) Next(false);
            return;
        case 8:
            holdHeat();
            if (target.m_HpNow < 1) Next(false);
            return;
        case 9:
            if (!m_CalcMain->m_TutoEnemyDeathFg) return;
            heatWait = 0;
            if (!enemy.m_HeatActionChargeFg) return;
            gauges({55, 65, 70, 50});
            return Next(true);
        case 10:
            enemy.m_SecHeatActionChargeMax = 300;
            enemy.m_SecHeatActionChargeNow = 290;
            m_BtlStopFg = true;
            if (NeedInput() != 28) return;
            m_SkillAttackInputFg = false;
            return Next(false);
        case 11:
            if (enemies.m_HeatActionUnitPosReq < 0) Next(false);
            return;
        case 12:
            enemy.m_EnemyAiHeatActionTiming1 = enemy.m_EnemyAiHeatActionTiming2 = 60000;
            return Next(true);
        case 13:
            m_BtlStopFg = true;
            if (NeedInput() == 29) Next(false);
            return;
        case 14:
            holdHeat();
            if (m_CalcMain->m_StepMain == Step::CONT_RESULT_MAIN) Next(false);
            return;
        case 15:
            return Next(false);
        case 16:
            if (ContClearAccess(-1)) Next(false);
            return;
        case 17:
            GameTuto::Instance()->SetPlayFinish();
            GameBattle::m_QuestListInt[Int::THEATER_SKIP_FG] = -1;
            return;
        default:
            return;
    }
}

// The guide speaks before the first blow; then the fight is the player's as any other.
void BtlCalcTuto::ContAttributes() {
    using Lesson = TutoData006::eStepScript;
    const bool isOver = !m_TutoPlayFg && m_CalcMain->m_StepMain == Step::CONT_RESULT_MAIN;  // before it was fetched
    m_BtlStopFg = m_TutoPlayFg;
    switch (isOver ? Lesson::FINISH : m_StepScript) {
        case Lesson::INIT:
            return Next(false);
        case Lesson::START:
            m_TutoPlayFg = m_BtlStopFg =
                m_CalcMain->m_StepMain == Step::CONT_BATTLE_MAIN && GameTuto::Instance()->IsReady();
            if (m_TutoPlayFg) Next(true);
            return;
        case Lesson::INTRO:
            if (NeedInput() == TutoCommandStepList::eTutoCommandStepDef::STEP_T006_FINISH) Next(false);
            return;
        case Lesson::ACCESS:
            if (ContClearAccess(-1)) Next(false);
            return;
        default:
            GameTuto::Instance()->SetPlayFinish();
            m_TutoPlayFg = m_BtlStopFg = false;
    }
}

void BtlCalcTuto::ContGvG() {
    switch (m_StepScript) {
        case 0:
            return Next(NeedInput() == 1213);
        case 1:
            m_BtlStopFg = m_CalcMain->m_StepMain == Step::CONT_BATTLE_MAIN;
            if (m_BtlStopFg) Next(true);
            return;
        case 2:
            m_BtlStopFg = true;
            if (NeedInput() == 1214) Next(false);
            return;
        default:
            return;
    }
}

void BtlCalcTuto::ContShinan() {
    if (m_StepScript == eStepShinan::WAIT && m_CalcMain->m_StepMain == Step::CONT_RESULT_MAIN) Next(false);
    if (m_StepScript == eStepShinan::ACCESS && ContClearAccess(Id::STEP_TUTO_FLAG005)) Next(false);
}

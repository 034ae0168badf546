// Heat actions of enemies, from the table in their record.
#include "battle/core/BtlCalcBattleMain.h"
#include "battle/core/BtlCalcCpuMain.h"

using enum BtlCalcDefine::eSkillEffItem_::Type;
using Change = BtlCalcDefine::eEnemyHeatActionChangeType;
using Param = BtlCalcUnitData::eEnemyHeatActionParam;
using Step = BtlCalcCpuMain::eEnemyHeatActUseStep;

// Moves the unit's heat clocks on by one frame and, if a row is chosen, requests its heat action
// and returns true. A unit that is dead or has no table returns false, which lets ContAiEnemyMain
// try a plain attack.
bool BtlCalcCpuMain::ContAiEnemyHeatActionCheck(int32_t unitPos) {
    auto& battle = *m_TeamMain->m_BattleMain;
    auto& unit = *m_TeamMain->m_UnitMain[unitPos];
    auto& state = m_EnemyContData[unitPos];
    if (!unit.m_UnitData || !unit.m_UnitAliveFg || !unit.m_UnitData->m_EnemyHeatParam) return false;
    // Until AddHeatUseNum has counted a first use, the unit waits for this time in the wave. Its
    // clocks do not start before then either.
    if (state.m_UseHeatActionNum == 0 &&
        battle.m_WaveRunningSec < static_cast<float>(unit.m_UnitData->m_EnemyHeatFirstTiming))
        return false;
    // While this wait lasts, ContAiEnemyHeatActionUseCheck holds back all rows but
    // ABNORMAL_IMMEDIATELY. Setting the row to -1 at its end lets such a row fire again.
    if (state.m_SecHeatActionAfter > 0) {
        state.m_SecHeatActionAfter -= battle.m_BattleSpeedSec;
        if (state.m_SecHeatActionAfter <= 0) state.m_SecHeatActionAfter = 0, state.m_UseHeatTypeNo = -1;
    }
    if (!ContAiEnemyHeatActionUseCheck(unitPos)) return false;

    // A true result above guarantees that m_UseHeatTypeNo is a valid row.
    const auto& row = (*unit.m_UnitData->m_EnemyHeatParam)[state.m_UseHeatTypeNo];
    int32_t target = -1;
    // Only skills aimed at the other team get a target; the rest are requested with -1.
    switch (m_CalcMain->m_Rules.m_Skill.Get(row[Param::SKILL_ID])->GetParam(BtlSkillRecord::ROUGHLY)) {
        case eSkillRoughly::ATK_DAMAGE_SOLO:
        case eSkillRoughly::ATK_DAMAGE_RANGE:
        case eSkillRoughly::ATK_OTHER:
        case eSkillRoughly::PARAM_ENEMY_DEBUFF:
            target = GetAiEnemyNormalAttackTarget(unitPos, true);
            break;
        default:
            break;
    }
    unit.m_UnitData->SetEnemyHeatActionType(state.m_UseHeatTypeNo);
    battle.SetActionReq(eTeamNo::ENEMY, unitPos, eActionType::HEAT_ACTION, target, false);
    state.m_SecHeatActionAfter = static_cast<float>(row[Param::ACT_TIMING2]);
    // Forgetting the steps makes each condition start over, with its clock at 0, before the next
    // heat action.
    for (auto& heat : state.m_HeatData) heat.m_UseStep = Step::NONE;
    return true;
}

namespace {
// The value is a bit mask with state n at bit n - 1, so 5 stands for states 1 and 3, and 0 accepts
// any state. Only entries whose COUNTER is below 6 count as new.
bool HasNewAbnormalState(const BtlCalcUnitMain& unit, int32_t value) {
    for (int32_t i = 0; i <= unit.m_BuffListLastNo; i++) {
        const auto& entry = unit.m_BuffEffectList[i];
        int32_t state = BtlCalcDefine::GetAbnormalState(entry[BtlCalcDefine::eBuffListItem::EFFECT]);
        if (state != 0 && (value == 0 || (value >> (state - 1) & 1)) &&
            entry[BtlCalcDefine::eBuffListItem::COUNTER] < 6)
            return true;
    }
    return false;
}

bool ChkChange(const BtlCalcUnitMain& unit, int32_t kind, int32_t value, bool inUse) {
    switch (kind) {
        case Change::REST_HP:
            return ToInt(unit.m_HpPer * 100) <= value;
        case Change::BREAK_NUM:
            return unit.m_BreakNum >= value;
        case Change::REST_ALLY_NUM:
            return unit.m_TeamMain->m_AliveUnitNum <= value;
        case Change::REST_ENEMY_NUM:
            return unit.m_TeamMain->OpTeam().m_AliveUnitNum <= value;
        case Change::WAVE_TIME:
            return unit.m_BattleMain->m_WaveRunningSec >= static_cast<float>(value);
        case Change::ABNORMAL_STATE:
            return unit.m_AbnormalState != 0;
        case Change::BUFF:
            return unit.ChkBuffIdentify(1, true);
        case Change::DEBUFF:
            return unit.ChkBuffIdentify(2, true);
        // The row in use is left out, so that the same fresh state does not set it off again and
        // again.
        case Change::ABNORMAL_IMMEDIATELY:
            return !inUse && HasNewAbnormalState(unit, value);
        case Change::SPECIAL_STATE:
            return unit.m_SpecialEffState != 0;
        default:
            return true;
    }
}
}  // namespace

// Works in two stages: it first moves the clock of each row and notes whether one of them
// triggers, then chooses among all rows whose condition holds. The result is left in
// m_UseHeatTypeNo, which stays unchanged on false.
bool BtlCalcCpuMain::ContAiEnemyHeatActionUseCheck(int32_t unitPos) {
    auto& battle = *m_TeamMain->m_BattleMain;
    const auto& unit = *m_TeamMain->m_UnitMain[unitPos];
    const auto& table = *unit.m_UnitData->m_EnemyHeatParam;
    auto& state = m_EnemyContData[unitPos];
    bool blocked = unit.m_BreakStatFg ||
                   unit.ChkBuffEffectAny({BUFF_PARALYSIS, BUFF_CONFUSION, BUFF_SEALED, BUFF_SLEEP}) ||
                   m_TeamMain->ChkHeatActionChargeNow(unitPos) || state.m_SecHeatActionAfter > 0;
    bool trigger = false;
    for (int32_t i = 0; i < eEnemyHeatActionType::NUM; i++) {
        const auto& row = table[i];
        auto& heat = state.m_HeatData[i];
        int32_t kind = row[Param::CHANGE_TYPE];
        // A USE_MAX of 0 sets no limit. The step goes to NONE so that a used-up row cannot be
        // among the ready ones below.
        if (kind == Change::NONE || (row[Param::USE_MAX] > 0 && heat.m_UseNum >= row[Param::USE_MAX])) {
            heat.m_UseStep = Step::NONE;
            continue;
        }
        // A blocked row keeps its step and clock as they are and goes on from there later.
        // ABNORMAL_IMMEDIATELY is exempt, so it can answer a state such as sleep while the unit is
        // still under it.
        if (blocked && kind != Change::ABNORMAL_IMMEDIATELY) continue;
        int32_t step = ChkChange(unit, kind, row[Param::CHANGE_VALUE], state.m_UseHeatTypeNo == i) ? Step::WAIT_POSSIBLE
                                                                                                   : Step::NOT_POSSIBLE;
        float timing = static_cast<float>(row[Param::ACT_TIMING1]);
        if (heat.m_UseStep == step) {
            float before = heat.m_SecUseStep;
            heat.m_SecUseStep += battle.m_BattleSpeedSec;
            // True only in the frame in which the clock passes the timing: with 3 seconds, going
            // from 2.98 to 3.01 triggers once and later frames do not.
            if (before < timing && timing <= heat.m_SecUseStep) trigger = true;
        } else {
            heat.m_UseStep = step;
            heat.m_SecUseStep = 0;
            // A timing of 0 can never be passed by a clock that starts at 0, so such a row
            // triggers on the change of step.
            if (step == Step::WAIT_POSSIBLE && row[Param::ACT_TIMING1] < 1) trigger = true;
        }
    }
    if (!trigger) return false;

    // One trigger opens the choice to all waiting rows, including those whose own time has not
    // come yet.
    std::array<int32_t, eEnemyHeatActionType::NUM> ready;
    int32_t num = 0, total = 0;
    for (int32_t i = 0; i < eEnemyHeatActionType::NUM; i++)
        if (state.m_HeatData[i].m_UseStep == Step::WAIT_POSSIBLE) {
            ready[num++] = i;
            AddCount(total, table[i][Param::CHANGE_PER]);
        }
    // Clocks run in NOT_POSSIBLE too, so a trigger can come while no row is ready.
    if (num == 0) return false;
    // Stands when there is a single row, which needs no draw, or when no weight takes the draw
    // below 0.
    int32_t chosen = ready[num - 1];
    if (num > 1) {
        // With weights 30, 50 and 20 the draw is 0 to 99. A 45 leaves 15 after the first row and
        // falls below 0 at the second, which is chosen.
        int32_t draw = battle.GetRandRangeReplay(0, total - 1);
        for (int32_t i = 0; i < num; i++) {
            draw -= table[ready[i]][Param::CHANGE_PER];
            if (draw < 0) {
                chosen = ready[i];
                break;
            }
        }
    }
    state.m_UseHeatTypeNo = chosen;
    return true;
}

// The total ends the wait for the first timing, and the count per row is what USE_MAX limits. A
// type outside the table still adds to the total.
void BtlCalcCpuMain::AddHeatUseNum(int32_t unitPos, int32_t heatType) {
    AddCount(m_EnemyContData[unitPos].m_UseHeatActionNum, 1);
    if (heatType >= 0 && heatType < eEnemyHeatActionType::NUM)
        AddCount(m_EnemyContData[unitPos].m_HeatData[heatType].m_UseNum, 1);
}

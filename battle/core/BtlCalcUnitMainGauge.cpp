/*
 * Runs a unit's gauges and timers: the action gauge, the break gauge with its timed break state,
 * and the cool-downs of skill attack, heat action and abilities. The Cont methods and
 * SetActGaugeAddRealtime move things on by m_BattleSpeedSec per call, so a second call in one
 * battle step would count the time twice. ChkUnitStop is the shared gate that halts gauge filling
 * and cool-downs. The other Set methods make single changes in between, and a cool-down that
 * becomes positive again also withdraws an action already requested.
 */
#include "battle/core/BtlCalcBattleMain.h"

using enum BtlCalcDefine::eSkillEffItem_::Type;

// Only paralysis can be overridden: an enemy whose current heat action type has the change type
// ABNORMAL_IMMEDIATELY goes on through it. A charging heat action or a break stops the unit in any
// case.
bool BtlCalcUnitMain::ChkUnitStop() const {
    bool goesOn = false;
    if (m_TeamNo == eTeamNo::ENEMY && m_UnitData && m_UnitData->m_EnemyHeatParam)
        goesOn = (*m_UnitData->m_EnemyHeatParam)[m_UnitData->m_EnemyHeatActionType]
                                                [BtlCalcUnitData::eEnemyHeatActionParam::CHANGE_TYPE] ==
                 eEnemyHeatActionChangeType::ABNORMAL_IMMEDIATELY;
    return (m_ParalysisFg && !goesOn) || m_HeatActionChargeFg || m_BreakStatFg;
}

// The gain is stored, so this has to run again when the speed changes. Speeds from 0 to 1000 are
// mapped between the MIN and MAX constants, while a negative speed gives 0 and not MIN.
void BtlCalcUnitMain::InitActGaugeAddNormalAtk() {
    int32_t speed = m_UnitData->GetParam(BtlCalcUnitData::ACT_GAUGE_SPEED, true);
    auto constant = [&](int32_t item) { return static_cast<float>(m_CalcMain->GetBtlOtherDataList(item)); };
    m_ActGaugeAddNormalAtk =
        speed < 0 ? 0
                  : GetPerConv(static_cast<float>(speed), 0, 1000, constant(BtlOtherData::ACT_GAUGE_ADD_NORMAL_ATK_MIN),
                               constant(BtlOtherData::ACT_GAUGE_ADD_NORMAL_ATK_MAX), true);
}

void BtlCalcUnitMain::SetActGaugeAddRealtime() {
    if (ChkUnitStop()) return;
    auto constant = [&](int32_t item) { return static_cast<float>(m_CalcMain->GetBtlOtherDataList(item)); };
    float min = constant(BtlOtherData::ACT_GAUGE_ADD_TIME_MIN), max = constant(BtlOtherData::ACT_GAUGE_ADD_TIME_MAX);
    float perMinute;
    // In the tutorial the rate is the middle of both limits, so neither speed nor buffs change how
    // fast the gauge fills.
    if (m_CalcMain->m_View.ChkTutoPlay()) {
        perMinute = (min + max) / 2;
    } else {
        float speed = (1 + GetBuffEffectSpeedPow()) *
                      static_cast<float>(m_UnitData->GetParam(BtlCalcUnitData::ACT_GAUGE_SPEED, true));
        // Both bands use max at speed 1000, so the rate carries on from there towards
        // ACT_GAUGE_ADD_TIME_OVER without a jump.
        perMinute = speed > 1000
                        ? GetPerConv(speed, 1000, 2000, max, constant(BtlOtherData::ACT_GAUGE_ADD_TIME_OVER), true)
                        : GetPerConv(speed, 0, 1000, min, max, true);
    }
    // The rate is per minute: 600 with a step of 0.1 seconds adds 600 / 60 * 0.1 = 1.
    SetActGaugeAdd(perMinute / 60 * m_BattleMain->m_BattleSpeedSec);
}

void BtlCalcUnitMain::SetActGaugeAdd(float amount) {
    m_ActGaugeNow = std::clamp(m_ActGaugeNow + amount, 0.0f, m_ActGaugeMax);
}

// The percentage is a bonus on the stored gain: 50 gives 1.5 times as much, -100 gives nothing.
// Attacks add nothing while a heat action is charging.
void BtlCalcUnitMain::SetActGaugeAddAttackNormal(int32_t percent) {
    if (!m_HeatActionChargeFg) SetActGaugeAdd((1 + static_cast<float>(percent) / 100) * m_ActGaugeAddNormalAtk);
}

// SetActGaugeAdd leaves the full flag alone, so emptying the gauge has to lower it here.
void BtlCalcUnitMain::SetActGaugeClear() {
    m_ActGaugeNow = 0;
    m_ActGaugeFullFg = false;
}

// std::clamp needs an upper bound that is not below the lower one, hence the inner max. A negative
// maximum therefore holds the gauge at 0.
void BtlCalcUnitMain::SetBreakGaugeNow(int32_t value) {
    m_BreakGaugeNow = std::clamp(value, 0, std::max(m_BreakGaugeMax, 0));
}

void BtlCalcUnitMain::SetBreakGaugeAdd(int32_t amount) {
    int32_t value = m_BreakGaugeNow;
    AddCount(value, amount);
    SetBreakGaugeNow(value);
}

// m_BreakStatFg is not raised here. ContBreakStatUpdate does that on its next call, as long as
// time is left.
void BtlCalcUnitMain::SetBreakStatStart() {
    m_TeamMain->SetHeatActionCancel(m_SetPosNo);
    SetHeatActionCancel();
    // The constant is in milliseconds, so 5000 becomes 5 seconds. Rest and maximum start out equal
    // because the share of the break gone by is worked out from the two.
    m_SecBreakStatRest = m_SecBreakStatMax = m_CalcMain->GetBtlOtherDataList(BtlOtherData::BREAK_STAT_SEC) / 1000.0f;
    m_BreakNum++;
    m_BreakGaugeNow = 0;
    if (m_TeamNo == eTeamNo::ENEMY) m_BattleMain->m_MissionMain.SetBreakNumAdd();
    m_CalcMain->m_View.SetEffectEnemyBreakReq(m_TeamNo, m_SetPosNo);
}

void BtlCalcUnitMain::SetBreakStatClear(bool anime) {
    m_SecBreakStatRest = 0;
    m_BreakGaugeNow = 0;
    m_BreakStatFg = false;
    if (anime) SetCharaAnimeReq(eCharaAnimeItem::PROVOCATION);
}

void BtlCalcUnitMain::ContBreakStatUpdate() {
    // The flag is lowered first and raised again only if time remains. A break that is already
    // over returns quietly, so the recovery animation is requested only in the step in which the
    // time runs out.
    m_BreakStatFg = false;
    if (m_SecBreakStatRest <= 0) return;
    m_SecBreakStatRest -= m_BattleMain->m_BattleSpeedSec;
    if (m_SecBreakStatRest <= 0) return SetBreakStatClear(true);
    m_BreakStatFg = true;

    // The configured break abilities fire while their value has not been passed by the share of the break gone by.
    int32_t elapsed = ToInt(100 - m_SecBreakStatRest / m_SecBreakStatMax * 100);
    // With 3 of 5 seconds left, elapsed is 40: an ability with trigger value 50 still fires, one
    // with 30 does not. The ids are read from consecutive items starting at BREAK_ABI_ID_1, which
    // is why the count is held to three; an id below 1 is an empty slot.
    int32_t num = std::clamp(m_CalcMain->GetBtlOtherDataList(BtlOtherData::BREAK_ABI_MAX), 0, 3);
    for (int32_t i = 0; i < num; i++) {
        int32_t id = m_CalcMain->GetBtlOtherDataList(BtlOtherData::BREAK_ABI_ID_1 + i);
        const auto* ability = id >= 1 ? m_CalcMain->m_Rules.m_Ability.GetOrNull(id) : nullptr;
        if (ability && ability->GetParam(BtlAbilityRecord::TRIGGER_VALUE) >= elapsed)
            m_UnitAbility[0].SetAbilityActivate(m_BattleMain->m_BattleSpeedSec, false, id, 1);
    }
}

void BtlCalcUnitMain::ContSkillAttackCoolUpdate() {
    float dt = m_BattleMain->m_BattleSpeedSec;
    // Comes before the stop check because SetSkillCoolTimeValuePer and SetSkillCoolTimeValueSec
    // can leave the timer below 0 or above its maximum, and a stopped unit needs it in range too.
    m_SecSkillAttackCool = std::clamp(m_SecSkillAttackCool, 0.0f, std::max(m_SecSkillAttackCoolMax, 0.0f));
    if (ChkUnitStop()) return;
    if (m_SecSkillAttackCool > 0) {
        int32_t per = GetBuffLevel(SKILL_ATK_COOL_TIME_PER);
        AddCount(per, GetBuffLevel(BUFF_DISABLE_CLEAR_PARAM_SKILL_COOL_TIME));
        per = std::max(per, m_CalcMain->GetBtlOtherDataList(BtlOtherData::SKILL_CT_MIN));
        // The upper limit is applied last, so it wins if the two limits ever cross.
        per = std::min(per, m_CalcMain->GetBtlOtherDataList(BtlOtherData::SKILL_CT_MAX));
        // A value of 50 lets the cool-down run 1.5 times as fast. At -100 or less the factor is 0,
        // so the timer stands still but never grows.
        m_SecSkillAttackCool -= dt * std::max(1 + static_cast<float>(per) / 100, 0.0f);
        m_SecSkillAttackCool = std::max(m_SecSkillAttackCool, 0.0f);
    }
    if (m_SecHeatActionCool > 0) {
        int32_t level, fix;
        float rate = GetBuffEffectValue(HEAT_ACTION_COOL_TIME_PER, level, fix) ? GetHeatActionCoolTimeRate(level) : 1;
        m_SecHeatActionCool = std::max(m_SecHeatActionCool - dt * rate, 0.0f);
    }
    for (auto& ability : m_Ability) ability.ContAbilityCoolTimeUpdate(dt);
}

// The full length is kept as well, since later percentage changes are measured against it and not
// against the rest.
void BtlCalcUnitMain::SetSkillAttackCoolSec(int32_t milli) {
    m_SecSkillAttackCool = m_SecSkillAttackCoolMax = std::max(static_cast<float>(milli) / 1000, 0.0f);
}

void BtlCalcUnitMain::SetHeatActionCoolSec(int32_t milli) {
    m_SecHeatActionCool = m_SecHeatActionCoolMax = std::max(static_cast<float>(milli) / 1000, 0.0f);
}

// Shortens a cool-down that is already set, so SetSkillAttackCoolSec has to come first. With a
// start value of 30 and a draw of 10 the factor is 0.8, and 10 seconds become 8; a draw above the
// start value leaves the full time.
void BtlCalcUnitMain::SetSkillAttackCoolStartRandom() {
    int32_t range = m_CalcMain->GetBtlOtherDataList(BtlOtherData::SKILL_ATK_GAUGE_START_RANGE);
    int32_t r = m_BattleMain->GetRandRangeReplay(0, range);
    int32_t start = m_UnitData->GetParam(BtlCalcUnitData::SKILL_GAUGE_START, true);
    float rest = 1 - static_cast<float>(std::max(start - r, 0)) / 100;
    m_SecSkillAttackCool = std::clamp(m_SecSkillAttackCool * rest, 0.0f, std::max(m_SecSkillAttackCoolMax, 0.0f));
}

namespace {
// A changed cool-down takes back an action that it no longer allows, and shows itself.
void AfterSkillCool(BtlCalcUnitMain& unit, int32_t value, bool effect) {
    using Type = BtlCalcDefine::eActionType;
    if (unit.m_SkillAttackFg && unit.m_SecSkillAttackCool > 0) {
        // The flags and the queued action go together, so that neither outlasts the other.
        unit.m_SkillAttackPosiFg = unit.m_SkillAttackFg = unit.m_SkillAttackCutinReq = false;
        unit.m_BattleMain->CancelActionList(unit.m_TeamNo, unit.m_SetPosNo, Type::SKILL_ATTACK, true);
    }
    if (!effect || value == 0) return;
    // A positive value has shortened the wait, so it is shown and sounded as a buff.
    unit.m_CalcMain->SetUnitPanelEffectReq2(
        unit.m_TeamNo, unit.m_SetPosNo,
        value > 0 ? BtlCalcCore::eEffectType::SKILL_COOL_TIME_ADD : BtlCalcCore::eEffectType::SKILL_COOL_TIME_SUB);
    unit.m_CalcMain->m_View.SetPlaySe(value > 0 ? BtlCalcCore::eSe::BUFF_SET : BtlCalcCore::eSe::DEBUFF_SET, 0);
}

void AfterHeatCool(BtlCalcUnitMain& unit, int32_t value, bool effect) {
    using Type = BtlCalcDefine::eActionType;
    if (unit.m_HeatActionFg && unit.m_SecHeatActionCool > 0) {
        unit.m_TeamMain->SetHeatActionCancel(unit.m_SetPosNo);
        unit.m_BattleMain->CancelActionList(unit.m_TeamNo, unit.m_SetPosNo, Type::HEAT_ACTION, true);
    }
    if (!effect || value == 0) return;
    unit.m_CalcMain->SetUnitPanelEffectReq2(
        unit.m_TeamNo, unit.m_SetPosNo,
        value > 0 ? BtlCalcCore::eEffectType::HA_COOL_TIME_UP : BtlCalcCore::eEffectType::HA_COOL_TIME_DOWN);
    unit.m_CalcMain->m_View.SetPlaySe(value > 0 ? BtlCalcCore::eSe::BUFF_SET : BtlCalcCore::eSe::DEBUFF_SET, 0);
}
}  // namespace

// Positive values shorten the wait: 20 on a maximum of 10 seconds takes off 2. The result is not
// bounded here; ContSkillAttackCoolUpdate does that on its next call.
void BtlCalcUnitMain::SetSkillCoolTimeValuePer(int32_t value, bool effect) {
    m_SecSkillAttackCool -= m_SecSkillAttackCoolMax * static_cast<float>(value) / 100;
    AfterSkillCool(*this, value, effect);
}

void BtlCalcUnitMain::SetSkillCoolTimeValueSec(int32_t value, bool effect) {
    m_SecSkillAttackCool -= static_cast<float>(value) / 1000;
    AfterSkillCool(*this, value, effect);
}

// The upper bound is applied at once, because ContSkillAttackCoolUpdate does not cap this timer at
// its maximum as it does the skill's.
void BtlCalcUnitMain::SetHeatActionCoolTimeValuePer(int32_t value, bool effect) {
    m_SecHeatActionCool = std::min(m_SecHeatActionCoolMax,
                                   m_SecHeatActionCool - m_SecHeatActionCoolMax * static_cast<float>(value) / 100);
    AfterHeatCool(*this, value, effect);
}

void BtlCalcUnitMain::SetHeatActionCoolTimeValueSec(int32_t value, bool effect) {
    m_SecHeatActionCool = std::min(m_SecHeatActionCoolMax, m_SecHeatActionCool - static_cast<float>(value) / 1000);
    AfterHeatCool(*this, value, effect);
}

// Only a lower limit is applied to the percentage. A result of -40 gives a rate of 0.6, and the
// rate never drops below 0, so time cannot run backwards.
float BtlCalcUnitMain::GetHeatActionCoolTimeRate(int32_t percent) const {
    percent = std::max(percent, m_CalcMain->GetBtlOtherDataList(BtlOtherData::HEAT_ACTION_CT_MIN));
    return std::max(1 + static_cast<float>(percent) / 100, 0.0f);
}

// Returns false when the corrections have turned the sign: -10 with a plus correction of 15
// becomes 5. The changed number stays in value even then, so the caller has to look at the result.
// Reaching exactly 0 still counts as valid, and 0 itself is not corrected.
bool BtlCalcUnitMain::CorrectSkillCoolTimeValue(int32_t& value) const {
    int32_t old = value;
    if (old < 0) {
        AddCount(value, GetBuffLevel(eSkillEffItem::BUFF_SKILL_CT_RECESSION_PLUS_CORRECTION));
        AddCount(value, -GetBuffLevel(eSkillEffItem::BUFF_SKILL_CT_RECESSION_MINUS_CORRECTION));
        return value <= 0;
    }
    if (old > 0) {
        AddCount(value, GetBuffLevel(eSkillEffItem::BUFF_SKILL_CT_PROGRESSION_PLUS_CORRECTION));
        AddCount(value, -GetBuffLevel(eSkillEffItem::BUFF_SKILL_CT_PROGRESSION_MINUS_CORRECTION));
        return value >= 0;
    }
    return true;
}

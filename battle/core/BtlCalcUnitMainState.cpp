/*
 * Keeps track of a unit's abnormal states and special effects and lets them spoil its actions. Two
 * bit masks are rebuilt from the buff list by ContAbnormalStateCheck and ContSpecialEffStateCheck,
 * and the ChkAbnormalStateCheck and ChkSpeciallEffStateCheck queries read only these masks, so
 * they reflect the last rebuild. The CheckXxxAndProc methods return true when an action is lost,
 * after having reset it and started its cool-down. The rest swaps states that exclude each other,
 * clears special effects and works out changes to the chance of catching a state.
 */
#include "battle/core/BtlCalcBattleMain.h"

using enum BtlCalcDefine::eSkillEffItem_::Type;

namespace {
constexpr int32_t STAT_EFF_FAILED = 19;  // the failure text over a unit

// The value is in milliseconds, as SetSkillAttackCoolSec and SetHeatActionCoolSec expect. The
// skill id has to exist, because the record is used without a check.
int32_t GetSkillCoolTime(const BtlCalcUnitMain& unit, int32_t skillId) {
    return unit.m_CalcMain->m_Rules.m_Skill.Get(skillId)->GetParam(BtlSkillRecord::COOL_TIME);
}

// A heat action that does not come about is paid for all the same, and its cool-down starts.
void GiveUpHeatAction(BtlCalcUnitMain& unit, int32_t skillId) {
    unit.SetHeatActionCoolSec(GetSkillCoolTime(unit, skillId));
    unit.m_TeamMain->SetHeatActionCancel(unit.m_SetPosNo);
    float gauge = unit.GetActionHeatGaugeAdd(skillId, BtlCalcDefine::eActionType::HEAT_ACTION);
    // The same amount goes to the gauge and, with its sign turned, to the requested use, so the
    // two have to be changed together.
    unit.m_TeamMain->SetHeatActionGaugeAdd(gauge);
    unit.m_TeamMain->SetHeatActionGaugeUseReqAdd(-gauge, -1);
}
}  // namespace

// State 3 sets bit 3, which is the value 8. Index 0 means that the effect is no abnormal state, so
// bit 0 stays empty.
void BtlCalcUnitMain::ContAbnormalStateCheck() {
    int32_t old = m_AbnormalState;
    m_AbnormalState = 0;
    for (int32_t row = 0; row <= m_BuffListLastNo; row++)
        if (int32_t state = ToAbnormalStateIndex(m_BuffEffectList[row][eBuffListItem::EFFECT]))
            m_AbnormalState |= 1 << state;
    // The sound comes only when the last state has ended, not when one of several does. The
    // restraint sound needs restraint to have been the sole state.
    if (old == 0 || m_AbnormalState != 0) return;
    bool restraint = old == 1 << eAbnormalStateType::RESTRANINT;
    m_CalcMain->m_View.SetPlaySe(restraint ? BtlCalcCore::eSe::RELEASE_RESTRANINT : BtlCalcCore::eSe::COND_RELEASE, 0);
}

void BtlCalcUnitMain::ContSpecialEffStateCheck() {
    int32_t old = m_SpecialEffState;
    m_SpecialEffState = 0;
    for (int32_t row = 0; row <= m_BuffListLastNo; row++)
        if (int32_t state = GetSpecialEffState(m_BuffEffectList[row][eBuffListItem::EFFECT]))
            m_SpecialEffState |= 1 << state;
    if (old != 0 && m_SpecialEffState == 0) m_CalcMain->m_View.SetPlaySe(BtlCalcCore::eSe::COND_RELEASE, 0);
}

// State 0 asks whether there is any state at all. Other numbers have to be below 32, since a shift
// by the width of the mask or more is undefined. A dead unit has no states here, whatever the mask
// says.
bool BtlCalcUnitMain::ChkAbnormalStateCheck(int32_t state) const {
    if (!m_UnitAliveFg) return false;
    return state == 0 ? m_AbnormalState != 0 : state > 0 && state < 32 && (m_AbnormalState >> state & 1) != 0;
}

bool BtlCalcUnitMain::ChkSpeciallEffStateCheck(int32_t state) const {
    if (!m_UnitAliveFg) return false;
    return state == 0 ? m_SpecialEffState != 0 : state > 0 && state < 32 && (m_SpecialEffState >> state & 1) != 0;
}

bool BtlCalcUnitMain::CheckRestranintAndProcForBattleSkill() {
    if (!ChkBuffEffect(BUFF_RESTRANINT)) return false;
    int32_t skillId = m_UnitData->GetParam(BtlCalcUnitData::SKILL_ATTACK_ID, true);
    SetSkillAttackCoolSec(GetSkillCoolTime(*this, skillId));
    m_SkillAttackFg = m_SkillAttackCutinReq = false;
    int32_t level, fix;
    // Neither the result nor the two values are used; the call is made for what it does to the
    // buff.
    ChkBuffEffectSubValueFix(BUFF_RESTRANINT, level, fix);
    float gauge = GetActionHeatGaugeAdd(skillId, eActionType::SKILL_ATTACK);
    m_TeamMain->SetHeatActionGaugeAdd(gauge);
    m_CalcMain->m_View.SetEffectReleaseRestranintReq(m_TeamNo, m_SetPosNo);
    return true;
}

// Unlike restraint, this gives no heat gauge and leaves the buff as it is.
bool BtlCalcUnitMain::CheckFascinationAndProcForBattleSkill() {
    if (!ChkBuffEffect(BUFF_FASCINATION)) return false;
    SetSkillAttackCoolSec(GetSkillCoolTime(*this, m_UnitData->GetParam(BtlCalcUnitData::SKILL_ATTACK_ID, true)));
    m_SkillAttackFg = m_SkillAttackCutinReq = false;
    return true;
}

bool BtlCalcUnitMain::CheckFearAndProc(int32_t actionType) {
    int32_t level, fix;
    if (!GetBuffEffectValue(BUFF_FEAR, level, fix)) return false;
    // The level is the chance in percent that the action fails, so a draw at or above it lets the
    // action go ahead.
    if (m_BattleMain->GetRandRangePeplayPercentage() >= level) return false;
    // The negative sign lengthens the cool-down: a fix of 20 adds 20 percent of its maximum. If
    // that makes the timer positive, a requested skill attack is withdrawn too, whatever action
    // was being tried.
    SetSkillCoolTimeValuePer(-fix, true);
    m_CalcMain->m_View.SetStatEffectReq(m_TeamNo, m_SetPosNo, STAT_EFF_FAILED);
    switch (actionType) {
        case eActionType::NORMAL:
        case eActionType::ATTRIBUTE: {
            SetActGaugeClear();
            m_AttributeAttackFg = false;
            m_ActionTargetPos = m_ActionTypeReq = m_CpuActionTypeReq = -1;
            float gauge = GetActionHeatGaugeAdd(1, eActionType::ATTRIBUTE);
            m_TeamMain->SetHeatActionGaugeAdd(gauge);
            break;
        }
        case eActionType::SKILL_ATTACK:
            m_SkillAttackFg = m_SkillAttackCutinReq = false;
            break;
        case eActionType::HEAT_ACTION:
            GiveUpHeatAction(*this, m_UnitData->GetParam(BtlCalcUnitData::HEAT_ACTION_A_ID, true));
            break;
        default:
            break;
    }
    return true;
}

// The skill id depends on m_PowerUpHeatFg, so cool-down and gauge cost are those of the variant
// that was about to be used.
bool BtlCalcUnitMain::CheckRestranintAndProcForHeatAction() {
    if (!ChkBuffEffect(BUFF_RESTRANINT)) return false;
    int32_t level, fix;
    ChkBuffEffectSubValueFix(BUFF_RESTRANINT, level, fix);
    GiveUpHeatAction(*this, m_UnitData->GetHeatActionSkillId(m_PowerUpHeatFg));
    m_CalcMain->m_View.SetEffectReleaseRestranintReq(m_TeamNo, m_SetPosNo);
    return true;
}

bool BtlCalcUnitMain::CheckFascinationAndProcForHeatAction() {
    if (!ChkBuffEffect(BUFF_FASCINATION)) return false;
    GiveUpHeatAction(*this, m_UnitData->GetHeatActionSkillId(m_PowerUpHeatFg));
    return true;
}

// Reads the state mask and not the buff list, so the result is as recent as the last
// ContSpecialEffStateCheck.
bool BtlCalcUnitMain::CheckDrunkAndProcForHeatAction() {
    if (!ChkSpeciallEffStateCheck(eSpecialEffectType::DRUNK)) return false;
    GiveUpHeatAction(*this, m_UnitData->GetHeatActionSkillId(m_PowerUpHeatFg));
    return true;
}

// Of each pair the newer state replaces the older one.
void BtlCalcUnitMain::SwitchingConfusionAndFascination(int32_t effect) {
    // Confusion exists as two effects. Either one drives out fascination, and fascination has to
    // clear both.
    if ((effect == CONFUSION || effect == BUFF_CONFUSION) && ChkAbnormalStateCheck(eAbnormalStateType::FASCINATION)) {
        SetBuffItemClear(BUFF_FASCINATION);
    } else if (effect == BUFF_FASCINATION && ChkAbnormalStateCheck(eAbnormalStateType::CONFUSION)) {
        SetBuffItemClear(CONFUSION);
        SetBuffItemClear(BUFF_CONFUSION);
    }
}

void BtlCalcUnitMain::SwitchingDraknessAndFear(int32_t effect) {
    if (effect == BUFF_DARKNESS && ChkSpeciallEffStateCheck(eSpecialEffectType::FEAR)) SetBuffItemClear(BUFF_FEAR);
    if (effect == BUFF_FEAR && ChkSpeciallEffStateCheck(eSpecialEffectType::DARKNESS)) SetBuffItemClear(BUFF_DARKNESS);
}

void BtlCalcUnitMain::ClearSpecialEffect(int32_t kind) {
    for (int32_t row = 0; row <= m_BuffListLastNo; row++) {
        // A copy is needed, because the row is cleared before its giver and ability id are passed
        // on below.
        const BtlBuffEffect entry = m_BuffEffectList[row];
        int32_t effect = entry[eBuffListItem::EFFECT];
        // Effects that come from abilities are left in place.
        if (entry[eBuffListItem::SKILL_TYPE] == eBuffSkillType::ABILITY || !ShouldClearSpecialEffect(effect, kind))
            continue;
        // Slot 0 counts all clearings, the other slots count by state. The flag lets only one be
        // counted until it is lowered elsewhere, however many effects go at once.
        if (entry[eBuffListItem::REST_SEC] > 0 && !m_ClearSpecialEffectFlag) {
            m_ClearSpecialEffectNum[0]++;
            m_ClearSpecialEffectNum[GetSpecialEffState(effect)]++;
            m_ClearSpecialEffectFlag = true;
        }
        SetBuffEffectClearOne(row);
        m_BattleMain->SetAbilityBuffCancel(m_TeamNo, m_SetPosNo, entry[eBuffListItem::BY_TEAM_NO],
                                           entry[eBuffListItem::BY_UNIT_POS], entry[eBuffListItem::BY_ABIRITY_ID]);
        m_CalcMain->SetUnitPanelEffectReq2(m_TeamNo, m_SetPosNo, BtlCalcCore::eEffectType::DEBUF_RECOVERY);
    }
}

int32_t BtlCalcUnitMain::GetStateAbnormalityPer(int32_t effect) const {
    int32_t state = ToAbnormalStateIndex(effect);
    if (state == 0) return 0;
    // Corrections bring a lowered chance back towards 0.
    auto corrected = [&](int32_t per) {
        if (per >= 0) return per;
        // The correction for all states (0) comes first, then the one for this state. A chance of
        // -30 with a correction of 10 becomes -20; with 40 it stops at 0 and does not turn into a
        // bonus.
        for (int32_t fix : {0, state}) {
            int32_t correction;
            if (GetBuffEffectValueAddFix(correction, BUFF_STATE_ABNORMALITY_PER_CORRECTION, eBuffSkillType::ALL, fix))
                per = std::min(per + correction, 0);
        }
        return per;
    };
    int32_t level, per = 0;
    if (GetBuffEffectValueAddFix(level, BUFF_STATE_ABNORMALITY_PER, eBuffSkillType::ALL, 0)) per = corrected(level);
    if (!GetBuffEffectValueAddFix(level, BUFF_STATE_ABNORMALITY_PER, eBuffSkillType::ALL, state)) return per;
    // The general part has already been corrected, and the sum is corrected once more. With a
    // general value of -30, a state value of -20 and a correction of 10 for all states, -30
    // becomes -20, the sum -40, and the result -30.
    return corrected(per + level);
}

// Adds the value for all effects and the one for this effect, without the corrections used for
// abnormal states.
int32_t BtlCalcUnitMain::GetSpecialEffectPer(int32_t effect) const {
    int32_t state = GetSpecialEffState(effect);
    return state == 0 ? 0 : GetBuffLevelOf(BUFF_SPECIAL_EFFECT_PER, 0) + GetBuffLevelOf(BUFF_SPECIAL_EFFECT_PER, state);
}

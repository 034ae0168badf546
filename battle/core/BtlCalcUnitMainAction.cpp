/*
 * Turns the request for a unit's action into a skill in use. The position checks set flags,
 * SetActionReq tests them and queues the action with the battle, and ContActionReqMain later
 * clears the flags, starts the cooldowns, hands the skill to m_UnitSkill and books the heat gauge.
 * A heat action takes a longer way: it goes to the team first and is queued when its charge time
 * is over. SetActionDropped takes the flags back for an action that won't run.
 */
#include "battle/core/BtlCalcBattleMain.h"

using enum BtlCalcDefine::eSkillEffItem_::Type;

namespace {
// The gauge points that a heat action needs.
int32_t GetHeatNeed(const BtlCalcUnitMain& unit, const BtlSkillRecord& skill) {
    // The record holds the cost as a negative number: -500 means a need of 500, which a buff level
    // of 100 lowers to 400. The clamp keeps a large buff from pushing the need below 0.
    int32_t need = -skill.GetParam(BtlSkillRecord::HEAT_GAUGE);
    int32_t level, fix;
    if (unit.GetBuffEffectValue(USE_HEAT_GAUGE_BUFF, level, fix)) need = std::clamp(need - level, 0, 1000);
    return need;
}
}  // namespace

bool BtlCalcUnitMain::CheckImpossibleSkillAttackByEffect() const {
    return ChkBuffEffectAny({BUFF_SKILL_SEALED, BUFF_SEALED, BUFF_PARALYSIS, BUFF_CONFUSION, BUFF_SLEEP});
}

// Works the flag out afresh on each call, so it falls again when the gauge drops or a sealing
// effect arrives. SetActionReq relies on this flag instead of testing cooldown and gauge itself.
void BtlCalcUnitMain::ContSkillAttackPosiCheck() {
    m_SkillAttackPosiFg =
        m_UnitAliveFg && !m_UnitLastActionFg && m_UnitData &&
        m_UnitData->GetParam(BtlCalcUnitData::SKILL_ATTACK_ID, true) >= 1 && m_SecSkillAttackCool <= 0 &&
        m_TeamMain->m_HeatGaugeNow >= static_cast<float>(m_SkillAttackNeed) && !CheckImpossibleSkillAttackByEffect();
}

void BtlCalcUnitMain::ContHeatActionPosiCheck() {
    // This return comes before the reset, so the flags of an enemy side stay as they are.
    if (m_TeamMain->m_AiLevel == eAiLevel::ENEMY) return;
    m_HeatActionPosiFg = m_PowerUpHeatActionPosiFg = false;
    if (!m_UnitAliveFg || !m_UnitData || m_UnitLastActionFg || m_SecHeatActionCool > 0 ||
        m_BattleMain->HeatActionProhibit())
        return;
    // Points promised to a queued heat action are taken off through the request, which is negative
    // while it holds them: 600 in the gauge with a request of -500 leaves 100.
    float gauge = m_TeamMain->m_HeatGaugeNow + m_TeamMain->m_HeatGaugeUseReq;
    const auto* skill = m_CalcMain->m_Rules.m_Skill.GetOrNull(m_UnitData->GetHeatActionSkillId(false));
    if (!skill || m_UnitData->GetHeatActionSkillId(false) == 0) return;
    if (gauge >= static_cast<float>(GetHeatNeed(*this, *skill))) {
        if (CheckImpossibleSkillAttackByEffect()) return;
        m_HeatActionPosiFg = true;
    }
    const auto* powerUp = m_CalcMain->m_Rules.m_Skill.GetOrNull(m_UnitData->GetHeatActionSkillId(true));
    if (!powerUp || m_UnitData->GetHeatActionSkillId(true) == 0) return;
    // The stronger version needs the plain one to be possible too, whatever its own cost is.
    m_PowerUpHeatActionPosiFg = m_HeatActionPosiFg && gauge >= static_cast<float>(GetHeatNeed(*this, *powerUp));
}

// Returns true if the request was taken. The flags set here also block a second request of the
// same kind until ContActionReqMain or SetActionDropped clears them. A unit in its break state is
// refused everything.
bool BtlCalcUnitMain::SetActionReq(int32_t type, int32_t targetPos, bool powerUp) {
    if (!m_UnitData) return false;
    if (m_SecBreakStatRest > 0 || m_BreakStatFg) return false;
    switch (type) {
        case eActionType::NORMAL:
            if (!m_AttackGaugeFullFg || ChkUnitStop()) return false;
            targetPos = -1;
            break;
        case eActionType::ATTRIBUTE:
            if (!m_ActGaugeFullFg || m_AttributeAttackFg || ChkUnitStop()) return false;
            m_AttributeAttackFg = true;
            targetPos = -1;
            break;
        case eActionType::SKILL_ATTACK:
            if (!m_SkillAttackPosiFg || m_SkillAttackFg || ChkUnitStop()) return false;
            m_SkillAttackFg = m_SkillAttackCutinReq = true;
            // Using a skill attack the normal way also gives up the battle start one of
            // SetSqBattleStartBSActionReq.
            m_IsFirstBSFg = false;
            break;
        case eActionType::HEAT_ACTION:
            if (m_TeamMain->m_AiLevel == eAiLevel::ENEMY ? ChkUnitStop() : m_TeamMain->m_HeatActionFg) return false;
            m_PowerUpHeatFg = powerUp;
            m_TeamMain->SetHeatActionReq(m_SetPosNo, targetPos, powerUp);  // queued when the charge ends
            // Leaves before the action list is touched, because ContHeatActionChargeUpdate makes
            // that entry at the end of the charge.
            return true;
        case eActionType::BTL_ITEM_SKILL:
        case eActionType::BTL_STOCK_ITEM_SKILL: {
            int32_t skillId, level;
            m_TeamMain->GetBtlItemSkillId(skillId, level, BtlCalcTeamMain::eBtlItemType::STOCK);
            if (m_TeamMain->m_BtlItemSkillFg || skillId < 1) return false;
            m_TeamMain->m_BtlItemSkillFg = true;
            targetPos = -1;
            break;
        }
        default:
            return false;
    }
    m_BattleMain->SetActionListReq(m_TeamNo, m_SetPosNo, type, targetPos);
    return true;
}

// The start points decide which side may open with a skill attack. From the attack threshold
// upwards it is the player side; below it, it is the other side, provided that the points reach
// the defence threshold. Clearing m_IsFirstBSFg makes this a single chance.
bool BtlCalcUnitMain::SetSqBattleStartBSActionReq(int32_t targetPos) {
    if (!m_IsFirstBSFg || !m_SkillAttackPosiFg || m_SkillAttackFg || ChkUnitStop()) return false;
    int32_t points = m_UnitData->GetParam(BtlCalcUnitData::SKILL_GAUGE_START, true);
    bool player = m_TeamNo == eTeamNo::PLAYER;
    if (points >= SP_BATTLE_START_SKILL_GAGUE_FOR_ATTACK ? !player
                                                         : player || points < SP_BATTLE_START_SKILL_GAGUE_FOR_DEFFENCE)
        return false;
    // Integer division passes on full hundreds, so 250 points count as 2.
    m_BattleMain->SetSpBattleStartBSActionList(m_TeamNo, m_SetPosNo, targetPos, points / 100);
    m_IsFirstBSFg = false;
    m_SkillAttackFg = m_SkillAttackCutinReq = true;
    return true;
}

void BtlCalcUnitMain::SetActionActivateReq(int32_t type, int32_t targetPos) {
    m_ActionTypeReq = type;
    m_ActionTargetPos = targetPos;
}

// SetActionActivateReq has to come first: without a stored type, ContActionReqMain returns early
// and no skill data is set before the activation.
void BtlCalcUnitMain::SetActionActivate(int32_t skillId, int32_t skillLevel, float per) {
    ContActionReqMain(skillId, skillLevel, per);
    m_UnitSkill.SetActionActivate();
}

void BtlCalcUnitMain::ContActionReqMain(int32_t skillId, int32_t skillLevel, float per) {
    if (!m_UnitAliveFg || m_ActionTypeReq < 0) return;
    // A per of 0 or more replaces the given level: 0.5 gives 5 + 1 = 6, and 1.0 gives 11, which is
    // cut to 10. Negative values leave the level alone.
    if (per >= 0) skillLevel = std::min(ToInt(per * 10) + 1, 10);
    int32_t type = m_ActionTypeReq;
    const auto* skill = m_CalcMain->m_Rules.m_Skill.GetOrNull(skillId);
    int32_t coolTime = skill ? skill->GetParam(BtlSkillRecord::COOL_TIME) : 0;
    switch (type) {
        case eActionType::NORMAL:
            SetActGaugeAddAttackNormal(0);
            break;
        case eActionType::ATTRIBUTE:
            SetActGaugeClear();
            m_AttributeAttackFg = false;
            break;
        case eActionType::SKILL_ATTACK:
            SetSkillAttackCoolSec(coolTime);
            // The position flag falls at once, so no new request gets through before the next
            // position check has seen the cooldown.
            m_SkillAttackPosiFg = m_SkillAttackFg = false;
            break;
        case eActionType::HEAT_ACTION:
            m_TeamMain->m_HeatActionFg = false;
            // With -1 stored, SetForceInvokeHeatActionPriority accepts a new priority again.
            m_ForceInvokeHeatActionPriority = -1;
            m_ForceInvokeHeatActionPowerUp = false;
            SetHeatActionCancel();
            SetHeatActionCoolSec(coolTime);
            break;
        case eActionType::BTL_ITEM_SKILL:
        case eActionType::BTL_STOCK_ITEM_SKILL:
            m_TeamMain->m_BtlItemSkillFg = false;
            m_TeamMain->SetBtlItemSkillId(-1, 1,
                                          type == eActionType::BTL_ITEM_SKILL ? BtlCalcTeamMain::eBtlItemType::FIELD
                                                                              : BtlCalcTeamMain::eBtlItemType::STOCK,
                                          -1);
            break;
        default:
            break;
    }
    if (skillId > 0) {
        int32_t outTeam, outPos;
        m_UnitSkill.SetSkillData(skillId, std::max(skillLevel, 1), m_ActionTargetPos, type == eActionType::NORMAL,
                                 outTeam, outPos, per <= -99, type);
        // Ask for this once per action, since the call uses up the unit's USE_HEAT_GAUGE_BUFF for
        // a heat action. A cost of -400 is booked on the gauge, and the request gets +400 so that
        // the same points aren't held back twice.
        float gauge = GetActionHeatGaugeAdd(skillId, type);
        m_TeamMain->SetHeatActionGaugeAdd(gauge);
        if (type == eActionType::HEAT_ACTION) m_TeamMain->SetHeatActionGaugeUseReqAdd(-gauge, -1);
        // A unit on its last action loses its hp only after the skill has been handed over.
        if (m_UnitLastActionFg) SetHpNow(0);
    }
    // Clearing the type makes a repeated call return at the top instead of running the action
    // twice.
    m_ActionTypeReq = m_ActionTargetPos = m_CpuActionTypeReq = -1;
}

// Types without a case of their own fall back to the normal attack skill. The level is at least 1,
// even if the unit data holds 0.
void BtlCalcUnitMain::GetActionTypeToSkillId(int32_t type, int32_t& skillId, int32_t& skillLevel) const {
    skillLevel = 1;
    switch (type) {
        case eActionType::ATTRIBUTE:
        case eActionType::COUNTER_ENEMY:
        case eActionType::COUNTER_ALLY:
            skillId = m_CalcMain->GetBtlOtherDataList(BtlOtherData::ATK_ATTRIBUTE_SKILL_ID);
            break;
        case eActionType::COUNTER_ENEMY_BY_DEF:
        case eActionType::COUNTER_ALLY_BY_DEF:
            skillId = m_CalcMain->GetBtlOtherDataList(BtlOtherData::DEF_ATTRIBUTE1_SKILL_ID);
            break;
        case eActionType::SKILL_ATTACK:
            skillId = m_UnitData->GetParam(BtlCalcUnitData::SKILL_ATTACK_ID, true);
            skillLevel = m_UnitData->GetParam(BtlCalcUnitData::SKILL_ATTACK_LEVEL, true);
            break;
        case eActionType::HEAT_ACTION:
            // Reads the choice stored by SetActionReq, so the version requested is the one looked
            // up here.
            skillId = m_UnitData->GetHeatActionSkillId(m_PowerUpHeatFg);
            skillLevel = m_UnitData->GetHeatActionSkillLevel(m_PowerUpHeatFg);
            break;
        case eActionType::BTL_ITEM_SKILL:
            m_TeamMain->GetBtlItemSkillId(skillId, skillLevel, BtlCalcTeamMain::eBtlItemType::FIELD);
            break;
        case eActionType::BTL_STOCK_ITEM_SKILL:
            m_TeamMain->GetBtlItemSkillId(skillId, skillLevel, BtlCalcTeamMain::eBtlItemType::STOCK);
            break;
        default:
            skillId = m_CalcMain->GetBtlOtherDataList(BtlOtherData::ATK_NORMAL_SKILL_ID);
            break;
    }
    skillLevel = std::max(skillLevel, 1);
}

// Looks through the two heat actions and then the skill attack; 0 means that the skill is in none
// of these slots.
int32_t BtlCalcUnitMain::GetSkillLevel(int32_t skillId) const {
    if (skillId <= 0 || !m_UnitData) return 0;
    for (auto [id, level] : {std::pair{BtlCalcUnitData::HEAT_ACTION_A_ID, BtlCalcUnitData::HEAT_ACTION_A_LEVEL},
                             std::pair{BtlCalcUnitData::HEAT_ACTION_B_ID, BtlCalcUnitData::HEAT_ACTION_B_LEVEL},
                             std::pair{BtlCalcUnitData::SKILL_ATTACK_ID, BtlCalcUnitData::SKILL_ATTACK_LEVEL}})
        if (m_UnitData->GetParam(id, true) == skillId) return m_UnitData->GetParam(level, true);
    return 0;
}

// Returns the signed change of the gauge, negative for a cost. Although it reads like a query, it
// clears the cost buff of a heat action; GetHeatActionGaugeUse gives the cost without that side
// effect.
float BtlCalcUnitMain::GetActionHeatGaugeAdd(int32_t skillId, int32_t actionType) {
    const auto* skill = m_CalcMain->m_Rules.m_Skill.Get(skillId);
    bool heatAction = skill->GetParam(BtlSkillRecord::USE_TYPE) == eSkillUseType::BTL_HEAT_ACTION;
    int32_t gauge = skill->GetParam(BtlSkillRecord::HEAT_GAUGE), per = 0;
    for (int32_t row = 0; row <= m_BuffListLastNo; row++) {
        const auto& entry = m_BuffEffectList[row];
        int32_t effect = entry[eBuffListItem::EFFECT], fix = entry[eBuffListItem::VALUE_FIX],
                level = entry[eBuffListItem::VALUE_LEVEL];
        if (effect == USE_HEAT_GAUGE_BUFF && heatAction) {
            // Levels are added to the negative cost, so -500 with 100 becomes -400. The clamp
            // after each row stops a heat action from earning points this way.
            AddCount(gauge, level);
            gauge = std::clamp(gauge, -1000, 0);
        }
        bool plain = actionType == eActionType::NORMAL || actionType == eActionType::ATTRIBUTE;
        if (effect == BUFF_HEAT_GAUGE_ADD_PER &&
            ((fix == eBuffHeatGaugeFixItem::NORMAL_ATTACK && plain) ||
             (fix == eBuffHeatGaugeFixItem::SKILL_ATTACK && actionType == eActionType::SKILL_ATTACK)))
            AddCount(per, level);
    }
    float result = static_cast<float>(gauge);
    // The percentages are summed first and applied once: 20 turns 100 points into 120.1, as the
    // factor starts from 1.001. Without a bonus the value stays exact.
    if (per != 0) result *= static_cast<float>(per) / 100 + 1.001f;
    if (heatAction) SetBuffItemClear(USE_HEAT_GAUGE_BUFF);
    return m_NextActionHeatGaugePer != 0 ? result * (1 + m_NextActionHeatGaugePer) : result;
}

int32_t BtlCalcUnitMain::GetHeatActionGaugeUse(bool powerUp) const {
    const auto* skill =
        m_UnitData ? m_CalcMain->m_Rules.m_Skill.GetOrNull(m_UnitData->GetHeatActionSkillId(powerUp)) : nullptr;
    // Real results lie between -1000 and 0, so 9999 can't be mistaken for a cost.
    if (!skill) return 9999;
    int32_t gauge = skill->GetParam(BtlSkillRecord::HEAT_GAUGE);
    AddCount(gauge, GetBuffLevel(USE_HEAT_GAUGE_BUFF));
    return std::clamp(gauge, -1000, 0);
}

void BtlCalcUnitMain::SetHeatActionChargeStart() {
    const auto* skill = m_CalcMain->m_Rules.m_Skill.GetOrNull(m_UnitData->GetHeatActionSkillId(m_PowerUpHeatFg));
    m_SecHeatActionChargeMax = skill ? static_cast<float>(skill->GetParam(BtlSkillRecord::CHARGE_TIME)) * 0.001f : 0;
    if (m_SecHeatActionChargeMax > 0) SetBreakGaugeNow(m_BreakGaugeMax);
    m_UnitData->SetEnemyHeatActionTypeKeep();
    m_SecHeatActionChargeStart = m_SecHeatActionChargeMax;
    // 0 would read as "no charge running" in ContHeatActionChargeUpdate. A skill without charge
    // time therefore gets 0.01 seconds, which still goes through the normal end of the charge and
    // queues the action there.
    m_SecHeatActionChargeNow = m_SecHeatActionChargeMax > 0 ? m_SecHeatActionChargeMax : 0.01f;
    m_HeatActionFg = true;
}

// Returns true only in the step that ends the charge and queues the action. Cut-ins pause the
// charge without losing progress, while BUFF_SEALED can cancel it.
bool BtlCalcUnitMain::ContHeatActionChargeUpdate() {
    if (!m_UnitAliveFg) {
        m_HeatActionChargePer = 0;
        return false;
    }
    if (m_SecHeatActionChargeNow <= 0 || m_BattleMain->m_QteCutinFg || m_BattleMain->m_BtlItemCutinFg ||
        m_BattleMain->m_SkillAttackCutinFg)
        return false;
    if (m_HeatActionChargeFg && ChkBuffEffect(BUFF_SEALED)) {
        // What the gauge holds for it would be missing for the next one.
        if (m_TeamMain->m_HeatGaugeUsePosNo == m_SetPosNo) m_TeamMain->SetHeatActionGaugeUseReqClear();
        SetHeatActionCancel();
        return false;
    }
    const auto& table = m_UnitData->m_EnemyHeatParam;
    bool goesOn =
        table && (*table)[m_UnitData->m_EnemyHeatActionType][BtlCalcUnitData::eEnemyHeatActionParam::CHANGE_TYPE] ==
                     eEnemyHeatActionChangeType::ABNORMAL_IMMEDIATELY;
    // Being unable to move halts the countdown where it stands, unless the unit's current enemy
    // heat parameters say that the charge goes on.
    if (!goesOn && ChkBuffEffectAny({PARALYSIS, BUFF_PARALYSIS, FAINT, BUFF_SLEEP})) return false;
    m_SecHeatActionChargeNow -= m_BattleMain->m_BattleSpeedSec;
    if (m_SecHeatActionChargeNow > 0) {
        // With 4 seconds in total and 1 left, the progress is 0.75.
        m_HeatActionChargePer =
            m_SecHeatActionChargeMax > 0 ? 1 - m_SecHeatActionChargeNow / m_SecHeatActionChargeMax : 0;
        return false;
    }
    // The entry goes straight to the action list, since SetActionReq would send a heat action back
    // to the team. The stored target must be read before it is reset below.
    m_BattleMain->SetActionListReq(m_TeamNo, m_SetPosNo, eActionType::HEAT_ACTION, m_HeatActionTargetPosReq);
    SetBreakStatClear(false);
    SetHeatActionCancel();
    m_HeatActionTargetPosReq = -1;
    return true;
}

// Resets the charge of this unit alone; gauge points held by the team and the stored target stay.
void BtlCalcUnitMain::SetHeatActionCancel() {
    m_SecHeatActionChargeNow = 0;
    m_HeatActionChargePer = 0;
    m_HeatActionFg = false;
}

void BtlCalcUnitMain::SetForceInvokeHeatActionPriority(int32_t priority, bool powerUp) {
    // The first priority wins until the heat action has run.
    if (m_ForceInvokeHeatActionPriority != -1) return;
    m_ForceInvokeHeatActionPriority = priority;
    m_ForceInvokeHeatActionPowerUp = powerUp;
}

// Undoes what SetActionReq marked, so that the unit can ask again. A normal attack sets no such
// flag and needs nothing here. The action gauge is untouched, because only ContActionReqMain
// clears it.
void BtlCalcUnitMain::SetActionDropped(int32_t type) {
    switch (type) {
        case eActionType::ATTRIBUTE:
            m_AttributeAttackFg = false;
            break;
        case eActionType::SKILL_ATTACK:
            m_SkillAttackFg = m_SkillAttackCutinReq = false;
            break;
        case eActionType::HEAT_ACTION:
            // Another unit's heat action may hold the side's gauge by now.
            if (m_TeamMain->m_HeatGaugeUsePosNo == m_SetPosNo)
                m_TeamMain->SetHeatActionCancel(m_SetPosNo);
            else
                SetHeatActionCancel();
            break;
        case eActionType::BTL_ITEM_SKILL:
        case eActionType::BTL_STOCK_ITEM_SKILL:
            m_TeamMain->m_BtlItemSkillFg = false;
            break;
        default:
            break;
    }
    m_CpuActionTypeReq = -1;
}

// Healing, the other effects of an action, and the application of its records to the units.
#include "battle/core/BtlCalcBattleMain.h"
#include "battle/core/BtlCalcTypeJudgeData.h"

using enum BtlCalcDefine::eSkillEffItem_::Type;
using Item = BtlCalcUnitSkill::eSkillValueItem;
using Stat = BtlCalcDefine::eDamageStat;
using Option = BtlCalcUnitSkill::DamageOptionFlag;
using Buff = BtlCalcDefine::eBuffListItem;

namespace {
constexpr int32_t WHOLE_BATTLE = 10000000;  // milliseconds

float F(int32_t value) { return static_cast<float>(value); }

// An entry that starts at once and counts from then on.
void AddBuff(BtlCalcUnitMain& unit, int32_t skillSys, int32_t effect, int32_t milli, int32_t fix, int32_t level,
             int32_t teamNo, int32_t unitPos, int32_t abilityId) {
    unit.SetBuffEffectList({.skillSys = skillSys,
                            .effect = effect,
                            .restMilli = milli,
                            .valueFix = fix,
                            .valueLevel = level,
                            .triggerType = eTriggerType::NONE,
                            .teamNo = teamNo,
                            .unitPos = unitPos,
                            .abilityId = abilityId});
}
}  // namespace

void BtlCalcUnitSkill::SetHpRecoverCalc() {
    for (RecordPlace place; NextSkillEf(place);) {
        if (place.effect != REVIVAL && place.effect != HP_RECOVER_PER) continue;
        auto& record = GetSkillEfDataSet(place.team, place.pos, place.effect, place.same);
        record[Item::VALUE] = MulDiv(record[Item::LEVEL], GetUnit(place.team, place.pos).GetMaxHP(), 100);
        if (place.effect != HP_RECOVER_PER || record[Item::VALUE] <= 0) continue;
        for (int32_t i = GetSkillEfSet(place.team, place.pos, place.effect, place.same); i > 0; i--)
            m_UnitMain->m_BattleMain->m_CollectDataCont.RecordUnitRecovery(m_UnitMain->m_TeamNo, m_UnitMain->m_SetPosNo,
                                                                           record[Item::VALUE]);
    }
}

int32_t BtlCalcUnitSkill::GetHealAmount() const {
    int32_t total = 0;
    for (RecordPlace place; NextSkillEf(place);) {
        const auto& target = GetUnit(place.team, place.pos);
        if (place.effect != HP_RECOVER_PER || target.ChkBuffEffectAny({BUFF_NO_RECOVERY, BUFF_NONE_RECOVERY})) continue;
        const auto& record =
            const_cast<BtlCalcUnitSkill*>(this)->GetSkillEfDataSet(place.team, place.pos, place.effect, place.same);
        AddCount(total, MulDiv(MulDiv(record[Item::LEVEL], target.GetMaxHP(), 100),
                               GetSkillEfSet(place.team, place.pos, place.effect, place.same), 1));
    }
    return total;
}

void BtlCalcUnitSkill::SetBuffEffectCalc() {
    for (RecordPlace place; NextSkillEf(place);) {
        if (place.effect <= ATTACK_COMBO_VALUE_PLUS) continue;
        auto& record = GetSkillEfDataSet(place.team, place.pos, place.effect, place.same);
        record[Item::VALUE] =
            record[Item::ADD_BUF] < 0 ? record[Item::FIX] : MulDiv(record[Item::ADD_BUF], record[Item::FIX], 1);
    }
}

void BtlCalcUnitSkill::SetOtherEffectCalc(int32_t actionType) {
    auto& battle = *m_UnitMain->m_BattleMain;
    for (RecordPlace place; NextSkillEf(place);) {
        if (place.effect != ATK_DEATH) continue;
        auto& record = GetSkillEfDataSet(place.team, place.pos, place.effect, place.same);
        const auto& target = GetUnit(place.team, place.pos);
        record[Item::DAMAGE_STAT] = Stat::MISS;
        if (target.m_BossFg || target.m_HpPer > F(record[Item::FIX]) * 0.01f) continue;
        if (battle.GetRandRangePeplayPercentage() > record[Item::LEVEL]) continue;
        record[Item::DAMAGE_STAT] = Stat::DEATH;
        record[Item::VALUE] = 99999999;
    }

    bool fromAbility = actionType == eActionType::SKILL_ATTACK_FROM_ABI_WITH_MOTION ||
                       actionType == eActionType::SKILL_ATTACK_FROM_ABI_WITHOUT_MOTION;
    for (int32_t team = 0; team < TEAM_NUM; team++)
        for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
            auto& info = m_HpDamageInfo[team][pos];
            if (!info.m_HpDamageFg) continue;
            auto& unit = GetUnit(team, pos);
            if (!fromAbility) {
                AddCount(unit.DamageCount, 1);
                if (unit.ChkBuffEffect(TEAM_DAMAGE_PROTECT) && !info.m_SelpHarmDamageFg)
                    AddCount(unit.TeamProtectDamageCount, 1);
            }
            SetDamagedUnitEffects(unit);
            SetBossAbilityOnAllyDamage(unit);
            info = {};
        }
}

// Entries of the damaged unit that act when it is hit.
void BtlCalcUnitSkill::SetDamagedUnitEffects(BtlCalcUnitMain& unit) {
    using Ability = BtlAbilityRecord;
    auto& battle = *m_UnitMain->m_BattleMain;
    for (int32_t row = 0; row <= unit.m_BuffListLastNo; row++) {
        const auto entry = unit.m_BuffEffectList[row];
        int32_t effect = entry[Buff::EFFECT], trigger = entry[Buff::TRIGGER_TYPE],
                abilityId = entry[Buff::BY_ABIRITY_ID];
        bool second = effect == ATK_PER_EFFECT_2 && trigger == eTriggerType::MY_DAMAGE_PER_PROBABILITY;
        if (effect < 0 || (!second && trigger != eTriggerType::DAMAGE_PER)) continue;
        if (battle.GetRandRangePeplayPercentage() > entry[Buff::TRIGGER_VALUE]) continue;

        int32_t fix = entry[Buff::VALUE_FIX], value = entry[Buff::VALUE_LEVEL];
        if (!second && (effect == HP_RECOVER_NUMBER || effect == HP_RECOVER_PER)) {
            unit.SetHpRecoverList(effect == HP_RECOVER_PER ? MulDiv(value, unit.GetMaxHP(), 100) : value, 0, fix);
            continue;
        }
        const auto* ability = m_CalcMain->m_Rules.m_Ability.GetOrNull(abilityId);
        if (!ability) continue;
        int32_t level = unit.GetAbilityLevel(abilityId);
        if (second) {
            AddBuff(unit, eSkillSys::ACTIVE, BtlCalcSkillData::GetEffItem(ability->GetParam(Ability::EFF_B_TYPE)),
                    value, ability->GetParam(Ability::EFF_B_VALUE_FIX),
                    ability->GetParamAddLevel(Ability::EFF_B_VALUE_LV1, level), m_UnitMain->m_TeamNo,
                    m_UnitMain->m_SetPosNo, -1);
            continue;
        }
        int32_t milli = WHOLE_BATTLE;
        for (auto [type, time] : {std::pair{Ability::EFF_A_TYPE, Ability::EFF_A_EFFECT_TIME},
                                  std::pair{Ability::EFF_B_TYPE, Ability::EFF_B_EFFECT_TIME}}) {
            if (BtlCalcSkillData::GetEffItem(ability->GetParam(type)) != effect) continue;
            if (ability->GetParamAddLevel(time, level) >= 1) milli = ability->GetParam(time), abilityId = -1;
            break;
        }
        AddBuff(unit, eSkillSys::ABILITY, effect, milli, fix, value, unit.m_TeamNo, unit.m_SetPosNo, abilityId);
    }
}

void BtlCalcUnitSkill::SetBossAbilityOnAllyDamage(const BtlCalcUnitMain& damaged) {
    auto& battle = *m_UnitMain->m_BattleMain;
    auto& units = damaged.m_TeamMain->m_UnitMain;
    for (auto& boss : units) {
        if (boss->IsDeadOrNonParticipation()) continue;
        for (auto& ability : boss->m_UnitBossAbility) {
            int32_t trigger = ability.TriggerTYPE(), value = ability.TriggerValue();
            if (!BtlCalcTriggerData::IsTriggerOnAllyDamage(trigger) || !damaged.m_UnitData ||
                !BtlCalcTriggerData::GetTriggerTypeJudgeData(trigger).IsApplicableAttributeOrAttackTypeOrGender(
                    value / 1000 % 10, *damaged.m_UnitData))
                continue;
            if (battle.GetRandRangePeplayPercentage() > value % 1000) continue;
            if (ability.GetAbilityData()[BtlCalcUnitAbility::eAbilityDataItem::TARGET_TYPE] != eSkillTarget::ALLY_TEAM)
                continue;
            for (int32_t i = 0; i < ABILITY_EFF_NUM; i++) {
                int32_t effect = ability.GetAbirityEffType(BtlCalcUnitAbility::eAbirityEffType[i]);
                int32_t level = ability.GetAbirityEffValueLevel(BtlCalcUnitAbility::eAbirityEffValueLevel[i]);
                int32_t milli = ability.GetAbilityData()[BtlCalcUnitAbility::eAbirityEffTime[i]];
                if (effect == NONE) continue;
                for (auto& unit : units) {
                    if (!unit->m_UnitAliveFg) continue;
                    if (effect == HP_RECOVER_PER) {
                        int32_t heal = MulDiv(level, unit->GetMaxHP(), 100);
                        unit->SetHpRecoverList(heal, 0, 0);
                        battle.m_CollectDataCont.RecordUnitRecovery(boss->m_TeamNo, boss->m_SetPosNo, heal);
                    } else {
                        AddBuff(*unit, eSkillSys::ABILITY, effect, milli < 1 ? WHOLE_BATTLE : milli, 0, level,
                                unit->m_TeamNo, unit->m_SetPosNo, milli < 1 ? ability.m_AbilityId : -1);
                    }
                }
            }
        }
    }
}

void BtlCalcUnitSkill::SetActionActivate() {
    InitTeamMain();
    int32_t hits = 0;
    for (RecordPlace place; NextSkillEf(place);) {
        auto& record = GetSkillEfDataSet(place.team, place.pos, place.effect, place.same);
        auto& target = GetUnit(place.team, place.pos);
        const auto* skill = m_CalcMain->m_Rules.m_Skill.GetOrNull(record[Item::SKILL_ID]);
        int32_t useType = skill ? skill->GetParam(BtlSkillRecord::USE_TYPE) : int32_t{eSkillUseType::OTHER};
        bool bySkill = useType == eSkillUseType::BTL_SKILL_ATTACK || useType == eSkillUseType::BTL_HEAT_ACTION;
        switch (place.effect) {
            case HP_DAMAGE_PER:
            case HP_DAMAGE_NUMBER:
            case HP_DAMAGE_BUFF_NUMBER:
            case ATK_DEATH:
            case HP_DAMAGE_PER_BY_DEFENCE:
            case FIXED_DAMAGE_PER_HP:
            case HEAL_TO_FIXED_DAMAGE:
            case TAKEN_DAMAGE:
                ApplyDamage(record, target, ++hits, bySkill);
                break;
            case HP_RECOVER_PER:
            case HP_RECOVER_NUMBER:
            case REVIVAL:
                target.SetHpRecoverList(record[Item::VALUE], record[Item::SKILL_ID], record[Item::FIX]);
                break;
            case HP_TIME_RECOVER_PER:
            case HP_TIME_RECOVER_NUMBER:
            case BUFF_HP_TIME_RECOVER_PER:
            case BUFF_HP_TIME_RECOVER_NUMBER:
                if (target.ChkBuffEffectAny({BUFF_NO_RECOVERY, BUFF_NONE_RECOVERY})) break;
                target.AddHealCount();
                if (bySkill) target.AddHealBySkillCount();
                break;
            default:
                break;
        }
        if (bySkill && IsRefused(record, place.effect, target)) continue;
        ApplyEffect(record, place.effect, target, bySkill);
    }
}

void BtlCalcUnitSkill::ApplyDamage(Record& record, BtlCalcUnitMain& target, int32_t hits, bool bySkill) {
    auto& battle = *m_UnitMain->m_BattleMain;
    int32_t stat = record[Item::DAMAGE_STAT], damage = record[Item::VALUE];
    if ((record[Item::PENETRATE] & Option::IMMORTALITY_PENETRATE) && target.GetMaxHP() > 0 &&
        F(record[Item::FIX]) * 0.01f < F(target.m_HpNow) / F(target.GetMaxHP()))
        record[Item::PENETRATE] &= ~Option::IMMORTALITY_PENETRATE;

    auto* receiver = &target;
    int32_t cover = battle.m_TeamProtectUnitPos[target.m_TeamNo];
    bool direct = record[Item::BY_TEAM_NO] != target.m_TeamNo &&
                  !(record[Item::OPTION_FLG] & (eOptionFlg::BY_COUNTER | eOptionFlg::BY_REFLECTION)) &&
                  stat != Stat::AVOID && stat != Stat::MISS && stat != Stat::INVALID && stat != Stat::COUNTER;
    if (cover >= 0 && (cover == target.m_SetPosNo || direct)) {
        receiver = target.m_TeamMain->m_UnitMain[cover].get();
        if (int32_t cut = GetTeamProtectCut(*receiver); cut > 0) damage = ToInt(F(damage) * (1 - F(cut) / 100));
    }
    receiver->SetDamageList({.damage = damage,
                             .stat = stat,
                             .skillId = record[Item::SKILL_ID],
                             .teamNo = record[Item::BY_TEAM_NO],
                             .unitPos = record[Item::BY_UNIT_POS],
                             .defCutPer = record[Item::ADD2],
                             .delay = F(hits) * 0.1f,
                             .critical = record[Item::CRITICAL],
                             .option = record[Item::PENETRATE]});

    int32_t amount = stat == Stat::AVOID || stat == Stat::MISS ? 0 : record[Item::VALUE];
    if (target.m_TeamNo == eTeamNo::ENEMY) {
        if (m_UnitMain->m_TeamNo == eTeamNo::PLAYER)
            battle.m_Setting->SetAggregateDamageAdd(m_UnitMain->m_SetPosNo, amount);
        battle.m_Setting->SetAggregateWaveDamageAdd(amount);
    }
    if (amount > 0 && bySkill && record[Item::SKILL_ID] > 1 && target.ChkBuffEffect(BUFF_SLEEP)) {
        int32_t level, fix;
        target.ChkBuffEffectSubValueFix(BUFF_SLEEP, level, fix);
    }
}

// The target may be proof against changes of its parameters and cool-downs.
bool BtlCalcUnitSkill::IsRefused(Record& record, int32_t effect, BtlCalcUnitMain& target) {
    auto& view = m_CalcMain->m_View;
    int32_t level;
    if (IsMinusEffect(effect, record[Item::LEVEL])) {
        if (target.GetBuffEffectValueAddFix(level, TEAM_DAMAGE_PROTECT, eBuffSkillType::ALL, 0)) return true;
        if (!target.ChkBuffEffectSubValueLvl(BUFF_MINUS_EFFECT_PROTECT, -99999, level)) return false;
        view.SetEffectMinusEffectProtectStartReq(target.m_TeamNo, target.m_SetPosNo);
        return true;
    }
    bool param = IsParamPlusEffect(effect, record[Item::LEVEL]),
         coolTime = IsCoolTimePlusEffect(effect, record[Item::LEVEL]);
    if (!param && !coolTime) return false;
    int32_t kind = param ? 1 : 2;
    if (target.GetBuffEffectValueAddFix(level, BUFF_INHIBITION, eBuffSkillType::ALL, kind)) {
        view.SetEffectInhibitionStartReq(target.m_TeamNo, target.m_SetPosNo, kind);
        return true;
    }
    if (target.ChkBuffEffect(BUFF_FEAR)) record[Item::LEVEL] /= 2;
    return false;
}

void BtlCalcUnitSkill::ApplyEffect(const Record& record, int32_t effect, BtlCalcUnitMain& target, bool bySkill) {
    using Clear = BtlCalcSkillData::eBuffClearTargetType;
    int32_t level = record[Item::LEVEL], fix = record[Item::FIX];
    auto addBuff = [&](int32_t kind) {
        target.SetBuffEffectList({.skillSys = eSkillSys::ACTIVE,
                                  .effect = kind,
                                  .restMilli = record[Item::REST_SEC],
                                  .valueFix = record[Item::VALUE],
                                  .valueLevel = level,
                                  .teamNo = m_UnitMain->m_TeamNo,
                                  .unitPos = m_UnitMain->m_SetPosNo,
                                  .skillId = m_ActiSkillId,
                                  .useSkillUniqId = m_UnitMain->m_BattleMain->UseSkillUniqId,
                                  .option = record[Item::OPTION_FLG]});
    };
    if (effect == PRM_ATTACK_DEFENSE) {
        addBuff(PRM_ATTACK);
        return addBuff(PRM_DEFENSE);
    }
    if (effect >= BUFF_START) addBuff(effect);
    switch (effect) {
        case BUFF_CLEAR:
            target.SetBuffClear(Clear::Plus);
            break;
        case DEBUFF_CLEAR:
            target.SetBuffClear(Clear::Minus);
            break;
        case BUFF_NO_ABNORMAL_STATE:
            target.SetBuffClear(Clear::Abnormal);
            break;
        case HEAT_GAUGE_ADD:
            m_CalcMain->SetEffectHeatGaugeDownReq(target.m_TeamNo, level);
            target.m_TeamMain->SetHeatActionGaugeAdd_NoCorrect(F(level));
            break;
        case SPECIFIED_BUFF_CLEAR:
            target.SetSpecifiedBuffClear(fix);
            break;
        case SKILL_COOL_TIME_VALUE_PER:
            if (bySkill || m_UnitMain->CorrectSkillCoolTimeValue(level)) target.SetSkillCoolTimeValuePer(level, true);
            break;
        case HEAT_ACTION_COOL_TIME_VALUE_PER:
            target.SetHeatActionCoolTimeValuePer(level, true);
            break;
        case SKILL_COOL_TIME_VALUE_SEC:
            target.SetSkillCoolTimeValueSec(level, true);
            break;
        case HEAT_ACTION_COOL_TIME_VALUE_SEC:
            target.SetHeatActionCoolTimeValueSec(level, true);
            break;
        case SPECIAL_EFFECT_CLEAR:
            target.ClearSpecialEffect(fix);
            break;
        case ATTACK_COMBO_VALUE_PLUS:
            target.m_TeamMain->SetNormalAttackNumAdd(record[Item::VALUE]);
            break;
        case USE_HEAT_GAUGE_BUFF:
            target.OnUseHeatGaugeBuff();
            break;
        case BUFF_FEAR:
            target.SetStatusPlusBuffClear();
            break;
        default:
            break;
    }
}

// What a unit's entries do after an attack, and the conditions of effect rows.
#include "battle/core/BtlCalcBattleMain.h"
#include "battle/core/BtlCalcTypeJudgeData.h"

using enum BtlCalcDefine::eSkillEffItem_::Type;
using Item = BtlCalcDefine::eBuffListItem;
using Trigger = eTriggerType;
using Ability = BtlAbilityRecord;
using Skill = BtlSkillRecord;

namespace {
constexpr int32_t WHOLE_BATTLE = 10000000;  // milliseconds

// Effect B of the skill or ability that gave an entry.
struct Given {
    bool found = false, byAbility = false;
    int32_t effect = NONE, fix = 0, level = 0;
};

Given GetGivenEffect(const BtlCalcUnitMain& unit, const BtlBuffEffect& entry) {
    int32_t team = entry[Item::BY_TEAM_NO], pos = entry[Item::BY_UNIT_POS], abilityId = entry[Item::BY_ABIRITY_ID];
    if (team < 0 || team >= BtlCalcDefine::TEAM_NUM || pos < 0 || pos >= BtlCalcDefine::UNIT_NUM) return {};
    const auto& giver = unit.m_BattleMain->Unit(team, pos);
    const auto& rules = unit.m_CalcMain->m_Rules;
    if (abilityId < 1) {
        int32_t level = giver.GetSkillLevel(entry[Item::BY_SKILL_ID]);
        const auto* skill = rules.m_Skill.GetOrNull(entry[Item::BY_SKILL_ID]);
        if (level == 0 || !skill) return {};
        return {true, false, BtlCalcSkillData::GetEffItem(skill->GetEff(1, Skill::TYPE)),
                skill->GetEff(1, Skill::VALUE_FIX), skill->GetEffLevel(1, level)};
    }
    int32_t level = giver.GetAbilityLevel(abilityId);
    const auto* ability = rules.m_Ability.GetOrNull(abilityId);
    if (level == 0 || !ability) return {};
    return {true, true, BtlCalcSkillData::GetEffItem(ability->GetParam(Ability::EFF_B_TYPE)),
            ability->GetParam(Ability::EFF_B_VALUE_FIX), ability->GetParamAddLevel(Ability::EFF_B_VALUE_LV1, level)};
}

// What buffs of the attacker and the hit unit add to the chance of an effect.
int32_t GetChanceAdd(const BtlCalcUnitMain& attacker, const BtlCalcUnitMain& target, int32_t effect) {
    int32_t add = 0;
    if (int32_t state = BtlCalcDefine::ToAbnormalStateIndex(effect))
        BtlCalcDefine::AddCount(add, attacker.GetInflictBuffPer(state));
    BtlCalcDefine::AddCount(add, target.GetStateAbnormalityPer(effect));
    BtlCalcDefine::AddCount(add, attacker.GetAddAttackBuffCorrectionRate(effect));
    BtlCalcDefine::AddCount(add, target.GetSpecialEffectPer(effect));
    if (int32_t state = BtlCalcDefine::GetSpecialEffState(effect))
        BtlCalcDefine::AddCount(add, attacker.GetInflictSpacialBuffPer(state));
    return add;
}
}  // namespace

void BtlCalcUnitMain::ChkBuffAttackAfter(int32_t skillId, int32_t relTeam, int32_t unitPos) {
    auto& target = m_BattleMain->Unit(relTeam ^ m_TeamNo, unitPos);
    const auto* skill = m_CalcMain->m_Rules.m_Skill.GetOrNull(skillId);
    int32_t useType = skill ? skill->GetParam(Skill::USE_TYPE) : int32_t{eSkillUseType::OTHER};
    bool plain = useType == eSkillUseType::BTL_ATK_NORMAL || useType == eSkillUseType::BTL_ATK_ATTRIBUTE;
    targetUnitPos = unitPos;
    AddCount(AttackCount, 1);
    if (plain) AddCount(NormalAttackCount, 1);

    auto give = [&](BtlCalcUnitMain& unit, int32_t skillSys, int32_t effect, int32_t milli, int32_t fix, int32_t level,
                    int32_t abilityId) {
        unit.SetBuffEffectList({.skillSys = skillSys,
                                .effect = effect,
                                .restMilli = milli,
                                .valueFix = fix,
                                .valueLevel = level,
                                .triggerType = Trigger::NONE,
                                .teamNo = m_TeamNo,
                                .unitPos = m_SetPosNo,
                                .abilityId = abilityId});
    };
    for (int32_t row = 0; row <= m_BuffListLastNo; row++) {
        const auto entry = m_BuffEffectList[row];
        int32_t effect = entry[Item::EFFECT], trigger = entry[Item::TRIGGER_TYPE];
        if (effect == NONE) continue;
        bool second = effect == ATK_PER_EFFECT_2 && trigger == Trigger::MY_ATTACK_PER_PROBABILITY;
        if (second || effect == BUFF_ATK_ADD_BUFF) {
            if (!second && !plain) continue;
            int32_t draw = m_BattleMain->GetRandRangePeplayPercentage();
            int32_t chance = entry[second ? Item::TRIGGER_VALUE : Item::VALUE_LEVEL];
            auto given = GetGivenEffect(*this, entry);
            if (!given.found) continue;
            AddCount(chance, GetChanceAdd(*this, target, given.effect));
            if (draw >= chance) continue;
            int32_t skillSys = given.byAbility ? eSkillSys::ABILITY : eSkillSys::ACTIVE;
            if (second) {
                give(*this, skillSys, given.effect, entry[Item::VALUE_LEVEL], given.fix, given.level, -1);
                continue;
            }
            switch (given.byAbility ? given.effect : int32_t{NONE}) {
                case SKILL_COOL_TIME_VALUE_PER:
                    if (given.level != 0 && CorrectSkillCoolTimeValue(given.level))
                        target.SetSkillCoolTimeValuePer(given.level, true);
                    break;
                case HEAT_ACTION_COOL_TIME_VALUE_PER:
                    target.SetHeatActionCoolTimeValuePer(given.level, true);
                    break;
                case SKILL_COOL_TIME_VALUE_SEC:
                    target.SetSkillCoolTimeValueSec(given.level, true);
                    break;
                case HEAT_ACTION_COOL_TIME_VALUE_SEC:
                    target.SetHeatActionCoolTimeValueSec(given.level, true);
                    break;
                default:
                    give(target, skillSys, given.effect, entry[Item::VALUE_FIX], given.fix, given.level, -1);
                    break;
            }
            continue;
        }
        if (trigger != Trigger::ATTACK_PER) continue;
        if (m_BattleMain->GetRandRangePeplayPercentage() > entry[Item::TRIGGER_VALUE]) continue;
        int32_t fix = entry[Item::VALUE_FIX], value = entry[Item::VALUE_LEVEL], abilityId = entry[Item::BY_ABIRITY_ID];
        if (effect == HP_RECOVER_NUMBER || effect == HP_RECOVER_PER) {
            SetHpRecoverList(effect == HP_RECOVER_PER ? MulDiv(value, GetMaxHP(), 100) : value, 0, fix);
            continue;
        }
        int32_t milli = WHOLE_BATTLE;
        if (const auto* ability = m_CalcMain->m_Rules.m_Ability.GetOrNull(abilityId)) {
            bool first = BtlCalcSkillData::GetEffItem(ability->GetParam(Ability::EFF_A_TYPE)) == effect;
            int32_t time = first ? Ability::EFF_A_EFFECT_TIME : Ability::EFF_B_EFFECT_TIME;
            if (ability->GetParamAddLevel(time, GetAbilityLevel(abilityId)) >= 1)
                milli = ability->GetParam(time), abilityId = -1;
        }
        give(*this, eSkillSys::ABILITY, effect, milli, fix, value, abilityId);
    }
}

void BtlCalcUnitMain::CheckBossAbilityOnAllyAttack(int32_t teamNo) {
    using Data = BtlCalcUnitAbility::eAbilityDataItem;
    if (!m_UnitData) return;
    auto& units = m_TeamMain->m_UnitMain;
    for (auto& boss : units) {
        if (!boss->IsAliveStat()) continue;
        for (int32_t index = 0; index < static_cast<int32_t>(boss->m_UnitBossAbility.size()); index++) {
            auto& ability = boss->m_UnitBossAbility[index];
            int32_t trigger = ability.TriggerTYPE();
            if (!BtlCalcTriggerData::IsTriggerOnAllyAttack(trigger) ||
                !BtlCalcTriggerData::GetTriggerTypeJudgeData(trigger).IsApplicableAttributeOrAttackTypeOrGender(
                    ability.TriggerValue(), *m_UnitData))
                continue;
            for (int32_t i = 0; i < ABILITY_EFF_NUM; i++) {
                int32_t effect = ability.GetAbirityEffType(BtlCalcUnitAbility::eAbirityEffType[i]);
                int32_t milli = ability.GetAbilityData()[BtlCalcUnitAbility::eAbirityEffTime[i]];
                if (effect == NONE) continue;
                auto apply = [&](BtlCalcUnitMain& unit) {
                    if (effect == HP_RECOVER_PER)
                        return RecoveryOnAllyAttack(unit.m_SetPosNo, teamNo, boss->m_SetPosNo, index, i);
                    unit.SetBuffEffectList(
                        {.skillSys = eSkillSys::ABILITY,
                         .effect = effect,
                         .restMilli = milli < 1 ? WHOLE_BATTLE : milli,
                         .valueFix = 0,
                         .valueLevel = ability.GetAbirityEffValueLevel(BtlCalcUnitAbility::eAbirityEffValueLevel[i]),
                         .triggerType = Trigger::NONE,
                         .teamNo = m_TeamNo,
                         .unitPos = unit.m_SetPosNo,
                         .abilityId = milli < 1 ? ability.m_AbilityId : -1});
                };
                int32_t target = ability.GetAbilityData()[Data::TARGET_TYPE];
                if (target == eSkillTarget::MY_SELF) apply(*boss);
                if (target == eSkillTarget::ALLY_TEAM)
                    for (auto& unit : units)
                        if (unit->IsAliveStat()) apply(*unit);
            }
        }
    }
}

void BtlCalcUnitMain::RecoveryOnAllyAttack(int32_t healPos, int32_t teamNo, int32_t bossPos, int32_t abilityIndex,
                                           int32_t effectIndex) {
    auto& unit = *m_TeamMain->m_UnitMain[healPos];
    const auto& ability = m_TeamMain->m_UnitMain[bossPos]->m_UnitBossAbility[abilityIndex];
    int32_t level = ability.GetAbirityEffValueLevel(BtlCalcUnitAbility::eAbirityEffValueLevel[effectIndex]);
    int32_t amount = MulDiv(level, unit.GetMaxHP(), 100);
    unit.SetHpRecoverList(amount, 0, 0);
    m_BattleMain->m_CollectDataCont.RecordUnitRecovery(teamNo, bossPos, amount);
}

bool BtlCalcUnitMain::ChkSkillEffectTrigger(bool& valueFg, int32_t& value, int32_t triggerType, int32_t triggerValue,
                                            int32_t level) {
    const auto& battle = *m_BattleMain;
    int32_t v = triggerValue;
    valueFg = false;
    value = 0;
    // The effect grows with the number counted.
    auto scaled = [&](int32_t count) {
        if (count < 1) return false;
        valueFg = true;
        value = MulDiv(count, level, 1);
        return true;
    };
    auto countData = [&](bool my, auto&& test) {
        int32_t num = 0;
        for (const auto* unit : battle.GetUnits(m_TeamNo, my)) num += test(*unit->m_UnitData);
        return num;
    };
    auto countCodes = [&](bool my, int32_t codes) {
        return countData(my, [=](const BtlCalcUnitData& data) { return data.HasTraitOfCodes(codes); });
    };
    switch (triggerType) {
        case Trigger::NONE:
            return true;
        case Trigger::HP_PER: {
            int32_t percent = ToInt(m_HpPer * 100);
            return v >= 1 ? percent <= v : percent >= -v;
        }
        case Trigger::MY_DEAD_NUM:
        case Trigger::ENEMY_DEAD_NUM:
            return scaled(battle.GetUnitDeadNum(m_TeamNo, triggerType));
        case Trigger::MY_MALE_NUM:
        case Trigger::MY_FEMALE_NUM:
        case Trigger::ENEMY_MALE_NUM:
        case Trigger::ENEMY_FEMALE_NUM:
            return scaled(battle.GetUnitGenderNum(m_TeamNo, triggerType));
        case Trigger::TEAM_MAN_DEAD:
            return m_TeamMain->GetFallenNum() > 0;
        case Trigger::MY_CHARA_DEAD:
        case Trigger::MY_CHARA_ALIVE: {
            bool alive =
                std::any_of(m_TeamMain->m_UnitMain.begin(), m_TeamMain->m_UnitMain.end(), [&](const auto& unit) {
                    return unit->m_UnitData && unit->m_UnitAliveFg &&
                           unit->m_UnitData->GetMasterParam(BtlCharaRecord::PERSONAL_ID) == v;
                });
            return alive == (triggerType == Trigger::MY_CHARA_ALIVE);
        }
        case Trigger::HEAT_GAUGE_STOCK: {
            int32_t gauge = ToInt(m_TeamMain->m_HeatGaugeNumber);
            return v < 0 ? gauge <= -v : gauge >= v;
        }
        case Trigger::MY_CHARA_TYPE_NUM:
        case Trigger::ENEMY_CHARA_TYPE_NUM:
        case Trigger::ALL_CHARA_TYPE_NUM:
            return scaled(battle.GetCharaTypeNum(m_TeamNo, triggerType, v));
        case Trigger::MY_ABNORMAL_STATE:
        case Trigger::ENEMY_ABNORMAL_STATE:
        case Trigger::ALL_ABNORMAL_STATE:
            return scaled(battle.GetAbnormalStateNum(m_TeamNo, triggerType, v));
        case Trigger::MY_ATK_TYPE:
        case Trigger::ENEMY_ATK_TYPE:
        case Trigger::ALL_ATK_TYPE:
            return scaled(battle.GetAtkTypeNum(m_TeamNo, triggerType, v));
        case Trigger::ABNORMAL_STATE:
            return m_UnitAliveFg && ChkAbnormalStateCheck(v);
        case Trigger::MY_PARTY_NUM_UNDER:
            return BtlCalcTriggerData::IsQualitiedTriggerPartyNumUnder(v, *m_TeamMain);
        case Trigger::MY_PARTY_NUM_OVER:
            return BtlCalcTriggerData::IsQualitiedTriggerPartyNumOver(v, *m_TeamMain);
        case Trigger::ENEMY_PARTY_NUM_UNDER:
            return v >= m_TeamMain->OpTeam().m_AliveUnitNum;
        case Trigger::ENEMY_PARTY_NUM_OVER:
            return m_TeamMain->OpTeam().m_AliveUnitNum >= v;
        case Trigger::MY_GENDER:
            return m_UnitData && m_UnitData->GetParam(BtlCalcUnitData::GENDER, true) == v;
        case Trigger::MY_CHARA_TYPE_UNDER:
        case Trigger::MY_CHARA_TYPE_OVER:
        case Trigger::ENEMY_CHARA_TYPE_UNDER:
        case Trigger::ENEMY_CHARA_TYPE_OVER:
            return battle.CheckSkillTriggerCharaType(m_TeamNo, triggerType, v);
        case Trigger::MY_PARTY_NUM:
        case Trigger::ENEMY_PARTY_NUM:
        case Trigger::MY_PARTY_NUM_OTHER_THAN_MYSELF:
        case Trigger::MY_PARTY_ATTR_NUM_OTHER_THAN_MYSELF:
        case Trigger::MY_PARTY_ATK_TYPE_NUM_OTHER_THAN_MYSELF:
        case Trigger::MY_PARTY_GENDER_NUM_OTHER_THAN_MYSELF:
        case Trigger::MY_PARTY_TRAIT_NUM_OTHER_THAN_MYSELF:
            valueFg = true;
            return battle.CheckSkillTriggerPartyNum(value, m_TeamNo, triggerType, level, m_SetPosNo, v);
        case Trigger::MY_PARTY_ATTR_NUM_OVER:
            return BtlCalcTriggerData::IsQualitiedTriggerPartyAttrNumOver(v, *m_TeamMain);
        case Trigger::MY_PARTY_ATTR_NUM_UNDER:
            return BtlCalcTriggerData::IsQualitiedTriggerPartyAttrNumUnder(v, *m_TeamMain);
        case Trigger::MY_PARTY_ATK_TYPE_NUM_OVER:
            return BtlCalcTriggerData::IsQualitiedTriggerPartyAtkTypeNumOver(v, *m_TeamMain);
        case Trigger::MY_PARTY_ATK_TYPE_NUM_UNDER:
            return BtlCalcTriggerData::IsQualitiedTriggerPartyAtkTypeNumUnder(v, *m_TeamMain);
        case Trigger::MY_PARTY_GENDER_NUM_OVER:
            return BtlCalcTriggerData::IsQualitiedTriggerPartyGenderNumOver(v, *m_TeamMain);
        case Trigger::MY_PARTY_GENDER_NUM_UNDER:
            return BtlCalcTriggerData::IsQualitiedTriggerPartyGenderNumUnder(v, *m_TeamMain);
        case Trigger::MY_CHARA_TRAIT_NUM:
        case Trigger::ENEMY_CHARA_TRAIT_NUM:
            return scaled(battle.GetCharaTraitNum(m_TeamNo, triggerType, v));
        case Trigger::MY_CHARA_TRAIT_UNDER:
        case Trigger::MY_CHARA_TRAIT_OVER:
        case Trigger::ENEMY_CHARA_TRAIT_UNDER:
        case Trigger::ENEMY_CHARA_TRAIT_OVER:
            return battle.CheckSkillTriggerCharaTrait(m_TeamNo, triggerType, v);
        case Trigger::MYSELF_TYPE:
            return m_UnitData && m_UnitData->GetParam(BtlCalcUnitData::TYPE, true) != 0 && m_UnitData->CheckType(v);
        case Trigger::MYSELF_ATK_TYPE:
            return m_UnitData && m_UnitData->CheckAttackType(v);
        case Trigger::MY_NOW_EFFECT_NUM:
        case Trigger::ENEMY_NOW_EFFECT_NUM:
        case Trigger::ALL_NOW_EFFECT_NUM:
            return scaled(battle.GetEffectUnitNum(m_TeamNo, triggerType, v));
        case Trigger::MY_CHARA_MULTI_TRAIT_NUM:
        case Trigger::ENEMY_CHARA_MULTI_TRAIT_NUM:
            return scaled(countData(triggerType == Trigger::MY_CHARA_MULTI_TRAIT_NUM,
                                    [=](const BtlCalcUnitData& data) { return data.HasTraitInMask(v); }));
        case Trigger::MYSELF_SUP_CHARA_TRAIT_NUM:
        case Trigger::MYSELF_SUP_CHARA_ATK_TYPE_NUM:
        case Trigger::MYSELF_SUP_CHARA_TYPE_NUM:
        case Trigger::MYSELF_SUP_CHARA_GENDER_NUM:
        case Trigger::MYSELF_SUP_CHARA_RARITY_NUM:
            return scaled(GetSupportCharaConditionCount(triggerType, v));
        case Trigger::MY_PARTY_ATTACK_TYPE_UNDER:
        case Trigger::ENEMY_PARTY_ATTACK_TYPE_UNDER:
            return v % 10 >= battle.GetAtkTypeNum(m_TeamNo, triggerType, v / 10 - 1);
        case Trigger::MY_PARTY_ATTACK_TYPE_OVER:
        case Trigger::ENEMY_PARTY_ATTACK_TYPE_OVER:
            return battle.GetAtkTypeNum(m_TeamNo, triggerType, v / 10 - 1) >= v % 10;
        case Trigger::MY_SPECIAL_EFF_STATE:
        case Trigger::ENEMY_SPECIAL_EFF_STATE:
        case Trigger::ALL_SPECIAL_EFF_STATE:
            return scaled(battle.GetSpecialEffStateNum(m_TeamNo, triggerType, v));
        case Trigger::MY_PARTY_SPECIAL_STATE_OVER:
        case Trigger::ENEMY_PARTY_SPECIAL_STATE_OVER:
        case Trigger::ALL_SPECIAL_STATE_OVER:
            return battle.GetSpecialEffStateNum(m_TeamNo, triggerType, v / 10) >= v % 10;
        case Trigger::MY_PARTY_ABNORMAL_STATE_OVER:
        case Trigger::ENEMY_PARTY_ABNORMAL_STATE_OVER:
        case Trigger::ALL_ABNORMAL_STATE_OVER:
            return battle.GetAbnormalStateNum(m_TeamNo, triggerType, v / 10) >= v % 10;
        case Trigger::MY_PARTY_GENDER_OVER:
        case Trigger::ENEMY_PARTY_GENDER_OVER:
        case Trigger::ALL_GENDER_OVER: {
            int32_t count = 0;
            if (v >= 10 && v <= 29) {
                bool male = v <= 19;
                if (triggerType != Trigger::ENEMY_PARTY_GENDER_OVER)
                    count += battle.GetUnitGenderNum(m_TeamNo, male ? Trigger::MY_MALE_NUM : Trigger::MY_FEMALE_NUM);
                if (triggerType != Trigger::MY_PARTY_GENDER_OVER)
                    count +=
                        battle.GetUnitGenderNum(m_TeamNo, male ? Trigger::ENEMY_MALE_NUM : Trigger::ENEMY_FEMALE_NUM);
            }
            return count >= v % 10;
        }
        case Trigger::MY_CHARA_MULTI_TRAIT_NUM_NEW:
        case Trigger::ENEMY_CHARA_MULTI_TRAIT_NUM_NEW:
            return scaled(countCodes(triggerType == Trigger::MY_CHARA_MULTI_TRAIT_NUM_NEW, v));
        case Trigger::MY_CHARA_MULTI_TRAIT_OVER_NEW:
        case Trigger::ENEMY_CHARA_MULTI_TRAIT_OVER_NEW:
            return BtlCalcUnitData::IsTraitCodes(v / 10) &&
                   countCodes(triggerType == Trigger::MY_CHARA_MULTI_TRAIT_OVER_NEW, v / 10) >= v % 10;
        default:
            return false;
    }
}

bool BtlCalcUnitMain::ChkTriggerSituType(int32_t situType) const {
    const auto& calc = *m_CalcMain;
    bool gvg = calc.IsBattleKind({eBattleKind::GVG}), scout = calc.IsBattleKind({eBattleKind::SCOUT_ARENA});
    bool pvp = calc.IsBattleKind({eBattleKind::PvP}), raid = calc.IsBattleKind({eBattleKind::RAID});
    bool player = m_TeamNo == eTeamNo::PLAYER, ahead = player == (calc.m_GvGPointSub >= 0);
    switch (situType) {
        case eTrigSituType::GVG_RAID:
            return gvg || raid || scout;
        case eTrigSituType::GVG_ALL:
            return gvg || scout;
        case eTrigSituType::GVG_ADVANTAGE:
            return gvg && ahead;
        case eTrigSituType::GVG_DISADVANTAGE:
            return gvg && !ahead;
        case eTrigSituType::GVG_OFFENSE:
            return (gvg && player) || scout;
        case eTrigSituType::GVG_DEFENSE:
            return (gvg && !player) || scout;
        case eTrigSituType::RAID_ALL:
            return raid;
        case eTrigSituType::ULTIMATE_ALL:
            return calc.m_QuestType == eQuestType::HIGH_LEVEL_QUEST;
        case eTrigSituType::PVP:
            return pvp || scout;
        case eTrigSituType::NOT_PVP:
            return !pvp;
        case eTrigSituType::GVG_PVP:
            return gvg || pvp || scout;
        default:
            return true;
    }
}

int32_t BtlCalcUnitMain::GetSupportCharaConditionCount(int32_t triggerType, int32_t triggerValue) const {
    if (!m_UnitData) return 0;
    const auto& rules = m_CalcMain->m_Rules;
    int32_t column = BtlCharaRecord::DATA_ID;
    switch (triggerType) {
        case Trigger::MYSELF_SUP_CHARA_ATK_TYPE_OVER:
        case Trigger::MYSELF_SUP_CHARA_ATK_TYPE_NUM:
            column = BtlCharaRecord::ATK_TYPE;
            break;
        case Trigger::MYSELF_SUP_CHARA_TYPE_OVER:
        case Trigger::MYSELF_SUP_CHARA_TYPE_NUM:
            column = BtlCharaRecord::TYPE;
            break;
        case Trigger::MYSELF_SUP_CHARA_GENDER_OVER:
        case Trigger::MYSELF_SUP_CHARA_GENDER_NUM:
            column = BtlCharaRecord::GENDER;
            break;
        case Trigger::MYSELF_SUP_CHARA_RARITY_OVER:
        case Trigger::MYSELF_SUP_CHARA_RARITY_NUM:
            column = BtlCharaRecord::RARITY;
            break;
        default:
            break;
    }
    bool byTrait =
        triggerType == Trigger::MYSELF_SUP_CHARA_TRAIT_OVER || triggerType == Trigger::MYSELF_SUP_CHARA_TRAIT_NUM;
    int32_t count = 0;
    for (int32_t i = 0; i < 4; i++) {
        int32_t id = m_UnitData->GetParam(BtlCalcUnitData::SUP_CHARA_1_ID + i, true);
        if (id <= 0) continue;
        if (byTrait) {
            const auto* trait = rules.GetCharaTraitFromCharaIdOrNull(id);
            count += trait && std::find(trait->traitList.begin(), trait->traitList.end(), triggerValue) !=
                                  trait->traitList.end();
        } else {
            const auto* chara = rules.m_Chara.GetOrNull(id);
            count += chara && chara->GetParam(column) == triggerValue;
        }
    }
    return count;
}

void BtlCalcUnitMain::OnUseHeatGaugeBuff() {
    if (!m_HeatActionFg || !m_UnitData || !ChkBuffEffect(USE_HEAT_GAUGE_BUFF)) return;
    const auto* skill = m_CalcMain->m_Rules.m_Skill.Get(m_UnitData->GetHeatActionSkillId(m_PowerUpHeatFg));
    int32_t use = skill->GetParam(Skill::HEAT_GAUGE);
    AddCount(use, GetBuffLevel(USE_HEAT_GAUGE_BUFF));
    int32_t need = -std::clamp(use, -1000, 0);
    if (m_TeamMain->m_HeatGaugeNow >= static_cast<float>(need)) return;
    m_TeamMain->SetHeatActionCancel(m_SetPosNo);
    m_BattleMain->CancelActionList(m_TeamNo, m_SetPosNo, eActionType::HEAT_ACTION, true);
}

BtlCalcUnitAbility* BtlCalcUnitMain::CheckImmediatelyBeforeDeadTrigger() {
    for (auto abilities :
         {m_UnitLeaderAbility, m_UnitAbility, m_UnitBossAbility, m_UnitEquipAbility, m_UnitEquipPotentialAbility})
        for (auto& ability : abilities)
            if (ability.TriggerTYPE() == Trigger::MY_IMMEDIATELY_BEFORE_DEAD && !ability.m_ImmediatelyBeforeDead)
                return &ability;
    return nullptr;
}

void BtlCalcUnitMain::ChkBtlItemSkill() {
    auto& player = *m_BattleMain->m_TeamMain[eTeamNo::PLAYER];
    auto& setting = *m_BattleMain->m_Setting;
    constexpr int32_t FIELD = BtlCalcTeamMain::eBtlItemType::FIELD;
    if (m_CalcMain->m_View.ChkTutoPlay()) {
        if (!m_CalcMain->m_View.ChkPlayId(BtlCalcCore::eTutoId::STEP_TUTO_FLAG002) || m_CalcMain->m_TutoBtlItemGetFg)
            return;
        m_CalcMain->m_TutoBtlItemGetFg = true;
        int32_t skillId = m_CalcMain->GetBtlOtherDataList(BtlOtherData::TUTO_B_DROP_ITEM_SKILL_ID);
        player.SetBtlItemSkillId(skillId, 1, FIELD, -1);
        setting.m_BtlItemList[0][BtlCalcSetting::eBtlItemListItem::SKILL_ID] = skillId;
        setting.m_BtlItemList[0][BtlCalcSetting::eBtlItemListItem::UNIT_POS] = 0;
        return;
    }
    int32_t level, skillId = setting.ChkWaveBtlItem(setting.m_WaveNo, m_SetPosNo, level);
    // Also while another item waits for its turn.
    if (skillId > 0) player.m_BtlItemSkillList[FIELD] = {skillId, level, m_SetPosNo};
}

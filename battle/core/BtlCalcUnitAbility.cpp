/*
 * Loads an ability or equipment record into one flat item array, tests its trigger as time passes
 * and hands its two effects to the chosen units. ContAbilityActivateCheck leaves a request that
 * ContAbilityUpdate carries out, so the check has to come first. SetAbilityActivate then puts the
 * values of each effect into the m_Acti fields, from which SetAbilityActivateReq serves the
 * targets it finds, and SetAbilityActivateSet applies the effect to one unit. A record without a
 * usable effect leaves DATA_SET at 0, which keeps the check from making a request.
 */
#include "battle/core/BtlCalcUnitAbility.h"

#include "battle/core/BtlCalcBattleMain.h"

using enum BtlCalcDefine::eSkillEffItem_::Type;
using Item = BtlCalcUnitAbility::eAbilityDataItem;
using Trigger = eTriggerType;
using Ability = BtlAbilityRecord;
using Equip = BtlEquipRecord;

// Keeps a plain pointer to the unit, which must outlive this object.
BtlCalcUnitAbility::BtlCalcUnitAbility(BtlCalcUnitMain& unitMain, bool equipFg)
    : m_CalcMain(unitMain.m_CalcMain), m_UnitMain(&unitMain), m_EquipFg(equipFg) {}

// Resets the loaded record and its progress, but not m_Common01, the cool times or m_RaisedFg,
// which SetNewUnitStart clears. Loading a record again for the same unit therefore does not raise
// its base parameters a second time.
void BtlCalcUnitAbility::SetAbilityDataClear() {
    m_AbilityData.fill(0);
    m_ParamAbility = nullptr;
    m_ParamEquip = nullptr;
    m_AbilityId = m_EquipId = -1;
    m_AbilityLevel = m_EquipLevel = 0;
    m_IsEquipPotentialAbility = false;
    m_RestActivateSec = 0;
    m_CntActivateKeep = 0;
    m_ActivateRealtimeReq = m_ActivateRealtimeFg = m_ActivateReqFg = m_IsAwakeOpenningFlag = m_ImmediatelyBeforeDead =
        false;
    m_BuffCancelFg = {};
    m_ReqReawakeForNoneCondition = m_IsAwakeEffForNoneCondition = {};
    m_Common02 = m_Common03 = m_Common04 = m_Common05 = 0;
    m_Common06 = m_Common07 = {};
    m_Common08 = m_Common09 = {};
    m_Common10 = {};
}

// Ids and levels start at 1; a smaller one or an unknown id leaves everything cleared. An effect
// that does not fit the battle situation is stored as NONE, and if neither fits, the id and level
// are kept but the record stays switched off.
void BtlCalcUnitAbility::SetAbilityData(int32_t abilityId, int32_t level, bool potential) {
    SetAbilityDataClear();
    const auto* ability = abilityId >= 1 && level >= 1 ? m_CalcMain->m_Rules.m_Ability.GetOrNull(abilityId) : nullptr;
    if (!ability) return;
    m_ParamAbility = ability;
    m_AbilityId = abilityId;
    m_AbilityLevel = level;
    m_IsEquipPotentialAbility = potential;
    // The columns of effects A and B lie in the same order.
    constexpr int32_t COLUMNS = Ability::EFF_B_TYPE - Ability::EFF_A_TYPE, ITEMS = Item::EFF_B_TYPE - Item::EFF_A_TYPE;
    for (int32_t i = 0; i < ABILITY_EFF_NUM; i++) {
        int32_t column = i * COLUMNS;
        // Moving the pointer by the distance between the effects lets the EFF_A names address
        // effect B in the second round.
        int32_t* item = &m_AbilityData[i * ITEMS];
        int32_t effect = BtlCalcSkillData::GetEffItem(ability->GetParam(Ability::EFF_A_TYPE + column));
        // Written before the tests, so that an effect skipped by them reads as having none.
        item[Item::EFF_A_TYPE] = NONE;
        if (effect == NONE ||
            !m_UnitMain->ChkTriggerSituType(ability->GetParam(Ability::EFF_A_TRIGGER_SITU_TYPE + column)))
            continue;
        // One usable effect is enough to switch the whole record on.
        m_AbilityData[Item::DATA_SET] = 1;
        item[Item::EFF_A_TYPE] = effect;
        item[Item::EFF_A_TIME] = ability->GetParamAddLevel(Ability::EFF_A_EFFECT_TIME + column, level);
        item[Item::EFF_A_COOL_TIME] = ability->GetParam(Ability::EFF_A_COOL_TIME + column);
        item[Item::EFF_A_VALUE_FIX] = ability->GetParam(Ability::EFF_A_VALUE_FIX + column);
        item[Item::EFF_A_VALUE_LEVEL] = ability->GetParamAddLevel(Ability::EFF_A_VALUE_LV1 + column, level);
    }
    if (m_AbilityData[Item::DATA_SET] != 1) return;
    // Copies the whole run from TARGET_TYPE to TRIGGER_VALUE, so the record columns and the items
    // must have the same order between these two.
    for (int32_t i = 0; i <= Ability::TRIGGER_VALUE - Ability::TARGET_TYPE; i++)
        m_AbilityData[Item::TARGET_TYPE + i] = ability->GetParam(Ability::TARGET_TYPE + i);
}

// Works like SetAbilityData, but an equipment record fills only the effects, their values and the
// trigger. Times, cool times and targets keep the 0 from the clearing, and m_AbilityId stays -1.
void BtlCalcUnitAbility::SetEquipAbilityData(int32_t equipId, int32_t level) {
    SetAbilityDataClear();
    const auto* equip = equipId >= 1 && level >= 1 ? m_CalcMain->m_Rules.m_Equip.GetOrNull(equipId) : nullptr;
    if (!equip) return;
    m_ParamEquip = equip;
    m_EquipId = equipId;
    m_EquipLevel = level;
    constexpr int32_t COLUMNS = Equip::EFF_B_TYPE - Equip::EFF_A_TYPE, ITEMS = Item::EFF_B_TYPE - Item::EFF_A_TYPE;
    for (int32_t i = 0; i < ABILITY_EFF_NUM; i++) {
        int32_t column = i * COLUMNS;
        int32_t* item = &m_AbilityData[i * ITEMS];
        int32_t effect = BtlCalcSkillData::GetEffItem(equip->GetParam(Equip::EFF_A_TYPE + column));
        item[Item::EFF_A_TYPE] = NONE;
        if (effect == NONE || !m_UnitMain->ChkTriggerSituType(equip->GetParam(Equip::EFF_A_TRIGGER_SITU_TYPE + column)))
            continue;
        m_AbilityData[Item::DATA_SET] = 1;
        item[Item::EFF_A_TYPE] = effect;
        item[Item::EFF_A_VALUE_FIX] = equip->GetParam(Equip::EFF_A_VALUE_FIX + column);
        item[Item::EFF_A_VALUE_LEVEL] = equip->GetParamAddLevel(Equip::EFF_A_VALUE_LV1 + column, level);
    }
    if (m_AbilityData[Item::DATA_SET] != 1) return;
    m_AbilityData[Item::TRIGGER_TYPE] = equip->GetParam(Equip::TRIGGER_TYPE);
    m_AbilityData[Item::TRIGGER_VALUE] = equip->GetParam(Equip::TRIGGER_VALUE);
}

// For effects that grow with fallen team members the trigger value carries their number. Both
// effects share that value, so one such effect is enough to have it overwritten.
void BtlCalcUnitAbility::SetKnownDead(int32_t num) {
    auto counts = [](int32_t effect) {
        return effect == TEAM_MAN_DEAD_PRM_ATTACK || effect == TEAM_MAN_DEAD_PRM_DEFENCE;
    };
    if (m_AbilityData[Item::DATA_SET] == 1 &&
        (counts(m_AbilityData[Item::EFF_A_TYPE]) || counts(m_AbilityData[Item::EFF_B_TYPE])))
        m_AbilityData[Item::TRIGGER_VALUE] = num;
}

// Lets an effect without a trigger run again: the request gets it past the wave test in
// SetAbilityActivate, and the cleared flag past the test against raising twice. The remaining time
// is shared, so it is reset for both effects.
void BtlCalcUnitAbility::ReqReawakeAbility(int32_t effectIndex) {
    m_ReqReawakeForNoneCondition[effectIndex] = true;
    m_RaisedFg[effectIndex] = false;
    m_RestActivateSec = 0;
}

// Clears what has to survive a reload of the record, so it belongs to a new unit in the slot and
// not to a mere reload.
void BtlCalcUnitAbility::SetNewUnitStart() {
    m_Common01 = 0;
    m_AbilityEffACoolTimeSec = m_AbilityEffBCoolTimeSec = 0;
    m_RaisedFg = {};
}

// What m_Common01 remembers about the enemy side does not hold for new enemies. Other triggers
// keep their value, since they may use it for something else.
void BtlCalcUnitAbility::SetNewEnemyStart() {
    int32_t trigger = TriggerTYPE();
    if (trigger == Trigger::ENEMY_PARTY_IMMEDIATELY_DEAD || trigger == Trigger::ENEMY_PARTY_TRAIT_IMMEDIATELY_DEAD ||
        trigger == Trigger::ENEMY_PARTY_TRAIT_IMMEDIATELY_COMEBACK)
        m_Common01 = 0;
}

// Resets only the triggers that watch the given side for deaths. The comeback trigger is left
// alone here, unlike in SetNewEnemyStart.
void BtlCalcUnitAbility::SetNoneFallen(bool ownSide) {
    int32_t trigger = TriggerTYPE();
    if (ownSide ? trigger == Trigger::MY_PARTY_IMMEDIATELY_DEAD || trigger == Trigger::MY_PARTY_TRAIT_IMMEDIATELY_DEAD
                : trigger == Trigger::ENEMY_PARTY_IMMEDIATELY_DEAD ||
                      trigger == Trigger::ENEMY_PARTY_TRAIT_IMMEDIATELY_DEAD)
        m_Common01 = 0;
}

void BtlCalcUnitAbility::ContAbilityActivateCheck(float frameSec, bool opening) {
    // Dropped before the early return below; otherwise ContAbilityUpdate would carry out the last
    // request again on every call.
    m_ActivateReqFg = false;
    // An ability that has run in the opening makes no further requests until its record is
    // cleared.
    if (m_IsAwakeOpenningFlag) return;
    m_ActivateKeepFg = m_EffAbilityActivateReq = false;
    m_ActiReplaceActivateSec = 0;
    if (m_AbilityData[Item::DATA_SET] == 0) return;
    // There are three outcomes: the trigger holds and a request is made; it does not hold but time
    // remains, so only the count goes on; or the run is over and its state is reset.
    if (SetEffectActivateCheck(m_ActivateKeepFg, frameSec)) {
        m_ActivateReqFg = true;
        if (opening) m_IsAwakeOpenningFlag = true;
        AddCount(m_CntActivateKeep, 1);
    } else if (m_RestActivateSec > 0) {
        AddCount(m_CntActivateKeep, 1);
    } else {
        m_CntActivateKeep = 0;
        // With this flag down the next activation shows its panel and plays its voice again, and
        // with the cancel flags down it reaches units that had lost the buff.
        m_ActivateRealtimeFg = false;
        m_BuffCancelFg = {};
    }
}

void BtlCalcUnitAbility::ContAbilityUpdate(float frameSec) {
    if (!m_ActivateReqFg) return;
    // An id of -1 selects the loaded record instead of a master ability.
    SetAbilityActivate(frameSec, m_ActivateKeepFg, -1, 0);
    // Set after the activation, so that the first one of a run still shows its panel and the
    // following ones do not.
    m_ActivateRealtimeFg = true;
    // Uses up the attack, so the chance of an attack trigger is not drawn again for the same hit.
    m_InvokeNormalAttackTrigger = false;
}

// The level value grows with what the trigger counts.
int32_t BtlCalcUnitAbility::GetScaledLevel(int32_t trigger, int32_t value, int32_t level) const {
    const auto& battle = *m_UnitMain->m_BattleMain;
    int32_t team = m_UnitMain->m_TeamNo, count;
    auto countData = [&](bool my, auto&& test) {
        int32_t num = 0;
        for (const auto* unit : battle.GetUnits(team, my)) num += test(*unit->m_UnitData);
        return num;
    };
    switch (trigger) {
        case Trigger::MY_DEAD_NUM:
            // Index 0 is the side of the unit that has the ability and index 1 its opponent.
            count = m_TeamMain[0]->m_DeadOrNonParticipationUnitNum;
            break;
        case Trigger::ENEMY_DEAD_NUM:
            count = m_TeamMain[1]->m_DeadOrNonParticipationUnitNum;
            break;
        case Trigger::MY_MALE_NUM:
        case Trigger::MY_FEMALE_NUM:
        case Trigger::ENEMY_MALE_NUM:
        case Trigger::ENEMY_FEMALE_NUM: {
            // Relies on the enum placing the two kinds for the own side before those for the
            // enemy.
            bool my = trigger <= Trigger::MY_FEMALE_NUM;
            int32_t gender =
                trigger == Trigger::MY_MALE_NUM || trigger == Trigger::ENEMY_MALE_NUM ? eGender::MALE : eGender::FEMALE;
            count = countData(my, [=](const BtlCalcUnitData& data) {
                return data.GetParam(BtlCalcUnitData::GENDER, true) == gender;
            });
            break;
        }
        case Trigger::MY_CHARA_TYPE_NUM:
        case Trigger::ENEMY_CHARA_TYPE_NUM:
        case Trigger::ALL_CHARA_TYPE_NUM:
            count = battle.GetCharaTypeNum(team, trigger, value);
            break;
        case Trigger::MY_ABNORMAL_STATE:
        case Trigger::ENEMY_ABNORMAL_STATE:
        case Trigger::ALL_ABNORMAL_STATE:
            count = GetAbnormalStateNum(trigger, value);
            break;
        case Trigger::MY_ATK_TYPE:
        case Trigger::ENEMY_ATK_TYPE:
        case Trigger::ALL_ATK_TYPE:
        case Trigger::ONLY_CHOU_ABILITY2:
            count = GetAtkTypeNum(trigger, value);
            break;
        case Trigger::MY_NOW_EFFECT_NUM:
        case Trigger::ENEMY_NOW_EFFECT_NUM:
        case Trigger::ALL_NOW_EFFECT_NUM:
            count = GetEffectUnitNum(trigger, value);
            break;
        case Trigger::MY_SPECIAL_EFF_STATE:
        case Trigger::ENEMY_SPECIAL_EFF_STATE:
        case Trigger::ALL_SPECIAL_EFF_STATE:
            count = GetSpecialEffStateNum(trigger, value);
            break;
        case Trigger::MY_PARTY_NUM:
        case Trigger::ENEMY_PARTY_NUM:
        case Trigger::MY_PARTY_NUM_OTHER_THAN_MYSELF:
        case Trigger::MY_PARTY_ATTR_NUM_OTHER_THAN_MYSELF:
        case Trigger::MY_PARTY_ATK_TYPE_NUM_OTHER_THAN_MYSELF:
        case Trigger::MY_PARTY_GENDER_NUM_OTHER_THAN_MYSELF:
        case Trigger::MY_PARTY_TRAIT_NUM_OTHER_THAN_MYSELF: {
            int32_t scaled;
            // This check delivers the finished level, so it is returned without the multiplication
            // at the end.
            return battle.CheckSkillTriggerPartyNum(scaled, team, trigger, level, m_UnitMain->m_SetPosNo, value)
                       ? scaled
                       : level;
        }
        case Trigger::MY_CHARA_TRAIT_NUM:
        case Trigger::ENEMY_CHARA_TRAIT_NUM:
            count = battle.GetCharaTraitNum(team, trigger, value);
            break;
        case Trigger::MY_CHARA_MULTI_TRAIT_NUM:
        case Trigger::ENEMY_CHARA_MULTI_TRAIT_NUM:
            count = countData(trigger == Trigger::MY_CHARA_MULTI_TRAIT_NUM,
                              [=](const BtlCalcUnitData& data) { return data.HasTraitInMask(value); });
            break;
        case Trigger::MYSELF_SUP_CHARA_TRAIT_NUM:
        case Trigger::MYSELF_SUP_CHARA_ATK_TYPE_NUM:
        case Trigger::MYSELF_SUP_CHARA_TYPE_NUM:
        case Trigger::MYSELF_SUP_CHARA_GENDER_NUM:
        case Trigger::MYSELF_SUP_CHARA_RARITY_NUM:
            count = m_UnitMain->GetSupportCharaConditionCount(trigger, value);
            break;
        case Trigger::MY_CHARA_MULTI_TRAIT_NUM_NEW:
        case Trigger::ENEMY_CHARA_MULTI_TRAIT_NUM_NEW:
            // A value that is not made of trait codes leaves the level as it is, whereas a valid
            // one that no unit matches brings it down to 0.
            if (!BtlCalcUnitData::IsTraitCodes(value)) return level;
            count = countData(trigger == Trigger::MY_CHARA_MULTI_TRAIT_NUM_NEW,
                              [=](const BtlCalcUnitData& data) { return data.HasTraitOfCodes(value); });
            break;
        default:
            return level;
    }
    // A level of 5 with three matching units gives 15, and with none it gives 0.
    return MulDiv(level, count, 1);
}

namespace {
// Tests a range of the enum, so the effects that raise base parameters must stay together. They
// leave no buff entry, which is why m_RaisedFg has to keep them from being added twice.
bool RaisesForGood(int32_t effect) { return effect >= PARAM_ATTACK_PLUS_NUM && effect <= PARAM_MAXHP_PLUS_PER; }

// What one activation takes its values from: the loaded record, or a master ability.
struct Source {
    // An abilityId of -2 marks equipment, whose panel is asked for by m_EquipId instead.
    int32_t triggerType, triggerValue, abilityId;
    bool master, realtime;
    struct Effect {
        int32_t effect, milli, fix, level, coolMilli, targetType, targetValue, targetMax;
    } effects[BtlCalcDefine::ABILITY_EFF_NUM];
};

bool IsAttackVoice(int32_t effect) {
    switch (effect) {
        case PRM_ATTACK:
        case PRM_ATTACK_DEFENSE:
        case PRM_ALL:
        case RANDOM_ABNORMAL_STATE:
        case ATTR_ATTACK:
        case TEAM_MAN_DEAD_PRM_ATTACK:
        case BUFF_COUNTER_DAMAGE:
        case NORMAL_ATK_NUMBER_ADD_BUFF:
        case BUFF_PARAM_ATTACK:
        case BUFF_SKILL_PRM_ATTACK:
        case BUFF_SKILL_ATTACK_PRM_ATK:
        case BUFF_HEAT_ACTTION_ATK:
        case BUFF_PARAM_ATK_DEF:
        case BUFF_PARAM_ATK_SPD:
        case BUFF_PARAM_ATK_DEF_SPD:
        case BUFF_DISABLE_CLEAR_PARAM_CRITICAL:
            return true;
        default:
            // The effects that cannot be cleared form a range here, so one added between its ends
            // gets the attack voice as well.
            return effect >= BUFF_DISABLE_CLEAR_PARAM_ATTACK && effect <= BUFF_DISABLE_CLEAR_PARAM_ATK_DEF_SPD;
    }
}
}  // namespace

// Gathers the values from a master ability or the loaded record into one form, then takes effect A
// and effect B through the same steps: cool time, repetition, chance, duration, targets and
// finally panel and voice. An effect that fails a step is skipped without stopping the other.
void BtlCalcUnitAbility::SetAbilityActivate(float /*frameSec*/, bool keepFg, int32_t abilityId, int32_t level) {
    m_SetActTargetFg = false;
    // Filled before anything else because target sides and level scaling index this pair.
    m_TeamMain = {m_UnitMain->m_TeamMain, &m_UnitMain->m_TeamMain->OpTeam()};
    // With both effects still cooling there is nothing to do; a single cooling effect is skipped
    // in the loop below.
    if (m_AbilityEffACoolTimeSec > 0 && m_AbilityEffBCoolTimeSec > 0) return;
    auto& battle = *m_UnitMain->m_BattleMain;

    Source source{};
    // A negative id or one without a record falls back to the loaded data.
    const auto* master = abilityId >= 0 ? m_CalcMain->m_Rules.m_Ability.GetOrNull(abilityId) : nullptr;
    if (master) {
        source = {master->GetParam(Ability::TRIGGER_TYPE),
                  master->GetParamAddLevel(Ability::TRIGGER_VALUE, level),
                  abilityId,
                  true,
                  true,
                  {}};
        constexpr int32_t COLUMNS = Ability::EFF_B_TYPE - Ability::EFF_A_TYPE;
        for (int32_t i = 0; i < ABILITY_EFF_NUM; i++) {
            // Effect B uses the target columns of effect A unless the record gives it its own.
            bool own = i == 1 && master->GetParam(Ability::USE_TARGET_EFF_B) == 1;
            source.effects[i] = {BtlCalcSkillData::GetEffItem(master->GetParam(Ability::EFF_A_TYPE + i * COLUMNS)),
                                 master->GetParamAddLevel(Ability::EFF_A_EFFECT_TIME + i * COLUMNS, level),
                                 master->GetParam(Ability::EFF_A_VALUE_FIX + i * COLUMNS),
                                 master->GetParamAddLevel(Ability::EFF_A_VALUE_LV1 + i * COLUMNS, level),
                                 0,
                                 master->GetParam(own ? Ability::TARGET_TYPE_EFF_B : Ability::TARGET_TYPE),
                                 master->GetParam(own ? Ability::TARGET_VALUE_EFF_B : Ability::TARGET_VALUE),
                                 master->GetParam(own ? Ability::TARGET_MAX_EFF_B : Ability::TARGET_MAX)};
        }
    } else {
        source = {TriggerTYPE(), TriggerValue(), m_EquipId >= 1 ? -2 : m_AbilityId, false, m_ActivateRealtimeReq, {}};
        constexpr int32_t ITEMS = Item::EFF_B_TYPE - Item::EFF_A_TYPE;
        for (int32_t i = 0; i < ABILITY_EFF_NUM; i++) {
            bool own = i == 1 && m_AbilityData[Item::USE_TARGET_EFF_B] == 1;
            const int32_t* item = &m_AbilityData[i * ITEMS];
            source.effects[i] = {item[Item::EFF_A_TYPE],
                                 item[Item::EFF_A_TIME],
                                 item[Item::EFF_A_VALUE_FIX],
                                 item[Item::EFF_A_VALUE_LEVEL],
                                 item[Item::EFF_A_COOL_TIME],
                                 m_AbilityData[own ? Item::TARGET_TYPE_EFF_B : Item::TARGET_TYPE],
                                 m_AbilityData[own ? Item::TARGET_VALUE_EFF_B : Item::TARGET_VALUE],
                                 m_AbilityData[own ? Item::TARGET_MAX_EFF_B : Item::TARGET_MAX]};
        }
    }
    // Tells SetAbilityActivateReq whether effect B needs its own target search.
    m_ActiOwnTargetB =
        master ? master->GetParam(Ability::USE_TARGET_EFF_B) == 1 : m_AbilityData[Item::USE_TARGET_EFF_B] == 1;

    int32_t draw = 0;
    bool panelShown = false, replaced = false;
    for (int32_t i = 0; i < ABILITY_EFF_NUM; i++) {
        const auto& from = source.effects[i];
        if (!source.master) {
            float& coolSec = i == 0 ? m_AbilityEffACoolTimeSec : m_AbilityEffBCoolTimeSec;
            // The wait starts again here, before the tests below, so an effect that then fails its
            // chance still has to wait. A cool time of 1500 becomes 1.5 seconds.
            if (coolSec > 0) continue;
            coolSec = static_cast<float>(from.coolMilli) / 1000;
        }
        if (from.effect == NONE) continue;
        // From the second wave on, an untriggered effect that is already awake and has more than
        // ten seconds left is not given again, unless ReqReawakeAbility asked for it.
        if (source.triggerType == Trigger::NONE && battle.m_Setting->m_WaveNo > 1 && m_IsAwakeEffForNoneCondition[i] &&
            !m_ReqReawakeForNoneCondition[i] && m_RestActivateSec > 10)
            continue;
        // Base parameters would grow with each activation, so an untriggered raise happens once
        // until its flag is cleared.
        if (!source.master && source.triggerType == Trigger::NONE && m_RaisedFg[i] && RaisesForGood(from.effect))
            continue;
        if (i == 1 && source.effects[0].effect == BUFF_ATK_ADD_BUFF) continue;  // what the attack-time entry gives
        if (source.triggerType == Trigger::NORMAL_ATTACK_PER && m_InvokeNormalAttackTrigger) {
            // One draw serves both effects. If their chances come to 30 and 50, a draw of 40 lets
            // only the second through.
            if (i == 0) draw = battle.GetRandRangePeplayPercentage();
            const auto& last = *m_TeamMain[1]->m_UnitMain[m_UnitMain->targetUnitPos];
            // Only the last three digits are the chance, so 2030 starts from 30. The rates of the
            // attacker and of the unit under attack are added to it.
            int32_t chance = source.triggerValue % 1000;
            // An index of 0 means that the effect is no such state, and then no rate is added.
            if (int32_t state = ToAbnormalStateIndex(from.effect))
                AddCount(chance, m_UnitMain->GetInflictBuffPer(state));
            if (int32_t state = GetSpecialEffState(from.effect))
                AddCount(chance, m_UnitMain->GetInflictSpacialBuffPer(state));
            AddCount(chance, last.GetStateAbnormalityPer(from.effect));
            AddCount(chance, last.GetSpecialEffectPer(from.effect));
            // With a chance of 30 a draw of 29 passes and a draw of 30 does not.
            if (draw >= chance) continue;
        }
        // As the first effect this one gives nothing itself; its level is the duration for the
        // second, so 3000 means three seconds.
        if (i == 0 && from.effect == INVOKE_TIME_ABILITY_EFFECT2) {
            m_ActiReplaceActivateSec = static_cast<float>(from.level) / 1000;
            replaced = true;
            continue;
        }
        bool ownTime = replaced;
        // A time in the record replaces the remaining one, except for buffs that are always active
        // and for realtime activations.
        if (!IsAlwaysActiveBuff(source.triggerType) && from.milli >= 1 && !source.realtime) {
            m_ActiReplaceActivateSec = static_cast<float>(from.milli) / 1000;
            ownTime = true;
        }
        // The buff entry wants milliseconds, and a replacement time wins over the remaining time:
        // 2.5 seconds left give 2500.
        int32_t milli = ToInt((m_ActiReplaceActivateSec > 0 ? m_ActiReplaceActivateSec : m_RestActivateSec) * 1000);
        // A maximum below 1 means no limit, as 10 covers the five units of both sides.
        int32_t targetType = from.targetType, targetMax = from.targetMax < 1 ? 10 : from.targetMax, fix = from.fix;
        // Here the fixed value selects the side. A single target is enough because the gauge
        // belongs to the team, and each further target would add the amount again.
        if (from.effect == HEAT_GAUGE_ADD_NON_TGT) {
            if (fix == 2) targetType = eSkillTarget::ENEMY_MEMBER;
            if (fix == 1) targetType = eSkillTarget::MY_SELF;
            targetMax = 1;
        }
        // For this effect the fixed value is itself an effect in the numbering of the records, so
        // it needs the same conversion as the effect type.
        if (from.effect == BUFF_INVALID_PLUS_BUFF_CLEAR) fix = BtlCalcSkillData::GetEffItem(fix);

        // SetAbilityActivateReq reads these fields instead of taking parameters, so they must be
        // complete before either call below.
        m_ActiEffType = from.effect;
        m_ActiEffFix = fix;
        m_ActiEffLevel = GetScaledLevel(source.triggerType, source.triggerValue, from.level);
        m_ActiRealtimeFg = source.realtime;
        m_ActiKeepFg = keepFg;
        m_ActiTrigType = source.triggerType;
        m_ActiTrigValue = source.triggerValue;
        m_ActiTargetValue = from.targetValue;
        constexpr int32_t KEEPS_ID = 4200;
        // An effect with its own duration is entered without the ability's id. The one exception
        // is immortality from the ability with KEEPS_ID, which keeps it.
        int32_t giver =
            ownTime && !(source.abilityId == KEEPS_ID && from.effect == BUFF_IMMORTALITY) ? -1 : source.abilityId;
        // The unit itself needs no target search and is served directly as side 0.
        if (targetType != eSkillTarget::MY_SELF)
            SetAbilityActivateReq(i, targetType, targetMax, giver);
        else
            SetAbilityActivateSet(0, m_UnitMain->m_SetPosNo,
                                  {eSkillSys::ABILITY, m_ActiEffType, milli, m_ActiEffFix, m_ActiEffLevel,
                                   m_ActiRealtimeFg, m_ActiKeepFg, m_ActiTrigType, m_ActiTrigValue, giver});
        // Remembered only for untriggered effects, because the two repetition tests above look at
        // no others.
        if (source.triggerType == Trigger::NONE) m_IsAwakeEffForNoneCondition[i] = m_RaisedFg[i] = true;

        // Only display and sound follow, so a held ability, a repeated activation or a skipped
        // battle can stop here with the effect already applied.
        if (keepFg || m_ActivateRealtimeFg || m_CalcMain->m_BattleSkipFg) continue;
        int32_t team = m_UnitMain->m_TeamNo, pos = m_UnitMain->m_SetPosNo;
        if (!panelShown && !m_IsEquipPotentialAbility) {
            if (source.abilityId == -2)
                m_CalcMain->SetAbilityPanelReq(team, pos, -1, m_EquipId, m_EquipLevel, m_EquipFg);
            else
                m_CalcMain->SetAbilityPanelReq(team, pos, source.abilityId, -1, source.master ? level : m_AbilityLevel,
                                               m_EquipFg);
        }
        // Set even if no panel was asked for, so both effects together show at most one.
        panelShown = true;
        // The voice depends on the first effect alone; if that was skipped above, none is played.
        if (i == 0)
            m_CalcMain->m_View.SetPlayVoice(team, pos,
                                            IsAttackVoice(from.effect) ? BtlCalcCore::eVoiceType::BTL_PAS_ATK
                                                                       : BtlCalcCore::eVoiceType::BTL_PAS_SUP);
    }
}

// Finds the targets and serves at most targetMax of them, the own side before the enemy. The
// effect itself comes from the m_Acti fields that SetAbilityActivate has just set.
void BtlCalcUnitAbility::SetAbilityActivateReq(int32_t effectIndex, int32_t targetType, int32_t targetMax,
                                               int32_t abilityId) {
    int32_t milli = ToInt((m_ActiReplaceActivateSec > 0 ? m_ActiReplaceActivateSec : m_RestActivateSec) * 1000);
    int32_t team = m_UnitMain->m_TeamNo;
    // An attack trigger aimed at all enemies is narrowed to the unit under attack, the only one
    // whose rates went into the chance.
    if (effectIndex == 0 && targetType == eSkillTarget::ENEMY_ALL && m_ActiTrigType == Trigger::NORMAL_ATTACK_PER) {
        m_ActTargetList = {};
        m_ActTargetList[team ^ 1][m_UnitMain->targetUnitPos] = 1;
    } else if (effectIndex == 0 || m_ActiOwnTargetB || !m_SetActTargetFg) {
        // Effect B comes here only if it has its own target or effect A made no search. Otherwise
        // it reuses the list, so both effects reach the same units.
        m_UnitMain->m_BattleMain->GetSkillTarUnitList(m_ActTargetList, team, m_UnitMain->m_SetPosNo, targetType,
                                                      m_ActiTargetValue, targetMax, 0);
    }
    if (effectIndex == 0) m_SetActTargetFg = true;

    const ActivateSet set{eSkillSys::ABILITY, m_ActiEffType, milli,          m_ActiEffFix,    m_ActiEffLevel,
                          m_ActiRealtimeFg,   m_ActiKeepFg,  m_ActiTrigType, m_ActiTrigValue, abilityId};
    // Counts across both sides, so targets on the own side use up the maximum first.
    int32_t num = 0;
    for (int32_t side = 0; side < TEAM_NUM; side++) {
        // Flipping by side gives the own team for 0 and the other for 1. This is a copy, so later
        // changes to the list do not disturb the loops.
        const auto marks = m_ActTargetList[team ^ side];
        // The first pick alone, then the later ones from behind.
        for (int32_t pos = 0; pos < UNIT_NUM && num < targetMax; pos++)
            if (marks[pos] == 1) {
                SetAbilityActivateSet(side, pos, set);
                num++;
                break;
            }
        // Marks of 1, 2, 0, 3, 1 serve position 0 first, then 3 and then 1. Position 4 is left
        // out, since only the first mark of 1 counts.
        for (int32_t pos = UNIT_NUM - 1; pos >= 0 && num < targetMax; pos--)
            if (marks[pos] > 1) {
                SetAbilityActivateSet(side, pos, set);
                num++;
            }
    }
}

// Applies one effect to one unit in three stages: skills and the gauge, which work whether or not
// the unit lives; immediate changes to a living unit; and the rest as an entry in its buff list.
void BtlCalcUnitAbility::SetAbilityActivateSet(int32_t side, int32_t unitPos, const ActivateSet& set) {
    auto& team = *m_TeamMain[side];
    auto& unit = *team.m_UnitMain[unitPos];
    // While the ability is held, a unit that lost the buff does not get it back. The first
    // activation has a count of 1 and ignores the flags.
    if (m_CntActivateKeep > 1 && m_BuffCancelFg[unit.m_TeamNo][unitPos]) return;
    int32_t value = set.valueLevel;
    switch (set.effect) {
        case USE_SKILL_BY_ABILITY_WITH_MOTIOIN:
        case USE_SKILL_BY_ABILITY_WITHOUT_MOTIOIN:
            return m_UnitMain->m_BattleMain->SetActionListReqForActAbilityBySkillMaster(
                unit.m_TeamNo, unitPos, m_AbilityData[Item::EFF_A_VALUE_FIX], m_AbilityLevel,
                set.effect == USE_SKILL_BY_ABILITY_WITH_MOTIOIN);
        case HEAT_GAUGE_ADD:
        case HEAT_GAUGE_ADD_NON_TGT:
            m_CalcMain->SetEffectHeatGaugeDownReq(unit.m_TeamNo, value);
            return team.SetHeatActionGaugeAdd(static_cast<float>(value));
        default:
            break;
    }
    // Must stay below the skill and gauge cases, which also work through a fallen unit.
    if (!unit.m_UnitAliveFg) return;
    switch (set.effect) {
        case SKILL_COOL_TIME_VALUE_PER:
            // The correction belongs to the giving unit, and if it returns false the cool time is
            // left alone.
            if (m_UnitMain->CorrectSkillCoolTimeValue(value)) unit.SetSkillCoolTimeValuePer(value, true);
            return;
        case HEAT_ACTION_COOL_TIME_VALUE_PER:
            return unit.SetHeatActionCoolTimeValuePer(value, true);
        case SKILL_COOL_TIME_VALUE_SEC:
            return unit.SetSkillCoolTimeValueSec(value, true);
        case HEAT_ACTION_COOL_TIME_VALUE_SEC:
            return unit.SetHeatActionCoolTimeValueSec(value, true);
        case FORCE_INVOKE_HEAT_ACTION: {
            // With a fixed value of 30 a draw of 29 powers the heat action up and a draw of 30
            // does not; it is forced either way.
            int32_t draw = m_UnitMain->m_BattleMain->GetRandRangePeplayPercentage();
            return team.SetForceInvokeHeatAction(unitPos, draw < set.valueFix);
        }
        case ATTACK_COMBO_VALUE_PLUS:
            return team.SetNormalAttackNumAdd(value);
        case HP_RECOVER_NUMBER:
        case HP_RECOVER_PER:
            // Healing from an always active trigger becomes a buff entry, while other healing
            // happens at once: 20 percent of a maximum of 1500 gives 300.
            if (IsAlwaysActiveBuff(set.triggerType)) break;
            return unit.SetHpRecoverList(set.effect == HP_RECOVER_PER ? MulDiv(value, unit.GetMaxHP(), 100) : value, 0,
                                         0);
        default:
            // Goes straight into the base parameters without a buff entry, so no duration applies
            // to it.
            if (RaisesForGood(set.effect)) return unit.BaseParamPlusSkillEffProc(set.effect, value);
            break;
    }
    // The team and position entered here are those of the giver, not of the unit that receives the
    // buff.
    unit.SetBuffEffectList({.skillSys = set.skillSys,
                            .effect = set.effect,
                            .restMilli = set.restMilli,
                            .valueFix = set.valueFix,
                            .valueLevel = value,
                            .realtimeFg = set.realtimeFg,
                            .keepFg = set.keepFg,
                            .triggerType = set.triggerType,
                            .triggerValue = set.triggerValue,
                            .teamNo = m_UnitMain->m_TeamNo,
                            .unitPos = m_UnitMain->m_SetPosNo,
                            .abilityId = set.abilityId});
    // Passes on effect A of the loaded record, whichever effect was just applied.
    if (m_EffAbilityActivateReq)
        unit.SetEffectAbilityActivate(m_AbilityId, m_AbilityData[Item::EFF_A_TYPE],
                                      m_AbilityData[Item::EFF_A_VALUE_FIX], m_AbilityData[Item::EFF_A_VALUE_LEVEL]);
}

void BtlCalcUnitAbility::ContAbilityCoolTimeUpdate(float frameSec) {
    // Stops at exactly 0, since SetAbilityActivate treats anything above it as still cooling.
    for (float* sec : {&m_AbilityEffACoolTimeSec, &m_AbilityEffBCoolTimeSec})
        if (*sec > 0) *sec = std::max(*sec - frameSec, 0.0f);
}

// Protections before healing, healing before cool-downs, parameters and states.
bool BtlCalcUnitAbility::IsOpeningAbility(int32_t priority) const {
    if (m_AbilityData[Item::DATA_SET] == 0) return false;
    auto isOf = [=](int32_t effect) {
        switch (effect) {
            case BUFF_NO_ABNORMAL_STATE:
            case BUFF_SKILL_CT_RECESSION_MINUS_CORRECTION:
            case BUFF_SKILL_CT_RECESSION_PLUS_CORRECTION:
            case BUFF_SKILL_CT_PROGRESSION_MINUS_CORRECTION:
            case BUFF_SKILL_CT_PROGRESSION_PLUS_CORRECTION:
            case BUFF_NO_SPECIAL_EFFECT_STATE:
                return priority == 0;
            case HP_RECOVER_PER:
            case HP_RECOVER_NUMBER:
                return priority == 1;
            case SKILL_COOL_TIME_VALUE_PER:
            case HEAT_ACTION_COOL_TIME_VALUE_PER:
            case SKILL_COOL_TIME_VALUE_SEC:
            case HEAT_ACTION_COOL_TIME_VALUE_SEC:
            case BUFF_PARALYSIS:
            case BUFF_CONFUSION:
            case BUFF_SEALED:
            case BUFF_SLEEP:
                return priority == 2;
            default:
                return priority == 2 && RaisesForGood(effect);
        }
    };
    // One matching effect is enough, and the activation then runs both. An ability with protection
    // and healing fires at priority 0, and m_IsAwakeOpenningFlag keeps it from firing again at
    // priority 1.
    return isOf(m_AbilityData[Item::EFF_A_TYPE]) || isOf(m_AbilityData[Item::EFF_B_TYPE]);
}

// Runs check and update together for the opening, so the caller has to go through the priorities
// upwards from 0. Abilities outside the listed effects are not touched and wait for the normal
// check.
void BtlCalcUnitAbility::ContOpeningAbilityActivateCheckAndUpdate(float frameSec, int32_t priority) {
    if (!IsOpeningAbility(priority)) return;
    ContAbilityActivateCheck(frameSec, true);
    ContAbilityUpdate(frameSec);
}

/*
 * Turns target kinds and trigger kinds into rules for picking units, and answers whether a unit or
 * a team satisfies a condition. The kinds lie in their enums in runs of four, so the distance from
 * the start of a run tells what a kind judges, and reordering those enums breaks the decoding. The
 * unit tests compare a value with the unit's own data, while the party tests compare it with a
 * count taken from the team. Nothing here keeps state.
 */
#include "battle/core/BtlCalcTypeJudgeData.h"

#include "battle/core/BtlCalcTeamMain.h"

namespace {
// These are offsets within a run of four kinds, so their order must follow the order in the enums.
enum Judge : int32_t { NOTHING, ATTRIBUTE, ATK_TYPE, GENDER };

// Fills the fields by position, so the arguments must keep the declaration order of the class. At
// most one of the three judged flags becomes true.
BtlCalcTypeJudgeData Make(bool myself, int32_t judge, int32_t range) {
    return {eTeamNo::PLAYER, myself, judge == ATTRIBUTE, judge == ATK_TYPE, judge == GENDER, range};
}
// Four kinds in a row judge nothing, the attribute, the attack type and the gender.
bool IsOneOfFour(int32_t kind, int32_t first) { return kind >= first && kind < first + 4; }
}  // namespace

bool BtlCalcTypeJudgeData::IsMatchAttributeCondition(int32_t value, const BtlCalcUnitData& unit) {
    return value == unit.GetMasterParam(BtlCharaRecord::TYPE);
}

bool BtlCalcTypeJudgeData::IsMatchAttackTypeCondition(int32_t value, const BtlCalcUnitData& unit) {
    return value == unit.GetMasterParam(BtlCharaRecord::ATK_TYPE);
}

bool BtlCalcTypeJudgeData::IsMatchGenderCondition(int32_t value, const BtlCalcUnitData& unit) {
    // A value that is neither male nor female fails even if the unit's record holds the same
    // number.
    return (value == eGender::MALE || value == eGender::FEMALE) && value == unit.GetMasterParam(BtlCharaRecord::GENDER);
}

bool BtlCalcTypeJudgeData::IsMatchTraitCondition(int32_t value, const BtlCalcUnitData& unit) {
    return unit.HasTrait(value);
}

bool BtlCalcTypeJudgeData::IsApplicableAttributeOrAttackTypeOrGender(int32_t value, const BtlCalcUnitData& unit) const {
    if (IsAttributeJudgedTarget) return IsMatchAttributeCondition(value, unit);
    if (IsAttackTypeJudgedTarget) return IsMatchAttackTypeCondition(value, unit);
    if (IsGenderJudgedTarget) return IsMatchGenderCondition(value, unit);
    // With no judged flag set the value is ignored and the unit passes.
    return true;
}

BtlCalcTypeJudgeData BtlCalcSkillTargetData::GetSkillTarCheckTypeData(int32_t target) {
    using Range = BtlCalcTypeJudgeData::NumericJudgeRangeKind;
    constexpr int32_t first = eSkillTarget::ALLY_OTHER_THAN_MYSELF;
    // Three runs of four follow each other, for the ranges None, More and Less. A target of first
    // + 6 lies in the second run: 6 - 4 = 2 gives the attack type, and None + 1 gives More.
    for (int32_t i = 0; i < 3; i++)
        if (IsOneOfFour(target, first + i * 4)) return Make(false, target - first - i * 4, Range::None + i);
    return {};
}

BtlCalcTypeJudgeData BtlCalcTriggerData::GetTriggerTypeJudgeData(int32_t triggerType) {
    for (int32_t first : {eTriggerType::ALLY_ATTACK_INCLUDING_MYSELF, eTriggerType::ALLY_DAMAGE_INCLUDING_MYSELF})
        if (IsOneOfFour(triggerType, first))
            return Make(true, triggerType - first, BtlCalcTypeJudgeData::NumericJudgeRangeKind::None);
    // A trigger outside both runs gets the default data, whose team is NONE and which judges
    // nothing.
    return {};
}

bool BtlCalcTriggerData::IsTriggerOnAllyAttack(int32_t triggerType) {
    return IsOneOfFour(triggerType, eTriggerType::ALLY_ATTACK_INCLUDING_MYSELF);
}

bool BtlCalcTriggerData::IsTriggerOnAllyDamage(int32_t triggerType) {
    return IsOneOfFour(triggerType, eTriggerType::ALLY_DAMAGE_INCLUDING_MYSELF);
}

bool BtlCalcTriggerData::IsTriggerOnMoreOrLessThanSurvivingAllies(int32_t triggerType) {
    // The second part is a range test, so the attribute, attack type and gender kinds must stay
    // together in the enum.
    return triggerType == eTriggerType::MY_PARTY_NUM_UNDER || triggerType == eTriggerType::MY_PARTY_NUM_OVER ||
           (triggerType >= eTriggerType::MY_PARTY_ATTR_NUM_OVER &&
            triggerType <= eTriggerType::MY_PARTY_GENDER_NUM_UNDER);
}

bool BtlCalcTriggerData::IsQualitiedTriggerPartyNumOver(int32_t value, const BtlCalcTeamMain& team) {
    // Both limits are inclusive: with three living units a value of 3 passes this test and the one
    // for Under.
    return team.m_AliveUnitNum >= value;
}

bool BtlCalcTriggerData::IsQualitiedTriggerPartyNumUnder(int32_t value, const BtlCalcTeamMain& team) {
    return value >= team.m_AliveUnitNum;
}

// The tens digit is the judged value, the ones digit the number of units.
#define PARTY_NUM(Kind, Count)                                                                                     \
    bool BtlCalcTriggerData::IsQualitiedTriggerParty##Kind##NumOver(int32_t value, const BtlCalcTeamMain& team) {  \
        return team.Count(GetTriggerValueTensPlace(value)) >= GetTriggerValueOnePlace(value);                      \
    }                                                                                                              \
    bool BtlCalcTriggerData::IsQualitiedTriggerParty##Kind##NumUnder(int32_t value, const BtlCalcTeamMain& team) { \
        return GetTriggerValueOnePlace(value) >= team.Count(GetTriggerValueTensPlace(value));                      \
    }
// A value of 23 asks for units whose judged property is 2: Over passes with three or more of them
// alive, Under with three or fewer. The hundreds digit is dropped, so 123 means the same.
PARTY_NUM(Attr, GetAliveTargetAttributeNum)
PARTY_NUM(AtkType, GetAliveTargetAtkTypeNum)
PARTY_NUM(Gender, GetAliveTargetGenderNum)
#undef PARTY_NUM

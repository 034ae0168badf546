/*
 * Describes a filter on units as plain data and declares the tests that use it. The two structs
 * decode a target kind or a trigger kind into that data, and the data then decides for a unit
 * whether a given value fits. The party tests look at a whole team instead and need no such data.
 */
#pragma once
// How target kinds and trigger kinds filter units.
#include <cstdint>

#include "battle/core/BtlCalcDefine.h"

class BtlCalcTeamMain;
class BtlCalcUnitData;

class BtlCalcTypeJudgeData {
public:
    // Decoding computes None + 0, 1 or 2, so None, More and Less must stay in this order.
    ENUM(NumericJudgeRangeKind, Invalid, None, More, Less);

    // Positional initialisation fills the fields from here down, so a new or moved field has to be
    // matched where the data is made.
    int32_t ETeamNo = eTeamNo::NONE;
    bool IsMyselfTarget = false, IsAttributeJudgedTarget = false, IsAttackTypeJudgedTarget = false,
         IsGenderJudgedTarget = false;
    int32_t NumericJudgmentRange = NumericJudgeRangeKind::None;

    static bool IsMatchAttributeCondition(int32_t value, const BtlCalcUnitData& unit);
    static bool IsMatchAttackTypeCondition(int32_t value, const BtlCalcUnitData& unit);
    static bool IsMatchGenderCondition(int32_t value, const BtlCalcUnitData& unit);
    static bool IsMatchTraitCondition(int32_t value, const BtlCalcUnitData& unit);
    // Only the first judged property counts.
    bool IsApplicableAttributeOrAttackTypeOrGender(int32_t value, const BtlCalcUnitData& unit) const;
};

struct BtlCalcSkillTargetData {
    static BtlCalcTypeJudgeData GetSkillTarCheckTypeData(int32_t target);
};

struct BtlCalcTriggerData {
    static BtlCalcTypeJudgeData GetTriggerTypeJudgeData(int32_t triggerType);
    static bool IsTriggerOnAllyAttack(int32_t triggerType);
    static bool IsTriggerOnAllyDamage(int32_t triggerType);
    static bool IsTriggerOnMoreOrLessThanSurvivingAllies(int32_t triggerType);
    static int32_t GetTriggerValueOnePlace(int32_t value) { return value % 10; }
    // For 347 this is 34 - 3 * 10 = 4, so digits above the tens have no effect.
    static int32_t GetTriggerValueTensPlace(int32_t value) { return value / 10 - value / 100 * 10; }

    static bool IsQualitiedTriggerPartyNumOver(int32_t value, const BtlCalcTeamMain& team);
    static bool IsQualitiedTriggerPartyNumUnder(int32_t value, const BtlCalcTeamMain& team);
    static bool IsQualitiedTriggerPartyAttrNumOver(int32_t value, const BtlCalcTeamMain& team);
    static bool IsQualitiedTriggerPartyAttrNumUnder(int32_t value, const BtlCalcTeamMain& team);
    static bool IsQualitiedTriggerPartyAtkTypeNumOver(int32_t value, const BtlCalcTeamMain& team);
    static bool IsQualitiedTriggerPartyAtkTypeNumUnder(int32_t value, const BtlCalcTeamMain& team);
    static bool IsQualitiedTriggerPartyGenderNumOver(int32_t value, const BtlCalcTeamMain& team);
    static bool IsQualitiedTriggerPartyGenderNumUnder(int32_t value, const BtlCalcTeamMain& team);
};

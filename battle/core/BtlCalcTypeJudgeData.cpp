#include "battle/core/BtlCalcTypeJudgeData.h"

#include "battle/core/BtlCalcBattleMain.h"

auto BtlCalcTypeJudgeData::IsMatchAttributeCondition(int32_t /*value*/, const BtlCalcUnitData& /*unit*/) -> bool {
    NotBuilt("BtlCalcTypeJudgeData::IsMatchAttributeCondition");
    return {};
}
auto BtlCalcTypeJudgeData::IsMatchAttackTypeCondition(int32_t /*value*/, const BtlCalcUnitData& /*unit*/) -> bool {
    NotBuilt("BtlCalcTypeJudgeData::IsMatchAttackTypeCondition");
    return {};
}
auto BtlCalcTypeJudgeData::IsMatchGenderCondition(int32_t /*value*/, const BtlCalcUnitData& /*unit*/) -> bool {
    NotBuilt("BtlCalcTypeJudgeData::IsMatchGenderCondition");
    return {};
}
auto BtlCalcTypeJudgeData::IsMatchTraitCondition(int32_t /*value*/, const BtlCalcUnitData& /*unit*/) -> bool {
    NotBuilt("BtlCalcTypeJudgeData::IsMatchTraitCondition");
    return {};
}
auto BtlCalcTypeJudgeData::IsApplicableAttributeOrAttackTypeOrGender(int32_t /*value*/,
                                                                     const BtlCalcUnitData& /*unit*/) const -> bool {
    NotBuilt("BtlCalcTypeJudgeData::IsApplicableAttributeOrAttackTypeOrGender");
    return {};
}
auto BtlCalcSkillTargetData::GetSkillTarCheckTypeData(int32_t /*target*/) -> BtlCalcTypeJudgeData {
    NotBuilt("BtlCalcSkillTargetData::GetSkillTarCheckTypeData");
    return {};
}
auto BtlCalcTriggerData::GetTriggerTypeJudgeData(int32_t /*triggerType*/) -> BtlCalcTypeJudgeData {
    NotBuilt("BtlCalcTriggerData::GetTriggerTypeJudgeData");
    return {};
}
auto BtlCalcTriggerData::IsTriggerOnAllyAttack(int32_t /*triggerType*/) -> bool {
    NotBuilt("BtlCalcTriggerData::IsTriggerOnAllyAttack");
    return {};
}
auto BtlCalcTriggerData::IsTriggerOnAllyDamage(int32_t /*triggerType*/) -> bool {
    NotBuilt("BtlCalcTriggerData::IsTriggerOnAllyDamage");
    return {};
}
auto BtlCalcTriggerData::IsTriggerOnMoreOrLessThanSurvivingAllies(int32_t /*triggerType*/) -> bool {
    NotBuilt("BtlCalcTriggerData::IsTriggerOnMoreOrLessThanSurvivingAllies");
    return {};
}
auto BtlCalcTriggerData::IsQualitiedTriggerPartyNumOver(int32_t /*value*/, const BtlCalcTeamMain& /*team*/) -> bool {
    NotBuilt("BtlCalcTriggerData::IsQualitiedTriggerPartyNumOver");
    return {};
}
auto BtlCalcTriggerData::IsQualitiedTriggerPartyNumUnder(int32_t /*value*/, const BtlCalcTeamMain& /*team*/) -> bool {
    NotBuilt("BtlCalcTriggerData::IsQualitiedTriggerPartyNumUnder");
    return {};
}
auto BtlCalcTriggerData::IsQualitiedTriggerPartyAttrNumOver(int32_t /*value*/, const BtlCalcTeamMain& /*team*/)
    -> bool {
    NotBuilt("BtlCalcTriggerData::IsQualitiedTriggerPartyAttrNumOver");
    return {};
}
auto BtlCalcTriggerData::IsQualitiedTriggerPartyAttrNumUnder(int32_t /*value*/, const BtlCalcTeamMain& /*team*/)
    -> bool {
    NotBuilt("BtlCalcTriggerData::IsQualitiedTriggerPartyAttrNumUnder");
    return {};
}
auto BtlCalcTriggerData::IsQualitiedTriggerPartyAtkTypeNumOver(int32_t /*value*/, const BtlCalcTeamMain& /*team*/)
    -> bool {
    NotBuilt("BtlCalcTriggerData::IsQualitiedTriggerPartyAtkTypeNumOver");
    return {};
}
auto BtlCalcTriggerData::IsQualitiedTriggerPartyAtkTypeNumUnder(int32_t /*value*/, const BtlCalcTeamMain& /*team*/)
    -> bool {
    NotBuilt("BtlCalcTriggerData::IsQualitiedTriggerPartyAtkTypeNumUnder");
    return {};
}
auto BtlCalcTriggerData::IsQualitiedTriggerPartyGenderNumOver(int32_t /*value*/, const BtlCalcTeamMain& /*team*/)
    -> bool {
    NotBuilt("BtlCalcTriggerData::IsQualitiedTriggerPartyGenderNumOver");
    return {};
}
auto BtlCalcTriggerData::IsQualitiedTriggerPartyGenderNumUnder(int32_t /*value*/, const BtlCalcTeamMain& /*team*/)
    -> bool {
    NotBuilt("BtlCalcTriggerData::IsQualitiedTriggerPartyGenderNumUnder");
    return {};
}

#include "battle/core/BtlCalcUnitAbility.h"

#include "battle/core/BtlCalcBattleMain.h"

BtlCalcUnitAbility::BtlCalcUnitAbility(BtlCalcUnitMain& unitMain, bool equipFg)
    : m_CalcMain(unitMain.m_CalcMain), m_UnitMain(&unitMain), m_EquipFg(equipFg) {}

auto BtlCalcUnitAbility::SetAbilityDataClear() -> void { NotBuilt("BtlCalcUnitAbility::SetAbilityDataClear"); }
auto BtlCalcUnitAbility::SetAbilityData(int32_t /*abilityId*/, int32_t /*level*/, bool /*potential*/) -> void {
    NotBuilt("BtlCalcUnitAbility::SetAbilityData");
}
auto BtlCalcUnitAbility::SetEquipAbilityData(int32_t /*equipId*/, int32_t /*level*/) -> void {
    NotBuilt("BtlCalcUnitAbility::SetEquipAbilityData");
}
auto BtlCalcUnitAbility::ReqReawakeAbility(int32_t /*effectIndex*/) -> void {
    NotBuilt("BtlCalcUnitAbility::ReqReawakeAbility");
}
auto BtlCalcUnitAbility::ContAbilityActivateCheck(float /*frameSec*/, bool /*opening*/) -> void {
    NotBuilt("BtlCalcUnitAbility::ContAbilityActivateCheck");
}
auto BtlCalcUnitAbility::ContAbilityUpdate(float /*frameSec*/) -> void {
    NotBuilt("BtlCalcUnitAbility::ContAbilityUpdate");
}
auto BtlCalcUnitAbility::SetAbilityActivate(float /*frameSec*/, bool /*keepFg*/, int32_t /*abilityId*/,
                                            int32_t /*level*/) -> void {
    NotBuilt("BtlCalcUnitAbility::SetAbilityActivate");
}
auto BtlCalcUnitAbility::SetAbilityActivateReq(int32_t /*effectIndex*/, int32_t /*targetType*/, int32_t /*targetMax*/,
                                               int32_t /*abilityId*/) -> void {
    NotBuilt("BtlCalcUnitAbility::SetAbilityActivateReq");
}
auto BtlCalcUnitAbility::SetAbilityActivateSet(int32_t /*side*/, int32_t /*unitPos*/, const ActivateSet& /*set*/)
    -> void {
    NotBuilt("BtlCalcUnitAbility::SetAbilityActivateSet");
}
auto BtlCalcUnitAbility::ContAbilityCoolTimeUpdate(float /*frameSec*/) -> void {
    NotBuilt("BtlCalcUnitAbility::ContAbilityCoolTimeUpdate");
}
auto BtlCalcUnitAbility::IsOpeningAbility(int32_t /*priority*/) const -> bool {
    NotBuilt("BtlCalcUnitAbility::IsOpeningAbility");
    return {};
}
auto BtlCalcUnitAbility::ContOpeningAbilityActivateCheckAndUpdate(float /*frameSec*/, int32_t /*priority*/) -> void {
    NotBuilt("BtlCalcUnitAbility::ContOpeningAbilityActivateCheckAndUpdate");
}

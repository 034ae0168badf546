#include "battle/core/BtlCalcUnitAbility.h"

#include "battle/core/BtlCalcBattleMain.h"

auto BtlCalcUnitAbility::SetEffectActivateCheck(bool& /*keepFg*/, float /*frameSec*/) -> bool {
    NotBuilt("BtlCalcUnitAbility::SetEffectActivateCheck");
    return {};
}
auto BtlCalcUnitAbility::IsAlwaysActiveBuff(int32_t /*triggerType*/) -> bool {
    NotBuilt("BtlCalcUnitAbility::IsAlwaysActiveBuff");
    return {};
}
auto BtlCalcUnitAbility::GetAbnormalStateNum(int32_t /*triggerType*/, int32_t /*value*/) const -> int32_t {
    NotBuilt("BtlCalcUnitAbility::GetAbnormalStateNum");
    return {};
}
auto BtlCalcUnitAbility::GetSpecialEffStateNum(int32_t /*triggerType*/, int32_t /*value*/) const -> int32_t {
    NotBuilt("BtlCalcUnitAbility::GetSpecialEffStateNum");
    return {};
}
auto BtlCalcUnitAbility::GetAtkTypeNum(int32_t /*triggerType*/, int32_t /*value*/) const -> int32_t {
    NotBuilt("BtlCalcUnitAbility::GetAtkTypeNum");
    return {};
}
auto BtlCalcUnitAbility::GetEffectUnitNum(int32_t /*triggerType*/, int32_t /*value*/) const -> int32_t {
    NotBuilt("BtlCalcUnitAbility::GetEffectUnitNum");
    return {};
}

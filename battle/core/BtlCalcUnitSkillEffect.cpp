#include "battle/core/BtlCalcUnitSkill.h"

#include "battle/core/BtlCalcBattleMain.h"

auto BtlCalcUnitSkill::SetHpRecoverCalc() -> void { NotBuilt("BtlCalcUnitSkill::SetHpRecoverCalc"); }
auto BtlCalcUnitSkill::GetHealAmount() const -> int32_t {
    NotBuilt("BtlCalcUnitSkill::GetHealAmount");
    return {};
}
auto BtlCalcUnitSkill::SetBuffEffectCalc() -> void { NotBuilt("BtlCalcUnitSkill::SetBuffEffectCalc"); }
auto BtlCalcUnitSkill::SetOtherEffectCalc(int32_t /*actionType*/) -> void {
    NotBuilt("BtlCalcUnitSkill::SetOtherEffectCalc");
}
auto BtlCalcUnitSkill::SetActionActivate() -> void { NotBuilt("BtlCalcUnitSkill::SetActionActivate"); }

#include "battle/core/BtlCalcUnitMain.h"

#include "battle/core/BtlCalcBattleMain.h"

auto BtlCalcUnitMain::ContAbilityActivateCheck() -> void { NotBuilt("BtlCalcUnitMain::ContAbilityActivateCheck"); }
auto BtlCalcUnitMain::ContAbilityUpdate() -> void { NotBuilt("BtlCalcUnitMain::ContAbilityUpdate"); }
auto BtlCalcUnitMain::LastAbilityCheck() -> void { NotBuilt("BtlCalcUnitMain::LastAbilityCheck"); }
auto BtlCalcUnitMain::LastAbilityUpdate() -> void { NotBuilt("BtlCalcUnitMain::LastAbilityUpdate"); }
auto BtlCalcUnitMain::ContOpeningAbilityActivateCheckAndUpdate(int32_t /*priority*/) -> void {
    NotBuilt("BtlCalcUnitMain::ContOpeningAbilityActivateCheckAndUpdate");
}
auto BtlCalcUnitMain::ContOpeningAbilityEnd() -> void { NotBuilt("BtlCalcUnitMain::ContOpeningAbilityEnd"); }
auto BtlCalcUnitMain::GetAbilityLevel(int32_t /*abilityId*/) const -> int32_t {
    NotBuilt("BtlCalcUnitMain::GetAbilityLevel");
    return {};
}

#include "battle/core/BtlCalcUnitMain.h"

#include "battle/core/BtlCalcBattleMain.h"

auto BtlCalcUnitMain::ContAbnormalStateCheck() -> void { NotBuilt("BtlCalcUnitMain::ContAbnormalStateCheck"); }
auto BtlCalcUnitMain::ContSpecialEffStateCheck() -> void { NotBuilt("BtlCalcUnitMain::ContSpecialEffStateCheck"); }
auto BtlCalcUnitMain::ChkAbnormalStateCheck(int32_t /*state*/) const -> bool {
    NotBuilt("BtlCalcUnitMain::ChkAbnormalStateCheck");
    return {};
}
auto BtlCalcUnitMain::ChkSpeciallEffStateCheck(int32_t /*state*/) const -> bool {
    NotBuilt("BtlCalcUnitMain::ChkSpeciallEffStateCheck");
    return {};
}
auto BtlCalcUnitMain::CheckRestranintAndProcForBattleSkill() -> bool {
    NotBuilt("BtlCalcUnitMain::CheckRestranintAndProcForBattleSkill");
    return {};
}
auto BtlCalcUnitMain::CheckFascinationAndProcForBattleSkill() -> bool {
    NotBuilt("BtlCalcUnitMain::CheckFascinationAndProcForBattleSkill");
    return {};
}
auto BtlCalcUnitMain::CheckFearAndProc(int32_t /*actionType*/) -> bool {
    NotBuilt("BtlCalcUnitMain::CheckFearAndProc");
    return {};
}
auto BtlCalcUnitMain::CheckRestranintAndProcForHeatAction() -> bool {
    NotBuilt("BtlCalcUnitMain::CheckRestranintAndProcForHeatAction");
    return {};
}
auto BtlCalcUnitMain::CheckFascinationAndProcForHeatAction() -> bool {
    NotBuilt("BtlCalcUnitMain::CheckFascinationAndProcForHeatAction");
    return {};
}
auto BtlCalcUnitMain::CheckDrunkAndProcForHeatAction() -> bool {
    NotBuilt("BtlCalcUnitMain::CheckDrunkAndProcForHeatAction");
    return {};
}
auto BtlCalcUnitMain::SwitchingConfusionAndFascination(int32_t /*effect*/) -> void {
    NotBuilt("BtlCalcUnitMain::SwitchingConfusionAndFascination");
}
auto BtlCalcUnitMain::SwitchingDraknessAndFear(int32_t /*effect*/) -> void {
    NotBuilt("BtlCalcUnitMain::SwitchingDraknessAndFear");
}
auto BtlCalcUnitMain::ClearSpecialEffect(int32_t /*kind*/) -> void { NotBuilt("BtlCalcUnitMain::ClearSpecialEffect"); }
auto BtlCalcUnitMain::GetStateAbnormalityPer(int32_t /*effect*/) const -> int32_t {
    NotBuilt("BtlCalcUnitMain::GetStateAbnormalityPer");
    return {};
}
auto BtlCalcUnitMain::GetSpecialEffectPer(int32_t /*effect*/) const -> int32_t {
    NotBuilt("BtlCalcUnitMain::GetSpecialEffectPer");
    return {};
}

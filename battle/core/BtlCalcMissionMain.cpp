#include "battle/core/BtlCalcMissionMain.h"

#include "battle/core/BtlCalcBattleMain.h"

auto BtlCalcMissionMain::SetMissionId(int32_t /*listNo*/, int32_t /*type*/, int32_t /*value*/, bool /*achievedBefore*/)
    -> void {
    NotBuilt("BtlCalcMissionMain::SetMissionId");
}
auto BtlCalcMissionMain::ContInitQuestStart() -> void { NotBuilt("BtlCalcMissionMain::ContInitQuestStart"); }
auto BtlCalcMissionMain::SetDeadData(int32_t /*teamNo*/, const std::array<int32_t, 5>& /*skillIds*/) -> void {
    NotBuilt("BtlCalcMissionMain::SetDeadData");
}
auto BtlCalcMissionMain::SetWaveFinishMain() -> void { NotBuilt("BtlCalcMissionMain::SetWaveFinishMain"); }
auto BtlCalcMissionMain::SetEnemyHeatActionNumAdd() -> void {
    NotBuilt("BtlCalcMissionMain::SetEnemyHeatActionNumAdd");
}
auto BtlCalcMissionMain::SetBreakNumAdd() -> void { NotBuilt("BtlCalcMissionMain::SetBreakNumAdd"); }
auto BtlCalcMissionMain::ContQuestWinMain() -> void { NotBuilt("BtlCalcMissionMain::ContQuestWinMain"); }
auto BtlCalcMissionMain::Add(int32_t /*type*/, int32_t /*value*/) -> void { NotBuilt("BtlCalcMissionMain::Add"); }
auto BtlCalcMissionMain::ChkClear(const BtlCalcMissionData& /*data*/) const -> bool {
    NotBuilt("BtlCalcMissionMain::ChkClear");
    return {};
}

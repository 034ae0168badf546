#include "battle/core/BtlCalcCpuMain.h"

#include "battle/core/BtlCalcBattleMain.h"

auto BtlCalcCpuMain::ContAiEnemyHeatActionCheck(int32_t /*unitPos*/) -> bool {
    NotBuilt("BtlCalcCpuMain::ContAiEnemyHeatActionCheck");
    return {};
}
auto BtlCalcCpuMain::ContAiEnemyHeatActionUseCheck(int32_t /*unitPos*/) -> bool {
    NotBuilt("BtlCalcCpuMain::ContAiEnemyHeatActionUseCheck");
    return {};
}
auto BtlCalcCpuMain::AddHeatUseNum(int32_t /*unitPos*/, int32_t /*heatType*/) -> void {
    NotBuilt("BtlCalcCpuMain::AddHeatUseNum");
}

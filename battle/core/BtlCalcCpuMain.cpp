#include "battle/core/BtlCalcCpuMain.h"

#include "battle/core/BtlCalcBattleMain.h"
#include "battle/core/BtlCalcHeatActionAI.h"

BtlCalcCpuMain::BtlCalcCpuMain(BtlCalcTeamMain& teamMain) : m_CalcMain(teamMain.m_CalcMain), m_TeamMain(&teamMain) {}

BtlCalcCpuMain::~BtlCalcCpuMain() = default;

auto BtlCalcCpuMain::InitAll() -> void { NotBuilt("BtlCalcCpuMain::InitAll"); }
auto BtlCalcCpuMain::ContInitWaveStart() -> void { NotBuilt("BtlCalcCpuMain::ContInitWaveStart"); }
auto BtlCalcCpuMain::ContMain() -> void { NotBuilt("BtlCalcCpuMain::ContMain"); }
auto BtlCalcCpuMain::ContAiNormalAttackCheck(int32_t /*unitPos*/) const -> bool {
    NotBuilt("BtlCalcCpuMain::ContAiNormalAttackCheck");
    return {};
}
auto BtlCalcCpuMain::ContAiSkillAttackCheck(int32_t /*unitPos*/, int32_t& /*targetPos*/) -> bool {
    NotBuilt("BtlCalcCpuMain::ContAiSkillAttackCheck");
    return {};
}
auto BtlCalcCpuMain::ContSpBattleStartBSAction() -> void { NotBuilt("BtlCalcCpuMain::ContSpBattleStartBSAction"); }
auto BtlCalcCpuMain::ContAiSemiMain() -> void { NotBuilt("BtlCalcCpuMain::ContAiSemiMain"); }
auto BtlCalcCpuMain::ContAiManualMain() -> void { NotBuilt("BtlCalcCpuMain::ContAiManualMain"); }
auto BtlCalcCpuMain::ContAiAutoMain() -> void { NotBuilt("BtlCalcCpuMain::ContAiAutoMain"); }
auto BtlCalcCpuMain::ContAiEnemyMain() -> void { NotBuilt("BtlCalcCpuMain::ContAiEnemyMain"); }
auto BtlCalcCpuMain::ContCheckAutoHeatForDrunkBuff() -> void {
    NotBuilt("BtlCalcCpuMain::ContCheckAutoHeatForDrunkBuff");
}
auto BtlCalcCpuMain::CheckEnemyAutoHeatForDrunkBuff(bool& /*powerUp*/) -> int32_t {
    NotBuilt("BtlCalcCpuMain::CheckEnemyAutoHeatForDrunkBuff");
    return {};
}
auto BtlCalcCpuMain::CheckEnemyForceInvokeHeatAction(bool& /*powerUp*/) const -> int32_t {
    NotBuilt("BtlCalcCpuMain::CheckEnemyForceInvokeHeatAction");
    return {};
}
auto BtlCalcCpuMain::GetAiAtkTargetMain(int32_t /*unitPos*/) -> int32_t {
    NotBuilt("BtlCalcCpuMain::GetAiAtkTargetMain");
    return {};
}
auto BtlCalcCpuMain::GetAiAtkTargetRandom(bool /*exclude*/) -> int32_t {
    NotBuilt("BtlCalcCpuMain::GetAiAtkTargetRandom");
    return {};
}
auto BtlCalcCpuMain::GetRandomUnitPos(const BtlCalcTeamMain& /*team*/) -> int32_t {
    NotBuilt("BtlCalcCpuMain::GetRandomUnitPos");
    return {};
}
auto BtlCalcCpuMain::GetAiEnemyNormalAttackTarget(int32_t /*unitPos*/, bool /*heatAction*/) -> int32_t {
    NotBuilt("BtlCalcCpuMain::GetAiEnemyNormalAttackTarget");
    return {};
}
auto BtlCalcCpuMain::GetEnableAutoHeatList() -> std::vector<EnableAutoHeatList> {
    NotBuilt("BtlCalcCpuMain::GetEnableAutoHeatList");
    return {};
}
auto BtlCalcCpuMain::PickRandom(const std::vector<int32_t>& /*positions*/) -> int32_t {
    NotBuilt("BtlCalcCpuMain::PickRandom");
    return {};
}
auto BtlCalcCpuMain::GetAiAtkTargetFromType(int32_t /*unitPos*/, int32_t /*type*/, int32_t /*value*/, bool& /*final*/)
    -> int32_t {
    NotBuilt("BtlCalcCpuMain::GetAiAtkTargetFromType");
    return {};
}

#include "battle/core/BtlCalcCpuMain.h"

#include "battle/core/BtlCalcBattleMain.h"

auto BtlCalcCpuMain::ContAiAutoHeatActionCheck(int32_t& /*targetPos*/, bool& /*powerUp*/) -> int32_t {
    NotBuilt("BtlCalcCpuMain::ContAiAutoHeatActionCheck");
    return {};
}
auto BtlCalcCpuMain::ContAiAutoHeatActionScore(bool /*powerUp*/) -> bool {
    NotBuilt("BtlCalcCpuMain::ContAiAutoHeatActionScore");
    return {};
}
auto BtlCalcCpuMain::ContAiAutoHeatActionScoreRecoverHpSolo(int32_t /*damageMax*/, bool /*powerUp*/) -> void {
    NotBuilt("BtlCalcCpuMain::ContAiAutoHeatActionScoreRecoverHpSolo");
}
auto BtlCalcCpuMain::ContAiAutoHeatActionScoreRecoverHpRange(int32_t /*damageMax*/, bool /*powerUp*/) -> void {
    NotBuilt("BtlCalcCpuMain::ContAiAutoHeatActionScoreRecoverHpRange");
}
auto BtlCalcCpuMain::ContAiAutoHeatActionTimeMiddle(int32_t& /*targetPos*/, bool /*early*/) -> int32_t {
    NotBuilt("BtlCalcCpuMain::ContAiAutoHeatActionTimeMiddle");
    return {};
}
auto BtlCalcCpuMain::ContAiAutoHeatActionRecoverRange() -> int32_t {
    NotBuilt("BtlCalcCpuMain::ContAiAutoHeatActionRecoverRange");
    return {};
}
auto BtlCalcCpuMain::ContAiAutoHeatActionRevival(int32_t& /*targetPos*/) -> int32_t {
    NotBuilt("BtlCalcCpuMain::ContAiAutoHeatActionRevival");
    return {};
}
auto BtlCalcCpuMain::ContAiAutoHeatActionRecoverSolo(int32_t& /*targetPos*/) -> int32_t {
    NotBuilt("BtlCalcCpuMain::ContAiAutoHeatActionRecoverSolo");
    return {};
}
auto BtlCalcCpuMain::ContAiAutoHeatActionProvocation() -> int32_t {
    NotBuilt("BtlCalcCpuMain::ContAiAutoHeatActionProvocation");
    return {};
}
auto BtlCalcCpuMain::ContAiAutoHeatActionAttackRange(int32_t& /*later3*/, int32_t& /*later2*/) -> int32_t {
    NotBuilt("BtlCalcCpuMain::ContAiAutoHeatActionAttackRange");
    return {};
}
auto BtlCalcCpuMain::ContAiAutoHeatActionAttackSolo(int32_t& /*targetPos*/, int32_t& /*laterPos*/,
                                                    int32_t& /*laterTargetPos*/) -> int32_t {
    NotBuilt("BtlCalcCpuMain::ContAiAutoHeatActionAttackSolo");
    return {};
}
auto BtlCalcCpuMain::ContAiAutoHeatActionBuff(int32_t /*kind*/) -> int32_t {
    NotBuilt("BtlCalcCpuMain::ContAiAutoHeatActionBuff");
    return {};
}
auto BtlCalcCpuMain::ContAiAutoHeatActionDebuff(int32_t /*kind*/) -> int32_t {
    NotBuilt("BtlCalcCpuMain::ContAiAutoHeatActionDebuff");
    return {};
}
auto BtlCalcCpuMain::ContAiAutoHeatActionFinal(int32_t& /*targetPos*/) -> int32_t {
    NotBuilt("BtlCalcCpuMain::ContAiAutoHeatActionFinal");
    return {};
}
auto BtlCalcCpuMain::GetAttackDamage(int32_t /*unitPos*/, int32_t /*targetPos*/, const BtlSkillRecord& /*skill*/,
                                     int32_t /*skillLevel*/, int32_t /*attack*/, int32_t /*buff*/) const -> int32_t {
    NotBuilt("BtlCalcCpuMain::GetAttackDamage");
    return {};
}
auto BtlCalcCpuMain::GetSkillTargetNumber(bool /*enemySide*/, int32_t /*skillId*/) const -> int32_t {
    NotBuilt("BtlCalcCpuMain::GetSkillTargetNumber");
    return {};
}

#include "battle/core/BtlCalcHeatActionAI.h"

#include "battle/core/BtlCalcBattleMain.h"

auto BtlCalcHeatActionAI::Shuffle(std::vector<BtlCalcUnitMain*>& /*list*/) -> void {
    NotBuilt("BtlCalcHeatActionAI::Shuffle");
}
BtlCalcHeatActionPvPRandomOnceAI::BtlCalcHeatActionPvPRandomOnceAI(BtlCalcTeamMain& team, BtlCalcCore& calc)
    : BtlCalcHeatActionAI(team, calc) {
    NotBuilt("BtlCalcHeatActionPvPRandomOnceAI");
}

auto BtlCalcHeatActionPvPRandomOnceAI::HeatActionCheckInterval() const -> float {
    NotBuilt("BtlCalcHeatActionPvPRandomOnceAI::HeatActionCheckInterval");
    return {};
}
auto BtlCalcHeatActionPvPRandomOnceAI::CheckCanActivateHeatAction(bool& /*powerUp*/) -> int32_t {
    NotBuilt("BtlCalcHeatActionPvPRandomOnceAI::CheckCanActivateHeatAction");
    return {};
}
auto BtlCalcHeatActionPvPRandomOnceAI::SetPowerUpHeatActionFlgByRand() -> void {
    NotBuilt("BtlCalcHeatActionPvPRandomOnceAI::SetPowerUpHeatActionFlgByRand");
}
auto BtlCalcHeatActionPvPRandomOnceAI::GetPowerUpHeatActionFlg(int32_t /*slotId*/) -> bool {
    NotBuilt("BtlCalcHeatActionPvPRandomOnceAI::GetPowerUpHeatActionFlg");
    return {};
}
auto BtlCalcHeatActionPvPRandomOnceAI::CheckHeatActionGaugeSufficient(const BtlCalcUnitMain& /*unit*/) -> bool {
    NotBuilt("BtlCalcHeatActionPvPRandomOnceAI::CheckHeatActionGaugeSufficient");
    return {};
}
auto BtlCalcHeatActionPvPRandomOnceAI::LineFirstOrderUpAtBack() -> void {
    NotBuilt("BtlCalcHeatActionPvPRandomOnceAI::LineFirstOrderUpAtBack");
}
auto BtlCalcHeatActionPvPRandomOnceAI::CheckUnitCount() const -> bool {
    NotBuilt("BtlCalcHeatActionPvPRandomOnceAI::CheckUnitCount");
    return {};
}
auto BtlCalcHeatActionPvPRandomOnceAI::CheckCalcInterval() -> bool {
    NotBuilt("BtlCalcHeatActionPvPRandomOnceAI::CheckCalcInterval");
    return {};
}
auto BtlCalcHeatActionPvPRandomOnceAI::CheckDeadOrNonParticipation(const BtlCalcUnitMain& /*unit*/) -> bool {
    NotBuilt("BtlCalcHeatActionPvPRandomOnceAI::CheckDeadOrNonParticipation");
    return {};
}
auto BtlCalcHeatActionPvPRandomOnceAI::CheckHasHeatActionSkill(const BtlCalcUnitMain& /*unit*/) -> bool {
    NotBuilt("BtlCalcHeatActionPvPRandomOnceAI::CheckHasHeatActionSkill");
    return {};
}
auto BtlCalcHeatActionPvPRandomOnceAI::CheckHeatActionLevel(const BtlCalcUnitMain& /*unit*/) -> bool {
    NotBuilt("BtlCalcHeatActionPvPRandomOnceAI::CheckHeatActionLevel");
    return {};
}
auto BtlCalcHeatActionPvPRandomOnceAI::CheckHeatActionPosiFg(const BtlCalcUnitMain& /*unit*/) const -> bool {
    NotBuilt("BtlCalcHeatActionPvPRandomOnceAI::CheckHeatActionPosiFg");
    return {};
}
auto BtlCalcHeatActionPvPRandomOnceAI::CheckAbnormal(const BtlCalcUnitMain& /*unit*/) -> bool {
    NotBuilt("BtlCalcHeatActionPvPRandomOnceAI::CheckAbnormal");
    return {};
}
auto BtlCalcHeatActionPvPRandomOnceAI::CheckSpecialEffect(const BtlCalcUnitMain& /*unit*/) -> bool {
    NotBuilt("BtlCalcHeatActionPvPRandomOnceAI::CheckSpecialEffect");
    return {};
}
auto BtlCalcHeatActionPvPRandomOnceAI::DecideHeacActionActionableUnitPos(const BtlCalcUnitMain& /*unit*/,
                                                                         bool& /*powerUp*/) -> int32_t {
    NotBuilt("BtlCalcHeatActionPvPRandomOnceAI::DecideHeacActionActionableUnitPos");
    return {};
}
auto BtlCalcHeatActionPvPRandomOnceAndHeatGaugeOrMoreAI::CheckHeatActionGaugeSufficient(const BtlCalcUnitMain& /*unit*/)
    -> bool {
    NotBuilt("BtlCalcHeatActionPvPRandomOnceAndHeatGaugeOrMoreAI::CheckHeatActionGaugeSufficient");
    return {};
}

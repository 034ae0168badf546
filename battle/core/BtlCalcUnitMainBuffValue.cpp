#include "battle/core/BtlCalcUnitMain.h"

#include "battle/core/BtlCalcBattleMain.h"

auto BtlCalcUnitMain::GetBuffEffectValue(int32_t /*effect*/, int32_t& /*level*/, int32_t& /*fix*/,
                                         int32_t /*skillType*/) const -> bool {
    NotBuilt("BtlCalcUnitMain::GetBuffEffectValue");
    return {};
}
auto BtlCalcUnitMain::ChkBuffEffect(int32_t /*effect*/) const -> bool {
    NotBuilt("BtlCalcUnitMain::ChkBuffEffect");
    return {};
}
auto BtlCalcUnitMain::GetBuffEffectValueAddFix(int32_t& /*level*/, int32_t /*effect*/, int32_t /*skillType*/,
                                               int32_t /*fix*/) const -> bool {
    NotBuilt("BtlCalcUnitMain::GetBuffEffectValueAddFix");
    return {};
}
auto BtlCalcUnitMain::GetBuffLevel(int32_t /*effect*/) const -> int32_t {
    NotBuilt("BtlCalcUnitMain::GetBuffLevel");
    return {};
}
auto BtlCalcUnitMain::GetBuffFix(int32_t /*effect*/) const -> int32_t {
    NotBuilt("BtlCalcUnitMain::GetBuffFix");
    return {};
}
auto BtlCalcUnitMain::GetBuffLevelOf(int32_t /*effect*/, int32_t /*fix*/) const -> int32_t {
    NotBuilt("BtlCalcUnitMain::GetBuffLevelOf");
    return {};
}
auto BtlCalcUnitMain::ChkBuffEffectAny(std::initializer_list<int32_t> /*effects*/) const -> bool {
    NotBuilt("BtlCalcUnitMain::ChkBuffEffectAny");
    return {};
}
auto BtlCalcUnitMain::GetBuffEffectAttackPow() const -> float {
    NotBuilt("BtlCalcUnitMain::GetBuffEffectAttackPow");
    return {};
}
auto BtlCalcUnitMain::GetBuffEffectDefensePow() const -> float {
    NotBuilt("BtlCalcUnitMain::GetBuffEffectDefensePow");
    return {};
}
auto BtlCalcUnitMain::GetBuffEffectSpeedPow() const -> float {
    NotBuilt("BtlCalcUnitMain::GetBuffEffectSpeedPow");
    return {};
}
auto BtlCalcUnitMain::BaseParamPlusSkillEffProc(int32_t /*effect*/, int32_t /*value*/) -> void {
    NotBuilt("BtlCalcUnitMain::BaseParamPlusSkillEffProc");
}
auto BtlCalcUnitMain::GetInflictBuffPer(int32_t /*state*/) const -> int32_t {
    NotBuilt("BtlCalcUnitMain::GetInflictBuffPer");
    return {};
}
auto BtlCalcUnitMain::GetInflictSpacialBuffPer(int32_t /*state*/) const -> int32_t {
    NotBuilt("BtlCalcUnitMain::GetInflictSpacialBuffPer");
    return {};
}
auto BtlCalcUnitMain::GetAddAttackBuffCorrectionRate(int32_t /*effect*/) const -> int32_t {
    NotBuilt("BtlCalcUnitMain::GetAddAttackBuffCorrectionRate");
    return {};
}
auto BtlCalcUnitMain::ContBuffEffectHpTimeRecover(const BtlBuffEffect& /*entry*/, int32_t /*oldRest*/) -> void {
    NotBuilt("BtlCalcUnitMain::ContBuffEffectHpTimeRecover");
}
auto BtlCalcUnitMain::ContBuffEffectHpTimeDamage(const BtlBuffEffect& /*entry*/, int32_t /*oldRest*/) -> void {
    NotBuilt("BtlCalcUnitMain::ContBuffEffectHpTimeDamage");
}
auto BtlCalcUnitMain::ContBuffEffectHeatGaugeTimeAdd(const BtlBuffEffect& /*entry*/, int32_t /*oldRest*/) -> void {
    NotBuilt("BtlCalcUnitMain::ContBuffEffectHeatGaugeTimeAdd");
}

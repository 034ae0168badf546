#include "battle/core/BtlCalcUnitMain.h"

#include "battle/core/BtlCalcBattleMain.h"

auto BtlCalcUnitMain::ChkUnitStop() const -> bool {
    NotBuilt("BtlCalcUnitMain::ChkUnitStop");
    return {};
}
auto BtlCalcUnitMain::InitActGaugeAddNormalAtk() -> void { NotBuilt("BtlCalcUnitMain::InitActGaugeAddNormalAtk"); }
auto BtlCalcUnitMain::SetActGaugeAddRealtime() -> void { NotBuilt("BtlCalcUnitMain::SetActGaugeAddRealtime"); }
auto BtlCalcUnitMain::SetActGaugeAdd(float /*amount*/) -> void { NotBuilt("BtlCalcUnitMain::SetActGaugeAdd"); }
auto BtlCalcUnitMain::SetActGaugeAddAttackNormal(int32_t /*percent*/) -> void {
    NotBuilt("BtlCalcUnitMain::SetActGaugeAddAttackNormal");
}
auto BtlCalcUnitMain::SetActGaugeClear() -> void { NotBuilt("BtlCalcUnitMain::SetActGaugeClear"); }
auto BtlCalcUnitMain::SetBreakGaugeNow(int32_t /*value*/) -> void { NotBuilt("BtlCalcUnitMain::SetBreakGaugeNow"); }
auto BtlCalcUnitMain::SetBreakGaugeAdd(int32_t /*amount*/) -> void { NotBuilt("BtlCalcUnitMain::SetBreakGaugeAdd"); }
auto BtlCalcUnitMain::SetBreakStatStart() -> void { NotBuilt("BtlCalcUnitMain::SetBreakStatStart"); }
auto BtlCalcUnitMain::SetBreakStatClear(bool /*anime*/) -> void { NotBuilt("BtlCalcUnitMain::SetBreakStatClear"); }
auto BtlCalcUnitMain::ContBreakStatUpdate() -> void { NotBuilt("BtlCalcUnitMain::ContBreakStatUpdate"); }
auto BtlCalcUnitMain::ContSkillAttackCoolUpdate() -> void { NotBuilt("BtlCalcUnitMain::ContSkillAttackCoolUpdate"); }
auto BtlCalcUnitMain::SetSkillAttackCoolSec(int32_t /*milli*/) -> void {
    NotBuilt("BtlCalcUnitMain::SetSkillAttackCoolSec");
}
auto BtlCalcUnitMain::SetHeatActionCoolSec(int32_t /*milli*/) -> void {
    NotBuilt("BtlCalcUnitMain::SetHeatActionCoolSec");
}
auto BtlCalcUnitMain::SetSkillAttackCoolStartRandom() -> void {
    NotBuilt("BtlCalcUnitMain::SetSkillAttackCoolStartRandom");
}
auto BtlCalcUnitMain::SetSkillCoolTimeValuePer(int32_t /*value*/, bool /*effect*/) -> void {
    NotBuilt("BtlCalcUnitMain::SetSkillCoolTimeValuePer");
}
auto BtlCalcUnitMain::SetSkillCoolTimeValueSec(int32_t /*value*/, bool /*effect*/) -> void {
    NotBuilt("BtlCalcUnitMain::SetSkillCoolTimeValueSec");
}
auto BtlCalcUnitMain::SetHeatActionCoolTimeValuePer(int32_t /*value*/, bool /*effect*/) -> void {
    NotBuilt("BtlCalcUnitMain::SetHeatActionCoolTimeValuePer");
}
auto BtlCalcUnitMain::SetHeatActionCoolTimeValueSec(int32_t /*value*/, bool /*effect*/) -> void {
    NotBuilt("BtlCalcUnitMain::SetHeatActionCoolTimeValueSec");
}
auto BtlCalcUnitMain::GetHeatActionCoolTimeRate(int32_t /*percent*/) const -> float {
    NotBuilt("BtlCalcUnitMain::GetHeatActionCoolTimeRate");
    return {};
}

#include "battle/core/BtlCalcUnitMain.h"

#include "battle/core/BtlCalcBattleMain.h"

auto BtlCalcUnitMain::ContSkillAttackPosiCheck() -> void { NotBuilt("BtlCalcUnitMain::ContSkillAttackPosiCheck"); }
auto BtlCalcUnitMain::ContHeatActionPosiCheck() -> void { NotBuilt("BtlCalcUnitMain::ContHeatActionPosiCheck"); }
auto BtlCalcUnitMain::SetActionReq(int32_t /*type*/, int32_t /*targetPos*/, bool /*powerUp*/) -> bool {
    NotBuilt("BtlCalcUnitMain::SetActionReq");
    return {};
}
auto BtlCalcUnitMain::SetSqBattleStartBSActionReq(int32_t /*targetPos*/) -> bool {
    NotBuilt("BtlCalcUnitMain::SetSqBattleStartBSActionReq");
    return {};
}
auto BtlCalcUnitMain::SetActionActivateReq(int32_t /*type*/, int32_t /*targetPos*/) -> void {
    NotBuilt("BtlCalcUnitMain::SetActionActivateReq");
}
auto BtlCalcUnitMain::SetActionActivate(int32_t /*skillId*/, int32_t /*skillLevel*/, float /*per*/) -> void {
    NotBuilt("BtlCalcUnitMain::SetActionActivate");
}
auto BtlCalcUnitMain::ContActionReqMain(int32_t /*skillId*/, int32_t /*skillLevel*/, float /*per*/) -> void {
    NotBuilt("BtlCalcUnitMain::ContActionReqMain");
}
auto BtlCalcUnitMain::GetActionTypeToSkillId(int32_t /*type*/, int32_t& /*skillId*/, int32_t& /*skillLevel*/) const
    -> void {
    NotBuilt("BtlCalcUnitMain::GetActionTypeToSkillId");
}
auto BtlCalcUnitMain::GetSkillLevel(int32_t /*skillId*/) const -> int32_t {
    NotBuilt("BtlCalcUnitMain::GetSkillLevel");
    return {};
}
auto BtlCalcUnitMain::GetActionHeatGaugeAdd(int32_t /*skillId*/, int32_t /*actionType*/) -> float {
    NotBuilt("BtlCalcUnitMain::GetActionHeatGaugeAdd");
    return {};
}
auto BtlCalcUnitMain::GetHeatActionGaugeUse(bool /*powerUp*/) const -> int32_t {
    NotBuilt("BtlCalcUnitMain::GetHeatActionGaugeUse");
    return {};
}
auto BtlCalcUnitMain::CheckImpossibleSkillAttackByEffect() const -> bool {
    NotBuilt("BtlCalcUnitMain::CheckImpossibleSkillAttackByEffect");
    return {};
}
auto BtlCalcUnitMain::SetHeatActionChargeStart() -> void { NotBuilt("BtlCalcUnitMain::SetHeatActionChargeStart"); }
auto BtlCalcUnitMain::ContHeatActionChargeUpdate() -> bool {
    NotBuilt("BtlCalcUnitMain::ContHeatActionChargeUpdate");
    return {};
}
auto BtlCalcUnitMain::SetHeatActionCancel() -> void { NotBuilt("BtlCalcUnitMain::SetHeatActionCancel"); }
auto BtlCalcUnitMain::SetForceInvokeHeatActionPriority(int32_t /*priority*/, bool /*powerUp*/) -> void {
    NotBuilt("BtlCalcUnitMain::SetForceInvokeHeatActionPriority");
}
auto BtlCalcUnitMain::SetActionDropped(int32_t /*type*/) -> void { NotBuilt("BtlCalcUnitMain::SetActionDropped"); }

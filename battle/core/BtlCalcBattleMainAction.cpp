#include "battle/core/BtlCalcBattleMain.h"

auto BtlCalcBattleMain::SetActionListReq(int32_t /*teamNo*/, int32_t /*unitPos*/, int32_t /*type*/,
                                         int32_t /*targetPos*/) -> void {
    NotBuilt("BtlCalcBattleMain::SetActionListReq");
}
auto BtlCalcBattleMain::SetActionListReqForCounter(int32_t /*teamNo*/, int32_t /*unitPos*/, int32_t /*targetTeamNo*/,
                                                   int32_t /*targetPos*/, bool /*byDefence*/) -> void {
    NotBuilt("BtlCalcBattleMain::SetActionListReqForCounter");
}
auto BtlCalcBattleMain::SetActionListReqForActAbilityBySkillMaster(int32_t /*teamNo*/, int32_t /*unitPos*/,
                                                                   int32_t /*skillId*/, int32_t /*skillLevel*/,
                                                                   bool /*withMotion*/) -> void {
    NotBuilt("BtlCalcBattleMain::SetActionListReqForActAbilityBySkillMaster");
}
auto BtlCalcBattleMain::SetSpBattleStartBSActionList(int32_t /*teamNo*/, int32_t /*unitPos*/, int32_t /*targetPos*/,
                                                     int32_t /*order*/) -> void {
    NotBuilt("BtlCalcBattleMain::SetSpBattleStartBSActionList");
}
auto BtlCalcBattleMain::CancelActionList(int32_t /*teamNo*/, int32_t /*unitPos*/, int32_t /*type*/, bool /*single*/)
    -> bool {
    NotBuilt("BtlCalcBattleMain::CancelActionList");
    return {};
}
auto BtlCalcBattleMain::CancelSpBattleStartBSActionList(int32_t /*teamNo*/, int32_t /*unitPos*/, bool /*single*/)
    -> bool {
    NotBuilt("BtlCalcBattleMain::CancelSpBattleStartBSActionList");
    return {};
}
auto BtlCalcBattleMain::CheckActionListEntry(int32_t /*teamNo*/, int32_t /*unitPos*/, int32_t /*type*/) const -> bool {
    NotBuilt("BtlCalcBattleMain::CheckActionListEntry");
    return {};
}
auto BtlCalcBattleMain::ChkActionList(int32_t /*teamNo*/, int32_t /*unitPos*/) const -> int32_t {
    NotBuilt("BtlCalcBattleMain::ChkActionList");
    return {};
}
auto BtlCalcBattleMain::GetSpBattleStartBSActionCount() const -> int32_t {
    NotBuilt("BtlCalcBattleMain::GetSpBattleStartBSActionCount");
    return {};
}
auto BtlCalcBattleMain::GetCounterComboActionList(int32_t /*type*/, int32_t /*teamNo*/, int32_t /*unitPos*/,
                                                  int32_t /*targetPos*/, int32_t /*comboMax*/) -> int32_t {
    NotBuilt("BtlCalcBattleMain::GetCounterComboActionList");
    return {};
}
auto BtlCalcBattleMain::GetActionList(ActionRow& /*row*/) -> bool {
    NotBuilt("BtlCalcBattleMain::GetActionList");
    return {};
}
auto BtlCalcBattleMain::SetActionListClear() -> void { NotBuilt("BtlCalcBattleMain::SetActionListClear"); }
auto BtlCalcBattleMain::SetActionReq(int32_t /*teamNo*/, int32_t /*unitPos*/, int32_t /*type*/, int32_t /*targetPos*/,
                                     bool /*powerUp*/) -> bool {
    NotBuilt("BtlCalcBattleMain::SetActionReq");
    return {};
}
auto BtlCalcBattleMain::SetQteActionRequest(float /*per*/, int32_t /*targetPos*/) -> void {
    NotBuilt("BtlCalcBattleMain::SetQteActionRequest");
}
auto BtlCalcBattleMain::SetQteChargePer(int32_t /*per*/) -> void { NotBuilt("BtlCalcBattleMain::SetQteChargePer"); }
auto BtlCalcBattleMain::SetHeatQteMovieSec(float /*sec*/) -> void { NotBuilt("BtlCalcBattleMain::SetHeatQteMovieSec"); }
auto BtlCalcBattleMain::SetBtlItemSkillFinish(int32_t /*type*/) -> void {
    NotBuilt("BtlCalcBattleMain::SetBtlItemSkillFinish");
}
auto BtlCalcBattleMain::SetBtlItemSkillCancel() -> void { NotBuilt("BtlCalcBattleMain::SetBtlItemSkillCancel"); }
auto BtlCalcBattleMain::ContBattleActionRequestUpdate() -> void {
    NotBuilt("BtlCalcBattleMain::ContBattleActionRequestUpdate");
}
auto BtlCalcBattleMain::ContBattleActionActivate(float /*per*/) -> void {
    NotBuilt("BtlCalcBattleMain::ContBattleActionActivate");
}
auto BtlCalcBattleMain::GetCPUQteChargePer(int32_t /*skillId*/) const -> int32_t {
    NotBuilt("BtlCalcBattleMain::GetCPUQteChargePer");
    return {};
}
auto BtlCalcBattleMain::ContBuffFractureTrigger() -> void { NotBuilt("BtlCalcBattleMain::ContBuffFractureTrigger"); }
auto BtlCalcBattleMain::ContBuffDrunkTrigger() -> void { NotBuilt("BtlCalcBattleMain::ContBuffDrunkTrigger"); }
auto BtlCalcBattleMain::ContProcDiseaseInfection() -> void { NotBuilt("BtlCalcBattleMain::ContProcDiseaseInfection"); }
auto BtlCalcBattleMain::DeleteImpossibleSkillAttackInSpBattleStartBSActionList() -> void {
    NotBuilt("BtlCalcBattleMain::DeleteImpossibleSkillAttackInSpBattleStartBSActionList");
}
auto BtlCalcBattleMain::DeleteImpossibleSkillAttackInActionList() -> void {
    NotBuilt("BtlCalcBattleMain::DeleteImpossibleSkillAttackInActionList");
}
auto BtlCalcBattleMain::SetActionStart(ActionRow /*row*/) -> void { NotBuilt("BtlCalcBattleMain::SetActionStart"); }
auto BtlCalcBattleMain::DropAction(const ActionRow& /*row*/) -> void { NotBuilt("BtlCalcBattleMain::DropAction"); }

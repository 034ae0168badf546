#include "battle/core/BtlCalcUnitMain.h"

#include "battle/core/BtlCalcBattleMain.h"

auto BtlCalcUnitMain::SetBuffEffectList(const BuffAdd& /*add*/) -> void {
    NotBuilt("BtlCalcUnitMain::SetBuffEffectList");
}
auto BtlCalcUnitMain::ContBuffEffectUpdate() -> void { NotBuilt("BtlCalcUnitMain::ContBuffEffectUpdate"); }
auto BtlCalcUnitMain::ContBuffEffectRealtimeDelete() -> void {
    NotBuilt("BtlCalcUnitMain::ContBuffEffectRealtimeDelete");
}
auto BtlCalcUnitMain::SetBuffEffectClear() -> void { NotBuilt("BtlCalcUnitMain::SetBuffEffectClear"); }
auto BtlCalcUnitMain::SetBuffEffectClearOne(int32_t /*row*/) -> void {
    NotBuilt("BtlCalcUnitMain::SetBuffEffectClearOne");
}
auto BtlCalcUnitMain::SetBuffEffectClearByPlayer() -> void { NotBuilt("BtlCalcUnitMain::SetBuffEffectClearByPlayer"); }
auto BtlCalcUnitMain::SetBuffClear(int32_t /*target*/, bool /*checkOnly*/, bool /*force*/) -> bool {
    NotBuilt("BtlCalcUnitMain::SetBuffClear");
    return {};
}
auto BtlCalcUnitMain::SetBuffItemClear(int32_t /*effect*/) -> void { NotBuilt("BtlCalcUnitMain::SetBuffItemClear"); }
auto BtlCalcUnitMain::SetStatusPlusBuffClear() -> bool {
    NotBuilt("BtlCalcUnitMain::SetStatusPlusBuffClear");
    return {};
}
auto BtlCalcUnitMain::SetSpecifiedBuffClear(int32_t /*group*/) -> bool {
    NotBuilt("BtlCalcUnitMain::SetSpecifiedBuffClear");
    return {};
}
auto BtlCalcUnitMain::SetAbilityBuffCancel(int32_t /*teamNo*/, int32_t /*unitPos*/, int32_t /*abilityId*/) -> void {
    NotBuilt("BtlCalcUnitMain::SetAbilityBuffCancel");
}
auto BtlCalcUnitMain::ChkBuffEffectSubValueFix(int32_t /*effect*/, int32_t& /*level*/, int32_t& /*fix*/) -> bool {
    NotBuilt("BtlCalcUnitMain::ChkBuffEffectSubValueFix");
    return {};
}
auto BtlCalcUnitMain::ChkBuffEffectSubValueLvl(int32_t /*effect*/, int32_t /*fix*/, int32_t& /*level*/) -> bool {
    NotBuilt("BtlCalcUnitMain::ChkBuffEffectSubValueLvl");
    return {};
}
auto BtlCalcUnitMain::PlusBuffBarrier(int32_t /*fix*/, int32_t& /*amount*/) -> int32_t {
    NotBuilt("BtlCalcUnitMain::PlusBuffBarrier");
    return {};
}
auto BtlCalcUnitMain::ChkBuffBarrierMax(BtlBuffEffect& /*entry*/) const -> void {
    NotBuilt("BtlCalcUnitMain::ChkBuffBarrierMax");
}
auto BtlCalcUnitMain::ContBuffEffectFill() -> void { NotBuilt("BtlCalcUnitMain::ContBuffEffectFill"); }
auto BtlCalcUnitMain::ContBuffEffectListUseCheck() -> void { NotBuilt("BtlCalcUnitMain::ContBuffEffectListUseCheck"); }
auto BtlCalcUnitMain::SetEffectAbilityActivate(int32_t /*abilityId*/, int32_t /*effect*/, int32_t /*fix*/,
                                               int32_t /*level*/) -> void {
    NotBuilt("BtlCalcUnitMain::SetEffectAbilityActivate");
}
auto BtlCalcUnitMain::ContEffectAbilityActivateUpdate() -> void {
    NotBuilt("BtlCalcUnitMain::ContEffectAbilityActivateUpdate");
}
auto BtlCalcUnitMain::GetBuffEffectList(int32_t /*effect*/) -> BtlBuffEffect* {
    NotBuilt("BtlCalcUnitMain::GetBuffEffectList");
    return {};
}
auto BtlCalcUnitMain::GetBuffEffectList(int32_t /*effect*/) const -> const BtlBuffEffect* {
    NotBuilt("BtlCalcUnitMain::GetBuffEffectList");
    return {};
}
auto BtlCalcUnitMain::GetBuffEffectAllList(int32_t /*effect*/) -> std::vector<BtlBuffEffect*> {
    NotBuilt("BtlCalcUnitMain::GetBuffEffectAllList");
    return {};
}
auto BtlCalcUnitMain::GetBuffEffectFromListId(int32_t /*listId*/, int32_t /*skillType1*/, int32_t /*skillType2*/,
                                              int32_t& /*effect*/, int32_t& /*level*/) const -> bool {
    NotBuilt("BtlCalcUnitMain::GetBuffEffectFromListId");
    return {};
}
auto BtlCalcUnitMain::GetBuffEffectNewList(int32_t /*num*/, int32_t /*skillType1*/, int32_t /*skillType2*/) const
    -> std::vector<int32_t> {
    NotBuilt("BtlCalcUnitMain::GetBuffEffectNewList");
    return {};
}
auto BtlCalcUnitMain::ChkBuffIdentify(int32_t /*identity*/, bool /*withAbilities*/) const -> bool {
    NotBuilt("BtlCalcUnitMain::ChkBuffIdentify");
    return {};
}
auto BtlCalcUnitMain::GetRateInvalidForClearBuff(int32_t /*effect*/) const -> int32_t {
    NotBuilt("BtlCalcUnitMain::GetRateInvalidForClearBuff");
    return {};
}
auto BtlCalcUnitMain::WriteBuffEffect(int32_t /*row*/, const BtlBuffEffect& /*entry*/) -> void {
    NotBuilt("BtlCalcUnitMain::WriteBuffEffect");
}

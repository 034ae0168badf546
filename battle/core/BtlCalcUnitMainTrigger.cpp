#include "battle/core/BtlCalcUnitMain.h"

#include "battle/core/BtlCalcBattleMain.h"

auto BtlCalcUnitMain::ChkBuffAttackAfter(int32_t /*skillId*/, int32_t /*relTeam*/, int32_t /*unitPos*/) -> void {
    NotBuilt("BtlCalcUnitMain::ChkBuffAttackAfter");
}
auto BtlCalcUnitMain::CheckBossAbilityOnAllyAttack(int32_t /*teamNo*/) -> void {
    NotBuilt("BtlCalcUnitMain::CheckBossAbilityOnAllyAttack");
}
auto BtlCalcUnitMain::RecoveryOnAllyAttack(int32_t /*healPos*/, int32_t /*teamNo*/, int32_t /*bossPos*/,
                                           int32_t /*abilityIndex*/, int32_t /*effectIndex*/) -> void {
    NotBuilt("BtlCalcUnitMain::RecoveryOnAllyAttack");
}
auto BtlCalcUnitMain::ChkSkillEffectTrigger(bool& /*valueFg*/, int32_t& /*value*/, int32_t /*triggerType*/,
                                            int32_t /*triggerValue*/, int32_t /*level*/) -> bool {
    NotBuilt("BtlCalcUnitMain::ChkSkillEffectTrigger");
    return {};
}
auto BtlCalcUnitMain::ChkTriggerSituType(int32_t /*situType*/) const -> bool {
    NotBuilt("BtlCalcUnitMain::ChkTriggerSituType");
    return {};
}
auto BtlCalcUnitMain::GetSupportCharaConditionCount(int32_t /*triggerType*/, int32_t /*triggerValue*/) const
    -> int32_t {
    NotBuilt("BtlCalcUnitMain::GetSupportCharaConditionCount");
    return {};
}
auto BtlCalcUnitMain::OnUseHeatGaugeBuff() -> void { NotBuilt("BtlCalcUnitMain::OnUseHeatGaugeBuff"); }
auto BtlCalcUnitMain::CheckImmediatelyBeforeDeadTrigger() -> BtlCalcUnitAbility* {
    NotBuilt("BtlCalcUnitMain::CheckImmediatelyBeforeDeadTrigger");
    return {};
}
auto BtlCalcUnitMain::ChkBtlItemSkill() -> void { NotBuilt("BtlCalcUnitMain::ChkBtlItemSkill"); }

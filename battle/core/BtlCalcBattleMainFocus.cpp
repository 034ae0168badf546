#include "battle/core/BtlCalcBattleMain.h"

auto BtlCalcBattleMain::SetTargetUnitPos(int32_t /*teamNo*/, int32_t /*unitPos*/, bool /*release*/,
                                         bool /*randomSelect*/) -> void {
    NotBuilt("BtlCalcBattleMain::SetTargetUnitPos");
}
auto BtlCalcBattleMain::SetTarAllyUnitPos(int32_t /*teamNo*/, int32_t /*unitPos*/, bool /*release*/) -> void {
    NotBuilt("BtlCalcBattleMain::SetTarAllyUnitPos");
}
auto BtlCalcBattleMain::ContImpossibleTargetUpdate() -> void {
    NotBuilt("BtlCalcBattleMain::ContImpossibleTargetUpdate");
}
auto BtlCalcBattleMain::ContProvocationUpdate() -> void { NotBuilt("BtlCalcBattleMain::ContProvocationUpdate"); }
auto BtlCalcBattleMain::ContTeamProtectUpdate() -> void { NotBuilt("BtlCalcBattleMain::ContTeamProtectUpdate"); }
auto BtlCalcBattleMain::ContTargetUnitUpdate() -> void { NotBuilt("BtlCalcBattleMain::ContTargetUnitUpdate"); }
auto BtlCalcBattleMain::SetAbilityBuffCancel(int32_t /*teamNo1*/, int32_t /*unitPos1*/, int32_t /*teamNo2*/,
                                             int32_t /*unitPos2*/, int32_t /*abilityId*/) -> void {
    NotBuilt("BtlCalcBattleMain::SetAbilityBuffCancel");
}
auto BtlCalcBattleMain::GetCharaTypeNum(int32_t /*myTeamNo*/, int32_t /*triggerType*/, int32_t /*value*/) const
    -> int32_t {
    NotBuilt("BtlCalcBattleMain::GetCharaTypeNum");
    return {};
}
auto BtlCalcBattleMain::GetMyTeamCharaTypeNum(int32_t /*myTeamNo*/, int32_t /*typeValue*/) const -> int32_t {
    NotBuilt("BtlCalcBattleMain::GetMyTeamCharaTypeNum");
    return {};
}
auto BtlCalcBattleMain::GetEnemyTeamCharaTypeNum(int32_t /*myTeamNo*/, int32_t /*typeValue*/) const -> int32_t {
    NotBuilt("BtlCalcBattleMain::GetEnemyTeamCharaTypeNum");
    return {};
}
auto BtlCalcBattleMain::GetAtkTypeNum(int32_t /*myTeamNo*/, int32_t /*triggerType*/, int32_t /*value*/) const
    -> int32_t {
    NotBuilt("BtlCalcBattleMain::GetAtkTypeNum");
    return {};
}
auto BtlCalcBattleMain::GetUnitGenderNum(int32_t /*myTeamNo*/, int32_t /*triggerType*/) const -> int32_t {
    NotBuilt("BtlCalcBattleMain::GetUnitGenderNum");
    return {};
}
auto BtlCalcBattleMain::GetAbnormalStateNum(int32_t /*myTeamNo*/, int32_t /*triggerType*/, int32_t /*value*/) const
    -> int32_t {
    NotBuilt("BtlCalcBattleMain::GetAbnormalStateNum");
    return {};
}
auto BtlCalcBattleMain::GetSpecialEffStateNum(int32_t /*myTeamNo*/, int32_t /*triggerType*/, int32_t /*value*/) const
    -> int32_t {
    NotBuilt("BtlCalcBattleMain::GetSpecialEffStateNum");
    return {};
}
auto BtlCalcBattleMain::GetUnitDeadNum(int32_t /*myTeamNo*/, int32_t /*triggerType*/) const -> int32_t {
    NotBuilt("BtlCalcBattleMain::GetUnitDeadNum");
    return {};
}
auto BtlCalcBattleMain::GetEffectUnitNum(int32_t /*myTeamNo*/, int32_t /*triggerType*/, int32_t /*value*/) const
    -> int32_t {
    NotBuilt("BtlCalcBattleMain::GetEffectUnitNum");
    return {};
}
auto BtlCalcBattleMain::GetCharaTraitList(int32_t /*myTeamNo*/, int32_t /*triggerType*/, int32_t /*value*/) const
    -> std::vector<BtlCalcUnitMain*> {
    NotBuilt("BtlCalcBattleMain::GetCharaTraitList");
    return {};
}
auto BtlCalcBattleMain::GetCharaTraitNum(int32_t /*myTeamNo*/, int32_t /*triggerType*/, int32_t /*value*/) const
    -> int32_t {
    NotBuilt("BtlCalcBattleMain::GetCharaTraitNum");
    return {};
}
auto BtlCalcBattleMain::GetUnits(int32_t /*teamNo*/, bool /*my*/) const -> std::vector<BtlCalcUnitMain*> {
    NotBuilt("BtlCalcBattleMain::GetUnits");
    return {};
}
auto BtlCalcBattleMain::CheckSkillTriggerCharaType(int32_t /*teamNo*/, int32_t /*triggerType*/,
                                                   int32_t /*triggerValue*/) const -> bool {
    NotBuilt("BtlCalcBattleMain::CheckSkillTriggerCharaType");
    return {};
}
auto BtlCalcBattleMain::CheckSkillTriggerCharaTrait(int32_t /*teamNo*/, int32_t /*triggerType*/,
                                                    int32_t /*triggerValue*/) const -> bool {
    NotBuilt("BtlCalcBattleMain::CheckSkillTriggerCharaTrait");
    return {};
}
auto BtlCalcBattleMain::CheckSkillTriggerPartyNum(int32_t& /*value*/, int32_t /*teamNo*/, int32_t /*triggerType*/,
                                                  int32_t /*levelValue*/, int32_t /*invokerPos*/,
                                                  int32_t /*activationCondition*/) const -> bool {
    NotBuilt("BtlCalcBattleMain::CheckSkillTriggerPartyNum");
    return {};
}

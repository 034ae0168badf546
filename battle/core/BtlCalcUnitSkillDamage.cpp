#include "battle/core/BtlCalcUnitSkill.h"

#include "battle/core/BtlCalcBattleMain.h"

auto BtlCalcUnitSkill::SetHpDamagePerCalc(int32_t /*skillUseType*/, bool /*sureHit*/, int32_t /*actionType*/) -> void {
    NotBuilt("BtlCalcUnitSkill::SetHpDamagePerCalc");
}
auto BtlCalcUnitSkill::SetHpDamageNumberCalc(int32_t /*skillUseType*/, bool /*sureHit*/, int32_t /*actionType*/)
    -> void {
    NotBuilt("BtlCalcUnitSkill::SetHpDamageNumberCalc");
}
auto BtlCalcUnitSkill::SetHpDamageBuffNumberCalc() -> void { NotBuilt("BtlCalcUnitSkill::SetHpDamageBuffNumberCalc"); }
auto BtlCalcUnitSkill::SetTakenHpDamage(bool /*sureHit*/, int32_t /*actionType*/) -> void {
    NotBuilt("BtlCalcUnitSkill::SetTakenHpDamage");
}
auto BtlCalcUnitSkill::SetHpDamageCommon(Record& /*record*/, int32_t /*team*/, int32_t /*pos*/,
                                         BtlCalcUnitMain& /*target*/, bool /*sureHit*/, int32_t /*actionType*/)
    -> void {
    NotBuilt("BtlCalcUnitSkill::SetHpDamageCommon");
}
auto BtlCalcUnitSkill::CheckDamageCut(int32_t /*damage*/, const BtlCalcUnitMain& /*unit*/) const -> int32_t {
    NotBuilt("BtlCalcUnitSkill::CheckDamageCut");
    return {};
}
auto BtlCalcUnitSkill::CheckDamageUp(int32_t /*damage*/, const BtlCalcUnitMain& /*unit*/) const -> int32_t {
    NotBuilt("BtlCalcUnitSkill::CheckDamageUp");
    return {};
}
auto BtlCalcUnitSkill::ProcNormalAttackCombo() -> void { NotBuilt("BtlCalcUnitSkill::ProcNormalAttackCombo"); }
auto BtlCalcUnitSkill::SetAfterSkillCommon(const Record& /*record*/, int32_t /*team*/, int32_t /*pos*/,
                                           BtlCalcUnitMain& /*target*/) -> void {
    NotBuilt("BtlCalcUnitSkill::SetAfterSkillCommon");
}
auto BtlCalcUnitSkill::GetTakenDamage(int32_t /*skillUseType*/) -> int32_t {
    NotBuilt("BtlCalcUnitSkill::GetTakenDamage");
    return {};
}
auto BtlCalcUnitSkill::IsRegisteredTakenDamageTarget(int32_t /*team*/, int32_t /*pos*/) const -> bool {
    NotBuilt("BtlCalcUnitSkill::IsRegisteredTakenDamageTarget");
    return {};
}
auto BtlCalcUnitSkill::AddTakenDamageTarget(int32_t /*team*/, int32_t /*pos*/) -> void {
    NotBuilt("BtlCalcUnitSkill::AddTakenDamageTarget");
}

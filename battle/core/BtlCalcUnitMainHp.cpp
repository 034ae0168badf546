#include "battle/core/BtlCalcUnitMain.h"

#include "battle/core/BtlCalcBattleMain.h"

auto BtlCalcUnitMain::SetHpNow(int32_t /*hp*/) -> void { NotBuilt("BtlCalcUnitMain::SetHpNow"); }
auto BtlCalcUnitMain::SetHpAdd(int32_t /*amount*/) -> void { NotBuilt("BtlCalcUnitMain::SetHpAdd"); }
auto BtlCalcUnitMain::ContNowHpCheck() -> void { NotBuilt("BtlCalcUnitMain::ContNowHpCheck"); }
auto BtlCalcUnitMain::ContHpMaxUpdate() -> void { NotBuilt("BtlCalcUnitMain::ContHpMaxUpdate"); }
auto BtlCalcUnitMain::SetDamageList(const Damage& /*damage*/) -> void { NotBuilt("BtlCalcUnitMain::SetDamageList"); }
auto BtlCalcUnitMain::GetDamageList(int32_t /*listNo*/, int32_t& /*damage*/, int32_t& /*skillId*/, int32_t& /*option*/)
    -> int32_t {
    NotBuilt("BtlCalcUnitMain::GetDamageList");
    return {};
}
auto BtlCalcUnitMain::GetDamageList(int32_t /*listNo*/) const -> const DamageRow& {
    NotBuilt("BtlCalcUnitMain::GetDamageList");
    std::abort();
}
auto BtlCalcUnitMain::GetDamageListDispTime(int32_t /*listNo*/, DamageDisp& /*disp*/) const -> int32_t {
    NotBuilt("BtlCalcUnitMain::GetDamageListDispTime");
    return {};
}
auto BtlCalcUnitMain::SetDamageListDispTime(int32_t /*listNo*/, int32_t /*milli*/) -> void {
    NotBuilt("BtlCalcUnitMain::SetDamageListDispTime");
}
auto BtlCalcUnitMain::ChkAliveAddDamage() const -> bool {
    NotBuilt("BtlCalcUnitMain::ChkAliveAddDamage");
    return {};
}
auto BtlCalcUnitMain::ContHpDamageCheck() -> void { NotBuilt("BtlCalcUnitMain::ContHpDamageCheck"); }
auto BtlCalcUnitMain::SetHpRecoverList(int32_t /*amount*/, int32_t /*skillId*/, int32_t /*overRecoverInfo*/) -> void {
    NotBuilt("BtlCalcUnitMain::SetHpRecoverList");
}
auto BtlCalcUnitMain::GetHpRecoverList(int32_t /*listNo*/, int32_t& /*skillId*/, int32_t& /*overRecoverInfo*/) const
    -> int32_t {
    NotBuilt("BtlCalcUnitMain::GetHpRecoverList");
    return {};
}
auto BtlCalcUnitMain::ContHpRecoverCheck() -> void { NotBuilt("BtlCalcUnitMain::ContHpRecoverCheck"); }
auto BtlCalcUnitMain::AddHealCount() -> void { NotBuilt("BtlCalcUnitMain::AddHealCount"); }
auto BtlCalcUnitMain::AddHealBySkillCount() -> void { NotBuilt("BtlCalcUnitMain::AddHealBySkillCount"); }
auto BtlCalcUnitMain::SetDeadStart(const std::array<int32_t, 5>& /*skillIds*/, bool /*immortalityPenetrate*/) -> bool {
    NotBuilt("BtlCalcUnitMain::SetDeadStart");
    return {};
}
auto BtlCalcUnitMain::ContApparentDeathUpdate() -> void { NotBuilt("BtlCalcUnitMain::ContApparentDeathUpdate"); }
auto BtlCalcUnitMain::SetRevivalDeadStart() -> void { NotBuilt("BtlCalcUnitMain::SetRevivalDeadStart"); }
auto BtlCalcUnitMain::SetEffectSpecialRevive() -> void { NotBuilt("BtlCalcUnitMain::SetEffectSpecialRevive"); }
auto BtlCalcUnitMain::AddTakenDamage(int32_t /*amount*/) -> void { NotBuilt("BtlCalcUnitMain::AddTakenDamage"); }
auto BtlCalcUnitMain::AddTakenDamageSelf(int32_t /*amount*/) -> void {
    NotBuilt("BtlCalcUnitMain::AddTakenDamageSelf");
}
auto BtlCalcUnitMain::MoveTakenDamageSelf() -> void { NotBuilt("BtlCalcUnitMain::MoveTakenDamageSelf"); }
auto BtlCalcUnitMain::GetTakenDamage() const -> int32_t {
    NotBuilt("BtlCalcUnitMain::GetTakenDamage");
    return {};
}
auto BtlCalcUnitMain::ResetTakenDamage() -> void { NotBuilt("BtlCalcUnitMain::ResetTakenDamage"); }

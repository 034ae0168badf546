#include "battle/core/BtlCalcBattleMain.h"

auto BtlCalcBattleMain::GetSkillTarUnitList(TargetAnswer& /*answer*/, int32_t /*userTeam*/, int32_t /*userPos*/,
                                            int32_t /*target*/, int32_t /*targetValue*/, int32_t /*num*/,
                                            int32_t /*genderOption*/) -> void {
    NotBuilt("BtlCalcBattleMain::GetSkillTarUnitList");
}
auto BtlCalcBattleMain::ContSortListRandom(std::array<std::array<int32_t, 3>, 10>& /*rows*/) -> void {
    NotBuilt("BtlCalcBattleMain::ContSortListRandom");
}

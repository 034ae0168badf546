#include "battle/core/BtlCalcUnitData.h"

auto BtlCalcUnitData::SetUnitData(int32_t /*type*/, int64_t /*dbId*/, int32_t /*dataId*/, int32_t /*level*/,
                                  int32_t /*awake*/, int32_t /*limit*/, int32_t /*hpAdd*/, int32_t /*hpNow*/,
                                  const std::string& /*name*/, int32_t /*damageAdd*/, bool /*isGvgHP0Unit*/) -> void {
    NotBuilt("BtlCalcUnitData::SetUnitData");
}
auto BtlCalcUnitData::SetEquipEffect(int32_t& /*atkAdd*/, int32_t& /*defAdd*/, int32_t& /*spAdd*/, int32_t& /*hpAdd*/)
    -> void {
    NotBuilt("BtlCalcUnitData::SetEquipEffect");
}
auto BtlCalcUnitData::SetOugiEffect(int32_t& /*atkAdd*/, int32_t& /*defAdd*/, int32_t& /*spAdd*/, int32_t& /*hpAdd*/,
                                    int32_t& /*accAdd*/) const -> void {
    NotBuilt("BtlCalcUnitData::SetOugiEffect");
}
auto BtlCalcUnitData::SetGvGStyleEffect(int32_t& /*atkAdd*/, int32_t& /*defAdd*/, int32_t& /*spAdd*/,
                                        int32_t& /*hpAdd*/) const -> void {
    NotBuilt("BtlCalcUnitData::SetGvGStyleEffect");
}
auto BtlCalcUnitData::SetGuildRankEffect(int32_t& /*atkAdd*/, int32_t& /*defAdd*/, int32_t& /*spAdd*/,
                                         int32_t& /*hpAdd*/) const -> void {
    NotBuilt("BtlCalcUnitData::SetGuildRankEffect");
}
auto BtlCalcUnitData::FillEnemyHeatParam() -> void { NotBuilt("BtlCalcUnitData::FillEnemyHeatParam"); }
auto BtlCalcUnitData::AddBonusEffects() -> void { NotBuilt("BtlCalcUnitData::AddBonusEffects"); }

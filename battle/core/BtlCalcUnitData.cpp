#include "battle/core/BtlCalcUnitData.h"

#include "battle/core/BtlCalcBattleMain.h"

BtlCalcUnitData::BtlCalcUnitData(BtlCalcTeamMain& teamMain, int32_t teamNo, int32_t wave, int32_t pos)
    : m_CalcMain(teamMain.m_CalcMain), m_OwnTeam(&teamMain), m_WaveNo(wave), m_SetPosNo(pos), m_TeamNo(teamNo) {
    SetClear();
}

auto BtlCalcUnitData::HasTrait(int32_t /*trait*/) const -> bool {
    NotBuilt("BtlCalcUnitData::HasTrait");
    return {};
}
auto BtlCalcUnitData::HaveBossSkill() const -> bool {
    NotBuilt("BtlCalcUnitData::HaveBossSkill");
    return {};
}
auto BtlCalcUnitData::GetParam(int32_t /*item*/, bool /*withCorrection*/) const -> int32_t {
    NotBuilt("BtlCalcUnitData::GetParam");
    return {};
}
auto BtlCalcUnitData::SetParam(int32_t /*item*/, int32_t /*value*/) -> void { NotBuilt("BtlCalcUnitData::SetParam"); }
auto BtlCalcUnitData::SetSkillId(int32_t /*kind*/, int32_t /*skillId*/, int32_t /*skillLevel*/) -> void {
    NotBuilt("BtlCalcUnitData::SetSkillId");
}
auto BtlCalcUnitData::SetSkillLevel(int32_t /*kind*/, int32_t /*level*/) -> void {
    NotBuilt("BtlCalcUnitData::SetSkillLevel");
}
auto BtlCalcUnitData::SetAbilityId(int32_t /*abilityNo*/, int32_t /*abilityId*/, int32_t /*abilityLevel*/) -> void {
    NotBuilt("BtlCalcUnitData::SetAbilityId");
}
auto BtlCalcUnitData::GetAbilityMasterParam(int32_t /*abilityNo*/) const -> const BtlAbilityRecord* {
    NotBuilt("BtlCalcUnitData::GetAbilityMasterParam");
    return {};
}
auto BtlCalcUnitData::SetUnitAbilityLevel(int32_t /*level1*/, int32_t /*level2*/, int32_t /*level3*/,
                                          int32_t /*level4*/, int32_t /*level5*/) -> void {
    NotBuilt("BtlCalcUnitData::SetUnitAbilityLevel");
}
auto BtlCalcUnitData::CheckType(int32_t /*triggerValue*/) const -> bool {
    NotBuilt("BtlCalcUnitData::CheckType");
    return {};
}
auto BtlCalcUnitData::CheckAttackType(int32_t /*triggerValue*/) const -> bool {
    NotBuilt("BtlCalcUnitData::CheckAttackType");
    return {};
}
auto BtlCalcUnitData::SetEquipData(int32_t /*equip1Id*/, int32_t /*equip2Id*/, int32_t /*equip3Id*/,
                                   int32_t /*equip1Lvl*/, int32_t /*equip2Lvl*/, int32_t /*equip3Lvl*/,
                                   int32_t /*ability1Lvl*/, int32_t /*ability2Lvl*/, int32_t /*ability3Lvl*/) -> void {
    NotBuilt("BtlCalcUnitData::SetEquipData");
}
auto BtlCalcUnitData::SetEquipPotentialAbilityData(const std::array<int32_t, 9>& /*abilityIds*/) -> void {
    NotBuilt("BtlCalcUnitData::SetEquipPotentialAbilityData");
}
auto BtlCalcUnitData::SetSupportCharaParamData(int32_t /*supChara1Id*/, int32_t /*supChara2Id*/,
                                               int32_t /*supChara3Id*/, int32_t /*supChara4Id*/, int32_t /*hp*/,
                                               int32_t /*atk*/, int32_t /*def*/) -> void {
    NotBuilt("BtlCalcUnitData::SetSupportCharaParamData");
}
auto BtlCalcUnitData::GetSpineNo() const -> int32_t {
    NotBuilt("BtlCalcUnitData::GetSpineNo");
    return {};
}
auto BtlCalcUnitData::UpdateBattlePower() -> void { NotBuilt("BtlCalcUnitData::UpdateBattlePower"); }
auto BtlCalcUnitData::GetHeatActionSkillId(bool /*powerUp*/) const -> int32_t {
    NotBuilt("BtlCalcUnitData::GetHeatActionSkillId");
    return {};
}
auto BtlCalcUnitData::GetHeatActionSkillLevel(bool /*powerUp*/) const -> int32_t {
    NotBuilt("BtlCalcUnitData::GetHeatActionSkillLevel");
    return {};
}
auto BtlCalcUnitData::GetHeatActionSkillId2(bool /*powerUp*/) const -> int32_t {
    NotBuilt("BtlCalcUnitData::GetHeatActionSkillId2");
    return {};
}
auto BtlCalcUnitData::GetHeatActionSkillLevel2(bool /*powerUp*/) const -> int32_t {
    NotBuilt("BtlCalcUnitData::GetHeatActionSkillLevel2");
    return {};
}
auto BtlCalcUnitData::GetHeatActionTiming(float& /*sec1*/, float& /*sec2*/) const -> void {
    NotBuilt("BtlCalcUnitData::GetHeatActionTiming");
}

#include "battle/core/BtlCalcUnitSkill.h"

#include "battle/core/BtlCalcBattleMain.h"

BtlCalcUnitSkill::BtlCalcUnitSkill(BtlCalcUnitMain& unitMain)
    : m_CalcMain(unitMain.m_CalcMain), m_UnitMain(&unitMain), m_SkillEfSet(EFF_KEY_NUM) {
    for (auto& list : m_RandTarList) list.fill({-1, 0, 0});
}

auto BtlCalcUnitSkill::InitTeamMain() -> void { NotBuilt("BtlCalcUnitSkill::InitTeamMain"); }
auto BtlCalcUnitSkill::SetSkillEffDataClear() -> void { NotBuilt("BtlCalcUnitSkill::SetSkillEffDataClear"); }
auto BtlCalcUnitSkill::GetSkillTargetUnitList(int32_t /*skillId*/, int32_t /*actionType*/) -> void {
    NotBuilt("BtlCalcUnitSkill::GetSkillTargetUnitList");
}
auto BtlCalcUnitSkill::GetSkillTargetUnitListForCounter(int32_t /*actionType*/, int32_t /*targetPos*/) -> void {
    NotBuilt("BtlCalcUnitSkill::GetSkillTargetUnitListForCounter");
}
auto BtlCalcUnitSkill::SetSkillData(int32_t /*skillId*/, int32_t /*skillLevel*/, int32_t /*targetPos*/,
                                    bool /*normalFg*/, int32_t& /*outTeamNo*/, int32_t& /*outTargetPos*/,
                                    bool /*chargeFg*/, int32_t /*actionType*/) -> void {
    NotBuilt("BtlCalcUnitSkill::SetSkillData");
}
auto BtlCalcUnitSkill::ChkAttributeData(const BtlCalcUnitMain& /*attacker*/, const BtlCalcUnitMain& /*target*/,
                                        int32_t /*attribute*/) const -> int32_t {
    NotBuilt("BtlCalcUnitSkill::ChkAttributeData");
    return {};
}
auto BtlCalcUnitSkill::IsMinusEffect(int32_t /*effect*/, int32_t /*level*/) -> bool {
    NotBuilt("BtlCalcUnitSkill::IsMinusEffect");
    return {};
}
auto BtlCalcUnitSkill::IsParamPlusEffect(int32_t /*effect*/, int32_t /*level*/) -> bool {
    NotBuilt("BtlCalcUnitSkill::IsParamPlusEffect");
    return {};
}
auto BtlCalcUnitSkill::IsCoolTimePlusEffect(int32_t /*effect*/, int32_t /*level*/) -> bool {
    NotBuilt("BtlCalcUnitSkill::IsCoolTimePlusEffect");
    return {};
}
auto BtlCalcUnitSkill::SetSkillEfSet(int32_t /*team*/, int32_t /*pos*/, int32_t /*effect*/, int32_t /*same*/,
                                     int32_t /*value*/) -> void {
    NotBuilt("BtlCalcUnitSkill::SetSkillEfSet");
}
auto BtlCalcUnitSkill::GetSkillEfDataSet(int32_t /*team*/, int32_t /*pos*/, int32_t /*effect*/, int32_t /*same*/)
    -> Record& {
    NotBuilt("BtlCalcUnitSkill::GetSkillEfDataSet");
    std::abort();
}
auto BtlCalcUnitSkill::GetSkillEfDataSetFree(int32_t /*team*/, int32_t /*pos*/, int32_t /*effect*/, int32_t& /*same*/)
    -> Record& {
    NotBuilt("BtlCalcUnitSkill::GetSkillEfDataSetFree");
    std::abort();
}
auto BtlCalcUnitSkill::NextSkillEf(RecordPlace& /*place*/) const -> bool {
    NotBuilt("BtlCalcUnitSkill::NextSkillEf");
    return {};
}
auto BtlCalcUnitSkill::SetSkillEffData(const RecordSet& /*set*/) -> void {
    NotBuilt("BtlCalcUnitSkill::SetSkillEffData");
}
auto BtlCalcUnitSkill::ChkDebuffInversionSkill(const RecordSet& /*set*/) -> bool {
    NotBuilt("BtlCalcUnitSkill::ChkDebuffInversionSkill");
    return {};
}
auto BtlCalcUnitSkill::SetSkillActivateFromRandTarList(int32_t /*row*/, int32_t /*hits*/, int32_t /*per*/) -> void {
    NotBuilt("BtlCalcUnitSkill::SetSkillActivateFromRandTarList");
}
auto BtlCalcUnitSkill::GetMyMemberTargetPos(int32_t /*max*/) -> std::array<int32_t, UNIT_NUM> {
    NotBuilt("BtlCalcUnitSkill::GetMyMemberTargetPos");
    return {};
}
auto BtlCalcUnitSkill::GetRevivalTargetPos(int32_t /*max*/) -> std::array<int32_t, UNIT_NUM> {
    NotBuilt("BtlCalcUnitSkill::GetRevivalTargetPos");
    return {};
}
auto BtlCalcUnitSkill::GetUnit(int32_t /*team*/, int32_t /*pos*/) const -> BtlCalcUnitMain& {
    NotBuilt("BtlCalcUnitSkill::GetUnit");
    std::abort();
}

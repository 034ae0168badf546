#include "battle/core/BtlCalcSkillData.h"

auto BtlCalcSkillData::GetEffItem(int32_t /*effectType*/) -> int32_t {
    NotBuilt("BtlCalcSkillData::GetEffItem");
    return {};
}
auto BtlCalcSkillData::GetSkillData2(int32_t /*effect*/) -> const BtlSkillData2& {
    NotBuilt("BtlCalcSkillData::GetSkillData2");
    std::abort();
}
auto BtlCalcSkillData::GetSkillTarData(int32_t /*target*/) -> const BtlSkillTarData& {
    NotBuilt("BtlCalcSkillData::GetSkillTarData");
    std::abort();
}
auto BtlCalcSkillData::GetFromSkillTargetToTargetNum(int32_t /*target*/) -> int32_t {
    NotBuilt("BtlCalcSkillData::GetFromSkillTargetToTargetNum");
    return {};
}
auto BtlCalcSkillData::GetBuffIdentify(int32_t /*effect*/, int32_t /*level*/) -> int32_t {
    NotBuilt("BtlCalcSkillData::GetBuffIdentify");
    return {};
}
auto BtlCalcSkillData::IsDisableClearBuff(int32_t /*effect*/) -> bool {
    NotBuilt("BtlCalcSkillData::IsDisableClearBuff");
    return {};
}

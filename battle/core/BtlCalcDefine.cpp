#include "battle/core/BtlCalcDefine.h"

auto BtlCalcDefine::ChkDamageStat(int32_t /*attackAttribute*/, int32_t /*defenceAttribute*/) -> int32_t {
    NotBuilt("BtlCalcDefine::ChkDamageStat");
    return {};
}
auto BtlCalcDefine::GetDamageStatWeak(int32_t /*attackAttribute*/) -> int32_t {
    NotBuilt("BtlCalcDefine::GetDamageStatWeak");
    return {};
}
auto BtlCalcDefine::ChkAbnormalState(int32_t /*effect*/, int32_t /*state*/) -> bool {
    NotBuilt("BtlCalcDefine::ChkAbnormalState");
    return {};
}
auto BtlCalcDefine::ToAbnormalStateIndex(int32_t /*effect*/) -> int32_t {
    NotBuilt("BtlCalcDefine::ToAbnormalStateIndex");
    return {};
}
auto BtlCalcDefine::ChkSpecialEffState(int32_t /*effect*/, int32_t /*state*/) -> bool {
    NotBuilt("BtlCalcDefine::ChkSpecialEffState");
    return {};
}
auto BtlCalcDefine::GetSpecialEffState(int32_t /*effect*/) -> int32_t {
    NotBuilt("BtlCalcDefine::GetSpecialEffState");
    return {};
}
auto BtlCalcDefine::ShouldClearSpecialEffect(int32_t /*effect*/, int32_t /*clearValue*/) -> bool {
    NotBuilt("BtlCalcDefine::ShouldClearSpecialEffect");
    return {};
}
auto BtlCalcDefine::GetIsMinusEffectIndex(int32_t /*effect*/) -> std::array<bool, MINUS_EFFECT_NUM> {
    NotBuilt("BtlCalcDefine::GetIsMinusEffectIndex");
    return {};
}
auto BtlCalcDefine::GetSkillIdFromAttackCount(int32_t /*count*/, bool /*byDefence*/) -> int32_t {
    NotBuilt("BtlCalcDefine::GetSkillIdFromAttackCount");
    return {};
}
auto BtlCalcDefine::ChkBuffSkillNotOver(int32_t /*skillSys*/, int32_t /*effect*/) -> bool {
    NotBuilt("BtlCalcDefine::ChkBuffSkillNotOver");
    return {};
}
auto BtlCalcDefine::AddCount(int32_t& /*count*/, int32_t /*add*/) -> void { NotBuilt("BtlCalcDefine::AddCount"); }
auto BtlCalcDefine::MulDiv(int32_t /*value*/, int32_t /*multiplier*/, int32_t /*divisor*/) -> int32_t {
    NotBuilt("BtlCalcDefine::MulDiv");
    return {};
}
auto BtlCalcDefine::GetPerConv(float /*value*/, float /*min*/, float /*max*/, float /*resultMin*/, float /*resultMax*/,
                               bool /*clamp*/) -> float {
    NotBuilt("BtlCalcDefine::GetPerConv");
    return {};
}

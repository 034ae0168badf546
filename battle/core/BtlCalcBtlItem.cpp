#include "battle/core/BtlCalcSetting.h"
#include "battle/core/BtlCalcTeamMain.h"

#include "battle/core/BtlCalcBattleMain.h"

auto BtlCalcSetting::SetWaveBtlItemGroupId(int32_t /*waveIndex*/, int32_t /*groupNo*/) -> void {
    NotBuilt("BtlCalcSetting::SetWaveBtlItemGroupId");
}
auto BtlCalcSetting::InitBtlItem() -> void { NotBuilt("BtlCalcSetting::InitBtlItem"); }
auto BtlCalcSetting::ChkWaveBtlItem(int32_t /*waveNo*/, int32_t /*unitPos*/, int32_t& /*level*/) const -> int32_t {
    NotBuilt("BtlCalcSetting::ChkWaveBtlItem");
    return {};
}
auto BtlCalcSetting::ChkWaveDropItem(int32_t /*waveNo*/, int32_t /*unitPos*/) const -> int32_t {
    NotBuilt("BtlCalcSetting::ChkWaveDropItem");
    return {};
}
auto BtlCalcTeamMain::SetBtlItemSkillReq(int32_t /*actionType*/) -> int32_t {
    NotBuilt("BtlCalcTeamMain::SetBtlItemSkillReq");
    return {};
}
auto BtlCalcTeamMain::SetBtlItemSkillId(int32_t /*skillId*/, int32_t /*level*/, int32_t /*type*/,
                                        int32_t /*dropUnitPos*/) -> void {
    NotBuilt("BtlCalcTeamMain::SetBtlItemSkillId");
}
auto BtlCalcTeamMain::GetBtlItemSkillId(int32_t& /*skillId*/, int32_t& /*level*/, int32_t /*type*/) const -> int32_t {
    NotBuilt("BtlCalcTeamMain::GetBtlItemSkillId");
    return {};
}
auto BtlCalcTeamMain::SetBtlItemFromFieldToStock() -> void { NotBuilt("BtlCalcTeamMain::SetBtlItemFromFieldToStock"); }

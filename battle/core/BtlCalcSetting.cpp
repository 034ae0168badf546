#include "battle/core/BtlCalcSetting.h"

#include "battle/core/BtlCalcBattleMain.h"

BtlCalcSetting::BtlCalcSetting(BtlCalcBattleMain& battleMain)
    : m_CalcMain(battleMain.m_CalcMain), m_BattleMain(&battleMain) {
    for (int32_t i = 0; i < 3; i++) m_CompMissionList[i].m_ListId = i;
    m_BtlItemList.fill({0, -1, 0, 0});
    m_GameSpeed = m_CalcMain->m_BtlAutoRepeatFg
                      ? GetGameSpeedMax()
                      : std::min(GetGameSpeedMax(), std::max(m_CalcMain->m_OptionBtlSpeed, 0));
}

auto BtlCalcSetting::InitWaveData(int32_t /*waveMax*/, int32_t /*startWave*/) -> void {
    NotBuilt("BtlCalcSetting::InitWaveData");
}
auto BtlCalcSetting::SetWaveNo(int32_t /*wave*/) -> void { NotBuilt("BtlCalcSetting::SetWaveNo"); }
auto BtlCalcSetting::InitWaveResult() -> void { NotBuilt("BtlCalcSetting::InitWaveResult"); }
auto BtlCalcSetting::SetAggregateWaveSec(int32_t /*wave*/, float /*sec*/) -> void {
    NotBuilt("BtlCalcSetting::SetAggregateWaveSec");
}
auto BtlCalcSetting::SetAggregateDamageAdd(int32_t /*unitPos*/, int32_t /*damage*/) -> void {
    NotBuilt("BtlCalcSetting::SetAggregateDamageAdd");
}
auto BtlCalcSetting::SetAggregateWaveDamageAdd(int32_t /*damage*/) -> void {
    NotBuilt("BtlCalcSetting::SetAggregateWaveDamageAdd");
}
auto BtlCalcSetting::SetWaveAliveUnitCount(int32_t /*wave*/, int32_t /*count*/) -> void {
    NotBuilt("BtlCalcSetting::SetWaveAliveUnitCount");
}
auto BtlCalcSetting::GetGameSpeedMax() const -> int32_t {
    NotBuilt("BtlCalcSetting::GetGameSpeedMax");
    return {};
}
auto BtlCalcSetting::SetGameSpeedNext() -> void { NotBuilt("BtlCalcSetting::SetGameSpeedNext"); }

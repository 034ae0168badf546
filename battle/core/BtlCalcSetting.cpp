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

void BtlCalcSetting::InitWaveData(int32_t waveMax, int32_t startWave) {
    m_WaveMax = std::clamp<int32_t>(waveMax, 1, WAVE_NUM);
    m_WaveNo = std::clamp(startWave, 1, m_WaveMax);
    m_WaveStartSec = 0;
}

void BtlCalcSetting::SetWaveNo(int32_t wave) {
    if (wave != m_WaveNo) m_WaveStartSec = 0;
    m_WaveNo = std::clamp<int32_t>(wave, 1, WAVE_NUM);
}

void BtlCalcSetting::InitWaveResult() {
    m_AggregateWaveSec.fill(0);
    m_AggregateDamage.fill(0);
    m_AggregateWaveDamage.fill(0);
    m_WaveAliveUnitCount.fill(0);
}

void BtlCalcSetting::SetAggregateWaveSec(int32_t wave, float sec) { m_AggregateWaveSec[wave - 1] = sec; }

void BtlCalcSetting::SetAggregateDamageAdd(int32_t unitPos, int32_t damage) { m_AggregateDamage[unitPos] += damage; }

void BtlCalcSetting::SetAggregateWaveDamageAdd(int32_t damage) { m_AggregateWaveDamage[m_WaveNo - 1] += damage; }

void BtlCalcSetting::SetWaveAliveUnitCount(int32_t wave, int32_t count) { m_WaveAliveUnitCount[wave - 1] = count; }

int32_t BtlCalcSetting::GetGameSpeedMax() const {
    return m_CalcMain->IsBattleKind({eBattleKind::GVG}) ? eGameSpeed::FAST2 : eGameSpeed::FAST3;
}

void BtlCalcSetting::SetGameSpeedNext() {
    m_GameSpeed = m_GameSpeed + 1 > GetGameSpeedMax() ? 0 : m_GameSpeed + 1;
    m_CalcMain->m_View.SetOptionBtlSpeed(m_GameSpeed);
}

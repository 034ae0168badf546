#include "features/legion/LegionPtPayGauge.h"

#include <algorithm>

#include "features/legion/LegionMgr.h"

void LegionPtPayGauge::Enter(int32_t level) {
    m_PtPayNowLevel = level;
    m_PtPayNextLVExp = LegionMgr::GetLoveLevelNextExp(level);
    m_PtPayNowLVExp = std::max(0, LegionMgr::GetLoveLevelNextExp(level - 1));
}
void LegionPtPayGauge::Start(int32_t level, int64_t exp) {
    Enter(level);
    m_PtPayNowExp = exp;
    m_Reached = false;
}

int64_t LegionPtPayGauge::Fill(int64_t payExp, bool fast) {
    constexpr int64_t STEPS = 50;
    m_Reached = false;
    if (IsTop()) return 0;
    const int64_t step = fast ? NeedExp() : std::max<int64_t>((m_PtPayNextLVExp - m_PtPayNowLVExp) / STEPS, 1);
    const int64_t add = std::min({payExp, step, NeedExp()});
    m_PtPayNowExp += add;
    if (m_PtPayNowExp < m_PtPayNextLVExp) return payExp - add;
    m_Reached = true;
    Enter(m_PtPayNowLevel + 1);
    return IsTop() ? 0 : payExp - add;
}

float LegionPtPayGauge::GaugeRate() const {
    return m_Reached ? 1 : LegionMgr::LoveGauge(m_PtPayNowLevel, m_PtPayNowExp);
}

#pragma once
#include <cstdint>

// The bar of a member's position while points flow into it.
class LegionPtPayGauge {
public:
    void Start(int32_t level, int64_t exp);
    // One step of a fiftieth of the position's way, or (fast) all that is missing. Answers the points that are left.
    int64_t Fill(int64_t payExp, bool fast);

    int32_t Level() const { return m_PtPayNowLevel; }
    int64_t NeedExp() const { return m_PtPayNextLVExp < 0 ? 0 : m_PtPayNextLVExp - m_PtPayNowExp; }
    bool IsTop() const { return m_PtPayNextLVExp < 0; }  // there is no higher position
    bool IsReached() const { return m_Reached; }         // the last step led to a new position; the bar is full
    float GaugeRate() const;

private:
    void Enter(int32_t level);
    int32_t m_PtPayNowLevel = 1;
    int64_t m_PtPayNowExp = 0, m_PtPayNowLVExp = 0, m_PtPayNextLVExp = -1;
    bool m_Reached = false;
};

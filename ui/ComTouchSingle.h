#pragma once
#include "framework/layout/TouchInfo.h"

// Follows one finger. Positions are whole units of the layouts.
class ComTouchSingle {
public:
    ENUM(eTouchState, None, Start, Keep, Release, Num);  // a held finger stays in Start

    explicit ComTouchSingle(int32_t id) : m_UniqueId(id) {}
    void InitStart() { m_TouchState = eTouchState::None; }
    void ContUpdate();
    int32_t GetTouchPos(int32_t& x, int32_t& y) const;      // answers the frames since it came down, 0 without a touch
    bool GetTouchStartPos(int32_t& x, int32_t& y) const;    // as long as it is down
    bool GetTouchReleasePos(int32_t& x, int32_t& y) const;  // in the frame of its release

private:
    int32_t m_UniqueId;
    int32_t m_CntTouchStart = 0, m_TouchLastX = 0, m_TouchLastY = 0, m_TouchStartX = 0, m_TouchStartY = 0;
    eTouchState m_TouchState = eTouchState::None;
};

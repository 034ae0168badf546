#include "ui/ComTouchSingle.h"

#include "ui/InputManager.h"

void ComTouchSingle::ContUpdate() {
    auto* input = InputManager::Instance();
    const TouchInfo* touch = input ? input->GetTouchInfoFingerId(m_UniqueId) : nullptr;
    bool down = touch && !touch->isEnded();
    if (m_TouchState == eTouchState::None || m_TouchState == eTouchState::Release) {
        bool begins = m_TouchState == eTouchState::None ? touch != nullptr : down;
        m_TouchState = begins ? eTouchState::Start : eTouchState::None;
        m_CntTouchStart = begins;
        if (!begins) return;
    } else {
        if (!down) m_TouchState = eTouchState::Release;
        ++m_CntTouchStart;
    }
    if (!touch) return;
    m_TouchLastX = ToInt(touch->appPosition.x);
    m_TouchLastY = ToInt(touch->appPosition.y);
    if (m_CntTouchStart == 1) m_TouchStartX = m_TouchLastX, m_TouchStartY = m_TouchLastY;
}

int32_t ComTouchSingle::GetTouchPos(int32_t& x, int32_t& y) const {
    x = m_TouchLastX, y = m_TouchLastY;
    return m_CntTouchStart;
}
bool ComTouchSingle::GetTouchStartPos(int32_t& x, int32_t& y) const {
    x = m_TouchStartX, y = m_TouchStartY;
    return m_TouchState == eTouchState::Start;
}
bool ComTouchSingle::GetTouchReleasePos(int32_t& x, int32_t& y) const {
    x = m_TouchLastX, y = m_TouchLastY;
    return m_TouchState == eTouchState::Release;
}

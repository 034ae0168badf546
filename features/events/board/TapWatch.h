#pragma once
#include "ui/InputManager.h"

// A touch anywhere that has just ended.
class TapWatch {
public:
    bool Step() {  // once a frame
        const bool touched = !InputManager::isTouchEmpty();
        return std::exchange(m_PrevTouch, touched) && !touched;
    }

private:
    bool m_PrevTouch = false;
};

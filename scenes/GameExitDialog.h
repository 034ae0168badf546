#pragma once
#include "engine/base/Base.h"

// Asks whether to quit the game.
class GameExitDialog : public Object {
public:
    void ContMainUpdate();  // once a frame
    void SetOnApplicationQuit();
    bool m_QuitFg = false;  // quitting was confirmed
};

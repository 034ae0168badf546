#pragma once
#include "engine/base/Base.h"

// A small effect wherever the player touches the screen.
class GameUiTouchEff : public Object {
public:
    void ContLoadMain();
    void ContMain();  // once a frame
};

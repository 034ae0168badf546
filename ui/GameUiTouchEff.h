#pragma once
#include "engine/base/Base.h"

class GameUiObject;

// A small effect wherever the player touches the screen.
class GameUiTouchEff : public Object {
public:
    static constexpr const char* UI_TOUCH_EFF_LAYOUT = "Layout/touch_ef/root_touch_ef_layout_root";
    ~GameUiTouchEff() override;
    bool ContLoadMain();
    void ContMain();  // once a frame

private:
    Ptr<GameUiObject> m_TouchEffObject;
    bool m_IsInitFlg = false;
};

#pragma once
#include "engine/base/Base.h"

class GameUiObject;

// Things that take turns in one place: of two panels one goes out while the other comes in with the next. The player's
// finger turns them, too.
class TurningPanels {
public:
    static constexpr float TURN_SEC = 4;
    using Fill = std::function<void(int32_t panel, int32_t index)>;  // the panel that goes, the panel that comes

    // `layer`: the strip's way from s_00 to e_00.
    void SetUp(Ptr<GameUiObject> strip, const std::string& layer, Fill fill);
    void SetCount(int32_t count);
    void Update();  // once a frame
    void Swipe();   // while the finger moves over them
    int32_t Count() const { return m_Count; }
    int32_t Shown() const { return m_Count > 0 ? m_Shown : -1; }
    bool IsSwiped() const { return m_Swiped; }  // this touch has turned them

private:
    void Turn(bool back);
    void Show(int32_t index, const char* from, const char* to);
    Ptr<GameUiObject> m_Strip;
    Fill m_Fill;
    int32_t m_Count = 0, m_Shown = 0;
    float m_Rest = TURN_SEC;
    bool m_Hold = false, m_Swiped = false;
};

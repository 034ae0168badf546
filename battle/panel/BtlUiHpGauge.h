#pragma once
#include "engine/base/Base.h"

class BtlCalcUnitMain;
class GameUiObject;

// The red bar that follows a bar of hit points late, and then over the whole width within a fixed time.
struct HpRedBar {
    float m_GaugeFullSec, m_LevelWaitSec;  // after the last moment in which both were level
    bool m_JumpsUp;

    void Move(float& red, float green, float& wait, float sec) const;
};

// The two lengths of a barrier's bar.
class HpGaugeAnim {
public:
    void Init(float redWaitSec, float gaugeFullSec);
    void Reset();
    bool Update(int32_t now, int32_t max, float sec);  // false: nothing to show

    float m_RedWaitSec = 0, m_GaugeFullSec = 0, m_GreenRate = 0, m_RedRate = 0, m_WaitSec = 0;
    int32_t m_ValueMax = 0;
};

// Such a bar of a layout; it shows the barriers of both sides.
class UiHpGauge {
public:
    void Init(GameUiObject* object, const std::string& root, const std::string& green, const std::string& red,
              float redWaitSec, float gaugeFullSec);
    void Reset();
    void UpdateBarrier(const BtlCalcUnitMain& unit, float sec, bool visible);
    void Update(int32_t now, int32_t max, float sec, bool visible);
    void SetVisible(bool visible);

    Ref<GameUiObject> m_UiObj;
    std::string m_RootExId, m_GreenAnimExId, m_RedAnimExId;
    HpGaugeAnim m_HpGaugeAnim;
};

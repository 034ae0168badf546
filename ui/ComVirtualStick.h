#pragma once
#include <array>

#include "framework/layout/TouchInfo.h"

// A stick under the finger that first touches its area. It counts in units of the layouts, y down.
class ComVirtualStick {
public:
    static constexpr int32_t UNIQUE_ID_LIST_MAX = 10;
    static constexpr float SWIPE_DIS_MIN = 30, SWIPE_SPEED_MIN = 1000, SWIPE_DIR_SLANT = 30, INPUT_TRIGGER_SEC = 0.15f;
    ENUM(eDirType, None = -1, Up, Right, Down, Left, UpRight, DownRight, DownLeft, UpLeft, Num);

    explicit ComVirtualStick(int32_t id) : m_Id(id) {}
    void InitAll();
    void InitUseStart();
    void SetVirtualStickDisRange(float min, float max) { m_TouchDisMin = min, m_TouchDisMax = max; }
    void SetVirtualStickInputRange(float minx, float maxx, float miny, float maxy);
    void SetVirtualStickFuzzy(float dis) { m_TouchDisMin = dis; }
    void SetUseFinish() { InitAll(); }
    bool UseFg() const { return m_UseFg; }

    // The direction counts from the right, up is 90 degrees. False, 0 and 0 while no finger holds it.
    bool GetVirtualStickData(float& dir, float& length) const;
    bool GetVirtualStickPerData(float& dir, float& per) const;  // 0 in the middle, 1 at its end
    // In the frame of a release. The angle counts from the right, down is 90 degrees; -1 without a swipe.
    eDirType GetSwipeData(float& euler) const;
    float GetTouchPos(float& x, float& y) const;   // answers the seconds it is held, below 0 without a finger
    bool GetTriggerPos(float& x, float& y) const;  // true in the frame in which a tap ended
    void ContUpdate();

private:
    static inline std::array<bool, UNIQUE_ID_LIST_MAX> m_UseUniqueIdList{};  // fingers that a stick has claimed
    bool Claim();
    void Keep(const TouchInfo& touch);
    void End(const TouchInfo* touch);
    void CheckSwipe();

    int32_t m_Id;
    Vec3 m_TouchStartPos, m_TouchNowPos, m_TouchVec;
    Vec3 m_InputRangeMin{-10000, -10000}, m_InputRangeMax{10000, 10000};
    eDirType m_SwipeDir = eDirType::None;
    float m_TouchSec = -1, m_TouchDis = 0, m_TouchEuler = 0, m_TouchDisMax = 0, m_TouchDisMin = 0, m_TouchDisPer = 0;
    float m_SwipeEuler = -1;
    int32_t m_InputUniqueId = -1;
    bool m_UseFg = false, m_TriggerFg = false;
};

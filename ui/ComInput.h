#pragma once
#include "ui/ComTouchSingle.h"
#include "ui/ComVirtualStick.h"

// Touches as the game's screens use them, and the back key. Positions are units of the layouts, y down.
class ComInput : public Object {
public:
    static constexpr int32_t TOUCH_MULTI_MAX = 4, VIRTUAL_STICK_MAX = 2, BACK_KEY_STOP_FRM = 15;
    static constexpr float SWIPE_SENSITIVITY_RATE = 0.2f, SWIPE_SENSITIVITY_VALUE = 70;
    ENUM(eSwipeState, NO_TOUCH = -2, OUT_OF_RANGE, NONE, UP, DOWN, LEFT, RIGHT);
    ENUM(eDirection, VERTICAL, HORIZONAL, CROSS);
    using eDirType = ComVirtualStick::eDirType;

    static ComInput* Create();
    static ComInput* Instance() { return m_Instance; }
    void InitStart();
    void ContUpdate();  // once a frame

    // The first finger.
    bool ChkTouchNow() const;
    int32_t GetTouchPos(int32_t& x, int32_t& y) const { return m_TouchSingle[0].GetTouchPos(x, y); }
    bool GetTouchStartPos(int32_t& x, int32_t& y) const { return m_TouchSingle[0].GetTouchStartPos(x, y); }
    bool GetTouchReleasePos(int32_t& x, int32_t& y) const { return m_TouchSingle[0].GetTouchReleasePos(x, y); }
    eSwipeState ChkSwipe(eDirection dir, const Rect& rect) const;  // by a fifth of the rectangle
    eSwipeState ChkSwipe(eDirection dir) const;                    // by 70 units

    void SetUseVirtualStick(int32_t id, float min = 16, float max = 128);
    void SetUnuseVirtualStick(int32_t id);
    void SetUnuseVirtualStickAll();
    void SetVirtualStickInputRange(int32_t id, float minx, float maxx, float miny, float maxy);
    void SetVirtualStickInputRange(int32_t id, float min, float max);
    bool GetVirtualStickData(float& dir, float& length, int32_t id = 0) const;
    bool GetVirtualStickPerData(float& dir, float& per, int32_t id = 0) const;
    eDirType GetVirtualStickSwipeData(float& euler, int32_t id = 0) const;
    float GetVertualStickTouchPos(float& x, float& y, int32_t id = 0) const;
    bool GetVertualStickTriggerPos(float& x, float& y, int32_t id = 0) const;

    bool ChkAndroidBackKey() const;  // the same for everybody who asks in this frame
    void SetAndroidBackKeyStop(int32_t frames = BACK_KEY_STOP_FRM) {
        m_CntAndroidBackKeyStop = std::max(m_CntAndroidBackKeyStop, frames);
    }

private:
    ComVirtualStick* Stick(int32_t id) { return id >= 0 && id < VIRTUAL_STICK_MAX ? &m_VirtualStick[id] : nullptr; }
    const ComVirtualStick& StickOf(int32_t id) const {
        static const ComVirtualStick none(-1);
        return id >= 0 && id < VIRTUAL_STICK_MAX ? m_VirtualStick[id] : none;
    }

    static inline Ptr<ComInput> m_Instance;
    ComTouchSingle m_TouchSingle[TOUCH_MULTI_MAX] = {ComTouchSingle(0), ComTouchSingle(1), ComTouchSingle(2),
                                                     ComTouchSingle(3)};
    ComVirtualStick m_VirtualStick[VIRTUAL_STICK_MAX] = {ComVirtualStick(0), ComVirtualStick(1)};
    int32_t m_VirtualStickNum = 0, m_CntAndroidBackKeyStop = 0;
};

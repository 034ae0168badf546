#include "ui/ComInput.h"

#include <algorithm>

#include "engine/device/Input.h"
#include "ui/InputManager.h"

ComInput* ComInput::Create() {
    if (!m_Instance) m_Instance = New<ComInput>();
    return m_Instance;
}
void ComInput::InitStart() {
    m_VirtualStickNum = 0;
    for (auto& stick : m_VirtualStick) stick.InitAll();
}
void ComInput::ContUpdate() {
    for (auto& finger : m_TouchSingle) finger.ContUpdate();
    if (m_VirtualStickNum > 0)
        for (auto& stick : m_VirtualStick) stick.ContUpdate();
    if (m_CntAndroidBackKeyStop > 0) --m_CntAndroidBackKeyStop;
}

bool ComInput::ChkTouchNow() const { return InputManager::touchCount() > 0; }
bool ComInput::ChkAndroidBackKey() const { return m_CntAndroidBackKeyStop < 1 && Input::IsBackPressed(); }

// --- Swipes

ComInput::eSwipeState ComInput::ChkSwipe(eDirection dir, const Rect& rect) const {
    int32_t x, y, startX, startY;
    if (!GetTouchPos(x, y)) return eSwipeState::NO_TOUCH;
    GetTouchStartPos(startX, startY);
    if (!rect.Contains({float(x), float(y)})) return eSwipeState::OUT_OF_RANGE;
    auto part = [](int32_t at, float from, float size) { return std::clamp((float(at) - from) / size, 0.0f, 1.0f); };
    float moveX = part(x, rect.x, rect.width) - part(startX, rect.x, rect.width);
    float moveY = part(y, rect.y, rect.height) - part(startY, rect.y, rect.height);
    eSwipeState found = eSwipeState::NONE;
    if (dir == eDirection::HORIZONAL || dir == eDirection::CROSS) {
        if (moveX < -SWIPE_SENSITIVITY_RATE)
            found = eSwipeState::LEFT;
        else if (-moveX < -SWIPE_SENSITIVITY_RATE)
            found = eSwipeState::RIGHT;
    }
    if (dir == eDirection::VERTICAL || dir == eDirection::CROSS) {
        if (moveY < -SWIPE_SENSITIVITY_RATE)
            found = eSwipeState::UP;
        else if (-moveY < -SWIPE_SENSITIVITY_RATE)
            found = eSwipeState::DOWN;
    }
    return found;
}

ComInput::eSwipeState ComInput::ChkSwipe(eDirection dir) const {
    int32_t x, y, startX, startY;
    if (!GetTouchPos(x, y)) return eSwipeState::NO_TOUCH;
    GetTouchStartPos(startX, startY);
    int32_t dx = std::abs(startX - x), dy = std::abs(startY - y);
    if (float(dx) < SWIPE_SENSITIVITY_VALUE && float(dy) < SWIPE_SENSITIVITY_VALUE) return eSwipeState::NONE;
    if (dx > dy && (dir == eDirection::HORIZONAL || dir == eDirection::CROSS))
        return x < startX ? eSwipeState::LEFT : eSwipeState::RIGHT;
    if (dy > dx && (dir == eDirection::VERTICAL || dir == eDirection::CROSS))
        return y < startY ? eSwipeState::UP : eSwipeState::DOWN;
    return eSwipeState::NONE;
}

// --- Sticks

void ComInput::SetUseVirtualStick(int32_t id, float min, float max) {
    auto* stick = Stick(id);
    if (!stick || stick->UseFg()) return;
    stick->InitUseStart();
    stick->SetVirtualStickDisRange(min, max);
    ++m_VirtualStickNum;
}
void ComInput::SetUnuseVirtualStick(int32_t id) {
    auto* stick = Stick(id);
    if (!stick || !stick->UseFg()) return;
    stick->SetUseFinish();
    --m_VirtualStickNum;
}
void ComInput::SetUnuseVirtualStickAll() {
    for (int32_t id = 0; id < VIRTUAL_STICK_MAX; ++id) SetUnuseVirtualStick(id);
}
void ComInput::SetVirtualStickInputRange(int32_t id, float minx, float maxx, float miny, float maxy) {
    if (auto* stick = Stick(id)) stick->SetVirtualStickInputRange(minx, maxx, miny, maxy);
}
void ComInput::SetVirtualStickInputRange(int32_t id, float min, float max) {
    if (auto* stick = Stick(id)) stick->SetVirtualStickDisRange(min, max);
}
bool ComInput::GetVirtualStickData(float& dir, float& length, int32_t id) const {
    dir = length = 0;
    return StickOf(id).UseFg() && StickOf(id).GetVirtualStickData(dir, length);
}
bool ComInput::GetVirtualStickPerData(float& dir, float& per, int32_t id) const {
    dir = per = 0;
    return StickOf(id).UseFg() && StickOf(id).GetVirtualStickPerData(dir, per);
}
ComInput::eDirType ComInput::GetVirtualStickSwipeData(float& euler, int32_t id) const {
    return StickOf(id).GetSwipeData(euler);
}
float ComInput::GetVertualStickTouchPos(float& x, float& y, int32_t id) const { return StickOf(id).GetTouchPos(x, y); }
bool ComInput::GetVertualStickTriggerPos(float& x, float& y, int32_t id) const {
    return StickOf(id).GetTriggerPos(x, y);
}

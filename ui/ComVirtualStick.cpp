#include "ui/ComVirtualStick.h"

#include <algorithm>

#include "ui/InputManager.h"

void ComVirtualStick::InitAll() {
    SetVirtualStickInputRange(-10000, 10000, -10000, 10000);
    m_UseFg = false;
    m_UseUniqueIdList.fill(false);
}
void ComVirtualStick::InitUseStart() {
    m_UseFg = true;
    m_TriggerFg = false;
    m_TouchSec = -1;
    m_InputUniqueId = -1;
}
void ComVirtualStick::SetVirtualStickInputRange(float minx, float maxx, float miny, float maxy) {
    m_InputRangeMin = {minx, miny};
    m_InputRangeMax = {maxx, maxy};
}

bool ComVirtualStick::GetVirtualStickData(float& dir, float& length) const {
    bool held = m_TouchSec >= 0;
    dir = held ? m_TouchEuler : 0;
    length = held ? m_TouchDis : 0;
    return held;
}
bool ComVirtualStick::GetVirtualStickPerData(float& dir, float& per) const {
    bool held = GetVirtualStickData(dir, per);
    per = held ? m_TouchDisPer : 0;
    return held;
}
ComVirtualStick::eDirType ComVirtualStick::GetSwipeData(float& euler) const {
    euler = m_SwipeEuler;
    return m_SwipeDir;
}
float ComVirtualStick::GetTouchPos(float& x, float& y) const {
    x = m_TouchNowPos.x, y = m_TouchNowPos.y;
    return m_TouchSec;
}
bool ComVirtualStick::GetTriggerPos(float& x, float& y) const {
    x = m_TouchNowPos.x, y = m_TouchNowPos.y;
    return m_TriggerFg;
}

void ComVirtualStick::ContUpdate() {
    if (!m_UseFg) return;
    m_SwipeDir = eDirType::None;
    m_SwipeEuler = -1;
    m_TriggerFg = false;
    if (m_TouchSec < 0 && !Claim()) return;
    auto* input = InputManager::Instance();
    const TouchInfo* touch = input ? input->GetTouchInfoFingerId(m_InputUniqueId) : nullptr;
    if (touch && !touch->isEnded())
        Keep(*touch);
    else
        End(touch);
}

bool ComVirtualStick::Claim() {
    auto* input = InputManager::Instance();
    for (int32_t i = 0; input && i < std::min(input->TouchCount(), UNIQUE_ID_LIST_MAX); ++i) {
        const TouchInfo& touch = *input->GetTouchInfo(i);
        const Vec3 &at = touch.appPosition, &min = m_InputRangeMin, &max = m_InputRangeMax;
        if (touch.id < 0 || touch.id >= UNIQUE_ID_LIST_MAX || m_UseUniqueIdList[touch.id] || !touch.isBegan()) continue;
        if (at.x < min.x || at.x > max.x || at.y < min.y || at.y > max.y) continue;
        m_UseUniqueIdList[touch.id] = true;
        m_InputUniqueId = touch.id;
        m_TouchStartPos = m_TouchNowPos = at;
        m_TouchSec = m_TouchDis = m_TouchEuler = m_TouchDisPer = 0;
        return true;
    }
    return false;
}

namespace {
float Degrees(float y, float x) {
    float degrees = std::atan2(y, x) / DEGREES_TO_RADIANS;
    return degrees < 0 ? degrees + 360 : degrees;
}
}  // namespace

void ComVirtualStick::Keep(const TouchInfo& touch) {
    m_TouchSec = touch.touchedTime;
    m_TouchNowPos = touch.appPosition;
    m_TouchVec = m_TouchNowPos - m_TouchStartPos;
    m_TouchDis = m_TouchVec.XY().Length();
    bool dead = m_TouchDis <= m_TouchDisMin;
    float range = m_TouchDisMax - m_TouchDisMin;
    m_TouchDisPer = dead || range == 0 ? 0 : std::clamp((m_TouchDis - m_TouchDisMin) / range, 0.0f, 1.0f);
    m_TouchEuler = dead ? 0 : Degrees(-m_TouchVec.y, m_TouchVec.x);
}

void ComVirtualStick::End(const TouchInfo* touch) {
    if (touch) CheckSwipe();
    m_TriggerFg = m_TouchSec >= 0 && m_TouchSec < INPUT_TRIGGER_SEC && m_TouchDisPer <= 0;
    m_UseUniqueIdList[m_InputUniqueId] = false;
    m_InputUniqueId = -1;
    m_TouchSec = -1;
    m_TouchEuler = m_TouchDis = 0;
}

void ComVirtualStick::CheckSwipe() {
    Vec3 way = m_TouchNowPos - m_TouchStartPos;
    float distance = way.Length();
    if (m_TouchSec <= 0 || distance < SWIPE_DIS_MIN || distance / m_TouchSec < SWIPE_SPEED_MIN) return;
    m_SwipeEuler = Degrees(way.y, way.x);
    // The four main directions have 60 degrees each, the slanting ones 30.
    static constexpr std::pair<float, eDirType> SECTORS[] = {
        {30, eDirType::Right},     {60, eDirType::DownRight}, {120, eDirType::Down},
        {150, eDirType::DownLeft}, {210, eDirType::Left},     {240, eDirType::UpLeft},
        {300, eDirType::Up},       {330, eDirType::UpRight},  {361, eDirType::Right}};
    for (auto [end, dir] : SECTORS)
        if (m_SwipeEuler < end) return void(m_SwipeDir = dir);
}

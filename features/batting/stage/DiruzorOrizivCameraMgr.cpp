#include "features/batting/stage/DiruzorOrizivCameraMgr.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"

using Info = DiruzorOrizivCameraInfo;
using Mgr = DiruzorOrizivCameraMgr;

Quat Info::Turned(const Quat& from, const Quat& to, float part) {
    float same = from.x * to.x + from.y * to.y + from.z * to.z + from.w * to.w;
    const float sign = same < 0 ? -1.0f : 1.0f;
    same = std::min(std::abs(same), 1.0f);
    const float angle = std::acos(same), sine = std::sin(angle);
    const float a = sine < 1e-3f ? 1 - part : std::sin((1 - part) * angle) / sine,
                b = sign * (sine < 1e-3f ? part : std::sin(part * angle) / sine);
    Quat q{from.x * a + to.x * b, from.y * a + to.y * b, from.z * a + to.z * b, from.w * a + to.w * b};
    const float length = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
    return {q.x / length, q.y / length, q.z / length, q.w / length};
}
Quat Info::Looking(Vec3 along) {
    const float flat = std::sqrt(along.x * along.x + along.z * along.z);
    return Quat::Euler({-std::atan2(along.y, flat) / DEGREES_TO_RADIANS, std::atan2(along.x, along.z) / DEGREES_TO_RADIANS, 0});
}
void Info::Lerp(const Info& from, const Info& to, float part) {
    part = std::clamp(part, 0.0f, 1.0f);
    const Info result{::Lerp(from.m_Pos, to.m_Pos, part), Turned(from.m_Rot, to.m_Rot, part),
                      ::Lerp(from.m_Fovy, to.m_Fovy, part)};
    *this = result;
}

void Mgr::Glide(float seconds) {
    m_InterpSrcInfo = m_CurrentInfo;
    m_InterpTimeMax = m_InterpTimeCnt = seconds;
}
bool Mgr::IsEntry(const Info* pose) const { return std::ranges::find(m_EntryList, pose) != m_EntryList.end(); }
void Mgr::Entry(Info* pose, float seconds) {
    Release(pose, 0);
    if (m_EntryList.empty()) m_CurrentInfo = *pose;
    m_EntryList.insert(m_EntryList.begin(), pose);
    Glide(seconds);
}
void Mgr::Release(Info* pose, float seconds) {
    const auto found = std::ranges::find(m_EntryList, pose);
    if (found == m_EntryList.end()) return;
    const bool head = found == m_EntryList.begin();
    m_EntryList.erase(found);
    if (head) Glide(seconds);
}

void Mgr::LateUpdate() {
    if (m_EntryList.empty() || !m_Camera) return;
    m_InterpTimeCnt = std::max(m_InterpTimeCnt - static_cast<float>(Clock::FrameSeconds()), 0.0f);
    const float rest = m_InterpTimeMax > 0 ? m_InterpTimeCnt / m_InterpTimeMax : 0, eased = rest * rest * (3 - 2 * rest);
    m_CurrentInfo.Lerp(*m_EntryList[0], m_InterpSrcInfo, eased);
    m_Camera->Owner()->SetPosition(m_CurrentInfo.m_Pos);
    m_Camera->Owner()->SetRotation(m_CurrentInfo.m_Rot);
    m_Camera->m_FieldOfView = m_CurrentInfo.m_Fovy;
}

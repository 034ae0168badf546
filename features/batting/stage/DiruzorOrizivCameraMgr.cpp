/*
 * Chooses where the camera stands and moves it there. Entry and Release keep a list of poses
 * sorted by priority and ask for a glide when its head changes; LateUpdate carries the glide out
 * and writes the result to the camera. The list holds plain pointers to poses owned elsewhere, so
 * a pose has to be released before it dies. BallCamera works apart from that list and turns the
 * main camera around a pivot.
 */
#include "features/batting/stage/DiruzorOrizivCameraMgr.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/render/Camera.h"

using Info = DiruzorOrizivCameraInfo;
using Mgr = DiruzorOrizivCameraMgr;

// --- A pose

Quat Info::Turned(const Quat& from, const Quat& to, float part) {
    // A quaternion and its negative are the same rotation. A negative product means the long way
    // round, so the sign below flips the second one.
    float same = from.x * to.x + from.y * to.y + from.z * to.z + from.w * to.w;
    const float sign = same < 0 ? -1.0f : 1.0f;
    // Rounding can lift the product slightly above 1, where acos gives no number.
    same = std::min(std::abs(same), 1.0f);
    const float angle = std::acos(same), sine = std::sin(angle);
    // Nearly equal rotations have a sine near 0, so plain linear weights replace the division.
    // Otherwise, for rotations 90 degrees apart the angle here is 45, and half way both weights
    // are 0.541.
    const float a = sine < 1e-3f ? 1 - part : std::sin((1 - part) * angle) / sine,
                b = sign * (sine < 1e-3f ? part : std::sin(part * angle) / sine);
    Quat q{from.x * a + to.x * b, from.y * a + to.y * b, from.z * a + to.z * b, from.w * a + to.w * b};
    const float length = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
    return {q.x / length, q.y / length, q.z / length, q.w / length};
}
Quat Info::Looking(Vec3 along) {
    return Quat::Euler({BallCamera::GetVecAngX(along), BallCamera::GetVecAngY(along), 0});
}
void Info::Set(const Info& info) {
    // The flag belongs to this pose's own place in the list, so it survives the copy; the priority
    // is copied with the rest.
    const bool entered = m_EntryFlag;
    *this = info;
    m_EntryFlag = entered;
}
void Info::Lerp(const Info& from, const Info& to, float tt) {
    const float part = std::clamp(tt, 0.0f, 1.0f);
    // Place and rotation wait in locals until both sources have been read, so the result may be
    // one of the sources itself.
    const Vec3 pos = ::Lerp(from.m_Pos, to.m_Pos, part);
    const Quat rot = Turned(from.m_Rot, to.m_Rot, part);
    m_Fovy = ::Lerp(from.m_Fovy, to.m_Fovy, part);
    m_Pos = pos, m_Rot = rot;
}

// --- The list

void Mgr::Entry(Info* info, float fade_time) {
    auto* mgr = Instance();
    if (!mgr || !info) return;
    info->SetEntry(true);
    auto& list = mgr->m_EntryList;
    // With no earlier pose to glide from, the first one applies at once.
    if (list.empty()) {
        list.push_back(info);
        return mgr->m_CurrentInfo.Set(*info);
    }
    // Lower values stand first, so Debug goes before Game. Among equals the newcomer goes in
    // front: a Game pose entering a list of Debug, Game lands second and causes no glide.
    const auto place = std::ranges::find_if(list, [&](auto* other) { return other->m_Priority >= info->m_Priority; });
    const bool head = place == list.begin();
    list.insert(place, info);
    if (head) mgr->Glide(fade_time);
}
void Mgr::Release(Info* info, float fade_time) {
    auto* mgr = Instance();
    if (!mgr || !info) return;
    info->SetEntry(false);
    auto& list = mgr->m_EntryList;
    const auto found = std::ranges::find(list, info);
    if (found == list.end()) return;
    const bool head = found == list.begin();
    list.erase(found);
    if (head) mgr->Glide(fade_time);
}
Camera* Mgr::GameCamera() { return Instance() ? Instance()->m_Camera.Get() : Camera::Main(); }
void Mgr::SetGameCamera(Camera* camera) {
    if (Instance()) Instance()->m_Camera = camera;
}

void Mgr::LateUpdate() {
    // The start of the glide is taken here, from where the camera is now, so a request in the
    // middle of a glide goes on without a jump.
    if (std::exchange(m_InterpReq, false)) m_InterpTimeCnt = m_InterpTimeMax, m_InterpSrcInfo.Set(m_CurrentInfo);
    // With nothing to glide to, the camera stays at its last pose.
    if (m_InterpTimeCnt > 0 && m_EntryList.empty()) {
        m_InterpTimeCnt = 0;
    } else if (m_InterpTimeCnt > 0) {
        m_InterpTimeCnt -= Clock::FrameSeconds();
        // This falls from 1 to 0 and weighs the old pose. With a quarter of the time left, the
        // smoothed weight is 0.156. A fade time of 0 does not get here, so the division holds.
        const float rest = std::clamp(m_InterpTimeCnt / m_InterpTimeMax, 0.0f, 1.0f);
        // The head is read afresh each frame, so a pose that its owner moves is still met at the
        // end.
        m_CurrentInfo.Lerp(*m_EntryList[0], m_InterpSrcInfo, rest * rest * (3 - 2 * rest));
    } else if (!m_EntryList.empty()) {
        m_CurrentInfo.Set(*m_EntryList[0]);
    }
    if (!m_Camera) return;
    m_Camera->Owner()->SetPosition(m_CurrentInfo.m_Pos);
    m_Camera->Owner()->SetRotation(m_CurrentInfo.m_Rot);
    m_Camera->m_FieldOfView = m_CurrentInfo.m_Fovy;
}

// --- After something that moves

float BallCamera::GetVecAngX(Vec3 vec) {
    // A direction of (0, 1, 1) gives -45.
    return -std::atan2(vec.y, std::sqrt(vec.x * vec.x + vec.z * vec.z)) / DEGREES_TO_RADIANS;
}
float BallCamera::GetVecAngY(Vec3 vec) { return std::atan2(vec.x, vec.z) / DEGREES_TO_RADIANS; }

void BallCamera::Init(Vec3 cam_pos, Vec3 tgt_pos) {
    const Vec3 flat = (tgt_pos - cam_pos) * Vec3(1, 0, 1);
    const float length = flat.Length();
    // The pivot lies one unit ahead of the camera and half a unit below it; m_RotBaseVec is the
    // way back. For a target more than one unit off, the camera therefore starts at cam_pos. A
    // target straight above or below gives no direction, so that step is left out.
    m_RotBasePos = cam_pos + (length > 0.00001f ? flat / length : Vec3()) + Vec3(0, -0.5f, 0);
    m_RotBaseVec = {0, 0.5f, -1};
    const Vec3 to = tgt_pos - m_RotBasePos;
    m_BaseAng = {GetVecAngX(to), GetVecAngY(to), 0};
    m_Ang = m_TgtAng = {0, m_BaseAng.y, 0};
}
void BallCamera::SetTargetPos(Vec3 pos) {
    const Vec3 to = pos - m_RotBasePos;
    // Pitch counts from the first target, so that one leaves the camera level; yaw is absolute.
    m_TgtAng = {GetVecAngX(to) - m_BaseAng.x, GetVecAngY(to), 0};
}
void BallCamera::Update() {
    // Each call closes three tenths of the gap, whatever the frame's length: 10 degrees become 7,
    // then 4.9.
    m_Ang = m_TgtAng * 0.3f + m_Ang * 0.7f;
    auto* camera = Camera::Main();
    if (!camera) return;
    const Quat turn = Quat::Euler(m_Ang);
    camera->Owner()->SetRotation(turn);
    camera->Owner()->SetPosition(m_RotBasePos + turn.Rotate(m_RotBaseVec));
}

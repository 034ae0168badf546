#include "features/batting/stage/DiruzorOrizivPlayer.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/render/Renderer.h"
#include "features/batting/DiruzorOrizivMgr.h"
#include "features/batting/DiruzorOrizivParamMgr.h"
#include "features/batting/stage/BattingModels.h"
#include "ui/DiruzorOrizivUtil.h"

using Player = DiruzorOrizivPlayer;
using Effects = DiruzorOrizivEffectMgr;

// --- The batter: the pitcher is at -x, the plate at +z

void Player::Awake() {
    const Color skin{1, 0.82f, 0.68f}, hair{0.62f, 0.26f, 0.16f}, coat{0.9f, 0.28f, 0.22f}, dark{0.22f, 0.24f, 0.42f},
        white{1, 0.96f, 0.9f}, gold{1, 0.78f, 0.3f}, metal{0.92f, 0.95f, 1.05f};
    m_Hips = SceneObject::Create("character", Owner());
    SolidMesh legs, body, arms, bat;
    for (float side : {-1.0f, 1.0f}) {
        legs.Tube({side * 0.11f, 0.78f, 0}, {side * 0.22f, 0.42f, 0.05f}, 0.095f, 0.075f, dark);
        legs.Tube({side * 0.22f, 0.42f, 0.05f}, {side * 0.27f, 0.07f, 0}, 0.075f, 0.055f, dark);
        legs.Box({side * 0.27f, 0.04f, 0.05f}, {0.12f, 0.08f, 0.25f}, white);
    }
    legs.Tube({0, 0.74f, 0}, {0, 0.86f, 0}, 0.17f, 0.17f, dark);
    legs.Make("legs", m_Hips);
    m_Torso = SceneObject::Create("torso", m_Hips);
    m_Torso->SetLocalPosition({0, 0.86f, 0});
    body.Tube({0, 0.02f, 0}, {0, 0.36f, 0}, 0.17f, 0.2f, coat);
    body.Tube({0, -0.02f, 0}, {0, 0.03f, 0}, 0.185f, 0.185f, gold);
    body.Tube({0, 0.44f, 0}, {0, 0.52f, 0}, 0.06f, 0.06f, skin);
    body.Ball({-0.02f, 0.68f, 0}, 0.185f, skin);
    body.Ball({0.035f, 0.73f, -0.02f}, 0.195f, hair);
    body.Tube({-0.05f, 0.86f, 0}, {0.02f, 0.95f, -0.02f}, 0.09f, 0.02f, hair);
    body.Tube({-0.17f, 0.72f, 0.05f}, {-0.17f, 0.72f, -0.05f}, 0.035f, 0.035f, white);
    body.Make("body", m_Torso);
    m_Hands = SceneObject::Create("hands", m_Torso);
    m_Hands->SetLocalPosition({0, 0.3f, 0});
    for (float side : {-1.0f, 1.0f})
        arms.Tube({side * 0.2f, 0.03f, 0}, {side * 0.02f, 0, 0.36f}, 0.06f, 0.045f, side < 0 ? coat : coat * Color{0.9f, 0.9f, 0.9f, 1});
    arms.Ball({0, 0, 0.39f}, 0.07f, skin);
    arms.Make("arms", m_Hands);
    m_Bat = SceneObject::Create("bat", m_Hands);
    m_Bat->SetLocalPosition({0, 0, 0.39f});
    bat.Tube({0, 0, -0.04f}, {0, 0, 0.3f}, 0.018f, 0.022f, dark);
    bat.Tube({0, 0, 0.3f}, {0, 0, 0.86f}, 0.022f, 0.045f, metal);
    bat.Make("metal_bat", m_Bat);
    Show(MotionOf(eMotion::Stand)[0].pose);
}

const std::vector<Player::Key>& Player::MotionOf(eMotion motion) {
    // The blow lands 0.1333 s after the swing has begun.
    static const std::vector<Key> MOTIONS[] = {
        {{0, {25, 85, 62, 0, 0.02f}}},
        {{0, {25, 85, 62, 0, 0.02f}}, {0.5f, {52, 112, 58, 5, 0.06f}}},
        {{0, {50, 105, 45, 5, 0.04f}},
         {0.07f, {18, 66, 14, 4, 0}},
         {0.1333f, {-8, 8, 0, 2, 0}},
         {0.21f, {-48, -62, 4, 0, 0}},
         {0.36f, {-74, -112, 26, 0, 0.03f}},
         {0.75f, {-76, -118, 34, 0, 0.04f}},
         {1.05f, {25, 85, 62, 0, 0.02f}}},
        {{0, {50, 105, 45, 5, 0.04f}}, {0.3f, {34, 92, 52, 0, 0}}, {0.7f, {25, 85, 62, 0, 0.02f}}},
        {{0, {25, 85, 62, 0, 0}}, {0.35f, {0, 20, 78, -6, 0.22f}}, {3, {0, 20, 82, -6, 0.24f}}},
        {{0, {25, 85, 62, 0, 0}}, {0.5f, {0, 30, -62, 24, -0.1f}}, {3, {0, 30, -66, 30, -0.12f}}},
        {{0, {0, 60, -55, 6, -0.08f}},
         {1.5f, {0, 60, -55, 6, -0.08f}},
         {2.1f, {-10, 0, 20, 0, 0.05f}},
         {2.8f, {25, 85, 62, 0, 0.02f}}}};
    return MOTIONS[motion];
}

void Player::Play(eMotion motion, float speed) {
    m_From = m_Now;
    m_Motion = motion, m_Time = 0, m_Speed = speed;
    m_AppearVoiceFlag = false;
}
void Player::PlaySwingStart(float speed) { Play(eMotion::SwingStart, speed > 0 ? speed : 1); }
void Player::PlaySwing(int32_t strike_pos_id) {
    constexpr float ROW = 0.17f;
    m_Height = DiruzorOrizivUtil::ConvertStrikeZoneIdx(strike_pos_id).y * ROW;
    Play(eMotion::Swing);
    DiruzorOrizivMgr::PlaySe("001_mng_batting_bat_swing");
    DiruzorOrizivMgr::PlayVoice("mng_batting_swing");
}

void Player::Update() {
    constexpr float BLEND = 0.1f, LIGHT_GOES = 0.25f, VOICE = 1.9f, WALK = 1.6f;
    const float sec = Clock::FrameSeconds();
    m_Time += sec * m_Speed, m_Idle += sec;
    const auto& keys = MotionOf(m_Motion);
    const auto mix = [](const Pose& a, const Pose& b, float part) {
        return Pose{Lerp(a.turn, b.turn, part), Lerp(a.yaw, b.yaw, part), Lerp(a.lift, b.lift, part),
                    Lerp(a.bend, b.bend, part), Lerp(a.hands, b.hands, part)};
    };
    size_t next = 0;
    while (next < keys.size() && keys[next].sec <= m_Time) ++next;
    Pose pose = keys[next > 0 ? next - 1 : 0].pose;
    if (next > 0 && next < keys.size())
        pose = mix(pose, keys[next].pose, (m_Time - keys[next - 1].sec) / (keys[next].sec - keys[next - 1].sec));
    const bool blends = m_Motion != eMotion::Swing && m_Time < BLEND;
    m_Now = blends ? mix(m_From, pose, m_Time / BLEND) : pose;
    Pose shown = m_Now;
    if (m_Motion == eMotion::Swing) shown.hands += m_Height;
    if (m_Motion == eMotion::Stand || m_Motion == eMotion::SwingStart) shown.lift += 3 * std::sin(m_Idle * 3.1f);
    Show(shown);

    if (m_Motion == eMotion::Appear) {  // he walks to the plate
        const float rest = 1 - std::clamp(m_Time / WALK, 0.0f, 1.0f);
        m_Hips->SetLocalPosition({1.3f * rest, 0.03f * std::abs(std::sin(m_Time * 9)) * (rest > 0 ? 1.0f : 0.0f), -0.5f * rest});
        if (m_Time > VOICE && !std::exchange(m_AppearVoiceFlag, true)) DiruzorOrizivMgr::PlayVoice("mng_batting_start01");
    } else {
        const float jump = m_Motion == eMotion::Victory ? 0.12f * std::abs(std::sin(m_Time * 6)) : 0;
        m_Hips->SetLocalPosition({0, jump, 0});
    }
    if (m_Motion == eMotion::Swing && m_Time >= LIGHT_GOES) EffEndBatLight();
    const bool passes = m_Motion == eMotion::Swing || m_Motion == eMotion::NoSwing || m_Motion == eMotion::Appear;
    if (passes && m_Time >= keys.back().sec) Play(eMotion::Stand);
}

void Player::Show(const Pose& pose) {
    m_Torso->SetLocalEuler({pose.bend, pose.turn * 0.5f, 0});
    m_Hands->SetLocalPosition({0, 0.3f + pose.hands, 0});
    m_Hands->SetLocalEuler({0, pose.yaw * 0.55f, 0});
    m_Bat->SetLocalEuler({-pose.lift, pose.yaw * 0.45f - pose.turn * 0.5f, 0});
}

bool Player::EffStartBatLight() {
    if (m_EffChargeBat) return false;
    m_EffChargeBat = Effects::CreateEffect(Effects::eEffect::ChargeBat, {0, 0, 0.6f}, m_Bat);
    return true;
}
void Player::EffEndBatLight() { Effects::CloseEffectAndNull(m_EffChargeBat); }
void Player::EffLostCharge() {
    Effects::CreateEffectOneShot(Effects::eEffect::ChargeLost, m_Bat->ToWorld({0, 0, 0.63f}), Owner());
}

// --- The pitcher

void DiruzorOrizivPitcher::Awake() {
    constexpr float HIGH = 2.5f;
    m_Pitcher = MakePicture("pitcher_0000", Owner());
    m_Pitcher->SetPosition({-DiruzorOrizivDefine::CURVE_MOUND_POS_Z, HIGH / 2 - 0.1f, 0.25f});
    m_Pitcher->SetLocalScale({HIGH, HIGH, 1});
}
void DiruzorOrizivPitcher::Show(int32_t frame) {
    if (std::exchange(m_Shown, frame) != frame) SetPicture(*m_Pitcher, "pitcher_" + ToTextPadded(frame, 4));
}
void DiruzorOrizivPitcher::Prepare() { m_Playing = false, m_TotalTime = 0, Show(0); }
void DiruzorOrizivPitcher::Play() { m_Playing = true, m_TotalTime = 0; }
float DiruzorOrizivPitcher::UntilThrow() const {
    return static_cast<float>(THROW_TIMING_FRAME_NUM) / 30 - (m_Playing ? m_TotalTime : 0);
}
void DiruzorOrizivPitcher::Update() {
    if (!m_Playing) return;
    m_TotalTime += Clock::FrameSeconds();
    Show(std::min(Frame(), FRAMES - 1));
}

// --- The cursor

void DiruzorOrizivMeetCursor::Awake() {
    auto* system = DiruzorOrizivParamMgr::SystemParam();
    m_BallScale = (system ? system->m_StrikeZoneSize : 0.6f) * 0.5f / 3;
    m_Ball = MakePicture("img_bat_ball", Owner());
    m_Frame = MakePicture("img_bat_ring", Owner());
    m_Ball->SetLocalScale({m_BallScale, m_BallScale, 1});
    Owner()->SetActive(false);
}
void DiruzorOrizivMeetCursor::Set(Vec3 from, Vec3 to) {
    m_StartPos = from, m_EndPos = to;
    Owner()->SetActive(true);
    UpdateCursor(0, 1);
}
void DiruzorOrizivMeetCursor::UpdateCursor(float time, float justTime) {
    constexpr float RESTS = 0.3f;
    const float strike = justTime - DiruzorOrizivDefine::SWING_IMPACT_SEC, moves = RESTS * strike;
    Owner()->SetPosition(Lerp(m_StartPos, m_EndPos, time < moves ? 0 : (time - moves) / (strike - moves)));
    SetDistRate(time / strike);
}
// Yellow to red until the moment to strike; blue, then green when it is too late.
void DiruzorOrizivMeetCursor::SetDistRate(float rate) {
    const Color yellow{1, 1, 0, 1}, red{1, 0, 0, 1}, blue{0, 0, 1, 1}, cyan{0, 1, 1, 1}, green{0, 1, 0, 1};
    const float distance = rate < 1 ? rate : 2 - rate, late = rate < 1 ? rate : (rate - 1) * 2 + 1;
    const Color color = late <= 1   ? Lerp(yellow, red, late)
                        : late <= 2 ? Lerp(blue, cyan, late - 1)
                                    : Lerp(cyan, green, late - 2);
    const float scale = m_BallScale * (distance < 0 ? 5 : 5 - 4 * std::min(distance, 1.0f));
    m_Frame->SetLocalScale({scale, scale, 1});
    m_Frame->Get<MeshRenderer>()->FirstMaterial()->SetColor(color);
}

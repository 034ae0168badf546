/*
 * Puts the batter together and plays his motions. Callers leave requests in m_Req; Update lets the
 * current mode act on them and then clears them. Waiting leads to the take-back, the swing or the
 * appearance, and these lead back to waiting. Effects on the bat follow the same steps, while
 * LateUpdate lays the foot shadows once the pose of the frame stands.
 */
#include "features/batting/stage/DiruzorOrizivPlayer.h"

#include <cmath>

#include "engine/render/Animator.h"
#include "features/batting/DiruzorOrizivMgr.h"
#include "features/batting/DiruzorOrizivSound.h"
#include "features/batting/stage/DiruzorOrizivEffectMgr.h"
#include "features/batting/stage/DiruzorOrizivModelResource.h"
#include "ui/DiruzorOrizivUtil.h"

using Player = DiruzorOrizivPlayer;
using Swing = Player::eSwingId;
using Effects = DiruzorOrizivEffectMgr;
using Models = DiruzorOrizivModelResource;
using Sound = DiruzorOrizivSound;

namespace {
const std::string PREFIX = "c_em_pellart_1:", BAT = "arm0800_metal_bat_a_sc_1:";
// The motions of high balls are called low, and the other way round.
constexpr const char* SWINGS[] = {"swing_mid_02",      "swing_in_low_02", "swing_in_high_02", "swing_out_low_02",
                                  "swing_out_high_02", "no_swing",        "no_swing_ball"};
// Indexed by eResultId, so the order must match it.
constexpr const char* RESULTS[] = {"victory", "defeat_bc", "defeat_no_swing", "defeat_swing"};
// Rests on the order of eSwingId: the five real swings come first, those without a swing after
// OutLow.
bool Strikes(Swing id) { return id <= Swing::OutLow; }
}  // namespace

// --- He is put together: the motions name their parts as they stand afterwards

void Player::Start() {
    const auto& models = *DiruzorOrizivMgr::ModelResource();
    m_PlayerModel = Models::Make(models.m_PlayerTemplate, Owner());
    m_BatModel = Models::Make(models.m_BatTemplate, Owner());
    m_BatModel->SetName(BAT + "object");
    if (m_PlayerModel->ChildCount() > 0) {
        // Taken before the new parent is added, so that it is surely the model's own first child.
        // It ends up below character and model_root.
        Ref<SceneObject> first = m_PlayerModel->Child(0);
        auto* character = SceneObject::Create(PREFIX + "character", m_PlayerModel);
        first->SetParent(SceneObject::Create(PREFIX + "model_root", character));
        first->ForAllBelow([](SceneObject& part) {
            // Parts that already carry the prefix are skipped, or they would get it twice.
            if (!part.Name().starts_with(PREFIX)) part.SetName(PREFIX + part.Name());
        });
    }
    m_BatModel->SetParent(m_PlayerModel);
    m_BatBase = m_BatModel->FindBelow(BAT + "base_root");
    // Heel and toe alternate, one pair for each foot; LateUpdate reads them as 2 * i and 2 * i +
    // 1. The search uses the prefixed names, so it must follow the renaming.
    const char* FEET[] = {"asi3_L_n", "asi4_L_n", "asi3_R_n", "asi4_R_n"};
    for (size_t i = 0; i < m_FootShadowRootBuf.size(); ++i)
        m_FootShadowRootBuf[i] = m_PlayerModel->FindBelow(PREFIX + FEET[i]);
    for (auto& shadow : m_FootShadowBuf) shadow = Models::Make(models.m_FootShadowTemplate, m_PlayerModel);
    m_Animator = m_PlayerModel->GetBelow<Animator>();
    if (m_Animator) m_Animator->m_Data = models.m_PlayerMotionController;
    PlayAnim("stand");
}
void Player::OnDestroy() {
    for (auto& shadow : m_FootShadowBuf) DiruzorOrizivUtil::SafeDestroy(shadow);
}

// --- Motions

void Player::Play(const std::string& name, float blend) {
    if (!m_Animator) return;
    m_Animator->CrossFade(Animator::Hash(name), blend);
    // Undoes what the last motion changed: the speed set by TakeBack and the offset set by the
    // appearance. Whoever wants a different speed, place or flag must set it after starting the
    // motion.
    m_Animator->m_Speed = 1;
    m_PlayerModel->SetLocalPosition({});
    m_PlayerModel->SetLocalRotation({});
    m_AppearMotionFlag = false;
}
void Player::PlayAnimInFixedTime(const std::string& name, float seconds) {
    PlayAnim(name);
    // The animator takes a share of the motion, not seconds: 4 s into a motion of 10 s is 0.4.
    if (m_Animator) m_Animator->Play(Animator::Hash(name), seconds / m_Animator->Length());
}
float Player::GetAnimPlayTime() const { return m_Animator ? m_Animator->NormalizedTime() * m_Animator->Length() : 0; }
bool Player::IsAnimEnd() const {
    // A looping motion does not end; without an animator each one counts as over, so no mode waits
    // in vain.
    return !m_Animator || (!m_Animator->IsLooping() && m_Animator->NormalizedTime() >= 1);
}

// --- Requests

void Player::PlaySwingStart(float mtn_speed) {
    m_Req.swingStart = true;
    // Zero or a negative speed would hold the take-back still or run it backwards, so 1 is used.
    m_SwingStartSpeed = mtn_speed > 0 ? mtn_speed : 1;
}
void Player::PlaySwing(eSwingId swing_id) {
    m_Req.swing = true, m_ReqSwingId = swing_id;
    // The swing replaces a take-back asked for in the same frame and drops a defeat left over from
    // before.
    m_Req.swingStart = m_SwingToLoseFlag = false;
}
void Player::PlaySwingAt(int32_t strike_pos_id) {
    const Vec3 cell = DiruzorOrizivUtil::ConvertStrikeZoneIdx(strike_pos_id);
    // The middle row and column share one motion: (0, 1) gives Mid, (-1, 1) gives InHigh and (1,
    // -1) OutLow.
    if (cell.x == 0 || cell.y == 0) return PlaySwing(Swing::Mid);
    PlaySwing(cell.x < 0 ? (cell.y > 0 ? Swing::InHigh : Swing::InLow) : (cell.y > 0 ? Swing::OutHigh : Swing::OutLow));
}

// --- His steps

void Player::Update() {
    switch (m_Mode) {
        case eMode::SwingStart:
            // Until a swing or a wait is asked for, he stays in the take-back. A swing ends the
            // charge; when he lets the ball pass, the bat's light goes at once.
            if (m_Req.swing) {
                EffEndCharge();
                StartSwing();
                if (Strikes(m_PlaySwingId))
                    Sound::PlaySe(Sound::BAT_SWING), Sound::PlayVoice(Sound::VOICE_SWING);
                else
                    EffEndBatLight();
            } else if (m_Req.wait) {  // the throw was given up
                CrossFadeAnim("stand");
                m_Mode = eMode::Wait;
            }
            break;
        case eMode::Swing:
            ContSwing();
            break;
        case eMode::Appear:
            ContAppear();
            break;
        default:
            ContWait();
    }
    // Requests last for one update. One that the current mode does not read is lost, such as a win
    // during a swing.
    m_Req = {};
}
void Player::TakeBack() {
    CrossFadeAnim("swing_start");
    // Must follow the start of the motion, which sets the speed back to 1.
    if (m_Animator) m_Animator->m_Speed = m_SwingStartSpeed;
    m_Mode = eMode::SwingStart;
}
void Player::StartSwing() {
    PlayAnim(SWINGS[m_ReqSwingId]);
    m_PlaySwingId = m_ReqSwingId;
    m_Mode = eMode::Swing;
}

void Player::ContWait() {
    constexpr float BEGINS = 4;
    // The order is the precedence: batting comes before results, and results before standing or
    // appearing.
    if (m_Req.swingStart) return TakeBack();
    if (m_Req.swing) return StartSwing();
    if (m_Req.win) return PlayAnim(RESULTS[eResultId::Win]);
    if (m_Req.lose) return PlayAnim(RESULTS[eResultId::Lose]);
    // The appearance may still be running after its mode has ended. It is then left to finish,
    // while the requests above can cut it short.
    if (m_AppearMotionFlag) {
        if (IsAnimEnd()) PlayAnim("stand");
    } else if (m_Req.wait) {
        PlayAnim("stand");
    } else if (m_Req.appear) {
        m_Mode = eMode::Appear;
        // The motion starts four seconds in. ContAppear measures on the motion's clock, so at
        // normal speed the voice comes after 1.5 s and the mode ends after 4.5 s.
        PlayAnimInFixedTime("appear", BEGINS);
        // Place, turn and flag come after the start of the motion, which resets them.
        m_PlayerModel->SetLocalPosition({1.22f, 0, -0.32f});
        m_PlayerModel->SetLocalEuler({0, -45.53f, 0});
        m_AppearMotionFlag = true, m_AppearVoiceFlag = false;
    }
}

void Player::ContSwing() {
    constexpr float TO_LOSE = 0.733f, LIGHT_GOES = 0.25f;
    // A new swing or take-back may interrupt the running one.
    if (m_Req.swing)
        StartSwing();
    else if (m_Req.swingStart)
        TakeBack();
    const float time = GetAnimPlayTime();
    // The take-back has changed the mode, so the checks below no longer concern this motion.
    if (m_Mode != eMode::Swing) return EffEndBatLight();
    // With a defeat pending, the swing is cut at 0.733 s instead of playing to its end; the motion
    // depends on whether he swung.
    if (m_SwingToLoseFlag && time >= TO_LOSE) {
        m_SwingToLoseFlag = false;
        CrossFadeAnim(RESULTS[Strikes(m_PlaySwingId) ? eResultId::Lose_Swing : eResultId::Lose_Miss]);
        m_Mode = eMode::Wait;
    } else if (!m_SwingToLoseFlag && IsAnimEnd()) {
        CrossFadeAnim("stand");
        m_Mode = eMode::Wait;
    }
    // The light goes a quarter of a second into the swing, or as soon as the swing is over.
    if (m_Mode != eMode::Swing || time >= LIGHT_GOES) EffEndBatLight();
}

void Player::ContAppear() {
    constexpr float SPEAKS = 5.5f, STANDS = 8.5f;
    const float time = GetAnimPlayTime();
    // The flag is exchanged only once the time has come, so the voice is heard once per
    // appearance.
    if (time >= SPEAKS && !std::exchange(m_AppearVoiceFlag, true)) Sound::PlayVoice(Sound::VOICE_START01);
    if (time >= STANDS || IsAnimEnd()) m_Mode = eMode::Wait;
}

// Each between heel and toe, turned like the toe.
void Player::LateUpdate() {
    for (size_t i = 0; i < m_FootShadowBuf.size(); ++i) {
        auto *shadow = m_FootShadowBuf[i].Get(), *heel = m_FootShadowRootBuf[2 * i].Get(),
             *toe = m_FootShadowRootBuf[2 * i + 1].Get();
        // Without one of its parts a shadow stays where it is.
        if (!shadow || !heel || !toe) continue;
        const Vec3 middle = (heel->Position() + toe->Position()) / 2, ahead = toe->Rotation().Rotate({0, 0, 1});
        // The shadow lies on the ground whatever the foot's height, and takes only the turn about
        // the upright axis: a toe pointing along x gives 90 degrees.
        shadow->SetPosition({middle.x, 0, middle.z});
        shadow->SetRotation(Quat::Euler({0, std::atan2(ahead.x, ahead.z) / DEGREES_TO_RADIANS, 0}));
    }
}

// --- His bat's light

void Player::EffEndCharge() { Effects::CloseEffectAndNull(m_EffChargeCircle, true); }
void Player::EffLostCharge() {
    EffEndCharge();
    // Comes after the circle has been closed, so the burst takes its place on the bat.
    Effects::CreateEffectOneShot(Effects::eEffect::ChargeLost, {0, 0.63f, 0}, m_BatBase);
}
bool Player::EffStartBatLight() {
    // Gives true only when a light has just begun, not when one is burning or could not be made.
    if (m_EffChargeBat) return false;
    m_EffChargeBat = Effects::CreateEffect(Effects::eEffect::ChargeBat, {}, m_BatBase);
    if (m_EffChargeBat) m_EffChargeBat->SetLocalScale({1.5f, 1, 1.5f});
    return m_EffChargeBat;
}
void Player::EffEndBatLight() {
    // The line is taken off its parent and fades where it is; the light stays on the bat and moves
    // with it.
    Effects::CloseEffectAndNull(m_EffChargeLine, true);
    Effects::CloseEffectAndNull(m_EffChargeBat, false);
}

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/render/Camera.h"
#include "features/batting/DiruzorOrizivSound.h"
#include "features/batting/DiruzorOrizivTestMain.h"
#include "features/batting/stage/DiruzorOrizivInput.h"

using Main = DiruzorOrizivTestMain;
using Cameras = DiruzorOrizivCameraMgr;
using Define = DiruzorOrizivDefine;
using Param = DiruzorOrizivParamMgr;
using Sound = DiruzorOrizivSound;

namespace {
constexpr float WALL = Define::PANEL_TOTAL_WIDTH, EDGE = WALL / 2;
}

// --- The swing

void Main::PlayerSwingStart() {
    m_PlayerHoldState = m_PlayerHoldSwingModeFlag ? ePlayerHoldState::Wait : ePlayerHoldState::Hold;
    if (!m_PlayerHoldSwingModeFlag) m_Player->PlaySwingStart(1);
    m_PlayerHoldReleaseTime0 = m_PlayerHoldReleaseTime1 = m_PlayerResultTime = 0;
    m_PlayerHoldChargeOverFlag = false;
    m_PlayerMode = ePlayerMode::TakeBack;
}
void Main::ChangePlayerModeFollowThrough() {
    m_PlayerMode = ePlayerMode::FollowThrough;
    m_PlayerFollowThroughCnt = 0;
    SetButtonsEnable();
}

void Main::UpdatePlayer() {
    const float sec = Clock::FrameSeconds();
    switch (m_PlayerMode) {
        case ePlayerMode::Wait:
            return;
        case ePlayerMode::FollowThrough:
            m_PlayerFollowThroughCnt += sec;
            if (m_Player->IsWait() || m_Player->IsSwingStart()) m_PlayerMode = ePlayerMode::Wait;
            return;
        case ePlayerMode::Swing:  // the frame after it has begun
            m_PlayerTakeBackSec += sec;
            if (m_PlayerHoldReleaseTime1 <= 0) m_PlayerHoldReleaseTime1 = m_PlayerTakeBackSec;
            PlayerCalcResult_Adjust();
            return ChangePlayerModeFollowThrough();
        default:
            break;
    }
    const bool swings = m_PlayerHoldSwingModeFlag ? UpdateHold(sec) : m_BallInput->IsTrigBatting();
    if (!m_CurrentBall) {
        if (!swings) return;
        m_Player->PlaySwing(DiruzorOrizivPlayer::eSwingId::Mid);  // there is nothing to hit yet
        ChangePlayerModeFollowThrough();
    } else if (const float offset = m_CurrentBall->GetJustDiffTime() + Define::SWING_IMPACT_SEC; swings) {
        m_PlayerResultTime = offset;
        m_Player->PlaySwingAt(m_BallPitchingParam->m_StrikePosId);
        m_PlayerMode = ePlayerMode::Swing;
        if (m_MeetCursor) m_MeetCursor->SetSwingTime(m_CurrentBall->GetTime());
    } else if (offset > m_CourseParam->m_SwingTiming_Miss) {
        m_Player->PlaySwing(DiruzorOrizivPlayer::eSwingId::MissStrike);
        ChangePlayerModeFollowThrough();
        PlayMessage(Define::GAME_MESSAGE_Strike);
    } else {
        return;
    }
    if (OnPlaySpeed)
        OnPlaySpeed(m_BallCategoryParam->m_Name + "  " + ToText(m_BallMoveParam->m_DispSpeed) + "km/h");
}

// Whether the swing begins now.
bool Main::UpdateHold(float sec) {
    constexpr float LIGHT_BEFORE = 0.117f;
    using State = ePlayerHoldState;
    const auto& system = *Param::SystemParam();
    switch (m_PlayerHoldState) {
        case State::Wait:
            if (!m_BallInput->IsHoldBatting()) return false;
            m_Player->PlaySwingStart(system.m_HoldMotionSpeed);
            m_PlayerTakeBackSec = m_PlayerHoldReleaseTime0 = m_PlayerHoldReleaseTime1 = 0;
            m_PlayerHoldChargeOverFlag = false;
            m_PlayerHoldState = State::Hold;
            return false;
        case State::Hold:
            m_PlayerTakeBackSec += sec;
            m_PlayerHoldChargeOverFlag = m_PlayerTakeBackSec >= system.m_HoldMotionMaxSec;
            if (m_PlayerTakeBackSec >= system.m_HoldMotionJustSec - LIGHT_BEFORE && m_Player->EffStartBatLight())
                Sound::PlaySe(Sound::KAMAE_EFX);
            return (!m_BallInput->IsHoldBatting() || m_PlayerHoldChargeOverFlag) && LetGo();
        case State::WaitSwingTiming:
            m_PlayerTakeBackSec += sec;
            if (m_PlayerHoldReleaseTime1 <= 0) m_PlayerHoldReleaseTime1 = m_PlayerTakeBackSec;
            return m_PlayerTakeBackSec >= system.m_HoldMotionMinSec;
        default:
            return false;
    }
}
bool Main::LetGo() {
    if (m_PlayerHoldChargeOverFlag) m_Player->EffLostCharge(), m_Player->EffEndBatLight();
    m_PlayerHoldReleaseTime0 = m_PlayerTakeBackSec;
    const bool enough = m_PlayerTakeBackSec >= Param::SystemParam()->m_HoldMotionMinSec;
    m_PlayerHoldState = enough ? ePlayerHoldState::Swing : ePlayerHoldState::WaitSwingTiming;
    return enough;
}

// Early ones fly to one side, late ones to the other: -1 to 1.
float Main::GetResultRate_Normal(float sec) const {
    const auto& course = *m_CourseParam;
    const float middle = course.JustMiddle();
    return sec < middle ? (middle - sec) / (course.m_SwingTiming_Fast - middle)
                        : (sec - middle) / (course.m_SwingTiming_Late - middle);
}
Vec3 Main::GetResultPos(float sec) const {
    constexpr float BEFORE = 0.05f;
    return {Define::PANEL_POS_X + BEFORE, Define::PANEL_POS_Y,
            GetResultRate_Normal(sec) * m_CourseParam->m_HitResultWidthRate * EDGE};
}

void Main::PlayerCalcResult_Adjust() {
    // A blow means all that one frame of thirty a second could have meant, also where the game runs faster.
    constexpr float sec = 1.0f / 30, OUTSIDE = 9.72f, LARGE = 0.4f, MEDIUM = 0.8f;
    const auto& system = *Param::SystemParam();
    const float offset = m_PlayerResultTime, range = system.m_HoldMotionJustRange / 2;
    if (offset + sec < m_CourseParam->m_SwingTiming_Fast || offset > m_CourseParam->m_SwingTiming_Late) return;
    const bool just = m_PlayerHoldReleaseTime0 <= system.m_HoldMotionJustSec + range &&
                      m_PlayerHoldReleaseTime1 >= system.m_HoldMotionJustSec - range;
    const float distance = just ? 0 : std::abs(m_PlayerHoldReleaseTime0 - system.m_HoldMotionJustSec);
    float from = GetResultPos(offset).z, to = GetResultPos(offset + sec).z;
    if (m_PlayerHoldChargeOverFlag) from = from >= 0 ? OUTSIDE : -OUTSIDE - sec, to = from + sec;

    // The panels that this frame's timing can mean, and the seams between two of them.
    std::vector<std::pair<float, float>> panels;
    std::vector<float> seams;
    float edge = 0;
    bool beside = false;  // the panel before is whole
    for (auto& board : m_TargetBoardInfoList) {
        if (board->IsBroken()) {
            beside = false;
            continue;
        }
        const float middle = board->Panel()->LocalPosition().z, half = board->Width() * WALL / Define::PANEL_MAX / 2;
        if (const float low = std::max(from, middle - half), high = std::min(to, middle + half); low <= high)
            panels.push_back({low, high});
        if (beside && from <= edge && edge <= to) seams.push_back(edge);
        edge = middle + half, beside = true;
    }
    const auto pick = [](auto& list) {
        return list[static_cast<size_t>(RandomInt(0, static_cast<int32_t>(list.size())))];
    };
    const bool two = just && !seams.empty();
    if (from <= EDGE && to >= -EDGE)
        m_BallCameraReq = two ? eBallCameraReq::JustTwoBreak : just ? eBallCameraReq::Just : eBallCameraReq::Hit;
    float at = 0;
    if (two) {
        at = pick(seams);
    } else if (panels.empty()) {
        at = from + (to - from) / 2 * RandomValue();
    } else {
        const auto [low, high] = pick(panels);
        at = RandomFloat(low, high);
    }
    Sound::PlaySe(just                 ? Sound::BAT_HIT_HOMERUN
                  : distance <= LARGE  ? Sound::BAT_HIT_L
                  : distance <= MEDIUM ? Sound::BAT_HIT_M
                                       : Sound::BAT_HIT_S);
    if (!m_CurrentBall) return;
    const Vec3 target = GetResultPos(offset);
    m_CurrentBall->ReqHit(m_CurrentBall->GetJustTime() + offset, {target.x, target.y, at}, just);
}

// --- The camera that follows a hit

void Main::BallCameraRelease() {
    m_BallCameraMode = eBallCameraMode::None;
    m_BallCameraReq = eBallCameraReq::None;
    if (m_BallCameraInfo.IsEntry()) Cameras::Release(&m_BallCameraInfo, 0);
}

void Main::UpdateBallCamera() {
    using Step = eBallCameraMode;
    constexpr float TURN = 0.05f, FRAMES = 30, NEAR = 0.7f, LONG = 1;
    const float sec = Clock::FrameSeconds();
    if (m_BallCameraMode == Step::None) {
        auto* camera = Cameras::GameCamera();
        if (m_BallCameraReq == eBallCameraReq::None || !camera) return;
        m_BallCameraMode = Step::Start;
        m_BallCameraInfo.m_Pos = camera->Owner()->Position(), m_BallCameraInfo.m_Rot = camera->Owner()->Rotation();
        m_BallCameraInfo.m_Fovy = camera->m_FieldOfView;
        Cameras::Entry(&m_BallCameraInfo, 0);
        m_BallCameraDollyMode = eBallCameraDollyMode::None;
        return;
    }
    if (m_BallCameraMode == Step::End) {
        UpdateBallCamera_Dolly(false);
        if ((m_BallCameraCnt += sec) > LONG) BallCameraRelease();
        return;
    }
    const auto ball = std::ranges::find_if(m_BallList, [](auto& one) { return one->IsHit(); });
    const bool flies = ball != m_BallList.end();
    if (m_BallCameraMode == Step::Start && flies) {
        m_BallCameraMode = Step::Follow;
        if (m_BallCameraReq != eBallCameraReq::Hit) {
            m_BallCameraDollyStartPos = m_BallCameraInfo.m_Pos;
            m_BallCameraDollyTargetPos = (*ball)->GetHitTagetPosition() * NEAR;
            m_BallCameraDollyRate = 0, m_BallCameraDollyMode = eBallCameraDollyMode::Forward;
        }
    } else if (m_BallCameraMode == Step::Follow && flies) {
        // As much a second whatever the frame rate.
        const Quat ahead = DiruzorOrizivCameraInfo::Looking((*ball)->GetPosition() - m_BallCameraInfo.m_Pos);
        m_BallCameraInfo.m_Rot = DiruzorOrizivCameraInfo::Turned(m_BallCameraInfo.m_Rot, ahead,
                                                                 1 - std::pow(1 - TURN, sec * FRAMES));
    } else if (m_BallCameraMode == Step::Follow) {
        m_BallCameraCnt = 0;
        m_BallCameraMode = Step::End;
    }
    UpdateBallCamera_Dolly(true);
}

// Towards where the ball strikes, and slowly away again.
void Main::UpdateBallCamera_Dolly(bool forward_flag) {
    using Dolly = eBallCameraDollyMode;
    constexpr float FORWARD = 1.2f, BACK = 0.05f, PI = 3.14159265f;
    if (m_BallCameraDollyMode == Dolly::None) return;
    const bool forward = m_BallCameraDollyMode == Dolly::Forward;
    m_BallCameraDollyRate = std::min(m_BallCameraDollyRate + Clock::FrameSeconds() * (forward ? FORWARD : BACK), 1.0f);
    if (forward && !forward_flag) {
        const Vec3 start = m_BallCameraDollyStartPos;
        m_BallCameraDollyTargetPos = {start.x, 2 * m_BallCameraDollyTargetPos.y - start.y, start.z};
        m_BallCameraDollyStartPos = m_BallCameraInfo.m_Pos;
        m_BallCameraDollyRate = 0;
        m_BallCameraDollyMode = Dolly::Back;
    }
    const float rate = forward ? 0.5f - 0.5f * std::cos(m_BallCameraDollyRate * PI) : m_BallCameraDollyRate;
    m_BallCameraInfo.m_Pos = Lerp(m_BallCameraDollyStartPos, m_BallCameraDollyTargetPos, rate);
}

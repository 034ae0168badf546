#include "features/batting/DiruzorOrizivTestMain.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/render/Camera.h"
#include "features/batting/DiruzorOrizivMgr.h"
#include "features/batting/stage/BattingModels.h"
#include "features/batting/stage/DiruzorOrizivPlayer.h"
#include "features/batting/stage/DiruzorOrizivTargetMgr.h"
#include "ui/DiruzorOrizivUtil.h"

using Main = DiruzorOrizivTestMain;
using Mode = Main::eGameMode;
using Param = DiruzorOrizivParamMgr;
using Message = DiruzorOrizivDefine::eGameMessage;

namespace {
const Vec3 TARGET{DiruzorOrizivDefine::PANEL_POS_X + 0.05f, DiruzorOrizivDefine::PANEL_POS_Y, 0};
constexpr float WALL = DiruzorOrizivDefine::PANEL_TOTAL_WIDTH, AUTO_THROW = 3;
template <class Event, class... A>
void Raise(const Event& event, const A&... values) {
    if (event) event(values...);
}
}  // namespace

// --- The stage

void Main::Awake() {
    const auto& system = *Param::SystemParam();
    const auto add = [this]<class T>(const char* name, Ref<T>& part, Vec3 at = {}) {
        auto* object = SceneObject::Create(name, Owner());
        object->SetPosition(at);
        part = object->Add<T>();
    };
    add("DiruzorOrizivCameraMgr", m_CameraMgr);
    add("DiruzorOrizivTargetMgr", m_Wall);
    add("DiruzorOrizivPlayer", m_Player, system.m_PlayerPosition);
    add("DiruzorOrizivPitcher", m_Pitcher);
    add("DiruzorOrizivMeetCursor", m_MeetCursor);
    m_StrikeZone = MakePicture("img_bat_zone", Owner());
    m_StrikeZone->SetPosition(system.m_StrikeZonePos);
    m_StrikeZone->SetLocalScale({system.m_StrikeZoneSize, system.m_StrikeZoneSize, 1});
    m_StrikeZone->SetActive(false);
    m_Player->Owner()->SetActive(false);
    m_BattingCameraInfo = {system.m_GameCameraPosition, Quat::Euler(system.m_GameCameraAngle), system.m_GameCameraFovy};
    m_AimCameraInfo = {{2.1f, 2.4f, 0}, Quat::Euler({4.5f, -90, 0}), 55};
}
void Main::SetCamera(Camera* camera) {
    m_CameraMgr->m_Camera = camera;
    m_CameraMgr->Entry(&m_BattingCameraInfo, 0);
}

// --- Requests

void Main::ReqInitGame() {
    if (m_GameMode != Mode::CourseSelect) return;
    m_Player->Owner()->SetActive(true);
    m_Player->PlayAppear();
    m_Wall->InitPanel();
    m_StrikeZone->SetActive(false);
    m_Pitcher->Prepare();
    m_CameraMgr->Entry(&m_AimCameraInfo, 0);
}
void Main::ReqStartGame(const DiruzorOrizivCourseParam* course, int32_t clearHrNum) {
    m_CourseParam = course, m_ClearHomeRunNum = clearHrNum;
    m_ReqStart = course != nullptr;
}
void Main::ReqQuitGame() { m_ReqQuit = m_GameMode == Mode::PitchingWait; }
void Main::ReqEndGame() {
    if (m_GameMode == Mode::CourseSelect) m_Player->Owner()->SetActive(false);
}

void Main::PlayMessage(Message message) {
    static constexpr const char* CUES[] = {"014_mng_batting_ui_good",  "015_mng_batting_ui_excellent",
                                           "013_mng_batting_ui_foul",  "016_mng_batting_ui_strike",
                                           "011_mng_batting_ui_clear", "012_mng_batting_ui_batter_out"};
    Raise(OnPlayMessage, message);
    DiruzorOrizivMgr::PlaySe(CUES[message]);
}
void Main::Say(const std::string& voice, float sec) {
    sec > 0 ? Later(sec, [voice] { DiruzorOrizivMgr::PlayVoice(voice); }) : DiruzorOrizivMgr::PlayVoice(voice);
}

// --- Each frame

void Main::ChangeMode(Mode mode) { m_GameMode = mode, m_WaitCnt = 0; }

void Main::Update() {
    const float sec = Clock::FrameSeconds();
    for (auto& ball : m_BallList) ball->Update(sec);
    ReportBalls();
    m_WaitCnt += sec;
    switch (m_GameMode) {
        case Mode::CourseSelect:
            if (std::exchange(m_ReqStart, false)) SetUpGame();
            break;
        case Mode::Intro:
            m_CameraMgr->Release(&m_AimCameraInfo, 1.5f);
            if (m_Player->IsWait()) m_StrikeZone->SetActive(true), StartTurn();
            break;
        case Mode::PitchingWait:
            ContPitchingWait(sec);
            break;
        case Mode::PitchingMovie:
            ContPitchingMovie(sec);
            break;
        case Mode::Play:
            ContPlay(sec);
            break;
        default:
            if (m_WaitCnt <= 3) break;
            ChangeMode(Mode::CourseSelect);
            Raise(OnGameEnd, m_HomeRunNum, m_TwoBreakNum);
    }
    UpdateBallCamera(sec);
    for (size_t i = 0; i < m_Later.size(); ++i)
        if ((m_Later[i].rest -= sec) <= 0) std::exchange(m_Later[i].action, [] {})();
    std::erase_if(m_Later, [](auto& timed) { return timed.rest <= 0; });
}

void Main::ReportBalls() {
    constexpr float WAIT = 0.1f;
    for (auto& ball : m_BallList) {
        if (!ball->IsFall() || std::exchange(ball->m_ResultReportFlag, true)) continue;
        const size_t broken = ball->GetBreakNum();
        if (broken == 0 && ball->IsPanelCollision()) continue;
        Say(broken > 1 ? "mng_batting_hit_many" : broken == 1 ? "mng_batting_hit" : "mng_batting_foul");
        const Message message = broken > 1 ? Message::Excellent : broken == 1 ? Message::Good : Message::Foul;
        Later(WAIT, [this, message] { PlayMessage(message); });
    }
}

void Main::SetUpGame() {
    m_Later.clear();
    m_ReqPause = m_IsPaused = m_ReqQuit = false;
    m_BallRemainNum = Define::GAME_BALL_MAX;
    m_BallParamIdx = m_PanelSetIdx = 0;
    m_HomeRunNum = m_TwoBreakNum = m_PanelBreakCnt = 0;
    m_BallCameraMode = eBallCameraMode::None, m_BallCameraReq = eBallCameraReq::None;
    ResetPanels();
    Raise(OnSetRemainBallNum, m_BallRemainNum);
    Raise(OnSetHomeRunNum, 0, m_ClearHomeRunNum);
    ChangeMode(Mode::Intro);
}
void Main::ResetPanels() {
    if (auto* panels = Param::GetPanelParam(m_CourseParam->m_PanelSetBuf[m_PanelSetIdx]))
        m_Wall->ResetPanel(panels->m_SetInfoBuf);
}

// --- A throw

void Main::StartTurn() {
    const auto& system = *Param::SystemParam();
    m_Pitch = &m_CourseParam->m_PitchingBuf[m_BallParamIdx];
    m_BallMoveParam = Param::GetBallMoveParam(m_Pitch->m_MoveId);
    m_NextCurve = DiruzorOrizivBallCurve(*m_BallMoveParam, m_Pitch->m_StrikePosId);
    const auto* category = Param::GetBallCategoryParam(m_BallMoveParam->m_CategoryId);
    const Vec3 target = DiruzorOrizivUtil::ConvertStrikeZoneIdxToWorldPos(m_Pitch->m_StrikePosId);
    const float cell = system.m_StrikeZoneSize / 3;
    m_MeetCursor->Set(target - Vec3(0, category->m_CursorMoveY * cell, category->m_CursorMoveX * cell), target);
    m_CurrentBall = nullptr;
    m_IsPaused = false;
    m_Pitcher->Prepare();
    Raise(OnSetPauseButtonEnable, true);
    ChangeMode(Mode::PitchingWait);
}

void Main::ContPitchingWait(float) {
    if (std::exchange(m_ReqQuit, false)) {
        m_StrikeZone->SetActive(false), m_MeetCursor->Owner()->SetActive(false);
        return ChangeMode(Mode::CourseSelect);
    }
    m_IsPaused = m_ReqPause;
    if (m_IsPaused) m_WaitCnt = 0;
    if (m_WaitCnt < Param::SystemParam()->m_PitchingWaitSec) return;
    m_Pitcher->Play();
    PlayerSwingStart();
    ChangeMode(Mode::PitchingMovie);
}

void Main::ContPitchingMovie(float sec) {
    if (m_ReqPause) return GiveUpThrow();
    if (m_Pitcher->IsThrowTiming() || m_WaitCnt >= AUTO_THROW) ReleaseBall();
    UpdatePlayer(sec);
}
// The same pitch comes again after the pause, and the player charges anew.
void Main::GiveUpThrow() {
    m_Player->EffEndBatLight();
    m_Player->PlayWait();
    m_PlayerMode = ePlayerMode::Wait;
    m_Pitcher->Prepare();
    ChangeMode(Mode::PitchingWait);
}

void Main::ReleaseBall() {
    DiruzorOrizivMgr::PlaySe("008_mng_batting_pitching");
    m_BallCameraMode = eBallCameraMode::None, m_BallCameraReq = eBallCameraReq::None;
    m_CameraMgr->Release(&m_BallCameraInfo, 0);
    const auto free = std::ranges::find_if(m_BallList, [](auto& ball) { return ball->IsEnd(); });
    if (free == m_BallList.end()) {
        m_CurrentBall = New<DiruzorOrizivBall>(Owner(), m_Wall.Get());
        m_CurrentBall->OnBreak = [this](size_t panel) { Break(panel); };
        m_BallList.push_back(m_CurrentBall);
    } else {
        m_CurrentBall = *free;
    }
    m_CurrentBall->Init(m_NextCurve);
    m_PanelBreakCnt = 0;
    Raise(OnSetRemainBallNum, --m_BallRemainNum);
    ChangeMode(Mode::Play);
}

void Main::Break(size_t panel) {
    m_HomeRunNum += m_Wall->Boards()[panel].point;
    if (++m_PanelBreakCnt == 2) ++m_TwoBreakNum;
    Raise(OnSetHomeRunNum, m_HomeRunNum, m_ClearHomeRunNum);
}

float Main::TimeToSwing() const {
    constexpr float LONG = 100;
    const float strike = m_NextCurve.m_JustTime - Define::SWING_IMPACT_SEC;
    return m_GameMode == Mode::PitchingMovie           ? m_Pitcher->UntilThrow() + strike
           : m_GameMode == Mode::Play && m_CurrentBall ? strike - m_CurrentBall->GetTime()
                                                       : LONG;
}

void Main::ContPlay(float sec) {
    UpdatePlayer(sec);
    m_MeetCursor->UpdateCursor(m_PlayerSwingTime >= 0 ? m_PlayerSwingTime : m_CurrentBall->GetTime(),
                               m_CurrentBall->GetJustTime());
    // What the ball does counts before the next one comes.
    if (m_PlayerMode != ePlayerMode::Wait || !m_CurrentBall->IsFallEnd()) return;
    m_BallParamIdx = (m_BallParamIdx + 1) % m_CourseParam->m_PitchingBuf.size();
    if (m_BallRemainNum < 1) return EndGame();
    if (std::ranges::all_of(m_Wall->Boards(), [](auto& board) { return board.broken; })) {
        m_PanelSetIdx = std::min(m_PanelSetIdx + 1, m_CourseParam->m_PanelSetBuf.size() - 1);
        ResetPanels();
    }
    StartTurn();
}

void Main::EndGame() {
    constexpr int32_t FAR = 3;
    const int32_t more = m_HomeRunNum - m_ClearHomeRunNum;
    m_MeetCursor->Owner()->SetActive(false), m_StrikeZone->SetActive(false);
    if (more < 0) {
        m_Player->PlayLose();
        PlayMessage(Message::Out);
        Say(more < -FAR ? "mng_batting_awful_bad" : "mng_batting_bad", 2);
    } else {
        m_Player->PlayWin();
        PlayMessage(Message::Clear);
        Say(more < FAR ? "mng_batting_good" : "mng_batting_excellent", 0.6f);
    }
    ChangeMode(Mode::Finish);
}

// --- The swing

void Main::PlayerSwingStart() {
    m_PlayerMode = ePlayerMode::TakeBack, m_PlayerHoldState = ePlayerHoldState::Wait;
    m_PlayerHoldReleaseTime0 = m_PlayerHoldReleaseTime1 = m_PlayerResultTime = 0;
    m_PlayerSwingTime = -1;
}
void Main::FollowThrough() {
    m_PlayerMode = ePlayerMode::FollowThrough;
    Raise(OnSetPauseButtonEnable, true);
}

void Main::UpdatePlayer(float sec) {
    switch (m_PlayerMode) {
        case ePlayerMode::Wait:
            return;
        case ePlayerMode::FollowThrough:
            if (m_Player->IsWait()) m_PlayerMode = ePlayerMode::Wait;
            return;
        case ePlayerMode::Swing:  // the frame after it has begun
            m_PlayerTakeBackSec += sec;
            if (m_PlayerHoldReleaseTime1 <= 0) m_PlayerHoldReleaseTime1 = m_PlayerTakeBackSec;
            PlayerCalcResult(sec);
            return FollowThrough();
        default:
            break;
    }
    const bool swings = UpdateHold(sec);
    if (!m_CurrentBall) {
        if (!swings) return;
        m_Player->PlaySwing(0);  // there is nothing to hit yet
        FollowThrough();
    } else if (const float offset = m_CurrentBall->GetTime() + Define::SWING_IMPACT_SEC - m_CurrentBall->GetJustTime();
               swings) {
        m_PlayerSwingTime = m_CurrentBall->GetTime(), m_PlayerResultTime = offset;
        m_Player->PlaySwing(m_Pitch->m_StrikePosId);
        m_PlayerMode = ePlayerMode::Swing;
    } else if (offset > m_CourseParam->m_SwingTiming_Miss) {
        m_Player->EffEndBatLight();
        m_Player->PlayMiss();
        FollowThrough();
        PlayMessage(Message::Strike);
    } else {
        return;
    }
    const auto* category = Param::GetBallCategoryParam(m_BallMoveParam->m_CategoryId);
    Raise(OnPlaySpeed, category->m_Name + "  " + ToText(static_cast<int32_t>(m_BallMoveParam->m_DispSpeed)) + "km/h");
}

// Whether the swing begins now.
bool Main::UpdateHold(float sec) {
    constexpr float LIGHT_BEFORE = 0.117f;
    using State = ePlayerHoldState;
    const auto& system = *Param::SystemParam();
    if (m_PlayerHoldState == State::Wait) {
        if (!m_HoldBatting) return false;
        m_Player->PlaySwingStart(system.m_HoldMotionSpeed);
        m_PlayerTakeBackSec = 0, m_PlayerHoldChargeOverFlag = false;
        m_PlayerHoldState = State::Hold;
        return false;
    }
    if (m_PlayerHoldState == State::Swing) return false;
    m_PlayerTakeBackSec += sec;
    if (m_PlayerHoldState == State::WaitSwingTiming) {
        if (m_PlayerHoldReleaseTime1 <= 0) m_PlayerHoldReleaseTime1 = m_PlayerTakeBackSec;
        return m_PlayerTakeBackSec >= system.m_HoldMotionMinSec;
    }
    m_PlayerHoldChargeOverFlag = m_PlayerTakeBackSec >= system.m_HoldMotionMaxSec;
    if (m_PlayerTakeBackSec >= system.m_HoldMotionJustSec - LIGHT_BEFORE && m_Player->EffStartBatLight())
        DiruzorOrizivMgr::PlaySe("024_mng_batting_kamae_efx");
    return (!m_HoldBatting || m_PlayerHoldChargeOverFlag) && LetGo();
}
bool Main::LetGo() {
    if (m_PlayerHoldChargeOverFlag) m_Player->EffLostCharge(), m_Player->EffEndBatLight();
    m_PlayerHoldReleaseTime0 = m_PlayerTakeBackSec;
    const bool enough = m_PlayerTakeBackSec >= Param::SystemParam()->m_HoldMotionMinSec;
    m_PlayerHoldState = enough ? ePlayerHoldState::Swing : ePlayerHoldState::WaitSwingTiming;
    return enough;
}

// Early ones fly to one side, late ones to the other.
float Main::ResultPos(float offset) const {
    const auto& course = *m_CourseParam;
    const float middle = course.JustMiddle(),
                rate = offset < middle ? (middle - offset) / (course.m_SwingTiming_Fast - middle)
                                       : (offset - middle) / (course.m_SwingTiming_Late - middle);
    return rate * course.m_HitResultWidthRate * WALL / 2;
}

void Main::PlayerCalcResult(float sec) {
    constexpr float OVER = 9.72f;
    const auto& system = *Param::SystemParam();
    const auto& course = *m_CourseParam;
    const float offset = m_PlayerResultTime, range = system.m_HoldMotionJustRange / 2;
    if (offset + sec < course.m_SwingTiming_Fast || offset > course.m_SwingTiming_Late || !m_CurrentBall) return;
    const bool just = m_PlayerHoldReleaseTime0 <= system.m_HoldMotionJustSec + range &&
                      m_PlayerHoldReleaseTime1 >= system.m_HoldMotionJustSec - range;
    const float charge = just ? 0 : std::abs(m_PlayerHoldReleaseTime0 - system.m_HoldMotionJustSec);
    float from = ResultPos(offset), to = ResultPos(offset + sec);
    if (m_PlayerHoldChargeOverFlag) from = from >= 0 ? OVER : -OVER - sec, to = from + sec;

    // The panels that this frame's timing can mean, and the seams between two of them.
    std::vector<std::pair<float, float>> panels;
    std::vector<float> seams;
    std::optional<float> edge;
    for (auto& board : m_Wall->Boards()) {
        const float low = board.middle - board.width / 2, high = board.middle + board.width / 2;
        if (board.broken) {
            edge.reset();
            continue;
        }
        if (const float a = std::max(from, low), b = std::min(to, high); a <= b) panels.push_back({a, b});
        if (edge && from <= *edge && *edge <= to) seams.push_back(*edge);
        edge = high;
    }
    const auto pick = [](auto& list) { return list[static_cast<size_t>(RandomInt(0, static_cast<int32_t>(list.size())))]; };
    const bool two = just && !seams.empty();
    if (from <= WALL / 2 && to >= -WALL / 2)
        m_BallCameraReq = two ? eBallCameraReq::JustTwoBreak : just ? eBallCameraReq::Just : eBallCameraReq::Hit;
    float at = from + (to - from) / 2 * RandomValue();
    if (two) {
        at = pick(seams);
    } else if (!panels.empty()) {
        const auto [a, b] = pick(panels);
        at = RandomFloat(a, b);
    }
    DiruzorOrizivMgr::PlaySe(just             ? "005_mng_batting_bat_hit_homerun"
          : charge <= 0.4f ? "004_mng_batting_bat_hit_l"
          : charge <= 0.8f ? "003_mng_batting_bat_hit_m"
                           : "002_mng_batting_bat_hit_s");
    m_CurrentBall->ReqHit(m_CurrentBall->GetJustTime() + offset, {TARGET.x, TARGET.y, at}, just);
}

// --- The camera that follows a hit

void Main::UpdateBallCamera(float sec) {
    using Step = eBallCameraMode;
    constexpr float TURN_60 = 0.05f, NEAR = 0.7f, SPEED = 1.2f;
    const auto hit = std::ranges::find_if(m_BallList, [](auto& ball) { return ball->IsHit(); });
    DiruzorOrizivBall* ball = hit == m_BallList.end() ? nullptr : hit->Get();
    if (m_BallCameraMode == Step::None) {
        if (m_BallCameraReq == eBallCameraReq::None) return;
        m_BallCameraMode = Step::Start, m_BallCameraDollyRate = -1;
        m_BallCameraInfo = m_CameraMgr->Shown();
        m_CameraMgr->Entry(&m_BallCameraInfo, 0);
    }
    if (m_BallCameraMode == Step::Start && ball) {
        m_BallCameraMode = Step::Follow;
        m_BallCameraDollyStartPos = m_BallCameraInfo.m_Pos;
        m_BallCameraDollyTargetPos = ball->GetHitTagetPosition() * NEAR;
        if (m_BallCameraReq != eBallCameraReq::Hit) m_BallCameraDollyRate = 0;
    } else if (m_BallCameraMode == Step::Follow && !ball) {
        m_BallCameraMode = Step::End, m_BallCameraCnt = 0;
    }
    if (m_BallCameraMode == Step::Follow) {
        // As much a second whatever the frame rate.
        const float part = 1 - std::pow(1 - TURN_60, sec * 60);
        m_BallCameraInfo.m_Rot = DiruzorOrizivCameraInfo::Turned(
            m_BallCameraInfo.m_Rot, DiruzorOrizivCameraInfo::Looking(ball->GetPosition() - m_BallCameraInfo.m_Pos), part);
        if (m_BallCameraDollyRate >= 0) {
            m_BallCameraDollyRate = std::min(m_BallCameraDollyRate + sec * SPEED, 1.0f);
            m_BallCameraInfo.m_Pos = Lerp(m_BallCameraDollyStartPos, m_BallCameraDollyTargetPos,
                                          0.5f - 0.5f * std::cos(m_BallCameraDollyRate * 3.14159265f));
        }
    } else if (m_BallCameraMode == Step::End && (m_BallCameraCnt += sec) > 1) {
        m_CameraMgr->Release(&m_BallCameraInfo, 0);
        m_BallCameraMode = Step::None, m_BallCameraReq = eBallCameraReq::None;
    }
}

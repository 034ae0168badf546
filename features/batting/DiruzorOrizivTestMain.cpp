#include "features/batting/DiruzorOrizivTestMain.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "features/batting/DiruzorOrizivSound.h"
#include "features/batting/stage/DiruzorOrizivInput.h"
#include "features/batting/stage/DiruzorOrizivPitcher.h"
#include "ui/DiruzorOrizivUtil.h"

using Main = DiruzorOrizivTestMain;
using Mode = Main::eGameMode;
using Mgr = DiruzorOrizivMgr;
using Param = DiruzorOrizivParamMgr;
using Define = DiruzorOrizivDefine;
using Cameras = DiruzorOrizivCameraMgr;
using Sound = DiruzorOrizivSound;
using Throw = Mgr::eThrowTiming;

namespace {
template <class Event, class... A>
void Raise(const Event& event, const A&... values) {
    if (event) event(values...);
}
}  // namespace

// --- Requests

void Main::Start() {
    const auto& system = *Param::SystemParam();
    m_BallInput = DiruzorOrizivInput::Instance();
    DiruzorOrizivInput::SetTargetAreaEnable(false);
    DiruzorOrizivInput::SetBattingAreaEnable(true);
    m_BallList = {New<DiruzorOrizivBall>()};
    m_CurrentBall = m_BallList[0];
    DiruzorOrizivUtil::SafeSetActive(m_TargetMarkObj.Get(), false);
    m_BattingCameraInfo.m_Pos = system.m_GameCameraPosition;
    m_BattingCameraInfo.m_Rot = Quat::Euler(system.m_GameCameraAngle);
    m_BattingCameraInfo.m_Fovy = system.m_GameCameraFovy;
    Cameras::Entry(&m_BattingCameraInfo, 0);
    m_AimCameraInfo.m_Pos = {-7.14f, 5.99f, 0}, m_AimCameraInfo.m_Rot = Quat::Euler({0, -90, 0});
    m_Player->SetVisible(false);
    Req(&Main::md_CourseSelect);
}
void Main::ReqInitGame() {
    if (m_GameMode != Mode::CourseSelect) return;
    m_Player->SetVisible(true);
    m_Player->PlayAppear();
    if (m_PanelHitMark) m_PanelHitMark->Owner()->Destroy();
    DiruzorOrizivTargetMgr::InitPanel();
    m_TargetBoardInfoList.clear();
    Mgr::SetStrikeZoneVisible(false);
    DiruzorOrizivPitcher::Prepare();
    m_AimCameraInfo.m_Pos = {2.1f, 2.4f, 0}, m_AimCameraInfo.m_Rot = Quat::Euler({4.5f, -90, 0});
    m_AimCameraInfo.m_Fovy = 55;
    Cameras::Entry(&m_AimCameraInfo, 0);
}
void Main::ReqStartGame(int32_t course_id, const BattingInfoList* p_batting_info_list) {
    constexpr int32_t CLEAR = 5;
    m_PlayCourseId = course_id;
    m_ClearHomeRunNum = p_batting_info_list ? p_batting_info_list->clearHrNum : CLEAR;
    m_ReqStart = true;
    m_ReqPause = false;  // one that is asked for from now on is for this game
}
void Main::ReqEndGame() {
    if (m_GameMode == Mode::CourseSelect) m_Player->SetVisible(false);
}

// --- Each frame

void Main::Req(void (Main::*mode)(int32_t act)) {
    m_ActMode.Req([this, mode](int32_t act) { (this->*mode)(act); });
}
void Main::Update() {
    m_PlayerHoldSwingModeFlag = Mgr::Instance()->SwingType() == Mgr::eSwingType::Hold;
    ContBalls(Clock::FrameSeconds());
    m_ActMode.Exec();
    for (auto& board : m_TargetBoardInfoList) board->Update();
    UpdateBallCamera();
}

// What became of a ball is said when it falls.
void Main::ContBalls(float sec) {
    constexpr float WAIT = 0.1f;
    for (auto& ball : m_BallList) {
        ball->Update(sec);
        if (!ball->IsFall() || std::exchange(ball->m_ResultReportFlag, true)) continue;
        const size_t broken = ball->GetBreakNum();
        if (broken == 0 && ball->IsPanelCollision()) continue;
        Sound::PlayVoice(broken > 1 ? Sound::VOICE_HIT_MANY : broken == 1 ? Sound::VOICE_HIT : Sound::VOICE_FOUL);
        StartTask(PlayMessageWait(broken > 1    ? Define::GAME_MESSAGE_Excellent
                                  : broken == 1 ? Define::GAME_MESSAGE_Good
                                                : Define::GAME_MESSAGE_Foul,
                                  WAIT));
    }
}

void Main::PlayMessage(int32_t msg_id) {
    constexpr Sound::Cue CUES[] = {Sound::UI_GOOD,   Sound::UI_EXCELLENT, Sound::UI_FOUL,
                                   Sound::UI_STRIKE, Sound::UI_CLEAR,     Sound::UI_BATTER_OUT};
    if (!OnPlayMessage) return;
    OnPlayMessage(msg_id);
    Sound::PlaySe(CUES[msg_id]);
}
Task Main::PlayMessageWait(int32_t msg_id, float sec) {
    co_await Seconds(sec);
    PlayMessage(msg_id);
}
Task Main::PlayVoiceWait(std::string cuename, float sec) {
    co_await Seconds(sec);
    Sound::PlayVoice(cuename);
}

// --- Its steps

void Main::md_CourseSelect(int32_t act) {
    if (act == ActMode::ACT_INIT) {
        m_GameMode = Mode::CourseSelect;
        DeleteMeetCursor();
        Mgr::SetStrikeZoneVisible(false);
    } else if (act == ActMode::ACT_EXEC && std::exchange(m_ReqStart, false)) {
        SetUpGame();
    }
}

void Main::SetUpGame() {
    m_CourseParam = Param::GetCourseParam(m_PlayCourseId);
    if (!Param::IsWhole(m_CourseParam)) return;
    Req(&Main::md_Intro);
    m_IsPaused = m_ReqAimMode = m_ReqQuit = m_ManualThrowReq = m_ManualThrowEnable = false;
    m_BallRemainNum = Define::GAME_BALL_MAX;
    m_BallParamIdx = m_PanelSetIdx = 0;
    Raise(OnSetRemainBallNum, m_BallRemainNum);
    ResetPanelSet();
    m_PanelBreakCnt = m_HomeRunNum = m_TwoBreakNum = 0;
    Raise(OnSetHomeRunNum, 0, m_ClearHomeRunNum);
    if (m_PanelHitMark) m_PanelHitMark->Kill();
    BallCameraRelease();
    StopAllTasks();
}
void Main::ResetPanelSet() {
    auto* layout = Param::GetPanelParam(m_CourseParam->m_PanelSetBuf[m_PanelSetIdx]);
    if (!layout || layout->m_SetInfoBuf.empty()) return;
    std::vector<float> widths;
    std::vector<int32_t> points;
    for (auto& panel : layout->m_SetInfoBuf) widths.push_back(panel.m_Width), points.push_back(panel.m_PointId);
    m_TargetBoardInfoList = DiruzorOrizivTargetMgr::ResetPanel(widths, points);
    m_PanelCount = static_cast<int32_t>(std::ranges::count_if(points, [](int32_t point) { return point > 0; }));
}
void Main::NextPanelSet() {  // the last one comes again
    m_PanelSetIdx = std::min(m_PanelSetIdx + 1, m_CourseParam->m_PanelSetBuf.size() - 1);
    ResetPanelSet();
}

// The batter comes to the plate.
void Main::md_Intro(int32_t act) {
    constexpr float GLIDE = 1.5f;
    if (act == ActMode::ACT_INIT) {
        m_GameMode = Mode::Intro;
        m_Player->SetVisible(true);
        m_WaitCnt = 0;
    } else if (act == ActMode::ACT_EXEC) {
        if (++m_WaitCnt > 1 && m_AimCameraInfo.IsEntry()) Cameras::Release(&m_AimCameraInfo, GLIDE);
        if (m_Player->IsWait()) Req(&Main::md_StartTurn);
    } else {
        if (m_AimCameraInfo.IsEntry()) Cameras::Release(&m_AimCameraInfo, 0);
        Mgr::SetStrikeZoneVisible(true);
    }
}

void Main::md_StartTurn(int32_t act) {
    if (act != ActMode::ACT_INIT) return;
    m_GameMode = Mode::StartTurn;
    m_IsPaused = false;
    m_BallPitchingParam = &m_CourseParam->m_PitchingBuf[m_BallParamIdx];
    m_BallMoveParam = Param::GetBallMoveParam(m_BallPitchingParam->m_MoveId);
    m_BallCategoryParam = Param::GetBallCategoryParam(m_BallMoveParam->m_CategoryId);
    m_WaitCnt = 0;
    m_ManualThrowEnable = true;
    DiruzorOrizivPitcher::Prepare();
    DeleteMeetCursor();
    SetButtonsEnable();
    Req(m_ReqAimMode ? &Main::md_Aim : &Main::md_PitchingWait);
}
void Main::SetButtonsEnable() { Raise(OnSetPauseButtonEnable, true), Raise(OnSetAimButtonEnable, true); }

void Main::CreateMeetCursor() {
    const Vec3 target = DiruzorOrizivUtil::ConvertStrikeZoneIdxToWorldPos(m_BallPitchingParam->m_StrikePosId),
               apart = DiruzorOrizivUtil::ConvertStrikeZoneOfs(m_BallCategoryParam->m_CursorMoveX,
                                                               m_BallCategoryParam->m_CursorMoveY);
    m_MeetCursor = DiruzorOrizivMeetCursor::Create(Owner(), target - Vec3(0, apart.y, apart.x), target);
}
void Main::DeleteMeetCursor() { DiruzorOrizivUtil::SafeDestroy(m_MeetCursor); }

// Whether nothing moves.
bool Main::ContPause() {
    const bool before = std::exchange(m_IsPaused, m_ReqPause);
    if (before && !m_IsPaused) m_WaitCnt = 0;
    return m_IsPaused;
}
bool Main::IsThrowTrigger() {
    const auto timing = Mgr::Instance()->ThrowTiming();
    if (timing == Throw::Auto) return (m_WaitCnt += Clock::FrameSeconds()) >= Param::SystemParam()->m_PitchingWaitSec;
    const bool asked = timing == Throw::Manual        ? m_BallInput->IsTrigBatting()
                       : timing == Throw::PanelDecide ? m_BallInput->IsTrigTargetAreaUp()
                                                      : false;
    return m_ManualThrowEnable && (asked || m_ManualThrowReq);
}

void Main::md_PitchingWait(int32_t act) {
    if (act == ActMode::ACT_INIT) {
        m_GameMode = Mode::PitchingWait;
        m_WaitCnt = 0;
        m_ManualThrowEnable = true;
        if (!m_MeetCursor) CreateMeetCursor();
        m_BallInput->ClearBatting();
        DiruzorOrizivPitcher::Prepare();
    } else if (act == ActMode::ACT_EXEC) {
        const bool paused = ContPause();
        if (std::exchange(m_ReqQuit, false)) return Req(&Main::md_CourseSelect);
        if (paused) return;
        if (m_ReqAimMode) return Req(&Main::md_Aim);
        if (!IsThrowTrigger()) return;
        Req(&Main::md_PitchingMovie);
        Raise(OnSetAimButtonEnable, false);
    }
}

// The player looks at the panels from nearby.
void Main::md_Aim(int32_t act) {
    constexpr float GLIDE = 0.2f;
    if (act == ActMode::ACT_INIT) {
        m_GameMode = Mode::Aim;
        Cameras::Entry(&m_AimCameraInfo, GLIDE);
        DiruzorOrizivInput::SetTargetAreaEnable(true);
    } else if (act == ActMode::ACT_EXEC) {
        const bool paused = ContPause();
        if (std::exchange(m_ReqQuit, false)) return Req(&Main::md_CourseSelect);
        if (!paused && !m_ReqAimMode) Req(&Main::md_PitchingWait);
    } else {
        Cameras::Release(&m_AimCameraInfo, GLIDE);
        DiruzorOrizivInput::SetTargetAreaEnable(false);
    }
}

// The pitcher winds up.
void Main::md_PitchingMovie(int32_t act) {
    constexpr float LATEST = 3;
    if (act == ActMode::ACT_INIT) {
        m_WaitCnt = 0;
        DiruzorOrizivPitcher::Play();
        if (m_PlayerHoldSwingModeFlag) m_CurrentBall = nullptr, PlayerSwingStart();
    } else if (act == ActMode::ACT_EXEC) {
        if (m_ReqPause) return GiveUpThrow();
        m_WaitCnt += Clock::FrameSeconds();
        if (DiruzorOrizivPitcher::IsThrowTiming() || m_WaitCnt >= LATEST) ReleaseBall();
        if (m_PlayerHoldSwingModeFlag) UpdatePlayer();
    }
}
// The same pitch comes again after the pause, and the player charges anew.
void Main::GiveUpThrow() {
    m_Player->EffEndCharge(), m_Player->EffEndBatLight();
    m_Player->PlayWait();
    m_PlayerMode = ePlayerMode::Wait;
    Req(&Main::md_PitchingWait);
}
void Main::ReleaseBall() {
    Req(&Main::md_Play);
    m_WaitCnt = 0;
    m_ManualThrowReq = m_ManualThrowEnable = false;
    Sound::PlaySe(Sound::PITCHING);
    BallCameraRelease();
    const auto free = std::ranges::find_if(m_BallList, [](auto& ball) { return ball->IsEnd(); });
    m_CurrentBall = free != m_BallList.end() ? *free : m_BallList.emplace_back(New<DiruzorOrizivBall>());
    m_CurrentBall->Init(m_BallCategoryParam, m_BallMoveParam, m_BallPitchingParam);
    Raise(OnSetRemainBallNum, --m_BallRemainNum);
    m_PanelBreakCnt = 0;
}
float Main::TimeToSwing() const {
    constexpr float LONG = 100;
    const auto* pitcher = DiruzorOrizivPitcher::Instance();
    if (m_GameMode == Mode::Play && !m_CurrentBall->IsHit() && !m_CurrentBall->IsFallEnd())
        return m_CurrentBall->GetJustTime() - Define::SWING_IMPACT_SEC - m_CurrentBall->GetTime();
    if (m_GameMode != Mode::PitchingWait || !pitcher || !pitcher->IsPlaying()) return LONG;
    const Vec3 cell = DiruzorOrizivUtil::ConvertStrikeZoneIdx(m_BallPitchingParam->m_StrikePosId);
    DiruzorOrizivBallCurve next;
    next.Setup(*m_BallMoveParam, cell.x, cell.y);
    return pitcher->UntilThrow() + next.m_JustTime - Define::SWING_IMPACT_SEC;
}

// The ball is on its way.
void Main::md_Play(int32_t act) {
    constexpr float SHORTEST = 0.75f;
    if (act == ActMode::ACT_INIT) {
        m_GameMode = Mode::Play;
        if (!m_PlayerHoldSwingModeFlag) PlayerSwingStart();
        return;
    }
    if (act != ActMode::ACT_EXEC) return;
    UpdatePlayer();
    if (m_MeetCursor) m_MeetCursor->UpdateCursor(m_CurrentBall);
    if (m_PlayerMode == ePlayerMode::FollowThrough && m_PlayerFollowThroughCnt >= SHORTEST) m_ManualThrowEnable = true;
    if (Mgr::Instance()->ThrowTiming() != Throw::Auto && IsThrowTrigger()) m_ManualThrowReq = true;
    // What the ball does counts before the next one comes; only the batter need not have finished.
    if ((m_PlayerMode != ePlayerMode::Wait && !m_ManualThrowReq) || !m_CurrentBall->IsFallEnd()) return;
    m_WaitCnt = 0;
    if (m_PanelBreakCnt > 1) ++m_TwoBreakNum;
    m_BallParamIdx = (m_BallParamIdx + 1) % m_CourseParam->m_PitchingBuf.size();
    if (m_BallRemainNum < 1) return EndGame();
    if (m_PanelCount < 1) NextPanelSet();
    Req(&Main::md_StartTurn);
}

void Main::EndGame() {
    constexpr int32_t FAR = 3;
    const int32_t more = m_HomeRunNum - m_ClearHomeRunNum;
    if (more < 0) {
        m_Player->PlayLose();
        PlayMessage(Define::GAME_MESSAGE_Out);
        StartTask(PlayVoiceWait(more < -FAR ? Sound::VOICE_AWFUL_BAD : Sound::VOICE_BAD, 2));
    } else {
        m_Player->PlayWin();
        PlayMessage(Define::GAME_MESSAGE_Clear);
        StartTask(PlayVoiceWait(more < FAR ? Sound::VOICE_GOOD : Sound::VOICE_EXCELLENT, 0.6f));
    }
    Req(&Main::md_Finish);
}
void Main::md_Finish(int32_t act) {
    constexpr float LONG = 3;
    if (act == ActMode::ACT_INIT) {
        m_GameMode = Mode::Finish;
        m_WaitCnt = 0;
        Mgr::SetStrikeZoneVisible(false);
        DeleteMeetCursor();
    } else if (act == ActMode::ACT_EXEC && (m_WaitCnt += Clock::FrameSeconds()) > LONG) {
        Req(&Main::md_CourseSelect);
        Raise(OnGameEnd, m_HomeRunNum, m_TwoBreakNum);
    }
}

// --- The panels

DiruzorOrizivTargetBoardInfo* Main::FindPanel(const BoxCollider* collider) const {
    const auto found = std::ranges::find_if(m_TargetBoardInfoList,
                                            [&](auto& board) { return collider && board->Collider() == collider; });
    return found == m_TargetBoardInfoList.end() ? nullptr : found->Get();
}
bool Main::CheckAttackPanel(const BoxCollider* collider) const {
    auto* panel = FindPanel(collider);
    return panel && !panel->IsBroken();
}
bool Main::AttackPanel(const BoxCollider* collider) {
    auto* panel = FindPanel(collider);
    if (!panel || !panel->Attack(collider)) return false;
    m_HomeRunNum += panel->Point();
    --m_PanelCount, ++m_PanelBreakCnt;
    Raise(OnSetHomeRunNum, m_HomeRunNum, m_ClearHomeRunNum);
    return true;
}
void Main::CreatePanelHitMark(Vec3 pos) {
    if (m_PanelHitMark) m_PanelHitMark->Kill();
    m_PanelHitMark = DiruzorOrizivPanelHitMark::Create(pos + Vec3(0.02f, 0));
    m_PanelHitMark->Owner()->SetParent(Owner(), ePlace::KEEP_WORLD);
}

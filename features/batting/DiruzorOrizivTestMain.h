#pragma once
#include "features/batting/DiruzorOrizivParamMgr.h"
#include "features/batting/stage/DiruzorOrizivBall.h"
#include "features/batting/stage/DiruzorOrizivCameraMgr.h"

class DiruzorOrizivMeetCursor;
class DiruzorOrizivPitcher;
class DiruzorOrizivPlayer;

// One game: ten balls of a course. The player holds a finger on the screen to charge, and lets go to strike. When he
// strikes decides where the ball flies; how long he charged, how hard.
class DiruzorOrizivTestMain : public Component {
public:
    ENUM(eGameMode, CourseSelect, Intro, PitchingWait, PitchingMovie, Play, Finish);
    ENUM(ePlayerMode, Wait, TakeBack, Swing, FollowThrough);
    ENUM(ePlayerHoldState, Wait, Hold, WaitSwingTiming, Swing);
    using Define = DiruzorOrizivDefine;

    void SetCamera(Camera* camera);
    void ReqInitGame();  // the stage is made ready for the next game
    void ReqStartGame(const DiruzorOrizivCourseParam* course, int32_t clearHrNum);
    void ReqQuitGame();
    void ReqEndGame();
    void ReqPause(bool on) { m_ReqPause = on; }
    bool IsPaused() const { return m_IsPaused; }
    eGameMode GameMode() const { return m_GameMode; }
    void HoldBatting(bool on) { m_HoldBatting = on; }  // the finger is on the screen
    float TimeToSwing() const;  // seconds until the best moment; as long as nobody throws, a lot

    std::function<void(int32_t homeRuns, int32_t twoBreaks)> OnGameEnd;
    std::function<void(int32_t homeRuns, int32_t clear)> OnSetHomeRunNum;
    std::function<void(int32_t balls)> OnSetRemainBallNum;
    std::function<void(Define::eGameMessage message)> OnPlayMessage;
    std::function<void(const std::string& text)> OnPlaySpeed;
    std::function<void(bool on)> OnSetPauseButtonEnable;

    void Awake() override;
    void Update() override;

private:
    ENUM(eBallCameraReq, None, Hit, Just, JustTwoBreak);
    void ChangeMode(eGameMode mode);
    void SetUpGame();
    void ResetPanels();
    void StartTurn();
    void ContPitchingWait(float sec);
    void ContPitchingMovie(float sec);
    void GiveUpThrow();
    void ReleaseBall();
    void ContPlay(float sec);
    void EndGame();
    void ReportBalls();
    void Break(size_t panel);
    void PlayMessage(Define::eGameMessage message);
    void Later(float sec, std::function<void()> action) { m_Later.push_back({sec, std::move(action)}); }
    void Say(const std::string& voice, float sec = 0);

    // --- The swing
    void PlayerSwingStart();
    void UpdatePlayer(float sec);
    bool UpdateHold(float sec);
    bool LetGo();
    void PlayerCalcResult(float sec);
    float ResultPos(float offset) const;  // across the wall
    void FollowThrough();

    // --- The camera that follows a hit
    void UpdateBallCamera(float sec);

    eGameMode m_GameMode = eGameMode::CourseSelect;
    float m_WaitCnt = 0;
    bool m_ReqStart = false, m_ReqPause = false, m_IsPaused = false, m_ReqQuit = false, m_HoldBatting = false;
    const DiruzorOrizivCourseParam* m_CourseParam = nullptr;
    int32_t m_BallRemainNum = 0, m_HomeRunNum = 0, m_TwoBreakNum = 0, m_ClearHomeRunNum = 0, m_PanelBreakCnt = 0;
    size_t m_BallParamIdx = 0, m_PanelSetIdx = 0;
    const BallPitchingParam* m_Pitch = nullptr;
    const BallMoveParam* m_BallMoveParam = nullptr;
    DiruzorOrizivBallCurve m_NextCurve;
    Ptr<DiruzorOrizivBall> m_CurrentBall;  // none until it is thrown
    std::vector<Ptr<DiruzorOrizivBall>> m_BallList;
    struct Timed {
        float rest;
        std::function<void()> action;
    };
    std::vector<Timed> m_Later;

    ePlayerMode m_PlayerMode = ePlayerMode::Wait;
    ePlayerHoldState m_PlayerHoldState = ePlayerHoldState::Wait;
    float m_PlayerResultTime = 0, m_PlayerTakeBackSec = 0, m_PlayerHoldReleaseTime0 = 0, m_PlayerHoldReleaseTime1 = 0,
          m_PlayerSwingTime = -1;
    bool m_PlayerHoldChargeOverFlag = false;

    eBallCameraReq m_BallCameraReq = eBallCameraReq::None;
    ENUM(eBallCameraMode, None, Start, Follow, End);
    eBallCameraMode m_BallCameraMode = eBallCameraMode::None;
    float m_BallCameraCnt = 0, m_BallCameraDollyRate = 0;
    Vec3 m_BallCameraDollyStartPos, m_BallCameraDollyTargetPos;
    DiruzorOrizivCameraInfo m_BattingCameraInfo, m_AimCameraInfo, m_BallCameraInfo;

    Ref<DiruzorOrizivCameraMgr> m_CameraMgr;
    Ref<DiruzorOrizivTargetMgr> m_Wall;
    Ref<DiruzorOrizivPlayer> m_Player;
    Ref<DiruzorOrizivPitcher> m_Pitcher;
    Ref<DiruzorOrizivMeetCursor> m_MeetCursor;
    Ref<SceneObject> m_StrikeZone;
};

#pragma once
#include "features/batting/DiruzorOrizivMgr.h"
#include "features/batting/stage/DiruzorOrizivBall.h"
#include "features/batting/stage/DiruzorOrizivCameraMgr.h"
#include "features/batting/stage/DiruzorOrizivPlayer.h"
#include "features/batting/stage/DiruzorOrizivTargetMgr.h"
#include "framework/util/ActMode.h"

class DiruzorOrizivInput;
class DiruzorOrizivMeetCursor;

// One game: ten balls of a course. The player holds a finger on the screen to charge, and lets go to strike. When he
// strikes decides where the ball flies; how long he charged, how hard.
class DiruzorOrizivTestMain : public Component {
public:
    ENUM(eGameMode, CourseSelect, Intro, StartTurn, PitchingWait, PitchingMovie, Aim, Play, Finish);
    ENUM(ePlayerMode, Wait, TakeBack, Swing, FollowThrough);
    ENUM(ePlayerHoldState, Wait, Hold, WaitSwingTiming, Swing);
    ENUM(eBallCameraReq, None, Hit, Just, JustTwoBreak);
    ENUM(eBallCameraMode, None, Start, Follow, End);
    ENUM(eBallCameraDollyMode, None, Forward, Back);

    void ReqInitGame();  // the stage is made ready for the next game
    void ReqStartGame(int32_t course_id, const BattingInfoList* p_batting_info_list);
    void ReqQuitGame() { m_ReqQuit = m_GameMode == eGameMode::PitchingWait || m_GameMode == eGameMode::Aim; }
    void ReqEndGame();
    void ReqPause(bool flg) { m_ReqPause = flg; }  // between two throws
    void ReqAimMode(bool flg) { m_ReqAimMode = flg; }
    bool IsPaused() const { return m_IsPaused; }
    bool IsAimMode() const { return m_GameMode == eGameMode::Aim; }
    eGameMode GameMode() const { return m_GameMode; }
    float TimeToSwing() const;  // seconds until the best moment; as long as nobody throws, a lot

    bool IsPanelCollider(const BoxCollider* collider) const { return FindPanel(collider); }
    bool CheckAttackPanel(const BoxCollider* collider) const;
    bool AttackPanel(const BoxCollider* collider);
    void CreatePanelHitMark(Vec3 pos);

    std::function<void(int32_t homeRuns, int32_t twoBreaks)> OnGameEnd;
    std::function<void(int32_t balls)> OnSetRemainBallNum;
    std::function<void(int32_t homeRuns, int32_t clear)> OnSetHomeRunNum;
    std::function<void(int32_t msg_id)> OnPlayMessage;
    std::function<void(const std::string& text)> OnPlaySpeed;
    std::function<void(bool on)> OnSetAimButtonEnable, OnSetPauseButtonEnable;
    Ref<DiruzorOrizivPlayer> m_Player;
    Ref<SceneObject> m_TargetMarkObj;

    void Start() override;
    void Update() override;

private:
    // --- The game's steps
    void Req(void (DiruzorOrizivTestMain::*mode)(int32_t act));
    void md_CourseSelect(int32_t act);
    void md_Intro(int32_t act);
    void md_StartTurn(int32_t act);
    void md_PitchingWait(int32_t act);
    void md_PitchingMovie(int32_t act);
    void md_Aim(int32_t act);
    void md_Play(int32_t act);
    void md_Finish(int32_t act);
    void SetUpGame();
    void ResetPanelSet();
    void NextPanelSet();
    bool ContPause();
    bool IsThrowTrigger();
    void ReleaseBall();
    void GiveUpThrow();
    void EndGame();
    void CreateMeetCursor();
    void DeleteMeetCursor();
    void ContBalls(float sec);
    void SetButtonsEnable();
    void PlayMessage(int32_t msg_id);
    Task PlayMessageWait(int32_t msg_id, float sec);
    Task PlayVoiceWait(std::string cuename, float sec);
    DiruzorOrizivTargetBoardInfo* FindPanel(const BoxCollider* collider) const;

    // --- The swing
    void PlayerSwingStart();
    void UpdatePlayer();
    bool UpdateHold(float sec);
    bool LetGo();
    void PlayerCalcResult_Adjust();
    float GetResultRate_Normal(float sec) const;
    Vec3 GetResultPos(float sec) const;
    void ChangePlayerModeFollowThrough();

    // --- The camera that follows a hit
    void UpdateBallCamera();
    void UpdateBallCamera_Dolly(bool forward_flag);
    void BallCameraRelease();

    ActMode m_ActMode;
    eGameMode m_GameMode = eGameMode::CourseSelect;
    Ref<DiruzorOrizivInput> m_BallInput;
    bool m_ReqStart = false, m_ReqPause = false, m_ReqAimMode = false, m_ReqQuit = false, m_IsPaused = false,
         m_ManualThrowReq = false, m_ManualThrowEnable = false;
    float m_WaitCnt = 0;  // seconds; frames of the intro
    int32_t m_PlayCourseId = 0;
    const DiruzorOrizivCourseParam* m_CourseParam = nullptr;
    int32_t m_BallRemainNum = 0, m_HomeRunNum = 0, m_TwoBreakNum = 0, m_ClearHomeRunNum = 0, m_PanelBreakCnt = 0,
            m_PanelCount = 0;
    size_t m_BallParamIdx = 0, m_PanelSetIdx = 0;
    const BallPitchingParam* m_BallPitchingParam = nullptr;
    const BallMoveParam* m_BallMoveParam = nullptr;
    const BallCategoryParam* m_BallCategoryParam = nullptr;
    Ptr<DiruzorOrizivBall> m_CurrentBall;  // none until it is thrown
    std::vector<Ptr<DiruzorOrizivBall>> m_BallList;
    DiruzorOrizivTargetMgr::Boards m_TargetBoardInfoList;
    Ref<DiruzorOrizivMeetCursor> m_MeetCursor;
    Ref<DiruzorOrizivPanelHitMark> m_PanelHitMark;

    ePlayerMode m_PlayerMode = ePlayerMode::Wait;
    ePlayerHoldState m_PlayerHoldState = ePlayerHoldState::Wait;
    float m_PlayerResultTime = 0, m_PlayerFollowThroughCnt = 0, m_PlayerTakeBackSec = 0, m_PlayerHoldReleaseTime0 = 0,
          m_PlayerHoldReleaseTime1 = 0;
    bool m_PlayerHoldSwingModeFlag = true, m_PlayerHoldChargeOverFlag = false;

    DiruzorOrizivCameraInfo m_BattingCameraInfo, m_AimCameraInfo, m_BallCameraInfo;
    eBallCameraReq m_BallCameraReq = eBallCameraReq::None;
    eBallCameraMode m_BallCameraMode = eBallCameraMode::None;
    eBallCameraDollyMode m_BallCameraDollyMode = eBallCameraDollyMode::None;
    float m_BallCameraCnt = 0, m_BallCameraDollyRate = 0;
    Vec3 m_BallCameraDollyStartPos, m_BallCameraDollyTargetPos;
};

#pragma once
#include "engine/base/Math.h"
#include "framework/sys/Singleton.h"
#include "net/BannerPlace.h"

// Measures of the batting centre: metres and seconds. The pitch comes along +x, the wall of panels stands behind the
// pitcher.
struct DiruzorOrizivDefine {
    static constexpr int32_t GAME_BALL_MAX = 10, PANEL_MAX = 9, COURSE_MAX = 4;
    static constexpr float SWING_IMPACT_SEC = 0.1333f, BALL_SIZE = 0.0715f, CURVE_MOUND_POS_Z = 18,
                           CURVE_MOUND_POS_Y = 1.5f, CURVE_IMPACT_POS_Z = 0.5f, CURVE_BACK_POS_Z = -1.5f,
                           CURVE_CALC_DELTA_TIME = 0.01f, CURVE_MIN_SPEED_Z = 7, PANEL_POS_X = -16.89f,
                           PANEL_POS_Y = 6.35f, PANEL_DEPTH = 0.1f, PANEL_TOTAL_WIDTH = 16.2f,
                           PANEL_TOTAL_HEIGHT = 5.4f, PANEL_BONUS_POS_Y = -1.3f;
    enum : int32_t {
        GAME_MESSAGE_Good,
        GAME_MESSAGE_Excellent,
        GAME_MESSAGE_Foul,
        GAME_MESSAGE_Strike,
        GAME_MESSAGE_Clear,
        GAME_MESSAGE_Out
    };
    static constexpr int32_t BANNER_DISPLAY_FLG_DiruzorOriziv1 = eBannerPlace::BATTING_1,
                             BANNER_DISPLAY_FLG_DiruzorOriziv2 = eBannerPlace::BATTING_2;
};

// What holds for all courses of the batting centre. The text may have more than this.
struct DiruzorOrizivSystemParam {
    Vec3 m_PlayerPosition, m_GameCameraPosition, m_GameCameraAngle;
    float m_GameCameraFovy = 0;
    Vec3 m_StrikeZonePos;
    float m_StrikeZoneSize = 0, m_BallCollisionRad = 0, m_PitchingWaitSec = 0, m_HitBallSpeedMin = 0,
          m_HitBallSpeedMax = 0, m_HitBallSpeedJust = 0, m_HoldMotionSpeed = 0, m_HoldMotionMinSec = 0,
          m_HoldMotionJustSec = 0, m_HoldMotionMaxSec = 0, m_HoldMotionJustRange = 0;
    std::vector<int32_t> m_TutorialImageIdBuf;
    void each(auto&& f) {
        f("m_PlayerPosition, m_GameCameraPosition, m_GameCameraAngle, m_GameCameraFovy", m_PlayerPosition,
          m_GameCameraPosition, m_GameCameraAngle, m_GameCameraFovy);
        f("m_StrikeZonePos, m_StrikeZoneSize, m_BallCollisionRad, m_PitchingWaitSec", m_StrikeZonePos,
          m_StrikeZoneSize, m_BallCollisionRad, m_PitchingWaitSec);
        f("m_HitBallSpeedMin, m_HitBallSpeedMax, m_HitBallSpeedJust, m_HoldMotionSpeed", m_HitBallSpeedMin,
          m_HitBallSpeedMax, m_HitBallSpeedJust, m_HoldMotionSpeed);
        f("m_HoldMotionMinSec, m_HoldMotionJustSec, m_HoldMotionMaxSec, m_HoldMotionJustRange", m_HoldMotionMinSec,
          m_HoldMotionJustSec, m_HoldMotionMaxSec, m_HoldMotionJustRange);
        f("m_TutorialImageIdBuf", m_TutorialImageIdBuf);
    }
};
struct BallCategoryParam {  // a kind of pitch
    std::string m_CategoryId, m_Name;
    float m_CursorMoveX = 0, m_CursorMoveY = 0;
    void each(auto&& f) {
        f("m_CategoryId, m_Name, m_CursorMoveX, m_CursorMoveY", m_CategoryId, m_Name, m_CursorMoveX, m_CursorMoveY);
    }
};
struct BallMoveParam {  // its curve, in two phases: the share of speed kept each second, and accelerations
    std::string m_MoveId, m_CategoryId;
    float m_DispSpeed = 0, m_Spd0_kmh = 0, m_Frac0 = 0, m_Pow0_X = 0, m_Pow0_Y = 0, m_MoveTime = 0, m_Frac1 = 0,
          m_Pow1_X = 0, m_Pow1_Y = 0;
    void each(auto&& f) {
        f("m_MoveId, m_CategoryId, m_DispSpeed, m_Spd0_kmh", m_MoveId, m_CategoryId, m_DispSpeed, m_Spd0_kmh);
        f("m_Frac0, m_Pow0_X, m_Pow0_Y, m_MoveTime", m_Frac0, m_Pow0_X, m_Pow0_Y, m_MoveTime);
        f("m_Frac1, m_Pow1_X, m_Pow1_Y", m_Frac1, m_Pow1_X, m_Pow1_Y);
    }
};
struct BallPitchingParam {
    std::string m_MoveId;
    int32_t m_StrikePosId = 0;  // a cell of the strike zone, 1 to 9
    void each(auto&& f) { f("m_MoveId, m_StrikePosId", m_MoveId, m_StrikePosId); }
};
struct DiruzorOrizivCourseParam {
    int32_t m_CourseId = 0;
    std::string m_CourseName, m_CourseDoc;
    // How early or late a swing may be.
    float m_SwingTiming_Fast = 0, m_SwingTiming_Just0 = 0, m_SwingTiming_Just1 = 0, m_SwingTiming_Late = 0,
          m_SwingTiming_Miss = 0, m_HitResultWidthRate = 0;
    std::vector<BallPitchingParam> m_PitchingBuf;
    std::vector<std::string> m_PanelSetBuf;
    void each(auto&& f) {
        f("m_CourseId, m_CourseName, m_CourseDoc, m_SwingTiming_Fast", m_CourseId, m_CourseName, m_CourseDoc,
          m_SwingTiming_Fast);
        f("m_SwingTiming_Just0, m_SwingTiming_Just1, m_SwingTiming_Late, m_SwingTiming_Miss", m_SwingTiming_Just0,
          m_SwingTiming_Just1, m_SwingTiming_Late, m_SwingTiming_Miss);
        f("m_HitResultWidthRate, m_PitchingBuf, m_PanelSetBuf", m_HitResultWidthRate, m_PitchingBuf, m_PanelSetBuf);
    }
    float JustMiddle() const { return (m_SwingTiming_Just0 + m_SwingTiming_Just1) / 2; }
};
struct DiruzorOrizivPanelSetInfo {
    int32_t m_PointId = 0;  // 0: a gap
    float m_Width = 0;
    void each(auto&& f) { f("m_PointId, m_Width", m_PointId, m_Width); }
};
struct DiruzorOrizivPanelParam {
    std::string m_PanelId;
    std::vector<DiruzorOrizivPanelSetInfo> m_SetInfoBuf;
    void each(auto&& f) { f("m_PanelId, m_SetInfoBuf", m_PanelId, m_SetInfoBuf); }
};
struct DiruzorOrizivParam {
    DiruzorOrizivSystemParam m_SystemParam;
    std::vector<BallCategoryParam> m_CategoryBuf;
    std::vector<BallMoveParam> m_MoveBuf;
    std::vector<DiruzorOrizivCourseParam> m_CourseBuf;
    std::vector<DiruzorOrizivPanelParam> m_PanelBuf;
    void each(auto&& f) {
        f("m_SystemParam, m_CategoryBuf, m_MoveBuf, m_CourseBuf, m_PanelBuf", m_SystemParam, m_CategoryBuf, m_MoveBuf,
          m_CourseBuf, m_PanelBuf);
    }
    // Members that no field has are passed over; a text that is no JSON is a FormatError.
    static DiruzorOrizivParam Read(const std::string& text);
};

// The parameters of the batting centre, while it is open.
class DiruzorOrizivParamMgr : public BCSingleton<DiruzorOrizivParamMgr> {
public:
    static const DiruzorOrizivSystemParam* SystemParam() {
        return Instance() ? &Instance()->m_Param.m_SystemParam : nullptr;
    }
    // The first with that id, or none.
    static const DiruzorOrizivCourseParam* GetCourseParam(int32_t course_id);
    static const DiruzorOrizivPanelParam* GetPanelParam(const std::string& panel_id);
    static int32_t GetPanelParamNum();
    static const DiruzorOrizivPanelParam* GetPanelParamByIdx(int32_t idx);
    static const BallMoveParam* GetBallMoveParam(const std::string& move_id);
    static const BallCategoryParam* GetBallCategoryParam(const std::string& category_id);
    // Nothing that it needs is missing; else it cannot be played.
    static bool IsWhole(const DiruzorOrizivCourseParam* course);

    DiruzorOrizivParam m_Param;

protected:
    void OnSingletonAwake() override;
};

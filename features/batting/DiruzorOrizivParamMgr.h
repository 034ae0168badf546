#pragma once
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

// What holds for all courses of the batting centre.
struct DiruzorOrizivSystemParam {
    float m_SwingTiming_Fast = 0, m_SwingTiming_Just0 = 0, m_SwingTiming_Just1 = 0, m_SwingTiming_Late = 0,
          m_SwingTiming_Miss = 0;
    Vec3 m_PlayerPosition, m_GameCameraPosition, m_GameCameraAngle;
    float m_GameCameraFovy = 0;
    Vec3 m_StrikeZonePos;
    float m_StrikeZoneSize = 0;
    Vec3 m_BallStartPos, m_PanelCenterPos;
    Vec2 m_PanelSize;
    float m_BallCollisionRad = 0, m_PitchingWaitSec = 0, m_HitResultWidth = 0, m_HitBallSpeedMin = 0,
          m_HitBallSpeedMax = 0, m_HitBallSpeedJust = 0, m_HoldMotionSpeed = 0, m_HoldMotionMinSec = 0,
          m_HoldMotionJustSec = 0, m_HoldMotionMaxSec = 0, m_HoldMotionJustRange = 0;
    std::vector<int32_t> m_TutorialImageIdBuf;
};

// The parameters of the batting centre, while it is open.
class DiruzorOrizivParamMgr : public Component {
public:
    static DiruzorOrizivParamMgr* Instance() { return m_Instance; }
    static const DiruzorOrizivSystemParam* SystemParam() { return m_Instance ? &m_Instance->m_SystemParam : nullptr; }
    void Awake() override { m_Instance = this; }
    DiruzorOrizivSystemParam m_SystemParam;

private:
    static inline Ref<DiruzorOrizivParamMgr> m_Instance;
};

#pragma once
#include "features/batting/DiruzorOrizivParamMgr.h"

class Camera;
class DiruzorOrizivTestMain;
class Texture;

// Holders for trying out the batting game in a scene of its own; they do nothing themselves.
class DiruzorOrizivDebugMgr : public BCSingleton<DiruzorOrizivDebugMgr> {};

class DiruzorOrizivTestSequence : public BCSingleton<DiruzorOrizivTestSequence> {
public:
    std::vector<int32_t> m_CourseIdBuf;
    Ref<DiruzorOrizivTestMain> m_TestMain;
    Ref<SceneObject> m_StrikeZone, m_UIGameRoot, m_UICourseSelectRoot, m_UIResultRoot, m_BgModel, m_BgTarget;
    std::vector<std::shared_ptr<Texture>> m_PanelTextureBuf;
    Ref<Camera> m_BgCamera;
};

class DiruzorOrizivBallPlot : public Component {
public:
    Ref<DiruzorOrizivParamMgr> m_ParamMgr;
    BallMoveParam m_BallMoveParam;
    bool m_TargetAdjustFlag = false;
    Vec2 m_TargetPos;
};

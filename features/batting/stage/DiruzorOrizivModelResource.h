#pragma once
#include "engine/scene/Component.h"

struct AnimatorData;
class SceneObject;

// What the batting centre's stage is made of: templates that sleep below its asset, each under its own name.
class DiruzorOrizivModelResource : public Component {
public:
    using Template = Ref<SceneObject>;
    // On the asset's copy. None, and a log line, when it lacks one of them.
    static DiruzorOrizivModelResource* Find(SceneObject& stage);
    // A copy that is awake, on the stage's layer.
    static SceneObject* Make(SceneObject* model, SceneObject* parent);

    Template m_BgStageTemplate, m_BgEnkeiTemplate, m_BgSkyTemplate, m_PlayerTemplate, m_BatTemplate, m_BallTemplate,
        m_BallMarkTemplate, m_PanelTemplate, m_TargetMarkerTemplate, m_PitcherTemplate, m_PanelQuadTemplate,
        m_PanelBonusTemplate, m_HitCursorBallTemplate, m_HitCursorFrameTemplate, m_MeetCursorBallTemplate,
        m_MeetCursorAreaTemplate, m_MeetCursorFrameTemplate, m_StrikeZoneFrameTemplate, m_PanelHitMarkTemplate,
        m_FootShadowTemplate, m_UIGameInputTemplate;
    std::shared_ptr<const AnimatorData> m_PlayerMotionController;
    std::vector<Template> m_EffectBuf;  // DiruzorOrizivEffectMgr::eEffect
    Template m_PitcherSpriteAtlas;      // a picture each below it
};

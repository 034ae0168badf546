/*
 * Gathers the stage's templates by the names of its children and hands out copies of them. Find
 * attaches the component to the stage, fills it and gives null as soon as one part is missing, so
 * whoever gets a result can count on the templates being there. Make is the way to turn a template
 * into something visible.
 */
#include "features/batting/stage/DiruzorOrizivModelResource.h"

#include "engine/base/Log.h"
#include "engine/render/Animator.h"
#include "features/batting/stage/DiruzorOrizivEffectMgr.h"
#include "framework/sys/SystemConst.h"

using Models = DiruzorOrizivModelResource;

Models* Models::Find(SceneObject& stage) {
    auto* models = stage.Add<Models>();
    // Pairs a child's name with the field it fills. A new template needs a row here as well as its
    // field; without the row the field stays null and nothing is logged.
    const std::pair<const char*, Template Models::*> TEMPLATES[] = {
        {"BgStage", &Models::m_BgStageTemplate},
        {"BgEnkei", &Models::m_BgEnkeiTemplate},
        {"BgSky", &Models::m_BgSkyTemplate},
        {"Player", &Models::m_PlayerTemplate},
        {"Bat", &Models::m_BatTemplate},
        {"Ball", &Models::m_BallTemplate},
        {"BallMark", &Models::m_BallMarkTemplate},
        {"Panel", &Models::m_PanelTemplate},
        {"TargetMarker", &Models::m_TargetMarkerTemplate},
        {"Pitcher", &Models::m_PitcherTemplate},
        {"PanelQuad", &Models::m_PanelQuadTemplate},
        {"PanelBonus", &Models::m_PanelBonusTemplate},
        {"HitCursorBall", &Models::m_HitCursorBallTemplate},
        {"HitCursorFrame", &Models::m_HitCursorFrameTemplate},
        {"MeetCursorBall", &Models::m_MeetCursorBallTemplate},
        {"MeetCursorArea", &Models::m_MeetCursorAreaTemplate},
        {"MeetCursorFrame", &Models::m_MeetCursorFrameTemplate},
        {"StrikeZoneFrame", &Models::m_StrikeZoneFrameTemplate},
        {"PanelHitMark", &Models::m_PanelHitMarkTemplate},
        {"FootShadow", &Models::m_FootShadowTemplate},
        {"UIGameInput", &Models::m_UIGameInputTemplate},
        {"PitcherSpriteAtlas", &Models::m_PitcherSpriteAtlas},
    };
    // Logs and gives null in one step, so each check can return it directly.
    const auto lacks = [](const std::string& name) -> Models* {
        LogError("the batting centre's stage lacks " + name);
        return nullptr;
    };
    for (auto& [name, field] : TEMPLATES)
        if (!((models->*field) = stage.FindChild(name))) return lacks(name);
    auto* motions = stage.FindChild("PlayerMotionController");
    // The child merely carries the motions; their data is shared from its animator.
    auto* animator = motions ? motions->Get<Animator>() : nullptr;
    if (!animator || !animator->m_Data) return lacks("PlayerMotionController");
    models->m_PlayerMotionController = animator->m_Data;
    // A child's position becomes its effect number, so the children must stand in the order of
    // eEffect.
    if (auto* effects = stage.FindChild("EffectBuf"))
        for (auto& effect : effects->Children()) models->m_EffectBuf.push_back(effect);
    // Only the count is checked, not the order: twelve effects are expected, and eleven children
    // fail just as a missing EffectBuf does.
    return models->m_EffectBuf.size() == DiruzorOrizivEffectMgr::eEffect::Max ? models : lacks("EffectBuf");
}

SceneObject* Models::Make(SceneObject* model, SceneObject* parent) {
    if (!model) return nullptr;
    auto* made = model->Clone(parent);
    // The layer is set for the whole copy, so its child parts are drawn together with it.
    made->SetLayerBelow(SystemConst::Layer::UserModelLow);
    return made;
}

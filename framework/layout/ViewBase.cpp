/*
 * Keeps a view's pose in m_transformData, its colours, and two animation players of which
 * m_AnimType picks the one that runs. UpdateAnim lets that player write the pose, and a later
 * Update takes the colour from the pose and multiplies it by the parent's. A tween is set up by
 * InitAnimation, then the targets and the loop, then StartAnim with a time. The target setters
 * write to both players, so the setup holds whichever one is picked.
 */
#include "framework/layout/ViewBase.h"

#include "engine/base/Error.h"
#include "engine/base/Number.h"
#include "framework/gfx/PostRenderManager.h"
#include "framework/layout/AbsoluteLayout.h"
#include "framework/layout/Layout.h"
#include "framework/layout/UguiInfo.h"

ViewBase::ViewBase() : m_FrameAnimation(New<ViewFrameAnimation>()) {}
ViewBase::~ViewBase() = default;

void ViewBase::SetParent(AbsoluteLayout* parent) { m_Parent = parent; }

float ViewBase::Width() const {
    // Zero is a size of its own; only a negative one climbs the parents, and at the root it
    // becomes the rendering width.
    if (m_transformData.m_Size.x >= 0) return m_transformData.m_Size.x;
    return m_Parent ? m_Parent->Width() : PostRenderManager::renderingRect().width;
}
float ViewBase::Height() const {
    if (m_transformData.m_Size.y >= 0) return m_transformData.m_Size.y;
    return m_Parent ? m_Parent->Height() : PostRenderManager::renderingRect().height;
}

void ViewBase::SetTimeScale(float scale) { m_FrameAnimation->m_timeScale = m_Animation.m_timeScale = scale; }

void ViewBase::SetColor(float r, float g, float b, float a) {
    // Sets all three so the colour shows at once; the parent's colour enters m_CurrentColor only
    // at the next Update of an enabled view.
    m_Color = m_CurrentColor = m_transformData.m_Color = {r, g, b, a};
}

void ViewBase::SetColorFromString(std::string_view colStr) {
    float parts[4];
    for (size_t i = 0; i < 4; ++i) {
        // The length is checked first because substr throws std::out_of_range past the end.
        // "80FF0000" gives the parts 0.502, 1, 0, 0, which is half-transparent red.
        auto value = colStr.size() < 8 ? std::nullopt : ParseHex(colStr.substr(i * 2, 2));
        if (!value) throw FormatError("\"" + std::string(colStr) + "\" is no colour of eight hexadecimal digits");
        parts[i] = static_cast<float>(*value) / 255;
    }
    // Reached only when all four parts are read, so a bad text leaves the colour as it was.
    SetColor(parts[1], parts[2], parts[3], parts[0]);
}

void ViewBase::Update(const Matrix23&, const Color& parentCol) {
    // A disabled view keeps its last colours, but its binding is still updated.
    if (enabled()) {
        m_Color = m_transformData.m_Color;
        m_CurrentColor = parentCol * m_Color;
    }
    if (auto* info = m_UguiInfo.Get()) info->Update();
}

bool ViewBase::UpdateAnim(float dt) {
    if (m_AnimType == EAnimType::frameAnim) {
        if (!m_FrameAnimation->m_IsAnimEnd) {
            m_FrameAnimation->Update(dt);
            m_FrameAnimation->GetAnimTransform(m_transformData);
        }
    } else if (!m_Animation.m_IsAnimEnd) {
        m_Animation.Update(dt);
        m_Animation.GetAnimTransform(m_transformData);
    }
    return m_transformData.m_Color.a > 0;
}

// The parent and the canvas binding stay those of the receiver, and so does the play state of its
// key-frame player.
void ViewBase::CopyTo(ViewBase& view) const {
    m_Animation.CopyTo(view.m_Animation);
    m_FrameAnimation->CopyTo(*view.m_FrameAnimation);
    view.m_ID = m_ID;
    view.m_EXID = m_EXID;
    view.m_AnimID = m_AnimID;
    view.m_transformData = m_transformData;
    view.m_AlignH = m_AlignH;
    view.m_AlignV = m_AlignV;
    view.m_BlendType = m_BlendType;
    view.m_tag = m_tag;
    view.m_Color = m_Color;
    view.m_CurrentColor = m_CurrentColor;
    view.SetEnabled(enabled());
    view.m_Label = m_Label;
    view.m_IsTouchCheck = m_IsTouchCheck;
    view.m_DrawLayer = m_DrawLayer;
}

Ptr<ViewBase> ViewBase::DeepClone() const { return CloneOf(*this); }

bool ViewBase::IsPlaying() const {
    return m_AnimType == EAnimType::frameAnim ? !m_FrameAnimation->m_IsAnimEnd : !m_Animation.m_IsAnimEnd;
}

void ViewBase::StopAnim() { m_FrameAnimation->m_IsAnimEnd = m_Animation.m_IsAnimEnd = true; }

void ViewBase::StartAnimIn() {
    // Both calls start the same player. With go_in and st_in present the second replaces the
    // first; without them the one_ segment, if there is one, plays on.
    StartAnimDecoOnce();
    StartAnimGoStop(ANIMLABEL_IN_START, ANIMLABEL_IN_END);
}

void ViewBase::InitAnimation() {
    m_Animation.SetBase(m_transformData);
    m_FrameAnimation->InitInterpolationAnim(m_transformData);
}

void ViewBase::SetAnimElm(bool isPos, bool isSize, bool isCenter, bool isScale, bool isRot, bool isCol) {
    auto& frames = *m_FrameAnimation;
    m_Animation.m_IsPosAnim = frames.m_IsPosAnim = isPos;
    m_Animation.m_IsSizeAnim = frames.m_IsSizeAnim = isSize;
    m_Animation.m_IsCenterAnim = frames.m_IsCenterAnim = isCenter;
    m_Animation.m_IsScaleAnim = frames.m_IsScaleAnim = isScale;
    m_Animation.m_IsRotAnim = frames.m_IsRotAnim = isRot;
    m_Animation.m_IsColAnim = frames.m_IsColAnim = frames.m_IsAlphaAnim = isCol;
}

void ViewBase::StartAnim(float time) {
    if (m_AnimType == EAnimType::frameAnim)
        m_FrameAnimation->StartInterpolationAnim(time);
    else
        m_Animation.AnimStart(time);
}

// The target of the key-frame player is its last key. Its keys can be shared with other views, so
// InitAnimation must come first to give this view its own.
template <class F>
void ViewBase::EachTarget(F set) {
    set(m_Animation.m_TargetTransform);
    if (auto* last = m_FrameAnimation->GetInterpolationTarget()) set(last->m_TransformData);
}
void ViewBase::SetAnimTargetPos(float x, float y) {
    EachTarget([&](ViewTransformData& target) { target.m_Pos = {x, y}; });
}
void ViewBase::SetAnimTargetScale(float x, float y) {
    EachTarget([&](ViewTransformData& target) { target.m_Scale = {x, y}; });
}
void ViewBase::SetAnimTargetRot(float rot) {
    EachTarget([&](ViewTransformData& target) { target.m_Rot = rot; });
}
void ViewBase::SetAnimTargetColor(float r, float g, float b, float a) {
    EachTarget([&](ViewTransformData& target) { target.m_Color = {r, g, b, a}; });
}
void ViewBase::SetAnimTargetColor(float r, float g, float b) {
    EachTarget([&](ViewTransformData& target) { target.m_Color = {r, g, b, target.m_Color.a}; });
}
void ViewBase::SetAnimTargetColAlpha(float a) {
    EachTarget([&](ViewTransformData& target) { target.m_Color.a = a; });
}
void ViewBase::SetTargetTransform(const ViewTransformData& data) {
    EachTarget([&](ViewTransformData& target) { target = data; });
}

// Counts from the base, not from the present target: with base (10, 20), a move by (5, 0) gives
// (15, 20), and a second such call gives the same.
void ViewBase::SetAnimMove(float x, float y) {
    m_Animation.m_TargetTransform.m_Pos = m_Animation.m_BaseTransform.m_Pos + Vec2{x, y};
    if (auto* first = m_FrameAnimation->GetInterpolationBase())
        m_FrameAnimation->GetInterpolationTarget()->m_TransformData.m_Pos = first->m_TransformData.m_Pos + Vec2{x, y};
}

void ViewBase::SetLoop(ViewAnimation::LoopType loopType, int32_t loopNum) {
    m_Animation.m_LoopType = loopType;
    m_Animation.m_LoopCount = loopNum;
    using Action = ViewFrameAnimation::FrameAction;
    // The last key of a tween lies at its end time, so its loop action sets the count back to 0
    // before Update can end the player. InitAnimation builds new keys without the action.
    if (auto* last = m_FrameAnimation->GetInterpolationTarget())
        last->m_Action = loopType != ViewAnimation::LoopType::none ? Action::loop : Action::none;
}

void ViewBase::SetInterpolationType(ViewAnimation::InterpolationType type) { m_Animation.m_InterType = type; }

void ViewBase::SetAnimationFromView(const ViewBase& view) {
    InitAnimation();
    SetTargetTransform(view.m_transformData);
}

void ViewBase::SetAnimationFromLayout(Layout& layout) {
    InitAnimation();
    // Without a view of this ID the target stays equal to the base, and the view does not move.
    if (auto* view = layout.FindViewById(m_ID)) SetAnimationFromView(*view);
}

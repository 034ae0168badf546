#include "framework/layout/ViewAnimation.h"

void ViewAnimation::AnimStart(float time) {
    m_AnimTime = time;
    m_AnimCount = 0;
    m_IsAnimEnd = false;
}

void ViewAnimation::Update(float dt) {
    if (m_IsAnimEnd) return;
    m_AnimCount += m_timeScale * dt;
    if (m_AnimCount < m_AnimTime) return;
    if (m_LoopType != LoopType::none && m_LoopCount > 0) {
        --m_LoopCount;
        m_AnimCount = 0;
    } else {
        m_AnimCount = m_AnimTime;
        m_IsAnimEnd = true;
    }
}

void ViewAnimation::GetAnimTransform(ViewTransformData& data) const {
    float t = m_AnimTime > 0 ? m_AnimCount / m_AnimTime : 1;
    if (m_LoopType == LoopType::round) t = 2 * t < 1 ? 2 * t : 2 - 2 * t;
    if (m_InterType == InterpolationType::acc) t = GetBezierValue(t, 0, ACC_P2, ACC_P3, 1);
    if (m_InterType == InterpolationType::dec) t = GetBezierValue(t, 0, DEC_P2, DEC_P3, 1);
    auto &from = m_BaseTransform, &to = m_TargetTransform;
    if (m_IsPosAnim) data.m_Pos = Lerp(from.m_Pos, to.m_Pos, t);
    if (m_IsSizeAnim) data.m_Size = Lerp(from.m_Size, to.m_Size, t);
    if (m_IsScaleAnim) data.m_Scale = Lerp(from.m_Scale, to.m_Scale, t);
    if (m_IsRotAnim) data.m_Rot = from.m_Rot + (to.m_Rot - from.m_Rot) * t;
    if (m_IsColAnim) data.m_Color = Lerp(from.m_Color, to.m_Color, t);
    if (m_IsCenterAnim) data.m_Center = Lerp(from.m_Center, to.m_Center, t);
}

float ViewAnimation::GetBezierValue(float t, float p1, float p2, float p3, float p4) {
    float s = 1 - t;
    return s * s * s * p1 + 3 * s * s * t * p2 + 3 * s * t * t * p3 + t * t * t * p4;
}

void ViewAnimation::CopyTo(ViewAnimation& other) const {
    other.m_BaseTransform = m_BaseTransform;
    other.m_TargetTransform = m_TargetTransform;
    other.m_AnimTime = m_AnimTime;
    other.m_AnimCount = m_AnimCount;
    other.m_IsAnimEnd = m_IsAnimEnd;
    other.m_LoopType = m_LoopType;
    other.m_LoopCount = m_LoopCount;
    other.m_InterType = m_InterType;
}

ViewAnimation ViewAnimation::DeepClone() const {
    ViewAnimation copy;
    CopyTo(copy);
    return copy;
}

/*
 * Holds the start and target pose, the channel switches and the timing of one tween. ViewBase sets
 * the base, edits the target and starts it, then calls Update and GetAnimTransform in that order
 * while m_IsAnimEnd is false.
 */
#pragma once
#include "framework/layout/ViewTransformData.h"

// Moves a view from one transform to another over a time.
class ViewAnimation {
public:
    ENUM(LoopType, none, loop, round);
    ENUM(InterpolationType, linear, acc, dec);
    static constexpr float ACC_P2 = 0, ACC_P3 = 0.5f, DEC_P2 = 0.5f, DEC_P3 = 1;

    ViewTransformData m_BaseTransform, m_TargetTransform;
    float m_timeScale = 1, m_AnimTime = 1, m_AnimCount = 0;
    bool m_IsAnimEnd = true;
    LoopType m_LoopType = LoopType::none;
    int32_t m_LoopCount = 0;
    InterpolationType m_InterType = InterpolationType::linear;
    bool m_IsPosAnim = true, m_IsSizeAnim = true, m_IsScaleAnim = true, m_IsRotAnim = true, m_IsColAnim = true;
    bool m_IsCenterAnim = true;

    // Base and target start out equal, so a channel whose target is not changed afterwards stands
    // still.
    void SetBase(const ViewTransformData& data) { m_BaseTransform = m_TargetTransform = data; }
    void AnimStart(float time);
    void Update(float dt);
    void GetAnimTransform(ViewTransformData& data) const;
    static float GetBezierValue(float t, float p1, float p2, float p3, float p4);
    void CopyTo(ViewAnimation& other) const;
    ViewAnimation DeepClone() const;
};

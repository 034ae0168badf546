#pragma once
#include <map>

#include "framework/layout/TimeMap.h"
#include "framework/layout/ViewTransformData.h"

// The key-frame player of one view and, in a layout animation, one layer. Key frames, labels and time map are shared
// by a layer and all views bound to it; each player keeps its own play state. Times are seconds.
class ViewFrameAnimation : public Object {
public:
    ENUM(AnimAction, stop, loop);
    ENUM(FrameAction, none, stop, loop, jump);

    struct FrameData {
        int32_t m_frameIdx = 0;
        float m_time = 0;
        std::string m_texName, m_lable;
        AnimViewTransformData m_TransformData;
        FrameAction m_Action = FrameAction::none;
        float m_jumpFrame = 0;
        void CopyTo(FrameData& other) const;  // all but the frame number
        FrameData DeepClone() const;
    };
    struct LabelData {
        std::string m_id;
        int32_t m_FrameIdx = 0;
        float m_Time = 0;
        bool m_IsKey = false;
        void CopyTo(LabelData& other) const { other = *this; }
        LabelData DeepClone() const { return *this; }
    };
    using FrameList = std::vector<FrameData>;
    using LabelMap = std::map<std::string, LabelData, std::less<>>;
    using LabelNames = std::vector<std::string>;

    struct Keys {
        LabelNames m_LabelList;  // in segment order
        TimeMap m_AnimTimeMap;
        FrameList m_FrameDataList;
        LabelMap m_LabelDic;
    };
    std::shared_ptr<Keys> m_Keys = std::make_shared<Keys>();
    bool m_IsUseTimeMap = false;
    std::string m_ID;
    int32_t m_FrameNum = 0;
    float m_BaseX = 0, m_BaseY = 0;
    int32_t m_PrevFrameData = -1, m_NextFrameData = -1;  // places in the key-frame list, -1 = none
    float m_FrameDataRate = 0;
    AnimAction m_Action = AnimAction::stop;
    float m_startTime = 0, m_endTime = -1;  // a negative end is open
    float m_timeScale = 1;
    bool m_masterTimeScaleFg = false;
    float m_AnimCount = 0;
    bool m_IsAnimEnd = true;
    bool m_IsPosAnim = true, m_IsMoveAnim = true, m_IsMoveBezierX = false, m_IsMoveBezierY = false;
    bool m_IsSizeAnim = true, m_IsScaleAnim = true, m_IsRotAnim = true, m_IsColAnim = true, m_IsAlphaAnim = true;
    bool m_IsCenterAnim = true;
    float m_FrameSec = 1.0f / 30;

    PROPERTY(const std::string&, ID, m_ID)
    PROPERTY(int32_t, FrameNum, m_FrameNum)
    PROPERTY(float, TimeScale, m_timeScale)
    PROPERTY(bool, MasterTimeScaleFg, m_masterTimeScaleFg)
    PROPERTY(float, AnimCount, m_AnimCount)
    PROPERTY(bool, IsAnimEnd, m_IsAnimEnd)
    PROPERTY(float, FrameSec, m_FrameSec)
    LabelNames& LabelList() const { return m_Keys->m_LabelList; }
    TimeMap& AnimTimeMap() const { return m_Keys->m_AnimTimeMap; }
    FrameList& FrameDataList() const { return m_Keys->m_FrameDataList; }
    LabelMap& LabelDic() const { return m_Keys->m_LabelDic; }

    // Whole numbers are frames, floats are seconds, texts are labels. A label that is missing starts nothing. One
    // label plays up to the frame before the next label.
    void StartAnim();
    void StartAnimGoStop(int32_t start, int32_t end);
    void StartAnimGoStop(float start, float end) { StartAnimGoStopTime(start, end); }
    void StartAnimGoStop(std::string_view startLabel, std::string_view endLabel);
    void StartAnimGoStop(std::string_view startLabel);
    void StartAnimGoStopTime(float start, float end);
    void StartAnimLoop(int32_t start, int32_t end);
    void StartAnimLoop(float start, float end) { StartAnimLoopTime(start, end); }
    void StartAnimLoop(std::string_view startLabel, std::string_view endLabel);
    void StartAnimLoop(std::string_view startLabel);
    void StartAnimLoopTime(float start, float end);
    void StartAnimInverseGoStop(std::string_view label);

    float SearchLabelTime(std::string_view label) const;  // -1 when missing
    bool ChkSearchLabel(std::string_view label) const;
    void SetAnimCount(std::string_view label) { m_AnimCount = SearchLabelTime(label); }
    int32_t SerachLabelIndex(std::string_view label) const;
    int32_t SerachLabelFrame(std::string_view label) const;
    std::string GetLabelStrFromLabelIndex(int32_t idx) const;

    void Update(float dt);
    // Writes the animated channels; false when there is no key frame at the present time.
    bool GetAnimTransform(ViewTransformData& data) const;
    bool ApplyFrameAction(float oldTime, float time);
    void SettingPrevNextFrameData(float count);

    void AddFrameData(FrameData data) { FrameDataList().push_back(std::move(data)); }
    void ClearFrameData() { FrameDataList().clear(); }
    void InitInterpolationAnim(const ViewTransformData& transformdata);
    void StartInterpolationAnim(float time);
    FrameData* GetInterpolationBase() { return FrameDataList().empty() ? nullptr : &FrameDataList().front(); }
    FrameData* GetInterpolationTarget() { return FrameDataList().empty() ? nullptr : &FrameDataList().back(); }

    void CopyTo(ViewFrameAnimation& other) const;
    Ptr<ViewFrameAnimation> DeepClone() const;

private:
    void Start(AnimAction action, float start, float end);
    bool LabelSegment(std::string_view label, int32_t& start, int32_t& end) const;
};

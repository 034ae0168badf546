#pragma once
#include "engine/base/Base.h"
#include "engine/base/Math.h"

class LayoutAnimation;
class ViewFrameAnimation;

// The frame animations of a layout as records, one a layer.
namespace PXA {
struct TransformData {
    float X = 0, Y = 0, MoveX = 0, MoveY = 0, Width = 0, Height = 0, ScaleX = 1, ScaleY = 1, Rot = 0;
    Color Col{1, 1, 1, 1};
    float CenterX = 0, CenterY = 0, BaseX = 0, BaseY = 0;
    Vec2 MoveBezierNext, MoveBezierPrev;
};
struct FrameData {
    float Time = 0;
    std::string TexName, Label;
    PXA::TransformData TransformData;
    int32_t Action = 0;  // ViewFrameAnimation::FrameAction
    float JumpFrame = 0;
};
struct LabelData {
    std::string Id;
    int32_t FrameIdx = 0;
    float Time = 0;
    bool IsKey = false;
};
struct CustumTimeMapData {
    float Point = 0, Next = 0, Prev = 0;
};
struct TimeMapData {
    int32_t Type = 0;  // TimeMapType
    int32_t Strength = 0, StartFrame = 0, EndFrame = 0;
    std::vector<CustumTimeMapData> CustomTimeMapElmList;
};
struct TimeMap {
    std::vector<TimeMapData> DataList;
};
struct ViewFrameAnimation {
    std::string ID;
    bool IsPosAnim = false, IsMoveAnim = false, IsMoveBezierX = false, IsMoveBezierY = false, IsSizeAnim = false;
    bool IsScaleAnim = false, IsRotAnim = false, IsColAnim = false, IsAlphaAnim = false, IsCenterAnim = false;
    int32_t FrameNum = 0;
    std::vector<FrameData> FrameDataList;
    std::vector<LabelData> LabelDic;
    bool IsUseTimeMap = false;
    TimeMap AnimTimeMap;
    std::vector<std::string> LabelList;  // in segment order
};
struct PXAnimation {
    std::vector<ViewFrameAnimation> ViewFrameAnimationList;
};
}  // namespace PXA

// Two layers of one id, or two labels of one id in a layer, raise a FormatError; what was added before stays.
struct PXALoader {
    static void LoadAnimation(const PXA::PXAnimation& src, LayoutAnimation& dst);
    static void ConvViewFrameAnimation(const PXA::ViewFrameAnimation& src, ::ViewFrameAnimation& dst);
};

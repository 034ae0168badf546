/*
 * Describes frame animations as plain data, nested from the whole file through layers and frames
 * down to single transforms. Each record has a method that hands its fields, with their names, to
 * a visitor, so code that walks the records needs no knowledge of the single types. PXALoader then
 * turns the records into the runtime animation objects.
 */
#pragma once
#include "engine/base/Base.h"
#include "engine/base/Math.h"
#include "framework/layout/PXLayout.h"

class LayoutAnimation;
// The runtime class. The record of the same name lives in PXA, so the loader has to write
// ::ViewFrameAnimation to reach this one.
class ViewFrameAnimation;

// The frame animations of a layout as records, one a layer. A file ".pxa" is this record as JSON.
namespace PXA {
struct Pair {
    float x = 0, y = 0;
    operator Vec2() const { return {x, y}; }
    // The string holds one name for each value after it, in the same order. A field added to one
    // side must be added to the other at the same place; this holds for every record here.
    void each(auto&& f) { f("x, y", x, y); }
};
struct TransformData {
    // The scales start at 1 and the rest at 0, so a fresh record leaves the size factor neutral
    // instead of shrinking the view to nothing.
    float X = 0, Y = 0, MoveX = 0, MoveY = 0, Width = 0, Height = 0, ScaleX = 1, ScaleY = 1, Rot = 0;
    PXL::Rgba Col;
    float CenterX = 0, CenterY = 0, BaseX = 0, BaseY = 0;
    Pair MoveBezierNext, MoveBezierPrev;
    // Fields come in several calls, so a visitor must be ready to be called more than once for one
    // record.
    void each(auto&& f) {
        f("X, Y, MoveX, MoveY, Width, Height, ScaleX, ScaleY, Rot", X, Y, MoveX, MoveY, Width, Height, ScaleX, ScaleY,
          Rot);
        f("Col, CenterX, CenterY, BaseX, BaseY", Col, CenterX, CenterY, BaseX, BaseY);
        f("MoveBezierNext, MoveBezierPrev", MoveBezierNext, MoveBezierPrev);
    }
};
struct FrameData {
    float Time = 0;
    std::string TexName, Label;
    // The type is written with PXA:: because the member takes the same name and would hide it.
    PXA::TransformData TransformData;
    // Kept as a plain number, so the record does not depend on the runtime class.
    int32_t Action = 0;  // ViewFrameAnimation::FrameAction
    float JumpFrame = 0;
    void each(auto&& f) {
        f("Time, TexName, Label, TransformData, Action, JumpFrame", Time, TexName, Label, TransformData, Action,
          JumpFrame);
    }
};
// Ties a label to a frame both by index and by time.
struct LabelData {
    std::string Id;
    int32_t FrameIdx = 0;
    float Time = 0;
    bool IsKey = false;
    void each(auto&& f) { f("Id, FrameIdx, Time, IsKey", Id, FrameIdx, Time, IsKey); }
};
struct CustumTimeMapData {
    float Point = 0, Next = 0, Prev = 0;
    void each(auto&& f) { f("Point, Next, Prev", Point, Next, Prev); }
};
struct TimeMapData {
    int32_t Type = 0;  // TimeMapType
    int32_t Strength = 0, StartFrame = 0, EndFrame = 0;
    // A list of its own for each entry; it is empty unless points are given.
    std::vector<CustumTimeMapData> CustomTimeMapElmList;
    void each(auto&& f) {
        f("Type, Strength, StartFrame, EndFrame, CustomTimeMapElmList", Type, Strength, StartFrame, EndFrame,
          CustomTimeMapElmList);
    }
};
// Wraps the list in a record, which adds one level to the nesting: AnimTimeMap holds DataList, and
// that holds the entries.
struct TimeMap {
    std::vector<TimeMapData> DataList;
    void each(auto&& f) { f("DataList", DataList); }
};
struct ViewFrameAnimation {
    std::string ID;
    // One switch for each kind of animated value, beside the frames, whose TransformData has room
    // for all of them whether they are in use or not.
    bool IsPosAnim = false, IsMoveAnim = false, IsMoveBezierX = false, IsMoveBezierY = false, IsSizeAnim = false;
    bool IsScaleAnim = false, IsRotAnim = false, IsColAnim = false, IsAlphaAnim = false, IsCenterAnim = false;
    int32_t FrameNum = 0;
    std::vector<FrameData> FrameDataList;
    // A plain list despite its name, so the record itself can hold two labels of one id; the
    // loader is what rejects them.
    std::vector<LabelData> LabelDic;
    bool IsUseTimeMap = false;
    TimeMap AnimTimeMap;
    std::vector<std::string> LabelList;  // in segment order
    void each(auto&& f) {
        f("ID, IsPosAnim, IsMoveAnim, IsMoveBezierX, IsMoveBezierY", ID, IsPosAnim, IsMoveAnim, IsMoveBezierX,
          IsMoveBezierY);
        f("IsSizeAnim, IsScaleAnim, IsRotAnim, IsColAnim, IsAlphaAnim", IsSizeAnim, IsScaleAnim, IsRotAnim, IsColAnim,
          IsAlphaAnim);
        f("IsCenterAnim, FrameNum, FrameDataList, LabelDic", IsCenterAnim, FrameNum, FrameDataList, LabelDic);
        f("IsUseTimeMap, AnimTimeMap, LabelList", IsUseTimeMap, AnimTimeMap, LabelList);
    }
};
struct PXAnimation {
    std::vector<ViewFrameAnimation> ViewFrameAnimationList;
    void each(auto&& f) { f("ViewFrameAnimationList", ViewFrameAnimationList); }
};
}  // namespace PXA

// Two layers of one id, or two labels of one id in a layer, raise a FormatError; what was added before stays.
struct PXALoader {
    // Adds to dst, whose earlier contents count when a layer's id is checked.
    static void LoadAnimation(const PXA::PXAnimation& src, LayoutAnimation& dst);
    // Handles a single layer; the record is read and dst is filled.
    static void ConvViewFrameAnimation(const PXA::ViewFrameAnimation& src, ::ViewFrameAnimation& dst);
};

/*
 * Describes a whole layout as data: one list of records for each kind of view, and containers that
 * refer to their children by kind and index instead of holding them. Each record can hand its
 * fields with their names to a visitor, which lets one piece of code walk every type. PXLLoader
 * follows the references from the first container and builds the views.
 */
#pragma once
#include "engine/base/Base.h"
#include "engine/base/Math.h"

class Layout;

// A layout as flat lists of records. The root is the first container; containers list their children by kind and place.
// A file ".pxl" is this record as JSON.
namespace PXL {
// Records store the kind as a number, so a new one belongs at the end; inserting it earlier would
// change the meaning of existing data.
ENUM(eViewType, Undefined, AbsoluteLayout, ImageView, TextView, ScrollView, MaskView);

struct Rgba {
    // Opaque white unless set.
    float r = 1, g = 1, b = 1, a = 1;
    // Written with :: to mean the engine's type and not a name from this namespace.
    operator ::Color() const { return {r, g, b, a}; }
    void each(auto&& f) { f("r, g, b, a", r, g, b, a); }
};
struct ViewBase {
    // A plain integer, so it can also hold a number that is no known kind. The constructors of the
    // derived records set it.
    int32_t Type = eViewType::Undefined;
    std::string ID, EXID, AnimID;
    float Width = 0, Height = 0, X = 0, Y = 0, CenterX = 0, CenterY = 0, ScaleX = 1, ScaleY = 1, Rot = 0;
    int32_t AlignH = 0, AlignV = 0, BlendType = 0;
    std::string Label;
    // From here on the name means this member within the record, not the engine's colour type.
    Rgba Color;
    int32_t rtIndex = 0;
    void each(auto&& f) {
        f("Type, ID, EXID, AnimID, Width, Height, X, Y", Type, ID, EXID, AnimID, Width, Height, X, Y);
        f("CenterX, CenterY, ScaleX, ScaleY, Rot", CenterX, CenterY, ScaleX, ScaleY, Rot);
        f("AlignH, AlignV, BlendType, Label, Color, rtIndex", AlignH, AlignV, BlendType, Label, Color, rtIndex);
    }
};
struct ChildInfo {
    int32_t Type = eViewType::Undefined;
    // The place in the list that belongs to Type: an ImageView with index 2 is ImageViewList[2].
    int32_t index = 0;
    void each(auto&& f) { f("Type, index", Type, index); }
};
struct AbsoluteLayout : ViewBase {
    int32_t BaseX = 0, BaseY = 0;
    // The loader adds the views in this order.
    std::vector<ChildInfo> ChildInfoList;
    AbsoluteLayout() { Type = eViewType::AbsoluteLayout; }
    // The base's fields are visited first, then those added here; the other derived records do the
    // same.
    void each(auto&& f) { ViewBase::each(f), f("BaseX, BaseY, ChildInfoList", BaseX, BaseY, ChildInfoList); }
};
struct ImageView : ViewBase {
    std::string ImageName;
    bool IsFlipX = false, IsFlipY = false;
    ImageView() { Type = eViewType::ImageView; }
    void each(auto&& f) { ViewBase::each(f), f("ImageName, IsFlipX, IsFlipY", ImageName, IsFlipX, IsFlipY); }
};
struct MaskView : AbsoluteLayout {
    std::string ImageName;
    bool IsFlipX = false, IsFlipY = false;
    // The base constructor has already set AbsoluteLayout, which this replaces. Without it the
    // loader would refuse the record as being of the wrong kind.
    MaskView() { Type = eViewType::MaskView; }
    void each(auto&& f) { AbsoluteLayout::each(f), f("ImageName, IsFlipX, IsFlipY", ImageName, IsFlipX, IsFlipY); }
};
struct ScrollView : ViewBase {
    // One pair of names serves both the horizontal and the vertical bar.
    std::string BarImageName, BarBaseImageName;
    int32_t RTIndexBarH = 0, RTIndexBarV = 0;
    ScrollView() { Type = eViewType::ScrollView; }
    void each(auto&& f) {
        ViewBase::each(f);
        f("BarImageName, BarBaseImageName, RTIndexBarH, RTIndexBarV", BarImageName, BarBaseImageName, RTIndexBarH,
          RTIndexBarV);
    }
};
struct TextView : ViewBase {
    int32_t TextSize = 0, TextAlignH = 0, TextAlignV = 0;
    // Starts at 1 where the other numbers of this record start at 0.
    float LineSpace = 1;
    std::string TextId;
    TextView() { Type = eViewType::TextView; }
    void each(auto&& f) {
        ViewBase::each(f);
        f("TextSize, TextAlignH, TextAlignV, LineSpace, TextId", TextSize, TextAlignH, TextAlignV, LineSpace, TextId);
    }
};
struct PXLayout {
    // Entry 0 is the root. Masks are containers as well but stay in their own list, so a mask
    // cannot be the root.
    std::vector<AbsoluteLayout> AbsoluteLayoutList;
    std::vector<ImageView> ImageViewList;
    std::vector<TextView> TextViewList;
    std::vector<ScrollView> ScrollViewList;
    std::vector<MaskView> MaskViewList;
    void each(auto&& f) {
        f("AbsoluteLayoutList, ImageViewList, TextViewList, ScrollViewList, MaskViewList", AbsoluteLayoutList,
          ImageViewList, TextViewList, ScrollViewList, MaskViewList);
    }
};
}  // namespace PXL

// Builds the records' view tree. Raises a FormatError for a child outside its list, a record in the wrong list, a
// container inside itself and a missing root.
struct PXLLoader {
    // dst must already have its root view, which is filled in place. After an error it keeps what
    // was built up to then.
    static void LoadLayout(const PXL::PXLayout& src, Layout& dst);
};

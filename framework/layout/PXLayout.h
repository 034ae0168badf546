#pragma once
#include "engine/base/Base.h"
#include "engine/base/Math.h"

class Layout;

// A layout as flat lists of records. The root is the first container; containers list their children by kind and place.
namespace PXL {
ENUM(eViewType, Undefined, AbsoluteLayout, ImageView, TextView, ScrollView, MaskView);

struct ViewBase {
    eViewType Type = eViewType::Undefined;
    std::string ID, EXID, AnimID;
    float Width = 0, Height = 0, X = 0, Y = 0, CenterX = 0, CenterY = 0, ScaleX = 1, ScaleY = 1, Rot = 0;
    int32_t AlignH = 0, AlignV = 0, BlendType = 0;
    std::string Label;
    ::Color Color{1, 1, 1, 1};
    int32_t rtIndex = 0;
};
struct ChildInfo {
    eViewType Type = eViewType::Undefined;
    int32_t index = 0;
};
struct AbsoluteLayout : ViewBase {
    int32_t BaseX = 0, BaseY = 0;
    std::vector<ChildInfo> ChildInfoList;
    AbsoluteLayout() { Type = eViewType::AbsoluteLayout; }
};
struct ImageView : ViewBase {
    std::string ImageName;
    bool IsFlipX = false, IsFlipY = false;
    ImageView() { Type = eViewType::ImageView; }
};
struct MaskView : AbsoluteLayout {
    std::string ImageName;
    bool IsFlipX = false, IsFlipY = false;
    MaskView() { Type = eViewType::MaskView; }
};
struct ScrollView : ViewBase {
    std::string BarImageName, BarBaseImageName;
    int32_t RTIndexBarH = 0, RTIndexBarV = 0;
    ScrollView() { Type = eViewType::ScrollView; }
};
struct TextView : ViewBase {
    int32_t TextSize = 0, TextAlignH = 0, TextAlignV = 0;
    float LineSpace = 1;
    std::string TextId;
    TextView() { Type = eViewType::TextView; }
};
struct PXLayout {
    std::vector<AbsoluteLayout> AbsoluteLayoutList;
    std::vector<ImageView> ImageViewList;
    std::vector<TextView> TextViewList;
    std::vector<ScrollView> ScrollViewList;
    std::vector<MaskView> MaskViewList;
};
}  // namespace PXL

// Builds the records' view tree. Raises a FormatError for a child outside its list, a record in the wrong list, a
// container inside itself and a missing root.
struct PXLLoader {
    static void LoadLayout(const PXL::PXLayout& src, Layout& dst);
};

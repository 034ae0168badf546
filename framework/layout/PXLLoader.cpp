/*
 * Turns the flat records of a layout into a tree of views. It starts at the first container record
 * and goes down depth first: a container converts its own fields, then each child, and a child
 * container does the same again. Children are looked up by kind and index, and a bad reference
 * ends the load with a FormatError. Images are taken over as names; no texture is looked up here.
 */
#include "engine/base/Error.h"
#include "engine/base/Number.h"
#include "framework/layout/Layout.h"
#include "framework/layout/MaskView.h"
#include "framework/layout/PXLayout.h"
#include "framework/layout/ScrollView.h"
#include "framework/layout/TextView.h"

namespace {

// The state of one load: the records, which must outlive it, and the path from the root to the
// present container.
struct Conversion {
    const PXL::PXLayout& layout;
    std::vector<const PXL::AbsoluteLayout*> open;  // the containers above the present record

    void ConvViewBase(const PXL::ViewBase& src, ViewBase& dst) {
        dst.m_ID = src.ID;
        dst.m_EXID = src.EXID;
        dst.m_AnimID = src.AnimID;
        dst.m_Label = src.Label;
        auto& data = dst.m_transformData;
        data.m_Size = {src.Width, src.Height};
        data.m_Pos = {src.X, src.Y};
        data.m_Center = {src.CenterX, src.CenterY};
        data.m_Scale = {src.ScaleX, src.ScaleY};
        data.m_Rot = src.Rot;
        data.m_Color = src.Color;
        // The alignments and the blend type are cast as they are, so the numbers in the records
        // must agree with the values of the view's enums.
        dst.m_AlignH = ViewBase::EAlignH(src.AlignH);
        dst.m_AlignV = ViewBase::EAlignV(src.AlignV);
        dst.m_BlendType = ViewBase::EBlendType(src.BlendType);
        dst.RTIndex = src.rtIndex;
    }
    void ConvAbsoluteLayout(const PXL::AbsoluteLayout& src, AbsoluteLayout& dst) {
        // Compares addresses, not ids. If container 0 lists container 3 and 3 lists 0 again,
        // record 0 is still open and the load stops instead of recursing without end. Masks come
        // through here too and are checked alike.
        if (std::find(open.begin(), open.end(), &src) != open.end())
            throw FormatError("layout, container \"" + src.ID + "\" lies in itself");
        open.push_back(&src);
        ConvViewBase(src, dst);
        dst.SetBaseX(static_cast<float>(src.BaseX));
        dst.SetBaseY(static_cast<float>(src.BaseY));
        for (auto& child : src.ChildInfoList) TraverseLayoutHierarchy(src, child, dst);
        // Closed again after its children, so two parents may list one record; each then gets a
        // view of its own. After a throw the entry stays, but the whole Conversion goes away with
        // it.
        open.pop_back();
    }
    // A template because image and mask records both have these fields but no common base that
    // declares them.
    template <class R, class V>
    void ConvImage(const R& src, V& dst) {
        dst.m_ImageName = src.ImageName;
        dst.m_IsFlipX = src.IsFlipX;
        dst.m_IsFlipY = src.IsFlipY;
    }
    void ConvImageView(const PXL::ImageView& src, ImageView& dst) {
        ConvViewBase(src, dst);
        ConvImage(src, dst);
    }
    void ConvMaskView(const PXL::MaskView& src, MaskView& dst) {
        // The container part comes first and builds the whole subtree below the mask.
        ConvAbsoluteLayout(src, dst);
        ConvImage(src, dst);
    }
    void ConvTextView(const PXL::TextView& src, TextView& dst) {
        ConvViewBase(src, dst);
        dst.m_TextSize = src.TextSize;
        dst.m_TextAlignH = src.TextAlignH;
        dst.m_TextAlignV = src.TextAlignV;
        dst.m_LineSpace = src.LineSpace;
        // Set through the method, unlike the plain fields above.
        dst.SetTextId(src.TextId);
    }
    void ConvScrollView(const PXL::ScrollView& src, ScrollView& dst) {
        ConvViewBase(src, dst);
        // Both bars share one pair of images. They are used right away, so a new ScrollView must
        // already own its two bars.
        dst.m_ScrollBarV->m_BarImageName = dst.m_ScrollBarH->m_BarImageName = src.BarImageName;
        dst.m_ScrollBarV->m_ImageName = dst.m_ScrollBarH->m_ImageName = src.BarBaseImageName;
    }

    // Makes the view of one child with all below it; a child of an unknown kind is left out.
    void TraverseLayoutHierarchy(const PXL::AbsoluteLayout& node, const PXL::ChildInfo& child, AbsoluteLayout& parent) {
        // V, the view to create, is deduced from the converter passed in, so list and converter
        // alone choose the kind.
        auto add = [&]<class V, class R, class C>(const std::vector<R>& list,
                                                  void (Conversion::*convert)(const C&, V&)) {
            // The range is tested before the record is read: in a list of 2, the indices 0 and 1
            // pass while 2 and -1 throw. The record must also name the same kind as the child
            // entry.
            if (child.index < 0 || child.index >= static_cast<int32_t>(list.size()) ||
                list[child.index].Type != child.Type)
                throw FormatError("layout, container \"" + node.ID + "\": no record " + ToText(child.index) +
                                  " of kind " + ToText(int32_t(child.Type)));
            auto view = New<V>();
            (this->*convert)(list[child.index], *view);
            // Added after its subtree is complete, so a throw below leaves this view out, though
            // siblings added earlier remain in the parent.
            parent.AddView(view);
        };
        switch (child.Type) {
            case PXL::eViewType::AbsoluteLayout:
                return add(layout.AbsoluteLayoutList, &Conversion::ConvAbsoluteLayout);
            case PXL::eViewType::ImageView:
                return add(layout.ImageViewList, &Conversion::ConvImageView);
            case PXL::eViewType::TextView:
                return add(layout.TextViewList, &Conversion::ConvTextView);
            case PXL::eViewType::ScrollView:
                return add(layout.ScrollViewList, &Conversion::ConvScrollView);
            case PXL::eViewType::MaskView:
                return add(layout.MaskViewList, &Conversion::ConvMaskView);
        }
    }
};
}  // namespace

void PXLLoader::LoadLayout(const PXL::PXLayout& src, Layout& dst) {
    // Checked first because the next line reads record 0.
    if (src.AbsoluteLayoutList.empty()) throw FormatError("layout without a root");
    // The root is filled in place: dst must already have its m_Root, and no new view is made for
    // it.
    Conversion{src, {}}.ConvAbsoluteLayout(src.AbsoluteLayoutList[0], *dst.m_Root);
}

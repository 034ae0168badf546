#include "engine/base/Error.h"
#include "engine/base/Number.h"
#include "framework/layout/Layout.h"
#include "framework/layout/MaskView.h"
#include "framework/layout/PXLayout.h"
#include "framework/layout/ScrollView.h"
#include "framework/layout/TextView.h"

namespace {

struct Conversion {
    const PXL::PXLayout& layout;
    std::vector<const PXL::AbsoluteLayout*> open;  // the containers above the present record

    void Base(const PXL::ViewBase& src, ViewBase& dst) {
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
        dst.m_AlignH = ViewBase::EAlignH(src.AlignH);
        dst.m_AlignV = ViewBase::EAlignV(src.AlignV);
        dst.m_BlendType = ViewBase::EBlendType(src.BlendType);
        dst.RTIndex = src.rtIndex;
    }

    void Container(const PXL::AbsoluteLayout& src, AbsoluteLayout& dst) {
        if (std::find(open.begin(), open.end(), &src) != open.end())
            throw FormatError("layout, container \"" + src.ID + "\" lies in itself");
        open.push_back(&src);
        Base(src, dst);
        dst.SetBaseX(static_cast<float>(src.BaseX));
        dst.SetBaseY(static_cast<float>(src.BaseY));
        for (auto& child : src.ChildInfoList)
            if (auto view = Child(src, child)) dst.AddView(view);
        open.pop_back();
    }

    template <class R>
    const R& Record(const std::vector<R>& list, const PXL::AbsoluteLayout& parent, const PXL::ChildInfo& child) {
        if (child.index < 0 || child.index >= static_cast<int32_t>(list.size()) || list[child.index].Type != child.Type)
            throw FormatError("layout, container \"" + parent.ID + "\": no record " + ToText(child.index) +
                              " of kind " + ToText(int32_t(child.Type)));
        return list[child.index];
    }

    Ptr<ViewBase> Child(const PXL::AbsoluteLayout& parent, const PXL::ChildInfo& child) {
        switch (child.Type) {
            case PXL::eViewType::AbsoluteLayout: {
                auto view = New<AbsoluteLayout>();
                Container(Record(layout.AbsoluteLayoutList, parent, child), *view);
                return view;
            }
            case PXL::eViewType::MaskView: {
                auto& src = Record(layout.MaskViewList, parent, child);
                auto view = New<MaskView>();
                Container(src, *view);
                view->m_ImageName = src.ImageName;
                view->m_IsFlipX = src.IsFlipX;
                view->m_IsFlipY = src.IsFlipY;
                return view;
            }
            case PXL::eViewType::ImageView: {
                auto& src = Record(layout.ImageViewList, parent, child);
                auto view = New<ImageView>();
                Base(src, *view);
                view->m_ImageName = src.ImageName;
                view->m_IsFlipX = src.IsFlipX;
                view->m_IsFlipY = src.IsFlipY;
                return view;
            }
            case PXL::eViewType::TextView: {
                auto& src = Record(layout.TextViewList, parent, child);
                auto view = New<TextView>();
                Base(src, *view);
                view->m_TextSize = src.TextSize;
                view->m_TextAlignH = src.TextAlignH;
                view->m_TextAlignV = src.TextAlignV;
                view->m_LineSpace = src.LineSpace;
                view->SetTextId(src.TextId);
                return view;
            }
            case PXL::eViewType::ScrollView: {
                auto& src = Record(layout.ScrollViewList, parent, child);
                auto view = New<ScrollView>();
                Base(src, *view);
                view->m_ScrollBarV->m_BarImageName = view->m_ScrollBarH->m_BarImageName = src.BarImageName;
                view->m_ScrollBarV->m_ImageName = view->m_ScrollBarH->m_ImageName = src.BarBaseImageName;
                return view;
            }
            default: return nullptr;
        }
    }
};
}  // namespace

void PXLLoader::LoadLayout(const PXL::PXLayout& src, Layout& dst) {
    if (src.AbsoluteLayoutList.empty()) throw FormatError("layout without a root");
    Conversion{src, {}}.Container(src.AbsoluteLayoutList[0], *dst.m_Root);
}

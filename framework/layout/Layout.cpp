/*
 * Builds a tree of views from the XML text of a layout. The tables pair attribute names with small
 * functions that write one value into a view, and the static readers apply them from the common
 * attributes to those of the view's own kind. ReadAbsoluteLayout then looks up its children in
 * VIEWS and makes them, which leads back to itself for nested containers. The XML loaders start
 * this at the present root and finish with UpdateAll. The methods at the end search, copy and
 * clone the finished tree.
 */
#include "framework/layout/Layout.h"

#include <algorithm>

#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/base/Xml.h"
#include "framework/layout/MaskView.h"
#include "framework/layout/MissingParts.h"
#include "framework/layout/ModelView.h"
#include "framework/layout/PXLayout.h"
#include "framework/layout/ScrollView.h"
#include "framework/layout/SwfView.h"
#include "framework/layout/TextView.h"
#include "framework/sys/SystemManager.h"

// The place of a word is the number stored in the view, so the order must match ViewBase::EAlignH
// and EAlignV: "fit" is 3 in both. Text gravity has its own vertical words, with "middle" where
// alignment says "center".
const std::array<std::string_view, 4> Layout::AlignHStrTbl = {"left", "center", "right", "fit"};
const std::array<std::string_view, 4> Layout::AlignVStrTbl = {"top", "center", "bottom", "fit"};
const std::array<std::string_view, 3> Layout::gravityVStrTbl = {"top", "middle", "bottom"};

Layout::Layout(bool subLayout) : isSubLayout(subLayout), m_Root(New<AbsoluteLayout>()) {}

namespace {

// What an attribute does to a view. "Strict" numbers must be right, the others are passed over when they are not.
template <class V>
using Attribute = std::pair<const char*, void (*)(V&, const std::string&)>;

// The table sets the order, not the element: layout_width is applied before layout_x even when the
// XML has them the other way round. An absent attribute leaves the view's value as it was. A
// FormatError is thrown anew with the element, its id and the attribute, so that the message tells
// the place.
template <class V, size_t N>
void ReadAttributes(V& view, const Xml& element, const Attribute<V> (&table)[N]) {
    for (auto& [name, read] : table) {
        auto* value = element.Find(name);
        if (!value) continue;
        try {
            read(view, *value);
        } catch (const FormatError& error) {
            throw FormatError("layout, \"" + element.name + "\" " + element.Get("id") + ", " + name + ": " +
                              error.what());
        }
    }
}

int32_t Strict(const std::string& text) {
    auto value = ParseInt(text);
    if (!value) throw FormatError("\"" + text + "\" is no integer");
    return *value;
}
// Takes whole numbers only, since the text goes through the integer Strict above.
float StrictFloat(const std::string& text) { return static_cast<float>(Strict(text)); }

// Writes the place of `text` in the table; a text that is not there changes nothing.
template <size_t N, class F>
void Choose(const std::array<std::string_view, N>& table, std::string_view text, F write) {
    // The index is the whole result: "bottom" in AlignVStrTbl is written as 2.
    auto found = std::find(table.begin(), table.end(), text);
    if (found != table.end()) write(static_cast<int32_t>(found - table.begin()));
}

#define TEXT_OF(V, Field) [](V& view, const std::string& text) { view.Field = text; }
// A text that is no number keeps the default. The value goes in unscaled: scaleX "1.5" is a factor
// of 1.5, while the key frames in LayoutAnimation.cpp write the same scale as 150.
#define FLOAT_OF(Field)                                         \
    [](ViewBase& view, const std::string& text) {               \
        if (auto value = ParseFloat(text)) view.Field = *value; \
    }

// A width or height that is no integer becomes -1 and the load goes on, whereas a wrong x, y or
// centre ends it.
const Attribute<ViewBase> COMMON[] = {
    {Layout::idAtt, TEXT_OF(ViewBase, m_ID)},
    {Layout::exidAtt, TEXT_OF(ViewBase, m_EXID)},
    {Layout::animIdAtt, TEXT_OF(ViewBase, m_AnimID)},
    {Layout::widthAtt,
     [](ViewBase& view, const std::string& text) { view.SetWidth(static_cast<float>(ParseInt(text, -1))); }},
    {Layout::heightAtt,
     [](ViewBase& view, const std::string& text) { view.SetHeight(static_cast<float>(ParseInt(text, -1))); }},
    {Layout::xAtt, [](ViewBase& view, const std::string& text) { view.SetX(StrictFloat(text)); }},
    {Layout::yAtt, [](ViewBase& view, const std::string& text) { view.SetY(StrictFloat(text)); }},
    {Layout::centerXAtt, [](ViewBase& view, const std::string& text) { view.SetCenterX(StrictFloat(text)); }},
    {Layout::centerYAtt, [](ViewBase& view, const std::string& text) { view.SetCenterY(StrictFloat(text)); }},
    {Layout::scaleXAtt, FLOAT_OF(m_transformData.m_Scale.x)},
    {Layout::scaleYAtt, FLOAT_OF(m_transformData.m_Scale.y)},
    {Layout::rotAtt, FLOAT_OF(m_transformData.m_Rot)},
    {Layout::alignHAtt,
     [](ViewBase& view, const std::string& text) {
         // The index is cast straight to the enum, so a new alignment word needs its enumerator at
         // the same place.
         Choose(Layout::AlignHStrTbl, text, [&](int32_t i) { view.m_AlignH = ViewBase::EAlignH(i); });
     }},
    {Layout::alignVAtt,
     [](ViewBase& view, const std::string& text) {
         Choose(Layout::AlignVStrTbl, text, [&](int32_t i) { view.m_AlignV = ViewBase::EAlignV(i); });
     }},
    {Layout::blendTypeAtt,
     [](ViewBase& view, const std::string& text) { view.m_BlendType = ViewBase::EBlendType(Strict(text)); }},
    {Layout::LabelAtt, TEXT_OF(ViewBase, m_Label)},
};

#define COLOR_OF(V) [](V& view, const std::string& text) { view.SetColorFromString(text); }
// One list serves ImageView and MaskView, which both have these members. A flip is on for numbers
// above 0: "1" flips, "0" and "-1" do not.
#define IMAGE_OF(V)                                                                                        \
    {Layout::srcAtt, TEXT_OF(V, m_ImageName)}, {Layout::colorAtt, COLOR_OF(V)},                            \
        {Layout::FlipXAtt, [](V& view, const std::string& text) { view.m_IsFlipX = Strict(text) > 0; }}, { \
        Layout::FlipYAtt, [](V& view, const std::string& text) { view.m_IsFlipY = Strict(text) > 0; }      \
    }

const Attribute<AbsoluteLayout> CONTAINER[] = {
    {Layout::colorAtt, COLOR_OF(AbsoluteLayout)},
    {Layout::baseXAtt,
     [](AbsoluteLayout& view, const std::string& text) {
         // Text that is no integer is passed over here, unlike with layout_x, and the base keeps
         // its value.
         if (auto value = ParseInt(text)) view.SetBaseX(static_cast<float>(*value));
     }},
    {Layout::baseYAtt,
     [](AbsoluteLayout& view, const std::string& text) {
         if (auto value = ParseInt(text)) view.SetBaseY(static_cast<float>(*value));
     }},
};
const Attribute<ImageView> IMAGE[] = {IMAGE_OF(ImageView)};
const Attribute<MaskView> MASK[] = {IMAGE_OF(MaskView)};
const Attribute<TextView> TEXT[] = {
    {Layout::textColorAtt, COLOR_OF(TextView)},
    {Layout::textSizeAtt, [](TextView& view, const std::string& text) { view.m_TextSize = Strict(text); }},
    {Layout::gravityAtt,
     [](TextView& view, const std::string& text) {
         // The first part is read as horizontal and the rest as vertical, so "center|bottom" gives
         // 1 and 2. In "top|left" neither word is in the table it is looked up in, and both
         // alignments stay as they were. Of several vertical words the last known one wins.
         auto parts = Split(text, '|');
         Choose(Layout::AlignHStrTbl, parts[0], [&](int32_t i) { view.m_TextAlignH = i; });
         for (size_t n = 1; n < parts.size(); ++n)
             Choose(Layout::gravityVStrTbl, parts[n], [&](int32_t i) { view.m_TextAlignV = i; });
     }},
    {Layout::lineSpacingAtt,
     [](TextView& view, const std::string& text) { view.m_LineSpace = StrictFloat(text) / Layout::lineSpaceBase; }},
    {Layout::textAtt, [](TextView& view, const std::string& text) { view.SetTextId(text); }},
};
const Attribute<ScrollText> SCROLL_TEXT[] = {
    {Layout::scrollDirAtt,
     [](ScrollText& view, const std::string& text) {
         // Vertical scrolling also turns word wrap off; any other text keeps what the view has.
         if (text == Layout::TateScrollStr) view.m_IsXScroll = view.m_WordWrap = false;
     }},
};
const Attribute<EditTextView> EDIT_TEXT[] = {
    {Layout::textLength, [](EditTextView& view, const std::string& text) { view.m_TextLength = Strict(text); }},
    {Layout::lineNum, [](EditTextView& view, const std::string& text) { view.m_LineMax = Strict(text); }},
};
const Attribute<SwfView> SWF[] = {
    {Layout::srcAtt, TEXT_OF(SwfView, SwfId)},
};
const Attribute<ScrollView> SCROLL[] = {
    {Layout::barScrAtt,
     [](ScrollView& view, const std::string& text) {
         // One attribute sets the image of both bars, so both bars must exist by the time the
         // attributes are read.
         view.m_ScrollBarV->m_BarImageName = view.m_ScrollBarH->m_BarImageName = text;
     }},
    {Layout::barBaseScrAtt,
     [](ScrollView& view, const std::string& text) {
         view.m_ScrollBarV->m_ImageName = view.m_ScrollBarH->m_ImageName = text;
     }},
};

// `alignH` and `alignV` "fit" stretch a sprite animation by the ratio of the view to the given or the screen's size.
void FitSwf(SwfView& view, const Xml& element) {
    // A view 960 wide whose element gives no usable width, on a screen 1280 wide, is scaled by 960
    // / 1280 = 0.75. A given size of 0 yields 1, which avoids the division.
    auto rate = [&](const char* name, float size, float screen) {
        auto* text = element.Find(name);
        auto value = text ? ParseInt(*text) : std::nullopt;
        float given = value ? static_cast<float>(*value) : screen;
        return given != 0 ? size / given : 1;
    };
    // The factor multiplies the scale read from scaleX and does not replace it, so ReadCommon must
    // have run before.
    if (view.m_AlignH == ViewBase::EAlignH::fit)
        view.SetScaleX(view.ScaleX() * rate(Layout::widthAtt, view.Width(), SystemManager::ScreenSize.x));
    if (view.m_AlignV == ViewBase::EAlignV::fit)
        view.SetScaleY(view.ScaleY() * rate(Layout::heightAtt, view.Height(), SystemManager::ScreenSize.y));
}

// The view is returned without being added: ReadAbsoluteLayout does that once the whole element
// has been read. Read is a template argument so that VIEWS can hold plain function pointers;
// ReadScrollView serves two kinds of view this way.
template <class V, auto Read>
Ptr<ViewBase> Make(Layout& layout, AbsoluteLayout& parent, const Xml& element) {
    auto view = New<V>();
    view->m_Parent = &parent;  // a width that is no number stands for the parent's
    // InitFont is called for TextView and what derives from it, hence the test at compile time. It
    // comes before the attributes are read, and a layout without fontInfo leaves it out.
    if constexpr (std::is_base_of_v<TextView, V>)
        if (layout.fontInfo) view->InitFont(*layout.fontInfo);
    Read(layout, *view, element);
    return view;
}
// Elements of other names are skipped with all below them.
const std::pair<std::string_view, Ptr<ViewBase> (*)(Layout&, AbsoluteLayout&, const Xml&)> VIEWS[] = {
    {Layout::AbsoluteLayoutTag, Make<AbsoluteLayout, Layout::ReadAbsoluteLayout>},
    {Layout::ImageViewTag, Make<ImageView, Layout::ReadImageView>},
    {Layout::ImageButtonTag, Make<ImageButton, Layout::ReadImageButton>},
    {Layout::TextViewTag, Make<TextView, Layout::ReadTextView>},
    {Layout::ScrollTextTag, Make<ScrollText, Layout::ReadScrollTextView>},
    {Layout::EditTextTag, Make<EditTextView, Layout::ReadEditTextView>},
    {Layout::SwfTag, Make<SwfView, Layout::ReadSwfView>},
    {Layout::ScrollViewTag, Make<ScrollView, Layout::ReadScrollView>},
    {Layout::AutoScrollViewTag, Make<AutoScrollView, Layout::ReadScrollView>},
    {Layout::ModelViewTag, Make<ModelView, Layout::ReadModelView>},
    {Layout::MaskViewTag, Make<MaskView, Layout::ReadMaskView>},
};
}  // namespace

void Layout::ReadCommon(Layout&, ViewBase& view, const Xml& element) {
    ReadAttributes(view, element, COMMON);
    Vec2 base = SystemManager::BaseScreenSize;
    // The size is known only after the table has run. Reaching the base screen in one direction is
    // enough: with a base of 960 by 640, a view of 960 by 100 sets the flag. Nothing here clears
    // it.
    if (view.Width() >= base.x || view.Height() >= base.y) view.m_IsOutScreenUpdate = true;
}

// Reads the container's own values first, because a child may take its width from the parent. A
// child is finished, with all below it, before it is added; when one throws, the siblings before
// it stay and the unfinished one is not added.
void Layout::ReadAbsoluteLayout(Layout& layout, AbsoluteLayout& container, const Xml& element) {
    ReadCommon(layout, container, element);
    ReadAttributes(container, element, CONTAINER);
    for (auto& child : element.children) {
        // A child such as plain text ends the load, while an element of unknown name only finds no
        // match in the loop below.
        if (child.kind != Xml::Element)
            throw FormatError("layout, \"" + element.name + "\" " + element.Get(idAtt) + ": a child is no element");
        for (auto& [name, make] : VIEWS) {
            if (name != child.name) continue;
            auto view = make(layout, container, child);
            // The container gets the same view through both calls, in document order.
            container.AddView(view);
            container.AddXmlChildView(view);
        }
    }
}
void Layout::ReadImageView(Layout& layout, ImageView& view, const Xml& element) {
    ReadCommon(layout, view, element);
    ReadAttributes(view, element, IMAGE);
}
// A button has no attributes beyond those of an image.
void Layout::ReadImageButton(Layout& layout, ImageButton& view, const Xml& element) {
    ReadImageView(layout, view, element);
}
void Layout::ReadTextView(Layout& layout, TextView& view, const Xml& element) {
    ReadCommon(layout, view, element);
    ReadAttributes(view, element, TEXT);
}
void Layout::ReadScrollTextView(Layout& layout, ScrollText& view, const Xml& element) {
    ReadTextView(layout, view, element);
    ReadAttributes(view, element, SCROLL_TEXT);
}
void Layout::ReadEditTextView(Layout& layout, EditTextView& view, const Xml& element) {
    ReadTextView(layout, view, element);
    ReadAttributes(view, element, EDIT_TEXT);
}
// FitSwf comes last, as it needs the size, scale and alignment that ReadCommon sets.
void Layout::ReadSwfView(Layout& layout, SwfView& view, const Xml& element) {
    ReadCommon(layout, view, element);
    ReadAttributes(view, element, SWF);
    FitSwf(view, element);
}
// Elements below a scroll view are not read. The content size is emptied after ReadCommon, so no
// value set there survives in it.
void Layout::ReadScrollView(Layout& layout, ScrollView& view, const Xml& element) {
    ReadCommon(layout, view, element);
    view.m_ContentSize = {};
    ReadAttributes(view, element, SCROLL);
}
void Layout::ReadModelView(Layout& layout, ModelView& view, const Xml& element) { ReadCommon(layout, view, element); }
// Reads the mask's image first and then the view as a container, with its children. "color" is in
// both tables, so it is applied once for the mask and once more for the container.
void Layout::ReadMaskView(Layout& layout, MaskView& view, const Xml& element) {
    ReadAttributes(view, element, MASK);
    ReadAbsoluteLayout(layout, view, element);
}

// Adds to the root without clearing it first. Text without an AbsoluteLayout element adds no
// views, yet UpdateAll still runs; a FormatError leaves before it.
void Layout::LoadFromString(std::string_view layoutText) {
    auto document = Xml::Parse(layoutText, "layout");
    if (auto* root = document.First(AbsoluteLayoutTag)) ReadAbsoluteLayout(*this, *m_Root, *root);
    UpdateAll();
}

// Takes an element that is already parsed, such as a root kept by LayoutXMLManager. Its name is
// not checked.
void Layout::LoadFromXMLElement(const Xml& root) {
    ReadAbsoluteLayout(*this, *m_Root, root);
    UpdateAll();
}

// A miss is noted under m_SourcePath and comes back as null, so callers have to test the result.
ViewBase* Layout::FindViewById(const std::string& id, const std::string& parent) {
    auto* view = m_Root->FindViewById(id, parent);
    if (!view) MissingParts::NotFound(m_SourcePath, "id", id, parent);
    return view;
}
ViewBase* Layout::FindViewByExId(const std::string& exid, const std::string& parent_exid) {
    auto* view = m_Root->FindViewByExId(exid, parent_exid);
    if (!view) MissingParts::NotFound(m_SourcePath, "exid", exid, parent_exid);
    return view;
}

void Layout::LoadFormPXLayout(const PXL::PXLayout& pxLayout) { PXLLoader::LoadLayout(pxLayout, *this); }

// An unknown word gives 0, the same as "left", so callers cannot tell the two apart.
int32_t Layout::GetAlignH(std::string_view text) {
    int32_t index = 0;
    Choose(AlignHStrTbl, text, [&](int32_t i) { index = i; });
    return index;
}
// Works as GetAlignH does, with 0 for "top": "bottom" gives 2, and "middle", which is a gravity
// word, gives 0.
int32_t Layout::GetAlignV(std::string_view text) {
    int32_t index = 0;
    Choose(AlignVStrTbl, text, [&](int32_t i) { index = i; });
    return index;
}

// The font is shared between the two layouts. The target keeps its own m_baseMat and flags, and
// UpdateAll is not run here.
void Layout::CopyTo(Layout& layout) const {
    layout.fontInfo = fontInfo;
    layout.m_SourcePath = m_SourcePath;
    m_Root->CopyTo(*layout.m_Root);
}

// The clone starts as a plain Layout, so isSubLayout is false in it even when this one is a
// SubLayout.
Ptr<Layout> Layout::DeepClone() const {
    auto copy = New<Layout>();
    CopyTo(*copy);
    return copy;
}

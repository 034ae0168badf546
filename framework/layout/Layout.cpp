#include "framework/layout/Layout.h"

#include <algorithm>

#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/base/Xml.h"
#include "framework/layout/LayoutTemplates.h"
#include "framework/layout/MaskView.h"
#include "framework/layout/ModelView.h"
#include "framework/layout/PXLayout.h"
#include "framework/layout/ScrollView.h"
#include "framework/layout/SwfView.h"
#include "framework/layout/TextView.h"
#include "framework/sys/SystemManager.h"

const std::array<std::string_view, 4> Layout::AlignHStrTbl = {"left", "center", "right", "fit"};
const std::array<std::string_view, 4> Layout::AlignVStrTbl = {"top", "center", "bottom", "fit"};
const std::array<std::string_view, 3> Layout::gravityVStrTbl = {"top", "middle", "bottom"};

Layout::Layout(bool subLayout) : isSubLayout(subLayout), m_Root(New<AbsoluteLayout>()) {}

namespace {

// What an attribute does to a view. "Strict" numbers must be right, the others are passed over when they are not.
template <class V>
using Attribute = std::pair<const char*, void (*)(V&, const std::string&)>;

template <class V, size_t N>
void ReadAttributes(V& view, const Xml& element, const Attribute<V> (&table)[N]) {
    for (auto& [name, read] : table) {
        auto* value = element.Find(name);
        if (!value) continue;
        try {
            read(view, *value);
        } catch (const FormatError& error) {
            throw FormatError("layout, \"" + element.name + "\" " + element.Get("id") + ", " + name + ": " + error.what());
        }
    }
}

int32_t Strict(const std::string& text) {
    auto value = ParseInt(text);
    if (!value) throw FormatError("\"" + text + "\" is no integer");
    return *value;
}
float StrictFloat(const std::string& text) { return static_cast<float>(Strict(text)); }

// Writes the place of `text` in the table; a text that is not there changes nothing.
template <size_t N, class F>
void Choose(const std::array<std::string_view, N>& table, std::string_view text, F write) {
    auto found = std::find(table.begin(), table.end(), text);
    if (found != table.end()) write(static_cast<int32_t>(found - table.begin()));
}

#define TEXT_OF(V, Field) [](V& view, const std::string& text) { view.Field = text; }
#define FLOAT_OF(Field)                                \
    [](ViewBase& view, const std::string& text) {      \
        if (auto value = ParseFloat(text)) view.Field = *value; \
    }

const Attribute<ViewBase> COMMON[] = {
    {"id", TEXT_OF(ViewBase, m_ID)},
    {"exid", TEXT_OF(ViewBase, m_EXID)},
    {"anim_id", TEXT_OF(ViewBase, m_AnimID)},
    {"layout_width", [](ViewBase& view, const std::string& text) { view.SetWidth(static_cast<float>(ParseInt(text, -1))); }},
    {"layout_height",
     [](ViewBase& view, const std::string& text) { view.SetHeight(static_cast<float>(ParseInt(text, -1))); }},
    {"layout_x", [](ViewBase& view, const std::string& text) { view.SetX(StrictFloat(text)); }},
    {"layout_y", [](ViewBase& view, const std::string& text) { view.SetY(StrictFloat(text)); }},
    {"center_x", [](ViewBase& view, const std::string& text) { view.SetCenterX(StrictFloat(text)); }},
    {"center_y", [](ViewBase& view, const std::string& text) { view.SetCenterY(StrictFloat(text)); }},
    {"scaleX", FLOAT_OF(m_transformData.m_Scale.x)},
    {"scaleY", FLOAT_OF(m_transformData.m_Scale.y)},
    {"rot", FLOAT_OF(m_transformData.m_Rot)},
    {"alignH",
     [](ViewBase& view, const std::string& text) {
         Choose(Layout::AlignHStrTbl, text, [&](int32_t i) { view.m_AlignH = ViewBase::EAlignH(i); });
     }},
    {"alignV",
     [](ViewBase& view, const std::string& text) {
         Choose(Layout::AlignVStrTbl, text, [&](int32_t i) { view.m_AlignV = ViewBase::EAlignV(i); });
     }},
    {"blendType",
     [](ViewBase& view, const std::string& text) { view.m_BlendType = ViewBase::EBlendType(Strict(text)); }},
    {"label", TEXT_OF(ViewBase, m_Label)},
};

#define COLOR_OF(V) [](V& view, const std::string& text) { view.SetColorFromString(text); }
#define IMAGE_OF(V)                                                                            \
    {"src", TEXT_OF(V, m_ImageName)}, {"color", COLOR_OF(V)},                                  \
        {"flipX", [](V& view, const std::string& text) { view.m_IsFlipX = Strict(text) > 0; }}, \
        {"flipY", [](V& view, const std::string& text) { view.m_IsFlipY = Strict(text) > 0; }}

const Attribute<AbsoluteLayout> CONTAINER[] = {
    {"color", COLOR_OF(AbsoluteLayout)},
    {"baseX",
     [](AbsoluteLayout& view, const std::string& text) {
         if (auto value = ParseInt(text)) view.SetBaseX(static_cast<float>(*value));
     }},
    {"baseY",
     [](AbsoluteLayout& view, const std::string& text) {
         if (auto value = ParseInt(text)) view.SetBaseY(static_cast<float>(*value));
     }},
};
const Attribute<ImageView> IMAGE[] = {IMAGE_OF(ImageView)};
const Attribute<MaskView> MASK[] = {IMAGE_OF(MaskView)};
const Attribute<TextView> TEXT[] = {
    {"textColor", COLOR_OF(TextView)},
    {"textSize", [](TextView& view, const std::string& text) { view.m_TextSize = Strict(text); }},
    {"gravity",
     [](TextView& view, const std::string& text) {
         auto parts = Split(text, '|');
         Choose(Layout::AlignHStrTbl, parts[0], [&](int32_t i) { view.m_TextAlignH = i; });
         for (size_t n = 1; n < parts.size(); ++n)
             Choose(Layout::gravityVStrTbl, parts[n], [&](int32_t i) { view.m_TextAlignV = i; });
     }},
    {"lineSpacingExtra",
     [](TextView& view, const std::string& text) { view.m_LineSpace = StrictFloat(text) / Layout::lineSpaceBase; }},
    {"text", [](TextView& view, const std::string& text) { view.SetTextId(text); }},
};
const Attribute<ScrollText> SCROLL_TEXT[] = {
    {"scrollDir",
     [](ScrollText& view, const std::string& text) {
         if (text == "tate") view.m_IsXScroll = view.m_WordWrap = false;
     }},
};
const Attribute<EditTextView> EDIT_TEXT[] = {
    {"maxLength", [](EditTextView& view, const std::string& text) { view.m_TextLength = Strict(text); }},
    {"maxLines", [](EditTextView& view, const std::string& text) { view.m_LineMax = Strict(text); }},
};
const Attribute<SwfView> SWF[] = {
    {"src", TEXT_OF(SwfView, SwfId)},
};
const Attribute<ScrollView> SCROLL[] = {
    {"barScr",
     [](ScrollView& view, const std::string& text) {
         view.m_ScrollBarV->m_BarImageName = view.m_ScrollBarH->m_BarImageName = text;
     }},
    {"barBaseScr",
     [](ScrollView& view, const std::string& text) {
         view.m_ScrollBarV->m_ImageName = view.m_ScrollBarH->m_ImageName = text;
     }},
};

void ReadCommon(ViewBase& view, const Xml& element) {
    ReadAttributes(view, element, COMMON);
    Vec2 base = SystemManager::BaseScreenSize;
    if (view.Width() >= base.x || view.Height() >= base.y) view.m_IsOutScreenUpdate = true;
}

void ReadAbsoluteLayout(Layout& layout, AbsoluteLayout& container, const Xml& element);

// `alignH` and `alignV` "fit" stretch a sprite animation by the ratio of the view to the given or the screen's size.
void FitSwf(SwfView& view, const Xml& element) {
    auto rate = [&](const char* name, float size, float screen) {
        auto* text = element.Find(name);
        auto value = text ? ParseInt(*text) : std::nullopt;
        float given = value ? static_cast<float>(*value) : screen;
        return given != 0 ? size / given : 1;
    };
    if (view.m_AlignH == ViewBase::EAlignH::fit)
        view.SetScaleX(view.ScaleX() * rate("layout_width", view.Width(), SystemManager::ScreenSize.x));
    if (view.m_AlignV == ViewBase::EAlignV::fit)
        view.SetScaleY(view.ScaleY() * rate("layout_height", view.Height(), SystemManager::ScreenSize.y));
}

// A view knows its parent while it is read: a width that is no number stands for the parent's.
template <class V>
Ptr<V> Make(AbsoluteLayout& parent) {
    auto view = New<V>();
    view->m_Parent = &parent;
    return view;
}

template <class V, size_t N>
Ptr<ViewBase> ReadLeaf(AbsoluteLayout& parent, const Xml& element, const Attribute<V> (&table)[N], Ptr<V> view) {
    view->m_Parent = &parent;
    ReadCommon(*view, element);
    ReadAttributes(*view, element, table);
    return view;
}

template <class V>
Ptr<V> ReadText(Layout& layout, AbsoluteLayout& parent, const Xml& element) {
    auto view = New<V>();
    if (layout.fontInfo) view->InitFont(*layout.fontInfo);
    ReadLeaf<TextView>(parent, element, TEXT, view);
    return view;
}

Ptr<ViewBase> ReadView(Layout& layout, AbsoluteLayout& parent, const Xml& element) {
    auto& kind = element.name;
    if (kind == "AbsoluteLayout") {
        auto view = Make<AbsoluteLayout>(parent);
        ReadAbsoluteLayout(layout, *view, element);
        return view;
    }
    if (kind == "MaskView") {
        auto view = Make<MaskView>(parent);
        ReadAttributes(*view, element, MASK);
        ReadAbsoluteLayout(layout, *view, element);
        return view;
    }
    if (kind == "ImageView") return ReadLeaf(parent, element, IMAGE, New<ImageView>());
    if (kind == "ImageButton") return ReadLeaf<ImageView>(parent, element, IMAGE, New<ImageButton>());
    if (kind == "TextView") return ReadText<TextView>(layout, parent, element);
    if (kind == "ScrollText") {
        auto view = ReadText<ScrollText>(layout, parent, element);
        ReadAttributes(*view, element, SCROLL_TEXT);
        return view;
    }
    if (kind == "EditText") {
        auto view = ReadText<EditTextView>(layout, parent, element);
        ReadAttributes(*view, element, EDIT_TEXT);
        return view;
    }
    if (kind == "Swf") {
        auto view = New<SwfView>();
        ReadLeaf(parent, element, SWF, view);
        FitSwf(*view, element);
        return view;
    }
    if (kind == "ScrollView") return ReadLeaf(parent, element, SCROLL, New<ScrollView>());
    if (kind == "AutoScrollView") return ReadLeaf<ScrollView>(parent, element, SCROLL, New<AutoScrollView>());
    if (kind == "ModelView") {
        auto view = Make<ModelView>(parent);
        ReadCommon(*view, element);
        return view;
    }
    return nullptr;
}

void ReadAbsoluteLayout(Layout& layout, AbsoluteLayout& container, const Xml& element) {
    ReadCommon(container, element);
    ReadAttributes(container, element, CONTAINER);
    for (auto& child : element.children) {
        if (child.kind != Xml::Element)
            throw FormatError("layout, \"" + element.name + "\" " + element.Get("id") + ": a child is no element");
        if (auto view = ReadView(layout, container, child)) {
            container.AddView(view);
            container.AddXmlChildView(view);
        }
    }
}
}  // namespace

void Layout::LoadFromString(std::string_view layoutText) {
    auto document = Xml::Parse(layoutText, "layout");
    if (auto* root = document.First(AbsoluteLayoutTag)) ReadAbsoluteLayout(*this, *m_Root, *root);
    UpdateAll();
}

void Layout::LoadFromXMLElement(const Xml& root) {
    ReadAbsoluteLayout(*this, *m_Root, root);
    UpdateAll();
}

ViewBase* Layout::FindViewById(const std::string& id, const std::string& parent) {
    auto* view = m_Root->FindViewById(id, parent);
    if (!view) MissingParts::Note(m_SourcePath, "id", id, parent);
    return view;
}
ViewBase* Layout::FindViewByExId(const std::string& exid, const std::string& parent_exid) {
    auto* view = m_Root->FindViewByExId(exid, parent_exid);
    if (!view) MissingParts::Note(m_SourcePath, "exid", exid, parent_exid);
    return view;
}

void Layout::LoadFormPXLayout(const PXL::PXLayout& pxLayout) { PXLLoader::LoadLayout(pxLayout, *this); }

int32_t Layout::GetAlignH(std::string_view text) {
    int32_t index = 0;
    Choose(AlignHStrTbl, text, [&](int32_t i) { index = i; });
    return index;
}
int32_t Layout::GetAlignV(std::string_view text) {
    int32_t index = 0;
    Choose(AlignVStrTbl, text, [&](int32_t i) { index = i; });
    return index;
}

void Layout::CopyTo(Layout& layout) const {
    layout.fontInfo = fontInfo;
    layout.m_SourcePath = m_SourcePath;
    m_Root->CopyTo(*layout.m_Root);
}

Ptr<Layout> Layout::DeepClone() const {
    auto copy = New<Layout>();
    CopyTo(*copy);
    return copy;
}

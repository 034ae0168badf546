/*
 * Walks the view tree of a layout and builds a canvas object for each view that TypeName knows,
 * parents before children. Setup loads the layout or takes a given one, empties the lists, lets
 * MakeUGUI recurse, updates the views and then their infos, and last hands both lists to a runtime
 * on the root. A view and its object are tied by RTIndex, the place of the object's rect in
 * m_Rects, so that list must keep its order.
 */
#include "framework/layout/LayoutUGUIExporter.h"

#include <regex>

#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/base/Text.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasButton.h"
#include "engine/canvas/CanvasMask.h"
#include "engine/canvas/CanvasText.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/render/Material.h"
#include "framework/layout/LayoutUGUIHitOnly.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/layout/LayoutUGUIUtility.h"
#include "framework/layout/MaskView.h"
#include "framework/layout/PictureAtlas.h"
#include "framework/layout/ScrollView.h"
#include "framework/layout/UguiInfo.h"
#include "framework/sys/FontManager.h"

namespace {
// The first match wins, so a type that derives from another one here has to be tested before it.
// Null makes MakeUGUI pass over the view.
const char* TypeName(ViewBase& view) {
    if (As<ImageButton>(&view)) return "ImageButton";
    if (As<ImageView>(&view)) return "ImageView";
    if (As<EditTextView>(&view)) return "EditTextView";
    if (As<ScrollText>(&view)) return "ScrollText";
    if (As<TextView>(&view)) return "TextView";
    if (As<AutoScrollView>(&view)) return "AutoScrollView";
    if (As<ScrollView>(&view)) return "ScrollView";
    if (As<MaskView>(&view)) return "MaskView";
    return view.AsContainer() ? "AbsoluteLayout" : nullptr;  // others have no canvas object
}

// Ties the rect to the upper left corner of its parent, so an anchored position is the way from
// that corner to the pivot, with y negative further down.
void Anchor(CanvasRect& rect, Vec2 pivot, Vec2 size) {
    rect.SetAnchors({0, 1});
    rect.SetPivot(pivot);
    rect.SetSize(size);
}

// One material for all images. The pointer is never freed, so the material is still there while
// other statics are destroyed at exit.
MaterialPtr Additive() {
    static auto* material = new MaterialPtr(std::make_shared<Material>("PlainAdd"));
    return *material;
}
}  // namespace

// The id of the layout's root is known only after loading, so both objects get passing names
// first. A root id "root_c_win_s" ends as "Canvas (root_c_win_s)" above "root_c_win_s".
LayoutUGUIRuntime* LayoutUGUIExporter::Setup(const Setting& setting) {
    auto* canvas = SceneObject::CreateRect("Canvas");
    canvas->Add<Canvas>();
    auto* root = SceneObject::CreateRect("root", canvas);
    auto* runtime = Setup(setting, *root);
    root->SetName(runtime->m_layout->m_Root->m_ID);
    canvas->SetName("Canvas (" + root->Name() + ")");
    return runtime;
}

LayoutUGUIRuntime* LayoutUGUIExporter::Setup(const Setting& setting, SceneObject& root) {
    m_setting = setting;
    auto& s = m_setting;
    // A layout given in the setting is taken as it is: LayoutBytes, the UvListBytes and Font are
    // then not read.
    if (!s.Layout) {
        s.Layout = New<::Layout>();
        s.UvMan = New<TexUVListManager>();
        for (auto& texture : s.TextureList) s.UvMan->Add(texture.UvListBytes, texture.Texture);
        s.Layout->fontInfo = std::make_shared<FontInfo>(FontInfo{s.Font, 1});
        s.Layout->LoadFromString(ByteView(s.LayoutBytes).Text());
    }
    // A given layout may come without its atlases; SettingTexture takes a reference and needs an
    // object in any case.
    if (!s.UvMan) s.UvMan = New<TexUVListManager>();
    s.Layout->SettingTexture(*s.UvMan);
    if (s.IsAssetbundle) {
        s.LayoutPath = FileName(s.LayoutPath);
        s.AnimListPath = FileName(s.AnimListPath);
        for (auto& path : s.UvListPath) path = FileName(path);
    }

    // An exporter can be used again, so the lists of the previous run must go. With the null entry
    // in front, the first object made gets RTIndex 1.
    m_uguiList.clear();
    m_Rects = {nullptr};  // a view without an object has index 0
    m_SpriteCount = 0;
    root.GetOrAdd<CanvasRect>()->SetSize({1334, 750});
    MakeUGUI(*s.Layout->m_Root, root);
    s.Layout->UpdateAll();
    for (auto& info : m_uguiList) info->Update();

    return root.Add<LayoutUGUIRuntime>([&](LayoutUGUIRuntime& runtime) {
        runtime.m_layoutPath = s.LayoutPath;
        runtime.m_uvlistPathList = s.UvListPath;
        runtime.m_texturePathList = s.TexturePath;
        runtime.m_animListPath = s.AnimListPath;
        if (s.Layout->fontInfo) runtime.m_font = s.Layout->fontInfo->font;
        if (runtime.m_font) runtime.m_fontName = runtime.m_font->Name();
        runtime.m_isTextureSplit = s.IsTextureSplit();
        runtime.m_isUseImage = s.IsUseImage;
        runtime.m_BundleLoad = s.IsAssetbundle;
        runtime.m_isInputTextureSet = s.IsInputTextureSet;
        for (auto& t : s.TextureList)
            if (s.IsInputTextureSet)
                runtime.m_textureSet.push_back({t.Texture, t.AlphaTexture, t.MaterialMul, t.MaterialAdd});
        runtime.m_RectTransforms = m_Rects;
        runtime.m_layout = s.Layout;
        runtime.m_uvMan = s.UvMan;
        // The infos are moved out, while the rects above are copied.
        runtime.SetUguiInfoList(std::move(m_uguiList));
    });
}

SceneObject* LayoutUGUIExporter::MakeObject(ViewBase& view, SceneObject& parent, Vec2 size) {
    auto* object = SceneObject::CreateRect(view.m_ID + " (" + TypeName(view) + ")", &parent);
    auto* rect = object->GetRect();
    // The pivot is the view's centre as a share of its size, with y turned round because views
    // count it from the top. Size 200 x 100 with centre (50, 25) gives the pivot (0.25, 0.75).
    // Neither side may be zero.
    Anchor(*rect, {view.CenterX() / size.x, 1 - view.CenterY() / size.y}, size);
    rect->SetScale(UguiInfo::GetViewScale(view));
    rect->SetTurn(UguiInfo::GetViewRot(view));
    rect->SetAnchoredPosition(UguiInfo::GetViewPos(view));
    // Read before the push, so it is the index that this rect is about to get.
    view.RTIndex = static_cast<int32_t>(m_Rects.size());
    m_Rects.push_back(rect);
    return object;
}

// An info is appended before the recursion, so a parent stands ahead of its children in
// m_uguiList, and Setup updates them in that order.
void LayoutUGUIExporter::MakeUGUI(AbsoluteLayout& container, SceneObject& parent) {
    // Matched against the object's name with its type: "hit_check_01 (AbsoluteLayout)" fits,
    // "hit_check_1 (AbsoluteLayout)" does not, as each number needs two digits.
    static const std::regex hitCheck("^hit_check(_\\d\\d)* ");
    for (auto& child : container.m_List) {
        ViewBase& view = *child;
        if (!TypeName(view)) continue;
        // A view without a size borrows the distance of its centre: width 0 with centre -40 gives
        // 40. If that is 0 too, the side is 1, which keeps MakeObject from dividing by zero.
        auto side = [](float given, float centre) { return given > 0 ? given : centre != 0 ? std::abs(centre) : 1; };
        Vec2 size{side(view.Width(), view.CenterX()), side(view.Height(), view.CenterY())};
        auto* object = MakeObject(view, parent, size);
        auto* mask = As<MaskView>(&view);
        // Follows the order of TypeName, buttons before images. A plain container matches no
        // branch and gets just its rect.
        if (auto* button = As<ImageButton>(&view)) {
            SetupButton(*object, *button);
        } else if (auto* image = As<ImageView>(&view)) {
            SetupImage(*AddImage(*object), image->m_Tex, image->m_UVData, image->m_ImageName);
        } else if (auto* text = As<TextView>(&view)) {
            SetupText(*object, *text);
        } else if (As<ScrollView>(&view)) {
            SetupScroll(*object, parent);
        } else if (mask) {
            SetupImage(*AddImage(*object), mask->m_Tex, mask->m_UVData, mask->m_ImageName);
            // The image gives the clip its shape and is not shown itself.
            object->Add<CanvasMask>([](CanvasMask& clip) { clip.SetShowGraphic(false); });
            MakeHolder(*object);
        }
        if (mask)
            m_uguiList.push_back(New<UguiInfoMask>(&view, object->GetRect()));
        else
            m_uguiList.push_back(New<UguiInfo>(&view, object->GetRect()));
        // Views inside a scroll view get no objects here; its "Content" object starts out empty.
        if (!view.AsContainer() || As<ScrollView>(&view)) continue;
        // Children of a mask go below the holder that MakeHolder has just made, the mask's first
        // child.
        auto* holder = mask ? object->Child(0) : object;
        if (std::regex_search(holder->Name(), hitCheck) || Contains(view.m_Label, "hit")) {
            holder->Add<LayoutUGUIHitOnly>();
            holder->Add<CanvasButton>();
        }
        MakeUGUI(*view.AsContainer(), *holder);
    }
}

// The holder has the mask's size and upper left corner, so children keep the positions they would
// have directly below the mask.
SceneObject* LayoutUGUIExporter::MakeHolder(SceneObject& mask) {
    auto* holder = SceneObject::CreateRect("content", &mask);
    Anchor(*holder->GetRect(), {0, 1}, mask.GetRect()->Size());
    holder->GetRect()->SetAnchoredPosition({0, 0});
    return holder;
}

// SetupImage takes an image that is not a RawImageEx for an ImageEx, so another kind returned here
// must be one of these.
ImageBase* LayoutUGUIExporter::AddImage(SceneObject& object) {
    if (m_setting.IsUseImage) return object.Add<ImageEx>();
    return object.Add<PictureImage>();
}

// Compares the texture itself, not a name; the first entry wins. Null means that the atlas has no
// entry in the setting.
const LayoutUGUIExporter::TextureData* LayoutUGUIExporter::DataOf(const TexUVList& atlas) const {
    for (auto& data : m_setting.TextureList)
        if (data.Texture == atlas.m_Texture) return &data;
    return nullptr;
}

// The shared additive material is set first and gives way to the entry's own, if there is one.
// Without an atlas the image keeps no more than that.
void LayoutUGUIExporter::SetupImage(ImageBase& image, TexUVList* atlas, TexUVData* slice,
                                    const std::string& imageName) {
    image.m_MaterialAdd = Additive();
    if (!atlas) return;
    auto* data = DataOf(*atlas);
    if (data) {
        image.SetAlphaTexture(data->AlphaTexture);
        image.m_MaterialMul = data->MaterialMul;
        if (data->MaterialAdd) image.m_MaterialAdd = data->MaterialAdd;
    } else if (slice && !m_setting.TextureList.empty()) {
        return;
    }
    image.m_TextureName = atlas->m_name;
    // A raw image shows a part of the texture by its UV rect; the other kind needs a sprite cut to
    // the slice, and cutting needs the texture, hence the extra test.
    auto* raw = As<RawImageEx>(&image);
    if (raw) {
        raw->SetTexture(atlas->m_Texture);
        if (slice) raw->SetUvRect(LayoutUGUIUtility::MakeEngineUVRect(*slice));
    } else if (slice && atlas->m_Texture) {
        auto sprite = std::make_shared<Sprite>();
        *sprite = {imageName,
                   atlas->m_Texture,
                   LayoutUGUIUtility::MakeEngineSpriteTextureRect(*atlas->m_Texture, *slice),
                   {0, 0}};
        static_cast<ImageEx&>(image).SetSprite(sprite);
    }
}

// Without texture or slice the button is still made, over an area that draws nothing but takes
// presses. With them it uses ImageEx whatever IsUseImage says, as its states are sprites.
void LayoutUGUIExporter::SetupButton(SceneObject& object, ImageButton& view) {
    bool shown = view.m_Tex && view.m_Tex->m_Texture && view.m_UVData;
    auto* image = shown ? object.Add<ImageEx>() : nullptr;
    if (!shown) object.Add<LayoutUGUIHitOnly>();
    auto* button = object.Add<CanvasButton>();
    if (!shown) return;
    auto sprite = [&](TexUVData& slice, const std::string& name) {
        auto& texture = view.m_Tex->m_Texture;
        auto made = std::make_shared<Sprite>();
        *made = {name, texture, LayoutUGUIUtility::MakeEngineSpriteTextureRect(*texture, slice), {0, 0}};
        return made;
    };
    // The count steps on after the normal sprite: the first button has number 0 here and number 1
    // in its "-Push" name.
    SpritePtr normal = sprite(*view.m_UVData, "LocalSprite-" + ToTextPadded(m_SpriteCount++, 4));
    image->SetSprite(normal);
    image->m_MaterialAdd = Additive();
    // Pressed is set only if the view has a push slice.
    button->m_Highlighted = button->m_Disabled = normal;
    if (view.m_PushUVData)
        button->m_Pressed = sprite(*view.m_PushUVData, "LocalSprite-" + ToTextPadded(m_SpriteCount, 4) + "-Push");
}

void LayoutUGUIExporter::SetupText(SceneObject& object, TextView& view) {
    auto* text = object.Add<CanvasText>();
    text->SetFontSize(view.m_TextSize > 0 ? view.m_TextSize : 24);
    // A reference to a message bank is filled in by the screen.
    if (!Contains(view.m_TextId, ":")) text->SetText(view.m_TextId);
    text->SetColor(view.Col());
    // The masks keep both indexes within 0 to 3; an alignment of 5 reads as 1.
    text->SetAnchor(TextView::AnchorTbl[view.m_TextAlignV & 3][view.m_TextAlignH & 3]);
    text->SetFont(view.m_Style.m_Font);
    text->SetLineSpacing(view.m_LineSpace);
    // Lets a press go through to what lies under the text, such as a button.
    text->SetRaycastTarget(false);
}

// The object itself only clips. "drag" fills it, so gaps between items can be dragged too, and
// "Content" starts at the upper left corner with the size of the view.
void LayoutUGUIExporter::SetupScroll(SceneObject& object, SceneObject& parent) {
    auto fill = [](SceneObject* below) {
        below->GetRect()->Fill();
        return below;
    };
    object.Add<PictureImage>([](PictureImage& shape) { shape.SetRaycastTarget(false); });
    object.Add<CanvasMask>([](CanvasMask& clip) { clip.SetShowGraphic(false); });
    fill(SceneObject::CreateRect("drag", &object))->Add<HitArea>();
    auto* content = SceneObject::CreateRect("Content", &object);
    Anchor(*content->GetRect(), {0, 1}, object.GetRect()->Size());
    content->GetRect()->SetAnchoredPosition({0, 0});
    content->Add<ContentSize>();
    // The bars hang below the parent, outside the clipped object, and must exist before ScrollArea
    // is added, which takes their AreaBar.
    auto* barV = SetupScrollBar(parent, object, true);
    auto* barH = SetupScrollBar(parent, object, false);
    object.Add<ScrollArea>([&](ScrollArea& area) {
        area.m_Content = content->GetRect();
        area.m_VerticalBar = barV->Get<AreaBar>();
        area.m_HorizontalBar = barH->Get<AreaBar>();
    });
    object.Add<LayoutUGUIScrollSupport>([&](LayoutUGUIScrollSupport& support) {
        support.m_scrollRange = content->GetRect();
        support.m_range = object.GetRect()->Size();
    });
}

// Beside the scroll area, along its right or lower edge; hidden until the content needs it.
SceneObject* LayoutUGUIExporter::SetupScrollBar(SceneObject& parent, SceneObject& area, bool vertical) {
    constexpr float THICK = 14;
    auto id = LayoutUGUIUtility::GetViewIDFromUGUIName(area.Name());
    auto* bar = SceneObject::CreateRect(id + (vertical ? " (ScrollbarV)" : " (ScrollbarH)"), &parent);
    auto* rect = bar->GetRect();
    Vec2 size = area.GetRect()->Size(), pivot = area.GetRect()->Pivot();
    // Position (100, -50), pivot (0.5, 0.5) and size 200 x 100 give the corner (0, 0). The upright
    // bar then covers x from 186 to 200, inside the right edge.
    Vec2 corner = area.GetRect()->AnchoredPosition() + Vec2{-pivot.x * size.x, (1 - pivot.y) * size.y};  // upper left
    Anchor(*rect, vertical ? Vec2{1, 1} : Vec2{0, 0}, vertical ? Vec2{THICK, size.y} : Vec2{size.x, THICK});
    rect->SetAnchoredPosition(vertical ? corner + Vec2{size.x, 0} : corner - Vec2{0, size.y});
    auto picture = [this](SceneObject* object, const char* name) {
        auto* atlas = PictureAtlas::Get();
        auto* slice = atlas->GetUVData(name);
        // An unknown name gives no slice and so no atlas, and SetupImage leaves the picture
        // without a texture.
        SetupImage(*object->Add<PictureImage>(), slice ? atlas->PageOf(*slice) : nullptr, slice, name);
    };
    picture(bar, "bar_track");
    auto* handle = SceneObject::CreateRect("Handle", bar);
    handle->GetRect()->Fill();
    picture(handle, "bar_thumb");
    bar->Add<AreaBar>([&](AreaBar& made) {
        made.m_Handle = handle->GetRect();
        made.m_IsVertical = vertical;
    });
    bar->SetActive(false);
    return bar;
}

// Does nothing if the bar has no handle or the atlas no such slice. A second call reuses the
// handle's first child, so the picture is replaced, not stacked.
void LayoutUGUIExporter::SetupScrollBarAccessory(SceneObject& bar, TexUVList& atlas, const std::string& name) {
    auto* area = bar.Get<AreaBar>();
    auto* slice = atlas.GetUVData(name);
    if (!area || !area->m_Handle || !slice) return;
    auto* handle = area->m_Handle->Owner();
    auto* object = handle->ChildCount() ? handle->Child(0) : SceneObject::CreateRect(name, handle);
    object->SetActive(true);
    auto* image = object->GetOrAdd<RawImageEx>();
    image->SetTexture(atlas.m_Texture);
    image->SetUvRect(LayoutUGUIUtility::MakeEngineUVRect(*slice));
    // The slice's size is a share of the atlas: width 0.25 of 256 gives 64.
    object->GetRect()->SetSize({slice->width * float(atlas.m_width), slice->height * float(atlas.m_height)});
}

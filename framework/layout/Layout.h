/*
 * Holds a loaded layout as a tree under m_Root and passes much of the work on to that root. The
 * loaders fill the tree from XML, from a PXLayout or from another Layout, and the static readers
 * are the steps of the XML way. A caller sets fontInfo, loads, and then drives the views through
 * the passed-on calls, with m_baseMat going in at UpdateAll. CopyTo and DeepClone make further
 * layouts from a loaded one without parsing again.
 */
#pragma once
#include "framework/layout/AbsoluteLayout.h"
#include "framework/layout/Matrix23.h"

// Names are enough here, since the class uses these types through references and a shared_ptr;
// Layout.cpp includes the view headers.
class EditTextView;
class FontInfo;
class ImageButton;
class ImageView;
class MaskView;
class ModelView;
class ScrollText;
class ScrollView;
class SwfView;
class TextView;
namespace PXL {
struct PXLayout;
}
struct Xml;

// Passes a call to the root container.
#define TO_ROOT(Name)              \
    template <class... A>          \
    auto Name(const A&... a) {     \
        return m_Root->Name(a...); \
    }

// One loaded 2D layout: a tree of views under one root.
class Layout : public Object {
public:
    static const std::array<std::string_view, 4> AlignHStrTbl, AlignVStrTbl;
    static const std::array<std::string_view, 3> gravityVStrTbl;
    // The text of lineSpacingExtra is in hundredths: "150" is stored as 1.5 and "100" as 1.
    static constexpr int32_t lineSpaceBase = 100;
    // The elements and attributes of an XML layout.
    static constexpr const char *AbsoluteLayoutTag = "AbsoluteLayout", *ImageViewTag = "ImageView",
                                *ImageButtonTag = "ImageButton", *TextViewTag = "TextView",
                                *ScrollTextTag = "ScrollText", *EditTextTag = "EditText", *SwfTag = "Swf",
                                *ScrollViewTag = "ScrollView", *ModelViewTag = "ModelView",
                                *AutoScrollViewTag = "AutoScrollView", *MaskViewTag = "MaskView";
    static constexpr const char *idAtt = "id", *exidAtt = "exid", *animIdAtt = "anim_id", *widthAtt = "layout_width",
                                *heightAtt = "layout_height", *xAtt = "layout_x", *yAtt = "layout_y",
                                *centerXAtt = "center_x", *centerYAtt = "center_y", *alignHAtt = "alignH",
                                *alignVAtt = "alignV", *colorAtt = "color", *barBaseScrAtt = "barBaseScr",
                                *barScrAtt = "barScr", *textLength = "maxLength", *lineNum = "maxLines",
                                *scaleXAtt = "scaleX", *scaleYAtt = "scaleY", *rotAtt = "rot",
                                *blendTypeAtt = "blendType", *scrollDirAtt = "scrollDir", *FlipXAtt = "flipX",
                                *FlipYAtt = "flipY", *LabelAtt = "label", *baseXAtt = "baseX", *baseYAtt = "baseY",
                                *srcAtt = "src", *textColorAtt = "textColor", *textSizeAtt = "textSize",
                                *gravityAtt = "gravity", *lineSpacingAtt = "lineSpacingExtra", *textAtt = "text";
    // The one value of scrollDir that has an effect; the reader ignores others.
    static constexpr std::string_view TateScrollStr = "tate";

    // Text views get it at the moment they are made, so setting it after a load does not reach
    // them. Null is allowed and skips InitFont.
    std::shared_ptr<FontInfo> fontInfo;  // set before reading
    bool isLoaded = false, isSubLayout = false;
    // UpdateAll hands this to the root as the outermost matrix, so it has to run again after a
    // change.
    Matrix23 m_baseMat{0};
    // Made by the constructor and used without a test for null, so it must stay set.
    Ptr<AbsoluteLayout> m_Root;
    std::string m_SourcePath;  // of a template's layout: what it lacks is noted

    explicit Layout(bool subLayout = false);
    // An int argument picks this overload: Layout(1) is no sub layout, whereas Layout(true) is
    // one.
    explicit Layout(int32_t /*type*/) : Layout() {}
    AbsoluteLayout* Root() const { return m_Root; }

    // Each fills the present root. A FormatError leaves the views that were read before it.
    void LoadFromBytes(std::string_view bytes) { LoadFromString(bytes); }
    void LoadFromString(std::string_view layoutText);
    void LoadFromXMLElement(const Xml& root);
    void LoadFormPXLayout(const PXL::PXLayout& pxLayout);
    // Copies the tree alone. The font and the source path stay this layout's own, unlike with
    // CopyTo, and UpdateAll is left to the caller.
    void LoadFromLayout(const Layout& layout) { layout.m_Root->CopyTo(*m_Root); }

    // Each fills one view from its element, and a container also with its children.
    static void ReadCommon(Layout& layout, ViewBase& view, const Xml& element);
    static void ReadAbsoluteLayout(Layout& layout, AbsoluteLayout& container, const Xml& element);
    static void ReadImageView(Layout& layout, ImageView& view, const Xml& element);
    static void ReadImageButton(Layout& layout, ImageButton& view, const Xml& element);
    static void ReadTextView(Layout& layout, TextView& view, const Xml& element);
    static void ReadScrollTextView(Layout& layout, ScrollText& view, const Xml& element);
    static void ReadEditTextView(Layout& layout, EditTextView& view, const Xml& element);
    static void ReadSwfView(Layout& layout, SwfView& view, const Xml& element);
    // Serves AutoScrollView too, which has no attributes of its own.
    static void ReadScrollView(Layout& layout, ScrollView& view, const Xml& element);
    static void ReadModelView(Layout& layout, ModelView& view, const Xml& element);
    // Ends in ReadAbsoluteLayout, so a mask takes children as a container does.
    static void ReadMaskView(Layout& layout, MaskView& view, const Xml& element);

    static int32_t GetAlignH(std::string_view text);
    static int32_t GetAlignV(std::string_view text);

    ViewBase* FindViewById(const std::string& id, const std::string& parent = {});
    ViewBase* FindViewByExId(const std::string& exid, const std::string& parent_exid = {});
    void SettingTexture(TexUVListManager& texManager) { m_Root->SettingTexture(texManager); }
    void SettingSwf(SwfManager& swfMan) { m_Root->SettingSwf(swfMan); }
    void SettingAnimation(const LayoutAnimation& anim) { m_Root->SettingAnimation(anim); }
    void SetDrawLayer(int32_t layer) { m_Root->SetDrawLayer(layer); }
    // The default colour is opaque white; the XML loaders finish with that default.
    void UpdateAll(const Color& color = {1, 1, 1, 1}) { m_Root->UpdateAll(m_baseMat, color); }
    void UpdateAllAnimation(float dt) { m_Root->UpdateAllAnimation(dt); }
    void SetAllAnimationFromLayout(Layout& layout) { m_Root->SetAllAnimationFromLayout(layout); }
    // The calls made with TO_ROOT take their arguments as const references and return the result
    // by value. Only the arguments given are passed on, so the defaults of the root's method still
    // hold. A braced list has no type to deduce, so callers must name the type, as in Color{1, 1,
    // 1, 1}.
    TO_ROOT(Clear)
    TO_ROOT(IsPlayingAll)
    bool CheckAnimation() { return IsPlayingAll(); }
    TO_ROOT(InitAllAnimation)
    TO_ROOT(StartAllAnimation)
    TO_ROOT(SetAllInterpolationType)
    TO_ROOT(StartAllAnim)
    TO_ROOT(StartAllAnimGoStop)
    TO_ROOT(StartAllAnimLoop)
    TO_ROOT(StartAllAnimDefault)
    TO_ROOT(StartAllAnimDecoLoop)
    TO_ROOT(StartAllAnimDecoOnce)
    TO_ROOT(StartAllAnimIn)
    TO_ROOT(StartAllAnimOut)
    TO_ROOT(TextFadeIn)
    TO_ROOT(TextFadeOut)
    TO_ROOT(StartGameObject)
    TO_ROOT(RemoveGameObject)

    void CopyTo(Layout& layout) const;
    // Goes through CopyTo, so what that leaves out, such as m_baseMat, has its default in the
    // clone.
    Ptr<Layout> DeepClone() const;
};
#undef TO_ROOT

// Differs from Layout in the flag alone. CopyTo into a SubLayout keeps the flag, as it does not
// write it.
class SubLayout : public Layout {
public:
    SubLayout() : Layout(true) {}
};

class LayoutAnimManager {};

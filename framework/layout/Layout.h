#pragma once
#include "framework/layout/AbsoluteLayout.h"
#include "framework/layout/Matrix23.h"

class FontInfo;
namespace PXL {
struct PXLayout;
}
struct Xml;

// Passes a call to the root container.
#define TO_ROOT(Name)                        \
    template <class... A>                    \
    auto Name(const A&... a) {               \
        return m_Root->Name(a...);           \
    }

// One loaded 2D layout: a tree of views under one root.
class Layout : public Object {
public:
    static const std::array<std::string_view, 4> AlignHStrTbl, AlignVStrTbl;
    static const std::array<std::string_view, 3> gravityVStrTbl;
    static constexpr const char* AbsoluteLayoutTag = "AbsoluteLayout";
    static constexpr int32_t lineSpaceBase = 100;

    std::shared_ptr<FontInfo> fontInfo;  // set before reading
    bool isLoaded = false, isSubLayout = false;
    Matrix23 m_baseMat{0};
    Ptr<AbsoluteLayout> m_Root;
    std::string m_SourcePath;  // of a template's layout: what it lacks is noted

    explicit Layout(bool subLayout = false);
    AbsoluteLayout* Root() const { return m_Root; }

    // Each fills the present root. A FormatError leaves the views that were read before it.
    void LoadFromBytes(std::string_view bytes) { LoadFromString(bytes); }
    void LoadFromString(std::string_view layoutText);
    void LoadFromXMLElement(const Xml& root);
    void LoadFormPXLayout(const PXL::PXLayout& pxLayout);
    void LoadFromLayout(const Layout& layout) { layout.m_Root->CopyTo(*m_Root); }

    static int32_t GetAlignH(std::string_view text);
    static int32_t GetAlignV(std::string_view text);

    ViewBase* FindViewById(const std::string& id, const std::string& parent = {});
    ViewBase* FindViewByExId(const std::string& exid, const std::string& parent_exid = {});
    void SettingTexture(TexUVListManager& texManager) { m_Root->SettingTexture(texManager); }
    void SettingSwf(SwfManager& swfMan) { m_Root->SettingSwf(swfMan); }
    void SettingAnimation(const LayoutAnimation& anim) { m_Root->SettingAnimation(anim); }
    void SetDrawLayer(int32_t layer) { m_Root->SetDrawLayer(layer); }
    void UpdateAll(const Color& color = {1, 1, 1, 1}) { m_Root->UpdateAll(m_baseMat, color); }
    void UpdateAllAnimation(float dt) { m_Root->UpdateAllAnimation(dt); }
    void SetAllAnimationFromLayout(Layout& layout) { m_Root->SetAllAnimationFromLayout(layout); }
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
    Ptr<Layout> DeepClone() const;
};
#undef TO_ROOT

class SubLayout : public Layout {
public:
    SubLayout() : Layout(true) {}
};

class LayoutAnimManager {};

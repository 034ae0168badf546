/*
 * Declares the component that runs a layout, and the settings its template hands over. The
 * settings form a base class of their own, so copying a runtime copies them as one part while the
 * working state starts anew. Other code drives it through LoadLayout, the time scales and the
 * lookups between views and rects; the private methods form the state machine that Update steps
 * each frame. IsReady turns true once the views are bound and the pasted scripts are done.
 */
#pragma once
#include "engine/canvas/CanvasRect.h"
#include "engine/render/FontFace.h"
#include "framework/layout/Layout.h"
#include "framework/layout/TexUVList.h"

class ImageBase;
class LayoutLoader;
class Material;
class UguiInfo;
class UguiInfoScrollbar;
using MaterialPtr = std::shared_ptr<Material>;

struct TextureSet {
    TexturePtr Texture, AlphaTexture;
    MaterialPtr MaterialMul, MaterialAdd;
    // The alpha texture is required only when textures are split; the other three parts are needed
    // in both cases.
    bool IsValid(bool isSplitTexture) const {
        return Texture && MaterialMul && MaterialAdd && (AlphaTexture || !isSplitTexture);
    }
};

// What a layout's template says to the runtime on its root.
struct LayoutUGUISettings {
    // m_layoutPath is given without an extension; LoadLayout appends .pxl to it in place.
    std::string m_layoutPath, m_uvlistPath, m_texturePath;
    std::vector<std::string> m_uvlistPathList, m_texturePathList;
    std::vector<TextureSet> m_textureSet;
    std::string m_animListPath;
    FontFacePtr m_font;
    std::string m_fontName;
    bool m_isTextureSplit = false, m_isUseImage = false, m_isInputTextureSet = false;
    // Without m_isAutoStart the runtime ends in Idle once it is ready, and Update does not animate
    // it.
    bool m_isLayoutAutoLoad = true, m_isAutoStart = true, m_isPrefabTextureDelete = false;
    float m_timeScale = 1;
    // True loads from a bundle named after the owner object instead of through the shared
    // resources manager.
    bool m_BundleLoad = false;
    std::string m_pasteSettingPath;
    Color m_testColor;
    std::vector<Ref<Component>> m_PastedComponents;  // gathered at the start when empty
    std::vector<Ref<CanvasRect>> m_RectTransforms;   // by the views' RTIndex; without them, views bind by object names
};

// On the root of every layout's objects: loads the layout, binds its views to the objects, lets the pasted scripts
// initialise themselves, and then shows each frame what the view tree says.
class LayoutUGUIRuntime : public Component, public LayoutUGUISettings {
public:
    static constexpr int FRAME_ORDER = eFrameOrder::LAYOUT;
    static inline float s_BaseFrameRate = 30, s_CommonTimeScale = 1;

    Ptr<LayoutLoader> m_layoutLoader;
    Ptr<::Layout> m_layout;
    Ptr<TexUVListManager> m_uvMan;
    // Index of the next pasted script to ask; those before it are done, gone or have raised an
    // error.
    size_t m_initFromLayoutCount = 0;
    std::vector<Ptr<UguiInfo>> m_uguiList;

    LayoutUGUIRuntime();
    LayoutUGUIRuntime(const LayoutUGUIRuntime& other);
    ~LayoutUGUIRuntime() override;

    // Has to be called by hand when m_isLayoutAutoLoad is off. With a layout already present it
    // binds and starts without loading.
    void LoadLayout();
    PROPERTY(bool, IsReady, m_IsReady)
    bool IsUpdate() const { return m_updater == eUpdater::Update; }
    PROPERTY(float, TimeScale, m_timeScale)
    static float CommonTimeScale() { return s_CommonTimeScale; }
    // Shared by all runtimes; it multiplies with each one's own scale.
    static void SetCommonTimeScale(float scale) { s_CommonTimeScale = scale; }
    static void SetBaseFrameRate(float rate) { s_BaseFrameRate = rate; }
    PROPERTY(::Layout*, Layout, m_layout)
    PROPERTY(TexUVListManager*, UvMan, m_uvMan)
    void SetUguiInfoList(std::vector<Ptr<UguiInfo>> list) { m_uguiList = std::move(list), m_IsConnected = true; }
    PROPERTY(const std::string&, LayoutPath, m_layoutPath)
    PROPERTY(const std::string&, UvListPath, m_uvlistPath)
    PROPERTY(const std::string&, TexturePath, m_texturePath)
    PROPERTY(const std::string&, AnimListPath, m_animListPath)
    PROPERTY(const std::vector<std::string>&, UvListPathList, m_uvlistPathList)
    PROPERTY(const std::vector<std::string>&, TexturePathList, m_texturePathList)
    PROPERTY(const std::vector<TextureSet>&, TextureSetList, m_textureSet)
    PROPERTY(const FontFacePtr&, Font, m_font)
    PROPERTY(const std::string&, FontName, m_fontName)
    PROPERTY(bool, IsTextureSplit, m_isTextureSplit)
    PROPERTY(bool, IsUseImage, m_isUseImage)
    PROPERTY(bool, IsPrefabTextureDelete, m_isPrefabTextureDelete)
    PROPERTY(const std::string&, PasteSettingPath, m_pasteSettingPath)
    PROPERTY(bool, IsLayoutAutoLoad, m_isLayoutAutoLoad)
    bool IsInputTextureSet() const { return m_isInputTextureSet; }
    bool IsNeedLayoutAnimLoad() const { return !m_animListPath.empty(); }

    CanvasRect* FindRectTransform(const ViewBase* view) const;  // none when the view is not bound
    ViewBase* FindViewBase(const CanvasRect* rect) const;
    // Needed after the objects or the list of rects have changed, since binding is otherwise done
    // once.
    void ResetUguiInfo();
    void SetActiveChildren(bool active);
    void GatherPasted();  // a template's, once for all its copies
    void PasteTexture(const std::vector<TextureSet>& sets);
    void DeleteTexture();

    void Start() override;
    void Update() override;
    void OnDestroy() override;

private:
    // A start from files goes Load, PreStart, Update; a layout that is already present skips Load.
    ENUM(eUpdater, Idle, Load, PreStart, Update);
    void Run(eUpdater updater);
    void Step();
    void CreateLayout();
    void ConnectUguiInfo();
    void BindByIndex(AbsoluteLayout& container);
    void BindByName(SceneObject& parent, AbsoluteLayout& container);
    void BindScrollbar(ViewBase& view, CanvasRect& rect);
    void PreStart();
    Color OuterColor();
    static void Paste(ImageBase& image, const TextureSet& set);

    std::vector<Ref<UguiInfoScrollbar>> m_Scrollbars;
    Ref<SceneObject> m_Holder;  // what its objects hang in
    // Null also when the parent lies in no layout, which leaves the colour unscaled.
    Ref<ViewBase> m_HolderView;
    eUpdater m_updater = eUpdater::Idle;
    bool m_IsReady = false, m_IsConnected = false, m_Started = false;
};

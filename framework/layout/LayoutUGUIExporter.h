#pragma once
#include "framework/layout/LayoutUGUIRuntime.h"

class UguiInfo;

// Turns a layout into the canvas objects that show it, with a LayoutUGUIRuntime on their root.
class LayoutUGUIExporter {
public:
    struct TextureData {
        TexturePtr Texture, AlphaTexture;
        MaterialPtr MaterialMul, MaterialAdd;
        Bytes UvListBytes;
    };
    struct Setting {
        std::string LayoutPath, AnimListPath;
        std::vector<std::string> UvListPath, TexturePath;
        Bytes LayoutBytes;  // XML
        std::vector<TextureData> TextureList;
        FontFacePtr Font;
        bool IsUseImage = false, IsInputTextureSet = false, IsAssetbundle = false;
        Ptr<::Layout> Layout;  // in place of the bytes
        Ptr<TexUVListManager> UvMan;
        bool IsTextureSplit() const { return !TextureList.empty() && TextureList[0].AlphaTexture; }
    };

    // Below a canvas of its own; raises FormatError for damaged data.
    LayoutUGUIRuntime* Setup(const Setting& setting);
    // On a given root object.
    LayoutUGUIRuntime* Setup(const Setting& setting, SceneObject& root);
    // A decoration on the handle of a scroll bar, in its slice's own size.
    static void SetupScrollBarAccessory(SceneObject& bar, TexUVList& atlas, const std::string& name);

private:
    void MakeUGUI(AbsoluteLayout& container, SceneObject& parent);
    SceneObject* MakeObject(ViewBase& view, SceneObject& parent, Vec2 size);
    SceneObject* MakeHolder(SceneObject& mask);
    void SetupImage(ImageBase& image, TexUVList* atlas, TexUVData* slice, const std::string& imageName);
    void SetupButton(SceneObject& object, class ImageButton& view);
    void SetupText(SceneObject& object, class TextView& view);
    void SetupScroll(SceneObject& object, SceneObject& parent);
    SceneObject* SetupScrollBar(SceneObject& parent, SceneObject& area, bool vertical);
    ImageBase* AddImage(SceneObject& object);
    const TextureData* DataOf(const TexUVList& atlas) const;

    Setting m_setting;
    std::vector<Ptr<UguiInfo>> m_uguiList;
    std::vector<Ref<CanvasRect>> m_Rects;
    int32_t m_SpriteCount = 0;
};

#pragma once
#include "engine/scene/Asset.h"
#include "framework/layout/TexUVList.h"

class Material;
class RawImageEx;
using MaterialPtr = std::shared_ptr<Material>;

// A texture pack that ships with the game and fills images with its slices.
class UiTexture : public Object {
public:
    // "<path>_base", "_mask", "_mul", "_add" and, unless another path is given, "_uvlist", whose slices are added to
    // `uv_list`.
    void LoadResource(const std::string& path, TexUVListManager* uv_list = nullptr, const std::string& uvlistPath = {});
    // A slice that is not there leaves the image as it is.
    void GetTextureData(RawImageEx* image, const std::string& slice_name) const;
    void SetRelease();
    RawImageEx* Image() const;

private:
    Ref<RawImageEx> m_Image;
    std::shared_ptr<Bytes> m_UvList;
    Ref<TexUVListManager> m_UvListManager;
    TexturePtr m_TexBase, m_TexMask;
    MaterialPtr m_MatMul, m_MatAdd;
};

// A texture as an asset bundle delivers it for the images of layouts.
class UiTextureSet : public Component {
public:
    TexturePtr m_Texture, m_AlphaTexture;
    MaterialPtr m_MaterialMul, m_MaterialAdd;
    std::shared_ptr<Bytes> m_UVList;

    const TexturePtr& Texture() const { return m_Texture; }
    const TexturePtr& AlphaTexture() const { return m_AlphaTexture; }
    const MaterialPtr& MaterialMul() const { return m_MaterialMul; }
    const MaterialPtr& MaterialAdd() const { return m_MaterialAdd; }
    const std::shared_ptr<Bytes>& UVList() const { return m_UVList; }
    bool IsSplitTexture() const { return m_AlphaTexture != nullptr; }  // colour and alpha are two textures
    bool HasUVList() const { return m_UVList != nullptr; }

    // What a bundle's entry "<texture>_set.set" becomes: its bytes are a PNG picture, or a bundle of "base.png" and,
    // where there are any, "alpha.png" and "slices.csv".
    static Asset Make(const std::string& name, ByteView bytes);
};

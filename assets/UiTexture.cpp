/*
 * Provides pictures from two sources. UiTexture loads a texture and its companions from the
 * resource store by path and shows slices of them through a manager that the caller supplies.
 * UiTextureSet::Make turns the bytes of an asset into a template carrying a UiTextureSet, the
 * component that UiDLTexture::Loaded looks for.
 */
#include "assets/UiTexture.h"

#include "engine/base/Error.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/scene/AssetBundle.h"
#include "engine/scene/ResourceStore.h"
#include "engine/scene/TemplateStore.h"
#include "framework/layout/LayoutUGUIUtility.h"
#include "framework/layout/MissingParts.h"

RawImageEx* UiTexture::Image() const { return m_Image; }

void UiTexture::LoadResource(const std::string& path, TexUVListManager* uv_list, const std::string& uvlistPath) {
    // The parts are told apart by suffix: the path "menu" gives "menu_base", "menu_mask" and so
    // on. Only the slice list can come from elsewhere, through uvlistPath.
    m_TexBase = ResourceStore::Load(path + "_base").As<Texture>();
    m_TexMask = ResourceStore::Load(path + "_mask").As<Texture>();
    m_MatMul = ResourceStore::Load(path + "_mul").As<Material>();
    m_MatAdd = ResourceStore::Load(path + "_add").As<Material>();
    m_UvList = ResourceStore::Load(uvlistPath.empty() ? path + "_uvlist" : uvlistPath).As<Bytes>();
    // Without a manager the slice list is loaded but not read, and a manager given earlier stays
    // in place.
    if (!uv_list) return;
    m_UvListManager = uv_list;
    if (!m_UvList) return;
    try {
        uv_list->Add(*m_UvList, m_TexBase);
    } catch (const FormatError& error) {
        LogError(error.what());
    }
}

void UiTexture::GetTextureData(RawImageEx* image, const std::string& slice_name) const {
    Ptr<TexUVList> atlas;
    auto* slice = m_UvListManager ? m_UvListManager->GetTextureData(slice_name, atlas) : nullptr;
    if (!image) MissingParts::Lost();
    // An unknown slice leaves the image wholly unchanged, whereas UiDLTexture would still replace
    // its texture.
    if (!image || !slice) return;
    // The manager may hold several atlases, so the texture of the one that has the slice comes
    // first and m_TexBase only stands in.
    image->SetTexture(atlas->m_Texture ? atlas->m_Texture : m_TexBase);
    image->SetAlphaTexture(m_TexMask);
    image->m_MaterialMul = m_MatMul;
    image->m_MaterialAdd = m_MatAdd;
    image->SetUvRect(LayoutUGUIUtility::MakeEngineUVRect(*slice));
}

// The slice list and the manager stay; only the textures and materials are let go.
void UiTexture::SetRelease() {
    m_TexBase = m_TexMask = nullptr;
    m_MatMul = m_MatAdd = nullptr;
}

Asset UiTextureSet::Make(const std::string& name, ByteView bytes) {
    // Cuts the four characters of "_set": "res_stamp_pack_set" gives "res_stamp_pack". The
    // template below still gets the full name.
    auto stem = name.ends_with("_set") ? name.substr(0, name.size() - 4) : name;
    TexturePtr texture, alpha;
    std::shared_ptr<Bytes> slices;
    // Bytes that begin with "BNDL" are opened as a bundle of parts; others are read as a single
    // picture, without alpha or slices.
    if (auto parts = bytes.Text().starts_with("BNDL") ? AssetBundle::Over(bytes, name) : nullptr) {
        texture = parts->Load("base").As<::Texture>();
        alpha = parts->Load("alpha").As<::Texture>();
        slices = parts->Load("slices").As<Bytes>();
        if (texture) texture->m_Name = stem;
    } else {
        texture = ::Texture::FromBytes(bytes, stem);
    }
    // Only the base texture is required; alpha and slices may be null.
    if (!texture) return nullptr;
    return TemplateStore::Make(name, [&](SceneObject& root) {
        root.Add<UiTextureSet>([&](UiTextureSet& set) {
            set.m_Texture = texture;
            set.m_AlphaTexture = alpha;
            set.m_UVList = slices;
            set.m_MaterialAdd = std::make_shared<Material>("PlainAdd");
        });
    });
}

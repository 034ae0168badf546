/*
 * Loads texture sets out of asset bundles and puts them into images, whole or by slice.
 * UiDLTexture starts an asynchronous load; Loaded takes the set from the asset and, where it has a
 * slice list, builds the manager that the slice look-ups read. UiDLTextureCache keeps one such
 * object for each bundle name and passes look-ups on to it. In the light mode the bundle name, and
 * with it the cache key, gets a suffix, so loading and look-up have to use matching forms.
 */
#include "assets/UiDLTexture.h"

#include "assets/ComAssetBundle.h"
#include "assets/UiTexture.h"
#include "data/player/GameOption.h"
#include "engine/base/Error.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/render/Texture.h"
#include "framework/layout/LayoutUGUIUtility.h"
#include "framework/layout/MissingParts.h"
#include "framework/layout/TexUVList.h"

UiDLTexture::~UiDLTexture() { Release(); }

std::string UiDLTexture::LightName(const std::string& bundleName) {
    // In the light mode "res_ha_pack_set" becomes "res_ha_pack_set_l". The option is read at each
    // call, not remembered from the load.
    return GameOption::LowModeFlg() ? bundleName + "_l" : bundleName;
}

void UiDLTexture::LoadAsync(const std::string& assetBundleName, OnLoaded onLoaded) {
    LoadAsyncIcon(assetBundleName, assetBundleName, std::move(onLoaded));
}
void UiDLTexture::LoadAsyncBG(const std::string& assetBundleName, OnLoaded onLoaded) {
    // Only the bundle name changes; the asset inside is asked for by its full name in both modes.
    LoadAsyncIcon(LightName(assetBundleName), assetBundleName, std::move(onLoaded));
}
void UiDLTexture::LoadAsyncIcon(const std::string& assetBundleName, const std::string& assetName, OnLoaded onLoaded) {
    // Has to run before the callback is made, since it raises m_LoadCount and the callback
    // captures the new value. The first load captures 1; a second one raises the count to 2, so a
    // late answer to the first is dropped.
    Release();
    auto done = [self = Ref<UiDLTexture>(this), count = m_LoadCount, assetName, onLoaded](const Asset& asset) {
        if (!self || self->m_LoadCount != count) return;  // let go, or asked for another one
        self->Loaded(assetName, asset);
        if (onLoaded) onLoaded(self);
    };
    m_Handle = ComAssetBundle::Load(assetBundleName, assetName, done);
}

void UiDLTexture::Loaded(const std::string& name, const Asset& asset) {
    // Set before the checks, so a missing set still counts as done and does not keep the cache's
    // IsLoaded false.
    m_Loaded = true;
    m_TexSet = asset.Template() ? asset.Template()->Get<UiTextureSet>() : nullptr;
    if (!m_TexSet) {
        static std::set<std::string> said;  // a fight asks for the same one for each wave
        if (said.insert(name).second) LogWarning("there is no texture set \"" + name + "\"");
        return;
    }
    if (!m_TexSet->HasUVList()) return;
    m_UvMan = New<TexUVListManager>();
    // A slice list that cannot be read is only logged; the texture itself stays in use.
    try {
        m_UvMan->Add(*m_TexSet->UVList(), m_TexSet->Texture());
    } catch (const FormatError& error) {
        LogError(error.what());
    }
}

void UiDLTexture::GetTextureData(RawImageEx* image) const {
    if (!image) MissingParts::Lost();
    // Before the set has arrived, or when there is none, the image keeps what it shows.
    if (!image || !m_TexSet) return;
    image->SetTexture(m_TexSet->Texture());
    image->SetAlphaTexture(m_TexSet->AlphaTexture());
    image->m_MaterialMul = m_TexSet->MaterialMul();
    image->m_MaterialAdd = m_TexSet->MaterialAdd();
    if (!m_TexSet->HasUVList()) image->SetUvRect(UV_RECT_DEFAULT);  // what stood there was part of an atlas
}

void UiDLTexture::GetTextureData(RawImageEx* image, const std::string& slice_name) const {
    GetTextureData(image);
    if (!image || !m_TexSet) return;
    // An empty name asks for the whole texture, and a set without a manager has no slices to
    // choose from.
    if (slice_name.empty() || !m_UvMan) return image->SetUvRect(UV_RECT_DEFAULT);
    // For an unknown slice the texture has already been replaced by the call above; only the
    // rectangle stays as it was.
    if (auto* slice = m_UvMan->GetUVData(slice_name)) image->SetUvRect(LayoutUGUIUtility::MakeEngineUVRect(*slice));
}

int32_t UiDLTexture::GetSliceNum() const {
    int32_t count = 0;
    for (int32_t i = 0; m_UvMan && i < m_UvMan->Count(); ++i) count += m_UvMan->Item(i)->GetUVDataCount();
    return count;
}
// An empty name is false here, although GetTextureData accepts it as the whole texture.
bool UiDLTexture::ChkTextureUVData(const std::string& slice_name) const {
    return m_UvMan && !slice_name.empty() && m_UvMan->GetUVData(slice_name);
}
std::string UiDLTexture::textureName() const {
    return m_TexSet && m_TexSet->Texture() ? m_TexSet->Texture()->m_Name : std::string();
}

void UiDLTexture::Release() {
    // Makes the callback of a load still under way stale, so it cannot fill this object after the
    // release.
    ++m_LoadCount;
    m_Loaded = false;
    m_TexSet = nullptr;
    m_UvMan = nullptr;
    // The handle goes last, after the references to what came out of its bundle, and a second
    // Release finds it null.
    if (auto handle = std::exchange(m_Handle, nullptr)) handle->Release();
}

// --- The shared ones

void UiDLTextureCache::Load(const std::string& bundleName, const std::string& assetName) {
    // Holds for a bundle still loading or found empty as well; to try it again, Unload it first.
    if (IsChaced(bundleName)) return;
    auto set = m_Cache[bundleName] = New<UiDLTexture>();
    set->LoadAsyncIcon(bundleName, assetName);
}
void UiDLTextureCache::LoadAsync(const std::string& assetBundleName) { Load(assetBundleName, assetBundleName); }
void UiDLTextureCache::LoadAsyncIcon(const std::string& assetBundleName) {
    Load(UiDLTexture::LightName(assetBundleName), assetBundleName);
}

bool UiDLTextureCache::IsLoaded() const {
    return std::ranges::all_of(m_Cache, [](auto& entry) { return entry.second->IsLoaded(); });
}
// Entries without a set count as loaded too. With 20 bundles and 3 answers, now is 3 and max is
// 20. An empty cache gives false, where IsLoaded gives true.
bool UiDLTextureCache::IsLoadedProgress(int32_t& now, int32_t& max) const {
    max = static_cast<int32_t>(m_Cache.size());
    now = static_cast<int32_t>(std::ranges::count_if(m_Cache, [](auto& entry) { return entry.second->IsLoaded(); }));
    return max > 0 && now >= max;
}

// The cache keeps ownership, so the pointer is for use at once and not to be kept over an Unload.
const UiDLTexture* UiDLTextureCache::Find(const std::string& name) const {
    auto found = m_Cache.find(name);
    return found == m_Cache.end() ? nullptr : found->second.Get();
}
void UiDLTextureCache::Get(const std::string& name, RawImageEx* image, const std::string& sliceName) const {
    if (auto* set = Find(name)) set->GetTextureData(image, sliceName);
}
int32_t UiDLTextureCache::GetSliceNum(const std::string& name) const {
    auto* set = Find(name);
    return set ? set->GetSliceNum() : 0;
}
bool UiDLTextureCache::ChkTextureUVData(const std::string& name, const std::string& sliceName) const {
    auto* set = Find(name);
    return set && set->ChkTextureUVData(sliceName);
}

void UiDLTextureCache::Unload() {
    // The map is emptied first, so the cache already holds nothing while the old sets are being
    // released.
    for (auto& [name, set] : std::exchange(m_Cache, {})) set->Release();
}
void UiDLTextureCache::Unload(const std::string& name) {
    // Takes the exact key: a pack loaded through LoadAsyncIcon has to go through UnloadIcon. An
    // unknown name does nothing.
    if (auto set = m_Cache.extract(name)) set.mapped()->Release();
}

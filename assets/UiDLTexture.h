#pragma once
#include <map>

#include "engine/base/Math.h"

class AssetBundleHandle;
class Asset;
class RawImageEx;
class TexUVListManager;
class UiTextureSet;

// A texture set out of an asset bundle, pasted into images as a whole or by the names of its slices.
class UiDLTexture : public Object {
public:
    using OnLoaded = std::function<void(UiDLTexture*)>;
    static constexpr Rect UV_RECT_DEFAULT{0, 0, 1, 1};
    ~UiDLTexture() override;
    void LoadAsync(const std::string& assetBundleName, OnLoaded onLoaded = nullptr);
    void LoadAsyncBG(const std::string& assetBundleName, OnLoaded onLoaded = nullptr);  // smaller in the light mode
    void LoadAsyncIcon(const std::string& assetBundleName, const std::string& assetName, OnLoaded onLoaded = nullptr);
    bool IsLoaded() const { return m_Loaded; }  // also true, and empty, when there is no such set
    bool IsFound() const { return m_TexSet; }
    void GetTextureData(RawImageEx* image) const;
    // A slice that is not there leaves the part shown as it is; no name, or a set without slices, shows all of it.
    void GetTextureData(RawImageEx* image, const std::string& slice_name) const;
    int32_t GetSliceNum() const;
    bool ChkTextureUVData(const std::string& slice_name) const;
    std::string textureName() const;
    void Release();

    static std::string LightName(const std::string& bundleName);

private:
    void Loaded(const std::string& name, const Asset& asset);
    Ptr<AssetBundleHandle> m_Handle;
    Ref<UiTextureSet> m_TexSet;
    Ptr<TexUVListManager> m_UvMan;
    int32_t m_LoadCount = 0;
    bool m_Loaded = false;
};

// The sets that all screens share, by bundle. The forms with "Icon" take the smaller bundle in the light mode.
class UiDLTextureCache : public Component {
public:
    static UiDLTextureCache* Instance() { return m_Instance; }
    void Awake() override { m_Instance = this; }
    void LoadAsync(const std::string& assetBundleName);
    void LoadAsyncIcon(const std::string& assetBundleName);
    bool IsChaced(const std::string& name) const { return m_Cache.contains(name); }
    bool IsChacedIcon(const std::string& name) const { return IsChaced(UiDLTexture::LightName(name)); }
    bool IsLoaded() const;
    bool IsLoadedProgress(int32_t& now, int32_t& max) const;  // false while it is empty
    void Get(const std::string& name, RawImageEx* image, const std::string& sliceName = {}) const;
    void GetIcon(const std::string& name, RawImageEx* image, const std::string& sliceName = {}) const {
        Get(UiDLTexture::LightName(name), image, sliceName);
    }
    int32_t GetSliceNum(const std::string& name) const;
    bool ChkTextureUVData(const std::string& name, const std::string& sliceName) const;
    bool ChkTextureUVDataIcon(const std::string& name, const std::string& sliceName) const {
        return ChkTextureUVData(UiDLTexture::LightName(name), sliceName);
    }
    void Unload();
    void Unload(const std::string& name);
    void UnloadIcon(const std::string& name) { Unload(UiDLTexture::LightName(name)); }

private:
    void Load(const std::string& bundleName, const std::string& assetName);
    const UiDLTexture* Find(const std::string& name) const;
    static inline Ref<UiDLTextureCache> m_Instance;
    std::map<std::string, Ptr<UiDLTexture>> m_Cache;
};

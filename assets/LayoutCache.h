#pragma once
#include "engine/base/Base.h"

class RawImageEx;

// The packs of small pictures that almost every screen shows by number. Loaded once for each visit to the title; the
// look-ups put a picture into an image and leave it as it is when the packs are not there.
class LayoutCache {
public:
    static void Load();
    static void SetCachedClear() { s_IsCached = false; }
    static void SetCachedComp() { s_IsCached = true; }
    static bool IsLoadedLayoutCache();
    static bool IsLoadedLayoutCacheProgress(int32_t& now, int32_t& max);

    static void GetIconItem(int32_t textureNo, RawImageEx* image);
    static void GetIconChara(int32_t textureNo, RawImageEx* image);
    static void GetIconSkill(int32_t textureNo, RawImageEx* image);
    static void GetIconEquip(int32_t textureNo, RawImageEx* image);
    static void GetIconOugi(int32_t textureNo, RawImageEx* image);
    static void GetIconEmblem(int32_t textureNo, RawImageEx* image);  // emblem 0 for an unknown one
    static void GetStamp(int32_t stampNo, RawImageEx* image);
    static void GetPlateTexture(int32_t textureNo, RawImageEx* image);
    static void GetLegionCollectionAlbum(const std::string& fileName, RawImageEx* image);
    static void GetLegionCollectionBgm(const std::string& fileName, RawImageEx* image);
    static bool IsIconEmblem(int32_t textureNo);
    static int32_t GetIconEmblemNum();
    static int32_t GetIconEmblemID(int32_t textureNo) { return textureNo; }

    struct Pack {
        const char* name;
        bool icon;  // has a smaller bundle for the light mode
    };
    static const std::vector<Pack> PACKS;  // in the order of loading

private:
    static inline bool s_IsCached = false, s_IsLoad = false;
};

// What the layout engine's caches load ahead as well.
struct LayoutCacheList {
    using Paths = std::vector<std::string>;
    static inline const Paths RESOURCE_CACHE_LIST, XML_LAYOUT_CACHE_LIST, XML_LAYOUT_ANIM_CACHE_LIST,
        LAYOUT_ANIM_LIST_CACHE_LIST, TEX_UV_LIST_CACHE_LIST;
};

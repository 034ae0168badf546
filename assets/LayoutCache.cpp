/*
 * Loads a fixed table of shared texture packs, along with the layout engine's lists, and serves
 * pictures out of the packs by number or slice name. A look-up builds the slice name and hands it
 * to Put with the family's first place in the table and its number of packs; Put searches them
 * through UiDLTextureCache. Load only starts the pack loads, and the two IsLoaded queries tell how
 * far they have come. A look-up made before its pack has arrived leaves the image unchanged.
 */
#include "assets/LayoutCache.h"

#include "assets/UiDLTexture.h"
#include "engine/base/Number.h"
#include "framework/layout/LayoutCaches.h"
#include "framework/sys/CachedResourcesManager.h"

// The look-ups address these rows by place, so adding, removing or moving one means changing the
// enum below too. The packs of a family have to stay next to each other: CHARA = 3 with a count of
// 4 covers rows 3 to 6.
const std::vector<LayoutCache::Pack> LayoutCache::PACKS = {
    {"res_item_pack_set", true},
    {"res_item_pack02_set", true},
    {"res_item_pack03_set", true},
    {"res_card_i_00_pack_set", true},
    {"res_card_i_01_pack_set", true},
    {"res_card_i_02_pack_set", true},
    {"res_card_i_03_pack_set", true},
    {"res_emb_pack_01_set", false},
    {"res_hg_pack_set", false},
    {"res_ha_pack_set", true},
    {"res_ha_pack02_set", true},
    {"res_item_equ_pack_set", true},
    {"res_item_equ_pack02_set", true},
    {"res_item_equ_pack03_set", true},
    {"res_item_equ_legi_01_pack_set", true},
    {"res_collection_alb_01_pack_set", false},
    {"res_collection_bgm_01_pack_set", false},
    {"res_plate_pack_set", false},
    {"res_plate_assets_pack_set", false},
    {"res_stamp_pack_set", false},
};

namespace {
// Places in the table above.
enum { ITEM = 0, CHARA = 3, EMBLEM = 7, OUGI = 8, SKILL = 9, EQUIP = 11, ALBUM = 15, BGM = 16, PLATE = 18, STAMP = 19 };

// False also while the pack is still loading. The icon flag has to choose the same form here, in
// Put and in Load, since it decides the name under which the cache keeps the pack.
bool Has(int pack, const std::string& slice) {
    auto* cache = UiDLTextureCache::Instance();
    auto& [name, icon] = LayoutCache::PACKS[pack];
    return cache && (icon ? cache->ChkTextureUVDataIcon(name, slice) : cache->ChkTextureUVData(name, slice));
}

// From the first of the family's packs that has the slice; the last one is not asked.
void Put(RawImageEx* image, int pack, int count, const std::string& slice) {
    // With ITEM and a count of 3, row 0 is asked, then row 1, and row 2 is taken unasked if both
    // lack the slice. A count of 1 asks nothing.
    auto* cache = UiDLTextureCache::Instance();
    if (!cache) return;
    while (--count > 0 && !Has(pack, slice)) ++pack;
    auto& [name, icon] = LayoutCache::PACKS[pack];
    icon ? cache->GetIcon(name, image, slice) : cache->Get(name, image, slice);
}
std::string EmblemSlice(int32_t no) { return "res_emb_" + ToTextPadded(no, 4); }
}  // namespace

void LayoutCache::Load() {
    auto* cache = UiDLTextureCache::Instance();
    // Load never sets s_IsCached itself; the caller does so with SetCachedComp, and until then
    // each call loads everything again.
    if (s_IsCached || !cache) return;
    // The cache skips bundles it already holds, so without emptying it a second Load would fetch
    // no pack anew.
    if (s_IsLoad) cache->Unload();
    for (auto& path : LayoutCacheList::RESOURCE_CACHE_LIST) CachedResourcesManager::Instance()->Load(path, nullptr);
    for (auto& path : LayoutCacheList::XML_LAYOUT_CACHE_LIST) LayoutXMLManager::LoadLayoutXMLForCache(path);
    for (auto& path : LayoutCacheList::LAYOUT_ANIM_LIST_CACHE_LIST)
        LayoutAnimationCacheManager::LoadLayoutAnimation(path);
    for (auto& path : LayoutCacheList::TEX_UV_LIST_CACHE_LIST) LayoutTexUVListManager::LoadTexUVList(path);
    for (auto& [name, icon] : PACKS) icon ? cache->LoadAsyncIcon(name) : cache->LoadAsync(name);
    s_IsLoad = true;
}
// True without a cache and also for an empty one, so the answer means something only after Load.
bool LayoutCache::IsLoadedLayoutCache() {
    return !UiDLTextureCache::Instance() || UiDLTextureCache::Instance()->IsLoaded();
}
bool LayoutCache::IsLoadedLayoutCacheProgress(int32_t& now, int32_t& max) {
    // Zeroed first because nothing else writes them when there is no cache. Unlike the query
    // above, this one answers false then.
    now = max = 0;
    return UiDLTextureCache::Instance() && UiDLTextureCache::Instance()->IsLoadedProgress(now, max);
}

void LayoutCache::GetIconItem(int32_t no, RawImageEx* image) { Put(image, ITEM, 3, "res_item_" + ToTextPadded(no, 4)); }
void LayoutCache::GetIconChara(int32_t no, RawImageEx* image) {
    Put(image, CHARA, 4, "res_card_i_" + ToTextPadded(no, 7));
}
void LayoutCache::GetIconSkill(int32_t no, RawImageEx* image) { Put(image, SKILL, 2, "res_ha_" + ToTextPadded(no, 4)); }
void LayoutCache::GetIconEquip(int32_t no, RawImageEx* image) {
    Put(image, EQUIP, 4, "res_item_equ_" + ToTextPadded(no, 4));
}
void LayoutCache::GetIconOugi(int32_t no, RawImageEx* image) { Put(image, OUGI, 1, "res_hg_" + ToTextPadded(no, 4)); }
void LayoutCache::GetIconEmblem(int32_t no, RawImageEx* image) {
    // Put does not check a family of one pack, so the fallback to emblem 0 has to be settled here.
    Put(image, EMBLEM, 1, EmblemSlice(IsIconEmblem(no) ? no : 0));
}
void LayoutCache::GetStamp(int32_t no, RawImageEx* image) { Put(image, STAMP, 1, "res_stamp_" + ToTextPadded(no, 4)); }
void LayoutCache::GetPlateTexture(int32_t no, RawImageEx* image) {
    Put(image, PLATE, 1, "img_res_plate_assets_" + ToTextPadded(no, 7));
}
// The name is used as the slice name unchanged; an empty one shows the whole texture.
void LayoutCache::GetLegionCollectionAlbum(const std::string& fileName, RawImageEx* image) {
    Put(image, ALBUM, 1, fileName);
}
void LayoutCache::GetLegionCollectionBgm(const std::string& fileName, RawImageEx* image) {
    Put(image, BGM, 1, fileName);
}
bool LayoutCache::IsIconEmblem(int32_t no) { return Has(EMBLEM, EmblemSlice(no)); }
// Counts slices, so it is not the highest emblem number, and it is 0 until the pack has loaded.
int32_t LayoutCache::GetIconEmblemNum() {
    return UiDLTextureCache::Instance() ? UiDLTextureCache::Instance()->GetSliceNum(PACKS[EMBLEM].name) : 0;
}

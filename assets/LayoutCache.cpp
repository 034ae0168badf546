#include "assets/LayoutCache.h"

#include "engine/base/Number.h"
#include "framework/layout/LayoutUGUIUtility.h"
#include "framework/layout/PictureAtlas.h"

void LayoutCache::Put(const std::string& slice, RawImageEx* image) {
    NotBuilt("LayoutCache: icon packs of the content server; the layouts' own pictures stand in");
    auto* data = image ? PictureAtlas::Get()->GetUVData(slice) : nullptr;
    if (!data) return;
    image->SetTexture(PictureAtlas::Get()->m_Texture);
    image->SetUvRect(LayoutUGUIUtility::MakeEngineUVRect(data));
}
void LayoutCache::GetIconItem(int32_t iconNo, RawImageEx* image) { Put("res_item_" + ToTextPadded(iconNo, 4), image); }
void LayoutCache::GetIconEquip(int32_t textureNo, RawImageEx* image) {
    Put("res_item_equ_" + ToTextPadded(textureNo, 4), image);
}
void LayoutCache::GetIconChara(int32_t textureNo, RawImageEx* image) {
    Put("res_card_i_" + ToTextPadded(textureNo, 7), image);
}
void LayoutCache::GetIconSkill(int32_t textureNo, RawImageEx* image) { Put("res_ha_" + ToTextPadded(textureNo, 4), image); }

#include "presentation/CardItemFace.h"

#include "assets/LayoutCache.h"
#include "data/master/ParamItem.h"
#include "data/player/OwnerEquip.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "presentation/CardRank.h"
#include "ui/GameUiObject.h"

namespace {
constexpr int32_t POTENTIAL_RARITY = 3;  // pieces above it may have potential
}  // namespace

void CardItemFace::Release() {
    if (m_Image) m_Image->SetTexture(nullptr);
    if (auto gage = std::exchange(m_GageLayout, nullptr)) gage->ReleaseLayout();
    m_IsReadyLayout = false;
}

void CardItemFace::SetItemPicture(int32_t image_id) {
    if (m_RootLayout) ShowImage(*m_RootLayout, "res_item", true);  // an empty slot has none
    LayoutCache::GetIconItem(image_id, m_Image);
}
void CardItemFace::SetLine(int32_t text, const std::string& txt) {
    if (!m_RootLayout) return;
    m_RootLayout->SetText(text, txt);
    m_RootLayout->SetTextBestFit(text, true);
    m_HasLine[text] = !txt.empty();
    ShowImage(*m_RootLayout, "foot", m_HasLine[0] || m_HasLine[1]);
}
void CardItemFace::HideMarks() {
    ShowImages(*m_RootLayout,
               {"img_mw_list_lock", "img_c_parts_equ", "img_c_parts_ico_eq", "img_c_parts_ico_eq_ability",
                "img_c_parts_ico_eq_senzai"},
               false);
}

void CardItemFace::ShowFrame(bool shown) {
    if (m_RootLayout) ShowImages(*m_RootLayout, {"img_res_card_item_fr", "res_card_item_fr_bg"}, shown);
}
void CardItemFace::SetNeedFrame(bool need_frame) {
    m_NeedFrame = need_frame;
    if (m_IsReadyLayout) ShowFrame(need_frame);
}
void CardItemFace::SetFrame(const std::string& frame, const std::string& back) {
    m_RootLayout->SetTextureSlice("img_res_card_item_fr", frame);
    m_RootLayout->SetTextureSlice("res_card_item_fr_bg", back);
}
void CardItemFace::SetFrameNumber(int32_t number) {
    std::string frame = "res_card_item_fr_" + ToTextPadded(number, 2);
    SetFrame(frame, frame + "_bg");
}
void CardItemFace::SetItemTextureId(int32_t texId) {
    if (!m_RootLayout) return;
    SetItemPicture(texId);
    SetFrameNumber(0);
}
void CardItemFace::DrawReward(int32_t picture) {
    m_RootLayout->SetActive(true);
    HideMarks();
    SetItemTextureId(picture);
}

void CardItemFace::Draw(const View& view) {
    GameUiObject& card = *m_RootLayout;
    card.SetActive(view.item || view.equip || view.emptySlot);
    if (!card.GetActive()) return;
    HideMarks();
    ShowImage(card, "res_item", !view.emptySlot);
    if (view.item) {
        SetItemPicture(view.item->GetParam(ParamItem::PICTURE_ID));
        SetFrameNumber(view.item->GetParam(ParamItem::WAKU_DISP) == 1 ? view.frameRarity + 1 : 0);
        if (std::exchange(m_ShowsLevel, false)) SetLine(1, {});
        return;
    }
    m_ShowsLevel = true;
    SetLine(1, view.level);
    if (view.emptySlot) return SetFrame("img_res_card_fr_i_add", "res_card_item_fr_00_bg");

    int32_t rarity = view.equip->GetParam(ParamEquip::RARITY);
    LayoutCache::GetIconEquip(view.equip->GetParam(ParamEquip::ICON_NO), m_Image);
    SetFrameNumber(rarity + 1);
    card.SetTextureSlice("img_c_parts_ico_eq",
                         "img_c_parts_ico_eq_" + ToText(view.equip->GetParam(ParamEquip::EQUIP_TYPE)));
    ShowImage(card, "img_c_parts_ico_eq", true);
    auto* owned = view.owned;
    auto own = [&](int32_t item) { return owned && owned->GetParam(item) > 0; };
    ShowImage(card, "img_mw_list_lock",
              owned && (own(OwnerEquip::FAVORITE) || view.equip->GetParam(ParamEquip::SELL_DISABLE) > 0));
    ShowImage(card, "img_c_parts_equ", owned && owned->m_UserCharacterId > 0);
    ShowImage(card, "img_c_parts_ico_eq_ability",
              owned ? own(OwnerEquip::ABILITY_LVL) : view.equip->GetParam(ParamEquip::ABILITY_ID) > 0);
    ShowImage(
        card, "img_c_parts_ico_eq_senzai",
        rarity > POTENTIAL_RARITY && (own(OwnerEquip::POTENTIAL_ABILITY1) || own(OwnerEquip::POTENTIAL_ABILITY2) ||
                                      own(OwnerEquip::POTENTIAL_ABILITY3)));
}

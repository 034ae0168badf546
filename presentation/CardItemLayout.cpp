#include "presentation/CardItemLayout.h"

#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "engine/base/Number.h"
#include "ui/GameUiObject.h"

void CardItemLayout::SetLayout(Ptr<GameUiObject> obj) {
    m_IsReadyLayout = false;
    m_RootLayout = obj ? obj : GameUiObject::Create(LAYOUT_PATH, GameUiObject::eCanvasType::NONE);
    m_RootLayout->SetCallbackInitLayout([self = Ref<CardItemLayout>(this)](UiMenuBase*, const UiMenuEventArgs&) {
        if (!self || !self->m_RootLayout) return;
        self->m_IsReadyLayout = true;
        self->SetItemNumTxt({});
        self->m_RootLayout->SetText(1, std::string());
        self->SetTouchCharaStatusOpen(false);
        if (self->m_ItemId > 0) self->ShowPicture();
    });
}
void CardItemLayout::ReleaseLayout() {
    if (auto released = std::exchange(m_RootLayout, nullptr)) released->SetRelease();
    m_IsReadyLayout = false;
}

void CardItemLayout::SetItemId(int32_t id) {
    m_ItemId = id;
    ShowPicture();
}
void CardItemLayout::SetParamEquipId(int32_t id, int32_t equipLv, int32_t equipAbiLv) {
    m_ItemId = -1;
    m_pEquipId = id, m_EquipLevel = equipLv, m_EquipAbilityLevel = equipAbiLv;
    ShowPicture();
}

void CardItemLayout::SetRewardItem(int32_t kind, int32_t id) {
    switch (kind) {
        case eRewardKind::ITEM:
        case eRewardKind::VIP:
            return SetItemId(id);
        case eRewardKind::MAG_STONE:
            return SetItemId(1);
        case eRewardKind::MONEY:
            return SetItemId(5);
        case eRewardKind::TOKU:
            return SetItemId(6);
        case eRewardKind::EQUIP:
            return SetParamEquipId(id, 1, 1);
        case eRewardKind::SMARTPHONE:
            return;
        case eRewardKind::MEDAL:
            if (!m_RootLayout) return;
            m_RootLayout->SetActive(true);
            SetRenderFlgRare(false);
            return SetItemPicture(10);
        case eRewardKind::EV_BONUS_POINT:
        case eRewardKind::COLLECTION:
            if (!m_RootLayout) return;
            m_ItemId = id;
            m_RootLayout->SetActive(true);
            SetFrame("00");
            if (kind == eRewardKind::EV_BONUS_POINT) return SetItemPicture(185);
            NotBuilt("CardItemLayout: pictures of the legion's collection");
            return;
        default:
            return SetItemId(0);
    }
}

void CardItemLayout::SetItemPicture(int32_t image_id) {
    if (m_RootLayout) LayoutCache::GetIconItem(image_id, m_RootLayout->GetRawImageEx("res_item"));
}
void CardItemLayout::SetSkillIcon(int32_t image_id) {
    if (m_RootLayout) LayoutCache::GetIconSkill(image_id, m_RootLayout->GetRawImageEx("res_item"));
}
void CardItemLayout::SetRenderFlgRare(bool flg) {
    if (!m_RootLayout) return;
    for (auto* name : {"img_res_card_item_fr", "res_card_item_fr_bg"}) m_RootLayout->SetLayerDisp(name, flg, false);
}
void CardItemLayout::SetFrame(const std::string& number) {
    m_RootLayout->SetTextureSlice("img_res_card_item_fr", "res_card_item_fr_" + number);
    m_RootLayout->SetTextureSlice("res_card_item_fr_bg", "res_card_item_fr_" + number + "_bg");
}
void CardItemLayout::SetItemNumTxt(const std::string& txt) {
    if (!m_RootLayout) return;
    m_RootLayout->SetText(0, txt);
    m_RootLayout->SetTextBestFit(0, true);
}
void CardItemLayout::SetTouchCharaStatusOpen(bool setFlg) {
    if (setFlg) NotBuilt("CardItemLayout: the status window of a held card");
    if (m_RootLayout) m_RootLayout->SetButtonEnableTouch(eUiBtnType::Btn00, setFlg);
}

void CardItemLayout::ShowPicture() {
    if (!m_IsReadyLayout || !m_RootLayout) return;
    auto* item = m_ItemId >= 1 ? GameParam::GetItemFromDataIdOrNull(m_ItemId) : nullptr;
    auto* equip = m_ItemId < 1 && m_pEquipId >= 0 ? GameParam::GetEquipFromDataIdOrNull(m_pEquipId) : nullptr;
    m_RootLayout->SetActive(item || equip);
    if (item) {
        int32_t rarity = item->m_Param[ParamItem::RARITY];
        SetItemPicture(item->m_Param[ParamItem::PICTURE_ID]);
        SetFrame(item->m_Param[ParamItem::WAKU_DISP] == 1 ? ToTextPadded((rarity > 4 ? rarity - 1 : rarity) + 1, 2)
                                                          : "00");
    } else if (equip) {
        LayoutCache::GetIconEquip(equip->m_Param[ParamEquip::ICON_NO], m_RootLayout->GetRawImageEx("res_item"));
        SetFrame(ToTextPadded(equip->m_Param[ParamEquip::RARITY] + 1, 2));
    }
}

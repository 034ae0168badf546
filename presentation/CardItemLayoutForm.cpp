#include "presentation/CardItemLayoutForm.h"

#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerEquip.h"
#include "data/player/OwnerItem.h"
#include "engine/canvas/CanvasImage.h"
#include "framework/layout/AbsoluteLayout.h"
#include "framework/layout/Layout.h"
#include "ui/BoostForms.h"
#include "ui/GameUiObject.h"
#include "ui/UiMenuBase.h"

namespace {
constexpr int32_t PICTURE_MEDAL = 10;
}  // namespace

CardItemLayoutForm* CardItemLayoutForm::SetLayout(Ptr<GameUiObject> obj, Ptr<BoostSForm> boostS,
                                                  Ptr<GameUiObject> gageObj) {
    m_RootLayout = std::move(obj);
    m_IsReadyLayout = m_GageSeen = false;
    m_Image = m_RootLayout->GetRawImageEx("res_item");
    m_GageLayout = New<CardGageLayout>();
    m_GageLayout->SetLayout(std::move(gageObj));
    m_BoostSForm = std::move(boostS);
    if (m_BoostSForm) {
        m_BoostSForm->AddBoostType(BoostSForm::eBoostSType::EVENT);
        m_RootLayout->SetAddView(m_BoostSForm->RootLayout(), "sub_res_card_item_c_parts_boost_s");
    }
    m_RootLayout->SetTextBestFit(0, true);
    m_RootLayout->SetTextBestFit(1, true);
    m_Mode = MODE::INIT;
    return this;
}

void CardItemLayoutForm::JobExec() {
    if (!m_RootLayout) return;
    // A ring that is there before its card stays away from it.
    if (m_GageLayout && m_GageLayout->GetIsReadyLayout() && !std::exchange(m_GageSeen, true))
        m_GageLayout->NestInto(m_RootLayout);
    if (m_Mode == MODE::INIT && m_RootLayout->ChkInitLayout()) InitLayout();
}
void CardItemLayoutForm::InitLayout() {
    m_Mode = MODE::IDLE;
    m_IsReadyLayout = true;
    SetLine(0, {});
    SetLine(1, {});
    HideMarks();
    if (m_ItemDbid > 0 || m_ItemId > 0 || m_EquipDbId > 0 || m_EquipId > 0) {
        SetPicture();
        ShowFrame(m_NeedFrame);
    }
    m_RootLayout->SetButtonEnableTouch(eUiBtnType::Btn00, m_TouchStatusOpen);
    if (!m_TouchStatusOpen) m_RootLayout->SetRaycastTargetTempOff();  // what it lies on takes them
}
void CardItemLayoutForm::Destroy() {
    Release();
    m_RootLayout = nullptr;  // its screen's
    m_Mode = MODE::IDLE;
    FormBase::Destroy();
}

void CardItemLayoutForm::SetBoostAnim(bool startFlg) {
    if (!m_BoostSForm) return;
    if (startFlg)
        m_BoostSForm->StartBoostAnime();
    else
        m_BoostSForm->StopBoostAnime();
}
void CardItemLayoutForm::SetActiveFlg(bool flg) {
    if (m_RootLayout) m_RootLayout->SetActive(flg);
}
void CardItemLayoutForm::SetColor(const Color& color) {
    Layout* layout = m_RootLayout && m_RootLayout->UiBase() ? m_RootLayout->UiBase()->LayoutData() : nullptr;
    if (layout && layout->Root()) layout->Root()->SetColor(color.r, color.g, color.b, color.a);
}
void CardItemLayoutForm::SetEquipTextureId(int32_t texId) {
    SetItemTextureId(0);
    LayoutCache::GetIconEquip(texId, m_Image);
}

// --- What it shows

void CardItemLayoutForm::SetItemDbid(int32_t id) {
    m_ItemDbid = id;
    m_OwnerItem = GameUser::GetOwnerItemFromDbId(id);
    m_EquipDbId = 0;
    SetPicture();
}
void CardItemLayoutForm::SetItemId(int32_t id) {
    m_OwnerItem = nullptr;
    m_ItemId = id;
    m_EquipId = -1;
    SetPicture();
}
void CardItemLayoutForm::SetEquipDbId(int64_t id) {
    m_OwnerItem = nullptr;
    m_EquipDbId = id;
    m_ItemDbid = 0;
    SetPicture();
}
void CardItemLayoutForm::SetEquipId(int32_t id) {
    m_OwnerItem = nullptr;
    m_EquipId = id;
    m_ItemId = 0;
    SetPicture();
}

void CardItemLayoutForm::SetRewardItem(int32_t kind, int32_t id) {
    switch (kind) {
        case eRewardKind::MEDAL:
            if (!m_RootLayout) return;
            m_RootLayout->SetActive(true);
            ShowFrame(false);
            return SetItemPicture(PICTURE_MEDAL);
        case eRewardKind::SMARTPHONE:
        case eRewardKind::EV_BONUS_POINT:
            m_ItemId = id;
            if (m_RootLayout) DrawReward(GameParam::GetRewardIconFromRewardKind(kind, id));
            return;
        case eRewardKind::EQUIP:
            m_ItemId = 0, m_EquipId = id;
            break;
        case eRewardKind::ITEM:
            m_ItemId = id;
            break;
        default:
            m_ItemId = kind == eRewardKind::MAG_STONE ? 1
                       : kind == eRewardKind::MONEY   ? 5
                       : kind == eRewardKind::TOKU    ? 6
                                                      : 0;
    }
    SetPicture();
}

void CardItemLayoutForm::SetPicture() {
    if (!m_IsReadyLayout) return;
    View view;
    if (m_OwnerItem) {
        view.item = m_OwnerItem->GetMasterParam();
        if (view.item) view.frameRarity = view.item->GetParam(ParamItem::RARITY);
    } else if (m_ItemId >= 1) {
        view.item = GameParam::GetItemFromDataId(m_ItemId);
        int32_t rarity = view.item->GetParam(ParamItem::RARITY);
        view.frameRarity = rarity > 4 ? rarity - 1 : rarity;
    } else if (m_EquipDbId > 0) {
        view.owned = GameUser::GetOwnerEquipFromDataId(m_EquipDbId);
        view.equip = view.owned->GetMasterParam();
        view.level = GameMessage::GetComMes(common_LevelNum, {view.owned->GetParam(OwnerEquip::LEVEL)});
    } else if (m_EquipDbId < 0 && m_EquipId > 0) {
        view.equip = GameParam::GetEquipFromDataId(m_EquipId);
    } else {
        view.emptySlot = m_EquipDbId == 0 || m_EquipId == 0;
    }
    Draw(view);
}

#include "presentation/CardItemLayout.h"

#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/master/ParamFeature.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerEquip.h"
#include "engine/canvas/CanvasImage.h"
#include "features/status/StatusWindows.h"
#include "presentation/CardRank.h"
#include "ui/GameUiObject.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
constexpr int32_t LEVEL_SIZE = 20;
constexpr int32_t PICTURE_MEDAL = 10, PICTURE_EVENT_POINT = 185;
constexpr int32_t MAG_STONE_ITEM = 1, MONEY_ITEM = 5, TOKU_ITEM = 6;
constexpr int32_t GROUP_MUSIC = 2, GROUP_ALBUM = 3;
}  // namespace

CardItemLayout::~CardItemLayout() = default;

void CardItemLayout::SetLayout(Ptr<GameUiObject> obj) {
    m_IsReadyLayout = m_IsStarted = false;
    m_RootLayout = obj ? obj : GameUiObject::Create(LAYOUT_PATH, GameUiObject::eCanvasType::NONE);
    m_GageLayout = New<CardGageLayout>();
    m_GageLayout->SetLayout();
    m_Image = m_RootLayout->GetRawImageEx("res_item");
    m_BoostSLayout = UiBoostSLayout::Create("sub_res_card_item_c_parts_boost_s", m_RootLayout, {});
    m_BoostSLayout->SetType(UiBoostSLayout::eBoostSType::EVENT);
    m_BoostSLayout->SetActive(false);
    if (m_RootLayout->ChkInitLayout()) return InitLayout();
    m_RootLayout->SetCallbackInitLayout(Late(this, &CardItemLayout::InitLayout));
}

void CardItemLayout::InitLayout() {
    if (!m_RootLayout) return;
    SetLine(0, {});
    SetLine(1, {});
    if (m_InitAct) m_InitAct(this);
    if (!m_RootLayout) return;
    ShowFrame(m_NeedFrame);
    HideMarks();
    m_IsStarted = true;
    if (m_ItemId > 0 || m_EquipId > 0 || m_pEquipId > 0) SetPicture();
    m_RootLayout->SetButtonEnableTouch(eUiBtnType::Btn00, m_TouchCharaStatusOpen || m_BtnTouchAct);
    auto* button = m_RootLayout->GetButton(eUiBtnType::Btn00);
    if (!button) return;
    auto self = Ref<CardItemLayout>(this);
    button->SetCallbackAnimEnd([self](UiButtonAnimeBase*, const UiButtonAnimeEventArgs&) {
        if (!self) return;
        if (auto act = self->m_BtnTouchAct)
            act(self->m_IndexNo);
        else
            self->StatusOpen();
    });
    button->SetCallbackUpdate([self](UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
        if (self) self->Held(sender, args);
    });
}
void CardItemLayout::SetCallbackInitLayout(Callback callback) {
    if (m_IsReadyLayout && callback) callback(this);
    m_InitAct = std::move(callback);
}
void CardItemLayout::ReleaseLayout() {
    Release();
    if (auto badge = std::exchange(m_BoostSLayout, nullptr)) badge->SetRelease();
    if (auto released = std::exchange(m_RootLayout, nullptr)) released->SetRelease();
}

// --- What it shows

void CardItemLayout::SetItemId(int32_t id) {
    m_ItemId = id;
    SetPicture();
}
void CardItemLayout::SetEquipId(int64_t id) {
    m_EquipId = id;
    m_pEquipId = m_ItemId = -1;
    SetPicture();
}
void CardItemLayout::SetParamEquipId(int32_t id, int32_t equipLv, int32_t equipAbiLv) {
    m_EquipId = m_ItemId = -1;
    m_pEquipId = id, m_EquipLevel = equipLv, m_EquipAbilityLevel = equipAbiLv;
    SetPicture();
}

void CardItemLayout::SetRewardItem(int32_t kind, int32_t id) {
    switch (kind) {
        case eRewardKind::ITEM:
        case eRewardKind::VIP:
            return SetItemId(id);
        case eRewardKind::MAG_STONE:
            return SetItemId(MAG_STONE_ITEM);
        case eRewardKind::MONEY:
            return SetItemId(MONEY_ITEM);
        case eRewardKind::TOKU:
            return SetItemId(TOKU_ITEM);
        case eRewardKind::EQUIP:
            m_ItemId = 0, m_pEquipId = id, m_EquipId = -1;
            return SetPicture();
        case eRewardKind::SMARTPHONE:
            return;
        case eRewardKind::MEDAL:
            if (!m_RootLayout) return;
            m_RootLayout->SetActive(true);
            ShowFrame(false);
            return SetItemPicture(PICTURE_MEDAL);
        case eRewardKind::EV_BONUS_POINT:
        case eRewardKind::COLLECTION: {
            m_ItemId = id;
            if (!m_RootLayout) return;
            DrawReward(PICTURE_EVENT_POINT);
            auto* entry = kind == eRewardKind::COLLECTION ? GameParam::GetLegionCollectionFromId(id) : nullptr;
            if (!entry) return;
            int32_t group = entry->GetParam(ParamLegionCollection::eParam::GROUP_ID);
            if (group == GROUP_ALBUM) LayoutCache::GetLegionCollectionAlbum(entry->GetIconFileName(), m_Image);
            if (group == GROUP_MUSIC) LayoutCache::GetLegionCollectionBgm(entry->GetIconFileName(), m_Image);
            return;
        }
        default:
            return SetItemId(0);
    }
}

void CardItemLayout::SetPicture() {
    if (!m_RootLayout || !m_IsStarted) return;  // its start draws what was set before
    View view;
    if (m_ItemId >= 1) {
        view.item = GameParam::GetItemFromDataId(m_ItemId);
        int32_t rarity = view.item->GetParam(ParamItem::RARITY);
        view.frameRarity = rarity > 4 ? rarity - 1 : rarity;
    } else if (m_EquipId > 0) {
        view.owned = GameUser::GetOwnerEquipFromDataId(m_EquipId);
        view.equip = view.owned->GetMasterParam();
        auto& levels = GameParam::EquipLevelMax();
        auto rarity = static_cast<size_t>(view.equip->GetParam(ParamEquip::RARITY));
        int32_t top =
            view.equip->GetParam(ParamEquip::STRENGH_TYPE) != 1 && rarity < levels.size() ? levels[rarity] : 1;
        std::string level = GameMessage::GetComMes(common_LevelNum, {view.owned->GetParam(OwnerEquip::LEVEL)});
        view.level = GameMessage::GetComMes(common_TextSizeMsg,
                                            {LEVEL_SIZE, GameMessage::GetComMes(common_NowAndMax, {level, top})});
    } else if (m_EquipId < 0 && m_pEquipId > 0) {
        view.equip = GameParam::GetEquipFromDataId(m_pEquipId);
    } else {
        view.emptySlot = m_EquipId == 0 || m_pEquipId == 0;
    }
    Draw(view);
}

void CardItemLayout::SetSkillIcon(int32_t image_id) {
    if (m_RootLayout) ShowImage(*m_RootLayout, "res_item", true);
    LayoutCache::GetIconSkill(image_id, m_Image);
}
void CardItemLayout::SetRaycastTarget(bool flg) {
    if (!m_RootLayout || !m_RootLayout->Root()) return;
    for (auto* part : m_RootLayout->Root()->GetAllBelow<Graphic>()) part->SetRaycastTarget(flg);
}
void CardItemLayout::SetBtnRaycastTarget(bool active) {
    if (m_RootLayout) m_RootLayout->SetBtnRaycastTarget("con_btn_00", active);
}
void CardItemLayout::DispBlank() {
    if (m_RootLayout) DrawReward(0);
}

// --- Touch

void CardItemLayout::SetTouchCharaStatusOpen(bool setFlg) {
    m_TouchCharaStatusOpen = setFlg;
    if (m_IsStarted) m_RootLayout->SetButtonEnableTouch(eUiBtnType::Btn00, setFlg);
}
void CardItemLayout::SetBtnAct(std::function<void(int32_t)> act) {
    m_BtnTouchAct = std::move(act);
    if (m_RootLayout) m_RootLayout->SetButtonEnableTouch(eUiBtnType::Btn00, true);
}
void CardItemLayout::Held(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
    if (!m_GageLayout) return;
    if (!m_IsReadyLayout) m_IsReadyLayout = m_GageLayout->NestInto(m_RootLayout);
    auto* update = dynamic_cast<const UiButtonAnimeUpdateEventArgs*>(&args);
    if (!m_TouchCharaStatusOpen || !update || !m_GageLayout->Hold(sender, update->Stat(), m_UiCardLongPressTimer))
        return;
    Ptr<CardGageLayout> gage = m_GageLayout;
    StatusOpen();
    gage->ShowEmpty();
}

void CardItemLayout::StatusOpen() {
    using eCanvasType = GameUpdateTypes::eCanvasType;
    auto* items = MenuUiStatusItem::Instance();
    auto* equips = MenuBaseUiStatusEquip::Instance();
    if (m_ItemId > MAG_STONE_ITEM && m_ItemId != MONEY_ITEM) {
        if (items) items->Open(m_ItemId, false, eCanvasType::OVER, m_isQuestInfo);
    } else if (equips && m_pEquipId >= 1) {
        equips->Open(m_pEquipId, true, eCanvasType::OVER, false, false, false, false, false, m_EquipLevel,
                     m_EquipAbilityLevel);
    } else if (equips && m_EquipId >= 1) {
        equips->Open(m_EquipId, false, eCanvasType::OVER, m_isEquipSellBtn, m_isEquipStrBtn, m_isEquipEquBtn,
                     m_isReleasePotentialBtn, true, 1, 0);
    }
}

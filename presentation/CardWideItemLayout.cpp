/*
 * Draws plates and stamps on a wide card, and runs that card either as a plain object or as a
 * form. Both users keep an item id with its parameters and hand them to the shared Draw once their
 * layout is ready. The plain card becomes ready when its gauge could be nested, which it tries
 * from the button's update; the form waits in its job until the layout is initialised. Items set
 * earlier are only remembered: the form draws them by itself, while the plain card leaves that to
 * its ready callback.
 */
#include "presentation/CardWideItemLayout.h"

#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "features/home/MenuHomeStack.h"
#include "features/status/StatusWindows.h"
#include "presentation/CardRank.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
constexpr const char *PLATE = "img_res_plate_assets", *STAMP = "img_res_stamp_assets", *RIM = "img_res_plate_fr",
                     *EMBLEM = "img_res_plate_rank";
// The groups around the two images, which have the same names.
void ShowGroup(GameUiObject& card, const std::string& name, bool shown) {
    card.SetLayerDisp("sub_res_card_item_" + name, shown);
}
}  // namespace

bool CardWideItemFace::IsTarget(const ParamItem& item) {
    int32_t kind = item.GetParam(ParamItem::TYPE);
    return kind == eItemKind::STAMP || kind == eItemKind::EVENT_PLATE;
}

void CardWideItemFace::Draw(GameUiObject& card, const ParamItem& item, eEmblem emblem) {
    card.SetActive(true);
    if (!IsTarget(item)) return;
    bool stamp = item.GetParam(ParamItem::TYPE) == eItemKind::STAMP;
    // The meaning of the EFFICACY values depends on the kind: the first is the picture for both,
    // the other two are rim and emblem for a plate alone.
    int32_t picture = item.GetParam(ParamItem::EFFICACY1);
    if (stamp)
        LayoutCache::GetStamp(picture, card.GetRawImageEx(STAMP));
    else
        LayoutCache::GetPlateTexture(picture, card.GetRawImageEx(PLATE));
    ShowImage(card, STAMP, stamp);
    ShowImage(card, PLATE, !stamp);
    // Zero stands for none. A stamp gets zero for both, which hides groups left over from a plate
    // drawn on the same card.
    int32_t rim = stamp ? 0 : item.GetParam(ParamItem::EFFICACY2),
            rank = stamp ? 0 : item.GetParam(ParamItem::EFFICACY3);
    ShowGroup(card, RIM, rim > 0);
    // A plate with rank 2 and no rim shows its emblem under OWN but not under WITH_RIM.
    ShowGroup(card, EMBLEM, rank > 0 && (emblem == eEmblem::OWN || rim > 0));
    if (rim > 0) card.SetTextureSlice(RIM, "img_res_plate_fr_" + ToText(rim));
    if (rank > 0) card.SetTextureSlice(EMBLEM, "img_res_plate_rank_" + ToText(rank));
}
// Empties both images, as it is not told which of them was drawn last.
void CardWideItemFace::Clear(GameUiObject* card) {
    if (!card) return;
    for (auto* name : {PLATE, STAMP})
        if (auto* image = card->GetRawImageEx(name)) image->SetTexture(nullptr);
}

// --- As a plain card

void CardWideItemLayout::InitLayout(Ptr<GameUiObject> obj) {
    m_IsInitReady = false;
    m_RootLayout = obj ? obj : GameUiObject::Create(LAYOUT_PATH, GameUiObject::eCanvasType::NONE);
    m_GageLayout = New<CardGageLayout>();
    m_GageLayout->SetLayout();
    m_RootLayout->SetButtonEnableTouch(eUiBtnType::Btn00, m_TouchCharaStatusOpen);
    auto* button = m_RootLayout->GetButton(eUiBtnType::Btn00);
    // Readiness is found out in the button's update, so a layout without this button never becomes
    // ready and never calls m_InitAct.
    if (!button) return;
    // The callbacks stay with the button and may run after this card is gone, hence the test of
    // self in each.
    auto self = Ref<CardWideItemLayout>(this);
    button->SetCallbackAnimEnd([self](UiButtonAnimeBase*, const UiButtonAnimeEventArgs&) {
        if (!self) return;
        // The action is copied before the call, so it may replace or clear m_BtnTouchAct while it
        // runs.
        if (auto act = self->m_BtnTouchAct)
            act();
        else
            self->StatusOpen();
    });
    button->SetCallbackUpdate([self](UiButtonAnimeBase*, const UiButtonAnimeEventArgs&) {
        // A gauge that cannot be nested yet is tried again at the next update; once it is in, the
        // flag ends the attempts.
        if (!self || self->m_IsInitReady || !self->m_GageLayout || !self->m_GageLayout->NestInto(self->m_RootLayout))
            return;
        // Set before the callback, so that a SetRewardItem called from there draws at once.
        self->m_IsInitReady = true;
        if (self->m_InitAct) self->m_InitAct(self);
    });
}
void CardWideItemLayout::SetCallbackInitLayout(Callback callback) {
    // A late caller is served immediately. The callback is kept all the same and runs again after
    // another InitLayout.
    if (m_IsInitReady && callback) callback(this);
    m_InitAct = std::move(callback);
}
void CardWideItemLayout::ReleaseLayout() {
    // The members are emptied before the objects are released, so nothing reached from the release
    // finds a half-released layout here.
    if (auto released = std::exchange(m_RootLayout, nullptr)) released->SetRelease();
    if (auto gage = std::exchange(m_GageLayout, nullptr)) gage->ReleaseLayout();
    m_IsInitReady = false;
}

void CardWideItemLayout::SetItemNumText(const std::string& txt) {
    if (!m_RootLayout) return;
    m_RootLayout->SetText(0, txt);
    m_RootLayout->SetTextBestFit(0, true);
}
void CardWideItemLayout::SetRewardItem(int32_t kind, int32_t id) {
    if (kind != eRewardKind::ITEM) return;
    m_ItemId = id;
    // An id of 0 or less keeps the old parameters, but SetItemTexture looks at the id too and
    // hides the card.
    if (id > 0) {
        m_ItemParam = GameParam::GetItemFromDataId(id);
        if (!IsTarget(*m_ItemParam)) return;
    }
    if (m_IsInitReady) SetItemTexture();
}
void CardWideItemLayout::SetItemTexture() {
    if (!m_RootLayout) return;
    if (m_ItemId < 1 || !m_ItemParam) return m_RootLayout->SetActive(false);
    Draw(*m_RootLayout, *m_ItemParam, eEmblem::OWN);
}

void CardWideItemLayout::SetBtnAct(std::function<void()> act) {
    m_BtnTouchAct = std::move(act);
    // An empty action also switches touch off, so the button does not fall back to StatusOpen by
    // this way.
    if (m_RootLayout) m_RootLayout->SetButtonEnableTouch(eUiBtnType::Btn00, m_BtnTouchAct != nullptr);
}
void CardWideItemLayout::SetTouchItemStatusOpen(bool setFlg) {
    m_TouchCharaStatusOpen = setFlg;
    // A ready card has a root, since ReleaseLayout clears the two together.
    if (m_IsInitReady) m_RootLayout->SetButtonEnableTouch(eUiBtnType::Btn00, setFlg);
}
void CardWideItemLayout::StatusOpen() {
    // The item window is created only if neither window exists. If just the equipment window does,
    // the lookup below finds nothing and the touch has no effect.
    if (!MenuUiStatusItem::Instance() && !MenuBaseUiStatusEquip::Instance()) {
        auto home = MenuMan::FindStackType<MenuHomeStack>();
        if (!home) return;
        home->CreateItemStatusInstance();
    }
    auto* window = MenuUiStatusItem::Instance();
    if (!window) return;
    int32_t id = m_ItemParam ? m_ItemParam->GetParam(ParamItem::DATA_ID) : m_ItemId;
    // With parameters the window opens for whatever id they hold. With a bare id, 2 opens it,
    // while 1 and 5 do not.
    if (m_ItemParam || (id > 1 && id != 5)) window->Open(id, false, GameUpdateTypes::eCanvasType::OVER, false);
}

// --- As a form

CardWideItemLayoutForm* CardWideItemLayoutForm::InitLayout(Ptr<GameUiObject> obj) {
    m_RootLayoutObj = std::move(obj);
    m_IsReadyLayout = false;
    // Only arms the job; the other InitLayout follows from JobExec once the layout has loaded.
    m_Mode = MODE::INIT;
    return this;
}
void CardWideItemLayoutForm::JobExec() {
    if (m_Mode != MODE::INIT || !m_RootLayoutObj || !m_RootLayoutObj->ChkInitLayout()) return;
    InitLayout();
    m_Mode = MODE::IDLE;
}
void CardWideItemLayoutForm::InitLayout() {
    m_IsReadyLayout = true;
    // Without an item the layout is left as it is, not hidden.
    if (m_ItemId > 0) SettingTexture();
}
void CardWideItemLayoutForm::SetItemId(int32_t id) {
    m_ItemId = id;
    // For 0 or less the old parameters stay, and SettingTexture hides the card because of the id.
    if (id > 0) m_ItemParam = GameParam::GetItemFromDataId(id);
    if (m_IsReadyLayout) SettingTexture();
}
void CardWideItemLayoutForm::SetRewardItem(int32_t kind, int32_t id) {
    if (kind != eRewardKind::ITEM) return;
    m_ItemParam = GameParam::GetItemFromDataId(id);
    if (IsTarget(*m_ItemParam)) m_ItemId = id;
    if (m_IsReadyLayout) SettingTexture();
}
void CardWideItemLayoutForm::SettingTexture() {
    if (!m_RootLayoutObj) return;
    if (m_ItemId < 1 || !m_ItemParam) return m_RootLayoutObj->SetActive(false);
    Draw(*m_RootLayoutObj, *m_ItemParam, eEmblem::WITH_RIM);
}
void CardWideItemLayoutForm::Destroy() {
    // The images are reached through the root, so they must be emptied before it is let go. IDLE
    // then keeps the job from starting on it again.
    Clear(m_RootLayoutObj);
    m_RootLayoutObj = nullptr;
    m_Mode = MODE::IDLE;
    FormBase::Destroy();
}

#include "features/shop/ShopPanelForm.h"

#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "features/status/MenuBaseUiStatusEquip.h"
#include "features/status/MenuUiStatusItem.h"
#include "features/status/MenuUiStatusUnit.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "presentation/RewardCard.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

using Btn = eUiBtnType_;

namespace {
constexpr const char *LABEL = "img_m_store_label", *LABEL_EFFECT = "img_m_store_label_ef",
                     *LABEL_ANIM = "sw_anim_m_store_label_img_m_store_label_ef",
                     *BOUGHT = "sub_m_store_panel_other_set_m_store_panel_txt",
                     *VIP_TEXT = "sw_set_m_store_panel_vip_set_m_store_panel_pick_txt_vip";
constexpr int32_t SCOUT_ARENA_SHOP = 22;
enum eText { NAME, PERIOD, NOTE, PRICE, REMAINING, BOUGHT_TEXT };

std::string Comma(int64_t number) { return UtilGame::GetNumberMsgComma(number); }
}  // namespace

// --- What all panels share

void ShopPanelBaseForm::Setup(Ptr<GameUiObject> obj, Ptr<CardItemLayout> item, Ptr<CardILayout> unit) {
    m_UiObj = std::move(obj), m_ItemLayout = std::move(item), m_UnitLayout = std::move(unit);
    m_ItemLayout->SetRaycastTarget(false);
    m_UnitLayout->SetRaycastTarget(false);
    m_UiObj->SetAddLayout("res_card_item", m_ItemLayout->RootLayout());
    m_UiObj->SetAddLayout("res_card_item", m_UnitLayout->RootLayout());
}

bool ShopPanelBaseForm::IsReady() {
    const auto made = [](auto& card) { return card && card->RootLayout() && card->RootLayout()->ChkInitLayout(); };
    return m_UiObj && m_UiObj->ChkInitLayout() && made(m_ItemLayout) && made(m_UnitLayout);
}

void ShopPanelBaseForm::JobExec() {
    if (!m_UiObj) return;
    if (m_Mode == MODE::INIT) {
        m_UiObj->SetActive(true);
        m_UiObj->OnClick(Late(this, &ShopPanelBaseForm::CallBackBtnDecideLayout));
        m_Mode = MODE::BTN_INIT;
    } else if (m_Mode == MODE::BTN_INIT && IsReady()) {
        PanelInitLayout();
        for (auto& button : m_UiObj->ButtonList())
            if (button) BtnInitLayout(button->UiBtnType());
        m_Mode = MODE::IDLE;
    }
}

void ShopPanelBaseForm::SetActive(bool active) {
    for (auto* part : {m_UiObj.Get(), Banner()})
        if (part) part->SetRaycastTargetTemp(active);
}
void ShopPanelBaseForm::SetButtonEnableTouch(bool enable) {
    if (auto* banner = Banner())
        enable ? banner->SetButtonTouchEnableTempRecover() : banner->SetButtonTouchEnableTempOff();
    if (!m_UiObj) return;
    for (auto& button : m_UiObj->ButtonList())
        if (button) button->SetButtonRaycastTarget(enable);
}
void ShopPanelBaseForm::Destroy() {
    m_Mode = MODE::IDLE;
    FormBase::Destroy();
}

void ShopPanelBaseForm::SetSaleLabel(GameUiObject* obj, int32_t word) {
    static constexpr const char* SLICES[] = {"03", "04", "01", "00", "02", "05", "13", "10", "11", "12"};
    if (!obj) return;
    if (word != eSalesWord::NONE) obj->SetSibilingLayerAnime(LABEL_ANIM, "s_00", "e_00", true);
    for (const char* part : {LABEL, LABEL_EFFECT}) {
        obj->SetImageDisp("layer", word != eSalesWord::NONE, part);
        if (word >= 0 && word < static_cast<int32_t>(std::size(SLICES)))
            obj->SetTextureSlice("layer", std::string("img_m_store_label_") + SLICES[word], part);
    }
}

void ShopPanelBaseForm::SetSoldOut(GameUiObject& panel, bool soldOut) {
    panel.SetLayerColor("panel_color", soldOut ? Color{0.5f, 0.5f, 0.5f, 1} : Color{1, 1, 1, 1});
    if (auto* button = panel.GetButton(Btn::Btn00)) soldOut ? button->ForceOffNoEnable(false) : button->ForceOffIdle();
}
void ShopPanelBaseForm::RequestPicture(const std::string& kind, int32_t iconId, ComImageLoad::CallBack set) {
    ComImageLoad::SetRequest("res_mtrl_store_" + kind + (kind.empty() ? "" : "_") + ToTextPadded(iconId, 4) + ".png",
                             std::move(set));
}

// --- Rules of a panel

std::optional<int32_t> ShopNormalPanelForm::SalesWord(const sShopList& product) {
    using W = eSalesWord;
    static constexpr int32_t WORDS[] = {W::NONE, W::SALE, W::FIRST, W::PERIOD, W::CAMEBACK};
    switch (product.limitedType) {
        case eLimitedType::DAY:
            return W::ONE_DAY;
        case eLimitedType::MONTH:
            return W::ONE_MONTH;
        case eLimitedType::WEEK:
            return W::ONE_WEEK;
        default:
            break;
    }
    if (product.possessionFlg == 1) return W::AlREADY_POSSESSING;
    if (product.saleType < 0 || product.saleType >= static_cast<int32_t>(std::size(WORDS))) return {};
    return WORDS[product.saleType];
}

bool ShopNormalPanelForm::ShowsPeriod(const sShopList& product) {
    constexpr int32_t PERIOD_SALE = 3;
    if (DateTimeExtension::isDefaultValue(product.showEndDate)) return false;
    const int32_t kind = product.shopKind - 1;
    return product.limitedType == eLimitedType::MONTH || product.saleType == PERIOD_SALE ||
           (kind >= eShopKind::EVENT_01 && kind <= eShopKind::EVENT_06) || kind == eShopKind::ADVENT ||
           kind == eShopKind::SPARE_01 || kind == eShopKind::EVENT_07;
}

std::string ShopNormalPanelForm::Name(const sShopList& product) {
    constexpr int32_t NAME_MAX_UNITS = 11;
    const std::string& name = product.shopLineupName;
    if (product.rewardKind == eRewardKind::MONEY)
        return ComMes(common_ShopMoneyTitle, {name, Comma(product.rewardCount)});
    if (product.shopKind == SCOUT_ARENA_SHOP && Units(name) > NAME_MAX_UNITS)
        return CutUnits(name, NAME_MAX_UNITS - 1) + "…";
    return name;
}

void ShopNormalPanelForm::ShowReward(const sShopList& product, CardILayout& unit, CardItemLayout& item) {
    const bool isChara = product.rewardKind == eRewardKind::CHARA;
    const std::string count = RewardCount(product.rewardKind, product.rewardCount, product.rewardValue);
    unit.RootLayout()->SetActive(isChara);
    item.RootLayout()->SetActive(!isChara);
    if (isChara) {
        unit.SetUnitId(product.rewardValue, CardILayout::eDispLeaderType::NONE, product.shopKind == SCOUT_ARENA_SHOP);
        unit.SetPicture();
        unit.RootLayout()->SetText(2, count);
    } else {
        item.SetRewardItem(product.rewardKind, product.rewardValue);
        item.SetItemNumTxt(count);
    }
}

// --- The panel

ShopNormalPanelForm::ShopNormalPanelForm() : m_PayItemIcon(New<CardItemLayout>()) {
    m_PanelSize = {400, 183};
    m_PayItemIcon->SetLayout();
}
bool ShopNormalPanelForm::IsReady() {
    return ShopPanelBaseForm::IsReady() && m_PayItemIcon && m_PayItemIcon->RootLayout()->ChkInitLayout();
}
void ShopNormalPanelForm::Destroy() {
    UtilGame::SafeRelease(m_PayItemIcon);
    UtilGame::SafeRelease(_vipBanner);
    ShopPanelBaseForm::Destroy();
}

void ShopNormalPanelForm::PanelInitLayout() {
    m_UiObj->SetImageDisp("col", false);
    m_UiObj->SetInOutLayer("sub_m_store_panel_other_set_m_store_panel_other");
    m_PayItemIcon->SetRaycastTarget(false);
    m_UiObj->SetAddLayout("res_card_item_01", m_PayItemIcon->RootLayout());
    m_UiObj->SetSibilingLayerAnime(LABEL_ANIM, "s_00", "e_00", true);
    m_UiObj->SetTextBestFit(PRICE, true, 28, 24);
}
void ShopNormalPanelForm::BtnInitLayout(eUiBtnType type) {
    if (type != Btn::Btn00) return;
    m_UiObj->GetButton(type)->SetCallbackUpdate(
        [self = Ref(this)](UiButtonAnimeBase* button, const UiButtonAnimeEventArgs& args) {
            if (auto* update = dynamic_cast<const UiButtonAnimeUpdateEventArgs*>(&args); self && update)
                self->Held(button, update->Stat());
        });
}

bool ShopNormalPanelForm::SetItem(const ScrollValue& item) {
    auto* product = item.Get<std::shared_ptr<sShopList>>();
    if (!product || !*product) return false;
    m_ProductData = *product;
    if (ShowsBanner()) {
        SetVipBanner();
    } else {
        TextSetting();
        TextureSetting();
        BuyBtnUpdate();
    }
    return true;
}

void ShopNormalPanelForm::TextSetting() {
    const auto& product = *m_ProductData;
    m_UiObj->SetText(NAME, Name(product));
    m_UiObj->SetText(NOTE, "");
    m_UiObj->SetText(
        PERIOD, ShowsPeriod(product)
                    ? ComMes(common_WarningTextColor, {DateTimeExtension::GetRestTimeString_HH_MM(product.showEndDate)})
                    : "");
    const bool known = product.priceType >= ePriceType::STONE && product.priceType <= ePriceType::TOKU;
    m_UiObj->SetText(PRICE, known ? Comma(product.price) : ComMes(common_ShopProductPrice, {Comma(product.price)}));
    m_UiObj->SetText(BOUGHT_TEXT, ComMes(common_ShopBought));
}

void ShopNormalPanelForm::TextureSetting() {
    const auto& product = *m_ProductData;
    ShowReward(product, *m_UnitLayout, *m_ItemLayout);
    static constexpr int32_t CURRENCIES[] = {eRewardKind::NONE, eRewardKind::MAG_STONE, eRewardKind::MONEY,
                                             eRewardKind::ITEM, eRewardKind::TOKU};
    if (product.priceType > 0 && product.priceType < static_cast<int32_t>(std::size(CURRENCIES)))
        m_PayItemIcon->SetRewardItem(CURRENCIES[product.priceType], product.useItemId);
    SetSaleLabel(m_UiObj);
    m_UiObj->SetLayerDisp(BOUGHT, product.vipGoodsType != 0 && product.remainingCount == 0);
}

void ShopNormalPanelForm::SetSaleLabel(GameUiObject* obj) {
    if (auto word = SalesWord(*m_ProductData)) ShopPanelBaseForm::SetSaleLabel(obj, *word);
}

void ShopNormalPanelForm::BuyBtnUpdate() {
    const auto& product = *m_ProductData;
    const bool soldOut = product.remainingCount == 0;
    m_UiObj->SetText(REMAINING,
                     product.remainingCount >= 0 ? ComMes(common_ShopReamingNum, {Comma(product.remainingCount)}) : "");
    SetSoldOut(*m_UiObj, soldOut);
    if (soldOut)
        ShopPanelBaseForm::SetSaleLabel(
            m_UiObj, product.possessionFlg == 1 ? eSalesWord::AlREADY_POSSESSING : eSalesWord::SOLD_OUT);
}

void ShopNormalPanelForm::CallBackBtnDecideLayout(eUiBtnType type) {
    if (type != Btn::Btn00 || !m_ProductData) return;
    auto& act = m_ProductData->vipGoodsType == eVipGoods::BANNER ? ShopVipBannerCallback : ShopProductBuyReqFunc;
    if (act) act(m_ProductData->listIndex);
}

// --- What is known of it shows while its button is held

void ShopNormalPanelForm::Held(UiButtonAnimeBase* button, UiButtonTypes::eState state) {
    if (!m_ProductData || !m_ItemLayout || !m_UnitLayout) return;
    const bool isChara = m_ProductData->rewardKind == eRewardKind::CHARA;
    auto gauge = isChara ? m_UnitLayout->m_GageLayout : m_ItemLayout->m_GageLayout;
    auto* card = isChara ? m_UnitLayout->RootLayout() : m_ItemLayout->RootLayout();
    if (!gauge || !gauge->NestInto(card) || !gauge->Hold(button, state, m_UiCardLongPressTimer)) return;
    OpenDetails();
    gauge->ShowEmpty();
}

void ShopNormalPanelForm::OpenDetails() {
    using On = GameUpdateTypes::eCanvasType;
    const auto& product = *m_ProductData;
    const bool arena = product.shopKind == SCOUT_ARENA_SHOP;
    if (product.rewardKind == eRewardKind::CHARA) {
        constexpr int32_t ARENA_LEVEL = 100, ARENA_AWAKE = 4;
        if (auto* window = MenuUiStatusUnit::Instance())
            window->Open(product.rewardValue, arena ? ARENA_LEVEL : 1, On::OVER, arena ? ARENA_AWAKE : 0,
                         arena ? ARENA_AWAKE : 0, arena, false);
    } else if (product.rewardKind == eRewardKind::EQUIP) {
        if (auto* window = MenuBaseUiStatusEquip::Instance())
            window->Open(product.rewardValue, true, On::OVER, false, false, false, false, false, 1,
                         UtilGame::IsValidEquipAbility(product.rewardValue));
    } else if (auto* window = MenuUiStatusItem::Instance()) {
        window->Open(m_ItemLayout->GetItemId(), false, On::OVER, true);
    }
}

// --- The banner of a pass

void ShopNormalPanelForm::CreateVipBanner() {
    if (_vipBanner) return;
    _vipBanner =
        GameUiObject::Create("Layout/m_store/sub_m_store_panel_vip_layout_root", GameUiObject::eCanvasType::NONE);
    _vipBanner->SetCallbackInitLayout([self = Ref(this)](UiMenuBase*, const UiMenuEventArgs&) {
        if (!self || !self->_vipBanner) return;
        self->_vipBanner->SetInOutLayer("sub_m_store_panel_vip_set_m_store_panel_vip");
        self->_vipBanner->AfterClick([self](auto*, auto& args) {
            if (self) self->CallBackBtnDecideLayout(args.BtnType());
        });
    });
}

void ShopNormalPanelForm::SetVipBanner() {
    if (!_vipBanner) return;
    RequestPicture("pick", m_ProductData->iconId, [self = Ref(this)](const TexturePtr& picture) {
        if (!self || !self->_vipBanner || !picture) return;
        for (const char* image : {"btn", "btn_ef"}) self->_vipBanner->SetTextureChange(image, picture, "layer");
    });
    const bool soldOut = m_ProductData->remainingCount == 0;
    _vipBanner->SetBtnText(Btn::Btn01, ComMes(common_ShopVipDetailButtonText));
    SetSoldOut(*_vipBanner, soldOut);
    SetSaleLabel(_vipBanner);
    _vipBanner->SetLayerDisp(VIP_TEXT, soldOut);
    if (soldOut) _vipBanner->SetText(1, ComMes(common_ShopVipBannerRepurchaseDayFormat, {1}));
    // Also a pass that was bought already can be looked at.
    _vipBanner->SetButtonForceOff(Btn::Btn00, true);
}

// --- Places in the lists

void ShopPanelCell::Create(const ScrollValue& option) {
    auto* argument = option.Get<ShopArgument>();
    m_PanelForm = argument ? argument->GetFormFunc() : nullptr;
    if (m_PanelForm) m_UiObject = m_PanelForm->UiObject();
}
bool ShopPanelCell::IsReady() {
    if (!m_PanelForm || !m_PanelForm->IsReady()) return !m_PanelForm;
    m_Size = m_PanelForm->PanelSize();
    return true;
}
void ShopPanelCell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) {
    if (m_UiObject) m_UiObject->ResetScale();
    UiScrollCell::ConnectScroll(scrollSupport, offsetX, offsetY);
}

void ShopPanelCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    if (!m_PanelForm) return;
    if (!m_PanelForm->SetItem(item)) return Hide();
    auto* banner = m_PanelForm->Banner();
    const bool isBanner = m_PanelForm->ShowsBanner();
    m_Size = isBanner ? Vec2{100, 190} : m_PanelForm->PanelSize();
    if (banner) banner->SetActive(isBanner);
    m_UiObject->SetActive(!isBanner);
    if (isBanner) {
        if (banner) UpdateOffset(scrollRect, banner->Root(), 0, offsetY);
        return;
    }
    m_UiObject->SetTextureSlice("img_m_store_panel", m_PanelForm->Back());
    m_UiObject->SetTextureSlice("layer", m_PanelForm->Back(), "btn_ef", "con_btn_00");
    UpdateOffset(scrollRect, offsetX, offsetY);
}
void ShopPanelCell::Hide() {
    UiScrollCell::Hide();
    if (auto* banner = m_PanelForm ? m_PanelForm->Banner() : nullptr) banner->SetActive(false);
}
void ShopPanelCell::SetTouchActive(bool active) {
    if (m_PanelForm) m_PanelForm->SetButtonEnableTouch(active);
}
void ShopPanelCell::StartInAnim() {
    if (!m_PanelForm) return;
    for (auto* part : {m_PanelForm->Banner(), m_UiObject.Get()})
        if (part) part->SetInOutAnimReq("s_00", "e_00");
}
bool ShopPanelCell::isPlayAnim() {
    return m_UiObject && m_UiObject->GetActive() && m_UiObject->ChkInOutAnimPlayingAll();
}

void ShopSalePanelCell::Create(const ScrollValue&) {
    m_UiObject = CreateUi("Layout/m_store/sub_m_store_panel_pick_layout_root");
}
bool ShopSalePanelCell::IsReady() {
    if (!UiScrollCell::IsReady()) return false;
    if (std::exchange(m_IsInit, true)) return true;
    m_UiObject->SetImageDisp("col", false);
    m_UiObject->SetInOutLayer("sub_m_store_panel_pick_set_m_store_panel_pick");
    m_UiObject->SetInOutAnimReq("s_00", "s_00");
    for (const char* text : {"sw_anim_m_store_panel_pick_txt_01_set_m_store_panel_pick_txt_01",
                             "sw_set_m_store_panel_pick_set_m_store_panel_pick_txt_02"})
        m_UiObject->SetLayerDisp(text, false);
    return true;
}

void ShopSalePanelCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* product = item.Get<Item>();
    if (!product || !*product || !m_UiObject) return;
    m_Param = *product;
    const bool soldOut = m_Param->remainingCount == 0;
    ShopPanelBaseForm::SetSoldOut(*m_UiObject, soldOut);
    if (soldOut) {
        SetSaleLabel(eSalesWord::SOLD_OUT);
    } else {
        auto plain = *m_Param;
        plain.possessionFlg = 0;
        if (auto word = ShopNormalPanelForm::SalesWord(plain); word && *word != eSalesWord::CAMEBACK)
            SetSaleLabel(*word);
    }
    ShopPanelBaseForm::RequestPicture("pick", m_Param->iconId,
                                      [self = Ref(this), shown = m_Param](const TexturePtr& picture) {
                                          if (!self || !self->m_UiObject || self->m_Param != shown) return;
                                          for (const char* image : {"btn", "btn_ef"})
                                              if (picture) self->m_UiObject->SetTextureChange(image, picture, "layer");
                                          self->m_UiObject->SetActive(true);
                                      });
    UpdateOffset(scrollRect, offsetX, offsetY);
}
void ShopSalePanelCell::SetSaleLabel(int32_t word) {
    ShopPanelBaseForm::SetSaleLabel(m_UiObject, word);
    if (word != eSalesWord::ONE_WEEK) return;
    for (const char* part : {LABEL, LABEL_EFFECT}) m_UiObject->SetTextureSlice("layer", "img_m_store_label_XX", part);
}

void ShopSalePanelCell::SetClickEvent(ClickEvent onClick) {
    m_UiObject->OnClick([self = Ref(this), onClick = std::move(onClick)](auto*, auto&) {
        if (self && self->m_Param) onClick(self->m_Param->listIndex);
    });
}
void ShopSalePanelCell::SetTouchActive(bool active) {
    if (m_UiObject) m_UiObject->SetRaycastTargetTemp(active);
}
void ShopSalePanelCell::SetButtonEnableTouch(bool enable) {
    for (auto& button : m_UiObject->ButtonList())
        if (button) button->SetButtonRaycastTarget(enable);
}
void ShopSalePanelCell::StartInAnim() { m_UiObject->SetInOutAnimReq("s_00", "e_00"); }
bool ShopSalePanelCell::isPlayAnim() { return m_UiObject->GetActive() && m_UiObject->ChkInOutAnimPlayingAll(); }

#include "features/shop/ShopCashPanelForm.h"

#include <algorithm>

#include "data/GameClock.h"
#include "data/GameDefine.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "ui/GameUiObject.h"
#include "ui/OfferWall.h"
#include "ui/UiButtonAnimeBase.h"

using Btn = eUiBtnType_;

namespace {
constexpr const char *PASS_LINE[] = {"sw_anim_m_store_panel_pick_txt_01_set_m_store_panel_pick_txt_01",
                                     "sw_set_m_store_panel_pick_set_m_store_panel_pick_txt_02"},
                     *BOUGHT = "sub_m_store_panel_dia_set_m_store_panel_txt";
enum eText { NAME, DETAIL, PERIOD, PRICE, REMAINING, BOUGHT_TEXT };
std::string Comma(int64_t number) { return UtilGame::GetNumberMsgComma(number); }
}  // namespace

// --- Rules of a panel

std::string ShopCashPanelForm::Name(const sChargeList& product) {
    std::string name = product.shopLineupName;
    const size_t plus = name.find('+');
    if (plus == std::string::npos || plus == 0) return name;
    return name.insert(plus, "<size=22><color=#fff000>") + "</color></size>";
}

std::string ShopCashPanelForm::Period(const sChargeList& product) {
    enum { UNTIL_DATE = 3, HOURS_LEFT };
    if (DateTimeExtension::isDefaultValue(product.showEndDate)) return {};
    if (product.saleType == HOURS_LEFT)
        return ComMes(common_WarningTextColor, {DateTimeExtension::GetRestTimeString_HH_MM(product.showEndDate)});
    if (product.saleType == UNTIL_DATE)
        return ComMes(common_WarningTextColor,
                      {ComMes(common_ShopLimit, {DateTimeExtension::ToStringYYYYMMDDHHMM(product.showEndDate)})});
    return {};
}

ShopCashPanelForm::ePass ShopCashPanelForm::PassState(const sChargeList& product, int32_t lastDays) {
    if (product.limitedCount < 0 || !product.couponActiveFlg) return ePass::NONE;
    if (product.buyFlag == 1) return ePass::ON_SALE;
    return product.limitedCount - lastDays >= 1 ? ePass::RUNS : ePass::SOON;
}

std::optional<int32_t> ShopCashPanelForm::Word() const {
    sShopList same;
    same.limitedType = m_ProductData->limitedType, same.saleType = m_ProductData->saleType;
    return ShopNormalPanelForm::SalesWord(same);
}

const char* ShopCashPanelForm::Back() const {
    return m_ProductData->vipGoodsType != eVipGoods::NONE ? "img_m_store_panel_dia_3"
           : m_ProductData->saleType != 0                 ? "img_m_store_panel_dia_2"
                                                          : "img_m_store_panel_dia_1";
}

// --- The panel

bool ShopCashPanelForm::IsReady() {
    return ShopPanelBaseForm::IsReady() && (!m_PassPortObj || m_PassPortObj->ChkInitLayout());
}
void ShopCashPanelForm::Destroy() {
    UtilGame::SafeRelease(m_PassPortObj);
    ShopPanelBaseForm::Destroy();
}
void ShopCashPanelForm::SetButtonEnableTouch(bool enable) {
    ShopPanelBaseForm::SetButtonEnableTouch(enable);
    // The pass may have been bought while its buttons rested.
    if (enable && m_PassPortObj && m_ProductData && ShowsBanner()) UpdatePassportBtnActive();
}

void ShopCashPanelForm::PanelInitLayout() {
    m_UiObj->SetImageDisp("col", false);
    m_UiObj->SetInOutLayer("sub_m_store_panel_dia_set_m_store_panel_dia");
    m_UiObj->SetTextBestFit(PRICE, true, 28, 24);
}

bool ShopCashPanelForm::SetItem(const ScrollValue& item) {
    auto* product = item.Get<std::shared_ptr<sChargeList>>();
    if (!product || !*product) return false;
    m_ProductData = *product;
    m_Counts = false;
    if (ShowsBanner())
        ShowPass();
    else
        TextSetting();
    return true;
}

void ShopCashPanelForm::TextSetting() {
    const auto& product = *m_ProductData;
    const bool soldOut = product.remainingCount == 0, isVip = product.vipGoodsType != eVipGoods::NONE;
    m_UiObj->SetText(NAME, Name(product));
    m_UiObj->SetText(
        DETAIL,
        product.magicStoneFree != 0
            ? ComMes(common_WarningTextColor,
                     {ComMes(common_ShopBuyStoneDetail, {Comma(product.magicStone), Comma(product.magicStoneFree)})})
            : "");
    m_UiObj->SetText(PERIOD, Period(product));
    m_UiObj->SetText(PRICE, product.price < 1 ? ComMes(common_ShopNoahText002) : Comma(product.price) + "円");
    m_UiObj->SetText(REMAINING,
                     product.remainingCount >= 0 ? ComMes(common_ShopReamingNum, {Comma(product.remainingCount)}) : "");
    m_UiObj->SetText(BOUGHT_TEXT, ComMes(common_ShopBought));

    m_UnitLayout->RootLayout()->SetActive(false);
    m_ItemLayout->RootLayout()->SetActive(true);
    m_ItemLayout->SetRewardItem(eRewardKind::MAG_STONE, 0);
    RequestPicture("", product.iconId, [self = Ref(this), shown = m_ProductData](const TexturePtr& picture) {
        if (self && picture && self->m_UiObj && self->m_ProductData == shown)
            self->m_UiObj->SetTextureChange("res_mtrl_store", picture);
    });
    m_UiObj->SetLayerDisp(BOUGHT, isVip && soldOut);
    SetSoldOut(*m_UiObj, soldOut);
    if (auto word = Word()) SetSaleLabel(m_UiObj, *word);
    if (soldOut) SetSaleLabel(m_UiObj, eSalesWord::SOLD_OUT);
    if (product.vipGoodsType == eVipGoods::GOODS) SetSaleLabel(m_UiObj, eSalesWord::VIP);
}

void ShopCashPanelForm::CallBackBtnDecideLayout(eUiBtnType type) {
    if (type != Btn::Btn00 || !m_ProductData) return;
    if (m_ProductData->price != 0) {
        if (ShopProductBuyReqFunc) ShopProductBuyReqFunc(m_ProductData->listIndex);
    } else {
        OfferWall::Open();
    }
}

// --- The pass

void ShopCashPanelForm::SetPassportObject() {
    if (m_PassPortObj) return;
    m_PassPortObj =
        GameUiObject::Create("Layout/m_store/sub_m_store_panel_pick_layout_root", GameUiObject::eCanvasType::NONE);
    m_PassPortObj->SetCallbackInitLayout([self = Ref(this)](UiMenuBase*, const UiMenuEventArgs&) {
        if (!self || !self->m_PassPortObj) return;
        self->m_PassPortObj->SetImageDisp("col", false);
        self->m_PassPortObj->SetInOutLayer("sub_m_store_panel_pick_set_m_store_panel_pick");
        self->m_PassPortObj->AfterClick([self](auto*, auto& args) {
            if (self) self->CallBackBtnDecideLayout(args.BtnType());
        });
    });
}

void ShopCashPanelForm::ShowPass() {
    if (!m_PassPortObj) return;
    RequestPicture("pick", m_ProductData->iconId, [self = Ref(this)](const TexturePtr& picture) {
        if (!self || !self->m_PassPortObj || !picture) return;
        for (const char* image : {"btn", "btn_ef"}) self->m_PassPortObj->SetTextureChange(image, picture, "layer");
    });
    if (auto word = Word()) SetSaleLabel(m_PassPortObj, *word);
    UpdatePassportBtnActive();
}

void ShopCashPanelForm::UpdatePassportBtnActive() {
    const int32_t days = m_ProductData->limitedCount, lastDays = GameDefine::CouponRemainCount();
    const ePass state = PassState(*m_ProductData, lastDays);
    m_PassPortObj->SetLayerDisp(PASS_LINE[0], state == ePass::ON_SALE);
    m_PassPortObj->SetLayerDisp(PASS_LINE[1], state == ePass::RUNS || state == ePass::SOON);
    m_Counts = state == ePass::SOON;
    if (state == ePass::NONE) return;
    SetSoldOut(*m_PassPortObj, state != ePass::ON_SALE);
    if (state == ePass::ON_SALE) {
        m_PassPortObj->SetText(0, ComMes(common_ShopMonthPass001, {days}));
        m_PassPortObj->SetLayerAnime(PASS_LINE[0], "s_00", "e_00", true);
        return;
    }
    SetSaleLabel(m_PassPortObj, eSalesWord::SOLD_OUT);
    if (m_Counts)
        CountPassportText();
    else
        m_PassPortObj->SetText(1, ComMes(common_ShopMonthPass002, {days, days - lastDays}));
}

void ShopCashPanelForm::CountPassportText() {
    const TimeSpan left = m_ProductData->availableData - GameClock::ServerNow();
    if (left.ticks < TimeSpan::SECOND) {
        m_ProductData->buyFlag = 1;
        --m_ProductData->limitedCount;
        SetSaleLabel(m_PassPortObj, eSalesWord::NONE);
        return UpdatePassportBtnActive();
    }
    m_PassPortObj->SetText(
        1, ComMes(common_ShopMonthPass003,
                  {m_ProductData->limitedCount, DateTime(left.ticks % TimeSpan::DAY).ToText("HH:mm:ss")}));
}
void ShopCashPanelForm::JobExec() {
    ShopPanelBaseForm::JobExec();
    if (m_Counts && m_PassPortObj) CountPassportText();
}

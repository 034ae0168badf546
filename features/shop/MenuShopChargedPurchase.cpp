#include "features/shop/MenuShopChargedPurchase.h"

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "features/shop/ShopPanelForm.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"

using Btn = eUiBtnType_;

void MenuShopChargedPurchaseStack::MenuInsert() {
    auto menu = MenuCreate<MenuShopChargedPurchase>();
    menu->m_Item = m_Item, menu->m_onCloseDialog = m_onCloseDialog;
}

void MenuShopChargedPurchase::ResInsert() {
    m_ShopAgeLayoutRes = ResCreate<ShopLayoutRes>()->Setup("Layout/m_store/root_m_store_win_item_buy_layout_root");
}
void MenuShopChargedPurchase::FormInsert() {
    if (!m_ShopAgeLayoutRes->m_UiObject) return;
    auto form = FormCreate<ShopChargedPurchaseLayoutForm>();
    form->m_Item = m_Item, form->OnCloseDialog = m_onCloseDialog;
    form->SetResBase(m_ShopAgeLayoutRes);
}

// --- The window

void ShopChargedPurchaseLayoutForm::SetActive(bool active) {
    auto* window = m_Res ? m_Res->m_UiObject.Get() : nullptr;
    if (window && window->Root()) window->SetRaycastTargetTemp(active);
}

void ShopChargedPurchaseLayoutForm::ContInitStart() {
    auto& window = *m_Res->m_UiObject;
    window.SetActive(true);
    window.SetCanvasType(GameUiObject::eCanvasType::OVER);
    window.SetInOutLayer("root_m_store_win_item_buy_set_m_store_win_item");
    window.AfterClick(Late(this, &ShopChargedPurchaseLayoutForm::Close));
    window.SetBtnText(Btn::Btn00, UiMes(ui_ItemBuy));
    window.SetBtnText(Btn::Cancel, UiMes(ui_ItemBuyCancel));
    ShopPanelBaseForm::RequestPicture("charge", m_Item->iconId, [self = Ref(this)](const TexturePtr& picture) {
        if (self && picture && self->m_Res && self->m_Res->m_UiObject->Root())
            self->m_Res->m_UiObject->SetTextureChange("res_mtrl_store_charge", picture);
    });
    TextSetting();
    GameSound::Instance()->PlaySeSys(eSeSys::WINDOW_OPEN);
    window.SetInOutAnimInReq();
    m_BackKey.Set(Late(this, [this] { Close(Btn::None); }));
}

int32_t ShopChargedPurchaseLayoutForm::Question(const sChargeList& item) {
    return item.couponFlag && item.limitedCount > 0 && item.buyFlag == 1 ? 2589 : 1042;
}

void ShopChargedPurchaseLayoutForm::TextSetting() {
    enum eText { TITLE, NAME, CONTENT, QUESTION, COUNT = 10, RESET, HEADER = 15 };
    auto& window = *m_Res->m_UiObject;
    const int32_t question = Question(*m_Item);
    window.SetText(HEADER, ComMes(common_CWinCommonHdText04));
    window.SetText(TITLE, ComMes(common_ShopBuyConfirmationTitle));
    window.SetText(NAME, m_Item->shopLineupName);
    window.SetText(CONTENT, m_Item->shopLineupDesc == "0" ? "" : m_Item->shopLineupDesc);
    const std::string price = UtilGame::GetNumberMsgComma(m_Item->price);
    window.SetText(
        QUESTION, question == 1042
                      ? ComMes(question, {m_Item->shopLineupName, price})
                      : ComMes(question, {ComMes(common_PassportName2), ComMes(common_PassportContinuingPrivilegesName),
                                          ComMes(common_PassportContinuingPrivilegesAmount), price}));
    window.SetText(RESET, m_Item->limitedType == eLimitedType::DAY     ? ComMes(common_ShopDayReset)
                          : m_Item->limitedType == eLimitedType::MONTH ? ComMes(common_ShopMonthReset)
                                                                       : "");
    window.SetText(COUNT, m_Item->remainingCount >= 1 ? ComMes(common_ShopBuyNum001, {1, m_Item->remainingCount})
                                                      : ComMes(common_ShopBuyNum002, {1}));
}

void ShopChargedPurchaseLayoutForm::Close(eUiBtnType type) {
    if (type == Btn::Scr || std::exchange(m_Closing, true)) return;
    m_decidedBtnType = type;
    m_BackKey.Clear();
    m_Res->m_UiObject->SetInOutAnimOutReq();
}
void ShopChargedPurchaseLayoutForm::ContWaitMain() {
    if (!m_Closing || !m_Res->m_UiObject->ChkInOutAnimOutComp()) return;
    m_StepMainReq = eStepMain::NONE;
    auto closed = OnCloseDialog;
    const eUiBtnType type = m_decidedBtnType;
    MenuMan::MenuStackPop();
    if (closed) closed(type);
}

#include "features/shop/MenuMiniShop.h"

#include "data/messages/GameMessage.h"
#include "features/shop/ShopLayoutRes.h"
#include "features/shop/ShopLineups.h"
#include "features/shop/ShopStoneBreakdown.h"
#include "framework/screen/MenuMan.h"
#include "framework/shell/GameManager.h"
#include "ui/WebViewLayoutStack.h"

using Btn = eUiBtnType_;

void MenuMiniShopStack::MenuInsert() { MenuCreate<MenuMiniShop>(); }

void MenuMiniShop::ResInsert() {
    m_ShopRes = ResCreate<ShopLayoutRes>()->Setup("Layout/m_store/root_m_store_win_dia_layout_root");
}
void MenuMiniShop::FormInsert() {
    if (m_ShopRes->m_UiObject) FormCreate<MiniShopLayoutForm>()->SetResBase(m_ShopRes);
}

void MiniShopLayoutForm::SetRootLayout(ResBase* res) { m_ResLayout = As<ShopLayoutRes>(res); }
void MiniShopLayoutForm::SetActive(bool active) {
    auto* window = m_ResLayout ? m_ResLayout->m_UiObject.Get() : nullptr;
    if (window && window->Root()) active ? window->SetRaycastTargetTempRecover() : window->SetRaycastTargetTempOff();
}

void MiniShopLayoutForm::ContInitStart() {
    enum eText { NOTHING = 0, HEADER = 15 };
    Ref<MiniShopLayoutForm> self = this;
    auto& window = *m_ResLayout->m_UiObject;
    window.SetActive(true);
    window.SetCanvasType(GameUiObject::eCanvasType::OVER);
    window.SetText(HEADER, GameMessage::GetComMes(2396));
    window.SetText(NOTHING, ShopLineups::StonesInWork());
    window.SetBtnText(Btn::Cancel, GameMessage::GetUiMes(3));
    window.SetBtnText(Btn::Btn00, GameMessage::GetUiMes(78));
    window.SetBtnText(Btn::Btn01, GameMessage::GetUiMes(79));
    window.SetButtonCallbackAll({},
                                [self](auto*, auto& args) {
                                    if (self) self->CallBackBtnDecideLayout(args.BtnType());
                                },
                                {});
    window.SetInOutLayer("root_m_store_win_dia_set_m_store_win_dia");
    window.SetInOutAnimInReq();
    GameManager::AddAndroidBackTask([self] {
        if (self) self->Close();
        return true;
    });
}
void MiniShopLayoutForm::ContWaitMain() {
    if (!m_Closing || !m_ResLayout->m_UiObject->ChkInOutAnimOutComp()) return;
    m_StepMainReq = eStepMain::NONE;
    MenuMan::MenuStackPop();
}

void MiniShopLayoutForm::CallBackBtnDecideLayout(eUiBtnType type) {
    if (type == Btn::Cancel || type == Btn::Scr) return Close();
    if (m_Closing) return;
    if (type == Btn::Btn00)
        MenuMan::MenuStackPush(
            New<WebViewLayoutStack>(GameMessage::GetComMes(2117), UrlDefine::eUrlType::TOKU_SHOU, true));
    if (type == Btn::Btn01) MenuMan::MenuStackPush(New<MenuShopStoneBreakdownStack>());
}
void MiniShopLayoutForm::Close() {
    if (std::exchange(m_Closing, true)) return;
    GameManager::PopAndroidBackTask();
    m_ResLayout->m_UiObject->SetInOutAnimOutReq();
}

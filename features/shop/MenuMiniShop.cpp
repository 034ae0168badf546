#include "features/shop/MenuMiniShop.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "features/shop/ShopCashPanelForm.h"
#include "features/shop/ShopLineupListAccess.h"
#include "features/shop/ShopLineups.h"
#include "features/shop/ShopStoneBreakdown.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "ui/Ask.h"
#include "ui/UiMenuBase.h"
#include "ui/WebViewLayoutStack.h"

using Btn = eUiBtnType_;

void MenuMiniShopStack::MenuInsert() { MenuCreate<MenuMiniShop>(); }

void MenuMiniShop::ComInsert() { UpdateLineupList(); }
void MenuMiniShop::UpdateLineupList() {
    auto call = ComCreate<ShopLineupListAccessCom>();
    call->SetShopKind(ShopLayoutFormTypes::eShopKind::CHARGE_STONE + 1, 0);
    call->SetFunc = Late(this, [this](const NetShopGetShopLineupList::DecodeData& reply, int32_t) {
        GameOption::m_UserBirthday = ShopLineups::Birthday(reply.birthDate);
        m_LineupList = ShopLineups::OnlyStones(ShopLineups::Kept(reply.chargeList));
        if (m_ShopForm) m_ShopForm->SetLineupList(m_LineupList);
    });
}

void MenuMiniShop::ResInsert() {
    m_ShopRes = ResCreate<ShopLayoutRes>()->Setup("Layout/m_store/root_m_store_win_dia_layout_root");
    m_ShopPanelRes =
        ResCreate<ShopPanelRes>()->Setup("Layout/m_store/sub_m_store_panel_dia_layout_root", PANEL_CACHE_COUNT_MAX);
}
void MenuMiniShop::FormInsert() {
    if (!m_ShopRes->m_UiObject) return;
    m_ShopForm = FormCreate<MiniShopLayoutForm>();
    for (size_t i = 0; i < m_ShopPanelRes->m_UiObject.size(); ++i) {
        auto panel = FormCreate<ShopCashPanelForm>();
        panel->Setup(m_ShopPanelRes->m_UiObject[i], m_ShopPanelRes->m_ItemLayout[i], m_ShopPanelRes->m_UnitLayout[i]);
        panel->ShopProductBuyReqFunc = Late(m_ShopForm.Get(), &MiniShopLayoutForm::ShopStoneBuyReq);
        m_ShopForm->m_Panels.push_back(std::move(panel));
    }
    m_ShopForm->UpdateLineupList = Late(this, &MenuMiniShop::UpdateLineupList);
    m_ShopForm->SetLineupList(m_LineupList);
    m_ShopForm->SetResBase(m_ShopRes);
}

// --- The window

void MiniShopLayoutForm::SetActive(bool active) {
    auto* window = m_Res ? m_Res->m_UiObject.Get() : nullptr;
    if (window && window->Root()) window->SetRaycastTargetTemp(active);
}

void MiniShopLayoutForm::ContInitStart() {
    constexpr int32_t HEADER = 15, WAIT_FRAMES = 5;
    auto& window = *m_Res->m_UiObject;
    window.SetActive(true);
    window.SetCanvasType(GameUiObject::eCanvasType::OVER);
    for (auto [text, message] : {std::pair{HEADER, 2396}, {1, 1078}, {7, 1029}}) window.SetText(text, ComMes(message));
    window.SetBtnText(Btn::Cancel, UiMes(ui_Close));
    window.SetBtnText(Btn::Btn00, UiMes(ui_ShopTokuSho));
    window.SetBtnText(Btn::Btn01, UiMes(ui_ShopUtiwake));
    window.AfterClick(Late(this, &MiniShopLayoutForm::CallBackBtnDecideLayout));
    window.SetInOutLayer("root_m_store_win_dia_set_m_store_win_dia");
    window.SetInOutAnimInReq();
    m_BackKey.Set(Late(this, &MiniShopLayoutForm::Close));
    m_ScrollList = UiVariableSizeScrollList::Create(window.UguiRuntime(), window.UiBase()->ScrollSp(),
                                                    UiVariableSizeScrollList::eDirection::V);
    m_ScrollList->Initialize<ShopPanelCell>(
        MenuMiniShop::PANEL_CACHE_COUNT_MAX, MenuMiniShop::CASH_SIDE_LINE_UP, 0, 0, 0, 0,
        ShopPanelCell::ShopArgument{Late(this, [this]() -> ShopPanelBaseForm* {
            return m_PanelSetIndex < m_Panels.size() ? m_Panels[m_PanelSetIndex++].Get() : nullptr;
        })});
    m_Purchase = New<StonePurchase>(StonePurchase::PENDING_ELSEWHERE, WAIT_FRAMES);
    m_Purchase->SetList(m_LineupList);
    m_Purchase->Ended = Late(this, [this](StonePurchase::eResult result) {
        if (m_Step == eStep::CLOSING) return;
        m_Step = result == StonePurchase::eResult::NONE ? eStep::IDLE : eStep::DIALOG;
        m_Bought = result == StonePurchase::eResult::SUCCESS;
    });
}

// --- The list

void MiniShopLayoutForm::SetLineupList(ChargeList list) {
    m_LineupList = std::move(list);
    if (!m_Purchase) return;
    m_Purchase->SetList(m_LineupList);
    if (m_ListStep == eListStep::LOAD) return;
    ShowList(false);
    m_ScrollList->ForceUpdateCells();
}
void MiniShopLayoutForm::ShowList(bool resetScroll) {
    m_ScrollList->SetItemList(
        static_cast<int32_t>(m_LineupList.size()),
        [self = Ref(this)](int32_t i) -> ScrollValue {
            if (!self || static_cast<size_t>(i) >= self->m_LineupList.size()) return {};
            return self->m_LineupList[static_cast<size_t>(i)];
        },
        resetScroll);
    m_Res->m_UiObject->SetText(0, m_LineupList.empty() ? ComMes(common_ShopNotProduct) : "");
}
void MiniShopLayoutForm::ContList() {
    if (m_ListStep == eListStep::LOAD && m_ScrollList->ContLoadMain()) {
        ShowList(true);
        m_ListStep = eListStep::IN_ANIM;
    } else if (m_ListStep == eListStep::IN_ANIM) {
        const auto& cells = m_ScrollList->Cells();
        if (m_AnimIndex < std::min(cells.size(), m_LineupList.size()))
            As<ShopPanelCell>(cells[m_AnimIndex++])->StartInAnim();
        else
            m_ListStep = eListStep::END;
    }
}

void MiniShopLayoutForm::ContWaitMain() {
    if (m_Step == eStep::CLOSING) {
        if (!m_Res->m_UiObject->ChkInOutAnimOutComp()) return;
        m_StepMainReq = eStepMain::NONE;
        return MenuMan::MenuStackPop();
    }
    if (!m_Purchase->Cont()) return;
    ContList();
    if (m_Step == eStep::DIALOG && !GameUiDialogMain::Instance()->GetDialogInitialize()) {
        m_Step = eStep::IDLE;
        if (m_Bought) GameSound::Instance()->PlaySeSys(eSeSys::SHOP1);
        UpdateLineupList();
    }
}
void MiniShopLayoutForm::ContRelease() {
    if (auto purchase = std::exchange(m_Purchase, nullptr)) purchase->Release();
    if (m_ScrollList) m_ScrollList->ContReleaseMain();
    m_ScrollList = nullptr;
    HomeFormBase::ContRelease();
}

// --- Buttons

void MiniShopLayoutForm::ShopStoneBuyReq(int32_t listIndex) {
    if (m_Step != eStep::IDLE || m_ListStep != eListStep::END || listIndex < 0 ||
        static_cast<size_t>(listIndex) >= m_LineupList.size())
        return;
    const auto entry = m_LineupList[static_cast<size_t>(listIndex)];
    Ask(
        [&](auto& dialog) {
            const std::string price = UtilGame::GetNumberMsgComma(entry->price);
            dialog.SetDispDialogButton2(
                eDialogSize::SIZE_S, ComMes(common_ShopBuyConfirmation01, {entry->shopLineupName, price}),
                UiMes(ui_ItemBuy), UiMes(ui_ItemBuyCancel), {}, ComMes(common_CWinCommonHdText04));
            dialog.AndroidBackKeyBtn = Btn::Btn02;
        },
        this,
        [this, entry](eUiBtnType answer) {
            m_Step = answer == Btn::Btn01 ? eStep::PURCHASE : eStep::IDLE;
            if (answer == Btn::Btn01) m_Purchase->Start(entry);
        });
    m_Step = eStep::CONFIRMATION;
}

void MiniShopLayoutForm::CallBackBtnDecideLayout(eUiBtnType type) {
    if (type == Btn::Cancel || type == Btn::Scr) return Close();
    if (m_Step != eStep::IDLE) return;
    if (type == Btn::Btn00)
        MenuMan::MenuStackPush(
            New<WebViewLayoutStack>(ComMes(common_WebViewTitle002), UrlDefine::eUrlType::TOKU_SHOU, true));
    if (type == Btn::Btn01) MenuMan::MenuStackPush(New<MenuShopStoneBreakdownStack>());
}
void MiniShopLayoutForm::Close() {
    if (m_Step != eStep::IDLE) return;
    m_Step = eStep::CLOSING;
    m_BackKey.Clear();
    m_Res->m_UiObject->SetInOutAnimOutReq();
}

#include "features/cards/AllCardListLayoutForm.h"

#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/canvas/ScrollArea.h"
#include "features/cards/CardListLayoutRes.h"
#include "features/cards/SortEquipLayoutRoot.h"
#include "features/cards/SortUnitLayoutRoot.h"
#include "features/status/MenuUiStatusUnit.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "presentation/CardRank.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiVariableSizeScrollList.h"

using BtnTab = MenuListStack::eBtnTab;
using Use = MenuListStack::eUseTabType;
using Btn = eUiBtnType;

namespace {
constexpr const char* FOOTER = "root_mw_list_all_br_mw_list_table_all";
constexpr std::pair<Btn, BtnTab> PAGES[] = {
    {Btn::Btn00, BtnTab::UNIT_SIMPLE}, {Btn::Btn01, BtnTab::EQUIP_LIST}, {Btn::Btn02, BtnTab::ITEM_LIST}};
}  // namespace

void AllCardListLayoutForm::ContInitStart() {
    if (!MenuListStack::NowArgument()) return;
    CardListLayoutForm::ContInitStart();
    if (!m_ListLayout || !Root("TR")) return;
    auto& list = *MenuListStack::NowArgument();
    SetUpPages();
    if (const BtnTab tab = list.page; tab == BtnTab::ITEM_LIST || tab == BtnTab::EQUIP_LIST) {
        ShowPage(tab);
        if (auto* hint = Root("BL2")) hint->SetInOutAnimReq("e_02", "e_02");
    } else {
        ShowPage(BtnTab::UNIT_SIMPLE);
    }
    SetUpSale();
    if (auto* box = m_ListLayout->MedalPossessedNumLayout(); box && Root("BR")) {
        Root("BR")->SetAddView(box, FOOTER);
        box->SetInOutLayer("root_m_store_br_set_m_store_res");
        m_ItemLayout = New<CardItemLayout>();
        m_ItemLayout->SetNeedFrame(false);
        m_ItemLayout->SetLayout();
        box->SetAddLayout("res_card_item_01", m_ItemLayout->RootLayout());
        InitHaveItem();
    }
    UpdateSellTableText();

    const Ref<AllCardListLayoutForm> self = this;
    if (auto* header = HomeResource::Instance())
        header->CloseMiniShopLayoutEvent = [self] {
            if (self) self->SetItemCallBack();
        };
    if (auto* status = MenuUiStatusUnit::Instance()) status->SetDispGetPerfomanceBtnFlg(true);
    const auto changed = [self] {
        if (self) self->AfterUpdateListAct();
    };
    if (auto* sort = SortUnitLayoutRoot::Instance()) sort->SetChangeFilterCompleteAction(changed);
    if (auto* sort = SortEquipLayoutRoot::Instance()) sort->SetChangeFilterCompleteAction(changed);
}

void AllCardListLayoutForm::SetUpPages() {
    auto* pages = Root("TR");
    ShowBand("");
    if (auto* title = Root("TC")) title->SetText(0, "");
    int32_t label = 123;
    for (auto [type, tab] : PAGES) {
        pages->SetBtnText(type, GameMessage::GetUiMes(label++));
        auto* button = pages->GetButton(type);
        if (!button) continue;
        button->SetOnClickSeReq(eSeSys::TAB_SELECT);
        button->SetCallbackAnimEnd(
            [self = Ref<AllCardListLayoutForm>(this), tab = tab](UiButtonAnimeBase*, const UiButtonAnimeEventArgs&) {
                if (self) self->CallbackPage(tab);
            });
    }
    for (Btn other : {Btn::Btn03, Btn::Btn04}) pages->SetButtonVisible(other, false);
}
void AllCardListLayoutForm::CallbackPage(eBtnTab tab) {
    if (Argument().m_UseTabType == Use::UNIT_ITEM) ChangeItem(tab);
}

// --- Another page

void AllCardListLayoutForm::ChangeItem(eBtnTab tab) {
    const BtnTab before = Argument().page;
    if (tab == before || !ScrollList() || m_ListLayout->IsSale) return;
    RememberPlace();
    m_IsReady = m_IsEndAnim = false;
    ScrollList()->ScrollSupport()->RemoveAllView(false);
    ScrollList()->ContReleaseMain();
    if (auto* hint = Root("BL2"); hint && (tab == BtnTab::UNIT_SIMPLE || before == BtnTab::UNIT_SIMPLE))
        hint->SetInOutAnimReq(tab == BtnTab::UNIT_SIMPLE ? "s_00" : "s_02",
                              tab == BtnTab::UNIT_SIMPLE ? "e_00" : "e_02");
    ShowPage(tab);
    if (auto* table = m_ListLayout->SellChangeTableLayout()) table->SetInOutAnimReq("s_02", "e_02");
    SetInOutAnim(false);
    m_SellArry.clear();
    m_ResetFooterFlg = true;
    UpdateSellTableText();
}

void AllCardListLayoutForm::ShowPage(eBtnTab tab) {
    MenuListStack::NowArgument()->page = tab;
    const bool equips = tab == BtnTab::EQUIP_LIST, items = tab == BtnTab::ITEM_LIST;
    GameUiObject& pages = *Root("TR");
    for (auto [type, of] : PAGES) {
        const std::string button = "con_btn_0" + std::to_string(type - Btn::Btn00);
        for (const char* part : {"btn", "btn_ef"})
            pages.SetTextureSlice("layer", of == tab ? "btn_mw_list_tab_on" : "btn_mw_list_tab_off", part, button);
        pages.SetButtonEnableTouch(type, of != tab);
    }
    RestoreOrder();
    if (items)
        m_ListLayout->SetItemList();
    else if (equips)
        m_ListLayout->SetEquipList(), m_ListLayout->UpdateEquipNum();
    else
        m_ListLayout->SetUnitList(), m_ListLayout->UpdateCharaNum(GameUser::GetHaveCharaNum());

    // How many there may be is told of characters and equipment.
    ShowImages(pages, {"img_mw_list_capa_back", "img_c_parts_ico_card"}, !items);
    if (!items)
        pages.SetTextureSlice("img_c_parts_ico_card", equips ? "img_c_parts_ico_soubi" : "img_c_parts_ico_card");
    if (items) pages.SetText(1, "");
    pages.SetButtonVisible(Btn::Btn12, !items);
    if (items && Root("FR")) Root("FR")->SetText(0, "");
    if (auto* special = Root("TL") ? Root("TL")->GetButton(Btn::Btn16) : nullptr)
        special->SetVisible(!items && !equips && Argument().use != eUseListType::CHANGE_AVATER &&
                            Argument().use != eUseListType::GVG_CORP);
}

// --- The medal box

void AllCardListLayoutForm::InitHaveItem() {
    GameUiObject& box = *m_ListLayout->MedalPossessedNumLayout();
    ShowImages(box, {"img_m_store_res_hd", "img_m_store_res_fr_a"}, true);
    ShowImages(box, {"img_m_store_res_fr_b", "img_m_store_res_fr_c"}, false);
    box.SetText(1, UtilGame::GetNumberMsgCommaPlus(GameUser::GetOwnerItemNumFromDbId(MEDAL_ITEM), 999999));
    for (int32_t other : {2, 3}) box.SetText(other, "");
}
void AllCardListLayoutForm::SetInOutAnim(bool is_in) {
    if (auto* box = m_ListLayout->MedalPossessedNumLayout())
        box->SetInOutAnimReq(is_in ? "s_00" : "s_02", is_in ? "e_00" : "e_02");
}

void AllCardListLayoutForm::ContRelease() {
    if (m_IsOpenAutoSell) CloseAutoSelLChkLayout();
    if (m_Step != eSellStep::NONE) CloseRewardLayout();
    m_SaleBackKey.Clear();
    m_Header.Clear();
    UtilGame::SafeRelease(m_ItemLayout);
    CardListLayoutForm::ContRelease();
}

// Selling from the list of all that the player owns.
#include <algorithm>

#include "assets/GameSound.h"
#include "data/GameDefine.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameTextData.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerEquip.h"
#include "features/cards/AllCardListLayoutForm.h"
#include "features/cards/CardListLayoutRes.h"
#include "features/cards/ListPanelItemLayout.h"
#include "features/cards/ListPanelUnit01Layout.h"
#include "features/cards/SortEquipLayoutRoot.h"
#include "features/cards/SortUnitLayoutRoot.h"
#include "features/dispatch/DispatchRewardCell.h"
#include "features/status/MenuUiStatusUnit.h"
#include "framework/layout/AbsoluteLayout.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiScrollList.h"
#include "ui/UiVariableSizeScrollList.h"

using BtnTab = MenuListStack::eBtnTab;
using Btn = eUiBtnType;
using Tuto = GameTuto::eTutoDef;

namespace {
constexpr const char *TABLE_LAYER = "sub_mw_list_table_sell_set_mw_list_table_sell",
                     *CHANGE_LAYER = "sub_mw_list_table_all_set_mw_list_table_all";
constexpr int64_t MONEY_MAX = 9999999999;
constexpr int32_t RARE = 2, MONEY_ITEM = 5;

void In(GameUiObject* layout) {
    if (layout) layout->SetInOutAnimReq("s_00", "e_00");
}
void Out(GameUiObject* layout) {
    if (layout) layout->SetInOutAnimReq("s_02", "e_02");
}
Btn Number(int32_t number) { return static_cast<Btn>(Btn::Btn00 + number); }
}  // namespace

bool AllCardListLayoutForm::IsEquips() const { return Argument().page == BtnTab::EQUIP_LIST; }
// Only what the list shows.
bool AllCardListLayoutForm::IsSellable(int64_t id) const {
    return IsEquips() ? GameUser::IsEnableSellEquip(id) && SortEquipLayoutRoot::IsFilterCheck(id, -1)
                      : GameUser::IsEnableSellUnit(id) &&
                            SortUnitLayoutRoot::IsFilterDbId(id, SortUnitTypes::eUseType::ALL_CARD, false);
}
int32_t AllCardListLayoutForm::RarityOf(int64_t id) const {
    return IsEquips() ? GameUser::GetOwnerEquipFromDataId(id)->GetMasterParam()->GetParam(ParamEquip::RARITY)
                      : GameUser::GetOwnerCharaFromDbId(id)->POwnerChara()->GetMasterParam(ParamChara::RARITY);
}

// --- Setting up

void AllCardListLayoutForm::SetUpSale() {
    auto *change = m_ListLayout->SellChangeTableLayout(), *table = m_ListLayout->SellTableLayout(),
         *rewards = m_ListLayout->SellRewardLayout(), *footer = Root("BR");
    if (!change || !table || !rewards || !footer) return;
    const Ref<AllCardListLayoutForm> self = this;
    const auto on = [self](void (AllCardListLayoutForm::*act)(eUiBtnType)) {
        return [self, act](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) {
            if (self) (self.Get()->*act)(args.BtnType());
        };
    };
    footer->SetAddView(change, "root_mw_list_all_br_mw_list_table_all");
    change->SetInOutLayer(CHANGE_LAYER);
    change->SetBtnText(Btn::Btn00, UiMes(ui_ListBtnText001));
    if (auto* sell = change->GetButton(Btn::Btn00))
        sell->SetCallbackAnimEnd([self](UiButtonAnimeBase*, const UiButtonAnimeEventArgs&) {
            if (self && self->IsTouchable() && !self->m_ListLayout->IsSale) self->EnterSale();
        });

    footer->SetAddView(table, "root_mw_list_all_br_mw_list_table_sell");
    table->SetInOutLayer(TABLE_LAYER);
    for (auto [text, message] : {std::pair{0, 193}, {2, 8}, {4, 16}}) table->SetText(text, ComMes(message));
    table->AfterClick(on(&AllCardListLayoutForm::CallbackSellTableLayoutBtnAnimEnd));
    for (auto [type, message] : {std::pair{Btn::Btn00, 128}, {Btn::Btn01, 129}, {Btn::Btn15, 127}})
        table->SetBtnText(type, UiMes(message));
    int32_t place = 0;
    for (int32_t item : {MONEY_ITEM, MEDAL_ITEM}) {
        CardItemLayout& icon = *m_ListLayout->ItemLayout()[static_cast<size_t>(place)];
        table->SetAddLayout("res_card_item_0" + std::to_string(place++), icon.RootLayout());
        icon.SetNeedFrame(false);
        icon.SetItemId(item);
    }

    rewards->SetCanvasType(GameUiObject::eCanvasType::OVER);
    rewards->SetInOutLayer("root_c_win_s_set_c_win_s");
    rewards->SetTextureSlice("img_c_win_hd", "img_c_win_hd_01");
    rewards->SetLayerDisp("panel_rewards", true);
    rewards->SetLayerDisp("sw_set_c_win_s_anim_c_win_close", false);
    for (auto& button : rewards->ButtonList())
        if (button && button->UiBtnType() != Btn::Yes && button->UiBtnType() != Btn::No) button->SetVisible(false);
    for (auto [type, text] :
         {std::pair{Btn::Yes, GameTextData::eTextNo::TITLE_BTN_YES}, {Btn::No, GameTextData::eTextNo::TITLE_BTN_NO}})
        rewards->SetBtnText(type, GameTextData::GetTextData(text));
    rewards->AfterClick(on(&AllCardListLayoutForm::CallbackSellListLayoutClick));
    for (auto [text, words] :
         {std::pair{0, ComMes(common_ItemSellText001)}, {1, std::string()}, {2, ComMes(common_CWinCommonHdText01)}})
        rewards->SetText(text, words);
    if (auto* list = m_ListLayout->SellRewardScrollList()) list->Initialize<DispatchRewardCell>(8, 1, 0, 0, 0, 0);
    rewards->SetActive(false);
    SetUpAutoSell();
}

// --- What is chosen, and what it brings

void AllCardListLayoutForm::ClearSelection() {
    m_SellArry.clear();
    if (ScrollList()) ScrollList()->ForceUpdateCells();
    UpdateSellTableText();
}

bool AllCardListLayoutForm::CallbackPanelTouch(int64_t dbid, bool select, bool playSe, bool ForceSelect) {
    if (!m_ListLayout->IsSale) return CardListLayoutForm::CallbackPanelTouch(dbid, select, playSe, ForceSelect);
    auto found = std::ranges::find(m_SellArry, dbid);
    if (select) {
        const bool full = static_cast<int32_t>(m_SellArry.size()) >= m_SelectMax;
        if (full || !IsSellable(dbid) || (CheckSelectable && !CheckSelectable(m_SellArry, dbid))) return false;
        if (found == m_SellArry.end()) m_SellArry.push_back(dbid);
    } else if (found != m_SellArry.end()) {
        m_SellArry.erase(found);
    }
    if (playSe) GameSound::Instance()->PlaySeSys(eSeSys::TAB_SELECT);
    UpdateSellTableText();
    if (CheckSelectable) ScrollList()->ForceUpdateCells();
    return true;
}

AllCardListLayoutForm::Totals AllCardListLayoutForm::Worth() const {
    Totals totals;
    for (int64_t id : m_SellArry) {
        const int32_t rarity = RarityOf(id);
        if (IsEquips()) {
            for (int32_t no = 1, row = 0; (row = GameParam::GetEquipSaleDataListNoFromLevel(rarity, no)) >= 0; ++no) {
                using Column = GameParam::eEquipSaleItem;
                const int32_t kind = GameParam::GetEquipSaleData(row, Column::REWARD_KIND),
                              count = GameParam::GetEquipSaleData(row, Column::REWARD_COUNT);
                if (kind == eRewardKind::MONEY) totals.money += count;
                if (kind == eRewardKind::ITEM && GameParam::GetEquipSaleData(row, Column::REWARD_VALUE) == MEDAL_ITEM)
                    totals.medals += count;
            }
            continue;
        }
        totals.money += GameUser::GetOwnerCharaFromDbId(id)->POwnerChara()->GetMasterParam(ParamChara::PLICE);
        using Column = GameParam::eCharaSaleItem;
        for (auto* row : GameParam::GetCharaSaleList(rarity, eRewardKind::ITEM)) {
            const int32_t item = row[Column::REWARD_VALUE], count = row[Column::REWARD_COUNT];
            if (item == MEDAL_ITEM) {
                totals.medals += count;
                continue;
            }
            auto known = std::ranges::find(totals.items, item, &std::pair<int32_t, int32_t>::first);
            if (known == totals.items.end())
                totals.items.emplace_back(item, count);
            else
                known->second += count;
        }
    }
    return totals;
}

void AllCardListLayoutForm::UpdateSellTableText() {
    auto* table = m_ListLayout->SellTableLayout();
    if (!table) return;
    const Totals totals = Worth();
    const auto raised = [](const std::string& text, bool more) {
        return more ? "<color=yellow>" + text + "</color>" : text;
    };
    const auto chosen = static_cast<int32_t>(m_SellArry.size());
    table->SetText(1,
                   (chosen < 10 ? " " : "") + std::to_string(chosen) + "/" + std::to_string(GameDefine::UNIT_SELL_MAX));
    table->SetText(3, raised(UtilGame::GetNumberMsgComma(std::min(GameUser::m_Money + totals.money, MONEY_MAX)),
                             totals.money > 0));
    const std::string medals = raised(
        UtilGame::GetNumberMsgComma(GameUser::GetOwnerItemNumFromDbId(MEDAL_ITEM) + totals.medals), totals.medals > 0);
    table->SetText(5, medals);
    if (totals.medals == 0)
        InitHaveItem();
    else if (auto* box = m_ListLayout->MedalPossessedNumLayout())
        box->SetText(1, medals);
    for (Btn type : {Btn::Btn00, Btn::Btn01}) table->SetButtonForceOff(type, chosen > 0);

    if (!m_IsSellScrollListReady || !m_ListLayout->SellRewardScrollList()) return;
    using Row = DispatchRewardCell::sParam;
    std::vector<Row> rows;
    if (totals.money > 0)
        rows.push_back({.item_kind = eRewardKind::MONEY, .item_num = static_cast<int32_t>(totals.money)});
    if (totals.medals > 0)
        rows.push_back({.item_kind = eRewardKind::ITEM,
                        .item_value = MEDAL_ITEM,
                        .item_num = static_cast<int32_t>(totals.medals)});
    for (auto [item, count] : totals.items)
        rows.push_back({.item_kind = eRewardKind::ITEM, .item_value = item, .item_num = count});
    if (!IsEquips()) std::ranges::reverse(rows);
    const auto count = static_cast<int32_t>(rows.size());
    m_ListLayout->SellRewardScrollList()->SetItemList(
        count, [rows = std::move(rows)](int32_t i) -> ScrollValue { return rows[static_cast<size_t>(i)]; }, true);
}

void AllCardListLayoutForm::AfterUpdateListAct() {
    if (m_ListLayout->IsSale) ClearSelection();
}

// --- In and out of the sale

void AllCardListLayoutForm::EnterSale() {
    ChangeSaleMode(true);
    if (auto* table = m_ListLayout->SellTableLayout()) {
        table->SetLayerDisp("sw_set_mw_list_table_sell_set_mw_list_table_sell_2", !IsEquips());
        In(table);
    }
    SetSelectCount(GameDefine::UNIT_SELL_MAX);
    if (Argument().page == BtnTab::UNIT_SIMPLE) Out(Root("BL2"));
    Out(m_ListLayout->SellChangeTableLayout());
    SetInOutAnim(false);
    m_Header.Set({.name = HomeResource::eModeType::SELL_SELECT, .back = Late(this, &AllCardListLayoutForm::LeaveSale)});
}
void AllCardListLayoutForm::LeaveSale() {
    m_Header.Clear();
    m_SellArry.clear();
    UpdateSellTableText();
    SetSelectCount(Argument().count);
    Out(m_ListLayout->SellTableLayout());
    In(m_ListLayout->SellChangeTableLayout());
    if (Argument().page == BtnTab::UNIT_SIMPLE) In(Root("BL2"));
    SetInOutAnim(true);
    ChangeSaleMode(false);
}

void AllCardListLayoutForm::ChangeSaleMode(bool is_sale) {
    m_ListLayout->IsSale = is_sale;
    const BtnTab tab = Argument().page;
    const Btn own = tab == BtnTab::ITEM_LIST ? Btn::Btn02 : tab == BtnTab::EQUIP_LIST ? Btn::Btn01 : Btn::Btn00;
    for (Btn type : {Btn::Btn00, Btn::Btn01, Btn::Btn02})
        if (type != own) Root("TR")->SetButtonForceOff(type, !is_sale);
    if (tab == BtnTab::EQUIP_LIST)
        ChkEnableEquipList(is_sale);
    else if (tab == BtnTab::ITEM_LIST)
        for (auto& value : m_ListLayout->ItemList()) {
            const auto* item = GameParam::GetItemFromDataIdOrNull(value->id);
            value->m_SaleNum = is_sale ? 0 : -1;
            value->m_Enable = !is_sale || (item && item->GetParam(ParamItem::PRICE) > 0);
        }
    else
        for (auto& value : m_ListLayout->Unit01List()) SetEnable(*value, m_ListLayout->IsEnabled(value->m_DbId));
    ScrollList()->ForceUpdateCells();
}

// With more than one to choose, the panels ask before they change.
void AllCardListLayoutForm::SetSelectCount(int32_t select_max) {
    m_SelectMax = select_max;
    std::function<bool(int64_t, bool, bool, bool)> ask;
    if (select_max > 1)
        ask = [self = Ref<AllCardListLayoutForm>(this)](int64_t dbid, bool select, bool playSe, bool force) {
            return self && self->CallbackPanelTouch(dbid, select, playSe, force);
        };
    if (IsEquips())
        for (auto& value : m_ListLayout->EquipList()) value->SelectAction2 = ask;
    for (auto& value : m_ListLayout->Unit01List()) value->SelectUnitAction2 = ask;
    if (m_UpdateStep >= eUpdateStep::CONT_MAIN) ScrollList()->ForceUpdateCells();
}

void AllCardListLayoutForm::SelectAction(int32_t, UnitValue& obj) {
    if (!IsTouchable()) return;
    if (m_SelectMax != 0) return CheckSelectNum();
    if (auto* panel = PanelOf(obj)) panel->SetSelectStateClear();
    auto* status = MenuUiStatusUnit::Instance();
    if (!status) return;
    status->SetFavoriteCompleteAction(Late(this, &AllCardListLayoutForm::UnitFavorite_at_Status));
    status->SetDispEventIconFlg(Argument().marks.boosts);
    status->Open(obj.m_DbId, GameUpdateTypes::eCanvasType::OVER);
    GameSound::Instance()->PlaySeSys(eSeSys::DECIDE);
    OpenStatus();
}

// --- Questions before the sale

void AllCardListLayoutForm::CallbackSellTableLayoutBtnAnimEnd(eUiBtnType type) {
    if (type == Btn::Btn15) return OpenAutoSell();
    if (!IsTouchable() || m_Step != eSellStep::NONE) return;
    if (type == Btn::Btn01) ClearSelection();
    if (type == Btn::Btn00 && !m_SellArry.empty()) AskSale();
}
void AllCardListLayoutForm::AskSale() {
    SetLayoutTouchEnable(false);
    if (std::ranges::none_of(m_SellArry, [this](int64_t id) { return RarityOf(id) >= RARE; }))
        return OpenRewardLayout();
    m_Step = eSellStep::SELL_RARITY_CHECK;
    Ask({.size = eDialogSize::SIZE_M,
         .text = ComMes(IsEquips() ? common_ListSellText004 : common_ListSellText003),
         .header = "img_c_win_hd_01"},
        this, [this](eUiBtnType answer) {
            if (answer == Btn::Yes) return OpenRewardLayout();
            SetLayoutTouchEnable(true);
            m_Step = eSellStep::NONE;
        });
}
void AllCardListLayoutForm::OpenRewardLayout() {
    auto* window = m_ListLayout->SellRewardLayout();
    window->SetActive(true);
    window->SetInOutAnimInReq();
    m_RewardBackKey.Set(Late(this, [this] { CallbackSellListLayoutClick(Btn::No); }));
    m_Step = eSellStep::FREE_SELL;
}
void AllCardListLayoutForm::CallbackSellListLayoutClick(eUiBtnType type) {
    if (m_Step != eSellStep::FREE_SELL || (type != Btn::Yes && type != Btn::No)) return;
    if (type == Btn::No) SetLayoutTouchEnable(true);
    CloseRewardLayout();
    if (type == Btn::Yes) UnitSellDecide();
}
void AllCardListLayoutForm::CloseRewardLayout() {
    if (std::exchange(m_Step, eSellStep::NONE) != eSellStep::FREE_SELL) return;
    m_RewardBackKey.Clear();
    if (auto* window = m_ListLayout ? m_ListLayout->SellRewardLayout() : nullptr) window->SetInOutAnimOutReq();
}

void AllCardListLayoutForm::ContWaitMain() {
    CardListLayoutForm::ContWaitMain();
    if (!m_ListLayout || !MenuListStack::NowArgument()) return;
    if (m_ItemLayout && !m_IsItemLayoutReady && m_ItemLayout->GetIsReadyLayout()) {
        m_IsItemLayoutReady = true;
        m_ItemLayout->SetRewardItem(eRewardKind::ITEM, MEDAL_ITEM);
    }
    if (auto* rewards = m_ListLayout->SellRewardScrollList(); !m_IsSellScrollListReady)
        m_IsSellScrollListReady = !rewards || rewards->ContLoadMain();
    for (auto [window, open] : {std::pair{m_ListLayout->AutoSellChkLayout(), m_IsOpenAutoSell},
                                {m_ListLayout->SellRewardLayout(), m_Step == eSellStep::FREE_SELL}})
        if (window && !open && m_IsSellScrollListReady && window->GetActive() && window->ChkInOutAnimOutComp())
            window->SetActive(false);
    const BtnTab tab = Argument().page;
    auto *change = m_ListLayout->SellChangeTableLayout(), *box = m_ListLayout->MedalPossessedNumLayout();
    if (m_ResetFooterFlg && change && !change->ChkInOutAnimPlayingAll()) {
        m_ResetFooterFlg = false;
        In(change);
        change->SetButtonVisible(Btn::Btn00, tab != BtnTab::ITEM_LIST);
        SetInOutAnim(true);
        if (box) box->SetActive(tab != BtnTab::ITEM_LIST && tab != BtnTab::EQUIP_LIST);
    }
}

// --- The sale

void AllCardListLayoutForm::UnitSellDecide() {
    if (m_SellArry.empty() || !SellAccess) return;
    m_SaleBackKey.Block();
    SellAccess(m_SellArry, Argument().page, Late(this, [this, sold = m_SellArry] { Sold(sold); }));
}

void AllCardListLayoutForm::UnlockAfterNotice() {
    SetLayoutTouchEnable(false);
    AfterNotice(this, [this] {
        m_SaleBackKey.Clear();
        SetLayoutTouchEnable(true);
    });
}

void AllCardListLayoutForm::Sold(const Ids& sold) {
    const auto gone = [&](int64_t id) { return std::ranges::count(sold, id) > 0; };
    if (IsEquips()) {
        m_ListLayout->SetEquipList();
        m_ListLayout->UpdateEquipNum();
    } else {
        std::erase_if(m_ListLayout->Unit01List(), [&](auto& value) { return gone(value->m_DbId); });
        m_ListLayout->UpdateCharaNum(GameUser::GetHaveCharaNum());
    }
    m_SellArry.clear();
    SetLayoutTouchEnable(true);
    UpdateList(true);
    UpdateSellTableText();
    UnlockAfterNotice();
    ScrollList()->SetTouchActive(true, true);
}

// --- What the status windows report

void AllCardListLayoutForm::UnitSell_at_Status(int64_t dbid) {
    std::erase(m_SellArry, dbid);
    std::erase_if(m_ListLayout->Unit01List(), [dbid](auto& value) { return value->m_DbId == dbid; });
    m_ListLayout->UpdateCharaNum(GameUser::GetHaveCharaNum());
    UpdateList(false);
    UpdateSellTableText();
    UnlockAfterNotice();
}
void AllCardListLayoutForm::UnitFavorite_at_Status(int64_t dbid) {
    std::erase(m_SellArry, dbid);
    UpdateSellTableText();
    CardListLayoutForm::UnitFavorite_at_Status(dbid);
}
void AllCardListLayoutForm::UpdateListByExSkill() {
    // He stands for the player now, or the filter of the list over this one hides him.
    std::erase_if(m_SellArry, [this](int64_t id) { return !IsSellable(id); });
    CardListLayoutForm::UpdateListByExSkill();
    UpdateSellTableText();  // a skill has cost money
}
void AllCardListLayoutForm::EquipFavorite_and_Remove_at_Status(int64_t dbid) {
    std::erase(m_SellArry, dbid);
    UpdateSellTableText();
    CardListLayoutForm::EquipFavorite_and_Remove_at_Status(dbid);
}

// --- Choosing all of a kind

void AllCardListLayoutForm::SetUpAutoSell() {
    GameUiObject& window = *m_ListLayout->AutoSellChkLayout();
    window.SetCanvasType(GameUiObject::eCanvasType::OVER);
    window.SetInOutLayer("root_mw_sort_set_3_set_mw_sort_set_3");
    window.SetText(2, ComMes(common_SortUnitText002));
    window.SetText(3, ComMes(common_CWinHdText47));
    for (int32_t i = 0; i < 10; ++i) {
        const std::string number = std::to_string(i + 11), parent = "sw_set_mw_sort_set_3_con_btn_" + number;
        auto* button = i == 6 || i == 7 ? nullptr : window.GetButton(Number(i + 11));
        if (!button) continue;
        button->SetOnClickSeReq(eSeSys::TAB_SELECT);
        window.SetBtnText(Number(i + 11), UiMes(i < 6 ? 161 + i : 610 + i));
        auto* cursor = window.GetAbsoluteLayer("sw_btn_mw_sort_anim_mw_sort_cur", parent);
        if (auto* glow = cursor
                             ? As<AbsoluteLayout>(cursor->FindViewByExId("sw_anim_mw_sort_cur_btn_c_win_sort_cur_ef"))
                             : nullptr)
            window.SetSibilingLayerAnime(glow, "s_00", "e_00", true);
        m_AutoSellCurAnim[static_cast<size_t>(i)] = cursor;
    }
    for (auto [number, sign] : {std::pair{12, 36}, {13, 37}, {14, 38}, {15, 33}, {16, 39}, {19, 33}, {20, 39}})
        window.SetTextureSlice("layer", "btn_txt_mw_sort_" + std::to_string(sign), "btn_txt_mw_sort",
                               "con_btn_" + std::to_string(number));
    window.SetBtnText(Btn::Decide, UiMes(ui_SortDecide));
    window.SetBtnText(Btn::Cancel, UiMes(ui_SortCancel));
    window.AfterClick(Late(this, &AllCardListLayoutForm::CallbackAllSellBtnClick));
    ShowAutoSell();
    window.SetActive(false);
}
void AllCardListLayoutForm::ShowAutoSell() {
    for (int32_t i = 0; i < static_cast<int32_t>(m_AutoSellCurAnim.size()); ++i)
        if (auto& cursor = m_AutoSellCurAnim[static_cast<size_t>(i)])
            cursor->SetEnabled(i == m_AutoRare || i == m_AutoLv + 4);
}

void AllCardListLayoutForm::OpenAutoSell() {
    auto* window = m_ListLayout->AutoSellChkLayout();
    if (std::exchange(m_IsOpenAutoSell, true)) return;
    window->SetActive(true);
    window->SetButtonTouchEnableTempRecover();
    window->SetInOutAnimInReq();
    m_AutoSellBackKey.Set(Late(this, &AllCardListLayoutForm::CloseAutoSelLChkLayout));
}
void AllCardListLayoutForm::CloseAutoSelLChkLayout() {
    if (!std::exchange(m_IsOpenAutoSell, false)) return;
    m_AutoSellBackKey.Clear();
    auto* window = m_ListLayout ? m_ListLayout->AutoSellChkLayout() : nullptr;
    if (!window) return;
    window->SetInOutAnimOutReq();
    window->SetButtonTouchEnableTempOff();
}

void AllCardListLayoutForm::CallbackAllSellBtnClick(eUiBtnType type) {
    if (!m_IsOpenAutoSell) return;
    const int32_t button = type - Btn::Btn11;
    if (type == Btn::Decide) return SelectAutomatically();
    if (type == Btn::Cancel) return CloseAutoSelLChkLayout();
    if ((button >= 0 && button < 4) || button == 8 || button == 9) m_AutoRare = button;
    if (button == 4 || button == 5) m_AutoLv = static_cast<eAutoSellLV>(button - 4);
    ShowAutoSell();
}

void AllCardListLayoutForm::SelectAutomatically() {
    // The highest rarity.
    const int32_t highest = m_AutoRare == 0 ? INT32_MAX : m_AutoRare < 8 ? m_AutoRare - 1 : m_AutoRare - 5;
    const bool equips = IsEquips();
    m_SellArry.clear();
    const auto take = [&](int64_t id, int32_t level) {
        if (id > 0 && static_cast<int32_t>(m_SellArry.size()) < GameDefine::UNIT_SELL_MAX && IsSellable(id) &&
            RarityOf(id) <= highest && (m_AutoLv != eAutoSellLV::ONE || level <= 1) &&
            !std::ranges::count(m_SellArry, id))
            m_SellArry.push_back(id);
    };
    if (equips) {
        for (auto& value : m_ListLayout->EquipList())
            if (auto* equip = GameUser::GetOwnerEquipFromDataIdOrNull(value->id))
                take(value->id, equip->GetParam(OwnerEquip::LEVEL));
    } else {
        for (auto& value : m_ListLayout->Unit01List())
            if (auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(value->m_DbId))
                take(value->m_DbId, card->POwnerChara()->Level());
    }
    if (!m_ListLayout->IsSale) EnterSale();
    CloseAutoSelLChkLayout();
    ScrollList()->ForceUpdateCells();
    if (!m_SellArry.empty()) {
        const auto first = [&](auto& values, auto idOf) {
            auto found = std::ranges::find_if(
                values, [&](auto& value) { return std::ranges::count(m_SellArry, idOf(value)) > 0; });
            return static_cast<int32_t>(found - values.begin());
        };
        ScrollList()->ScrollTo(equips ? first(m_ListLayout->EquipList(), [](auto& value) { return value->id; })
                                      : first(m_ListLayout->Unit01List(), [](auto& value) { return value->m_DbId; }),
                               0);
    }
    UpdateSellTableText();
}

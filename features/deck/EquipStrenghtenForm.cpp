#include "features/deck/EquipStrenghtenForm.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerEquip.h"
#include "data/player/OwnerItem.h"
#include "engine/base/Number.h"
#include "features/cards/SortEquipLayoutRoot.h"
#include "features/cards/SortItemLayoutRoot.h"
#include "features/status/MenuBaseUiStatusEquip.h"
#include "features/status/MenuUseItemStack.h"
#include "framework/layout/AbsoluteLayout.h"
#include "framework/screen/MenuMan.h"
#include "framework/util/AllReady.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "ui/UiButtonAnimeBase.h"

using Button = EquipStrenghtenForm::eEquipTableBtn;

// --- The layouts

void EquipStrenghtenRes::ContLoad() {
    using Anchor = AnchorPosition;
    CreateParts({{"FR", "Layout/mw_list/root_mw_list_sell_equ_fr3_layout_root", Anchor::RIGHT_TOP, true},
                 {"FR2", "Layout/mw_list/root_mw_list_sell_equ_fr2_layout_root", Anchor::RIGHT_TOP, true},
                 {"BC", "Layout/mw_list/root_mw_list_sell_equ_bc_layout_root", Anchor::CENTER_BOTTOM},
                 {"TR", "Layout/mw_list/root_mw_list_sell_equ_tr2_layout_root", Anchor::RIGHT_TOP},
                 {"TL", "Layout/mw_list/root_mw_list_sell_equ_tl_layout_root", Anchor::LEFT_TOP},
                 {"CC", "Layout/mw_list/root_mw_list_equ_lvup_cc_layout_root", Anchor::CENTER_CENTER}},
                "Layout/mw_list/sub_mw_list_table_equ_enh_layout_root");
    m_BaseEquip = CreateCard();
    for (auto& card : m_MaterialEquip) card = CreateCard();
}
bool EquipStrenghtenRes::IsResReady() {
    return EquipListRes::IsResReady() && m_BaseEquip->GetIsReadyLayout() && AllReady(m_MaterialEquip);
}
void EquipStrenghtenRes::Destroy() {
    UtilGame::SafeRelease(m_BaseEquip);
    UtilGame::SafeReleaseArray(m_MaterialEquip);
    EquipListRes::Destroy();
}

// --- Setting up

void EquipStrenghtenForm::ContInitStart() {
    if (!m_ResBase || !m_ResBase->ScrollList()) return;
    SetUpParts("root_mw_list_sell_equ_tl_sub_mw_list_table_equ_enh");
    GameUiObject &table = Table(), &pages = m_ResBase->Ui("TR");
    m_EquipNowExpGaugeEff = table.GetAbsoluteLayer("sw_anim_mw_list_eq_lv_bar_1_bar_1");
    m_EquipNextExpGaugeEff = table.GetAbsoluteLayer("sw_anim_mw_list_eq_lv_bar_2_bar_2");
    constexpr float GAUGE_SPEED = 5;
    if (m_EquipNowExpGaugeEff) m_EquipNowExpGaugeEff->SetTimeScale(GAUGE_SPEED);
    m_NowRate = GetNowRate();
    Gauge(m_EquipNowExpGaugeEff, m_NowRate, m_NowRate);

    table.SetText(eTableText::WARRING, std::string());
    table.SetAddView(m_ResBase->m_BaseEquip->RootLayout(), "res_card_i");
    for (size_t i = 0; i < m_ResBase->m_MaterialEquip.size(); ++i)
        table.SetAddView(m_ResBase->m_MaterialEquip[i]->RootLayout(), "res_card_i_" + ToText(i + 1));
    m_ResBase->m_BaseEquip->SetEquipBtnFlg(false, false, false, false);
    m_ResBase->m_BaseEquip->SetTouchCharaStatusOpen(true);
    ShowBase();
    for (auto [button, label] : {std::pair{eUiBtnType::Btn00, 8}, {eUiBtnType::Btn01, 11}, {eUiBtnType::Btn04, 563}})
        table.SetBtnText(button, GameMessage::GetUiMes(label));
    constexpr int32_t POTENTIAL_RARITY = 4;
    Enable(Button::RELEASE_POTENTIAL_ABILITY,
           Base() && Base()->GetMasterParam()->GetParam(ParamEquip::RARITY) >= POTENTIAL_RARITY);
    ApplySelectMaterial();

    pages.SetTextBestFit(eTRText::STRENGHT_CONTEXT, true);
    pages.SetText(eTRText::STRENGHT_CONTEXT,
                  GameMessage::GetComMes(common_WarningTextColor, {GameMessage::GetComMes(common_ChooseMaterials)}));
    pages.SetBtnText(eUiBtnType::Btn00, GameMessage::GetUiMes(ui_MaterialItems));
    pages.SetBtnText(eUiBtnType::Btn01, GameMessage::GetUiMes(ui_MaterialEquips));

    Ref<EquipStrenghtenForm> self = this;
    const auto sorted = [self] {
        if (!self) return;
        self->ShowSort();
        self->m_Step = Step::SET_ITEM;
    };
    if (auto* window = MenuBaseUiStatusEquip::Instance())
        window->SetFacoriteCompleteAction([self](int64_t id) {
            if (self) self->EquipFavorite_at_Status(id);
        });
    if (auto* sort = SortEquipLayoutRoot::Instance()) sort->SetSortCompleteAction(sorted);
    if (auto* sort = SortItemLayoutRoot::Instance()) sort->SetSortCompleteAction(sorted);
    m_Step = Step::LOAD;
    ChangeTab(eMaterialTab::ITEM);
}
void EquipStrenghtenForm::ShowBase() {
    m_ResBase->m_BaseEquip->SetEquipId(m_EquipDbId);
    m_ResBase->m_BaseEquip->SetEquipLevelTxt({});
}

// --- The list

bool& EquipStrenghtenForm::SortReverse() const {
    return IsEquipTab() ? SortEquipLayoutRoot::RememberedReverse(m_EquipType + 1) : GameOption::m_ItemSortReverse;
}
void EquipStrenghtenForm::ShowSort() {
    SetSortText(IsEquipTab()
                    ? SortEquipLayoutRoot::GetSortTypeText(SortEquipLayoutRoot::RememberedType(m_EquipType + 1))
                    : SortItemLayoutRoot::GetSortTypeText(),
                SortReverse());
}
void EquipStrenghtenForm::ChangeTab(eMaterialTab tab) {
    m_NowTab = tab;
    ShowTabs(2, tab);
    ShowSort();
}
void EquipStrenghtenForm::ResetList() {
    IsEquipTab() ? ResetScrollItem<EquipStrenghtenCell>() : ResetScrollItem<EquipStrenghtenItemCell>();
}
void EquipStrenghtenForm::ListLoaded(bool first) {
    if (first) {
        SetUpUserEquipIdList();
        SetUpUserItemIdList();
    } else {
        ApplySelectMaterial();
    }
}

void EquipStrenghtenForm::SetUpUserEquipIdList() {
    m_EquipIdList.clear();
    for (auto& equip : GameUser::m_OwnerEquip)
        if (equip.m_userEquipId != -1 && equip.m_userEquipId != m_EquipDbId)
            m_EquipIdList.push_back({equip.m_userEquipId, CheckEnableEquip(equip.m_userEquipId)});
}
void EquipStrenghtenForm::SetUpUserItemIdList() {
    m_ItemIdList.clear();
    for (auto& item : GameUser::m_OwnerItem) {
        const int32_t id = item.GetParam(OwnerItem::DATA_ID);
        if (id < 1 || item.GetParam(OwnerItem::ITEM_NUM) < 1 ||
            item.GetMasterParam()->GetParam(ParamItem::TYPE) != eItemKind::EQUIP_STRENGHTEN_ITEM)
            continue;
        m_ItemIdList.push_back({.m_ItemId = id, .m_Enable = CheckEnableItem(id)});
    }
}
std::vector<int64_t> EquipStrenghtenForm::GetUserEquipIdList() const {
    std::vector<int64_t> ids;
    for (auto& value : m_EquipIdList)
        if (GameUser::GetOwnerEquipFromDataIdOrNull(value.m_EquipId) &&
            SortEquipLayoutRoot::IsFilterCheck(value.m_EquipId, m_EquipType))
            ids.push_back(value.m_EquipId);
    SortEquipLayoutRoot::SortId(ids, m_EquipType + 1);
    return ids;
}
std::vector<int32_t> EquipStrenghtenForm::GetUserItemIdList() const {
    std::vector<int32_t> ids;
    for (auto& value : m_ItemIdList)
        if (auto* item = GameUser::GetOwnerItemFromDbIdOrNull(value.m_ItemId);
            item && item->GetMasterParam()->GetParam(ParamItem::EFFICACY1) == m_EquipType + 1)
            ids.push_back(value.m_ItemId);
    SortItemLayoutRoot::SortId(ids);
    return ids;
}
EquipStrenghtenForm::EquipMaterialValue* EquipStrenghtenForm::FindEquip(int64_t id) {
    auto found = std::ranges::find(m_EquipIdList, id, &EquipMaterialValue::m_EquipId);
    return found == m_EquipIdList.end() ? nullptr : &*found;
}
EquipStrenghtenForm::ItemMaterialValue* EquipStrenghtenForm::FindItem(int32_t id) {
    auto found = std::ranges::find(m_ItemIdList, id, &ItemMaterialValue::m_ItemId);
    return found == m_ItemIdList.end() ? nullptr : &*found;
}

int32_t EquipStrenghtenForm::SetItemList() {
    Ref<EquipStrenghtenForm> self = this;
    auto& list = *m_ResBase->ScrollList();
    if (IsEquipTab()) {
        m_eIdList = GetUserEquipIdList();
        const auto count = static_cast<int32_t>(m_eIdList.size());
        list.SetItemList(
            count,
            [self](int32_t index) -> ScrollValue {
                EquipCellBase::EquipValue value;
                if (!self) return value;
                value.userEquipid = self->m_eIdList[static_cast<size_t>(index)];
                if (auto* equip = self->FindEquip(value.userEquipid))
                    value.m_Enable = equip->m_Enable, value.m_Select = equip->m_Select;
                value.SelectAction2 = [self](int64_t id, bool select, bool playSe, bool) {
                    return self && self->CallbackPanelEquipTouch(id, select, playSe);
                };
                return value;
            },
            true);
        return count;
    }
    m_iIdList = GetUserItemIdList();
    const auto count = static_cast<int32_t>(m_iIdList.size());
    list.SetItemList(
        count,
        [self](int32_t index) -> ScrollValue {
            EquipStrenghtenItemCell::PanelItemValue value;
            if (!self) return value;
            value.m_Id = self->m_iIdList[static_cast<size_t>(index)];
            if (auto* item = self->FindItem(value.m_Id))
                value.m_Enable = item->m_Enable, value.m_Select = item->m_Select,
                value.m_SelectCount = item->m_SelectCount;
            value.SelectAction = [self](int64_t id, bool select, bool playSe, bool) {
                return self && self->CallbackPanelItemTouch(static_cast<int32_t>(id), select, playSe);
            };
            return value;
        },
        true);
    return count;
}

// The cells in view show what was chosen.
void EquipStrenghtenForm::UpDateList() {
    ForCells<EquipStrenghtenItemCell>([this](EquipStrenghtenItemCell& cell) {
        auto* item = cell.IsHeld() ? FindItem(cell.ItemId()) : nullptr;
        if (!item) return;
        cell.ChangeItemId(item->m_ItemId);
        cell.SetSelectStateClear();
        if (item->m_Select) cell.SetSelectState(true, item->m_SelectCount);
    });
    ForCells<EquipCellBase>([this](EquipCellBase& cell) {
        auto* equip = cell.IsHeld() ? FindEquip(cell.EquipId()) : nullptr;
        if (!equip) return;
        cell.ChangeEquipId(equip->m_EquipId);
        cell.SetEnable(equip->m_Enable);
        cell.SetSelectStateClear();
        if (equip->m_Select) cell.SetSelectState(true);
    });
}

// --- Choosing

void EquipStrenghtenForm::Unselect(int32_t type, int64_t id) {
    auto found =
        std::ranges::find_if(m_SelectedMaterial, [&](auto& one) { return one.m_Type == type && one.m_Id == id; });
    if (found != m_SelectedMaterial.end()) m_SelectedMaterial.erase(found);
}

bool EquipStrenghtenForm::CallbackPanelEquipTouch(int64_t dbid, bool select, bool playSe) {
    if (select) {
        if (!CanSelectEquip()) return false;
        m_SelectedMaterial.push_back({eMaterialTab::EQUIP, dbid, 0});
    } else {
        Unselect(eMaterialTab::EQUIP, dbid);
    }
    if (playSe) GameSound::Instance()->PlaySeSys(eSeSys::TAB_SELECT);
    if (auto* equip = FindEquip(dbid)) equip->m_Select = select;
    ApplySelectMaterial();
    return true;
}

bool EquipStrenghtenForm::CallbackPanelItemTouch(int32_t id, bool select, bool playSe) {
    if (select) {
        if (!CanSelectItem(id)) return false;
        OpenItemCount(id);
    } else {
        Unselect(eMaterialTab::ITEM, id);
        if (auto* item = FindItem(id)) item->m_Select = false, item->m_SelectCount = 0;
        ApplySelectMaterial();
        UpDateList();
    }
    if (playSe) GameSound::Instance()->PlaySeSys(eSeSys::TAB_SELECT);
    return true;
}

void EquipStrenghtenForm::OpenItemCount(int32_t id) {
    const int32_t most = std::min(GetMaxExpItemCount(id), GameUser::GetOwnerItemNumFromDbId(id));
    Ref<EquipStrenghtenForm> self = this;
    MenuMan::MenuStackPush(New<MenuUseItemStack>(
        MenuUseItemStack::sArgument{.UseType = MenuUseItemStack::eUseType::EQUIP_STENGHTEN_ITEM,
                                    .GetNowValue = [] { return 0; },
                                    .GetMaxValue = [most] { return most; },
                                    .Param = id,
                                    .Param2 = Ref<Object>(this)},
        0, std::string(), std::string(),
        [self](int32_t item, int32_t count) {
            if (self) self->OnSelectStrenghtenItemCount(item, count);
        },
        [self](bool used) {
            if (self) self->OnCancelStrenghtenItemCount(used);
        }));
}
void EquipStrenghtenForm::OnSelectStrenghtenItemCount(int32_t id, int32_t count) {
    m_SelectedMaterial.push_back({eMaterialTab::ITEM, id, count});
    if (auto* item = FindItem(id)) item->m_Select = true, item->m_SelectCount = count;
    ApplySelectMaterial();
}

void EquipStrenghtenForm::ApplySelectMaterial() {
    bool any = false;
    for (size_t i = 0; i < m_ResBase->m_MaterialEquip.size(); ++i) {
        CardItemLayout& card = *m_ResBase->m_MaterialEquip[i];
        const SelectedMaterialInfo chosen =
            i < m_SelectedMaterial.size() ? m_SelectedMaterial[i] : SelectedMaterialInfo();
        const bool equip = chosen.m_Type == eMaterialTab::EQUIP;
        any |= chosen.m_Id >= 1;
        equip || chosen.m_Id < 1 ? card.SetEquipId(chosen.m_Id) : card.SetItemId(static_cast<int32_t>(chosen.m_Id));
        card.SetItemNumTxt(equip || chosen.m_Id < 1 ? std::string()
                                                    : GameMessage::GetComMes(common_ItemNum, {chosen.m_Count}));
        if (!equip) card.SetEquipLevelTxt({});
    }
    SetEchEquipStatusText();
    SetCellEnable();
    Enable(Button::DECIDE, any && IsAffordable());
}

// What is not chosen may have become possible, or impossible.
void EquipStrenghtenForm::SetCellEnable() {
    for (auto& value : m_EquipIdList)
        if (!value.m_Select) value.m_Enable = CheckEnableEquip(value.m_EquipId);
    for (auto& value : m_ItemIdList)
        if (!value.m_Select) value.m_Enable = CheckEnableItem(value.m_ItemId);
    ForCells<EquipCellBase>([this](EquipCellBase& cell) {
        auto* value = cell.IsHeld() ? FindEquip(cell.EquipId()) : nullptr;
        if (value && !value->m_Select) cell.SetEnable(value->m_Enable);
    });
    ForCells<EquipStrenghtenItemCell>([this](EquipStrenghtenItemCell& cell) {
        auto* value = cell.IsHeld() ? FindItem(cell.ItemId()) : nullptr;
        if (value && !value->m_Select) cell.SetEnable(value->m_Enable);
    });
}

void EquipStrenghtenForm::EquipFavorite_at_Status(int64_t EquipId) {
    if (auto* equip = FindEquip(EquipId)) {
        Unselect(eMaterialTab::EQUIP, EquipId);
        equip->m_Select = false;
        ApplySelectMaterial();
        UpDateList();
    }
    if (EquipId == m_EquipDbId) ShowBase();
}

// --- The automatic choice

void EquipStrenghtenForm::AutoSelect() {
    UpdateAfterEquipAccess();
    ApplySelectMaterial();
    IsEquipTab() ? AutoSelectEquipMaterial() : AutoSelectItemMaterial();
    ApplySelectMaterial();
    UpDateList();
}
void EquipStrenghtenForm::AutoSelectEquipMaterial() {
    std::vector<int64_t> ids;
    // Of equal pieces the one that came last, however the list is sorted.
    for (auto& value : m_EquipIdList)
        if (value.m_Enable && GameUser::GetOwnerEquipFromDataIdOrNull(value.m_EquipId) &&
            SortEquipLayoutRoot::IsFilterCheck(value.m_EquipId, m_EquipType))
            ids.push_back(value.m_EquipId);
    SortEquipLayoutRoot::SortId(ids, SortEquipLayoutRoot::eSortType::RARITY, true);
    for (int64_t id : ChooseEquips(ids)) {
        FindEquip(id)->m_Select = true;
        m_SelectedMaterial.push_back({eMaterialTab::EQUIP, id, 0});
    }
}
void EquipStrenghtenForm::AutoSelectItemMaterial() {
    std::vector<int32_t> ids = GetUserItemIdList();
    SortItemLayoutRoot::SortId(ids, SortItemLayoutRoot::eSortType::RARITY, false);
    std::ranges::reverse(ids);
    int64_t money = GameUser::m_Money;
    for (int32_t id : ids) {
        const int64_t each = ItemMoney(id), held = GameUser::GetOwnerItemNumFromDbId(id);
        const int64_t count = std::min({each > 0 ? money / each : held, int64_t(GetMaxExpItemCount(id)), held});
        if (count < 1) return;
        OnSelectStrenghtenItemCount(id, static_cast<int32_t>(count));
        money -= each * count;
        if (money < each || IsCapped()) return;
    }
}

// --- Buttons

void EquipStrenghtenForm::CallbackListLayoutBtnAnimEnd(int32_t type) {
    if (type == eEquipBtn::ITEM_TAB || type == eEquipBtn::EQUIP_TAB) {
        ChangeTab(type == eEquipBtn::ITEM_TAB ? eMaterialTab::ITEM : eMaterialTab::EQUIP);
        ResetList();
    } else if (type == eEquipBtn::SORT && !IsEquipTab()) {
        if (auto* sort = SortItemLayoutRoot::Instance()) sort->SetAnimInReq();
    } else if (type == eEquipBtn::SORT) {
        auto* sort = SortEquipLayoutRoot::Instance();
        if (!sort) return;
        sort->SetSortWindowType(m_EquipType + 1);
        sort->SetAnimInReq();
    } else if (type == eEquipBtn::REVERSE) {
        ReverseSort(SortReverse(), !SortReverse());
        ShowSort();
    }
}

void EquipStrenghtenForm::CallbackConfirmentLayoutBtnAnimEnd(int32_t type) {
    if (type == Button::DECIDE) {
        m_EquipStrenghtenAccessReq = true;
    } else if (type == Button::AUTO) {
        if (m_Step == Step::WAIT) AutoSelect();
    } else if (type == Button::ABILITY || type == Button::POTENTIAL_ABILITY) {
        SetScreenActive(false);
        (type == Button::ABILITY ? m_EquipAbilityReq : m_EquipPotentialAbilityReq) = true;
    } else if (type == Button::RELEASE_POTENTIAL_ABILITY) {
        OpenPotentialItems();
    }
}

void EquipStrenghtenForm::OpenPotentialItems() {
    const auto zero = [] { return 0; };
    MenuMan::MenuStackPush(New<MenuUseItemStack>(
        MenuUseItemStack::sArgument{.UseType = MenuUseItemStack::eUseType::RELEASE_EQUIP_POTENTIAL,
                                    .GetNowValue = zero,
                                    .GetMaxValue = zero,
                                    .AfterUseItemAction = Late(this, &EquipStrenghtenForm::OnSelectEquipPotentialItem),
                                    .ItemList = MenuUseItemStack::PotentialItems(),
                                    .Param = m_EquipDbId},
        0, GameMessage::GetComMes(common_SelectEquipPotentialItemTitle)));
}
void EquipStrenghtenForm::OnSelectEquipPotentialItem() {
    ShowPotential(Base(), eTableText::POTENTIAL_ABILITY, Button::POTENTIAL_ABILITY);
    m_ResBase->m_BaseEquip->SetPicture();
    m_ResBase->m_BaseEquip->SetEquipLevelTxt({});
}

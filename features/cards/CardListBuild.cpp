// How the card list fills its grid, and what it does from frame to frame.
#include <algorithm>
#include <cmath>
#include <unordered_map>

#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerItem.h"
#include "engine/canvas/ScrollArea.h"
#include "features/cards/CardListLayoutForm.h"
#include "features/cards/CardListLayoutRes.h"
#include "features/cards/ListPanelItemLayout.h"
#include "features/cards/ListPanelUnit01Layout.h"
#include "features/cards/MultiCorpListOugi.h"
#include "features/cards/SortEquipLayoutRoot.h"
#include "features/cards/SortItemLayoutRoot.h"
#include "features/cards/SortUnitLayoutRoot.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "presentation/CardILayout.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "story/TutoCommandStepList.h"
#include "ui/Ask.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiVariableSizeScrollList.h"
#include "ui/home/HomeBottomButton.h"

using BtnTab = MenuListStack::eBtnTab;
using Use = MenuListStack::eUseTabType;
using Tuto = GameTuto::eTutoDef;
using Btn = eUiBtnType;
using Sort = SortUnitTypes::eSortType;

namespace {
constexpr auto EQUIPS = SortEquipTypes::eSortWindowType::ALL;

template <class T>
Ptr<UiScrollCell> Make() {
    return New<T>();
}

// Those with an id of `order` come first, in that order, behind `fixed` values that keep their place.
template <class V, class Id, class F>
void Reorder(std::vector<V>& values, const std::vector<Id>& order, size_t fixed, F idOf) {
    std::unordered_map<Id, size_t> places;
    for (size_t i = 0; i < order.size(); ++i) places[order[i]] = i;
    std::stable_sort(values.begin() + static_cast<ptrdiff_t>(std::min(fixed, values.size())), values.end(),
                     [&](auto& a, auto& b) {
                         const auto place = [&](auto& value) {
                             auto found = places.find(idOf(value));
                             return found == places.end() ? order.size() : found->second;
                         };
                         return place(a) < place(b);
                     });
}
int32_t UnitUse() {
    auto* sort = SortUnitLayoutRoot::Instance();
    return sort ? int32_t(sort->UseType()) : 0;
}
int32_t UnitSort() {
    return GameOption::m_UnitSortType[static_cast<size_t>(std::clamp(UnitUse(), 0, GameOption::UNIT_LISTS - 1))];
}
}  // namespace

// The cells of each page.
struct CardListLayoutForm::Grid {
    BtnTab tab;
    Cells* cells;
    Ptr<UiScrollCell> (*make)();
    int32_t count, perRow;
    void (CardListLayoutForm::*build)(bool need_make_obj);
};
const CardListLayoutForm::Grid CardListLayoutForm::GRIDS[] = {
    {BtnTab::UNIT_SIMPLE, &m_SmallCardList, Make<AllCardListCell>, DispNumOnScreen_SMALL, 0,
     &CardListLayoutForm::BuildUnits},
    {BtnTab::HELPER_CHANGE, &m_LargeCardList, Make<AllCardListCell>, DispNumOnScreen_LARGE, DispNumRor_LARGE,
     &CardListLayoutForm::BuildUnits},
    {BtnTab::ITEM_LIST, &m_ItemList, Make<AllItemListCell>, DispNumOnScreen_SMALL, 0, &CardListLayoutForm::BuildItems},
    {BtnTab::EQUIP_LIST, &m_EquipList, Make<AllEquipListCell>, DispNumOnScreen_SMALL, 0,
     &CardListLayoutForm::BuildEquips},
    {BtnTab::EQUIP_UNIT_LIST, &m_EquipUnitList, Make<AllEquipUnitListCell>, DispNumOnScreen_EquipUnit,
     DispNumRor_EquipUnit, &CardListLayoutForm::BuildEquipUnits},
};
const CardListLayoutForm::Grid* CardListLayoutForm::NowGrid() const {
    auto found = std::ranges::find(GRIDS, Argument().page, &Grid::tab);
    return found == std::end(GRIDS) ? nullptr : found;
}

// --- Building

void CardListLayoutForm::UpdateList(bool need_make_obj) {
    if (!m_ListLayout || !ScrollList() || !MenuListStack::NowArgument()) return;
    m_UpdateStep = eUpdateStep::UPDATE_LIST;
    m_DispListCount = Argument().mayRemove ? 1 : 0;
    if (auto* area = ScrollList()->ScrollRect(); area && area->m_Content) area->m_Content->SetAnchoredPosition({0, 0});
    if (auto* order = Root("TL")) {
        order->SetBtnText(Btn::Btn14, GameMessage::GetUiMes(m_IsReverse || IsTutorial({Tuto::STEP_TUTO_FLAG004})
                                                                ? ui_AscendingOrder
                                                                : ui_DescendingOrder));
        if (Argument().tab != SceneHome::SceneTab::SCENE_GVG_ORG)
            order->SetBtnText(Btn::Btn16,
                              GameMessage::GetComMes(m_IsSpecial ? common_SortSpecial_On : common_SortSpecial_Off));
    }
    if (need_make_obj) ScrollList()->ContReleaseMain();
    if (auto* grid = NowGrid()) (this->*grid->build)(need_make_obj);
    m_IsReady = true;
}

void CardListLayoutForm::UpdateListByExSkill() {
    if (!m_ListLayout) return;
    const BtnTab page = Argument().page;
    m_ListLayout->Unit01List().clear();
    if (page == BtnTab::UNIT_SIMPLE || page == BtnTab::HELPER_CHANGE) m_ListLayout->SetUnitList();
    m_UpdateStep = eUpdateStep::UPDATE_LIST;
    m_IsUnitInitialized = false;
    UpdateList(true);
}

void CardListLayoutForm::SetUpGrid(bool need_make_obj) {
    const Grid& grid = *NowGrid();
    while (static_cast<int32_t>(grid.cells->size()) < grid.count) grid.cells->push_back(grid.make());
    if (!need_make_obj) return;
    ScrollList()->ScrollSupport()->RemoveAllView(false);
    ScrollList()->Initialize(*grid.cells, grid.perRow > 0 ? grid.perRow : m_DispNumRor_SMALL, 0, 0, 0, 0,
                             BtnTab(grid.tab));
    if (!Argument().mayRemove || !m_ListLayout->RemovePanel00()) return;
    if (m_ListLayout->RemovePanel00()->IsReady()) return AddRemovePanelLayout();
    m_UpdateStep = eUpdateStep::NONE;
    m_IsWaitRmoveLayoutInit = true;
}
void CardListLayoutForm::AddRemovePanelLayout() {
    auto* panel = m_ListLayout->RemovePanel00();
    ScrollList()->ScrollSupport()->AddView(panel->Owner(), 0, 0);
    panel->Owner()->SetLocalScale({1, 1, 1});
    panel->Owner()->SetActive(true);
    const char* at = m_IsEndAnim ? "e_00" : "s_00";
    m_ListLayout->MoveRemovePanel(at, at);
}
void CardListLayoutForm::ShowEmpty(int32_t message) {
    if (auto* list = Root("FR")) list->SetText(0, m_DispListCount == 0 ? GameMessage::GetComMes(message) : "");
}
void CardListLayoutForm::ShowOrder(int32_t sortType) {
    auto* order = Root("TL");
    if (!order) return;
    order->SetText(3, SortUnitLayoutRoot::GetSortTypeText(UnitUse()));
    order->SetButtonForceOff(Btn::Btn14, sortType != Sort::CORP && sortType != Sort::SPECIAL);
}

void CardListLayoutForm::SetUpUnit(UnitValue& value) {
    const Ref<CardListLayoutForm> self = this;
    const auto bound = [self](bool (CardListLayoutForm::*check)(int64_t) const) {
        return [self, check](int64_t dbid) { return self && (self.Get()->*check)(dbid); };
    };
    value.UpdateAct = [self](UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
        if (self) self->CallbackMaterialBtnUpdate(sender, args);
    };
    value.SelectUnitAction = [self, dbid = value.m_DbId] {
        if (auto* unit = self ? self->FindUnit(dbid) : nullptr) self->SelectAction(self->m_SelectMax, *unit);
    };
    value.SelectUnitAction2 = {};
    if (m_SelectMax == 0 || m_SelectMax == 1) return;
    value.SelectUnitAction2 = [self](int64_t dbid, bool select, bool playSe, bool force) {
        return self && self->CallbackPanelTouch(dbid, select, playSe, force);
    };
    if (!CheckSelectable) return;
    value.CheckEnableAction = bound(&CardListLayoutForm::CheckEnableCharacter);
    value.CheckSameCharacterAction = bound(&CardListLayoutForm::CheckSelectSameCharacter);
    value.CheckSameGroupCharacterAction = bound(&CardListLayoutForm::CheckSelectSameGroupCharacter);
}

void CardListLayoutForm::BuildUnits(bool need_make_obj) {
    if (!m_ListLayout->IsUnitListInitReady() || m_ListLayout->Unit01List().empty()) m_ListLayout->SetUnitList();
    auto& units = m_ListLayout->Unit01List();
    const auto& list = Argument();
    const int32_t sort = UnitSort(), use = UnitUse();
    const auto shown = m_IsOugiSelect ? SortUnitLayoutRoot::eDispStatusType(SortUnitLayoutRoot::eDispStatusType::LEVEL)
                                      : SortUnitLayoutRoot::GetDispStatusType(sort);
    for (auto* cells : {&m_SmallCardList, &m_LargeCardList})
        for (auto& cell : *cells) {
            static_cast<AllCardListCell&>(*cell).ClearDispType();
            static_cast<AllCardListCell&>(*cell).InitAnimCnt();
        }
    for (auto& value : units) value->m_PanelDispType = shown;
    for (auto& icon : m_ListLayout->ILayout()) icon->SetDispType(shown);
    ShowOrder(sort);
    if (!std::exchange(m_IsUnitInitialized, true)) {
        for (auto& value : units) SetUpUnit(*value);
        if (auto* remove = list.mayRemove ? m_ListLayout->RemovePanel00() : nullptr)
            remove->SelectUnitAction = [self = Ref<CardListLayoutForm>(this)] {
                if (!self || !self->IsTouchable()) return;
                self->m_ReturnArry = {0};
                self->SetRootLayoutInOutAnim(false, true);
                self->EndStep();
                if (auto decide = self->DecideAction) decide();
            };
    }

    Ids ids;
    const size_t fixed = list.mayRemove ? 1 : 0;
    const bool arena = list.m_UseTabType == Use::SCOUT_ARENA_UNIT_ONLY_MULTI;
    for (size_t i = fixed; i < units.size(); ++i)
        if (arena ? SortUnitLayoutRoot::IsFilterScoutArenaDbId(units[i]->m_DbId, use)
                  : SortUnitLayoutRoot::IsFilterDbId(units[i]->m_DbId, use, m_IsOugiSelect))
            ids.push_back(units[i]->m_DbId);
    m_DispListCount += static_cast<int32_t>(ids.size());
    SortUnitLayoutRoot::SortId(ids, use, list.replaced, m_IsOugiSelect);
    Reorder(units, ids, fixed, [](auto& value) { return value->m_DbId; });
    SetUpGrid(need_make_obj);
    ShowEmpty(198);
}

void CardListLayoutForm::BuildItems(bool need_make_obj) {
    if (!m_ListLayout->IsItemListInitReady()) m_ListLayout->SetItemList();
    if (auto* order = Root("TL")) {
        order->SetText(3, SortItemLayoutRoot::GetSortTypeText());
        order->SetButtonForceOff(Btn::Btn14, true);
    }
    auto& items = m_ListLayout->ItemList();
    if (!std::exchange(m_IsItemInitialized, true))
        for (auto& value : items) {
            value->UpdateAct = [self = Ref<CardListLayoutForm>(this)](UiButtonAnimeBase* sender,
                                                                      const UiButtonAnimeEventArgs& args) {
                if (self) self->CallbackItemBtnUpdate(sender, args);
            };
            value->SelectAction = [self = Ref<CardListLayoutForm>(this), id = value->id] {
                if (!self || !self->IsTouchable()) return;
                self->OpenItemStatusWindow(id);
                self->OpenStatus();
            };
        }

    // Category by category, each in the player's order.
    std::erase_if(items, [](auto& item) { return item->id < 1; });
    std::vector<int32_t> sorted, buckets[8];
    const auto master = [](int32_t id) { return GameUser::GetOwnerItemFromDbId(id)->GetMasterParam(); };
    for (auto& item : items)
        buckets[std::clamp(ParamItem::CategorySort(master(item->id)->GetCategory()), 1, 8) - 1].push_back(item->id);
    for (auto& bucket : buckets) {
        SortItemLayoutRoot::SortId(bucket);
        sorted.insert(sorted.end(), bucket.begin(), bucket.end());
    }
    Reorder(items, sorted, 0, [](auto& value) { return value->id; });

    // Each begins a row, below its title.
    std::vector<AllItemListCell::Value> rows;
    auto& titles = m_ListLayout->ItemCategoryTitle();
    for (auto& title : titles) title->SetActive(false);
    const auto perRow = static_cast<size_t>(m_DispNumRor_SMALL);
    size_t title = 0, row = 0;
    std::optional<int32_t> category;
    for (auto& item : items) {
        if (const int32_t own = master(item->id)->GetCategory(); own != category) {
            category = own;
            while (rows.size() % perRow != 0) rows.push_back(std::make_shared<AllItemListCell::PanelItemValue>());
            row = rows.size();
            item->title_obj = title < titles.size() ? titles[title++].Get() : nullptr;
        } else {
            item->title_obj = nullptr;
        }
        item->offset = rows.size() < row + perRow ? 1 : 0;
        rows.push_back(item);
    }
    items = std::move(rows);
    m_DispListCount = static_cast<int32_t>(items.size());
    SetUpGrid(need_make_obj);
    ShowEmpty(197);
}

void CardListLayoutForm::BuildEquips(bool need_make_obj) {
    if (!m_ListLayout->IsEquipListInitReady()) m_ListLayout->SetEquipList();
    const auto& list = Argument();
    if (auto* order = Root("TL")) {
        order->SetText(3, SortEquipLayoutRoot::GetSortTypeText(SortEquipLayoutRoot::RememberedType(EQUIPS)));
        order->SetButtonForceOff(Btn::Btn14, true);
    }
    auto& equips = m_ListLayout->EquipList();
    if (!std::exchange(m_IsEquipInitialized, true))
        for (auto& value : equips) {
            value->UpdateAct = [self = Ref<CardListLayoutForm>(this)](UiButtonAnimeBase* sender,
                                                                      const UiButtonAnimeEventArgs& args) {
                if (self) self->CallbackEquipBtnUpdate(sender, args);
            };
            value->SelectAction = [self = Ref<CardListLayoutForm>(this), id = value->id] {
                if (auto* equip = self ? self->FindEquip(id) : nullptr) self->SelectEquip(self->m_SelectMax, *equip);
            };
        }
    Ids ids;
    const size_t fixed = list.mayRemove ? 1 : 0;
    for (size_t i = fixed; i < equips.size(); ++i)
        if (SortEquipLayoutRoot::IsFilterCheck(equips[i]->id, -1)) ids.push_back(equips[i]->id);
    m_DispListCount += static_cast<int32_t>(ids.size());
    SortEquipLayoutRoot::SortId(ids, EQUIPS);
    Reorder(equips, ids, fixed, [](auto& value) { return value->id; });
    SetUpGrid(need_make_obj);
    ShowEmpty(200);
}

void CardListLayoutForm::BuildEquipUnits(bool need_make_obj) {
    if (!m_ListLayout->IsEquipUnitListInitReady()) m_ListLayout->SetEquipUnitList();
    auto& units = m_ListLayout->EquipUnitList();
    const auto& list = Argument();
    const int32_t sort = UnitSort(), use = UnitUse();
    for (auto& cell : m_EquipUnitList)
        if (auto& unit = static_cast<AllEquipUnitListCell&>(*cell); unit.CardCell())
            unit.ClearDispType(), unit.InitAnimCnt();
    ShowOrder(sort);
    for (auto& value : units) value->m_panelUnitValue->m_PanelDispType = SortUnitLayoutRoot::GetDispStatusType(sort);
    for (auto& value : units)
        for (size_t place = 0; place < value->m_panelItemValueList.size(); ++place) {
            auto& equip = *value->m_panelItemValueList[place];
            if (equip.SelectAction) continue;
            equip.SelectAction = [self = Ref<CardListLayoutForm>(this), dbid = value->m_panelUnitValue->m_DbId,
                                  of = std::weak_ptr(value->m_panelItemValueList[place]), place] {
                auto piece = of.lock();
                if (!self || !piece || !self->IsTouchable()) return;
                if (piece->id < 1) return self->GoToEquipChange(dbid, static_cast<int32_t>(place));
                self->OpenEquipStatusWindow(piece->id);
                self->OpenStatus();
            };
        }
    Ids ids;
    for (auto& value : units)
        if (SortUnitLayoutRoot::IsFilterDbId(value->m_panelUnitValue->m_DbId, use, false))
            ids.push_back(value->m_panelUnitValue->m_DbId);
    m_DispListCount = static_cast<int32_t>(ids.size());
    SortUnitLayoutRoot::SortId(ids, use, list.replaced, false);
    Reorder(units, ids, 0, [](auto& value) { return value->m_panelUnitValue->m_DbId; });
    SetUpGrid(need_make_obj);
    ShowEmpty(198);
}

// --- Each frame

void CardListLayoutForm::ContWaitMain() {
    if (!MenuListStack::NowArgument() || !m_ListLayout || !ScrollList()) return;
    if (MenuListStack::NowArgument() != m_List) {  // the list over this one has the cells
        if (!std::exchange(m_CellsAreAway, true)) RememberPlace();
        return;
    }
    if (std::exchange(m_CellsAreAway, false)) {
        m_IsEndAnim = false;
        RestoreOrder();  // that list may have turned it round
        UpdateListByExSkill();
    }
    if (m_Status.HasClosed() && m_UpdateStep >= eUpdateStep::CONT_MAIN) ScrollList()->ForceUpdateCells();
    if (!m_IsReady) {
        m_UpdateStep = eUpdateStep::NONE;
        UpdateList(true);
    }
    if (m_IsReloadAfterSell && !SceneHome::IsTransition()) {
        m_IsReloadAfterSell = false;
        Tell(ComMes(common_ItemSellText003));
    }
    if (m_IsWaitRmoveLayoutInit && m_ListLayout->RemovePanel00()->IsReady()) {
        m_UpdateStep = eUpdateStep::UPDATE_LIST;
        m_IsWaitRmoveLayoutInit = false;
        AddRemovePanelLayout();
    }
    auto* tutorial = GameTuto::Instance();
    switch (m_UpdateStep) {
        case eUpdateStep::UPDATE_LIST:
            if (!m_ListLayout->IsListInitReady() || !ScrollList()->ContLoadMain()) break;
            m_UpdateStep = eUpdateStep::END_UPDATE_LIST;
            SetItems();
            break;
        case eUpdateStep::END_UPDATE_LIST:
            EndUpdateList();
            break;
        case eUpdateStep::LIST_IN:
            ContListIn();
            break;
        case eUpdateStep::FORCE_IN:
            ForceIn();
            break;
        case eUpdateStep::TUTORIAL_CHK:
            m_UpdateStep = tutorial && !tutorial->ChkClear(Tuto::STEP_TUTO_FLAG020) &&
                                   tutorial->SetStartReq(Tuto::STEP_TUTO_FLAG020)
                               ? eUpdateStep::TUTORIAL
                               : eUpdateStep::CONT_MAIN;
            break;
        case eUpdateStep::TUTORIAL:
            StartTutorial();
            break;
        case eUpdateStep::CONT_MAIN:
            if (IsListTutorial() && tutorial->GetStepScriptNeedInput() ==
                                        TutoCommandStepList::eTutoCommandStepDef::STEP_UNIT_EDIT_UNIT_SELECT_IN_WAIT) {
                SetTouchEnable(false);
                tutorial->SetStepScriptNext();
                m_Stands = true;
            }
            break;
        case eUpdateStep::OPEN_STATUS:
        case eUpdateStep::CHK_STATUS:
            ContStatus();
            break;
        default:
            break;
    }
    if (!MenuListStack::NowArgument() || !ScrollList()) return;
    SetPanelSelectFeedback();
    if (IsTutorial({Tuto::STEP_TUTO_FLAG004})) {
        ScrollList()->SetScrollSensitivity(0);
        ScrollList()->SetScrollVertical(false);
    }
}

void CardListLayoutForm::SetItems() {
    std::vector<Vec2> sizes;
    const BtnTab tab = Argument().page;
    if (tab == BtnTab::ITEM_LIST)
        for (auto& item : m_ListLayout->ItemList())
            sizes.push_back(
                {AllItemListCell::PANEL_SIZE_X,
                 AllItemListCell::PANEL_SIZE_Y + static_cast<float>(item->offset) * AllItemListCell::TITLE_SIZE_Y});
    const auto entry = [res = m_ListLayout, tab](int32_t index) -> ScrollValue {
        const auto at = [index](auto& values) -> ScrollValue {
            const auto i = static_cast<size_t>(index);
            return i < values.size() ? ScrollValue(values[i]) : ScrollValue();
        };
        if (!res) return {};
        return tab == BtnTab::EQUIP_UNIT_LIST ? at(res->EquipUnitList())
               : tab == BtnTab::EQUIP_LIST    ? at(res->EquipList())
               : tab == BtnTab::ITEM_LIST     ? at(res->ItemList())
                                              : at(res->Unit01List());
    };
    for (auto& cell : ScrollList()->Cells()) {
        cell->Hide();
        if (auto* card = dynamic_cast<AllCardListCell*>(cell.Get())) card->SetOugiDispFlag(m_IsOugiSelect);
    }
    ScrollList()->SetItemList(m_DispListCount, entry, true, false, std::move(sizes));
}

void CardListLayoutForm::EndUpdateList() {
    if (m_IsChkPanelTouchFlg_Tutorial && IsListTutorial()) {
        SetTouchEnable(false);
    } else if (!m_IsEndAnim) {
        m_Stands = true;
        if (!SceneHome::IsSeen()) return;
    }
    m_UpdateStep = m_IsEndAnim ? eUpdateStep::FORCE_IN : eUpdateStep::LIST_IN;
    m_AnimeIndex = 0;
}

void CardListLayoutForm::ListIsIn() {
    m_UpdateStep = Argument().page == BtnTab::EQUIP_UNIT_LIST ? eUpdateStep::TUTORIAL_CHK : eUpdateStep::CONT_MAIN;
}
void CardListLayoutForm::ForceIn() {
    for (size_t i = 0; i < ScrollList()->Cells().size(); ++i) Cell(i).StartInAnim(true);
    ListIsIn();
}

// The panels come one after the other, from the row at which the player had been.
void CardListLayoutForm::ContListIn() {
    m_IsEndAnim = true;
    const BtnTab tab = Argument().page;
    auto last = MenuListStack::NowArgument();
    const float position = last ? last->GetScrollAmount(tab) : 1;
    if (auto* area = ScrollList()->ScrollRect(); area && area->m_Vertical) area->SetNormalizedPosition({0, position});
    const auto cells = static_cast<int32_t>(ScrollList()->Cells().size());
    if (m_DispListCount == 0 || cells == 0) return ListIsIn();
    if (m_AnimeIndex < cells) {
        if (!Cell(0).IsInit()) return;
        if (m_AnimeIndex == 0) m_ListLayout->MoveRemovePanel("s_00", "e_00");
        const int32_t first = FirstCell(position, m_DispListCount, cells);
        bool seen = false;
        while (!seen && m_AnimeIndex < cells) {
            AllListCell& cell = Cell(static_cast<size_t>((first + cells + m_AnimeIndex++) % cells));
            seen = cell.StartInAnim(m_AnimeIndex > m_DispListCount) || tab != BtnTab::ITEM_LIST;
            if (m_AnimeIndex > m_DispListCount) seen = false;  // the rest stands there at once
        }
        return;
    }
    for (int32_t i = 0; i < cells; ++i)
        if (Cell(static_cast<size_t>(i)).IsPlayAnime()) return;
    ListIsIn();
}
int32_t CardListLayoutForm::FirstCell(float position, int32_t count, int32_t cells) {
    constexpr int32_t SHOWN = 28, ROW = 7;
    if (cells >= count) return 0;
    return ToInt(std::floor((1 - position) * static_cast<float>(count - SHOWN))) % cells / ROW * ROW;
}

void CardListLayoutForm::StartTutorial() {
    auto* tutorial = GameTuto::Instance();
    if (tutorial->GetStepScriptNeedInput() != TutoCommandStepList::eTutoCommandStepDef::STEP_GUILD_TUTORIAL_END) return;
    tutorial->SetStepScriptNext();
    if (!tutorial->SetClearAccessReq(Tuto::STEP_TUTO_FLAG020))
        tutorial->SetClearFg(Tuto::STEP_TUTO_FLAG020, GameTuto::eClearFg::CLEAR);
    SetActive(true);
    ShowHeader(true);
    m_UpdateStep = eUpdateStep::CONT_MAIN;
}

void CardListLayoutForm::SetPanelSelectFeedback() {
    const Ids& chosen = WorkList();
    const auto number = [&](int64_t id) {
        auto found = std::ranges::find(chosen, id);
        return found == chosen.end() ? 0 : static_cast<int32_t>(found - chosen.begin()) + 1;
    };
    const bool many = m_SelectMax > 1;
    for (auto& cell : ScrollList()->Cells()) {
        if (auto* card = dynamic_cast<AllCardListCell*>(cell.Get())) {
            auto* panel = card->GetPanelLayout();
            if (!panel || card->m_dbId <= 0) continue;
            const int32_t no = number(card->m_dbId);
            if (no > 0 && many)
                panel->SetSelectNo(no);
            else if (no > 0)
                panel->ChangeState(true);
            else if (panel->IsMarked())
                panel->SetSelectStateClear();
        } else if (auto* equip = dynamic_cast<AllEquipListCell*>(cell.Get());
                   equip && !dynamic_cast<AllItemListCell*>(cell.Get())) {
            auto* panel = equip->GetPanelLayout();
            if (!panel || panel->EquipDbId() <= 0) continue;
            const int32_t no = number(panel->EquipDbId());
            if (no > 0 && many)
                panel->SetSelectNo(no);
            else if (panel->IsMarked())
                panel->SetSelectStateClear();
        }
    }
    if (auto* remove = m_ListLayout->RemovePanel00())
        remove->ChangeState(m_ReturnArry.size() == 1 && m_ReturnArry[0] == 0);
}

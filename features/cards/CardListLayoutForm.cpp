#include "features/cards/CardListLayoutForm.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "engine/canvas/EventTrigger.h"
#include "engine/canvas/ScrollArea.h"
#include "features/cards/CardListLayoutRes.h"
#include "features/cards/ListPanelItemLayout.h"
#include "features/cards/ListPanelUnit01Layout.h"
#include "features/cards/MultiCorpListOugi.h"
#include "features/cards/SortEquipLayoutRoot.h"
#include "features/cards/SortItemLayoutRoot.h"
#include "features/cards/SortUnitLayoutRoot.h"
#include "features/status/MenuUiStatusUnit.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "game/GameUpdate.h"
#include "presentation/CardILayout.h"
#include "scenes/GameSceneBase.h"
#include "story/GameTuto.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiVariableSizeScrollList.h"
#include "ui/home/HomeBottomButton.h"

using Use = MenuListStack::eUseTabType;
using Mode = CardListLayoutFormTypes::eUseListType;
using BtnTab = MenuListStack::eBtnTab;
using Tuto = GameTuto::eTutoDef;
using Btn = eUiBtnType;

namespace {
HomeResource::eModeType HeaderOf(Mode mode) {
    using Header = HomeResource::eModeType;
    constexpr std::pair<Mode, Header> HEADERS[] = {{Mode::STRANGE, Header::STRENGTH_UNIT_SELECT},
                                                   {Mode::GVG_CORP, Header::ORG_UNIT_SELECT},
                                                   {Mode::RAID_CORP, Header::ORG_UNIT_SELECT},
                                                   {Mode::QUEST_CORP, Header::ORG_UNIT_SELECT},
                                                   {Mode::DISPATCH_CORP, Header::ORG_UNIT_SELECT},
                                                   {Mode::MULTI_CORP, Header::ORG_UNIT_SELECT},
                                                   {Mode::LIMIT_BREAK, Header::TOTU_MATERIAL_SELECT},
                                                   {Mode::CHANGE_AVATER, Header::UNIT_SELECT},
                                                   {Mode::CHANGE_HELPER, Header::UNIT_SELECT},
                                                   {Mode::EQUIP_UNIT, Header::EQUIP_SELECT},
                                                   {Mode::EQUIP_SET, Header::EQUIP},
                                                   {Mode::SCOUTARENA_CORP, Header::ORG_UNIT_SELECT},
                                                   {Mode::FAVORITE_CHARA, Header::EDIT_FAVORITE}};
    auto found = std::ranges::find(HEADERS, mode, &std::pair<Mode, Header>::first);
    return found == std::end(HEADERS) ? Header::LIST : found->second;
}
void SetTouch(GameUiObject* layout, bool enable) {
    if (layout) enable ? layout->SetButtonTouchEnableTempRecover() : layout->SetButtonTouchEnableTempOff();
}
void SetRaycast(GameUiObject* layout, bool enable) {
    if (layout) layout->SetRaycastTargetTemp(enable);
}
}  // namespace

CardListLayoutForm::CardListLayoutForm() = default;
CardListLayoutForm::~CardListLayoutForm() = default;

void CardListLayoutForm::SetRootLayout(ResBase* res) {
    m_ListLayout = As<CardListLayoutRes>(res);
    if (m_ListLayout) m_ListLayout->EnablePlusButton2(false);
}
GameUiObject* CardListLayoutForm::Root(const char* key) const {
    return m_ListLayout ? m_ListLayout->Root(key) : nullptr;
}
UiVariableSizeScrollList* CardListLayoutForm::ScrollList() const {
    return m_ListLayout ? m_ListLayout->ScrollList() : nullptr;
}
AllListCell& CardListLayoutForm::Cell(size_t index) const {
    return static_cast<AllListCell&>(*ScrollList()->Cells()[index]);
}

bool CardListLayoutForm::IsTutorial(std::initializer_list<int32_t> steps) {
    auto* tutorial = GameTuto::Instance();
    return tutorial && std::ranges::any_of(steps, [&](int32_t step) { return tutorial->ChkPlayId(step); });
}
bool CardListLayoutForm::IsListTutorial() {
    return IsTutorial({Tuto::STEP_TUTO_FLAG051, Tuto::STEP_TUTO_FLAG008, Tuto::STEP_TUTO_FLAG004});
}

// --- Setting up

void CardListLayoutForm::ContInitStart() {
    if (!m_ListLayout || !MenuListStack::NowArgument()) return;
    auto& list = *MenuListStack::NowArgument();
    m_List = &list;
    m_InitHeadderType = HeaderOf(list.use);
    RestoreOrder();
    if (auto* header = HomeResource::Instance()) header->SetSubLayoutMode(m_InitHeadderType);
    m_SelectMax = list.count;
    m_ReturnArry.clear(), m_SellArry.clear();

    SetUpPages();
    SetUpParts();
    SetRootLayoutInOutAnim(true, true);
    if (auto* header = HomeResource::Instance())
        header->PushBackHomeEvent = [self = Ref<CardListLayoutForm>(this)] {
            if (!self || !self->m_ListLayout) return;
            SetTouch(self->m_ListLayout->SellTableLayout(), false);
            self->SetRootLayoutInOutAnim(false, true);
        };
    if (auto* hidden = Root("BL")) hidden->SetActive(false);

    if (!list.chosen.empty()) {
        m_ReturnArry = list.chosen;
        m_ReturnArry.resize(static_cast<size_t>(std::max(m_SelectMax, 0)));
        for (int64_t& id : m_ReturnArry) id = std::max<int64_t>(id, 0);
    } else if (m_SelectMax > 1) {
        m_ReturnArry.assign(static_cast<size_t>(m_SelectMax), 0);
    }
    SetUpSort();
    SetUpTutorial();
    GameSound::Instance()->PlayBgm(eBgm::UNIT_ENHANCE);
    m_ExtentionEquipCapacityFromEquipUnitList = false;
    auto* status = MenuUiStatusUnit::Instance();
    if (auto last = MenuListStack::NowArgument(); last && status && !status->IsMenuListStackDoubled())
        m_IsReloadAfterSell |= std::exchange(last->m_IsReloadAfterSell, false);
}

void CardListLayoutForm::SetUpPages() {
    const auto& list = Argument();
    auto *pages = Root("TR"), *order = Root("TL"), *title = Root("TC");
    if (auto* special = order ? order->GetButton(Btn::Btn16) : nullptr)
        special->SetVisible(!(GameTuto::Instance() && GameTuto::Instance()->ChkPlay()) &&
                            list.use != Mode::CHANGE_AVATER && list.use != Mode::GVG_CORP);
    const Use use = list.m_UseTabType;
    if (pages && (use == Use::UNIT_ONLY || use == Use::UNIT_ONLY_EQUIP || use == Use::LIMIT_BREAK)) {
        for (const char* part : {"btn", "btn_ef"})
            pages->SetTextureSlice("layer", "btn_mw_list_tab_on", part, "con_btn_00");
        pages->SetBtnText(Btn::Btn00, GameMessage::GetUiMes(ui_ListTabText001));
        for (Btn other : {Btn::Btn01, Btn::Btn02, Btn::Btn03, Btn::Btn04}) pages->SetButtonVisible(other, false);
        if (title) title->SetText(0, "");
        ShowBand(use == Use::UNIT_ONLY_EQUIP ? GameMessage::GetComMes(common_ChooseEquipPlace) : "");
    }
    if (pages) {
        pages->SetButtonEnableTouch(Btn::Btn00, false);
        auto* extension = pages->GetButton(Btn::Btn12);
        if (extension && (IsTutorial({Tuto::STEP_TUTO_FLAG051, Tuto::STEP_TUTO_FLAG004}) || use == Use::LIMIT_BREAK))
            extension->ForceOffNoEnable(false);
    }
    if (order) order->SetBtnText(Btn::Btn10, GameMessage::GetUiMes(ui_Sort));
}

// Along the lower edge.
void CardListLayoutForm::ShowBand(const std::string& text) {
    auto *band = Root("BC"), *table = Root("BC_SUB");
    if (!band || !table) return;
    band->SetText(0, text);
    band->SetAddView(table, "root_mw_list_all_bc_mw_list_table_base_bc");
    table->SetInOutLayer("sub_mw_list_table_base_bc_img_mw_list_obi_2");
    table->SetInOutAnimReq("s_00", "e_00");
}

void CardListLayoutForm::SetUpParts() {
    const bool multi = Argument().count != 0 && Argument().count != 1;
    const struct {
        const char *key, *one, *many;
    } layers[] = {
        {"TR", "root_mw_list_all_tr_set_mw_list_all_tr", nullptr},
        {"TL", "root_mw_list_all_tl_set_mw_list_switch_btn", "root_mw_list_sell_org_tl_set_mw_list_switch_btn"},
        {"BC", "root_mw_list_all_bc_set_mw_list_all_bc", "root_mw_list_all_bc_set_mw_list_all_bc"},
        {"BR", nullptr, "root_mw_list_sell_org_br_set_mw_list_table_pow"},
        {"BL", "root_mw_list_all_bl_con_btn_15", nullptr},
    };
    for (auto& layer : layers)
        if (const char* name = multi ? layer.many : layer.one)
            if (auto* part = Root(layer.key)) part->SetInOutLayer(name);
    if (auto* hint = Root("BL2")) {
        const bool conflict = multi && Argument().tab == MenuListStack::SceneTab::SCENE_GVG_ORG;
        hint->SetInOutLayer(conflict ? "root_mw_list_all_bl3_set_mw_list_org_label_bl"
                                     : "root_mw_list_all_bl2_set_mw_list_org_label_bl");
    }

    for (auto& [key, part] : m_ListLayout->RootLayout()) {
        part->AfterClick(Late(this, &CardListLayoutForm::CallbackListLayoutBtnAnimEnd));
        for (auto& button : part->ButtonList()) {
            if (button && button->UiBtnType() == Btn::Btn10) button->SetOnClickSeReq(eSeSys::WINDOW_OPEN);
            if (button && button->UiBtnType() == Btn::Btn14) button->SetOnClickSeReq(eSeSys::WINDOW_CHANGE);
        }
    }
}

void CardListLayoutForm::SetUpSort() {
    const Ref<CardListLayoutForm> self = this;
    if (auto* sort = SortUnitLayoutRoot::Instance())
        sort->SetSortCompleteAction([self] {
            if (self) self->UpdateList(true);
        });
    if (auto* sort = SortEquipLayoutRoot::Instance())
        sort->SetSortCompleteAction([self] {
            if (!self || !self->m_ListLayout) return;
            self->m_IsEndAnim = false;
            self->m_ListLayout->SetEquipList();
            self->UpdateList(true);
        });
    if (auto* sort = SortItemLayoutRoot::Instance())
        sort->SetSortCompleteAction([self] {
            if (!self || !self->m_ListLayout) return;
            self->m_ListLayout->SetItemList();
            self->UpdateList(false);
        });
}

void CardListLayoutForm::ShowHeader(bool shown) {
    if (auto* header = HomeResource::Instance()) header->SetButtonActive(shown);
}
void CardListLayoutForm::SetUpTutorial() {
    auto* tutorial = GameTuto::Instance();
    if (!tutorial) return;
    const bool equips = Argument().page == BtnTab::EQUIP_UNIT_LIST && !tutorial->ChkClear(Tuto::STEP_TUTO_FLAG020);
    if (!tutorial->ChkPlay() && !equips) return;
    ShowHeader(false);
    if (!tutorial->ChkPlay() || IsTutorial({Tuto::STEP_TUTO_FLAG004})) SetActive(false);
}

// --- Touch

void CardListLayoutForm::SetActive(bool active) {
    if (!m_ListLayout) return;
    for (auto& [key, part] : m_ListLayout->RootLayout()) SetRaycast(part, active);
    SetRaycast(m_ListLayout->SellTableLayout(), active);
    if (MenuListStack::NowArgument() && Argument().page == BtnTab::EQUIP_UNIT_LIST && ScrollList())
        for (auto& cell : ScrollList()->Cells()) cell->SetTouchActive(active);
}

void CardListLayoutForm::SetLayoutTouchEnable(bool enable) {
    m_BarsOff.Set(!enable);
    if (!m_ListLayout) return;
    for (auto& [key, part] : m_ListLayout->RootLayout()) SetTouch(part, enable);
    for (auto* table : {m_ListLayout->TableLayout(), m_ListLayout->SellTableLayout(), m_ListLayout->AutoSellChkLayout(),
                        m_ListLayout->SellChangeTableLayout()})
        SetTouch(table, enable);
    if (auto* list = ScrollList()) list->SetTouchActive(enable, true);
}

void CardListLayoutForm::SetTouchEnable(bool enable) {
    if (!ScrollList()) return;
    for (auto& cell : ScrollList()->Cells())
        if (auto* card = dynamic_cast<AllCardListCell*>(cell.Get()))
            if (auto* panel = card->GetPanelLayout()) panel->SetTouchEnable(enable);
    if (auto* remove = m_ListLayout->RemovePanel00()) remove->SetTouchEnable(enable);
}
void CardListLayoutForm::SetFooterButtonEnable(eUiBtnType inBtn, bool active) {
    if (auto* footer = Root("BR")) footer->SetButtonEnableTouch(inBtn, active);
}

// --- Coming and going

void CardListLayoutForm::SetRootLayoutInOutAnim(bool is_in, bool setAmount) {
    if (m_ListLayout) {
        for (auto& [key, part] : m_ListLayout->RootLayout())
            part->SetInOutAnimReq(is_in ? "s_00" : "s_02", is_in ? "e_00" : "e_02");
        if (!is_in) SetTouchEnable(false);
    }
    if (!is_in) {
        SetOugiSelect(false, false);
        m_ougiLayoutForm = nullptr;
    }
    if (!m_ListLayout) return;
    if (m_ListLayout->IsSale && m_ListLayout->SellTableLayout())
        m_ListLayout->SellTableLayout()->SetInOutAnimReq("s_02", "e_02");
    if (!is_in && setAmount) RememberPlace();
}
void CardListLayoutForm::RememberPlace() {
    if (m_List && ScrollList() && ScrollList()->ScrollRect())
        m_List->SetScrollAmount(m_List->page, ScrollList()->ScrollRect()->NormalizedPosition().y);
}

// --- Choosing by secret skill

void CardListLayoutForm::SetOugiLayoutForm(Ptr<MultiCorpListOugiLayoutForm> form) {
    m_ougiLayoutForm = std::move(form);
    const Ref<CardListLayoutForm> self = this;
    m_ougiLayoutForm->OnCloseBtnClick = [self] {
        if (self) self->SetOugiSelect(false, true);
    };
    m_ougiLayoutForm->OnOugiIconClick = [self] {
        if (self) self->UpdateList(true);
    };
}

void CardListLayoutForm::StartInOutAnim_OugiForm(bool in_isInAnim) {
    if (m_ougiLayoutForm) in_isInAnim ? m_ougiLayoutForm->StartInAnim() : m_ougiLayoutForm->StartOutAnim(false);
}
void CardListLayoutForm::SetOugiSelect(bool in_isActive, bool in_isUpdateCard) {
    if (in_isActive == m_IsOugiSelect || !m_ougiLayoutForm) return;
    m_IsOugiSelect = in_isActive;
    if (auto* open = Root("TL") ? Root("TL")->GetButton(Btn::Btn16) : nullptr) open->SetVisible(!in_isActive);
    StartInOutAnim_OugiForm(in_isActive);
    if (!m_ListLayout) return;
    auto& icons = m_ListLayout->ILayout();
    if (in_isActive && !icons.empty()) m_DispStatusType_BeforeOugiSelect = icons[0]->DispStatusType();
    for (auto& icon : icons) {
        icon->SetOugiDispFlag(in_isActive);
        icon->SetDispType(in_isActive ? CardILayout::eDispStatusType::LEVEL : m_DispStatusType_BeforeOugiSelect);
        if (in_isUpdateCard) icon->SetPicture();
    }
    if (in_isUpdateCard) UpdateList(true);
}

// --- The end

void CardListLayoutForm::KeepCells() {
    if (auto* list = ScrollList(); list && list->ScrollSupport()) list->ScrollSupport()->RemoveAllView(false);
    for (auto* cells : {&m_SmallCardList, &m_LargeCardList, &m_EquipList, &m_ItemList, &m_EquipUnitList})
        for (auto& cell : *cells) cell->Hide();
    PoolCard();
}

void CardListLayoutForm::PoolCard() {
    auto* pool = GameUpdate::ObjectPool();
    if (!pool) return;
    using Key = GameObjectPool::PoolKey;
    for (auto [cells, key] : {std::pair{&m_SmallCardList, Key::CardListSmall},
                              {&m_LargeCardList, Key::CardListLarge},
                              {&m_EquipList, Key::CardEquip},
                              {&m_ItemList, Key::CardItem},
                              {&m_EquipUnitList, Key::CardEquipUnit}})
        for (auto& cell : *cells) {
            auto* panel = static_cast<AllListCell&>(*cell).GetPanelObject();
            if (!panel) continue;
            for (auto* trigger : panel->GetAllBelow<EventTrigger>()) trigger->Clear(ePointerEvent::SCROLL);
            pool->Pool(
                key, panel,
                [cell = Ref<UiScrollCell>(cell)](SceneObject*) {
                    if (cell) cell->Release();
                },
                true);
        }
}

void CardListLayoutForm::ContRelease() {
    m_BarsOff.Set(false);
    if (GameSceneBase::ChkErrorAccess()) {
        using Key = GameObjectPool::PoolKey;
        if (auto* pool = GameUpdate::ObjectPool())
            for (Key key : {Key::CardListSmall, Key::CardListLarge, Key::CardEquip, Key::CardItem, Key::CardEquipUnit})
                pool->Release(key);
        for (auto* cells : {&m_SmallCardList, &m_LargeCardList, &m_EquipList, &m_ItemList, &m_EquipUnitList})
            cells->clear();
    }
    m_ougiLayoutForm = nullptr;
    HomeFormBase::ContRelease();
}

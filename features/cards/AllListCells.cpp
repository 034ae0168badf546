#include "features/cards/AllListCells.h"

#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "features/cards/ListPanelItemLayout.h"
#include "features/cards/ListPanelUnit01Layout.h"
#include "framework/layout/AbsoluteLayout.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiObject.h"

using BtnTab = MenuListStack::eBtnTab;
using UseTab = MenuListStack::eUseTabType;

// --- What all cells share

void AllListCell::Create(const ScrollValue&) { m_isOpen = false; }

bool AllListCell::MakePanel(const char* path) {
    if (m_UiObject && m_UiObject->Root()) return false;
    m_UiObject = CreateUi(path);
    m_Size = UiScrollCell::GetSize();
    m_UiObject->SetImageDisp("col", false);
    return true;
}
SceneObject* AllListCell::GetPanelObject() const { return m_UiObject ? m_UiObject->Root() : nullptr; }
void AllListCell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float x, float y) {
    UiScrollCell::ConnectScroll(scrollSupport, x, y);
    if (auto* panel = GetPanelObject()) panel->SetLocalScale({1, 1, 1});  // it may come from the pool
}
void AllListCell::SetTouchActive(bool active) {
    if (m_UiObject) active ? m_UiObject->SetButtonTouchEnableTempRecover() : m_UiObject->SetButtonTouchEnableTempOff();
}

bool AllListCell::StartInAnim(bool no_anim_flg) {
    m_isOpen = true;
    if (!m_UiObject) return false;
    if (IsHeld()) m_UiObject->SetActive(true);
    m_UiObject->SetLayerAnime(m_PanelLayer, no_anim_flg ? "e_00" : "s_00", "e_00", false);
    return IsHeld();
}
void AllListCell::StartOutAnim(bool no_anim_flg) {
    if (m_UiObject) m_UiObject->SetLayerAnime(m_PanelLayer, no_anim_flg ? "e_02" : "s_02", "e_02", false);
}
bool AllListCell::IsPlayAnime() const { return m_UiObject && m_UiObject->ChkLayerAnimePlaying(m_PanelLayer); }
void AllListCell::ConnectGameUiObject(GameUiObject* parent, const char* place) {
    if (parent && m_UiObject) parent->SetAddLayout(place, m_UiObject);
}

// --- A character

AllCardListCell::AllCardListCell() : AllListCell("") {}

ListPanelUnit01Layout* AllCardListCell::GetPanelLayout() const {
    return m_UiObject ? dynamic_cast<ListPanelUnit01Layout*>(m_UiObject->UiBase()) : nullptr;
}

void AllCardListCell::Create(const ScrollValue& option) {
    AllListCell::Create(option);
    m_dbId = 0;
    if (auto* tab = option.Get<BtnTab>()) m_BtnTab = *tab;
    const bool helper = m_BtnTab == BtnTab::HELPER_CHANGE;
    m_PanelLayer = helper ? "sub_m_quest_helper_panel_set_m_quest_helper_panel"
                          : "sub_mw_list_panel_unit_00_set_mw_list_panel_unit_00";
    if (MakePanel(helper ? UI_HELPER_PANEL_PATH : UI_UNIT00_PANEL_PATH)) {
        m_CardLayout = New<CardILayout>();
        m_CardLayout->SetLayout(CreateUi(CardILayout::LAYOUT_PATH));
    }
    m_CardLayout->SetBoostIconDispFlg(!helper);
    if (auto* panel = GetPanelLayout()) {
        panel->SetTouchEnable(true);
        panel->SetBtnTab(m_BtnTab);
    }
}
bool AllCardListCell::IsReady() {
    auto* panel = GetPanelLayout();
    return UiScrollCell::IsReady() && panel && panel->IsReady() && m_CardLayout->GetIsReadyLayout();
}
void AllCardListCell::Release() {
    if (auto* panel = GetPanelLayout()) panel->Release();
    UtilGame::SafeRelease(m_CardLayout);
    UiScrollCell::Release();
}

void AllCardListCell::ConnectCard() {
    m_CardLayout->SetInfoDispFlag(true);
    m_CardLayout->SetIsEquipNowIconDispFlg(true);
    m_CardLayout->SetEquipIconDispFlg(m_BtnTab == BtnTab::EQUIP_LIST);
    if (auto* panel = GetPanelLayout()) panel->SetCardLayout(m_CardLayout);
}
void AllCardListCell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float x, float y) {
    ConnectCard();
    AllListCell::ConnectScroll(scrollSupport, x, y);
}

void AllCardListCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float x, float y) {
    m_isInit = true;
    auto* value = item.Get<Value>();
    auto* panel = GetPanelLayout();
    if (!value || !*value || (*value)->m_DbId <= 0 || !panel) return;
    PanelUnit01Value& unit = **value;
    m_dbId = unit.m_DbId;
    unit.root = panel;
    panel->SetEnable(unit.m_Enable && (!unit.CheckEnableAction || unit.CheckEnableAction(m_dbId)));
    m_CardLayout->SetNewImage(unit.m_NewFlag);
    panel->SetUnitId(unit.id, m_dbId, unit.m_CompareUnitDbid);
    panel->SelectUnitAction = unit.SelectUnitAction;
    panel->SelectUnitAction2 = unit.SelectUnitAction2;
    panel->CheckSameCharacterAction = unit.CheckSameCharacterAction;
    panel->CheckSameGroupCharacterAction = unit.CheckSameGroupCharacterAction;
    panel->SetCallBackUpdateAction(unit.UpdateAct);
    panel->SetChangeMode();
    m_CardLayout->SetDispType(unit.m_PanelDispType);
    m_CardLayout->SetNewImage(unit.m_NewFlag);
    m_UiObject->SetActive(m_isOpen);
    Place(scrollRect, x, y);
}
void AllCardListCell::Hide() {
    m_dbId = 0;
    UiScrollCell::Hide();
}

void AllCardListCell::ClearDispType() {
    if (m_CardLayout) m_CardLayout->ClearDispType();
}
void AllCardListCell::SetOugiDispFlag(bool flag) {
    if (m_CardLayout) m_CardLayout->SetOugiDispFlag(flag);
}
void AllCardListCell::UpdatePanel() {
    if (m_CardLayout && m_Cnt < INT32_MAX) ++m_Cnt;
}

// --- A piece of equipment

AllEquipListCell::AllEquipListCell() : AllListCell("sub_mw_list_panel_item_set_mw_list_panel_item") {}

ListPanelItemLayout* AllEquipListCell::GetPanelLayout() const {
    return m_UiObject ? dynamic_cast<ListPanelItemLayout*>(m_UiObject->UiBase()) : nullptr;
}

void AllEquipListCell::Create(const ScrollValue& option) {
    AllListCell::Create(option);
    m_EquipId = 0;
    if (MakePanel(UI_ITEM_PANEL_PATH)) {
        m_CardLayout = New<CardItemLayout>();
        m_CardLayout->SetLayout();
    }
    if (auto* panel = GetPanelLayout()) panel->SetTouchEnable(true);
}
bool AllEquipListCell::IsReady() {
    auto* panel = GetPanelLayout();
    return UiScrollCell::IsReady() && panel && panel->IsReady() && m_CardLayout->GetIsReadyLayout();
}
void AllEquipListCell::Release() {
    if (auto* panel = GetPanelLayout()) panel->Release();
    UtilGame::SafeRelease(m_CardLayout);
    UiScrollCell::Release();
}
void AllEquipListCell::ConnectCard() {
    if (auto* panel = GetPanelLayout()) panel->SetCardLayout(m_CardLayout);
}
void AllEquipListCell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float x, float y) {
    ConnectCard();
    AllListCell::ConnectScroll(scrollSupport, x, y);
}

void AllEquipListCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float x, float y) {
    m_isInit = true;
    auto* value = item.Get<Value>();
    auto* panel = GetPanelLayout();
    if (!value || !*value || !panel) return;
    PanelItemValue& equip = **value;
    m_EquipId = equip.id;
    equip.root = panel;
    panel->SetEquipId(equip.id);
    panel->SelectUnitAction = equip.SelectAction;
    if (equip.id >= 1) {
        panel->SelectUnitAction2 = equip.SelectAction2;
        panel->DecNumAction = equip.DecNumAction;
        panel->SetCallBackUpdateAction(equip.UpdateAct, equip.index);
        panel->SetEnable(equip.m_Enable);
    }
    m_UiObject->SetActive(equip.id >= 1 && m_isOpen);
    Place(scrollRect, x, y);
}
void AllEquipListCell::SetTouchEnable(bool enable) {
    if (auto* panel = GetPanelLayout()) panel->SetTouchEnable(enable);
}

// --- An item

void AllItemListCell::Create(const ScrollValue& option) {
    AllEquipListCell::Create(option);
    m_DispFlag = eDispStatus::NONE;
    m_TitleObject = nullptr;
}
void AllItemListCell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float x, float y) {
    m_ScrollSupport = scrollSupport;
    AllEquipListCell::ConnectScroll(scrollSupport, x, y);
}

// By the category of an item's number.
std::string AllItemListCell::TitleText(int32_t category) {
    if (category == 0) return "0番";
    return category >= 1 && category <= 7 ? GameMessage::GetComMes(32 + category)
           : category == 8                ? GameMessage::GetComMes(common_NameItemCategory008)
                                          : "";
}

void AllItemListCell::Show(ScrollArea* scrollRect, const ScrollValue& entry, float x, float y) {
    m_isInit = true;
    auto* value = entry.Get<Value>();
    auto* panel = GetPanelLayout();
    if (!value || !*value || !panel) return;
    PanelItemValue& item = **value;
    m_ItemId = item.id;
    item.root = panel;
    panel->SetItemId(item.id);
    if (item.id >= 1) {
        panel->SelectUnitAction = item.SelectAction;
        panel->DecNumAction = item.DecNumAction;
        panel->SetCallBackUpdateAction(item.UpdateAct, item.id);
        panel->SetEnable(item.m_Enable);
        if (m_DispFlag == eDispStatus::FORCE_DISP) m_UiObject->SetLayerAnime(m_PanelLayer, "e_00", "e_00", false);
    }
    const bool shown = m_DispFlag != eDispStatus::NONE;
    m_UiObject->SetActive(item.id >= 1 && shown);
    m_Offset = static_cast<float>(item.offset);
    Place(scrollRect, x, y + m_Offset * TITLE_SIZE_Y);
    m_TitleObject = item.title_obj;
    if (!m_TitleObject || !m_ScrollSupport) return;
    m_TitleObject->SetText(0, TitleText(GameParam::GetItemFromDataId(item.id)->GetCategory()));
    m_TitleObject->SetActive(shown);
    m_ScrollSupport->AddView(m_TitleObject->Root(), x, y + (m_Offset - 1) * TITLE_SIZE_Y);
}
void AllItemListCell::Hide() {
    UiScrollCell::Hide();
    m_ItemId = -1;
}
bool AllItemListCell::StartInAnim(bool no_anim_flg) {
    m_DispFlag = no_anim_flg ? eDispStatus::FORCE_DISP : eDispStatus::ANIME;
    if (m_TitleObject && IsHeld()) m_TitleObject->SetActive(true);
    return AllListCell::StartInAnim(no_anim_flg);
}

// --- A character with what it wears

void AllEquipUnitListCell::Create(const ScrollValue& option) {
    AllListCell::Create(option);
    m_dbId = 0;
    if (MakePanel(UI_EQUIP_PANEL_PATH)) {
        for (int32_t i = 0; i < EQUIP_ITEM_NUM; ++i)
            m_UiObject->SetText(i, GameMessage::GetComMes(common_EquipUnitWeapon + i));
        m_CardListCell = New<AllCardListCell>();
        m_EquipListCells.clear();
        for (int32_t i = 0; i < EQUIP_ITEM_NUM; ++i) m_EquipListCells.push_back(New<AllEquipListCell>());
        m_isConnected = false;
    }
    m_CardListCell->Create(BtnTab(BtnTab::UNIT_SIMPLE));
    for (auto& cell : m_EquipListCells) cell->Create({});
}
bool AllEquipUnitListCell::IsReady() {
    if (!UiScrollCell::IsReady() || !m_CardListCell->IsReady()) return false;
    for (auto& cell : m_EquipListCells)
        if (!cell->IsReady()) return false;
    return true;
}
void AllEquipUnitListCell::Release() {
    if (m_CardListCell) m_CardListCell->Release();
    for (auto& cell : m_EquipListCells) cell->Release();
    m_CardListCell = nullptr;
    m_EquipListCells.clear();
    UiScrollCell::Release();
}

void AllEquipUnitListCell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float x, float y) {
    if (!std::exchange(m_isConnected, true)) {
        m_CardListCell->ConnectCard();
        m_CardListCell->ConnectGameUiObject(m_UiObject, "unit");
        const char* places[EQUIP_ITEM_NUM] = {"equip_1", "equip_2", "equip_3"};
        for (size_t i = 0; i < m_EquipListCells.size(); ++i) {
            m_EquipListCells[i]->ConnectCard();
            m_EquipListCells[i]->ConnectGameUiObject(m_UiObject, places[i]);
        }
    }
    AllListCell::ConnectScroll(scrollSupport, x, y);
}

void AllEquipUnitListCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float x, float y) {
    m_isInit = true;
    auto* value = item.Get<Value>();
    if (!value || !*value || !(*value)->m_panelUnitValue || (*value)->m_panelUnitValue->m_DbId <= 0) return;
    m_dbId = (*value)->m_panelUnitValue->m_DbId;
    m_CardListCell->Show(nullptr, (*value)->m_panelUnitValue, 0, 0);
    m_CardListCell->StartInAnim(true);
    if (auto* panel = m_CardListCell->GetPanelLayout()) panel->SetTouchEnable(false);
    for (size_t i = 0; i < m_EquipListCells.size() && i < (*value)->m_panelItemValueList.size(); ++i) {
        AllEquipListCell& cell = *m_EquipListCells[i];
        cell.Show(nullptr, (*value)->m_panelItemValueList[i], 0, 0);
        cell.StartInAnim(true);
        cell.m_UiObject->SetActive(true);  // an empty place can be touched, too
    }
    m_UiObject->SetActive(m_isOpen);
    Place(scrollRect, x, y);
}
void AllEquipUnitListCell::SetEnableTouch(bool enable) {
    for (auto& cell : m_EquipListCells) cell->SetTouchEnable(enable);
}
void AllEquipUnitListCell::SetTouchActive(bool active) {
    for (auto& cell : m_EquipListCells) cell->SetTouchActive(active);
}

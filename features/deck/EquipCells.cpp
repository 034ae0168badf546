#include "features/deck/EquipCells.h"

#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/cards/ListPanelItemLayout.h"
#include "features/status/MenuBaseUiStatusEquip.h"
#include "features/status/MenuUiStatusItem.h"
#include "presentation/CardItemLayout.h"
#include "story/GameTuto.h"
#include "ui/GameUiObject.h"

namespace {
constexpr auto OVER = GameUpdateTypes::eCanvasType::OVER;
bool IsListTutorial() {
    using Tuto = GameTuto::eTutoDef;
    for (int32_t id : {Tuto::STEP_TUTO_FLAG004, Tuto::STEP_TUTO_FLAG008, Tuto::STEP_TUTO_FLAG051})
        if (GameTuto::Instance()->ChkPlayId(id)) return true;
    return false;
}
}  // namespace

// --- All panels

void EquipPanelCell::ShowPanel(ScrollArea* scrollRect, bool shown, const SelectUnitAction2& select, float x, float y) {
    auto* panel = GetPanelLayout();
    panel->SelectUnitAction2 = select;
    panel->SetCallBackUpdateAction(
        [self = Ref<EquipPanelCell>(this)](UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
            if (self) self->CallbackMaterialBtnUpdate(sender, args);
        },
        0);
    panel->SetEnable(m_Enable);
    m_UiObject->SetActive(shown);
    UpdateOffset(scrollRect, x, y);
}

void EquipPanelCell::CallbackMaterialBtnUpdate(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
    auto* update = dynamic_cast<const UiButtonAnimeUpdateEventArgs*>(&args);
    Ptr<CardGageLayout> gage = m_CardLayout ? m_CardLayout->m_GageLayout : nullptr;
    if (!update || !gage || (update->Stat() == UiButtonTypes::eState::DownIdle && IsListTutorial())) return;
    if (!gage->Hold(sender, update->Stat(), m_UiCardLongPressTimer)) return;
    OpenStatus();
    gage->ShowEmpty();
}

void EquipPanelCell::SetEnable(bool enable) {
    m_Enable = enable;
    auto* panel = GetPanelLayout();
    if (!panel) return;
    panel->SetEnable(enable);
    panel->UpDateItem();
}
bool EquipPanelCell::IsSelect() const { return GetPanelLayout() && GetPanelLayout()->IsSelect(); }
void EquipPanelCell::SetSelectState(bool select) {
    if (auto* panel = GetPanelLayout()) panel->EnableSelectFlg(select);
}
void EquipPanelCell::SetSelectStateClear() {
    if (auto* panel = GetPanelLayout()) panel->SetSelectStateClear();
}
void EquipPanelCell::SetRaycastTargetTemp(bool on) {
    if (m_UiObject) m_UiObject->SetRaycastTargetTemp(on);
}

// --- Equipment

void EquipCellBase::Show(ScrollArea* scrollRect, const ScrollValue& item, float x, float y) {
    auto* value = item.Get<EquipValue>();
    if (!value || !GetPanelLayout()) return;
    m_userEquipid = value->userEquipid;
    m_Enable = value->m_Enable;
    if (m_userEquipid >= 1) GetPanelLayout()->SetEquipId(m_userEquipid);
    ShowPanel(scrollRect, m_userEquipid >= 1 && m_isOpen, value->SelectAction2, x, y);
    SetSelectState(value->m_Select);
}
void EquipCellBase::ChangeEquipId(int64_t id) {
    if (id < 1 || !GetPanelLayout()) return;
    m_userEquipid = id;
    GetPanelLayout()->SetEquipId(id);
}
void EquipCellBase::OpenWindow(bool strengthen, bool releasePotential) const {
    if (auto* window = MenuBaseUiStatusEquip::Instance())
        window->Open(m_userEquipid, false, OVER, false, strengthen, false, releasePotential, true, 1, 0);
}

// --- Items

void EquipStrenghtenItemCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float x, float y) {
    auto* value = item.Get<PanelItemValue>();
    if (!value || !GetPanelLayout()) return;
    m_ItemId = value->m_Id;
    m_Enable = value->m_Enable;
    GetPanelLayout()->SetItemId(m_ItemId);
    ShowPanel(scrollRect, m_ItemId >= 1, value->SelectAction, x, y);
    SetSelectState(value->m_Select, value->m_SelectCount);
}
void EquipStrenghtenItemCell::ChangeItemId(int32_t id) {
    if (id < 1 || !GetPanelLayout()) return;
    m_ItemId = id;
    GetPanelLayout()->SetItemId(id);
}
void EquipStrenghtenItemCell::SetSelectState(bool select, int32_t selectCount) {
    if (select && m_ItemId >= 1) {
        constexpr int32_t SHOWN_MAX = 999;
        const int32_t left = GameUser::GetOwnerItemNumFromDbId(m_ItemId) - selectCount;
        m_CardLayout->SetItemNumTxt(
            selectCount < 1
                ? GameMessage::GetComMes(common_ItemNum, {GameUser::GetHaveNumText(m_ItemId)})
                : GameMessage::GetComMes(common_EquipCountYellow, {left > SHOWN_MAX ? "999+" : ToText(left)}));
    }
    EquipPanelCell::SetSelectState(select);
}
void EquipStrenghtenItemCell::SetSelectStateClear() {
    if (m_ItemId >= 1 && GameUser::GetOwnerItemFromDbIdOrNull(m_ItemId))
        m_CardLayout->SetItemNumTxt(GameMessage::GetComMes(common_ItemNum, {GameUser::GetHaveNumText(m_ItemId)}));
    EquipPanelCell::SetSelectStateClear();
}
void EquipStrenghtenItemCell::OpenStatus() {
    if (auto* window = MenuUiStatusItem::Instance()) window->Open(m_ItemId, false, OVER, false);
}

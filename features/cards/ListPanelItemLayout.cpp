#include "features/cards/ListPanelItemLayout.h"

#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

bool ListPanelItemLayout::InitializeFromLayout(Layout* layout, TexUVListManager* uvMan) {
    if (!ListPanelLayout::InitializeFromLayout(layout, uvMan)) return false;
    if (!m_ButtonList.empty() && m_ButtonList[0]) m_ButtonList[0]->SetOnClickSeReq(-1);
    SetSelectStateClear();
    SetText(0, "");
    m_IsReady = true;
    return true;
}

CardGageLayout* ListPanelItemLayout::Gage() const { return m_CardLayout ? m_CardLayout->m_GageLayout : nullptr; }

// --- What it shows

void ListPanelItemLayout::SetCardLayout(Ptr<CardItemLayout> icon) {
    if (m_CardLayout || !icon) return;
    m_CardLayout = std::move(icon);
    Nest(m_CardLayout->RootLayout(), "res_card_item");
    if (m_DataId >= 0) SetItemId(m_DataId);
    if (m_EquipDbId >= 0) SetEquipId(m_EquipDbId);
}
void ListPanelItemLayout::SetEnable(bool enable) {
    m_Enable = enable;
    if (m_CardLayout) Tint(m_CardLayout->RootLayout(), "sub_res_card_item", enable ? 1.0f : 0.6f);
}
void ListPanelItemLayout::SetItemId(int32_t id) {
    m_DataId = id;
    if (!m_CardLayout || id <= 0) return;
    m_CardLayout->SetItemId(id);
    const bool owned = GameUser::GetOwnerItemFromDbIdOrNull(id);
    m_CardLayout->SetItemNumTxt(owned ? GameMessage::GetComMes(common_ItemNum, {GameUser::GetHaveNumText(id)}) : "");
}
void ListPanelItemLayout::SetEquipId(int64_t id) {
    m_EquipDbId = id;
    if (m_CardLayout) m_CardLayout->SetEquipId(id);
}
void ListPanelItemLayout::UpDateItem() {
    if (m_CardLayout) m_CardLayout->SetPicture();
}

// --- Choosing

void ListPanelItemLayout::SetSelectNo(int32_t no) {
    if (m_EquipDbId >= 0) ListPanelLayout::SetSelectNo(no);
}
void ListPanelItemLayout::EnableSelectFlg(bool flag) {
    if (!flag) return SetSelectStateClear();  // its number, too
    m_IsSelect = true;
    Show(m_SelectCursorImage, true);
}
void ListPanelItemLayout::SetSelectState(bool flag, bool playSe) {
    if (auto ask = SelectUnitAction2) {
        const int64_t id = m_DataId >= 0 ? m_DataId : std::max<int64_t>(m_EquipDbId, 0);
        if (ask(id, flag, playSe, false)) EnableSelectFlg(flag);
    } else {
        m_IsSelect = flag;
        if (auto tell = SelectUnitAction) tell();
    }
}
void ListPanelItemLayout::CheckBtnDecide(eUiBtnType button) {
    if (button == eUiBtnType::Btn00 && m_Enable) SetSelectState(!m_IsSelect, true);
}

void ListPanelItemLayout::Release() {
    UtilGame::SafeRelease(m_CardLayout);
    SelectUnitAction = {};
    SelectUnitAction2 = {};
}

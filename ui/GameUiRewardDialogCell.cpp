#include "ui/GameUiRewardDialogCell.h"

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "ui/GameUiObject.h"

void GameUiRewardDialogCell::Create(const ScrollValue&) {
    m_UiObject = CreateUi(LAYOUT_PATH_CELL_TOP);
    m_CardLayout = New<CardILayout>();
    m_CardLayout->SetLayout();
    m_ItemLayout = New<CardItemLayout>();
    m_ItemLayout->SetLayout();
}
bool GameUiRewardDialogCell::IsReady() {
    return UiScrollCell::IsReady() && m_CardLayout->GetIsReadyLayout() && m_ItemLayout->GetIsReadyLayout();
}
void GameUiRewardDialogCell::Release() {
    UiScrollCell::Release();
    if (m_CardLayout) m_CardLayout->ReleaseLayout();
    if (m_ItemLayout) m_ItemLayout->ReleaseLayout();
}
void GameUiRewardDialogCell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) {
    m_UiObject->SetAddView(m_ItemLayout->RootLayout(), "sw_temp_res_card_item_00_res_card_item_00");
    m_UiObject->SetAddView(m_CardLayout->RootLayout(), "sw_temp_res_card_i_res_card_i");
    UiScrollCell::ConnectScroll(scrollSupport, offsetX, offsetY);
}

void GameUiRewardDialogCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    m_UiObject->SetActive(true);
    if (auto* reward = item.Get<RewardValue>()) ShowReward(*reward);
    UpdateOffset(scrollRect, offsetX, offsetY);
}

void GameUiRewardDialogCell::ShowReward(const RewardValue& reward) {
    bool card = reward.kind == eRewardKind::CHARA;
    m_CardLayout->RootLayout()->SetActive(card);
    m_ItemLayout->RootLayout()->SetActive(!card);
    std::optional<std::string> name;  // none: the data know no such thing
    if (card) {
        m_CardLayout->SetUnitId(reward.value, CardILayout::eDispLeaderType::NONE, false);
        m_UiObject->SetTextBestFit(0, true, 24, 14);
        if (auto* chara = GameParam::GetCharaFromDataIdOrNull(reward.value)) name = chara->GetFullName();
    } else if (reward.kind == eRewardKind::EQUIP) {
        m_ItemLayout->SetParamEquipId(reward.value, 1, 0);
        if (auto* equip = GameParam::GetEquipFromDataIdOrNull(reward.value)) name = equip->m_NameUnsettled;
    } else if (reward.kind == eRewardKind::ITEM) {
        m_ItemLayout->SetItemId(reward.value);
        if (auto* item = GameParam::GetItemFromDataIdOrNull(reward.value)) name = item->m_Name;
    } else {
        m_ItemLayout->SetRewardItem(reward.kind, reward.value);
        name = GameParam::GetRewardNameFromRewardKind(reward.kind, reward.value, true);
    }
    std::string count;
    if (name && reward.count > 0)
        count = GameMessage::GetComMes(
            1592, {card ? TextArg(reward.count) : TextArg(UtilGame::GetNumberMsgComma(reward.count))});
    m_UiObject->SetText(0, name.value_or(""));
    m_UiObject->SetText(1, count);
}

#include "features/dispatch/DispatchRewardCell.h"

#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "presentation/RewardCard.h"
#include "ui/GameUiObject.h"
#include "ui/home/HomeUtil.h"

void DispatchRewardCell::Create(const ScrollValue& option) {
    GameUiRewardDialogCell::Create(option);
    m_UiObject->SetImageDisp("col", false);
}
Vec2 DispatchRewardCell::GetSize() {
    const Vec2 size = GameUiRewardDialogCell::GetSize();
    return {size.x / 2, size.y};
}

void DispatchRewardCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    if (auto* row = item.Get<sParam>()) {
        const bool money = row->item_kind == eRewardKind::MONEY, card = row->item_kind == eRewardKind::CHARA;
        std::string count = RewardCount(row->item_kind, row->item_num);
        if (row->add_num > 0)
            count += "(+" + (money ? UtilGame::GetNumberMsgComma(row->add_num) : ToText(row->add_num)) + ")";
        if (row->is_boost) count = GameMessage::GetComMes(common_WarningTextColor, {count});
        m_UiObject->SetText(0, GameParam::GetRewardNameFromRewardKind(row->item_kind, row->item_value, true));
        m_UiObject->SetText(1, count);
        m_UiObject->SetActive(true);
        m_ItemLayout->SetRewardItem(row->item_kind, row->item_value);
        m_ItemLayout->RootLayout()->SetActive(!card);
        m_CardLayout->RootLayout()->SetActive(card);
        m_CardLayout->SetUnitId(card ? row->item_value : -1);
        HomeUtil::GetRewardTexture(static_cast<eRewardKind>(row->item_kind), row->item_value,
                                   m_UiObject->GetRawImageEx("res_item"));
    }
    UpdateOffset(scrollRect, offsetX, offsetY);
}

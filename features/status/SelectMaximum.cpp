#include "features/status/SelectMaximum.h"

#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "presentation/CardItemLayout.h"
#include "ui/GameUiObject.h"

bool SelectMaximum::IsFor(int32_t itemId) {
    auto* item = GameParam::GetItemFromDataIdOrNull(itemId);
    return item && item->GetParam(ParamItem::TYPE) == eItemKind::POINT_MAX_UP;
}

void SelectMaximum::SetUp(GameUiObject& window, CardItemLayout* card) {
    using Btn = eUiBtnType_;
    window.SetCanvasType(GameUiObject::eCanvasType::OVER);
    window.SetAddLayout("res_card_item_00", card->RootLayout());
    window.SetText(0, GameMessage::GetComMes(common_ItemUseSelect001));
    window.SetText(2, "");
    window.SetText(3, GameMessage::GetComMes(common_CWinCommonHdText01));
    for (auto [button, label] : {std::pair{Btn::Btn03, 69}, {Btn::Btn04, 70}, {Btn::Cancel, 72}})
        window.SetBtnText(button, GameMessage::GetUiMes(label));
    for (auto type : {Btn::Scr, Btn::Ok, Btn::Decide, Btn::Btn00, Btn::Btn01, Btn::Btn02, Btn::Btn05, Btn::Btn06,
                      Btn::Yes, Btn::No, Btn::Close})
        window.SetButtonVisible(type, false);
}

void SelectMaximum::Fill(GameUiObject& window, CardItemLayout* card, int32_t itemId) {
    const int32_t stamina = GameUser::m_MaxStamina, bp = GameUser::m_MaxBP,
                  amount = GameParam::GetItemFromDataId(itemId)->GetParam(ParamItem::EFFICACY1);
    card->SetItemId(itemId);
    window.SetText(1, GameMessage::GetComMes(common_ItemUseSelect004, {stamina, stamina + amount, bp, bp + amount}));
}

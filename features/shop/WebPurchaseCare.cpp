#include "features/shop/WebPurchaseCare.h"

#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "ui/Ask.h"

namespace {
constexpr int32_t VIP_POINT_ITEM_ID = 322;
int32_t VipPointNum() { return GameUser::GetOwnerItemNumFromDbId(VIP_POINT_ITEM_ID); }
}  // namespace

void WebPurchaseCare::Start() {
    m_Running = true;
    m_BuyPrevStoneNum = GameUser::AllStone();
    m_BuyPrevVipPointNum = VipPointNum();
}

void WebPurchaseCare::Ask() {
    ::Ask(
        [](GameUiDialogMain& dialog) {
            dialog.SetDispDialogButton2(eDialogSize::SIZE_M, ComMes(common_ShopCheckUpdate), ComMes(common_Update),
                                        ComMes(common_Close));
        },
        this, &WebPurchaseCare::Answered);
}
void WebPurchaseCare::Answered(int32_t button) {
    if (button == eUiBtnType::Btn01)
        m_Refresh(Late(this, &WebPurchaseCare::Compare));
    else
        m_Running = false;
}

void WebPurchaseCare::Compare() {
    if (GameUser::AllStone() == m_BuyPrevStoneNum) return Ask();
    const int32_t points = VipPointNum(), gained = points - m_BuyPrevVipPointNum;
    Tell(ComMes(common_ShopCheckCompleate) + (gained > 0 ? ComMes(common_ShopVipPointResult, {gained, points}) : ""),
         eDialogSize::SIZE_M);
    m_Running = false;
}

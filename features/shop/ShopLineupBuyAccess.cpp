#include "features/shop/ShopLineupBuyAccess.h"

#include "data/messages/GameMessage.h"
#include "framework/screen/MenuMan.h"
#include "net/ApplyReply.h"
#include "net/Refusal.h"
#include "ui/GameUiDialogMain.h"

void NetShopBuyShopLineupAccess::InitStart() { m_NetAccess = New<NetShopBuyShopLineup>(m_Keys); }

int32_t NetShopBuyShopLineupAccess::ContCompleted() {
    auto& reply = static_cast<NetShopBuyShopLineup&>(*m_NetAccess).data;
    ApplyReply(reply);
    End(&reply.rewardList);
    return eAccessStat::COMPLETE;
}

void NetShopBuyShopLineupAccess::ContError(int32_t& status) {
    if (m_NetAccess->ResultCode() != eRefusal::SOLD_OUT) return;
    status = eAccessStat::SOLD_OUT;
    GameUiDialogMain::Instance()->SetDispDialogOk(GameUiDialogMain::eDialogSize::SIZE_S, ComMes(common_ShopSoldOut));
    End(nullptr);
}

void NetShopBuyShopLineupAccess::End(const ReplyList<NetShopBuyShopLineup::sRewardList>* rewardList) {
    Ptr<NetShopBuyShopLineupAccess> held = this;
    MenuMan::MenuStackPop();
    if (ShopLineupBuyComEndFunc) ShopLineupBuyComEndFunc(rewardList);
}

#include "features/shop/ShopLineupListAccess.h"

#include "data/player/GameUser.h"
#include "net/GameNetGeneral.h"

Ptr<GameNetStepBase> ShopLineupListAccessCom::CreateAccess() {
    return New<Access<NetShopGetShopLineupList>>(
        NetShopGetShopLineupList::Keys{.shopKind = m_Kind, .guildId = m_GuildId},
        [setFunc = SetFunc, kind = m_Kind](NetShopGetShopLineupList& command) {
            GameUser::SetVipList(&command.data.vipList);
            if (setFunc) setFunc(command.data, kind - 1);
        });
}

void ShopLineupListAccessComStack::ComInsert() {
    auto call = ComCreate<ShopLineupListAccessCom>();
    call->SetShopKind(m_Kind, m_GuildId);
    call->SetFunc = m_SetFunc;
}
void ShopLineupListAccessComStack::MenuInsert() { MenuCreate<MenuBaseCom>()->ComStack = this; }

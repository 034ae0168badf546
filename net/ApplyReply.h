#pragma once
#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/player/GameUser.h"

// Takes what many replies carry of the player's state into it: his figures, cards, items, equipment and bonds. A list
// that the reply lacks changes nothing.
template <class Reply>
void ApplyReply(const Reply& reply) {
    if constexpr (requires { reply.commonList; }) GameUser::SetCommonParamAccess(reply.commonList);
    if constexpr (requires { reply.userCharaList; }) GameUser::SetParamCharaAccess(reply.userCharaList);
    if constexpr (requires { reply.userItemList; }) GameUser::SetItemParamAccess(reply.userItemList);
    if constexpr (requires { reply.userEquipList; }) GameUser::SetEquipParamAccess(reply.userEquipList);
    if constexpr (requires { reply.userBondList; }) GameParam::SetKizunaParamListAccess(reply.userBondList);
}

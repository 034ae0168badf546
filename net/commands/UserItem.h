#if !defined(COMMANDS_USER_ITEM) || defined(COMMANDS_AGAIN)
#define COMMANDS_USER_ITEM
#include "net/Command.h"
// clang-format off

COMMAND(NetUserItemGetItemDtlList, "/UserItem/getItemDtlList",
  using sQuestList = reply::ItemQuest;
  using sFolderList = reply::ItemFolder;
  using sItemDtlList = ::sItemDtlList;
  KEYS()
  REPLY((ReplyList<sItemDtlList>, itemDtlList)))
COMMAND(NetUserItemGetUserItemList, "/UserItem/getUserItemList",
  KEYS()
  REPLY((ReplyList<UserItemList>, userItemList)))
COMMAND(NetUserItemSaleOfUserItem, "/UserItem/saleOfUserItem",
  using sRewardList = reply::UnlockReward;
  KEYS((std::vector<int32_t>, itemId, count))
  REPLY((ReplyList<sRewardList>, rewardList), (ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList))
  CODES(21001, 20103, 20122, 21002, 20109, 20104, 21106, 21105, 21108))
COMMAND(NetUserItemUseUserItem, "/UserItem/useUserItem",
  KEYS((int32_t, itemId, count), (int16_t, useType))
  REPLY((ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList))
  CODES(21406, 21407, 21003, 20103))

#endif

#if !defined(COMMANDS_COMMON) || defined(COMMANDS_AGAIN)
#define COMMANDS_COMMON
#include "net/Command.h"
// clang-format off

COMMAND(NetCommonGetCDataNum, "/Common/getCDataNum",
  KEYS()
  REPLY((int32_t, cDataNum)))
COMMAND(NetCommonGetCommonList, "/Common/getCommonList",
  KEYS((int32_t, commonListFlg, eventCharaListFlg, userCharacterListFlg, userItemListFlg, userEquipListFlg))
  REPLY((ReplyList<CommonList>, commonList), (ReplyList<EventCharaList>, eventCharaList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserEquipList>, userEquipList)))

#endif

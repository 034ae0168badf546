#if !defined(COMMANDS_VIP) || defined(COMMANDS_AGAIN)
#define COMMANDS_VIP
#include "net/Command.h"
// clang-format off

COMMAND(NetVipUseVipPass, "/Vip/useVipPass",
  KEYS((int32_t, itemId))
  REPLY((ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList), (VipList, vipList), (ReplyList<ProfileList>, profileList))
  CODES(21003, 20103, 22601))

#endif

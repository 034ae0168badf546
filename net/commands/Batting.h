#if !defined(COMMANDS_BATTING) || defined(COMMANDS_AGAIN)
#define COMMANDS_BATTING
#include "net/Command.h"
// clang-format off

COMMAND(NetBattingEndBatting, "/Batting/endBatting",
  using sRewardList = RewardList;
  KEYS((int32_t, battingId, hrNum, twoBreak))
  REPLY((int32_t, getItemId, hrNumPoint, twoBreakPoint), (ReplyList<sRewardList>, rewardList), (ReplyList<BattingList>, battingList), (ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserEquipList>, userEquipList))
  CODES(22603))
COMMAND(NetBattingGetBattingInfo, "/Batting/getBattingInfo",
  KEYS()
  REPLY((ReplyList<BattingList>, battingList), (ReplyList<BannerList>, bannerList)))
COMMAND(NetBattingStartBatting, "/Batting/startBatting",
  KEYS((int32_t, battingId))
  REPLY((ReplyList<UserItemList>, userItemList))
  CLAIMS(22601)
  CODES(22602))

#endif

#if !defined(COMMANDS_SPECIAL_FAVOR) || defined(COMMANDS_AGAIN)
#define COMMANDS_SPECIAL_FAVOR
#include "net/Command.h"
// clang-format off

COMMAND(NetSpecialFavorGetSerialReward, "/SpecialFavor/getSerialReward",
  using sRewardList = reply::PlainReward;
  KEYS((std::string, uri))
  REPLY((ReplyList<sRewardList>, rewardList))
  CLAIMS(21701, 21702, 21703, 21704, 21705, 22501, 22502, 22503, 22504, 10121))
COMMAND(NetSpecialFavorRegistSerialCode, "/SpecialFavor/registSerialCode",
  using sRewardList = reply::PlainReward;
  KEYS((std::string, serialCode))
  REPLY((ReplyList<sRewardList>, rewardList))
  CLAIMS(21701, 21702, 21703, 21704, 21705))
COMMAND(NetSpecialFavorTradeid, "/SpecialFavor/tradeid",
  using sRewardList = reply::PlainReward;
  KEYS((std::string, tradeid))
  REPLY((ReplyList<sRewardList>, rewardList))
  CODES(22501, 22502, 22503))

#endif

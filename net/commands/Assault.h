#if !defined(COMMANDS_ASSAULT) || defined(COMMANDS_AGAIN)
#define COMMANDS_ASSAULT
#include "net/Command.h"
// clang-format off

COMMAND(NetAssaultGetRankingNumber, "/Assault/getAssaultRankingNumber",
  using sResultLogList = reply::EventRanking;
  KEYS((int32_t, number, event_kind))
  REPLY((DateTime, startDt, endDt), (int32_t, number, numberMax, myPointRank), (int64_t, myEventPoint), (ReplyList<sResultLogList>, rankingList), (int64_t, nextRewardPoint)))
COMMAND(NetAssaultGetRankingType, "/Assault/getAssaultRankingType",
  using sResultLogList = reply::EventRanking;
  KEYS((int16_t, type), (int32_t, event_kind))
  REPLY((DateTime, startDt, endDt), (int32_t, number, numberMax, myPointRank), (int64_t, myEventPoint), (ReplyList<sResultLogList>, rankingList), (int64_t, nextRewardPoint)))
COMMAND(NetAssaultGetReward, "/Assault/getAssaultReward",
  using sRankingRewardList = reply::RankReward;
  KEYS()
  REPLY((ReplyList<sRankingRewardList>, rankingRewardList), (ReplyList<RaidArrivalRewardsList>, arrivalRewardList), (int32_t, achieveClearCount, achieveRewardCount, achieveCount, rank), (int64_t, point)))

#endif

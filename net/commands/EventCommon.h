#if !defined(COMMANDS_EVENT_COMMON) || defined(COMMANDS_AGAIN)
#define COMMANDS_EVENT_COMMON
#include "net/Command.h"
// clang-format off

COMMAND(NetEventCommonGetGuildMemberRanking, "/EventCommon/getGuildMemberRanking",
  using sResultLogList = reply::EventRanking;
  KEYS((int32_t, event_kind))
  REPLY((DateTime, startDt, endDt), (int32_t, number, numberMax, myGuildMemberRank), (int64_t, myGuildTotalPoint), (ReplyList<sResultLogList>, rankingList), (int64_t, nextRewardPoint)))
COMMAND(NetEventCommonGetRankingNumber, "/EventCommon/getRankingNumber",
  using sResultLogList = reply::EventRanking;
  KEYS((int32_t, number, event_kind))
  REPLY((DateTime, startDt, endDt), (int32_t, number, numberMax, myPointRank), (int64_t, myEventPoint), (ReplyList<sResultLogList>, rankingList), (int64_t, nextRewardPoint)))
COMMAND(NetEventCommonGetRankingType, "/EventCommon/getRankingType",
  using sResultLogList = reply::EventRanking;
  KEYS((int16_t, type), (int32_t, event_kind))
  REPLY((DateTime, startDt, endDt), (int32_t, number, numberMax, myPointRank), (int64_t, myEventPoint), (ReplyList<sResultLogList>, rankingList), (int64_t, nextRewardPoint)))
COMMAND(NetEventCommonGetRewardList, "/EventCommon/getRewardList",
  using sRankingRewardList = reply::RankReward;
  KEYS((int32_t, event_kind))
  REPLY((ReplyList<sRankingRewardList>, rankingRewardList), (ReplyList<RaidArrivalRewardsList>, arrivalRewardList, guildArrivalRewardList), (int32_t, achieveClearCount, achieveRewardCount, achieveCount, rank), (int64_t, point)))

#endif

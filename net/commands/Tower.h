#if !defined(COMMANDS_TOWER) || defined(COMMANDS_AGAIN)
#define COMMANDS_TOWER
#include "net/Command.h"
// clang-format off

COMMAND(NetTowerEditTowerCorps, "/Tower/editTowerCorps",
  KEYS((int32_t, activeNo), (std::vector<int32_t>, corpsNo), (std::vector<std::string>, corpsNm), (std::vector<int64_t>, ucharaId1, ucharaId2, ucharaId3, ucharaId4, ucharaId5))
  REPLY()
  CLAIMS(20601)
  CODES(20603, 20604, 21136, 21137))
COMMAND(NetTowerGetTowerEventList, "/Tower/getTowerEventList",
  using sRankingTotalRewardList = reply::RankReward;
  using sRankingHighscoreRewardList = reply::RankReward;
  using Stamina = reply::TowerStamina;
  using sRankingTotal = reply::TotalRanking;
  using sRankingHiscore = reply::HiscoreRanking;
  KEYS()
  REPLY((ReplyList<TowerCorpsList>, corpsList), (ReplyList<sRankingTotalRewardList>, rankingTotalRewardList), (ReplyList<sRankingHighscoreRewardList>, rankingHiscoreRewardList), (ReplyList<RaidArrivalRewardsList>, arrivalRewardList), (ReplyList<TowerFirstArrivalRewardsList>, firstArrivalRewardList), (ReplyList<Stamina>, stamina), (ReplyList<sRankingTotal>, rankingTotal), (ReplyList<sRankingHiscore>, rankingHiscore))
  CLAIMS(21217))
COMMAND(NetTowerGetTowerRankingNumber, "/Tower/getTowerRankingNumber",
  using sResultLogList = reply::EventRanking;
  KEYS((int32_t, number, ranking_kind))
  REPLY((DateTime, startDt, endDt), (int32_t, number, numberMax, myPointRank), (int64_t, myEventPoint), (ReplyList<sResultLogList>, rankingList), (int64_t, nextRewardPoint)))
COMMAND(NetTowerGetTowerRankingRewardList, "/Tower/getTowerRankingRewardList",
  RECORD(sRankingTotalRewardList, (ReplyList<rankingRewardData>, rankingRewardList), (int32_t, rank), (int64_t, point))
  RECORD(sRankingHiscoreRewardList, (ReplyList<rankingRewardData>, rankingRewardList), (int32_t, rank), (int64_t, point))
  KEYS()
  REPLY((ReplyList<sRankingTotalRewardList>, rankingTotalRewardList), (ReplyList<sRankingHiscoreRewardList>, rankingHiscoreRewardList), (ReplyList<RaidArrivalRewardsList>, arrivalRewardList), (int32_t, achieveClearCount, achieveRewardCount, achieveCount), (ReplyList<TowerFirstArrivalRewardsList>, firstArrivalRewardList)))
COMMAND(NetTowerGetTowerRankingType, "/Tower/getTowerRankingType",
  using sResultLogList = reply::EventRanking;
  KEYS((int16_t, type), (int32_t, ranking_kind))
  REPLY((DateTime, startDt, endDt), (int32_t, number, numberMax, myPointRank), (int64_t, myEventPoint), (ReplyList<sResultLogList>, rankingList), (int64_t, nextRewardPoint)))
COMMAND(NetTowerRecoveryTower, "/Tower/recoveryTower",
  ENUM(eKind, BREAK, DIAMOND, ITEM);
  using Stamina = reply::TowerStamina;
  KEYS((int16_t, kind, itemId), (int32_t, count))
  REPLY((ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList), (ReplyList<Stamina>, stamina))
  CODES(22002, 22012, 20102, 20103, 20122, 21002, 20109))

#endif

#if !defined(COMMANDS_LEGION) || defined(COMMANDS_AGAIN)
#define COMMANDS_LEGION
#include "net/Command.h"
// clang-format off

COMMAND(NetLegionChkCollection, "/Legion/chkCollection",
  KEYS((int16_t, groupId))
  REPLY())
COMMAND(NetLegionEditBgm, "/Legion/editBgm",
  KEYS((int32_t, collectionId))
  REPLY())
COMMAND(NetLegionExecFever, "/Legion/execFever",
  KEYS()
  REPLY((int32_t, myPointRank), (int64_t, myFeverPoint), (ReplyList<FeverRankingList>, feverRankingList), (ReplyList<LegionRewardList>, rewardList, convertList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserEquipList>, userEquipList)))
COMMAND(NetLegionGetCollectionList, "/Legion/getCollectionList",
  RECORD(sCollectionList, (int32_t, collectionId))
  RECORD(sCollectionGroupList, (int32_t, groupId, newFlg), (ReplyList<sCollectionList>, collectionList))
  RECORD(sCollectionLegionList, (int32_t, legionId), (ReplyList<sCollectionGroupList>, collectionGroupList))
  KEYS()
  REPLY((ReplyList<sCollectionLegionList>, collectionLegionList)))
COMMAND(NetLegionGetFeverRanking, "/Legion/getFeverRanking",
  KEYS((int16_t, type), (int32_t, number))
  REPLY((DateTime, startDt, endDt), (int32_t, number, numberMax, myPointRank), (int64_t, myFeverPoint), (ReplyList<FeverRankingList>, rankingList), (int32_t, legionLevel, legionLevelNext)))
COMMAND(NetLegionGetFeverRankingNumber, "/Legion/getFeverRankingNumber",
  RECORD(sResultLogList, (int32_t, pointRank), (int64_t, feverPoint, userId), (std::string, userName), (int32_t, mCharaId))
  KEYS((int32_t, number))
  REPLY((DateTime, startDt, endDt), (int32_t, number, numberMax, myPointRank), (int64_t, myEventPoint), (ReplyList<sResultLogList>, rankingList), (int32_t, legionLevel, legionLevelNext)))
COMMAND(NetLegionGetFeverRankingType, "/Legion/getFeverRankingType",
  using sResultLogList = NetLegionGetFeverRankingNumber::sResultLogList;
  KEYS((int16_t, type))
  REPLY((DateTime, startDt, endDt), (int32_t, number, numberMax, myPointRank), (int64_t, myFeverPoint), (ReplyList<sResultLogList>, rankingList), (int32_t, legionLevel, legionLevelNext)))
COMMAND(NetLegionGetLegionInfo, "/Legion/getLegionInfo",
  RECORD(SpTalkList, (int32_t, talkId, legionId), (std::string, textName, text, motionId, skinId, voiceId), (int32_t, priority, talkKind, loveLvLimitMin, loveLvLimitMax, condKind, condValue1, condValue2))
  RECORD(OrderList, (int32_t, kind))
  using sAchieveCompleteCountList = reply::AchieveCompleteCount;
  KEYS()
  REPLY((int32_t, legionLevel), (int64_t, feverPoint), (int32_t, feverGauge, feverFlg, loveLevel, loveExp), (ReplyList<SpTalkList>, spTalkList), (ReplyList<OrderList>, orderList), (int32_t, currentCompleteNum, collectionNewFlg), (ReplyList<sAchieveCompleteCountList>, achieveCompleteCountList), (int32_t, completeBeginnerFlg, dailyFirstFlg), (DateTime, changeLimitDate), (int32_t, feverRank)))
COMMAND(NetLegionGetLegionNewsList, "/Legion/getLegionNewsList",
  RECORD(LegionNewsList, (int32_t, kind), (int64_t, userId), (std::string, userName), (int32_t, mCharaId, value), (DateTime, beginnerDate, createDt))
  KEYS()
  REPLY((ReplyList<LegionNewsList>, legionNewsList)))
COMMAND(NetLegionGetLegionSelectInfo, "/Legion/getLegionSelectInfo",
  RECORD(LegionSelectInfoList, (int32_t, legionId, legionLevel, legionLoveLevel))
  KEYS()
  REPLY((ReplyList<LegionSelectInfoList>, legionSelectInfoList), (int32_t, changeLimitDay)))
COMMAND(NetLegionGetYesterdayPointLog, "/Legion/getYesterdayPointLog",
  RECORD(LegionNewsList, (int32_t, legionId, categoryId, point, rateUpFlg))
  KEYS()
  REPLY((int32_t, totalPoint), (ReplyList<LegionNewsList>, pointLogList)))
COMMAND(NetLegionJoinLegion, "/Legion/joinLegion",
  KEYS((int16_t, legionId), (int32_t, useFunds))
  REPLY((ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList)))
COMMAND(NetLegionTransferLegionPoint, "/Legion/transferLegionPoint",
  KEYS()
  REPLY((int32_t, loveLevel, loveExp), (ReplyList<LegionRewardList>, rewardList, convertList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserEquipList>, userEquipList)))

#endif

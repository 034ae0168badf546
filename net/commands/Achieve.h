#if !defined(COMMANDS_ACHIEVE) || defined(COMMANDS_AGAIN)
#define COMMANDS_ACHIEVE
#include "net/Command.h"
// clang-format off

COMMAND(NetAchieveGetAchieveCompleteList, "/Achieve/getAchieveCompleteList",
  RECORD(sAchieveCompleteList, (int32_t, no, achieveId), (std::string, achieveContent), (DateTime, endDt), (int32_t, targetKbn), (int64_t, targetCount, qualityCount), (int32_t, tranType, tranId, rewardFlg, REWARD7, presentFlg))
  using sRewardCompleteList = RewardList;
  KEYS((int16_t, completeKind))
  REPLY((ReplyList<sAchieveCompleteList>, achieveCompleteList), (ReplyList<sRewardCompleteList>, rewardCompleteList), (int32_t, completeFlg), (std::string, eventName), (int32_t, backImgId, charaImgId), (std::string, charaLines), (int32_t, currentCompleteNum, maxCompleteNum, reviewRequestFlg)))
COMMAND(NetAchieveGetAchieveList, "/Achieve/getAchieveList",
  RECORD(sAchieveDtlList, (int32_t, achieveId), (std::string, achieveContent), (int32_t, achieveKind), (DateTime, endDt, eventEndDt), (int32_t, targetKbn), (int64_t, targetCount, qualityCount), (int32_t, tranType, tranId, newFlg, displayFlg, achieveFlg, rewardFlg, REWARD7, imageId, gachaChanceId))
  RECORD(sAchieveList, (int32_t, achieveKbn, achieveCount, newCount), (ReplyList<sAchieveDtlList>, achieveDtlList))
  KEYS()
  REPLY((ReplyList<sAchieveList>, achieveList)))
COMMAND(NetAchieveGetAchieveReward, "/Achieve/getAchieveReward",
  using sRewardList = reply::AchieveReward;
  using sSubQuestIdList = reply::SubQuestId;
  RECORD(sNotGetAchieveList, (int32_t, achieveId, notGetType))
  using sAchieveDtlList = NetAchieveGetAchieveList::sAchieveDtlList;
  using sAchieveList = NetAchieveGetAchieveList::sAchieveList;
  KEYS((int16_t, achieveKbn), (std::vector<int32_t>, achieveId))
  REPLY((ReplyList<sRewardList>, rewardList), (ReplyList<CharaBondList>, charaBondList), (ReplyList<sSubQuestIdList>, subQuestIdList), (int32_t, chanceFlg), (ReplyList<sNotGetAchieveList>, notGetAchieveList), (ReplyList<sAchieveList>, achieveList), (ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserBondList>, userBondList), (ReplyList<UserEquipList>, userEquipList))
  CLAIMS(21901)
  CODES(21002, 20122, 20109, 20104, 21106, 21105, 21108, 20110, 20101, 20111, 20112))

#endif

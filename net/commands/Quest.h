#if !defined(COMMANDS_QUEST) || defined(COMMANDS_AGAIN)
#define COMMANDS_QUEST
#include "net/Command.h"
// clang-format off

COMMAND(NetQuestRetryQuest, "/Quest/continueQuest",
  KEYS((int64_t, userQuestId), (int16_t, continueKbn, continueWaveNum))
  REPLY((ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList))
  CODES(21201, 21211, 20103, 20102))
COMMAND(NetQuestEndPveBattle, "/Quest/endPveBattle",
  using sPlayerRewardList = reply::UnlockReward;
  using sClearRewardList = reply::UnlockReward;
  RECORD(sCharaExpList, (int64_t, userCharaId), (int32_t, bondLevel, bondPoint))
  using sCompRewardList = reply::UnlockReward;
  RECORD(sRewardList, (int32_t, REWARD7, questUnlock, newGroupFlg, newFlg, chestKind, vipFlg))
  RECORD(sAreaUnlockList, (int32_t, areaId))
  RECORD(sAchieveRewardList, (int32_t, mFolderId, REWARD7))
  KEYS((int64_t, userQuestId), (int16_t, battleResult, attainFlg1, attainFlg2, attainFlg3))
  REPLY((int32_t, acquireFunds, playerExp), (ReplyList<sPlayerRewardList>, playerRewardList), (ReplyList<sClearRewardList>, clearRewardList), (ReplyList<sCharaExpList>, charaExpList), (ReplyList<CharaBondList>, charaBondList), (ReplyList<sCompRewardList>, compRewardList), (ReplyList<sRewardList>, rewardList), (int32_t, costDownFlg, playerExpUpFlg, bondPointUpFlg, fundsUpFlg, rewardCountUpFlg, rewardRateUpFlg), (ReplyList<sAreaUnlockList>, areaUnlockList), (ReplyList<QuestTypeUnlockList>, questTypeUnlockList), (int32_t, partUnlockFlg), (ReplyList<sAchieveRewardList>, achieveRewardList), (ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserEquipList>, userEquipList), (int32_t, vipPlayerExpUpFlg, vipBondPointUpFlg, vipUseStaminaDownFlg))
  CODES(21201, 21209, 20602, 20122, 21002, 20109, 20104, 21106, 21105, 21108, 20110, 20101, 20111, 20105, 20112))
COMMAND(NetQuestEndQuestBattle, "/Quest/endQuestBattle",
  using sPlayerRewardList = NetQuestEndPveBattle::sPlayerRewardList;
  using sClearRewardList = NetQuestEndPveBattle::sClearRewardList;
  using sCharaExpList = NetQuestEndPveBattle::sCharaExpList;
  using sCompRewardList = NetQuestEndPveBattle::sCompRewardList;
  RECORD(sRewardList, (int32_t, REWARD7, questUnlock, newGroupFlg, newFlg, chestKind, eventCharaFlg, vipFlg))
  RECORD(sAreaUnlockList, (int32_t, areaId), (std::string, areaName))
  using sAchieveRewardList = NetQuestEndPveBattle::sAchieveRewardList;
  using GetEventArrivalRewardList = reply::ArrivalReward;
  KEYS((int64_t, userQuestId), (int16_t, battleResult, attainFlg1, attainFlg2, attainFlg3), (std::vector<int16_t>, waveNos, unitNos), (int32_t, continueCount, durationWave1, durationWave2, durationWave3, durationWave4, durationWave5, durationWave6, durationWave7, durationWave8, durationWave9, totalDuration), (int64_t, totalDamage1, totalDamage2, totalDamage3, totalDamage4, totalDamage5, mvpUserCharacterId))
  REPLY((int32_t, acquireFunds, playerExp), (ReplyList<sPlayerRewardList>, playerRewardList), (ReplyList<sClearRewardList>, clearRewardList), (ReplyList<sCharaExpList>, charaExpList), (ReplyList<CharaBondList>, charaBondList), (ReplyList<sCompRewardList>, compRewardList), (ReplyList<sRewardList>, rewardList), (int32_t, costDownFlg, playerExpUpFlg, bondPointUpFlg, fundsUpFlg, rewardCountUpFlg, rewardRateUpFlg, eventCharaAddFlg, reserveUnitStatus), (ReplyList<sAreaUnlockList>, areaUnlockList), (ReplyList<QuestTypeUnlockList>, questTypeUnlockList), (int32_t, partUnlockFlg), (int64_t, userQuestNextId), (std::string, questNextName), (int32_t, nextSallyType, nextSallyItemId, nextCost, nextBattleFlg, nextWaitUnlockFlg), (ReplyList<sAchieveRewardList>, achieveRewardList), (int32_t, circleBonusPointBefore, circleBonusPoint, chanceFlg), (DateTime, chanceEndDt), (ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserEquipList>, userEquipList), (ReplyList<RsvUnitList>, rsvUnitList), (ReplyList<GetEventArrivalRewardList>, eventArrivalRewardList), (int32_t, vipPlayerExpUpFlg, vipBondPointUpFlg, vipUseStaminaDownFlg, vipRewardCountUpFlg, reviewRequestFlg))
  CODES(21201, 21209, 20602, 20122, 21002, 20109, 20104, 21106, 21105, 21108, 20110, 20101, 20111, 20105, 20112))
COMMAND(NetQuestEndTowerBattle, "/Quest/endTowerBattle",
  using sPlayerRewardList = NetQuestEndPveBattle::sPlayerRewardList;
  using sCharaExpList = NetQuestEndPveBattle::sCharaExpList;
  using EventArrivalRewardList = reply::ArrivalReward;
  RECORD(FirstArrivalRewardList, (int32_t, point, rank, REWARD7))
  using Stamina = reply::TowerStamina;
  using sRankingTotal = reply::TotalRanking;
  using sRankingHiscore = reply::HiscoreRanking;
  KEYS((int64_t, userQuestId), (int16_t, battleResult, corpsNo), (std::vector<int16_t>, waveNos, unitNos), (int32_t, durationWave1, durationWave2, durationWave3, durationWave4, durationWave5), (int64_t, totalDamageWave1, totalDamageWave2, totalDamageWave3, totalDamageWave4, totalDamageWave5), (int16_t, aliveNumWave1, aliveNumWave2, aliveNumWave3, aliveNumWave4, aliveNumWave5))
  REPLY((int32_t, acquireFunds, playerExp), (ReplyList<sPlayerRewardList>, playerRewardList), (ReplyList<sCharaExpList>, charaExpList), (ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserEquipList>, userEquipList), (ScoreList, scoreList), (int32_t, bestScore, totalScore), (FirstArrivalInfo, firstArrivalInfo), (ReplyList<EventArrivalRewardList>, eventArrivalRewardList), (ReplyList<FirstArrivalRewardList>, eventFirstArrivalRewardList), (ReplyList<Stamina>, stamina), (ReplyList<sRankingTotal>, rankingTotal), (ReplyList<sRankingHiscore>, rankingHiscore), (int32_t, difficulty))
  CODES(21201, 21209, 20602, 20122, 21002, 20109, 20104, 21106, 21105, 21108, 20110, 20101, 20111, 20105, 20112))
COMMAND(NetQuestStartPveBattle, "/Quest/startPveBattle",
  RECORD(sRoundEffectList, (int32_t, roundEffectId, secretSkillId, secretSkillLevel))
  KEYS((int64_t, userQuestId), (int16_t, corpsNo, skipFlg), (int32_t, cost))
  REPLY((int32_t, limitTime), (std::string, folderName, questName), (int32_t, corpsUseType, attainKind1, attainVal1, attainKind2, attainVal2, attainKind3, attainVal3, attainFlg1, attainFlg2, attainFlg3), (ReplyList<sRoundEffectList>, roundEffectList), (int64_t, userCharaId1, userCharaId2, userCharaId3, userCharaId4, userCharaId5, userCharaId6, userCharaId7, userCharaId8, userCharaId9, userCharaId10), (ReplyList<PveGuildList>, pveGuildList), (ReplyList<PveFixCrpList>, pveFixedCorpsList), (ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList))
  CODES(21201, 21214, 21208, 21212, 20122, 20106, 20602, 21215, 20104, 20103, 20601, 21002, 20109, 21106, 21105, 21108, 20110, 20101, 20111, 20105, 20112, 21218))
COMMAND(NetQuestStartQuestBattle, "/Quest/startQuestBattle",
  using sCpuUnitList = reply::CpuUnit;
  RECORD(sCpuCorpsList, (int32_t, waveNo), (std::string, cpuCorpsName), (int32_t, battleFieldNo), (std::string, beforeDramaId, afterDramaId), (int32_t, bgmId, dropItemGroupId, winCond, winCondNum, baseLv, bossLv), (std::string, bgEffect), (ReplyList<sCpuUnitList>, cpuUnitList))
  RECORD(sChestList, (int32_t, waveNo, unitNo, copperCount, silberCount, goldCount))
  KEYS((int64_t, userQuestId, reserveUnitUserId), (int16_t, corpsNo, retry, skipFlg), (int32_t, cost))
  REPLY((ReplyList<sCpuCorpsList>, cpuCorpsList), (int64_t, userCharaId1, userCharaId2, userCharaId3, userCharaId4, userCharaId5), (ReplyList<UserCharaList>, reserveUnitData), (int32_t, limitTime, retryMagicStone), (std::string, folderName, questName), (DateTime, endDt), (int32_t, attainKind1, attainVal1, attainKind2, attainVal2, attainKind3, attainVal3, attainFlg1, attainFlg2, attainFlg3), (ReplyList<sChestList>, chestList), (int32_t, guildRank, circleLevel, circleHpRate), (ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList))
  CLAIMS(21208, 10103, 21218, 21215, 21212, 21201, 20122, 20106, 20103)
  CODES(21214, 20602, 20104, 20601, 21002, 20109, 21106, 21105, 21108, 20110, 20101, 20111, 20105, 20112))
COMMAND(NetQuestStartTowerBattle, "/Quest/startTowerBattle",
  using sCpuUnitList = reply::CpuUnit;
  using sCpuCorpsList = NetQuestStartQuestBattle::sCpuCorpsList;
  using sChestList = NetQuestStartQuestBattle::sChestList;
  using Stamina = reply::TowerStamina;
  KEYS((int64_t, userQuestId, reserveUnitUserId), (int16_t, corpsNo, retry, skipFlg), (int32_t, cost))
  REPLY((ReplyList<sCpuCorpsList>, cpuCorpsList), (int64_t, userCharaId1, userCharaId2, userCharaId3, userCharaId4, userCharaId5), (ReplyList<UserCharaList>, reserveUnitData), (int32_t, limitTime, retryMagicStone), (std::string, folderName, questName), (DateTime, endDt), (int32_t, attainKind1, attainVal1, attainKind2, attainVal2, attainKind3, attainVal3, attainFlg1, attainFlg2, attainFlg3), (ReplyList<sChestList>, chestList), (ReplyList<Stamina>, stamina), (int32_t, guildRank, circleLevel, circleHpRate), (ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList))
  CLAIMS(21208, 10103, 21218, 21215, 21212, 21201, 20122, 20106, 20103)
  CODES(21214, 20602, 20104, 20601, 21002, 20109, 21106, 21105, 21108, 20110, 20101, 20111, 20105, 20112))
COMMAND(NetQuestCancelCirclBattle, "/Quest/cancelCirclBattle",
  KEYS((int32_t, eventId))
  REPLY((int32_t, chanceFlg), (DateTime, chanceEndDt))
  CODES(21216, 21221, 21222))
COMMAND(NetQuestClearQuest, "/Quest/clearQuest",
  using sClearRewardList = NetQuestEndPveBattle::sClearRewardList;
  using sRewardList = NetQuestEndQuestBattle::sRewardList;
  using sAreaUnlockList = NetQuestEndQuestBattle::sAreaUnlockList;
  using sAchieveRewardList = NetQuestEndPveBattle::sAchieveRewardList;
  RECORD(sUQstSctList, (int32_t, mSectionId), (std::string, sectionName), (int32_t, imageId))
  RECORD(sQstRewAddList, (int32_t, questType, mQuestId, kind, value, imgId))
  KEYS((int64_t, userQuestId))
  REPLY((ReplyList<sClearRewardList>, clearRewardList), (ReplyList<sRewardList>, rewardList), (ReplyList<sAreaUnlockList>, areaUnlockList), (ReplyList<QuestTypeUnlockList>, questTypeUnlockList), (int32_t, partUnlockFlg), (ReplyList<sAchieveRewardList>, achieveRewardList), (int32_t, circleBonusPointBefore, circleBonusPoint, circleMsgId, circleResultImageId, chanceFlg), (DateTime, chanceEndDt), (ReplyList<sUQstSctList>, uQstSctList), (ReplyList<UQstDffList>, uQstDffList), (int32_t, storyUnlockFlg, characterUnlockFlg, eventUnlockFlg, subUnlockFlg, ultimateUnlockFlg, originalUnlockFlg, goldUnlockFlg, dayLimitOverwriteFlg), (ReplyList<sQstRewAddList>, qstRewAddList), (ReplyList<RsvUnitList>, rsvUnitList), (ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (int32_t, vipRewardCountUpFlg, reviewRequestFlg))
  CODES(21201, 20122, 21002, 20109, 20104, 21106, 21105, 21108, 20110, 20101, 20111, 20105, 20112))
COMMAND(NetQuestClearQuestOp, "/Quest/clearQuestOp",
  using sClearRewardList = NetQuestEndPveBattle::sClearRewardList;
  using sRewardList = NetQuestEndQuestBattle::sRewardList;
  using sAreaUnlockList = NetQuestEndPveBattle::sAreaUnlockList;
  using sAchieveRewardList = NetQuestEndPveBattle::sAchieveRewardList;
  RECORD(QuestFolderDateList, (int32_t, folderId), (DateTime, startDt))
  KEYS((int64_t, userQuestId))
  REPLY((ReplyList<sClearRewardList>, clearRewardList), (ReplyList<sRewardList>, rewardList), (ReplyList<sAreaUnlockList>, areaUnlockList), (ReplyList<QuestTypeUnlockList>, questTypeUnlockList), (int32_t, partUnlockFlg), (ReplyList<sAchieveRewardList>, achieveRewardList), (int32_t, circleBonusPointBefore, circleBonusPoint, circleMsgId, circleResultImageId, chanceFlg), (DateTime, chanceEndDt), (ReplyList<UserQuestOpList>, userQuestOpList), (ReplyList<RsvUnitList>, rsvUnitList), (ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserEquipList>, userEquipList), (ReplyList<QuestFolderDateList>, questFolderDateList))
  CODES(21201, 20122, 21002, 20109, 20104, 21106, 21105, 21108, 20110, 20101, 20111, 20105, 20112))
COMMAND(NetQuestDrawQuestScratch, "/Quest/drawQuestScratch",
  using sRewardList = RewardList;
  RECORD(sArrivalRewardList, (int64_t, point), (int32_t, REWARD7))
  RECORD(sPictureList, (int32_t, pictureKind), (std::string, imageId))
  RECORD(sLotteryList, (int32_t, grade), (std::string, count))
  KEYS((int32_t, eventId), (int16_t, kind), (int32_t, count))
  REPLY((int32_t, grade, outFlg, chanceFlg, addScratchPoint), (ReplyList<sRewardList>, rewardList), (ReplyList<sArrivalRewardList>, arrivalRewardList), (ReplyList<sPictureList>, pictureList), (ReplyList<sLotteryList>, lotteryList), (ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserEquipList>, userEquipList))
  CLAIMS(21216)
  CODES(20103, 20122, 21002, 20109, 20104, 21106, 21105, 21108, 20110, 20101, 20111, 20105, 20112))
COMMAND(NetQuestGetClearCorps, "/Quest/getClearCorps",
  RECORD(sClearCorpsList, (int64_t, userId), (std::string, userName), (int32_t, mCharaId), (DateTime, beginnerDate), (ReplyList<UserCharaList>, userCharaList))
  KEYS((int16_t, questType), (int32_t, mQuestId))
  REPLY((ReplyList<sClearCorpsList>, clearCorpsList)))
COMMAND(NetQuestGetEventList, "/Quest/getEventList",
  RECORD(sOpEventList, (int32_t, eventType, eventId), (std::string, eventName), (int32_t, eventKind), (DateTime, startDt, endDt, eventEndDt), (int32_t, categoryImageId, bannerImageId, itemId1, eventImageId1, eventImageId2, eventImageId3, eventImageId4, eventImageId5), (ReplyList<UQstFldList>, uQstFldList))
  using sQstRewAddList = NetQuestClearQuest::sQstRewAddList;
  KEYS()
  REPLY((ReplyList<sOpEventList>, eventList), (ReplyList<sQstRewAddList>, qstRewAddList)))
COMMAND(NetQuestGetQuest, "/Quest/getQuest",
  KEYS((int64_t, userQuestId))
  REPLY((int32_t, questType, mQuestId), (std::string, questName, homeQuestName), (DateTime, endDt), (int32_t, sallyType, sallyItemId, cost, clRewardKind, clRewardValue, clRewardCount, readStatus, sallyLimit, sallyCount, clearCount, compFlg, attainFlg1, attainFlg2, attainFlg3, attainKind1, attainVal1, attainKind2, attainVal2, attainKind3, attainVal3, battleFlg), (std::string, beforeDramaId, afterDramaId), (int32_t, recommendForce, cKind1, cId1, cVal1, cKind2, cId2, cVal2, cKind3, cId3, cVal3, sallyKind, sallyVal1, sallyVal2, sallyVal3, sallyVal4, enemyTrend1, enemyTrend2, enemyTrend3, enemyTrend4, enemyTrend5, mCharacterId, level, sallyFlg, compRewardKind, compRewardValue, compRewardCount, continueCount, waveCount, acquireFunds, backImgId, charaImgId, bossFlg, unlockFlg, unlockItemId, reserveUnitUseFlg), (ReplyList<RsvUnitList>, rsvUnitList), (VipList, vipList), (int32_t, maxUnitNum, showClearParty, repeatQuestLimit))
  CLAIMS(21201, 21208))
COMMAND(NetQuestGetQuestData, "/Quest/getQuestData",
  RECORD(sQuestRewardList, (std::string, kind, value))
  KEYS((int64_t, userQuestId))
  REPLY((std::string, userQuestId, questName, endDt, sallyType, sallyItemId, cost, clRewardKind, clRewardValue, clRewardCount, readStatus, clearLimit, clearCount, compFlg, attainFlg1, attainFlg2, attainFlg3, attainKind1, attainVal1, attainKind2, attainVal2, attainKind3, attainVal3, battleFlg, dramaId, recommendForce, compRewardKind, compRewardValue, compRewardCount, continueCount, waveCount, acquireFunds, backImgId, charaImgId, charaSpeech, bossFlg), (ReplyList<sQuestRewardList>, questRewardList), (ReplyList<RsvUnitList>, reserveUnitList), (ReplyList<CorpsDataList>, corpsDataList)))
COMMAND(NetQuestGetQuestFolderList, "/Quest/getQuestFolderList",
  using sUQstSctList = NetQuestClearQuest::sUQstSctList;
  using sQstRewAddList = NetQuestClearQuest::sQstRewAddList;
  KEYS((int16_t, questType, mSectionId, rsvUnitListFlg))
  REPLY((ReplyList<sUQstSctList>, uQstSctList), (ReplyList<UQstDffList>, uQstDffList), (int32_t, storyUnlockFlg, characterUnlockFlg, eventUnlockFlg, subUnlockFlg, ultimateUnlockFlg, originalUnlockFlg, goldUnlockFlg, dayLimitOverwriteFlg), (ReplyList<sQstRewAddList>, qstRewAddList), (ReplyList<RsvUnitList>, rsvUnitList), (VipList, vipList)))
COMMAND(NetQuestGetQuestOpList, "/Quest/getQuestOpList",
  using QuestFolderDateList = NetQuestClearQuestOp::QuestFolderDateList;
  KEYS((int16_t, eventKind))
  REPLY((ReplyList<UserQuestOpList>, userQuestOpList), (ReplyList<RsvUnitList>, rsvUnitList), (ReplyList<BannerList>, bannerList), (ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserEquipList>, userEquipList), (ReplyList<QuestFolderDateList>, questFolderDateList))
  CLAIMS(21217))
COMMAND(NetQuestGetQuestReward, "/Quest/getQuestReward",
  RECORD(sQuestRewardList, (int32_t, kind, value, addFlg))
  KEYS((int64_t, userQuestId))
  REPLY((ReplyList<sQuestRewardList>, questRewardList)))
COMMAND(NetQuestReadQuest, "/Quest/readQuest",
  KEYS((std::vector<int64_t>, userQuestId))
  REPLY())
COMMAND(NetQuestRecoverQuestPoint, "/Quest/recoverQuestPoint",
  KEYS()
  REPLY((ReplyList<CommonList>, commonList))
  CODES(20102))
COMMAND(NetQuestSelectCirclSquare, "/Quest/selectCirclSquare",
  KEYS((int32_t, eventId), (std::vector<int16_t>, squareId))
  REPLY((int32_t, circleStatus, circleSquareId, circleSquareIdBefore, squareImageId, chanceFlg), (DateTime, chanceEndDt), (int64_t, circleUserQuestId), (int32_t, mQuestId), (std::string, questName, homeQuestName), (DateTime, endDt), (int32_t, sallyType, sallyItemId, cost, clRewardKind, clRewardValue, clRewardCount, readStatus, sallyLimit, sallyCount, clearCount, compFlg, attainFlg1, attainFlg2, attainFlg3, attainKind1, attainVal1, attainKind2, attainVal2, attainKind3, attainVal3, battleFlg), (std::string, beforeDramaId, afterDramaId), (int32_t, recommendForce, cKind1, cId1, cVal1, cKind2, cId2, cVal2, cKind3, cId3, cVal3, sallyKind, sallyVal1, sallyVal2, sallyVal3, sallyVal4, enemyTrend1, enemyTrend2, enemyTrend3, enemyTrend4, enemyTrend5, mCharacterId, level, sallyFlg, compRewardKind, compRewardValue, compRewardCount, continueCount, waveCount, acquireFunds, backImgId, charaImgId, bossFlg, unlockFlg, unlockItemId, achieveClearCount, achieveRewardCount, achieveCount), (ReplyList<RsvUnitList>, rsvUnitList))
  CODES(21216, 21221, 21220))
COMMAND(NetQuestShakeCirclDice, "/Quest/shakeCirclDice",
  KEYS((int32_t, eventId), (int16_t, itemId))
  REPLY((int32_t, circleDice1, circleDice2, achieveClearCount, achieveRewardCount, achieveCount), (ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList))
  CODES(20103, 20122, 21002, 20109, 20104, 21106, 21105, 21108, 20110, 20101, 20111, 20105, 20112, 21216, 21219, 20106, 21003))
COMMAND(NetQuestUnlockQuestItem, "/Quest/unlockQuestItem",
  KEYS((int64_t, userQuestId))
  REPLY((ReplyList<UserItemList>, userItemList))
  CODES(21201, 21213, 20103))
COMMAND(NetQuestUnlockQuestLimit, "/Quest/unlockQuestLimit",
  KEYS((int16_t, mFolderId, kind))
  REPLY((ReplyList<UQstDffList>, uQstDffList), (ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList))
  CLAIMS(21213)
  CODES(20102, 20103))
COMMAND(NetQuestUseCirclBoost, "/Quest/useCirclBoost",
  KEYS((int32_t, eventId), (int16_t, itemId))
  REPLY((DateTime, circleBoostEndDt), (ReplyList<UserItemList>, userItemList))
  CODES(20103, 20122, 21002, 20109, 20104, 21106, 21105, 21108, 20110, 20101, 20111, 20105, 20112, 21216, 21219))

#endif

#if !defined(COMMANDS_AREA) || defined(COMMANDS_AGAIN)
#define COMMANDS_AREA
#include "net/Command.h"
// clang-format off

COMMAND(NetAreaCancelDispatch, "/Area/cancelDispatch",
  KEYS((int16_t, areaId))
  REPLY((ReplyList<DispatchList>, dispatchList))
  CLAIMS(20309, 20308)
  CODES(20303))
COMMAND(NetAreaEditAreaCorps, "/Area/editAreaCorps",
  KEYS((int16_t, areaId), (int64_t, ucharaId1, ucharaId2, ucharaId3, ucharaId4, ucharaId5))
  REPLY((ReplyList<DispatchList>, dispatchList))
  CLAIMS(20309)
  CODES(20302, 20603, 20604, 20116))
COMMAND(NetAreaEditDispatchCorps, "/Area/editDispatchCorps",
  KEYS((int16_t, dispatchNo), (int64_t, ucharaId1, ucharaId2, ucharaId3, ucharaId4, ucharaId5))
  REPLY((ReplyList<DispatchList>, dispatchList))
  CODES(20603, 20604, 20116, 20302))
COMMAND(NetAreaEndTroubleBattle, "/Area/endTroubleBattle",
  RECORD(sRewardList, (int32_t, REWARD7, countDiff, vipFlg))
  using sTroubleRewardList = RewardList;
  KEYS((int16_t, areaId, battleResult))
  REPLY((int32_t, successType), (ReplyList<sRewardList>, rewardList), (ReplyList<sTroubleRewardList>, troubleRewardList), (int32_t, rewardCountUpFlg, rewardRateUpFlg, dispatchNum, lvUpFlg), (ReplyList<CharaBondList>, charaBondList), (ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserBondList>, userBondList), (ReplyList<DispatchList>, dispatchList), (ReplyList<UserEquipList>, userEquipList), (int32_t, vipRewardCountUpFlg))
  CODES(20307, 20122, 21002, 20109, 20104, 21106, 21105, 21108, 20110, 20101, 20111, 20105, 20112))
COMMAND(NetAreaGetDispatchList, "/Area/getDispatchList",
  RECORD(sAareaRewardList, (int32_t, kind, value))
  RECORD(sStoreRewardList, (int32_t, kind, value))
  RECORD(sStoreList, (int32_t, storeId, unlockFlg, unlockAreaLevel, returnUseDownRate, rewardCountUpFlg, rewardRateUpFlg), (ReplyList<sStoreRewardList>, storeRewardList))
  RECORD(sUserAreaList, (int32_t, areaId), (std::string, areaName), (DateTime, startDt, endDt), (int32_t, areaType, lvUpItemId, lvUpType, detailImageId1, detailImageId2, detailImageId3, detailImageId4, detailImageId5, areaLevel), (int64_t, poolFunds), (int32_t, dispatchNum, unlockFlg, returnUseDownFlg, rewardCountUpFlg, rewardRateUpFlg, achieveClearCount, achieveRewardCount, achieveCount), (ReplyList<sAareaRewardList>, areaRewardList), (ReplyList<sStoreList>, storeList))
  KEYS()
  REPLY((ReplyList<DispatchList>, dispatchList), (ReplyList<sUserAreaList>, userAreaList)))
COMMAND(NetAreaResultDispatch, "/Area/resultDispatch",
  using sRewardList = NetAreaEndTroubleBattle::sRewardList;
  KEYS((int16_t, areaId))
  REPLY((int32_t, successType), (ReplyList<sRewardList>, rewardList), (int32_t, rewardCountUpFlg, rewardRateUpFlg, dispatchNum, lvUpFlg), (ReplyList<CharaBondList>, charaBondList), (ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserBondList>, userBondList), (ReplyList<DispatchList>, dispatchList), (ReplyList<UserEquipList>, userEquipList), (int32_t, vipRewardCountUpFlg))
  CODES(20303, 20305, 20122, 21002, 20109, 20104, 21106, 21105, 21108, 20110, 20101, 20111, 20105, 20112))
COMMAND(NetAreaReturnDispatch, "/Area/returnDispatch",
  KEYS((int16_t, areaId, kind), (int32_t, cost))
  REPLY((ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList), (ReplyList<DispatchList>, dispatchList))
  CLAIMS(20309, 20308, 21307)
  CODES(20303, 20102, 20103))
COMMAND(NetAreaSetAreaLvUp, "/Area/setAreaLvUp",
  using sAareaRewardList = NetAreaGetDispatchList::sAareaRewardList;
  using sStoreRewardList = NetAreaGetDispatchList::sStoreRewardList;
  using sStoreList = NetAreaGetDispatchList::sStoreList;
  using sUserAreaList = NetAreaGetDispatchList::sUserAreaList;
  KEYS((int16_t, areaId), (int64_t, funds))
  REPLY((ReplyList<CommonList>, commonList), (ReplyList<DispatchList>, dispatchList), (ReplyList<sUserAreaList>, userAreaList), (ReplyList<UserItemList>, userItemList))
  CLAIMS(20309)
  CODES(20301, 20101, 20111, 20310))
COMMAND(NetAreaSetDispatch, "/Area/setDispatch",
  KEYS((int16_t, areaId, storeId, tutorial), (int64_t, ucharaId1, ucharaId2, ucharaId3, ucharaId4, ucharaId5), (int16_t, troubleType))
  REPLY((ReplyList<DispatchList>, dispatchList), (ReplyList<UserItemList>, userItemList))
  CLAIMS(20309)
  CODES(20304, 20302, 20602, 20601, 20603, 20604, 20116))
COMMAND(NetAreaStartTroubleBattle, "/Area/startTroubleBattle",
  using sCpuUnitList = reply::CpuUnit;
  RECORD(sCpuCorpsList, (int32_t, waveNo), (std::string, cpuCorpsName), (int32_t, battleFieldNo), (std::string, beforeDramaId, afterDramaId), (int32_t, bgmId, winCond, winCondNum, baseLv, bossLv), (std::string, bgEffect), (ReplyList<sCpuUnitList>, cpuUnitList))
  KEYS((int16_t, areaId))
  REPLY((ReplyList<sCpuCorpsList>, cpuCorpsList), (int64_t, userCharaId1, userCharaId2, userCharaId3, userCharaId4, userCharaId5), (int32_t, limitTime))
  CLAIMS(20309, 20306, 20305, 20303))

#endif

#if !defined(COMMANDS_PVP) || defined(COMMANDS_AGAIN)
#define COMMANDS_PVP
#include "net/Command.h"
// clang-format off

COMMAND(NetPvpEditPvpCorps, "/Pvp/editPvpCorps",
  KEYS((int16_t, type), (std::vector<int32_t>, corpsNo), (std::vector<std::string>, corpsNm), (std::vector<int64_t>, ucharaId1, ucharaId2, ucharaId3, ucharaId4), (int32_t, activeNo))
  REPLY()
  CODES(22902))
COMMAND(NetPvpEndPvpBattle, "/Pvp/endPvpBattle",
  KEYS((int16_t, battleResult), (std::vector<int16_t>, unitNos), (int64_t, totalDamage1, totalDamage2, totalDamage3, totalDamage4), (int32_t, atkNum, totalHANum), (int64_t, userId), (int32_t, unitHpRate1, unitHpRate2, unitHpRate3, unitHpRate4, opHpRate1, opHpRate2, opHpRate3, opHpRate4))
  REPLY((int32_t, pvpLevel, pvpPoint, pvpRank, winBonus, bonusNum, maxBonusNum), (ReplyList<PvpAtkBonusList>, pvpAtkBonusList), (int32_t, atkNum, winNum, pvpPt), (PvpOpList, pvpOpList), (int32_t, nextLevelPt, pvpMedalNum, defeatFlag, defeatNum, defeatPt), (PrevSeasonPvpRankData, prevSeasonPvpRankData)))
COMMAND(NetPvpGetDefenseLog, "/Pvp/getDefenseLog",
  RECORD(InterceptLogList, (DateTime, interceptTime), (int32_t, seasonNum, pvpPt, battleResult), (CorpsUserCharacterList, corpList), (ReplyList<UnitHpRateList>, unitHpRateList), (std::string, corpName), (CorpsUserCharacterList, opCorpList), (ReplyList<UnitHpRateList>, opUnitHpRateList), (int32_t, opPvpPt), (std::string, opUserName), (int32_t, opPvpRank))
  KEYS((int32_t, number))
  REPLY((int32_t, number, numberMax), (ReplyList<InterceptLogList>, interceptLogList))
  CODES(22903, 22904, 22905))
COMMAND(NetPvpGetPvpHistoryList, "/Pvp/getPvpHistoryList",
  KEYS((int32_t, seasonId, number, limit))
  REPLY((DateTime, endDt), (int32_t, number, numberMax, myPointRank, historySeasonId), (DateTime, historyStartDt, historyEndDt), (ReplyList<PvpHistoryList>, historyList)))
COMMAND(NetPvpGetPvpInfo, "/Pvp/getPvpInfo",
  KEYS()
  REPLY((int32_t, pvpLevel, pvpPoint, pvpRank), (DateTime, endDate), (int32_t, cost, maxCost), (DateTime, costUpdDt), (int32_t, winBonus, bonusNum, maxBonusNum, achieveClearCount, achieveRewardCount, achieveCount), (ReplyList<PvpAtkBonusList>, pvpAtkBonusList), (ReplyList<PvpOpList>, pvpOpList), (DateTime, opUpdDt), (int32_t, attackCorpNo, defenseCorpNo), (ReplyList<PvpCorpsList>, pvpCorpsList), (int32_t, nextLevelPt), (ReplyList<UserItemList>, userItemList), (ReplyList<PvpCorpBonusList>, corpBonusList), (PrevSeasonPvpRankData, prevSeasonPvpRankData))
  CLAIMS(22905, 22904, 22903))
COMMAND(NetPvpGetPvpRankingList, "/Pvp/getPvpRankingList",
  KEYS((int16_t, type), (int32_t, number))
  REPLY((DateTime, endDt), (int32_t, number, numberMax, myPointRank), (ReplyList<PvpRankingList>, rankingList))
  CODES(22903, 22904, 22905))
COMMAND(NetPvpRecoveryPvp, "/Pvp/recoveryPvp",
  KEYS((int16_t, kind, itemId), (int32_t, count))
  REPLY((int32_t, cost, maxCost), (DateTime, costUpdDt), (ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList))
  CODES(22906))
COMMAND(NetPvpResetOpponentList, "/Pvp/resetOpponentList",
  KEYS((int32_t, corpsNo))
  REPLY((int32_t, winBonus, bonusNum, maxBonusNum), (ReplyList<PvpAtkBonusList>, pvpAtkBonusList), (ReplyList<PvpOpList>, pvpOpList), (DateTime, opUpdDt))
  CODES(22903, 22904, 22905))
COMMAND(NetPvpStartPvpBattle, "/Pvp/startPvpBattle",
  KEYS((int64_t, userId), (int16_t, corpsNo), (int32_t, cost, mcharaId1, mcharaId2, mcharaId3, mcharaId4), (int16_t, forceFlg))
  REPLY((CorpsUserCharacterList, opCorpList), (ReplyList<PvpAtkBonusList>, pvpAtkBonusList), (int32_t, limitTime), (CorpsUserCharacterList, usrCorpList), (std::string, enemyUserName), (int64_t, enemyUserId), (PrevSeasonPvpRankData, prevSeasonPvpRankData))
  CLAIMS(22901)
  CODES(22902, 22903, 22904, 22905, 22907, 22908, 22909, 22910))
COMMAND(NetPvpStartPvpRandomBattle, "/Pvp/startPvpRandomBattle",
  KEYS((int16_t, corpsNo), (int32_t, cost))
  REPLY((CorpsUserCharacterList, opCorpList), (ReplyList<PvpAtkBonusList>, pvpAtkBonusList), (int32_t, limitTime), (CorpsUserCharacterList, usrCorpList), (std::string, enemyUserName), (int64_t, enemyUserId), (PrevSeasonPvpRankData, prevSeasonPvpRankData))
  CODES(22902, 22903, 22904, 22905, 22907, 22908, 22909))

#endif

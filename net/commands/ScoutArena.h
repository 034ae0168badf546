#if !defined(COMMANDS_SCOUT_ARENA) || defined(COMMANDS_AGAIN)
#define COMMANDS_SCOUT_ARENA
#include "net/Command.h"
// clang-format off

COMMAND(NetScoutArenaEditCorps, "/ScoutArena/editCorps",
  KEYS((int16_t, type), (std::vector<int32_t>, corpsNo), (std::vector<std::string>, corpsNm), (std::vector<int64_t>, ucharaId1, ucharaId2, ucharaId3, ucharaId4, ucharaId5), (int32_t, activeNo))
  REPLY()
  CODES(22902))
COMMAND(NetScoutArenaEndBattle, "/ScoutArena/endBattle",
  using EventArrivalRewardList = reply::ArrivalReward;
  KEYS((int16_t, battleResult), (std::vector<int16_t>, unitNos), (int64_t, totalDamage1, totalDamage2, totalDamage3, totalDamage4, totalDamage5, opUserId), (int32_t, unitHpRate1, unitHpRate2, unitHpRate3, unitHpRate4, unitHpRate5, opHpRate1, opHpRate2, opHpRate3, opHpRate4, opHpRate5))
  REPLY((ReplyList<RewardList>, rewardList), (int32_t, currentWinCount, currentWinBonus), (PvpOpList, pvpOpList), (ReplyList<EventArrivalRewardList>, eventArrivalRewardList))
  CODES(21217))
COMMAND(NetScoutArenaExecGuildBuff, "/ScoutArena/execGuildBuff",
  RECORD(sGuildBuffList, (int32_t, members, buffMembers, attackBonus, attackBonusConst, defenseBonus, defenseBonusConst, criticalBonus, criticalBonusConst, bsctBonus, bsctBonusConst), (DateTime, execBuffDt))
  KEYS((int16_t, kind, itemId), (int32_t, count))
  REPLY((ReplyList<sGuildBuffList>, guildBuffList), (ReplyList<UserItemList>, userItemList), (ReplyList<CommonList>, commonList))
  CODES(21217))
COMMAND(NetScoutArenaExecScout, "/ScoutArena/execScout",
  KEYS((int16_t, kind, itemId), (int32_t, count), (int16_t, scoutKind))
  REPLY((ReplyList<UserCharaList>, scoutCharaList, userCharaList), (ReplyList<UserItemList>, userItemList), (int32_t, getArenaCoinCount))
  CODES(21217))
COMMAND(NetScoutArenaGetDefenseLog, "/ScoutArena/getDefenseLog",
  RECORD(sInterceptLogList, (DateTime, interceptTime), (int32_t, winReward, battleResult), (CorpsUserCharacterList, corpList), (ReplyList<UnitHpRateList>, unitHpRateList), (std::string, corpName), (CorpsUserCharacterList, opCorpList), (ReplyList<UnitHpRateList>, opUnitHpRateList), (int32_t, opArenaPt), (std::string, opUserName))
  KEYS((int32_t, number))
  REPLY((int32_t, number, numberMax), (ReplyList<sInterceptLogList>, interceptLogList))
  CODES(21217))
COMMAND(NetScoutArenaGetEventTop, "/ScoutArena/getEventTop",
  using sGuildBuffList = NetScoutArenaExecGuildBuff::sGuildBuffList;
  RECORD(sGoldScoutCharaList, (int32_t, charaId))
  RECORD(sSilverScoutCharaList, (int32_t, charaId))
  KEYS()
  REPLY((int32_t, cost, maxCost), (DateTime, costUpdDt), (int32_t, attackCost), (ReplyList<PvpCorpsList>, pvpCorpsList), (ReplyList<PvpOpList>, pvpOpList), (DateTime, opUpdDt), (ReplyList<sGuildBuffList>, guildBuffList), (int32_t, currentWinBonus), (ReplyList<sGoldScoutCharaList>, goldScoutCharaList), (ReplyList<sSilverScoutCharaList>, silverScoutCharaList), (int32_t, eventStaminaBoostFlg), (ReplyList<UserItemList>, userItemList), (ReplyList<UserCharaList>, userCharaList))
  CODES(21217))
COMMAND(NetScoutArenaRecoverScoutArena, "/ScoutArena/recoverScoutArena",
  KEYS((int16_t, kind, itemId), (int32_t, count))
  REPLY((int32_t, cost, maxCost), (DateTime, costUpdDt), (ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList))
  CODES(22002, 22012, 20102, 20103, 20122, 21002, 20109))
COMMAND(NetScoutArenaOpponentList, "/ScoutArena/resetOpponentList",
  KEYS()
  REPLY((ReplyList<PvpOpList>, pvpOpList), (DateTime, opUpdDt), (int32_t, currentWinBonus))
  CODES(21217))
COMMAND(NetScoutArenaStartBattle, "/ScoutArena/startBattle",
  using sGuildBuffList = NetScoutArenaExecGuildBuff::sGuildBuffList;
  KEYS((int64_t, opUserId), (int16_t, corpsNo), (int32_t, cost, mcharaId1, mcharaId2, mcharaId3, mcharaId4, mcharaId5))
  REPLY((std::string, enemyUserName), (int64_t, enemyUserId), (CorpsUserCharacterList, opCorpList), (ReplyList<sGuildBuffList>, guildBuffList), (int32_t, limitTime), (CorpsUserCharacterList, usrCorpList))
  CLAIMS(22901)
  CODES(21217, 22902, 22907, 22908, 22909, 22910))

#endif

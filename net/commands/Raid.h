#if !defined(COMMANDS_RAID) || defined(COMMANDS_AGAIN)
#define COMMANDS_RAID
#include "net/Command.h"
// clang-format off

COMMAND(NetRaidBossLevelClear, "/Raid/bossLevelClear",
  RECORD(sBossLevelList, (int32_t, rarity, bossLevel))
  KEYS((int16_t, rarity))
  REPLY((ReplyList<sBossLevelList>, bossLevelList)))
COMMAND(NetRaidBossLevelUp, "/Raid/bossLevelUp",
  using sBossLevelList = NetRaidBossLevelClear::sBossLevelList;
  KEYS((int16_t, rarity, itemId), (int32_t, count))
  REPLY((ReplyList<sBossLevelList>, bossLevelList), (ReplyList<RaidEventList>, raidEventList), (ReplyList<UserItemList>, userItemList))
  CLAIMS(22002))
COMMAND(NetRaidEditRaidCorps, "/Raid/editRaidCorps",
  KEYS((int32_t, activeNo), (std::vector<int32_t>, corpsNo), (std::vector<std::string>, corpsNm), (std::vector<int64_t>, ucharaId1, ucharaId2, ucharaId3, ucharaId4, ucharaId5))
  REPLY()
  CLAIMS(20601)
  CODES(20603, 20604))
COMMAND(NetRaidEndAttackRaid, "/Raid/endAttackRaid",
  KEYS((int64_t, userRaidDtlId, findUserId, damage))
  REPLY((ReplyList<RaidResultList>, raidResultList), (ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserBondList>, userBondList), (ReplyList<UserEquipList>, userEquipList))
  CODES(22011, 22002))
COMMAND(NetRaidEscapeRaid, "/Raid/escapeRaid",
  KEYS((int64_t, userRaidDtlId))
  REPLY((ReplyList<RaidEventList>, raidEventList))
  CODES(22004, 22005, 22002))
COMMAND(NetRaidGetRaidBattleLog, "/Raid/getRaidBattleLog",
  RECORD(sBattleLogList, (DateTime, exeDt), (int64_t, userId, damage), (std::string, playerName), (int32_t, mCharaId))
  KEYS((int64_t, userRaidDtlId, findUserId))
  REPLY((ReplyList<sBattleLogList>, battleLogList))
  CLAIMS(22002))
COMMAND(NetRaidGetRaidCombatLog, "/Raid/getRaidCombatLog",
  RECORD(sCombatLogList, (int64_t, userRaidDtlId), (DateTime, beatDt), (int64_t, findUserId), (std::string, findUserName, questName), (int32_t, rarity, bossLevel, imageId), (int64_t, bossHp, bossDamage), (int32_t, backImageId), (DateTime, sendDt, entryDt), (int32_t, findType))
  KEYS()
  REPLY((ReplyList<sCombatLogList>, combatLogList))
  CLAIMS(22002))
COMMAND(NetRaidGetRaidEventList, "/Raid/getRaidEventList",
  using sRankingRewardList = reply::RankReward;
  RECORD(sKillRewardList, (int32_t, rarity), (ReplyList<RaidArrivalRewardsList>, arrivalRewardList))
  RECORD(sDramaIdList, (std::string, questName, beforeDramaId, afterDramaId))
  using sBossLevelList = NetRaidBossLevelClear::sBossLevelList;
  KEYS()
  REPLY((ReplyList<RaidEventList>, raidEventList), (ReplyList<RaidCorpsList>, raidCorpsList), (ReplyList<sRankingRewardList>, rankingRewardList), (ReplyList<RaidArrivalRewardsList>, arrivalRewardList), (ReplyList<sKillRewardList>, killRewardList), (ReplyList<sDramaIdList>, dramaIdList), (ReplyList<sBossLevelList>, bossLevelList), (ReplyList<RsvUnitList>, rsvUnitList), (int32_t, bossMaxLevel))
  CLAIMS(22014))
COMMAND(NetRaidGetRaidRanking, "/Raid/getRaidRanking",
  RECORD(sRankingList, (std::string, rank, userId, point, playerName, playerLevel, mCharaId, awaken, transcends, levelMax, level, heatActionSkillLv, skillAttackLv, leaderAbilityLv, abilityALv, abilityBLv, abilityCLv, abilityDLv, abilityELv))
  RECORD(sRewardList, (std::string, REWARD7))
  KEYS((int16_t, type))
  REPLY((std::string, startDt, endDt, rank, point), (ReplyList<sRankingList>, rankingList), (ReplyList<sRewardList>, rewardList), (std::string, nextRewardRank, nextRewardPoint))
  CODES(22002))
COMMAND(NetRaidGetRaidRankingNumber, "/Raid/getRaidRankingNumber",
  using sResultLogList = reply::EventRanking;
  RECORD(sKillList, (int32_t, rarity, count))
  KEYS((int32_t, number))
  REPLY((DateTime, startDt, endDt), (int32_t, number, numberMax, myPointRank), (int64_t, myEventPoint), (ReplyList<sResultLogList>, rankingList), (int64_t, nextRewardPoint), (ReplyList<sKillList>, killList)))
COMMAND(NetRaidGetRaidRankingType, "/Raid/getRaidRankingType",
  using sResultLogList = reply::EventRanking;
  using sKillList = NetRaidGetRaidRankingNumber::sKillList;
  KEYS((int16_t, type))
  REPLY((DateTime, startDt, endDt), (int32_t, number, numberMax, myPointRank), (int64_t, myEventPoint), (ReplyList<sResultLogList>, rankingList), (int64_t, nextRewardPoint), (ReplyList<sKillList>, killList)))
COMMAND(NetRaidGetRaidResultList, "/Raid/getRaidResultList",
  KEYS((int64_t, userRaidDtlId, findUserId))
  REPLY((ReplyList<RaidResultList>, raidResultList), (ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserBondList>, userBondList), (ReplyList<UserEquipList>, userEquipList))
  CLAIMS(22002))
COMMAND(NetRaidGetRaidResultLog, "/Raid/getRaidResultLog",
  RECORD(sResultLogList, (DateTime, exeDt), (int64_t, userId, damage), (std::string, playerName))
  KEYS((int64_t, userRaidId))
  REPLY((ReplyList<sResultLogList>, resultLogList))
  CODES(22002))
COMMAND(NetRaidRecoveryRaid, "/Raid/recoveryRaid",
  KEYS((int16_t, kind, itemId), (int32_t, count))
  REPLY((ReplyList<RaidEventList>, raidEventList), (ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList))
  CODES(22002, 22012, 20102, 20103, 20122, 21002, 20109, 20104, 21106, 21105, 21108, 20110, 20101, 20111, 20105, 20112))
COMMAND(NetRaidSendRaidRescue, "/Raid/sendRaidRescue",
  KEYS((int64_t, userRaidDtlId), (int16_t, rescueType))
  REPLY((ReplyList<RaidEventList>, raidEventList))
  CLAIMS(22002)
  CODES(22004, 22006, 22013))
COMMAND(NetRaidStartAttackRaid, "/Raid/startAttackRaid",
  using sCpuUnitList = reply::CpuUnit;
  RECORD(sCpuCorpsList, (int32_t, waveNo), (std::string, cpuCorpsName), (int32_t, battleFieldNo), (std::string, beforeDramaId, afterDramaId), (int32_t, bgmId, winCond, winCondNum, baseLv), (ReplyList<sCpuUnitList>, cpuUnitList))
  KEYS((int64_t, userRaidDtlId, findUserId), (int16_t, corpsNo))
  REPLY((ReplyList<sCpuCorpsList>, cpuCorpsList), (int64_t, userCharaId1, userCharaId2, userCharaId3, userCharaId4, userCharaId5), (int32_t, damageUpRate1, damageUpRate2, damageUpRate3, damageUpRate4, damageUpRate5), (std::string, questName), (DateTime, endDt), (int32_t, limitTime, backImageId), (int64_t, bossHp, bossDamage), (int32_t, guildRank))
  CLAIMS(22004, 22008, 22002, 20602))
COMMAND(NetRaidStartRaid, "/Raid/startRaid",
  KEYS((int16_t, drawType, findType))
  REPLY((ReplyList<RaidEventList>, raidEventList), (ReplyList<UserItemList>, userItemList))
  CLAIMS(22002, 22014)
  CODES(22001, 20121, 20103, 20122, 21002, 20109, 20104, 21106, 21105, 21108, 20110, 20101, 20111, 20105, 20112))

#endif

#if !defined(COMMANDS_DISPUTE) || defined(COMMANDS_AGAIN)
#define COMMANDS_DISPUTE
#include "net/Command.h"
// clang-format off

COMMAND(NetDisputeGetDisputeInfo, "/Dispute/getDisputeInfo",
  using sRecordList = reply::GvgRecord;
  using sRecordList2 = reply::GvgRecord;
  RECORD(sConditionRewardList, (int32_t, trigger, REWARD7))
  RECORD(sUserRankingList, (int32_t, rank), (int64_t, userId), (std::string, userName), (int32_t, point, defeat, attack, secretSkill, defeatUserCounter, countDefenseAlive, combo), (UserCharaList, allyLeaderCharaList), (int64_t, enemyUserId), (std::string, enemyUserName), (int32_t, enemyPoint, enemyDefeat, enemyAttack, enemySecretSkill, enemyDefeatUserCounter, enemyCountDefenseAlive, enemyCombo), (UserCharaList, enemyLeaderCharaList))
  RECORD(sBoostDisputeFlgList, (int32_t, allBoostFlg, joinBoostFlg, winBoostFlg))
  using sGvgDt1List = reply::GvgTime;
  using sGvgDt2List = reply::GvgTime;
  RECORD(sRankEffectList, (int32_t, secretId, secretLevel))
  KEYS()
  REPLY((int32_t, status, round), (DateTime, startDt, endDt), (int32_t, roundEffectNum1, roundEffectStatus1, roundEffectId1, displayPattern1, roundEffectValue1, secretSkillId1, secretSkillLevel1, roundEffectNum2, roundEffectStatus2, roundEffectId2, displayPattern2, roundEffectValue2, secretSkillId2, secretSkillLevel2, roundEffectNum3, roundEffectStatus3, roundEffectId3, displayPattern3, roundEffectValue3, secretSkillId3, secretSkillLevel3, gvgDtType1, gvgDtType2), (int64_t, allyGuildId), (std::string, allyGuildName), (int32_t, allyEmblemId, allyGuildRank, allyMCharaId), (int64_t, allyPointMax, allyPoint), (HonorInfo, allyHonorData), (int32_t, allyPointRank), (int64_t, allyEventVictory, allyEventDefeat), (int32_t, allyComboMax, allyDefeatTotal), (ReplyList<DisputeMemberList>, allyMemberList), (int64_t, enemyGuildId), (std::string, enemyGuildName), (int32_t, enemyEmblemId, enemyGuildRank, enemyMCharaId), (int64_t, enemyPointMax, enemyPoint), (HonorInfo, enemyHonorData), (int32_t, enemyPointRank), (int64_t, enemyEventVictory, enemyEventDefeat), (int32_t, enemyComboMax, enemyDefeatTotal), (ReplyList<DisputeMemberList>, enemyMemberList), (ReplyList<sRecordList>, recordList), (ReplyList<sRecordList2>, recordList2), (int32_t, oldRecordFlg1, oldRecordFlg2, sallyStatus), (ReplyList<sConditionRewardList>, conditionRewardList), (int32_t, postRewardCount, winAddRewardCount, greatAddRewardCount, entryAddRewardCount), (ReplyList<DisputeMvpList>, mvpList), (ReplyList<sUserRankingList>, userRankingList), (int32_t, matchId, gvgProxyEntryFlg, gvgRankUpdateFlg, gvgBattleFlg, goreiNum, boostDisputeFlg), (ReplyList<sBoostDisputeFlgList>, boostDisputeFlgList), (ReplyList<sGvgDt1List>, gvgDt1List), (ReplyList<sGvgDt2List>, gvgDt2List), (int32_t, gvgEventType, gvgImageId1, gvgImageId2, gvgImageId3, gvgImageId4, gvgImageId5, gvgEventNoticeFlg, gvgBackImageId), (int64_t, allyWinMarkTotal), (int32_t, allyWinMark, allyLeagueBonus, allyMemberCount), (int64_t, enemyWinMarkTotal, enemyWinMark, myWinMark), (ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserBondList>, userBondList), (ReplyList<sRankEffectList>, RankEffectList), (int32_t, backwaterFormationValue)))
COMMAND(NetDisputeGetDisputeRankingNumber, "/Dispute/getDisputeRankingNumber",
  RECORD(sResultLogList, (int32_t, pointRank), (int64_t, guildId), (std::string, guildName), (int32_t, emblemId), (int64_t, victory, defeat, eventPoint, eventVictory, eventDefeat, userId), (std::string, userName), (UserCharaList, leaderCharaList), (HonorInfo, honorData))
  using sRewardList = RewardList;
  RECORD(sRankingRewardList, (int32_t, startRank, endRank), (ReplyList<sRewardList>, rewardList))
  KEYS((int32_t, number), (int16_t, gvgRank, rangeType))
  REPLY((DateTime, startDt, endDt), (int32_t, number, numberMax), (int64_t, myGuildId), (int32_t, gvgRank, myPointRank), (int64_t, myEventPoint), (ReplyList<sResultLogList>, rankingList), (ReplyList<sRankingRewardList>, rankingRewardList), (int32_t, upStartRank, upEndRank, downStartRank, downEndRank)))
COMMAND(NetDisputeGetDisputeRankingType, "/Dispute/getDisputeRankingType",
  using sResultLogList = NetDisputeGetDisputeRankingNumber::sResultLogList;
  using sRewardList = RewardList;
  using sRankingRewardList = NetDisputeGetDisputeRankingNumber::sRankingRewardList;
  KEYS((int16_t, type, gvgRank, rangeType))
  REPLY((DateTime, startDt, endDt), (int32_t, number, numberMax), (int64_t, myGuildId), (int32_t, gvgRank, myPointRank), (int64_t, myEventPoint), (ReplyList<sResultLogList>, rankingList), (ReplyList<sRankingRewardList>, rankingRewardList), (int32_t, upStartRank, upEndRank, downStartRank, downEndRank)))
COMMAND(NetDisputeGetDisputeResult, "/Dispute/getDisputeResult",
  using sConditionRewardList = NetDisputeGetDisputeInfo::sConditionRewardList;
  using sUserRankingList = NetDisputeGetDisputeInfo::sUserRankingList;
  using sBoostDisputeFlgList = NetDisputeGetDisputeInfo::sBoostDisputeFlgList;
  KEYS((int32_t, ymd), (int16_t, round))
  REPLY((int64_t, allyGuildId), (std::string, allyGuildName), (int32_t, allyEmblemId, allyGuildRank, allyMCharaId), (int64_t, allyPointMax, allyPoint), (HonorInfo, allyHonorData), (int32_t, allyComboMax, allyDefeatTotal), (int64_t, enemyGuildId), (std::string, enemyGuildName), (int32_t, enemyEmblemId, enemyGuildRank, enemyMCharaId), (int64_t, enemyPointMax, enemyPoint), (HonorInfo, enemyHonorData), (int32_t, enemyComboMax, enemyDefeatTotal, sallyStatus), (ReplyList<sConditionRewardList>, conditionRewardList), (int32_t, postRewardCount, winAddRewardCount, greatAddRewardCount, entryAddRewardCount), (ReplyList<DisputeMvpList>, mvpList), (ReplyList<sUserRankingList>, userRankingList), (int32_t, boostDisputeFlg), (ReplyList<sBoostDisputeFlgList>, boostDisputeFlgList), (int32_t, gvgEventType, gvgBackImageId), (int64_t, allyWinMarkTotal), (int32_t, allyWinMark, allyLeagueBonus, allyMemberCount), (int64_t, enemyWinMarkTotal, enemyWinMark, myWinMark), (int32_t, allyPointRank), (int64_t, allyEventVictory, allyEventDefeat), (int32_t, enemyPointRank), (int64_t, enemyEventVictory, enemyEventDefeat)))
COMMAND(NetDisputeGetDisputeResultLog, "/Dispute/getDisputeResultLog",
  RECORD(sResultLogList, (DateTime, exeDt), (int32_t, type), (int64_t, guildId, userId), (std::string, userName), (UserCharaList, leaderCharaList), (int32_t, combo, defeat), (int64_t, point, enemyUserId), (std::string, enemyUserName), (int32_t, goreiType, secretSkillId, secretSkillLevel, roundEffectId, achievement))
  KEYS((int32_t, ymd), (int16_t, round), (int32_t, page))
  REPLY((DateTime, startDt, endDt), (int32_t, pageMax), (ReplyList<sResultLogList>, resultLogList))
  CLAIMS(20914))
COMMAND(NetDisputeGetTournamentInfo, "/Dispute/getTournamentInfo",
  RECORD(sGvgTournamentList, (int32_t, leagueZone, round, position, leagueRank), (int64_t, guildId), (std::string, guildName), (int32_t, emblemId), (int64_t, corpsForce), (int32_t, bossMCharaId, result), (int64_t, scheduleId, roomId))
  KEYS((int16_t, leagueZone))
  REPLY((ReplyList<sGvgTournamentList>, gvgTournamentList))
  CLAIMS(20507))
COMMAND(NetDisputeGetTournamentResultLog, "/Dispute/getTournamentResultLog",
  using sResultLogList = NetDisputeGetDisputeResultLog::sResultLogList;
  KEYS((int64_t, guildId, scheduleId, roomId), (int32_t, page))
  REPLY((DateTime, startDt, endDt), (int32_t, pageMax, round), (ReplyList<sResultLogList>, resultLogList))
  CLAIMS(20508))
COMMAND(NetDisputeGetUnityRankingNumber, "/Dispute/getUnityRankingNumber",
  RECORD(sResultLogList, (int32_t, pointRank), (int64_t, guildId), (std::string, guildName), (int32_t, emblemId), (int64_t, victory, defeat, eventPoint, eventVictory, eventDefeat, userId), (std::string, userName), (UserCharaList, leaderCharaList), (HonorInfo, honorData), (int32_t, tournamentStatus))
  KEYS((int32_t, number), (int16_t, leagueZone))
  REPLY((DateTime, startDt, endDt), (int32_t, number, numberMax), (int64_t, myGuildId), (int32_t, leagueZone, myPointRank), (int64_t, myEventPoint), (ReplyList<sResultLogList>, rankingList))
  CODES(20507))
COMMAND(NetDisputeGetUnityRankingType, "/Dispute/getUnityRankingType",
  using sResultLogList = NetDisputeGetUnityRankingNumber::sResultLogList;
  KEYS((int16_t, type, leagueZone))
  REPLY((DateTime, startDt, endDt), (int32_t, number, numberMax), (int64_t, myGuildId), (int32_t, leagueZone, myPointRank), (int64_t, myEventPoint), (ReplyList<sResultLogList>, rankingList))
  CLAIMS(20507))
COMMAND(NetDisputeGvgMonthRewardList, "/Dispute/gvgMonthRewardList",
  using sRewardList = RewardList;
  RECORD(sRankingRewardList, (int32_t, startRank, endRank), (HonorInfo, honorData), (ReplyList<sRewardList>, rewardList))
  KEYS()
  REPLY((int32_t, myPointRank), (int64_t, myEventPoint), (ReplyList<sRankingRewardList>, rankingRewardList)))
COMMAND(NetDisputeGvgRankRewardList, "/Dispute/gvgRankRewardList",
  RECORD(sGvgRankRewardList, (int32_t, gvgRank, upDownType, REWARD7))
  KEYS()
  REPLY((int32_t, gvgRank, myPointRank), (int64_t, myEventPoint), (ReplyList<sGvgRankRewardList>, gvgRankRewardList), (int32_t, upStartRank, upEndRank, downStartRank, downEndRank, rewardFlg)))
COMMAND(NetDisputeGvgUnityRewardList, "/Dispute/gvgUnityRewardList",
  using sRewardList = RewardList;
  using sRankingRewardList = NetDisputeGvgMonthRewardList::sRankingRewardList;
  KEYS((int16_t, leagueZone))
  REPLY((int32_t, leagueZone, myPointRank), (int64_t, myEventPoint), (ReplyList<sRankingRewardList>, rankingRewardList))
  CODES(20507))
COMMAND(NetDisputeSetDisputeStyle, "/Dispute/setDisputeStyle",
  KEYS((int16_t, style))
  REPLY()
  CODES(20103))
COMMAND(NetDisputeSetEntry, "/Dispute/setEntry",
  KEYS()
  REPLY()
  CLAIMS(19999))
COMMAND(NetDisputeSetGorei, "/Dispute/setGorei",
  KEYS((int16_t, goreiType))
  REPLY()
  CLAIMS(20128))
COMMAND(NetDisputeSetProxyEntry, "/Dispute/setProxyEntry",
  KEYS((int64_t, guildId))
  REPLY()
  CLAIMS(20914, 20917)
  CODES(20128, 20505, 20506))
COMMAND(NetDisputeSetSupport, "/Dispute/setSupport",
  using sRewardList = RewardList;
  KEYS((int64_t, guildId))
  REPLY((int32_t, gvgSupportPoint, gvgSupportFlg), (ReplyList<sRewardList>, rewardList), (ReplyList<UserItemList>, userItemList))
  CLAIMS(20128, 20124, 20502, 20506, 20914))
COMMAND(NetDisputeUseDisputeUserResource, "/Dispute/useDisputeUserResource",
  KEYS((int16_t, kind, itemId))
  REPLY((ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList))
  CODES(20503, 21003, 20110, 20102, 20103, 20504))

#endif

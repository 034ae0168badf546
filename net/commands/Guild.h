#if !defined(COMMANDS_GUILD) || defined(COMMANDS_AGAIN)
#define COMMANDS_GUILD
#include "net/Command.h"
// clang-format off

COMMAND(NetGuildAcceptBossShift, "/Guild/acceptBossShift",
  KEYS((int64_t, applyId))
  REPLY()
  CLAIMS(20903, 20914, 20915, 20917, 20918, 20128, 20124))
COMMAND(NetGuildApplyBossShift, "/Guild/applyBossShift",
  KEYS((std::string, applyMsg))
  REPLY()
  CLAIMS(20905, 20914, 20915, 20917))
COMMAND(NetGuildApplyBossShiftCancel, "/Guild/applyBossShiftCancel",
  KEYS((int64_t, applyId))
  REPLY()
  CLAIMS(20903, 20914, 20915, 20917))
COMMAND(NetGuildExpulsion, "/Guild/expulsion",
  KEYS((int64_t, expulsionUserId))
  REPLY((ReplyList<GuildMemberList>, memberList), (int32_t, gvgEventType), (int64_t, gvgWinMarkTotal))
  CLAIMS(20919, 20918, 20917, 20915, 20914, 20902, 20510, 20509, 20128, 20124))
COMMAND(NetGuildGetGuildInfo, "/Guild/getGuildInfo",
  RECORD(sAcceptList, (int32_t, acceptId), (int64_t, acceptGuildId))
  RECORD(sSelfGuildData, (int32_t, memberNum, postType, scountCount), (int64_t, bossShiftApplyId), (std::string, bossShiftMsg), (int32_t, shiftPost), (int64_t, applyUserId))
  using sGvgDt1List = reply::GvgTime;
  using sGvgDt2List = reply::GvgTime;
  RECORD(sRecordList, (int32_t, round), (DateTime, startDt, endDt), (int32_t, sallyStatus), (std::string, allyGuildName), (int32_t, allyEmblemId, allyGuildRank, allyMCharaId), (int64_t, allyPointMax, allyPoint, enemyGuildId), (std::string, enemyGuildName), (int32_t, enemyEmblemId, enemyGuildRank, enemyMCharaId), (int64_t, enemyPointMax, enemyPoint))
  using sRecordList2 = reply::GvgRecord;
  KEYS((int64_t, guildId))
  REPLY((int64_t, guildId), (std::string, guildName), (int32_t, emblemId, memberNum, activeMemberNum, bossMax, underBossMax, deputyUnderBossMax, childMax, memberMax, moodType, recruitFlg, wantedType, requestStatus), (std::string, comment, bossComment), (int32_t, bossMCharaId, guildRank, poolPoint, supportLv, maxSupportLv, supportPt, needSupportPt, supportImageId, gvgRank, gvgDtType1, gvgDtType2, ymd, round, pointRank, gvgWinCnt, gvgLoseCnt), (int64_t, gvgEventPoint), (int32_t, gvgEventWinCnt, gvgEventLoseCnt, winRewardCount), (ReplyList<DisputeMvpUserList>, mvpUserList), (ReplyList<GuildMemberList>, memberList), (int32_t, applyEntryCount, applyScoutcount), (ReplyList<sAcceptList>, acceptList), (int32_t, status), (DateTime, gvgEventStartDt, gvgEventEndDt, gvgStartDt, gvgEndDt), (int32_t, allyPoint), (int64_t, enemyGuildId), (std::string, enemyGuildName), (int32_t, enemyPoint, gvgProxyEntryFlg, gvgRankUpdateFlg, gvgSupportPoint, gvgSupportFlg, gvgBattleFlg, guildMoveLockFlg, goreiNum, boostDisputeFlg), (ReplyList<sSelfGuildData>, selfGuildData), (ReplyList<BannerList>, bannerList), (ReplyList<sGvgDt1List>, gvgDt1List), (ReplyList<sGvgDt2List>, gvgDt2List), (ReplyList<sRecordList>, recordList), (ReplyList<sRecordList2>, recordList2), (int32_t, guildFormationFlg, applyAggregationFlg), (DateTime, aggregationDt), (int32_t, stayConfFlg), (DateTime, beginnerDate), (int32_t, gvgEventType, gvgLeagueZone), (int64_t, gvgWinMarkTotal), (int32_t, gvgImageId1, gvgImageId2, gvgImageId3, gvgImageId4, gvgImageId5, gvgEventNoticeFlg, gvgBackImageId, gvgLogoImageId, gvgRoundRem, gvgTournamentFlg, gvgTournamentBtnFlg), (HonorInfo, honorData), (int32_t, achieveRewardCount), (ReplyList<CommonList>, commonList), (VipList, vipList), (int32_t, gvgRankReinforce))
  CLAIMS(20901))
COMMAND(NetGuildSetBossCharacter, "/Guild/setBossCharacter",
  KEYS((int32_t, mCharaId))
  REPLY()
  CLAIMS(20910, 20915, 20124, 20128))
COMMAND(NetGuildSetBossComment, "/Guild/setBossComment",
  KEYS((std::string, comment))
  REPLY()
  CLAIMS(20915, 20128, 20124)
  CODES(20918))
COMMAND(NetGuildSetPostType, "/Guild/setPostType",
  KEYS((std::vector<int64_t>, userId), (std::vector<int16_t>, postType))
  REPLY((ReplyList<GuildMemberList>, memberList), (int32_t, gvgEventType), (int64_t, gvgWinMarkTotal))
  CLAIMS(20918, 20917, 20915, 20914, 20906, 20128, 20124))
COMMAND(NetGuildSetProfile, "/Guild/setProfile",
  KEYS((std::string, guildName), (int32_t, emblemId), (int16_t, moodType, wantedType, requestStatus), (std::string, comment), (int16_t, gvgDtType1, gvgDtType2, recruitFlg))
  REPLY()
  CLAIMS(20917, 20915, 20914, 20509, 20128, 20125, 20124)
  CODES(20918))
COMMAND(NetGuildSetRankUp, "/Guild/setRankUp",
  using sSupportRewardList = RewardList;
  KEYS((int32_t, point), (int64_t, guildId))
  REPLY((int32_t, guildRank, poolPoint, supportLv, maxSupportLv, supportPt, needSupportPt, supportImageId), (ReplyList<sSupportRewardList>, supportRewardList), (ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList))
  CLAIMS(22201, 20917, 20916, 20914, 20128, 20124)
  CODES(20101, 20111, 20103))
COMMAND(NetGuildAcceptGuild, "/Guild/acceptGuild",
  KEYS((int64_t, applyId), (int16_t, acceptStatus))
  REPLY((ReplyList<GuildMemberList>, memberList), (int32_t, gvgEventType), (int64_t, gvgWinMarkTotal))
  CLAIMS(20919, 20918, 20917, 20915, 20914, 20909, 20906, 20903, 20901, 20509, 20128, 20125, 20124))
COMMAND(NetGuildAcceptScout, "/Guild/acceptScout",
  KEYS((int64_t, applyId), (int16_t, acceptStatus))
  REPLY()
  CLAIMS(20919, 20918, 20917, 20914, 20909, 20906, 20903, 20901, 20509, 20128, 20125, 20124))
COMMAND(NetGuildApplyAggregation, "/Guild/applyAggregation",
  KEYS()
  REPLY()
  CLAIMS(20917, 20912, 20911, 20125)
  CODES(20914))
COMMAND(NetGuildApplyAggregationCancel, "/Guild/applyAggregationCancel",
  KEYS()
  REPLY()
  CLAIMS(20125))
COMMAND(NetGuildApplyGuild, "/Guild/applyGuild",
  KEYS((int64_t, guildId), (std::string, applyMsg))
  REPLY((int32_t, autoJoinFlg), (int64_t, applyId))
  CLAIMS(20918, 20917, 20909, 20509, 20128, 20125, 20124, 20919, 20908, 20907, 20906, 20905, 20904, 20901)
  CODES(20914))
COMMAND(NetGuildApplyGuildCancel, "/Guild/applyGuildCancel",
  KEYS((int64_t, applyId))
  REPLY()
  CLAIMS(20914, 20904, 20903, 20917))
COMMAND(NetGuildApplyGuildReject, "/Guild/applyGuildReject",
  KEYS((std::vector<int64_t>, applyId))
  REPLY()
  CLAIMS(20917, 20915, 20914, 20903))
COMMAND(NetGuildApplyScout, "/Guild/applyScout",
  KEYS((int64_t, userId), (std::string, applyMsg))
  REPLY((int64_t, applyId))
  CLAIMS(20917, 20915, 20914, 20909, 20908, 20907, 20906, 20905, 20904, 20125))
COMMAND(NetGuildApplyScoutCancel, "/Guild/applyScoutCancel",
  KEYS((int64_t, applyId))
  REPLY()
  CLAIMS(20917, 20915, 20914, 20904, 20903))
COMMAND(NetGuildApplyScoutMulti, "/Guild/applyScoutMulti",
  RECORD(sApplyScoutList, (int64_t, userId))
  KEYS((std::vector<int64_t>, userIdList), (std::string, applyMsg))
  REPLY((ReplyList<GuildEntryList>, scoutEntryList), (int32_t, gvgEventType), (ReplyList<sApplyScoutList>, applyScoutList))
  CLAIMS(20917, 20915, 20914, 20908, 20906, 20125))
COMMAND(NetGuildApplyScoutRandomSolo, "/Guild/applyScoutRandomSolo",
  RECORD(sScoutEntryList, (int64_t, userId), (std::string, userName), (int32_t, playerLevel), (std::string, openId), (int32_t, corpsForce, postType, mCharaId, awaken, transcends, levelMax, level, heatActionSkillLv, skillAttackLv, leaderAbilityLv, abilityALv, abilityBLv, abilityCLv, abilityDLv, abilityELv), (DateTime, lastAccessDate))
  KEYS((std::string, applyMsg))
  REPLY((ReplyList<sScoutEntryList>, scoutEntryList))
  CLAIMS(20908, 20906))
COMMAND(NetGuildApplyScoutReject, "/Guild/applyScoutReject",
  KEYS((std::vector<int64_t>, applyId))
  REPLY()
  CLAIMS(20917, 20914, 20903))
COMMAND(NetGuildGetGuildAcceptList, "/Guild/getGuildAcceptList",
  KEYS()
  REPLY((ReplyList<GuildAcceptList>, guildAcceptList), (int32_t, gvgEventType))
  CLAIMS(20915))
COMMAND(NetGuildGetScoutAcceptList, "/Guild/getScoutAcceptList",
  KEYS()
  REPLY((ReplyList<GuildAcceptList>, scoutAcceptList), (int32_t, gvgEventType)))
COMMAND(NetGuildGetScoutEntryList, "/Guild/getScoutEntryList",
  KEYS()
  REPLY((ReplyList<GuildEntryList>, scoutEntryList), (int32_t, gvgEventType))
  CLAIMS(20915))
COMMAND(NetGuildSearchGuild, "/Guild/searchGuild",
  KEYS((std::string, guildName), (int16_t, gvgRank, moodType, wantedType, requestStatus, gvgDtType1, gvgDtType2))
  REPLY((ReplyList<GuildSearchList>, guildSearchList), (ReplyList<GuildAcceptList>, guildEntryList), (int32_t, gvgEventType)))
COMMAND(NetGuildSearchGuildAdvice, "/Guild/searchGuildAdvice",
  KEYS()
  REPLY((ReplyList<GuildSearchList>, guildSearchAdvice1List, guildSearchAdvice2List), (ReplyList<GuildAcceptList>, guildEntryList), (int32_t, gvgEventType)))
COMMAND(NetGuildSearchRandomSolo, "/Guild/searchRandomSolo",
  KEYS()
  REPLY((ReplyList<GuildMemberList>, soloList), (int32_t, gvgEventType))
  CLAIMS(20908, 20906, 20915))
COMMAND(NetGuildSearchScout, "/Guild/searchScout",
  KEYS((int64_t, corpsForceMax), (int16_t, playerLevelMax), (std::string, playerName))
  REPLY((ReplyList<GuildMemberList>, scoutSearchList), (int32_t, gvgEventType))
  CLAIMS(20915))
COMMAND(NetGuildWalkout, "/Guild/walkout",
  KEYS()
  REPLY()
  CLAIMS(20919, 20918, 20917, 20915, 20914, 20913, 20509, 20128, 20124))

#endif

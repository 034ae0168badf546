#if !defined(COMMANDS_ARENA) || defined(COMMANDS_AGAIN)
#define COMMANDS_ARENA
#include "net/Command.h"
// clang-format off

COMMAND(NetArenaContinueArena, "/Arena/continueArena",
  KEYS((int32_t, eventId), (int16_t, continueKbn))
  REPLY((ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList)))
COMMAND(NetArenaEditArenaCorps, "/Arena/editArenaCorps",
  KEYS((int64_t, corpsForce), (std::string, corpsNm), (int64_t, ucharaId1, ucharaId2, ucharaId3, ucharaId4, ucharaId5))
  REPLY())
COMMAND(NetArenaEndArenaBattle, "/Arena/endArenaBattle",
  RECORD(sPlayerRewardList, (std::string, REWARD7, questUnlock, newFlg))
  KEYS((int32_t, eventId), (int16_t, battleResult), (std::vector<int16_t>, pos), (std::vector<int32_t>, hpResult))
  REPLY((std::string, playerExp), (ReplyList<sPlayerRewardList>, playerRewardList), (std::string, battleCount, winnerCount, battleCountNow, consecutiveWin, consecutiveWinMaximum), (ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList)))
COMMAND(NetArenaGetArenaEventList, "/Arena/getArenaEventList",
  RECORD(sBannerList, (std::string, bannerId, imageId, link, tranType, outline))
  RECORD(sCharaList, (std::string, pos, mCharaId, hpMax, hp, awaken, transcends, levelMax, level, exp, skillLevel, equipId1, equipId2, equipId3, equipId4, equipId5))
  RECORD(sRewardList, (std::string, REWARD7, questUnlock, newFlg, chestKind))
  RECORD(sPerfectRewardList, (std::string, REWARD7, questUnlock, newFlg))
  KEYS()
  REPLY((DateTime, rescueDt), (std::string, rescueFlg), (ReplyList<sBannerList>, bannerList), (ReplyList<sCharaList>, charaList), (ReplyList<sRewardList>, rewardList), (ReplyList<sPerfectRewardList>, perfectRewardList), (ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList)))
COMMAND(NetArenaGiveUpArena, "/Arena/giveUpArena",
  using sRewardList = NetArenaGetArenaEventList::sRewardList;
  KEYS((int32_t, eventId))
  REPLY((ReplyList<sRewardList>, rewardList), (ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList)))
COMMAND(NetArenaReceiveSosArena, "/Arena/rescueArena",
  RECORD(sRewardList, (std::string, REWARD7, questUnlock, newFlg))
  KEYS((int64_t, userId))
  REPLY((ReplyList<sRewardList>, rewardList)))
COMMAND(NetArenaSendSosArena, "/Arena/sendSosArena",
  KEYS((int32_t, eventId))
  REPLY())
COMMAND(NetArenaStartArenaBattle, "/Arena/startArenaBattle",
  RECORD(sCpuUnitList, (std::string, pos, mCharaId, awaken, transcends, levelMax, level, exp, skillLevel, equipId1, equipId2, equipId3, equipId4, equipId5))
  using sCharaList = NetArenaGetArenaEventList::sCharaList;
  RECORD(sChestList, (std::string, copperCount, silberCount, goldCount))
  KEYS((int32_t, eventId), (int16_t, difficulty))
  REPLY((std::string, battleFieldNo, bgmId, ruleType, vsCorpsNm, vsUserNm), (ReplyList<sCpuUnitList>, cpuUnitList), (ReplyList<sCharaList>, charaList), (ReplyList<sChestList>, chestList), (std::string, guildRank)))

#endif

#if !defined(COMMANDS_CHALLENGE) || defined(COMMANDS_AGAIN)
#define COMMANDS_CHALLENGE
#include "net/Command.h"
// clang-format off

COMMAND(NetChallengeEditChalBattleCorps, "/Challenge/editChalBattleCorps",
  KEYS((std::vector<int64_t>, ucharaId))
  REPLY((ReplyList<ChalTryList>, chalTryList))
  CODES(22702, 22704, 22709, 22713))
COMMAND(NetChallengeEditChalCorps, "/Challenge/editChalCorps",
  KEYS((int16_t, chalId), (std::vector<int64_t>, ucharaId))
  REPLY((ReplyList<ChalEventList>, chalEventList))
  CODES(22701, 22703, 20603, 20604, 22705))
COMMAND(NetChallengeEndChalBattle, "/Challenge/endChalBattle",
  using sRewardList = RewardList;
  using sClearRewardList = RewardList;
  KEYS((int16_t, battleResult), (int32_t, haGauge), (std::vector<int64_t>, ucharaId), (std::vector<int32_t>, hp))
  REPLY((ReplyList<sRewardList>, rewardList), (ReplyList<sClearRewardList>, clearRewardList), (int32_t, chalClearFlg), (ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserEquipList>, userEquipList))
  CODES(22702, 22704, 22710, 22711))
COMMAND(NetChallengeEscapeChal, "/Challenge/escapeChal",
  KEYS()
  REPLY((ReplyList<ChalEventList>, chalEventList))
  CODES(22701, 22704, 22702))
COMMAND(NetChallengeGetChalEventList, "/Challenge/getChalEventList",
  KEYS()
  REPLY((ReplyList<ChalEventList>, chalEventList), (ReplyList<ChalTryList>, chalTryList))
  CODES(22701, 22702))
COMMAND(NetChallengeSallyChal, "/Challenge/sallyChal",
  KEYS((int16_t, chalId), (std::vector<int64_t>, ucharaId), (int16_t, kind, cost))
  REPLY((ReplyList<ChalTryList>, chalTryList), (ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList))
  CODES(22703, 22702, 22701, 22706, 22707, 22712, 22708, 20603, 20604, 22705))
COMMAND(NetChallengeStartChalBattle, "/Challenge/startChalBattle",
  using sCpuUnitList = reply::CpuUnit;
  RECORD(sCpuCorpsList, (int32_t, waveNo), (std::string, cpuCorpsName), (int32_t, battleFieldNo), (std::string, beforeDramaId, afterDramaId), (int32_t, bgmId, winCond, winCondNum, baseLv, bossLv), (ReplyList<sCpuUnitList>, cpuUnitList))
  RECORD(sCorpsList, (int64_t, userCharaId), (int32_t, pos, hp))
  KEYS((std::vector<int64_t>, ucharaId))
  REPLY((ReplyList<sCpuCorpsList>, cpuCorpsList), (ReplyList<sCorpsList>, corpsList), (int32_t, limitTime, haGauge))
  CLAIMS(22709, 22704, 22702)
  CODES(22713))

#endif

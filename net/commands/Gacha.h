#if !defined(COMMANDS_GACHA) || defined(COMMANDS_AGAIN)
#define COMMANDS_GACHA
#include "net/Command.h"
// clang-format off

COMMAND(NetResetBoxGacha, "/Gacha/resetBoxGacha",
  using sOmakeList = RewardList;
  KEYS((int32_t, gachaId))
  REPLY((ReplyList<sOmakeList>, omakeList), (int32_t, gachaId), (ReplyList<BoxGachaData>, boxGachaData))
  CODES(21311, 21313))
COMMAND(ResetBoxGacha, "/Gacha/resetBoxGacha",
  using sOmakeList = NetResetBoxGacha::sOmakeList;
  KEYS((int32_t, gachaId))
  REPLY((ReplyList<sOmakeList>, omakeList))
  CODES(21303))
COMMAND(NetGachaGacha, "/Gacha/gacha",
  RECORD(sRewardList, (int32_t, REWARD7), (ReplyList<QuestTypeUnlockList>, questTypeUnlockList), (int32_t, newGroupFlg, newFlg), (int64_t, userCharaId))
  using sAddList = RewardList;
  using sOmakeList = NetResetBoxGacha::sOmakeList;
  using sDuplicationRewardList = RewardList;
  RECORD(boxGachaResetInfo, (int32_t, propriety, status, boxCount))
  KEYS((int32_t, gachaId, gachaKbn, itemId, count, selectKind, selectValue, cost, execCount))
  REPLY((ReplyList<CommonList>, commonList), (ReplyList<sRewardList>, rewardList), (ReplyList<sAddList>, addList), (ReplyList<sOmakeList>, omakeList), (ReplyList<sDuplicationRewardList>, duplicationRewardList), (int32_t, presentFlg, totalScout), (ReplyList<CharaBondList>, charaBondList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserBondList>, userBondList), (ReplyList<UserEquipList>, userEquipList), (ReplyList<GachaList>, nextStepGachaList), (ReplyList<struct boxGachaResetInfo>, boxGachaResetInfo), (int32_t, reviewRequestFlg), (ReplyList<UserCharaList>, scoutArenaNewCharaList))
  CLAIMS(21307)
  CODES(21301, 21303, 21304, 21305, 20105, 20103, 20102, 20112, 21309, 20122, 21002, 20109, 20104, 21106, 21105, 21108, 20110, 20101, 20111, 21310, 21312))
COMMAND(NetBoxGachaGetRate, "/Gacha/getBoxGachaRate",
  RECORD(sRewardList, (int32_t, kind, value, rate, maxCount, count))
  RECORD(sRarityList, (int32_t, rarity, rarityRate), (ReplyList<sRewardList>, rewardList))
  RECORD(sGachaRateList, (ReplyList<sRarityList>, rarityList))
  RECORD(sGachaChanceRateList, (ReplyList<sRarityList>, rarityList))
  KEYS((int32_t, gachaId))
  REPLY((ReplyList<sGachaRateList>, gachaRateList), (ReplyList<sGachaChanceRateList>, gachaChanceRateList)))
COMMAND(NetGachaGetGachaList, "/Gacha/getGachaList",
  KEYS()
  REPLY((ReplyList<GachaList>, gachaList)))
COMMAND(NetGachaGetGachaLog, "/Gacha/getGachaLog",
  using sRewardList = reply::PlainReward;
  RECORD(sGachaLogList, (DateTime, execDt), (int32_t, gachaId), (std::string, gachaName), (int32_t, gachaCount, useItemId, useCost), (ReplyList<sRewardList>, rewardList))
  KEYS((std::string, ym), (int32_t, page))
  REPLY((int32_t, maxPage), (ReplyList<sGachaLogList>, gachaLogList)))
COMMAND(NetGachaGetRate, "/Gacha/getRate",
  RECORD(sRewardList, (int32_t, kind, value, rate))
  RECORD(sRarityList, (int32_t, rarity, rarityRate), (ReplyList<sRewardList>, rewardList))
  RECORD(sGachaRateList, (int32_t, targetType, count), (ReplyList<sRarityList>, rarityList))
  RECORD(sGachaChanceRateList, (int32_t, targetType, count), (ReplyList<sRarityList>, rarityList))
  RECORD(sBoxGachaRewardList, (int32_t, kind, value, rateNow, rateTotal, maxCount, count))
  RECORD(sBoxGachaRarityList, (int32_t, rarity, rarityRateNow, rarityRateTotal), (ReplyList<sBoxGachaRewardList>, rewardList))
  RECORD(sBoxGachaRateList, (int32_t, targetType), (ReplyList<sBoxGachaRarityList>, rarityList))
  RECORD(sUnregisteredCharaGachaRewardList, (int32_t, kind, value, normalRate, adjustRate))
  RECORD(sUnregisteredCharaGachaRarityList, (int32_t, rarity, rarityRate), (ReplyList<sUnregisteredCharaGachaRewardList>, rewardList))
  RECORD(sUnregisteredCharaGachaRateList, (int32_t, targetType, count), (ReplyList<sUnregisteredCharaGachaRarityList>, rarityList))
  KEYS((int32_t, gachaId))
  REPLY((ReplyList<sGachaRateList>, gachaRateList), (ReplyList<sGachaChanceRateList>, gachaChanceRateList), (ReplyList<sBoxGachaRateList>, boxGachaRateList), (ReplyList<sUnregisteredCharaGachaRateList>, unregisteredCharaGachaRateList)))
COMMAND(NetGachaGetScout, "/Gacha/getScout",
  using sRewardList = NetGachaGacha::sRewardList;
  KEYS((int32_t, gachaId, selectKind, selectValue))
  REPLY((ReplyList<CommonList>, commonList), (ReplyList<sRewardList>, rewardList), (int32_t, presentFlg), (ReplyList<CharaBondList>, charaBondList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserBondList>, userBondList))
  CODES(21308, 21302, 21304, 20122, 21002, 20109, 20104, 21106, 21105, 20110, 20101, 20111, 20105, 20112))
COMMAND(NetGachaGetSelectGacha, "/Gacha/getSelectGacha",
  using sRewardList = NetGachaGacha::sRewardList;
  using sAddList = NetGachaGacha::sAddList;
  KEYS((int32_t, gachaId, selectKind, selectValue))
  REPLY((ReplyList<CommonList>, commonList), (ReplyList<sRewardList>, rewardList), (int32_t, presentFlg), (ReplyList<sAddList>, addList), (ReplyList<CharaBondList>, charaBondList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserBondList>, userBondList))
  CODES(21303, 20103, 21304))

#endif

#if !defined(COMMANDS_SHOP) || defined(COMMANDS_AGAIN)
#define COMMANDS_SHOP
#include "net/Command.h"
// clang-format off

COMMAND(NetShopAndroidPayment, "/Shop/androidPayment",
  RECORD(sRewardList, (int32_t, rewardKind, rewardValue, rewardCount, rewardLevelMax, rewardLevel, rewardAwaken, rewardTranscends), (ReplyList<QuestTypeUnlockList>, questTypeUnlockList), (int32_t, rewardNewGroupFlg, rewardNewFlg))
  KEYS((std::string, signed_data, signature))
  REPLY((ReplyList<sRewardList>, setRewardList), (ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserEquipList>, userEquipList))
  CLAIMS(21602, 21603, 21604, 21606))
COMMAND(NetShopBuyShopLineup, "/Shop/buyShopLineup",
  using sRewardList = NetShopAndroidPayment::sRewardList;
  KEYS((int32_t, shopKind, shopLineupId, buyNum), (int64_t, guildId))
  REPLY((ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<sRewardList>, rewardList), (ReplyList<UserEquipList>, userEquipList))
  CLAIMS(21004)
  CODES(20102, 20101, 20111, 20103, 20105, 20112, 20122, 21002, 20109, 20104, 21106, 21105, 21108, 20110, 21007))
COMMAND(NetShopEditBirthDate, "/Shop/editBirthDate",
  KEYS((std::string, birthDate))
  REPLY()
  CODES(21005))
COMMAND(NetShopGetShopLineupList, "/Shop/getShopLineupList",
  using sSetItems = reply::ShopSetItem;
  using sCouponItems = reply::ShopCouponItem;
  using sVipPassList = reply::ShopVipPass;
  RECORD(sShopList, (int32_t, shopKind, shopLineupId, shopLineupNo), (std::string, shopLineupName, shopLineupDesc), (int32_t, iconId, priceType, price, useItemId, rewardKind, rewardValue, rewardCount), (DateTime, showEndDate, endDate), (int32_t, limitedCount, buyCount, limitedType, saleType, orderNo, buyFlag, limitCount), (DateTime, availableData), (int32_t, vipGoodsType, couponActiveFlg, possessionFlg), (ReplyList<sSetItems>, setItems), (ReplyList<sCouponItems>, couponItems), (ReplyList<sVipPassList>, vipPassList))
  RECORD(sChargeList, (int32_t, shopKind, shopLineupId, shopLineupNo), (std::string, shopLineupName, shopLineupDesc), (int32_t, iconId), (std::string, goodsId), (int32_t, price, magicStone, magicStoneFree), (DateTime, showEndDate, endDate), (int32_t, limitedCount, buyCount, limitedType, saleType, orderNo, buyFlag, limitCount), (DateTime, availableData), (int32_t, vipType, vipEffectDay, vipGoodsType, couponActiveFlg), (ReplyList<sSetItems>, setItems), (ReplyList<sCouponItems>, couponItems), (ReplyList<sVipPassList>, vipPassList))
  KEYS((int32_t, shopKind), (int64_t, guildId))
  REPLY((ReplyList<sShopList>, shopList), (ReplyList<sChargeList>, chargeList), (int32_t, monthChargePrice), (std::string, birthDate), (VipList, vipList)))
COMMAND(NetShopGetStoneLog, "/Shop/getStoneLog",
  RECORD(sStoneLogList, (DateTime, processDt), (int32_t, processCount, stoneLogType))
  KEYS((std::string, ym), (int32_t, page))
  REPLY((int32_t, maxPage), (ReplyList<sStoneLogList>, stoneLogList)))
COMMAND(NetShopIosPayment, "/Shop/iosPayment",
  using sRewardList = NetShopAndroidPayment::sRewardList;
  KEYS((std::string, receipt_data))
  REPLY((ReplyList<sRewardList>, setRewardList), (ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserEquipList>, userEquipList))
  CODES(21601, 21602, 21603))
COMMAND(NetShopIsaoPaymentCheck, "/Shop/isaoPaymentCheck",
  KEYS((int32_t, shopLineupId))
  REPLY((std::string, url))
  CLAIMS(21605, 21004, 21006, 20110)
  CODES(21007))
COMMAND(NetShopSpPaymentCheck, "/Shop/spPaymentCheck",
  KEYS((int32_t, shopLineupId))
  REPLY((std::string, developerPayload))
  CLAIMS(21605, 21004, 21006, 20110)
  CODES(21007))

#endif

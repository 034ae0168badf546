#if !defined(COMMANDS_SHRINE) || defined(COMMANDS_AGAIN)
#define COMMANDS_SHRINE
#include "net/Command.h"
// clang-format off

COMMAND(NetShrineExecOffering, "/Shrine/execOffering",
  KEYS()
  REPLY((int32_t, addShrinePoint, shrinePoint), (ReplyList<UserItemList>, userItemList))
  CODES(20103, 23002))
COMMAND(NetShrineExecVisit, "/Shrine/execVisit",
  KEYS()
  REPLY((int32_t, addShrinePoint, shrinePoint), (ReplyList<UserItemList>, userItemList))
  CODES(23001))
COMMAND(NetShrineGetShrineTop, "/Shrine/getShrineTop",
  RECORD(sShrinePointBoostList, (int32_t, boostPoint), (DateTime, startDt, endDt))
  using sSetItems = reply::ShopSetItem;
  using sCouponItems = reply::ShopCouponItem;
  using sVipPassList = reply::ShopVipPass;
  RECORD(sShopList, (int32_t, shopKind, shopLineupId, shopLineupNo), (std::string, shopLineupName, shopLineupDesc), (int32_t, iconId, priceType, price, useItemId, rewardKind, rewardValue, rewardCount), (DateTime, showEndDate, endDate), (int32_t, limitedCount, buyCount, limitedType, saleType, orderNo, buyFlag, limitCount), (DateTime, availableData), (int32_t, vipGoodsType, couponActiveFlg), (ReplyList<sSetItems>, setItems), (ReplyList<sCouponItems>, couponItems), (ReplyList<sVipPassList>, vipPassList))
  KEYS()
  REPLY((int32_t, visitFlg, offeringFlg, baseVisitPoint, baseOfferingPoint, penaltyFlg, oldShrinePoint), (ReplyList<sShrinePointBoostList>, shrinePointBoostList), (ReplyList<sShopList>, shopList), (ReplyList<BannerList>, bannerList), (ReplyList<UserItemList>, userItemList)))

#endif

#if !defined(COMMANDS_USER_EQUIP) || defined(COMMANDS_AGAIN)
#define COMMANDS_USER_EQUIP
#include "net/Command.h"
// clang-format off

COMMAND(NetUserEquipChargeEquipMax, "/UserEquip/chargeEquipMax",
  KEYS()
  REPLY((int32_t, magicStone, maxEquipCount, magicStoneFree, magicStoneCharge))
  CODES(22406, 20102))
COMMAND(NetUserEquipChkEquip, "/UserEquip/chkEquip",
  KEYS()
  REPLY((DateTime, lastEquipDate)))
COMMAND(NetUserEquipGetEquipList, "/UserEquip/getEquipList",
  KEYS()
  REPLY((ReplyList<UserEquipList>, userEquipList), (ReplyList<UserItemList>, userItemList)))
COMMAND(NetUserEquipOpenPotentialAbility, "/UserEquip/openPotentialAbility",
  KEYS((int64_t, userEquipId), (int32_t, itemId), (std::vector<int16_t>, drawSlotFlgList))
  REPLY((ReplyList<UserItemList>, userItemList), (ReplyList<UserEquipList>, userEquipList))
  CODES(22410, 22411, 22412))
COMMAND(NetUserEquipSaleEquip, "/UserEquip/saleEquip",
  using sRewardList = reply::UnlockReward;
  KEYS((std::vector<int64_t>, userEquipId))
  REPLY((ReplyList<sRewardList>, rewardList), (ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserEquipList>, userEquipList))
  CODES(22401, 22403, 22407))
COMMAND(NetUserEquipSetEquipFavorite, "/UserEquip/setEquipFavorite",
  KEYS((std::vector<int64_t>, userEquipId), (int16_t, favorite))
  REPLY((ReplyList<UserEquipList>, userEquipList)))
COMMAND(NetUserEquipSlipOnEquip, "/UserEquip/slipOnEquip",
  KEYS((int64_t, userCharacterId, weaponUserEquipId, protectUserEquipId, accessoryUserEquipId))
  REPLY((ReplyList<UserCharaList>, userCharaList), (ReplyList<UserEquipList>, userEquipList))
  CLAIMS(22409, 22402, 22001, 20128, 20116))
COMMAND(NetUserEquipStrengthEquip, "/UserEquip/strengthEquip",
  KEYS((int64_t, userEquipId), (std::vector<int64_t>, useEquipId, useItemIdList, useItemCountList))
  REPLY((ReplyList<UserEquipList>, userEquipList), (ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList))
  CODES(22405, 22401, 22403, 22408))

#endif

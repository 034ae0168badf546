#if !defined(COMMANDS_CHARACTER) || defined(COMMANDS_AGAIN)
#define COMMANDS_CHARACTER
#include "net/Command.h"
// clang-format off

COMMAND(NetSlipOnSupportCharacter, "/Character/slipOnSupportCharacter",
  KEYS((int64_t, userCharacterId, supportCharaId), (int32_t, supportFrameIndex))
  REPLY((ReplyList<UserCharaList>, userCharaList))
  CLAIMS(20128)
  CODES(20116, 21126, 21127, 21128, 21129, 21130, 21131, 21132, 21133, 21134, 21135, 21137))
COMMAND(NetCharacterChangeLearnSkillEnable, "/Character/changeLearnSkillEnable",
  KEYS((int64_t, userCharacterId), (int16_t, learnSkillEnable))
  REPLY((ReplyList<UserCharaList>, userCharaList))
  CLAIMS(21136, 21125, 21124, 21123, 21122, 21121, 21120)
  CODES(21117))
COMMAND(NetCharacterChangeSecretSkill, "/Character/changeSecretSkill",
  KEYS((int64_t, userCharacterId), (int16_t, secretSkill2Enable))
  REPLY((ReplyList<UserCharaList>, userCharaList))
  CLAIMS(21136, 21125, 21124, 21123, 21122, 21121, 21120, 21117, 20128))
COMMAND(NetCharacterCharacterAwaken, "/Character/characterAwaken",
  KEYS((int64_t, userCharacterId))
  REPLY((ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList)))
COMMAND(NetCharacterCharacterLevelUp, "/Character/characterLevelUp",
  KEYS((int64_t, userCharacterId), (int16_t, level), (int32_t, useFunds))
  REPLY((ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserBondList>, userBondList))
  CLAIMS(20101, 20103, 20111, 20128, 20601, 20603, 20604, 21101, 21109))
COMMAND(NetCharacterCharacterLimitBreak, "/Character/characterLimitBreak",
  KEYS((int64_t, userCharacterId))
  REPLY((ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList)))
COMMAND(NetCharacterChargeCharacterMax, "/Character/chargeCharacterMax",
  KEYS()
  REPLY((int32_t, magicStone, maxCharacterCount, magicStoneFree, magicStoneCharge))
  CODES(20107, 20102))
COMMAND(NetCharacterChkCharacter, "/Character/chkCharacter",
  KEYS()
  REPLY((DateTime, lastCharacterDate)))
COMMAND(NetCharacterGetCharacterList, "/Character/getCharacterList",
  KEYS((int64_t, userId, userCharacterId))
  REPLY((ReplyList<UserCharaList>, userCharaList)))
COMMAND(NetCharacterGetSoulBoard, "/Character/getSoulBoard",
  RECORD(sOpenId, (int32_t, soulBoardId))
  KEYS((int64_t, userCharacterId))
  REPLY((ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList), (ReplyList<sOpenId>, openId), (ReplyList<StrengthBoostList>, strengthBoostList)))
COMMAND(NetCharacterGetSpecialEffect, "/Character/getSpecialEffect",
  RECORD(SpecialEffectList, (int32_t, eventType, eventId), (ReplyList<SpecialEffectCharaList>, specialEffectCharaList))
  KEYS()
  REPLY((ReplyList<SpecialEffectList>, specialEffectList)))
COMMAND(NetCharacterLearnSkill, "/Character/learnSkill",
  using sRewardList = RewardList;
  KEYS((int64_t, userCharacterId, learnUserCharacterId), (std::vector<int64_t>, materialUserCharacterId), (int32_t, useFunds), (std::vector<int16_t>, itemId), (std::vector<int32_t>, itemCount))
  REPLY((ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserEquipList>, userEquipList), (int32_t, result), (ReplyList<sRewardList>, rewardList))
  CLAIMS(21136, 21125, 21124, 21123, 21122, 21121, 21120, 21102)
  CODES(21104, 21115, 21118, 21119, 20601, 20116, 20126, 20127, 20103, 20101, 20111))
COMMAND(NetCharacterOpenExtraSkill, "/Character/openExtraSkill",
  KEYS((int64_t, userCharacterId, strengthId), (int32_t, useFunds), (int64_t, materialId), (int16_t, userItem))
  REPLY((ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserEquipList>, userEquipList))
  CLAIMS(20101, 20103, 20111, 20116, 20126, 20127, 20601, 21102, 21104, 21110, 21112, 21113, 21114, 21115)
  CODES(21117))
COMMAND(NetCharacterOpenSoulBoard, "/Character/openSoulBoard",
  using sOpenId = NetCharacterGetSoulBoard::sOpenId;
  KEYS((int64_t, userCharacterId, soulBoardId), (int32_t, useFunds), (int64_t, materialId), (int16_t, userItem))
  REPLY((ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserEquipList>, userEquipList), (ReplyList<sOpenId>, openId))
  CLAIMS(20101, 20103, 20111, 20116, 20126, 20127, 20601, 21102, 21104, 21105, 21106, 21108, 21109))
COMMAND(NetCharacterSaleCharacter, "/Character/saleCharacter",
  using sRewardList = reply::UnlockReward;
  KEYS((std::vector<int64_t>, userCharacterId))
  REPLY((ReplyList<sRewardList>, rewardList), (ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserEquipList>, userEquipList))
  CODES(21102, 20116, 20126, 20127, 20122, 21002, 20109, 20104, 21106, 21105, 21108, 20110, 20101, 20111, 20105, 20112))
COMMAND(NetCharacterSetCharacterFavorite, "/Character/setCharacterFavorite",
  KEYS((int64_t, userCharacterId), (int16_t, favorite))
  REPLY((ReplyList<UserCharaList>, userCharaList)))

#endif

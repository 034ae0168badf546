#if !defined(COMMANDS_USER) || defined(COMMANDS_AGAIN)
#define COMMANDS_USER
#include "net/Command.h"
// clang-format off

COMMAND(NetUserEditAfterTutorialLog, "/User/editAfterTutorialLog",
  KEYS((int16_t, tranType))
  REPLY())
COMMAND(NetUserEditProfileFavoriteCharaCorps, "/User/editProfileFavoriteCharaCorps",
  KEYS((std::vector<int64_t>, ucharaId))
  REPLY((ProfileFavoriteCharaCorpList, profileFavoriteCharaCorpList)))
COMMAND(NetUserEditTutorialData, "/User/editTutorialData",
  using sRewardList = reply::PlainReward;
  KEYS((int32_t, tutorialId))
  REPLY((ReplyList<sRewardList>, rewardList), (ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserBondList>, userBondList))
  CODES(20122, 21002, 20109, 20104, 21106, 21105, 21108, 20110, 20101, 20111, 20105, 20112))
COMMAND(NetUserEditUserName, "/User/editUserName",
  KEYS((std::string, userName))
  REPLY())
COMMAND(NetUserEditUserProfile, "/User/editUserProfile",
  KEYS((std::string, profile), (int64_t, avatarId, reserveId), (int16_t, guildScoutFlg))
  REPLY())
COMMAND(NetUserExecLike, "/User/execLike",
  KEYS((int64_t, targetUserId))
  REPLY((int32_t, totalLikeCount))
  CODES(21409))
COMMAND(NetUserGetBookCharacterList, "/User/getBookCharacterList",
  KEYS()
  REPLY((ReplyList<int32_t>, characterList), (int32_t, releasedCharacterIdMax)))
COMMAND(NetUserGetEncryptedCode, "/User/getEncryptedCode",
  KEYS()
  REPLY((std::string, encryptCode)))
COMMAND(NetUserGetLikeList, "/User/getLikeList",
  RECORD(sLikeList, (int64_t, userId), (std::string, userName), (DateTime, execDt), (UserCharaList, leaderCharaList))
  KEYS()
  REPLY((ReplyList<sLikeList>, likeList)))
COMMAND(NetUserGetMagicStoneDtl, "/User/getMagicStoneDtl",
  KEYS()
  REPLY((int32_t, free, charge_ios, charge_android, charge_vorn, charge_yahoo, refundSiteAddress), (std::string, refundGuide), (DateTime, lastBuyDt)))
COMMAND(NetUserGetProfileFavoriteCharaCorps, "/User/getProfileFavoriteCharaCorps",
  KEYS((int64_t, targetUserId))
  REPLY((ProfileFavoriteCharaCorpList, profileFavoriteCharaCorpList)))
COMMAND(NetUserGetTutorialList, "/User/getTutorialList",
  KEYS()
  REPLY((ReplyList<TutorialList>, tutorialList))
  CODES(20122, 21002, 20109, 20104, 21106, 21105, 21108, 20110, 20101, 20111, 20105, 20112))
COMMAND(NetUserGetUserData, "/User/getUserData",
  KEYS((int64_t, targetUserId))
  REPLY((std::string, userName, openId, profile), (int32_t, friendType, blockFlag, playerLevel, playerExpPoint), (DateTime, lastAccessDate), (int32_t, bpMax), (int64_t, guildId), (std::string, guildName), (int32_t, guilPostType, emblemId, memberNum, guildRank, gvgRank), (HonorInfo, honorData), (ReplyList<UserCharaList>, avatarReserveList), (int32_t, scoutFlg), (DateTime, beginnerDate), (int32_t, applyAggregationFlg, applyGuildScoutFlg), (LegionBasicData, legionBasicData), (int32_t, numberFollow, numberFollower, numberFollowMutual), (ReplyList<int32_t>, vipIdList), (ReplyList<EventPlateList>, eventPlateList), (int32_t, totalLikeCount, likeExecutable)))
COMMAND(NetUserSearchFriend, "/User/searchFriend",
  KEYS((std::string, openId, userName))
  REPLY((ReplyList<UserDataList>, userList))
  CLAIMS(21401))

#endif

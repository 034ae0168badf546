#if !defined(COMMANDS_HOME) || defined(COMMANDS_AGAIN)
#define COMMANDS_HOME
#include "net/Command.h"
// clang-format off

COMMAND(NetHomeBannerTsv, "/Home/bannerTsv",
  KEYS((int32_t, bannerId))
  REPLY())
COMMAND(NetHomeGetBannerList, "/Home/getBannerList",
  KEYS()
  REPLY((ReplyList<BannerList>, bannerList)))
COMMAND(NetHomeGetBannerReward, "/Home/getBannerReward",
  using sRewardList = RewardList;
  KEYS((int32_t, bannerId))
  REPLY((ReplyList<sRewardList>, rewardList), (ReplyList<CommonList>, commonList))
  CODES(20402, 20122, 21002, 20109, 20104, 21106, 21105, 21108, 20110, 20101, 20111, 20105, 20112, 20125))
COMMAND(NetHomeGetHomeList, "/Home/getHomeList",
  RECORD(sLoginBonusRewardList, (int32_t, loginNum, REWARD7, rewardFlg))
  RECORD(sLoginBonusList, (int32_t, type, days, backImgId, charaImgId), (std::string, charaLines), (int32_t, sort), (ReplyList<sLoginBonusRewardList>, loginBonusRewardList))
  using sCouponRewardList = reply::PlainReward;
  RECORD(sCouponList, (int32_t, couponId, rewardFlg, limitCount), (DateTime, limitDt), (int32_t, dispFlg), (ReplyList<sCouponRewardList>, couponRewardList))
  RECORD(sGvgMatchList, (DateTime, gvgStartDt))
  RECORD(sAnnounceCharacterIdList, (int32_t, characterId, pickUpFlg))
  using sAchieveCompleteCountList = reply::AchieveCompleteCount;
  RECORD(sImageIdList, (int32_t, eventId, eventKind, eventImageId1, eventImageId2, eventImageId3, eventImageId4, eventImageId5, homeImageId))
  RECORD(sRaidImageIdList, (int32_t, eventId, eventImageId1, eventImageId2, eventImageId3, eventImageId4, eventImageId5, homeImageId))
  RECORD(sUrlList, (int32_t, urlUseType), (std::string, pcUrl, iosUrl, appleUrl, androidUrl), (int32_t, linkDisplayType, redisplaySeq))
  using sUnityRewardList = RewardList;
  RECORD(ShrineStatus, (int32_t, visitFlg, offeringFlg))
  KEYS((int16_t, userCharacterListFlg, userItemListFlg, corpsDataListFlg, gvgCorpsListFlg, systemParamFlg, profileListFlg, tutorialListFlg, userBondListFlg, dispatchListFlg, checkNewCharacterFlg, raidCorpsListFlg, gvgRankChkFlg, chkMagicStone, userEquipListFlg, urlListFlg, chalCorpsListFlg, pvpCorpsListFlg, towerCorpsListFlg, pvpResultDisplayFlg, stampListFlg))
  REPLY((ReplyList<TutorialList>, tutorialList), (ReplyList<CommonList>, commonList), (int32_t, achieveRewardCount), (ReplyList<BannerList>, bannerList), (int64_t, userQuestId), (ReplyList<sLoginBonusList>, loginBonusList), (ReplyList<sCouponList>, couponList), (VipList, vipList), (int32_t, presentCount, gvgStatus), (DateTime, gvgStartDt, gvgEndDt), (int32_t, gvgSupportFlg, gvgBattleFlg), (ReplyList<sGvgMatchList>, gvgMatchList), (int32_t, gvgDtType1, gvgDtType2, guildRank, boostStrengthFlg, boostQuestFlg, boostEventFlg, boostAdvanceEventFlg, boostAreaFlg, boostDisputeFlg, boostHostessFlg, boostShrineFlg), (ReplyList<sAnnounceCharacterIdList>, announceCharacterIdList), (int32_t, completeBeginnerFlg), (ReplyList<sAchieveCompleteCountList>, achieveCompleteCountList), (int32_t, gachaFpNum, applyScout, applyEntry), (DateTime, lastCharacterDate, lastEquipDate), (ReplyList<sImageIdList>, imageIdList), (ReplyList<sRaidImageIdList>, raidImageIdList), (int32_t, gvgRankBefore, gvgRankAfter), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<CorpsDataList>, corpsDataList), (ReplyList<GvgCorpsList>, gvgCorpsList), (ReplyList<SystemParam>, systemParam), (ReplyList<ProfileList>, profileList), (ReplyList<UserBondList>, userBondList), (int32_t, gachaChanceFlg, gachaCountdownFlg), (DateTime, gachaCountdownDt), (ReplyList<DispatchList>, dispatchList), (ReplyList<EventCharaList>, eventCharaList), (ReplyList<RaidCorpsList>, raidCorpsList), (ReplyList<UserEquipList>, userEquipList), (ReplyList<sUrlList>, urlList), (ReplyList<EventCharaList>, raidEventCharaList), (ReplyList<EventEquipList>, raidEventEquipList), (DateTime, beginnerDate), (int32_t, gvgEventType, gvgLeagueZone, gvgTournamentFlg, gvgTournamentNoticeFlg, unityNoticeFlg, unityLeagueZone, unityPointRank), (int64_t, unityGuildId), (std::string, unityGuildName), (int32_t, unityEmblemId, unityBossMCharaId), (int64_t, unityGuildId1), (std::string, unityGuildName1), (int32_t, unityEmblemId1, unityBossMCharaId1), (int64_t, unityGuildId2), (std::string, unityGuildName2), (int32_t, unityEmblemId2, unityBossMCharaId2), (int64_t, unityGuildId3), (std::string, unityGuildName3), (int32_t, unityEmblemId3, unityBossMCharaId3), (ReplyList<sUnityRewardList>, unityRewardList), (int64_t, gvgWinMarkTotal), (int32_t, unityRewardMagicStone, unityLogoImageId), (ReplyList<UChalCrpList>, chalCorpsList), (int32_t, legionId, legionFeverFlg, legionAchieveCompleteKbn, bgmCollectionId), (ReplyList<PvpCorpsList>, pvpCorpsList), (int32_t, pvpOpenStatus), (ReplyList<PvpResultList>, pvpResultList), (ReplyList<ShrineStatus>, shrineStatus), (ReplyList<TowerCorpsList>, towerCorpsList), (int32_t, reviewTargetFlg, tutorialMarkFlg, backwaterFormationValue), (ReplyList<StampList>, stampList), (ProfileFavoriteCharaCorpList, profileFavoriteCharaCorpList), (int32_t, cDataNum))
  CODES(20122, 21002, 20109, 20104, 21106, 21105, 21108, 20110, 20101, 20111, 20105, 20112))
COMMAND(NetHomeGetPresent, "/Home/getPresent",
  using sRewardList = reply::AchieveReward;
  RECORD(sNotReceivedList, (int64_t, userPresentId))
  RECORD(sPresentList, (int64_t, userPresentId), (DateTime, sendDt, limitDt), (std::string, messageId, param1, param2, param3), (int32_t, REWARD7, recevedFlg))
  KEYS((std::vector<int64_t>, userPresentId), (int32_t, boxKind))
  REPLY((ReplyList<sRewardList>, rewardList), (ReplyList<sNotReceivedList>, notReceivedList), (ReplyList<CharaBondList>, charaBondList), (ReplyList<sPresentList>, presentList), (ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserBondList>, userBondList), (ReplyList<UserEquipList>, userEquipList))
  CLAIMS(20401)
  CODES(20122, 21002, 20109, 20104, 21106, 21105, 21108))
COMMAND(NetHomeGetPresentBox, "/Home/getPresentBox",
  using sRewardList = reply::AchieveReward;
  using sNotReceivedList = NetHomeGetPresent::sNotReceivedList;
  using sPresentList = NetHomeGetPresent::sPresentList;
  KEYS((std::vector<int64_t>, userPresentId), (int32_t, boxKind, page))
  REPLY((ReplyList<sRewardList>, rewardList), (ReplyList<sNotReceivedList>, notReceivedList), (ReplyList<CharaBondList>, charaBondList), (ReplyList<sPresentList>, presentList), (int32_t, maxPage), (ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserBondList>, userBondList), (ReplyList<UserEquipList>, userEquipList))
  CODES(20401, 20122, 21002, 20109, 20104, 21106, 21105, 21108))
COMMAND(NetHomeGetPresentBoxList, "/Home/getPresentBoxList",
  using sPresentList = NetHomeGetPresent::sPresentList;
  KEYS((int32_t, boxKind, recevedFlg, page))
  REPLY((ReplyList<sPresentList>, presentList), (int32_t, maxPage)))
COMMAND(NetHomeGetPresentList, "/Home/getPresentList",
  using sPresentList = NetHomeGetPresent::sPresentList;
  KEYS((int32_t, boxKind))
  REPLY((ReplyList<sPresentList>, presentList)))
COMMAND(NetHomeRegistReview, "/Home/registReview",
  KEYS()
  REPLY()
  CODES(20235, 20236))
COMMAND(NetHomeSalePresent, "/Home/salePresent",
  using sPresentList = NetHomeGetPresent::sPresentList;
  RECORD(sNotSaleList, (int64_t, userPresentId))
  KEYS((std::vector<int64_t>, userPresentId))
  REPLY((ReplyList<sPresentList>, presentList), (ReplyList<sNotSaleList>, notSaleList), (ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList))
  CODES(20401, 20122, 21002, 20109, 20104, 21106, 21105, 21108))

#endif

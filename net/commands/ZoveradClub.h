#if !defined(COMMANDS_ZOVERAD_CLUB) || defined(COMMANDS_AGAIN)
#define COMMANDS_ZOVERAD_CLUB
#include "net/Command.h"
// clang-format off

COMMAND(NetZoveradClubZoveradHostessPresent, "/ZoveradClub/hostessPresent",
  KEYS((int16_t, hostessId), (int32_t, presentItemId))
  REPLY((ReplyList<UserItemList>, userItemList))
  CODES(20103))
COMMAND(NetZoveradClubDesignateHostess, "/ZoveradClub/designateHostess",
  KEYS((int16_t, hostessId))
  REPLY((int32_t, hostessId, rank, level, intimacy, firstFlg), (ReplyList<CommonList>, commonList), (ReplyList<UserItemList>, userItemList))
  CODES(22203, 22202, 20103))
COMMAND(NetZoveradClubGetZoveradClubInfo, "/ZoveradClub/getZoveradClubInfo",
  using sWorkHostessList = ::sWorkHostessList;
  RECORD(sHostessWork, (int32_t, pattern, week, hostessId1, hostessId2, hostessId3, hostessId4, hostessId5, hostessId6, hostessId7, hostessId8, hostessId9, hostessId10))
  using sGvgRankRewardList = RewardList;
  KEYS()
  REPLY((ReplyList<sWorkHostessList>, workHostessList), (int32_t, pattern, week), (ReplyList<sHostessWork>, hostessWork), (int32_t, gvgRankBefore, gvgRankAfter), (ReplyList<sGvgRankRewardList>, gvgRankRewardList), (int32_t, gvgRank, visitorNum), (std::string, differentName), (int32_t, sallyStatus), (ReplyList<UserItemList>, userItemList), (ReplyList<BannerList>, bannerList), (ReplyList<CommonList>, commonList), (ReplyList<UserEquipList>, userEquipList)))
COMMAND(NetZoveradClubHostessOrder, "/ZoveradClub/hostessOrder",
  KEYS((int16_t, hostessId, orderId))
  REPLY((ReplyList<CommonList>, commonList))
  CODES(20101, 20111))
COMMAND(NetZoveradClubHostessTalkSelect, "/ZoveradClub/hostessTalkSelect",
  using sSubQuestIdList = reply::SubQuestId;
  RECORD(sPepRewardList, (int32_t, REWARD7, greatFlg, boostFlg))
  using sWorkHostessList = ::sWorkHostessList;
  KEYS((int16_t, hostessId, addIntimacy), (std::vector<int16_t>, talkNo, selectNo))
  REPLY((int32_t, hostessId, rank, level, intimacy), (ReplyList<sSubQuestIdList>, subQuestIdList), (ReplyList<sPepRewardList>, pepRewardList), (ReplyList<sWorkHostessList>, workHostessList), (ReplyList<CommonList>, commonList), (ReplyList<UserCharaList>, userCharaList), (ReplyList<UserItemList>, userItemList), (ReplyList<UserEquipList>, userEquipList))
  CODES(20122, 21002, 20109, 20104, 21106, 21105, 21108, 20110, 20101, 20111, 20105, 20112))

#endif

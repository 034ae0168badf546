#if !defined(COMMANDS_MSG) || defined(COMMANDS_AGAIN)
#define COMMANDS_MSG
#include "net/Command.h"
// clang-format off

COMMAND(NetMsgEditMsg, "/Msg/editMsg",
  KEYS((std::vector<int32_t>, msgNo), (std::vector<std::string>, msg), (int32_t, resetFlag))
  REPLY())
COMMAND(NetMsgGetFriendMsg, "/Msg/getFriendMsg",
  RECORD(sFiriendmsgList, (DateTime, sendDate), (int32_t, mCharaId), (std::string, msg), (int32_t, stampId, sendFlg, newFlg))
  KEYS((int16_t, msgType), (int64_t, userId), (int16_t, page))
  REPLY((std::string, userName), (ReplyList<sFiriendmsgList>, firiendMsgList), (ReplyList<UnreadCountList>, unreadCountList))
  CLAIMS(20829, 20828))
COMMAND(NetMsgGetMsgList, "/Msg/getMsgList",
  RECORD(sInfoList, (DateTime, sendDate), (std::string, msg, link), (int32_t, tranType, newFlg))
  RECORD(sGuildList, (int64_t, id), (DateTime, sendDate), (int32_t, mCharaId), (int64_t, userId), (std::string, userName, msg), (int32_t, stampId, newFlg))
  RECORD(sFriendList, (int64_t, userId), (std::string, userName), (int32_t, mCharaId, playerLevel), (DateTime, sendDate), (int32_t, unreadCount, eachOtherFlag))
  RECORD(sNoticeRaidList, (int64_t, userId), (std::string, userName), (int32_t, mCharaId), (DateTime, sendDate), (std::string, questName), (int32_t, rarity, backImageId, bossImageId, bossLv, bossHp, bossDamage, findType, entryNum), (DateTime, endDt), (int32_t, newFlg, chargeItemId))
  RECORD(sNoticeList, (DateTime, sendDt), (int32_t, msgId), (std::string, param1, param2, param3), (int32_t, tranType, newFlg))
  RECORD(sNoticeGvgList, (std::string, guildName), (int32_t, emblemId), (ReplyList<sNoticeList>, noticeList))
  RECORD(sTemplateMsgList, (int32_t, msgNo), (std::string, msg))
  RECORD(sLegionNormalList, (int64_t, id), (DateTime, sendDate), (int32_t, mCharaId), (int64_t, userId), (std::string, userName, msg), (int32_t, stampId, newFlg))
  RECORD(sLegionLeaderList, (int64_t, id), (DateTime, sendDate), (int32_t, tranType), (std::string, msg), (int32_t, stampId, newFlg))
  RECORD(sLegionGuildList, (int64_t, id), (DateTime, sendDate), (int64_t, guildId), (int32_t, mCharaId), (int64_t, userId), (std::string, userName, msg), (int32_t, stampId, newFlg))
  KEYS((int16_t, msgType, page))
  REPLY((ReplyList<sInfoList>, infoList), (ReplyList<sGuildList>, guildList), (ReplyList<sFriendList>, friendList), (ReplyList<sNoticeRaidList>, noticeRaidList), (ReplyList<sNoticeGvgList>, noticeGvgList), (ReplyList<UnreadCountList>, unreadCountList), (int32_t, raidFlg), (ReplyList<sTemplateMsgList>, templateMsgList), (ReplyList<sLegionNormalList>, legionNormalList), (ReplyList<sLegionLeaderList>, legionLeaderList), (ReplyList<sLegionGuildList>, legionGuildList)))
COMMAND(NetMsgGetUnreadCount, "/Msg/getUnreadCount",
  RECORD(sNewmsgList, (int32_t, msgType, mCharaId), (std::string, userName, msg), (DateTime, sendDt), (int32_t, stampId, msgId), (std::string, param1, param2, param3), (int32_t, status, emblemId), (std::string, guildName))
  KEYS((int16_t, gvgFlg))
  REPLY((ReplyList<UnreadCountList>, unreadCountList), (ReplyList<sNewmsgList>, newMsgList), (int32_t, raidFlg, raidRescueFlg)))
COMMAND(NetMsgSendMsg, "/Msg/sendMsg",
  using sGuildList = NetMsgGetMsgList::sGuildList;
  using sFiriendmsgList = NetMsgGetFriendMsg::sFiriendmsgList;
  using sLegionNormalList = NetMsgGetMsgList::sLegionNormalList;
  using sLegionGuildList = NetMsgGetMsgList::sLegionGuildList;
  KEYS((int16_t, msgType), (int64_t, userId), (int32_t, stampId), (std::string, msg))
  REPLY((ReplyList<sGuildList>, guildList), (ReplyList<sFiriendmsgList>, firiendMsgList), (ReplyList<UnreadCountList>, unreadCountList), (int64_t, sendMsgId), (ReplyList<sLegionNormalList>, legionNormalList), (ReplyList<sLegionGuildList>, legionGuildList))
  CLAIMS(20827, 20833, 20828, 20829, 21802))

#endif

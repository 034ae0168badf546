#if !defined(COMMANDS_FRIEND) || defined(COMMANDS_AGAIN)
#define COMMANDS_FRIEND
#include "net/Command.h"
// clang-format off

COMMAND(NetFriendBlockUser, "/Friend/blockUser",
  KEYS((int64_t, userId))
  REPLY()
  CODES(20832, 20826))
COMMAND(NetFriendFollowUser, "/Friend/followUser",
  KEYS((int64_t, userId))
  REPLY()
  CLAIMS(20831, 20824, 20825, 20827))
COMMAND(NetFriendFriendRequest, "/Friend/friendRequest",
  KEYS((int64_t, userId), (int32_t, status))
  REPLY()
  CODES(20822, 20818, 20815, 20814, 20820, 20819, 20821))
COMMAND(NetFriendFriendRequestApproval, "/Friend/friendRequestApproval",
  KEYS((int64_t, userId), (int32_t, status))
  REPLY()
  CODES(20822, 20814, 20819))
COMMAND(NetFriendGetBlockPageList, "/Friend/getBlockPageList",
  KEYS((int16_t, page))
  REPLY((ReplyList<UserDataList>, blockList), (int32_t, pageMaxBlock, numberBlock)))
COMMAND(NetFriendGetFollowList, "/Friend/getFollowList",
  KEYS()
  REPLY((ReplyList<UserDataList>, followList, followerList, blockList), (int32_t, pageMaxFollower, pageMaxBlock), (DateTime, checkDate), (int32_t, numberFollower, numberBlock)))
COMMAND(NetFriendGetFollowerPageList, "/Friend/getFollowerPageList",
  KEYS((int16_t, page))
  REPLY((ReplyList<UserDataList>, followerList), (int32_t, pageMaxFollower, numberFollower)))
COMMAND(NetFriendReleaseFriend, "/Friend/releaseFriend",
  KEYS((std::vector<int64_t>, userId))
  REPLY())
COMMAND(NetFriendUnblockUser, "/Friend/unblockUser",
  KEYS((int64_t, userId))
  REPLY()
  CODES(20830))
COMMAND(NetFriendUnfollowUser, "/Friend/unfollowUser",
  KEYS((int64_t, userId))
  REPLY()
  CLAIMS(20828))
COMMAND(NetFriendUnfollowerUser, "/Friend/unfollowerUser",
  KEYS((int64_t, userId))
  REPLY()
  CLAIMS(20829))

#endif

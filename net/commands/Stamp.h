#if !defined(COMMANDS_STAMP) || defined(COMMANDS_AGAIN)
#define COMMANDS_STAMP
#include "net/Command.h"
// clang-format off

COMMAND(NetStampEditFavoriteStampList, "/Stamp/editFavoriteStampList",
  KEYS((std::vector<int32_t>, stampItemId))
  REPLY((ReplyList<StampList>, stampList)))
COMMAND(NetEventPlateGetStampList, "/Stamp/getStampList",
  KEYS()
  REPLY((ReplyList<StampList>, stampList)))

#endif

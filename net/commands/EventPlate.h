#if !defined(COMMANDS_EVENT_PLATE) || defined(COMMANDS_AGAIN)
#define COMMANDS_EVENT_PLATE
#include "net/Command.h"
// clang-format off

COMMAND(NetEventPlateEditFavoriteEventPlateList, "/EventPlate/editFavoriteEventPlateList",
  KEYS((std::vector<int32_t>, plateItemId))
  REPLY((ReplyList<EventPlateList>, eventPlateList)))
COMMAND(NetEventPlateGetEventPlateList, "/EventPlate/getEventPlateList",
  KEYS((int64_t, userId), (int16_t, getType))
  REPLY((ReplyList<EventPlateList>, eventPlateList)))

#endif

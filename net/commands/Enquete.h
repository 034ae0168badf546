#if !defined(COMMANDS_ENQUETE) || defined(COMMANDS_AGAIN)
#define COMMANDS_ENQUETE
#include "net/Command.h"
// clang-format off

COMMAND(NetEnqueteAnswer, "/Enquete/answer",
  KEYS((int32_t, enqueteId, selectCharaId))
  REPLY()
  CODES(22101))
COMMAND(NetEnqueteGetEnqueteList, "/Enquete/getEnqueteList",
  RECORD(sCharacterList, (int32_t, mCharaId))
  RECORD(sEnqueteList, (int32_t, enqueteId), (DateTime, startDt, endDt), (std::string, enqueteUrl), (ReplyList<sCharacterList>, characterList), (int32_t, selectCharaId))
  KEYS()
  REPLY((ReplyList<sEnqueteList>, enqueteList)))

#endif

#if !defined(COMMANDS_CORPS) || defined(COMMANDS_AGAIN)
#define COMMANDS_CORPS
#include "net/Command.h"
// clang-format off

COMMAND(NetCorpsEditCorps, "/Corps/editCorps",
  KEYS((int32_t, activeNo), (std::vector<int32_t>, corpsNo), (std::vector<std::string>, corpsNm), (std::vector<int64_t>, ucharaId1, ucharaId2, ucharaId3, ucharaId4, ucharaId5))
  REPLY()
  CODES(20604, 20603, 20601))
COMMAND(NetCorpsEditGvgCorps, "/Corps/editGvgCorps",
  KEYS((int32_t, activeNo), (std::vector<int32_t>, corpsNo), (std::vector<std::string>, corpsNm), (std::vector<int64_t>, ucharaId1, ucharaId2, ucharaId3, ucharaId4, ucharaId5, ucharaId6, ucharaId7, ucharaId8, ucharaId9, ucharaId10))
  REPLY()
  CLAIMS(20128, 20124)
  CODES(20603, 20604))
COMMAND(NetCorpsGetCorpsList, "/Corps/getCorpsList",
  KEYS()
  REPLY((ReplyList<CorpsDataList>, corpsDataList)))
COMMAND(NetCorpsGetGvgCorps, "/Corps/getGvgCorps",
  KEYS()
  REPLY((ReplyList<GvgCorpsList>, gvgCorpsList), (int32_t, gvgCombatFlg, goreiNum)))

#endif

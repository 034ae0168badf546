#if !defined(COMMANDS_SYSTEM) || defined(COMMANDS_AGAIN)
#define COMMANDS_SYSTEM
#include "net/Command.h"
// clang-format off

COMMAND(NetSystemGetFileVersion, "/System/getFileVersion",
  KEYS((std::string, ver), (int32_t, platform), (std::string, token))
  REPLY((std::string, gameUrl, downloadUrl, gvgUrl, criUrl, imageUrl, binaryUrl), (int32_t, contentEndFlag), (std::string, contentEndGuide, storeUrl), (int32_t, productFlag), (std::string, iv)))
COMMAND(NetSystemGetMaintenance, "/System/getMaintenance",
  KEYS((int32_t, platform), (int64_t, userNo), (std::string, token, uuid))
  REPLY((int64_t, tosVer), (std::string, timeZoneOffset), (int32_t, iosFlg), (std::string, serviceUrl, privacyUrl, contactUrl, contactCidUrl, officialUrl))
  CLAIMS(19005))

#endif

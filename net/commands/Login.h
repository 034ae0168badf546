#if !defined(COMMANDS_LOGIN) || defined(COMMANDS_AGAIN)
#define COMMANDS_LOGIN
#include "net/Command.h"
// clang-format off

COMMAND(NetLoginAuthReset, "/Login/authReset",
  KEYS()
  REPLY())
COMMAND(NetLoginInterlock, "/Login/interlock",
  KEYS((int32_t, platform), (int64_t, userNo), (std::string, token, uuid, code, pass))
  REPLY()
  CLAIMS(20230, 20229)
  CODES(20228, 20232, 20231, 20233, 20234))
COMMAND(NetLoginInterlockInGame, "/Login/interlockInGame",
  KEYS((int32_t, platform), (int64_t, userNo), (std::string, token, uuid, code, pass))
  REPLY()
  CLAIMS(20230, 20229)
  CODES(20228, 20232, 20231, 20233, 20234))
COMMAND(NetLoginLoginPc, "/Login/loginPc",
  KEYS((int32_t, platform), (int64_t, userNo), (std::string, token), (int32_t, lowMode))
  REPLY((int64_t, userId), (std::string, userName, sid), (int64_t, seqId), (std::string, code))
  CODES(10206, 10101))
COMMAND(NetLoginLoginSp, "/Login/loginSp",
  KEYS((int32_t, platform), (std::string, uuid, modelName, os, language, region), (int32_t, localtime, lowMode))
  REPLY((int64_t, userId), (std::string, userName, sid), (int64_t, seqId), (int32_t, yKbn, reviewCheck), (std::string, code))
  CODES(10206, 10101))
COMMAND(NetLoginRegistUserNamePc, "/Login/registUserNamePc",
  KEYS((int32_t, platform), (int64_t, userNo), (std::string, token, userName), (int32_t, lowMode))
  REPLY((int64_t, userId), (std::string, userName, sid, code))
  CODES(10205, 10203, 10108, 20109))
COMMAND(NetLoginRegistUserNameSp, "/Login/registUserNameSp",
  KEYS((int32_t, platform), (std::string, uuid, modelName, os, language, region), (int32_t, localtime), (std::string, userName), (int32_t, lowMode))
  REPLY((int64_t, userId), (std::string, userName, sid, code))
  CLAIMS(10108)
  CODES(10205, 10203, 20109))
COMMAND(NetLoginSetCustomerPwd, "/Login/setCustomerPwd",
  KEYS((int32_t, platform), (std::string, pass))
  REPLY()
  CLAIMS(20220))

#endif

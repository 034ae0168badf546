// What the options and the master data's loader do not have yet; their own definitions win over these.
#include "data/master/GameParam.h"
#include "data/master/GameParamLoad.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"

#define PENDING __attribute__((weak))
PENDING int32_t GameOption::m_VibrationSettingMaster = 0;
PENDING int32_t GameOption::m_VibrationSettingBE = 0;
PENDING bool GameOption::m_InitFailedFg = false;
PENDING bool GameParam::m_FailLoadCharaData = false;
PENDING void GameOption::ContLoad() { NotBuilt("GameOption::ContLoad"); }
PENDING void GameMessage::SetResetAll() { NotBuilt("GameMessage::SetResetAll"); }
PENDING void GameParamLoad::SetResetAll() { NotBuilt("GameParamLoad::SetResetAll"); }

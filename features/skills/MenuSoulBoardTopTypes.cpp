#include "features/skills/MenuSoulBoardTopTypes.h"

#include "data/player/GameUser.h"

int32_t MenuSoulBoardTopTypes::CallbackUnitSelectFilter(int64_t dbid) { return !GameUser::EnableLearn(dbid); }

#include "features/skills/MenuSoulBoardTopTypes.h"

#include "data/player/GameUser.h"
#include "features/skills/MenuStackSoulBoardTopTypes.h"
#include "features/status/MenuUiStatusUnit.h"
#include "scenes/SceneHome.h"

int32_t MenuSoulBoardTopTypes::CallbackUnitSelectFilter(int64_t dbid) {
    // The chat leads elsewhere over a card's soul board and its window.
    const auto* board = As<MenuStackSoulBoardTopTypes::sSoulBoardTransitionArgument>(SceneHome::NowSceneArgment());
    return (board && board->unitDbId == dbid) || MenuUiStatusUnit::ShowsBelow(dbid) || !GameUser::EnableLearn(dbid);
}

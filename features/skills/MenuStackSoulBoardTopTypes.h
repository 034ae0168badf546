#pragma once
#include "scenes/SceneHomeTypes.h"

struct MenuStackSoulBoardTopTypes {
    struct sSoulBoardTransitionArgument : SceneHomeTypes::sSceneTransitionArgument {
        explicit sSoulBoardTransitionArgument(int64_t id) : unitDbId(id) {}
        const int64_t unitDbId;  // whose board is shown
    };

    static void Open(int64_t unitDbId);  // instead of another character's, or from any other screen
};

#pragma once
#include "scenes/SceneHomeTypes.h"

struct RaidResultMenuTypes {
    struct Argument : SceneHomeTypes::sSceneTransitionArgument {
        int32_t menuMode = 0;  // 1: above the current screen
        std::function<void()> onPop;
    };
};

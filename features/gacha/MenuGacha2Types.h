#pragma once
#include "scenes/SceneHomeTypes.h"

struct MenuGacha2Types {
    // What a banner hands over: the gacha to open.
    struct sTransitionGachaId : SceneHomeTypes::sSceneTransitionArgument {
        int32_t transId;
        explicit sTransitionGachaId(int32_t in_transId) : transId(in_transId) {}
    };
};

#pragma once
#include "scenes/SceneHomeTypes.h"

struct MenuGvGTopResultStackTypes {
    // The guild battle whose result is shown.
    struct TransitionArg : SceneHomeTypes::sSceneTransitionArgument {
        int32_t YMD, Round;
        TransitionArg(int32_t ymd, int32_t round) : YMD(ymd), Round(round) {}
    };
};

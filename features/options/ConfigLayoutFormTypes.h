#pragma once
#include "scenes/SceneHomeTypes.h"

struct ConfigLayoutFormTypes {
    ENUM(eTabKind, VOLUME, PUSH, POINTER, DOWN_LOAD, STAFF_ROLL, OTHER, CODE_INPUT, VIBLATION);
    // On which page the options open.
    struct sConfigTransitionArgument : SceneHomeTypes::sSceneTransitionArgument {
        explicit sConfigTransitionArgument(eTabKind kind) : tab(kind) {}
        eTabKind tab;
    };
};

#pragma once
#include "scenes/SceneHomeTypes.h"

struct MenuHome2Types {
    ENUM(eInitTownType, HOME, VELMOR, DISPATCH, AUTO);

    // The view on which the home screen opens.
    struct sHomeTransitionArgument : SceneHomeTypes::sSceneTransitionArgument {
        eInitTownType initTownType;
        explicit sHomeTransitionArgument(eInitTownType in_initTownType) : initTownType(in_initTownType) {}
    };
    // The server has been asked already.
    struct sHomeAfterNetTransitionArgument : SceneHomeTypes::sSceneTransitionArgument {
        Ptr<Object> netHomeGetHomeList;  // the finished NetHomeGetHomeList
        explicit sHomeAfterNetTransitionArgument(Ptr<Object> command) : netHomeGetHomeList(std::move(command)) {}
    };
};

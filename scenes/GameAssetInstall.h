#pragma once
#include "engine/base/Base.h"

// Downloads everything in one go.
class GameAssetInstall {
public:
    static void Release();
};

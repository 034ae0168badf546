#pragma once
#include "engine/base/Base.h"

class LegionMgr {
public:
    static void Create();
};

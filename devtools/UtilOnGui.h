#pragma once
#include "engine/base/Base.h"

class UtilOnGui {
public:
    static void Create() {}
};

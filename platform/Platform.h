#pragma once
#include "engine/base/Base.h"

// The framework's door to the device.
class Platform {
public:
    static void Create();
};

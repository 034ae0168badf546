#pragma once
#include "engine/base/Base.h"

class HomeUtil {
public:
    static bool IsErrorPage();  // there, or on the way to it
};

#pragma once
#include "engine/base/Base.h"

struct MenuManTypes {
    // What two stacks in a row may share; NONE = a menu of its own stack.
    ENUM(MenuType, NONE, HEADER, LAUNCHER, GVG_CHAT, UI_STATUS, SUPPORT, VORN_TEST);
};

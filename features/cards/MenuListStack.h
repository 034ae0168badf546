#pragma once
#include "engine/base/Base.h"

// The stack of the card lists.
class MenuListStack {
public:
    // Goes back to the argument before the present one.
    static void SetSceneHistory() { NotBuilt("MenuListStack::SetSceneHistory"); }
};

#pragma once
#include "engine/base/Base.h"

// The editor of the story decks.
class MenuDeckEdit2 {
public:
    // For the card list: 1 = the card can be chosen for strengthening.
    static int32_t CallbackUnitSelectFilter(int64_t dbid);
};

#pragma once
#include "features/quest/QuestSelectForm.h"

// A kind of quests: where it stands on the board and beside the list, its name, and its pictures.
struct QuestSelectForm::TabRow {
    eTabKind tab;
    eTopPanelArrangement panel;
    eTabKindListPosNum place;
    int32_t label;
    const char *picture, *pack, *slot;  // picture: of its panel; none is that of the events. pack: where that lies
};

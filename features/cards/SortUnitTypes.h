#pragma once
#include "engine/base/Base.h"

// What the lists of characters can be sorted and filtered by.
struct SortUnitTypes {
    // Whose list it is; each has settings of its own (GameOption::UNIT_LISTS).
    ENUM(eUseType, NONE = -1, STRENGTHEN, QUEST_CORP, GVG_CORP, RAID_CORP, DISPATCH_CORP, ALL_CARD, HELPER, AVATAR,
         EQUIP, LIMIT_BREAK, DUNGEON_CORP, SKILLLEARN, SUPPORT, SCOUTARENA_CORP, NUM);
    ENUM(eSortType, NONE = -1, RARITY, GET, LEVEL, TOTAL, HP, ATK, DEF, SPD, CORP, COST, ADD1, ADD2, NUM, ATTR, OUGI_ID,
         UNIT_ID, SPECIAL, LOVE, NAME);
    ENUM(eSortOugiType, ALL, HAVE, NOT, NUM);
};

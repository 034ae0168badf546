#pragma once
#include "features/quest/MenuQuest2Types.h"

// The player has seen a quest: it is not new any more, and marks and counters around it follow.
struct QuestSeen {
    static void Set(MenuQuest2Types::sQuestDataList* data, MenuQuest2Types::eTabKind tab, int64_t userQuestId);
    static void Set(const MenuQuest2Types::Events& events, int64_t userQuestId);
};

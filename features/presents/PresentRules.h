#pragma once
#include "features/presents/MenuPresent2Types.h"

// What the present box's screens work out of presents, without a screen.
namespace PresentRules {
using sPresentData = MenuPresent2Types::sPresentData;
using PresentList = MenuPresent2Types::PresentList;

bool FilterDecision(int32_t kind, int32_t filter);   // whether that filter stands for the kind
int32_t GetPrezentRarity(int32_t kind, int32_t id);  // as the list orders it
int32_t GetMasterRarity(int32_t kind, int32_t id);   // as it is sold
// What the player's options leave, in their order.
PresentList GetSortPresentList(const PresentList& list);
PresentList FilterList(const PresentList& list, const PresentSortLayoutFormTypes::FilterValues& filter);
int32_t CountItems(const PresentList& list);  // those that are not characters
// Whether so many more of it stay within the player's limits.
bool CanGetPresent(int32_t kind, int32_t id, int64_t count);

struct sNotGetItem {
    int16_t itemKind;
    int32_t itemId;
    int64_t presentId;
    int32_t count;
};
// What of a list can be received at once.
struct Check {
    std::vector<int64_t> ids;         // grouped by what they are
    std::vector<sNotGetItem> noRoom;  // characters for whom there is no room
    bool all = true;
};
ENUM(eCandidates, MARKED, ALL);
Check CheckList(const PresentList& list, eCandidates candidates, int32_t alignment);
}  // namespace PresentRules

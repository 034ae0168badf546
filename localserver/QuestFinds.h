#pragma once
#include <map>

#include "localserver/GameServer.h"

// What a quest's fights bring, in three chests that its enemies carry: content/server/rules/finds.json has it by the
// folder, or else by the fight's level; the quests of a folder take turns.
struct QuestFinds {
    // Rewards with their `chestKind`, the golden one first.
    static Json Of(GameServer& server, const Json& folder, size_t quest, int64_t level);
    static Json Carriers(const Json& finds, const Json& waves);  // `chestList`
};

// Collects where items are found, as `itemDtlList` has it.
class ItemPlaces {
public:
    void Add(int64_t item, const Json& folderName, const Json& questName);
    Json List() const;

private:
    struct Folder {
        Json name;
        std::vector<Json> quests;
    };
    std::map<int64_t, std::vector<Folder>> m_Items;
};

#include "localserver/QuestFinds.h"

#include <algorithm>

#include "engine/base/Number.h"

using namespace JsonValues;

Json QuestFinds::Of(GameServer& server, const Json& folder, size_t quest, int64_t level) {
    constexpr int64_t GOLD = 3;
    const Json book = server.Sample("/rules/finds");
    Json chests = book["folders"][ToText(folder["mFolderId"].AsLong())];
    if (!chests)
        for (auto& one : book["levels"].Items())
            if (one["level"].AsLong() <= level) chests = one["chests"];
    Json finds = Json::MakeArray();
    for (size_t i = 0; i < chests.Count(); ++i)
        finds.Add(chests[i][quest % chests[i].Count()]).Set("chestKind", GOLD - static_cast<int64_t>(i));
    return finds;
}

// One enemy carries one chest: the last wave's leader the golden one, those before him the others.
Json QuestFinds::Carriers(const Json& finds, const Json& waves) {
    static constexpr const char* COUNTS[] = {"goldCount", "silberCount", "copperCount"};
    Json carriers = Json::MakeArray();
    size_t wave = waves.Count(), unit = 0;
    for (size_t i = 0; i < std::min(finds.Count(), std::size(COUNTS)) && wave > 0; ++i) {
        if (unit < waves[wave - 1].Count()) {
            Json& one =
                carriers.Add(Object({{"waveNo", static_cast<int64_t>(wave)}, {"unitNo", static_cast<int64_t>(unit)}}));
            for (size_t k = 0; k < std::size(COUNTS); ++k) one.Set(COUNTS[k], int64_t(k == i));
        }
        wave > 1 ? --wave : ++unit;
    }
    return carriers;
}

void ItemPlaces::Add(int64_t item, const Json& folderName, const Json& questName) {
    auto& folders = m_Items[item];
    if (folders.empty() || folders.back().name.AsText() != folderName.AsText()) folders.push_back({folderName, {}});
    auto& quests = folders.back().quests;
    if (quests.empty() || quests.back().AsText() != questName.AsText()) quests.push_back(questName);
}

Json ItemPlaces::List() const {
    Json items = Json::MakeArray();
    for (auto& [item, folders] : m_Items) {
        Json list = Json::MakeArray();
        for (auto& folder : folders) {
            Json quests = Json::MakeArray();
            for (auto& quest : folder.quests) quests.Add(Object({{"questName", quest}}));
            list.Add(Object({{"folderName", folder.name}, {"questList", std::move(quests)}}));
        }
        items.Add(Object({{"itemId", item}, {"folderList", std::move(list)}}));
    }
    return items;
}

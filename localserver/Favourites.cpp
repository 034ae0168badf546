#include "localserver/Favourites.h"

#include <algorithm>

#include "localserver/Belongings.h"

Favourites Favourites::Of(GameServer& server, int64_t event, const std::vector<Json>& cards) {
    Favourites sum;
    const Json effects = server.Sample("/Character/getSpecialEffect")["specialEffectList"];
    for (auto& effect : effects.Items())
        for (auto& step : effect["specialEffectCharaList"].Items())
            for (auto& card : cards)
                if (effect["eventType"].AsLong() == event && card["mCharaId"].AsLong() == step["mCharacterId"].AsLong() &&
                    card["awaken"].AsLong() == step["awaken"].AsLong())
                    sum.first += step["addCount1"].AsLong(), sum.second += step["addCount2"].AsLong();
    return sum;
}

Favourites Favourites::Of(GameServer& server, int64_t event, const std::vector<int64_t>& userCharaIds) {
    std::vector<Json> members;
    const Json cards = Belongings::Get(server, "userCharaList");
    for (auto& card : cards.Items())
        if (std::ranges::count(userCharaIds, card["userCharaId"].AsLong())) members.push_back(card);
    return Of(server, event, members);
}

Favourites Favourites::OfTeam(GameServer& server, int64_t event, const Json& reply) {
    std::vector<int64_t> ids;
    for (auto& member : reply["charaExpList"].Items()) ids.push_back(member["userCharaId"].AsLong());
    return Of(server, event, ids);
}

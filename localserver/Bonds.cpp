#include "localserver/Bonds.h"

#include <algorithm>
#include <map>

#include "engine/base/Number.h"
#include "localserver/Belongings.h"
#include "localserver/JsonValues.h"
#include "localserver/ShopRules.h"

using namespace JsonValues;

namespace {
constexpr int64_t HIGHEST = 3;

int64_t Person(GameServer& server, const Json& card) {
    return server.Table("m_character_int").Find(card["mCharaId"].AsLong())["PERSON"];
}
struct Bond {
    int64_t level = 1, point = 0;
    auto operator<=>(const Bond&) const = default;
};
Bond Read(const Json& from, const char* level, const char* point) {
    return {std::max<int64_t>(from[level].AsLong(), 1), from[point].AsLong()};
}
// A card may come with a bond of its own.
Bond Of(GameServer& server, int64_t person, const Json& cards) {
    Bond bond = Read(server.State()["bonds"][ToText(person)], "level", "point");
    for (auto& card : cards.Items())
        if (Person(server, card) == person) bond = std::max(bond, Read(card, "bondLevel", "bondPoint"));
    return bond.level >= HIGHEST ? Bond{HIGHEST} : bond;
}
}  // namespace

Json Bonds::List(GameServer& server) {
    const Json cards = Belongings::Get(server, "userCharaList");
    std::map<int64_t, int64_t> levels;  // of each person's best card
    for (auto& card : cards.Items()) {
        int64_t& level = levels[Person(server, card)];
        level = std::max(level, card["level"].AsLong());
    }
    const Json& grown = server.State()["bonds"];  // also with those whose last card has gone
    for (size_t i = 0; i < grown.Count(); ++i) levels.try_emplace(ParseLong(grown.Key(i), 0), 0);
    Json list = Json::MakeArray();
    for (auto [person, level] : levels) {
        const Bond bond = Of(server, person, cards);
        list.Add(Object(
            {{"charaGroupNo", person}, {"charaGroupLevel", level}, {"level", bond.level}, {"point", bond.point}}));
    }
    return list;
}

Json Bonds::Grow(GameServer& server, const std::vector<int64_t>& userCharaIds) {
    constexpr int64_t LEADER = 60, MEMBER = 30;
    const Json cards = Belongings::Get(server, "userCharaList");
    const int64_t percent = 100 + VipPass::Effect(server, VipPass::BONDS);
    Json grown = Json::MakeArray();
    for (int64_t id : userCharaIds)
        for (auto& card : cards.Items()) {
            if (id < 1 || card["userCharaId"].AsLong() != id) continue;
            const int64_t person = Person(server, card);
            const Bond before = Of(server, person, cards);
            Bond now{before.level, before.point + (grown.Count() == 0 ? LEADER : MEMBER) * percent / 100};
            for (auto need : server.Table("m_bond_level_int"))
                if (need["LEVEL"] == now.level && now.level < HIGHEST && now.point >= need["POINT"])
                    now.point -= need["POINT"], ++now.level;
            if (now.level >= HIGHEST) now.point = 0;
            server.Keep("bonds", ToText(person), Object({{"level", now.level}, {"point", now.point}}));
            grown.Add(Object({{"charaGroupNo", person},
                              {"levelBefore", before.level},
                              {"levelAfter", now.level},
                              {"pointBefore", before.point},
                              {"pointAfter", now.point}}));
        }
    return grown;
}

Json Bonds::GrowTeam(GameServer& server, ServerCall& call) {
    const Json team = (*call.reply)["charaExpList"];
    std::vector<int64_t> ids;
    for (auto& member : team.Items()) ids.push_back(member["userCharaId"].AsLong());
    Json grown = Grow(server, ids), members = Json::MakeArray();
    const Json cards = Belongings::Get(server, "userCharaList");
    for (auto& member : team.Items())
        for (auto& card : cards.Items()) {
            if (card["userCharaId"].AsLong() != member["userCharaId"].AsLong()) continue;
            const Bond bond = Of(server, Person(server, card), cards);
            Set(members.Add(member), {{"bondLevel", bond.level}, {"bondPoint", bond.point}});
        }
    call.Set("charaExpList", std::move(members));
    return grown;
}

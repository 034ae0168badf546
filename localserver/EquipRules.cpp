#include <algorithm>
#include "data/RewardKind.h"
#include "engine/base/Number.h"
#include "localserver/Moves.h"
#include "localserver/WarDay.h"

namespace {
using Call = ServerCall;
using namespace JsonValues;
void LockEquip(GameServer& server, Call& call) {
    Belongings::Change(server, "userEquipList", "userEquipId", call.Number("userEquipId"),
                       [&](Json& piece) { piece.Set("favorite", call.Number("favorite")); });
}
// What a card tells of a piece that it wears.
Json Worn(const Json& piece) {
    Json worn = Json::MakeObject();
    for (auto [key, value] : {std::pair{"userEquipId", "userEquipId"},
                              {"mEquipId", "equipId"},
                              {"equipLevel", "level"},
                              {"equipAbilityLevel", "abilityLevel"},
                              {"potentialAbilityList", "potentialAbilityList"}})
        if (piece[value]) worn.Set(key, piece[value]);
    return worn;
}
Json Piece(GameServer& server, int64_t id) {
    for (const Json pieces = Belongings::Get(server, "userEquipList"); auto& piece : pieces.Items())
        if (piece["userEquipId"].AsLong() == id) return piece;
    return {};
}
// What somebody wears, or what is locked, is neither sold nor used up.
bool IsFree(const Json& piece) { return piece["userCharacterId"].AsLong() < 1 && piece["favorite"].AsLong() != 1; }
void ChangePiece(GameServer& server, int64_t id, const std::function<void(Json& piece)>& change) {
    Json now;
    Belongings::Change(server, "userEquipList", "userEquipId", id, [&](Json& piece) {
        change(piece);
        now = piece;
    });
    if (const int64_t wearer = now["userCharacterId"].AsLong(); wearer > 0)
        Belongings::Change(server, "userCharaList", "userCharaId", wearer, [&](Json& card) {
            for (const char* place : {"equipId1", "equipId2", "equipId3"})
                if (card[place]["userEquipId"].AsLong() == id) card.Set(place, Worn(now));
        });
}
void SlipOnEquip(GameServer& server, Call& call) {
    const int64_t wearer = call.Number("userCharacterId");
    const Json cards = Belongings::Get(server, "userCharaList");
    if (std::ranges::none_of(cards.Items(), [&](auto& card) { return card["userCharaId"].AsLong() == wearer; }))
        return call.Forged();
    constexpr std::pair<const char*, const char*> SLOTS[] = {
        {"weaponUserEquipId", "equipId1"}, {"protectUserEquipId", "equipId2"}, {"accessoryUserEquipId", "equipId3"}};
    const auto isTaken = [&](auto& place) {  // from somebody who has to stay as he is
        const int64_t other = Piece(server, call.Number(place.first))["userCharacterId"].AsLong();
        return other > 0 && WarDay::Engages(server, other);
    };
    if (WarDay::Engages(server, wearer) || std::ranges::any_of(SLOTS, isTaken)) return call.Refuse(eRefusal::IN_WAR);
    Belongings::Change(server, "userEquipList", "userCharacterId", wearer,
                       [](Json& piece) { piece.Set("userCharacterId", 0); });
    for (auto [key, place] : SLOTS) {
        Json worn = Json::MakeObject();
        int64_t before = 0;
        Belongings::Change(server, "userEquipList", "userEquipId", call.Number(key), [&](Json& piece) {
            before = piece["userCharacterId"].AsLong();
            piece.Set("userCharacterId", wearer);
            worn = Worn(piece);
        });
        if (before > 0)
            Belongings::Change(server, "userCharaList", "userCharaId", before,
                               [&](Json& card) { card.Set(place, Json::MakeObject()); });
        Belongings::Change(server, "userCharaList", "userCharaId", wearer, [&](Json& card) { card.Set(place, worn); });
    }
}
// Each piece brings what the tables say of its rarity.
void SellEquip(GameServer& server, Call& call) {
    const Json before = Belongings::Get(server, "userEquipList");
    const auto asked = call.Numbers("userEquipId");
    Json rest = Json::MakeArray(), sold = Json::MakeArray();
    for (auto& piece : before.Items())
        (std::ranges::count(asked, piece["userEquipId"].AsLong()) ? sold : rest).Add(piece);
    if (!std::ranges::all_of(sold.Items(), IsFree)) return call.Forged();
    for (auto& piece : sold.Items()) Belongings::AddSale(server, eRewardKind::EQUIP, piece["equipId"].AsLong(), 1);
    Belongings::Set(server, "userEquipList", std::move(rest));
}
// Materials give experience by their rarity, and one more level of the ability when it is of the same group.
void StrengthenEquip(GameServer& server, Call& call) {
    const auto masterOf = [&](const Json& piece) {
        return server.Table("m_equip_int").Find(piece["equipId"].AsLong());
    };
    const auto gainOf = [&](int64_t rarity) { return server.Table("m_equip_strength_exp_int").Find(rarity); };

    constexpr int32_t STRENGTHENS = 54;
    const int64_t id = call.Number("userEquipId");
    const auto used = call.Numbers("useEquipId");
    const auto isUsed = [&](const Json& piece) { return std::ranges::count(used, piece["userEquipId"].AsLong()) > 0; };
    const Json pieces = Belongings::Get(server, "userEquipList"), base = Piece(server, id);
    const auto master = masterOf(base);
    int64_t exp = base["exp"].AsLong(), cost = 0, ability = base["abilityLevel"].AsLong();
    Json rest = Json::MakeArray();
    for (auto& piece : pieces.Items()) {
        if (!isUsed(piece)) {
            rest.Add(piece);
            continue;
        }
        if (!IsFree(piece)) return call.Forged();
        const auto material = masterOf(piece), gain = gainOf(material["RARITY"]);
        exp += gain[material["STRENGTH"] ? "SPECIAL_EXP" : "EXP"];
        cost += gain["MONEY"];
        if (piece["abilityLevel"].AsLong() > 0 && material["ABILITY_GROUP"] == master["ABILITY_GROUP"]) ++ability;
    }
    const auto items = call.Numbers("useItemIdList"), counts = call.Numbers("useItemCountList");
    std::vector<Price> prices;
    for (size_t i = 0; i < items.size(); ++i) {
        const int64_t item = items[i], count = i < counts.size() ? counts[i] : 0;
        const auto row = server.Table("m_item_int").Find(item);
        const int32_t rarity = row["RARITY"];
        const auto gain = gainOf(rarity > 4 ? rarity - 1 : rarity);
        exp += gain["SPECIAL_EXP"] * count;
        cost += gain["MONEY"] * count;
        if (row["KIND"] != STRENGTHENS || count < 1) return call.Forged();
        prices.push_back(Price::Items(item, count));
    }
    prices.push_back({Price::MONEY, cost});
    if (!base || isUsed(base) || !Price::Pay(server, prices)) return call.Forged();

    const auto need = [&](int64_t level) { return Belongings::EquipNeeds(server, base["equipId"].AsLong(), level); };
    int64_t level = base["level"].AsLong();
    for (; need(level + 1) > 0 && exp >= need(level + 1); ++level) exp -= need(level + 1);
    Belongings::Set(server, "userEquipList", std::move(rest));
    ChangePiece(server, id, [&](Json& piece) {
        piece.Set("level", level);
        piece.Set("exp", need(level + 1) > 0 ? exp : 0);
        piece.Set("expNext", need(level + 1));
        piece.Set("abilityLevel", std::min<int64_t>(ability, master["ABILITY_LEVEL_MAX"]));
    });
}
void ReleasePotential(GameServer& server, Call& call) {
    constexpr int32_t REVEALS = 46;
    const int64_t item = call.Number("itemId"), id = call.Number("userEquipId");
    if (!Piece(server, id) || server.Table("m_item_int").Find(item)["KIND"] != REVEALS ||
        !Price::Items(item).Pay(server))
        return call.Forged();
    constexpr int64_t FIRST = 3001, LAST = 3006;
    const int64_t tries = server.State()["appraised"].AsLong() + 1;
    server.Keep("appraised", tries);
    Dice dice("appraisal " + ToText(tries));
    Json abilities = Json::MakeArray();
    for (int32_t slot = 0; slot < 3; ++slot) abilities.Add(Object({{"mAbilityId", dice.Roll(FIRST, LAST)}}));
    ChangePiece(server, id, [&](Json& piece) { piece.Set("potentialAbilityList", abilities); });
}
}  // namespace

void EquipRules(ServerRules& rules) {
    rules.Answer({
        {"/UserEquip/setEquipFavorite", LockEquip},
        {"/UserEquip/slipOnEquip", SlipOnEquip},
        {"/UserEquip/saleEquip", SellEquip},
        {"/UserEquip/openPotentialAbility", ReleasePotential},
        {"/UserEquip/strengthEquip", StrengthenEquip},
    });
}

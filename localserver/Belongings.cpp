#include "localserver/Belongings.h"

#include <algorithm>
#include <map>

#include "data/RewardKind.h"
#include "engine/base/DateTime.h"
#include "engine/base/Log.h"
#include "localserver/Bonds.h"

namespace {
constexpr const char *FIGURES = "commonList", *ITEMS = "userItemList", *EQUIPMENT = "userEquipList",
                     *CARDS = "userCharaList", *BONDS = "userBondList", *RECOVERS = "questPointRecovers";
constexpr const char* DECKS[] = {"corpsDataList", "raidCorpsList", "towerCorpsList"};
constexpr const char* LISTS[] = {FIGURES, ITEMS, EQUIPMENT, CARDS, DECKS[0], DECKS[1], DECKS[2], BONDS};

// What every player begins with.
const Json& First(GameServer& server) {
    return server.Once("first belongings", [](GameServer& from) { return from.Sample("/Home/getHomeList"); });
}

// Of a value in the state, to be changed in place: copies of thousands of cards would take longer than the game waits.
std::vector<Json>& Entries(const Json& value) { return const_cast<std::vector<Json>&>(value.Items()); }

std::vector<Json>& Owned(GameServer& server, const std::string& list) {
    if (!server.State()[list]) server.Keep(list, First(server)[list] ? First(server)[list] : Json::MakeArray());
    return Entries(server.State()[list]);
}
// The next reply that can tell of the list does.
std::vector<Json>& Changing(GameServer& server, const std::string& list) {
    server.ChangedBelongings().insert(list);
    server.Save();
    return Owned(server, list);
}

// Stamina comes back point by point; the player is told when the next one comes.
void Recover(GameServer& server, Json& figures) {
    const int64_t most = figures["questPointMax"].AsLong(), now = server.Now().ToUnix();
    const int64_t pace = std::max<int64_t>(First(server)["systemParam"][0]["questPointRecoverySec"].AsLong(), 1);
    int64_t next = server.State()[RECOVERS].AsLong(), points = figures["questPoint"].AsLong();
    if (next == 0) next = now + pace;
    for (; points < most && next <= now; next += pace) ++points;
    if (points >= most) next = 0;
    figures.Set("questPoint", points);
    figures.Set("questPointUpdDt", next ? server.Now().AddSeconds(static_cast<double>(next - now)).ToText() : "");
    if (next != server.State()[RECOVERS].AsLong()) server.Keep(RECOVERS, next);
}
Json& Figures(GameServer& server) {
    auto& list = Owned(server, FIGURES);
    Json& figures = list.empty() ? list.emplace_back(Json::MakeObject()) : list.front();
    figures.Set("userName", server.State()["userName"].AsText());
    Recover(server, figures);
    return figures;
}
}  // namespace

Json Belongings::Get(GameServer& server, const std::string& list) {
    if (list == FIGURES) Figures(server);
    if (list == BONDS) return Bonds::List(server);
    return server.State()[list] ? server.State()[list] : First(server)[list];
}
void Belongings::Set(GameServer& server, const std::string& list, Json value) {
    server.Keep(list, std::move(value));
    Changing(server, list);
}

namespace {
// Supports count as they are now, not as they were when they were chosen.
void RenewSupports(GameServer& server) {
    std::map<int64_t, const Json*> cards;
    for (auto& card : Owned(server, CARDS)) cards[card["userCharaId"].AsLong()] = &card;
    for (auto& card : Owned(server, CARDS))
        for (auto& support : Entries(card["supportCharaList"])) {
            const auto now = cards.find(support["userCharaId"].AsLong());
            for (const char* value : {"mCharaId", "awaken", "transcends", "level"})
                support.Set(value, now == cards.end() ? int64_t(0) : (*now->second)[value].AsLong());
        }
}
}  // namespace

void Belongings::Show(GameServer& server, Json& reply, const CommandRecords* command) {
    auto& changed = server.ChangedBelongings();
    for (const std::string list : LISTS) {
        const bool isKnown = command && command->reply.record().Find(std::string_view(list));
        if (!reply[list] && !(isKnown && changed.contains(list))) continue;
        if (list == CARDS) RenewSupports(server);
        reply.Set(list, Get(server, list));
        changed.erase(list);
    }
}

void Belongings::Check(GameServer& server, std::vector<std::string>& wrong) {
    RenewSupports(server);
    for (const std::string list : {ITEMS, EQUIPMENT, CARDS}) {
        std::string now = Get(server, list).ToText(), &before = server.CheckedBelongings()[list];
        if (!before.empty() && before != now && !server.ChangedBelongings().contains(list))
            wrong.push_back(list + " was changed past Belongings: no reply tells of it");
        before = std::move(now);
    }
}
void Belongings::CheckShape(const Json& state) {
    if (state.GetKind() != Json::Object) throw FormatError("there is no player");
    for (const char* list : LISTS)
        if (state[list] &&
            (state[list].GetKind() != Json::Array ||
             std::ranges::any_of(state[list].Items(), [](auto& one) { return one.GetKind() != Json::Object; })))
            throw FormatError(std::string(list) + " is no list");
}

int64_t Belongings::Figure(GameServer& server, const char* name) { return Figures(server)[name].AsLong(); }
void Belongings::Add(GameServer& server, const char* name, int64_t amount) {
    Json& figures = Figures(server);
    figures.Set(name, figures[name].AsLong() + amount);
    Changing(server, FIGURES);
}

namespace {
enum eStones : int64_t { BOUGHT, GOT, RETURNED, SPENT };
void MoveStones(GameServer& server, int64_t amount, int64_t charged, eStones why) {
    constexpr size_t KEPT = 500;
    for (auto [figure, change] :
         {std::pair{"magicStone", amount}, {"magicStoneCharge", charged}, {"magicStoneFree", amount - charged}})
        Belongings::Add(server, figure, change);
    Json line = Json::MakeObject();
    line.Set("processDt", server.Now().ToText());
    line.Set("processCount", std::abs(amount));
    line.Set("stoneLogType", int64_t(why));
    auto& log = Owned(server, "stoneLog");
    log.insert(log.begin(), std::move(line));
    log.resize(std::min(log.size(), KEPT));
}
}  // namespace
void Belongings::AddStones(GameServer& server, int64_t amount, bool paid) {
    const int64_t charged = amount >= 0 ? (paid ? amount : 0) : -std::min(-amount, Figure(server, "magicStoneCharge"));
    MoveStones(server, amount, charged, amount < 0 ? SPENT : paid ? BOUGHT : GOT);
}
void Belongings::ReturnStones(GameServer& server, int64_t count, int64_t charged) {
    MoveStones(server, count, charged, RETURNED);
}

void Belongings::Change(GameServer& server, const std::string& list, const char* key, int64_t value,
                        const std::function<void(Json&)>& change) {
    for (auto& entry : Changing(server, list))
        if (entry[key].AsLong() == value) change(entry);
}

namespace {
// Empties each place that names one of these cards, whoever keeps it: decks, parties, supports, whose a piece of
// equipment is. Entries that are about such a card alone go.
void Leave(const Json& value, const std::set<int64_t>& gone) {
    auto& entries = Entries(value);
    if (value.GetKind() == Json::Array)
        std::erase_if(entries, [&](auto& one) { return gone.contains(one["ucharaId"].AsLong()); });
    for (size_t i = 0; i < entries.size(); ++i) {
        const std::string_view key = value.GetKind() == Json::Object ? std::string_view(value.Key(i)) : "";
        const bool isPlace = key.starts_with("ucharaId") || key == "userCharaId" || key.ends_with("serCharacterId");
        if (isPlace && gone.contains(entries[i].AsLong()))
            entries[i] = 0;
        else
            Leave(entries[i], gone);
    }
}
}  // namespace

size_t Belongings::RemoveCards(GameServer& server, const std::vector<int64_t>& ids) {
    std::set<int64_t> gone(ids.begin(), ids.end());
    gone.erase(0);  // an empty place
    Json met = server.State()[GONE] ? server.State()[GONE] : Json::MakeArray();
    for (auto& card : Owned(server, CARDS))
        if (const int64_t chara = card["mCharaId"].AsLong();
            gone.contains(card["userCharaId"].AsLong()) && !std::ranges::count(met.Items(), chara, &Json::AsLong))
            met.Add(chara);
    server.Keep(GONE, std::move(met));
    const size_t removed =
        std::erase_if(Changing(server, CARDS), [&](auto& card) { return gone.contains(card["userCharaId"].AsLong()); });
    for (const char* list : {EQUIPMENT, DECKS[0], DECKS[1], DECKS[2]}) Changing(server, list);
    Leave(server.State(), gone);
    return removed;
}

int64_t Belongings::Items(GameServer& server, int64_t itemId) {
    const Json& items = server.State()[ITEMS] ? server.State()[ITEMS] : First(server)[ITEMS];
    for (auto& item : items.Items())
        if (item["itemId"].AsLong() == itemId) return item["count"].AsLong();
    return 0;
}
void Belongings::AddItems(GameServer& server, int64_t itemId, int64_t count) {
    auto& items = Changing(server, ITEMS);
    auto item = std::ranges::find(items, itemId, [](auto& one) { return one["itemId"].AsLong(); });
    if (item == items.end()) {
        item = items.insert(item, Json::MakeObject());
        item->Set("itemId", itemId);
        item->Set("createDt", server.Now().ToText());
    }
    item->Set("count", (*item)["count"].AsLong() + count);
    if ((*item)["count"].AsLong() < 1) items.erase(item);
}

namespace {
// One more card or piece of equipment, made like the `model` that every player begins with.
void AddOwned(GameServer& server, const std::string& list, const char* id, size_t model, const char* what,
              const Json& reward) {
    auto& all = Changing(server, list);
    if (list == CARDS) Belongings::Tell(server, BONDS);     // a card may come with one
    const std::string lastOne = std::string("last ") + id;  // also of those that are gone: nothing gets their number
    int64_t last = server.State()[lastOne].AsLong();
    for (auto& entry : all) last = std::max(last, entry[id].AsLong());
    for (int64_t rest = reward["count"].AsLong(); rest > 0; --rest) {
        Json& added = all.emplace_back(First(server)[list][model]);
        added.Set(id, ++last);
        added.Set(what, reward["value"].AsLong());
        added.Set("level", std::max<int64_t>(reward["level"].AsLong(), 1));
        added.Set("acquisitionDt", server.Now().ToText());
        if (list == CARDS) {
            const auto chara = server.Table("m_character_int").Find(reward["value"].AsLong());
            added.Set("levelMax", Belongings::LevelCap(server, reward["value"].AsLong()));
            Json skills = added["normalSkillList"];
            skills.Set("heatActionSkill2Lv", chara["HEAT_B"] > 0 ? 1 : 0);
            added.Set("normalSkillList", std::move(skills));
        }
        if (list == EQUIPMENT) {
            const int64_t equip = reward["value"].AsLong(), level = added["level"].AsLong();
            added.Set("expNext", Belongings::EquipNeeds(server, equip, level + 1));
            added.Set("abilityLevel", int64_t(server.Table("m_equip_int").Find(equip)["ABILITY_LEVEL"]));
        }
        const Json& grown = reward["card"];  // what else it has
        for (size_t i = 0; i < grown.Count(); ++i) added.Set(grown.Key(i), grown[i]);
    }
    server.Keep(lastOne, last);
}
}  // namespace

int64_t Belongings::LevelCap(GameServer& server, int64_t chara) {
    const int32_t rarity = server.Table("m_character_int").Find(chara)["RARITY"];
    for (auto row : server.Table("m_character_level_int"))
        if (row["RARITY"] == rarity && row["BREAKS"] == 0) return row["LEVEL"];
    return 1;
}

int64_t Belongings::EquipNeeds(GameServer& server, int64_t equip, int64_t level) {
    const int32_t rarity = server.Table("m_equip_int").Find(equip)["RARITY"];
    for (auto row : server.Table("m_equip_strength_int"))
        if (row["RARITY"] == rarity && row["LEVEL"] == level) return row["EXP"];
    return 0;
}

void Belongings::AddReward(GameServer& server, const Json& reward) {
    constexpr size_t PLAIN_CARD = 4, PLAIN_PIECE = 2;  // which nothing belongs to
    const int64_t count = reward["count"].AsLong();
    switch (reward["kind"].AsLong()) {
        case eRewardKind::ITEM:
            return AddItems(server, reward["value"].AsLong(), count);
        case eRewardKind::MAG_STONE:
            return AddStones(server, count);
        case eRewardKind::MONEY:
            return AddMoney(server, count);
        case eRewardKind::TOKU:
            return Add(server, "virtues", count);
        case eRewardKind::CHARA:
            return AddOwned(server, CARDS, "userCharaId", PLAIN_CARD, "mCharaId", reward);
        case eRewardKind::EQUIP:
            return AddOwned(server, EQUIPMENT, "userEquipId", PLAIN_PIECE, "equipId", reward);
        case eRewardKind::COLLECTION:  // the legion has noted it (LegionRules.cpp)
            return;
        default:
            return LogError("Nobody keeps a reward of this kind: " + reward.ToText());
    }
}

void Belongings::AddSale(GameServer& server, int64_t kind, int64_t value, int64_t count) {
    const auto sold = server.Table(kind == eRewardKind::CHARA ? "m_character_int" : "m_equip_int").Find(value);
    if (!sold) return;
    if (kind == eRewardKind::CHARA) AddMoney(server, sold["PRICE"] * count);
    for (auto row : server.Table(kind == eRewardKind::CHARA ? "m_character_sale_int" : "m_equip_sale_int")) {
        if (row["RARITY"] != sold["RARITY"]) continue;
        AddReward(server, Belongings::Reward(row["KIND"], row["VALUE"], row["COUNT"] * count));
    }
}

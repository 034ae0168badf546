#include "localserver/Price.h"

#include <algorithm>

#include "localserver/AchieveRules.h"
#include "localserver/Belongings.h"

namespace {
constexpr const char* FIGURES[] = {"", "magicStone", "magicStoneCharge", "funds", "", "virtues", "questPoint"};
constexpr const char *STAKE = "fightPaid", *MORE = "more", *CHARGED = "magicStoneCharge";
}  // namespace

bool Price::IsHeld(GameServer& server) const {
    if (cost <= 0 || in == eIn::NOTHING) return cost == 0;
    return (in == eIn::ITEM ? Belongings::Items(server, item) : Belongings::Figure(server, FIGURES[in])) >= cost;
}

bool Price::Pay(GameServer& server) const {
    if (cost == 0 || !IsHeld(server)) return cost == 0;
    if (in == eIn::ITEM)
        Belongings::AddItems(server, item, -cost);
    else if (in == eIn::STONE || in == eIn::PAID_STONE)
        Belongings::AddStones(server, -cost);
    else
        Belongings::Add(server, FIGURES[in], -cost);
    return true;
}

bool Price::Pay(GameServer& server, const std::vector<Price>& all) {
    const auto isHeld = [&](const Price& one) {
        Price sum{one.in, 0, one.item};
        for (auto& other : all)
            if (other.in == one.in && other.item == one.item && other.IsHeld(server)) sum.cost += other.cost;
        return one.IsHeld(server) && sum.IsHeld(server);
    };
    return std::ranges::all_of(all, isHeld) && std::ranges::all_of(all, [&](auto& one) { return one.Pay(server); });
}

int64_t Restored(GameServer& server, int64_t item, int64_t most) {
    const auto row = server.Table("m_item_int").Find(item);
    const int64_t points = row["EFFICACY_1"], percent = row["EFFICACY_2"];
    return points > 0 ? points : percent > 0 ? most * percent / 100 : most;
}
int64_t BuyStrength(GameServer& server, const ServerCall& call, int64_t most, const std::vector<int64_t>& items,
                    const char* stones) {
    constexpr int64_t BY_STONES = 1;
    const int64_t item = call.Number("itemId"), count = call.Number("count");
    if (call.Number("kind") == BY_STONES)
        return stones && Price{Price::STONE, server.Setting(stones)}.Pay(server) ? most : 0;
    if (count < 1 || !std::ranges::count(items, item) || !Price::Items(item, count).Pay(server)) return 0;
    Achievements::Count(server, "item");
    return count * Restored(server, item, most);
}

Json Stake(const GameServer& server, int64_t points) {
    return JsonValues::Object({{"points", points}, {"sid", server.State()["sid"]}});
}
int64_t Returned(const GameServer& server, const Json& stake) {
    return stake["sid"].AsText() == server.State()["sid"].AsText() ? 0 : stake["points"].AsLong();
}

bool PayStake(GameServer& server, const Price& price) {
    ReturnStake(server);
    const int64_t had = Belongings::Figure(server, FIGURES[Price::STAMINA]);
    if (!price.Pay(server)) return false;
    Json paid = Stake(server, price.cost);
    JsonValues::Set(paid, {{"item", price.in == Price::ITEM ? price.item : 0}, {"had", had}});
    server.Keep(STAKE, std::move(paid));
    return true;
}
bool AddToStake(GameServer& server, const Price& price) {
    const int64_t charged = Belongings::Figure(server, CHARGED);
    if (!price.Pay(server)) return false;
    Json stake = server.State()[STAKE] ? server.State()[STAKE] : Stake(server, 0);
    Json more = stake[MORE] ? stake[MORE] : Json::MakeArray();
    more.Add(JsonValues::Object({{"in", int64_t(price.in)},
                                 {"cost", price.cost},
                                 {"item", price.item},
                                 {"charged", charged - Belongings::Figure(server, CHARGED)}}));
    stake.Set(MORE, std::move(more));
    server.Keep(STAKE, std::move(stake));
    return true;
}
void ReturnStake(GameServer& server) {
    const Json paid = server.State()[STAKE];
    ResumeStake(server);
    const int64_t item = paid["item"].AsLong(), cost = Returned(server, paid);
    const auto figure = [&](const char* name) { return Belongings::Figure(server, name); };
    if (item > 0) {
        Belongings::AddItems(server, item, cost);
    } else if (cost > 0) {  // but for what has come back by itself
        const int64_t missing = std::max(paid["had"].AsLong(), figure("questPointMax")) - figure("questPoint");
        Belongings::Add(server, "questPoint", std::clamp<int64_t>(missing, 0, cost));
    }
    if (paid) EndStake(server);
}
void ResumeStake(GameServer& server) {
    const Json stake = server.State()[STAKE];
    if (!stake || stake["sid"].AsText() == server.State()["sid"].AsText()) return;
    for (auto& paid : stake[MORE].Items()) {
        const int64_t cost = paid["cost"].AsLong(), in = paid["in"].AsLong();
        if (in == Price::ITEM) Belongings::AddItems(server, paid["item"].AsLong(), cost);
        if (in == Price::STONE) Belongings::ReturnStones(server, cost, paid["charged"].AsLong());
        if (in == Price::MONEY) Belongings::AddMoney(server, cost);
    }
    server.Keep(STAKE, MORE, Json());
    server.Keep(STAKE, "sid", server.State()["sid"]);
}
void EndStake(GameServer& server) { server.Keep(STAKE, Json()); }

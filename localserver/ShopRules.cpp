#include "localserver/ShopRules.h"

#include "engine/base/Number.h"

namespace {
using Call = GameServer::Call;
constexpr const char *LINEUP = "/Shop/getShopLineupList", *BOUGHT = "shopBought";
constexpr int32_t SOLD_OUT = -21004, UNKNOWN = -20104;

int64_t Key(const Call& call, const char* name) { return ParseLong(call.keys[name].AsText(), call.keys[name].AsLong()); }
int64_t Bought(GameServer& server, const Json& entry) {
    return entry["buyCount"].AsLong() + server.State()[BOUGHT][std::to_string(entry["shopLineupId"].AsLong())].AsLong();
}

void ListLineup(GameServer& server, Call& call) {
    const int64_t kind = Key(call, "shopKind");
    const Json all = (*call.reply)["shopList"];
    Json list = Json::MakeArray();
    for (Json entry : all.Items()) {
        if (entry["shopKind"].AsLong() != kind) continue;
        entry.Set("buyCount", Bought(server, entry));
        list.Add(std::move(entry));
    }
    call.reply->Set("shopList", std::move(list));
}

// False when the player has too little.
bool Pay(GameServer& server, Call& call, int64_t type, int64_t item, int64_t cost) {
    struct Currency {
        int32_t refusal;
        int64_t held;
    };
    enum { STONE = 1, MONEY, ITEM, VIRTUE };
    const auto currency = [&]() -> Currency {
        switch (type) {
            case STONE: return {-20102, Belongings::Figure(server, "magicStone")};
            case MONEY: return {-20101, Belongings::Money(server)};
            case ITEM: return {-20103, Belongings::Items(server, item)};
            case VIRTUE: return {-20105, Belongings::Figure(server, "virtues")};
            default: return {UNKNOWN, 0};
        }
    }();
    if (currency.held < cost) {
        call.code = currency.refusal;
        return false;
    }
    if (type == STONE)
        for (const char* figure : {"magicStone", "magicStoneFree"}) Belongings::Add(server, figure, -cost);
    if (type == MONEY) Belongings::AddMoney(server, -cost);
    if (type == ITEM) Belongings::AddItems(server, item, -cost);
    if (type == VIRTUE) Belongings::Add(server, "virtues", -cost);
    return true;
}

Json Reward(const Json& from, int64_t times) {
    Json reward = Json::MakeObject();
    reward.Set("rewardKind", from["rewardKind"]);
    reward.Set("rewardValue", from["rewardValue"]);
    reward.Set("rewardCount", from["rewardCount"].AsLong() * times);
    return reward;
}

void Buy(GameServer& server, Call& call) {
    const int64_t id = Key(call, "shopLineupId"), num = Key(call, "buyNum");
    const Json lineup = server.Sample(LINEUP)["shopList"];
    call.code = UNKNOWN;
    for (auto& entry : lineup.Items()) {
        if (entry["shopLineupId"].AsLong() != id || entry["shopKind"].AsLong() != Key(call, "shopKind") || num < 1) continue;
        const int64_t limit = entry["limitedCount"].AsLong(), bought = Bought(server, entry);
        call.code = limit != 0 && bought + num > limit ? SOLD_OUT : 0;
        if (call.code != 0 || !Pay(server, call, entry["priceType"].AsLong(), entry["useItemId"].AsLong(), entry["price"].AsLong() * num)) return;

        Json rewards = Json::MakeArray();
        for (auto& item : entry["setItems"].Items()) rewards.Add(Reward(item, num));
        if (rewards.Items().empty()) rewards.Add(Reward(entry, num));
        for (auto& reward : rewards.Items()) {
            Json given = Json::MakeObject();
            given.Set("kind", reward["rewardKind"]);
            given.Set("value", reward["rewardValue"]);
            given.Set("count", reward["rewardCount"]);
            Belongings::AddReward(server, given);
        }
        call.reply->Set("rewardList", std::move(rewards));
        Json counts = server.State()[BOUGHT] ? server.State()[BOUGHT] : Json::MakeObject();
        counts.Set(std::to_string(id), bought + num - entry["buyCount"].AsLong());
        server.State().Set(BOUGHT, std::move(counts));
        return server.Save();
    }
}

// All stones of the sample player were free.
void CountStones(GameServer& server, Call& call) { call.reply->Set("free", Belongings::Figure(server, "magicStoneFree")); }
}  // namespace

ServerRules WithShopRules(ServerRules rules) {
    rules.merge(ServerRules{{LINEUP, ListLineup}, {"/Shop/buyShopLineup", Buy}, {"/User/getMagicStoneDtl", CountStones}});
    return rules;
}

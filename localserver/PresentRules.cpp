#include "localserver/PresentRules.h"

#include <algorithm>
#include <set>

#include "data/RewardKind.h"
#include "engine/base/Number.h"
#include "localserver/QuestBook.h"
#include "localserver/ServerRules.h"

namespace {
using Call = ServerCall;
using namespace JsonValues;
constexpr const char *BOX = "presents", *ID = "userPresentId";
constexpr int64_t OWN_BOX = 1;

Json All(GameServer& server) {
    if (!server.State()[BOX]) {
        const Json first = server.Sample("/Home/getPresentList")["presentList"];
        server.Keep(BOX, first ? first : Json::MakeArray());
    }
    return server.State()[BOX];
}
void Keep(GameServer& server, Json presents) { server.Keep(BOX, std::move(presents)); }
int64_t BoxOf(const Call& call) { return ParseLong(call.keys["boxKind"].AsText(), OWN_BOX); }
std::set<int64_t> Asked(const Call& call) {
    const auto ids = call.Numbers(ID);
    return {ids.begin(), ids.end()};
}
bool IsWaiting(GameServer& server, const Json& present) {
    return present["recevedFlg"].AsLong() == 0 && present["limitDt"].AsText() > server.Now().ToText();
}
// Without those whose time has run out.
void Tell(GameServer& server, Call& call, int64_t box) {
    const Json all = All(server);
    Json list = Json::MakeArray();
    for (auto& present : all.Items()) {
        if (present["_boxKind"].AsLong() != box || (present["recevedFlg"].AsLong() == 0 && !IsWaiting(server, present)))
            continue;
        list.Add(present);
    }
    call.Set("presentList", std::move(list));
}

void List(GameServer& server, Call& call) { Tell(server, call, BoxOf(call)); }

void Receive(GameServer& server, Call& call) {
    const Json before = All(server), cards = Belongings::Get(server, "userCharaList");
    const auto asked = Asked(call);
    const auto isWanted = [&](const Json& present) {
        return present["recevedFlg"].AsLong() == 0 && asked.contains(present[ID].AsLong());
    };
    if (std::ranges::any_of(before.Items(),
                            [&](auto& present) { return isWanted(present) && !IsWaiting(server, present); }))
        return call.Refuse(eRefusal::PRESENT_EXPIRED);
    std::set<int64_t> known;
    for (auto& card : cards.Items()) known.insert(card["mCharaId"].AsLong());
    Json after = Json::MakeArray(), rewards = Json::MakeArray();
    for (auto& present : before.Items()) {
        Json& copy = after.Add(present);
        if (!isWanted(present)) continue;
        copy.Set("recevedFlg", 1);
        Json& reward = rewards.Add(Json::MakeObject());
        for (const char* value : {"kind", "value", "count", "level"}) reward.Set(value, present[value].AsLong());
        reward.Set("newGroupFlg", int64_t(present["kind"].AsLong() == eRewardKind::CHARA &&
                                          known.insert(present["value"].AsLong()).second));
        if (reward["newGroupFlg"].AsLong() == 1)
            reward.Set("questTypeUnlockList", QuestBook(server).ThatOpen(present["value"].AsLong()));
        Belongings::AddReward(server, present);
    }
    Keep(server, std::move(after));
    call.Set("rewardList", std::move(rewards));
    Tell(server, call, BoxOf(call));
}

void Sell(GameServer& server, Call& call) {
    const Json before = All(server);
    const auto asked = Asked(call);
    Json rest = Json::MakeArray(), refused = Json::MakeArray();
    for (auto& present : before.Items()) {
        const int64_t kind = present["kind"].AsLong(), id = present[ID].AsLong();
        const bool wanted = asked.contains(id),
                   sells = (kind == eRewardKind::CHARA || kind == eRewardKind::EQUIP) && IsWaiting(server, present);
        if (wanted && sells)
            Belongings::AddSale(server, kind, present["value"].AsLong(), present["count"].AsLong());
        else
            rest.Add(present);
        if (wanted && !sells) refused.Add(Object({{ID, id}}));
    }
    Keep(server, std::move(rest));
    call.Set("notSaleList", std::move(refused));
    Tell(server, call, OWN_BOX);
}
}  // namespace

void PresentBox::Send(GameServer& server, const Json& reward, int32_t message, const std::string& param) {
    const Json before = All(server);
    int64_t id = 0;
    for (auto& present : before.Items()) id = std::max(id, present[ID].AsLong());
    Json present = Json::MakeObject();
    present.Set(ID, id + 1), present.Set("_boxKind", OWN_BOX), present.Set("messageId", ToText(message)),
        present.Set("param1", param), present.Set("recevedFlg", 0);
    present.Set("sendDt", server.Now().ToText()), present.Set("limitDt", server.Now().AddDays(30).ToText());
    for (const char* value : {"kind", "value", "count"}) present.Set(value, reward[value].AsLong());
    Json after = Json::MakeArray();
    after.Add(std::move(present));
    for (auto& one : before.Items()) after.Add(one);
    Keep(server, std::move(after));
}
int64_t PresentBox::Waiting(GameServer& server) {
    const Json all = All(server);
    return std::ranges::count_if(all.Items(), [&](auto& present) {
        return present["_boxKind"].AsLong() == OWN_BOX && IsWaiting(server, present);
    });
}

void PresentRules(ServerRules& rules) {
    rules.Answer({
        {"/Home/getPresentList", List},
        {"/Home/getPresent", Receive},
        {"/Home/salePresent", Sell},
    });
    rules.After("/Home/getHomeList",
                [](auto& server, auto& call) { call.Set("presentCount", PresentBox::Waiting(server)); });
}

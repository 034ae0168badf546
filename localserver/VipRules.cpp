#include "engine/base/Number.h"
#include "localserver/ServerRules.h"
#include "localserver/ShopRules.h"

// VIP passes: each adds its days to its VIP, whose effects then run so long.
namespace {
using Call = ServerCall;
using namespace JsonValues;
constexpr const char* ENDS = "vipEnds";  // by the VIP's id
constexpr int64_t VIP_POINT = 322;

DateTime End(GameServer& server, int64_t vip) {
    return DateTime::Parse(server.State()[ENDS][ToText(vip)].AsText()).value_or(DateTime());
}

Json Effects(GameServer& server) {
    Json effects = Json::MakeArray();
    for (const Json ids = VipPass::Ids(server); auto& one : ids.Items()) {
        const int64_t id = one.AsLong();
        const int32_t kind = server.Table("m_vip_int").Find(id)["KIND"];
        for (auto effect : server.Table("m_vip_effect_int")) {
            if (effect["VIP_KIND"] != kind) continue;
            effects.Add(Object({{"vipId", id},
                                {"limitDt", server.State()[ENDS][ToText(id)]},
                                {"effectType", int64_t{effect["KIND"]}},
                                {"effectValue", int64_t{effect["VALUE"]}}}));
        }
    }
    return effects;
}

void ShowVip(GameServer& server, Call& call) {
    Json list = Object({{"vipPointNum", Belongings::Items(server, VIP_POINT)},
                        {"vipPointRate", server.Setting("vipPointRate")},
                        {"campaign", Json::MakeArray()},
                        {"effect", Effects(server)}});
    call.Set("vipList", std::move(list));
}

void UsePass(GameServer& server, Call& call) {
    constexpr int32_t VIP_PASS = 44;
    const int64_t item = call.Number("itemId");
    const auto pass = server.Table("m_item_int").Find(item);
    const auto vip = server.Table("m_vip_int").Find(pass["EFFICACY_1"]);
    if (pass["KIND"] != VIP_PASS || !vip) return call.Forged();
    const DateTime tonight = server.Now().Date().AddDays(1).AddSeconds(-1);  // it also runs on the last day, as told
    const DateTime end = std::max(End(server, vip["ID"]), tonight).AddDays(vip["DAYS"]);
    const int64_t most = server.Setting("vipEffectPeriodMax");
    if (end > server.Now().AddDays(static_cast<double>(most)) || !Price::Items(item).Pay(server)) return call.Forged();
    server.Keep(ENDS, ToText(vip["ID"]), end.ToText());
    call.Set("profileList", VipPass::ProfileList(server));
    ShowVip(server, call);
}
}  // namespace

Json VipPass::Ids(GameServer& server) {
    Json ids = Json::MakeArray();
    const Json& ends = server.State()[ENDS];
    for (size_t i = 0; i < ends.Count(); ++i)
        if (const int64_t id = ParseLong(ends.Key(i), 0); End(server, id) > server.Now()) ids.Add(id);
    return ids;
}
Json VipPass::ProfileList(GameServer& server) {
    const Json& kept = server.State()["profile"];
    Json profile = (kept ? kept : server.Sample("/Home/getHomeList")["profileList"])[0], list = Json::MakeArray();
    profile.Set("maxCharacterCount", profile["maxCharacterCount"].AsLong() + Effect(server, ROOM));
    list.Add(std::move(profile));
    return list;
}

int64_t VipPass::Effect(GameServer& server, eEffect effect) {
    int64_t percent = 0;
    for (const Json effects = Effects(server); auto& one : effects.Items())
        if (one["effectType"].AsLong() == effect) percent += one["effectValue"].AsLong();
    return percent;
}

void VipRules(ServerRules& rules) {
    rules.Answer({{"/Vip/useVipPass", UsePass}});
    for (const char* path : {"/Home/getHomeList", "/Shop/getShopLineupList", "/Guild/getGuildInfo",
                             "/Quest/getQuestFolderList", "/Quest/getQuest"})
        rules.After(path, ShowVip);
}

#include "engine/base/Number.h"
#include "localserver/ServerRules.h"
#include "localserver/ShopRules.h"

// The shrine: a visit and an offering a day. Who stays away for days loses some of his points. What is exchanged for
// them is sold like anything in the shop.
namespace {
using Call = ServerCall;
using namespace JsonValues;
constexpr const char *SHRINE = "/Shrine/getShrineTop", *VISITED = "shrineVisit", *OFFERED = "shrineOffering",
                     *CAME = "shrineCame";
constexpr int64_t POINT = 295, OFFERING = 296;

std::string Today(GameServer& server) { return server.Now().Date().ToText(); }
bool MayToday(GameServer& server, const char* what) { return server.State()[what].AsText() != Today(server); }

int64_t VisitPoints(GameServer& server) {
    const Json top = server.Sample(SHRINE);
    int64_t points = top["baseVisitPoint"].AsLong();
    const std::string now = server.Now().ToText();
    for (auto& boost : top["shrinePointBoostList"].Items())
        if (boost["startDt"].AsText() < now && now < boost["endDt"].AsText()) points += boost["boostPoint"].AsLong();
    return points;
}

void ShowTop(GameServer& server, Call& call) {
    constexpr int32_t DAYS = 3, PART = 5;
    const auto came = DateTime::Parse(server.State()[CAME].AsText());
    const int64_t points = Belongings::Items(server, POINT),
                  lost = came && (server.Now() - *came).Days() >= DAYS ? points / PART : 0;
    Belongings::AddItems(server, POINT, -lost);
    server.Keep(CAME, server.Now().ToText());
    call.Set("visitFlg", int64_t(MayToday(server, VISITED)));
    call.Set("offeringFlg", int64_t(MayToday(server, OFFERED)));
    call.Set("penaltyFlg", int64_t(lost > 0));
    call.Set("oldShrinePoint", points);
    call.Set("shopList", ShopLineup::WithBought(server, (*call.reply)["shopList"]));
}

void Add(GameServer& server, Call& call, const char* what, int64_t points) {
    Belongings::AddItems(server, POINT, points);
    server.Keep(what, Today(server));
    call.Set({{"addShrinePoint", points}, {"shrinePoint", Belongings::Items(server, POINT)}});
}
void Visit(GameServer& server, Call& call) {
    if (!MayToday(server, VISITED)) return call.Forged();
    Add(server, call, VISITED, VisitPoints(server));
}
void Offer(GameServer& server, Call& call) {
    if (!MayToday(server, OFFERED) || !Price::Items(OFFERING).Pay(server)) return call.Forged();
    Add(server, call, OFFERED, server.Sample(SHRINE)["baseOfferingPoint"].AsLong());
}
}  // namespace

void ShrineRules(ServerRules& rules) {
    rules.Answer({{SHRINE, ShowTop}, {"/Shrine/execVisit", Visit}, {"/Shrine/execOffering", Offer}});
    rules.After("/Home/getHomeList", [](GameServer& server, Call& call) {
        Json status = Json::MakeArray();
        status.Add(Object(
            {{"visitFlg", int64_t(MayToday(server, VISITED))}, {"offeringFlg", int64_t(MayToday(server, OFFERED))}}));
        call.Set({{"shrineStatus", std::move(status)},
                  {"boostShrineFlg", int64_t(VisitPoints(server) > server.Sample(SHRINE)["baseVisitPoint"].AsLong())}});
    });
}

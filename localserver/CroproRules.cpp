#include <algorithm>
#include <cctype>

#include "engine/base/Number.h"
#include "localserver/AchieveRules.h"
#include "localserver/ServerRules.h"

// Campaigns with other games. What the player does here counts for their missions once he has registered his id from
// there. Ids have at least four letters or digits.
namespace {
using Call = ServerCall;
constexpr const char *LIST = "/Cropro/getCampaignList", *IDS = "croproIds", *ENDED = "croproEnded";  // by campaign

// What had been done for each campaign when it ended: all later deeds are for others.
const Json& Ended(GameServer& server) {
    for (const Json campaigns = server.Sample(LIST)["campaignList"]; auto& campaign : campaigns.Items()) {
        const std::string id = ToText(campaign["campaignId"].AsLong());
        if (server.State()[ENDED][id] || !server.HasPassed(campaign["endDt"])) continue;
        Json done = Json::MakeObject();
        for (auto& mission : campaign["responseMissionList"].Items())
            done.Set(Achievements::DeedOf(mission), Achievements::Done(server, Achievements::DeedOf(mission)));
        server.Keep(ENDED, id, std::move(done));
    }
    return server.State()[ENDED];
}

void List(GameServer& server, Call& call) {
    const Json ended = Ended(server);
    Json campaigns = Json::MakeArray();
    for (Json campaign : (*call.reply)["campaignList"].Items()) {
        if (server.HasPassed(campaign["displayEndDt"])) continue;
        const std::string id = ToText(campaign["campaignId"].AsLong());
        const Json &kept = server.State()[IDS][id], &past = ended[id];
        if (kept) campaign.Set("registerId", kept);
        Json missions = Json::MakeArray();
        for (Json mission : campaign["responseMissionList"].Items()) {
            const std::string& deed = Achievements::DeedOf(mission);
            const int64_t target = mission["targetCount"].AsLong(),
                          done = std::min(past ? past[deed].AsLong() : Achievements::Done(server, deed), target);
            mission.Set("qualityCount", done);
            mission.Set("achieveFlg", int64_t(done >= target));
            missions.Add(std::move(mission));
        }
        campaign.Set("responseMissionList", std::move(missions));
        campaigns.Add(std::move(campaign));
    }
    call.Set("campaignList", std::move(campaigns));
}

void Register(GameServer& server, Call& call) {
    constexpr int32_t NO_ID = -23401, TAKEN = -23403, KNOWN = -23404;
    const std::string &id = call.Text("registerId"), campaign = ToText(call.Number("campaignId"));
    const Json& ids = server.State()[IDS];
    if (id.size() < 4 || !std::ranges::all_of(id, [](unsigned char c) { return std::isalnum(c) || c == '-'; }))
        return call.Refuse(NO_ID, "このIDは見つかりませんでした。");
    if (ids[campaign]) return call.Refuse(KNOWN, "IDは、もう登録されています。");
    for (auto& other : ids.Items())
        if (other.AsText() == id) return call.Refuse(TAKEN, "このIDは、ほかのキャンペーンで使われています。");
    server.Keep(IDS, campaign, id);
}
}  // namespace

void CroproRules(ServerRules& rules) {
    rules.OfEvents({ENDED});
    rules.After("/Home/getHomeList", [](auto& server, auto&) { Ended(server); });
    rules.Answer({{LIST, List}, {"/Cropro/registerId", Register}});
}

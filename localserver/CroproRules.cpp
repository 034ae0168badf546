#include <algorithm>
#include <cctype>

#include "engine/base/Number.h"
#include "localserver/AchieveRules.h"
#include "localserver/ServerRules.h"

// Campaigns with other games. What the player does here counts for their missions once he has registered his id from
// there. Ids have at least four letters or digits.
namespace {
using Call = ServerCall;
constexpr const char* IDS = "croproIds";  // by campaign

void List(GameServer& server, Call& call) {
    Json campaigns = Json::MakeArray();
    for (Json campaign : (*call.reply)["campaignList"].Items()) {
        if (server.HasPassed(campaign["displayEndDt"])) continue;
        const Json& kept = server.State()[IDS][ToText(campaign["campaignId"].AsLong())];
        if (kept) campaign.Set("registerId", kept);
        Json missions = Json::MakeArray();
        for (Json mission : campaign["responseMissionList"].Items()) {
            const int64_t target = mission["targetCount"].AsLong(),
                          done = std::min(Achievements::Done(server, mission["_deed"].AsText()), target);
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
    Json ids = server.State()[IDS] ? server.State()[IDS] : Json::MakeObject();
    const auto refuse = [&](int32_t code, const char* why) {
        call.message = why;
        call.Refuse(code);
    };
    if (id.size() < 4 || !std::ranges::all_of(id, [](unsigned char c) { return std::isalnum(c) || c == '-'; }))
        return refuse(NO_ID, "このIDは見つかりませんでした。");
    if (ids[campaign]) return refuse(KNOWN, "IDは、もう登録されています。");
    for (auto& other : ids.Items())
        if (other.AsText() == id) return refuse(TAKEN, "このIDは、ほかのキャンペーンで使われています。");
    ids.Set(campaign, id);
    server.State().Set(IDS, std::move(ids));
    server.Save();
}
}  // namespace

void CroproRules(ServerRules& rules) {
    rules.Answer({{"/Cropro/getCampaignList", List}, {"/Cropro/registerId", Register}});
}

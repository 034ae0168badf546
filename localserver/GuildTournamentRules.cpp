// The tournaments of the three guild leagues: one is over, one goes on, one has yet to begin.
#include <algorithm>
#include <map>

#include "engine/base/Number.h"
#include "localserver/GuildState.h"
#include "localserver/Moves.h"
#include "localserver/WarDay.h"

using namespace GuildState;

namespace {
constexpr size_t GUILDS = 64;
constexpr int64_t ROUNDS = 6, PLAYED[] = {6, 2, 0};
enum eResult : int64_t { OPEN, WON, LOST };

// The guilds as they enter, read from all players at once.
std::vector<Json> Entries(GameServer& server, int64_t zone) {
    std::map<int64_t, int64_t> forces, bosses, posts;
    for (auto& person : People::All(server)) {
        const int64_t id = person["guildId"].AsLong(), post = person["post"].AsLong();
        forces[id] += person["corpsForce"].AsLong();
        if (!posts.contains(id) || post < posts[id]) posts[id] = post, bosses[id] = person["chara"].AsLong();
    }
    const int64_t own = OwnGuild(server);
    if (own > 0) bosses[own] = BossChara(server, own).AsLong();
    auto guilds = People::Guilds(server);
    if (guilds.size() < GUILDS) return {};
    std::ranges::rotate(guilds, guilds.begin() + static_cast<ptrdiff_t>(zone - 1) * 5);
    std::vector<Json> entries;
    for (int64_t place = 1; place <= int64_t(GUILDS); ++place) {
        const Json& guild = guilds[static_cast<size_t>(place - 1)];
        const int64_t id = guild["guildId"].AsLong();
        entries.push_back(Object({{"leagueZone", zone},
                                  {"position", place},
                                  {"leagueRank", place},
                                  {"guildId", id},
                                  {"guildName", guild["guildName"]},
                                  {"emblemId", guild["emblemId"]},
                                  {"corpsForce", forces[id]},
                                  {"bossMCharaId", bosses[id]}}));
    }
    return entries;
}

// Every guild once for each round that it has reached. The two of a match follow each other.
std::vector<Json> Tournament(GameServer& server, int64_t zone) {
    std::vector<Json> all, left = Entries(server, zone);
    for (int64_t round = 1; round <= ROUNDS; ++round) {
        const bool played = round <= PLAYED[zone - 1];
        std::vector<Json> winners;
        for (size_t i = 0; i + 1 < left.size(); i += 2) {
            Dice dice("tournament " + ToText(zone * 10000 + round * 100 + static_cast<int64_t>(i)));
            const int64_t forces[] = {left[i]["corpsForce"].AsLong(), left[i + 1]["corpsForce"].AsLong()};
            const size_t winner = dice.Roll(forces[0] + forces[1] + 1) > forces[0];
            for (size_t side : {0, 1}) {
                Json& guild = left[i + side];
                Set(guild, {{"round", round},
                            {"result", int64_t(!played          ? OPEN
                                               : side == winner ? WON
                                                                : LOST)},
                            {"scheduleId", zone * 10 + round},
                            {"roomId", static_cast<int64_t>(i / 2 + 1)}});
                all.push_back(guild);
            }
            winners.push_back(left[i + winner]);
        }
        if (!played) break;
        left = std::move(winners);
    }
    return all;
}

int64_t ZoneOf(ServerCall& call) { return std::clamp<int64_t>(call.Number("leagueZone"), 1, std::ssize(PLAYED)); }

void GetTournamentInfo(GameServer& server, ServerCall& call) {
    Json list = Json::MakeArray();
    for (auto& entry : Tournament(server, ZoneOf(call))) list.Add(entry);
    call.Set("gvgTournamentList", std::move(list));
}

void GetTournamentResultLog(GameServer& server, ServerCall& call) {
    constexpr int32_t NO_SUCH_BATTLE = -20508;
    const int64_t schedule = call.Number("scheduleId"), room = call.Number("roomId"), own = call.Number("guildId"),
                  zone = std::clamp<int64_t>(schedule / 10, 1, std::ssize(PLAYED));
    for (auto& entry : Tournament(server, zone)) {
        const int64_t id = entry["guildId"].AsLong();
        if (entry["scheduleId"].AsLong() != schedule || entry["roomId"].AsLong() != room || id == own) continue;
        if (entry["result"].AsLong() == OPEN) break;
        const Json& war = server.Once("tournament " + ToText(schedule * 1000 + room), [&](GameServer&) {
            const auto ago = static_cast<double>(PLAYED[zone - 1] + 1 - entry["round"].AsLong());
            const DateTime start = server.Now().Date().AddDays(-ago).AddHours(20);
            Json fought = Object({{"no", schedule * 1000 + room},
                                  {"guild", own},
                                  {"enemy", id},
                                  {"start", start.ToText()},
                                  {"end", start.AddMinutes(20).ToText()},
                                  {"own", WarDay::PointsOf(server, own)},
                                  {"rival", WarDay::PointsOf(server, id)}});
            WarDay::FightItOut(server, fought, entry["result"].AsLong() == LOST);
            return fought;
        });
        call.Set("round", entry["round"]);
        return WarDay::ShowLog(server, *call.reply, war, call.Number("page"));
    }
    call.Refuse(NO_SUCH_BATTLE);
}
}  // namespace

void GuildTournamentRules(ServerRules& rules) {
    rules.Answer({{"/Dispute/getTournamentInfo", GetTournamentInfo},
                  {"/Dispute/getTournamentResultLog", GetTournamentResultLog}});
}

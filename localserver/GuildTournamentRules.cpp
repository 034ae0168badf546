// The tournaments of the three guild leagues: the finals of those that have qualified.
#include <algorithm>
#include <map>

#include "engine/base/Number.h"
#include "localserver/GuildLeagueRules.h"
#include "localserver/GuildState.h"
#include "localserver/Moves.h"
#include "localserver/WarDay.h"

using namespace GuildState;
using namespace GuildLeagues;

namespace {
using enum WarDay::eResult;
constexpr int64_t LEAGUES = 3, ROUNDS = 6;
constexpr int64_t OPEN = 0;  // else a result of WarDay's

// Two a day.
DateTime StartOf(GameServer& server, int64_t round) {
    return WarDay::StartOn(LastFinals(server).AddDays(static_cast<double>((round - 1) / 2)), round % 2 == 0,
                           WarDay::IN_FINALS);
}
DateTime EndOf(GameServer& server, int64_t round) { return StartOf(server, round).AddMinutes(WarDay::MINUTES); }

// The first meets the last, and the second only in the end.
std::vector<int64_t> Order() {
    std::vector<int64_t> ranks{1};
    while (std::ssize(ranks) < People::OF_A_LEAGUE) {
        const int64_t both = std::ssize(ranks) * 2 + 1;
        std::vector<int64_t> pairs;
        for (int64_t rank : ranks) pairs.insert(pairs.end(), {rank, both - rank});
        ranks = std::move(pairs);
    }
    return ranks;
}
// The guilds as they enter, read from all players at once.
std::vector<Json> Entries(GameServer& server, int64_t league) {
    std::map<int64_t, int64_t> forces, bosses, posts;
    for (auto& person : People::All(server)) {
        const int64_t id = person["guildId"].AsLong(), post = person["post"].AsLong();
        forces[id] += person["corpsForce"].AsLong();
        if (!posts.contains(id) || post < posts[id]) posts[id] = post, bosses[id] = person["chara"].AsLong();
    }
    if (const int64_t own = OwnGuild(server); own > 0)
        forces[own] += PlayersForce(server), bosses[own] = BossChara(server, own).AsLong();
    const auto guilds = GuildLeagues::League(server, league);
    if (std::ssize(guilds) < People::OF_A_LEAGUE) return {};
    std::vector<Json> entries;
    for (int64_t rank : Order()) {
        const Json& guild = guilds[static_cast<size_t>(rank - 1)];
        const int64_t id = guild["guildId"].AsLong();
        entries.push_back(Object({{"leagueZone", league},
                                  {"position", std::ssize(entries) + 1},
                                  {"leagueRank", rank},
                                  {"guildId", id},
                                  {"guildName", guild["guildName"]},
                                  {"emblemId", guild["emblemId"]},
                                  {"corpsForce", forces[id]},
                                  {"bossMCharaId", bosses[id]}}));
    }
    return entries;
}

// A match that the player has really seen: the record of that guild; none when it is not known, or was not that one.
Json Seen(GameServer& server, int64_t round, const Json& guild, const Json& other) {
    Json war = WarDay::Of(server, guild.AsLong(), StartOf(server, round));
    return war["enemy"].AsLong() == other.AsLong() ? war : Json();
}
// Every guild once for each round that it has reached. The two of a match follow each other. `foresees`: how those end
// that have begun.
std::vector<Json> Tournament(GameServer& server, int64_t league, bool foresees = false) {
    std::vector<Json> all, left = Entries(server, league);
    for (int64_t round = 1; round <= ROUNDS; ++round) {
        const bool played = server.Now() >= (foresees ? StartOf : EndOf)(server, round);
        std::vector<Json> winners;
        for (size_t i = 0; i + 1 < left.size(); i += 2) {
            // Whoever has qualified better mostly wins, also when the guilds have grown since.
            const int64_t ranks[] = {left[i]["leagueRank"].AsLong(), left[i + 1]["leagueRank"].AsLong()};
            Dice dice("tournament " + left[i]["guildId"].ToText() + " " + left[i + 1]["guildId"].ToText());
            size_t winner = dice.Roll(ranks[0] + ranks[1]) < ranks[0];
            for (size_t side : {0, 1}) {
                const Json& guild = left[i + side]["guildId"];
                const int64_t result = Seen(server, round, guild, left[i + 1 - side]["guildId"])["result"].AsLong();
                if (result == WIN || result == LOSE) winner = result == WIN ? side : 1 - side;
            }
            for (size_t side : {0, 1}) {
                Json& guild = left[i + side];
                Set(guild, {{"round", round},
                            {"result", int64_t(!played          ? OPEN
                                               : side == winner ? WIN
                                                                : LOSE)},
                            {"scheduleId", league * 10 + round},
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

int64_t ZoneOf(ServerCall& call) { return std::clamp<int64_t>(call.Number("leagueZone"), 1, LEAGUES); }

void GetTournamentInfo(GameServer& server, ServerCall& call) {
    WarDay::CatchUp(server);
    Json list = Json::MakeArray();
    for (auto& entry : Tournament(server, ZoneOf(call))) list.Add(entry);
    call.Set("gvgTournamentList", std::move(list));
}

void GetTournamentResultLog(GameServer& server, ServerCall& call) {
    const int64_t schedule = call.Number("scheduleId"), room = call.Number("roomId"), own = call.Number("guildId"),
                  league = std::clamp<int64_t>(schedule / 10, 1, LEAGUES);
    for (auto& entry : Tournament(server, league)) {
        const int64_t id = entry["guildId"].AsLong();
        if (entry["scheduleId"].AsLong() != schedule || entry["roomId"].AsLong() != room || id == own) continue;
        if (entry["result"].AsLong() == OPEN) break;
        const int64_t round = entry["round"].AsLong();
        call.Set("round", round);
        for (int64_t side : {own, id})
            if (const Json really = Seen(server, round, side, own + id - side); really["log"])
                return WarDay::ShowLog(server, *call.reply, really, call.Number("page"));
        const std::string start = StartOf(server, round).ToText();
        const Json& war = server.Once("tournament " + start + " " + ToText(schedule * 1000 + room), [&](GameServer&) {
            Json fought = Object({{"no", schedule * 1000 + room},
                                  {"guild", own},
                                  {"enemy", id},
                                  {"start", start},
                                  {"end", EndOf(server, round).ToText()},
                                  {"own", WarDay::PointsOf(server, own)},
                                  {"rival", WarDay::PointsOf(server, id)}});
            WarDay::FightItOut(server, fought, entry["result"].AsLong() == LOSE);
            return fought;
        });
        return WarDay::ShowLog(server, *call.reply, war, call.Number("page"));
    }
    call.Refuse(eRefusal::WAR_GONE);
}
}  // namespace

GuildLeagues::Match GuildLeagues::InFinals(GameServer& server, DateTime start) {
    if (start < LastFinals(server) || start >= LastFinals(server).AddDays(FINALS_DAYS)) return {};
    const int64_t own = OwnGuild(server);
    const auto all = Tournament(server, std::clamp<int64_t>(Guild(server, own)["league"].AsLong(), 1, LEAGUES), true);
    for (size_t i = 0; i < all.size(); ++i)
        if (all[i]["guildId"].AsLong() == own && StartOf(server, all[i]["round"].AsLong()) == start)
            return {all[i % 2 == 0 ? i + 1 : i - 1]["guildId"].AsLong(), all[i]["result"].AsLong()};
    return {};
}
std::map<int64_t, int64_t> GuildLeagues::InTournament(GameServer& server, int64_t league) {
    std::map<int64_t, int64_t> reached;
    for (auto& entry : Tournament(server, league)) {
        const int64_t round = entry["round"].AsLong(), result = entry["result"].AsLong();
        if (result != OPEN)
            reached[entry["guildId"].AsLong()] = round * 10 + (result == LOSE ? 1 : round == ROUNDS ? 2 : 0);
    }
    return reached;
}

void GuildTournamentRules(ServerRules& rules) {
    rules.Answer({{"/Dispute/getTournamentInfo", GetTournamentInfo},
                  {"/Dispute/getTournamentResultLog", GetTournamentResultLog}});
}

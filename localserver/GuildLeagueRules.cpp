// The guilds' places: their rankings, and what they bring when a week, a month or a league ends. The leagues' finals
// are in GuildTournamentRules.cpp.
#include "localserver/GuildLeagueRules.h"

#include <algorithm>
#include <cmath>

#include "data/RewardKind.h"
#include "engine/base/Number.h"
#include "localserver/GuildState.h"
#include "localserver/Moves.h"
#include "localserver/PresentRules.h"
#include "localserver/RankingRules.h"

using namespace GuildState;
using namespace GuildLeagues;

namespace {
using Call = ServerCall;
using Span = std::pair<DateTime, DateTime>;

// --- When the leagues play

int64_t RoundsBefore(GameServer& server, DateTime at) {
    return static_cast<int64_t>(std::floor((at - server.Began()).TotalDays() / ROUND_DAYS));
}
DateTime RoundOfLastFinals(GameServer& server, std::optional<DateTime> at) {
    const int64_t before = RoundsBefore(server, at.value_or(server.Now())),
                  last = server.State()["guildLeague"].AsLong() == FINALS ? before
                         : before < 2                                     ? -2  // none in the player's first
                                                                          : before - before % 2;
    return server.Began().AddDays(static_cast<double>(last) * ROUND_DAYS);
}
DateTime FinalsOf(DateTime round) { return round.AddDays(0.5).Date(); }
// In which they qualify, with the events that began then. It begins early, too.
Span Qualifying(DateTime round) { return {round.AddDays(-2), round.AddDays(ROUND_DAYS)}; }
Span LastQualifying(GameServer& server, std::optional<DateTime> at = {}) {
    return Qualifying(RoundOfLastFinals(server, at).AddDays(-ROUND_DAYS));
}
// The present one, or that of the last finals.
Span PresentQualifying(GameServer& server) {
    return Season(server) == QUALIFYING ? Qualifying(server.Round()) : LastQualifying(server);
}

// --- Who stands where

constexpr int64_t CLASSES = 8;
struct GuildPlace {
    Json guild;
    WarDay::Record record;
    int64_t group = 0, rank = 0;  // within the group
};
Span GuildTerm(std::string_view contest, DateTime at) {
    const DateTime monday = MondayOf(at), first = at.Date().AddDays(1 - at.Day());
    return contest == "month" ? Span(first, first.AddMonths(1).AddSeconds(-1))
                              : Span(monday, monday.AddDays(7).AddSeconds(-1));
}
// Grouped by what they have in common: "gvgRank", the class, or "league".
std::vector<GuildPlace> Guilds(GameServer& server, const Span& term, const char* group) {
    std::vector<GuildPlace> places;
    const auto add = [&](int64_t id) {
        const Json guild = Guild(server, id);  // as it is now
        places.push_back({guild, WarDay::RecordOf(server, id, term.first, term.second),
                          std::clamp<int64_t>(guild[group].AsLong(), 1, CLASSES)});
    };
    for (auto& guild : AllGuilds(server)) add(guild["guildId"].AsLong());
    std::ranges::stable_sort(places, std::greater(), [](auto& place) { return place.record.taken; });
    std::map<int64_t, int64_t> ranks;
    for (auto& place : places) place.rank = ++ranks[place.group];
    return places;
}
const GuildPlace* Find(const std::vector<GuildPlace>& places, int64_t guildId) {
    const auto found = std::ranges::find(places, guildId, [](auto& place) { return place.guild["guildId"].AsLong(); });
    return found == places.end() ? nullptr : &*found;
}
// After a week the first of a class rises, and the last falls; 0: nobody.
struct Moves {
    int64_t rises, falls;
};
Moves MovesOf(const std::vector<GuildPlace>& places, int64_t group) {
    const auto count = std::ranges::count(places, group, &GuildPlace::group);
    return {group<CLASSES, group> 1 && count > 2 ? count : 0};
}

// --- The rankings

void TellGuilds(GameServer& server, Call& call, const Span& term, const std::vector<GuildPlace>& places, int64_t group,
                const char* groupName) {
    const GuildPlace* own = Find(places, OwnGuild(server));
    if (group == 0) group = own ? own->group : 1;
    std::map<int64_t, int64_t> reached;  // of the leagues' guilds, once they have qualified
    const bool leagues = std::string_view(groupName) == "leagueZone";
    if (leagues && Season(server) != QUALIFYING) reached = InTournament(server, group);
    Json rows = Json::MakeArray();
    const int64_t first = call.Number("type", Contest::NUMBER) == Contest::OWN && own
                              ? (own->rank - 1) / Contest::PAGE * Contest::PAGE + 1
                              : std::max<int64_t>(call.Number("number", 1), 1);
    for (auto& place : places) {
        if (place.group != group || place.rank < first || place.rank >= first + Contest::PAGE) continue;
        const int64_t id = place.guild["guildId"].AsLong();
        Json& row = rows.Add(Object({{"pointRank", place.rank}, {"eventPoint", place.record.taken}}));
        for (const char* key : {"guildId", "guildName", "emblemId"}) row.Set(key, place.guild[key]);
        row.Set("eventVictory", place.record.won), row.Set("eventDefeat", place.record.lost);
        row.Set("honorData", Honour(server, place.guild));
        const auto members = Members(server, id);
        if (!members.empty()) {
            row.Set("userId", members[0]["userId"]), row.Set("userName", members[0]["userName"]);
            row.Set("leaderCharaList",
                    People::Card(server, BossChara(server, id).AsLong(), members[0]["level"].AsLong()));
        }
        if (leagues) row.Set("tournamentStatus", reached[id]);
    }
    call.Set("startDt", term.first.ToText()), call.Set("endDt", term.second.ToText());
    call.Set("number", first);
    call.Set("numberMax", std::max<int64_t>(std::ranges::count(places, group, &GuildPlace::group), 1));
    call.Set("myGuildId", OwnGuild(server)), call.Set(groupName, own ? own->group : 0);
    call.Set("myPointRank", own ? own->rank : 0), call.Set("myEventPoint", own ? own->record.taken : 0);
    call.Set("rankingList", std::move(rows));
}
void TellClass(GameServer& server, Call& call) {
    WarDay::CatchUp(server);
    const bool month = call.Number("rangeType") == 1;
    const Span term = GuildTerm(month ? "month" : "week", server.Now());
    const auto places = Guilds(server, term, "gvgRank");
    const int64_t asked = call.Number("gvgRank");
    TellGuilds(server, call, term, places, asked, "gvgRank");
    if (month) return;
    const Moves moves = MovesOf(places, asked > 0 ? asked : std::max<int64_t>((*call.reply)["gvgRank"].AsLong(), 1));
    if (moves.rises) call.Set("upStartRank", moves.rises), call.Set("upEndRank", moves.rises);
    if (moves.falls) call.Set("downStartRank", moves.falls), call.Set("downEndRank", moves.falls);
}
void TellLeague(GameServer& server, Call& call) {
    WarDay::CatchUp(server);
    const Span season = PresentQualifying(server);
    TellGuilds(server, call, season, Guilds(server, season, "league"), call.Number("leagueZone"), "leagueZone");
}
void TellMonthRewards(GameServer& server, Call& call) {
    WarDay::CatchUp(server);
    const auto places = Guilds(server, GuildTerm("month", server.Now()), "gvgRank");
    const GuildPlace* own = Find(places, OwnGuild(server));
    call.Set({{"myPointRank", own ? own->rank : 0}, {"myEventPoint", own ? own->record.taken : 0}});
}
void TellLeagueRewards(GameServer&, Call& call) {
    call.Set("leagueZone", std::max<int64_t>(call.Number("leagueZone"), 1));
}

// --- What has ended

// What was worked out when it had ended stays so, whatever becomes of the guilds.
const Json& Noted(GameServer& server, const std::string& what, const std::function<Json()>& make) {
    constexpr const char* ENDED = "ended";
    constexpr size_t KEPT = 12;  // three months are asked for, the newest noted first, and leagues lie between them
    if (const Json& noted = server.State()[ENDED][what]) return noted;
    const Json made = make(), all = server.State()[ENDED];
    Json kept = Json::MakeObject();
    for (size_t i = all.Count() < KEPT ? 0 : all.Count() + 1 - KEPT; i < all.Count(); ++i) kept.Set(all.Key(i), all[i]);
    kept.Set(what, made);
    server.Keep(ENDED, std::move(kept));
    return server.State()[ENDED][what];
}
// How a month has ended for every guild, by its id. The first of a class wear the titles that the window of its rewards
// names.
enum eOfMonth : int32_t { RANK, TAKEN, TITLE };
const Json& Month(GameServer& server, const Span& term) {
    return Noted(server, "month " + term.first.ToText(), [&] {
        const Json rewards = server.Sample("/Dispute/gvgMonthRewardList")["rankingRewardList"];
        Json guilds = Json::MakeObject();
        for (auto& place : Guilds(server, term, "gvgRank")) {
            const auto reward =
                std::ranges::find_if(rewards.Items(), [&](auto& one) { return place.rank <= one["endRank"].AsLong(); });
            Json& guild = guilds.Set(place.guild["guildId"].ToText(), Json::MakeArray());
            guild.Add(place.rank), guild.Add(place.record.taken);
            guild.Add(reward == rewards.Items().end() ? 0 : (*reward)["honorData"]["honorId"].AsLong());
        }
        return guilds;
    });
}

// Those that have not been ended yet; of a long absence the last months count. At the same moment the month is first: a
// week's end changes the classes.
constexpr const char* TERMS = "guildTerms";
std::pair<std::string_view, Span> OpenTerm(GameServer& server) {
    constexpr double COUNTS = 100;  // days
    const DateTime now = server.Now();
    const auto since = [&](const char* contest) {
        return std::max(DateTime::Parse(server.State()[TERMS][contest].AsText()).value_or(now), now.AddDays(-COUNTS));
    };
    // Whoever is new is paid for a league when home may tell him of it: with his third day's gifts.
    const DateTime league = since("league"),
                   end = server.State()["bonusDays"].AsLong() < 3 ? now.AddDays(1) : LeagueEnd(server, league);
    const std::pair<std::string_view, Span> open[] = {{"month", GuildTerm("month", since("month"))},
                                                      {"week", GuildTerm("week", since("week"))},
                                                      {"league", {league, end.AddSeconds(-1)}}};
    return *std::ranges::min_element(open, {}, [](auto& term) { return term.second.second; });
}
void EndWeek(GameServer& server, const Span& term) {
    const auto places = Guilds(server, term, "gvgRank");
    const GuildPlace* own = Find(places, OwnGuild(server));
    if (!own) return;
    for (const Json all = server.Sample("/Dispute/gvgRankRewardList")["gvgRankRewardList"]; auto& reward : all.Items())
        if (reward["gvgRank"].AsLong() == own->group)
            PresentBox::Send(server, reward, PresentBox::FOR_PLACE, term.first.ToText("M月d日からの週の連合戦の"));
    const Moves moves = MovesOf(places, own->group);
    const int64_t step = own->rank == moves.rises ? 1 : own->rank == moves.falls ? -1 : 0;
    ChangeGuild(server, OwnGuild(server), {{"gvgRank", own->group + step}});
    // The tea house's mistress tells of it, from the rank of which she told last.
    if (server.State()["salonRank"].AsLong() < 1) server.Keep("salonRank", own->group);
}
// The home screen tells of the first three and the player's own guild, with what its place and stars have brought him.
void EndLeague(GameServer& server, DateTime at) {
    constexpr int64_t STARS_FOR_A_STONE = 25;  // about a day's gift: also beginners get it, for others' victories
    const int64_t own = OwnGuild(server);
    const auto league = League(server, Guild(server, own)["league"].AsLong(), at);
    const auto place = std::ranges::find(league, own, [](auto& guild) { return guild["guildId"].AsLong(); });
    if (place == league.end()) return;  // alone in one of his own
    const int64_t rank = place - league.begin() + 1, stars = Sum(Stars(server, own, {}, at)),
                  stones = stars / STARS_FOR_A_STONE;
    Json news = Object({{"unityNoticeFlg", 1},
                        {"unityLeagueZone", (*place)["league"]},
                        {"unityPointRank", rank},
                        {"gvgWinMarkTotal", stars},
                        {"unityRewardMagicStone", stones}});
    const auto tell = [&](const std::string& number, const Json& guild) {
        news.Set("unityGuildName" + number, guild["guildName"]);
        news.Set("unityEmblemId" + number, guild["emblemId"]);
        news.Set("unityBossMCharaId" + number, BossChara(server, guild["guildId"].AsLong()));
    };
    for (size_t i = 0; i < std::min<size_t>(league.size(), 3); ++i) tell(ToText(i + 1), league[i]);
    tell("", *place);
    news.Set("unityRewardList",
             Contest::PayPlace(server, server.Sample("/Dispute/gvgUnityRewardList")["rankingRewardList"], rank,
                               "大連合戦の"));
    if (stones > 0)
        PresentBox::Send(server, Object({{"kind", eRewardKind::MAG_STONE}, {"count", stones}}), PresentBox::OF_EVENT,
                         "「大連合戦」の勝ち星");
    server.Keep(NEWS, std::move(news));
}
}  // namespace

int64_t GuildLeagues::Season(GameServer& server) {
    if (const Json& told = server.State()["guildLeague"]) return told.AsLong();
    if (const int64_t before = RoundsBefore(server, server.Now()); before % 2 == 1 || before == 0)
        return before == 0 ? NO_SEASON : QUALIFYING;
    return server.Now() < LastFinals(server).AddDays(FINALS_DAYS) ? FINALS : NO_SEASON;
}
DateTime GuildLeagues::LastFinals(GameServer& server, std::optional<DateTime> at) {
    return FinalsOf(RoundOfLastFinals(server, at));
}
bool GuildLeagues::IsFinalsDay(GameServer& server, DateTime day) {
    const DateTime first =
        Season(server) == QUALIFYING ? FinalsOf(server.Round().AddDays(ROUND_DAYS)) : LastFinals(server);
    return day >= first && day < first.AddDays(FINALS_DAYS);
}
DateTime GuildLeagues::LeagueEnd(GameServer& server, DateTime at) {
    const DateTime thirdDay = server.Began().Date().AddDays(2);
    const auto end = [&](DateTime of) { return std::max(LastFinals(server, of).AddDays(FINALS_DAYS), thirdDay); };
    return end(at) > at ? end(at) : end(at.AddDays(2 * ROUND_DAYS));
}

DateTime GuildLeagues::TermEnd(GameServer& server) {
    Json terms = server.State()[TERMS];
    if (!terms) terms = Object({{"week", server.Now().ToText()}, {"month", server.Now().ToText()}});
    if (!terms["league"]) {
        // Earlier servers noted the finals of which he was told.
        const auto told = DateTime::Parse(server.State()["toldFinals"].AsText());
        terms.Set("league", (told ? LeagueEnd(server, *told) : server.Began()).ToText());
        server.Keep(TERMS, std::move(terms));
    }
    return OpenTerm(server).second.second.AddSeconds(1);
}
void GuildLeagues::EndTerm(GameServer& server) {
    const auto [contest, term] = OpenTerm(server);
    if (contest == "month")
        Contest::PayPlace(server, server.Sample("/Dispute/gvgMonthRewardList")["rankingRewardList"],
                          Month(server, term)[ToText(OwnGuild(server))][RANK].AsLong(),
                          term.first.ToText("M月の連合戦の"));
    else if (contest == "week")
        EndWeek(server, term);
    else
        EndLeague(server, term.second);
    server.Keep(TERMS, contest, term.second.AddSeconds(1).ToText());
}

int64_t GuildLeagues::Rank(GameServer& server, int64_t guildId) {
    const auto places = Season(server) != NO_SEASON ? Guilds(server, PresentQualifying(server), "league")
                                                    : Guilds(server, GuildTerm("week", server.Now()), "gvgRank");
    const GuildPlace* place = Find(places, guildId);
    return place ? place->rank : 0;
}
WarDay::Record GuildLeagues::RecordOf(GameServer& server, int64_t guildId) {
    const int64_t season = Season(server);
    const auto [begin, end] = season != NO_SEASON ? PresentQualifying(server) : GuildTerm("week", server.Now());
    auto record = WarDay::RecordOf(server, guildId, begin, end);
    if (season != FINALS) return record;
    const auto finals = WarDay::RecordOf(server, guildId, end, server.Now());
    record.won += finals.won, record.lost += finals.lost;  // their points count no more
    return record;
}
Json GuildLeagues::Months(GameServer& server, int64_t guildId) {
    Json months = Json::MakeArray();
    const DateTime first = GuildTerm("month", server.Now()).first;
    for (int32_t ago : {1, 2, 3}) {
        const Span term = GuildTerm("month", first.AddMonths(-ago));
        if (const Json month = Month(server, term)[ToText(guildId)]; month[TAKEN].AsLong() > 0)  // there was one
            months.Add(Object({{"startDt", term.first.ToText()},
                               {"endDt", term.second.ToText()},
                               {"allyPointRank", month[RANK]},
                               {"allyPoint", month[TAKEN]},
                               {"allyHonorId", month[TITLE]}}));
    }
    return months;
}
std::map<int64_t, int64_t> GuildLeagues::Stars(GameServer& server, int64_t guildId, std::optional<DateTime> battle,
                                               std::optional<DateTime> at) {
    constexpr int64_t ONE_IS_AWAY = 5;
    const DateTime now = server.Now(), begin = (at ? LastQualifying(server, at) : PresentQualifying(server)).first,
                   end = !at && Season(server) == QUALIFYING ? now : LastFinals(server, at).AddDays(FINALS_DAYS);
    const int64_t victory = VICTORY + Bonus(Guild(server, guildId));
    const auto members = Members(server, guildId);
    std::map<int64_t, int64_t> stars;
    for (auto& [start, result, taken, fighters] : WarDay::Battles(server, guildId, begin, std::min(now, end))) {
        if (battle && start != *battle) continue;
        const int64_t turn = start.Day() * 2 + start.Hour() / WarDay::HOURS[1];
        const std::string begun = start.ToText();
        for (auto& member : members) {
            const int64_t id = member["userId"].AsLong();
            if (member["cameAt"].AsText() > begun) continue;
            const bool fought = fighters ? std::ranges::count(fighters.Items(), id, &Json::AsLong) > 0
                                         : id != server.UserId() && (id + turn) % ONE_IS_AWAY > 0;
            if (fought) stars[id] += result == WarDay::WIN ? victory : 0;
        }
    }
    return stars;
}
int64_t GuildLeagues::Sum(const std::map<int64_t, int64_t>& stars) {
    int64_t sum = 0;
    for (auto& [userId, won] : stars) sum += won;
    return sum;
}
std::vector<Json> GuildLeagues::League(GameServer& server, int64_t league, std::optional<DateTime> at) {
    const Span season = LastQualifying(server, at);
    const Json ids = Noted(server, "leagues " + season.first.ToText(), [&] {
        std::map<int64_t, Json> leagues;
        for (auto& place : Guilds(server, season, "league"))
            if (place.record.taken > 0)
                leagues.try_emplace(place.group, Json::MakeArray()).first->second.Add(place.guild["guildId"]);
        Json all = Json::MakeObject();
        for (auto& [group, guilds] : leagues) all.Set(ToText(group), std::move(guilds));
        return all;
    });
    std::vector<Json> guilds;
    for (auto& id : ids[ToText(league)].Items()) guilds.push_back(Guild(server, id.AsLong()));
    return guilds;
}

void GuildLeagueRules(ServerRules& rules) {
    rules.Answer({{"/Dispute/getDisputeRankingType", TellClass},
                  {"/Dispute/getDisputeRankingNumber", TellClass},
                  {"/Dispute/getUnityRankingType", TellLeague},
                  {"/Dispute/getUnityRankingNumber", TellLeague},
                  {"/Dispute/gvgMonthRewardList", TellMonthRewards},
                  {"/Dispute/gvgUnityRewardList", TellLeagueRewards}});
}

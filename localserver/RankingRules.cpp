#include "localserver/RankingRules.h"

#include <algorithm>
#include <set>

#include "engine/base/Number.h"
#include "localserver/AchieveRules.h"
#include "localserver/GuildState.h"
#include "localserver/Moves.h"
#include "localserver/People.h"
#include "localserver/PresentRules.h"
#include "localserver/QuestBook.h"
#include "localserver/ServerRules.h"
#include "localserver/WarDay.h"
#include "net/RewardKind.h"

namespace {
using Call = ServerCall;
using Places = std::vector<People::Place>;
using Span = std::pair<DateTime, DateTime>;
constexpr int64_t PAGE = 20, PACE = 900;
constexpr int32_t GIFT = 1004;
enum ePage { NUMBER, TOP, OWN, BORDER };

// Every contest began two days before its round of events, so that others are ahead, and ends with its event's fights.
Span Term(GameServer& server, const std::string& name) {
    constexpr int64_t BOARD = 6, TOWER = 7;
    const int64_t kind = name.starts_with("tower") ? TOWER : ParseLong(name.substr(name.find(' ') + 1), 0);
    Json event = server.Sample(name == "raid"  ? "/rules/raid"
                               : kind == BOARD ? "/rules/board"
                                               : "/rules/scout_arena")["event"];
    const QuestBook book(server);
    for (const char* list : {"events", "eventScreens"})
        for (auto& one : book[list].Items())
            if (kind > 0 && one["eventKind"].AsLong() == kind && !one["_plain"]) event = one;
    const auto end = DateTime::Parse(event["eventEndDt"].AsText());
    return {server.ToldRound().AddDays(-2), end.value_or(server.ToldRound())};
}
Places Standings(GameServer& server, const std::string& name) {
    constexpr const char* BEST_FIGHT = "tower 1";
    constexpr int64_t MOST = 9500;  // that one fight can bring; it does not grow by the hour
    const int64_t days = (server.ToldRound() - server.Began()).Days(), own = Contest::Points(server, name);
    const std::string contest = days > 0 ? name + " " + ToText(days) : name;  // each time others are ahead
    const DateTime now = server.Now();
    if (name == BEST_FIGHT) return People::Ranking(server, contest, now.AddHours(-1), now, MOST, own);
    const auto [begin, end] = Term(server, name);
    return People::Ranking(server, contest, begin, end, PACE, own);
}

// Of the player's guild, by what each has.
Places GuildStandings(GameServer& server, const std::string& name) {
    std::set<int64_t> ids{server.UserId()};
    for (auto& member : People::Members(server, GuildState::OwnGuild(server))) ids.insert(member["userId"].AsLong());
    Places members = Standings(server, name);
    std::erase_if(members, [&](auto& place) { return !ids.contains(place.userId); });
    for (size_t i = 0; i < members.size(); ++i) members[i].rank = static_cast<int64_t>(i) + 1;
    return members;
}

// What a contest's places bring: the windows show it, and it is paid.
Json RankRewards(GameServer& server, const std::string& name) {
    if (!name.starts_with("tower")) return server.Sample("/rules/contests")["rankingRewardList"];
    const Json tower = server.Sample("/Tower/getTowerEventList");
    return tower[name == "tower 0" ? "rankingTotalRewardList" : "rankingHiscoreRewardList"];
}
void SendRankRewards(GameServer& server, const Json& bands, int64_t rank) {
    for (auto& band : bands.Items())
        if (rank >= band["startRank"].AsLong() && rank <= band["endRank"].AsLong())
            for (auto& reward : band["rewardList"].Items()) PresentBox::Send(server, reward, GIFT);
}
// The rewards for points that have been reached since the last time, each with its "point".
Json TakeSteps(GameServer& server, const std::string& name, const char* list, int64_t points) {
    Json taken = server.State()["contestSteps"] ? server.State()["contestSteps"] : Json::MakeObject();
    const std::string key = name + " " + list;
    Json reached = Json::MakeArray();
    for (const Json steps = server.Sample("/rules/contests")[list]; auto& step : steps.Items())
        if (step["point"].AsLong() > taken[key].AsLong() && step["point"].AsLong() <= points)
            for (auto& reward : step["rewardList"].Items()) reached.Add(reward).Set("point", step["point"]);
    taken.Set(key, std::max(taken[key].AsLong(), points));
    server.State().Set("contestSteps", std::move(taken));
    server.Save();
    return reached;
}
// What the members of his guild have together brings rewards to each of them who takes part.
void PayGuild(GameServer& server) {
    constexpr const char* SCOUT_ARENA = "event 8";  // only its window shows them
    if (Contest::Points(server, SCOUT_ARENA) < 1) return;
    int64_t total = 0;
    for (auto& place : GuildStandings(server, SCOUT_ARENA)) total += place.points;
    for (const Json reached = TakeSteps(server, SCOUT_ARENA, "guildArrivalRewardList", total);
         auto& reward : reached.Items())
        PresentBox::Send(server, reward, PresentBox::FROM_GUILD);
}
// Each is paid once: when it has ended, or with its events at the latest. Points that came without a fight may have
// reached more than he has been given for his fights.
void PayContests(GameServer& server) {
    PayGuild(server);
    const Json points = server.State()["contests"], paid = server.State()["paidContests"];
    Json now = paid ? paid : Json::MakeObject();
    for (size_t i = 0; i < points.Count(); ++i) {
        const std::string& name = points.Key(i);
        if (points[i].AsLong() < 1 || (!paid[name] && server.Now() < Term(server, name).second)) continue;
        if (!name.starts_with("tower"))  // its steps are its own
            for (const Json steps = TakeSteps(server, name, "arrivalRewardList", points[i].AsLong());
                 auto& reward : steps.Items())
                PresentBox::Send(server, reward, PresentBox::OF_EVENT);
        if (paid[name]) continue;
        SendRankRewards(server, RankRewards(server, name), Contest::Rank(server, name));
        now.Set(name, 1);
    }
    if (now.Count() == paid.Count()) return;
    server.State().Set("paidContests", std::move(now));
    server.Save();
}

// --- Players

Json Row(GameServer& server, const People::Place& place) {
    Json row = People::Shown(server, People::Find(server, place.userId),
                             {"userId", "userName", "leaderCharaList", "vipIdList", "eventPlateId"});
    row.Set("pointRank", place.rank), row.Set("eventPoint", place.points);
    return row;
}

// The ranks at which rewards change, and how far the player is from the next.
std::vector<int64_t> Borders(GameServer& server, const std::string& name) {
    std::vector<int64_t> borders;
    const Json rewards = RankRewards(server, name);
    for (auto& reward : rewards.Items()) borders.push_back(reward["endRank"].AsLong());
    return borders;
}
int64_t ToNextReward(GameServer& server, const std::string& name, const Places& places, int64_t ownRank) {
    int64_t better = 0;
    for (int64_t border : Borders(server, name))
        if (border < ownRank) better = border;
    return better > 0 && better <= static_cast<int64_t>(places.size())
               ? places[static_cast<size_t>(better) - 1].points - places[static_cast<size_t>(ownRank) - 1].points + 1
               : 0;
}

void Tell(GameServer& server, Call& call, const std::string& name, const Places& places, int64_t type, int64_t number) {
    const auto own = std::ranges::find(places, server.UserId(), &People::Place::userId);
    const bool takesPart = own != places.end() && own->points > 0;
    const auto count = static_cast<int64_t>(places.size()) - !takesPart;
    int64_t first = type == NUMBER ? std::clamp<int64_t>(number, 1, std::max<int64_t>(count, 1)) : 1, last = 0;
    if (type == OWN && takesPart) first = (own - places.begin()) / PAGE * PAGE + 1;
    if (type != OWN || takesPart) last = std::min(first + PAGE - 1, count);

    Json rows = Json::MakeArray();
    if (type == BORDER) {
        for (int64_t border : Borders(server, name))
            if (border <= count) rows.Add(Row(server, places[static_cast<size_t>(border) - 1]));
    } else {
        for (int64_t i = first; i <= last; ++i) rows.Add(Row(server, places[static_cast<size_t>(i) - 1]));
    }
    const auto [begin, end] = Term(server, name);
    call.Set("startDt", begin.ToText()), call.Set("endDt", end.ToText());
    call.Set("number", first), call.Set("numberMax", last > 0 ? count : 1);
    call.Set("myPointRank", takesPart ? own->rank : 0), call.Set("myEventPoint", takesPart ? own->points : 0);
    call.Set("rankingList", std::move(rows));
    call.Set("nextRewardPoint", ToNextReward(server, name, places, own - places.begin() + 1));
}

// The contest's name from what the command carries.
ServerRules::Rule Page(const char* contest, const char* key = nullptr) {
    return [contest, key](GameServer& server, Call& call) {
        const std::string name = key ? contest + std::string(" ") + ToText(call.Number(key)) : contest;
        Tell(server, call, name, Standings(server, name), call.Number("type", NUMBER), call.Number("number", 1));
    };
}

void TellGuildMembers(GameServer& server, Call& call) {
    const std::string name = "event " + ToText(call.Number("event_kind"));
    const Places members = GuildStandings(server, name);
    int64_t total = 0;
    for (auto& place : members) total += place.points;
    Tell(server, call, name, members, TOP, 1);
    const Json told = std::exchange(*call.reply, Json::MakeObject());  // the player's own place has another name here
    for (const char* member : {"startDt", "endDt", "number", "rankingList"}) call.Set(member, told[member]);
    call.Set("numberMax", 1);
    const Json steps = server.Sample("/rules/contests")["guildArrivalRewardList"];
    const auto next = std::ranges::find_if(steps.Items(), [=](auto& step) { return step["point"].AsLong() > total; });
    call.Set("nextRewardPoint", next == steps.Items().end() ? 0 : (*next)["point"].AsLong() - total);
    call.Set("myGuildMemberRank", told["myPointRank"]), call.Set("myGuildTotalPoint", total);
}

// --- Guilds: by class within a week or month, by league in the great war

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
std::vector<GuildPlace> Guilds(GameServer& server, const Span& term,
                               const std::function<int64_t(const Json& guild)>& group) {
    std::vector<GuildPlace> places;
    const auto add = [&](int64_t id) {
        const Json guild = GuildState::Guild(server, id);  // as it is now
        places.push_back({guild, WarDay::RecordOf(server, id, term.first, term.second), group(guild)});
    };
    for (auto& guild : People::Guilds(server)) add(guild["guildId"].AsLong());
    if (const int64_t own = GuildState::OwnGuild(server); own > GuildState::ALONE) add(own);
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

std::vector<GuildPlace> Classes(GameServer& server, const Span& term) {
    return Guilds(server, term,
                  [](const Json& guild) { return std::clamp<int64_t>(guild["gvgRank"].AsLong(), 1, CLASSES); });
}

void TellGuilds(GameServer& server, Call& call, const Span& term, const std::vector<GuildPlace>& places, int64_t group,
                const char* groupName) {
    const GuildPlace* own = Find(places, GuildState::OwnGuild(server));
    if (group == 0) group = own ? own->group : 1;
    std::map<int64_t, int64_t> reached;  // of the leagues' guilds, once they have qualified
    const bool leagues = std::string_view(groupName) == "leagueZone";
    if (leagues && GuildState::Season(server) != GuildState::QUALIFYING) reached = Contest::InTournament(server, group);
    Json rows = Json::MakeArray();
    const int64_t first = call.Number("type", NUMBER) == OWN && own ? (own->rank - 1) / PAGE * PAGE + 1
                                                                    : std::max<int64_t>(call.Number("number", 1), 1);
    for (auto& place : places) {
        if (place.group != group || place.rank < first || place.rank >= first + PAGE) continue;
        const int64_t id = place.guild["guildId"].AsLong();
        Json& row = rows.Add(Json::MakeObject());
        row.Set("pointRank", place.rank), row.Set("eventPoint", place.record.taken);
        for (const char* key : {"guildId", "guildName", "emblemId"}) row.Set(key, place.guild[key]);
        row.Set("eventVictory", place.record.won), row.Set("eventDefeat", place.record.lost);
        row.Set("honorData", GuildState::Honour(server, place.guild));
        const auto members = GuildState::Members(server, id);
        if (!members.empty()) {
            row.Set("userId", members[0]["userId"]), row.Set("userName", members[0]["userName"]);
            row.Set("leaderCharaList",
                    People::Card(server, GuildState::BossChara(server, id).AsLong(), members[0]["level"].AsLong()));
        }
        if (leagues) row.Set("tournamentStatus", reached[id]);
    }
    call.Set("startDt", term.first.ToText()), call.Set("endDt", term.second.ToText());
    call.Set("number", first);
    call.Set("numberMax", std::max<int64_t>(std::ranges::count(places, group, &GuildPlace::group), 1));
    call.Set("myGuildId", GuildState::OwnGuild(server)), call.Set(groupName, own ? own->group : 0);
    call.Set("myPointRank", own ? own->rank : 0), call.Set("myEventPoint", own ? own->record.taken : 0);
    call.Set("rankingList", std::move(rows));
}

void TellClass(GameServer& server, Call& call) {
    const bool month = call.Number("rangeType") == 1;
    const Span term = GuildTerm(month ? "month" : "week", server.Now());
    const auto places = Classes(server, term);
    const int64_t asked = call.Number("gvgRank");
    TellGuilds(server, call, term, places, asked, "gvgRank");
    if (month) return;
    const Moves moves = MovesOf(places, asked > 0 ? asked : std::max<int64_t>((*call.reply)["gvgRank"].AsLong(), 1));
    if (moves.rises) call.Set("upStartRank", moves.rises), call.Set("upEndRank", moves.rises);
    if (moves.falls) call.Set("downStartRank", moves.falls), call.Set("downEndRank", moves.falls);
}
// In which the leagues qualify, with the events that began then. It begins early, too.
Span Qualifying(DateTime round) { return {round.AddDays(-2), round.AddDays(GuildState::ROUND_DAYS)}; }
// The present one, or that of the last finals.
Span Season(GameServer& server) {
    return Qualifying(GuildState::Season(server) == GuildState::QUALIFYING ? server.Round()
                                                                           : GuildState::LastQualifying(server));
}
std::vector<GuildPlace> Leagues(GameServer& server, const Span& season) {
    return Guilds(server, season, [](const Json& guild) { return guild["league"].AsLong(); });
}
void TellLeague(GameServer& server, Call& call) {
    const Span season = Season(server);
    TellGuilds(server, call, season, Leagues(server, season), call.Number("leagueZone"), "leagueZone");
}

// What a class has won when its week ends, whoever stands where in it.
void SendClassRewards(GameServer& server, int64_t group) {
    for (const Json all = server.Sample("/Dispute/gvgRankRewardList")["gvgRankRewardList"]; auto& reward : all.Items())
        if (reward["gvgRank"].AsLong() == group) PresentBox::Send(server, reward, GIFT);
}
// What was worked out when it had ended stays so, whatever becomes of the guilds.
const Json& Noted(GameServer& server, const std::string& what, const std::function<Json()>& make) {
    constexpr const char* ENDED = "ended";
    constexpr size_t KEPT = 12;  // three months are asked for, the newest noted first, and leagues lie between them
    if (const Json& noted = server.State()[ENDED][what]) return noted;
    const Json made = make(), all = server.State()[ENDED];
    Json kept = Json::MakeObject();
    for (size_t i = all.Count() < KEPT ? 0 : all.Count() + 1 - KEPT; i < all.Count(); ++i) kept.Set(all.Key(i), all[i]);
    kept.Set(what, made);
    server.State().Set(ENDED, std::move(kept));
    server.Save();
    return server.State()[ENDED][what];
}
// How a month has ended for every guild, by its id. The first of a class wear the titles that the window of its rewards
// names.
enum eOfMonth : int32_t { RANK, TAKEN, TITLE };
const Json& Month(GameServer& server, const Span& term) {
    return Noted(server, "month " + term.first.ToText(), [&] {
        const Json rewards = server.Sample("/Dispute/gvgMonthRewardList")["rankingRewardList"];
        Json guilds = Json::MakeObject();
        for (auto& place : Classes(server, term)) {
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
    const DateTime league = since("league");
    const std::pair<std::string_view, Span> open[] = {
        {"month", GuildTerm("month", since("month"))},
        {"week", GuildTerm("week", since("week"))},
        {"league", {league, GuildState::LeagueEnd(server, league).AddSeconds(-1)}}};
    return *std::ranges::min_element(open, {}, [](auto& term) { return term.second.second; });
}
void EndWeek(GameServer& server, const Span& term) {
    const auto places = Classes(server, term);
    const GuildPlace* own = Find(places, GuildState::OwnGuild(server));
    if (!own) return;
    SendClassRewards(server, own->group);
    const Moves moves = MovesOf(places, own->group);
    const int64_t step = own->rank == moves.rises ? 1 : own->rank == moves.falls ? -1 : 0;
    GuildState::ChangeGuild(server, GuildState::OwnGuild(server), {{"gvgRank", own->group + step}});
    // The tea house's mistress tells of it, from the rank of which she told last.
    if (server.State()["salonRank"].AsLong() < 1) server.State().Set("salonRank", own->group);
}
// From its qualifying to the end of its finals.
Span LastLeague(GameServer& server, DateTime at) {
    return {Qualifying(GuildState::LastQualifying(server, at)).first,
            GuildState::LastFinals(server, at).AddDays(GuildState::FINALS_DAYS)};
}
// What each of a guild's members has won for it in these battles, or in the one that began then.
std::map<int64_t, int64_t> Stars(GameServer& server, int64_t guildId, const Span& battles,
                                 std::optional<DateTime> battle = {}) {
    constexpr int64_t ONE_IS_AWAY = 5;
    const int64_t victory = Contest::VICTORY + Contest::LeagueBonus(GuildState::Guild(server, guildId));
    const auto members = GuildState::Members(server, guildId);
    std::map<int64_t, int64_t> stars;
    for (auto& [start, result, taken, fighters] : WarDay::Battles(server, guildId, battles.first, battles.second)) {
        if (battle && start != *battle) continue;
        const int64_t turn = start.Day() * 2 + start.Hour() / WarDay::HOURS[1];
        for (auto& member : members) {
            const int64_t id = member["userId"].AsLong();
            const bool fought = fighters ? std::ranges::count(fighters.Items(), id, &Json::AsLong) > 0
                                         : id != server.UserId() && (id + turn) % ONE_IS_AWAY > 0;
            if (fought) stars[id] += result == WarDay::WIN ? victory : 0;
        }
    }
    return stars;
}
// The home screen tells of the first three and the player's own guild, with what its place and stars have brought him.
void EndLeague(GameServer& server, DateTime at) {
    constexpr int64_t STARS_FOR_A_STONE = 25;  // about a day's gift: also beginners get it, for others' victories
    const int64_t own = GuildState::OwnGuild(server);
    const auto league = Contest::League(server, GuildState::Guild(server, own)["league"].AsLong(), at);
    const auto place = std::ranges::find(league, own, [](auto& guild) { return guild["guildId"].AsLong(); });
    if (place == league.end()) return;  // alone in one of his own
    const int64_t rank = place - league.begin() + 1, stars = Contest::Sum(Stars(server, own, LastLeague(server, at))),
                  stones = stars / STARS_FOR_A_STONE;
    Json news = JsonValues::Object({{"unityNoticeFlg", 1},
                                    {"unityLeagueZone", (*place)["league"]},
                                    {"unityPointRank", rank},
                                    {"gvgWinMarkTotal", stars},
                                    {"unityRewardMagicStone", stones}});
    const auto tell = [&](const std::string& number, const Json& guild) {
        news.Set("unityGuildName" + number, guild["guildName"]);
        news.Set("unityEmblemId" + number, guild["emblemId"]);
        news.Set("unityBossMCharaId" + number, GuildState::BossChara(server, guild["guildId"].AsLong()));
    };
    for (size_t i = 0; i < std::min<size_t>(league.size(), 3); ++i) tell(ToText(i + 1), league[i]);
    tell("", *place);
    for (const Json rewards = server.Sample("/Dispute/gvgUnityRewardList")["rankingRewardList"];
         auto& band : rewards.Items())
        if (band["startRank"].AsLong() <= rank && rank <= band["endRank"].AsLong())
            news.Set("unityRewardList", band["rewardList"]);
    for (auto& reward : news["unityRewardList"].Items()) PresentBox::Send(server, reward, GIFT);
    if (stones > 0)
        PresentBox::Send(server, JsonValues::Object({{"kind", eRewardKind::MAG_STONE}, {"count", stones}}), GIFT);
    server.State().Set(Contest::LEAGUE_NEWS, std::move(news));
}
}  // namespace

Json Contest::GuildMonths(GameServer& server, int64_t guildId) {
    Json months = Json::MakeArray();
    if (guildId > GuildState::ALONE) return months;  // it has only begun
    const DateTime first = GuildTerm("month", server.Now()).first;
    for (int32_t ago : {1, 2, 3}) {
        const Span term = GuildTerm("month", first.AddMonths(-ago));
        if (const Json month = Month(server, term)[ToText(guildId)])
            months.Add(JsonValues::Object({{"startDt", term.first.ToText()},
                                           {"endDt", term.second.ToText()},
                                           {"allyPointRank", month[RANK]},
                                           {"allyPoint", month[TAKEN]},
                                           {"allyHonorId", month[TITLE]}}));
    }
    return months;
}

DateTime Contest::TermEnd(GameServer& server) {
    Json terms = server.State()[TERMS];
    if (!terms) terms = JsonValues::Object({{"week", server.Now().ToText()}, {"month", server.Now().ToText()}});
    if (!terms["league"]) {
        // Earlier servers noted the finals of which he was told.
        const auto told = DateTime::Parse(server.State()["toldFinals"].AsText());
        terms.Set("league", (told ? GuildState::LeagueEnd(server, *told) : server.Began()).ToText());
        server.State().Set(TERMS, std::move(terms));
        server.Save();
    }
    return OpenTerm(server).second.second.AddSeconds(1);
}
void Contest::EndTerm(GameServer& server) {
    const auto [contest, term] = OpenTerm(server);
    if (contest == "month")
        SendRankRewards(server, server.Sample("/Dispute/gvgMonthRewardList")["rankingRewardList"],
                        Month(server, term)[ToText(GuildState::OwnGuild(server))][RANK].AsLong());
    else if (contest == "week")
        EndWeek(server, term);
    else
        EndLeague(server, term.second);
    Json terms = server.State()[TERMS];
    terms.Set(contest, term.second.AddSeconds(1).ToText());
    server.State().Set(TERMS, std::move(terms));
    server.Save();
}

namespace {
// --- Rewards

void TellRewards(GameServer& server, Call& call) {
    const Json rewards = server.Sample("/rules/contests");
    const int64_t kind = call.Number("event_kind", Achievements::QUESTS);  // one command names none
    const std::string name = "event " + ToText(kind);
    for (const char* list : {"rankingRewardList", "arrivalRewardList"}) call.Set(list, rewards[list]);
    if (call.path == "/EventCommon/getRewardList")
        call.Set("guildArrivalRewardList", rewards["guildArrivalRewardList"]);
    if (kind == Achievements::QUESTS) Achievements::Tell(server, *call.reply, Achievements::QUESTS);
    call.Set("rank", Contest::Rank(server, name)), call.Set("point", Contest::Points(server, name));
}
void TellMonthRewards(GameServer& server, Call& call) {
    const auto places = Classes(server, GuildTerm("month", server.Now()));
    const GuildPlace* own = Find(places, GuildState::OwnGuild(server));
    call.Set("myPointRank", own ? own->rank : 0), call.Set("myEventPoint", own ? own->record.taken : 0);
}
void TellLeagueRewards(GameServer&, Call& call) {
    call.Set("leagueZone", std::max<int64_t>(call.Number("leagueZone"), 1));
}
}  // namespace

int64_t Contest::Points(GameServer& server, const std::string& name) {
    return server.State()["contests"][name].AsLong();
}
void Contest::Add(GameServer& server, const std::string& name, int64_t points) {
    Json all = server.State()["contests"] ? server.State()["contests"] : Json::MakeObject();
    all.Set(name, Points(server, name) + points);
    server.State().Set("contests", std::move(all));
    server.Save();
}
Json Contest::Earn(GameServer& server, const std::string& name, int64_t points) {
    Add(server, name, points);
    const Json reached = TakeSteps(server, name, "arrivalRewardList", Points(server, name));
    for (auto& reward : reached.Items()) Belongings::AddReward(server, reward);
    return reached;
}
int64_t Contest::Rank(GameServer& server, const std::string& name) {
    const Places places = Standings(server, name);
    const auto own = std::ranges::find(places, server.UserId(), &People::Place::userId);
    return own->points > 0 ? own->rank : 0;
}
int64_t Contest::ToNextReward(GameServer& server, const std::string& name) {
    const Places places = Standings(server, name);
    const auto own = std::ranges::find(places, server.UserId(), &People::Place::userId);
    return ::ToNextReward(server, name, places, own - places.begin() + 1);
}

std::vector<People::Place> Contest::Standings(GameServer& server, const std::string& name) {
    return ::Standings(server, name);
}
std::vector<Json> Contest::League(GameServer& server, int64_t league, std::optional<DateTime> at) {
    const Span season = Qualifying(GuildState::LastQualifying(server, at));
    const Json ids = Noted(server, "leagues " + season.first.ToText(), [&] {
        std::map<int64_t, Json> leagues;
        for (auto& place : Leagues(server, season))
            if (place.record.taken > 0)
                leagues.try_emplace(place.group, Json::MakeArray()).first->second.Add(place.guild["guildId"]);
        Json all = Json::MakeObject();
        for (auto& [group, guilds] : leagues) all.Set(ToText(group), std::move(guilds));
        return all;
    });
    std::vector<Json> guilds;
    for (auto& id : ids[ToText(league)].Items()) guilds.push_back(GuildState::Guild(server, id.AsLong()));
    return guilds;
}
int64_t Contest::GuildRank(GameServer& server, int64_t guildId) {
    const auto places = GuildState::Season(server) != GuildState::NO_SEASON
                            ? Leagues(server, Season(server))
                            : Classes(server, GuildTerm("week", server.Now()));
    const GuildPlace* place = Find(places, guildId);
    return place ? place->rank : 0;
}
WarDay::Record Contest::GuildRecord(GameServer& server, int64_t guildId) {
    const int64_t season = GuildState::Season(server);
    const auto [begin, end] = season != GuildState::NO_SEASON ? Season(server) : GuildTerm("week", server.Now());
    auto record = WarDay::RecordOf(server, guildId, begin, end);
    if (season != GuildState::FINALS) return record;
    const auto finals = WarDay::RecordOf(server, guildId, end, server.Now());
    record.won += finals.won, record.lost += finals.lost;  // their points count no more
    return record;
}
std::map<int64_t, int64_t> Contest::Stars(GameServer& server, int64_t guildId, std::optional<DateTime> battle) {
    const DateTime now = server.Now();
    const Span league = GuildState::Season(server) == GuildState::QUALIFYING ? Season(server) : LastLeague(server, now);
    return ::Stars(server, guildId, {league.first, std::min(now, league.second)}, battle);
}
int64_t Contest::Sum(const std::map<int64_t, int64_t>& stars) {
    int64_t sum = 0;
    for (auto& [userId, won] : stars) sum += won;
    return sum;
}

void RankingRules(ServerRules& rules) {
    rules.OfEvents({"contests", "paidContests", "contestSteps"}, PayContests);
    rules.After("/Home/getHomeList", [](auto& server, auto&) { PayContests(server); });
    rules.Answer({{"/Raid/getRaidRankingType", Page("raid")},
                  {"/Raid/getRaidRankingNumber", Page("raid")},
                  {"/EventCommon/getRankingType", Page("event", "event_kind")},
                  {"/EventCommon/getRankingNumber", Page("event", "event_kind")},
                  {"/EventCommon/getGuildMemberRanking", TellGuildMembers},
                  {"/EventCommon/getRewardList", TellRewards},
                  {"/Assault/getAssaultReward", TellRewards},
                  {"/Assault/getAssaultRankingType", Page("event", "event_kind")},
                  {"/Assault/getAssaultRankingNumber", Page("event", "event_kind")},
                  {"/Tower/getTowerRankingType", Page("tower", "ranking_kind")},
                  {"/Tower/getTowerRankingNumber", Page("tower", "ranking_kind")},
                  {"/Dispute/getDisputeRankingType", TellClass},
                  {"/Dispute/getDisputeRankingNumber", TellClass},
                  {"/Dispute/getUnityRankingType", TellLeague},
                  {"/Dispute/getUnityRankingNumber", TellLeague},
                  {"/Dispute/gvgMonthRewardList", TellMonthRewards},
                  {"/Dispute/gvgUnityRewardList", TellLeagueRewards}});
}

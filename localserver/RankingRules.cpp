#include "localserver/RankingRules.h"

#include <algorithm>
#include <set>

#include "engine/base/Number.h"
#include "localserver/AchieveRules.h"
#include "localserver/GuildState.h"
#include "localserver/People.h"
#include "localserver/PresentRules.h"
#include "localserver/QuestBook.h"
#include "localserver/ServerRules.h"

namespace {
using Call = ServerCall;
using Places = std::vector<People::Place>;
using Span = std::pair<DateTime, DateTime>;
using enum Contest::ePage;

Json EventOf(GameServer& server, const std::string& name) {
    constexpr int64_t BOARD = 6, TOWER = 7;
    const int64_t kind = name.starts_with("tower") ? TOWER : ParseLong(name.substr(name.find(' ') + 1), 0);
    Json event = server.Sample(name == "raid"  ? "/rules/raid"
                               : kind == BOARD ? "/rules/board"
                                               : "/rules/scout_arena")["event"];
    const QuestBook book(server);
    for (const char* list : {"events", "eventScreens"})
        for (auto& one : book[list].Items())
            if (kind > 0 && one["eventKind"].AsLong() == kind && !one["_plain"]) event = one;
    return event;
}
// Every contest began two days before its round of events, so that others are ahead, and ends with its event's fights.
Span Term(GameServer& server, const std::string& name) {
    const auto end = DateTime::Parse(EventOf(server, name)["eventEndDt"].AsText());
    return {server.ToldRound().AddDays(-2), end.value_or(server.ToldRound())};
}

// Of the player's guild, by what each has.
Places GuildStandings(GameServer& server, const std::string& name) {
    std::set<int64_t> ids{server.UserId()};
    for (auto& member : People::Members(server, GuildState::OwnGuild(server))) ids.insert(member["userId"].AsLong());
    Places members = Contest::Standings(server, name);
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
// The rewards for points that have been reached since the last time, each with its "point".
Json TakeSteps(GameServer& server, const std::string& name, const char* list, int64_t points) {
    constexpr const char* STEPS = "contestSteps";
    const std::string key = name + " " + list;
    const int64_t taken = server.State()[STEPS][key].AsLong();
    Json reached = Json::MakeArray();
    for (const Json steps = server.Sample("/rules/contests")[list]; auto& step : steps.Items())
        if (step["point"].AsLong() > taken && step["point"].AsLong() <= points)
            for (auto& reward : step["rewardList"].Items()) reached.Add(reward).Set("point", step["point"]);
    server.Keep(STEPS, key, std::max(taken, points));
    return reached;
}
// What the members of his guild have together brings rewards to each of them who takes part.
void PayGuild(GameServer& server) {
    constexpr const char* SCOUT_ARENA = "event 8";  // only its window shows them
    if (Contest::Points(server, SCOUT_ARENA) < 1) return;
    int64_t total = 0;
    for (auto& place : GuildStandings(server, SCOUT_ARENA)) total += place.points;
    // Not with what was noted when the others were three times as quick.
    for (const Json reached = TakeSteps(server, "guild's event 8", "guildArrivalRewardList", total);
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
        const std::string event = "「" + EventOf(server, name)["eventName"].AsText() + "」";
        if (!name.starts_with("tower"))  // its steps are its own
            for (const Json steps = TakeSteps(server, name, "arrivalRewardList", points[i].AsLong());
                 auto& reward : steps.Items())
                PresentBox::Send(server, reward, PresentBox::OF_EVENT, event);
        if (paid[name]) continue;
        const int64_t rank = Contest::Rank(server, name);
        Contest::PayPlace(server, RankRewards(server, name), rank, event + ToText(rank) + "位、");
        now.Set(name, 1);
    }
    if (now.Count() == paid.Count()) return;
    server.Keep("paidContests", std::move(now));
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
    if (type == OWN && takesPart) first = (own - places.begin()) / Contest::PAGE * Contest::PAGE + 1;
    if (type != OWN || takesPart) last = std::min(first + Contest::PAGE - 1, count);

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
        Tell(server, call, name, Contest::Standings(server, name), call.Number("type", NUMBER),
             call.Number("number", 1));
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

// --- Rewards

void TellRewards(GameServer& server, Call& call) {
    const Json rewards = server.Sample("/rules/contests");
    const int64_t kind = call.Number("event_kind", Achievements::QUESTS);  // one command names none
    const std::string name = "event " + ToText(kind);
    for (const char* list : {"rankingRewardList", "arrivalRewardList"}) call.Set(list, rewards[list]);
    if (call.path == "/EventCommon/getRewardList")
        call.Set("guildArrivalRewardList", rewards["guildArrivalRewardList"]);
    if (kind == Achievements::QUESTS) Achievements::Tell(server, *call.reply, Achievements::QUESTS);
    call.Set({{"rank", Contest::Rank(server, name)}, {"point", Contest::Points(server, name)}});
}
}  // namespace

int64_t Contest::Points(GameServer& server, const std::string& name) {
    return server.State()["contests"][name].AsLong();
}
void Contest::Add(GameServer& server, const std::string& name, int64_t points) {
    server.Keep("contests", name, Points(server, name) + points);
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
    constexpr const char *BEST_FIGHT = "tower 1", *ON_THE_BOARD = "event 6", *SCOUT_ARENA = "event 8", *RAID = "raid";
    constexpr int64_t MOST = 9500;  // one fight can bring: it does not grow by the hour
    // In an hour the quickest have no more than the strength brings that comes back.
    const int64_t pace = name == ON_THE_BOARD ? 80 : name == SCOUT_ARENA ? 300 : name == RAID ? 450 : 900;
    const int64_t days = (server.ToldRound() - server.Began()).Days(), own = Points(server, name);
    const std::string contest = days > 0 ? name + " " + ToText(days) : name;  // each time others are ahead
    const DateTime now = server.Now();
    if (name == BEST_FIGHT) return People::Ranking(server, contest, now.AddHours(-1), now, MOST, own);
    const auto [begin, end] = Term(server, name);
    return People::Ranking(server, contest, begin, end, pace, own);
}
Json Contest::PayPlace(GameServer& server, const Json& bands, int64_t rank, const std::string& of) {
    Json rewards = Json::MakeArray();
    for (auto& band : bands.Items())
        if (rank >= band["startRank"].AsLong() && rank <= band["endRank"].AsLong()) rewards = band["rewardList"];
    for (auto& reward : rewards.Items()) PresentBox::Send(server, reward, PresentBox::FOR_PLACE, of);
    return rewards;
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
                  {"/Tower/getTowerRankingNumber", Page("tower", "ranking_kind")}});
}

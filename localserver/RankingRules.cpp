#include "localserver/RankingRules.h"

#include <algorithm>

#include "engine/base/Number.h"
#include "localserver/GuildState.h"
#include "localserver/Moves.h"
#include "localserver/People.h"
#include "localserver/ServerRules.h"
#include "localserver/WarDay.h"

namespace {
using Call = ServerCall;
using Places = std::vector<People::Place>;
constexpr int64_t PAGE = 20, PACE = 900;
enum ePage { NUMBER, TOP, OWN, BORDER };

// Every contest began two days before its round of events, so that others are ahead, and lasts ten.
std::pair<DateTime, DateTime> Term(GameServer& server) {
    const DateTime begin = server.Round().AddDays(-2);
    return {begin, begin.AddDays(10)};
}
Places Standings(GameServer& server, const std::string& name) {
    const auto [begin, end] = Term(server);
    return People::Ranking(server, name, begin, end, PACE, Contest::Points(server, name));
}

// --- Players

Json Row(GameServer& server, const People::Place& place) {
    constexpr int64_t FIRST_PLATE = 621, PLATES = 14;
    Json row = Json::MakeObject();
    row.Set("pointRank", place.rank), row.Set("eventPoint", place.points), row.Set("userId", place.userId);
    if (place.userId == server.UserId()) {
        const Json units = Belongings::Get(server, "userCharaList");
        const int64_t avatar = server.State()["avatarUserCharacterId"].AsLong();
        const auto shown = std::ranges::find_if(
            units.Items(), [avatar](auto& unit) { return unit["userCharaId"].AsLong() == avatar; });
        row.Set("userName", server.State()["userName"]);
        if (units.Count() > 0) row.Set("leaderCharaList", shown == units.Items().end() ? units[0] : *shown);
    } else {
        const Json person = People::Find(server, place.userId);
        Dice dice("plate " + ToText(place.userId));
        row.Set("userName", person["userName"]);
        row.Set("leaderCharaList", People::Card(server, person["chara"].AsLong(), person["level"].AsLong()));
        if (dice.Percent(60)) row.Set("eventPlateId", FIRST_PLATE + dice.Roll(PLATES));
    }
    return row;
}

// The ranks at which rewards change, and how far the player is from the next.
std::vector<int64_t> Borders(GameServer& server) {
    std::vector<int64_t> borders;
    const Json rewards = server.Sample("/rules/contests")["rankingRewardList"];
    for (auto& reward : rewards.Items()) borders.push_back(reward["endRank"].AsLong());
    return borders;
}
int64_t ToNextReward(GameServer& server, const Places& places, int64_t ownRank) {
    int64_t better = 0;
    for (int64_t border : Borders(server))
        if (border < ownRank) better = border;
    return better > 0 && better <= static_cast<int64_t>(places.size())
               ? places[static_cast<size_t>(better) - 1].points - places[static_cast<size_t>(ownRank) - 1].points + 1
               : 0;
}

void Tell(GameServer& server, Call& call, const Places& places, int64_t type, int64_t number) {
    const auto own = std::ranges::find(places, server.UserId(), &People::Place::userId);
    const bool takesPart = own != places.end() && own->points > 0;
    const auto count = static_cast<int64_t>(places.size()) - !takesPart;
    int64_t first = type == NUMBER ? std::clamp<int64_t>(number, 1, std::max<int64_t>(count, 1)) : 1, last = 0;
    if (type == OWN && takesPart) first = (own - places.begin()) / PAGE * PAGE + 1;
    if (type != OWN || takesPart) last = std::min(first + PAGE - 1, count);

    Json rows = Json::MakeArray();
    if (type == BORDER) {
        for (int64_t border : Borders(server))
            if (border <= count) rows.Add(Row(server, places[static_cast<size_t>(border) - 1]));
    } else {
        for (int64_t i = first; i <= last; ++i) rows.Add(Row(server, places[static_cast<size_t>(i) - 1]));
    }
    const auto [begin, end] = Term(server);
    call.Set("startDt", begin.ToText()), call.Set("endDt", end.ToText());
    call.Set("number", first), call.Set("numberMax", last > 0 ? count : 1);
    call.Set("myPointRank", takesPart ? own->rank : 0), call.Set("myEventPoint", takesPart ? own->points : 0);
    call.Set("rankingList", std::move(rows));
    call.Set("nextRewardPoint", takesPart ? ToNextReward(server, places, own - places.begin() + 1) : 0);
}

// The contest's name from what the command carries.
ServerRules::Rule Page(const char* contest, const char* key = nullptr) {
    return [contest, key](GameServer& server, Call& call) {
        const std::string name = key ? contest + std::string(" ") + ToText(call.Number(key)) : contest;
        Tell(server, call, Standings(server, name), call.Number("type", NUMBER), call.Number("number", 1));
    };
}

void TellGuildMembers(GameServer& server, Call& call) {
    const int64_t guild = GuildState::OwnGuild(server);
    Places members;
    int64_t total = 0;
    for (auto place : Standings(server, "event " + ToText(call.Number("event_kind"))))
        if (place.userId == server.UserId() ||
            (guild > 0 && People::Find(server, place.userId)["guildId"].AsLong() == guild)) {
            place.rank = static_cast<int64_t>(members.size()) + 1;
            total += place.points;
            members.push_back(place);
        }
    Tell(server, call, members, TOP, 1);
    const Json told = std::exchange(*call.reply, Json::MakeObject());  // the player's own place has another name here
    for (const char* member : {"startDt", "endDt", "number", "rankingList", "nextRewardPoint"})
        if (told[member]) call.Set(member, told[member]);
    call.Set("numberMax", 1);
    call.Set("myGuildMemberRank", told["myPointRank"]), call.Set("myGuildTotalPoint", total);
}

// --- Guilds: by class within a week or month, by league in the great war

constexpr int64_t CLASSES = 8;
struct GuildPlace {
    Json guild;
    int64_t points = 0, group = 0;
};
std::pair<DateTime, DateTime> GuildTerm(GameServer& server, const std::string& contest) {
    const DateTime today = server.Now().Date(), monday = today.AddDays(-((today.DayOfWeek() + 6) % 7)),
                   first = today.AddDays(1 - today.Day());
    if (contest == "week") return {monday, monday.AddDays(7).AddSeconds(-1)};
    return contest == "month" ? std::pair(first, first.AddMonths(1).AddSeconds(-1)) : Term(server);
}
std::vector<GuildPlace> Guilds(GameServer& server, const std::string& contest, const char* group, int64_t groups) {
    const auto [begin, end] = GuildTerm(server, contest);
    const double hours = (std::min(server.Now(), end) - begin).TotalHours();
    std::vector<GuildPlace> places;
    for (auto& one : People::Guilds(server)) {
        const Json guild = GuildState::Guild(server, one["guildId"].AsLong());  // as it is now
        Dice dice(contest + " guild " + ToText(guild["guildId"].AsLong()));
        const int64_t of = groups == CLASSES ? guild[group].AsLong() : 1 + guild[group].AsLong() * groups / 21;
        places.push_back(
            {guild, static_cast<int64_t>(hours) * dice.Roll(200, 9000), std::clamp<int64_t>(of, 1, groups)});
    }
    std::ranges::stable_sort(places, std::greater(), &GuildPlace::points);
    return places;
}

void TellGuilds(GameServer& server, Call& call, const std::string& contest, const std::vector<GuildPlace>& places,
                int64_t group, const char* groupName) {
    const int64_t own = GuildState::OwnGuild(server);
    const auto ownPlace = std::ranges::find(places, own, [](auto& place) { return place.guild["guildId"].AsLong(); });
    const int64_t ownGroup = ownPlace == places.end() ? 0 : ownPlace->group;
    if (group == 0) group = std::max<int64_t>(ownGroup, 1);
    Json rows = Json::MakeArray();
    int64_t ownRank = 0, ownPoints = 0, rank = 0, all = 0;
    for (auto& place : places) all += place.group == group;
    std::map<int64_t, int64_t> ranks;
    const int64_t first = std::max<int64_t>(call.Number("number", 1), 1);
    for (auto& place : places) {
        rank = ++ranks[place.group];
        const int64_t id = place.guild["guildId"].AsLong();
        if (id == own) ownRank = rank, ownPoints = place.points;
        if (place.group != group || rank < first || rank >= first + PAGE) continue;
        const auto record = WarDay::RecordOf(server, id);
        Json& row = rows.Add(Json::MakeObject());
        row.Set("pointRank", rank), row.Set("eventPoint", place.points);
        for (const char* key : {"guildId", "guildName", "emblemId"}) row.Set(key, place.guild[key]);
        row.Set("eventVictory", record.won), row.Set("eventDefeat", record.lost);
        Json honor = Json::MakeObject();
        honor.Set("honorId", place.guild["honorId"]);
        row.Set("honorData", std::move(honor));
        const auto members = GuildState::Members(server, id);
        if (!members.empty()) {
            row.Set("userId", members[0]["userId"]), row.Set("userName", members[0]["userName"]);
            row.Set("leaderCharaList",
                    People::Card(server, GuildState::BossChara(server, id).AsLong(), members[0]["level"].AsLong()));
        }
        constexpr int64_t ROUNDS[] = {62, 61, 51, 51, 41, 41, 41, 41};
        if (std::string_view(groupName) == "leagueZone")
            row.Set("tournamentStatus", rank <= 8 ? ROUNDS[rank - 1] : rank <= 16 ? 31 : 21);
    }
    const auto [begin, end] = GuildTerm(server, contest);
    call.Set("startDt", begin.ToText()), call.Set("endDt", end.ToText());
    call.Set("number", first), call.Set("numberMax", std::max<int64_t>(all, 1));
    call.Set("myGuildId", own), call.Set(groupName, ownGroup);
    call.Set("myPointRank", ownRank), call.Set("myEventPoint", ownPoints);
    call.Set("rankingList", std::move(rows));
}

void TellClass(GameServer& server, Call& call) {
    const bool month = call.Number("rangeType") == 1;
    const std::string contest = month ? "month" : "week";
    const auto places = Guilds(server, contest, "gvgRank", CLASSES);
    int64_t group = call.Number("gvgRank");
    TellGuilds(server, call, contest, places, group, "gvgRank");
    if (month) return;
    if (group == 0) group = std::max<int64_t>((*call.reply)["gvgRank"].AsLong(), 1);
    const auto count = std::ranges::count(places, group, &GuildPlace::group);
    if (group < CLASSES) call.Set("upStartRank", 1), call.Set("upEndRank", 1);
    if (group > 1 && count > 2) call.Set("downStartRank", count), call.Set("downEndRank", count);
}
void TellLeague(GameServer& server, Call& call) {
    constexpr int64_t LEAGUES = 3;
    auto places = Guilds(server, "war", "guildRank", LEAGUES);
    const int64_t own = GuildState::OwnGuild(server);
    for (auto& place : places)
        place.group = place.guild["guildId"].AsLong() == own ? GuildState::OWN_LEAGUE : LEAGUES + 1 - place.group;
    TellGuilds(server, call, "war", places, call.Number("leagueZone"), "leagueZone");
}

// --- Rewards

void TellRewards(GameServer& server, Call& call) {
    const Json rewards = server.Sample("/rules/contests");
    constexpr int64_t ASSAULT = 4;  // its command names no kind, and has nothing for guilds
    const std::string name = "event " + ToText(call.Number("event_kind", ASSAULT));
    for (const char* list : {"rankingRewardList", "arrivalRewardList"}) call.Set(list, rewards[list]);
    if (call.path == "/EventCommon/getRewardList")
        call.Set("guildArrivalRewardList", rewards["guildArrivalRewardList"]);
    call.Set("rank", Contest::Rank(server, name)), call.Set("point", Contest::Points(server, name));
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
    const int64_t before = Points(server, name);
    Add(server, name, points);
    Json reached = Json::MakeArray();
    const Json steps = server.Sample("/rules/contests")["arrivalRewardList"];
    for (auto& step : steps.Items())
        if (step["point"].AsLong() > before && step["point"].AsLong() <= before + points)
            for (Json reward : step["rewardList"].Items()) {
                Belongings::AddReward(server, reward);
                reward.Set("point", step["point"]);
                reached.Add(std::move(reward));
            }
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
    return own->points > 0 ? ::ToNextReward(server, places, own - places.begin() + 1) : 0;
}

int64_t Contest::GuildRank(GameServer& server, int64_t guildId) {
    std::map<int64_t, int64_t> ranks;
    for (auto& place : Guilds(server, "week", "gvgRank", CLASSES)) {
        ++ranks[place.group];
        if (place.guild["guildId"].AsLong() == guildId) return ranks[place.group];
    }
    return 0;
}

void RankingRules(ServerRules& rules) {
    rules.OfEvents({"contests"});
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
                  {"/Dispute/gvgUnityRewardList", TellLeagueRewards}});
}

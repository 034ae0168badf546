// How players come to a guild: offers, applications, and the search for one.
#include <algorithm>

#include "engine/base/Number.h"
#include "localserver/GuildState.h"
#include "localserver/Moves.h"
#include "localserver/WarDay.h"

using namespace GuildState;

namespace {
using Call = ServerCall;
constexpr int64_t OFFERS = 20;
constexpr const char* WAITS = "aggregation";  // since which day the player wants to found a guild with others

// --- Offers to players without a guild

bool IsScouted(GameServer& server, int64_t userId) {
    return std::ranges::any_of(server.State()["scouted"].Items(), [&](auto& id) { return id.AsLong() == userId; });
}
// Each time others come first.
void Search(GameServer& server, Call& call, const char* list, const std::function<bool(const Json&)>& fits) {
    constexpr size_t MOST = 30;
    Json found = Json::MakeArray();
    auto people = People::All(server);
    const int64_t turn = server.State()["soloSearches"].AsLong();
    server.Keep("soloSearches", turn + 1);
    std::ranges::rotate(people, people.begin() + std::ssize(people) * (turn % 8) / 8);
    for (auto& person : people)
        if (person["guildId"].AsLong() == 0 && !IsScouted(server, person["userId"].AsLong()) && found.Count() < MOST &&
            fits(person))
            found.Add(Member(server, person));
    call.Set({{list, found}, {"gvgEventType", EventType(server)}});
}
void SearchScout(GameServer& server, Call& call) {
    const std::string name = call.Text("playerName");
    // Both are bands, from 1; the last one is open.
    constexpr int64_t LEVELS[] = {0, 60, 80, 100, 120, 200}, FORCES[] = {0, 200000, 300000, 400000, 500000, INT64_MAX};
    const auto isIn = [](const int64_t(&bands)[6], int64_t band, int64_t value) {
        return band < 1 || band > 5 || (value > bands[band - 1] && value <= bands[band]);
    };
    const int64_t level = call.Number("playerLevelMax"), force = call.Number("corpsForceMax");
    Search(server, call, "scoutSearchList", [&](const Json& person) {
        if (!name.empty()) return person["userName"].AsText().find(name) != std::string::npos;
        return isIn(LEVELS, level, person["playerLevel"].AsLong()) &&
               isIn(FORCES, force, person["corpsForce"].AsLong());
    });
}

Json Scouted(GameServer& server) {
    Json list = Json::MakeArray();
    for (auto& id : server.State()["scouted"].Items()) {
        const Json person = People::Find(server, id.AsLong());
        list.Add(Object(
            {{"applyId", id}, {"memberList", Member(server, person)}, {"createDate", person["scoutedAt"].AsText()}}));
    }
    return list;
}
void AddScout(GameServer& server, int64_t userId) {
    Json all = server.State()["scouted"] ? server.State()["scouted"] : Json::MakeArray();
    all.Add(userId);
    server.Keep("scouted", std::move(all));
    ChangeOwn(server, {{WAITS, {}}});
    People::Change(server, userId, {{"scoutFlg", 1}, {"scoutedAt", server.Now().ToText()}});
}
void Scout(GameServer& server, Call& call) {
    const int64_t userId = call.Number("userId");
    if (!Leads(server)) return call.Refuse(eRefusal::POST_CHANGED);
    if (static_cast<int64_t>(server.State()["scouted"].Count()) >= OFFERS) return call.Refuse(eRefusal::OFFERS_FULL);
    AddScout(server, userId);
    call.Set("applyId", userId);
}
void ScoutMany(GameServer& server, Call& call) {
    if (!Leads(server)) return call.Refuse(eRefusal::POST_CHANGED);
    Json taken = Json::MakeArray();
    for (int64_t userId : call.Numbers("userIdList")) {
        if (static_cast<int64_t>(server.State()["scouted"].Count()) >= OFFERS) break;
        AddScout(server, userId);
        taken.Add(Object({{"userId", userId}}));
    }
    Set(*call.reply,
        {{"scoutEntryList", Scouted(server)}, {"applyScoutList", taken}, {"gvgEventType", EventType(server)}});
}
// The server chooses whom to ask.
void ScoutAnybody(GameServer& server, Call& call) {
    constexpr size_t MOST = 5;
    if (static_cast<int64_t>(server.State()["scouted"].Count()) >= OFFERS) return call.Refuse(eRefusal::ALL_OFFERED);
    Json asked = Json::MakeArray();
    for (auto& person : People::All(server)) {
        const int64_t userId = person["userId"].AsLong();
        if (person["guildId"].AsLong() != 0 || IsScouted(server, userId)) continue;
        if (asked.Count() == MOST || static_cast<int64_t>(server.State()["scouted"].Count()) >= OFFERS) break;
        AddScout(server, userId);
        Json& one =
            asked.Add(Object({{"mCharaId", person["chara"]}, {"lastAccessDate", People::SeenLast(server, person)}}));
        for (const char* key : {"userId", "userName", "playerLevel", "openId", "corpsForce", "level"})
            one.Set(key, person[key]);
    }
    call.Set("scoutEntryList", std::move(asked));
}
// Those asked by a full guild could not come.
ServerRules::Rule WithRoom(ServerRules::Rule ask) {
    return [ask = std::move(ask)](GameServer& server, Call& call) {
        if (IsFull(server, OwnGuild(server))) return call.Refuse(eRefusal::GUILD_FULL);
        ask(server, call);
    };
}
void EndScout(GameServer& server, int64_t userId) {
    Json rest = Json::MakeArray();
    for (auto& id : server.State()["scouted"].Items())
        if (id.AsLong() != userId) rest.Add(id);
    server.Keep("scouted", std::move(rest));
    People::Change(server, userId, {{"scoutFlg", 0}});
}
void Withdraw(GameServer& server, Call& call) {
    const int64_t applyId = call.Number("applyId");
    if (!IsScouted(server, applyId)) return call.Refuse(eRefusal::REQUEST_GONE);
    EndScout(server, applyId);
}

// --- Who wants to join

// A guild that the player has begun is founded when the first one comes.
void Come(GameServer& server, int64_t userId) {
    const int64_t own = OwnGuild(server);
    const std::string now = server.Now().ToText();
    if (own > ALONE && !Guild(server, own)["aggregationDt"] && People::Members(server, own).empty())
        ChangeGuild(server, own, {{"aggregationDt", now}});
    EndScout(server, userId);
    People::Change(server, userId, {{"guildId", own}, {"post", COMRADE}, {"cameAt", now}});
}
Json Applications(GameServer& server) {
    const int32_t most = 3 + (server.Now() - server.Began()).Days();  // each day brings another one
    Json list = Json::MakeArray();
    int32_t seen = 0;
    for (auto& person : People::All(server)) {
        if (person["guildId"].AsLong() != 0 && !person["applied"]) continue;
        if (++seen > most) break;
        if (person["applied"].AsLong()) continue;  // answered
        list.Add(Object({{"entryList", Object({{"applyId", person["userId"]},
                                               {"applyMsg", "仲間に入れてください！"},
                                               {"memberList", Member(server, person)}})},
                         {"guildStandardInfo", Standard(server, GuildOf(person))}}));
    }
    return list;
}
void AnswerApplication(GameServer& server, Call& call) {
    constexpr int64_t PERMIT = 2;
    if (!Leads(server)) return call.Refuse(eRefusal::POST_CHANGED);
    const int64_t userId = call.Number("applyId");
    const Json open = Applications(server);
    if (std::ranges::none_of(open.Items(), [&](auto& one) { return one["entryList"]["applyId"].AsLong() == userId; }))
        return call.Refuse(eRefusal::REQUEST_GONE);
    const bool comes = call.Number("acceptStatus") == PERMIT;
    if (comes && IsFull(server, OwnGuild(server))) return call.Refuse(eRefusal::GUILD_FULL);
    People::Change(server, userId, {{"applied", 1}});
    if (comes) Come(server, userId);
    ShowMembers(server, call);
}

void RefuseApplications(GameServer& server, Call& call) {
    if (!Leads(server)) return call.Refuse(eRefusal::POST_CHANGED);
    for (int64_t userId : call.Numbers("applyId")) People::Change(server, userId, {{"applied", 1}});
}

// --- Joining another guild

void Join(GameServer& server, Call& call) {
    constexpr int64_t AT_ONCE = 2;
    const int64_t guildId = call.Number("guildId");
    const Json guild = Guild(server, guildId);
    if (!guild || People::Members(server, guildId).empty()) return call.Refuse(eRefusal::GUILD_GONE);
    if (IsFull(server, guildId)) return call.Refuse(eRefusal::GUILD_FULL);
    const bool joins = guild["requestStatus"].AsLong() == AT_ONCE;
    call.Set({{"autoJoinFlg", int64_t(joins)}, {"applyId", guildId}});
    if (joins) return Enter(server, guildId);
    Json all = server.State()["appliedGuilds"] ? server.State()["appliedGuilds"] : Json::MakeArray();
    all.Add(guildId);
    server.Keep("appliedGuilds", std::move(all));
    ChangeOwn(server, {{"goes", int64_t(Members(server, OwnGuild(server)).size() > 1)}});  // the game has asked him
}
void WithdrawApplication(GameServer& server, Call& call) {
    const int64_t applyId = call.Number("applyId");
    Json rest = Json::MakeArray();
    for (auto& id : server.State()["appliedGuilds"].Items())
        if (id.AsLong() != applyId) rest.Add(id);
    if (rest.Count() == server.State()["appliedGuilds"].Count()) return call.Refuse(eRefusal::REQUEST_GONE);
    server.Keep("appliedGuilds", std::move(rest));
}

// --- Looking for one

Json Leader(GameServer& server, int64_t guildId) {
    const auto members = Members(server, guildId);
    return members.empty() ? Json::MakeObject()
                           : People::Card(server, members[0]["chara"].AsLong(), members[0]["level"].AsLong());
}
// Those that fit best come first; 0: not at all.
void TellGuilds(GameServer& server, Call& call, const char* list, const std::function<int64_t(const Json&)>& fits) {
    constexpr size_t MOST = 20;
    std::vector<std::pair<int64_t, int64_t>> fitting;
    Json found = Json::MakeArray(), waiting = Json::MakeArray();
    const auto applied = server.State()["appliedGuilds"].Items();
    for (auto& guild : AllGuilds(server)) {
        const int64_t id = guild["guildId"].AsLong();
        const bool waits = std::ranges::any_of(applied, [id](auto& one) { return one.AsLong() == id; });
        if (waits)
            waiting.Add(Object(
                {{"entryList",
                  Object({{"applyId", id},
                          {"memberList", Object({{"userList", Object({{"leaderCharaList", Leader(server, id)}})}})}})},
                 {"guildStandardInfo", Standard(server, id)}}));
        else if (const int64_t fit = fits(guild); id != OwnGuild(server) && fit > 0)
            fitting.emplace_back(fit, id);
    }
    std::ranges::stable_sort(fitting, std::greater(), &std::pair<int64_t, int64_t>::first);
    fitting.resize(std::min(fitting.size(), MOST));
    for (auto [fit, id] : fitting)
        found.Add(Object({{"guildStandardInfo", Standard(server, id)}, {"leaderCharaList", Leader(server, id)}}));
    call.Set({{list, found}, {"guildEntryList", waiting}, {"gvgEventType", EventType(server)}});
}
void SearchGuild(GameServer& server, Call& call) {
    const std::string name = call.Text("guildName");
    TellGuilds(server, call, "guildSearchList", [&](const Json& guild) -> int64_t {
        if (!name.empty()) return guild["guildName"].AsText().find(name) != std::string::npos;
        int64_t wishes = 0, met = 0;
        const auto wish = [&](int64_t wanted, bool isMet) { wishes += wanted > 0, met += wanted > 0 && isMet; };
        for (const char* key : {"gvgRank", "moodType", "wantedType", "gvgDtType1", "gvgDtType2"})
            wish(call.Number(key), guild[key].AsLong() == call.Number(key));
        const int64_t joins = call.Number("requestStatus");  // 3: either way
        wish(joins, (guild["requestStatus"].AsLong() & joins) != 0);
        return wishes == 0 ? 1 : met;
    });
}
void Advise(GameServer& server, Call& call) {
    const int64_t turn = server.State()["advised"].AsLong();
    server.Keep("advised", turn + 1);
    constexpr int64_t USED_TO_IT = 20, EXPERIENCED = 50;
    const int64_t level = Belongings::Figure(server, "playerLevel"),
                  wanted = 1 + (level >= USED_TO_IT) + (level >= EXPERIENCED);
    TellGuilds(server, call, "guildSearchAdvice1List", [turn, wanted](const Json& guild) -> int64_t {
        constexpr int64_t SHARES = 3;
        if ((guild["guildId"].AsLong() + turn) % SHARES != 0) return 0;
        return guild["wantedType"].AsLong() == wanted ? 2 : 1;
    });
}

// --- What the others decide

void Wait(GameServer& server, Call&) {
    ChangeOwn(server, {{WAITS, server.Now().Date().ToText()}});
    ChangeGuild(server, OwnGuild(server), {{"requestStatus", 1}});
    server.Keep("appliedGuilds", {});
}
void FoundGuild(GameServer& server) {
    size_t founders = 7;
    for (auto& person : People::All(server))
        if (founders > 0 && person["guildId"].AsLong() == 0 && !person["applied"])
            Come(server, person["userId"].AsLong()), --founders;
    ChangeOwn(server, {{WAITS, {}}, {"founded", 1}});
}
}  // namespace

int64_t GuildState::Applicants(GameServer& server) {
    return OwnGuild(server) != 0 && Leads(server) ? static_cast<int64_t>(Applications(server).Count()) : 0;
}

void GuildState::LetOthersJoin(GameServer& server) {
    WarDay::CatchUp(server);  // who comes has not fought there yet
    if (const auto phase = WarDay::Phase(server, WarDay::Current(server));
        phase == WarDay::BATTLE || phase == WarDay::TOTALING)
        return;
    constexpr int64_t HOUR = 3600;
    CatchUp(server, "guild offers", HOUR, [&](Dice& dice, DateTime) {
        if (server.State()["scouted"].Count() + server.State()["appliedGuilds"].Count() == 0) return;
        if (server.State()["scouted"].Count() > 0) {
            const int64_t userId = server.State()["scouted"][0].AsLong();
            EndScout(server, userId);
            if (!IsFull(server, OwnGuild(server)) && dice.Roll(4) > 0) Come(server, userId);
        }
        const Json applied = server.State()["appliedGuilds"];
        if (applied.Count() == 0) return;
        // A leader who has found members since is not taken from them: he asks nobody any more.
        if (Members(server, OwnGuild(server)).size() > 1 && Own(server)["post"].AsLong() == BOSS &&
            !Own(server)["goes"].AsLong())
            return server.Keep("appliedGuilds", {});
        Enter(server, applied.Items().back().AsLong());  // whom he has asked last
        ChangeOwn(server, {{"takenIn", server.Now().ToText()}});
    });
    const auto since = DateTime::Parse(Own(server)[WAITS].AsText());
    if (since && *since < server.Now().Date()) FoundGuild(server);
}

void GuildJoinRules(ServerRules& rules) {
    rules.Answer({
        {"/Guild/searchRandomSolo",
         [](auto& server, auto& call) { Search(server, call, "soloList", [](auto&) { return true; }); }},
        {"/Guild/searchScout", SearchScout},
        {"/Guild/getScoutEntryList",
         [](auto& server, auto& call) {
             call.Set({{"scoutEntryList", Scouted(server)}, {"gvgEventType", EventType(server)}});
         }},
        {"/Guild/applyScout", WithRoom(Scout)},
        {"/Guild/applyScoutMulti", WithRoom(ScoutMany)},
        {"/Guild/applyScoutRandomSolo", WithRoom(ScoutAnybody)},
        {"/Guild/applyScoutCancel", Withdraw},
        {"/Guild/getGuildAcceptList",
         [](auto& server, auto& call) {
             if (!Leads(server)) return call.Refuse(eRefusal::POST_CHANGED);
             call.Set({{"guildAcceptList", Applications(server)}, {"gvgEventType", EventType(server)}});
         }},
        {"/Guild/acceptGuild", WarDay::InPeace(AnswerApplication)},
        {"/Guild/applyGuildReject", RefuseApplications},
        {"/Guild/applyGuild", WarDay::InPeace(Join)},
        {"/Guild/applyGuildCancel", WithdrawApplication},
        {"/Guild/searchGuild", SearchGuild},
        {"/Guild/searchGuildAdvice", Advise},
        {"/Guild/applyAggregation", Wait},
        {"/Guild/applyAggregationCancel",
         [](auto& server, auto&) {
             ChangeOwn(server, {{WAITS, {}}});
         }},
    });
    rules.After("/User/getUserData", [](auto& server, auto& call) {
        if (Own(server)[WAITS]) call.Set("applyAggregationFlg", 1);  // inviting this player ends the wish
    });
    rules.After("/Guild/getGuildInfo", [](auto& server, auto& call) {
        if ((*call.reply)["guildId"].AsLong() != OwnGuild(server)) return;
        if (Leads(server)) call.Set("applyEntryCount", static_cast<int64_t>(Applications(server).Count()));
        if (Own(server)[WAITS]) call.Set("applyAggregationFlg", 1);
        if (!Own(server)["founded"] || call.Number("guildId") != 0) return;  // he hears of it once, on its own page
        call.Set({{"guildFormationFlg", 1}, {"stayConfFlg", 1}});
        ChangeOwn(server, {{"founded", {}}});
    });
}

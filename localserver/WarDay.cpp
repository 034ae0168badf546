// The course of a guild's battles: when they begin, how they go on, and what is known of them afterwards.
#include "localserver/WarDay.h"

#include <algorithm>
#include <set>

#include "engine/base/Number.h"
#include "localserver/GuildLeagueRules.h"
#include "localserver/GuildState.h"
#include "localserver/Moves.h"

using namespace GuildState;
using namespace GuildLeagues;

namespace {
using Call = ServerCall;
using enum WarDay::eResult;
constexpr int64_t BEGINS_AFTER = 60, LASTS = WarDay::MINUTES * 60;  // seconds
constexpr const char *ANNOUNCED = "warAt", *PAST = "wars", *PAST_OF = "warsOf";

void Keep(GameServer& server, Json war) { server.Keep("war", std::move(war)); }

// --- One battle

int64_t Result(const Json& war) {
    const int64_t own = war["own"].AsLong(), rival = war["rival"].AsLong();
    return own > rival ? WIN : own < rival ? LOSE : DRAW;
}
// Each guild fights once at noon and once in the evening, also when it has changed its time since, or met the player's:
// those that have done so in that half of the day.
std::set<int64_t> WhoFought(GameServer& server, DateTime start) {
    const std::string hour = start.ToText().substr(0, std::string_view("2026-06-17 12").size()),
                      now = server.Now().ToText();
    std::set<int64_t> guilds;
    const auto add = [&](const Json& war) {
        const std::string& begun = war["start"].AsText();
        if (!war["practice"] && begun.starts_with(hour) && begun <= now)
            guilds.insert({WarDay::GuildOf(server, war), war["enemy"].AsLong()});
    };
    for (auto& war : server.State()[PAST].Items()) add(war);
    add(WarDay::Current(server));
    return guilds;
}
// Against one of those whose level is next to that of the player's guild.
int64_t Rival(GameServer& server, int64_t no, DateTime start) {
    constexpr size_t NEAR = 12;
    const int64_t own = OwnGuild(server), level = Guild(server, own)["guildRank"].AsLong();
    auto guilds = People::Guilds(server);
    std::map<int64_t, int64_t> members;
    for (auto& person : People::All(server)) ++members[person["guildId"].AsLong()];
    std::erase_if(guilds, [&, fought = WhoFought(server, start)](auto& guild) {
        constexpr int64_t ENOUGH = 17;  // for every place before the boss
        const int64_t id = guild["guildId"].AsLong();
        return id == own || members[id] < ENOUGH || fought.contains(id);
    });
    std::ranges::stable_sort(guilds, {},
                             [level](auto& guild) { return std::abs(guild["guildRank"].AsLong() - level); });
    return guilds[static_cast<size_t>(no * 7) % std::min(NEAR, guilds.size())]["guildId"].AsLong();
}
Json StartAt(GameServer& server, DateTime start) {
    const int64_t no = 1 + static_cast<int64_t>(server.State()[PAST].Count()), own = OwnGuild(server),
                  opponent = GuildLeagues::InFinals(server, start).opponent,
                  enemy = opponent > 0 ? opponent : Rival(server, no, start);
    Json war = Object({{"guild", own},
                       {"no", no},
                       {"ymd", DayNumber(start)},
                       {"round", int64_t(start.Hour() < 16 ? 1 : 2)},
                       {"enemy", enemy},
                       {"start", start.ToText()},
                       {"end", start.AddSeconds(LASTS).ToText()}});
    for (auto [side, guild] : {std::pair{"own", own}, {"rival", enemy}})
        for (const char* points : {"", "Max"}) war.Set(side + std::string(points), WarDay::PointsOf(server, guild));
    Keep(server, war);
    return war;
}
void NoteVictory(GameServer& server, const Json& war) {
    if (war["practice"]) return;
    server.Keep(WarDay::WON_LAST, war["result"].AsLong() == WIN ? Json(int64_t(1)) : Json());
}
// Once it is over its result is known, and who fought, which is asked for longer than its log is kept.
void Finish(GameServer& server) {
    WarDay::LetOthersFight(server);
    Json war = WarDay::Current(server);
    if (war["result"] || WarDay::Phase(server, war) < WarDay::TOTALING) return;
    if (!war["practice"]) {  // whom others stand in for
        war.Set("proxy", Own(server)["proxy"].AsLong());
        ChangeOwn(server, {{"proxy", 0}});
    }
    war.Set("post", Own(server)["post"]);
    if (war["practice"] && !WarDay::TookPart(war)) return Keep(server, {});  // nobody wanted it
    if (!war["log"]) WarDay::FightItOut(server, war, WarDay::WinsWithoutHim(server, war));
    std::set<int64_t> ids;
    for (auto& line : war["log"].Items()) ids.insert(line["USER_ID"].AsLong());
    if (WarDay::TookPart(war)) ids.insert(server.UserId());
    Json fighters = Json::MakeArray();
    for (int64_t id : ids) fighters.Add(id);
    // It ends before its time when a guild has nothing left.
    if (const DateTime counted = server.Now().AddSeconds(-WarDay::COUNTED);
        WarDay::Phase(server, war) == WarDay::RESULT && counted < WarDay::Time(war, "end"))
        war.Set("end", counted.ToText());
    Set(war, {{"result", Result(war)}, {"fighters", std::move(fighters)}, {"noted", 1}});
    NoteVictory(server, war);
    Keep(server, war);
}

// --- One after the other

// Of the player's guild, the oldest first.
std::vector<const Json*> Past(GameServer& server) {
    std::vector<const Json*> wars;
    for (auto& war : server.State()[PAST].Items())
        if (WarDay::GuildOf(server, war) == OwnGuild(server)) wars.push_back(&war);
    return wars;
}
// Each battle begins at its time, wherever the player is, and the one before it belongs to the past. Of a long absence
// those of the last days follow upon the first, for which he may have entered himself: nobody asks for the others. The
// next one to come.
constexpr double KNOWN_DAYS = 2;
DateTime FightFrom(GameServer& server, DateTime start, DateTime until) {
    const Json guild = Guild(server, OwnGuild(server));
    while (start <= until) {
        if (const Json war = WarDay::Current(server)) {
            if (WarDay::Phase(server, war) != WarDay::RESULT) return start;  // they fight already
            WarDay::Conclude(server);
        }
        StartAt(server, start);
        Finish(server);
        start = WarDay::Next(server, guild, std::max(start.AddSeconds(LASTS), server.Now().AddDays(-KNOWN_DAYS)));
    }
    return start;
}
void FightUntil(GameServer& server, DateTime until) {
    Finish(server);
    if (const auto start = DateTime::Parse(server.State()[ANNOUNCED].AsText()); start && *start <= until)
        WarDay::Announce(server, FightFrom(server, *start, until));
}
// Before the player came his guild has fought, too, unless it is new.
void Remember(GameServer& server) {
    const int64_t own = OwnGuild(server);
    if (own == 0 || server.State()[PAST_OF].AsLong() == own) return;
    Json past = Json::MakeArray();
    for (auto& war : server.State()[PAST].Items())
        if (war["guild"]) past.Add(war);  // those of earlier servers do not say whose they are
    server.Keep(PAST, std::move(past));
    server.Keep(PAST_OF, own);
    Keep(server, {});
    if (own > ALONE && Past(server).empty()) return;
    DateTime from = server.Now().AddDays(-KNOWN_DAYS);
    if (const auto before = Past(server); !before.empty()) from = std::max(from, WarDay::Time(*before.back(), "start"));
    const Json won = server.State()[WarDay::WON_LAST];
    // What was announced to him since he came is fought in its turn.
    const DateTime over = server.Now().AddSeconds(-LASTS - WarDay::COUNTED),
                   announced = DateTime::Parse(server.State()[ANNOUNCED].AsText()).value_or(server.Now());
    // These go as they were told before he came, here and of the others (WarDay::Battles).
    const auto told = WarDay::Battles(server, own, from.Date(), server.Now());
    const Json guild = Guild(server, own);
    for (DateTime start = from; (start = WarDay::Next(server, guild, start)) <= over && start < announced;) {
        StartAt(server, start);
        for (auto& battle : told)
            if (battle.start.Date() == start.Date() && battle.start.Hour() == start.Hour())
                WarDay::Fought(server, Object({{"told", battle.taken}, {"toldResult", battle.result}}));
        WarDay::Conclude(server);
    }
    server.Keep(WarDay::WON_LAST, won);
}
}  // namespace

void WarDay::Conclude(GameServer& server, bool isTold) {
    Finish(server);
    Json war = Current(server);
    if (!war) return;
    if (!war["noted"]) NoteVictory(server, war);  // earlier servers did it only now
    Pay(server, war, isTold);
    Json past = Json::MakeArray();
    for (Json one : server.State()[PAST].Items()) {  // only those of today and yesterday are ever shown again
        if (one["ymd"].AsLong() < DayNumber(Time(war, "start").AddDays(-1))) one.Set("log", {});
        past.Add(std::move(one));
    }
    war.Set("battle", {});
    past.Add(std::move(war));
    server.Keep(PAST, std::move(past));
    Keep(server, {});
}

Json WarDay::Current(GameServer& server) { return server.State()["war"]; }
int64_t WarDay::GuildOf(GameServer& server, const Json& war) {
    return war["guild"] ? war["guild"].AsLong() : OwnGuild(server);
}
std::string WarDay::EnemyName(GameServer& server, const Json& war) {
    return (war["practice"] ? "練習：" : "") + Guild(server, war["enemy"].AsLong())["guildName"].AsText();
}
Json WarDay::Of(GameServer& server, int64_t guildId, DateTime start) {
    const std::string text = start.ToText();
    const auto fits = [&](const Json& war) {
        return war["result"] && war["start"].AsText() == text && GuildOf(server, war) == guildId;
    };
    if (const Json& war = server.State()["war"]; fits(war)) return war;
    for (auto& war : server.State()[PAST].Items())
        if (fits(war)) return war;
    return {};
}
std::vector<Json> WarDay::Over(GameServer& server) {
    Remember(server);
    std::vector<Json> wars;
    for (const Json* war : Past(server)) wars.push_back(*war);
    if (const Json war = Current(server); war["result"] && Phase(server, war) != TOTALING) wars.push_back(war);
    return wars;
}
Json WarDay::Last(GameServer& server) {
    Remember(server);
    if (const Json war = Current(server); war["result"] && Phase(server, war) != TOTALING) return war;
    const auto past = Past(server);
    return past.empty() ? Json() : *past.back();
}
const Json* WarDay::Find(GameServer& server, int64_t ymd, int64_t round) {
    Remember(server);
    const auto past = Past(server);
    // The last: earlier servers gave what was begun in the lobby the day's own numbers.
    const auto found = std::find_if(past.rbegin(), past.rend(), [&](const Json* war) {
        return (*war)["ymd"].AsLong() == ymd && (*war)["round"].AsLong() == round;
    });
    return found == past.rend() ? nullptr : *found;
}

// --- How far the day is

Json WarDay::Begin(GameServer& server) {
    CatchUp(server);
    if (const Json war = Current(server)) return war;
    // A match of the finals is waited for, and an announced battle so near that another would still go on.
    const auto announced = DateTime::Parse(server.State()[ANNOUNCED].AsText());
    const DateTime soon = server.Now().AddSeconds(BEGINS_AFTER);
    if (announced &&
        (*announced <= soon.AddSeconds(LASTS + COUNTED) || GuildLeagues::InFinals(server, *announced).opponent > 0)) {
        // Not later in the same half-day, for which its leader may have set another time since.
        Announce(server, Next(server, Guild(server, OwnGuild(server)), announced->AddSeconds(2 * LASTS)));
        return StartAt(server, *announced);
    }
    // It follows upon the two that every day has.
    const int64_t today = DayNumber(soon), practised = std::ranges::count_if(Past(server), [&](const Json*war) {
                                               return (*war)["practice"] && (*war)["ymd"].AsLong() == today;
                                           });
    StartAt(server, soon);
    Fought(server, Object({{"practice", 1}, {"round", std::ssize(HOURS) + 1 + practised}}));
    return Current(server);
}
static bool Practises(GameServer& server) {
    const Json& war = server.State()["war"];
    return war["practice"] && !war["result"];
}
bool WarDay::IsStoodInFor(GameServer& server) {
    return (Practises(server) ? Current(server) : Own(server))["proxy"].AsLong() > 0;
}
void WarDay::StandInFor(GameServer& server, bool wanted) {
    CatchUp(server);
    const int64_t proxy = wanted;
    const bool practises = Practises(server);
    if (practises) Fought(server, Object({{"proxy", proxy}}));
    if (wanted || !practises) ChangeOwn(server, {{"proxy", proxy}});
}
void WarDay::Announce(GameServer& server, DateTime start) {
    if (server.State()[ANNOUNCED].AsText() == start.ToText()) return;
    server.Keep(ANNOUNCED, start.ToText());  // it also begins when the server has rested meanwhile
}
DateTime WarDay::AnnounceNext(GameServer& server) {
    // Not while they still practise: its leader may have set an earlier time since.
    const DateTime next =
        Next(server, Guild(server, OwnGuild(server)), std::max(server.Now(), Time(Current(server), "end")));
    // Its leader may have set a time that has passed today: what was announced stays.
    const auto announced = DateTime::Parse(server.State()[ANNOUNCED].AsText());
    if (announced && *announced > server.Now() && *announced < next.AddHours(-1)) return *announced;
    Announce(server, next);
    return next;
}
void WarDay::CatchUp(GameServer& server) {
    Remember(server);
    for (const DateTime now = server.Now();; GuildLeagues::EndTerm(server)) {
        const DateTime end = GuildLeagues::TermEnd(server);
        FightUntil(server, std::min(end, now));
        const auto phase = Phase(server, Current(server));  // what goes on belongs to the term in which it began
        if (end > now || phase == BATTLE || phase == TOTALING) return;
    }
}
void WarDay::Leave(GameServer& server) {
    CatchUp(server);
    if (Current(server)["result"]) Conclude(server);
    Keep(server, {});
}
WarDay::ePhase WarDay::Phase(GameServer& server, const Json& war) {
    if (!war) return NONE;
    const DateTime now = server.Now(), end = Time(war, "end");
    if (now < Time(war, "start")) return WAIT;
    if (now < end && war["own"].AsLong() > 0 && war["rival"].AsLong() > 0) return BATTLE;
    return now < end.AddSeconds(COUNTED) && now >= end ? TOTALING : RESULT;
}
bool WarDay::IsFighting(GameServer& server) { return Phase(server, Current(server)) == BATTLE; }
bool WarDay::HoldsUp(GameServer& server) {
    const Json war = Current(server);
    return IsFighting(server) && (!war["practice"] || war["came"]);
}
ServerRules::Rule WarDay::InPeace(ServerRules::Rule rule) {
    return [rule = std::move(rule)](GameServer& server, Call& call) {
        CatchUp(server);
        if (HoldsUp(server)) return call.Refuse(eRefusal::IN_WAR);
        if (Phase(server, Current(server)) == TOTALING) return call.Refuse(eRefusal::RANKS_UPDATE);
        rule(server, call);
    };
}
void WarDay::Came(GameServer& server) {
    if (Current(server)["came"]) return;
    Fought(server, Object({{"came", 1}}));
    RebuildBattle(server);  // nobody stands in for him any more
}
bool WarDay::WinsWithoutHim(GameServer& server, const Json& war) {
    int64_t told = GuildLeagues::InFinals(server, Time(war, "start")).result;
    if (told == 0) told = war["toldResult"].AsLong();
    return told > 0 ? told == WIN : war["no"].AsLong() % 3 != 0 && Members(server, OwnGuild(server)).size() > 1;
}
void WarDay::Fought(GameServer& server, const Json& values) {
    Json war = Current(server);
    if (!war) return;
    for (size_t i = 0; i < values.Count(); ++i) war.Set(values.Key(i), values[i]);
    Keep(server, std::move(war));
}

// --- Its times

DateTime WarDay::StartOn(DateTime day, bool night, int64_t type) {
    return day.Date().AddMinutes(
        static_cast<double>(HOURS[night] * 60 + (std::clamp<int64_t>(type, 1, 3) - 1) * MINUTES));
}
DateTime WarDay::Next(GameServer& server, const Json& guild, DateTime after) {
    for (DateTime day = after;; day = day.AddDays(1))
        for (bool night : {false, true}) {
            const int64_t type = guild[night ? "gvgDtType2" : "gvgDtType1"].AsLong();
            const DateTime start = StartOn(day, night, IsFinalsDay(server, day) ? IN_FINALS : type);
            if (start > after && !WhoFought(server, start).contains(guild["guildId"].AsLong())) return start;
        }
}
Json WarDay::Times(bool night) {
    Json times = Json::MakeArray();
    for (int64_t slot = 0; slot < 3; ++slot) {
        const std::string hour = ToText(HOURS[night]) + ":";
        times.Add(Object({{"type", slot + 1},
                          {"start", hour + ToTextPadded(slot * MINUTES, 2)},
                          {"end", hour + ToTextPadded(slot * MINUTES + MINUTES - 1, 2)}}));
    }
    return times;
}

// --- What a guild's rank and class bring

int64_t WarDay::Orders(GameServer& server, int64_t guildId) {
    const int64_t rank = Guild(server, guildId)["guildRank"].AsLong();
    int64_t orders = 2;
    for (auto row : server.Table("m_guild_rank_int")) orders += row["TYPE"] == ORDER && row["RANK"] <= rank;
    return orders;
}
int64_t WarDay::OfRank(GameServer& server, int64_t guildId, eOfRank what) {
    const int64_t rank = Guild(server, guildId)["guildRank"].AsLong();
    int64_t percent = 0;
    for (auto row : server.Table("m_guild_rank_int"))
        if (row["TYPE"] == what && row["RANK"] <= rank) percent += row["VALUE"];
    return percent;
}
int64_t WarDay::LevelOfRanksMove(GameServer& server, int64_t guildId) {
    return std::clamp<int64_t>(Guild(server, guildId)["guildRank"].AsLong() / 2, 1, 10);
}
int64_t WarDay::PointsOf(GameServer& server, int64_t guildId) {
    return POINTS * (100 + OfRank(server, guildId, LONGER)) / 100 + OfClass(Guild(server, guildId));
}

// --- What they have won

std::vector<WarDay::Battle> WarDay::Battles(GameServer& server, int64_t guildId, DateTime begin, DateTime end) {
    if (guildId == OwnGuild(server)) Remember(server);
    std::vector<Battle> battles;
    std::set<int64_t> known;  // hours
    const auto hour = [](DateTime at) { return DayNumber(at) * 100 + at.Hour(); };
    const auto add = [&](const Json& war) {
        const int64_t own = GuildOf(server, war), enemy = war["enemy"].AsLong(), result = war["result"].AsLong();
        const DateTime start = Time(war, "start");
        const Json& told = war["told"];
        if (war["practice"] || (guildId != own && (guildId != enemy || told)) || start < begin || start >= end) return;
        known.insert(hour(start));
        if (result == 0) return;
        if (guildId == own)
            battles.push_back({start, result,
                               told ? told.AsLong() : PointsAtFirst(server, war, "rival") - war["rival"].AsLong(),
                               told ? Json() : war["fighters"]});
        else
            battles.push_back({start, result == DRAW ? DRAW : WIN + LOSE - result,
                               PointsAtFirst(server, war, "own") - war["own"].AsLong(), war["fighters"]});
    };
    for (auto& war : server.State()[PAST].Items()) add(war);
    add(server.State()["war"]);
    if (guildId > ALONE) {  // one that he has begun fights also while he is away, once others are there
        auto founded = DateTime::Parse(Guild(server, guildId)["aggregationDt"].AsText());
        if (!founded && !People::Members(server, guildId).empty())  // earlier servers did not always note it
            for (auto& war : server.State()[PAST].Items())
                if (!founded && GuildOf(server, war) == guildId) founded = Time(war, "start");
        if (!founded) return battles;
        begin = std::max(begin, *founded);
    }
    // What lies behind it stays as it was when it rises.
    const int64_t strength = People::Guild(server, guildId)["guildRank"].AsLong() * 6000;
    for (DateTime day = begin.Date(); day < end; day = day.AddDays(1)) {
        constexpr int64_t FEW = 100000, MANY = 520000;
        Dice dice("taken " + ToText(guildId) + " " + ToText((day - server.Began().Date()).Days()));
        for (int32_t at : HOURS) {
            const DateTime start = day.AddHours(at);
            const int64_t points = dice.Roll(FEW, MANY);
            if (start >= begin && start.AddHours(1) < end && !known.contains(hour(start)))
                battles.push_back({start, points > (FEW + MANY) / 2 ? WIN : LOSE, points + strength, {}});
        }
    }
    return battles;
}
int64_t WarDay::PointsAtFirst(GameServer& server, const Json& war, const std::string& side) {
    const Json& noted = war[side + "Max"];  // none in those of earlier servers
    return noted ? noted.AsLong() : PointsOf(server, side == "own" ? GuildOf(server, war) : war["enemy"].AsLong());
}
WarDay::Record WarDay::RecordOf(GameServer& server, int64_t guildId, DateTime begin, DateTime end) {
    Record record;
    for (auto& battle : Battles(server, guildId, begin, std::min(server.Now(), end)))
        record.won += battle.result == WIN, record.lost += battle.result == LOSE, record.taken += battle.taken;
    return record;
}
WarDay::Record WarDay::RecordOf(GameServer& server, int64_t guildId) {
    return RecordOf(server, guildId, server.Began().AddDays(-ROUND_DAYS), server.Now());
}

// A day of guild battles: the lobby, results, logs, decks and the tournament. The battle itself speaks over a
// connection of its own.
#include <algorithm>
#include <set>

#include "engine/base/Number.h"
#include "localserver/GuildState.h"
#include "localserver/Moves.h"
#include "localserver/RankingRules.h"
#include "localserver/WarDay.h"

using namespace GuildState;

namespace {
using Call = ServerCall;
using enum WarDay::eResult;
constexpr int64_t MEDAL = 24, FESTIVAL_TICKET = 31, TICKET = 247, MAG_STONE = 3, ITEM = 1;
constexpr int64_t BEGINS_AFTER = 60, LASTS = 20 * 60, COUNTED = 20;  // seconds
constexpr int64_t LEAGUES_PLACE = 200302;                            // a background

DateTime Time(const Json& war, const char* which) { return DateTime::Parse(war[which].AsText()).value_or(DateTime()); }
int64_t Day(DateTime at) { return at.Year() * 10000 + at.Month() * 100 + at.Day(); }
void Keep(GameServer& server, Json war) {
    server.State().Set("war", std::move(war));
    server.Save();
}
const Json& Past(GameServer& server) { return server.State()["wars"]; }

// When the player never looked, his guild mostly wins, unless he is all of it.
void FightItOut(GameServer& server, Json& war) {
    WarDay::FightItOut(server, war, war["no"].AsLong() % 3 != 0 && Members(server, OwnGuild(server)).size() > 1);
}
int64_t Result(const Json& war) {
    const int64_t own = war["own"].AsLong(), rival = war["rival"].AsLong();
    return own > rival ? WIN : own < rival ? LOSE : DRAW;
}
bool TookPart(const Json& war) { return war["came"] || war["proxy"].AsLong() > 0; }
// How it ended, and who fought, which is asked for longer than its log is kept.
void Settle(GameServer& server, Json& war) {
    std::set<int64_t> ids;
    for (auto& line : war["log"].Items()) ids.insert(line["USER_ID"].AsLong());
    if (TookPart(war)) ids.insert(server.UserId());
    Json fighters = Json::MakeArray();
    for (int64_t id : ids) fighters.Add(id);
    Set(war, {{"result", Result(war)}, {"fighters", std::move(fighters)}});
}
void Finish(GameServer& server, Json& war) {
    if (war["result"]) return;
    war.Set("proxy", Own(server)["proxy"].AsLong());  // whom others stand in for
    war.Set("post", Own(server)["post"]);
    if (!war["log"]) FightItOut(server, war);
    ChangeOwn(server, {{"proxy", int64_t(0)}});
    Settle(server, war);
    Keep(server, war);
}

// Against one of those whose level is next to that of the player's guild.
Json MakeWar(GameServer& server, int64_t no, DateTime start) {
    constexpr size_t NEAR = 12;
    const int64_t own = OwnGuild(server), level = Guild(server, own)["guildRank"].AsLong();
    auto guilds = People::Guilds(server);
    std::map<int64_t, int64_t> members;
    for (auto& person : People::All(server)) ++members[person["guildId"].AsLong()];
    std::erase_if(guilds, [&](auto& guild) {
        constexpr int64_t ENOUGH = 17;  // for every place before the boss
        return guild["guildId"].AsLong() == own || members[guild["guildId"].AsLong()] < ENOUGH;
    });
    std::ranges::stable_sort(guilds, {},
                             [level](auto& guild) { return std::abs(guild["guildRank"].AsLong() - level); });
    const size_t place = static_cast<size_t>(no * 7) % std::min(NEAR, guilds.size());
    return Object({{"no", no},
                   {"ymd", Day(start)},
                   {"round", int64_t(start.Hour() < 16 ? 1 : 2)},
                   {"enemy", guilds[place]["guildId"]},
                   {"start", start.ToText()},
                   {"end", start.AddSeconds(LASTS).ToText()},
                   {"own", WarDay::PointsOf(server, own)},
                   {"rival", WarDay::PointsOf(server, guilds[place]["guildId"].AsLong())}});
}
constexpr const char* ANNOUNCED = "warAt";
// Before the player came his guild has fought, too, unless it is new: two days, the last one at the end. The announced
// battle is still to come, or has come while he was away.
void Remember(GameServer& server) {
    const int64_t own = OwnGuild(server);
    if (Past(server) && server.State()["warsOf"].AsLong() == own) return;
    const DateTime now = server.Now(),
                   day = std::min(now, DateTime::Parse(server.State()[ANNOUNCED].AsText()).value_or(now));
    Json past = Json::MakeArray();
    int64_t no = 1;
    for (int32_t ago : {2, 2, 1, 1}) {
        if (own > ALONE) break;
        const DateTime start = WarDay::StartOn(Guild(server, own), day.AddDays(-ago), no % 2 == 0);
        Json war = MakeWar(server, no++, start);
        FightItOut(server, war);
        Settle(server, war);
        past.Add(std::move(war));
    }
    server.State().Set("wars", std::move(past));
    server.State().Set("warsOf", own);
    Keep(server, {});
}
Json StartAt(GameServer& server, DateTime start) {
    Json war = MakeWar(server, 1 + static_cast<int64_t>(Past(server).Count()), start);
    if (const int64_t rival = Contest::OpponentInFinals(server, start))
        Set(war, {{"enemy", rival}, {"rival", WarDay::PointsOf(server, rival)}});
    Keep(server, war);
    return war;
}
Json Rewards(GameServer& server, const Json& war);
Json RewardOfTheBest(GameServer& server, const Json& war);
// Its rewards are given, and it belongs to the past.
void Conclude(GameServer& server, Json war) {
    Finish(server, war);
    for (const Json& rewards : {Rewards(server, war), RewardOfTheBest(server, war)})
        for (auto& reward : rewards.Items())
            if (reward["count"].AsLong() > 0) Belongings::AddReward(server, reward);
    server.State().Set(WarDay::WON_LAST, war["result"].AsLong() == WIN ? Json(int64_t(1)) : Json());
    Json past = Json::MakeArray();
    for (Json one : Past(server).Items()) {  // only those of today and yesterday are ever shown again
        if (one["ymd"].AsLong() < Day(Time(war, "start").AddDays(-1))) one.Set("log", {});
        past.Add(std::move(one));
    }
    war.Set("battle", {});
    past.Add(std::move(war));
    server.State().Set("wars", std::move(past));
    Keep(server, {});
}
}  // namespace

// --- How far the day is

Json WarDay::Current(GameServer& server) { return server.State()["war"]; }
Json WarDay::Of(GameServer& server, DateTime start) {
    const std::string text = start.ToText();
    if (const Json war = Current(server); war["result"] && war["start"].AsText() == text) return war;
    for (auto& war : Past(server).Items())
        if (war["start"].AsText() == text) return war;
    return {};
}
std::vector<Json> WarDay::Over(GameServer& server) {
    if (OwnGuild(server) == 0) return {};
    Remember(server);
    std::vector<Json> wars = Past(server).Items();
    if (const Json war = Current(server); war["result"]) wars.push_back(war);
    return wars;
}
Json WarDay::Begin(GameServer& server) {
    CatchUp(server);
    Remember(server);
    if (const Json war = Current(server)) return war;
    // With an announced one so near that another would still go on, that one is waited for.
    const auto announced = DateTime::Parse(server.State()[ANNOUNCED].AsText());
    const DateTime soon = server.Now().AddSeconds(BEGINS_AFTER);
    if (!announced || *announced > soon.AddSeconds(LASTS + COUNTED)) return StartAt(server, soon);
    server.State().Set(ANNOUNCED, {});
    return StartAt(server, *announced);
}
void WarDay::Announce(GameServer& server, DateTime start) {
    if (server.State()[ANNOUNCED].AsText() == start.ToText()) return;
    server.State().Set(ANNOUNCED, start.ToText());
    server.Save();  // it also begins when the server has rested meanwhile
}
static void BeginAnnounced(GameServer& server) {
    const auto start = DateTime::Parse(server.State()[ANNOUNCED].AsText());
    if (!start || server.Now() < *start) return;
    Remember(server);
    server.State().Set(ANNOUNCED, {});
    if (const Json war = WarDay::Current(server)) {
        if (WarDay::Phase(server, war) != WarDay::RESULT) return;  // they fight already
        Conclude(server, war);
    }
    StartAt(server, *start);
}
void WarDay::CatchUp(GameServer& server) {
    BeginAnnounced(server);
    LetOthersFight(server);
    if (Json war = Current(server); Phase(server, war) == RESULT) Finish(server, war);
}
WarDay::ePhase WarDay::Phase(GameServer& server, const Json& war) {
    if (!war) return NONE;
    const DateTime now = server.Now(), end = Time(war, "end");
    if (now < Time(war, "start")) return WAIT;
    if (now < end && war["own"].AsLong() > 0 && war["rival"].AsLong() > 0) return BATTLE;
    return now < end.AddSeconds(COUNTED) && now >= end ? TOTALING : RESULT;
}
ServerRules::Rule WarDay::InPeace(ServerRules::Rule rule) {
    return [rule = std::move(rule)](GameServer& server, Call& call) {
        constexpr int32_t COUNTING = -20124;
        const auto phase = Phase(server, Current(server));
        if (phase == BATTLE) return call.Refuse(FIGHTING);
        if (phase == TOTALING) return call.Refuse(COUNTING);
        rule(server, call);
    };
}
void WarDay::Came(GameServer& server) {
    if (!Current(server)["came"]) Fought(server, Object({{"came", int64_t(1)}}));
}
void WarDay::Fought(GameServer& server, const Json& values) {
    Json war = Current(server);
    if (!war) return;
    for (size_t i = 0; i < values.Count(); ++i) war.Set(values.Key(i), values[i]);
    Keep(server, std::move(war));
}
DateTime WarDay::StartOn(const Json& guild, DateTime day, bool night) {
    const int64_t type = std::clamp<int64_t>(guild[night ? "gvgDtType2" : "gvgDtType1"].AsLong(), 1, 3);
    return day.Date().AddMinutes((night ? 20 : 12) * 60 + static_cast<double>(type - 1) * 20);
}
Json WarDay::Times(bool night) {
    Json times = Json::MakeArray();
    for (int64_t slot = 0; slot < 3; ++slot) {
        const std::string hour = night ? "20:" : "12:";
        times.Add(Object({{"type", slot + 1},
                          {"start", hour + ToTextPadded(slot * 20, 2)},
                          {"end", hour + ToTextPadded(slot * 20 + 19, 2)}}));
    }
    return times;
}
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
    return POINTS * (100 + OfRank(server, guildId, LASTS_LONGER)) / 100;
}
std::vector<WarDay::Battle> WarDay::Battles(GameServer& server, int64_t guildId, DateTime begin, DateTime end) {
    const int64_t own = OwnGuild(server);
    if (guildId == own) Remember(server);
    std::vector<Battle> battles;
    std::set<int64_t> known;  // hours
    const auto hour = [](DateTime at) { return Day(at) * 100 + at.Hour(); };
    const auto add = [&](const Json& war) {
        const int64_t enemy = war["enemy"].AsLong(), result = war["result"].AsLong();
        const DateTime start = Time(war, "start");
        if ((guildId != own && guildId != enemy) || start < begin || start >= end) return;
        known.insert(hour(start));
        if (result == 0) return;
        if (guildId == own)
            battles.push_back({start, result, PointsOf(server, enemy) - war["rival"].AsLong(), war["fighters"]});
        else
            battles.push_back({start, result == DRAW ? DRAW : WIN + LOSE - result,
                               PointsOf(server, own) - war["own"].AsLong(), war["fighters"]});
    };
    for (auto& war : Past(server).Items()) add(war);
    add(server.State()["war"]);
    if (guildId > ALONE) return battles;
    // What lies behind it stays as it was when it rises.
    const int64_t strength = People::Guild(server, guildId)["guildRank"].AsLong() * 6000;
    for (DateTime day = begin.Date(); day < end; day = day.AddDays(1)) {
        constexpr int64_t FEW = 100000, MANY = 420000;
        Dice dice("taken " + ToText(guildId) + " " + ToText((day - server.Began().Date()).Days()));
        for (int32_t at : {12, 20}) {
            const DateTime start = day.AddHours(at);
            const int64_t points = dice.Roll(FEW, MANY);
            if (start >= begin && start.AddHours(1) < end && !known.contains(hour(start)))
                battles.push_back({start, points > (FEW + MANY) / 2 ? WIN : LOSE, points + strength, {}});
        }
    }
    return battles;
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

// --- What the lobby and the results show

namespace {
Json Leader(const Json& member) { return Object({{"mCharaId", member["chara"]}, {"level", member["level"]}}); }

void ShowGuild(GameServer& server, Json& reply, const std::string& side, int64_t guildId, int64_t points) {
    const Json guild = Guild(server, guildId);
    const auto record = Contest::GuildRecord(server, guildId);
    const auto set = [&](const char* key, Json value) { reply.Set(side + key, std::move(value)); };
    set("GuildId", guildId);
    set("GuildName", guild["guildName"]);
    set("EmblemId", guild["emblemId"]);
    set("GuildRank", guild["guildRank"]);
    set("MCharaId", BossChara(server, guildId));
    set("PointMax", WarDay::PointsOf(server, guildId));
    set("Point", points);
    set("HonorData", Honour(server, guild));
    set("PointRank", Contest::GuildRank(server, guildId));
    set("EventVictory", record.won);
    set("EventDefeat", record.lost);
}
Json WhoFights(GameServer& server, int64_t guildId) {
    Json members = Json::MakeArray();
    for (auto& member : Members(server, guildId))
        members.Add(Object({{"userId", member["userId"]},
                            {"userName", member["userName"]},
                            {"postType", member["post"]},
                            {"leaderCharaList", Leader(member)}}));
    return members;
}

// What a member has done that day.
struct Deeds {
    int64_t point, defeat, attack, secretSkill, users, alive, combo;
};
Deeds DeedsTold(const Json& log, int64_t userId) {
    enum { ATTACK = 1, OUGI, ORDER, BOSS_RAID = 6 };  // lines of the log
    Deeds deeds{};
    std::map<int64_t, int64_t> hits;  // of each guild so far
    for (auto& line : log.Items()) {
        const int64_t type = line["TYPE"].AsLong(), defeat = line["COUNT_DEFEAT"].AsLong(),
                      combo = line["COMBO_COUNT"].AsLong();
        const int64_t more = type == ATTACK ? combo - std::exchange(hits[line["GUILD_ID"].AsLong()], combo) : 0;
        if (type == ATTACK && line["USER_ID_RIVAL"].AsLong() == userId) deeds.alive += defeat == 0;
        if (line["USER_ID"].AsLong() != userId) continue;
        deeds.point += line["POINT"].AsLong();
        deeds.defeat += defeat;
        deeds.attack += type == ATTACK || type == BOSS_RAID;
        deeds.secretSkill += type == OUGI || type == ORDER;
        deeds.users += defeat > 0;
        deeds.combo += more;
    }
    return deeds;
}
using Ranked = std::vector<std::pair<Deeds, Json>>;
Ranked RankMembers(GameServer& server, const Json& war, int64_t guildId) {
    Ranked all;
    for (auto& member : Members(server, guildId))
        all.emplace_back(DeedsTold(war["log"], member["userId"].AsLong()), member);
    std::ranges::stable_sort(all, std::greater(), [](auto& one) { return one.first.point; });
    return all;
}

void ShowRanking(Json& reply, const Ranked& own, const Ranked& rivals) {
    static constexpr const char* KEYS[2][9] = {
        {"userId", "userName", "point", "defeat", "attack", "secretSkill", "defeatUserCounter", "countDefenseAlive",
         "combo"},
        {"enemyUserId", "enemyUserName", "enemyPoint", "enemyDefeat", "enemyAttack", "enemySecretSkill",
         "enemyDefeatUserCounter", "enemyCountDefenseAlive", "enemyCombo"}};
    Json list = Json::MakeArray();
    for (size_t i = 0; i < std::max(own.size(), rivals.size()); ++i) {
        Json& row = list.Add(Object({{"rank", int64_t(i + 1)}}));
        for (int32_t side : {0, 1}) {
            const Ranked& all = side == 0 ? own : rivals;
            if (i >= all.size()) continue;
            const auto& [deeds, member] = all[i];
            const Json values[] = {member["userId"],  member["userName"], deeds.point, deeds.defeat, deeds.attack,
                                   deeds.secretSkill, deeds.users,        deeds.alive, deeds.combo};
            for (size_t key = 0; key < std::size(values); ++key) row.Set(KEYS[side][key], values[key]);
            row.Set(side == 0 ? "allyLeaderCharaList" : "enemyLeaderCharaList", Leader(member));
        }
    }
    reply.Set("userRankingList", std::move(list));
}

// Who did most of everything, when anybody did.
Json Best(GameServer& server, const Ranked& own) {
    static constexpr int64_t Deeds::*KINDS[] = {&Deeds::point, &Deeds::attack, &Deeds::defeat, &Deeds::secretSkill,
                                                &Deeds::combo, &Deeds::users,  &Deeds::alive};
    Json best = Json::MakeArray();
    int64_t type = 0;
    for (auto kind : KINDS) {
        auto& [deeds, member] = *std::ranges::max_element(own, {}, [&](auto& one) { return one.first.*kind; });
        best.Add(
            Object({{"mvpType", ++type},
                    {"userId", deeds.*kind > 0 ? member["userId"] : Json(int64_t(0))},
                    {"userName", member["userName"]},
                    {"value", deeds.*kind},
                    {"leaderCharaList", People::Card(server, member["chara"].AsLong(), member["level"].AsLong())}}));
    }
    return best;
}
Json RewardFor(GameServer& server, const Json& best) {
    Json rewards = Json::MakeArray();
    if (std::ranges::any_of(best.Items(), [&](auto& one) { return one["userId"].AsLong() == server.UserId(); }))
        rewards.Add(Object({{"kind", ITEM}, {"value", MEDAL}, {"count", int64_t(2)}}));
    return rewards;
}
Json RewardOfTheBest(GameServer& server, const Json& war) {
    return RewardFor(server, Best(server, RankMembers(server, war, OwnGuild(server))));
}
void ShowBest(GameServer& server, Json& reply, const Ranked& own) {
    Json best = Best(server, own);
    auto mine = std::ranges::find_if(own, [&](auto& one) { return one.second["userId"].AsLong() == server.UserId(); });
    const Deeds deeds = mine == own.end() ? Deeds{} : mine->first;
    Json record = Json::MakeArray();
    record.Add(Object({{"point", deeds.point},
                       {"attack", deeds.attack},
                       {"defeat", deeds.defeat},
                       {"secretSkill", deeds.secretSkill},
                       {"combo", deeds.combo},
                       {"defeatUserCounter", deeds.users},
                       {"countDefenseAlive", deeds.alive},
                       {"rewardList", RewardFor(server, best)},
                       {"mvpUserList", std::move(best)}}));
    reply.Set("mvpList", std::move(record));
}

// At weekends they bring twice as much.
bool BringsMore(DateTime start) { return start.DayOfWeek() % 6 == 0; }

Json Rewards(GameServer& server, const Json& war) {
    constexpr int64_t TAKING_PART = 5, PERFECT = 4;  // who leaves nothing to the others gets more
    enum eTrigger : int64_t { JOIN = 1, WON = 2, JOIN_SPECIAL = 7, RANDOM = 8 };
    const bool won = war["result"].AsLong() == WIN;
    Json list = Json::MakeArray();
    const auto add = [&](int64_t trigger, int64_t kind, int64_t value, int64_t count) {
        list.Add(
            Object({{"trigger", trigger}, {"kind", kind}, {"value", value}, {"count", TookPart(war) ? count : 0}}));
    };
    const int64_t times = BringsMore(Time(war, "start")) ? 2 : 1;
    add(JOIN, ITEM, MEDAL, TAKING_PART * times);
    add(JOIN_SPECIAL, ITEM, FESTIVAL_TICKET, (won ? 3 : 1) * times);
    const int64_t forHisPost = server.Table("m_guild_post_int").Find(war["post"].AsLong())["RATIO"];
    const int64_t more = forHisPost + (war["rival"].AsLong() < 1 ? PERFECT : 0);
    add(WON, ITEM, MEDAL, won ? (WarDay::WIN_MEDALS + more) * times : 0);
    // The frame has a place for one of each.
    if (Dice("find " + ToText(war["no"].AsLong())).Percent(50))
        add(RANDOM, ITEM, TICKET, won ? 6 : 2);
    else
        add(RANDOM, MAG_STONE, 0, won ? 10 : 4);
    return list;
}

void ShowResult(GameServer& server, Json& reply, const Json& war) {
    ShowGuild(server, reply, "ally", OwnGuild(server), war["own"].AsLong());
    ShowGuild(server, reply, "enemy", war["enemy"].AsLong(), war["rival"].AsLong());
    const Ranked own = RankMembers(server, war, OwnGuild(server)),
                 rivals = RankMembers(server, war, war["enemy"].AsLong());
    for (auto [side, all] : {std::pair{"ally", &own}, {"enemy", &rivals}}) {
        int64_t hits = 0, defeated = 0;  // a guild's chain lasts as long as the battle
        for (auto& [deeds, member] : *all) hits += deeds.combo, defeated += deeds.defeat;
        reply.Set(side + std::string("ComboMax"), hits);
        reply.Set(side + std::string("DefeatTotal"), defeated);
    }
    ShowRanking(reply, own, rivals);
    ShowBest(server, reply, own);
    if (BringsMore(Time(war, "start"))) {
        Json more = Json::MakeArray();
        more.Add(Object({{"joinBoostFlg", int64_t(1)}, {"winBoostFlg", int64_t(1)}}));
        Set(reply, {{"boostDisputeFlg", int64_t(1)}, {"boostDisputeFlgList", std::move(more)}});
    }
    Set(reply, {{"sallyStatus", war["result"].AsLong()},
                {"conditionRewardList", Rewards(server, war)},
                {"gvgEventType", EventType(server)},
                {"gvgBackImageId", LEAGUES_PLACE}});
    // The stars of the leagues.
    const int64_t guild = OwnGuild(server), enemy = war["enemy"].AsLong(), won = war["result"].AsLong() == WIN;
    auto stars = Contest::Stars(server, guild, Time(war, "start"));
    Set(reply, {{"allyWinMark", won * Contest::VICTORY},
                {"allyLeagueBonus", won * Contest::LeagueBonus(Guild(server, guild))},
                {"allyMemberCount", std::ssize(stars)},
                {"myWinMark", stars[server.UserId()]},
                {"enemyWinMark", Contest::Sum(Contest::Stars(server, enemy, Time(war, "start")))},
                {"allyWinMarkTotal", Contest::Sum(Contest::Stars(server, guild))},
                {"enemyWinMarkTotal", Contest::Sum(Contest::Stars(server, enemy))}});
}

Json Record(GameServer& server, const Json& war) {
    const Json own = Guild(server, OwnGuild(server)), enemy = Guild(server, war["enemy"].AsLong());
    return Object({{"round", war["round"]},
                   {"startDt", war["start"]},
                   {"endDt", war["end"]},
                   {"sallyStatus", war["result"].AsLong()},
                   {"allyGuildName", own["guildName"]},
                   {"allyEmblemId", own["emblemId"]},
                   {"allyGuildRank", own["guildRank"]},
                   {"allyMCharaId", BossChara(server, OwnGuild(server))},
                   {"allyPointMax", WarDay::PointsOf(server, OwnGuild(server))},
                   {"allyPoint", war["own"]},
                   {"enemyGuildId", war["enemy"]},
                   {"enemyGuildName", enemy["guildName"]},
                   {"enemyEmblemId", enemy["emblemId"]},
                   {"enemyGuildRank", enemy["guildRank"]},
                   {"enemyMCharaId", BossChara(server, war["enemy"].AsLong())},
                   {"enemyPointMax", WarDay::PointsOf(server, war["enemy"].AsLong())},
                   {"enemyPoint", war["rival"]}});
}

// The last of that day's round: he may have practised before.
const Json* FindWar(GameServer& server, int64_t ymd, int64_t round) {
    const auto& past = Past(server).Items();
    auto found = std::find_if(past.rbegin(), past.rend(),
                              [&](auto& war) { return war["ymd"].AsLong() == ymd && war["round"].AsLong() == round; });
    return found == past.rend() ? nullptr : &*found;
}
void GetDisputeInfo(GameServer& server, Call& call) {
    Json war = WarDay::Begin(server);
    const auto phase = WarDay::Phase(server, war);
    if (phase >= WarDay::TOTALING) Finish(server, war);
    Json& reply = *call.reply;
    ShowResult(server, reply, war);
    if (phase == WarDay::RESULT) Conclude(server, war);  // he hears of it once, with what he gets
    Json records = Json::MakeArray();
    const auto& past = Past(server).Items();
    const int64_t last = past.empty() ? 0 : past.back()["ymd"].AsLong(),
                  yesterday = past.empty() ? 0 : Day(Time(past.back(), "start").AddDays(-1));
    for (int64_t round : {2, 1})
        if (const Json* one = FindWar(server, last, round)) records.Add(Record(server, *one));
    const auto fought = [&](int64_t round) { return int64_t(FindWar(server, yesterday, round) != nullptr); };
    const DateTime next = phase == WarDay::TOTALING ? Time(war, "end").AddSeconds(COUNTED) : Time(war, "start");
    Set(reply, {{"status", int64_t(phase)},
                {"allyMemberList", WhoFights(server, OwnGuild(server))},
                {"enemyMemberList", WhoFights(server, war["enemy"].AsLong())},
                {"round", war["round"]},
                {"startDt", phase == WarDay::RESULT ? war["start"] : Json(next.ToText())},
                {"endDt", war["end"]},
                {"recordList", records},
                {"oldRecordFlg1", fought(1)},
                {"oldRecordFlg2", fought(2)},
                {"matchId", war["no"]},
                {"gvgDtType1", Guild(server, OwnGuild(server))["gvgDtType1"]},
                {"gvgDtType2", Guild(server, OwnGuild(server))["gvgDtType2"]},
                {"gvgDt1List", WarDay::Times(false)},
                {"gvgDt2List", WarDay::Times(true)},
                {"gvgProxyEntryFlg", Own(server)["proxy"].AsLong()},
                {"gvgBattleFlg", int64_t(phase == WarDay::BATTLE)},
                {"goreiNum", WarDay::Orders(server, OwnGuild(server))}});
    for (int64_t i = 1; i <= 3; ++i) {
        constexpr int64_t REWARD_ART = 12, EVERYTHING = 3;
        const std::string slot = ToText(i);
        const int64_t task = WarDay::Task(war, i);
        const auto row = server.Table("m_gvg_round_effect_int").Find(task);
        reply.Set("roundEffectNum" + slot, i);
        reply.Set("roundEffectId" + slot, task);
        reply.Set("roundEffectValue" + slot, row ? row["GOAL"] : int64_t(10));
        reply.Set("roundEffectStatus" + slot, war["tasks"][static_cast<size_t>(i - 1)].AsLong());
        reply.Set("displayPattern" + slot, i == 3 ? EVERYTHING : int64_t(0));
        reply.Set("secretSkillId" + slot, REWARD_ART);
        reply.Set("secretSkillLevel" + slot, int64_t(1));
    }
    Json effects = Json::MakeArray();
    effects.Add(Object({{"secretId", int64_t(WarDay::RANKS_MOVE)},
                        {"secretLevel", WarDay::LevelOfRanksMove(server, OwnGuild(server))}}));
    reply.Set("RankEffectList", std::move(effects));
    reply.Set("recordList2", Contest::GuildMonths(server, OwnGuild(server)));
    ShowFigures(server, reply);
}

void GetDisputeResult(GameServer& server, Call& call) {
    Remember(server);
    const Json* war = FindWar(server, call.Number("ymd"), call.Number("round"));
    if (!war) return call.Forged();
    ShowResult(server, *call.reply, *war);
}

// Pages tell what the leagues are: behind a button, and by themselves when the player comes first.
void ExplainLeagues(GameServer& server, Call& call) {
    if (Season(server) == NO_SEASON) return;
    Set(*call.reply, {{"gvgImageId1", int64_t(500401)}, {"gvgImageId2", int64_t(500402)}});
    const Json &shown = (*call.reply)["guildId"], round = server.Round().ToText();
    if (Season(server) != QUALIFYING || (shown && shown.AsLong() != OwnGuild(server))) return;
    if (server.State()["toldLeague"].AsText() == round.AsText()) return;
    server.State().Set("toldLeague", round);
    server.Save();
    call.Set("gvgEventNoticeFlg", 1);
}
}  // namespace

void WarDay::TellLast(GameServer& server, Json& reply) {
    Remember(server);
    const auto& past = Past(server).Items();
    if (past.empty()) return;
    const Json war = Current(server)["result"] ? Current(server) : past.back();
    const Json all = Best(server, RankMembers(server, war, OwnGuild(server)));
    Json best = Json::MakeArray();
    for (Json one : all.Items())
        if (one["value"].AsLong() > 0) best.Add(std::move(one));
    Set(reply, {{"ymd", war["ymd"]}, {"round", war["round"]}, {"mvpUserList", std::move(best)}});
}

// --- The log of a battle

void WarDay::ShowLog(GameServer& server, Json& reply, const Json& war, int64_t page) {
    constexpr int64_t LINES = 10;  // a page
    const Json& log = war["log"];
    std::map<int64_t, Json> people;
    for (int64_t guild : {war["guild"] ? war["guild"].AsLong() : OwnGuild(server), war["enemy"].AsLong()})
        for (auto& member : Members(server, guild)) people.emplace(member["userId"].AsLong(), member);
    Json list = Json::MakeArray();
    const int64_t count = std::ssize(log.Items()), last = count - 1 - (std::max<int64_t>(page, 1) - 1) * LINES;
    for (int64_t i = last; i >= 0 && i > last - LINES; --i) {
        const Json& deed = log[static_cast<size_t>(i)];
        Json& line = list.Add(Object({{"exeDt", server.FromMilliseconds(deed["CREATED_AT"].AsLong()).ToText()},
                                      {"type", deed["TYPE"]},
                                      {"guildId", deed["GUILD_ID"]},
                                      {"userId", deed["USER_ID"]},
                                      {"enemyUserId", deed["USER_ID_RIVAL"]},
                                      {"combo", deed["COMBO_COUNT"]},
                                      {"defeat", deed["COUNT_DEFEAT"]},
                                      {"point", deed["POINT"]},
                                      {"secretSkillId", deed["ESOTERIC_ID"]},
                                      {"secretSkillLevel", deed["ESOTERIC_LEVEL"]}}));
        const Json &who = people[deed["USER_ID"].AsLong()], &whom = people[deed["USER_ID_RIVAL"].AsLong()];
        if (who) Set(line, {{"userName", who["userName"]}, {"leaderCharaList", Leader(who)}});
        if (whom) line.Set("enemyUserName", whom["userName"]);
    }
    Set(reply, {{"startDt", war["start"]},
                {"endDt", war["end"]},
                {"pageMax", std::max<int64_t>((count + LINES - 1) / LINES, 1)},
                {"resultLogList", std::move(list)}});
}

namespace {
void GetDisputeResultLog(GameServer& server, Call& call) {
    constexpr int32_t LEFT_GUILD = -20914;
    const Json* war = FindWar(server, call.Number("ymd"), call.Number("round"));
    if (!war) return call.Refuse(LEFT_GUILD);
    WarDay::ShowLog(server, *call.reply, *war, call.Number("page"));
}

// --- Decks

constexpr const char* DECKS = "gvgCorpsList";
bool IsFighting(GameServer& server) { return WarDay::Phase(server, WarDay::Current(server)) == WarDay::BATTLE; }

std::string Place(int64_t place) { return "ucharaId" + ToText(place); }
// Until he has chosen, those stand there with whom he began: whoever comes later is free for other things.
Json FirstDecks(GameServer& server) {
    constexpr const char* NAMES[] = {"潮風", "灯火", "霧払い", "大漁", "夜釣り"};
    constexpr size_t SIDE = 5;
    std::vector<int64_t> first;
    std::set<int64_t> characters;  // nobody stands twice on a side
    const auto began = static_cast<int64_t>(server.Sample("/Home/getHomeList")["userCharaList"].Count());
    for (const Json cards = Belongings::Get(server, "userCharaList"); auto& card : cards.Items())
        if (const int64_t id = card["userCharaId"].AsLong();
            id <= began && characters.insert(card["mCharaId"].AsLong()).second) {
            first.push_back(id);
            if (first.size() == SIDE) characters.clear();
        }
    first.resize(2 * SIDE);
    Json decks = Json::MakeArray();
    for (int64_t no = 0; no < std::ssize(NAMES); ++no) {
        Json& deck = decks.Add(Object({{"corpsNo", no}, {"corpsNm", NAMES[no]}}));
        for (size_t i = 0; i < first.size(); ++i) deck.Set(Place(int64_t(i) + 1), no == 0 ? first[i] : 0);
    }
    Json all = Json::MakeArray();
    all.Add(Object({{"activeNo", int64_t(0)}, {"corpsList", decks}}));
    return all;
}
}  // namespace

Json WarDay::Decks(GameServer& server) { return server.State()[DECKS] ? server.State()[DECKS] : FirstDecks(server); }
bool WarDay::Engages(GameServer& server, int64_t userCharaId) {
    if (!IsFighting(server)) return false;
    const Json decks = Decks(server)[0]["corpsList"];
    return std::ranges::any_of(decks.Items(), [&](auto& deck) {
        for (int64_t place = 1; place <= 10; ++place)
            if (deck[Place(place)].AsLong() == userCharaId) return true;
        return false;
    });
}

namespace {
// Only cards that he has stand in a deck: with others it could never be changed again.
Json OnlyOwned(GameServer& server, const Json& decks) {
    std::set<int64_t> owned;
    for (const Json cards = Belongings::Get(server, "userCharaList"); auto& card : cards.Items())
        owned.insert(card["userCharaId"].AsLong());
    Json list = Json::MakeArray();
    for (auto& deck : decks.Items()) {
        Json& copy = list.Add(deck);
        for (int64_t place = 1; place <= 10; ++place)
            if (!owned.contains(deck[Place(place)].AsLong())) copy.Set(Place(place), 0);
    }
    return list;
}
void GetDecks(GameServer& server, Call& call) {
    Json decks = Json::MakeArray();
    const Json all = WarDay::Decks(server)[size_t(0)];
    Json& told = decks.Add(all);
    told.Set("bpMax", Belongings::Figure(server, "bpMax"));
    told.Set("corpsList", OnlyOwned(server, all["corpsList"]));
    Set(*call.reply, {{DECKS, std::move(decks)},
                      {"gvgCombatFlg", int64_t(IsFighting(server))},
                      {"goreiNum", WarDay::Orders(server, OwnGuild(server))}});
}
void SaveDecks(GameServer& server, Call& call) {
    if (IsFighting(server)) return call.Refuse(WarDay::FIGHTING);
    const int64_t active = call.Number("activeNo");
    Json decks = Json::MakeArray();
    const auto numbers = call.Numbers("corpsNo");
    for (size_t i = 0; i < numbers.size(); ++i) {
        Json& deck = decks.Add(Object({{"corpsNo", numbers[i]}, {"corpsNm", call.keys["corpsNm"][i].AsText()}}));
        for (int64_t place = 1; place <= 10; ++place)
            deck.Set(Place(place), ParseLong(call.keys[Place(place)][i].AsText(), 0));
    }
    Json all = Json::MakeArray();
    all.Add(Object({{"activeNo", active}, {"corpsList", OnlyOwned(server, decks)}}));
    server.State().Set(DECKS, std::move(all));
    server.Save();
}

// --- Small things

void SetBossCharacter(GameServer& server, Call& call) {
    if (Own(server)["post"].AsLong() != BOSS) return call.Refuse(NOT_ALLOWED);
    if (IsFighting(server)) return call.Refuse(WarDay::FIGHTING);
    ChangeOwn(server, {{"bossChara", call.Number("mCharaId")}});
}
}  // namespace

void GuildBattleRules(ServerRules& rules) {
    rules.Answer({
        {"/Dispute/getDisputeInfo", GetDisputeInfo},
        {"/Dispute/getDisputeResult", GetDisputeResult},
        {"/Dispute/getDisputeResultLog", GetDisputeResultLog},
        {"/Dispute/setEntry",
         [](auto& server, auto&) {
             ChangeOwn(server, {{"proxy", int64_t(0)}});
         }},
        {"/Dispute/setGorei",
         [](auto& server, auto& call) {
             if (IsFighting(server)) call.Refuse(WarDay::FIGHTING);
         }},
        {"/Corps/getGvgCorps", GetDecks},
        {"/Corps/editGvgCorps", SaveDecks},
        {"/Guild/setBossCharacter", SetBossCharacter},
    });
    for (const char* path : {"/Guild/getGuildInfo", "/Dispute/getDisputeInfo"}) rules.After(path, ExplainLeagues);
    for (const char* path : {"/Home/getHomeList", "/Guild/getGuildInfo"})
        rules.After(path, [](auto& server, auto& call) {
            if (BringsMore(server.Now())) call.Set("boostDisputeFlg", 1);
        });
    rules.AtHome("gvgCorpsListFlg", [](auto& server, auto& call) { call.Set(DECKS, WarDay::Decks(server)); });
}

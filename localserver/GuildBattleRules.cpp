// What the player is told of a guild's battles: the lobby, results, rewards and logs. Their course is in WarDay.cpp,
// and the battle itself speaks over a connection of its own.
#include <algorithm>
#include <array>

#include "data/RewardKind.h"
#include "engine/base/Number.h"
#include "localserver/GuildLeagueRules.h"
#include "localserver/GuildState.h"
#include "localserver/Moves.h"
#include "localserver/PresentRules.h"
#include "localserver/WarDay.h"

using namespace GuildState;
using namespace GuildLeagues;

namespace {
using Call = ServerCall;
using enum WarDay::eResult;
constexpr int64_t FESTIVAL_TICKET = 31, TICKET = 247;
constexpr int64_t LEAGUES_PLACE = 200302;  // a background

Json Leader(const Json& member) { return Object({{"mCharaId", member["chara"]}, {"level", member["level"]}}); }

// `which` of the two in the battle's record.
void ShowGuild(GameServer& server, Json& reply, const std::string& side, const Json& war, const std::string& which) {
    const int64_t guildId = which == "own" ? OwnGuild(server) : war["enemy"].AsLong();
    const Json guild = Guild(server, guildId);
    const auto record = GuildLeagues::RecordOf(server, guildId);
    const auto set = [&](const char* key, Json value) { reply.Set(side + key, std::move(value)); };
    set("GuildId", guildId);
    set("GuildName", which == "own" ? guild["guildName"].AsText() : WarDay::EnemyName(server, war));
    set("EmblemId", guild["emblemId"]);
    set("GuildRank", guild["guildRank"]);
    set("MCharaId", BossChara(server, guildId));
    set("PointMax", WarDay::PointsAtFirst(server, war, which));
    set("Point", war[which]);
    set("HonorData", Honour(server, guild));
    set("PointRank", GuildLeagues::Rank(server, guildId));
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

// What a member has done that day, in the order of the prizes for it, and what replies call it in his guild and the
// other.
enum eDeed { POINT, ATTACKS, DEFEAT, SECRET_SKILL, COMBO, USERS, ALIVE, DEEDS };
using Deeds = std::array<int64_t, DEEDS>;
constexpr const char* KEYS[][2] = {{"point", "enemyPoint"},
                                   {"attack", "enemyAttack"},
                                   {"defeat", "enemyDefeat"},
                                   {"secretSkill", "enemySecretSkill"},
                                   {"combo", "enemyCombo"},
                                   {"defeatUserCounter", "enemyDefeatUserCounter"},
                                   {"countDefenseAlive", "enemyCountDefenseAlive"}};
Deeds DeedsTold(const Json& log, int64_t userId) {
    enum { ATTACK = 1, OUGI, ORDER, BOSS_RAID = 6 };  // lines of the log
    Deeds deeds{};
    std::map<int64_t, int64_t> hits;  // of each guild so far
    for (auto& line : log.Items()) {
        const int64_t type = line["TYPE"].AsLong(), defeat = line["COUNT_DEFEAT"].AsLong(),
                      combo = line["COMBO_COUNT"].AsLong();
        const int64_t more = type == ATTACK ? combo - std::exchange(hits[line["GUILD_ID"].AsLong()], combo) : 0;
        if (type == ATTACK && line["USER_ID_RIVAL"].AsLong() == userId) deeds[ALIVE] += defeat == 0;
        if (line["USER_ID"].AsLong() != userId) continue;
        deeds[POINT] += line["POINT"].AsLong();
        deeds[DEFEAT] += defeat;
        deeds[ATTACKS] += type == ATTACK || type == BOSS_RAID;
        deeds[SECRET_SKILL] += type == OUGI || type == ORDER;
        deeds[USERS] += defeat > 0;
        deeds[COMBO] += more;
    }
    return deeds;
}
using Ranked = std::vector<std::pair<Deeds, Json>>;
Ranked RankMembers(GameServer& server, const Json& war, int64_t guildId) {
    Ranked all;
    for (auto& member : Members(server, guildId)) {
        const int64_t id = member["userId"].AsLong();
        // A guild of one defends itself also when he is away.
        const bool isAway = id == server.UserId() && !WarDay::TookPart(war);
        all.emplace_back(isAway ? Deeds() : DeedsTold(war["log"], id), member);
    }
    std::ranges::stable_sort(all, std::greater(), [](auto& one) { return one.first[POINT]; });
    return all;
}

void ShowRanking(Json& reply, const Ranked& own, const Ranked& rivals) {
    Json list = Json::MakeArray();
    for (size_t i = 0; i < std::max(own.size(), rivals.size()); ++i) {
        Json& row = list.Add(Object({{"rank", int64_t(i + 1)}}));
        for (int32_t side : {0, 1}) {
            const Ranked& all = side == 0 ? own : rivals;
            if (i >= all.size()) continue;
            const auto& [deeds, member] = all[i];
            for (size_t deed = 0; deed < DEEDS; ++deed) row.Set(KEYS[deed][side], deeds[deed]);
            row.Set(side == 0 ? "userId" : "enemyUserId", member["userId"]);
            row.Set(side == 0 ? "userName" : "enemyUserName", member["userName"]);
            row.Set(side == 0 ? "allyLeaderCharaList" : "enemyLeaderCharaList", Leader(member));
        }
    }
    reply.Set("userRankingList", std::move(list));
}

// Who did most of everything, when anybody did.
Json Best(GameServer& server, const Ranked& own) {
    Json best = Json::MakeArray();
    for (size_t deed = 0; deed < DEEDS; ++deed) {
        auto& [deeds, member] = *std::ranges::max_element(own, {}, [=](auto& one) { return one.first[deed]; });
        best.Add(
            Object({{"mvpType", int64_t(deed + 1)},
                    {"userId", deeds[deed] > 0 ? member["userId"] : Json(int64_t(0))},
                    {"userName", member["userName"]},
                    {"value", deeds[deed]},
                    {"leaderCharaList", People::Card(server, member["chara"].AsLong(), member["level"].AsLong())}}));
    }
    return best;
}
Json RewardFor(GameServer& server, const Json& war, const Json& best) {
    Json rewards = Json::MakeArray();
    const auto isHe = [&](auto& one) { return one["userId"].AsLong() == server.UserId(); };
    if (!war["practice"] && std::ranges::any_of(best.Items(), isHe))
        rewards.Add(Belongings::Reward(eRewardKind::ITEM, MEDAL, 2));
    return rewards;
}
Json RewardOfTheBest(GameServer& server, const Json& war) {
    return RewardFor(server, war, Best(server, RankMembers(server, war, OwnGuild(server))));
}
void ShowBest(GameServer& server, Json& reply, const Json& war, const Ranked& own) {
    Json best = Best(server, own);
    auto mine = std::ranges::find_if(own, [&](auto& one) { return one.second["userId"].AsLong() == server.UserId(); });
    const Deeds deeds = mine == own.end() ? Deeds{} : mine->first;
    Json record = Json::MakeArray();
    Json& line = record.Add(Object({{"rewardList", RewardFor(server, war, best)}, {"mvpUserList", std::move(best)}}));
    for (size_t deed = 0; deed < DEEDS; ++deed) line.Set(KEYS[deed][0], deeds[deed]);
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
        // Who comes to practise is thanked, but there is nothing to collect all day.
        const bool earns = war["practice"] ? war["came"] && trigger == JOIN : WarDay::TookPart(war);
        list.Add(Object({{"trigger", trigger}, {"kind", kind}, {"value", value}, {"count", earns ? count : 0}}));
    };
    const int64_t times = BringsMore(WarDay::Time(war, "start")) ? 2 : 1;
    add(JOIN, eRewardKind::ITEM, MEDAL, TAKING_PART * times);
    add(JOIN_SPECIAL, eRewardKind::ITEM, FESTIVAL_TICKET, (won ? 3 : 1) * times);
    const int64_t forHisPost = server.Table("m_guild_post_int").Find(war["post"].AsLong())["RATIO"];
    const int64_t more = forHisPost + (war["rival"].AsLong() < 1 ? PERFECT : 0);
    add(WON, eRewardKind::ITEM, MEDAL, won ? (WarDay::WIN_MEDALS + more) * times : 0);
    // The frame has a place for one of each.
    if (Dice("find " + ToText(war["no"].AsLong())).Percent(50))
        add(RANDOM, eRewardKind::ITEM, TICKET, won ? 6 : 2);
    else
        add(RANDOM, eRewardKind::MAG_STONE, 0, won ? 10 : 4);
    return list;
}

void ShowResult(GameServer& server, Json& reply, const Json& war) {
    ShowGuild(server, reply, "ally", war, "own");
    ShowGuild(server, reply, "enemy", war, "rival");
    const Ranked own = RankMembers(server, war, OwnGuild(server)),
                 rivals = RankMembers(server, war, war["enemy"].AsLong());
    for (auto [side, all] : {std::pair{"ally", &own}, {"enemy", &rivals}}) {
        int64_t hits = 0, defeated = 0;  // a guild's chain lasts as long as the battle
        for (auto& [deeds, member] : *all) hits += deeds[COMBO], defeated += deeds[DEFEAT];
        reply.Set(side + std::string("ComboMax"), hits);
        reply.Set(side + std::string("DefeatTotal"), defeated);
    }
    ShowRanking(reply, own, rivals);
    ShowBest(server, reply, war, own);
    if (BringsMore(WarDay::Time(war, "start"))) {
        Json more = Json::MakeArray();
        more.Add(Object({{"joinBoostFlg", 1}, {"winBoostFlg", 1}}));
        Set(reply, {{"boostDisputeFlg", 1}, {"boostDisputeFlgList", std::move(more)}});
    }
    Set(reply, {{"sallyStatus", war["result"].AsLong()},
                {"conditionRewardList", Rewards(server, war)},
                {"gvgEventType", EventType(server)},
                {"gvgBackImageId", LEAGUES_PLACE}});
    // The stars of the leagues.
    const int64_t guild = OwnGuild(server), enemy = war["enemy"].AsLong(), won = war["result"].AsLong() == WIN;
    auto stars = GuildLeagues::Stars(server, guild, WarDay::Time(war, "start"));
    Set(reply, {{"allyWinMark", won * GuildLeagues::VICTORY},
                {"allyLeagueBonus", won * GuildLeagues::Bonus(Guild(server, guild))},
                {"allyMemberCount", std::ssize(stars)},
                {"myWinMark", stars[server.UserId()]},
                {"enemyWinMark", GuildLeagues::Sum(GuildLeagues::Stars(server, enemy, WarDay::Time(war, "start")))},
                {"allyWinMarkTotal", GuildLeagues::Sum(GuildLeagues::Stars(server, guild))},
                {"enemyWinMarkTotal", GuildLeagues::Sum(GuildLeagues::Stars(server, enemy))}});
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
                   {"allyPointMax", WarDay::PointsAtFirst(server, war, "own")},
                   {"allyPoint", war["own"]},
                   {"enemyGuildId", war["enemy"]},
                   {"enemyGuildName", WarDay::EnemyName(server, war)},
                   {"enemyEmblemId", enemy["emblemId"]},
                   {"enemyGuildRank", enemy["guildRank"]},
                   {"enemyMCharaId", BossChara(server, war["enemy"].AsLong())},
                   {"enemyPointMax", WarDay::PointsAtFirst(server, war, "rival")},
                   {"enemyPoint", war["rival"]}});
}

void GetDisputeInfo(GameServer& server, Call& call) {
    const Json war = WarDay::Begin(server);
    const auto phase = WarDay::Phase(server, war);
    Json& reply = *call.reply;
    ShowResult(server, reply, war);
    if (phase == WarDay::RESULT) WarDay::Conclude(server, true);  // he hears of it once, with what he gets
    Json records = Json::MakeArray();
    const auto over = WarDay::Over(server);
    for (auto one = over.rbegin(); one != over.rend() && (*one)["ymd"].AsLong() == over.back()["ymd"].AsLong(); ++one)
        records.Add(Record(server, *one));
    const int64_t dayBefore = over.empty() ? 0 : DayNumber(WarDay::Time(over.back(), "start").AddDays(-1));
    const auto fought = [&](int64_t round) { return int64_t(WarDay::Find(server, dayBefore, round) != nullptr); };
    const DateTime next =
        phase == WarDay::TOTALING ? WarDay::Time(war, "end").AddSeconds(WarDay::COUNTED) : WarDay::Time(war, "start");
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
                {"gvgProxyEntryFlg", int64_t(WarDay::IsStoodInFor(server))},
                {"gvgBattleFlg", int64_t(WarDay::HoldsUp(server))},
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
    reply.Set("recordList2", GuildLeagues::Months(server, OwnGuild(server)));
    ShowFigures(server, reply);
}

void GetDisputeResult(GameServer& server, Call& call) {
    const Json* war = WarDay::Find(server, call.Number("ymd"), call.Number("round"));
    if (!war) return call.Forged();
    ShowResult(server, *call.reply, *war);
}

// Pages tell what the leagues are: behind a button, and by themselves when the player comes first.
void ExplainLeagues(GameServer& server, Call& call) {
    if (Season(server) == NO_SEASON) return;
    call.Set({{"gvgImageId1", 500401}, {"gvgImageId2", 500402}});
    const Json round = server.Round().ToText();
    if (Season(server) != QUALIFYING || call.Number("guildId", 0) != 0) return;  // on his guild's own page
    if (server.State()["toldLeague"].AsText() == round.AsText()) return;
    server.Keep("toldLeague", round);
    call.Set("gvgEventNoticeFlg", 1);
}
}  // namespace

void WarDay::Pay(GameServer& server, const Json& war, bool isTold) {
    for (const Json& rewards : {Rewards(server, war), RewardOfTheBest(server, war)})
        for (auto& reward : rewards.Items()) {
            if (reward["count"].AsLong() < 1) continue;
            if (isTold)
                Belongings::AddReward(server, reward);
            else
                PresentBox::Send(server, reward, PresentBox::FROM_GUILD);
        }
}

void WarDay::TellLast(GameServer& server, Json& reply) {
    const Json war = Last(server);
    if (!war) return;
    const Json all = Best(server, RankMembers(server, war, OwnGuild(server)));
    Json best = Json::MakeArray();
    for (Json one : all.Items())
        if (one["value"].AsLong() > 0) best.Add(std::move(one));
    Set(reply, {{"ymd", war["ymd"]}, {"round", war["round"]}, {"mvpUserList", std::move(best)}});
}

// --- The log of a battle

// What was noted, and when its tasks began: the battle itself tells these by its clock.
static std::vector<Json> Log(GameServer& server, const Json& war) {
    constexpr int64_t TASK_BEGINS = 8;
    const auto at = [](const Json& line) { return line["CREATED_AT"].AsLong(); };
    std::vector<Json> log = war["log"].Items();
    const int64_t end = log.empty() ? 0 : at(log.back());
    for (int64_t slot : {1, 2, 3}) {
        const int64_t task = WarDay::Task(war, slot), begin = server.ToMilliseconds(WarDay::TaskBegins(war, slot));
        if (begin <= end)
            log.push_back(Object({{"TYPE", TASK_BEGINS},
                                  {"G_MISSION_ID", task},
                                  {"ACHIEVEMENT", server.Table("m_gvg_round_effect_int").Find(task)["GOAL"]},
                                  {"CREATED_AT", begin}}));
    }
    std::ranges::stable_sort(log, {}, at);
    return log;
}
void WarDay::ShowLog(GameServer& server, Json& reply, const Json& war, int64_t page) {
    constexpr int64_t LINES = 10;  // a page
    const std::vector<Json> log = Log(server, war);
    std::map<int64_t, Json> people;
    for (int64_t guild : {GuildOf(server, war), war["enemy"].AsLong()})
        for (auto& member : Members(server, guild)) people.emplace(member["userId"].AsLong(), member);
    Json list = Json::MakeArray();
    const int64_t count = std::ssize(log), last = count - 1 - (std::max<int64_t>(page, 1) - 1) * LINES;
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
                                      {"secretSkillLevel", deed["ESOTERIC_LEVEL"]},
                                      {"roundEffectId", deed["G_MISSION_ID"]},
                                      {"achievement", deed["ACHIEVEMENT"]}}));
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
    const Json* war = WarDay::Find(server, call.Number("ymd"), call.Number("round"));
    if (!war) return call.Refuse(eRefusal::NO_GUILD);
    WarDay::ShowLog(server, *call.reply, *war, call.Number("page"));
}

// --- Small things

void SetBossCharacter(GameServer& server, Call& call) {
    if (Own(server)["post"].AsLong() != BOSS) return call.Refuse(eRefusal::POST_CHANGED);
    ChangeOwn(server, {{"bossChara", call.Number("mCharaId")}});
}
}  // namespace

void GuildBattleRules(ServerRules& rules) {
    rules.Answer({
        {"/Dispute/getDisputeInfo", GetDisputeInfo},
        {"/Dispute/getDisputeResult", GetDisputeResult},
        {"/Dispute/getDisputeResultLog", GetDisputeResultLog},
        {"/Dispute/setEntry", [](auto& server, auto&) { WarDay::StandInFor(server, false); }},
        {"/Dispute/setGorei",
         [](auto& server, auto& call) {
             if (WarDay::IsFighting(server)) call.Refuse(eRefusal::IN_WAR);
         }},
        {"/Guild/setBossCharacter", WarDay::InPeace(SetBossCharacter)},
    });
    for (const char* path : {"/Guild/getGuildInfo", "/Dispute/getDisputeInfo"}) rules.After(path, ExplainLeagues);
    for (const char* path : {"/Home/getHomeList", "/Guild/getGuildInfo"})
        rules.After(path, [](auto& server, auto& call) {
            if (BringsMore(server.Now())) call.Set("boostDisputeFlg", 1);
        });
}

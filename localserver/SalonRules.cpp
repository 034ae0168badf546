#include "engine/base/DateTime.h"
#include "engine/base/Number.h"
#include "localserver/GuildState.h"
#include "localserver/QuestBook.h"
#include "localserver/ServerRules.h"
#include "localserver/WarDay.h"

namespace {
using Call = ServerCall;
using namespace JsonValues;
constexpr int64_t CARD = 47;            // with which a hostess is designated
constexpr int64_t POINTS = 205;         // what a talk earns
constexpr int64_t FIRST_TALKS = 10000;  // from here on: the talks of a first designation

// Two plans take turns, each from Sunday on. That of the day holds on which the player came.
struct Today {
    int64_t week, pattern;
    explicit Today(GameServer& server) {
        const DateTime came = DateTime::Parse(server.State()["salonDay"].AsText()).value_or(server.Now());
        const int64_t day = came.ticks / TimeSpan::DAY + 1;  // the calendar begins on a Monday
        week = day % 7, pattern = day / 7 % 2 + 1;
    }
};

Json Known(GameServer& server) {
    const Json& kept = server.State()["workHostessList"];
    return kept ? kept : server.Sample("/ZoveradClub/getZoveradClubInfo")["workHostessList"];
}
// Who is at work today comes first. The others promise no first talk.
Json Hostesses(GameServer& server) {
    const Json sample = server.Sample("/ZoveradClub/getZoveradClubInfo"), known = Known(server);
    const Today today(server);
    Json plan;
    for (auto& one : sample["hostessWork"].Items())
        if (one["pattern"].AsLong() == today.pattern && one["week"].AsLong() == today.week) plan = one;
    Json sorted = Json::MakeArray();
    for (const int64_t enable : {1, 0})
        for (Json hostess : known.Items()) {
            bool works = false;
            for (const char* place : {"hostessId1", "hostessId2", "hostessId3", "hostessId4"})
                works |= plan[place].AsLong() == hostess["hostessId"].AsLong();
            if (works != (enable == 1)) continue;
            hostess.Set("enable", enable);
            if (!works) hostess.Set("firstFlg", 0);
            sorted.Add(std::move(hostess));
        }
    return sorted;
}
Json Hostess(GameServer& server, int64_t id) {
    const Json all = Hostesses(server);
    for (auto& hostess : all.Items())
        if (hostess["hostessId"].AsLong() == id) return hostess;
    return {};
}
void Keep(GameServer& server, const Json& changed) {
    const Json all = Known(server);
    Json list = Json::MakeArray();
    for (auto& hostess : all.Items())
        list.Add(hostess["hostessId"].AsLong() == changed["hostessId"].AsLong() ? changed : hostess);
    server.Keep("workHostessList", std::move(list));
}
void Tell(Call& call, const Json& hostess, std::initializer_list<const char*> members) {
    for (auto* member : members) call.Set(member, hostess[member]);
}

void Give(GameServer& server, const Json& rewards) {
    for (auto& reward : rewards.Items()) Belongings::AddReward(server, reward);
}

// Its mistress tells what a week of battles has made of the guild's rank, and has rewards for a rise.
void ListSalon(GameServer& server, Call& call) {
    server.Keep("salonDay", server.Now().ToText());
    const Today today(server);
    call.Set({{"week", today.week}, {"pattern", today.pattern}, {"workHostessList", Hostesses(server)}});
    const int64_t rank = GuildState::Guild(server, GuildState::OwnGuild(server))["gvgRank"].AsLong(),
                  before = server.State()["salonRank"].AsLong();
    call.Set({{"gvgRank", rank}, {"gvgRankBefore", before}, {"gvgRankAfter", before > 0 ? rank : 0}});
    if (before > 0 && rank > before)
        Give(server, (*call.reply)["gvgRankRewardList"]);
    else
        call.Set("gvgRankRewardList", Json::MakeArray());
    server.Keep("salonRank", 0);
    call.Set("sallyStatus", WarDay::Last(server)["result"].AsLong());
}

void Designate(GameServer& server, Call& call) {
    Json hostess = Hostess(server, call.Number("hostessId"));
    if (hostess["enable"].AsLong() < 1) return call.Forged();
    // The first talk is free until it has ended.
    if (hostess["firstFlg"].AsLong() < 1 && !PayStake(server, Price::Items(CARD))) return call.Forged();
    Tell(call, hostess, {"hostessId", "rank", "level", "intimacy", "firstFlg"});
}

void Order(GameServer& server, Call& call) {
    const auto drink = server.Table("m_hostess_order_int").Find(call.Number("orderId"));
    if (!drink || !AddToStake(server, {Price::MONEY, drink["PRICE"]})) call.Forged();
}

void Present(GameServer& server, Call& call) {
    if (!AddToStake(server, Price::Items(call.Number("presentItemId")))) call.Forged();
}

// The mood at the end becomes intimacy, and that levels and ranks; the talk's presents go to the player.
void EndTalk(GameServer& server, Call& call) {
    Json hostess = Hostess(server, call.Number("hostessId"));
    const int64_t mood = call.Number("addIntimacy");
    if (!hostess || mood < 0 || mood > 100) return call.Forged();
    EndStake(server);
    hostess.Set("firstFlg", 0);
    const int64_t intimacy = hostess["intimacy"].AsLong() + mood, rank = hostess["rank"].AsLong();
    hostess.Set("intimacy", intimacy);
    for (auto row : server.Table("m_hostess_level_int"))
        if (row["POINT"] <= intimacy) hostess.Set("level", row["LEVEL"]), hostess.Set("rank", row["RANK"]);
    const auto& talks = call.keys["talkNo"].Items();
    const int64_t last = talks.empty() ? 1 : ParseLong(talks.back().AsText(), talks.back().AsLong());
    hostess.Set("talkNo", rank != hostess["rank"].AsLong() ? 0 : last < FIRST_TALKS ? last : 1);
    Keep(server, hostess);
    // Whom the player knows better goes out with him. Her folder and its quest have the same number.
    constexpr int64_t FRIENDS = 2, OUTINGS = 410;
    if (const int64_t outing = OUTINGS + hostess["hostessId"].AsLong();
        hostess["level"].AsLong() >= FRIENDS && QuestBook(server).Open(outing)) {
        Json quests = Json::MakeArray();
        quests.Add(Object({{"subQuestId", outing}}));
        call.Set("subQuestIdList", std::move(quests));
    }
    // Whose company she has enjoyed gets half as many points again.
    Json rewards = Json::MakeArray();
    for (Json reward : (*call.reply)["pepRewardList"].Items()) {
        if (mood > 0 && reward["value"].AsLong() == POINTS)
            reward.Set("count", reward["count"].AsLong() * 3 / 2), reward.Set("boostFlg", 1);
        rewards.Add(std::move(reward));
    }
    Give(server, rewards);
    call.Set("pepRewardList", std::move(rewards));
    Tell(call, hostess, {"hostessId", "rank", "level", "intimacy"});
    call.Set("workHostessList", Hostesses(server));
}
}  // namespace

void SalonRules(ServerRules& rules) {
    rules.Answer({
        {"/ZoveradClub/getZoveradClubInfo", ListSalon},
        {"/ZoveradClub/designateHostess", Designate},
        {"/ZoveradClub/hostessOrder", Order},
        {"/ZoveradClub/hostessPresent", Present},
        {"/ZoveradClub/hostessTalkSelect", EndTalk},
    });
}

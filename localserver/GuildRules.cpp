// Guilds. The player leads one of them at first. What he changes about it, whom he has made an offer and who wants to
// join is kept with his state.
#include <algorithm>

#include "engine/base/Number.h"
#include "localserver/FriendRules.h"
#include "localserver/People.h"
#include "localserver/ServerRules.h"

namespace {
using Call = ServerCall;
enum ePost : int64_t { BOSS = 1, UNDER_BOSS, DEPUTY, COMRADE, MEMBER };
constexpr int64_t FIRST_GUILD = 71, PLACES[] = {0, 1, 1, 4, 14, 0}, OFFERS = 20, INVESTMENT_POINT = 205, MEDAL = 24;
constexpr int32_t GONE = -20903, NOT_ALLOWED = -20915, FULL = -20907, UNKNOWN = -20901;

Json Object(std::initializer_list<std::pair<const char*, Json>> values) {
    Json object = Json::MakeObject();
    for (auto& [key, value] : values) object.Set(key, value);
    return object;
}
void Set(Json& object, std::initializer_list<std::pair<const char*, Json>> values) {
    for (auto& [key, value] : values) object.Set(key, value);
}

// --- The player in his guild

const Json& Own(GameServer& server) {
    if (!server.State()["guild"]) {
        server.State().Set("guild", Object({{"guildId", FIRST_GUILD}, {"post", int64_t(BOSS)}}));
        // Who led it makes room for him.
        int64_t seat = 0;
        for (auto& member : People::Members(server, FIRST_GUILD)) {
            const int64_t post = seat == 0 ? UNDER_BOSS : seat < 5 ? DEPUTY : COMRADE;
            People::Change(server, member["userId"].AsLong(), {{"post", post}});
            ++seat;
        }
    }
    return server.State()["guild"];
}
void ChangeOwn(GameServer& server, std::initializer_list<std::pair<const char*, Json>> values) {
    Json own = Own(server);
    Set(own, values);
    server.State().Set("guild", std::move(own));
    server.Save();
}
int64_t OwnGuild(GameServer& server) { return Own(server)["guildId"].AsLong(); }
bool Leads(GameServer& server) { return Own(server)["post"].AsLong() <= UNDER_BOSS; }

// As it is now.
Json Guild(GameServer& server, int64_t guildId) {
    Json guild = People::Guild(server, guildId);
    const Json& changed = server.State()["guilds"][ToText(guildId)];
    if (!guild && changed) guild = Json::MakeObject();  // the player's, all his own
    for (size_t i = 0; i < changed.Count(); ++i) guild.Set(changed.Key(i), changed[i]);
    return guild;
}
void ChangeGuild(GameServer& server, int64_t guildId, std::initializer_list<std::pair<const char*, Json>> values) {
    Json all = server.State()["guilds"] ? server.State()["guilds"] : Json::MakeObject();
    Json guild = all[ToText(guildId)] ? all[ToText(guildId)] : Json::MakeObject();
    Set(guild, values);
    all.Set(ToText(guildId), std::move(guild));
    server.State().Set("guilds", std::move(all));
    server.Save();
}

// Every reply with the player's figures tells of his guild, too.
void KeepFigures(GameServer& server) {
    const Json own = Own(server), guild = Guild(server, own["guildId"].AsLong());
    Json figures = Belongings::Get(server, "commonList")[0];
    Set(figures, {{"guildId", own["guildId"]},
                  {"guilPostType", own["post"]},
                  {"guildName", guild["guildName"].AsText()},
                  {"emblemId", guild["emblemId"].AsLong()},
                  {"guildRank", guild["guildRank"].AsLong()}});
    Json all = Json::MakeArray();
    all.Add(std::move(figures));
    server.State().Set("commonList", std::move(all));
    server.Save();
}
void ShowFigures(GameServer& server, Json& reply) {
    KeepFigures(server);
    reply.Set("commonList", Belongings::Get(server, "commonList"));
}

// --- Parts of replies

Json Member(GameServer& server, const Json& person) {
    return Object(
        {{"userList", People::UserData(server, person)},
         {"openId", person["openId"]},
         {"corpsForce", person["corpsForce"]},
         {"postType", person["post"].AsLong()},
         {"gvgWinMark", person["likes"].AsLong() % 40},
         {"beginnerDate", server.Now().AddMinutes(person["playerLevel"].AsLong() < 20 ? 5000 : -5000).ToText()}});
}
Json Player(GameServer& server) {
    const Json card = Belongings::Get(server, "userCharaList")[0];
    return Object({{"userId", server.UserId()},
                   {"openId", server.State()["openId"].AsText()},
                   {"userName", server.State()["userName"].AsText()},
                   {"playerLevel", Belongings::Figure(server, "playerLevel")},
                   {"guildId", OwnGuild(server)},
                   {"post", Own(server)["post"]},
                   {"legionId", int64_t(1)},
                   {"corpsForce", int64_t(12400)},
                   {"chara", card["mCharaId"].AsLong()},
                   {"level", card["level"].AsLong()}});
}
std::vector<Json> Members(GameServer& server, int64_t guildId) {
    auto members = People::Members(server, guildId);
    if (guildId == OwnGuild(server)) members.push_back(Player(server));
    std::ranges::stable_sort(members, {}, [](auto& one) { return one["post"].AsLong(); });
    return members;
}
Json MemberList(GameServer& server, int64_t guildId) {
    Json list = Json::MakeArray();
    for (auto& member : Members(server, guildId)) list.Add(Member(server, member));
    return list;
}
void ShowMembers(GameServer& server, Call& call) {
    Set(*call.reply, {{"memberList", MemberList(server, OwnGuild(server))},
                      {"gvgEventType", int64_t(1)},
                      {"gvgWinMarkTotal", int64_t(0)}});
}

Json Standard(GameServer& server, int64_t guildId) {
    const Json guild = Guild(server, guildId);
    Json info = Json::MakeObject();
    if (!guild) return info;
    for (size_t i = 0; i < guild.Count(); ++i)
        if (guild.Key(i) != "honorId") info.Set(guild.Key(i), guild[i]);
    info.Set("honorData",
             Object({{"honorId", guild["honorId"].AsLong()}, {"year", int64_t(2026)}, {"month", int64_t(11)}}));
    int64_t posts[MEMBER + 1] = {};
    const auto members = Members(server, guildId);
    for (auto& member : members) ++posts[std::clamp<int64_t>(member["post"].AsLong(), BOSS, MEMBER)];
    Set(info, {{"memberNum", static_cast<int64_t>(members.size())},
               {"postBoss", posts[BOSS]},
               {"postUnderBoss", posts[UNDER_BOSS]},
               {"postDeputyUnderBoss", posts[DEPUTY]},
               {"postChild", posts[COMRADE]},
               {"postMember", posts[MEMBER]},
               {"gvgWinCnt", guildId * 7 % 50},
               {"gvgLoseCnt", guildId * 5 % 40}});
    return info;
}

// --- A guild

// At first it is near its next rank.
int64_t Pool(GameServer& server, const Json& guild) {
    constexpr int64_t MISSING = 800;
    if (guild["poolPoint"]) return guild["poolPoint"].AsLong();
    for (auto row : server.Table("m_guild_rank_int"))
        if (row["RANK"] == guild["guildRank"].AsLong() + 1) return row["POINT"] - MISSING;
    return 0;
}

Json Mvps(const std::vector<Json>& members) {
    enum eBest : int64_t { POINTS = 1, ATTACKS, DEFEATED };
    Json list = Json::MakeArray();
    int64_t value = 48200;
    for (int64_t kind = POINTS; kind <= DEFEATED && kind <= std::ssize(members); ++kind, value = 40 - kind * 9) {
        const Json& best = members[static_cast<size_t>(kind - 1)];
        list.Add(Object({{"mvpType", kind},
                         {"userName", best["userName"]},
                         {"value", value},
                         {"leaderCharaList", Object({{"mCharaId", best["chara"]}, {"level", best["level"]}})}}));
    }
    return list;
}

// On his second visit the under-boss wants the boss's post.
void AskForPost(GameServer& server, Json& mine) {
    constexpr int64_t SECOND = 2;
    const int64_t visits = Own(server)["visits"].AsLong() + 1;
    ChangeOwn(server, {{"visits", visits}});
    const auto others = People::Members(server, OwnGuild(server));
    if (visits < SECOND || Own(server)["answered"] || Own(server)["post"].AsLong() != BOSS || others.empty()) return;
    Set(mine, {{"bossShiftApplyId", int64_t(1)}, {"shiftPost", int64_t(BOSS)}, {"applyUserId", others[0]["userId"]}});
}
void AcceptShift(GameServer& server, Call&) {
    const auto others = People::Members(server, OwnGuild(server));
    if (!others.empty()) People::Change(server, others[0]["userId"].AsLong(), {{"post", int64_t(BOSS)}});
    ChangeOwn(server, {{"post", int64_t(UNDER_BOSS)}, {"answered", int64_t(1)}});
}

void GetGuildInfo(GameServer& server, Call& call) {
    const int64_t own = OwnGuild(server), guildId = call.Number("guildId") ? call.Number("guildId") : own;
    const Json guild = Standard(server, guildId);
    if (!guild["guildId"]) return call.Refuse(UNKNOWN);
    Json& reply = *call.reply;
    for (size_t i = 0; i < guild.Count(); ++i)
        if (!guild.Key(i).starts_with("post")) reply.Set(guild.Key(i), guild[i]);
    const auto members = Members(server, guildId);
    const DateTime now = server.Now();
    DateTime battle = now.Date().AddMinutes(20 * 60);
    if (battle <= now) battle = battle.AddMinutes(24 * 60);
    const auto active = std::ranges::count_if(members, [](auto& one) { return one["minutesAgo"].AsLong() < 24 * 60; });
    const int64_t day = now.Year() * 10000 + now.Month() * 100 + now.Day();
    Set(reply, {{"activeMemberNum", int64_t(active)},
                {"bossMax", PLACES[BOSS]},
                {"underBossMax", PLACES[UNDER_BOSS]},
                {"deputyUnderBossMax", PLACES[DEPUTY]},
                {"childMax", PLACES[COMRADE]},
                {"memberMax", int64_t(20)},
                {"recruitFlg", guild["recruitFlg"] ? guild["recruitFlg"] : Json(int64_t(1))},
                {"bossComment", guild["bossComment"] ? guild["bossComment"] : Json("今夜も二十時に集合！")},
                {"bossMCharaId", members.empty() ? Json(int64_t(1)) : members[0]["chara"]},
                {"poolPoint", Pool(server, guild)},
                {"supportLv", std::max<int64_t>(guild["supportLv"].AsLong(), 1)},
                {"maxSupportLv", int64_t(30)},
                {"supportPt", guild["supportPt"].AsLong()},
                {"needSupportPt", int64_t(500)},
                {"supportImageId", int64_t(1)},
                {"ymd", day - 1},
                {"round", int64_t(2)},
                {"pointRank", guildId % 90 + 3},
                {"mvpUserList", Mvps(members)},
                {"memberList", MemberList(server, guildId)},
                {"gvgEventType", int64_t(1)},
                {"gvgStartDt", battle.ToText()},
                {"gvgEndDt", battle.AddMinutes(20).ToText()},
                {"gvgSupportPoint", guild["gvgSupportPoint"].AsLong() + 12},
                {"gvgSupportFlg", int64_t(Own(server)["cheered"].AsLong() != day)},
                {"gvgProxyEntryFlg", Own(server)["proxy"].AsLong()},
                {"aggregationDt", "2020-01-01 00:00:00"},
                {"gvgEventWinCnt", int64_t(3)},
                {"gvgEventLoseCnt", int64_t(1)},
                {"goreiNum", int64_t(1)}});
    Json times[2] = {Json::MakeArray(), Json::MakeArray()};
    for (int64_t i = 0; i < 2; ++i)
        for (int64_t slot = 0; slot < 3; ++slot) {
            const std::string hour = i == 0 ? "12:" : "20:";
            times[i].Add(Object({{"type", slot + 1},
                                 {"start", hour + ToTextPadded(slot * 20, 2)},
                                 {"end", hour + ToTextPadded(slot * 20 + 19, 2)}}));
        }
    Set(reply, {{"gvgDt1List", times[0]}, {"gvgDt2List", times[1]}});
    Json banners = Json::MakeArray();
    banners.Add(Object({{"bannerId", int64_t(1)},
                        {"imageFileName", "res_banner_0001.png"},
                        {"tranType", int64_t(9)},
                        {"displayFlg", int64_t(5)},
                        {"startDt", now.AddMinutes(-1000).ToText()},
                        {"eventEndDt", now.AddMinutes(10000).ToText()},
                        {"endDt", now.AddMinutes(10000).ToText()}}));
    reply.Set("bannerList", std::move(banners));
    Json self = Json::MakeArray(), applied = Json::MakeArray();
    Json& mine = self.Add(Object({{"memberNum", static_cast<int64_t>(Members(server, own).size())},
                                  {"postType", Own(server)["post"]},
                                  {"scountCount", static_cast<int64_t>(server.State()["scouted"].Count())}}));
    if (guildId == own) AskForPost(server, mine);
    for (auto& id : server.State()["appliedGuilds"].Items())
        applied.Add(Object({{"acceptId", id}, {"acceptGuildId", id}}));
    Set(reply, {{"selfGuildData", self}, {"acceptList", applied}});
    reply.Set("applyScoutcount", static_cast<int64_t>(GuildOffers(server).Count()));
    ShowFigures(server, reply);
}

// --- Its members

void SetPostType(GameServer& server, Call& call) {
    if (!Leads(server)) return call.Refuse(NOT_ALLOWED);
    const auto users = call.Numbers("userId"), posts = call.Numbers("postType");
    const size_t count = std::min(users.size(), posts.size());
    for (size_t i = 0; i < count; ++i)
        if (People::Find(server, users[i])["guildId"].AsLong() != OwnGuild(server) ||
            posts[i] <= Own(server)["post"].AsLong())
            return call.Refuse(NOT_ALLOWED);
    for (size_t i = 0; i < count; ++i) People::Change(server, users[i], {{"post", posts[i]}});
    ShowMembers(server, call);
}

void Expel(GameServer& server, Call& call) {
    const Json person = People::Find(server, call.Number("expulsionUserId"));
    if (!Leads(server) || person["guildId"].AsLong() != OwnGuild(server) ||
        person["post"].AsLong() <= Own(server)["post"].AsLong())
        return call.Refuse(NOT_ALLOWED);
    People::Change(server, person["userId"].AsLong(), {{"guildId", int64_t(0)}, {"post", int64_t(MEMBER)}});
    ShowMembers(server, call);
}

// The player is alone then, in a guild of his own.
void Walkout(GameServer& server, Call&) {
    const int64_t alone = 1000000 + server.UserId() % 1000000;
    ChangeGuild(server, alone,
                {{"guildId", alone},
                 {"guildName", server.State()["userName"].AsText() + "の連合"},
                 {"emblemId", int64_t(1)},
                 {"guildRank", int64_t(1)},
                 {"gvgRank", int64_t(1)},
                 {"requestStatus", int64_t(1)}});
    if (auto members = People::Members(server, OwnGuild(server));
        !members.empty() && Own(server)["post"].AsLong() == BOSS)
        People::Change(server, members[0]["userId"].AsLong(), {{"post", int64_t(BOSS)}});
    ChangeOwn(server, {{"guildId", alone}, {"post", int64_t(BOSS)}});
}

// --- What it says about itself

void SetProfile(GameServer& server, Call& call) {
    if (Own(server)["post"].AsLong() != BOSS) return call.Refuse(NOT_ALLOWED);
    const int64_t guild = OwnGuild(server);
    for (const char* key : {"guildName", "comment"}) ChangeGuild(server, guild, {{key, call.Text(key)}});
    for (const char* key :
         {"emblemId", "moodType", "wantedType", "requestStatus", "gvgDtType1", "gvgDtType2", "recruitFlg"})
        ChangeGuild(server, guild, {{key, call.Number(key)}});
}
void SetBossComment(GameServer& server, Call& call) {
    if (Own(server)["post"].AsLong() != BOSS) return call.Refuse(NOT_ALLOWED);
    ChangeGuild(server, OwnGuild(server), {{"bossComment", call.Text("comment")}});
}

// --- Investing and cheering

void SetRankUp(GameServer& server, Call& call) {
    const int64_t point = call.Number("point"), guildId = OwnGuild(server);
    if (point < 1 || Belongings::Items(server, INVESTMENT_POINT) < point) return call.Refuse(-20103);
    constexpr int64_t NEED = 500, MOST = 30, MONEY = 50;
    Belongings::AddItems(server, INVESTMENT_POINT, -point);
    Belongings::AddMoney(server, point * MONEY);
    const Json guild = Guild(server, guildId);
    const int64_t pool = Pool(server, guild) + point;
    int64_t rank = guild["guildRank"].AsLong(), level = std::max<int64_t>(guild["supportLv"].AsLong(), 1),
            support = guild["supportPt"].AsLong() + point;
    for (auto row : server.Table("m_guild_rank_int"))
        if (row["POINT"] <= pool) rank = std::max<int64_t>(rank, row["RANK"]);
    Json rewards = Json::MakeArray();
    for (; support >= NEED; support -= NEED, level = std::min(level + 1, MOST)) {
        const Json reward = Object({{"kind", int64_t(1)}, {"value", int64_t(MEDAL)}, {"count", int64_t(3)}});
        Belongings::AddReward(server, reward);
        rewards.Add(reward);
    }
    ChangeGuild(server, guildId,
                {{"poolPoint", pool}, {"guildRank", rank}, {"supportLv", level}, {"supportPt", support}});
    Set(*call.reply, {{"guildRank", rank},
                      {"poolPoint", pool},
                      {"supportLv", level},
                      {"maxSupportLv", MOST},
                      {"supportPt", support},
                      {"needSupportPt", NEED},
                      {"supportImageId", int64_t(1)},
                      {"supportRewardList", rewards},
                      {"userItemList", Belongings::Get(server, "userItemList")}});
    ShowFigures(server, *call.reply);
}

void Cheer(GameServer& server, Call& call) {
    const DateTime now = server.Now();
    const int64_t day = now.Year() * 10000 + now.Month() * 100 + now.Day(), guild = OwnGuild(server);
    if (Own(server)["cheered"].AsLong() == day) return call.Refuse(-20502);
    const int64_t points = Guild(server, guild)["gvgSupportPoint"].AsLong() + 1;
    ChangeOwn(server, {{"cheered", day}});
    ChangeGuild(server, guild, {{"gvgSupportPoint", points}});
    const Json reward = Object({{"kind", int64_t(1)}, {"value", int64_t(MEDAL)}, {"count", int64_t(1)}});
    Belongings::AddReward(server, reward);
    Json rewards = Json::MakeArray();
    rewards.Add(reward);
    Set(*call.reply, {{"gvgSupportPoint", points + 12},
                      {"gvgSupportFlg", int64_t(0)},
                      {"rewardList", rewards},
                      {"userItemList", Belongings::Get(server, "userItemList")}});
}

// --- Offers to players without a guild

bool IsScouted(GameServer& server, int64_t userId) {
    return std::ranges::any_of(server.State()["scouted"].Items(), [&](auto& id) { return id.AsLong() == userId; });
}
void Search(GameServer& server, Call& call, const char* list, const std::function<bool(const Json&)>& fits) {
    constexpr size_t MOST = 30;
    Json found = Json::MakeArray();
    for (auto& person : People::All(server))
        if (person["guildId"].AsLong() == 0 && !IsScouted(server, person["userId"].AsLong()) && found.Count() < MOST &&
            fits(person))
            found.Add(Member(server, person));
    Set(*call.reply, {{list, found}, {"gvgEventType", int64_t(1)}});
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
    for (auto& id : server.State()["scouted"].Items())
        list.Add(Object({{"applyId", id},
                         {"memberList", Member(server, People::Find(server, id.AsLong()))},
                         {"createDate", server.Now().ToText()}}));
    return list;
}
void AddScout(GameServer& server, int64_t userId) {
    Json all = server.State()["scouted"] ? server.State()["scouted"] : Json::MakeArray();
    all.Add(userId);
    server.State().Set("scouted", std::move(all));
    People::Change(server, userId, {{"scoutFlg", int64_t(1)}});
}
void Scout(GameServer& server, Call& call) {
    const int64_t userId = call.Number("userId");
    if (!Leads(server)) return call.Refuse(NOT_ALLOWED);
    if (static_cast<int64_t>(server.State()["scouted"].Count()) >= OFFERS) return call.Refuse(FULL);
    AddScout(server, userId);
    call.reply->Set("applyId", userId);
}
void ScoutMany(GameServer& server, Call& call) {
    if (!Leads(server)) return call.Refuse(NOT_ALLOWED);
    Json taken = Json::MakeArray();
    for (int64_t userId : call.Numbers("userIdList")) {
        if (static_cast<int64_t>(server.State()["scouted"].Count()) >= OFFERS) break;
        AddScout(server, userId);
        taken.Add(Object({{"userId", userId}}));
    }
    Set(*call.reply, {{"scoutEntryList", Scouted(server)}, {"applyScoutList", taken}, {"gvgEventType", int64_t(1)}});
}
void Withdraw(GameServer& server, Call& call) {
    const int64_t applyId = call.Number("applyId");
    if (!IsScouted(server, applyId)) return call.Refuse(GONE);
    Json rest = Json::MakeArray();
    for (auto& id : server.State()["scouted"].Items())
        if (id.AsLong() != applyId) rest.Add(id);
    server.State().Set("scouted", std::move(rest));
    People::Change(server, applyId, {{"scoutFlg", int64_t(0)}});
}

// --- Who wants to join

Json Applications(GameServer& server) {
    constexpr size_t MOST = 3;
    Json list = Json::MakeArray();
    size_t seen = 0;
    for (auto& person : People::All(server)) {
        if (person["guildId"].AsLong() != 0 && !person["applied"]) continue;
        if (++seen > MOST) break;
        if (person["applied"].AsLong()) continue;  // answered
        list.Add(Object({{"entryList", Object({{"applyId", person["userId"]},
                                               {"applyMsg", "仲間に入れてください！"},
                                               {"memberList", Member(server, person)}})},
                         {"guildStandardInfo", Json::MakeObject()}}));
    }
    return list;
}
void AnswerApplication(GameServer& server, Call& call) {
    constexpr int64_t PERMIT = 2;
    const int64_t userId = call.Number("applyId");
    const Json open = Applications(server);
    if (std::ranges::none_of(open.Items(), [&](auto& one) { return one["entryList"]["applyId"].AsLong() == userId; }))
        return call.Refuse(GONE);
    People::Change(server, userId, {{"applied", int64_t(1)}});
    if (call.Number("acceptStatus") == PERMIT)
        People::Change(server, userId, {{"guildId", OwnGuild(server)}, {"post", int64_t(COMRADE)}});
    ShowMembers(server, call);
}

void RefuseApplications(GameServer& server, Call& call) {
    for (int64_t userId : call.Numbers("applyId")) People::Change(server, userId, {{"applied", int64_t(1)}});
}

// --- Joining another guild

void Join(GameServer& server, Call& call) {
    constexpr int64_t AT_ONCE = 2;
    const int64_t guildId = call.Number("guildId");
    const Json guild = Guild(server, guildId);
    if (!guild) return call.Refuse(UNKNOWN);
    const bool joins = guild["requestStatus"].AsLong() == AT_ONCE;
    Set(*call.reply, {{"autoJoinFlg", int64_t(joins)}, {"applyId", guildId}});
    if (joins) return ChangeOwn(server, {{"guildId", guildId}, {"post", int64_t(COMRADE)}});
    Json all = server.State()["appliedGuilds"] ? server.State()["appliedGuilds"] : Json::MakeArray();
    all.Add(guildId);
    server.State().Set("appliedGuilds", std::move(all));
    server.Save();
}
void WithdrawApplication(GameServer& server, Call& call) {
    const int64_t applyId = call.Number("applyId");
    Json rest = Json::MakeArray();
    for (auto& id : server.State()["appliedGuilds"].Items())
        if (id.AsLong() != applyId) rest.Add(id);
    if (rest.Count() == server.State()["appliedGuilds"].Count()) return call.Refuse(GONE);
    server.State().Set("appliedGuilds", std::move(rest));
    server.Save();
}

// --- Looking for one

Json Leader(GameServer& server, int64_t guildId) {
    const auto members = Members(server, guildId);
    return members.empty() ? Json::MakeObject()
                           : People::Card(server, members[0]["chara"].AsLong(), members[0]["level"].AsLong());
}
void TellGuilds(GameServer& server, Call& call, const char* list, const std::function<bool(const Json&)>& fits) {
    constexpr size_t MOST = 20;
    Json found = Json::MakeArray(), waiting = Json::MakeArray();
    const auto applied = server.State()["appliedGuilds"].Items();
    for (auto& guild : People::Guilds(server)) {
        const int64_t id = guild["guildId"].AsLong();
        const bool waits = std::ranges::any_of(applied, [id](auto& one) { return one.AsLong() == id; });
        if (waits)
            waiting.Add(Object(
                {{"entryList",
                  Object({{"applyId", id},
                          {"memberList", Object({{"userList", Object({{"leaderCharaList", Leader(server, id)}})}})}})},
                 {"guildStandardInfo", Standard(server, id)}}));
        else if (id != OwnGuild(server) && found.Count() < MOST && fits(guild))
            found.Add(Object({{"guildStandardInfo", Standard(server, id)}, {"leaderCharaList", Leader(server, id)}}));
    }
    Set(*call.reply, {{list, found}, {"guildEntryList", waiting}, {"gvgEventType", int64_t(1)}});
}
void SearchGuild(GameServer& server, Call& call) {
    const std::string name = call.Text("guildName");
    TellGuilds(server, call, "guildSearchList", [&](const Json& guild) {
        if (!name.empty()) return guild["guildName"].AsText().find(name) != std::string::npos;
        for (const char* key : {"gvgRank", "moodType", "wantedType", "requestStatus"})
            if (call.Number(key) > 0 && guild[key].AsLong() != call.Number(key)) return false;
        return true;
    });
}
void Advise(GameServer& server, Call& call) {
    const int64_t turn = server.State()["advised"].AsLong();
    server.State().Set("advised", turn + 1);
    TellGuilds(server, call, "guildSearchAdvice1List", [turn](const Json& guild) {
        constexpr int64_t SHARES = 3;
        return (guild["guildId"].AsLong() + turn) % SHARES == 0;
    });
}
// On the player's second day the guild's rank has gone up, on his third the league has ended.
void TellNews(GameServer& server, Call& call) {
    const int64_t day = server.State()["bonusDays"].AsLong();
    if (server.State()["guildNews"].AsLong() >= day || call.Number("userCharacterListFlg") != 1) return;
    server.State().Set("guildNews", day);
    server.Save();
    if (day == 2) Set(*call.reply, {{"gvgRankBefore", int64_t(3)}, {"gvgRankAfter", int64_t(4)}});
    if (day != 3) return;
    Json& reply = *call.reply;
    Set(reply, {{"unityNoticeFlg", int64_t(1)}, {"unityLeagueZone", int64_t(2)}, {"unityPointRank", int64_t(14)}});
    const auto tell = [&](const std::string& number, const Json& guild) {
        const auto members = Members(server, guild["guildId"].AsLong());
        reply.Set("unityGuildName" + number, guild["guildName"]);
        reply.Set("unityEmblemId" + number, guild["emblemId"]);
        reply.Set("unityBossMCharaId" + number, members.empty() ? Json(int64_t(1)) : members[0]["chara"]);
    };
    const auto guilds = People::Guilds(server);
    for (size_t i = 0; i < 3 && i + 3 < guilds.size(); ++i) tell(ToText(i + 1), guilds[i + 3]);
    tell("", Guild(server, OwnGuild(server)));
}
void Nothing(GameServer&, Call&) {}
}  // namespace

void GuildRules(ServerRules& rules) {
    rules.Answer({
        {"/Guild/getGuildInfo", GetGuildInfo},
        {"/Guild/setPostType", SetPostType},
        {"/Guild/expulsion", Expel},
        {"/Guild/walkout", Walkout},
        {"/Guild/setProfile", SetProfile},
        {"/Guild/setBossComment", SetBossComment},
        {"/Guild/setRankUp", SetRankUp},
        {"/Dispute/setSupport", Cheer},
        {"/Dispute/setProxyEntry",
         [](auto& server, auto&) {
             ChangeOwn(server, {{"proxy", int64_t(1)}});
         }},
        {"/Guild/searchRandomSolo",
         [](auto& server, auto& call) { Search(server, call, "soloList", [](auto&) { return true; }); }},
        {"/Guild/searchScout", SearchScout},
        {"/Guild/getScoutEntryList",
         [](auto& server, auto& call) { call.reply->Set("scoutEntryList", Scouted(server)); }},
        {"/Guild/applyScout", Scout},
        {"/Guild/applyScoutMulti", ScoutMany},
        {"/Guild/applyScoutCancel", Withdraw},
        {"/Guild/getGuildAcceptList",
         [](auto& server, auto& call) { call.reply->Set("guildAcceptList", Applications(server)); }},
        {"/Guild/acceptGuild", AnswerApplication},
        {"/Guild/applyGuildReject", RefuseApplications},
        {"/Guild/applyGuild", Join},
        {"/Guild/applyGuildCancel", WithdrawApplication},
        {"/Guild/searchGuild", SearchGuild},
        {"/Guild/searchGuildAdvice", Advise},
        {"/Guild/applyBossShift", Nothing},
        {"/Guild/applyBossShiftCancel",
         [](auto& server, auto&) {
             ChangeOwn(server, {{"answered", int64_t(1)}});
         }},
        {"/Guild/acceptBossShift", AcceptShift},
        {"/Guild/applyAggregation", Nothing},
        {"/Guild/applyAggregationCancel", Nothing},
    });
    rules.After("/Home/getHomeList", [](auto& server, auto& call) {
        if (!server.State()["guild"]) return;  // he has not been there yet
        ShowFigures(server, *call.reply);
        TellNews(server, call);
    });
}

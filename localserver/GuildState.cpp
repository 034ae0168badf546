#include "localserver/GuildState.h"

#include <algorithm>

#include "data/Records.h"
#include "engine/base/Number.h"
#include "localserver/CardFigures.h"
#include "localserver/GuildLeagueRules.h"
#include "localserver/PresentRules.h"

namespace GuildState {
constexpr int64_t ONES_OWN = 10000000000;  // and a person's id: his guild as long as he is in no other

const Json& Own(GameServer& server) {
    if (!server.State()["guild"]) server.Keep("guild", Object({{"guildId", FIRST_GUILD}, {"post", COMRADE}}));
    return server.State()["guild"];
}
void ChangeOwn(GameServer& server, Values values) {
    Json own = Own(server);
    Set(own, values);
    server.Keep("guild", std::move(own));
}
int64_t OwnGuild(GameServer& server) { return Own(server)["guildId"].AsLong(); }
void Enter(GameServer& server, int64_t guildId, int64_t post) {
    WarDay::Leave(server);
    const auto others = People::Members(server, OwnGuild(server));
    if (!others.empty() && Own(server)["post"].AsLong() == BOSS)
        People::Change(server, others[0]["userId"].AsLong(), {{"post", BOSS}});
    // The tea house's mistress has not seen him since the old one has risen: her gift is sent after him.
    const int64_t told = server.State()["salonRank"].AsLong();
    if (told > 0 && Guild(server, OwnGuild(server))["gvgRank"].AsLong() > told)
        for (const Json salon = server.Sample("/ZoveradClub/getZoveradClubInfo");
             auto& gift : salon["gvgRankRewardList"].Items())
            PresentBox::Send(server, gift, PresentBox::FROM_GUILD);
    const Json invited = server.State()["scouted"];
    for (auto& id : invited.Items()) People::Change(server, id.AsLong(), {{"scoutFlg", 0}});
    for (const char* list : {"scouted", "appliedGuilds", "salonRank"}) server.Keep(list, {});
    Json own = Object({{"guildId", guildId}, {"post", post}});
    for (const char* kept : {"left", "cheered"}) own.Set(kept, Own(server)[kept]);
    server.Keep("guild", std::move(own));
    WarDay::Announce(server, WarDay::Next(server, Guild(server, guildId), server.Now()));
}
bool Leads(GameServer& server) { return Own(server)["post"].AsLong() <= UNDER_BOSS; }

int64_t GuildOf(const Json& person) {
    const int64_t guildId = person["guildId"].AsLong();
    return guildId > 0 ? guildId : ONES_OWN + person["userId"].AsLong();
}
// One with nobody but its founder.
static Json GuildOfOne(int64_t guildId, const Json& founder) {
    return Object({{"guildId", guildId},
                   {"guildName", founder["userName"].AsText() + "の連合"},
                   {"emblemId", 1},
                   {"guildRank", 1},
                   {"gvgRank", 1},
                   {"league", 3},
                   {"requestStatus", 1},
                   {"wantedType", 1},
                   {"moodType", 2},
                   {"gvgDtType1", 1},
                   {"gvgDtType2", 1}});
}

// As it is now.
Json Guild(GameServer& server, int64_t guildId) {
    if (guildId > ONES_OWN) {
        const Json person = People::Find(server, guildId - ONES_OWN);
        if (!person || GuildOf(person) != guildId) return {};
        Json alone = GuildOfOne(guildId, person);
        alone.Set("recruitFlg", 0);
        return alone;
    }
    Json guild = People::Guild(server, guildId);
    const Json& changed = server.State()["guilds"][ToText(guildId)];
    if (!guild && changed) guild = GuildOfOne(guildId, server.State());  // the player's, all his own
    for (size_t i = 0; i < changed.Count(); ++i) guild.Set(changed.Key(i), changed[i]);
    return guild;
}
std::vector<Json> AllGuilds(GameServer& server) {
    auto guilds = People::Guilds(server);
    const Json& changed = server.State()["guilds"];
    for (size_t i = 0; i < changed.Count(); ++i)
        if (const int64_t id = ParseLong(changed.Key(i), 0);
            id > ALONE && (id == OwnGuild(server) || !People::Members(server, id).empty()))
            guilds.push_back(Guild(server, id));
    return guilds;
}
void ChangeGuild(GameServer& server, int64_t guildId, Values values) {
    server.Change("guilds", ToText(guildId), values);
}

// Every reply with the player's figures tells of his guild, too.
static void KeepFigures(GameServer& server) {
    const Json own = Own(server), guild = Guild(server, own["guildId"].AsLong());
    Json figures = Belongings::Get(server, "commonList")[0];
    Set(figures, {{"guildId", own["guildId"]},
                  {"guilPostType", own["post"]},
                  {"guildName", guild["guildName"].AsText()},
                  {"emblemId", guild["emblemId"].AsLong()},
                  {"guildRank", guild["guildRank"].AsLong()}});
    Json all = Json::MakeArray();
    all.Add(std::move(figures));
    Belongings::Set(server, "commonList", std::move(all));
}
void ShowFigures(GameServer& server, Json& reply) {
    KeepFigures(server);
    reply.Set("commonList", Belongings::Get(server, "commonList"));
}

// --- Parts of replies

Json Member(GameServer& server, const Json& person) {
    return Object({{"userList", People::UserData(server, person)},
                   {"openId", person["openId"]},
                   {"corpsForce", person["corpsForce"]},
                   {"postType", person["guildId"].AsLong() == 0 ? int64_t(BOSS) : person["post"].AsLong()},
                   {"beginnerDate", People::BeginnerUntil(server, person)}});
}
int64_t Force(GameServer& server, const std::vector<int64_t>& userCharaIds) {
    int64_t force = 0;
    for (const Json cards = Belongings::Get(server, "userCharaList"); auto& card : cards.Items())
        if (std::ranges::count(userCharaIds, card["userCharaId"].AsLong()) > 0)
            force += CardFigures::Power(server, card);
    return force;
}
int64_t PlayersForce(GameServer& server) {
    const Json decks = Belongings::Get(server, "corpsDataList")[0];
    std::vector<int64_t> members;
    for (auto& deck : decks["corpsList"].Items())
        for (int64_t place = 1; place <= 4 && deck["corpsNo"].AsLong() == decks["activeNo"].AsLong(); ++place)
            members.push_back(deck["ucharaId" + ToText(place)].AsLong());
    return Force(server, members);
}
std::vector<Json> Members(GameServer& server, int64_t guildId) {
    if (guildId > ONES_OWN) {
        Json person = People::Find(server, guildId - ONES_OWN);
        person.Set("post", BOSS);
        return {std::move(person)};
    }
    auto members = People::Members(server, guildId);
    if (guildId == OwnGuild(server)) members.push_back(People::Find(server, server.UserId()));
    std::ranges::stable_sort(members, {}, [](auto& one) { return one["post"].AsLong(); });
    return members;
}
Json MemberList(GameServer& server, int64_t guildId) {
    Json list = Json::MakeArray();
    auto stars = GuildLeagues::Stars(server, guildId);
    for (auto& member : Members(server, guildId))
        list.Add(Member(server, member)).Set("gvgWinMark", stars[member["userId"].AsLong()]);
    return list;
}
bool IsFull(GameServer& server, int64_t guildId) { return std::ssize(Members(server, guildId)) >= MOST_MEMBERS; }
void ShowMembers(GameServer& server, ServerCall& call) {
    call.Set({{"memberList", MemberList(server, OwnGuild(server))},
              {"gvgEventType", EventType(server)},
              {"gvgWinMarkTotal", GuildLeagues::Sum(GuildLeagues::Stars(server, OwnGuild(server)))}});
}

Json Honour(GameServer& server, const Json& guild) {
    const DateTime month = server.Now().Date().AddDays(-server.Now().Day());
    return Object({{"honorId", GuildLeagues::Months(server, guild["guildId"].AsLong())[0]["allyHonorId"].AsLong()},
                   {"year", int64_t{month.Year()}},
                   {"month", int64_t{month.Month()}}});
}
Json Standard(GameServer& server, int64_t guildId) {
    const Json guild = Guild(server, guildId);
    Json info = Json::MakeObject();
    if (!guild) return info;
    for (auto& field : RecordTypeOf<GuildStandardInfo>().fields)
        if (guild[field.name]) info.Set(field.name, guild[field.name]);
    if (!guild["recruitFlg"]) info.Set("recruitFlg", 1);  // made ones take people
    info.Set("honorData", Honour(server, guild));
    int64_t posts[MEMBER + 1] = {};
    const auto members = Members(server, guildId);
    for (auto& member : members) ++posts[std::clamp<int64_t>(member["post"].AsLong(), BOSS, MEMBER)];
    const auto record = WarDay::RecordOf(server, guildId);
    Set(info, {{"memberNum", static_cast<int64_t>(members.size())},
               {"postBoss", posts[BOSS]},
               {"postUnderBoss", posts[UNDER_BOSS]},
               {"postDeputyUnderBoss", posts[DEPUTY]},
               {"postChild", posts[COMRADE]},
               {"postMember", posts[MEMBER]},
               {"gvgWinCnt", record.won},
               {"gvgLoseCnt", record.lost},
               {"gvgWinMarkTotal", GuildLeagues::Sum(GuildLeagues::Stars(server, guildId))}});
    return info;
}
int64_t EventType(GameServer& server) { return GuildLeagues::Season(server) == GuildLeagues::NO_SEASON ? 1 : 2; }
Json BossChara(GameServer& server, int64_t guildId) {
    const Json& own = Own(server);
    if (own["bossChara"] && guildId == OwnGuild(server) && own["post"].AsLong() == BOSS) return own["bossChara"];
    const auto members = Members(server, guildId);
    return members.empty() ? Json(int64_t(1)) : members[0]["chara"];
}
}  // namespace GuildState

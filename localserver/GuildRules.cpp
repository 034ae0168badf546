// A guild's own affairs: its members and their posts, what it says about itself, investing and cheering.
#include <algorithm>

#include "data/RewardKind.h"
#include "engine/base/Number.h"
#include "localserver/AchieveRules.h"
#include "localserver/FriendRules.h"
#include "localserver/GuildLeagueRules.h"
#include "localserver/GuildState.h"
#include "localserver/Moves.h"
#include "localserver/WarDay.h"

using namespace GuildState;
using namespace GuildLeagues;

namespace {
using Call = ServerCall;
constexpr int64_t PLACES[] = {0, 1, 1, 4, 14, 0}, INVESTMENT_POINT = 205, MEDAL_PICTURE = 34;

// --- A guild

// At first it is near its next rank.
int64_t Pool(GameServer& server, const Json& guild) {
    constexpr int64_t MISSING = 800;
    if (guild["poolPoint"]) return guild["poolPoint"].AsLong();
    for (auto row : server.Table("m_guild_rank_int"))
        if (row["RANK"] == guild["guildRank"].AsLong() + 1) return row["POINT"] - MISSING;
    return 0;
}

constexpr const char* COMMENTS[] = {"今日も元気にいきましょう！", "今夜の連合戦も、力を合わせよう！",
                                    "応援、よろしくお願いします！", "編成の見直しを忘れずに！",
                                    "むりせず、楽しくやりましょう！"};

// What the members have cheered since the last battle: others do it now and then, and with each battle it begins anew.
int64_t Cheers(GameServer& server, int64_t guildId) {
    constexpr int64_t HOUR = 3600;
    if (guildId != OwnGuild(server)) return 0;
    const auto others = std::ssize(People::Members(server, guildId));
    const auto isOver = [](const Json& war) { return war["result"] && !war["practice"]; };
    const int64_t battles =
        std::ranges::count_if(server.State()["wars"].Items(), isOver) + isOver(WarDay::Current(server));
    // Earlier servers did not count the battles in this way: what they have kept stays.
    const Json before = Own(server)["cheersAfter"], kept = Own(server)["cheers"];
    int64_t cheers = before && before.AsLong() != battles ? 0 : kept ? kept.AsLong() : others / 2;
    CatchUp(server, "guild cheers", HOUR, [&](Dice& dice, DateTime) {
        if (dice.Roll(20) < others && cheers < others) ++cheers;  // his own stays, too
    });
    ChangeOwn(server, {{"cheers", cheers}, {"cheersAfter", battles}});
    return cheers;
}

// The day after he was first seen there the under-boss wants the boss's post.
void AskForPost(GameServer& server, Json& mine) {
    const int64_t today = DayNumber(server.Now());
    const auto others = People::Members(server, OwnGuild(server));
    if (Own(server)["answered"] || Own(server)["post"].AsLong() != BOSS || others.empty() ||
        others[0]["post"].AsLong() != UNDER_BOSS)
        return;
    if (!Own(server)["ledSince"]) ChangeOwn(server, {{"ledSince", today}});
    if (Own(server)["ledSince"].AsLong() == today) return;
    Set(mine, {{"bossShiftApplyId", 1}, {"shiftPost", BOSS}, {"applyUserId", others[0]["userId"]}});
}
void AcceptShift(GameServer& server, Call&) {
    const auto others = People::Members(server, OwnGuild(server));
    if (!others.empty()) People::Change(server, others[0]["userId"].AsLong(), {{"post", BOSS}});
    ChangeOwn(server, {{"post", UNDER_BOSS}, {"answered", 1}});
}

// Who has a post gives it to the player and takes his.
void Exchange(GameServer& server, int64_t post) {
    const int64_t own = Own(server)["post"].AsLong();
    const auto others = People::Members(server, OwnGuild(server));
    if (std::ranges::count(others, post, [](auto& one) { return one["post"].AsLong(); }) >= PLACES[post]) {
        auto last =
            std::find_if(others.rbegin(), others.rend(), [&](auto& one) { return one["post"].AsLong() == post; });
        People::Change(server, (*last)["userId"].AsLong(), {{"post", own}});
    }
    ChangeOwn(server, {{"post", post}, {"asks", {}}, {"answered", 1}});
}
// The boss only exchanges posts: where nobody has one, the next member takes it.
void FillPosts(GameServer& server) {
    for (auto post : {UNDER_BOSS, DEPUTY}) {
        const auto others = People::Members(server, OwnGuild(server));
        int64_t free = PLACES[post] - (Own(server)["post"].AsLong() == post);
        for (auto& one : others)
            if (one["post"].AsLong() == post) --free;
        for (auto& one : others)
            if (one["post"].AsLong() > post && free-- > 0)
                People::Change(server, one["userId"].AsLong(), {{"post", int64_t(post)}});
    }
}
// In a guild that others lead he is made a deputy after some days. What is higher he has to ask for.
void Rise(GameServer& server) {
    const auto comrades = std::ranges::count(Members(server, OwnGuild(server)), int64_t(COMRADE),
                                             [](auto& one) { return one["post"].AsLong(); });
    // Only whoever has a place is in its chart.
    if (Own(server)["post"].AsLong() == BOSS || comrades > PLACES[COMRADE]) FillPosts(server);
    constexpr int64_t HOUR = 3600, DAY = 24 * HOUR;
    CatchUp(server, "guild wishes", HOUR, [&](Dice&, DateTime) {
        if (Own(server)["asks"]) Exchange(server, Own(server)["post"].AsLong() - 1);
    });
    CatchUp(server, "guild posts", DAY, [&](Dice&, DateTime) {
        if (const int64_t post = Own(server)["post"].AsLong(); post > DEPUTY) Exchange(server, post - 1);
    });
}

// The one that is coming or going on, else the guild's next time of the day or the evening.
DateTime NextBattle(GameServer& server, const Json& guild) {
    const Json war = WarDay::Current(server);
    const auto phase = WarDay::Phase(server, war);
    if (!war["practice"] && (phase == WarDay::WAIT || phase == WarDay::BATTLE))
        if (const auto start = DateTime::Parse(war["start"].AsText())) return *start;
    return guild["guildId"].AsLong() == OwnGuild(server) ? WarDay::AnnounceNext(server)
                                                         : WarDay::Next(server, guild, server.Now());
}
int64_t BattlesUntil(GameServer& server, const Json& guild, DateTime end) {
    int64_t battles = 0;
    for (DateTime at = server.Now(); (at = WarDay::Next(server, guild, at)) < end;) ++battles;
    return battles;
}
void TellBattle(GameServer& server, Json& reply, const Json& guild) {
    const DateTime battle = NextBattle(server, guild);
    Set(reply, {{"gvgStartDt", battle.ToText()},
                {"gvgEndDt", battle.AddMinutes(WarDay::MINUTES).ToText()},
                {"gvgEventType", EventType(server)},
                {"gvgTournamentFlg", int64_t(InFinals(server, battle).opponent > 0)},
                {"gvgSupportFlg", int64_t(Own(server)["cheered"].AsLong() != DayNumber(server.Now()))},
                {"gvgBattleFlg", int64_t(WarDay::HoldsUp(server))}});
}

// What has happened since he was last here.
void CatchUpGuild(GameServer& server) {
    LetOthersJoin(server);
    Rise(server);
    WarDay::CatchUp(server);
}
void GetGuildInfo(GameServer& server, Call& call) {
    CatchUpGuild(server);
    const int64_t own = OwnGuild(server), guildId = call.Number("guildId") ? call.Number("guildId") : own;
    const Json kept = Guild(server, guildId);
    Json guild = Standard(server, guildId);
    if (!guild["guildId"]) return call.Refuse(eRefusal::GUILD_GONE);
    if (guildId == WarDay::Current(server)["enemy"].AsLong())  // they fight when he does
        for (const char* time : {"gvgDtType1", "gvgDtType2"}) guild.Set(time, Guild(server, own)[time]);
    Json& reply = *call.reply;
    for (size_t i = 0; i < guild.Count(); ++i)
        if (!guild.Key(i).starts_with("post")) reply.Set(guild.Key(i), guild[i]);
    const auto members = Members(server, guildId);
    const bool finals = Season(server) == FINALS;
    const DateTime eventsEnd = server.Round().AddDays(ROUND_DAYS),
                   leaguesEnd = finals ? LastFinals(server).AddDays(FINALS_DAYS) : eventsEnd;
    const auto active = std::ranges::count_if(members, [](auto& one) { return one["minutesAgo"].AsLong() < 24 * 60; });
    const auto record = GuildLeagues::RecordOf(server, guildId);
    Set(reply, {{"activeMemberNum", int64_t(active)},
                {"bossMax", PLACES[BOSS]},
                {"underBossMax", PLACES[UNDER_BOSS]},
                {"deputyUnderBossMax", PLACES[DEPUTY]},
                {"childMax", PLACES[COMRADE]},
                {"memberMax", MOST_MEMBERS},
                {"beginnerDate", People::BeginnerUntil(server, People::Find(server, server.UserId()))},
                {"bossComment", kept["bossComment"] ? kept["bossComment"] : Json(COMMENTS[guildId % 5])},
                {"bossMCharaId", BossChara(server, guildId)},
                {"poolPoint", Pool(server, kept)},
                {"supportLv", std::max<int64_t>(kept["supportLv"].AsLong(), 1)},
                {"maxSupportLv", 30},
                {"supportPt", kept["supportPt"].AsLong()},
                {"needSupportPt", 500},
                {"supportImageId", MEDAL_PICTURE},
                {"gvgRankReinforce", WarDay::OfClass(kept)},
                {"pointRank", GuildLeagues::Rank(server, guildId)},
                {"recordList2", GuildLeagues::Months(server, guildId)},
                {"memberList", MemberList(server, guildId)},
                {"gvgLeagueZone", Guild(server, guildId)["league"]},
                {"gvgLogoImageId", 1},
                {"gvgTournamentBtnFlg", 2},
                {"winRewardCount", WarDay::WIN_MEDALS},
                {"gvgEventEndDt", leaguesEnd.ToText()},
                {"gvgEventPoint", record.taken},
                {"gvgRoundRem", finals ? 0 : BattlesUntil(server, guild, leaguesEnd)},
                {"gvgBackImageId", 104},
                {"gvgSupportPoint", Cheers(server, guildId)},
                {"gvgProxyEntryFlg", int64_t(WarDay::IsStoodInFor(server))},
                {"gvgEventWinCnt", record.won},
                {"gvgEventLoseCnt", record.lost},
                {"goreiNum", WarDay::Orders(server, guildId)},
                {"status", int64_t(WarDay::Phase(server, WarDay::Current(server)))},
                {"gvgDt1List", WarDay::Times(false)},
                {"gvgDt2List", WarDay::Times(true)}});
    TellBattle(server, reply, guild);
    if (guildId == own) {
        WarDay::TellLast(server, reply);
        Json missions = Json::MakeObject();
        Achievements::Tell(server, missions, Achievements::DUNGEONS);  // in their tab are the leagues', too
        reply.Set("achieveRewardCount", missions["achieveRewardCount"]);
    }
    Json banners = Json::MakeArray();
    for (auto [id, way] : {std::pair{1, 9}, {4, 2}})  // to the lottery and to the shop
        banners.Add(Object({{"bannerId", int64_t(id)},
                            {"imageFileName", "res_banner_000" + ToText(id) + ".png"},
                            {"tranType", int64_t(way)},
                            {"displayFlg", 5},
                            {"startDt", server.Round().ToText()},
                            {"eventEndDt", eventsEnd.ToText()},
                            {"endDt", eventsEnd.ToText()}}));
    reply.Set("bannerList", std::move(banners));
    Json self = Json::MakeArray(), applied = Json::MakeArray();
    Json& mine = self.Add(Object({{"memberNum", static_cast<int64_t>(Members(server, own).size())},
                                  {"postType", Own(server)["post"]},
                                  {"scountCount", static_cast<int64_t>(server.State()["scouted"].Count())}}));
    if (guildId == own) AskForPost(server, mine);
    if (Own(server)["asks"]) Set(mine, {{"shiftPost", Own(server)["post"]}, {"applyUserId", server.UserId()}});
    for (auto& id : server.State()["appliedGuilds"].Items())
        applied.Add(Object({{"acceptId", id}, {"acceptGuildId", id}}));
    Set(reply, {{"selfGuildData", self}, {"acceptList", applied}});
    reply.Set("applyScoutcount", static_cast<int64_t>(GuildOffers(server).Count()));
    ShowFigures(server, reply);
}

// --- Its members

void SetPostType(GameServer& server, Call& call) {
    if (!Leads(server)) return call.Refuse(eRefusal::POST_CHANGED);
    const auto users = call.Numbers("userId"), posts = call.Numbers("postType");
    const size_t count = std::min(users.size(), posts.size());
    for (size_t i = 0; i < count; ++i)
        if (People::Find(server, users[i])["guildId"].AsLong() != OwnGuild(server) ||
            posts[i] <= Own(server)["post"].AsLong())
            return call.Refuse(eRefusal::POST_CHANGED);
    for (size_t i = 0; i < count; ++i) People::Change(server, users[i], {{"post", posts[i]}});
    ShowMembers(server, call);
}

void Expel(GameServer& server, Call& call) {
    const Json person = People::Find(server, call.Number("expulsionUserId"));
    if (!Leads(server) || person["guildId"].AsLong() != OwnGuild(server) ||
        person["post"].AsLong() <= Own(server)["post"].AsLong())
        return call.Refuse(eRefusal::POST_CHANGED);
    People::Change(server, person["userId"].AsLong(), {{"guildId", 0}, {"post", MEMBER}});
    ShowMembers(server, call);
}

// The player is alone then, in a guild of his own.
void Walkout(GameServer& server, Call&) {
    const int64_t times = Own(server)["left"].AsLong() + 1, alone = ALONE + times;
    std::string name = server.State()["userName"].AsText() + "の連合";
    const auto guilds = AllGuilds(server);  // one that he has founded with others goes on without him
    if (std::ranges::count(guilds, name, [](auto& one) { return one["guildName"].AsText(); })) name += ToText(times);
    ChangeGuild(server, alone,
                {{"guildId", alone},
                 {"guildName", name},
                 {"bossComment", "のんびり始めます！"},
                 {"comment", "いっしょに遊びましょう！"}});
    Enter(server, alone, BOSS);
    ChangeOwn(server, {{"left", times}});
}

// --- What it says about itself

void SetProfile(GameServer& server, Call& call) {
    if (Own(server)["post"].AsLong() != BOSS) return call.Refuse(eRefusal::POST_CHANGED);
    const int64_t guild = OwnGuild(server);
    for (const char* key : {"guildName", "comment"}) ChangeGuild(server, guild, {{key, call.Text(key)}});
    for (const char* key :
         {"emblemId", "moodType", "wantedType", "requestStatus", "gvgDtType1", "gvgDtType2", "recruitFlg"})
        ChangeGuild(server, guild, {{key, call.Number(key)}});
}
void SetBossComment(GameServer& server, Call& call) {
    if (Own(server)["post"].AsLong() != BOSS) return call.Refuse(eRefusal::POST_CHANGED);
    ChangeGuild(server, OwnGuild(server), {{"bossComment", call.Text("comment")}});
}

// --- Investing and cheering

void SetRankUp(GameServer& server, Call& call) {
    const int64_t point = call.Number("point"), guildId = OwnGuild(server);
    if (point < 1 || !Price::Items(INVESTMENT_POINT, point).Pay(server)) return call.Forged();
    constexpr int64_t NEED = 500, MOST = 30, MONEY = 50;
    Belongings::AddMoney(server, point * MONEY);
    const Json guild = Guild(server, guildId);
    const int64_t pool = Pool(server, guild) + point;
    int64_t rank = guild["guildRank"].AsLong(), level = std::max<int64_t>(guild["supportLv"].AsLong(), 1),
            support = guild["supportPt"].AsLong() + point;
    for (auto row : server.Table("m_guild_rank_int"))
        if (row["POINT"] <= pool) rank = std::max<int64_t>(rank, row["RANK"]);
    Json rewards = Json::MakeArray();
    for (; support >= NEED; support -= NEED, level = std::min(level + 1, MOST)) {
        const Json reward = Belongings::Reward(eRewardKind::ITEM, MEDAL, 3);
        Belongings::AddReward(server, reward);
        rewards.Add(reward);
    }
    ChangeGuild(server, guildId,
                {{"poolPoint", pool}, {"guildRank", rank}, {"supportLv", level}, {"supportPt", support}});
    call.Set({{"guildRank", rank},
              {"poolPoint", pool},
              {"supportLv", level},
              {"maxSupportLv", MOST},
              {"supportPt", support},
              {"needSupportPt", NEED},
              {"supportImageId", MEDAL_PICTURE},
              {"supportRewardList", rewards}});
    ShowFigures(server, *call.reply);
}

void Cheer(GameServer& server, Call& call) {
    const int64_t today = DayNumber(server.Now()), guild = OwnGuild(server);
    if (Own(server)["cheered"].AsLong() == today) return call.Refuse(eRefusal::CHEERED);
    const int64_t points = Cheers(server, guild) + 1;
    ChangeOwn(server, {{"cheered", today}, {"cheers", points}});
    const Json reward = Belongings::Reward(eRewardKind::ITEM, MEDAL, 1);
    Belongings::AddReward(server, reward);
    Json rewards = Json::MakeArray();
    rewards.Add(reward);
    call.Set({{"gvgSupportPoint", points}, {"gvgSupportFlg", 0}, {"rewardList", rewards}});
}

// That his guild has another class, that a league has ended, and when the finals' battles of the day begin.
void TellNews(GameServer& server, Call& call) {
    const int64_t rank = Guild(server, OwnGuild(server))["gvgRank"].AsLong(), told = Own(server)["toldRank"].AsLong();
    if (rank != told) ChangeOwn(server, {{"toldRank", rank}});
    if (told > 0 && rank != told) call.Set({{"gvgRankBefore", told}, {"gvgRankAfter", rank}});
    if (const Json league = server.State()[GuildLeagues::NEWS]) {
        for (size_t i = 0; i < league.Count(); ++i) call.Set(league.Key(i), league[i]);
        server.Keep(GuildLeagues::NEWS, {});
    }
    const int64_t day = server.State()["bonusDays"].AsLong();
    if (server.State()["guildNews"].AsLong() >= day) return;
    server.Keep("guildNews", day);
    const DateTime now = server.Now();
    call.Set("gvgTournamentNoticeFlg",
             int64_t(IsFinalsDay(server, now) && WarDay::StartOn(now, false, WarDay::IN_FINALS) > now));
}
}  // namespace

void GuildRules(ServerRules& rules) {
    rules.Answer({
        {"/Guild/getGuildInfo", GetGuildInfo},
        {"/Guild/setPostType", WarDay::InPeace(SetPostType)},
        {"/Guild/expulsion", WarDay::InPeace(Expel)},
        {"/Guild/walkout", WarDay::InPeace(Walkout)},
        {"/Guild/setProfile", WarDay::InPeace(SetProfile)},
        {"/Guild/setBossComment", WarDay::InPeace(SetBossComment)},
        {"/Guild/setRankUp", WarDay::InPeace(SetRankUp)},
        {"/Dispute/setSupport", WarDay::InPeace(Cheer)},
        {"/Dispute/setProxyEntry", [](auto& server, auto&) { WarDay::StandInFor(server, true); }},
        {"/Guild/applyBossShift",
         [](auto& server, auto& call) {
             const int64_t post = Own(server)["post"].AsLong();
             if (post != UNDER_BOSS && post != DEPUTY) return call.Refuse(eRefusal::POST_CHANGED);
             ChangeOwn(server, {{"asks", 1}});
         }},
        {"/Guild/applyBossShiftCancel",
         [](auto& server, auto&) {
             ChangeOwn(server, {{"answered", 1}});
         }},
        {"/Guild/acceptBossShift", WarDay::InPeace(AcceptShift)},
    });
    for (const char* fight : {"/Quest/startQuestBattle", "/Quest/startTowerBattle", "/Raid/startAttackRaid"})
        rules.After(fight,
                    [](auto& server, auto& call) { call.Set("guildRank", Belongings::Figure(server, "guildRank")); });
    rules.After("/Common/getCommonList", [](auto& server, auto& call) {
        if (server.State()["guild"] && (*call.reply)["commonList"]) ShowFigures(server, *call.reply);
    });
    rules.After("/Home/getHomeList", [](auto& server, auto& call) {
        if (!server.State()["guild"]) return;  // he has not been there yet
        CatchUpGuild(server);
        ShowFigures(server, *call.reply);
        const Json guild = Guild(server, OwnGuild(server));
        TellBattle(server, *call.reply, guild);
        Set(*call.reply, {{"gvgDtType1", guild["gvgDtType1"].AsLong()},
                          {"gvgDtType2", guild["gvgDtType2"].AsLong()},
                          {"applyEntry", Applicants(server)},
                          {"applyScout", static_cast<int64_t>(GuildOffers(server).Count())}});
        if (call.Number(ServerRules::SHOWN, 1) != 0) TellNews(server, call);
    });
}

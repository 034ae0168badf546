#include "localserver/LegionRules.h"

#include <algorithm>

#include "data/RewardKind.h"
#include "engine/base/Number.h"
#include "localserver/AchieveRules.h"
#include "localserver/Moves.h"
#include "localserver/People.h"
#include "localserver/QuestRules.h"
#include "localserver/ServerRules.h"

namespace {
using Call = ServerCall;
using namespace JsonValues;
constexpr const char* KEPT = "legion";
constexpr int64_t POINT_ITEM = 259, FULL = 100, MOVE_DAYS = 7, WELCOME = 150,
                  TASKS = 2;  // the leader's, among the kinds of tasks

const Json& Kept(GameServer& server, const char* key) { return server.State()[KEPT][key]; }
void Keep(GameServer& server, const char* key, Json value) { server.Keep(KEPT, key, std::move(value)); }
int64_t Number(GameServer& server, const char* key) { return Kept(server, key).AsLong(); }
int64_t LegionId(GameServer& server) { return Number(server, "id"); }
std::string Day(DateTime at) { return at.Date().ToText("yyyy-MM-dd"); }
DateTime Date(GameServer& server, const char* key) {
    return DateTime::Parse(Kept(server, key).AsText()).value_or(DateTime());
}

// --- Experience: of the player, for each legion

int64_t Exp(GameServer& server, int64_t legion) { return Kept(server, "exp")[ToText(legion)].AsLong(); }
int64_t MostExp(GameServer& server) {  // where the highest rank begins
    int64_t most = 0;
    for (auto row : server.Table("m_legion_love_level_int")) most = std::max<int64_t>(most, row["EXP"]);
    return most;
}
int64_t Level(GameServer& server, int64_t exp) {
    int64_t level = 1;
    for (auto row : server.Table("m_legion_love_level_int"))
        if (row["EXP"] <= exp) level = std::max<int64_t>(level, row["LEVEL"]);
    return level;
}
void AddExp(GameServer& server, int64_t points) {
    Json exp = Kept(server, "exp") ? Kept(server, "exp") : Json::MakeObject();
    exp.Set(ToText(LegionId(server)), Exp(server, LegionId(server)) + points);
    Keep(server, "exp", std::move(exp));
}
// A legion grows a level a month.
int64_t LegionLevel(GameServer& server, int64_t legion) {
    return 4 + Dice("legion " + ToText(legion)).Roll(9) + (server.Now() - DateTime(2026, 1, 1)).Days() / 30;
}

// --- What the other members do

std::vector<Json> Members(GameServer& server) {
    std::vector<Json> members = People::All(server);
    std::erase_if(members, [&](auto& one) { return one["legionId"].AsLong() != LegionId(server); });
    return members;
}
void Tell(GameServer& server, int64_t kind, const Json& who, int64_t value, DateTime at) {
    constexpr size_t MOST = 30;
    Json news = Json::MakeArray();
    news.Add(Object({{"kind", kind}, {"userId", who["userId"]}, {"value", value}, {"createDt", at.ToText()}}));
    for (auto& earlier : Kept(server, "news").Items())
        if (news.Count() < MOST) news.Add(earlier);
    Keep(server, "news", std::move(news));
}
Json Player(GameServer& server) { return People::Find(server, server.UserId()); }
void Heat(GameServer& server, int64_t points, const Json& who, DateTime at) {
    enum { GAUGE = 1 };
    const int64_t before = Number(server, "gauge"), now = std::min(before + points, FULL);
    if (now == before) return;
    Keep(server, "gauge", now);
    if (now == FULL) Keep(server, "fever", 1);
    if (now / 25 > before / 25) Tell(server, GAUGE, who, now, at);
}

void Live(GameServer& server) {
    enum { NEWCOMER = 2, GACHA, PROMOTION };
    constexpr int64_t SECONDS = 1200, BEST_RARITY = 3, HIGHEST = 19;  // the rank above is called after the legion
    if (LegionId(server) == 0) return;
    auto members = Members(server);
    if (members.empty()) return;
    const auto become = [&](Json& who, const char* key, int64_t value) {
        who.Set(key, value);
        People::Change(server, who["userId"].AsLong(), {{key, value}});
    };
    CatchUp(server, "legion", SECONDS, [&](Dice& dice, DateTime at) {
        Json& who = members[static_cast<size_t>(dice.Roll(static_cast<int64_t>(members.size())))];
        if (dice.Percent(60)) Heat(server, dice.Roll(1, 3), who, at);
        const int64_t what = dice.Roll(6);
        if (const int64_t rank = who["legionLevel"].AsLong() + 1; what == 0 && rank <= HIGHEST) {
            become(who, "legionLevel", rank);
            Tell(server, PROMOTION, who, rank, at);
        }
        if (what == 1 && who["playerLevel"].AsLong() < 20 && !who["welcomed"]) {
            become(who, "welcomed", 1);
            Tell(server, NEWCOMER, who, 0, at);
        }
        const int64_t drawn = dice.Roll(1, 24);
        if (what == 2 && server.Table("m_character_int").Find(drawn)["RARITY"] >= BEST_RARITY)
            Tell(server, GACHA, who, drawn, at);
    });
}

// --- The leader's tasks, in pages. Each counts from the day on which its page was opened

int64_t Progress(GameServer& server, const Json& task) {
    const std::string& deed = Achievements::DeedOf(task);
    const int64_t since =
        Kept(server, "since") ? server.State()["deeds"][deed].AsLong() - Kept(server, "since")[deed].AsLong() : 0;
    return std::clamp<int64_t>(since, 0, task["targetCount"].AsLong());
}
// Whether there are any left, and how many have a reward that the player has not seen.
void TellTasks(GameServer& server, Call& call) {
    const Json pages = server.Sample("/rules/leader_tasks")["pages"], done = Kept(server, "tasks");
    const auto page = static_cast<size_t>(Number(server, "page"));
    const auto waiting = std::ranges::count_if(pages[page]["achieveCompleteList"].Items(), [&](auto& task) {
        return Progress(server, task) >= task["targetCount"].AsLong() && !done[ToText(task["achieveId"].AsLong())];
    });
    Json counts = Json::MakeArray();
    counts.Add(Object({{"completeKind", TASKS}, {"rewardCount", int64_t(waiting)}}));
    call.Set(
        {{"completeBeginnerFlg", int64_t(page >= pages.Count())}, {"achieveCompleteCountList", std::move(counts)}});
}

// --- The legion as a member sees it

// What brings more points on a day: of m_legion_fever_category_int.
std::vector<int64_t> Goals(const std::string& day) {
    constexpr int64_t GOALS = 3, KINDS = 6;
    const int64_t first = Dice("goals " + day).Roll(KINDS);
    std::vector<int64_t> goals;
    for (int64_t i = 0; i < GOALS; ++i) goals.push_back((first + i * 2) % KINDS + 1);
    return goals;
}
int64_t Times(const std::string& day, int64_t category) {
    constexpr int64_t MORE = 3;
    return std::ranges::count(Goals(day), category) > 0 ? MORE : 1;
}

void Info(GameServer& server, Call& call) {
    if (LegionId(server) == 0) return call.Forged();
    Live(server);
    const int64_t legion = LegionId(server), exp = Exp(server, legion);
    const std::string today = Day(server.Now());
    call.Set({{"legionLevel", LegionLevel(server, legion)},
              {"feverPoint", Belongings::Items(server, POINT_ITEM)},
              {"feverGauge", Number(server, "gauge")},
              {"feverFlg", Number(server, "fever")},
              {"loveLevel", Level(server, exp)},
              {"loveExp", exp},
              {"dailyFirstFlg", int64_t(Kept(server, "visited").AsText() != today)},
              {"changeLimitDate", Kept(server, "changeLimit")}});
    Json goals = Json::MakeArray();
    for (int64_t kind : Goals(today)) goals.Add(Object({{"kind", kind}}));
    call.Set({{"orderList", std::move(goals)},
              {"collectionNewFlg", int64_t(Kept(server, "new").Count() > 0)},
              {"currentCompleteNum", Number(server, "page")}});
    TellTasks(server, call);
    Keep(server, "visited", today);
}
void News(GameServer& server, Call& call) {
    Live(server);
    Json news = Json::MakeArray();
    for (Json line : Kept(server, "news").Items()) {
        const Json who = People::Find(server, line["userId"].AsLong());  // with the name and face that he has now
        Set(line, {{"userName", who["userName"]},
                   {"mCharaId", who["chara"]},
                   {"beginnerDate", People::BeginnerUntil(server, who)}});
        news.Add(std::move(line));
    }
    call.Set("legionNewsList", std::move(news));
}

void Select(GameServer& server, Call& call) {
    Json legions = Json::MakeArray();
    for (auto row : server.Table("m_legion_int")) {
        const int64_t id = row["ID"];
        const bool known(Kept(server, "exp")[ToText(id)]);
        legions.Add(Object({{"legionId", id},
                            {"legionLevel", LegionLevel(server, id)},
                            {"legionLoveLevel", known ? Level(server, Exp(server, id)) : 0}}));
    }
    call.Set({{"legionSelectInfoList", std::move(legions)}, {"changeLimitDay", MOVE_DAYS}});
}

// What the table asks is paid, whatever the client names.
void Join(GameServer& server, Call& call) {
    enum { NEWCOMER = 2 };
    const int64_t id = call.Number("legionId"), before = LegionId(server);
    if (!server.Table("m_legion_int").Find(id) || id == before) return call.Forged();
    const bool first = !Kept(server, "exp")[ToText(id)];
    if (before > 0) {
        if (!first && server.Now() < Date(server, "changeLimit")) return call.Forged();
        const int64_t cost = server.Table("m_legion_love_level_int").Find(Level(server, Exp(server, before)))["FUNDS"];
        if (!Price{Price::MONEY, cost}.Pay(server)) return call.Forged();
    } else {
        Belongings::AddItems(server, POINT_ITEM, WELCOME);
    }
    Keep(server, "id", id);
    CloseTutorial(server, LEGION_TUTORIAL);
    if (Number(server, "fever") == 0) {  // a festival that is ready comes along
        Keep(server, "gauge", Dice("gauge " + ToText(id)).Roll(30, 70));
        Keep(server, "total", 0);
    }
    Keep(server, "lastTotal", 0);
    Keep(server, "news", Json::MakeArray());
    Keep(server, "changeLimit", server.Now().AddDays(MOVE_DAYS).ToText());
    if (!Kept(server, "round")) Keep(server, "round", server.Now().AddDays(-3).ToText());
    AddExp(server, 0);
    Tell(server, NEWCOMER, Player(server), 0, server.Now());
    Live(server);
}

void Yesterday(GameServer& server, Call& call) {
    const std::string day = Day(server.Now().AddDays(-1));
    const Json& own = Kept(server, "earned")[day];
    Json log = Json::MakeArray();
    int64_t total = 0;
    for (auto row : server.Table("m_legion_fever_category_int")) {
        const int64_t kind = row["ID"];
        Dice dice(day + ToText(kind) + ToText(LegionId(server)));
        const int64_t times = Times(day, kind), points = dice.Roll(400, 2000) * times + own[ToText(kind)].AsLong();
        log.Add(Object({{"legionId", LegionId(server)},
                        {"categoryId", kind},
                        {"point", points},
                        {"rateUpFlg", int64_t(times > 1)}}));
        total += points;
    }
    call.Set({{"totalPoint", total}, {"pointLogList", std::move(log)}});
}

// --- Rewards

Json& AddLine(Json& list, const Json& reward) {
    Json& line = list.Add(Json::MakeObject());
    for (const char* key : {"kind", "value", "count", "rarity"}) line.Set(key, reward[key]);
    return line;
}

// What is more than the highest rank asks for stays his: another legion may have it.
void Donate(GameServer& server, Call& call) {
    const int64_t had = Exp(server, LegionId(server)), before = Level(server, had),
                  points = std::min(Belongings::Items(server, POINT_ITEM), MostExp(server) - had);
    if (LegionId(server) == 0 || points < 1) return call.Forged();
    Belongings::AddItems(server, POINT_ITEM, -points);
    AddExp(server, points);
    const int64_t exp = Exp(server, LegionId(server)), level = Level(server, exp);
    Json rewards = Json::MakeArray();
    for (auto row : server.Table("m_legion_reward_lineup")) {
        if (row["LEVEL"] <= before || row["LEVEL"] > level) continue;
        Json reward = Json::MakeObject();
        for (auto [key, column] :
             {std::pair{"kind", "KIND"}, {"value", "VALUE"}, {"count", "COUNT"}, {"rarity", "RARITY"}})
            reward.Set(key, int64_t(row[column]));
        AddLine(rewards, reward);
        Belongings::AddReward(server, reward);
    }
    if (level > before) Tell(server, 4, Player(server), level, server.Now());
    call.Set({{"loveLevel", level},
              {"loveExp", exp},
              {"rewardList", std::move(rewards)},
              {"convertList", Json::MakeArray()}});
}

// --- The festival and its ranking

// Of the legion's members, from the first on.
std::vector<People::Place> Ranking(GameServer& server, bool previous) {
    constexpr int64_t PACE = 90;
    const DateTime begin = Date(server, previous ? "lastRound" : "round");
    const DateTime end = previous ? Date(server, "round") : server.Now();
    if (begin == DateTime()) return {};
    auto places = People::Ranking(server, "legion " + begin.ToText(), begin, end, PACE,
                                  Number(server, previous ? "lastTotal" : "total"), LegionId(server));
    std::erase_if(places, [](auto& place) { return place.points < 1; });
    return places;
}
Json Line(GameServer& server, const People::Place& place) {
    Json line = People::Shown(server, People::Find(server, place.userId),
                              {"userId", "userName", "mCharaId", "vipIdList", "eventPlateId"});
    line.Set("pointRank", place.rank), line.Set("feverPoint", place.points);
    return line;
}
const People::Place* Own(GameServer& server, const std::vector<People::Place>& places) {
    auto own = std::ranges::find(places, server.UserId(), &People::Place::userId);
    return own == places.end() || own->points < 1 ? nullptr : &*own;
}

void ShowRanking(GameServer& server, Call& call) {
    enum { TOP = 1, OWN, PREV_TOP, PREV_OWN };
    const auto page = static_cast<size_t>(std::max<int64_t>(server.Setting("legionFeverRankingDisp"), 1));
    const int64_t type = call.Number("type", TOP);
    const auto places = Ranking(server, type >= PREV_TOP);
    const auto* own = Own(server, places);
    size_t first = static_cast<size_t>(std::max<int64_t>(call.Number("number", 1), 1)) - 1;
    if ((type == OWN || type == PREV_OWN) && call.Number("number") == 0)
        first = own ? static_cast<size_t>(own - places.data()) / page * page : places.size();
    Json list = Json::MakeArray();
    for (size_t i = first; i < std::min(first + page, places.size()); ++i) list.Add(Line(server, places[i]));
    const bool any = list.Count() > 0;
    call.Set({{"number", any ? int64_t(first) + 1 : 1},
              {"numberMax", any ? static_cast<int64_t>(places.size()) : 0},
              {"myPointRank", own ? own->rank : 0},
              {"myFeverPoint", own ? own->points : 0},
              {"rankingList", std::move(list)},
              {"legionLevel", LegionLevel(server, LegionId(server))}});
}

// The next thing of the legion's collection that he lacks; none when he has them all.
int64_t NextCollection(GameServer& server) {
    const Json& owned = Kept(server, "collection");
    for (auto row : server.Table("m_legion_collection"))
        if (row["LEGION"] == LegionId(server) && !owned[ToText(row["ID"])]) return row["ID"];
    return 0;
}
void Collect(GameServer& server, int64_t id) {
    const auto row = server.Table("m_legion_collection").Find(id);
    Json owned = Kept(server, "collection") ? Kept(server, "collection") : Json::MakeObject(),
         fresh = Kept(server, "new") ? Kept(server, "new") : Json::MakeObject();
    owned.Set(ToText(id), 1);
    fresh.Set(ToText(row["GROUP"]), 1);
    Keep(server, "collection", std::move(owned));
    Keep(server, "new", std::move(fresh));
    Json reward = Json::MakeObject();
    for (auto [key, column] : {std::pair{"kind", "KIND"}, {"value", "VALUE"}, {"count", "COUNT"}})
        reward.Set(key, int64_t(row[column]));
    Belongings::AddReward(server, reward);
}

void Festival(GameServer& server, Call& call) {
    constexpr size_t SHOWN = 30;
    constexpr int64_t BOOK = 12, HIGH_BOOK = 13, TAIL = 1;
    if (LegionId(server) == 0 || Number(server, "fever") == 0) return call.Forged();
    const auto places = Ranking(server, false);
    const auto* own = Own(server, places);
    int64_t collections = TAIL, gifts = TAIL;
    for (auto row : server.Table("m_legion_donate_rank_border"))
        if (own && row["MIN"] <= own->rank && (row["MAX"] < 1 || own->rank <= row["MAX"]))
            collections = row["COLLECTIONS"], gifts = row["REWARDS"];
    Json list = Json::MakeArray(), rewards = Json::MakeArray(), converted = Json::MakeArray();
    for (size_t i = 0; i < std::min(SHOWN, places.size()); ++i) list.Add(Line(server, places[i]));
    const auto reward = [&](Json& to, int64_t kind, int64_t value, int64_t count, int64_t rarity) {
        Json one = Object({{"kind", kind}, {"value", value}, {"count", count}, {"rarity", rarity}});
        AddLine(to, one).Set("collectionId", kind == eRewardKind::COLLECTION ? value : 0);
        Belongings::AddReward(server, one);
    };
    for (int64_t i = 0; i < collections; ++i) {
        const int64_t id = NextCollection(server);
        if (id == 0) {
            reward(converted, eRewardKind::ITEM, HIGH_BOOK, 2, 1);
            continue;
        }
        reward(rewards, eRewardKind::COLLECTION, id, 1, own && own->rank <= 10 ? 7 : 3);
        Collect(server, id);
    }
    reward(rewards, eRewardKind::ITEM, BOOK, gifts, 1);
    call.Set({{"myPointRank", own ? own->rank : 0},
              {"myFeverPoint", own ? own->points : 0},
              {"feverRankingList", std::move(list)},
              {"rewardList", std::move(rewards)},
              {"convertList", std::move(converted)}});
    Keep(server, "lastRound", Kept(server, "round"));
    Keep(server, "lastTotal", Number(server, "total"));
    Keep(server, "round", server.Now().ToText());
    for (const char* key : {"total", "fever", "gauge"}) Keep(server, key, 0);
}

// --- The collection

void Collections(GameServer& server, Call& call) {
    constexpr int64_t GROUPS = 3;
    Json legions = Json::MakeArray();
    for (auto legion : server.Table("m_legion_int")) {
        Json groups = Json::MakeArray();
        for (int64_t group = 1; group <= GROUPS; ++group) {
            Json ids = Json::MakeArray();
            for (auto row : server.Table("m_legion_collection"))
                if (row["LEGION"] == legion["ID"] && row["GROUP"] == group &&
                    Kept(server, "collection")[ToText(row["ID"])])
                    ids.Add(Object({{"collectionId", int64_t(row["ID"])}}));
            groups.Add(Object({{"groupId", group},
                               {"newFlg", int64_t(bool(Kept(server, "new")[ToText(group)]))},
                               {"collectionList", std::move(ids)}}));
        }
        legions.Add(Object({{"legionId", int64_t(legion["ID"])}, {"collectionGroupList", std::move(groups)}}));
    }
    call.Set("collectionLegionList", std::move(legions));
}
void SeeCollection(GameServer& server, Call& call) {
    Json rest = Json::MakeObject();
    const Json& fresh = Kept(server, "new");
    for (size_t i = 0; i < fresh.Count(); ++i)
        if (std::string(fresh.Key(i)) != ToText(call.Number("groupId"))) rest.Set(fresh.Key(i), 1);
    Keep(server, "new", std::move(rest));
}
void ChooseMusic(GameServer& server, Call& call) {
    const int64_t id = call.Number("collectionId");
    if (id != 0 && !Kept(server, "collection")[ToText(id)]) return call.Forged();
    Keep(server, "music", id);
}

void AtHome(GameServer& server, Call& call) {
    Live(server);
    call.Set({{"legionId", LegionId(server)},
              {"legionFeverFlg", Number(server, "fever")},
              {"bgmCollectionId", Number(server, "music")},
              {"legionAchieveCompleteKbn", TASKS}});
    TellTasks(server, call);
}
void InProfile(GameServer& server, Call& call) {
    const Json person = People::Find(server, call.Number("targetUserId"));
    const int64_t id = person["legionId"].AsLong();
    Json legion = Object(
        {{"legionId", id}, {"legionLevel", id ? LegionLevel(server, id) : 0}, {"loveLevel", person["legionLevel"]}});
    call.Set("legionBasicData", std::move(legion));
}
}  // namespace

int64_t Legions::Position(GameServer& server) {
    return LegionId(server) ? Level(server, Exp(server, LegionId(server))) : 0;
}

void Legions::Earn(GameServer& server, int64_t category, int64_t points) {
    constexpr int64_t HEAT = 4;
    if (LegionId(server) == 0) return;
    const std::string today = Day(server.Now()), yesterday = Day(server.Now().AddDays(-1));
    points *= Times(today, category);
    Belongings::AddItems(server, POINT_ITEM, points);
    Keep(server, "total", Number(server, "total") + points);
    Json earned = Json::MakeObject(), own = Json::MakeObject();
    const Json& before = Kept(server, "earned");
    if (before[yesterday]) earned.Set(yesterday, before[yesterday]);
    if (before[today]) own = before[today];
    own.Set(ToText(category), own[ToText(category)].AsLong() + points);
    earned.Set(today, std::move(own));
    Keep(server, "earned", std::move(earned));
    Heat(server, HEAT, Player(server), server.Now());
}

// Their rewards come with this reply.
void Legions::ShowTasks(GameServer& server, Call& call) {
    const Json pages = server.Sample("/rules/leader_tasks")["pages"];
    const auto last = static_cast<int64_t>(pages.Count());
    const int64_t number = std::min(Number(server, "page"), last - 1);
    const Json& page = pages[static_cast<size_t>(number)];
    const Json deeds = server.State()["deeds"];
    if (!Kept(server, "since")) Keep(server, "since", deeds ? deeds : Json::MakeObject());
    Json done = Kept(server, "tasks") ? Kept(server, "tasks") : Json::MakeObject(), tasks = Json::MakeArray();
    bool complete = true;
    const bool over = Number(server, "page") >= last;
    for (auto& sample : page["achieveCompleteList"].Items()) {
        const std::string id = ToText(sample["achieveId"].AsLong());
        const int64_t target = sample["targetCount"].AsLong(), count = over ? target : Progress(server, sample);
        const bool reached = count >= target, isNew = reached && !over && !done[id];
        Json& task = tasks.Add(sample);
        task.Set("qualityCount", count);
        task.Set("rewardFlg", int64_t(reached));
        task.Set("presentFlg", int64_t(isNew));
        complete = complete && reached;
        if (!isNew) continue;
        done.Set(id, 1);
        Belongings::AddReward(server, sample);
    }
    complete = complete && !over;
    if (complete) {
        for (auto& reward : page["rewardCompleteList"].Items()) Belongings::AddReward(server, reward);
        Keep(server, "page", number + 1);
        call.Set("reviewRequestFlg", int64_t(AskForReview(server)));
        Keep(server, "since", deeds ? deeds : Json::MakeObject());
    }
    Keep(server, "tasks", complete ? Json::MakeObject() : std::move(done));
    for (const char* member : {"eventName", "charaImgId", "charaLines"}) call.Set(member, "");
    call.Set("charaImgId", 0);
    call.Set("achieveCompleteList", std::move(tasks));
    call.Set("rewardCompleteList", page["rewardCompleteList"]);
    call.Set("completeFlg", int64_t(complete));
    call.Set("currentCompleteNum", over ? last : complete ? number + 1 : number);
    call.Set("maxCompleteNum", last);
}

void LegionRules(ServerRules& rules) {
    static constexpr struct {
        const char* path;
        int64_t category, points;
    } EARNED[] = {
        {"/Quest/endQuestBattle", 1, 60},       {"/Quest/clearQuest", 1, 30}, {"/Area/resultDispatch", 2, 40},
        {"/Area/endTroubleBattle", 2, 40},      {"/Guild/setRankUp", 3, 20},  {"/UserEquip/strengthEquip", 4, 15},
        {"/Character/characterLevelUp", 5, 15}, {"/Gacha/gacha", 6, 25}};
    for (auto& one : EARNED)
        rules.After(one.path, [one](GameServer& server, Call& call) {
            const bool isLost = call.path == "/Quest/endQuestBattle" && call.Number("battleResult") != 0;
            if (!isLost) Legions::Earn(server, one.category, one.points);
        });
    rules.After("/Home/getHomeList", AtHome);
    rules.After("/User/getUserData", InProfile);
    rules.Answer({{"/Legion/getLegionInfo", Info},
                  {"/Legion/getLegionNewsList", News},
                  {"/Legion/getLegionSelectInfo", Select},
                  {"/Legion/joinLegion", Join},
                  {"/Legion/getYesterdayPointLog", Yesterday},
                  {"/Legion/transferLegionPoint", Donate},
                  {"/Legion/getFeverRanking", ShowRanking},
                  {"/Legion/execFever", Festival},
                  {"/Legion/getCollectionList", Collections},
                  {"/Legion/chkCollection", SeeCollection},
                  {"/Legion/editBgm", ChooseMusic}});
}

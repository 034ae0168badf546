#include <algorithm>

#include "engine/base/Number.h"
#include "localserver/AchieveRules.h"
#include "localserver/QuestBook.h"
#include "localserver/ServerRules.h"

// The challenge dungeons of content/server/rules/dungeons.json. Who would go into each of them, how often the player
// went, and the try that is on are kept in State()["dungeon"].
namespace {
using Call = ServerCall;
using namespace JsonValues;
constexpr int32_t ENDED = -22703, SEEN = 1, UNSEEN = 2;
constexpr int64_t FULL = 999999;  // who was not hurt: no member has so much life
enum eEnd : int64_t { RUNNING, CLEARED, FAILED };

Json Book(GameServer& server) { return server.Sample("/rules/dungeons"); }
Json Kept(GameServer& server) { return server.State()["dungeon"] ? server.State()["dungeon"] : Json::MakeObject(); }
Json Try(const Json& kept) { return kept["try"]["chalId"] ? kept["try"] : Json(); }  // none: he is in no dungeon
void Keep(GameServer& server, Json kept) { server.Keep("dungeon", std::move(kept)); }
Json Find(const Json& book, int64_t id) {
    for (auto& dungeon : book["dungeons"].Items())
        if (dungeon["chalId"].AsLong() == id) return dungeon;
    return {};
}
Json Member(int64_t id, int64_t pos, int64_t hp) { return Object({{"ucharaId", id}, {"pos", pos}, {"hp", hp}}); }
// The first five fight; the others wait.
Json Team(const std::vector<int64_t>& ids) {
    Json team = Json::MakeArray();
    for (int64_t id : ids) team.Add(Member(id, team.Count() < 5 ? static_cast<int64_t>(team.Count() + 1) : 0, FULL));
    return team;
}

// --- What the game is told

void ShowEnemies(GameServer& server, const Json fight, Json& shown) {
    QuestBook(server).SetEnemyTrends(fight, shown);
    // These windows count the types of bosses from 7 on, those of quests from 6 on.
    if (fight["boss"]) shown.Set("enemyTrend1", shown["enemyTrend1"].AsLong() + 1);
}
Json Events(GameServer& server) {
    const Json book = Book(server), kept = Kept(server);
    Json event = book["event"], list = Json::MakeArray(), events = Json::MakeArray();
    bool open = true;  // each clear opens the next one
    for (Json dungeon : book["dungeons"].Items()) {
        const std::string id = ToText(dungeon["chalId"].AsLong());
        const int64_t clears = kept["clears"][id].AsLong();
        ShowEnemies(server, dungeon["_battles"][dungeon["_battles"].Count() - 1]["_fight"], dungeon);
        dungeon.Set("unlockFlg", int64_t(open));
        dungeon.Set("chalCount", kept["tries"][id].AsLong());
        dungeon.Set("clearCount", clears);
        dungeon.Set("battleNoMax", static_cast<int64_t>(dungeon["_battles"].Count()));
        dungeon.Set("uChalCrpList", kept["teams"][id] ? kept["teams"][id] : Json::MakeArray());
        list.Add(std::move(dungeon));
        open = clears > 0;
    }
    event.Set("uChalList", std::move(list));
    event.Set("prologueFlg", int64_t(kept["seen"] ? SEEN : UNSEEN));
    Achievements::Tell(server, event, Achievements::DUNGEONS);
    events.Add(std::move(event));
    return events;
}
Json Tries(GameServer& server) {
    const Json book = Book(server), on = Try(Kept(server));
    Json tries = Json::MakeArray();
    if (!on) return tries;
    const Json dungeon = Find(book, on["chalId"].AsLong());
    Json one = Json::MakeObject(), battles = Json::MakeArray();
    for (const char* key :
         {"eventId", "eventName", "eventKind", "startDt", "eventEndDt", "endDt", "pointItemId", "eventImageId1"})
        one.Set(key, book["event"][key]);
    one.Set("eventEndDt", one["endDt"]);  // so long he may go on
    Achievements::Tell(server, one, Achievements::DUNGEONS);
    for (const char* key : {"chalId", "chalName"}) one.Set(key, dungeon[key]);
    for (Json battle : dungeon["_battles"].Items()) {
        battle.Set("battleNo", static_cast<int64_t>(battles.Count() + 1));
        const Json waves = battle["_fight"]["waves"];
        battle.Set("mCharaId", waves[waves.Count() - 1][0]);
        ShowEnemies(server, battle["_fight"], battle);
        battles.Add(std::move(battle));
    }
    one.Set("haGauge", on["heat"]), one.Set("battleNo", on["battle"]), one.Set("uChalCrpList", on["corps"]);
    one.Set("battleNoMax", static_cast<int64_t>(battles.Count()));
    one.Set("chalBattleList", std::move(battles));
    tries.Add(std::move(one));
    return tries;
}
// The last who stood there has been sold or used up meanwhile: another one goes on, or there was only the way out.
void Relieve(GameServer& server) {
    Json kept = Kept(server), on = Try(kept);
    Json corps = on["corps"];
    if (!on || std::ranges::any_of(corps.Items(), [](auto& member) { return member["hp"].AsLong() > 0; })) return;
    auto others = Belongings::Get(server, "userCharaList").Items();
    std::erase_if(others, [&](auto& card) {
        return std::ranges::count(corps.Items(), card["userCharaId"].AsLong(),
                                  [](auto& member) { return member["ucharaId"].AsLong(); }) > 0;
    });
    const auto best = std::ranges::max_element(others, {}, [](auto& card) { return card["level"].AsLong(); });
    if (best == others.end()) return;
    corps.Add(Member((*best)["userCharaId"].AsLong(), 1, FULL));  // beside those who have fallen
    on.Set("corps", std::move(corps));
    kept.Set("try", std::move(on));
    Keep(server, std::move(kept));
}
void List(GameServer& server, Call& call) {
    Relieve(server);
    for (const char* list : {"chalEventList", "chalTryList"}) call.Set(list, Json::MakeArray());
    if (server.HasPassed(Book(server)["event"][Try(Kept(server)) ? "endDt" : "eventEndDt"])) return;
    call.Set({{"chalEventList", Events(server)}, {"chalTryList", Tries(server)}});
    Json kept = Kept(server);  // its story is told once
    kept.Set("seen", 1);
    Keep(server, std::move(kept));
}

// For whoever is inside the event is not over when it is for all others: they only find its exchange open.
void KeepBanner(GameServer& server, Call& call) {
    constexpr int64_t DUNGEONS = 49, EXCHANGE = 53;
    const bool isInside = bool(Try(Kept(server)));
    Json banners = Json::MakeArray();
    for (auto& banner : (*call.reply)["bannerList"].Items()) {
        Json& shown = banners.Add(banner);
        if (banner["tranType"].AsLong() != DUNGEONS || !server.HasPassed(banner["eventEndDt"])) continue;
        isInside ? shown.Set("eventEndDt", banner["endDt"]) : shown.Set("tranType", EXCHANGE);
    }
    call.Set("bannerList", std::move(banners));
}

// --- On the way in

void EditCorps(GameServer& server, Call& call) {
    const Json dungeon = Find(Book(server), call.Number("chalId")), cards = Belongings::Get(server, "userCharaList");
    const auto members = call.Numbers("ucharaId");
    if (!dungeon) return call.Forged();
    const bool known = std::ranges::all_of(members, [&](int64_t id) {
        return std::ranges::any_of(cards.Items(), [&](auto& card) { return card["userCharaId"].AsLong() == id; });
    });
    if (!known || static_cast<int64_t>(members.size()) > dungeon["maxCorpsMember"].AsLong()) return call.Forged();
    Json kept = Kept(server), all = kept["teams"] ? kept["teams"] : Json::MakeObject();
    all.Set(ToText(call.Number("chalId")), Team(members));
    kept.Set("teams", std::move(all));
    Keep(server, std::move(kept));
    call.Set("chalEventList", Events(server));
}

void Go(GameServer& server, Call& call) {
    enum { BY_STONES = 1, BY_ITEM };
    const int64_t id = call.Number("chalId"), kind = call.Number("kind");
    const Json book = Book(server), dungeon = Find(book, id);
    Json kept = Kept(server);
    if (server.HasPassed(book["event"]["eventEndDt"])) return call.Refuse(ENDED, Call::EVENT_IS_OVER);
    if (!dungeon || Try(kept)) return call.Forged();
    const int64_t tries = kept["tries"][ToText(id)].AsLong();
    const Price price = kind == BY_ITEM ? Price::Items(dungeon["useItemId"].AsLong(), dungeon["useItemCost"].AsLong())
                        : kind == BY_STONES ? Price{Price::STONE, dungeon["useCost"].AsLong()}
                                            : Price{};
    if (price.in == Price::NOTHING && tries >= dungeon["maxChalCount"].AsLong()) return call.Forged();
    if (!call.Expect("cost", price.cost)) return;
    if (!price.Pay(server)) return call.Forged();

    Json on = Json::MakeObject(), counts = kept["tries"] ? kept["tries"] : Json::MakeObject();
    on.Set("chalId", id), on.Set("battle", 1), on.Set("heat", 0), on.Set("corps", Team(call.Numbers("ucharaId")));
    counts.Set(ToText(id), tries + 1);
    kept.Set("tries", std::move(counts)), kept.Set("try", std::move(on));
    Keep(server, std::move(kept));
    call.Set("chalTryList", Tries(server));
}
void Leave(GameServer& server, Call& call) {
    Json kept = Kept(server);
    if (!Try(kept)) return call.Forged();
    kept.Set("try", Json());
    Keep(server, std::move(kept));
    call.Set("chalEventList", Events(server));
}

// --- Fights. Whoever fought keeps the life that is left to him.

bool PlaceCorps(GameServer& server, const std::vector<int64_t>& ids) {
    Json kept = Kept(server), on = Try(kept);
    if (!on) return false;
    Json corps = Json::MakeArray();
    for (auto& member : on["corps"].Items()) {
        const int64_t id = member["ucharaId"].AsLong();
        const auto place = std::ranges::find(ids, id);
        corps.Add(Member(id, place == ids.end() ? 0 : place - ids.begin() + 1, member["hp"].AsLong()));
    }
    on.Set("corps", std::move(corps));
    kept.Set("try", std::move(on));
    Keep(server, std::move(kept));
    return true;
}
void EditBattleCorps(GameServer& server, Call& call) {
    if (!PlaceCorps(server, call.Numbers("ucharaId"))) return call.Forged();
    call.Set("chalTryList", Tries(server));
}
void Start(GameServer& server, Call& call) {
    if (!PlaceCorps(server, call.Numbers("ucharaId"))) return call.Refuse(eRefusal::NO_TRY);
    const Json on = Try(Kept(server));
    QuestBook::Place place;
    place.quest =
        Find(Book(server), on["chalId"].AsLong())["_battles"][static_cast<size_t>(on["battle"].AsLong() - 1)]["_fight"];
    Json corps = Json::MakeArray();
    for (auto& member : on["corps"].Items()) {
        if (member["pos"].AsLong() < 1) continue;
        Json& fighter = corps.Add(Object({{"userCharaId", member["ucharaId"]}}));
        constexpr int64_t ALL_HE_HAS = -1;  // any other figure above his life would raise it
        fighter.Set("pos", member["pos"]);
        fighter.Set("hp", member["hp"].AsLong() == FULL ? ALL_HE_HAS : member["hp"].AsLong());
    }
    Json waves = Json::MakeArray();
    const Json found = QuestBook(server).Waves(place);
    for (auto& wave : found.Items()) {
        Json& one = waves.Add(Json::MakeObject());
        for (const char* key : {"waveNo", "cpuCorpsName", "battleFieldNo", "beforeDramaId", "afterDramaId", "bgmId",
                                "winCond", "winCondNum", "baseLv", "bossLv", "cpuUnitList"})
            one.Set(key, wave[key]);
    }
    call.Set("cpuCorpsList", std::move(waves));
    call.Set("corpsList", std::move(corps));
    call.Set("limitTime", 0), call.Set("haGauge", on["heat"]);
}
void End(GameServer& server, Call& call) {
    constexpr int64_t WON = 0;
    Json kept = Kept(server), on = Try(kept), corps = Json::MakeArray(), rewards = Json::MakeArray();
    if (!on) return call.Forged();
    const Json dungeon = Find(Book(server), on["chalId"].AsLong());
    const int64_t battle = on["battle"].AsLong();
    const bool won = call.Number("battleResult") == WON,
               last = battle >= static_cast<int64_t>(dungeon["_battles"].Count());
    const auto ids = call.Numbers("ucharaId"), hps = call.Numbers("hp");
    bool stands = false;
    for (auto& member : on["corps"].Items()) {
        const auto found = std::ranges::find(ids, member["ucharaId"].AsLong());
        const auto i = static_cast<size_t>(found - ids.begin());
        const int64_t hp = i < hps.size() ? hps[i] : member["hp"].AsLong();
        corps.Add(Member(member["ucharaId"].AsLong(), member["pos"].AsLong(), hp));
        stands |= hp > 0;
    }
    const int64_t end = won && last ? CLEARED : stands ? RUNNING : FAILED;
    if (won)
        for (auto& reward : dungeon["_battles"][static_cast<size_t>(battle - 1)]["_rewards"].Items()) {
            rewards.Add(reward);
            Belongings::AddReward(server, reward);
        }
    call.Set("rewardList", std::move(rewards));
    if (end == CLEARED) {
        Json clears = kept["clears"] ? kept["clears"] : Json::MakeObject(), all = Json::MakeArray();
        clears.Set(ToText(on["chalId"].AsLong()), clears[ToText(on["chalId"].AsLong())].AsLong() + 1);
        kept.Set("clears", std::move(clears));
        for (auto& shown : dungeon["chalRewardList"].Items()) {
            Belongings::AddReward(server, all.Add(Belongings::Reward(shown["kind"], shown["value"], 1)));
        }
        call.Set("clearRewardList", std::move(all));
    }
    on.Set("heat", call.Number("haGauge")), on.Set("corps", std::move(corps)), on.Set("battle", battle + (won ? 1 : 0));
    kept.Set("try", end == RUNNING ? on : Json());
    Keep(server, std::move(kept));
    call.Set("chalClearFlg", end);
}
}  // namespace

void ChallengeRules(ServerRules& rules) {
    rules.OfEvents({"dungeon"});
    for (const char* home : {"/Home/getHomeList", "/Home/getBannerList"}) rules.After(home, KeepBanner);
    rules.Answer({{"/Challenge/getChalEventList", List},
                  {"/Challenge/editChalCorps", EditCorps},
                  {"/Challenge/sallyChal", Go},
                  {"/Challenge/escapeChal", Leave},
                  {"/Challenge/editChalBattleCorps", EditBattleCorps},
                  {"/Challenge/startChalBattle", Start},
                  {"/Challenge/endChalBattle", End}});
}

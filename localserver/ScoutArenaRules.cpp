#include <algorithm>

#include "data/RewardKind.h"
#include "engine/base/Number.h"
#include "localserver/AchieveRules.h"
#include "localserver/ArenaGround.h"
#include "localserver/Favourites.h"
#include "localserver/GuildState.h"
#include "localserver/People.h"
#include "localserver/RankingRules.h"
#include "localserver/ServerRules.h"

// The scout arena. Its event stands in content/server/rules/scout_arena.json; the characters that it lends the player
// are kept apart from his own, in State()["scoutCards"].
namespace {
using Call = ServerCall;
using namespace JsonValues;
constexpr const char* CARDS = "scoutCards";
constexpr ArenaGround::Setting SCOUT{"scout", 5, 10, 600, CARDS, true};
constexpr const char* CONTEST = "event 8";
constexpr int64_t KIND = 8, OFFERED = 8, WAIT_MINUTES = 10, BUFF_MINUTES = 60;
constexpr int64_t COIN = 383, DOUBLE_COIN = 386;
enum { ATTACK, DEFENCE };

Json Book(GameServer& server) { return server.Sample("/rules/scout_arena"); }
bool IsOver(GameServer& server) { return server.HasPassed(Book(server)["event"]["eventEndDt"]); }

// --- The characters it lends

// Gold tickets bring the better ones.
Json Lineup(GameServer& server, bool gold) {
    constexpr int64_t BETTER = 3;
    Json list = Json::MakeArray();
    for (auto row : server.Table("m_character_int"))
        if (row["BOOK_NO"] > 0 && (row["RARITY"] >= BETTER) == gold) list.Add(Object({{"charaId", row["ID"]}}));
    return list;
}
// False when the player has him already.
bool AddCard(GameServer& server, int64_t chara) {
    constexpr int64_t FIRST_ID = 5000000, LEVEL = 40;
    Json cards = Json::MakeArray();
    for (auto& card : server.State()[CARDS].Items()) {
        if (card["mCharaId"].AsLong() == chara) return false;
        cards.Add(card);
    }
    Json card = People::Card(server, chara, LEVEL);
    card.Set("acquisitionDt", server.Now().ToText());
    card.Set("userCharaId", FIRST_ID + static_cast<int64_t>(cards.Count()));
    cards.Add(std::move(card));
    server.Keep(CARDS, std::move(cards));
    return true;
}
// Everybody begins with a few.
void Welcome(GameServer& server) {
    constexpr size_t BEGINNERS = 10;
    if (server.State()[CARDS]) return;
    server.Keep(CARDS, Json::MakeArray());
    for (bool gold : {false, true})
        for (const Json lineup = Lineup(server, gold); auto& one : lineup.Items())
            if (server.State()[CARDS].Count() < BEGINNERS) AddCard(server, one["charaId"].AsLong());
    const Json book = Book(server);
    for (auto& gift : book["welcome"].Items()) Belongings::AddReward(server, gift);
}

// --- What the front shows

int64_t Members(GameServer& server) { return std::ssize(GuildState::Members(server, GuildState::OwnGuild(server))); }
bool Runs(const ArenaGround& arena, DateTime at) {
    return arena.Get("buffEnd") && arena.Get("buffEnd").AsText() > at.ToText();
}
// The guild's buff grows with each who pays for it; all of it ends at once. Who is there joins in.
Json Buff(GameServer& server, ArenaGround& arena) {
    constexpr int64_t SECONDS = 600;
    const int64_t members = Members(server);
    CatchUp(server, "scout buff", SECONDS, [&](Dice& dice, DateTime at) {
        const int64_t paid = Runs(arena, at) ? arena.Number("buff") : 0;
        if (paid >= members - 1 || !dice.Percent(paid > 0 ? 60 : 5)) return;  // one place is the player's
        arena.Set("buff", paid + 1);
        if (paid == 0) arena.Set("buffEnd", at.AddMinutes(BUFF_MINUTES).ToText());
    });
    constexpr std::pair<const char*, int64_t> BONUSES[] = {{"attack", 2}, {"defense", 2}, {"critical", 1}, {"bsct", 0}};
    const bool runs = Runs(arena, server.Now());
    const int64_t paid = runs ? arena.Number("buff") : 0;
    Json buff = Json::MakeObject(), list = Json::MakeArray();
    buff.Set("members", members), buff.Set("buffMembers", paid);
    for (auto [name, step] : BONUSES) {
        buff.Set(name + std::string("Bonus"), paid * step);
        buff.Set(name + std::string("BonusConst"), step);
    }
    // While it lies ahead the game lets him pay no more: so it does only when he has.
    const bool joined = runs && arena.Get("buffJoined").AsText() == arena.Get("buffEnd").AsText();
    buff.Set("execBuffDt", joined ? arena.Get("buffEnd").AsText() : server.Now().AddMinutes(-1).ToText());
    list.Add(std::move(buff));
    return list;
}
int64_t WinBonus(const ArenaGround& arena) { return std::min<int64_t>(arena.Number("wins") * 5, 50); }
// Where somebody stands in the event.
People::Place PlaceOf(const std::vector<People::Place>& places, const Json& person) {
    const auto found = std::ranges::find(places, person["userId"].AsLong(), &People::Place::userId);
    return found == places.end() ? People::Place{} : *found;
}
Json Opponent(const ArenaGround& arena, const Json& person, const std::vector<People::Place>& places) {
    const People::Place place = PlaceOf(places, person);
    Json entry = Json::MakeObject();
    entry.Set("userId", person["userId"]), entry.Set("userName", person["userName"]);
    entry.Set("state", arena.StateOf(person["userId"].AsLong()));
    entry.Set("pvpPt", place.points), entry.Set("pvpRank", place.rank);
    entry.Set("pvpCorps", arena.Corps(person));
    return entry;
}
void ShowOpponents(GameServer& server, Call& call, ArenaGround& arena) {
    constexpr int64_t STRENGTH = 100;
    if (arena.Offered().empty()) arena.Offer(STRENGTH, OFFERED);
    Json list = Json::MakeArray();
    const auto places = Contest::Standings(server, CONTEST);
    for (auto& person : arena.Offered()) list.Add(Opponent(arena, person, places));
    call.Set({{"pvpOpList", std::move(list)},
              {"opUpdDt", arena.Get("renewal") ? arena.Get("renewal") : Json(server.Now().AddMinutes(-1).ToText())},
              {"currentWinBonus", WinBonus(arena)}});
}
void BeAttacked(GameServer& server, ArenaGround& arena) {
    constexpr int64_t SECONDS = 1500, HELD_OFF = 4;
    std::vector<People::Place> places;  // worked out once, when there was an attack
    const Json event = Book(server)["event"];
    const std::string begin = event["startDt"].AsText(), end = event["eventEndDt"].AsText();
    arena.LetOthersAttack(SECONDS, [&](Json& entry, const Json& person, bool won) {
        const std::string at = entry["interceptTime"].AsText();
        const bool counts = won && at >= begin && at <= end;
        entry.Set("winReward", counts ? HELD_OFF : 0);
        if (places.empty()) places = Contest::Standings(server, CONTEST);
        if (counts) Contest::Add(server, CONTEST, HELD_OFF);
        entry.Set("opArenaPt", PlaceOf(places, person).points);
    });
}
// What his party has held off counts at the event's end, also when he does not look at the arena again.
void BeAttacked(GameServer& server) {
    if (!server.State()[CARDS] || !IsOver(server)) return;
    ArenaGround arena(server, SCOUT);
    BeAttacked(server, arena);
}

// Whoever comes back without having told how his fight ended has lost it.
void CountLeftFight(ArenaGround& arena) {
    const int64_t id = arena.Number("opponent");
    if (id == 0) return;
    arena.Set("opponent", 0);
    arena.Set("wins", 0);
    if (arena.IsOffered(id)) arena.SetStateOf(id, ArenaGround::LOSE);
}

void List(GameServer& server, Call& call) {
    if (call.Number("eventKind") != KIND) return;
    if (server.HasPassed(Book(server)["event"]["endDt"])) return call.Refuse(eRefusal::EVENT_GONE);
    Json events = Json::MakeArray();
    Json& event = events.Add(Book(server)["event"]);
    event.Set("eventKind", KIND);
    Achievements::Tell(server, event, Achievements::SCOUT_ARENA);
    call.Set("userQuestOpList", std::move(events));
}

// At the weekend a fight costs half. Whoever was told a price pays that, also after midnight.
constexpr const char* PRICE = "price";
constexpr int64_t ATTACK_COST = 2;
void TellPrice(GameServer& server, Call& call, ArenaGround& arena) {
    const bool isWeekend = server.Now() >= MondayOf(server.Now()).AddDays(5);
    arena.Set(PRICE, isWeekend ? ATTACK_COST / 2 : ATTACK_COST);
    call.Set({{"attackCost", arena.Number(PRICE)}, {"eventStaminaBoostFlg", int64_t(isWeekend)}});
}

void Top(GameServer& server, Call& call) {
    Welcome(server);
    ArenaGround arena(server, SCOUT);
    BeAttacked(server, arena);
    CountLeftFight(arena);
    arena.ShowCost(call);
    ShowOpponents(server, call, arena);
    TellPrice(server, call, arena);
    call.Set({{"pvpCorpsList", arena.Decks()},
              {"guildBuffList", Buff(server, arena)},
              {"goldScoutCharaList", Lineup(server, true)},
              {"silverScoutCharaList", Lineup(server, false)},
              {"userItemList", Belongings::Get(server, "userItemList")},
              {"userCharaList", server.State()[CARDS]}});
    call.ownLists = true;
}
void Renew(GameServer& server, Call& call) {
    ArenaGround arena(server, SCOUT);
    arena.Offer(100, OFFERED);
    arena.Set("renewal", server.Now().AddMinutes(WAIT_MINUTES).ToText());
    ShowOpponents(server, call, arena);
}

// --- What costs something

void Recover(GameServer& server, Call& call) {
    if (IsOver(server)) return call.Refuse(eRefusal::FIGHTS_OVER, Call::EVENT_IS_OVER);
    const int64_t more = BuyStrength(server, call, SCOUT.maxCost, {342, 343, 344, 345}, "scoutArenaPointUseMagicStone");
    if (more == 0) return call.Forged();
    ArenaGround arena(server, SCOUT);
    arena.AddCost(more);
    arena.ShowCost(call);
}
void Strengthen(GameServer& server, Call& call) {
    constexpr int64_t STONES = 1;
    if (IsOver(server)) return call.Refuse(eRefusal::EVENT_GONE, Call::EVENT_IS_OVER);
    ArenaGround arena(server, SCOUT);
    const int64_t paid = Buff(server, arena)[0]["buffMembers"].AsLong();
    const Price price = call.Number("kind") == STONES
                            ? Price{Price::STONE, server.Setting("scoutArenaGuildBuffUseMagicStone")}
                            : Price::Items(server.Setting("scoutArenaGuildBuffUseItemId1"));
    if (!call.Expect("count", price.cost)) return;
    if (paid >= Members(server) || !price.Pay(server)) return call.Forged();
    arena.Set("buff", paid + 1);
    for (const char* end : {"buffEnd", "buffJoined"})  // he pays for a whole hour
        arena.Set(end, server.Now().AddMinutes(BUFF_MINUTES).ToText());
    call.Set("guildBuffList", Buff(server, arena));
}

// A character whom the player has becomes a coin.
void Scout(GameServer& server, Call& call) {
    constexpr int64_t GOLD = 1;
    const int64_t ticket = call.Number("itemId"), count = call.Number("count");
    const bool gold = call.Number("scoutKind") == GOLD;
    if (ticket != Book(server)["event"][gold ? "itemId1" : "itemId2"].AsLong() || count < 1 ||
        !Price::Items(ticket, count).Pay(server))
        return call.Forged();
    ArenaGround arena(server, SCOUT);
    const Json lineup = Lineup(server, gold);
    Json drawn = Json::MakeArray();
    int64_t coins = 0;
    for (int64_t i = 0; i < count; ++i) {
        arena.Add("scouts", 1);
        Dice dice = EventDice(server, "scout " + ToText(arena.Number("scouts")));
        const int64_t chara =
            lineup[static_cast<size_t>(dice.Roll(static_cast<int64_t>(lineup.Count())))]["charaId"].AsLong();
        if (!AddCard(server, chara)) ++coins;
        drawn.Add(People::Card(server, chara, 40));
    }
    Belongings::AddItems(server, DOUBLE_COIN, coins);
    call.Set({{"scoutCharaList", std::move(drawn)},
              {"userCharaList", server.State()[CARDS]},
              {"userItemList", Belongings::Get(server, "userItemList")},
              {"getArenaCoinCount", coins}});
    call.ownLists = true;
}

// Whoever has come to him by lot can be called here, too.
void CallDrawn(GameServer& server, Call& call) {
    if (!server.State()[CARDS]) return;
    Json joined = Json::MakeArray();
    for (auto& reward : (*call.reply)["rewardList"].Items())
        if (reward["kind"].AsLong() == eRewardKind::CHARA && AddCard(server, reward["value"].AsLong()))
            joined.Add(server.State()[CARDS].Items().back());
    if (joined.Count() > 0) call.Set("scoutArenaNewCharaList", std::move(joined));
}

// --- Fights

void Start(GameServer& server, Call& call) {
    ArenaGround arena(server, SCOUT);
    const int64_t id = call.Number("opUserId");
    if (!arena.IsCorpsOf(id, call)) return call.Refuse(eRefusal::OPPONENT_CHANGED);
    const int64_t cost = arena.Number(PRICE, ATTACK_COST);
    const Json team = arena.Corps(ATTACK, call.Number("corpsNo"));
    if (arena.Cost() < cost || team.Count() == 0) return call.Forged();
    CountLeftFight(arena);
    arena.Begin(call.Number("corpsNo"), id, cost);
    const Json person = People::Find(server, id);
    call.Set({{"enemyUserName", person["userName"]}, {"enemyUserId", id}, {"opCorpList", arena.Corps(person)}});
    arena.Set("favour", Favourites::Of(server, Favourites::SCOUT_ARENA, team.Items()).first);
    call.Set({{"usrCorpList", team}, {"guildBuffList", Buff(server, arena)}, {"limitTime", 180}});
}
void End(GameServer& server, Call& call) {
    constexpr int64_t WON = 0;
    ArenaGround arena(server, SCOUT);
    const int64_t id = arena.Number("opponent");
    if (id == 0 || id != call.Number("opUserId")) return call.Forged();
    const bool won = call.Number("battleResult") == WON;
    const int64_t gained = won ? 100 + WinBonus(arena) + arena.Number("favour") : 20;
    arena.Set("opponent", 0);
    arena.Set("wins", won ? arena.Number("wins") + 1 : 0);
    if (arena.IsOffered(id)) arena.SetStateOf(id, won ? ArenaGround::WIN : ArenaGround::LOSE);
    const Json book = Book(server);
    Json rewards = Json::MakeArray();
    const auto give = [&](int64_t item, int64_t count) {
        rewards.Add(Belongings::Reward(eRewardKind::ITEM, item, count));
        Belongings::AddItems(server, item, count);
    };
    give(COIN, won ? 5 : 1);
    if (won) give(book["event"]["itemId2"].AsLong(), 1), give(COIN, 3);
    call.Set({{"rewardList", std::move(rewards)},
              {"eventArrivalRewardList", Contest::Earn(server, CONTEST, gained)},
              {"currentWinCount", arena.Number("wins")},
              {"currentWinBonus", WinBonus(arena)},
              {"pvpOpList", Opponent(arena, People::Find(server, id), Contest::Standings(server, CONTEST))}});
}

void EditDecks(GameServer& server, Call& call) { ArenaGround(server, SCOUT).SaveDecks(call); }
void DefenceLog(GameServer& server, Call& call) {
    ArenaGround arena(server, SCOUT);
    BeAttacked(server, arena);
    const auto entries = static_cast<int64_t>(arena.Log().size()), size = ArenaGround::LOG_PAGE,
               pages = std::max<int64_t>((entries + size - 1) / size, 1),
               page = std::clamp<int64_t>(call.Number("number"), 1, pages);
    Json list = Json::MakeArray();
    for (int64_t i = (page - 1) * size; i < std::min(page * size, entries); ++i)
        list.Add(arena.Log()[static_cast<size_t>(i)]);
    call.Set({{"number", page}, {"numberMax", pages}, {"interceptLogList", std::move(list)}});
}
}  // namespace

void ScoutArenaRules(ServerRules& rules) {
    rules.OfEvents({SCOUT.key, CARDS}, [](GameServer& server) { BeAttacked(server); });
    rules.After("/Login/loginSp", [](auto& server, auto&) { ArenaGround::TakeBack(server, SCOUT); });
    rules.After("/Home/getHomeList", [](auto& server, auto&) { BeAttacked(server); });
    rules.After("/Quest/getQuestOpList", List);
    rules.After("/Gacha/gacha", CallDrawn);
    rules.Answer({{"/ScoutArena/getEventTop", Top},
                  {"/ScoutArena/resetOpponentList", Renew},
                  {"/ScoutArena/recoverScoutArena", Recover},
                  {"/ScoutArena/execGuildBuff", Strengthen},
                  {"/ScoutArena/execScout", Scout},
                  {"/ScoutArena/editCorps", EditDecks},
                  {"/ScoutArena/getDefenseLog", DefenceLog},
                  {"/ScoutArena/startBattle", Start},
                  {"/ScoutArena/endBattle", End}});
}

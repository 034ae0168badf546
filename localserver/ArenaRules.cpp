#include <algorithm>

#include "engine/base/Number.h"
#include "localserver/AchieveRules.h"
#include "localserver/ArenaGround.h"
#include "localserver/People.h"
#include "localserver/QuestRules.h"
#include "localserver/ServerRules.h"

// The arena. A season lasts two weeks; what the player has won in it decides his class, and in the highest his place.
namespace {
using Call = ServerCall;
using namespace JsonValues;
constexpr ArenaGround::Setting PVP{"pvp", 4, 200, 600, "userCharaList", false, "m_character_pvp_boss_int"};
constexpr int64_t SEASON_DAYS = 14, OFFERED = 8, PACE = 24, WAIT_MINUTES = 10, MEDAL = 278, START_POINTS = 260;
enum { ATTACK, DEFENCE };

struct Season {
    int64_t id;
    DateTime begin, end;
};
Season SeasonOf(int64_t id) {
    static const DateTime FIRST(2026, 1, 5, 4);
    return {id, FIRST.AddDays(static_cast<double>((id - 1) * SEASON_DAYS)),
            FIRST.AddDays(static_cast<double>(id * SEASON_DAYS))};
}
Season SeasonAt(DateTime time) {
    const int64_t days = (time - SeasonOf(1).begin).ticks / TimeSpan::DAY;
    return SeasonOf(std::max<int64_t>(days, 0) / SEASON_DAYS + 1);
}
Season Now(GameServer& server) { return SeasonAt(server.Now()); }

// Class 1 is the highest.
int64_t LevelOf(GameServer& server, int64_t points) {
    for (auto row : server.Table("m_pvp_season_tier_border"))
        if (points >= row["BEGIN"]) return row["ID"];
    return 1;
}
int64_t Missing(GameServer& server, int64_t points) {
    const int64_t level = LevelOf(server, points);
    return level <= 1 ? 0 : server.Table("m_pvp_season_tier_border").Find(level - 1)["BEGIN"] - points;
}
// The others bring points along from the season before.
std::vector<People::Place> Places(GameServer& server, const Season& season, int64_t own) {
    return People::Ranking(server, "pvp " + ToText(season.id), season.begin.AddDays(-0.75 * SEASON_DAYS), season.end,
                           PACE, own);
}
std::vector<People::Place> HighestClass(GameServer& server, const Season& season, int64_t own) {
    auto places = Places(server, season, own);
    std::erase_if(places, [&](auto& place) { return LevelOf(server, place.points) > 1; });
    return places;
}
const People::Place* Find(const std::vector<People::Place>& places, int64_t userId) {
    auto found = std::ranges::find(places, userId, &People::Place::userId);
    return found == places.end() ? nullptr : &*found;
}
// Only the highest class has places; 0 in all others.
int64_t RankOf(GameServer& server, const People::Place* place) {
    return place && LevelOf(server, place->points) == 1 ? place->rank : 0;
}
int64_t OwnRank(GameServer& server, const Season& season, int64_t points) {
    const auto places = Places(server, season, points);
    return RankOf(server, Find(places, server.UserId()));
}

// How the player ended a season in which he fought: points, allWins, losses, corps.
Json Ended(GameServer& server, const Season& season) {
    return ArenaGround(server, PVP).Get("ended")[ToText(season.id)];
}

// A season's best wear a crown in the next one.
Json CrownOf(GameServer& server, int64_t rank) {
    Json crown = Json::MakeObject();
    if (rank < 1) return crown;
    crown.Set("prevSeasonPvpRank", rank);
    for (auto row : server.Table("m_pvp_honor_int"))
        if (rank >= row["START"] && rank <= row["END"]) crown.Set("prevSeasonPvpRankImageId", row["PICTURE"]);
    return crown;
}
Json Crown(GameServer& server, int64_t userId) {
    const Season last = SeasonOf(Now(server).id - 1);
    if (userId == server.UserId()) {
        const ArenaGround arena(server, PVP);
        return CrownOf(server, arena.Number("crownSeason") == last.id ? arena.Number("crownRank") : 0);
    }
    const auto places = Places(server, last, Ended(server, last)["points"].AsLong());
    return CrownOf(server, RankOf(server, Find(places, userId)));
}

// --- What the player has

int64_t Points(const ArenaGround& arena) { return arena.Number("points", START_POINTS); }
Json Bonuses(const ArenaGround& arena) {
    constexpr int64_t MOST = 50;
    Json list = Json::MakeArray();
    for (int64_t type : {ATTACK, DEFENCE}) {
        Json& bonus = list.Add(Json::MakeObject());
        const int64_t chain = arena.Number("strikes") / 8, beaten = type == ATTACK ? arena.Number("beatenBonus") : 0;
        bonus.Set("type", type);
        bonus.Set("bonusValue", std::min(chain + beaten, MOST));
    }
    return list;
}
int64_t Beaten(const ArenaGround& arena) {
    return std::ranges::count_if(
        arena.Offered(), [&](auto& person) { return arena.StateOf(person["userId"].AsLong()) == ArenaGround::WIN; });
}
// What the season's favourites in a corps add to a won fight's points, or take from them.
int64_t CorpsBonus(GameServer& server, const Json& corps) {
    enum { DOWN = 2 };
    constexpr int64_t SMALL = 10;  // and two more constants for the higher ranks
    int64_t sum = 0;
    for (const Json bonuses = server.Sample("/Pvp/getPvpInfo")["_corpBonusList"]; auto& bonus : bonuses.Items())
        for (int64_t i = 1; i <= PVP.members; ++i)
            if (corps["ucharaData" + ToText(i)]["mCharaId"].AsLong() == bonus["mCharaId"].AsLong())
                sum += server.Table("m_pvp_const").Find(SMALL - 1 + bonus["bonusRank"].AsLong())["VALUE"] *
                       (bonus["bonusType"].AsLong() == DOWN ? -1 : 1);
    return sum;
}
int64_t WinBonus(const ArenaGround& arena) { return std::min<int64_t>(arena.Number("wins") * 5, 50); }

Json Opponent(GameServer& server, const ArenaGround& arena, const Json& person,
              const std::vector<People::Place>& places) {
    const int64_t id = person["userId"].AsLong();
    const auto* place = Find(places, id);
    return Object({{"userId", id},
                   {"userName", person["userName"]},
                   {"pvpPt", place ? place->points : 0},
                   {"state", arena.StateOf(id)},
                   {"pvpRank", RankOf(server, place)},
                   {"pvpCorps", arena.Corps(person)},
                   {"prevSeasonPvpRankData", Crown(server, id)}});
}
// The higher the player's class, the stronger they are; the first steps are small.
int64_t Strength(GameServer& server, const ArenaGround& arena) {
    constexpr int64_t LOWEST = 7, STEP = 27;
    const int64_t above = LOWEST - LevelOf(server, Points(arena));
    return above * above * STEP;
}
void Offer(GameServer& server, ArenaGround& arena) { arena.Offer(Strength(server, arena), OFFERED); }
void ShowOpponents(GameServer& server, Call& call, ArenaGround& arena) {
    if (arena.Offered().empty()) Offer(server, arena);
    const auto places = Places(server, Now(server), Points(arena));
    Json list = Json::MakeArray();
    for (auto& person : arena.Offered()) list.Add(Opponent(server, arena, person, places));
    call.Set({{"pvpOpList", std::move(list)},
              {"opUpdDt", arena.Get("renewal") ? arena.Get("renewal") : Json(server.Now().AddMinutes(-1).ToText())},
              {"pvpAtkBonusList", Bonuses(arena)},
              {"winBonus", WinBonus(arena)},
              {"bonusNum", Beaten(arena)},
              {"maxBonusNum", OFFERED}});
}

// When a season has ended in which the player fought, what he has reached is kept until he comes home. Half of his
// points go with him.
void TurnSeason(GameServer& server, ArenaGround& arena, const Season& next) {
    const int64_t fought = arena.Number("season");
    if (fought == 0 || fought >= next.id) return;
    const Season season = SeasonOf(fought);
    const int64_t points = Points(arena), rank = OwnRank(server, season, points);
    int64_t attacks = 0, defended = 0;
    for (auto& one : arena.Log()) {
        if (one["seasonNum"].AsLong() != fought) continue;
        ++attacks;
        defended += one["battleResult"].AsLong() > 1;
    }
    Json result = Json::MakeObject();
    const std::pair<const char*, Json> values[] = {{"pvpLevel", LevelOf(server, points)},
                                                   {"pvpRank", rank},
                                                   {"pvpPt", points},
                                                   {"winNum", arena.Number("allWins")},
                                                   {"loseNum", arena.Number("losses")},
                                                   {"interceptRate", attacks > 0 ? defended * 100 / attacks : 0},
                                                   {"maxWinNum", arena.Number("mostWins")},
                                                   {"startDt", season.begin.ToText()},
                                                   {"endDt", season.end.ToText()},
                                                   {"prevSeasonPvpRankData", CrownOf(server, rank)}};
    for (auto& [name, value] : values) result.Set(name, value);
    arena.Set("result", std::move(result));
    Json ended = arena.Get("ended") ? arena.Get("ended") : Json::MakeObject(), corps = Json::MakeArray();
    for (const Json team = arena.ActiveCorps(ATTACK); auto& card : team.Items())
        corps.Add(Object({{"mCharaId", card["mCharaId"]}}));
    Json& own = ended.Set(ToText(fought), Object({{"points", points}, {"corps", std::move(corps)}}));
    for (const char* figure : {"allWins", "losses"}) own.Set(figure, arena.Number(figure));
    arena.Set("ended", std::move(ended));
    for (const char* over : {"season", "allWins", "losses", "mostWins", "wins", "strikes", "lost", "beatenBonus"})
        arena.Set(over, 0);
    arena.Set("crownSeason", fought), arena.Set("crownRank", rank);
    arena.Set("points", points / 2);
    arena.Set("opponents", Json::MakeArray());
}

// Each attack counts for the season in which it was, however late the player hears of it.
void BeAttacked(GameServer& server, ArenaGround& arena) {
    constexpr int64_t SECONDS = 1200;
    Season season{};
    std::vector<People::Place> places;
    arena.LetOthersAttack(SECONDS, [&](Json& entry, const Json& person, bool won) {
        const Season then = SeasonAt(DateTime::Parse(entry["interceptTime"].AsText()).value_or(server.Now()));
        if (std::exchange(season, then).id != then.id) places = Places(server, then, 0);
        TurnSeason(server, arena, then);
        const auto* place = Find(places, person["userId"].AsLong());
        const int64_t gained = won ? 2 : 0;  // some twenty a day, less than a fight brings
        arena.Set("points", Points(arena) + gained);
        if (!won) arena.Add("lost", 1);
        entry.Set("seasonNum", season.id);
        entry.Set("pvpPt", gained);
        entry.Set("opPvpPt", place ? place->points : 0);
        entry.Set("opPvpRank", RankOf(server, place));
    });
    TurnSeason(server, arena, Now(server));
}

void BeAttacked(GameServer& server) {
    ArenaGround arena(server, PVP);
    BeAttacked(server, arena);
}

// What a fight brings besides medals; the points that were won or lost.
int64_t Count(GameServer& server, ArenaGround& arena, bool won, int64_t strikes) {
    const int64_t id = arena.Number("opponent"), before = Points(arena),
                  gained = won ? 50 + 50 * WinBonus(arena) / 100 + arena.Number("corpsBonus")
                               : -std::min<int64_t>(before, 15);
    arena.Set("opponent", 0);
    arena.Add("fights", 1);
    arena.Add(won ? "allWins" : "losses", 1);
    arena.Set("wins", won ? arena.Number("wins") + 1 : 0);
    arena.Set("mostWins", std::max(arena.Number("mostWins"), arena.Number("wins")));
    arena.Set("strikes", won ? arena.Number("strikes") + strikes : 0);
    arena.Set("points", before + gained);
    arena.Set("season", Now(server).id);
    if (arena.IsOffered(id)) arena.SetStateOf(id, won ? ArenaGround::WIN : ArenaGround::LOSE);
    return gained;
}
// Whoever comes back without having told how his fight ended has lost it.
void CountLeftFight(GameServer& server, ArenaGround& arena) {
    TurnSeason(server, arena, Now(server));
    if (arena.Number("opponent") != 0) Count(server, arena, false, 0);
}

// --- The front

void Info(GameServer& server, Call& call) {
    ArenaGround arena(server, PVP);
    BeAttacked(server, arena);
    CountLeftFight(server, arena);
    const int64_t points = Points(arena), level = LevelOf(server, points);
    const Season season = Now(server);
    call.Set({{"pvpLevel", level},
              {"pvpPoint", points},
              {"pvpRank", OwnRank(server, season, points)},
              {"nextLevelPt", Missing(server, points)},
              {"endDate", season.end.ToText()}});
    arena.ShowCost(call);
    ShowOpponents(server, call, arena);
    call.Set({{"attackCorpNo", arena.ActiveNo(ATTACK)},
              {"defenseCorpNo", arena.ActiveNo(DEFENCE)},
              {"pvpCorpsList", arena.Decks()},
              {"prevSeasonPvpRankData", Crown(server, server.UserId())}});
    Json favoured = Json::MakeArray();
    for (auto& bonus : (*call.reply)["_corpBonusList"].Items()) favoured.Add(bonus).Set("endDt", season.end.ToText());
    call.Set("corpBonusList", std::move(favoured));
}

void Renew(GameServer& server, Call& call) {
    ArenaGround arena(server, PVP);
    Offer(server, arena);
    arena.Set("renewal", server.Now().AddMinutes(WAIT_MINUTES).ToText());
    ShowOpponents(server, call, arena);
}

void Recover(GameServer& server, Call& call) {
    const int64_t more = BuyStrength(server, call, PVP.maxCost, {279, 280});
    if (more == 0) return call.Forged();
    ArenaGround arena(server, PVP);
    arena.AddCost(more);
    arena.ShowCost(call);
}

void EditDecks(GameServer& server, Call& call) { ArenaGround(server, PVP).SaveDecks(call); }

void DefenceLog(GameServer& server, Call& call) {
    ArenaGround arena(server, PVP);
    BeAttacked(server, arena);
    const auto count = static_cast<int64_t>(arena.Log().size()),
               first = std::clamp<int64_t>(call.Number("number"), 1, std::max<int64_t>(count, 1));
    Json list = Json::MakeArray();
    for (int64_t i = first; i < first + ArenaGround::LOG_PAGE && i <= count; ++i)
        list.Add(arena.Log()[static_cast<size_t>(i - 1)]);
    call.Set({{"number", first}, {"numberMax", std::max<int64_t>(count, 1)}, {"interceptLogList", std::move(list)}});
}

// --- A fight

void Begin(GameServer& server, Call& call, ArenaGround& arena, const Json& person) {
    const Json corps = arena.Corps(ATTACK, call.Number("corpsNo"));
    int64_t cost = 0;
    for (int64_t i = 1; i <= PVP.members; ++i)
        cost += server.Table("m_character_int").Find(corps["ucharaData" + ToText(i)]["mCharaId"].AsLong())["COST"];
    if (arena.Cost() < cost || cost == 0) return call.Forged();
    if (!call.Expect("cost", cost)) return;
    CountLeftFight(server, arena);
    arena.Begin(call.Number("corpsNo"), person["userId"].AsLong(), cost);
    arena.Set("corpsBonus", CorpsBonus(server, corps));
    call.Set({{"opCorpList", arena.Corps(person)},
              {"usrCorpList", corps},
              {"pvpAtkBonusList", Bonuses(arena)},
              {"limitTime", server.Table("m_pvp_const").Find(7)["VALUE"]},
              {"enemyUserName", person["userName"]},
              {"enemyUserId", person["userId"]},
              {"prevSeasonPvpRankData", Crown(server, person["userId"].AsLong())}});
}
void Start(GameServer& server, Call& call) {
    ArenaGround arena(server, PVP);
    const int64_t id = call.Number("userId");
    if (!arena.IsCorpsOf(id, call)) return call.Refuse(eRefusal::OPPONENT_CHANGED);
    Begin(server, call, arena, People::Find(server, id));
}
void StartRandom(GameServer& server, Call& call) {
    ArenaGround arena(server, PVP);
    const auto people = arena.Near(Strength(server, arena));
    Dice dice("pvp random " + ToText(arena.Number("fights")));
    Begin(server, call, arena, people[static_cast<size_t>(dice.Roll(static_cast<int64_t>(people.size())))]);
}

void End(GameServer& server, Call& call) {
    constexpr int64_t WON = 0;
    ArenaGround arena(server, PVP);
    BeAttacked(server, arena);
    const int64_t id = arena.Number("opponent");
    if (id == 0 || id != call.Number("userId")) return call.Forged();
    const bool won = call.Number("battleResult") == WON;
    const int64_t gained = Count(server, arena, won, std::clamp<int64_t>(call.Number("atkNum"), 0, 400)),
                  medals = won ? 3 : 1;
    if (won) Achievements::Count(server, "arenaWon");
    Belongings::AddItems(server, MEDAL, medals);

    // Those who beat his defence meanwhile make him fight the harder.
    const int64_t lost = arena.Number("lost");
    if (lost > 0) arena.Set("beatenBonus", std::min<int64_t>(lost * 2, 20)), arena.Set("lost", 0);
    call.Set({{"defeatFlag", int64_t(lost > 0)}, {"defeatNum", lost}, {"defeatPt", arena.Number("beatenBonus")}});

    const int64_t points = Points(arena), level = LevelOf(server, points);
    const auto places = Places(server, Now(server), points);
    call.Set({{"pvpLevel", level},
              {"pvpPoint", points},
              {"pvpRank", RankOf(server, Find(places, server.UserId()))},
              {"pvpPt", gained},
              {"nextLevelPt", Missing(server, points)},
              {"winBonus", WinBonus(arena)},
              {"bonusNum", Beaten(arena)},
              {"maxBonusNum", OFFERED},
              {"pvpAtkBonusList", Bonuses(arena)},
              {"atkNum", arena.Number("strikes")},
              {"winNum", arena.Number("wins")},
              {"pvpMedalNum", medals},
              {"pvpOpList", Opponent(server, arena, People::Find(server, id), places)},
              {"prevSeasonPvpRankData", Crown(server, id)}});
}

// --- Rankings

Json Ranked(GameServer& server, const People::Place& place, int64_t ownWins, int64_t ownLosses) {
    const bool own = place.userId == server.UserId();
    const Json person = People::Find(server, place.userId);
    const int64_t wins = own ? ownWins : place.points / (50 + place.userId % 11),
                  losses = own ? ownLosses : 6000 / (wins + 20);
    Json entry =
        People::Shown(server, person, {"userId", "userName", "mCharaId", "legionId", "vipIdList", "eventPlateId"});
    entry.Set("loveLevel", person["legionLevel"]);
    entry.Set("winNum", wins);
    entry.Set("loseNum", losses);
    entry.Set("pvpPt", place.points);
    entry.Set("rank", place.rank);
    entry.Set("prevSeasonPvpRankData", Crown(server, place.userId));
    return entry;
}
int64_t PageSize(GameServer& server) { return std::max<int64_t>(server.Setting("legionFeverRankingDisp"), 1); }
void ShowPlaces(GameServer& server, Call& call, const std::vector<People::Place>& places, int64_t first) {
    const auto count = static_cast<int64_t>(places.size());
    call.Set({{"number", std::clamp<int64_t>(first, 1, std::max<int64_t>(count, 1))},
              {"numberMax", count},
              {"myPointRank", RankOf(server, Find(places, server.UserId()))}});
}

void Ranking(GameServer& server, Call& call) {
    BeAttacked(server);
    constexpr int64_t OWN = 2;
    const Season season = Now(server);
    const ArenaGround arena(server, PVP);
    const auto places = HighestClass(server, season, Points(arena));
    const int64_t size = PageSize(server);
    int64_t first = std::max<int64_t>(call.Number("number"), 1);
    if (call.Number("type") == OWN && call.Number("number") < 1)
        for (size_t i = 0; i < places.size(); ++i)
            if (places[i].userId == server.UserId()) first = static_cast<int64_t>(i) / size * size + 1;
    ShowPlaces(server, call, places, first);
    call.Set("endDt", season.end.ToText());
    Json list = Json::MakeArray();
    for (auto i = static_cast<size_t>(first - 1); i < places.size() && list.Count() < static_cast<size_t>(size); ++i)
        list.Add(Ranked(server, places[i], arena.Number("allWins"), arena.Number("losses")));
    call.Set("rankingList", std::move(list));
}
void History(GameServer& server, Call& call) {
    BeAttacked(server);
    const int64_t newest = Now(server).id - 1, asked = call.Number("seasonId");
    const Season season = SeasonOf(asked < 1 || asked > newest ? newest : asked);
    const Json own = Ended(server, season);
    const auto places = HighestClass(server, season, own["points"].AsLong());
    ShowPlaces(server, call, places, 1);
    call.Set({{"endDt", season.end.ToText()},
              {"historySeasonId", season.id},
              {"historyStartDt", season.begin.ToText()},
              {"historyEndDt", season.end.ToText()}});
    Json list = Json::MakeArray();
    for (size_t i = 0; i < places.size() && list.Count() < ArenaGround::LOG_PAGE; ++i) {
        const Json person = places[i].userId == server.UserId() ? own : People::Find(server, places[i].userId);
        Json& entry = list.Add(
            Object({{"rankingList", Ranked(server, places[i], own["allWins"].AsLong(), own["losses"].AsLong())}}));
        for (size_t member = 0; member < static_cast<size_t>(PVP.members); ++member)
            entry.Set("mCharaId" + ToText(member + 1), person["corps"][member]["mCharaId"].AsLong());
    }
    call.Set("historyList", std::move(list));
}

// --- At home

// Tells once how the season has ended in which the player fought, and gives its rewards.
void ShowAtHome(GameServer& server, Call& call) {
    ArenaGround arena(server, PVP);
    call.Set("pvpOpenStatus", 1);
    if (arena.Number("season") != 0) BeAttacked(server, arena);
    if (!arena.Get("result")["pvpLevel"] || call.Number(ServerRules::SHOWN, 1) == 0) return;
    Json result = arena.Get("result"), rewards = Json::MakeArray(), list = Json::MakeArray();
    const int64_t rank = result["pvpRank"].AsLong();
    int64_t group = 6 + result["pvpLevel"].AsLong();
    for (auto row : server.Table("m_pvp_season_rank_border"))
        if (rank >= row["START"] && (row["END"] == 0 || rank <= row["END"])) group = row["GROUP"];
    for (auto row : server.Table("m_pvp_season_reward_lineup")) {
        if (row["GROUP"] != group) continue;
        Belongings::AddReward(server, rewards.Add(Belongings::Reward(row["KIND"], row["VALUE"], row["COUNT"])));
    }
    result.Set("seasonRewardList", std::move(rewards));
    list.Add(std::move(result));
    call.Set("pvpResultList", std::move(list));
    arena.Set("result", Json::MakeObject());
}
}  // namespace

void ArenaRules(ServerRules& rules) {
    rules.Answer({{"/Pvp/getPvpInfo", Info},
                  {"/Pvp/resetOpponentList", Renew},
                  {"/Pvp/recoveryPvp", Recover},
                  {"/Pvp/editPvpCorps", EditDecks},
                  {"/Pvp/getDefenseLog", DefenceLog},
                  {"/Pvp/startPvpBattle", Start},
                  {"/Pvp/startPvpRandomBattle", StartRandom},
                  {"/Pvp/endPvpBattle", End},
                  {"/Pvp/getPvpRankingList", Ranking},
                  {"/Pvp/getPvpHistoryList", History}});
    rules.After("/Login/loginSp", [](auto& server, auto&) { ArenaGround::TakeBack(server, PVP); });
    rules.After("/Home/getHomeList", ShowAtHome);
    rules.AtHome("pvpCorpsListFlg", [](GameServer& server, Call& call) {
        const bool isOpen = !IsTutorialOpen(server, ARENA_OPENS);  // who has a deck may go there
        call.Set("pvpCorpsList", isOpen ? ArenaGround(server, PVP).Decks() : Json::MakeArray());
    });
}

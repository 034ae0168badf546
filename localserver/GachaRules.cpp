#include <algorithm>
#include <random>
#include <set>

#include "data/RewardKind.h"
#include "engine/base/DateTime.h"
#include "engine/base/Number.h"
#include "localserver/AchieveRules.h"
#include "localserver/GuildState.h"
#include "localserver/QuestBook.h"
#include "localserver/QuestRules.h"
#include "localserver/ServerRules.h"
#include "localserver/WarDay.h"

namespace {
using namespace JsonValues;
using Call = GameServer::Call;
constexpr const char *LINEUPS = "/Gacha/getGachaList", *STATE = "gacha", *OF_EVENTS = "gachaOfEvents",
                     *DRAWS = "gachaDraws", *LOG = "gachaLog";
constexpr int64_t ALL = 10000;  // rates are hundredths of a percent
enum eKind { STEP_UP = 3, LIMIT = 6, BOX = 11, NEW_FACES };
// What a lineup's cost type means.
constexpr Price::eIn COSTS[] = {Price::eIn::STONE, Price::eIn::PAID_STONE, Price::eIn::ITEM, Price::eIn::VIRTUE};
constexpr int64_t ITEM_COST = 2;

// --- What the state keeps of a lineup: draws, points, refills, and what has left the box

// Lucky bags and boxes begin anew with the events.
const char* StateOf(GameServer& server, int64_t id) {
    const Json& ofEvents = server.Once("bags and boxes", [](GameServer& from) {
        Json ids = Json::MakeObject();
        for (const Json all = from.Sample(LINEUPS)["gachaList"]; auto& lineup : all.Items())
            if (const int64_t kind = lineup["gachaKind"].AsLong(); kind == LIMIT || kind == BOX)
                ids.Set(ToText(lineup["gachaId"].AsLong()), 1);
        return ids;
    });
    return ofEvents[ToText(id)] ? OF_EVENTS : STATE;
}
Json Kept(GameServer& server, int64_t id) {
    const Json& kept = server.State()[StateOf(server, id)][ToText(id)];
    return kept ? kept : Json::MakeObject();
}
void Keep(GameServer& server, int64_t id, Json kept) { server.Keep(StateOf(server, id), ToText(id), std::move(kept)); }

const Json& Pool(const Json& pools, int64_t id) {
    static const Json NOTHING;
    for (auto& pool : pools["pools"].Items())
        if (pool["gachaId"].AsLong() == id) return pool;
    return NOTHING;
}
int64_t Taken(const Json& kept, size_t reward) { return kept["taken"][std::to_string(reward)].AsLong(); }

// A lineup as it stands for this player.
Json Present(GameServer& server, Json lineup, const Json& pools) {
    const int64_t id = lineup["gachaId"].AsLong();
    const Json kept = Kept(server, id);
    const int64_t draws = kept["draws"].AsLong();
    lineup.Set("execCount", lineup["execCount"].AsLong() + draws);
    lineup.Set("totalScout", lineup["totalScout"].AsLong() + kept["points"].AsLong());
    if (kept["day"].AsText() == server.Now().Date().ToText()) lineup.Set("chanceExecCount", kept["chances"]);
    if (kept["single"].AsLong() > 0) lineup.Set("singleFirstFlg", 0);
    if (kept["series"].AsLong() > 0) lineup.Set("seriesFirstFlg", 0);
    lineup.Set("seriesGvgWinFlg", int64_t(lineup["gvgWinCost2"] && server.State()[WarDay::WON_LAST]));
    const Json& pool = Pool(pools, id);
    if (lineup["gachaKind"].AsLong() != BOX || !pool["box"]) return lineup;
    Json boxes = Json::MakeArray(), featured = Json::MakeArray();
    Json& box = boxes.Add(lineup["boxGachaData"][0]);
    int64_t left = 0, all = 0;
    for (size_t i = 0; i < pool["box"].Count(); ++i) {
        const Json& reward = pool["box"][i];
        const int64_t most = reward["maxCount"].AsLong(), rest = most - Taken(kept, i);
        left += rest, all += most;
        if (reward["pickup"].AsLong() == 0) continue;
        Json& shown = featured.Add(Json::MakeObject());
        for (const char* what : {"kind", "value", "count"}) shown.Set(what, reward[what]);
        shown.Set("maxCount", most);
        shown.Set("remainCount", rest);
    }
    box.Set("boxCount", left);
    box.Set("maxBoxCount", all);
    box.Set("resetCount", kept["resets"].AsLong());
    box.Set("boxGachaResetPropriety", int64_t(left < all && kept["resets"].AsLong() < box["maxResetCount"].AsLong()));
    box.Set("boxGachaPickupList", std::move(featured));
    lineup.Set("boxGachaData", std::move(boxes));
    return lineup;
}

// The steps of a group follow each other; after the last the first one comes again.
void ShowSteps(GameServer& server, std::vector<Json>& lineups) {
    for (auto& lineup : lineups) {
        if (lineup["gachaKind"].AsLong() != STEP_UP) continue;
        const int64_t group = lineup["gachaGroupId"].AsLong();
        int64_t steps = 0, place = 0, draws = 0;
        for (auto& other : lineups) {
            if (other["gachaKind"].AsLong() != STEP_UP || other["gachaGroupId"].AsLong() != group) continue;
            if (other["gachaId"].AsLong() == lineup["gachaId"].AsLong()) place = steps;
            draws += Kept(server, other["gachaId"].AsLong())["draws"].AsLong();
            ++steps;
        }
        lineup.Set("execFlg", int64_t(draws % steps == place));
    }
}
std::vector<Json> Lineups(GameServer& server) {
    const Json sample = server.Sample(LINEUPS), pools = server.Sample("/rules/lottery");
    std::vector<Json> lineups;
    for (auto& lineup : sample["gachaList"].Items()) lineups.push_back(Present(server, lineup, pools));
    ShowSteps(server, lineups);
    return lineups;
}
Json Find(GameServer& server, int64_t id) {
    for (auto& lineup : Lineups(server))
        if (lineup["gachaId"].AsLong() == id) return lineup;
    return {};
}
Json ListOf(const std::vector<Json>& all) {
    Json list = Json::MakeArray();
    for (auto& one : all) list.Add(one);
    return list;
}
// Whether a draw has taken the last that a box featured, or all that was left: then it is time to refill it.
int64_t BoxNews(const Json& before, const Json& now) {
    enum : int64_t { NOTHING, FEATURED_ARE_OUT, EMPTY };
    const auto featured = [](const Json& box) {
        int64_t left = 0;
        for (auto& reward : box["boxGachaPickupList"].Items()) left += reward["remainCount"].AsLong();
        return left;
    };
    return now["boxCount"].AsLong() == 0                ? EMPTY
           : featured(before) > 0 && featured(now) == 0 ? FEATURED_ARE_OUT
                                                        : NOTHING;
}
void ListLineups(GameServer& server, Call& call) { call.Set("gachaList", ListOf(Lineups(server))); }

// --- Drawing

Json Reward(GameServer& server, int64_t kind, int64_t value, int64_t count) {
    return Object({{"kind", kind},
                   {"value", value},
                   {"count", count},
                   {"level", int64_t(kind == eRewardKind::CHARA)},
                   {"levelMax", kind == eRewardKind::CHARA ? Belongings::LevelCap(server, value) : int64_t(0)}});
}
int32_t RarityOf(GameServer& server, const Json& reward) {
    const int64_t kind = reward["kind"].AsLong();
    const char* table = kind == eRewardKind::CHARA   ? "m_character_int"
                        : kind == eRewardKind::EQUIP ? "m_equip_int"
                                                     : "m_item_int";
    return server.Table(table).Find(reward["value"].AsLong())["RARITY"];
}

// What the rarities of a draw weigh: plain, or with the promise of the last of ten.
const Json& Weights(const Json& pool, bool promised) { return pool[promised && pool["last"] ? "last" : "rates"]; }
// For a few draws of the day it may be generous.
bool IsLucky(GameServer& server, const Json& lineup) {
    const auto end = DateTime::Parse(lineup["chanceEndDt"].AsText());
    return lineup["chanceExecCount"].AsLong() < lineup["chanceMaxCount"].AsLong() && end && server.Now() <= *end;
}
// Some tickets promise more than the lineup.
const Json& PoolFor(GameServer& server, const Json& pools, const Json& lineup, int64_t ticket) {
    for (auto& one : pools["tickets"].Items())
        if (ticket > 0 && one["itemId"].AsLong() == ticket) return one;
    const Json& pool = Pool(pools, lineup["gachaId"].AsLong());
    return IsLucky(server, lineup) && pool["chance"] ? pool["chance"] : pool;
}
// In the series of one lineup those come more often whom the player has never met.
std::set<int64_t> Strangers(GameServer& server, const Json& pools, const Json& lineup) {
    std::set<int64_t> strangers;
    if (lineup["gachaKind"].AsLong() != NEW_FACES) return strangers;
    for (auto& rarity : pools["charas"].Items())
        for (auto& id : rarity.Items()) strangers.insert(id.AsLong());
    for (const Json cards = Belongings::Get(server, "userCharaList"); auto& card : cards.Items())
        strangers.erase(card["mCharaId"].AsLong());
    for (auto& one : server.State()[Belongings::GONE].Items()) strangers.erase(one.AsLong());
    return strangers;
}
// Whoever comes, each in as many places as his chance is large: those whom the lineup features come more often.
std::vector<int64_t> Places(const Json& pools, const Json& lineup, size_t rarity, const std::set<int64_t>& strangers) {
    constexpr size_t OFTEN = 3;
    std::vector<int64_t> places;
    for (auto& id : pools["charas"][rarity].Items()) {
        const bool featured =
            strangers.contains(id.AsLong()) || std::ranges::any_of(lineup["pickupCharaList"].Items(), [&](auto& one) {
                return one["mCharacterId"].AsLong() == id.AsLong();
            });
        places.insert(places.end(), featured ? OFTEN : 1, id.AsLong());
    }
    return places;
}

class Draw {
public:
    // Begins with the number of draws so far, so that a test can repeat it.
    explicit Draw(GameServer& server) : m_Random(static_cast<uint32_t>(server.State()[DRAWS].AsLong() + 1)) {}
    Json One(GameServer& server, const Json& pools, const Json& lineup, const Json& pool, bool promised,
             const std::set<int64_t>& strangers) {
        const Json& weights = Weights(pool, promised);
        int64_t at = Below(ALL);
        size_t rarity = 0;
        while (rarity + 1 < weights.Count() && (at -= weights[rarity].AsLong()) >= 0) ++rarity;
        while (rarity > 0 && pools["charas"][rarity].Count() == 0) --rarity;
        const std::vector<int64_t> places = Places(pools, lineup, rarity, strangers);
        return Reward(server, eRewardKind::CHARA, places.at(static_cast<size_t>(Below(std::ssize(places)))), 1);
    }
    Json FromBox(GameServer& server, const Json& pool, Json& kept) {
        int64_t left = 0;
        for (size_t i = 0; i < pool["box"].Count(); ++i) left += pool["box"][i]["maxCount"].AsLong() - Taken(kept, i);
        int64_t at = Below(std::max<int64_t>(left, 1));
        size_t which = 0;
        for (; which + 1 < pool["box"].Count(); ++which)
            if ((at -= pool["box"][which]["maxCount"].AsLong() - Taken(kept, which)) < 0) break;
        Json taken = kept["taken"] ? kept["taken"] : Json::MakeObject();
        taken.Set(std::to_string(which), Taken(kept, which) + 1);
        kept.Set("taken", std::move(taken));
        const Json& reward = pool["box"][which];
        Json drawn = Reward(server, reward["kind"].AsLong(), reward["value"].AsLong(), reward["count"].AsLong());
        if (reward["level"]) drawn.Set("level", reward["level"]);
        return drawn;
    }

private:
    int64_t Below(int64_t end) { return static_cast<int64_t>(m_Random() % static_cast<uint64_t>(end)); }
    std::mt19937 m_Random;
};

// Gives the rewards, and tells of each whether it is new, and its card.
Json Give(GameServer& server, const std::vector<Json>& rewards, Json* duplicates) {
    constexpr int64_t ITEM_KIND = 1;
    const auto has = [](const Json& cards, const Json& reward) {
        return std::ranges::any_of(cards.Items(),
                                   [&](auto& card) { return card["mCharaId"].AsLong() == reward["value"].AsLong(); });
    };
    const Json before = Belongings::Get(server, "userCharaList");
    Json told = Json::MakeArray();
    int64_t medals = 0;  // one for each card of somebody whom the player knows
    for (auto& reward : rewards) {
        Json& line = told.Add(reward);
        const bool chara = reward["kind"].AsLong() == eRewardKind::CHARA;
        const bool known = has(Belongings::Get(server, "userCharaList"), reward);
        Belongings::AddReward(server, reward);
        line.Set("newFlg", int64_t(chara && !has(before, reward)));  // all of a kind: any may be seen first
        line.Set("newGroupFlg", int64_t(chara && !known));           // who introduces himself does so once
        if (chara && !known) line.Set("questTypeUnlockList", QuestBook(server).ThatOpen(reward["value"].AsLong()));
        if (!chara) continue;
        int64_t last = 0;
        const Json now = Belongings::Get(server, "userCharaList");
        for (auto& card : now.Items()) last = std::max(last, card["userCharaId"].AsLong());
        line.Set("userCharaId", last);
        medals += known;
    }
    if (medals > 0 && duplicates) {
        Json given = Reward(server, ITEM_KIND, GuildState::MEDAL, medals);
        Belongings::AddReward(server, given);
        duplicates->Add(std::move(given));
    }
    return told;
}

void AddBonus(GameServer& server, Call& call, const char* list, const Json& bonus) {
    for (auto& reward : bonus.Items()) Belongings::AddReward(server, reward);
    if (bonus) call.Set(list, bonus);
}

void Write(GameServer& server, const Json& lineup, const Json& rewards, int64_t item, int64_t cost) {
    constexpr size_t KEPT = 500;
    Json line = Json::MakeObject(), got = Json::MakeArray(), log = Json::MakeArray();
    for (auto& reward : rewards.Items()) {
        Json& one = got.Add(Json::MakeObject());
        for (const char* what : {"kind", "value", "count"}) one.Set(what, reward[what]);
    }
    line.Set("execDt", server.Now().ToText());
    line.Set("gachaId", lineup["gachaId"]);
    line.Set("gachaName", lineup["gachaName"]);
    line.Set("gachaCount", static_cast<int64_t>(rewards.Count()));
    line.Set("useItemId", item);
    line.Set("useCost", cost);
    line.Set("rewardList", std::move(got));
    log.Add(std::move(line));
    for (auto& earlier : server.State()[LOG].Items())
        if (log.Count() < KEPT) log.Add(earlier);
    server.Keep(LOG, std::move(log));
    server.Keep(DRAWS, server.State()[DRAWS].AsLong() + 1);
}

// What this many draws cost. Ten have a price of their own, fewer cost as many single ones.
int64_t PriceOf(const Json& lineup, int64_t draws) {
    const int64_t series = lineup["repeatCount"].AsLong();
    if (draws == 1 && series != 1)
        return lineup[lineup["singleFirstFlg"].AsLong() > 0 ? "firstCost1" : "cost1"].AsLong();
    if (draws == series)
        return lineup[lineup["seriesFirstFlg"].AsLong() == 1    ? "firstCost2"
                      : lineup["seriesGvgWinFlg"].AsLong() == 1 ? "gvgWinCost2"
                                                                : "cost2"]
            .AsLong();
    return lineup["cost1"].AsLong() * draws;
}

bool IsOffered(const Json& lineup, int64_t value) {
    return std::ranges::any_of(lineup["selectCharaList"].Items(),
                               [&](auto& one) { return one["value"].AsLong() == value; });
}

// What is asked for: so many draws, and the ticket that pays them. No draws: the keys do not fit the lineup.
struct Asked {
    int64_t draws = 0, ticket = 0;
    Asked(Call& call, const Json& lineup) {
        const auto is = [&](const char* name) { return lineup[name].AsLong(); };
        const int64_t item = call.Number("itemId"), times = call.Number("execCount");
        const bool bag = is("gachaKind") == LIMIT, choice = is("selectCount") > 0, items = is("costType") == ITEM_COST;
        const bool named = items && !bag && !choice && (is("ticketType") == 3 || is("ticketType") == 4);
        const bool ticketed = item > 0 && !(named && item == is("itemId"));
        const int64_t wanted = bag ? is("repeatCount") : ticketed ? call.Number("count") : times;
        // A lucky bag tells how often it was bought, and a ticket nothing, until they are drawn from again.
        if (bag && times != wanted && !call.Agrees("execCount", is("execCount")))  // it is another event's
            call.Refuse(eRefusal::OFFER_CHANGED, "新しい福袋になりました。");
        else if (times != wanted && !bag)
            call.Expect("execCount", 0);
        if (call.code != 0) return;
        if (named && item < 1 && !call.Expect("itemId", is("itemId"))) return;
        if (!call.Expect("count", item > 0 ? call.Number("cost") : 0) ||
            !call.Expect("gachaKbn", choice || (wanted > 1 && item < 1 && !(items && times > 1))))
            return;
        if (const int64_t chosen = call.Number("selectValue"); choice ? !IsOffered(lineup, chosen) : chosen != 0)
            return;
        draws = wanted;
        ticket = ticketed ? item : 0;
    }
};

// Everything is checked before anything is taken.
void DrawGacha(GameServer& server, Call& call) {
    const int64_t id = call.Number("gachaId");
    const Json lineup = Find(server, id), pools = server.Sample("/rules/lottery");
    const Json& pool = PoolFor(server, pools, lineup, call.Number("itemId"));
    if (!lineup || !pool) return call.Forged();
    if (server.HasPassed(lineup["endDt"])) return call.Refuse(eRefusal::OFFER_CHANGED, "この灯くじは終わりました。");
    const auto [draws, ticket] = Asked(call, lineup);
    if (call.code != 0) return;
    Json kept = Kept(server, id);
    const int64_t limit = lineup["maxCount"].AsLong();
    const bool box = lineup["gachaKind"].AsLong() == BOX && pool["box"];
    if (draws < 1 || draws > 10 || (limit > 0 && lineup["execCount"].AsLong() >= limit) ||
        (box && lineup["boxGachaData"][0]["boxCount"].AsLong() < draws))
        return call.Forged();
    const auto cost = static_cast<size_t>(lineup["costType"].AsLong());
    const Price price = ticket > 0 ? Price{Price::eIn::ITEM, draws, ticket}
                                   : Price{cost < std::size(COSTS) ? COSTS[cost] : Price::eIn::NOTHING,
                                           PriceOf(lineup, draws), lineup["itemId"].AsLong()};
    if (call.Number("cost") != price.cost)  // with a new day
        return call.Refuse(eRefusal::OFFER_CHANGED, "この灯くじの内容が変わりました。");
    constexpr int64_t MOST_CARDS = 2000;  // the game shows 2048: some come in other ways
    if (static_cast<int64_t>(Belongings::Get(server, "userCharaList").Count()) + draws > MOST_CARDS)
        return call.Refuse(eRefusal::OFFER_CHANGED, "仲間が多すぎて、もう引けません。\n先に仲間を売ってください。");
    if (!price.Pay(server)) return call.Forged();
    constexpr int64_t LESSON = 2;
    CloseTutorial(server, LESSON);  // although he may never hear of this draw: the next one is not free

    Draw draw(server);
    std::vector<Json> rewards;
    const int64_t chosen = call.Number("selectValue");
    const auto strangers = draws > 1 ? Strangers(server, pools, lineup) : std::set<int64_t>();
    for (int64_t i = 0; i < draws; ++i) {
        if (chosen > 0)
            rewards.push_back(Reward(server, eRewardKind::CHARA, chosen, 1));
        else
            rewards.push_back(box ? draw.FromBox(server, pool, kept)
                                  : draw.One(server, pools, lineup, pool, draws == 10 && i == 9, strangers));
    }
    Json duplicates = Json::MakeArray();
    const Json told = Give(server, rewards, &duplicates);
    kept.Set("draws", kept["draws"].AsLong() + 1);
    kept.Set("day", server.Now().Date().ToText());
    const bool wasLucky = &pool == &Pool(pools, id)["chance"];  // some tickets have a promise of their own instead
    kept.Set("chances", lineup["chanceExecCount"].AsLong() + wasLucky);
    if (ticket == 0) kept.Set(draws == 1 ? "single" : "series", 1);  // the first one may be free
    if (ticket == 0 && draws > 1 && lineup["gvgWinCost2"]) server.Keep(WarDay::WON_LAST, {});
    const int64_t points = ticket > 0 ? 0 : lineup["addScout"].AsLong() * draws, most = lineup["scoutMax"].AsLong();
    const int64_t before = lineup["totalScout"].AsLong(), after = std::max(before, std::min(most, before + points));
    kept.Set("points", kept["points"].AsLong() + after - before);
    Keep(server, id, std::move(kept));
    constexpr int64_t VIRTUES = 6;  // the item that shows them
    Write(server, lineup, told,
          price.in == Price::eIn::ITEM     ? price.item
          : price.in == Price::eIn::VIRTUE ? VIRTUES
                                           : 0,
          price.cost);
    Achievements::Count(server, "draw", draws);

    AddBonus(server, call, "addList", pool["bonus"]);
    call.Set({{"rewardList", told}, {"duplicationRewardList", std::move(duplicates)}, {"totalScout", after}});
    constexpr int32_t SSR = 3;  // the game celebrates nobody below
    const bool featured = std::ranges::any_of(told.Items(), [&](auto& reward) {
        return reward["kind"].AsLong() == eRewardKind::CHARA && RarityOf(server, reward) >= SSR &&
               std::ranges::any_of(lineup["pickupCharaList"].Items(), [&](auto& one) {
                   return one["pickUpProductionFlg"].AsLong() == 1 &&
                          one["mCharacterId"].AsLong() == reward["value"].AsLong();
               });
    });
    if (featured) call.Set("reviewRequestFlg", int64_t(AskForReview(server)));
    if (box) {
        Json state = Json::MakeArray();
        const Json now = Find(server, id)["boxGachaData"][0];
        state.Add(Object({{"propriety", now["boxGachaResetPropriety"]},
                          {"status", BoxNews(lineup["boxGachaData"][0], now)},
                          {"boxCount", now["boxCount"]}}));
        call.Set("boxGachaResetInfo", std::move(state));
    }
}

// --- Chosen cards

void GiveChosen(GameServer& server, Call& call, const Json& lineup, int64_t item, int64_t cost) {
    const int64_t value = call.Number("selectValue");
    const Json told = Give(server, {Reward(server, eRewardKind::CHARA, value, 1)}, nullptr);
    Write(server, lineup, told, item, cost);
    call.Set("rewardList", told);
}
void DrawSelected(GameServer& server, Call& call) {
    constexpr int64_t SELECT_TICKET = 255;
    const Json lineup = Find(server, call.Number("gachaId"));
    if (!IsOffered(lineup, call.Number("selectValue")) || !Price::Items(SELECT_TICKET).Pay(server))
        return call.Forged();
    GiveChosen(server, call, lineup, SELECT_TICKET, 1);
}
void Scout(GameServer& server, Call& call) {
    const int64_t id = call.Number("gachaId");
    const Json lineup = Find(server, id);
    const int64_t cost = lineup["scoutCost"].AsLong();
    if (!IsOffered(lineup, call.Number("selectValue")))
        call.Forged();
    else if (cost < 1 || lineup["totalScout"].AsLong() < cost)
        call.Forged();
    if (call.code != 0) return;
    Json kept = Kept(server, id);
    kept.Set("points", kept["points"].AsLong() - cost);
    Keep(server, id, std::move(kept));
    GiveChosen(server, call, lineup, 0, 0);
}

void ResetBox(GameServer& server, Call& call) {
    const int64_t id = call.Number("gachaId");
    const Json lineup = Find(server, id), pools = server.Sample("/rules/lottery");
    if (lineup["boxGachaData"][0]["boxGachaResetPropriety"].AsLong() != 1) return call.Forged();
    Json kept = Kept(server, id);
    kept.Set("taken", Json::MakeObject());
    kept.Set("resets", kept["resets"].AsLong() + 1);
    Keep(server, id, std::move(kept));
    AddBonus(server, call, "omakeList", Pool(pools, id)["resetBonus"]);
    call.Set({{"gachaId", id}, {"boxGachaData", Find(server, id)["boxGachaData"]}});
}

// --- What the player can look up

// Rates are listed by rarity. The fifth place belongs to none.
constexpr size_t RATE_PLACES = 7, FREE_PLACE = 4;
constexpr size_t NO_RARITY = RATE_PLACES;
size_t RarityAt(size_t place) { return place < FREE_PLACE ? place : place == FREE_PLACE ? NO_RARITY : place - 1; }

// With strangers they say what is usual, and what is so now.
Json Rates(const Json& pools, const Json& lineup, const Json& weights, int64_t target, int64_t count,
           const std::set<int64_t>* strangers) {
    Json entry = Json::MakeObject(), rarities = Json::MakeArray();
    for (size_t place = 0; place < RATE_PLACES; ++place) {
        const size_t rarity = RarityAt(place);
        Json line = Json::MakeObject(), rewards = Json::MakeArray();
        const int64_t rate = weights[rarity].AsLong();
        const auto usual = Places(pools, lineup, rarity, {}),
                   now = Places(pools, lineup, rarity, strangers ? *strangers : std::set<int64_t>());
        const auto share = [rate](auto& places, int64_t id) {
            return rate * std::ranges::count(places, id) / std::ssize(places);
        };
        for (auto& one : pools["charas"][rarity].Items()) {
            if (rate == 0) break;
            const int64_t id = one.AsLong();
            Json& reward = rewards.Add(Object({{"kind", eRewardKind::CHARA}, {"value", id}}));
            reward.Set(strangers ? "normalRate" : "rate", share(usual, id));
            if (strangers) reward.Set("adjustRate", share(now, id));
        }
        line.Set("rarity", static_cast<int64_t>(rarity));
        line.Set("rarityRate", rate);
        line.Set("rewardList", std::move(rewards));
        rarities.Add(std::move(line));
    }
    entry.Set("targetType", target);
    entry.Set("count", count);
    entry.Set("rarityList", std::move(rarities));
    return entry;
}
// Whom the player chooses comes.
Json RatesOfChosen(GameServer& server, const Json& lineup) {
    Json list = Json::MakeArray(), rarities = Json::MakeArray();
    for (size_t place = 0; place < RATE_PLACES; ++place) {
        const auto rarity = static_cast<int64_t>(RarityAt(place));
        Json rewards = Json::MakeArray();
        for (auto& one : lineup["selectCharaList"].Items())
            if (RarityOf(server, one) == rarity)
                rewards.Add(Object({{"kind", one["kind"]}, {"value", one["value"]}, {"rate", ALL}}));
        const int64_t rate = rewards.Count() > 0 ? ALL : 0;
        rarities.Add(Object({{"rarity", rarity}, {"rarityRate", rate}, {"rewardList", std::move(rewards)}}));
    }
    list.Add(Object({{"targetType", 1}, {"count", 1}, {"rarityList", std::move(rarities)}}));
    return list;
}
Json BoxRates(GameServer& server, const Json& pool, const Json& kept) {
    constexpr int64_t BOX_TARGET = 5;
    int64_t left = 0, all = 0;
    for (size_t i = 0; i < pool["box"].Count(); ++i) {
        all += pool["box"][i]["maxCount"].AsLong();
        left += pool["box"][i]["maxCount"].AsLong() - Taken(kept, i);
    }
    const auto share = [](int64_t part, int64_t of) { return of > 0 ? part * ALL / of : 0; };
    Json list = Json::MakeArray(), rarities = Json::MakeArray();
    for (size_t place = 0; place < RATE_PLACES; ++place) {
        const auto rarity = static_cast<int64_t>(RarityAt(place));
        Json line = Json::MakeObject(), rewards = Json::MakeArray();
        int64_t now = 0, total = 0;
        for (size_t i = 0; i < pool["box"].Count(); ++i) {
            const Json& in = pool["box"][i];
            if (RarityOf(server, in) != rarity) continue;
            const int64_t most = in["maxCount"].AsLong(), rest = most - Taken(kept, i);
            now += rest, total += most;
            Json& reward = rewards.Add(Json::MakeObject());
            for (const char* what : {"kind", "value"}) reward.Set(what, in[what]);
            reward.Set("rateNow", share(rest, left));
            reward.Set("rateTotal", share(most, all));
            reward.Set("maxCount", most);
            reward.Set("count", rest);
        }
        line.Set("rarity", rarity);
        line.Set("rarityRateNow", share(now, left));
        line.Set("rarityRateTotal", share(total, all));
        line.Set("rewardList", std::move(rewards));
        rarities.Add(std::move(line));
    }
    list.Add(Object({{"targetType", BOX_TARGET}, {"rarityList", std::move(rarities)}}));
    return list;
}
void ListRates(GameServer& server, Call& call) {
    const int64_t id = call.Number("gachaId");
    const Json lineup = Find(server, id), pools = server.Sample("/rules/lottery");
    if (lineup["selectCount"].AsLong() > 0) return call.Set("gachaRateList", RatesOfChosen(server, lineup));
    const Json &usual = Pool(pools, id), &now = PoolFor(server, pools, lineup, 0);
    const auto rates = [&](const Json& pool, const std::set<int64_t>* strangers = nullptr) {
        Json list = Json::MakeArray();
        list.Add(Rates(pools, lineup, Weights(pool, false), 1, 1, strangers));
        if (lineup["repeatCount"].AsLong() < 10) return list;  // the others are of ten draws
        list.Add(Rates(pools, lineup, Weights(pool, false), 2, 9, strangers));
        list.Add(Rates(pools, lineup, Weights(pool, true), 3, 1, strangers));
        return list;
    };
    if (usual["box"]) call.Set("boxGachaRateList", BoxRates(server, usual, Kept(server, id)));
    call.Set("gachaRateList", usual && !usual["box"] ? rates(usual) : Json::MakeArray());
    if (const auto strangers = Strangers(server, pools, lineup); lineup["gachaKind"].AsLong() == NEW_FACES)
        call.Set("unregisteredCharaGachaRateList", rates(usual, &strangers));
    if (&now != &usual) call.Set("gachaChanceRateList", rates(now));
}

void ListLog(GameServer& server, Call& call) { call.SetLog("gachaLogList", server.State()[LOG], "execDt"); }

// Lucky draws, until when there are some, and those that cost nothing.
void TellAtHome(GameServer& server, Call& call) {
    int64_t free = 0;
    for (auto& lineup : Lineups(server)) {
        free += lineup["singleFirstFlg"].AsLong() > 0 && lineup["firstCost1"].AsLong() == 0;
        if (!IsLucky(server, lineup)) continue;
        for (const char* flag : {"gachaChanceFlg", "gachaCountdownFlg"}) call.Set(flag, 1);
        call.Set("gachaCountdownDt", lineup["chanceEndDt"]);
    }
    call.Set("gachaFpNum", free);
}
}  // namespace

// The lottery: takes what a draw costs, draws by the rates that it tells, gives what came, and keeps gauges, boxes and
// the past draws. server/rules/lottery.json says what each lineup holds.
void GachaRules(ServerRules& rules) {
    rules.OfEvents({OF_EVENTS});
    // A mission, or an event's find or card, can bring the day's lucky draws back. A mission says so when they were
    // gone.
    constexpr const char* MISSION = "/Achieve/getAchieveReward";
    for (const char* path : {MISSION, "/Quest/clearQuestOp", "/Quest/drawQuestScratch"})
        rules.After(path, [](GameServer& server, Call& call) {
            if ((*call.reply)["chanceFlg"].AsLong() != 1) return;
            for (auto& lineup : Lineups(server)) {
                const int64_t id = lineup["gachaId"].AsLong();
                if (call.path == MISSION && IsLucky(server, lineup)) call.Set("chanceFlg", 0);
                if (Json kept = Kept(server, id); kept["chances"])
                    kept.Set("chances", 0), Keep(server, id, std::move(kept));
            }
        });
    rules.Answer({
        {LINEUPS, ListLineups},
        {"/Gacha/gacha", DrawGacha},
        {"/Gacha/getSelectGacha", DrawSelected},
        {"/Gacha/getScout", Scout},
        {"/Gacha/resetBoxGacha", ResetBox},
        {"/Gacha/getRate", ListRates},
        {"/Gacha/getGachaLog", ListLog},
    });
    rules.After("/Home/getHomeList", TellAtHome);
}

#include <algorithm>
#include <cmath>

#include "data/RewardKind.h"
#include "engine/base/Number.h"
#include "localserver/AchieveRules.h"
#include "localserver/Bonds.h"
#include "localserver/GuildState.h"
#include "localserver/Moves.h"
#include "localserver/QuestBook.h"
#include "localserver/QuestRules.h"
#include "localserver/ServerRules.h"
#include "localserver/ShopRules.h"

namespace {
using Call = ServerCall;
using namespace JsonValues;
constexpr const char* KEPT = "areas";
constexpr int64_t EVENT_AREA = 5, EVENT_DAYS = 3, MEMBERS = 5, TICKET = 244, WHISTLE = 248;
constexpr int64_t IN_TIME = 1, SECONDS = 180;  // how a trouble is to be won
enum eStatus : int64_t { WAIT, DISPATCH, RETURN, TROUBLE };

// --- What is kept of an area: its rank, how often parties went there, and the party with its members

Json Kept(GameServer& server, int64_t area) {
    const Json& kept = server.State()[KEPT][ToText(area)];
    return kept ? kept : Json::MakeObject();
}
void Keep(GameServer& server, int64_t area, Json value) { server.Keep(KEPT, ToText(area), std::move(value)); }
int64_t Rank(const Json& kept) {
    constexpr int64_t HIGHEST = 29;  // as the game shows it; areas had one more
    return std::clamp<int64_t>(kept["rank"].AsLong(), 1, HIGHEST);
}
std::string Member(int64_t place) { return "ucharaId" + ToText(place); }

DateTime EventEnd(GameServer& server) { return server.ToldRound().AddDays(EVENT_DAYS); }
// An area of the story opens when its chapter before is done. That of the event stays until its party is back.
bool IsOpen(GameServer& server, int64_t area) {
    if (area == EVENT_AREA) return server.Now() < EventEnd(server) || Kept(server, area)["store"].AsLong() > 0;
    if (Kept(server, area)["open"].AsLong() == 1) return true;
    return area <= QuestBook(server).Chapter();
}
bool IsStoreOpen(GameServer& server, int64_t area, int64_t store) {
    for (auto row : server.Table("m_area_store_limit_int"))
        if (row["AREA"] == area && row["STORE"] == store) return Rank(Kept(server, area)) >= row["LEVEL"];
    return false;
}
ServerTable::Row RankRow(GameServer& server, int64_t area, int64_t rank) {
    for (auto row : server.Table("m_area_level_int"))
        if (row["AREA"] == area && row["LEVEL"] == rank) return row;
    return server.Table("m_area_level_int").Find(-1);
}

// What a party can bring from there.
Json Gifts(GameServer& server, int64_t area) {
    const auto row = server.Table("m_area_int").Find(area);
    Json gifts = Json::MakeArray();
    for (int64_t i = 1; i <= 8; ++i) {
        const int64_t kind = row["GIFT_" + ToText(i) + "_KIND"];
        if (kind == 0) continue;
        gifts.Add(Object({{"kind", kind}, {"value", row["GIFT_" + ToText(i) + "_ID"]}}));
    }
    return gifts;
}

// --- The town

int64_t Status(GameServer& server, const Json& kept) {
    if (kept["store"].AsLong() == 0) return WAIT;
    if (server.Now() < DateTime::Parse(kept["end"].AsText()).value_or(DateTime())) return DISPATCH;
    return kept["trouble"].AsLong() > 0 ? TROUBLE : RETURN;
}
void TellParties(GameServer& server, Call& call) {
    Json list = Json::MakeArray();
    for (auto area : server.Table("m_area_int")) {
        const int64_t id = area["ID"];
        if (!IsOpen(server, id)) continue;
        const Json kept = Kept(server, id);
        Json& party = list.Add(Object({{"areaId", id}, {"status", Status(server, kept)}}));
        for (int64_t i = 1; i <= MEMBERS; ++i) party.Set(Member(i), kept[Member(i)].AsLong());
        party.Set("storeId", kept["store"].AsLong());
        party.Set("endDt", kept["end"] ? kept["end"] : Json("1000-01-01 00:00:00"));
        party.Set("troubleId", kept["trouble"].AsLong());
        party.Set("itemUseFlg", kept["ticket"].AsLong());
        party.Set("dispatchRewardList", Gifts(server, id));
        Json extra = Json::MakeArray(), goals = Json::MakeArray(), goal = Json::MakeObject();
        if (kept["trouble"].AsLong() > 0) {
            Json stones = Object({{"kind", eRewardKind::MAG_STONE}, {"value", 0}});
            extra.Add(std::move(stones));
            goal.Set("winCond", IN_TIME), goal.Set("winCondNum", SECONDS);
            goals.Add(std::move(goal));
        }
        party.Set("troubleRewardList", std::move(extra));
        party.Set("troubleWinCondList", std::move(goals));
    }
    call.Set("dispatchList", std::move(list));
}
void TellAreas(GameServer& server, Call& call) {
    enum { BY_MONEY, BY_ITEM, BY_DISPATCH };
    constexpr int64_t WAYS[] = {BY_MONEY, BY_ITEM, BY_DISPATCH, BY_MONEY, BY_MONEY}, PLANKS = 25, HELP_PAGE = 403;
    const Json names = server.Sample("/rules/areas")["names"];
    Json list = Json::MakeArray();
    for (auto row : server.Table("m_area_int")) {
        const int64_t id = row["ID"];
        const bool event = id == EVENT_AREA, open = IsOpen(server, id);
        if (event && !open) continue;
        const Json kept = Kept(server, id);
        Json& area = list.Add(Json::MakeObject());
        const size_t index = static_cast<size_t>(id - 1);
        const int64_t way = WAYS[index % std::size(WAYS)];
        area.Set("areaId", id);
        area.Set("areaName", names[index]);
        area.Set("endDt", event ? EventEnd(server).ToText() : "1000-01-01 00:00:00");
        area.Set("areaType", int64_t(event));
        area.Set("lvUpType", way);
        area.Set("lvUpItemId", way == BY_ITEM ? PLANKS : 0);
        area.Set("detailImageId1", event ? HELP_PAGE : 0);
        area.Set("areaLevel", Rank(kept));
        area.Set("dispatchNum", kept["count"].AsLong());
        area.Set("unlockFlg", int64_t(open));
        area.Set("rewardCountUpFlg", int64_t(event));
        if (event) Achievements::Tell(server, area, Achievements::AREA);
        area.Set("areaRewardList", Gifts(server, id));
        Json stores = Json::MakeArray();
        for (auto limit : server.Table("m_area_store_limit_int")) {
            if (limit["AREA"] != id) continue;
            stores.Add(Object({{"storeId", limit["STORE"]},
                               {"unlockFlg", int64_t(Rank(kept) >= limit["LEVEL"])},
                               {"unlockAreaLevel", limit["LEVEL"]}}));
        }
        area.Set("storeList", std::move(stores));
    }
    call.Set("userAreaList", std::move(list));
}
void ShowTown(GameServer& server, Call& call) {
    TellParties(server, call);
    TellAreas(server, call);
}

// --- Parties

// Whoever joins one leaves the others.
bool SetMembers(GameServer& server, Call& call, int64_t area) {
    std::vector<int64_t> members;
    for (int64_t i = 1; i <= MEMBERS; ++i) members.push_back(call.Number(Member(i).c_str()));
    for (auto row : server.Table("m_area_int")) {
        Json other = Kept(server, row["ID"]);
        const bool own = row["ID"] == area, away = other["store"].AsLong() > 0;
        if (own && away) return false;
        for (int64_t i = 1; i <= MEMBERS; ++i) {
            const int64_t member = other[Member(i)].AsLong();
            const bool taken = member > 0 && std::ranges::find(members, member) != members.end();
            if (!own && taken && away) return false;
            if (own) other.Set(Member(i), members[static_cast<size_t>(i - 1)]);
            if (!own && taken) other.Set(Member(i), 0);
        }
        Keep(server, row["ID"], std::move(other));
    }
    return true;
}
void EditParty(GameServer& server, Call& call) {
    const int64_t area = call.Number("areaId");
    if (!IsOpen(server, area)) return area == EVENT_AREA ? call.Refuse(eRefusal::AREA_CLOSED) : call.Forged();
    if (!SetMembers(server, call, area)) return call.Forged();
    TellParties(server, call);
}

void Send(GameServer& server, Call& call) {
    constexpr int64_t TROUBLES = 4, EVERY = 4;
    const int64_t area = call.Number("areaId"), store = call.Number("storeId"), ticket = call.Number("troubleType");
    if (!IsOpen(server, area)) return area == EVENT_AREA ? call.Refuse(eRefusal::AREA_CLOSED) : call.Forged();
    if (!IsStoreOpen(server, area, store)) return call.Forged();
    const Price price = Price::Items(TICKET, ticket == 1 ? 1 : 0);
    if (!price.IsHeld(server) || !SetMembers(server, call, area)) return call.Forged();
    price.Pay(server);
    Json kept = Kept(server, area);
    const int64_t count = kept["count"].AsLong() + 1;
    kept.Set("store", store);
    kept.Set("ticket", ticket);
    const double percent = 100 - static_cast<double>(VipPass::Effect(server, VipPass::DISPATCH_TIME));
    kept.Set("end", server.Now().AddMinutes(server.Table("m_store_int").Find(store)["TIME"] * percent / 100).ToText());
    kept.Set("trouble", ticket == 1 || count % EVERY == 0 ? (area - 1) % TROUBLES + 1 : 0);
    Keep(server, area, std::move(kept));
    if (area == EVENT_AREA) Achievements::Count(server, "eventArea");
    TellParties(server, call);
}

// True when it can still be called back.
bool IsAway(GameServer& server, Call& call) {
    const int64_t area = call.Number("areaId"), status = Status(server, Kept(server, area));
    if (status == WAIT) IsOpen(server, area) ? call.Forged() : call.Refuse(eRefusal::AREA_CLOSED);
    if (status == RETURN || status == TROUBLE) call.Refuse(eRefusal::PARTY_IS_BACK);
    return call.code == 0;
}
void CallBack(GameServer& server, Call& call) {
    enum { STONES = 1, WITH_WHISTLE, TUTORIAL };
    const int64_t area = call.Number("areaId");
    if (!IsAway(server, call)) return;
    Json kept = Kept(server, area);
    const int64_t unit = std::max<int64_t>(server.Setting("dispatchReturnUseMinute"), 1),
                  minutes = server.Table("m_store_int").Find(kept["store"].AsLong())["TIME"],
                  price = (minutes + unit - 1) / unit;
    if (call.Number("kind") == STONES) {
        if (call.Number("cost") != price) return call.Refuse(eRefusal::OFFER_CHANGED);
        if (!Price{Price::STONE, price}.Pay(server)) return call.Forged();
    }
    constexpr int64_t ITS_NUMBER = 8;
    if (call.Number("kind") == TUTORIAL && !IsTutorialOpen(server, ITS_NUMBER)) return call.Forged();
    // The lesson goes on without one, too.
    if (call.Number("kind") != STONES && !Price::Items(WHISTLE).Pay(server) && call.Number("kind") == WITH_WHISTLE)
        return call.Forged();
    kept.Set("end", server.Now().ToText());
    Keep(server, area, std::move(kept));
    TellParties(server, call);
}
void GoHome(GameServer& server, int64_t area) {
    Json kept = Kept(server, area);
    for (const char* key : {"store", "trouble", "ticket"}) kept.Set(key, 0);
    Keep(server, area, std::move(kept));
}
void Cancel(GameServer& server, Call& call) {
    if (!IsAway(server, call)) return;
    GoHome(server, call.Number("areaId"));
    TellParties(server, call);
}

// --- What they bring

// `more` of it come from a pass.
Json Reward(GameServer& server, const Json& gift, int64_t count, int64_t more = 0) {
    const int64_t unit = gift["kind"].AsLong() == eRewardKind::MONEY ? 500 : 1;
    Json reward = Belongings::Reward(gift["kind"], gift["value"], count * unit);
    if (more > 0) reward.Set("countDiff", more * unit), reward.Set("vipFlg", 1);
    Belongings::AddReward(server, reward);
    return reward;
}
// As many as the rank has places; every fifth time twice as many of each, if they are strong enough for the store.
void Bring(GameServer& server, Call& call, int64_t area) {
    enum { GOOD = 1, GREAT };
    constexpr int64_t LUCKY = 5, MORE = 50;  // in percent, as the event's sign promises
    Json kept = Kept(server, area);
    const int64_t count = kept["count"].AsLong() + 1, rank = Rank(kept);
    const auto row = RankRow(server, area, rank), next = RankRow(server, area, rank + 1);
    const int64_t more = VipPass::Effect(server, VipPass::DISPATCH_FINDS), places = row["SLOT"];
    int64_t grade = row["GRADE"] + more;
    for (auto store : server.Table("m_area_store_limit_int"))  // a longer trip brings more
        grade += store["AREA"] == area && store["STORE"] < kept["store"].AsLong();
    std::vector<int64_t> members;
    for (int64_t i = 1; i <= MEMBERS; ++i) members.push_back(kept[Member(i)].AsLong());
    const int64_t needed = server.Table("m_store_int").Find(kept["store"].AsLong())["POWER"];
    const bool great = count % LUCKY == 0 && GuildState::Force(server, members) >= needed;
    const Json gifts = Gifts(server, area);
    Dice dice(ToText(server.UserId()) + " area " + ToText(area) + " " + ToText(count));
    Json rewards = Json::MakeArray();
    for (int64_t i = 0; i < places && gifts.Count() > 0; ++i)
        rewards.Add(Reward(server, dice.Pick(gifts),
                           dice.More((grade + dice.Roll(2)) * (great ? 2 : 1), area == EVENT_AREA ? MORE : 0),
                           more * (great ? 2 : 1)));
    const bool risesByItself = area == 3 && next && count >= next["FUNDS"];
    kept.Set("count", count);
    if (risesByItself) kept.Set("rank", rank + 1);
    Keep(server, area, std::move(kept));
    GoHome(server, area);
    call.Set({{"successType", int64_t(great ? GREAT : GOOD)},
              {"rewardList", std::move(rewards)},
              {"rewardCountUpFlg", int64_t(area == EVENT_AREA)},
              {"dispatchNum", count},
              {"lvUpFlg", int64_t(risesByItself)},
              {"charaBondList", Bonds::Grow(server, members)}});
    TellParties(server, call);
}
void ShowResult(GameServer& server, Call& call) {
    const int64_t area = call.Number("areaId"), status = Status(server, Kept(server, area));
    if (status != RETURN && status != TROUBLE) return call.Forged();
    Bring(server, call, area);
}

void StartFight(GameServer& server, Call& call) {
    const int64_t area = call.Number("areaId");
    const Json kept = Kept(server, area);
    if (Status(server, kept) != TROUBLE) return call.Refuse(eRefusal::NO_TROUBLE);
    QuestBook::Place trouble;
    trouble.quest = server.Sample("/rules/areas")["troubles"][static_cast<size_t>(kept["trouble"].AsLong() - 1)];
    Json waves = Json::MakeArray();
    for (const Json found = QuestBook(server).Waves(trouble); auto& wave : found.Items()) {
        Json& copy = waves.Add(Json::MakeObject());
        for (size_t i = 0; i < wave.Count(); ++i)
            if (wave.Key(i) != "dropItemGroupId") copy.Set(wave.Key(i), wave[i]);
        copy.Set("winCond", IN_TIME), copy.Set("winCondNum", SECONDS), copy.Set("afterDramaId", "21");
    }
    call.Set("cpuCorpsList", std::move(waves));
    for (int64_t i = 1; i <= MEMBERS; ++i) call.Set(("userCharaId" + ToText(i)).c_str(), kept[Member(i)].AsLong());
    call.Set("limitTime", SECONDS);
}
void EndFight(GameServer& server, Call& call) {
    enum { WON };
    constexpr int64_t STONES = 5;
    const int64_t area = call.Number("areaId");
    if (Status(server, Kept(server, area)) != TROUBLE) return call.Forged();
    Json extra = Json::MakeArray();
    if (call.Number("battleResult") == WON) {
        Json stones = Object({{"kind", eRewardKind::MAG_STONE}});
        extra.Add(Reward(server, stones, STONES));
    }
    Bring(server, call, area);
    call.Set("troubleRewardList", std::move(extra));
}

void Invest(GameServer& server, Call& call) {
    constexpr int64_t BY_ITEM_AREA = 2, PLANKS = 25;
    const int64_t area = call.Number("areaId"), cost = call.Number("funds");
    if (!IsOpen(server, area)) return call.Refuse(eRefusal::AREA_CLOSED);
    Json kept = Kept(server, area);
    const auto next = RankRow(server, area, Rank(kept) + 1);
    if (!next || next["FUNDS"] < 1 || next["FUNDS"] != cost) return call.Forged();
    if (!Price{area == BY_ITEM_AREA ? Price::ITEM : Price::MONEY, cost, PLANKS}.Pay(server)) return call.Forged();
    kept.Set("rank", Rank(kept) + 1);
    Keep(server, area, std::move(kept));
    ShowTown(server, call);
}

#ifdef DEVTOOLS
void Edit(GameServer& server, int64_t area, const char* what, int64_t value) {
    Json kept = Kept(server, area);
    kept.Set(what, value);
    Keep(server, area, std::move(kept));
}
void Unlock(GameServer& server, ServerCall& call) { Edit(server, call.Number("areaId"), "open", 1); }
void EditRank(GameServer& server, ServerCall& call) {
    const int64_t area = call.Number("areaId"), rank = call.Number("lv");
    if (!RankRow(server, area, rank)) return call.Forged();
    Edit(server, area, "rank", rank);
}
#endif
}  // namespace

void AreaRules(ServerRules& rules) {
    rules.Answer({{"/Area/getDispatchList", ShowTown},
                  {"/Area/editAreaCorps", EditParty},
                  {"/Area/setDispatch", Send},
                  {"/Area/returnDispatch", CallBack},
                  {"/Area/cancelDispatch", Cancel},
                  {"/Area/resultDispatch", ShowResult},
                  {"/Area/startTroubleBattle", StartFight},
                  {"/Area/endTroubleBattle", EndFight},
                  {"/Area/setAreaLvUp", Invest}});
    rules.AtHome("dispatchListFlg", TellParties);
    rules.After("/Home/getHomeList",
                [](GameServer& server, Call& call) { call.Set("boostAreaFlg", int64_t(IsOpen(server, EVENT_AREA))); });
#ifdef DEVTOOLS
    rules.Answer({{"/Debug/unlockUserArea", Unlock}, {"/Debug/editAreaLv", EditRank}});
#endif
}

#include "localserver/ShopRules.h"

#include <algorithm>

#include "data/RewardKind.h"
#include "engine/base/Codec.h"
#include "engine/base/DateTime.h"
#include "engine/base/Number.h"
#include "localserver/Moves.h"
#include "localserver/QuestBook.h"
#include "localserver/ServerRules.h"

namespace {
using Call = ServerCall;
using namespace JsonValues;
constexpr const char *LINEUP = "/Shop/getShopLineupList", *BOUGHT = "shopBought", *BOUGHT_IN = "shopBoughtIn";
constexpr int32_t VIP_POINT = 322;
// By an offer's price type.
constexpr Price::eIn CURRENCIES[] = {Price::eIn::NOTHING, Price::eIn::STONE, Price::eIn::MONEY, Price::eIn::ITEM,
                                     Price::eIn::VIRTUE};

// The day, month or week for which a limit holds; empty: for ever.
std::string Period(GameServer& server, const Json& entry) {
    enum { DAY = 3, MONTH, WEEK };
    const DateTime today = server.Now().Date();
    switch (entry["limitedType"].AsLong()) {
        case DAY:
            return today.ToText("yyyyMMdd");
        case MONTH:
            return today.ToText("yyyyMM");
        case WEEK:  // from Monday on
            return MondayOf(today).ToText("yyyyMMdd");
        default:
            return {};
    }
}
int64_t Bought(GameServer& server, const Json& entry) {
    const std::string id = std::to_string(entry["shopLineupId"].AsLong());
    const bool still = server.State()[BOUGHT_IN][id].AsText() == Period(server, entry);
    return entry["buyCount"].AsLong() + (still ? server.State()[BOUGHT][id].AsLong() : 0);
}

void KeepBought(GameServer& server, const Json& entry, int64_t bought) {
    const std::string id = std::to_string(entry["shopLineupId"].AsLong());
    server.Keep(BOUGHT, id, bought - entry["buyCount"].AsLong());
    server.Keep(BOUGHT_IN, id, Period(server, entry));
}

// Some goods are there for a time, some for those whose VIP pass says so.
bool IsOffered(GameServer& server, const Json& entry) {
    return !server.HasPassed(entry["endDate"]) && (!entry["_vip"] || VipPass::Effect(server, VipPass::GOODS) > 0);
}

// --- Stones for money. Young players have a limit for each month.

std::string Month(GameServer& server) { return server.Now().ToText("yyyyMM"); }
int64_t SpentThisMonth(GameServer& server) {
    const Json& spent = server.State()["moneySpent"];
    return spent["month"].AsText() == Month(server) ? spent["yen"].AsLong() : 0;
}
int64_t MonthLimit(GameServer& server) {
    const auto birth = DateTime::Parse(server.State()["birthDate"].AsText(), "yyyyMMdd");
    if (!birth) return 0;
    const DateTime now = server.Now();
    const int32_t age = now.Year() - birth->Year() - (now.Month() < birth->Month() ? 1 : 0);
    return age < 16 ? 5000 : age < 18 ? 20000 : INT64_MAX;
}

void ListCharge(GameServer& server, Call& call) {
    const int64_t kind = call.Number("shopKind");
    const Json all = (*call.reply)["chargeList"];
    Json list = Json::MakeArray();
    for (Json entry : all.Items()) {
        if (kind > 1) break;
        entry.Set("buyCount", Bought(server, entry));
        entry.Set("buyFlag", int64_t(IsOffered(server, entry)));
        if (entry["couponItems"]) ShopPass::ShowOnSale(server, entry);
        list.Add(std::move(entry));
    }
    call.Set({{"chargeList", std::move(list)},
              {"birthDate", server.State()["birthDate"].AsText()},
              {"monthChargePrice", SpentThisMonth(server)}});
}

void KeepBirthDate(GameServer& server, Call& call) {
    const auto birth = DateTime::Parse(call.keys["birthDate"].AsText(), "yyyy/MM/dd H:mm:ss");
    if (!birth) return call.Forged();
    server.Keep("birthDate", birth->ToText("yyyyMMdd"));
}

Json FindCharge(GameServer& server, const char* key, const std::string& value) {
    const Json all = server.Sample(LINEUP)["chargeList"];
    for (auto& entry : all.Items())
        if ((entry[key].GetKind() == Json::Text ? entry[key].AsText() : std::to_string(entry[key].AsLong())) == value)
            return entry;
    return {};
}

// What a receipt says, and then its month: it can come days later, and counts for the time in which it was sold.
std::string Sale(GameServer& server, const Json& entry) {
    return std::to_string(entry["shopLineupId"].AsLong()) + " " + Period(server, entry);
}

void CheckPayment(GameServer& server, Call& call) {
    const std::string id = std::to_string(call.Number("shopLineupId"));
    const Json entry = FindCharge(server, "shopLineupId", id);
    const int64_t limit = entry["limitedCount"].AsLong();
    if (!entry || !IsOffered(server, entry))
        call.code = eRefusal::OFFER_EXPIRED;
    else if (limit != 0 && Bought(server, entry) >= limit)
        call.code = eRefusal::SOLD_OUT;
    else if (SpentThisMonth(server) + entry["price"].AsLong() > MonthLimit(server))
        call.code = eRefusal::MONTH_LIMIT;
    call.Set("developerPayload", Sale(server, entry) + " " + Month(server));
}

// What the store has sold is credited once.
void CreditPayment(GameServer& server, Call& call) {
    constexpr int32_t FORGED = -21602, CREDITED = -21603;
    const std::string order = call.keys["signed_data"].AsText();
    if (call.keys["signature"].AsText() != ToBase64(Sha256(order))) return call.Refuse(FORGED);
    const Json sold = Json::Parse(order, "order");
    const std::string id = sold["orderId"].AsText();
    const Json entry = FindCharge(server, "goodsId", sold["productId"].AsText());
    if (!entry) return;  // what is not sold here is accepted, and brings nothing
    if (server.State()["orders"][id]) return call.Refuse(CREDITED);
    server.Keep("orders", id, 1);
    const std::string& sale = sold["developerPayload"].AsText();
    if (sale.ends_with(Month(server)))
        server.Keep("moneySpent",
                    Object({{"yen", SpentThisMonth(server) + entry["price"].AsLong()}, {"month", Month(server)}}));
    server.Keep("lastPaid", server.Now().ToText());
    if (sale.starts_with(Sale(server, entry))) KeepBought(server, entry, Bought(server, entry) + 1);
    for (auto [stones, paid] : {std::pair{"magicStone", true}, {"magicStoneFree", false}})
        if (const int64_t count = entry[stones].AsLong()) Belongings::AddStones(server, count, paid);
    if (entry["couponItems"]) ShopPass::Extend(server);
    const int64_t rate = server.Setting("vipPointRate");
    if (rate > 0) Belongings::AddItems(server, VIP_POINT, entry["price"].AsLong() / rate);
}

void ListStoneLog(GameServer& server, Call& call) {
    call.SetLog("stoneLogList", server.State()["stoneLog"], "processDt");
}

// --- For what the player has

bool IsCompanion(const Json& reward) { return reward["rewardKind"].AsLong() == 2; }
bool Has(GameServer& server, const Json& chara) {
    const Json cards = Belongings::Get(server, "userCharaList");
    return std::ranges::any_of(cards.Items(), [&](auto& card) { return card["mCharaId"].AsLong() == chara.AsLong(); });
}
void ListLineup(GameServer& server, Call& call) {
    ListCharge(server, call);
    const int64_t kind = call.Number("shopKind");
    Json list = Json::MakeArray();
    for (auto& entry : (*call.reply)["shopList"].Items())
        if (entry["shopKind"].AsLong() == kind && IsOffered(server, entry))
            list.Add(entry).Set("possessionFlg", int64_t(IsCompanion(entry) && Has(server, entry["rewardValue"])));
    call.Set("shopList", ShopLineup::WithBought(server, list));
}

Json Reward(const Json& from, int64_t times) {
    return Object({{"rewardKind", from["rewardKind"]},
                   {"rewardValue", from["rewardValue"]},
                   {"rewardCount", from["rewardCount"].AsLong() * times}});
}

void Buy(GameServer& server, Call& call) {
    const int64_t id = call.Number("shopLineupId"), num = call.Number("buyNum");
    Json lineup = server.Sample(LINEUP)["shopList"];
    const Json shrine = server.Sample("/Shrine/getShrineTop");
    for (auto& offer : shrine["shopList"].Items()) lineup.Add(offer);
    for (auto& entry : lineup.Items()) {
        if (entry["shopLineupId"].AsLong() != id || entry["shopKind"].AsLong() != call.Number("shopKind") || num < 1)
            continue;
        const int64_t limit = entry["limitedCount"].AsLong(), bought = Bought(server, entry);
        if ((limit != 0 && bought + num > limit) || !IsOffered(server, entry)) return call.Refuse(eRefusal::SOLD_OUT);
        const auto type = static_cast<size_t>(entry["priceType"].AsLong());
        const Price price{type < std::size(CURRENCIES) ? CURRENCIES[type] : Price::eIn::NOTHING,
                          entry["price"].AsLong() * num, entry["useItemId"].AsLong()};
        if (!price.Pay(server)) return call.Forged();

        Json rewards = Json::MakeArray();
        for (auto& item : entry["setItems"].Items()) rewards.Add(Reward(item, num));
        if (rewards.Items().empty()) rewards.Add(Reward(entry, num));
        for (Json told = std::exchange(rewards, Json::MakeArray()); auto& one : told.Items()) {
            Json& reward = rewards.Add(one);
            if (IsCompanion(reward) && !Has(server, reward["rewardValue"])) {
                reward.Set("rewardNewFlg", 1), reward.Set("rewardNewGroupFlg", 1);
                reward.Set("questTypeUnlockList", QuestBook(server).ThatOpen(reward["rewardValue"].AsLong()));
            }
            Json given = Object(
                {{"kind", reward["rewardKind"]}, {"value", reward["rewardValue"]}, {"count", reward["rewardCount"]}});
            Belongings::AddReward(server, given);
        }
        call.Set("rewardList", std::move(rewards));
        return KeepBought(server, entry, bought + num);
    }
    call.Forged();
}

void CountStones(GameServer& server, Call& call) {
    call.Set({{"free", Belongings::Figure(server, "magicStoneFree")},
              {"charge_android", Belongings::Figure(server, "magicStoneCharge")}});
    if (server.State()["lastPaid"]) call.Set("lastBuyDt", server.State()["lastPaid"]);
}
}  // namespace

Json ShopLineup::WithBought(GameServer& server, const Json& offers) {
    Json list = Json::MakeArray();
    for (Json entry : offers.Items()) {
        entry.Set("buyCount", Bought(server, entry));
        list.Add(std::move(entry));
    }
    return list;
}

// --- The pass

static constexpr const char *PASS_END = "passEnd", *PASS_GIVEN = "passGiven";
constexpr int64_t DAILY_STONES = 100;  // each day

int64_t ShopPass::DaysLeft(GameServer& server) {
    const auto end = DateTime::Parse(server.State()[PASS_END].AsText());
    return end ? std::max<int64_t>((*end - server.Now().Date()).Days(), -1) : -1;
}
// For which he has no stones yet, also those on which he did not come: he has paid for them.
static int64_t DaysDue(GameServer& server) {
    const auto end = DateTime::Parse(server.State()[PASS_END].AsText()),
               given = DateTime::Parse(server.State()[PASS_GIVEN].AsText());
    if (!end || !given) return 0;
    return std::max<int64_t>((std::min(server.Now().Date(), end->AddDays(-1)) - *given).Days(), 0);
}
void ShopPass::Extend(GameServer& server) {
    constexpr double DAYS = 30;
    const int64_t left = std::max<int64_t>(DaysLeft(server), 0), before = left == 0 ? DaysDue(server) : 0;
    const DateTime today = server.Now().Date();
    if (left == 0) server.Keep(PASS_GIVEN, today.ToText());
    server.Keep(PASS_END, today.AddDays(DAYS + static_cast<double>(left)).ToText());
    // The first day's, or a bonus for whoever goes on.
    Belongings::AddStones(server, DAILY_STONES * (before + 1));
}
void ShopPass::ShowOnSale(GameServer& server, Json& entry) {
    const int64_t left = DaysLeft(server), last = server.Setting("couponRemainCount");
    if (left < 0) return;
    entry.Set("limitCount", left);
    entry.Set("couponActiveFlg", 1);
    entry.Set("buyFlag", int64_t(left < last));
    entry.Set("availableData", server.Now().Date().AddDays(1).ToText());
}
void ShopPass::ShowAtHome(GameServer& server, Json& reply, bool isShown) {
    const int64_t left = DaysLeft(server), days = DaysDue(server);
    const bool gives = isShown && days > 0;
    if (left < 0 && !gives) return;
    const int64_t stones = DAILY_STONES * std::max<int64_t>(days, 1);
    if (gives) {
        server.Keep(PASS_GIVEN, server.Now().Date().ToText());
        Belongings::AddStones(server, stones);
    }
    Json coupons = Json::MakeArray(), rewards = Json::MakeArray();
    Json& coupon = coupons.Add(Object({{"couponId", reply["systemParam"][0]["shopCouponDiapass"]},
                                       {"limitCount", std::max<int64_t>(left, 0)},
                                       {"limitDt", server.State()[PASS_END]},
                                       {"rewardFlg", int64_t(gives)}}));
    rewards.Add(Belongings::Reward(eRewardKind::MAG_STONE, 1, stones));
    coupon.Set("couponRewardList", std::move(rewards));
    reply.Set("couponList", std::move(coupons));
}

void ShopRules(ServerRules& rules) {
    rules.Answer({
        {LINEUP, ListLineup},
        {"/Shop/buyShopLineup", Buy},
        {"/Shop/editBirthDate", KeepBirthDate},
        {"/Shop/spPaymentCheck", CheckPayment},
        {"/Shop/androidPayment", CreditPayment},
        {"/Shop/getStoneLog", ListStoneLog},
        {"/User/getMagicStoneDtl", CountStones},
    });
}

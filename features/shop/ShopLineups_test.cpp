#include "features/shop/ShopLineups.h"

#include <gtest/gtest.h>

#include "features/shop/MenuShopAge.h"
#include "features/shop/MenuShopChargedPurchase.h"
#include "features/shop/MenuShopHistory.h"
#include "features/shop/ShopCashPanelForm.h"
#include "features/shop/ShopRoll.h"
#include "features/shop/ShopStoneBreakdown.h"

namespace {
using Shop = MenuShop2Types;
using Kind = Shop::eShopKind;
using Reply = NetShopGetShopLineupList;

template <class List>
std::string Ids(const List& list) {
    std::string ids;
    for (size_t i = 0; i < list.size(); ++i) {
        ids += list[i] ? std::to_string(list[i]->shopLineupId) + " " : "- ";
        if (list[i]) {
            EXPECT_EQ(list[i]->listIndex, static_cast<int32_t>(i));
        }
    }
    return ids;
}

TEST(ShopLineups, PassesStandInFrontAndTakeAWholeRow) {
    const auto pass = [](int32_t id, int32_t goods, int32_t order) {
        Reply::sShopList entry;
        entry.shopLineupId = id, entry.vipGoodsType = goods, entry.orderNo = order;
        return entry;
    };
    const ReplyList<Reply::sShopList> lineup{pass(1, 0, 1), pass(2, 1, 1), pass(3, 0, 5), pass(4, 2, 1), pass(5, 2, 3)};
    EXPECT_EQ(Ids(ShopLineups::Kept(lineup, Kind::VIP)), "5 - 4 - 2 3 1 ");
    EXPECT_EQ(Ids(ShopLineups::Kept(lineup, Kind::ITEM)), "1 2 3 4 5 ");

    const auto stones = [](int32_t id, bool coupon, int32_t limitedType, int32_t limited, int32_t bought) {
        Reply::sChargeList entry;
        entry.shopLineupId = id, entry.limitedType = limitedType, entry.limitedCount = limited, entry.buyCount = bought;
        if (coupon) entry.couponItems.resize(1);
        return entry;
    };
    // Bought once is gone; a daily one stays and says that it is sold out.
    EXPECT_EQ(Ids(ShopLineups::Kept({stones(1, true, 0, 0, 0), stones(2, false, 1, 3, 3), stones(3, false, 3, 3, 3),
                                     stones(4, true, 0, 0, 0), stones(5, false, 1, 3, 2), stones(6, false, 1, 0, 0)})),
              "4 - 1 - 3 5 ");
    EXPECT_EQ(ShopLineups::Kept({stones(1, false, 3, 1, 2)})[0]->remainingCount, 0) << "not -1: without a limit";
}

TEST(ShopLineups, TheCounterThatClosesFirstComesFirst) {
    std::map<int32_t, Shop::ShopList> lists;
    for (auto [kind, day] :
         {std::pair{Kind::EVENT_01, 5}, {Kind::EVENT_03, 9}, {Kind::EVENT_04, 5}, {Kind::SPARE_01, 2}}) {
        lists[kind] = {std::make_shared<Shop::sShopList>()};
        lists[kind][0]->endDate = DateTime(2030, 1, day);
    }
    ShopLineups::Kinds kinds{Kind::EVENT_01, Kind::EVENT_03, Kind::EVENT_04, Kind::SPARE_01};
    ShopLineups::OrderByEnd(kinds, [&](Kind kind) -> const Shop::ShopList& { return lists[kind]; });
    EXPECT_EQ(kinds, (ShopLineups::Kinds{Kind::SPARE_01, Kind::EVENT_01, Kind::EVENT_04, Kind::EVENT_03}));
}

TEST(ShopLineups, HowManyCanBeBought) {
    const struct {
        int32_t priceType;
        int64_t price, held;
        int32_t remaining, most;
    } cases[] = {
        {1, 1, 5000, -1, 5000}, {4, 10, 999999, -1, 99999}, {9, 1, 0, -1, 999}, {9, 1, 0, 3, 3},
        {2, 0, 100, -1, 0},     {2, 50, 49, -1, 0},         {2, 50, 500, 4, 4}, {2, 1, 9999999999, -1, INT32_MAX}};
    for (auto& one : cases) {
        Shop::sShopList entry;
        entry.priceType = one.priceType, entry.price = one.price, entry.remainingCount = one.remaining;
        EXPECT_EQ(ShopLineups::BuyMax(entry, one.held), one.most) << one.priceType << " " << one.price;
    }
}

TEST(ShopLineups, WhatAPanelSays) {
    using W = ShopPanelBaseFormTypes::eSalesWord;
    const DateTime end(2030, 1, 1);
    const struct {
        int32_t limitedType, possession, saleType, serverKind;
        DateTime end;
        std::optional<int32_t> word;
        bool period;
    } cases[] = {{3, 1, 1, 2, end, W::ONE_DAY, false},
                 {4, 0, 0, 2, end, W::ONE_MONTH, true},
                 {0, 1, 1, 2, end, W::AlREADY_POSSESSING, false},
                 {0, 0, 1, 2, end, W::SALE, false},
                 {0, 0, 3, 2, end, W::PERIOD, true},
                 {0, 0, 0, 6, end, W::NONE, true},
                 {0, 0, 0, 12, end, W::NONE, false},
                 {0, 0, 5, 22, end, {}, true},
                 {0, 0, 4, 22, DateTime(), W::CAMEBACK, false}};
    for (auto& one : cases) {
        Shop::sShopList entry;
        entry.limitedType = one.limitedType, entry.possessionFlg = one.possession, entry.saleType = one.saleType;
        entry.shopKind = one.serverKind, entry.showEndDate = one.end;
        EXPECT_EQ(ShopNormalPanelForm::SalesWord(entry), one.word) << one.serverKind << " " << one.saleType;
        EXPECT_EQ(ShopNormalPanelForm::ShowsPeriod(entry), one.period) << one.serverKind << " " << one.saleType;
    }
}

TEST(ShopStones, APassCountsItsDays) {
    using P = ShopCashPanelForm::ePass;
    const struct {
        int32_t days, buyFlag;
        bool active;
        P state;
        int32_t question;
    } cases[] = {{30, 1, false, P::NONE, 2589},  {-1, 0, true, P::NONE, 1042}, {2, 1, true, P::ON_SALE, 2589},
                 {0, 1, true, P::ON_SALE, 1042}, {4, 0, true, P::RUNS, 1042},  {3, 0, true, P::SOON, 1042}};
    for (auto& one : cases) {
        Shop::sChargeList pass;
        pass.couponFlag = true, pass.limitedCount = one.days, pass.buyFlag = one.buyFlag,
        pass.couponActiveFlg = one.active;
        EXPECT_EQ(ShopCashPanelForm::PassState(pass, 3), one.state) << one.days;
        EXPECT_EQ(ShopChargedPurchaseLayoutForm::Question(pass), one.question) << one.days;
    }
}

TEST(ShopStones, WhatIsAddedStandsSmallerInTheName) {
    Shop::sChargeList stones;
    for (auto [name, shown] :
         {std::pair{"60", "60"}, {"+60", "+60"}, {"60+5", "60<size=22><color=#fff000>+5</color></size>"}}) {
        stones.shopLineupName = name;
        EXPECT_EQ(ShopCashPanelForm::Name(stones), shown);
    }
}

TEST(ShopStones, TheWindowOverOtherScreensSellsStonesOnly) {
    Shop::ChargeList list;
    for (auto [id, coupon, goods] : {std::tuple{1, true, 0}, {2, false, 1}, {3, false, 0}}) {
        list.push_back(std::make_shared<Shop::sChargeList>());
        list.back()->shopLineupId = id, list.back()->couponFlag = coupon, list.back()->vipGoodsType = goods;
    }
    list.insert(list.begin() + 1, nullptr);
    EXPECT_EQ(Ids(ShopLineups::OnlyStones(list)), "3 ");
}

TEST(ShopRoll, ComesToRestOnTheNearestValue) {
    for (auto [position, value] : {std::pair{-40.0f, 0}, {0, 0}, {29, 0}, {31, 1}, {149, 2}, {900, 4}})
        EXPECT_EQ(ShopWheel::ValueAt(position, 60, 5), value) << position;
    float position = 31;
    for (int32_t frame = 1; frame <= ShopWheel::REST_FRAMES; ++frame) {
        const float next = ShopWheel::Step(position, 60, frame);
        EXPECT_GT(next, position);
        position = next;
    }
    EXPECT_EQ(position, 60);
}

TEST(ShopRoll, OffersNoMonthsThatAreNotThere) {
    const DateTime now(2026, 12, 23);
    EXPECT_EQ(MenuShopAge::MonthsOf(2026, DateTime(2026, 5, 1)), 5);
    EXPECT_EQ(MenuShopAge::MonthsOf(2025, DateTime(2026, 5, 1)), 12);
    EXPECT_EQ(MenuShopHistory::MonthsOffered(DateTime(2018, 11, 9)), 1);
    EXPECT_EQ(MenuShopHistory::MonthsOffered(now), 12);
    EXPECT_EQ(MenuShopHistory::MonthKey(MenuShopHistory::ALL, now), "");
    EXPECT_EQ(MenuShopHistory::MonthKey(12, now), "202512");
}

TEST(ShopStoneBreakdown, EachStoreWithPaidStonesHasALine) {
    using Rows = std::array<MenuShopStoneBreakdown::Row, 3>;
    const struct {
        int32_t android, ios, pc;
        Rows rows;
    } cases[] = {{0, 0, 0, {{{1030, 0}}}},
                 {0, 7, 0, {{{1030, 7}}}},
                 {5, 0, 9, {{{1032, 5}, {1034, 9}}}},
                 {5, 7, 9, {{{1032, 5}, {1033, 7}, {1034, 9}}}}};
    for (auto& one : cases)
        EXPECT_TRUE(MenuShopStoneBreakdown::PaidRows(
                        {.payStoneIOS = one.ios, .payStoneAndroid = one.android, .payStonePC = one.pc}) == one.rows)
            << one.android << " " << one.ios << " " << one.pc;
}
}  // namespace

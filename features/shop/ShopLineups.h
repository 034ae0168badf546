#pragma once
#include "features/shop/MenuShop2Types.h"
#include "net/commands/Shop.h"
#include "net/commands/Shrine.h"

// What the shop makes of the server's lists, and what follows from them.
struct ShopLineups : MenuShop2Types {
    using Reply = NetShopGetShopLineupList;
    using Kinds = std::vector<eShopKind>;

    static ShopList Kept(const ReplyList<Reply::sShopList>& lineup, eShopKind kind);
    static ShopList Kept(const ReplyList<NetShrineGetShrineTop::sShopList>& lineup);
    static ChargeList Kept(const ReplyList<Reply::sChargeList>& lineup);
    static ChargeList WithOfferWall(ChargeList list);        // where stones are earned
    static ChargeList OnlyStones(ChargeList list);           // no passes, and nothing for members
    static DateTime Birthday(const std::string& birthDate);  // not set: the default date
    static ShopLayoutFormTypes::eSaleType SaleMark(const ShopList& list);
    // The counter that ends first comes first; those with equal dates keep their order.
    static void OrderByEnd(Kinds& kinds, const std::function<const ShopList&(eShopKind)>& listOf);

    static int64_t Held(const sShopList& entry);  // of the currency that it costs
    static bool IsEnableBuy(const sShopList& entry);
    static int32_t BuyMax(const sShopList& entry, int64_t held);
    static int32_t Currency(int32_t priceType);  // eRewardKind
    struct HaveItem {
        int32_t kind, id;
    };
    static std::vector<HaveItem> Currencies(const ShopList& list);  // at most three
};

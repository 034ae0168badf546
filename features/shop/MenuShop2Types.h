#pragma once
#include "engine/base/DateTime.h"
#include "scenes/SceneHomeTypes.h"

struct ShopLayoutFormTypes {
    // The server's number of a counter is one more.
    ENUM(eShopKind, NONE = -1, CHARGE_STONE, ITEM, GUILD, LIMIT, SALE, EVENT_01, EVENT_02, EVENT_03, EVENT_04, EVENT_05,
         EVENT_06, ULTIMATE, ADVENT, SPARE_01, SPARE_02, SPARE_03, SPARE_04, SPARE_05, TESSARO, TALOSK_EQUIP, VIP,
         EVENT_07, NUM);
    static_assert(eShopKind::EVENT_07 == 21);
    ENUM(ePriceType, NONE, STONE, MONEY, ITEM, TOKU);
    ENUM(eSaleType, NONE, LIMIT, SALE);  // the mark on a tab
};

struct MenuShop2Types {
    using eShopKind = ShopLayoutFormTypes::eShopKind;
    using ePriceType = ShopLayoutFormTypes::ePriceType;
    ENUM(eVipGoods, NONE, GOODS, BANNER);
    ENUM(eLimitedType, ONCE = 1, DAY = 3, MONTH, WEEK);

    struct sSetItems {
        int32_t rewardKind = 0, rewardValue = 0, rewardCount = 0;
    };
    // One thing on sale.
    struct sShopList {
        int32_t shopKind = 0, shopLineupId = 0, shopLineupNo = 0;  // shopKind: the server's
        std::string shopLineupName, shopLineupDesc;
        int32_t iconId = 0, priceType = 0;
        int64_t price = 0;
        int32_t useItemId = 0;  // what is paid with, for ePriceType::ITEM
        int32_t rewardKind = 0, rewardValue = 0, rewardCount = 0;
        DateTime showEndDate, endDate;
        int32_t limitedType = 0, remainingCount = -1;  // -1: without a limit
        int32_t vipGoodsType = 0;                      // eVipGoods
        std::vector<sSetItems> setItems;
        int32_t saleType = 0, orderNo = 0, listIndex = 0, buyFlag = 0, possessionFlg = 0;
    };
    // One that is paid with real money.
    struct sChargeList {
        int32_t shopKind = 0, shopLineupId = 0, shopLineupNo = 0;
        std::string shopLineupName, shopLineupDesc;
        int32_t iconId = 0;
        std::string goodsId;  // the store's
        int32_t price = 0, magicStone = 0, magicStoneFree = 0;
        DateTime showEndDate, availableData, endDate;
        int32_t limitedType = 0, remainingCount = -1, vipEffectDay = 0, vipGoodsType = 0;
        bool vipFlag = false;
        std::vector<sSetItems> setItems;
        bool couponFlag = false;  // a passport
        int32_t saleType = 0, orderNo = 0, listIndex = 0, limitedCount = 0, buyFlag = 0;
        bool couponActiveFlg = false;
    };
    // A place in a list may stay empty: beside a banner as wide as two.
    using ShopList = std::vector<std::shared_ptr<sShopList>>;
    using ChargeList = std::vector<std::shared_ptr<sChargeList>>;
    struct sShopData {
        ShopList shopList;
    };

    // The counter at which the shop opens.
    struct sShopTransitionArgument : SceneHomeTypes::sSceneTransitionArgument {
        eShopKind shopKind;
        explicit sShopTransitionArgument(eShopKind in_shopKind) : shopKind(in_shopKind) {}
    };
    // The same, for a guild.
    struct Argument : SceneHomeTypes::sSceneTransitionArgument {
        int32_t m_Tab;
        int64_t m_GuildId;
        Argument(int32_t tab, int64_t guildId) : m_Tab(tab), m_GuildId(guildId) {}
    };
};

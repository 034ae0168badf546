#pragma once
#include "scenes/SceneHomeTypes.h"

struct ShopLayoutFormTypes {
    ENUM(eShopKind, NONE = -1, CHARGE_STONE, ITEM, GUILD, LIMIT, SALE, EVENT_01, EVENT_02, EVENT_03, EVENT_04, EVENT_05,
         EVENT_06, ULTIMATE, ADVENT, SPARE_01, SPARE_02, SPARE_03, SPARE_04, SPARE_05, TESSARO, TALOSK_EQUIP, VIP,
         EVENT_07, NUM);
    static_assert(eShopKind::EVENT_07 == 21);
};

struct MenuShop2Types {
    struct sShopList;  // one thing on sale

    // The counter at which the shop opens.
    struct sShopTransitionArgument : SceneHomeTypes::sSceneTransitionArgument {
        ShopLayoutFormTypes::eShopKind shopKind;
        explicit sShopTransitionArgument(ShopLayoutFormTypes::eShopKind in_shopKind) : shopKind(in_shopKind) {}
    };
};

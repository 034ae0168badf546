#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/source/SampleData.h"
#include "engine/base/Number.h"
#include "features/status/UseItemKinds.h"
#include "localserver/RulesTest.h"

namespace {
struct Prices : RulesTest {
    void Hold(int64_t item, int64_t count) {
        Belongings::AddItems(server, item, count - Belongings::Items(server, item));
    }
};

TEST_F(Prices, OnlyTheItemsThatAScreenOffersPayThere) {
    constexpr int64_t COIN = 157;
    constexpr struct {
        const char *command, *keys;
        int64_t item;
    } CASES[] = {{"/UserItem/useUserItem", R"("count": "1", "useType": "0")", 8},
                 {"/UserItem/useUserItem", R"("count": "1", "useType": "1")", 124},
                 {"/UserEquip/openPotentialAbility", R"("userEquipId": "9")", 33},
                 {"/Pvp/recoveryPvp", R"("kind": "2", "count": "1")", 280},
                 {"/Raid/recoveryRaid", R"("kind": "2", "count": "1")", 132},
                 {"/Raid/bossLevelUp", R"("count": "1")", 158},
                 {"/Tower/recoveryTower", R"("kind": "2", "count": "1")", 342},
                 {"/ScoutArena/recoverScoutArena", R"("kind": "2", "count": "1")", 345},
                 {"/ScoutArena/execGuildBuff", R"("kind": "2", "count": "1")", 389}};
    ASSERT_EQ(Ask("/Home/getHomeList"), 0);
    for (auto& one : CASES)
        for (int64_t item : {COIN, one.item}) {
            Hold(item, 2);
            const std::string keys = "{\"itemId\": \"" + std::to_string(item) + "\", " + one.keys + "}";
            EXPECT_EQ(Ask(one.command, keys), item == COIN ? FORGED : 0) << one.command;
            EXPECT_EQ(Belongings::Items(server, item), item == COIN ? 2 : 1) << one.command;
        }
    EXPECT_EQ(server.State()["deeds"]["item"].AsLong(), 6) << "missions count all that refresh";
}

// The game's windows reckon by themselves what an item will restore or raise, and what it has restored.
TEST_F(Prices, AllFoodBringsWhatTheGamePromises) {
    using Use = MenuUseItemStackTypes::eUseType;
    constexpr struct {
        Use use;
        int32_t type;  // of its items; 0: those that its window lists
        const char *command, *keys, *list, *figure, *most;
    } SCREENS[] = {
        {Use::STAMINA, eItemKind::QUEST_POINT, "/UserItem/useUserItem", R"("useType": "0")", "commonList", "questPoint",
         "questPointMax"},
        {Use::STAMINA, eItemKind::POINT_MAX_UP, "/UserItem/useUserItem", R"("useType": "1")", "commonList",
         "questPointMax", ""},
        {Use::STAMINA, eItemKind::POINT_MAX_UP, "/UserItem/useUserItem", R"("useType": "2")", "commonList", "bpMax",
         ""},
        {Use::RAID, 0, "/Raid/recoveryRaid", R"("kind": "2")", "raidEventList", "bp", "bpMax"},
        {Use::PVP, 0, "/Pvp/recoveryPvp", R"("kind": "2")", "", "cost", "maxCost"},
        {Use::TOWER, 0, "/Tower/recoveryTower", R"("kind": "2")", "stamina", "towerPoint", "towerPointMax"},
        {Use::SCOUT_ARENA_STAMINA, 0, "/ScoutArena/recoverScoutArena", R"("kind": "2")", "", "cost", "maxCost"}};
    ReadSampleData();
    ASSERT_EQ(Ask("/Home/getHomeList"), 0);
    for (auto& screen : SCREENS) {
        const auto kind = UseItemKind::Of(screen.use);
        for (auto& item : GameParam::m_ParamItem) {
            const int32_t id = item.GetParam(ParamItem::DATA_ID);
            if (screen.type ? item.GetParam(ParamItem::TYPE) != screen.type : !std::ranges::count(kind.items, id))
                continue;
            int64_t had = 0, has = 0, most = 0;
            for (int32_t meal = 0; meal < 2; ++meal) {
                Hold(id, 1);
                const std::string keys = "{\"itemId\": \"" + ToText(id) + R"(", "count": "1", )" + screen.keys + "}";
                ASSERT_EQ(Ask(screen.command, keys), 0) << item.m_Name;
                const Json& told = *screen.list ? reply[screen.list][0] : reply;
                had = std::exchange(has, told[screen.figure].AsLong()), most = told[screen.most].AsLong();
            }
            EXPECT_EQ(has - had, kind.Amount(id, static_cast<int32_t>(most))) << item.m_Name;
        }
    }
    GameParam::Reset();
}

TEST_F(Prices, WhatIsRefusedChangesNothing) {
    constexpr std::pair<const char*, const char*> CASES[] = {
        {"/Shop/buyShopLineup",
         R"("shopKind": "2", "shopLineupId": "209", "buyNum": "4611686018427387904")"},  // 0 money
        {"/Shop/buyShopLineup", R"("shopKind": "2", "shopLineupId": "209", "buyNum": "many")"},
        {"/UserEquip/saleEquip", R"("userEquipId": ["3", "4"])"},  // nobody wears the first one
        {"/UserEquip/strengthEquip", R"("userEquipId": "7", "useEquipId": ["4"])"},
        {"/UserEquip/openPotentialAbility", R"("userEquipId": "999", "itemId": "33")"},
        {"/UserEquip/slipOnEquip", R"("userCharacterId": "999", "weaponUserEquipId": "9")"},
        {"/Corps/editCorps", R"("activeNo": "0")"},
        {"/Raid/editRaidCorps", R"("activeNo": "0")"},
        {"/Pvp/editPvpCorps", R"("activeNo": "0", "type": "1")"},
    };
    ASSERT_EQ(Ask("/Home/getHomeList"), 0);
    Hold(33, 1);
    Belongings::AddMoney(server, 100000);
    const std::string before = server.State().ToText();
    for (auto& [command, keys] : CASES) {
        EXPECT_EQ(Ask(command, "{" + std::string(keys) + "}"), FORGED) << command;
        ASSERT_EQ(server.State().ToText(), before) << command << keys;
    }
}

TEST_F(Prices, WhatIsClaimedTwiceComesOnce) {
    ASSERT_EQ(Ask("/Home/getHomeList"), 0);
    const int64_t before = Belongings::Money(server);
    ASSERT_EQ(Ask("/Achieve/getAchieveReward", R"({"achieveKbn": "2", "achieveId": ["201", "201"]})"), 0);
    EXPECT_EQ(Belongings::Money(server), before + 3000);
}

TEST_F(Prices, WhatIsNamedTwiceIsPaidTwice) {
    constexpr int64_t STONE = 22;
    const char* keys = R"({"userEquipId": "9", "useItemIdList": ["22", "22"], "useItemCountList": ["1", "1"]})";
    Belongings::AddMoney(server, 100000);
    for (int64_t held : {1, 3}) {
        Hold(STONE, held);
        const int64_t money = Belongings::Money(server);
        EXPECT_EQ(Ask("/UserEquip/strengthEquip", keys), held == 1 ? FORGED : 0);
        EXPECT_EQ(Belongings::Items(server, STONE), 1);
        EXPECT_EQ(Belongings::Money(server) == money, held == 1) << "all of a price, or nothing";
    }
}
}  // namespace

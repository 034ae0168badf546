#include <gtest/gtest.h>

#include "battle/core/BtlMasterEnums.h"
#include "data/Records.h"
#include "data/master/ParamItem.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerEquip.h"
#include "data/source/SampleData.h"
#include "features/deck/EquipChangeForm.h"
#include "features/deck/EquipConfWindow.h"
#include "features/deck/MenuStackEquipStrenghten.h"

namespace {
using Rules = EquipStrenghtenRules;
constexpr auto ITEM = Rules::eMaterialTab::ITEM, EQUIP = Rules::eMaterialTab::EQUIP;
constexpr int32_t OLD_SWORD = 1, POLISHED_SWORD = 13, POLISHED_SPEAR = 14, FINE_SWORD = 25, POWDER = 31, WHETSTONE = 22;
constexpr int64_t BASE = 1;

struct Strengthening : testing::Test {
    Strengthening() {
        ReadSampleData();
        GameUser::Clear();
        GameUser::m_Money = 100000;
    }
    ~Strengthening() override { GameUser::Clear(); }
    static UserEquipList Piece(int64_t id, int32_t master, int32_t ability = 0) {
        UserEquipList piece;
        piece.userEquipId = id, piece.equipId = master, piece.level = 1, piece.expNext = 40,
        piece.abilityLevel = ability;
        return piece;
    }
    static void Own(std::vector<UserEquipList> pieces, int32_t whetstones = 0) {
        GameUser::SetEquipParamAccess(pieces);
        UserItemList item;
        item.itemId = WHETSTONE, item.count = whetstones;
        GameUser::SetItemParamAccess(std::vector{item});
    }
    static Rules Of(std::vector<Rules::SelectedMaterialInfo> materials) {
        Rules rules;
        rules.m_EquipDbId = BASE, rules.m_SelectedMaterial = std::move(materials);
        rules.Forecast();
        return rules;
    }
};

TEST_F(Strengthening, LevelsFollowTheExperienceUpToTheCap) {
    const struct {
        const char* what;
        int32_t level, exp, need, master;  // of the piece; and the material
        int32_t nextLevel, nextExp, nextNeed, rate;
    } rows[] = {
        {"not enough", 1, 0, 51, OLD_SWORD, 1, 50, 51, 98},
        {"exactly enough", 1, 0, 50, OLD_SWORD, 2, 0, 120, 0},
        {"two levels", 1, 0, 40, FINE_SWORD, 3, 90, 240, 37},
        {"the cap, and too much", 9, 1799, 1800, OLD_SWORD, 10, 0, 0, 100},
        {"at the cap already", 10, 0, 0, OLD_SWORD, 10, 50, 0, 100},
        {"made for it", 1, 0, 301, POWDER, 1, 300, 301, 99},
    };
    for (auto& row : rows) {
        UserEquipList base = Piece(BASE, OLD_SWORD);
        base.level = row.level, base.exp = row.exp, base.expNext = row.need;
        Own({base, Piece(2, row.master)});
        const Rules rules = Of({{EQUIP, 2, 0}});
        EXPECT_EQ(rules.m_NextLevel, row.nextLevel) << row.what;
        EXPECT_EQ(rules.m_NowExp, row.nextExp) << row.what;
        EXPECT_EQ(rules.m_NextExpNeed, row.nextNeed) << row.what;
        EXPECT_EQ(rules.GetNextRate(), row.rate) << row.what;
    }
}

TEST_F(Strengthening, NoMoreItemsThanReachTheCap) {
    for (auto [exp, count] : {std::pair{1501, 1}, {1500, 1}, {1499, 2}}) {
        UserEquipList base = Piece(BASE, OLD_SWORD);
        base.level = 9, base.exp = exp, base.expNext = 1800;
        Own({base}, 8);
        EXPECT_EQ(Of({}).GetMaxExpItemCount(WHETSTONE), count) << exp;
        EXPECT_EQ(Of({{ITEM, WHETSTONE, count}}).GetMaxExpItemCount(WHETSTONE), 0);
    }
    Own({Piece(BASE, OLD_SWORD)});
    EXPECT_EQ(Of({}).GetMaxExpItemCount(WHETSTONE), 0) << "the player has none";
    auto* item = GameParam::GetItemFromDataId(WHETSTONE);
    item->SetParam(ParamItem::RARITY, 4);
    const int32_t money = Rules::ItemMoney(WHETSTONE);
    item->SetParam(ParamItem::RARITY, 5);
    EXPECT_EQ(Rules::ItemMoney(WHETSTONE), money) << "items know one rarity more";
}

TEST_F(Strengthening, WhatIsWornLockedOrTooDearIsNoMaterial) {
    std::vector pieces{Piece(BASE, POLISHED_SWORD, 1), Piece(2, OLD_SWORD), Piece(3, OLD_SWORD), Piece(4, OLD_SWORD),
                       Piece(5, POLISHED_SWORD, 1)};
    pieces[2].userCharacterId = 7, pieces[3].favorite = 1;
    const auto enabled = [](const Rules& rules) {
        std::string text;
        for (int64_t id : {2, 3, 4, 5, 6}) text += rules.CheckEnableEquip(id) ? '1' : '0';
        return text;
    };
    Own(pieces);
    EXPECT_EQ(enabled(Of({})), "10010");
    pieces[0].level = 20, pieces[0].expNext = 0;
    Own(pieces);
    EXPECT_EQ(enabled(Of({})), "00010") << "at the cap only its ability can grow";
    pieces[0].abilityLevel = 5;
    Own(pieces);
    EXPECT_EQ(enabled(Of({})), "00000");
    GameUser::m_Money = 99;
    Own({Piece(BASE, OLD_SWORD), Piece(2, OLD_SWORD), Piece(3, OLD_SWORD)});
    EXPECT_FALSE(Of({{EQUIP, 2, 0}}).CanSelectEquip());
}

TEST_F(Strengthening, TheAutomaticChoiceStopsWithTheMoneyAndAtTen) {
    std::vector pieces{Piece(BASE, FINE_SWORD, 1)};
    std::vector<int64_t> ids;
    for (int64_t id = 2; id < 14; ++id) pieces.push_back(Piece(id, OLD_SWORD)), ids.push_back(id);
    pieces[0].expNext = 100000;
    Own(pieces);
    EXPECT_EQ(Of({}).ChooseEquips(ids).size(), 10u);
    GameUser::m_Money = 399;
    EXPECT_EQ(Of({}).ChooseEquips(ids), (std::vector<int64_t>{2, 3, 4}));
    GameUser::m_Money = 100000;
    pieces[0].expNext = 0;  // at the cap only more of the same
    pieces[3].equipId = pieces[5].equipId = FINE_SWORD;
    Own(pieces);
    EXPECT_EQ(Of({}).ChooseEquips(ids), (std::vector<int64_t>{4, 6}));
}

TEST_F(Strengthening, RarePiecesAndWastedAbilitiesAreAskedAbout) {
    constexpr int32_t MAX = 409, OVER = 410, RARE = 381, PLAIN = 398;
    const struct {
        const char* what;
        int32_t base, level;
        std::vector<UserEquipList> pieces;
        int32_t message;
    } rows[] = {
        {"items only", POLISHED_SWORD, 5, {}, PLAIN},
        {"a plain piece", POLISHED_SWORD, 5, {Piece(2, OLD_SWORD)}, PLAIN},
        {"a rare one of another group", POLISHED_SWORD, 5, {Piece(2, POLISHED_SPEAR, 1)}, RARE},
        {"room for one", POLISHED_SWORD, 4, {Piece(2, POLISHED_SWORD, 1)}, RARE},
        {"room for one of two", POLISHED_SWORD, 4, {Piece(2, POLISHED_SWORD, 1), Piece(3, POLISHED_SWORD, 1)}, OVER},
        {"no room", POLISHED_SWORD, 5, {Piece(2, POLISHED_SWORD, 1)}, MAX},
        {"without its ability", POLISHED_SWORD, 5, {Piece(2, POLISHED_SWORD)}, RARE},
    };
    for (auto& row : rows) {
        std::vector all{Piece(BASE, row.base, row.level)};
        MenuEquipStrenghten::Materials materials{{ITEM, WHETSTONE, 3}};
        for (auto& piece : row.pieces) all.push_back(piece), materials.push_back({EQUIP, piece.userEquipId, 0});
        Own(all);
        EXPECT_EQ(MenuEquipStrenghten::GetWarning(BASE, materials), row.message) << row.what;
    }
}

TEST_F(Strengthening, EffectsAreComparedWithTheSameKind) {
    Own({Piece(1, POLISHED_SWORD), Piece(2, OLD_SWORD), Piece(3, POLISHED_SWORD)});
    const auto text = [](int64_t chosen, int64_t worn) {
        return EquipChangeForm::GetSelectText(*GameUser::GetOwnerEquipFromDataId(chosen),
                                              worn ? GameUser::GetOwnerEquipFromDataId(worn) : nullptr);
    };
    const std::string up = "<color=#7fe08a>(+", down = "<color=#ff6b6b>(", end = ")</color>";
    EXPECT_EQ(text(1, 0), "攻撃力+54" + up + "54" + end + "\n防御力+12" + up + "12" + end);
    EXPECT_EQ(text(1, 2), "攻撃力+54" + up + "36" + end + "\n防御力+12" + up + "12" + end);
    EXPECT_EQ(text(2, 1), "攻撃力+18" + down + "-36" + end + "\n");
    EXPECT_EQ(text(1, 3), "攻撃力+54\n防御力+12");
    const auto asked = [](int64_t next, int64_t now) {
        return EquipChangeConfWindowForm::EffectText(*GameUser::GetOwnerEquipFromDataId(next),
                                                     GameUser::GetOwnerEquipFromDataId(now), 0);
    };
    EXPECT_EQ(asked(1, 3), "攻撃力+54(0)");
    EXPECT_EQ(asked(2, 1), "攻撃力+18" + down + "-36" + end);
    auto* master = GameParam::GetEquipFromEquipId(OLD_SWORD);
    master->SetParam(ParamEquip::EFF_A_TYPE, eSkillEffType::BUFF_CRITICAL);
    master->SetParam(ParamEquip::EFF_A_VALUE_LV1, 15);
    EXPECT_EQ(text(2, 0), "会心+1.5%" + up + "1.5" + end + "\n") << "kept in tenths";
}
}  // namespace

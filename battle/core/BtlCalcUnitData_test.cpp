#include "battle/core/BtlCalcUnitData.h"

#include "battle/core/FightTest.h"

namespace {
using Data = BtlCalcUnitData;
using Chara = BtlCharaRecord;

// One unit of the record 100, whose columns a case sets.
struct SetUpFight : Fight {
    Chara chara;
    explicit SetUpFight(int32_t kind = eBattleKind::QUEST) : Fight(kind) {
        chara.m_Param[Chara::DATA_ID] = 100;
        chara.m_Param[Chara::HP] = 1000;
        chara.m_Param[Chara::ATTACK] = 1234;
        chara.m_Param[Chara::TYPE] = 2;
    }
    Data& Set(int32_t team, int32_t hpNow = -1, int32_t type = eCharaMasterType::NORMAL) {
        rules.m_Chara.Add(chara);
        rules.m_Enemy.Add(chara);
        if (!battle) Start();
        auto& data = *battle->m_TeamMain[team]->m_UnitData[0][3];
        data.SetUnitData(type, -1, 100, 5, 0, 0, 0, hpNow, "", 0);
        return data;
    }
};
}  // namespace

TEST(BtlCalcUnitData, BringsItsHpIntoTheBattle) {
    struct {
        int32_t kind, hp, now, max, missing;
    } cases[] = {
        {eBattleKind::QUEST, 1010, -1, 1060, 0},   {eBattleKind::QUEST, 1010, 1000, 1060, 10},
        {eBattleKind::QUEST, 1000, 1500, 1575, 0}, {eBattleKind::QUEST, 1000, 0, 1000, 1000},  // no bonus for the dead
        {eBattleKind::GVG, 1010, 1000, 1061, 61},
    };
    for (auto [kind, hp, now, max, missing] : cases) {
        SCOPED_TRACE(testing::Message() << kind << ": " << now << " of " << hp);
        SetUpFight fight(kind);
        fight.chara.m_Param[Chara::HP] = hp;
        fight.rules.m_GuildRankDataList = {{1, 0, 0, 0, 1, 2}, {2, 0, 0, 0, 1, 3}, {3, 0, 0, 0, 1, 50}};
        fight.Start();
        fight.battle->m_TeamMain[0]->m_GuildRank = 2;
        const auto& data = fight.Set(0, now);
        EXPECT_EQ(data.GetParam(Data::HP, true), max);
        EXPECT_EQ(data.m_HpMinus, missing);
    }
}

TEST(BtlCalcUnitData, EnemiesGrowOnTheBoard) {
    struct {
        int32_t hp, rate, max, shown;
        bool board;
    } cases[] = {{4567, 0, 4567, 31, false},
                 {4967, 0, 4967, 33, false},
                 {1000, 150, 1500, 15, true},
                 {1000, 100, 1000, 15, true}};
    for (auto [hp, rate, max, shown, board] : cases) {
        SetUpFight fight;
        fight.run.m_Launch.m_CirclingEvent = board;
        fight.chara.m_Param[Chara::HP] = hp;
        fight.Start();
        fight.calc->m_WaveEnemyBaseLavel[0] = 30;
        fight.battle->m_Setting->m_CirclingEnemyHp = rate;
        fight.battle->m_Setting->m_CirclingEnemyLevel = 10;
        const auto& data = fight.Set(1, -1, eCharaMasterType::ENEMY);
        EXPECT_EQ(data.GetParam(Data::HP, true), max);
        EXPECT_EQ(data.m_EnemyDispLevel, shown) << hp;
    }
}

TEST(BtlCalcUnitData, EquipmentAndSecretArtsRaiseIt) {
    using Eff = eSkillEffType;
    auto attack = [](int32_t team, auto&& change) {
        SetUpFight fight;
        BtlEquipRecord equip;
        equip.m_Param[BtlEquipRecord::DATA_ID] = 1;
        equip.m_Param[BtlEquipRecord::EFF_A_TYPE] = Eff::PARAM_ATTACK_PER;
        equip.m_Param[BtlEquipRecord::EFF_A_VALUE_LV1] = 10;
        equip.m_Param[BtlEquipRecord::ABILITY_ID] = 500;
        fight.rules.m_Equip.Add(equip);
        for (int32_t id : {500, 501}) {
            fight.AddAbility(id, {{BtlAbilityRecord::TRIGGER_TYPE, eTriggerType::MYSELF_TYPE},
                                  {BtlAbilityRecord::TRIGGER_VALUE, id == 500 ? 2 : 0},
                                  {BtlAbilityRecord::EFF_A_TYPE, Eff::PARAM_ATTACK_ADD_ABI},
                                  {BtlAbilityRecord::EFF_A_VALUE_LV1, id == 500 ? 1000 : 10000}});
        }
        BtlOugiRecord ougi;
        ougi.m_Param[BtlOugiRecord::DATA_ID] = 1;
        ougi.m_Param[BtlOugiRecord::EFFECT_TYPE] = eOugiEffType::BTL_PARAM_ATK;
        ougi.m_Param[BtlOugiRecord::EFFECT_TARGET] = eOugiEffTarget::MY_PARTY_DEF;
        ougi.m_Param[8] = 50;  // at level 1
        fight.rules.m_Ougi.Add(ougi);
        fight.Start();
        auto& side = *fight.battle->m_TeamMain[team];
        change(fight, side, *side.m_UnitData[0][3]);
        return fight.Set(team).GetParam(Data::ATTACK, true);
    };
    auto equip = [](auto&, auto&, Data& data) { data.SetEquipData(1, -1, -1, 1, 1, 1, 0, 0, 0); };
    EXPECT_EQ(attack(0, [](auto&&...) {}), 1234);
    EXPECT_EQ(attack(0, equip), 1234 + 123);
    EXPECT_EQ(attack(0, [](auto&, auto&, Data& data) { data.SetEquipData(1, -1, -1, 1, 1, 1, 1, 0, 0); }),
              1234 + 123 + 1000);
    EXPECT_EQ(attack(0,
                     [](SetUpFight& fight, auto&, Data& data) {
                         fight.chara.m_Param[Chara::TYPE] =
                             3;  // its ability is for others; a potential one asks nobody
                         data.SetEquipData(1, -1, -1, 1, 1, 1, 1, 0, 0);
                         data.SetEquipPotentialAbilityData({501});
                     }),
              1234 + 123 + 10000);
    auto ougi = [](auto&, BtlCalcTeamMain& side, auto&) { side.SetOugiData(0, 1, 1); };
    EXPECT_EQ(attack(0, ougi), 1234);  // only for those who are attacked
    EXPECT_EQ(attack(1, ougi), 1234 + 617);
    EXPECT_EQ(attack(1, [](auto&, BtlCalcTeamMain& side, auto&) { side.SetOugiData(1, 1, 1); }), 1234);
}

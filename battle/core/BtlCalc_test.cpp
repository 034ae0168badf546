#include <set>

#include "battle/core/BtlCalcTypeJudgeData.h"
#include "battle/core/FightTest.h"

namespace {
using enum BtlCalcDefine::eSkillEffItem_::Type;
using Ability = BtlAbilityRecord;
using Def = BtlCalcDefine;
using Item = Def::eBuffListItem;
using Action = Def::eActionType;
constexpr const char* CASES = "tools/battle/cases/battles.json";

int32_t BuffNum(const BtlCalcUnitMain& unit, int32_t effect) { return unit.m_BuffEffectNum[effect]; }
}  // namespace

TEST(BtlCalcRand, GivesItsExactSequence) {
    struct {
        int32_t seed;
        std::array<int32_t, 5> percentages;
    } cases[] = {{0, {36, 42, 98, 47, 32}}, {12345, {17, 50, 75, 50, 52}}};
    for (auto& [seed, percentages] : cases) {
        BtlCalcRand rand(seed);
        for (int32_t wanted : percentages) EXPECT_EQ(rand.GetRand(0, 99), wanted);
    }
    BtlCalcRand rand(0), same(0);
    EXPECT_EQ(rand.GetRand(5, 5), 5);
    EXPECT_EQ(rand.GetRand(7, 3), 7);
    for (int32_t wanted : {1068074072, 480560284, 1254530996}) EXPECT_EQ(rand.GetRand(), wanted);

    Fight fight;
    fight.Start();
    same = fight.battle->m_Rand2;
    std::array<int32_t, 5> list;
    fight.battle->GetRandListReplay(list);
    for (int32_t max : {4, 3, 2, 1}) same.GetRand(0, max);
    EXPECT_EQ(same.m_W, fight.battle->m_Rand2.m_W);
    std::sort(list.begin(), list.end());
    EXPECT_EQ(list, (std::array<int32_t, 5>{0, 1, 2, 3, 4}));
}

TEST(BtlCalcDefine, TablesAnswerForEveryNumber) {
    using Type = Def::eSpecialType;
    EXPECT_EQ(Def::ChkDamageStat(Type::SHIN, Type::GI), Def::eDamageStat::WEAK);
    EXPECT_EQ(Def::ChkDamageStat(Type::GI, Type::SHIN), Def::eDamageStat::RESIST);
    EXPECT_EQ(Def::ChkDamageStat(Type::YOU, Type::IN), Def::eDamageStat::WEAK);
    EXPECT_EQ(Def::ChkDamageStat(Type::YOU, 99), Def::eDamageStat::NORMAL);
    EXPECT_EQ(Def::GetAbnormalState(HP_TIME_DAMAGE_PER), eAbnormalStateType::BLEEDING);
    EXPECT_FALSE(Def::ChkAbnormalState(BUFF_PARALYSIS, 3));
    EXPECT_TRUE(Def::ShouldClearSpecialEffect(BUFF_SLEEP, 2));
    EXPECT_FALSE(Def::ShouldClearSpecialEffect(BUFF_SLEEP, 3));
    const int32_t counters[][3] = {{1, 0, 22}, {5, 0, 26}, {6, 0, 325}, {20, 1, 367}, {0, 1, 22}, {21, 0, 22}};
    for (auto [count, byDefence, item] : counters) EXPECT_EQ(Def::GetSkillIdFromAttackCount(count, byDefence), item);

    for (int32_t type : {0, 20, 61, 64, 105, 109, 114, 136, 202, 229, 9999, -3})
        EXPECT_EQ(BtlCalcSkillData::GetEffItem(type), NONE) << type;
    for (int32_t type : {1, 29, 30, 34, 40, 44, 46, 49, 121, 195, 197, 203, 204})
        EXPECT_EQ(BtlCalcSkillData::GetEffItem(type), HP_DAMAGE_PER) << type;
    const int32_t identities[][3] = {{BUFF_PARAM_ATTACK, -10, 2}, {BUFF_PARAM_ATTACK, 0, 0}, {FAINT, 0, 2},
                                     {BUFF_BARRIER, -5, 1},       {PARALYSIS, 5, 0},         {NONE, 5, 0}};
    for (auto [effect, level, identity] : identities)
        EXPECT_EQ(BtlCalcSkillData::GetBuffIdentify(effect, level), identity) << effect;

    EXPECT_EQ(Def::MulDiv(2000000000, 150, 100), INT32_MAX);
    EXPECT_EQ(Def::MulDiv(30000000, 99, 100), 29700000);
    EXPECT_EQ(Def::MulDiv(7, 1, 0), 0);
}

TEST(BtlCalcUnitMain, BuffsStackReplaceAndProtect) {
    Fight fight;
    fight.Start();
    auto& unit = fight.Unit(0, 0);
    AddBuff(unit, BUFF_PARAM_ATTACK, 0, 10, Def::eSkillSys::ACTIVE, 0);
    EXPECT_EQ((*unit.GetBuffEffectList(BUFF_PARAM_ATTACK))[Item::REST_SEC_MAX], 1800000);
    EXPECT_EQ((*unit.GetBuffEffectList(BUFF_PARAM_ATTACK))[Item::TRIGGER_TYPE], eTriggerType::BUFF_ADD);
    AddBuff(unit, BUFF_PARAM_ATTACK, 0, 20);
    EXPECT_EQ(unit.GetBuffLevel(BUFF_PARAM_ATTACK), 30);

    AddBuff(unit, PRM_ATTACK, 20, 0);
    AddBuff(unit, PRM_ATTACK, 25, 0);
    EXPECT_EQ(BuffNum(unit, PRM_ATTACK), 1);
    AddBuff(unit, PRM_ATTACK, 30, 0, Def::eSkillSys::ABILITY);
    EXPECT_EQ(BuffNum(unit, PRM_ATTACK), 2);

    AddBuff(unit, BUFF_ABNORMAL_STATE_PROTECT, 0, 2);
    for (int32_t wanted : {0, 0, 1}) {
        AddBuff(unit, BUFF_PARALYSIS, 0, 100);
        EXPECT_EQ(BuffNum(unit, BUFF_PARALYSIS), wanted);
    }

    fight.rules.m_BtlOtherDataList[BtlOtherData::BARRIER_MAX] = 600;
    AddBuff(unit, BUFF_BARRIER, 0, 300);
    AddBuff(unit, BUFF_BARRIER, 500, 0);
    EXPECT_EQ((*unit.GetBuffEffectList(BUFF_BARRIER))[Item::VALUE_FIX], 600);
    AddBuff(unit, BUFF_BARRIER, 0, 400);
    EXPECT_EQ((*unit.GetBuffEffectList(BUFF_BARRIER))[Item::VALUE_FIX], 400);

    using Clear = BtlCalcUnitMain::eBuffClearTargetType;
    EXPECT_FALSE(unit.SetBuffClear(Clear::Minus, true));
    AddBuff(unit, BUFF_PARAM_DEFENSE, 0, -20);
    EXPECT_TRUE(unit.SetBuffClear(Clear::Minus, true));
    unit.SetBuffClear(Clear::Minus);
    EXPECT_EQ(BuffNum(unit, BUFF_PARAM_DEFENSE), 0);
    EXPECT_EQ(BuffNum(unit, BUFF_PARALYSIS), 1);
    unit.SetBuffClear(Clear::Abnormal);
    EXPECT_EQ(BuffNum(unit, BUFF_PARALYSIS), 0);
    EXPECT_EQ(unit.GetBuffLevel(BUFF_PARAM_ATTACK), 30);
}

TEST(BtlCalcUnitMain, HitsMeetBarriersAndDeathMayBeAvoided) {
    auto hit = [](BtlCalcUnitMain& unit, int32_t damage, int32_t option = 0) {
        unit.SetDamageList({.damage = damage, .stat = Def::eDamageStat::NORMAL, .option = option});
    };
    constexpr int32_t pierce = BtlCalcUnitSkill::DamageOptionFlag::BARRIER_PENETRATE;
    struct {
        int32_t piercing, normal, lost;
    } cases[] = {{0, 150, 50}, {150, 0, 150}, {60, 60, 80}, {0, 60, 0}};
    for (auto [piercing, normal, lost] : cases) {
        Fight fight;
        fight.Start().Frames(1);
        auto& unit = fight.Unit(0, 0);
        AddBuff(unit, BUFF_BARRIER, 0, 100);
        if (piercing) hit(unit, piercing, pierce);
        if (normal) hit(unit, normal);
        unit.ContHpDamageCheck();
        EXPECT_EQ(unit.GetMaxHP() - unit.m_HpNow, lost) << piercing << " and " << normal;
        EXPECT_EQ((*unit.GetBuffEffectList(BUFF_BARRIER))[Item::VALUE_FIX] > 0, lost == 0);
    }

    Fight fight;
    fight.Start().Frames(1);
    auto& unit = fight.Unit(0, 0);
    AddBuff(unit, BUFF_COMEBACK, 1, 30);
    hit(unit, 99999);
    unit.ContHpDamageCheck();
    EXPECT_EQ(unit.m_HpNow, unit.GetMaxHP() * 30 / 100);
    EXPECT_FALSE(unit.ChkBuffEffect(BUFF_COMEBACK));
    unit.m_CpuActionTypeReq = Action::ATTRIBUTE;
    hit(unit, 99999);
    unit.ContHpDamageCheck();
    EXPECT_EQ(unit.m_HpNow, 0);
    EXPECT_EQ(unit.m_CpuActionTypeReq, -1);  // it may attack again once revived
    unit.SetHpRecoverList(100, 0, 0);
    fight.Frames(3);
    EXPECT_FALSE(unit.m_UnitAliveFg && unit.m_HpNow <= 0);
}

TEST(BtlCalcUnitMain, AUnitCanBeRevivedAfterItsLastAction) {
    Fight fight;
    fight.AddAbility(500, {{Ability::TRIGGER_TYPE, eTriggerType::MY_IMMEDIATELY_BEFORE_DEAD},
                           {Ability::TRIGGER_VALUE, 100},
                           {Ability::EFF_A_TYPE, eSkillEffType::ATTACK_COMBO_VALUE_PLUS}});
    fight.AddSkill(240, {{eSkillEffType::REVIVAL, eSkillTarget::ALLY_MEMBER, 0, 50, 0}});
    fight.Start();
    auto& unit = fight.Unit(0, 1);
    unit.m_UnitData->SetAbilityId(0, 500, 1);
    fight.battle->ContInitWaveStart();
    fight.Frames(1);
    unit.SetDamageList({.damage = 99999, .stat = Def::eDamageStat::NORMAL});
    unit.ContHpDamageCheck();
    EXPECT_TRUE(unit.m_UnitAliveFg && unit.m_UnitLastActionFg && unit.m_HpNow == 1);
    fight.Use(unit, 2, Action::ATTRIBUTE);
    unit.ContHpDamageCheck();
    ASSERT_FALSE(unit.m_UnitAliveFg);
    fight.Use(fight.Unit(0, 0), 240);
    fight.battle->m_ActionFreezeRestSec = 0;
    fight.Frames(3);
    EXPECT_TRUE(unit.m_UnitAliveFg);
    EXPECT_GT(unit.m_HpNow, 1);
}

TEST(BtlCalcUnitMain, ContinuesDropWhatWasStillUnread) {
    Fight fight;
    fight.Start().Frames(1);
    auto& unit = fight.Unit(0, 0);
    unit.SetHpRecoverList(100, 0, 0);
    unit.SetDamageList({.damage = 50, .stat = Def::eDamageStat::NORMAL});
    auto& enemy = fight.Unit(1, 0);
    fight.battle->SetActionListReq(1, 0, Action::ATTRIBUTE, 0);
    enemy.SetCpuActionTypeReq(Action::ATTRIBUTE);
    fight.battle->ContInitContinue();
    EXPECT_EQ(enemy.m_CpuActionTypeReq, -1);  // it may ask again
    EXPECT_EQ(unit.m_HpNow, unit.GetMaxHP());
    unit.ContHpDamageCheck();
    EXPECT_EQ(unit.m_HpNow, unit.GetMaxHP());
    unit.SetHpNow(10);
    unit.SetHpRecoverList(5, 0, 0);
    unit.ContHpRecoverCheck();
    EXPECT_EQ(unit.m_HpNow, 15);
}

TEST(BtlCalcUnitMain, CoolDownsAndGauges) {
    Fight fight;
    fight.Start().Frames(1);
    auto& unit = fight.Unit(0, 0);
    unit.m_SecSkillAttackCoolMax = unit.m_SecHeatActionCoolMax = 10;
    unit.m_SecSkillAttackCool = 2;
    unit.SetSkillCoolTimeValuePer(-50, true);
    EXPECT_FLOAT_EQ(unit.m_SecSkillAttackCool, 7);
    unit.m_SecHeatActionCool = 8;
    unit.SetHeatActionCoolTimeValueSec(-5000, true);
    EXPECT_FLOAT_EQ(unit.m_SecHeatActionCool, 10);

    unit.m_ActGaugeNow = 0;  // speed 400 between 600 and 1800 a minute
    unit.SetActGaugeAddRealtime();
    EXPECT_NEAR(unit.m_ActGaugeNow, 1080.0f / 60 / 30, 1e-4f);

    int32_t value = -10;
    AddBuff(unit, BUFF_SKILL_CT_RECESSION_PLUS_CORRECTION, 0, 5);
    EXPECT_TRUE(unit.CorrectSkillCoolTimeValue(value));
    EXPECT_EQ(value, -5);
    AddBuff(unit, BUFF_SKILL_CT_RECESSION_PLUS_CORRECTION, 0, 15);
    value = -10;
    EXPECT_FALSE(unit.CorrectSkillCoolTimeValue(value));
}

TEST(BtlCalcUnitSkill, EffectsReachTheirTargets) {
    Fight fight;
    fight.AddSkill(200, {{eSkillEffType::BUFF_PARAM_ATTACK, eSkillTarget::MY_SELF, 0, 25, 5000}});
    fight.AddSkill(201, {{eSkillEffType::BUFF_PARAM_ATTACK, eSkillTarget::ENEMY_ALL, 0, -20, 5000}});
    fight.AddSkill(202, {{eSkillEffType::PRM_ATTACK_DEFENSE, eSkillTarget::MY_SELF, 20, 20, 5000}});
    fight.AddSkill(203, {{eSkillEffType::DAMAGE_NUMBER, eSkillTarget::ENEMY_ALL, 0, 1000, 0}});
    fight.AddSkill(204, {{eSkillEffType::ATK_DEATH, eSkillTarget::ENEMY_ALL, 100, 100, 0}});
    fight.AddSkill(205, {{eSkillEffType::FRIEND_DEAD_NUM_PARAM_UP, eSkillTarget::MY_SELF, 5, 5, 5000}});
    fight.Start().Frames(1);
    auto &user = fight.Unit(0, 0), &enemy = fight.Unit(1, 0);

    AddBuff(user, BUFF_FEAR, 0, 0);
    fight.Use(user, 200);
    EXPECT_EQ(user.GetBuffLevel(BUFF_PARAM_ATTACK), 12);
    fight.Use(user, 202);
    EXPECT_EQ(BuffNum(user, PRM_ATTACK) + BuffNum(user, PRM_DEFENSE), 2);

    AddBuff(enemy, BUFF_MINUS_EFFECT_PROTECT, 0, 2);
    for (int32_t wanted : {0, 0, -20}) {
        fight.Use(user, 201);
        EXPECT_EQ(enemy.GetBuffLevel(BUFF_PARAM_ATTACK), wanted);
    }

    // A unit that covers its side takes the other units' hits, less its cut.
    AddBuff(enemy, TEAM_DAMAGE_PROTECT, 1, 30);
    fight.battle->ContTeamProtectUpdate();
    int32_t before = enemy.m_DamageLastListNo;
    fight.Use(user, 203);
    EXPECT_EQ(enemy.m_DamageLastListNo - before, 5);
    for (int32_t row = before + 1; row <= enemy.m_DamageLastListNo; row++)
        EXPECT_EQ(enemy.GetDamageList(row)[BtlCalcUnitMain::eDamageListItem::DAMAGE], 700);
    EXPECT_EQ(fight.Unit(1, 1).m_DamageLastListNo, -1);

    // Strength for each fallen friend.
    auto& mate = fight.Unit(0, 1);
    for (int32_t fallen : {0, 1, 2}) {
        mate.m_TeamMain->m_DeadUnitNum = fallen;
        fight.Use(mate, 205);
        EXPECT_EQ(mate.GetBuffFix(PRM_ATTACK), 5 * fallen);
        EXPECT_EQ(mate.GetBuffFix(PRM_DEFENSE), 5 * fallen);
    }

    // Bosses do not fall at once.
    Fight bosses;
    bosses.rules = fight.rules;
    for (auto& unit : bosses.run.m_WaveList[0]) unit.m_Boss = true;
    bosses.run.m_WaveList[0][1].m_Boss = false;
    bosses.Start().Frames(1);
    bosses.Use(bosses.Unit(0, 0), 204);
    bosses.Frames(2);
    EXPECT_TRUE(bosses.Unit(1, 0).m_UnitAliveFg);
    EXPECT_FALSE(bosses.Unit(1, 1).m_UnitAliveFg);
}

TEST(BtlCalcUnitSkill, DamageFollowsItsFormula) {
    using Type = eSkillEffType;
    constexpr int32_t OWN = 6, SHIN = Def::eSpecialType::SHIN, GI = Def::eSpecialType::GI, TAI = Def::eSpecialType::TAI;
    struct Buff {
        int32_t effect, fix, level;
    };
    struct {
        const char* name;
        int32_t type, fix, level, targetType;
        Buff attacker, target;
        int32_t damage;
    } cases[] = {
        {"plain", Type::DAMAGE_PER, 0, 100, SHIN, {}, {}, 232},  // 1 + 30 + 1 + 300 - 100
        {"weak", Type::DAMAGE_PER, 0, 100, GI, {}, {}, 348},
        {"resistant", Type::DAMAGE_PER, 0, 100, TAI, {}, {}, 162},
        {"half of the defence", Type::HP_DAMAGE_NO_DEF, 50, 100, SHIN, {}, {}, 282},
        {"no defence", Type::PENETRATE_DAMAGE_PER, 0, 100, SHIN, {}, {}, 332},
        {"by defence", Type::DAMAGE_PER_BY_DEFENCE, 0, 100, SHIN, {}, {}, 122},  // 1 + 20 + 1 + 200 - 100
        {"adjusted", Type::DAMAGE_FIN_PER, 50, 100, SHIN, {}, {}, 116},
        {"three hits that grow", Type::HP_DAMAGE_MULTI_PER, 3, 100, SHIN, {BUFF_PER_DAMAGE_MULTI, 0, 10}, {}, 767},
        {"stronger", Type::DAMAGE_PER, 0, 100, SHIN, {BUFF_PARAM_ATTACK, 0, 50}, {}, 382},
        {"stronger against one", Type::DAMAGE_PER, 0, 100, GI, {ATTR_ATTACK, GI, 50}, {}, 573},
        {"critical", Type::DAMAGE_PER, 0, 100, SHIN, {BUFF_CRITICAL, 50, 1000}, {}, 464},
        {"raised", Type::DAMAGE_PER, 0, 100, SHIN, {BUFF_DAMAGE_UP, 0, 10}, {}, 255},
        {"too much defence", Type::DAMAGE_PER, 0, 100, SHIN, {}, {BUFF_PARAM_DEFENSE, 0, 900}, 32},
        {"cut", Type::DAMAGE_PER, 0, 100, SHIN, {}, {BUFF_DAMAGE_CUT, 0, 50}, 116},
        {"invincible", Type::DAMAGE_PER, 0, 100, SHIN, {}, {BUFF_INVINCIBLE, 1, 100}, 0},
        {"not against everything", Type::PENETRATE_DAMAGE_PER, 0, 100, SHIN, {}, {BUFF_INVINCIBLE, 1, 100}, 332},
        {"fixed", Type::DAMAGE_NUMBER, 0, 150, SHIN, {}, {BUFF_PARAM_DEFENSE, 0, 900}, 150},
        {"of the maximum HP", Type::FIXED_DAMAGE_PER_HP, 1, 10, SHIN, {}, {}, 400},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.name);
        Fight fight;
        for (int32_t item : {BtlOtherData::ATK_DAMAGE_RAND_RANGE_PER, BtlOtherData::ATK_DAMAGE_RAND_RANGE_MIN,
                             BtlOtherData::ATK_CRITICAL_PER})
            fight.rules.m_BtlOtherDataList[item] = 0;
        fight.AddSkill(220, {{row.type, eSkillTarget::ENEMY_MEMBER, row.fix, row.level, 0}});
        auto skill = *fight.rules.m_Skill.Get(220);
        skill.m_Param[BtlSkillRecord::DATA_ID] = 221;
        skill.m_Param[12 + BtlSkillRecord::ATTRIBUTE] = OWN;
        fight.rules.m_Skill.Add(skill);
        fight.Start().Frames(1);
        auto &user = fight.Unit(0, 0), &target = fight.Unit(1, 0);
        using Data = BtlCalcUnitData;
        for (auto [unit, type, attack] : {std::tuple{&user, SHIN, 300}, {&target, row.targetType, 1}})
            for (auto [item, value] : {std::pair<int32_t, int32_t>{Data::ATTACK, attack},
                                       {Data::DEFENSE, 200},
                                       {Data::LEVEL, 10},
                                       {Data::TYPE, type}})
                unit->m_UnitData->SetParam(item, value);
        target.SetHpMax(4000);
        user.SetBuffEffectClear();
        target.SetBuffEffectClear();
        if (row.attacker.effect) AddBuff(user, row.attacker.effect, row.attacker.fix, row.attacker.level);
        if (row.target.effect) AddBuff(target, row.target.effect, row.target.fix, row.target.level);
        fight.battle->m_TargetUnitPos[0] = 0;
        int32_t before = target.m_DamageLastListNo, damage = 0;
        fight.Use(user, 221);
        for (int32_t no = before + 1; no <= target.m_DamageLastListNo; no++)
            damage += target.GetDamageList(no)[BtlCalcUnitMain::eDamageListItem::DAMAGE];
        EXPECT_EQ(damage, row.damage);
    }
}

TEST(BtlCalcUnitMain, TimedEffectsTickByTheirInterval) {
    struct {
        const char* name;
        int32_t effect, fix, level, milli, cut, ticks, sum;
    } cases[] = {
        {"a total in ten parts", BUFF_HP_TIME_RECOVER_NUMBER, 1000, 1000, 10000, 0, 10, 1000},
        {"endless: whole each time", BUFF_HP_TIME_RECOVER_NUMBER, 1000, 1000, 700000, 0, 12, 12000},
        {"a share of the maximum", HP_TIME_RECOVER_PER, 500, 0, 5000, 0, 5, 500},
        {"without an interval once", BUFF_HP_TIME_RECOVER_PER, 0, 10, 5000, 0, 1, 0},
        {"bleeding", BUFF_BLEEDING, 1000, 10, 5000, 0, 5, 200},
        {"bleeding, half cut", BUFF_BLEEDING, 1000, 10, 5000, 500, 5, 100},
        {"bleeding, all cut", BUFF_BLEEDING, 1000, 10, 5000, 1000, 5, 0},
        {"a bruise", BUFF_BRUISE, 2000, 300, 6000, 0, 3, 300},
        {"disease", BUFF_DISEASE, 30, 100, 4000, 0, 4, 200},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.name);
        Fight fight;
        fight.Start().Frames(1);
        auto& unit = fight.Unit(0, 0);
        unit.SetBuffEffectClear();
        unit.SetHpMax(2000);
        fight.battle->m_BattleSpeedSec = 1.0f / 32;
        fight.battle->m_ActionFreezeRestSec = 0;
        if (row.cut) AddBuff(unit, BUFF_CON_DAMAGE_CUT, 0, row.cut, Def::eSkillSys::ACTIVE, 100000);
        AddBuff(unit, row.effect, row.fix, row.level, Def::eSkillSys::ACTIVE, row.milli);
        int32_t hits = unit.m_DamageLastListNo, heals = unit.m_HpRecoverLastListNo, sum = 0;
        for (int32_t i = 0; i < 12 * 33; i++) unit.ContBuffEffectUpdate();
        for (int32_t no = hits + 1; no <= unit.m_DamageLastListNo; no++)
            sum += unit.GetDamageList(no)[BtlCalcUnitMain::eDamageListItem::DAMAGE];
        for (int32_t no = heals + 1; no <= unit.m_HpRecoverLastListNo; no++)
            sum += unit.m_HpRecoverList[no][BtlCalcUnitMain::eRecoverListItem::RECOVER];
        EXPECT_EQ(unit.m_DamageLastListNo - hits + unit.m_HpRecoverLastListNo - heals, row.ticks);
        EXPECT_EQ(sum, row.sum);
    }
}

TEST(BtlCalcUnitMain, StatesStopAndChangeActions) {
    Fight fight;
    fight.Start().Frames(1);
    auto& unit = fight.Unit(0, 0);
    auto& battle = *fight.battle;
    unit.m_SecSkillAttackCoolMax = 10;
    AddBuff(unit, BUFF_RESTRANINT, 2, 0);
    for (bool wanted : {true, true, false}) {
        unit.m_SkillAttackFg = true;
        EXPECT_EQ(unit.CheckRestranintAndProcForBattleSkill(), wanted);
        EXPECT_EQ(unit.m_SkillAttackFg, !wanted);
    }

    AddBuff(unit, BUFF_FEAR, 20, 0);
    EXPECT_FALSE(unit.CheckFearAndProc(Action::ATTRIBUTE));
    AddBuff(unit, BUFF_FEAR, 20, 100);
    unit.m_SecSkillAttackCool = 5;
    unit.m_ActGaugeNow = 100;
    unit.m_CpuActionTypeReq = Action::ATTRIBUTE;
    EXPECT_TRUE(unit.CheckFearAndProc(Action::ATTRIBUTE));
    EXPECT_FLOAT_EQ(unit.m_SecSkillAttackCool, 7);
    EXPECT_EQ(unit.m_ActGaugeNow, 0);
    EXPECT_EQ(unit.m_CpuActionTypeReq, -1);

    // The newer of two states that exclude each other stays.
    const int32_t pairs[][2] = {{BUFF_CONFUSION, BUFF_FASCINATION},
                                {BUFF_FASCINATION, CONFUSION},
                                {BUFF_FEAR, BUFF_DARKNESS},
                                {BUFF_DARKNESS, BUFF_FEAR}};
    for (auto [older, newer] : pairs) {
        unit.SetBuffEffectClear();
        for (int32_t effect : {older, newer}) {
            AddBuff(unit, effect, 0, 10);
            unit.ContAbnormalStateCheck();
            unit.ContSpecialEffStateCheck();
        }
        EXPECT_EQ(BuffNum(unit, older), 0);
        EXPECT_EQ(BuffNum(unit, newer), 1);
    }

    // -40 for all and -30 for paralysis, brought back by 20 each time.
    unit.SetBuffEffectClear();
    AddBuff(unit, BUFF_STATE_ABNORMALITY_PER, 0, -40);
    AddBuff(unit, BUFF_STATE_ABNORMALITY_PER, eAbnormalStateType::PARALYSIS, -30);
    AddBuff(unit, BUFF_STATE_ABNORMALITY_PER_CORRECTION, 0, 20);
    EXPECT_EQ(unit.GetStateAbnormalityPer(BUFF_PARALYSIS), -30);
    EXPECT_EQ(unit.GetStateAbnormalityPer(BUFF_BLEEDING), -20);

    // An enemy whose charge is sealed leaves the gauge to the next heat action.
    auto& enemy = fight.Unit(1, 0);
    auto& team = *enemy.m_TeamMain;
    team.SetHeatActionGaugeUseReqAdd(-300, 0);
    enemy.m_SecHeatActionChargeNow = 1;
    enemy.m_HeatActionChargeFg = true;
    AddBuff(enemy, BUFF_SEALED, 0, 100);
    battle.m_QteCutinFg = battle.m_SkillAttackCutinFg = false;
    EXPECT_FALSE(enemy.ContHeatActionChargeUpdate());
    EXPECT_EQ(enemy.m_SecHeatActionChargeNow, 0);
    EXPECT_EQ(team.m_HeatGaugeUseReq, 0);
}

TEST(BtlCalcUnitSkill, RowsOfASkillShareTargetsChancesAndLuck) {
    using Type = eSkillEffType;
    using Target = eSkillTarget;
    Fight fight;
    auto add = [&](int32_t id, std::initializer_list<std::array<int32_t, 5>> effects, auto&& change,
                   int32_t useType = eSkillUseType::BTL_SKILL_ATTACK) {
        fight.AddSkill(900 + id, effects, useType);
        auto skill = *fight.rules.m_Skill.Get(900 + id);
        skill.m_Param[BtlSkillRecord::DATA_ID] = id;
        change([&](int32_t row, int32_t item) -> int32_t& {
            return skill.m_Param[12 + row * BtlSkillRecord::EFF_NUM + item];
        });
        fight.rules.m_Skill.Add(skill);
    };
    auto same = [](auto&&) {};
    add(230,
        {{Type::BUFF_PARAM_ATTACK, Target::ENEMY_MEMBER, 0, -1, 5000},
         {Type::BUFF_PARAM_ATTACK, Target::ENEMY_MEMBER, 0, -1, 5000},
         {Type::BUFF_PARAM_ATTACK, Target::ENEMY_ALL, 0, -1, 5000},
         {Type::BUFF_PARAM_ATTACK, Target::ENEMY_ALL, 0, -1, 5000}},
        [](auto&& eff) {
            eff(1, BtlSkillRecord::TARGET_MAX) = 2;
            eff(2, BtlSkillRecord::TARGET_MAX) = 1;
            eff(3, BtlSkillRecord::TARGET_MAX) = 3;
        });
    for (int32_t chance : {0, 100})
        add(231 + chance,
            {{Type::INFLICT_BUFF, Target::MY_SELF, 0, chance, 0},
             {Type::BUFF_BLEEDING, Target::ENEMY_ALL, 1000, 1, 5000},
             {Type::BUFF_BRUISE, Target::ENEMY_ALL, 1000, 1, 5000}},
            same);
    add(
        232, {{Type::BUFF_PARAM_ATTACK, Target::MY_SELF, 0, 200, 5000}},
        [](auto&& eff) { eff(0, BtlSkillRecord::QTE_DATA) = 50; }, eSkillUseType::BTL_HEAT_ACTION);
    add(233, {{Type::BUFF_PARAM_ATTACK, Target::ENEMY_ALL, 0, -40, 5000}}, same);
    add(234, {{Type::BUFF_PARAM_ATTACK, Target::MY_SELF, 0, 20, 5000}}, same);
    fight.Start().Frames(1);
    auto &user = fight.Unit(0, 0), &enemy = fight.Unit(1, 0);

    user.m_UnitSkill.GetSkillTargetUnitList(230, Action::SKILL_ATTACK);
    const auto& lists = user.m_UnitSkill.m_RandTarList;
    const size_t lengths[] = {1, 1, 1, 3};
    for (int32_t row = 0; row < 4; row++) {
        auto end = std::find_if(lists[row].begin(), lists[row].end(), [](auto& entry) { return entry[0] == -1; });
        EXPECT_EQ(end - lists[row].begin(), lengths[row]) << row;
    }
    EXPECT_EQ(lists[0][0], lists[1][0]);
    EXPECT_EQ(lists[2][0], lists[3][0]);

    for (int32_t chance : {0, 100}) {
        enemy.SetBuffEffectClear();
        fight.Use(user, 231 + chance);
        EXPECT_EQ(BuffNum(enemy, BUFF_BLEEDING), chance / 100);
        EXPECT_EQ(BuffNum(enemy, BUFF_BRUISE), 1);
    }

    // A good timing game leaves 80 of 100: 50 for sure, and 60 of the rest.
    user.SetBuffEffectClear();
    fight.battle->m_QteChargePer2 = 60;
    fight.Use(user, 232, Action::HEAT_ACTION);
    EXPECT_EQ(user.GetBuffLevel(BUFF_PARAM_ATTACK), 160);

    enemy.SetBuffEffectClear();
    AddBuff(enemy, DEBUFF_INVERSION, 100, 50, Def::eSkillSys::ABILITY);
    fight.Use(user, 233);
    EXPECT_EQ(enemy.GetBuffLevel(BUFF_PARAM_ATTACK), -40);  // only an ability turns it round
    enemy.SetBuffEffectClear();
    enemy.SetBuffEffectList({.skillSys = Def::eSkillSys::ABILITY,
                             .effect = DEBUFF_INVERSION,
                             .restMilli = 10000,
                             .valueFix = 100,
                             .valueLevel = 50,
                             .abilityId = 1});
    fight.Use(user, 233);
    EXPECT_EQ(enemy.GetBuffLevel(BUFF_PARAM_ATTACK), 20);

    // Corrections stop at nothing.
    user.SetBuffEffectClear();
    AddBuff(user, BUFF_SKILL_PARAM_RATE_LV_FOR_PLUS, Type::BUFF_PARAM_ATTACK + 10000, -30);
    fight.Use(user, 234);
    EXPECT_EQ(user.GetBuffLevel(BUFF_PARAM_ATTACK), 0);
}

TEST(BtlCalcBattleMain, TargetsAreFoundByKind) {
    Fight fight;
    fight.Start().Frames(1);
    auto& battle = *fight.battle;
    BtlCalcBattleMain::TargetAnswer answer;
    auto ask = [&](int32_t kind, int32_t value, int32_t num, int32_t gender = 0) {
        battle.GetSkillTarUnitList(answer, 0, 0, kind, value, num, gender);
        return answer[1];
    };
    battle.m_TargetUnitPos[0] = 2;
    EXPECT_EQ(ask(eSkillTarget::ENEMY_MEMBER, 0, 1)[2], 1);
    battle.m_ProvocationUnitPos[1] = 4;
    EXPECT_EQ(ask(eSkillTarget::ENEMY_MEMBER, 0, 1)[4], 1);
    battle.m_ProvocationUnitPos[1] = -1;

    const float hp[] = {0.8f, 0.3f, 1, 0.3f, 1};
    for (int32_t pos = 0; pos < 5; pos++) fight.Unit(1, pos).m_HpPer = hp[pos];
    auto low = ask(eSkillTarget::ENEMY_PRI_HP_LOW, 0, 3);
    EXPECT_EQ(low[1] | low[3], 3);
    EXPECT_EQ(low[0], 4);
    EXPECT_EQ(low[2], 0);

    for (int32_t pos : {0, 1, 3}) fight.Unit(1, pos).m_UnitAliveFg = false;
    auto random = ask(eSkillTarget::ENEMY_RANDOM, 0, 3);
    EXPECT_EQ(random[2] + random[4], 7);
    fight.Unit(1, 4).m_UnitLastActionFg = true;
    EXPECT_EQ(ask(eSkillTarget::ENEMY_ALL, 0, 5)[4], 0);

    // Female allies but the user with at most half their HP.
    fight.Unit(0, 1).m_HpPer = 0.5f;
    fight.Unit(0, 4).m_HpPer = 0.51f;
    fight.Unit(0, 2).m_HpPer = 0.1f;
    ask(eSkillTarget::ALLY_GENDER_OTHER_THAN_MYSELF_LESS_THAN_CERTAIN_PERCENTAGE_HP, 150, 5);
    EXPECT_EQ(answer[0], (std::array<int32_t, 5>{0, 1, 0, 0, 0}));

    // Kinds that this version does not know reach nobody.
    for (int32_t kind : {-1, eSkillTarget::NUM + 5}) {
        ask(kind, 0, 5);
        EXPECT_EQ(answer, BtlCalcBattleMain::TargetAnswer{}) << kind;
    }
}

TEST(BtlCalcUnitMain, TriggersCountWhatTheyName) {
    Fight fight;
    fight.Start().Frames(1);
    auto& unit = fight.Unit(0, 0);
    bool scaled;
    int32_t value;
    auto check = [&](int32_t trigger, int32_t wanted, int32_t level = 10) {
        return unit.ChkSkillEffectTrigger(scaled, value, trigger, wanted, level);
    };
    EXPECT_FALSE(check(eTriggerType::MY_DEAD_NUM, 0));
    fight.Unit(0, 3).m_UnitAliveFg = fight.Unit(0, 4).m_UnitAliveFg = false;
    EXPECT_TRUE(check(eTriggerType::MY_DEAD_NUM, 0));
    EXPECT_EQ(value, 20);
    unit.m_HpPer = 0.5f;
    EXPECT_TRUE(check(eTriggerType::HP_PER, 50));
    EXPECT_TRUE(check(eTriggerType::HP_PER, -50));
    EXPECT_FALSE(check(eTriggerType::HP_PER, 49));
    EXPECT_TRUE(check(eTriggerType::MY_PARTY_NUM_OTHER_THAN_MYSELF, 0, 5));
    EXPECT_EQ(value, 10);
    EXPECT_FALSE(check(eTriggerType::NUM, 0));

    // Three counter-attacks at once are three events, one a test.
    auto& ability = unit.m_UnitAbility[0];
    ability.m_AbilityData[BtlCalcUnitAbility::eAbilityDataItem::TRIGGER_TYPE] = eTriggerType::MY_COUNTER;
    ability.m_AbilityData[BtlCalcUnitAbility::eAbilityDataItem::TRIGGER_VALUE] = 100;
    ability.m_RestActivateSec = 0;
    unit.CounterNum = 3;
    bool keep;
    for (bool wanted : {true, true, true, false}) EXPECT_EQ(ability.SetEffectActivateCheck(keep, 0.03f), wanted);
}

TEST(BtlCalcBattleMain, ActionsQueueInTheirOrder) {
    Fight fight;
    fight.Start().Frames(1);
    auto& battle = *fight.battle;
    using Row = BtlCalcBattleMain::eActionListItem;
    battle.SetActionListClear();
    EXPECT_TRUE(battle.SetActionListReq(0, 4, Action::ATTRIBUTE, 0));
    battle.SetActionListReq(0, 0, Action::SKILL_ATTACK, 0);
    battle.SetActionListReq(0, 1, Action::HEAT_ACTION, 0);
    for (int32_t i = 0; i < 21; i++) battle.SetActionListReqForCounter(0, 2, 1, 0, false);
    const int32_t wanted[][2] = {{Action::COUNTER_ENEMY, 2},
                                 {Action::COUNTER_ENEMY, 2},
                                 {Action::SKILL_ATTACK, 0},
                                 {Action::HEAT_ACTION, 1},
                                 {Action::ATTRIBUTE, 4}};
    for (int32_t i = 0; i < 5; i++) {
        EXPECT_EQ(battle.m_ActionList[i][Row::ACTION_TYPE], wanted[i][0]) << i;
        EXPECT_EQ(battle.m_ActionList[i][Row::POS_NO], wanted[i][1]) << i;
    }

    // A full queue drops the row at its end, and its unit may ask again.
    for (int32_t pos = 0; pos < 5; pos++) battle.SetActionListReq(1, pos, Action::ATTRIBUTE, 0);
    auto& last = fight.Unit(1, 4);
    last.m_CpuActionTypeReq = Action::ATTRIBUTE;
    EXPECT_EQ(battle.m_ActionList[9][Row::POS_NO], 4);
    battle.SetActionListReq(0, 3, Action::SKILL_ATTACK, 0);
    EXPECT_EQ(last.m_CpuActionTypeReq, -1);
    EXPECT_FALSE(battle.SetActionListReq(1, 4, Action::ATTRIBUTE, 0));

    // So may a unit whose last row is called off.
    auto& first = fight.Unit(0, 0);
    battle.SetActionListClear();
    battle.SetActionListReq(0, 0, Action::SKILL_ATTACK, 0);
    battle.SetActionListReq(0, 0, Action::HEAT_ACTION, 0);
    first.m_CpuActionTypeReq = Action::ATTRIBUTE;
    EXPECT_TRUE(battle.CancelActionList(0, 0, Action::HEAT_ACTION, true));
    EXPECT_EQ(first.m_CpuActionTypeReq, Action::ATTRIBUTE);
    EXPECT_TRUE(battle.CancelActionList(0, 0, Action::SKILL_ATTACK, true));
    EXPECT_EQ(first.m_CpuActionTypeReq, -1);
}

TEST(BtlCalcCpuMain, TargetsFollowWeightsAndPatterns) {
    Fight fight;
    fight.rules.m_BtlAiPatternList = {{BtlCalcCpuMain::eAiAtkTargetType::CHARA_HP_LOW, 0, 0, 0,
                                       BtlCalcCpuMain::eAiSpAtkTargetTypeTerms::HP_UNDER, 50,
                                       BtlCalcCpuMain::eAiAtkTargetType::LEADER, 0}};
    BtlCharaRecord enemy = *fight.rules.m_Enemy.Get(3);
    enemy.m_Param[BtlCharaRecord::DATA_ID] = 300;
    enemy.m_Param[BtlCharaRecord::AI_PATTERN] = 0;
    fight.rules.m_Enemy.Add(enemy);
    fight.run.m_WaveList[0][0].m_Id = 300;
    fight.Start().Frames(1);
    auto& cpu = *fight.battle->m_TeamMain[1]->m_CpuMain;
    fight.Unit(0, 3).m_HpNow = 5;
    EXPECT_EQ(cpu.GetAiAtkTargetMain(0), 3);
    fight.Unit(1, 0).m_HpPer = 0.4f;
    EXPECT_EQ(cpu.GetAiAtkTargetMain(0), 0);
    fight.Unit(1, 0).m_HpPer = 1;  // the special pattern stays for the wave
    EXPECT_EQ(cpu.GetAiAtkTargetMain(0), 0);
    fight.battle->m_ProvocationUnitPos[0] = 2;
    EXPECT_EQ(cpu.GetAiAtkTargetMain(0), 2);

    AddBuff(fight.Unit(0, 1), BUFF_PROVOCATION, 0, 100000);
    int32_t picked = 0;
    for (int32_t i = 0; i < 50; i++) picked += cpu.GetRandomUnitPos(*fight.battle->m_TeamMain[0]) == 1;
    EXPECT_GE(picked, 48);
}

TEST(BtlCalcUnitMain, PlainAttacksGiveWhatAnAbilityAdds) {
    Fight fight;
    fight.AddAbility(500, {{Ability::EFF_A_TYPE, eSkillEffType::BUFF_ATK_ADD_BUFF},
                           {Ability::EFF_A_VALUE_FIX, 7000},
                           {Ability::EFF_A_VALUE_LV1, 100},
                           {Ability::EFF_B_TYPE, eSkillEffType::BUFF_PARALYSIS}});
    fight.Start();
    auto &user = fight.Unit(0, 0), &target = fight.Unit(1, 2);
    user.m_UnitData->SetAbilityId(0, 500, 1);
    fight.battle->ContInitWaveStart();
    fight.Frames(1);
    EXPECT_EQ(BuffNum(user, BUFF_PARALYSIS), 0);
    fight.battle->m_TargetUnitPos[0] = 2;
    fight.Use(user, 10, Action::SKILL_ATTACK);
    EXPECT_EQ(BuffNum(target, BUFF_PARALYSIS), 0);
    fight.Use(user, 2, Action::ATTRIBUTE);
    ASSERT_EQ(BuffNum(target, BUFF_PARALYSIS), 1);
    EXPECT_EQ((*target.GetBuffEffectList(BUFF_PARALYSIS))[Item::REST_SEC_MAX], 7000);
}

TEST(BtlCalcCpuMain, AFallenUnitLeavesTheForcedHeatActionToTheNext) {
    Fight fight;
    fight.Start().Frames(1);
    auto &fallen = fight.Unit(1, 1), &next = fight.Unit(1, 3);
    auto& team = *next.m_TeamMain;
    for (auto* unit : {&fallen, &next}) {
        team.SetForceInvokeHeatAction(unit->m_SetPosNo, false);
        unit->m_HeatActionPosiFg = true;
    }
    bool powerUp;
    EXPECT_EQ(team.m_CpuMain->CheckEnemyForceInvokeHeatAction(powerUp), 1);
    fallen.SetDamageList({.damage = 99999, .stat = Def::eDamageStat::NORMAL});
    fallen.ContHpDamageCheck();
    EXPECT_EQ(team.m_CpuMain->CheckEnemyForceInvokeHeatAction(powerUp), 3);
}

TEST(BtlCalcBattleMain, TheFocusFollowsWhoCanBeTargeted) {
    Fight fight;
    fight.Start().Frames(1);
    auto& battle = *fight.battle;
    auto focus = [&] {
        battle.ContImpossibleTargetUpdate();
        battle.ContProvocationUpdate();
        battle.ContTargetUnitUpdate();
        return battle.m_TargetUnitPos[0];
    };
    AddBuff(fight.Unit(1, 3), PROVOCATION, 0, 10);
    EXPECT_EQ(focus(), 3);
    AddBuff(fight.Unit(1, 1), BUFF_PROVOCATION, 0, 10);
    EXPECT_EQ(focus(), 1);
    EXPECT_EQ(BuffNum(fight.Unit(1, 3), PROVOCATION), 0);
    fight.Unit(1, 1).SetBuffItemClear(BUFF_PROVOCATION);
    focus();

    for (int32_t pos = 0; pos < 5; pos++) AddBuff(fight.Unit(1, pos), BUFF_IMPOSSIBLE_TARGET, 0, 1);
    focus();
    battle.SetTargetUnitPos(0, -1, false, false);
    EXPECT_EQ(focus(), -1);
    fight.Unit(1, 2).SetBuffItemClear(BUFF_IMPOSSIBLE_TARGET);
    EXPECT_EQ(focus(), 2);

    battle.m_WinTermsType = eBattleWaveWinTerms::GUARD_BOSS;
    fight.Unit(1, 0).m_GuardBossHideFg = true;
    battle.SetTargetUnitPos(0, 0, false, false);
    EXPECT_EQ(battle.m_TargetUnitPos[0], 2);
    battle.SetTargetUnitPos(0, -1, false, false);
    EXPECT_EQ(battle.m_TargetUnitPos[0], 1);
}

TEST(BtlCalcBattleMain, TheComputerPlaysTheTimingGame) {
    Fight fight;
    fight.AddSkill(200, {{eSkillEffType::BUFF_CONTRAINDICATION, eSkillTarget::MY_SELF, 0, 1, 5000}});
    fight.AddSkill(201, {{eSkillEffType::HEAT_GAUGE_ADD, eSkillTarget::MY_SELF, 0, 1, 0}});
    fight.rules.m_BtlOtherDataList[BtlOtherData::QTE_AUTO_PER] = 60;
    fight.Start();
    EXPECT_EQ(fight.battle->GetCPUQteChargePer(200), 100);
    EXPECT_EQ(fight.battle->GetCPUQteChargePer(201), 60);
}

TEST(BtlCalcUnitMain, AMaximumNeverFallsBelowOne) {
    Fight fight;
    auto& unit = fight.Start().Unit(0, 1);
    unit.BaseParamPlusSkillEffProc(PARAM_MAXHP_PLUS_PER, -300);
    unit.ContHpMaxUpdate();
    EXPECT_EQ(unit.GetMaxHP(), 1);
    EXPECT_EQ(unit.m_HpNow, 1);
    fight.battle->ContWaveFinish();
    fight.battle->ContInitWaveStart();
    EXPECT_TRUE(unit.m_UnitAliveFg);
    fight.battle->ContInitContinue();
    EXPECT_EQ(unit.m_HpNow, 1);
}

TEST(BtlCalcUnitMain, TheLargestBossesStandHigherMaximums) {
    Fight fight;
    fight.rules.m_BtlOtherDataList[BtlOtherData::TEMPORARY_MAXHP_MAX_PER] = 50;
    auto& boss = fight.Start().Unit(1, 0);
    boss.SetHpMax(2000000000);
    boss.SetHpNow(2000000000);
    AddBuff(boss, BUFF_TEMPORARY_MAXHP, 0, 500000000);
    fight.Frames(3);
    EXPECT_GT(boss.m_HpNow, 1900000000);
}

TEST(BtlCalcUnitMain, AHigherMaximumRevivesNobody) {
    Fight fight;
    fight.Start().Frames(1);
    auto& unit = fight.Unit(0, 1);
    unit.BaseParamPlusSkillEffProc(PARAM_MAXHP_PLUS_NUM, 500);
    unit.SetDamageList({.damage = 99999, .stat = Def::eDamageStat::NORMAL});
    unit.ContHpDamageCheck();
    fight.Frames(3);
    EXPECT_FALSE(unit.m_UnitAliveFg);
}

TEST(BtlCalcTeamMain, AHeatActionGivenUpLeavesNoCredit) {
    Fight fight;
    fight.AddSkill(210, {}, eSkillUseType::BTL_HEAT_ACTION);
    auto skill = *fight.rules.m_Skill.Get(210);
    skill.m_Param[BtlSkillRecord::DATA_ID] = 211;
    skill.m_Param[BtlSkillRecord::HEAT_GAUGE] = -100;
    fight.rules.m_Skill.Add(skill);
    fight.Start().Frames(1);
    auto& unit = fight.Unit(0, 0);
    auto& team = *unit.m_TeamMain;
    unit.m_UnitData->SetParam(BtlCalcUnitData::HEAT_ACTION_A_ID, 211);
    team.SetHeatActionGaugeNow(150);
    team.SetHeatActionReq(0, 0, false);
    EXPECT_EQ(team.m_HeatGaugeUseReq, -100);
    AddBuff(unit, BUFF_RESTRANINT, 1, 0);
    EXPECT_TRUE(unit.CheckRestranintAndProcForHeatAction());
    EXPECT_EQ(team.m_HeatGaugeNow, 50);
    EXPECT_EQ(team.m_HeatGaugeUseReq, 0);

    // What may put it to sleep at its next attack does not hold the next one up.
    unit.SetBuffEffectClear();
    unit.SetBuffEffectList({.skillSys = Def::eSkillSys::ABILITY,
                            .effect = BUFF_SLEEP,
                            .restMilli = 10000,
                            .valueFix = 1,
                            .valueLevel = 1,
                            .triggerType = eTriggerType::ATTACK_PER});
    team.SetHeatActionReq(0, 0, false);
    fight.Frames(2);
    EXPECT_LE(team.m_SecHeatActionChargeNow, 0);
}

// What a slot's last unit did, or an earlier battle, is nothing new to the abilities of those who come after.
TEST(BtlCalcUnitAbility, CountsWhatHappensInItsTime) {
    const int32_t triggers[] = {eTriggerType::NEW_ATTACK_PER,      eTriggerType::MY_COUNTER,
                                eTriggerType::MY_IMMEDIATELY_DEAD, eTriggerType::ENEMY_PARTY_IMMEDIATELY_DEAD,
                                eTriggerType::MY_HP_HEAL,          eTriggerType::ENEMY_PARTY_HP_HEAL,
                                eTriggerType::CHAIN_COUNT,         eTriggerType::MY_CLEAR_ABNORMAL_STATE};
    struct {
        int32_t team;
        bool again;  // the same battle once more, else its next wave
    } cases[] = {{0, false}, {0, true}, {1, false}, {1, true}};
    for (int32_t trigger : triggers)
        for (auto [team, again] : cases) {
            if (trigger == eTriggerType::MY_IMMEDIATELY_DEAD && team == 0 && !again) continue;  // once a battle
            SCOPED_TRACE(testing::Message() << trigger << " of team " << team << (again ? " again" : " in wave 2"));
            Fight fight;
            fight.AddAbility(500, {{Ability::TRIGGER_TYPE, trigger},
                                   {Ability::TRIGGER_VALUE, 100},
                                   {Ability::EFF_A_TYPE, eSkillEffType::ATTACK_COMBO_VALUE_PLUS}});
            fight.run.m_WaveList.push_back(fight.run.m_WaveList[0]);
            fight.Start();
            auto& battle = *fight.battle;
            auto &unit = fight.Unit(team, 3), &other = fight.Unit(team ^ 1, 4);
            auto& record = unit.m_UnitAbility[0];
            auto start = [&] {
                fight.calc->GetUnitData(team, 3)->SetAbilityId(0, 500, 1);
                battle.ContInitWaveStart();
            };
            auto fires = [&] {
                int32_t num = 0;
                for (int32_t i = 0; i < 3; i++) {
                    record.ContAbilityActivateCheck(0.03f, false);
                    num += record.m_ActivateReqFg;
                }
                return num;
            };
            auto happen = [&] {
                unit.AttackCount++, unit.CounterNum++, unit.ClearAbnormalStateNum[0]++;
                unit.m_TeamMain->SetNormalAttackNumAdd(100);
                battle.m_BtlStartSec += 1;
                unit.SetHpRecoverList(1, 0, 0);
                other.SetHpRecoverList(1, 1, 0);
                unit.m_UnitAliveFg = other.m_UnitAliveFg = false;
            };
            start();
            battle.m_BtlStartSec = 100;
            EXPECT_EQ(fires(), 0);
            happen();
            EXPECT_EQ(fires(), 1);
            if (again) {
                battle.InitAll();
                battle.ContInitStart(5);
            } else {
                battle.ContWaveFinish();
            }
            start();
            EXPECT_EQ(fires(), 0);
            happen();
            EXPECT_EQ(fires(), 1);
        }
}

TEST(BtlCalcUnitAbility, TheFirstDeathOfAWaveIsNoticed) {
    Fight fight;
    fight.AddAbility(500, {{Ability::TRIGGER_TYPE, eTriggerType::TEAM_MAN_DEAD},
                           {Ability::EFF_A_TYPE, eSkillEffType::TEAM_MAN_DEAD_PRM_ATTACK},
                           {Ability::EFF_A_VALUE_LV1, 20}});
    fight.run.m_WaveList.push_back(fight.run.m_WaveList[0]);
    fight.Start();
    auto& battle = *fight.battle;
    auto check = [&](int32_t team) {
        auto& record = fight.Unit(team, 2).m_UnitAbility[0];
        record.ContAbilityActivateCheck(0.03f, false);
        EXPECT_FALSE(record.m_ActivateReqFg);
        fight.Unit(team, 4).m_UnitAliveFg = false;
        record.ContAbilityActivateCheck(0.03f, false);
        EXPECT_TRUE(record.m_ActivateReqFg);
        EXPECT_FLOAT_EQ(record.m_RestActivateSec, 20);
    };
    for (int32_t team : {0, 1})
        for (int32_t wave : {0, 1}) battle.m_TeamMain[team]->m_UnitData[team ? wave : 0][2]->SetAbilityId(0, 500, 1);
    battle.ContInitWaveStart();
    check(0);
    check(1);
    for (auto& unit : battle.m_TeamMain[1]->m_UnitMain) unit->m_UnitAliveFg = false;
    battle.ContWaveFinish();
    battle.ContInitWaveStart();
    check(1);
    for (auto& unit : battle.m_TeamMain[0]->m_UnitMain) unit->m_UnitAliveFg = false;
    battle.ContInitContinue();
    check(0);
}

TEST(BtlCalcUnitAbility, ABattleStartsWithItsOwnUnits) {
    Fight fight;
    fight.AddAbility(500, {{Ability::TRIGGER_TYPE, eTriggerType::MY_PARTY_NUM_UNDER},
                           {Ability::TRIGGER_VALUE, 1},
                           {Ability::EFF_A_TYPE, eSkillEffType::ATTACK_COMBO_VALUE_PLUS},
                           {Ability::EFF_A_VALUE_LV1, 100}});
    fight.Start();
    auto& unit = fight.Unit(0, 4);
    auto& team = *unit.m_TeamMain;
    unit.m_UnitData->SetAbilityId(0, 500, 1);
    unit.m_UnitData->SetSkillId(eSkillKind::LEADER, 500, 1);
    team.m_FriendUnitPosNo = 4;
    fight.battle->ContInitWaveStart();
    fight.Frames(2);
    EXPECT_EQ(team.m_NormalAttackNum, 0);  // nobody stands alone yet
    EXPECT_EQ(unit.m_UnitLeaderAbility[0].m_AbilityId, 500);
    EXPECT_GT(unit.m_ParamAtkAddBuff, 0);

    team.m_FriendUnitPosNo = -1;  // the next quest has no helper
    fight.battle->InitAll();
    fight.battle->ContInitWaveStart();
    EXPECT_EQ(unit.m_UnitLeaderAbility[0].m_AbilityId, -1);
}

TEST(BtlCalcUnitAbility, ComebacksAfterAContinueCountToo) {
    Fight fight;
    fight.AddAbility(500, {{Ability::TRIGGER_TYPE, eTriggerType::MY_IMMEDIATELY_COMEBACK},
                           {Ability::TRIGGER_VALUE, 100},
                           {Ability::EFF_A_TYPE, eSkillEffType::ATTACK_COMBO_VALUE_PLUS}});
    fight.Start();
    auto& unit = fight.Unit(0, 0);
    auto& record = unit.m_UnitAbility[0];
    unit.m_UnitData->SetAbilityId(0, 500, 1);
    fight.battle->ContInitWaveStart();
    for (int32_t i = 0; i < 2; i++) {
        record.ContAbilityActivateCheck(0.03f, false);
        EXPECT_FALSE(record.m_ActivateReqFg);
        AddBuff(unit, BUFF_COMEBACK, 1, 30);
        unit.SetDamageList({.damage = 99999, .stat = Def::eDamageStat::NORMAL});
        unit.ContHpDamageCheck();
        record.ContAbilityActivateCheck(0.03f, false);
        EXPECT_TRUE(record.m_ActivateReqFg);
        fight.battle->ContInitContinue();
    }
}

TEST(BtlCalcUnitAbility, DeathsAfterAContinueCountToo) {
    for (auto [team, trigger] : {std::pair<int32_t, int32_t>{0, eTriggerType::MY_PARTY_IMMEDIATELY_DEAD},
                                 {1, eTriggerType::ENEMY_PARTY_IMMEDIATELY_DEAD}}) {
        Fight fight;
        fight.AddAbility(500, {{Ability::TRIGGER_TYPE, trigger},
                               {Ability::TRIGGER_VALUE, 100},
                               {Ability::EFF_A_TYPE, eSkillEffType::ATTACK_COMBO_VALUE_PLUS}});
        fight.Start();
        fight.Unit(team, 0).m_UnitData->SetAbilityId(0, 500, 1);
        fight.battle->ContInitWaveStart();
        auto& record = fight.Unit(team, 0).m_UnitAbility[0];
        for (int32_t i = 0; i < 2; i++) {
            for (int32_t pos : {1, 2, 3}) {
                record.ContAbilityActivateCheck(0.03f, false);
                EXPECT_FALSE(record.m_ActivateReqFg);
                fight.Unit(0, pos).m_UnitAliveFg = false;
                record.ContAbilityActivateCheck(0.03f, false);
                EXPECT_TRUE(record.m_ActivateReqFg);
            }
            fight.battle->ContInitContinue();
        }
    }
}

TEST(BtlCalcUnitAbility, AContinueDoublesNothing) {
    for (int32_t wave : {1, 2}) {
        Fight fight;
        const int32_t effects[][2] = {{eSkillEffType::BUFF_PARAM_ATTACK, eSkillEffType::PARAM_ATTACK_PLUS_NUM},
                                      {eSkillEffType::PARAM_MAXHP_PLUS_NUM, eSkillEffType::PARAM_DEFENCE_PLUS_NUM}};
        const int32_t targets[] = {eSkillTarget::MY_SELF, eSkillTarget::ENEMY_ALL};
        for (int32_t i = 0; i < 2; i++) {
            fight.AddAbility(500 + i, {{Ability::TARGET_TYPE, targets[i]},
                                       {Ability::EFF_A_TYPE, effects[i][0]},
                                       {Ability::EFF_B_TYPE, effects[i][1]},
                                       {Ability::EFF_A_VALUE_LV1, 20},
                                       {Ability::EFF_B_VALUE_LV1, 20}});
        }
        fight.run.m_WaveList.push_back(fight.run.m_WaveList[0]);
        fight.Start();
        auto &unit = fight.Unit(0, 0), &enemy = fight.Unit(1, 0);
        auto state = [&] {
            fight.Frames(2);
            return std::array{unit.GetBuffLevel(BUFF_PARAM_ATTACK),
                              unit.m_UnitData->GetParam(BtlCalcUnitData::ATTACK_CORRECTION, true), enemy.GetMaxHP(),
                              enemy.m_UnitData->GetParam(BtlCalcUnitData::DEFENSE_CORRECTION, true)};
        };
        for (int32_t i = 0; i < 2; i++) unit.m_UnitData->SetAbilityId(i, 500 + i, 1);
        int32_t enemyHp = enemy.GetMaxHP();
        fight.battle->ContInitWaveStart();
        const auto wanted = std::array{20, 20, enemyHp + 20, 20};
        EXPECT_EQ(state(), wanted);
        if (wave == 2) {
            fight.battle->ContWaveFinish();
            fight.battle->ContInitWaveStart();
            EXPECT_EQ(state(), wanted);
        }
        fight.battle->ContInitContinue();  // time ran out; everybody still stands
        EXPECT_EQ(state(), wanted) << "wave " << wave;
    }
}

TEST(BtlCalcUnitAbility, WhatTheStartOfAFightGaveComesBackWithAContinue) {
    Fight fight;
    fight.AddAbility(500, {{Ability::TRIGGER_TYPE, eTriggerType::BTL_START},
                           {Ability::TARGET_TYPE, eSkillTarget::MY_SELF},
                           {Ability::EFF_A_TYPE, eSkillEffType::BUFF_PARAM_ATTACK},
                           {Ability::EFF_A_VALUE_LV1, 20}});
    fight.Start();
    for (int32_t team : {0, 1}) fight.Unit(team, 0).m_UnitData->SetAbilityId(0, 500, 1);
    fight.battle->ContInitWaveStart();
    for (int32_t i = 0; i < 3; i++) {
        fight.Frames(2);
        for (int32_t team : {0, 1}) EXPECT_EQ(fight.Unit(team, 0).GetBuffLevel(BUFF_PARAM_ATTACK), 20) << team << i;
        fight.battle->ContInitContinue();
    }
}

TEST(BtlRunFile, CasesEndAsExpectedAndTheSameEveryTime) {
    for (auto& run : LoadBattleFile(CASES)) {
        auto first = run.Run();
        for (const auto& what : run.m_Unexpected) ADD_FAILURE() << run.m_Name << ": " << what;
        EXPECT_EQ(first.m_HashList, run.Run().m_HashList) << run.m_Name;
    }
}

TEST(BtlRunFile, ARetryGoesLikeTheFirstTry) {
    for (auto& run : LoadBattleFile(CASES)) {
        BtlView view;
        BtlCalcCore calc(*run.m_Rules, view, run.m_Launch, run.m_Seeds.m_Construct);
        BtlRunResult results[2];
        for (auto& result : results) {
            auto again = run;
            calc.m_BattleMain->m_Rand1.SetSeed(run.m_Seeds.m_Construct);
            result = RunBattle(calc, run.m_Seeds.m_Start, again);
        }
        EXPECT_EQ(results[0].m_HashList, results[1].m_HashList) << run.m_Name;
    }
}

TEST(BtlCalcReplayCont, ALoggedFightCanBeRepeated) {
    Fight fight;
    struct Driver : BtlDriver {
        std::vector<BtlCalcUnitSet> units;
        std::shared_ptr<BtlCalcReplayData> log;
        void SetUp(BtlCalcCore& calc) override {
            calc.m_UnitSet = units;
            calc.m_BattleMain->m_Setting->InitWaveData(1, 1);
            calc.m_BattleMain->m_Setting->m_LimitSec = 60;
            calc.ChkBtlReplay() ? calc.InitBattleReplayCorpsData(*calc.m_ReplayData) : calc.InitBattleSkipCorpsData();
        }
        void Finish(BtlCalcBattleMain& battle) override {
            log = std::make_shared<BtlCalcReplayData>(battle.m_ReplayCont.m_ReplayData);
        }
    } driver;
    for (auto team : {eTeamNo::PLAYER, eTeamNo::ENEMY})
        for (int32_t pos = 0; pos < 5; pos++)
            driver.units.emplace_back(team, pos).SetUnitParamData(0, pos < 3 ? pos + 1 : -1, team ? 5 : 20, 0, 0, 0,
                                                                  -1);

    using Log = BtlCalcReplayData;
    using Item = Log::eLogItem;
    std::set<int32_t> results;
    for (int32_t seed = 0; seed < 60; seed++) {
        for (auto& unit : driver.units) unit.m_Param[BtlCalcUnitSet::LEVEL] = (unit.m_TeamNo ? 5 : 20) + seed % 3 * 10;
        BtlLaunch launch, again;
        launch.m_BattleKind = again.m_BattleKind = seed % 2 ? eBattleKind::QUEST : eBattleKind::RAID;
        launch.m_BattleSkipFg = true;
        auto first = RunBattle(fight.rules, fight.view, launch, {13, seed}, driver);
        auto log = driver.log;
        ASSERT_GT(log->m_BattleLogPos, 5);
        const auto& last = log->m_BattleLogData[log->m_BattleLogPos - 1];
        EXPECT_EQ(last[Item::ACTION_TYPE], Log::eReplayActionType::FINISH);
        results.insert(last[Item::SKILL_ID]);
        int32_t fallen = 0;
        for (int32_t pos = 0; pos < 3; pos++) {
            fallen += last[Log::HpItem(1, pos)] == 0;
            EXPECT_EQ(last[Log::HpItem(0, pos)], log->m_ResultUnitHp[0][pos]);
        }
        EXPECT_EQ(log->m_TeamKillUnitNum[0], fallen);

        again.m_ReplayData = log;
        auto second = RunBattle(fight.rules, fight.view, again, {1, 2}, driver);
        EXPECT_EQ(second.m_Result, first.m_Result) << seed;
        EXPECT_EQ(driver.log->m_ResultUnitHp, log->m_ResultUnitHp) << seed;
    }
    EXPECT_EQ(results.size(), 3u);  // won, lost or out of time, out of turns
}

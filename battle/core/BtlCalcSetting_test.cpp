#include "battle/core/BtlCalcSetting.h"

#include "battle/core/FightTest.h"

namespace {
using Mission = eCompMissionType;
using Item = BtlCalcSetting::eBtlItemListItem;
}  // namespace

TEST(BtlCalcSetting, OneEnemyWithoutAChestCarriesAnItem) {
    Fight fight;
    fight.rules.m_BtlItemGroupList = {{1, 50, 30, 1}, {2, 51, 100, 3}, {1, 52, 30, 2}, {2, 53, 50, 4}};
    fight.Start();
    auto& setting = *fight.battle->m_Setting;
    auto chest = [](int32_t pos) { return BtlWaveDropItem{{0, 2, 1}, 1, pos}; };
    setting.m_DropItemList = {chest(0), chest(2), chest(3)};
    EXPECT_EQ(setting.ChkWaveDropItem(1, 2), BtlCalcDefine::eDropItemColor::SILVER);
    EXPECT_EQ(setting.ChkWaveDropItem(2, 2), -1);

    std::map<int32_t, int32_t> drawn;
    for (int32_t group : {1, 2})
        for (int32_t i = 0; i < 100; i++) {
            auto same = fight.battle->m_Rand1;
            int32_t r = same.GetRand(0, group == 1 ? 100 : 150);
            int32_t wanted = group == 1 ? (r <= 30 ? 50 : r <= 60 ? 52 : -1) : r <= 100 ? 51 : 53;
            setting.SetWaveBtlItemGroupId(0, group);
            setting.InitBtlItem();
            const auto& row = setting.m_BtlItemList[0];
            ASSERT_EQ(row[Item::SKILL_ID], wanted) << r;
            drawn[wanted]++;
            if (wanted < 0) continue;
            EXPECT_TRUE(row[Item::UNIT_POS] == 1 || row[Item::UNIT_POS] == 4);
            int32_t level;
            EXPECT_EQ(setting.ChkWaveBtlItem(1, row[Item::UNIT_POS], level), wanted);
            EXPECT_EQ(level, wanted - 50 == 0 ? 1 : wanted == 52 ? 2 : wanted == 51 ? 3 : 4);
        }
    EXPECT_EQ(drawn.size(), 5u);
    for (int32_t pos : {1, 4}) setting.m_DropItemList.push_back(chest(pos));
    setting.InitBtlItem();
    EXPECT_EQ(setting.m_BtlItemList[0][Item::SKILL_ID], -1);
}

TEST(BtlCalcTeamMain, WhatFallsWhileAnotherItemWaitsForItsTurnIsKept) {
    constexpr int32_t KEPT = 10001, FALLEN = 10002;
    Fight fight;
    for (int32_t item : {KEPT, FALLEN}) fight.AddSkill(item, {}, eSkillUseType::BTL_SKILL_DROP_ITEM);
    fight.Start().Frames(1);
    auto& team = *fight.battle->m_TeamMain[eTeamNo::PLAYER];
    fight.battle->m_Setting->m_BtlItemList[0] = {1, FALLEN, 1, 2};
    team.SetBtlItemSkillId(KEPT, 1, BtlCalcTeamMain::eBtlItemType::STOCK, -1);
    ASSERT_EQ(team.SetBtlItemSkillReq(BtlCalcDefine::eActionType::BTL_STOCK_ITEM_SKILL), 0);
    fight.Unit(1, 2).SetHpNow(0);
    fight.Unit(1, 2).SetDeadStart({2, -1, -1, -1, -1}, true);
    fight.Frames(300);
    int32_t skillId, level;
    team.GetBtlItemSkillId(skillId, level, BtlCalcTeamMain::eBtlItemType::STOCK);
    EXPECT_EQ(skillId, FALLEN);

    // A touch of the place where it lay comes too late, and holds up nothing.
    ASSERT_EQ(team.SetBtlItemSkillReq(BtlCalcDefine::eActionType::BTL_ITEM_SKILL), 0);
    fight.Frames(100);
    EXPECT_EQ(team.SetBtlItemSkillReq(BtlCalcDefine::eActionType::BTL_STOCK_ITEM_SKILL), 0);
}

TEST(BtlCalcMissionMain, JudgesWhatTheBattleWas) {
    // By the last enemy's end: a plain attack, a heat action, an item.
    enum End { PLAIN = 2, HEAT = 30, ITEM = 10001 };
    struct {
        int32_t type, value;
        End end;
        bool clear;
    } cases[] = {
        {Mission::NONE, 0, HEAT, false},
        {Mission::DEAD_UNDER, 1, HEAT, true},
        {Mission::DEAD_UNDER, 0, HEAT, false},
        {Mission::CLEAR_TIME, 61, HEAT, true},
        {Mission::CLEAR_TIME, 60, HEAT, false},
        {Mission::CLEAR_SKILL, 0, HEAT, true},
        {Mission::CLEAR_SKILL, 0, PLAIN, false},
        {Mission::CLEAR_BTL_ITEM, 0, ITEM, true},
        {Mission::CLEAR_BTL_ITEM, 0, HEAT, false},
        {Mission::UNIT_NUM_UNDER, 3, HEAT, true},
        {Mission::UNIT_NUM_UNDER, 2, HEAT, false},
        {Mission::CHARA_TYPE_ONLY, 1, HEAT, false},
        {Mission::UNIT_LEVEL_UNDER, 1, HEAT, true},
        {Mission::UNIT_LEVEL_UNDER, 0, HEAT, false},
        {Mission::CHARA_NAME, 7, HEAT, true},
        {Mission::CHARA_NAME, 8, HEAT, false},
        {Mission::HEAT_RE_ZERO, 0, HEAT, false},
        {Mission::CONTINUE_ZERO, 0, HEAT, true},
        {Mission::CLEAR_QUEST, 0, HEAT, true},
        {Mission::NO_DEAD_CHARA_NAME, 7, HEAT, false},
        {Mission::BREAK_OVER, 1, HEAT, true},
        {Mission::BREAK_OVER, 2, HEAT, false},
    };
    for (const auto& [type, value, end, clear] : cases) {
        SCOPED_TRACE(testing::Message() << "mission " << type << " of " << value);
        Fight fight;
        fight.AddSkill(ITEM, {}, eSkillUseType::BTL_SKILL_DROP_ITEM);
        auto person = *fight.rules.m_Chara.Get(1);
        person.m_Param[BtlCharaRecord::DATA_ID] = 100;
        person.m_Param[BtlCharaRecord::PERSONAL_ID] = 7;
        fight.rules.m_Chara.Add(person);
        fight.run.m_Player = {{{100}, {2}, {3}}};
        fight.run.m_WaveList = {{{{1}}}, {{{1}, {1}}}};
        fight.Start();
        auto& battle = *fight.battle;
        auto& missions = battle.m_MissionMain;
        missions.SetMissionId(1, type, value, false);
        auto fall = [](BtlCalcUnitMain& unit, int32_t skillId) {
            unit.SetHpNow(0);
            unit.SetDeadStart({skillId, -1, -1, -1, -1}, true);
        };
        fall(fight.Unit(1, 0), HEAT);  // the end of an earlier wave counts for nothing
        battle.m_WaveRunningSec = 25.4f;
        battle.ContWaveFinish();
        battle.ContInitWaveStart();
        fall(fight.Unit(0, 0), PLAIN);
        missions.SetEnemyHeatActionNumAdd();
        fight.Unit(1, 0).SetBreakStatStart();
        fight.Unit(0, 1).SetBreakStatStart();
        fall(fight.Unit(1, 0), end == HEAT ? PLAIN : HEAT);
        fall(fight.Unit(1, 1), end);
        battle.m_WaveRunningSec = 34.7f;
        missions.SetWaveFinishMain();
        missions.ContQuestWinMain();
        EXPECT_EQ(missions.m_Data[1].m_ClearFg, clear);
        EXPECT_FALSE(missions.m_Data[0].m_ClearFg);
    }
}

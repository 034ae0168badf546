/*
 * Checks when computer-led units use their heat actions, in small fights whose tables and units
 * are set by hand. The first two tests ask enemies with a table of conditions, the third lets a
 * PvP side take turns by gauge and interval, and the last calls the scoring and choosing steps one
 * at a time. State inside a fight carries over from one question to the next, so the order of the
 * statements matters. Many expectations come in pairs, with a value on each side of a limit.
 */
#include "battle/core/BtlCalcCpuMain.h"

#include "battle/core/BtlCalcHeatActionAI.h"
#include "battle/core/FightTest.h"

namespace {
using enum BtlCalcDefine::eSkillEffItem_::Type;
using Change = BtlCalcDefine::eEnemyHeatActionChangeType;
using Row = std::array<int32_t, BtlCalcUnitData::eEnemyHeatActionParam::NUM>;
using Score = BtlCalcCpuMain::eScoreItem;

// Skill 30, then when it may come: kind, value, weight, the seconds before and after, and how often.
Row When(int32_t kind, int32_t value = 0, int32_t weight = 50, int32_t before = 0, int32_t useMax = 0) {
    return {30, 1, kind, value, weight, before, 3, useMax};
}

// emplace puts a new table in place of any earlier one, so rows of a previous call do not linger.
// The first timing is set to 0 so that only the rows' own waits count.
void SetTable(BtlCalcUnitMain& unit, const std::vector<Row>& rows) {
    auto& table = unit.m_UnitData->m_EnemyHeatParam.emplace();
    std::copy(rows.begin(), rows.end(), table.begin());
    unit.m_UnitData->m_EnemyHeatFirstTiming = 0;
}
}  // namespace

TEST(BtlCalcCpuMain, EnemiesWaitForTheMomentOfTheirHeatActions) {
    struct {
        const char* what;
        std::vector<Row> rows;
        int32_t buff, row, step;  // half a second each; 0: never
    } cases[] = {
        {"at once", {When(Change::UNCONDITIONAL)}, NONE, 0, 1},
        {"after its time", {When(Change::UNCONDITIONAL, 0, 50, 2)}, NONE, 0, 5},
        {"not yet hurt", {When(Change::REST_HP, 50)}, NONE, 0, 0},
        {"time passed for another, too",
         {When(Change::REST_HP, 50, 50, 1), When(Change::UNCONDITIONAL, 0, 50, 9)},
         NONE,
         1,
         3},
        {"unused row", {When(Change::NONE)}, NONE, 0, 0},
        {"asleep", {When(Change::UNCONDITIONAL)}, BUFF_SLEEP, 0, 0},
        {"an answer to any state",
         {When(Change::UNCONDITIONAL), When(Change::ABNORMAL_IMMEDIATELY)},
         BUFF_PARALYSIS,
         1,
         1},
        {"to this state", {When(Change::ABNORMAL_IMMEDIATELY, 2)}, BUFF_PARALYSIS, 0, 1},
        {"to another state", {When(Change::ABNORMAL_IMMEDIATELY, 1)}, BUFF_PARALYSIS, 0, 0},
    };
    // A wait of 2 seconds is over on the fifth call of half a second. In the case with two rows,
    // the first row's wait of 1 second is over on the third call, and the second row then comes
    // although its own wait is 9.
    for (const auto& [what, rows, buff, row, step] : cases) {
        SCOPED_TRACE(what);
        Fight fight;
        auto& enemy = fight.Start().Unit(1, 0);
        auto& cpu = *enemy.m_TeamMain->m_CpuMain;
        SetTable(enemy, rows);
        if (buff != NONE) AddBuff(enemy, buff, 0, 100);
        fight.battle->m_BattleSpeedSec = 0.5f;
        // Twenty calls cover 10 seconds. If none succeeds, at ends at 21, which the check below
        // turns into 0 for never.
        int32_t at = 1;
        while (at <= 20 && !cpu.ContAiEnemyHeatActionUseCheck(0)) at++;
        EXPECT_EQ(at > 20 ? 0 : at, step);
        EXPECT_EQ(cpu.m_EnemyContData[0].m_UseHeatTypeNo, step > 0 ? row : -1);
    }
}

TEST(BtlCalcCpuMain, EnemiesCountTheirHeatActionsByWave) {
    Fight fight;
    fight.run.m_WaveList.push_back(fight.run.m_WaveList[0]);
    fight.Start();
    auto& cpu = *fight.battle->m_TeamMain[1]->m_CpuMain;
    auto fill = [&] {
        for (int32_t pos : {0, 4}) SetTable(fight.Unit(1, pos), {When(Change::UNCONDITIONAL, 0, 50, 0, 2)});
    };
    fill();
    // The rows allow two uses. After one the enemy may still act; after the second it is refused.
    cpu.AddHeatUseNum(4, 0);
    EXPECT_TRUE(cpu.ContAiEnemyHeatActionUseCheck(4));
    cpu.AddHeatUseNum(4, 0);
    EXPECT_FALSE(cpu.ContAiEnemyHeatActionUseCheck(4));

    // In the next wave the first enemy acts before the last one is asked.
    fight.battle->ContWaveFinish();
    fight.battle->ContInitWaveStart();
    // The tables are set again after the wave has started and before a frame runs, so the first
    // enemy already has its row in that frame.
    fill();
    fight.Frames(1);
    EXPECT_GT(cpu.m_EnemyContData[0].m_SecHeatActionAfter, 0);
    // Position 4 had used up its two actions in the wave before, so this also shows that the count
    // starts anew.
    EXPECT_TRUE(cpu.ContAiEnemyHeatActionUseCheck(4));

    // Several at once are drawn by their weights.
    int32_t first = 0;
    SetTable(fight.Unit(1, 1), {When(Change::UNCONDITIONAL, 0, 30), When(Change::UNCONDITIONAL, 0, 70)});
    for (int32_t i = 0; i < 50; i++) {
        // A copy of the generator foretells the draw without moving the real one. Of 0 to 99, the
        // values 0 to 29 mean the first row and 30 to 99 the second.
        auto same = fight.battle->m_Rand2;
        int32_t wanted = same.GetRand(0, 99) < 30 ? 0 : 1;
        // Without this the choice of the round before would still be held.
        cpu.m_EnemyContData[1].SetClear();
        ASSERT_TRUE(cpu.ContAiEnemyHeatActionUseCheck(1));
        EXPECT_EQ(cpu.m_EnemyContData[1].m_UseHeatTypeNo, wanted);
        first += wanted == 0;
    }
    // Makes sure that the first row was wanted at least once; otherwise the loop would have proved
    // only the second.
    EXPECT_GT(first, 0);
}

TEST(BtlCalcHeatActionAI, UnitsTakeTurnsWhenTheGaugeAllows) {
    Fight fight(eBattleKind::PvP);
    for (int32_t cost : {300, 500}) {
        fight.AddSkill(1000 + cost, {}, eSkillUseType::BTL_HEAT_ACTION);
        auto skill = *fight.rules.m_Skill.Get(1000 + cost);
        // The copy gets its cost as its ID, so ask can name a skill by its cost alone. The gauge
        // change is stored as a negative number.
        skill.m_Param[BtlSkillRecord::DATA_ID] = cost;
        skill.m_Param[BtlSkillRecord::HEAT_GAUGE] = -cost;
        fight.rules.m_Skill.Add(skill);
    }
    fight.Start().Frames(1);
    auto& team = *fight.battle->m_TeamMain[1];
    auto& ai = static_cast<BtlCalcHeatActionPvPRandomOnceAI&>(*team.m_CpuMain->m_btlCalcHeatActionPvPAI);
    auto& order = ai.orderOfActivationHeatActionUnit;
    fight.battle->m_BattleSpeedSec = 10;  // longer than its interval
    bool powerUp;
    // Gives each unit in the order the same skill and marks it ready, so that only gauge, time and
    // turn decide the answer.
    auto ask = [&](int32_t cost, float gauge) {
        ai.powerUpHeatActionFlg.clear();
        for (auto* unit : order) {
            unit->m_UnitData->SetParam(BtlCalcUnitData::HEAT_ACTION_A_ID, cost);
            unit->m_HeatActionPosiFg = true;
        }
        team.SetHeatActionGaugeNow(gauge);
        return ai.CheckCanActivateHeatAction(powerUp);
    };
    auto* front = order[0];
    // A gauge equal to the cost is not enough: 500 for 500 fails here, and 501 succeeds below.
    // Between them, 400 is refused for a cost of 300 as well.
    EXPECT_EQ(ask(500, 500), -1);
    EXPECT_EQ(ask(300, 400), -1);
    EXPECT_FALSE(ai.BtlCalcHeatActionPvPRandomOnceAI::CheckHeatActionGaugeSufficient(*front));
    EXPECT_EQ(order[0], front);  // it keeps its turn
    EXPECT_EQ(ask(500, 501), front->m_SetPosNo);
    // Having acted, the unit goes from the first place to the last of the five.
    EXPECT_EQ(order[4], front);

    // Whoever cannot act at all loses no time.
    auto *fallen = order[0], *next = order[1];
    fallen->m_UnitStat = BtlCalcDefine::eUnitStat::DEAD;
    // The fallen unit's turn yields nobody, but the interval does not start again: 0.01 seconds
    // later the next unit acts. After that real action the same short step is refused.
    EXPECT_EQ(ask(500, 900), -1);
    fight.battle->m_BattleSpeedSec = 0.01f;
    EXPECT_EQ(ask(500, 900), next->m_SetPosNo);
    EXPECT_EQ(ask(500, 900), -1);
    // A forced unit acts although the interval is still running, and from the third place in the
    // order.
    order[2]->m_ForceInvokeHeatActionPriority = 1;
    EXPECT_EQ(ask(500, 900), order[2]->m_SetPosNo);
}

namespace {
// A side that weighs its heat actions. Each of its units has the one that its row names.
struct Weighed : Fight {
    BtlCalcTeamMain* team = nullptr;
    BtlCalcCpuMain* cpu = nullptr;
    int32_t target = -1;

    Weighed() : Fight(eBattleKind::GVG) {
        rules.m_BtlOtherDataList[BtlOtherData::ATK_DAMAGE_ATK_PARAM_PER] = 100;  // defence does not count
        // With both bounds at 0 no score is lost to chance, so the tests can expect exact scores.
        rules.m_BtlOtherDataList[BtlOtherData::CPUPL_HEAT_SCORE_SPILL_MIN] = 0;
        rules.m_BtlOtherDataList[BtlOtherData::CPUPL_HEAT_SCORE_SPILL_MAX] = 0;
        AddSkill(200, {{eSkillEffType::DAMAGE_PER, eSkillTarget::ENEMY_MEMBER, 0, 100, 0}});
        AddSkill(201, {{eSkillEffType::RECOVER_HP_NUMBER, eSkillTarget::ALLY_TEAM, 0, 500, 0}});
        AddSkill(202, {{eSkillEffType::BUFF_AVOID, eSkillTarget::ALLY_TEAM, 0, 10, 0}});
        Start();
        team = battle->m_TeamMain[1].get();
        cpu = team->m_CpuMain.get();
        // The methods read these counts rather than counting units, so they are set by hand for
        // both sides.
        for (auto& side : battle->m_TeamMain) side->m_AliveUnitNum = 5;
        for (int32_t pos = 0; pos < 5; pos++) Set(pos, eSkillRoughly::NOBTL_OTHER, 0);
    }
    void Set(int32_t pos, int32_t roughly, int32_t skillId, int32_t score = 10, int32_t power = 0) {
        cpu->m_HeatAiSkillScore[pos] = {roughly, skillId, 1, score, power, 0, 0};
    }
    // Counts from the maximum HP, so a second call replaces the first and does not add to it.
    void Hurt(int32_t pos, int32_t missing) { Unit(1, pos).SetHpNow(Unit(1, pos).GetMaxHP() - missing); }
};
}  // namespace

TEST(BtlCalcCpuMain, WeighedHeatActionsFitTheSituation) {
    {  // the stronger attacker counts more, of equals the later one
        Weighed fight;
        for (int32_t pos = 0; pos < 5; pos++) {
            auto& unit = fight.Unit(1, pos);
            // Positions without a skill are left out of the ranking, so positions 1 and 3 compete
            // alone with equal attack.
            unit.m_UnitData->SetParam(BtlCalcUnitData::HEAT_ACTION_A_ID, pos == 1 || pos == 3 ? 30 : 0);
            unit.m_UnitData->SetParam(BtlCalcUnitData::ATTACK, 300);
            unit.m_HeatActionPosiFg = true;
        }
        // The scoring only reads this share. ContAiAutoHeatActionCheck would have set it, and that
        // is not called here.
        fight.cpu->m_HeatActionPosiPer = 1;
        EXPECT_TRUE(fight.cpu->ContAiAutoHeatActionScore(false));
        EXPECT_EQ(fight.cpu->m_HeatAiSkillScore[3][Score::SCORE], 90);
        EXPECT_EQ(fight.cpu->m_HeatAiSkillScore[1][Score::SCORE], 80);
    }
    {  // healing all: three that need it, two of them more than they get
        Weighed fight;
        fight.Set(0, eSkillRoughly::RECOVER_HP_RANGE, 201);
        fight.Hurt(1, 500), fight.Hurt(2, 600);
        EXPECT_EQ(fight.cpu->ContAiAutoHeatActionRecoverRange(), -1);
        // Now three are hurt, and the gaps of 500 and 600 take the 500 in full. With 499 below,
        // only one does.
        fight.Hurt(3, 100);
        EXPECT_EQ(fight.cpu->ContAiAutoHeatActionRecoverRange(), 0);
        fight.Hurt(1, 499);
        EXPECT_EQ(fight.cpu->ContAiAutoHeatActionRecoverRange(), -1);
    }
    {  // a blow that leaves next to nothing
        Weighed fight;
        fight.Set(2, eSkillRoughly::ATK_DAMAGE_SOLO, 200, 10, 1000);
        int32_t later, laterTarget;
        // 1200 less 1000 leaves 200, one more than the limit, so the pair is only kept for later.
        // 1199 leaves 199 and goes at once.
        for (int32_t pos = 0; pos < 5; pos++) fight.Unit(0, pos).m_HpNow = pos == 3 ? 1200 : 2000;
        EXPECT_EQ(fight.cpu->ContAiAutoHeatActionAttackSolo(fight.target, later, laterTarget), -1);
        EXPECT_EQ(later, 2);
        EXPECT_EQ(laterTarget, 3);
        fight.Unit(0, 3).m_HpNow = 1199;
        EXPECT_EQ(fight.cpu->ContAiAutoHeatActionAttackSolo(fight.target, later, laterTarget), 2);
        // The 1000 damage exceeds 900 by 100 and 990 by 10, so position 4 is the target.
        fight.Unit(0, 1).m_HpNow = 900, fight.Unit(0, 4).m_HpNow = 990;  // who falls by the least
        fight.cpu->ContAiAutoHeatActionAttackSolo(fight.target, later, laterTarget);
        EXPECT_EQ(fight.target, 4);
    }
    {  // the dead come back unless the others are fewer
        Weighed fight;
        fight.Set(0, eSkillRoughly::RECOVER_REVIVAL, 32);
        fight.Unit(1, 4).m_UnitStat = BtlCalcDefine::eUnitStat::DEAD;
        // Setting the state of the unit does not change the team's counts, so both are set to
        // match.
        fight.team->m_DeadUnitNum = 1, fight.team->m_AliveUnitNum = 4;
        EXPECT_EQ(fight.cpu->ContAiAutoHeatActionRevival(fight.target), 0);
        EXPECT_EQ(fight.target, 4);
        fight.battle->m_TeamMain[0]->m_AliveUnitNum = 3;
        EXPECT_EQ(fight.cpu->ContAiAutoHeatActionRevival(fight.target), -1);
    }
    {  // who draws the attacks must stand them
        Weighed fight;
        fight.Set(1, eSkillRoughly::PROVOCATION, 202);
        // Half the HP is still enough. There is only one provoker, so the comparison with a second
        // one cannot decide.
        for (auto [share, wanted] : {std::pair{0.5f, 1}, {0.499f, -1}}) {
            fight.Unit(1, 1).m_HpPer = share;
            EXPECT_EQ(fight.cpu->ContAiAutoHeatActionProvocation(), wanted);
        }
    }
    {  // a buff must leave some of the gauge
        Weighed fight;
        fight.Set(1, eSkillRoughly::PARAM_MY_BUFF, 202);
        for (auto [gauge, wanted] : {std::pair{100.0f, 1}, {99.0f, -1}}) {
            fight.team->SetHeatActionGaugeNow(gauge);
            EXPECT_EQ(fight.cpu->ContAiAutoHeatActionBuff(1), wanted) << gauge;
        }
    }
}

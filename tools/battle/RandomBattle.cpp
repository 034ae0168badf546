/*
 * Plays randomly generated battles, one per seed, until the given time is used up, and reports
 * those that break a rule. Generator draws a whole set of rules, two sides and timed inputs from
 * one seed; Watched plays them through BtlRunCase and checks the state in its Frame override.
 * RunRandomBattles joins the two, counts the results and prints the seed of each failure, so that
 * passing it as the first seed builds that battle again.
 */
#include "tools/battle/RandomBattle.h"

#include <chrono>
#include <cstdio>
#include <random>

#include "battle/core/BtlRunFile.h"

namespace {
using Chara = BtlCharaRecord;
using Skill = BtlSkillRecord;
using Ability = BtlAbilityRecord;
using Constant = BtlOtherData;

// The order of the draws is part of what a seed means: adding, removing or moving one changes
// everything drawn after it, and old seeds then give other battles.
struct Generator {
    std::mt19937 m_Rand;
    explicit Generator(int32_t seed) : m_Rand(static_cast<uint32_t>(seed)) {}
    int32_t Range(int32_t min, int32_t max) {
        // Both ends are included, so a draw of 7 in Range(1, 3) gives 1 + 7 % 3 = 2. `max` must
        // not be below `min`: at min - 1 the division would be by zero. The width must also fit an
        // int32_t.
        return min + static_cast<int32_t>(m_Rand() % static_cast<uint32_t>(max - min + 1));
    }
    bool Chance(int32_t percent) { return Range(1, 100) <= percent; }
    template <class... T>
    int32_t Of(T... values) {
        // The arguments are evaluated before one is picked, so a Range among them uses up a draw
        // even when its value is not chosen. Repeating a value gives it more weight: Of(0, 0,
        // 1500) is 0 two times in three.
        int32_t list[] = {values...};
        return list[Range(0, sizeof...(T) - 1)];
    }

    Skill MakeSkill(int32_t id, int32_t useType) {
        Skill skill;
        skill.m_Param[Skill::DATA_ID] = id;
        skill.m_Param[Skill::USE_TYPE] = useType;
        skill.m_Param[Skill::ROUGHLY] = Range(0, eSkillRoughly::NUM - 1);
        // Heat actions get zero or a negative amount, the other uses zero or a positive one.
        skill.m_Param[Skill::HEAT_GAUGE] = useType == eSkillUseType::BTL_HEAT_ACTION ? -Range(0, 500) : Range(0, 80);
        skill.m_Param[Skill::COOL_TIME] = Range(0, 20000);
        skill.m_Param[Skill::CHARGE_TIME] = Of(0, 0, 1500);
        int32_t rows = useType == eSkillUseType::BTL_ATK_ATTRIBUTE ? 1 : Range(1, Skill::EFF_ROW_NUM);
        for (int32_t row = 0; row < Skill::EFF_ROW_NUM; row++) {
            // The effect rows lie one after another from index 12, each EFF_NUM long, so the Skill
            // offsets below count from the start of the row.
            int32_t* eff = &skill.m_Param[12 + row * Skill::EFF_NUM];
            // Set before the unused rows are skipped, so it is written in every row; the other
            // columns of an unused row keep the record's defaults.
            eff[Skill::QTE_DATA] = Chance(10) ? Range(0, 100) : -1;
            if (row >= rows) continue;
            // Only the first row can be a damage row by this draw, which also narrows its target
            // to enemies and its VALUE_LV to 80 to 300. An attribute attack gets the damage type
            // either way, but without the draw its target and values come from the wide ranges.
            bool damage = row == 0 && Chance(60);
            eff[Skill::TYPE] = damage || useType == eSkillUseType::BTL_ATK_ATTRIBUTE
                                   ? int32_t{eSkillEffType::DAMAGE_PER}
                                   : Range(0, eSkillEffType::NUM + 1);
            // Types and targets can reach NUM + 1, while ROUGHLY stops at NUM - 1, so the battle
            // also meets values at and beyond NUM.
            eff[Skill::TARGET_TYPE] =
                damage ? Of(eSkillTarget::ENEMY_MEMBER, eSkillTarget::ENEMY_ALL) : Range(0, eSkillTarget::NUM + 1);
            eff[Skill::TARGET_VALUE] = Of(0, 1, 2, 50, 150, 120507, Range(0, 2000));
            eff[Skill::TARGET_MAX] = Range(0, 6);
            eff[Skill::ATTRIBUTE] = Range(0, 7);
            if (Chance(30)) {
                eff[Skill::TRIGGER_TYPE] = Range(0, eTriggerType::NUM);
                eff[Skill::TRIGGER_VALUE] = Of(0, 1, 12, 50, -50, 1020, Range(0, 3000));
            }
            eff[Skill::TIME_MIN] = Of(-1, 0, 5000, 20000);
            eff[Skill::VALUE_FIX] = Of(0, 1, 2, 3, 30, 100, Range(-200, 1000));
            // The huge value turns up in about one of 300 rows without the damage draw: 2 % of the
            // time it is among the six choices, and one of the six is picked.
            eff[Skill::VALUE_LV] =
                damage ? Range(80, 300) : Of(1, 10, 50, 100, Range(-100, 1000), Chance(2) ? 2000000000 : 5);
            eff[Skill::VALUE_ADD] = Range(0, 20);
        }
        return skill;
    }

    Ability MakeAbility(int32_t id) {
        Ability ability;
        ability.m_Param[Ability::DATA_ID] = id;
        ability.m_Param[Ability::TARGET_TYPE] = Range(0, eSkillTarget::NUM);
        ability.m_Param[Ability::TARGET_VALUE] = Of(0, 1, 2, 50, 120507);
        ability.m_Param[Ability::TARGET_MAX] = Range(0, 5);
        ability.m_Param[Ability::USE_TARGET_EFF_B] = Range(0, 1);
        ability.m_Param[Ability::TARGET_TYPE_EFF_B] = Range(0, eSkillTarget::NUM);
        ability.m_Param[Ability::TRIGGER_TYPE] = Range(0, eTriggerType::NUM);
        ability.m_Param[Ability::TRIGGER_VALUE] = Of(0, 1, 12, 50, -50, 100, 1050, Range(0, 12000));
        for (int32_t first : {int32_t{Ability::EFF_A_TYPE}, int32_t{Ability::EFF_B_TYPE}}) {
            // Moves the base so that the EFF_A offsets reach either block: in the second pass
            // eff[EFF_A_TYPE] is m_Param[EFF_B_TYPE]. This needs the B columns to be in the same
            // order as the A columns.
            int32_t* eff = &ability.m_Param[first - Ability::EFF_A_TYPE];
            eff[Ability::EFF_A_TYPE] = Range(0, eSkillEffType::NUM);
            eff[Ability::EFF_A_EFFECT_TIME] = Of(0, 0, 3000, 15000);
            eff[Ability::EFF_A_COOL_TIME] = Of(0, 1000, 10000);
            eff[Ability::EFF_A_VALUE_FIX] = Of(0, 1, 2, 30, Range(-100, 300));
            eff[Ability::EFF_A_VALUE_LV1] = Of(1, 10, 50, Range(-100, 300));
            eff[Ability::EFF_A_VALUE_ADD] = Range(0, 10);
        }
        return ability;
    }

    Chara MakeChara(int32_t id, const std::vector<int32_t>& skills, const std::vector<int32_t>& heats,
                    int32_t abilities) {
        Chara chara;
        auto& param = chara.m_Param;
        // The list must not be empty, or Range would get a maximum of -1 and divide by zero.
        auto pick = [&](const std::vector<int32_t>& list) {
            return list[Range(0, static_cast<int32_t>(list.size()) - 1)];
        };
        param[Chara::DATA_ID] = param[Chara::PERSONAL_ID] = id;
        param[Chara::GENDER] = Range(0, 2);
        param[Chara::RARITY] = Range(1, 6);
        param[Chara::TYPE] = Range(0, 5);
        param[Chara::ATK_TYPE] = Range(0, 3);
        // One in twenty gets HP of up to 2,000,000,000, close to the int32_t limit of
        // 2,147,483,647, which puts sums and products of HP to the test.
        param[Chara::HP] = Chance(5) ? Range(100000000, 2000000000) : Range(500, 60000);
        param[Chara::ATTACK] = Range(50, 3000);
        param[Chara::DEFENSE] = Range(0, 2000);
        param[Chara::BREAK_GAUGE] = Range(0, 300);
        param[Chara::ACT_GAUGE_START_PER_L] = Range(0, 100);
        param[Chara::ACT_GAUGE_SPEED] = Range(-50, 2500);
        param[Chara::AI_PATTERN] = Range(-1, 5);
        param[Chara::COMBO] = Range(0, 5);
        param[Chara::SKILL_ATTACK_ID] = pick(skills);
        param[Chara::SKILL_ATTACK_LEVEL] = Range(0, 10);
        param[Chara::LEADER_SKILL_ID] = Range(1, abilities);
        param[Chara::LEADER_SKILL_LEVEL] = 1;
        // Five pairs of ability id and level side by side. An id of 0 can be drawn here although
        // the abilities made start at 1; the leader skill above starts at 1.
        for (int32_t i = 0; i < 10; i += 2) {
            param[Chara::ABILITY_ID_A + i] = Range(0, abilities);
            param[Chara::ABILITY_ID_A + i + 1] = Range(0, 5);
        }
        param[Chara::HEAT_ACTION_ID] = pick(heats);
        param[Chara::HEAT_ACTION_LEVEL] = Range(1, 10);
        param[Chara::HEAT_ACTION_B_ID] = pick(heats);
        param[Chara::HEAT_ACTION_B_LEVEL] = Range(1, 10);
        return chara;
    }

    BtlRunCase MakeBattle() {
        auto rules = std::make_shared<BtlRules>();
        auto& constants = rules->m_BtlOtherDataList;
        constants.resize(Constant::NUM);
        // Every constant gets a random value first and the chosen ones are overwritten below; the
        // other way round they would be lost.
        for (int32_t& value : constants) value = Of(0, 1, 50, 100, 1000);
        for (int32_t i = 0; i < 4; i++) constants[Constant::GAME_SPEED_PER_A + i] = 100 + i * 50;
        constants[Constant::HEAT_GAUGE_MAX] = constants[Constant::PVP_HEAT_GAUGE_MAX] = Of(500, 1000);
        // Must stay the id of the BTL_ATK_ATTRIBUTE skill added below.
        constants[Constant::ATK_ATTRIBUTE_SKILL_ID] = 2;
        constants[Constant::DAMAGE_CALC_001] = constants[Constant::DAMAGE_CALC_004] = 10000;
        constants[Constant::DAMAGE_CALC_005] = 5000;
        constants[Constant::ACT_GAUGE_ADD_TIME_MIN] = 600;
        constants[Constant::ACT_GAUGE_ADD_TIME_MAX] = 1500;
        constants[Constant::ACT_GAUGE_ADD_TIME_OVER] = 3000;
        constants[Constant::GVG_BTL_PLAYABLE_BATTLE_SEC] = 60;
        constants[Constant::CPUPL_HEAT_HEAT_GAUGE_MIN] = 100;
        for (int32_t item :
             {Constant::CPUPL_HEAT_AI_LEVEL1, Constant::CPUPL_HEAT_AI_LEVEL2, Constant::CPUPL_HEAT_AI_LEVEL3})
            constants[item] = 800;

        std::vector<int32_t> skills, heats;
        rules->m_Skill.Add(MakeSkill(1, eSkillUseType::BTL_ATK_NORMAL));
        rules->m_Skill.Add(MakeSkill(2, eSkillUseType::BTL_ATK_ATTRIBUTE));
        // Each kind of skill has its own block of twelve ids: 10 to 21, 40 to 51, 70 to 81 and 100
        // to 111. More than 30 rounds would make the blocks overlap. Only the first two kinds are
        // listed for MakeChara to pick from.
        for (int32_t i = 0; i < 12; i++) {
            rules->m_Skill.Add(MakeSkill(skills.emplace_back(10 + i), eSkillUseType::BTL_SKILL_ATTACK));
            rules->m_Skill.Add(MakeSkill(heats.emplace_back(40 + i), eSkillUseType::BTL_HEAT_ACTION));
            rules->m_Skill.Add(MakeSkill(70 + i, eSkillUseType::BTL_ABILITY));
            rules->m_Skill.Add(MakeSkill(100 + i, eSkillUseType::BTL_SKILL_DROP_ITEM));
            rules->m_BtlItemGroupList.push_back({1, 100 + i, 10, 1});
        }
        constexpr int32_t ABILITIES = 40;
        for (int32_t i = 1; i <= ABILITIES; i++) rules->m_Ability.Add(MakeAbility(i));
        // MakeChara draws AI_PATTERN from -1 to 5, which is more values than there are patterns
        // here.
        for (int32_t i = 0; i < 4; i++) {
            auto& pattern = rules->m_BtlAiPatternList.emplace_back();
            for (int32_t& item : pattern) item = Range(0, 12);
        }
        // Characters and enemies share the ids 1 to 10 but are drawn separately. The teams below
        // pick from the same range, so the two have to change together.
        for (int32_t id = 1; id <= 10; id++) {
            rules->m_Chara.Add(MakeChara(id, skills, heats, ABILITIES));
            for (int32_t i = Range(0, 3); i > 0; i--) rules->m_CharaTrait[id].traitList.push_back(Range(0, 12));
            auto enemy = MakeChara(id, skills, heats, ABILITIES);
            for (const auto& row : Chara::HEAT_COLUMNS) {
                // The order matches the eight columns of a HEAT_COLUMNS row, value by value. The
                // 11 relies on there being twelve heat actions. A braced list is evaluated from
                // left to right, so these draws have a fixed order.
                const int32_t values[] = {heats[Range(0, 11)], Range(1, 5), Range(0, 12), Range(0, 100),
                                          Range(0, 100),       Range(0, 5), Range(0, 10), Range(0, 3)};
                for (int32_t i = 0; i < 8; i++) enemy.m_Param[row[i]] = values[i];
            }
            enemy.m_Param[Chara::HEAT_ACTION_FIRST_TIMING] = Range(0, 5);
            rules->m_Enemy.Add(std::move(enemy));
        }

        BtlRunCase run;
        run.m_Rules = rules;
        run.m_Launch.m_BattleKind = Range(0, eBattleKind::NUM - 1);
        run.m_Launch.m_OptionBtlAuto = Range(0, 2);
        run.m_Launch.m_OptionBtlSpeed = Range(0, 2);
        run.m_Seeds = {Range(0, 4000), Range(0, 2000)};
        run.m_LimitSec = static_cast<float>(Range(20, 270));
        run.m_ContinueMax = Range(0, 1);
        auto fill = [&](BtlRunCase::Team& team) {
            // Each place is left at its default 15 % of the time, so a team can have gaps or even
            // be empty.
            for (auto& unit : team)
                if (Chance(85)) unit = {Range(1, 10), Range(1, 100), Chance(20) ? Range(0, 3000) : -1, Chance(30)};
        };
        fill(run.m_Player);
        // The number of waves is drawn once, in the loop's start. Each pass adds one entry to each
        // of the three lists, which keeps them equally long.
        for (int32_t wave = Range(1, 3); wave > 0; wave--) {
            fill(run.m_WaveList.emplace_back());
            run.m_WinCondList.push_back({Range(0, eBattleWaveWinTerms::NUM - 1), Range(0, 60)});
            run.m_ItemGroupList.push_back(1);
        }
        // Inputs come in rising order of time, from 2 s on and 1 to 8 s apart, which makes between
        // 13 and 98 of them. The time limit can be as low as 20 s, so some may lie beyond it.
        for (float sec = 2; sec < 100; sec += static_cast<float>(Range(1, 8)))
            run.m_InputList.push_back(
                {sec,
                 std::array<const char*, 7>{"heat", "power", "skill", "target", "ally", "item", "stock"}[Range(0, 6)],
                 Range(0, 4), Range(-1, 4)});
        return run;
    }
};

// What must hold in every frame of every battle.
struct Watched : BtlRunCase {
    // Empty as long as all checks hold. A later failure replaces an earlier one, so a battle
    // reports only its last.
    std::string m_Wrong;
    explicit Watched(BtlRunCase run) : BtlRunCase(std::move(run)) {}
    void Frame(BtlCalcBattleMain& battle) override {
        // The base class goes first, so the checks see the state it leaves.
        BtlRunCase::Frame(battle);
        for (const auto& team : battle.m_TeamMain) {
            // Infinity and NaN fail isfinite; the heat gauge must also lie between 0 and its
            // maximum.
            bool finite = std::isfinite(team->m_HeatGaugeNow) && std::isfinite(team->m_HeatGaugePer) &&
                          team->m_HeatGaugeNow >= 0 && team->m_HeatGaugeNow <= team->m_HeatGaugeMax;
            for (const auto& unit : team->m_UnitMain) {
                finite = finite && std::isfinite(unit->m_HpPer) && std::isfinite(unit->m_ActGaugeNow) &&
                         std::isfinite(unit->m_SecSkillAttackCool) && std::isfinite(unit->m_SecHeatActionCool);
                // With a negative maximum the only HP allowed is 0.
                if (unit->m_HpNow < 0 || unit->m_HpNow > std::max(unit->GetMaxHP(), 0))
                    m_Wrong = "HP outside its range";
            }
            if (!finite) m_Wrong = "a gauge outside its range";
        }
    }
};
}  // namespace

int RunRandomBattles(double seconds, int32_t firstSeed) {
    // A steady clock does not jump when the system time is changed.
    auto start = std::chrono::steady_clock::now();
    auto elapsed = [&] { return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count(); };
    // Results are stored one place up, so that -1 has a place too: -1 goes to index 0 and
    // PVP_DISCONNECT to the last one.
    int32_t seed = firstSeed, wrong = 0, results[eBattleResult::PVP_DISCONNECT + 2] = {};
    // The time is checked only between battles, so the last one may run past it; with zero seconds
    // none is played.
    for (; elapsed() < seconds; seed++) {
        // Written before the battle starts, so that after a crash the last seed shown is the one
        // that caused it.
        std::fprintf(stderr, "\rseed %d ", seed);
        Watched run(Generator(seed).MakeBattle());
        double before = elapsed();
        auto result = run.Run();
        results[result.m_Result + 1]++;
        // Measured once Run has returned, and it replaces any message from the frame checks.
        if (elapsed() - before > 10) run.m_Wrong = "it took " + std::to_string(elapsed() - before) + " s";
        if (run.m_Wrong.empty()) continue;
        std::printf("seed %d: %s\n", seed, run.m_Wrong.c_str());
        wrong++;
    }
    // The seed goes up after every battle, including the ones left by `continue`, so the
    // difference is the number played. Only results 0 and 1 are printed, from indices 1 and 2.
    std::printf("%d battles from seed %d on, %d won, %d lost, %d wrong\n", seed - firstSeed, firstSeed, results[1],
                results[2], wrong);
    return wrong ? 1 : 0;
}

/*
 * Plays a fight from set-up to release in one loop and sums up its state as a hash. RunBattle
 * takes the part of the screen: it walks the calculator's steps itself, asks the driver before
 * each frame of the fight and when a continue is due, and copies the outcome out before it
 * releases the battle. GetBattleHash folds random generators, timers, requests, teams and units
 * into one number, so that two runs can be compared second by second.
 */
#include "battle/core/BtlRun.h"

#include <bit>

using Step = BtlCalcCore::eStepMain;

BtlRunResult RunBattle(const BtlRules& rules, BtlView& view, const BtlLaunch& launch, BtlSeeds seeds, BtlDriver& driver,
                       float frameSec) {
    // The calculator lives for this one run. Its own seed is needed when it is made, the start
    // seed only once the battle is set up.
    BtlCalcCore calc(rules, view, launch, seeds.m_Construct);
    return RunBattle(calc, seeds.m_Start, driver, frameSec);
}

BtlRunResult RunBattle(BtlCalcCore& calc, int32_t startSeed, BtlDriver& driver, float frameSec) {
    auto& battle = *calc.m_BattleMain;
    auto& setting = *battle.m_Setting;
    calc.m_FrameSec = frameSec;
    // Units and settings come from the driver between InitAll and ContInitStart, so they are in
    // place when the battle starts.
    battle.InitAll();
    driver.SetUp(calc);
    setting.InitWaveResult();
    calc.m_StepMain = Step::INIT_START;
    battle.ContInitStart(startSeed);

    BtlRunResult result;
    int32_t step = Step::INIT_WAVE_START;
    // Each pass puts its step into m_StepMain before calling into the battle, then picks the next
    // one.
    while (step != Step::FINISH_ALL) {
        calc.m_StepMain = step;
        battle.ContGameSpeedUpdate(false, false);
        switch (step) {
            case Step::INIT_WAVE_START:
                battle.ContInitWaveStart();
                step = Step::CONT_WAVE_START_MAIN;
                break;
            case Step::CONT_WAVE_START_MAIN:
                battle.ContWaveStartMain();
                step = Step::CONT_BATTLE_MAIN;
                break;
            case Step::CONT_BATTLE_MAIN: {
                // Requests that the driver makes here are in place for the ContBattleMain of the
                // same frame.
                driver.Frame(battle);
                int32_t next = battle.ContBattleMain();
                result.m_FrameNum++;
                // At most one hash a frame: with two in the list, the third waits for the first
                // frame at 3.0 seconds or later.
                if (setting.m_BattleStartSec >= static_cast<float>(result.m_HashList.size() + 1))
                    result.m_HashList.push_back(GetBattleHash(battle));
                // -1 keeps the fight going; any other value is the step to go to.
                if (next != -1) step = next;
                break;
            }
            case Step::CONT_WAVE_CUTIN_MAIN:
            case Step::WAVE_AFTER_INTERVAL:
                // With no screen to wait for, both steps pass in a single round: the wave is
                // closed and the next one set up.
                battle.ContWaveIntervalMain();
                battle.ContWaveFinish();
                step = Step::INIT_WAVE_START;
                break;
            case Step::CONT_CONTINUE_MAIN:
                if (driver.Continue(battle)) {
                    // Clears the lost result, then returns to the running wave rather than setting
                    // it up again. A refusal falls through to the end.
                    battle.m_WaveResult = eBattleResult::NONE;
                    battle.ContInitContinue();
                    step = Step::CONT_BATTLE_MAIN;
                    break;
                }
                [[fallthrough]];
            default:
                step = Step::FINISH_ALL;
                break;
        }
    }
    // Outcome and hash are taken before Finish, so nothing the driver does there alters them.
    // ContRelease comes last because a driver may still read the units in Finish, as BtlRunCase
    // does.
    result.m_Result = battle.m_WaveResult;
    result.m_WaveNo = setting.m_WaveNo;
    result.m_BattleSec = setting.m_BattleStartSec;
    result.m_Hash = GetBattleHash(battle);
    result.m_ResultData = calc.m_ResultData;
    driver.Finish(battle);
    battle.ContRelease();
    return result;
}

namespace {
// Order counts: the same values in another order give another hash. Moving or adding a field
// therefore makes hashes kept from earlier runs incomparable.
struct Hasher {
    uint64_t m_Hash = 0xcbf29ce484222325;

    void Word(uint32_t word) {
        m_Hash = (m_Hash ^ word) * 0x9e3779b97f4a7c15;
        // Brings upper bits down, as the multiplication carries only upwards.
        m_Hash ^= m_Hash >> 29;
    }
    template <class T>
    void Add(const T& value) {
        // Floats go in by their bits, so the slightest difference shows. An int64_t is tested
        // before the general case, which keeps only 32 bits, so that both its halves count. What
        // is not arithmetic is walked item by item, to any depth.
        if constexpr (std::is_same_v<T, float>)
            Word(std::bit_cast<uint32_t>(value));
        else if constexpr (std::is_same_v<T, int64_t>)
            Word(static_cast<uint32_t>(value)), Word(static_cast<uint32_t>(value >> 32));
        else if constexpr (std::is_arithmetic_v<T>)
            Word(static_cast<uint32_t>(value));
        else
            for (const auto& item : value) Add(item);
    }
    template <class... T>
    void operator()(const T&... values) {
        (Add(values), ...);
    }
};

void AddAbility(Hasher& hash, const BtlCalcUnitAbility& ability) {
    // Whatever an unset slot still holds does not count.
    if (ability.m_AbilityData[BtlCalcUnitAbility::eAbilityDataItem::DATA_SET] == 0) return;
    hash(ability.m_AbilityData, ability.m_AbilityId, ability.m_EquipId, ability.m_RestActivateSec,
         ability.m_CntActivateKeep, ability.m_BuffCancelFg, ability.m_ActivateRealtimeFg,
         ability.m_ImmediatelyBeforeDead, ability.m_AbilityEffACoolTimeSec, ability.m_AbilityEffBCoolTimeSec,
         ability.m_Common01, ability.m_Common02, ability.m_Common03, ability.m_Common04, ability.m_Common05,
         ability.m_Common06, ability.m_Common07, ability.m_Common08, ability.m_Common09, ability.m_Common10);
}

void AddUnit(Hasher& hash, const BtlCalcUnitMain& unit) {
    if (!unit.m_UnitData) return;
    const auto& data = *unit.m_UnitData;
    hash(data.m_Param, data.m_SVAttack, data.m_SVDefense, data.m_SVSpeed, data.m_SVHp, data.m_EnemyHeatActionType);
    hash(unit.m_UnitStat, unit.m_UnitStatReq, unit.m_UnitAliveFg, unit.m_UnitLastActionFg, unit.m_HpMax, unit.m_HpNow,
         unit.m_HpAddMax, unit.m_TemporaryHpMax, unit.m_HpPer, unit.m_SecApparentDeath);
    hash(unit.m_AttackGaugeNow, unit.m_ActGaugeNow, unit.m_BreakGaugeNow, unit.m_SecBreakStatRest, unit.m_BreakStatFg,
         unit.m_SecSkillAttackCool, unit.m_SecSkillAttackCoolMax, unit.m_SecHeatActionCool,
         unit.m_SecHeatActionCoolMax);
    hash(unit.m_SkillAttackPosiFg, unit.m_SkillAttackFg, unit.m_HeatActionPosiFg, unit.m_HeatActionChargeFg,
         unit.m_HeatActionFg, unit.m_PowerUpHeatFg, unit.m_SecHeatActionChargeNow, unit.m_ActionTypeReq,
         unit.m_CpuActionTypeReq, unit.m_ForceInvokeHeatActionPriority);
    hash(unit.m_DamageLastListNo, unit.m_DamageGetListNo, unit.m_HpRecoverLastListNo, unit.m_HpRecoverGetListNo);
    // The list is a ring: the numbers run on, and the remainder gives the row. Only rows from the
    // get number to the last number are read, both included.
    for (int32_t row = unit.m_DamageGetListNo; row <= unit.m_DamageLastListNo; row++)
        hash(unit.m_DamageList[row % BtlCalcUnitMain::DAMAGE_LIST_MAX]);
    hash(unit.m_AbnormalState, unit.m_SpecialEffState, unit.m_BuffListNo);
    // Rows with a negative EFFECT are skipped, so what else they hold cannot tell two fights
    // apart.
    for (int32_t row = 0; row <= unit.m_BuffListLastNo; row++)
        if (unit.m_BuffEffectList[row][BtlCalcDefine::eBuffListItem::EFFECT] >= 0) hash(unit.m_BuffEffectList[row]);
    hash(unit.m_ComebackNum, unit.m_HealNum, unit.CounterNum, unit.AvoidNum, unit.ReflectionNum, unit.AttackCount,
         unit.DamageCount);
    for (const auto& ability : unit.m_Ability) AddAbility(hash, ability);
}
}  // namespace

uint64_t GetBattleHash(const BtlCalcBattleMain& battle) {
    Hasher hash;
    // The generators' state goes in too, so one draw more or less shows even while the units are
    // still alike.
    for (const auto* rand : {&battle.m_Rand1, &battle.m_Rand2}) hash(rand->m_W, rand->m_X, rand->m_Y, rand->m_Z);
    hash(battle.m_Setting->m_WaveNo, battle.m_Setting->m_WaveStartSec, battle.m_Setting->m_BattleStartSec,
         battle.m_Setting->m_AggregateDamage, battle.m_Setting->m_AggregateWaveDamage);
    hash(battle.m_LimitBattleRestSec, battle.m_LimitWaveRestSec, battle.m_WaveRunningSec, battle.m_WaveResult,
         battle.m_ContinueNum);
    hash(battle.m_ActionList, battle.m_SpBattleStartBSActionList, battle.m_ActionNextTeamNo, battle.m_ActionNextUnitPos,
         battle.m_ActionNextTarUnitPos, battle.m_ActionNextActionType, battle.m_ActionNextSkillId,
         battle.m_ActionFreezeRestSec, battle.m_ActionActivateRestSec, battle.m_SkillAttackAfterSec);
    hash(battle.m_TargetUnitPos, battle.m_TarAllyUnitPos, battle.m_ProvocationUnitPos, battle.m_TeamProtectUnitPos);
    for (const auto& team : battle.m_TeamMain) {
        hash(team->m_HeatGaugeNow, team->m_HeatGaugeUseReq, team->m_SecHeatActionChargeNow, team->m_HeatActionFg,
             team->m_NormalAttackNum, team->m_SkillAttackNum, team->m_HeatActionNum, team->m_BtlItemSkillList);
        for (const auto& unit : team->m_UnitMain) AddUnit(hash, *unit);
    }
    return hash.m_Hash;
}

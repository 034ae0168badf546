// Heat actions of a side that the computer plays whole: scored, thinned out by chance, then chosen by the situation.
#include "battle/core/BtlCalcBattleMain.h"
#include "battle/core/BtlCalcCpuMain.h"

using enum BtlCalcDefine::eSkillEffItem_::Type;
using Const = BtlOtherData;
using EffType = eSkillEffType;
using Roughly = eSkillRoughly;
using Score = BtlCalcCpuMain::eScoreItem;
using Skill = BtlSkillRecord;

namespace {
float F(int32_t value) { return static_cast<float>(value); }
int32_t Missing(const BtlCalcUnitMain& unit) { return unit.GetMaxHP() - unit.GetHpNow(); }
bool IsHurt(const BtlCalcUnitMain& unit) { return unit.m_UnitAliveFg && Missing(unit) > 0; }
}  // namespace

// The skill table holds the gauge change as a negative number, so the sign is turned to get a
// cost. A buff takes its level off: -300 in the table and a level of 50 give 250. The limits apply
// in that case only, so a level of 400 gives 0 and not -100.
int32_t BtlCalcCpuMain::GetHeatActionCost(const BtlCalcUnitMain& unit, int32_t skillId) {
    int32_t cost = -unit.m_CalcMain->m_Rules.m_Skill.Get(skillId)->GetParam(Skill::HEAT_GAUGE), level, fix;
    if (unit.GetBuffEffectValue(USE_HEAT_GAUGE_BUFF, level, fix)) {
        AddCount(cost, -level);
        cost = std::clamp(cost, 0, 1000);
    }
    return cost;
}

// Reads the first effect only. The pair is percent first, fixed number second, so a fixed heal of
// 500 gives {0, 500}. Any other effect gives an empty heal, which callers have to expect.
BtlCalcCpuMain::Heal BtlCalcCpuMain::GetHeal(int32_t skillId, int32_t skillLevel) const {
    const auto& skill = *m_CalcMain->m_Rules.m_Skill.Get(skillId);
    int32_t amount = skill.GetEffLevel(0, skillLevel);
    switch (skill.GetEff(0, Skill::TYPE)) {
        case EffType::RECOVER_HP_PER:
            return {amount, 0};
        case EffType::RECOVER_HP_NUMBER:
            return {0, amount};
        default:
            return {};
    }
}

// Asked when a skill is chosen, not when it is scored: a unit held by one of these states keeps
// its score, but each choosing method passes it over.
bool BtlCalcCpuMain::IsUnable(int32_t unitPos) const {
    const auto& unit = *m_TeamMain->m_UnitMain[unitPos];
    return !unit.m_UnitAliveFg || unit.ChkBuffEffectAny({BUFF_PARALYSIS, BUFF_CONFUSION, BUFF_SLEEP});
}

// Returns the position of the unit that is to act, or -1 for nobody. targetPos stays -1 when the
// action names no single target. powerUp can be true beside a result of -1, so look at the result
// first.
int32_t BtlCalcCpuMain::ContAiAutoHeatActionCheck(int32_t& targetPos, bool& powerUp) {
    auto& battle = *m_TeamMain->m_BattleMain;
    targetPos = -1;
    powerUp = false;
    // This leaves before the interval is advanced, so time spent with too little gauge does not
    // count towards the next decision.
    if (ToInt(m_TeamMain->m_HeatGaugeNow) < m_CalcMain->GetBtlOtherDataList(Const::CPUPL_HEAT_HEAT_GAUGE_MIN))
        return -1;
    // These two go ahead of the interval and the scoring. When either finds a unit, the interval
    // starts anew.
    int32_t pos = CheckEnemyAutoHeatForDrunkBuff(powerUp);
    if (pos < 0) pos = CheckEnemyForceInvokeHeatAction(powerUp);
    if (pos >= 0) {
        m_SecHeatAiInterval = 0;
        return pos;
    }
    m_SecHeatAiInterval += battle.m_BattleSpeedSec;
    // The table holds milliseconds, one entry per AI level: 3000 asks for 3 seconds.
    if (m_SecHeatAiInterval < F(m_CalcMain->GetBtlOtherDataList(Const::CPUPL_HEAT_AI_LEVEL1 + m_AiLevel)) * 0.001f)
        return -1;
    // Cleared before anything is scored, so a decision that ends with nobody acting uses up the
    // interval too.
    m_SecHeatAiInterval = 0;
    m_HeatActionPosiNum = m_HeatActionPowUpPosiNum = 0;
    for (const auto& unit : m_TeamMain->m_UnitMain) {
        m_HeatActionPosiNum += unit->m_UnitAliveFg && unit->m_HeatActionPosiFg;
        m_HeatActionPowUpPosiNum += unit->m_UnitAliveFg && unit->m_PowerUpHeatActionPosiFg;
    }
    // One toss settles the kind for the whole side. The share of ready units and the scores depend
    // on it, so it must come before them.
    powerUp = battle.GetRandRange(0, 1) == 1;
    int32_t ready = powerUp ? m_HeatActionPowUpPosiNum : m_HeatActionPosiNum;
    // Share of the living who are ready: three of five give 0.6. It scales the attack and
    // provocation scores.
    m_HeatActionPosiPer = m_TeamMain->m_AliveUnitNum > 0 ? F(ready) / F(m_TeamMain->m_AliveUnitNum) : 0;
    if (!ContAiAutoHeatActionScore(powerUp)) return -1;
    bool early =
        battle.m_Setting->m_WaveStartSec < F(m_CalcMain->GetBtlOtherDataList(Const::CPUPL_HEAT_BTL_TIME_EARLY));
    return ContAiAutoHeatActionTimeMiddle(targetPos, early);
}

// Returns whether any score is left. Attackers and healers are scored by comparison, so the loop
// only gathers them, while the other kinds get their score at once. m_HeatActionPosiPer must be
// set before the call.
bool BtlCalcCpuMain::ContAiAutoHeatActionScore(bool powerUp) {
    auto C = [&](int32_t item) { return m_CalcMain->GetBtlOtherDataList(item); };
    const auto& units = m_TeamMain->m_UnitMain;
    int32_t healers[2] = {};  // of one unit, of all
    struct Attacker {
        int32_t estimate, pos;
    };
    std::vector<Attacker> attackers[2];  // likewise
    for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
        auto& row = m_HeatAiSkillScore[pos];
        const auto& unit = *units[pos];
        // Only these two columns are cleared. The others can still be those of an earlier
        // decision, so a reader must check ROUGHLY before using them.
        row[Score::ROUGHLY] = Roughly::NOBTL_OTHER;
        row[Score::SCORE] = 0;
        if (!unit.m_UnitAliveFg || !unit.m_UnitData) continue;
        int32_t skillId = unit.m_UnitData->GetHeatActionSkillId(powerUp);
        int32_t skillLevel = unit.m_UnitData->GetHeatActionSkillLevel(powerUp);
        if (skillId < 1 || skillLevel < 1 || !(powerUp ? unit.m_PowerUpHeatActionPosiFg : unit.m_HeatActionPosiFg))
            continue;
        int32_t roughly = m_CalcMain->m_Rules.m_Skill.Get(skillId)->GetParam(Skill::ROUGHLY);
        row[Score::ROUGHLY] = roughly;
        row[Score::SKILL_ID] = skillId;
        row[Score::SKILL_LEVEL] = skillLevel;
        switch (roughly) {
            case Roughly::ATK_DAMAGE_SOLO:
            case Roughly::ATK_DAMAGE_RANGE: {
                int32_t attack = unit.m_UnitData->GetParam(BtlCalcUnitData::ATTACK, true);
                float bonus = unit.GetBuffEffectAttackPow();
                // The estimate serves only to rank attackers: 300 attack and a bonus of 0.5 give
                // 450. The row keeps 300 and 500 apart, the bonus in thousandths, because
                // GetAttackDamage adds the bonus itself and would otherwise count it twice.
                attackers[roughly == Roughly::ATK_DAMAGE_RANGE].push_back({ToInt((bonus + 1) * F(attack)), pos});
                row[Score::POWER] = attack;
                row[Score::BUFF] = ToInt(bonus * 1000);
                break;
            }
            case Roughly::RECOVER_HP_SOLO:
                healers[0]++;
                break;
            case Roughly::RECOVER_HP_RANGE:
                healers[1]++;
                break;
            case Roughly::RECOVER_REVIVAL:
                row[Score::SCORE] = C(Const::CPUPL_HEAT_SKILL_TYPE_SCORE_REVIVAL);
                break;
            case Roughly::PARAM_MY_BUFF:
                // Each unit reached adds the table's score once. With none in reach the score is
                // 0, and GetRangeBuff will not take the skill.
                row[Score::SCORE] =
                    MulDiv(GetSkillTargetNumber(false, skillId), C(Const::CPUPL_HEAT_SKILL_TYPE_SCORE_BUFF), 1);
                break;
            case Roughly::PARAM_ENEMY_DEBUFF:
                row[Score::SCORE] =
                    MulDiv(GetSkillTargetNumber(true, skillId), C(Const::CPUPL_HEAT_SKILL_TYPE_SCORE_DEBUFF), 1);
                break;
            case Roughly::PROVOCATION:
                row[Score::SCORE] = ToInt(m_HeatActionPosiPer * F(C(Const::CPUPL_HEAT_SKILL_TYPE_SCORE_PROVOCATION)));
                break;
            default:
                break;
        }
    }

    static constexpr int32_t bases[2][2] = {
        {Const::CPUPL_HEAT_SKILL_TYPE_SCORE_DAMAGE_SOLO, Const::CPUPL_HEAT_SKILL_TYPE_SCORE_DAMAGE_SOLO_SUB},
        {Const::CPUPL_HEAT_SKILL_TYPE_SCORE_DAMAGE_RANGE, Const::CPUPL_HEAT_SKILL_TYPE_SCORE_DAMAGE_RANGE_SUB}};
    for (int32_t range = 0; range < 2; range++) {
        auto& list = attackers[range];
        // Of equal estimates the higher position comes first. Positions differ, so no two entries
        // are equivalent and the order is always the same.
        std::sort(list.begin(), list.end(), [](const Attacker& a, const Attacker& b) {
            return a.estimate != b.estimate ? a.estimate > b.estimate : a.pos > b.pos;
        });
        // With a base of 90, a step of 10 and a ready share of 0.5, the first three places get 45,
        // 40 and 35.
        for (int32_t place = 0; place < static_cast<int32_t>(list.size()); place++)
            if (list[place].estimate >= 1)
                m_HeatAiSkillScore[list[place].pos][Score::SCORE] =
                    ToInt(m_HeatActionPosiPer * F(C(bases[range][0]) - place * C(bases[range][1])));
    }

    if (healers[0] + healers[1] > 0) {
        int32_t damageMax = 0;
        // The largest gap of one living unit. If it is 0, both healing scorers return without
        // giving a score.
        for (const auto& unit : units)
            if (IsHurt(*unit)) damageMax = std::max(damageMax, Missing(*unit));
        if (healers[0] > 0) ContAiAutoHeatActionScoreRecoverHpSolo(damageMax, powerUp);
        if (healers[1] > 0) ContAiAutoHeatActionScoreRecoverHpRange(damageMax, powerUp);
    }

    bool any = false;
    for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
        int32_t& score = m_HeatAiSkillScore[pos][Score::SCORE];
        // The score is turned into a chance between the two table values, and a roll below it
        // takes the score away. ROUGHLY stays in the row: the healing and buff choices also ask
        // for a score, the attack, revival, provocation and final ones do not.
        if (!units[pos]->IsDeadOrNonParticipation() && score >= 1) {
            int32_t chance = ToInt(GetPerConv(F(score), 1, 100, F(C(Const::CPUPL_HEAT_SCORE_SPILL_MIN)),
                                              F(C(Const::CPUPL_HEAT_SCORE_SPILL_MAX)), true));
            if (m_TeamMain->m_BattleMain->GetRandRangePeplayPercentage() < chance) score = 0;
        }
        any |= score > 0;
    }
    return any;
}

// Only the healer with the largest single heal gets a score. Amounts are cut at damageMax, so with
// a gap of 600, heals of 700 and 900 are equal and the lower position wins. Each hurt unit is
// tried because a percentage yields more on a higher maximum HP.
void BtlCalcCpuMain::ContAiAutoHeatActionScoreRecoverHpSolo(int32_t damageMax, bool /*powerUp*/) {
    if (damageMax < 1) return;
    int32_t best = -1, most = 0;
    for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
        const auto& row = m_HeatAiSkillScore[pos];
        if (row[Score::ROUGHLY] != Roughly::RECOVER_HP_SOLO) continue;
        auto heal = GetHeal(row[Score::SKILL_ID], row[Score::SKILL_LEVEL]);
        for (const auto& unit : m_TeamMain->m_UnitMain) {
            if (!IsHurt(*unit)) continue;
            int32_t amount = std::min(damageMax, heal.GetAmount(unit->GetMaxHP()));
            if (amount > most) most = amount, best = pos;
        }
    }
    if (best >= 0)
        m_HeatAiSkillScore[best][Score::SCORE] =
            m_CalcMain->GetBtlOtherDataList(Const::CPUPL_HEAT_SKILL_TYPE_SCORE_RECOVER_HP_SOLO);
}

// Here each heal is cut at the unit's own gap and the sum decides: 500 on gaps of 500, 600 and 100
// is worth 500 + 500 + 100 = 1100. Only the best healer gets a score.
void BtlCalcCpuMain::ContAiAutoHeatActionScoreRecoverHpRange(int32_t damageMax, bool /*powerUp*/) {
    if (damageMax < 1) return;
    int32_t best = -1, most = 0;
    for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
        const auto& row = m_HeatAiSkillScore[pos];
        if (row[Score::ROUGHLY] != Roughly::RECOVER_HP_RANGE) continue;
        auto heal = GetHeal(row[Score::SKILL_ID], row[Score::SKILL_LEVEL]);
        int32_t total = 0;
        for (const auto& unit : m_TeamMain->m_UnitMain)
            if (IsHurt(*unit)) AddCount(total, std::min(Missing(*unit), heal.GetAmount(unit->GetMaxHP())));
        if (total > most) most = total, best = pos;
    }
    if (best >= 0)
        m_HeatAiSkillScore[best][Score::SCORE] =
            m_CalcMain->GetBtlOtherDataList(Const::CPUPL_HEAT_SKILL_TYPE_SCORE_RECOVER_HP_RANGE);
}

// The order of the calls is the order of preference, and the first that finds a unit ends the
// search. Attacks that are possible but not good enough wait in the later values, which the two
// attack methods set before anything here reads them.
int32_t BtlCalcCpuMain::ContAiAutoHeatActionTimeMiddle(int32_t& targetPos, bool early) {
    targetPos = -1;
    bool raidIn = m_TeamMain->m_BattleMain->m_GvGKachikomiFg;
    int32_t pos = -1, later3, later2, later, laterTarget;
    if (!raidIn) {
        if ((pos = ContAiAutoHeatActionRecoverRange()) >= 0) return pos;
        if ((pos = ContAiAutoHeatActionRevival(targetPos)) >= 0) return pos;
        if ((pos = ContAiAutoHeatActionRecoverSolo(targetPos)) >= 0) return pos;
        if ((pos = ContAiAutoHeatActionProvocation()) >= 0) return pos;
    }
    if ((pos = ContAiAutoHeatActionAttackRange(later3, later2)) >= 0) return pos;
    if ((pos = ContAiAutoHeatActionAttackSolo(targetPos, later, laterTarget)) >= 0) return pos;
    // With three or more opponents a kept range attack goes ahead of buffs and debuffs; with two
    // it waits until both have declined.
    if (later3 >= 0) return later3;
    if ((pos = ContAiAutoHeatActionBuff(1)) >= 0) return pos;
    if ((pos = ContAiAutoHeatActionDebuff(1)) >= 0) return pos;
    if (later2 >= 0) return later2;
    // Early in the wave the search ends here, so no gauge goes to a single attack that leaves its
    // target 200 HP or more, nor to the last resort.
    if (early) return -1;
    if (later >= 0) {
        targetPos = laterTarget;
        return later;
    }
    return ContAiAutoHeatActionFinal(targetPos);
}

// At least three must be hurt, and at least two must lack as much as the heal gives. With 500 on
// gaps of 500, 600 and 100 both hold; if the first gap is 499, only one unit can take it in full
// and the heal waits. The largest total wins.
int32_t BtlCalcCpuMain::ContAiAutoHeatActionRecoverRange() {
    int32_t best = -1, most = 0;
    for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
        const auto& row = m_HeatAiSkillScore[pos];
        if (row[Score::ROUGHLY] != Roughly::RECOVER_HP_RANGE || row[Score::SCORE] <= 0 || IsUnable(pos)) continue;
        auto heal = GetHeal(row[Score::SKILL_ID], row[Score::SKILL_LEVEL]);
        if (heal.percent <= 0 && heal.number <= 0) continue;
        int32_t healed = 0, below = 0, total = 0;
        for (const auto& unit : m_TeamMain->m_UnitMain) {
            if (!IsHurt(*unit)) continue;
            int32_t amount = heal.GetAmount(unit->GetMaxHP());
            healed++;
            below += amount <= Missing(*unit);
            AddCount(total, std::min(amount, Missing(*unit)));
        }
        if (healed >= 3 && below >= 2 && total > most) most = total, best = pos;
    }
    return best;
}

// Revives only while at least as many opponents as own units stand: 5 against 4 allows it, 3
// against 4 does not. The first able reviver is taken, whatever its score.
int32_t BtlCalcCpuMain::ContAiAutoHeatActionRevival(int32_t& targetPos) {
    if (m_OpTeamMain->m_AliveUnitNum < m_TeamMain->m_AliveUnitNum || m_TeamMain->m_DeadUnitNum == 0) return -1;
    for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
        if (m_HeatAiSkillScore[pos][Score::ROUGHLY] != Roughly::RECOVER_REVIVAL || IsUnable(pos)) continue;
        int32_t most = -1;
        // The dead unit with the highest maximum HP returns, and a tie goes to the lower position.
        for (const auto& unit : m_TeamMain->m_UnitMain)
            if (unit->IsDead() && unit->GetMaxHP() > most) most = unit->GetMaxHP(), targetPos = unit->m_SetPosNo;
        return pos;
    }
    return -1;
}

// A new pair must beat the held one twice, with more HP restored and a target that has less HP,
// and the heal must fit the target's gap. If 500 for a unit at 400 HP is held, 600 for one at 450
// is refused, while 600 for one at 350 replaces it.
int32_t BtlCalcCpuMain::ContAiAutoHeatActionRecoverSolo(int32_t& targetPos) {
    int32_t best = -1, most = -1, lowest = 999999;
    for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
        const auto& row = m_HeatAiSkillScore[pos];
        if (row[Score::ROUGHLY] != Roughly::RECOVER_HP_SOLO || row[Score::SCORE] <= 0 || IsUnable(pos)) continue;
        int32_t type = m_CalcMain->m_Rules.m_Skill.Get(row[Score::SKILL_ID])->GetEff(0, Skill::TYPE);
        // Needed because most starts at -1: an amount of 0 from another effect would pass the
        // tests below.
        if (type != EffType::RECOVER_HP_PER && type != EffType::RECOVER_HP_NUMBER) continue;
        auto heal = GetHeal(row[Score::SKILL_ID], row[Score::SKILL_LEVEL]);
        for (const auto& unit : m_TeamMain->m_UnitMain) {
            if (!IsHurt(*unit)) continue;
            int32_t amount = heal.GetAmount(unit->GetMaxHP());
            if (amount > Missing(*unit) || amount <= most || unit->GetHpNow() >= lowest) continue;
            most = amount;
            lowest = unit->GetHpNow();
            best = pos;
            targetPos = unit->m_SetPosNo;
        }
    }
    return best;
}

// The candidate is the able provoker with the most defence. It acts only with at least half its
// HP, and with no less HP than the second highest among the able provokers.
int32_t BtlCalcCpuMain::ContAiAutoHeatActionProvocation() {
    int32_t best = -1, most = 0, highest = -1, second = -1;
    for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
        const auto& unit = *m_TeamMain->m_UnitMain[pos];
        if (m_HeatAiSkillScore[pos][Score::ROUGHLY] != Roughly::PROVOCATION || IsUnable(pos)) continue;
        int32_t defence = unit.m_UnitData->GetParam(BtlCalcUnitData::DEFENSE, true);
        if (best < 0 || defence > most) most = defence, best = pos;
        int32_t hp = unit.GetHpNow();
        // second must be updated while highest is still the value from before this unit. For HP of
        // 900, 700 and 800 it goes -1, 700, 800. With a single provoker it stays -1 and rules
        // nothing out.
        second = std::max(second, std::min(hp, highest));
        highest = std::max(highest, hp);
    }
    if (best < 0) return -1;
    const auto& unit = *m_TeamMain->m_UnitMain[best];
    return unit.m_HpPer >= 0.5f && unit.GetHpNow() >= second ? best : -1;
}

// Defeats count first and damage breaks the tie, so two defeats at 900 beat one at 1500. With four
// or more opponents and a defeat the attack goes at once. Otherwise later3 and later2 offer it for
// later; against a single opponent both stay -1.
int32_t BtlCalcCpuMain::ContAiAutoHeatActionAttackRange(int32_t& later3, int32_t& later2) {
    later3 = later2 = -1;
    int32_t best = -1, mostDefeats = 0, mostDamage = 0;
    for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
        const auto& row = m_HeatAiSkillScore[pos];
        if (row[Score::ROUGHLY] != Roughly::ATK_DAMAGE_RANGE || row[Score::POWER] < 1 || IsUnable(pos)) continue;
        const auto& skill = *m_CalcMain->m_Rules.m_Skill.Get(row[Score::SKILL_ID]);
        int32_t defeats = 0, total = 0;
        for (const auto& unit : m_OpTeamMain->m_UnitMain) {
            if (!unit->m_UnitAliveFg) continue;
            int32_t damage = GetAttackDamage(pos, unit->m_SetPosNo, skill, row[Score::SKILL_LEVEL], row[Score::POWER],
                                             row[Score::BUFF]);
            defeats += damage >= unit->GetHpNow();
            AddCount(total, std::min(damage, unit->GetHpNow()));
        }
        if (defeats > mostDefeats || (defeats == mostDefeats && total > mostDamage))
            mostDefeats = defeats, mostDamage = total, best = pos;
    }
    int32_t opponents = m_OpTeamMain->m_AliveUnitNum;
    if (opponents >= 4 && mostDefeats >= 1) return best;
    if (opponents >= 3) later3 = best;
    if (opponents >= 2) later2 = best;
    return -1;
}

// Tries each able attacker on each living opponent, or on the provoking one alone. The best pair
// found is left in the later values even when the result is -1; targetPos is written only for a
// blow that goes now.
int32_t BtlCalcCpuMain::ContAiAutoHeatActionAttackSolo(int32_t& targetPos, int32_t& laterPos, int32_t& laterTargetPos) {
    laterPos = laterTargetPos = -1;
    int32_t provoking = m_TeamMain->m_BattleMain->m_ProvocationUnitPos[m_TeamMain->m_OpTeamNo], bestRest = 0;
    // An opponent that falls comes first, by the least excess; then the one with the least HP left.
    auto rank = [](int32_t rest) { return rest <= 0 ? -int64_t{rest} : (int64_t{1} << 32) + rest; };
    for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
        const auto& row = m_HeatAiSkillScore[pos];
        if (row[Score::ROUGHLY] != Roughly::ATK_DAMAGE_SOLO || row[Score::POWER] < 1 || IsUnable(pos)) continue;
        const auto& skill = *m_CalcMain->m_Rules.m_Skill.Get(row[Score::SKILL_ID]);
        for (const auto& unit : m_OpTeamMain->m_UnitMain) {
            if (!unit->m_UnitAliveFg || (provoking >= 0 && unit->m_SetPosNo != provoking)) continue;
            int32_t rest = unit->GetHpNow() - GetAttackDamage(pos, unit->m_SetPosNo, skill, row[Score::SKILL_LEVEL],
                                                              row[Score::POWER], row[Score::BUFF]);
            // A rest of -10 ranks 10, one of -100 ranks 100, and one of 1 ranks 2^32 + 1, behind
            // everyone who falls. The first pair is taken unseen, since the starting bestRest of 0
            // would already have the best rank.
            if (laterPos >= 0 && rank(rest) >= rank(bestRest)) continue;
            bestRest = rest;
            laterPos = pos;
            laterTargetPos = unit->m_SetPosNo;
        }
    }
    // Up to 199 HP left is good enough: 1000 damage goes at once against 1199 HP, but against 1200
    // it is kept for later.
    if (laterPos < 0 || bestRest > 199) return -1;
    targetPos = laterTargetPos;
    return laterPos;
}

namespace {
// The first effects of own-side buffs and of enemy debuffs that are worth the gauge.
bool IsRangeEffect(const BtlSkillRecord& skill, bool debuff) {
    // The first group is accepted for both directions, the next only for own buffs, the third only
    // for debuffs. The second effect matters to INFLICT_BUFF alone.
    int32_t type = skill.GetEff(0, Skill::TYPE), second = skill.GetEff(1, Skill::TYPE);
    switch (type) {
        case EffType::PRM_DEFENSE:
        case EffType::BUFF_PARAM_DEFENSE:
        case EffType::PRM_MOVE_SPEED:
        case EffType::PRM_ATTACK:
        case EffType::PRM_ATTACK_DEFENSE:
        case EffType::PRM_ALL:
        case EffType::BUFF_PARAM_ATTACK:
        case EffType::BUFF_PARAM_SPEED:
        case EffType::BUFF_PARAM_ATK_DEF:
        case EffType::BUFF_PARAM_ATK_SPD:
        case EffType::BUFF_PARAM_DEF_SPD:
        case EffType::BUFF_PARAM_ATK_DEF_SPD:
            return true;
        case EffType::BUFF_REFLECTION:
        case EffType::SKILL_ATK_COOL_TIME_PER:
        case EffType::BUFF_AVOID:
        case EffType::BUFF_HEAT_GAUGE_ADD:
        case EffType::BUFF_CRITICAL:
        case EffType::BUFF_INVINCIBLE:
        case EffType::BUFF_CRITICAL_DAMAGE:
            return !debuff;
        case EffType::HP_TIME_DAMAGE_PER:
        case EffType::HP_TIME_DAMAGE_NUMBER:
        case EffType::BUFF_PARALYSIS:
        case EffType::BUFF_BLEEDING:
        case EffType::BUFF_BRUISE:
        case EffType::BUFF_CONFUSION:
        case EffType::BUFF_SEALED:
        case EffType::BUFF_FRACTURE:
        case EffType::BUFF_FRACTURE2:
        case EffType::BUFF_DRUNK:
            return debuff;
        case EffType::INFLICT_BUFF:
            return debuff && (second == EffType::BUFF_PARALYSIS || second == EffType::BUFF_CONFUSION ||
                              second == EffType::BUFF_SEALED);
        default:
            return false;
    }
}
}  // namespace

// The highest skill level wins, and at equal levels the lower position. roughly and debuff have to
// agree, since the flag decides which effects are accepted.
int32_t BtlCalcCpuMain::GetRangeBuff(int32_t roughly, bool debuff) const {
    int32_t best = -1, most = 0;
    int32_t gauge = ToInt(m_TeamMain->m_HeatGaugeNow), gaugeMax = ToInt(m_TeamMain->m_HeatGaugeMax);
    for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
        const auto& row = m_HeatAiSkillScore[pos];
        if (row[Score::ROUGHLY] != roughly || row[Score::SCORE] < 1 || IsUnable(pos)) continue;
        int32_t cost = GetHeatActionCost(*m_TeamMain->m_UnitMain[pos], row[Score::SKILL_ID]);
        if (gauge < cost || !IsRangeEffect(*m_CalcMain->m_Rules.m_Skill.Get(row[Score::SKILL_ID]), debuff)) continue;
        // What remains is measured against the full gauge: 800 less a cost of 300, out of 1000,
        // leaves 50 percent. The check above keeps the difference from being negative.
        if (m_TeamMain->m_AliveUnitNum < 3 ||
            MulDiv(gauge - cost, 100, gaugeMax) < m_CalcMain->GetBtlOtherDataList(Const::CPUPL_HEAT_GAUGE_REST))
            continue;
        if (row[Score::SKILL_LEVEL] > most) most = row[Score::SKILL_LEVEL], best = pos;
    }
    return best;
}

int32_t BtlCalcCpuMain::ContAiAutoHeatActionBuff(int32_t /*kind*/) {
    return GetRangeBuff(Roughly::PARAM_MY_BUFF, false);
}

int32_t BtlCalcCpuMain::ContAiAutoHeatActionDebuff(int32_t /*kind*/) {
    return GetRangeBuff(Roughly::PARAM_ENEMY_DEBUFF, true);
}

// The last resort acts only when exactly one able unit has an attack, buff or debuff; with two or
// more nobody acts. Scores are not asked, so a unit whose score fell to chance can still be the
// one.
int32_t BtlCalcCpuMain::ContAiAutoHeatActionFinal(int32_t& targetPos) {
    int32_t found = -1, num = 0;
    for (int32_t pos = 0; pos < UNIT_NUM; pos++) {
        int32_t roughly = m_HeatAiSkillScore[pos][Score::ROUGHLY];
        bool attacks = roughly <= Roughly::ATK_OTHER || roughly == Roughly::PARAM_MY_BUFF ||
                       roughly == Roughly::PARAM_ENEMY_DEBUFF;
        if (!attacks || IsUnable(pos)) continue;
        found = pos;
        num++;
    }
    if (num != 1) return -1;
    // A target is looked up for one kind only: a solo attack when a single own unit stands, a
    // debuff otherwise. In other cases targetPos keeps the caller's -1.
    int32_t aims = m_TeamMain->m_AliveUnitNum == 1 ? Roughly::ATK_DAMAGE_SOLO : Roughly::PARAM_ENEMY_DEBUFF;
    if (m_HeatAiSkillScore[found][Score::ROUGHLY] == aims) targetPos = GetAiAtkTargetMain(found);
    return found;
}

// Estimates the damage without any draw, so that choices can be compared. attack is the plain
// value and buff the bonus in thousandths, as ContAiAutoHeatActionScore stores them.
int32_t BtlCalcCpuMain::GetAttackDamage(int32_t unitPos, int32_t targetPos, const BtlSkillRecord& skill,
                                        int32_t skillLevel, int32_t attack, int32_t buff) const {
    const auto& attacker = *m_TeamMain->m_UnitMain[unitPos];
    const auto& target = *m_OpTeamMain->m_UnitMain[targetPos];
    int32_t percent = 0, level, fix;
    skill.GetAttackPer(percent, skillLevel);
    int32_t kind = skill.GetEff(0, Skill::TARGET_TYPE);
    int32_t hits = kind == eSkillTarget::ALL_RANDOM || kind == eSkillTarget::ENEMY_RANDOM ? 1 : skill.GetAttackTimes();
    int32_t relation = attacker.m_UnitSkill.ChkAttributeData(attacker, target, skill.GetEff(0, Skill::ATTRIBUTE));

    float attribute = 0;
    // fix says when the bonus applies: it is the attacker's own type, or -1 for a weak target, or
    // -2 for a resistant one.
    if (attacker.GetBuffEffectValue(ATTR_ATTACK, level, fix) &&
        (fix == attacker.m_UnitData->GetParam(BtlCalcUnitData::TYPE, true) ||
         (fix == -1 && relation == eDamageStat::WEAK) || (fix == -2 && relation == eDamageStat::RESIST)))
        attribute = F(level) * 0.01f;
    float defence = F(target.m_UnitData->GetParam(BtlCalcUnitData::DEFENSE, true)), defenceBonus = 0;
    // At most one bonus is used. The first keeps its percentage in fix, the second in level.
    if (target.GetBuffEffectValue(PRM_DEFENSE, level, fix))
        defenceBonus = F(fix) * 0.01f;
    else if (target.GetBuffEffectValue(TEAM_MAN_DEAD_PRM_DEFENCE, level, fix))
        defenceBonus = F(level) * 0.01f;
    float share = F(m_CalcMain->GetBtlOtherDataList(Const::ATK_DAMAGE_ATK_PARAM_PER)) * 0.01f;
    float rate = relation == eDamageStat::WEAK     ? F(m_TeamMain->m_AtkDamageWeakPer) * 0.01f
                 : relation == eDamageStat::RESIST ? F(m_TeamMain->m_AtkDamageResistPer) * 0.01f
                                                   : 1;
    // The share passes the defence, and only the rest is reduced by it, down to zero at most. With
    // 1000 power, a share of 0.25 and 350 defence, 250 + (750 - 350) = 650; with 900 defence, 250
    // remain.
    float power = (F(buff) * 0.001f + F(percent) * 0.01f + attribute) * F(attack);
    float rest = power * (1 - share) - (defenceBonus + 1) * defence;
    int32_t hit = ToInt((power * share + std::max(rest, 0.0f)) * rate);
    return std::max(MulDiv(hits, hit, 1), 0);
}

// Counts the units a skill reaches on the side asked for, as the factor for the buff and debuff
// scores. An unknown skill gives 0.
int32_t BtlCalcCpuMain::GetSkillTargetNumber(bool enemySide, int32_t skillId) const {
    using Kind = eSkillTarget;
    const auto* skill = m_CalcMain->m_Rules.m_Skill.GetOrNull(skillId);
    if (!skill) return 0;
    // For INFLICT_BUFF the target is read from the second effect, where IsRangeEffect also looks
    // for the state.
    int32_t row = skill->GetEff(0, Skill::TYPE) == EffType::INFLICT_BUFF ? 1 : 0;
    int32_t kind = skill->GetEff(row, Skill::TARGET_TYPE), value = skill->GetEff(row, Skill::TARGET_VALUE);
    auto count = [&](bool own, int32_t item, int32_t wanted, bool equal = true) {
        int32_t num = 0;
        for (const auto& unit : (own ? m_TeamMain : m_OpTeamMain)->m_UnitMain)
            num += unit->m_UnitAliveFg && (unit->m_UnitData->GetParam(item, true) == wanted) == equal;
        return num;
    };
    constexpr int32_t GENDER = BtlCalcUnitData::GENDER, TYPE = BtlCalcUnitData::TYPE;
    switch (kind) {
        case Kind::MY_SELF:
        case Kind::ALLY_MEMBER:
            return enemySide ? 0 : 1;
        case Kind::ALLY_TEAM:
            return enemySide ? 0 : m_TeamMain->m_AliveUnitNum;
        case Kind::ENEMY_MEMBER:
            return enemySide ? 1 : 0;
        case Kind::ENEMY_ALL:
            return enemySide ? m_OpTeamMain->m_AliveUnitNum : 0;
        case Kind::ALL:
            return (enemySide ? m_OpTeamMain : m_TeamMain)->m_AliveUnitNum;
        case Kind::ALLY_RANDOM:
        case Kind::ENEMY_RANDOM:
            return 1;
        // These four kinds name their side themselves, so enemySide plays no part. For the ALL
        // kinds below it picks the side to count.
        case Kind::ALLY_MALE:
            return count(true, GENDER, eGender::MALE);
        case Kind::ALLY_FEMALE:
            return count(true, GENDER, eGender::FEMALE);
        case Kind::ENEMY_MALE:
            return count(false, GENDER, eGender::MALE);
        case Kind::ENEMY_FEMALE:
            return count(false, GENDER, eGender::FEMALE);
        case Kind::ALL_MALE:
            return count(!enemySide, GENDER, eGender::MALE);
        case Kind::ALL_FEMALE:
            return count(!enemySide, GENDER, eGender::FEMALE);
        case Kind::ALLY_ATTR:
            return enemySide ? 0 : count(true, TYPE, value);
        case Kind::ALLY_NON_ATTR:
            return enemySide ? 0 : count(true, TYPE, value, false);
        case Kind::ENEMY_ATTR:
            return enemySide ? count(false, TYPE, value) : 0;
        case Kind::ENEMY_NON_ATTR:
            return enemySide ? count(false, TYPE, value, false) : 0;
        default:
            break;
    }
    // These kinds return their limit, even if fewer units stand. The ranges rest on the order of
    // the enumerators: a new kind placed between their ends would be included.
    bool priority = (kind >= Kind::ALLY_PRI_HP_HIGH && kind <= Kind::ALL_PRI_BUFF_PLUS) ||
                    (kind >= Kind::ALLY_PRI_CT_HIGH && kind <= Kind::ENEMY_PRI_CT_LOW);
    return priority ? skill->GetEff(row, Skill::TARGET_MAX) : 0;
}

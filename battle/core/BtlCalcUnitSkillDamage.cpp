// The damage of an action's records. Nothing loses HP here; the records are applied afterwards.
#include "battle/core/BtlCalcBattleMain.h"
#include "battle/core/BtlEvents.h"

using enum BtlCalcDefine::eSkillEffItem_::Type;
using Item = BtlCalcUnitSkill::eSkillValueItem;
using Stat = BtlCalcDefine::eDamageStat;
using Action = BtlCalcDefine::eActionType;
using Option = BtlCalcUnitSkill::DamageOptionFlag;

namespace {
float F(int32_t value) { return static_cast<float>(value); }
// Hits that come from an ability land like others but set off less: no counter, no reflection, no
// avoid count and no after-attack buffs on the attacker.
bool IsFromAbility(int32_t actionType) {
    return actionType == Action::SKILL_ATTACK_FROM_ABI_WITH_MOTION ||
           actionType == Action::SKILL_ATTACK_FROM_ABI_WITHOUT_MOTION;
}
// Plain attacks add their hits to the side's combo.
bool IsComboAction(int32_t actionType) {
    return actionType == Action::ATTRIBUTE || BtlCalcDefine::IsCounter(actionType);
}
}  // namespace

// Stores the affinity result in DAMAGE_STAT and returns the matching multiplier, so a weak
// percentage of 150 gives 1.5 and a neutral hit gives 1. It overwrites whatever stat stood there,
// so it has to run before SetHpDamageCommon, which may replace it with MISS, COUNTER, AVOID or
// INVALID.
float BtlCalcUnitSkill::SetAffinity(Record& record, const BtlCalcUnitMain& target) const {
    int32_t stat = record[Item::DAMAGE_STAT] = ChkAttributeData(*m_UnitMain, target, record[Item::ATTRIBUTE]);
    if (stat == Stat::WEAK) return F(m_TeamMain[0]->m_AtkDamageWeakPer) * 0.01f;
    if (stat == Stat::RESIST) return F(m_TeamMain[0]->m_AtkDamageResistPer) * 0.01f;
    return 1;
}

// Calls `strike` with each record of these effects; it answers whether the record has hit. The last one that has.
template <class F>
BtlCalcUnitSkill::Hit BtlCalcUnitSkill::EachHit(std::initializer_list<int32_t> effects, F strike) {
    // The record pointer stays null when no strike answers true; FinishDamageWalk relies on that.
    // Inside this template F is the type of the callback, not the conversion helper above.
    Hit last;
    for (int32_t team = 0; team < TEAM_NUM; team++)
        for (int32_t pos = 0; pos < UNIT_NUM; pos++)
            for (int32_t same = 0; same < SKILL_EFF_SAME_MAX; same++)
                for (int32_t effect : effects) {
                    // The effects form the innermost loop, so for one unit the records of
                    // different effects alternate by their `same` index instead of running effect
                    // by effect.
                    const int32_t count = GetSkillEfSet(team, pos, effect, same);
                    if (count <= 0) continue;
                    auto& record = GetSkillEfDataSet(team, pos, effect, same);
                    auto& target = GetUnit(team, pos);
                    const Hit hit{&record, team, pos, &target, effect, same, count};
                    // A strike that answers false gets no after-effect and cannot become the last
                    // hit.
                    if (!strike(hit)) continue;
                    last = hit;
                    // Records with EFF_RANGE_FG at -1 are held back here, because their
                    // after-effect comes once per walk, on the last hit, in FinishDamageWalk.
                    if (record[Item::EFF_RANGE_FG] != -1) SetAfterSkillCommon(record, team, pos, target);
                }
    return last;
}

namespace {
// By how much the attacker is stronger than its value says.
float AttackBonus(const BtlCalcUnitMain& attacker, const BtlCalcUnitMain& target, bool byDefence, int32_t affinity,
                  int32_t skillUseType, int32_t actionType) {
    // Buff levels are percentages and the result is a fraction to be added to 1: levels 20 and 15
    // give 0.35, hence an attack of 1.35 times the raw value.
    auto attrAttack = [&](int32_t key) { return F(attacker.GetBuffLevelOf(ATTR_ATTACK, key)) * 0.01f; };
    const int32_t type = target.m_UnitData->GetParam(BtlCalcUnitData::TYPE, true);
    int32_t level, fix;
    // `level` and `fix` may be read only when this is true, so each later test asks counterHolds
    // before it looks at `fix`.
    const bool counterHolds = attacker.GetBuffEffectValue(BUFF_COUNTER_DAMAGE, level, fix);
    // The value of `fix` also says which stat a counter strikes with. From 10000 to 19999 it means
    // defence, with the bonus in what exceeds 10000, so 10050 adds 0.5; up to 9999 it means attack
    // and is itself the percentage. This branch returns early, so the affinity, abnormal state and
    // skill bonuses below count only for attack-based damage.
    if (byDefence) {
        float bonus = attacker.GetBuffEffectDefensePow();
        if ((actionType == Action::COUNTER_ENEMY_BY_DEF || actionType == Action::COUNTER_ALLY_BY_DEF) && counterHolds &&
            fix >= 10000 && fix <= 19999)
            bonus += F(fix - 10000) * 0.01f;
        return bonus + attrAttack(type);
    }
    float bonus = attacker.GetBuffEffectAttackPow();
    if ((actionType == Action::COUNTER_ENEMY || actionType == Action::COUNTER_ALLY) && counterHolds && fix <= 9999)
        bonus += F(fix) * 0.01f;
    bonus += attrAttack(type);
    // Keys -1 and -2 hold the bonuses for weak and resistant targets; they come on top of the
    // bonus for the target's own type.
    if (affinity == Stat::WEAK) bonus += attrAttack(-1);
    if (affinity == Stat::RESIST) bonus += attrAttack(-2);
    // Each abnormal state the target is in adds its own bonus, so several states stack.
    for (int32_t state = 0; state < eAbnormalStateType::NUM; state++)
        if (target.ChkAbnormalStateCheck(state))
            bonus += F(attacker.GetBuffLevelOf(BUFF_ABNORMAL_PRM_ATTACK, state)) * 0.01f;
    if (skillUseType == eSkillUseType::BTL_HEAT_ACTION)
        bonus += F(attacker.GetBuffLevel(BUFF_HEAT_ACTTION_ATK)) * 0.01f;
    if (skillUseType == eSkillUseType::BTL_SKILL_ATTACK)
        bonus += F(attacker.GetBuffLevel(BUFF_SKILL_ATTACK_PRM_ATK)) * 0.01f;
    return bonus;
}

// Yields the defence that is set against the attack: raw value, then buffs, then the shares the
// attacker ignores. Penetration skips all of it and returns 0, even for a target with
// BUFF_RESIST_IGNORE_DEFENSE.
float Defence(const BtlCalcUnitMain& attacker, const BtlCalcUnitMain& target, const BtlCalcUnitSkill::Record& record,
              int32_t affinity) {
    if (attacker.ChkBuffEffect(BUFF_PENETRATE) || (record[Item::PENETRATE] & Option::PENETRATE)) return 0;
    auto attrDefence = [&](int32_t key) { return F(target.GetBuffLevelOf(ATTR_DEFENCE, key)) * 0.01f; };
    float bonus = target.GetBuffEffectDefensePow();
    bonus += attrDefence(attacker.m_UnitData->GetParam(BtlCalcUnitData::TYPE, true));
    // The affinity is still seen from the attacker, and the keys are crossed compared with
    // AttackBonus: WEAK reads -2 here and RESIST reads -1.
    if (affinity == Stat::WEAK) bonus += attrDefence(-2);
    if (affinity == Stat::RESIST) bonus += attrDefence(-1);
    float defence = std::max(0.0f, F(target.m_UnitData->GetParam(BtlCalcUnitData::DEFENSE, true)) * (1 + bonus));
    // This guards only against the partial reductions below; buffs and debuffs on the defence
    // itself have already been counted.
    if (target.ChkBuffEffect(BUFF_RESIST_IGNORE_DEFENSE)) return defence;
    auto ignore = [&](int32_t per) { defence = std::max(0.0f, defence - defence * F(per) / 100); };
    int32_t level, fix;
    // The two reductions follow each other and are not summed: a defence of 1000 with ADD2 at 30
    // and a buff level of 20 goes to 700 and then to 560, not to 500.
    if (record[Item::ADD2] != 0) ignore(record[Item::ADD2]);
    if (attacker.GetBuffEffectValue(BUFF_IGNORE_DEFENSE, level, fix)) ignore(level);
    return defence;
}

// The record's own strength; each further one of the same kind can be stronger than the one before.
float Power(const BtlCalcUnitMain& attacker, const BtlCalcUnitMain& target, const BtlCalcUnitSkill::Record& record,
            int32_t same, int32_t actionType) {
    // VALUE is still the strength in percent at this point; SetHpDamagePerCalc later puts the
    // damage in its place.
    float power = F(record[Item::VALUE]) * 0.01f;
    if (actionType == Action::SKILL_ATTACK) power += F(attacker.GetBuffLevel(BUFF_SKILL_POWER_CORRECTION)) * 0.01f;
    power = std::max(0.0f, power);
    // The attacker's and the target's levels are summed and then compounded once for each earlier
    // record. With VALUE 150 and a sum of 20, the record with `same` 0 keeps 1.5, the next has 1.8
    // and the third 2.16. A negative sum weakens the later records instead.
    int32_t multi = attacker.GetBuffLevel(BUFF_PER_DAMAGE_MULTI);
    BtlCalcDefine::AddCount(multi, target.GetBuffLevel(BUFF_PER_DAMAGE_MULTI_FOR_DEFENCE));
    if (multi != 0)
        for (int32_t i = 0; i < same; i++) power = power + F(multi) / 100 * power;
    return std::max(0.0f, power);
}
}  // namespace

// Computes damage from the attacker's attack or defence. Each record passes through base value,
// multipliers, random addition, cut and increase, and is then handed to SetHpDamageCommon, which
// decides whether it arrives and what follows from it.
void BtlCalcUnitSkill::SetHpDamagePerCalc(int32_t skillUseType, bool sureHit, int32_t actionType) {
    auto& battle = *m_UnitMain->m_BattleMain;
    auto& view = m_CalcMain->m_View;
    const auto& attacker = *m_UnitMain;
    auto C = [&](int32_t item) { return m_CalcMain->GetBtlOtherDataList(item); };
    bool pvp = m_CalcMain->IsBattleKind({eBattleKind::PvP}), gvg = m_CalcMain->IsBattleKind({eBattleKind::GVG});
    bool tuto = view.ChkTutoPlay();

    // The critical rate is counted in thousandths, to match the draw from 0 to 999. The configured
    // percentage is therefore multiplied by 10, while the buff values are added as they are: 5
    // percent and a buff of 120 give 170, or 17 percent.
    int32_t criticalRate = 10 * C(pvp ? BtlOtherData::PVP_ATK_CRITICAL_PER : BtlOtherData::ATK_CRITICAL_PER);
    int32_t criticalBonus = 0, level, fix;
    if (attacker.GetBuffEffectValue(BUFF_CRITICAL, level, fix)) AddCount(criticalRate, level), criticalBonus = fix;
    AddCount(criticalRate, attacker.GetBuffLevel(BUFF_DISABLE_CLEAR_PARAM_CRITICAL));
    // The roles are reversed compared with BUFF_CRITICAL: here `fix` raises the rate and `level`
    // raises the critical damage.
    if (attacker.GetBuffEffectValue(BUFF_CRITICAL_DAMAGE, level, fix))
        AddCount(criticalRate, fix), AddCount(criticalBonus, level);
    float spread = F(C(BtlOtherData::ATK_DAMAGE_RAND_RANGE_PER)) * 0.01f;

    bool taken = false;
    const Hit last = EachHit({HP_DAMAGE_PER, HP_DAMAGE_PER_BY_DEFENCE}, [&](const Hit& hit) {
        auto& record = *hit.record;
        auto& target = *hit.target;
        // Answering false keeps an empty place or a fallen unit from becoming the last hit.
        if (!target.m_UnitData || !target.m_UnitAliveFg) return false;
        const auto& from = *attacker.m_UnitData;
        const bool byDefence = hit.effect == HP_DAMAGE_PER_BY_DEFENCE;
        // Needed before SetAffinity runs, since the attack and defence bonuses already depend on
        // it.
        const int32_t affinity = ChkAttributeData(attacker, target, record[Item::ATTRIBUTE]);
        const float raw = F(from.GetParam(byDefence ? BtlCalcUnitData::DEFENSE : BtlCalcUnitData::ATTACK, true));
        const float attack = raw * (1 + AttackBonus(attacker, target, byDefence, affinity, skillUseType, actionType));
        const float defence = Defence(attacker, target, record, affinity);
        // The configured coefficients are in ten-thousandths. Only the difference of attack and
        // defence is held at 0, so a defence above the attack still leaves the constant, raw and
        // level parts. The raw part ignores buffs.
        const float base =
            F(C(BtlOtherData::DAMAGE_CALC_001)) * 0.0001f + raw * F(C(BtlOtherData::DAMAGE_CALC_002)) * 0.0001f +
            F(from.GetParam(BtlCalcUnitData::LEVEL, true)) * F(C(BtlOtherData::DAMAGE_CALC_003)) * 0.0001f +
            std::max(0.0f, F(C(BtlOtherData::DAMAGE_CALC_004)) * 0.0001f * attack -
                               defence * F(C(BtlOtherData::DAMAGE_CALC_005)) * 0.0001f);
        const float power = Power(attacker, target, record, hit.same, actionType);
        const float affinityRate = SetAffinity(record, target);

        // Works on a copy, because a sleeping target raises the rate for its own record only. The
        // sleep level is a percentage and becomes thousandths: level 30 adds 300.
        int32_t rate = criticalRate;
        bool sure = sureHit;
        if (target.GetBuffEffectValue(BUFF_SLEEP, level, fix)) {
            AddCount(rate, MulDiv(level, 10, 1));
            sure = true;
        }
        float critical = 1;
        if (!tuto && battle.GetRandRangeReplay(0, 999) < rate) {
            record[Item::CRITICAL] = 1;
            critical = F(C(BtlOtherData::ATK_CRITICAL_HP_DAMAGE_PER) + criticalBonus) * 0.01f;
        }
        // Zero means that no adjustment is set, not that the damage is zero.
        const float adjust = record[Item::EFF_DAMAGE] != 0 ? F(record[Item::EFF_DAMAGE]) * 0.01f : 1;
        const float gvgRate = gvg ? m_TeamMain[0]->m_GvGDamagePer : 1;
        const int32_t pvpPer =
            attacker.m_TeamNo == eTeamNo::PLAYER ? BtlOtherData::PVP_ATK_DAMAGE_PER : BtlOtherData::PVP_DEF_DAMAGE_PER;
        const float pvpRate = pvp ? F(C(pvpPer)) * 0.01f : 1;
        int32_t damage =
            std::max(0, ToInt(base * affinityRate * power * adjust * critical * gvgRate * from.m_DamageAdd * pvpRate));
        // Decided before the random addition and the cut, and before it is known whether the hit
        // lands, so an avoided hit still enters its target here.
        if (damage >= 1) {
            taken = true;
            AddTakenDamageTarget(hit.team, hit.pos);
        }
        // The random part is only ever added. With a spread of 0.05, a damage of 200 gains up to
        // 10; for small damage the configured minimum sets the range, so even a damage of 0 can
        // gain something. The tutorial skips both this draw and the critical one.
        int32_t drawn = 0;
        if (!tuto)
            drawn = battle.GetRandRangeReplay(
                0, std::max(ToInt(spread * F(damage)), C(BtlOtherData::ATK_DAMAGE_RAND_RANGE_MIN)));
        AddCount(damage, drawn);
        damage = CheckDamageCut(damage, target);
        damage = CheckDamageUp(damage, attacker);
        // During this tutorial step a damage above the cap is replaced by the cap plus 0 to 10, so
        // the result may lie slightly over the cap.
        int32_t cap = C(BtlOtherData::TUTO_1_2_QUEST_NORMAL_ATTACK_MAX_DAMAGE);
        if ((actionType == Action::NORMAL || actionType == Action::ATTRIBUTE) && damage > cap &&
            view.ChkPlayId(BtlCalcCore::eTutoId::STEP_TUTO_FLAG002))
            damage = cap + battle.GetRandRangeReplay(0, 10);
        // Told before SetHpDamageCommon runs, so the event also goes out for hits that are then
        // missed, avoided or countered. `level` already contains cut and increase, while `drawn`
        // is the addition before them.
        BtlEvents::Tell({.kind = BtlEvent::eKind::DAMAGE,
                         .teamNo = target.m_TeamNo,
                         .unitPos = target.m_SetPosNo,
                         .level = damage,
                         .drawn = drawn,
                         .factors = {base, affinityRate, power, adjust, critical, gvgRate, from.m_DamageAdd, pvpRate}});
        // From here on VALUE means damage. Power has to be read before this line, and
        // SetHpDamageCommon expects the damage to be in place.
        record[Item::VALUE] = damage;
        SetHpDamageCommon(record, hit.team, hit.pos, target, sure, actionType);
        // Only MISS keeps a hit out of the combo; avoided, countered and invalid ones still count.
        if (IsComboAction(actionType) && record[Item::DAMAGE_STAT] != Stat::MISS) ProcNormalAttackCombo();
        return true;
    });
    // Asked only when some damage was computed, because SetTakenDamageRecords empties the
    // attacker's stock.
    if (taken) SetTakenDamageRecords(skillUseType);
    FinishDamageWalk(last);
}

// Whoever was hit also gets back what the attacker has stored of the damage it took.
void BtlCalcUnitSkill::SetTakenDamageRecords(int32_t skillUseType) {
    // The stock is spent by this call, before the targets are looked at.
    int32_t stock = GetTakenDamage(skillUseType);
    if (stock <= 0) return;
    for (auto& place : takenDamageTargets) {
        if (!place || place->Registered) continue;
        // Each target receives the whole stock and not a share of it: a stock of 300 and three
        // targets make three records of 300. SetTakenHpDamage limits them later.
        SetSkillEffData({place->TeamNo, place->UnitPos, TAKEN_DAMAGE, 0, 0, stock, 0, 0, 0, -1, TAKEN_DAMAGE_SKILL_ID,
                         6, 0, true, 100, false, 0});
        // Keeps a later damage walk from giving the same target a second record.
        place->Registered = true;
    }
}

// Closes a walk: the after-effect that EachHit held back for records with EFF_RANGE_FG at -1 is
// given once, for the last hit. Nothing happens if no record was computed.
void BtlCalcUnitSkill::FinishDamageWalk(const Hit& last) {
    if (!last.record) return;
    if ((*last.record)[Item::EFF_RANGE_FG] == -1) SetAfterSkillCommon(*last.record, last.team, last.pos, *last.target);
    m_UnitMain->CheckBossAbilityOnAllyAttack(2);
}

// Computes damage from fixed amounts. Attack, defence, criticals and random spread play no part,
// but affinity, cut and increase do.
void BtlCalcUnitSkill::SetHpDamageNumberCalc(int32_t skillUseType, bool sureHit, int32_t actionType) {
    bool pvp = m_CalcMain->IsBattleKind({eBattleKind::PvP});
    float pvpRate = F(m_CalcMain->GetBtlOtherDataList(BtlOtherData::PVP_FIXED_DAMAGE_PER)) * 0.01f;
    bool taken = false;
    const Hit last = EachHit({HP_DAMAGE_NUMBER, FIXED_DAMAGE_PER_HP, HEAL_TO_FIXED_DAMAGE}, [&](const Hit& hit) {
        auto& record = *hit.record;
        auto& target = *hit.target;
        bool computed = false;
        for (int32_t i = 0; i < hit.count && target.m_UnitAliveFg; i++) {
            computed = true;
            int32_t base = record[Item::VALUE];
            // VALUE is a percentage of the target's maximum HP here, so 15 against 20000 HP gives
            // 3000. With a FIX other than 1 or 2 the base is 0.
            if (hit.effect == FIXED_DAMAGE_PER_HP)
                base = record[Item::FIX] == 1 || record[Item::FIX] == 2 ? MulDiv(target.GetMaxHP(), base, 100) : 0;
            // The amount healed is the source and LEVEL the percentage taken from it; VALUE is not
            // read.
            if (hit.effect == HEAL_TO_FIXED_DAMAGE) base = MulDiv(record[Item::LEVEL], GetHealAmount(), 100);
            float rate = SetAffinity(record, target);
            // Damage measured by the target's maximum HP is exempt from the PvP rate.
            if (pvp && hit.effect != FIXED_DAMAGE_PER_HP) rate *= pvpRate;
            if (record[Item::EFF_DAMAGE] != 0) rate *= F(record[Item::EFF_DAMAGE]) * 0.01f;
            int32_t damage = std::max(0, CheckDamageCut(ToInt(F(base) * rate), target));
            damage = CheckDamageUp(damage, *m_UnitMain);
            // Unlike in SetHpDamagePerCalc, the target is entered only if something is left after
            // the cut.
            if (damage > 0) {
                taken = true;
                AddTakenDamageTarget(hit.team, hit.pos);
            }
            record[Item::VALUE] = damage;
            SetHpDamageCommon(record, hit.team, hit.pos, target, sureHit || target.ChkBuffEffect(BUFF_SLEEP),
                              actionType);
            if (IsComboAction(actionType) && record[Item::DAMAGE_STAT] != Stat::MISS) ProcNormalAttackCombo();
        }
        return computed;
    });
    if (taken) SetTakenDamageRecords(skillUseType);
    FinishDamageWalk(last);
}

// Handles records whose value is already final, such as those Reflect writes. They go into the
// statistics and feed the target's stock; the strike answers false each time, so they have no
// after-effect.
void BtlCalcUnitSkill::SetHpDamageBuffNumberCalc() {
    EachHit({HP_DAMAGE_BUFF_NUMBER}, [&](const Hit& hit) {
        auto& target = *hit.target;
        if (!target.m_UnitAliveFg) return false;
        int32_t value = (*hit.record)[Item::VALUE], level, fix;
        m_UnitMain->m_BattleMain->m_CollectDataCont.RecordUnitAttackDamage(m_UnitMain->m_TeamNo, m_UnitMain->m_SetPosNo,
                                                                           value);
        if (!target.GetBuffEffectValue(BUFF_TAKEN_DAMAGE_STOCK, level, fix)) return false;
        // `level` is the percentage that is stored: 400 damage at level 50 adds 200. Damage a unit
        // deals to itself is reported by a separate call.
        int32_t amount = ToInt(F(level) * F(value) * 0.01f);
        if (&target == m_UnitMain)
            target.AddTakenDamageSelf(amount);
        else
            target.AddTakenDamage(amount);
        return false;
    });
}

// Turns the records made by SetTakenDamageRecords into damage. It enters no targets and adds
// nothing to the combo.
void BtlCalcUnitSkill::SetTakenHpDamage(bool sureHit, int32_t actionType) {
    bool pvp = m_CalcMain->IsBattleKind({eBattleKind::PvP});
    FinishDamageWalk(EachHit({TAKEN_DAMAGE}, [&](const Hit& hit) {
        auto& record = *hit.record;
        auto& target = *hit.target;
        bool computed = false;
        // Only the first record of a unit is computed; further ones answer false and are passed
        // over.
        for (int32_t i = 0; hit.same == 0 && i < hit.count && target.m_UnitAliveFg; i++) {
            computed = true;
            // The limit applies to the stored amount, before affinity and the other rates, so the
            // final damage can exceed it.
            int32_t base =
                std::min(record[Item::VALUE], m_CalcMain->GetBtlOtherDataList(BtlOtherData::TAKEN_DAMAGE_ATTACK_LIMIT));
            float rate = SetAffinity(record, target);
            if (pvp) rate *= F(m_CalcMain->GetBtlOtherDataList(BtlOtherData::PVP_FIXED_DAMAGE_PER)) * 0.01f;
            if (record[Item::EFF_DAMAGE] != 0) rate *= F(record[Item::EFF_DAMAGE]) * 0.01f;
            int32_t damage = std::max(0, CheckDamageCut(ToInt(F(base) * rate), target));
            record[Item::VALUE] = CheckDamageUp(damage, *m_UnitMain);
            SetHpDamageCommon(record, hit.team, hit.pos, target, sureHit, actionType);
        }
        return computed;
    }));
}

// Puts a new record on the acting unit's own place, where team index 0 is its own side.
// Self-damage, healing from a hit and reflected damage all take this way.
BtlCalcUnitSkill::Record& BtlCalcUnitSkill::AddOwnRecord(int32_t effect, int32_t value) {
    int32_t pos = m_UnitMain->m_SetPosNo, same;
    auto& record = GetSkillEfDataSetFree(0, pos, effect, same);
    SetSkillEfSet(0, pos, effect, same, -1);
    // Clears whatever the place held before, so fields not set below are 0 and a caller may add
    // option flags with |=.
    record = {};
    record[Item::SKILL_ID] = m_ActiSkillId;
    record[Item::VALUE] = value;
    record[Item::ADD_BUF] = -1;
    record[Item::BUF_PER] = 100;
    record[Item::BY_TEAM_NO] = m_UnitMain->m_TeamNo;
    record[Item::BY_UNIT_POS] = pos;
    return record;
}

// Both protections are summed before the limit applies: 30 and 40 under a limit of 60 give 60. A
// negative percentage buff counts as 0.
int32_t BtlCalcUnitSkill::GetTeamProtectCut(const BtlCalcUnitMain& unit) const {
    int32_t cut = unit.GetBuffLevel(TEAM_DAMAGE_PROTECT);
    AddCount(cut, std::max(unit.GetBuffLevel(BUFF_TEAM_DAMAGE_PROTECT_PER), 0));
    return std::min(cut, m_CalcMain->GetBtlOtherDataList(BtlOtherData::TEAM_DAMAGE_PROTECT_LIMIT));
}

namespace {
// Heals a share of the unit's maximum HP, whatever damage was held off: level 5 with 10000 HP
// gives 500.
void DrainWhileInvincible(BtlCalcUnitMain& unit) {
    int32_t drain, none;
    if (unit.GetBuffEffectValue(BUFF_HP_DRAIN_WHILE_INVINCIBLE, drain, none))
        unit.SetHpRecoverList(BtlCalcDefine::MulDiv(drain, unit.GetMaxHP(), 100), 0, 0);
}
}  // namespace

// What a computed hit does and brings with it. A shielded target neither strikes back nor avoids nor reflects.
void BtlCalcUnitSkill::SetHpDamageCommon(Record& record, int32_t team, int32_t pos, BtlCalcUnitMain& target,
                                         bool sureHit, int32_t actionType) {
    auto& battle = *m_UnitMain->m_BattleMain;
    auto& attacker = *m_UnitMain;
    const bool stockItem = actionType == Action::BTL_STOCK_ITEM_SKILL, ability = IsFromAbility(actionType);
    // Sleep, restraint, the target's m_UnitLastActionFg, counters and stock items all count as
    // shielding. This keeps a counter from being countered in turn.
    const bool shielded = IsCounter(actionType) || stockItem || target.ChkBuffEffect(BUFF_RESTRANINT) ||
                          target.ChkBuffEffect(BUFF_SLEEP) || target.m_UnitLastActionFg;
    if (!Lands(record, target, sureHit, shielded, actionType)) return;

    int32_t damage = record[Item::VALUE], level, fix;
    // Penetration is asked first, so a penetrating hit never reaches the invincibility check. The
    // level is the percentage held off: 1000 damage at level 80 leaves 200. The unit is healed
    // even if part of the damage gets through.
    if (!attacker.ChkBuffEffect(BUFF_PENETRATE) && !(record[Item::PENETRATE] & Option::PENETRATE) &&
        target.ChkBuffEffectSubValueFix(BUFF_INVINCIBLE, level, fix)) {
        AddCount(damage, -MulDiv(level, damage, 100));
        DrainWhileInvincible(target);
        record[Item::VALUE] = damage;
    }
    // With no damage left, none of the consequences below take place, and the place is not marked
    // as damaged.
    if (damage < 1) return;

    // The sign chooses the direction: for 500 damage, -20 costs the attacker 100 HP and 20 gives
    // it 100 back.
    int32_t drainPer = record[Item::ADD1];
    if (drainPer < 0) AddOwnRecord(HP_DAMAGE_NUMBER, ToInt(F(damage) * F(-drainPer) / 100));
    if (drainPer > 0) AddOwnRecord(HP_RECOVER_NUMBER, ToInt(F(damage) * F(drainPer) / 100));
    // Only an attacker below full HP draws for this. `fix` is the chance and `level` the share of
    // the damage that is healed.
    if (attacker.m_HpPer < 1 && attacker.GetBuffEffectValue(BUFF_DRAIN_ATTACK, level, fix)) {
        const int32_t t = battle.GetRandRangePeplayPercentage();
        BtlEvents::Chance(attacker, BUFF_DRAIN_ATTACK, fix, t, t <= fix);
        if (t <= fix) AddOwnRecord(HP_RECOVER_NUMBER, ToInt(F(level) * 0.01f * F(damage)));
    }

    // A covering unit receives what happens to the hit unit.
    auto* receiver = &target;
    // A negative position means that nobody covers. Hits from the own team and counters stay with
    // their target. Lands and the invincibility check have already judged the original target, so
    // the covering unit's own avoidance plays no part.
    int32_t protector = battle.m_TeamProtectUnitPos[target.m_TeamNo];
    if (record[Item::BY_TEAM_NO] != target.m_TeamNo && !(record[Item::OPTION_FLG] & eOptionFlg::BY_COUNTER) &&
        protector >= 0) {
        receiver = &battle.Unit(target.m_TeamNo, protector);
        // The after-attack buffs and the damage info below must refer to the covering unit. The
        // team index stays, as both are on the same side.
        pos = protector;
    }
    // Not taken off the record here; it only reduces what is reflected and what is stored.
    int32_t cut = GetTeamProtectCut(*receiver);
    if (!shielded && !ability && !(record[Item::PENETRATE] & Option::REFLECTION_PENETRATE))
        Reflect(*receiver, damage, cut);

    // If the receiver has both buffs, BUFF_COWARDICE has the last word, as it overwrites the
    // value.
    if (const auto* entry = receiver->GetBuffEffectList(HEAT_GAUGE_UP_RE_ATTACK_PER))
        attacker.m_NextActionHeatGaugePer = F((*entry)[eBuffListItem::VALUE_FIX]) * 0.01f;
    if (const auto* entry = receiver->GetBuffEffectList(BUFF_COWARDICE))
        attacker.m_NextActionHeatGaugePer = F((*entry)[eBuffListItem::VALUE_LEVEL]) * 0.01f;

    if (receiver->GetBuffEffectValue(BUFF_TAKEN_DAMAGE_STOCK, level, fix)) {
        // The cut comes off first: 1000 damage with a cut of 40 and a level of 50 stores 300.
        int32_t amount = ToInt((cut >= 1 ? (1 - F(cut) / 100) * F(damage) : F(damage)) * F(level) * 0.01f);
        if (receiver == &attacker)
            receiver->AddTakenDamageSelf(amount);
        else
            receiver->AddTakenDamage(amount);
    }
    if (!stockItem && !ability) attacker.ChkBuffAttackAfter(record[Item::SKILL_ID], team, pos);
    if (!stockItem) battle.m_CollectDataCont.RecordUnitAttackDamage(attacker.m_TeamNo, attacker.m_SetPosNo, damage);
    auto& info = m_HpDamageInfo[team][pos];
    info.m_HpDamageFg = true;
    // Set when a unit damages its own side, itself included.
    if (attacker.m_TeamNo == receiver->m_TeamNo) info.m_SelpHarmDamageFg = true;
}

// Whether a hit arrives; otherwise the record says why it does not.
bool BtlCalcUnitSkill::Lands(Record& record, BtlCalcUnitMain& target, bool sureHit, bool shielded, int32_t actionType) {
    // The checks run in a fixed order: darkness, counter, avoidance, invalid damage. The first
    // that applies ends the hit, so a missed attack cannot provoke a counter. A sure hit only
    // skips avoidance.
    auto& battle = *m_UnitMain->m_BattleMain;
    const auto& attacker = *m_UnitMain;
    const bool ability = IsFromAbility(actionType);
    int32_t level, fix;
    // Cleared at each hit, so AvoidNum grows with each avoided one. CounterFlag is not cleared
    // here, so CounterNum grows only while that flag is down.
    target.AvoidFlag = false;
    if (actionType != Action::BTL_STOCK_ITEM_SKILL && attacker.GetBuffEffectValue(BUFF_DARKNESS, level, fix) &&
        level >= 1 && battle.GetRandRangePeplayPercentage() < level) {
        record[Item::DAMAGE_STAT] = Stat::MISS;
        return false;
    }
    // SetHpDamageCommon reads this flag afterwards to keep a covering unit from stepping in.
    if (IsCounter(actionType)) record[Item::OPTION_FLG] |= eOptionFlg::BY_COUNTER;

    if (!shielded && !(record[Item::PENETRATE] & Option::COUNTER_PENETRATE) &&
        target.GetBuffEffectValue(BUFF_COUNTER_DAMAGE, level, fix)) {
        int32_t t = battle.GetRandRangePeplayPercentage();
        int32_t rate = level, minus, none;
        // The reduction comes off in points: a rate of 30 less 10 counters on draws below 20.
        if (target.GetBuffEffectValue(COUNTER_RATE_MINUS, minus, none)) rate = std::max(0, rate - minus);
        // For an ability the draw and the event still take place, but the counter never does.
        BtlEvents::Chance(target, BUFF_COUNTER_DAMAGE, rate, t, !ability && t < rate);
        if (!ability && t < rate) {
            if (!target.CounterFlag) AddCount(target.CounterNum, 1);
            target.CounterFlag = true;
            record[Item::DAMAGE_STAT] = Stat::COUNTER;
            // The last argument tells whether the counter strikes with defence, by the same range
            // of `fix` that AttackBonus uses.
            battle.SetActionListReqForCounter(target.m_TeamNo, target.m_SetPosNo, attacker.m_TeamNo,
                                              attacker.m_SetPosNo, fix >= 10000 && fix <= 19999);
            return false;
        }
    }
    if (!sureHit && !shielded && IsAvoided(target)) {
        record[Item::DAMAGE_STAT] = Stat::AVOID;
        if (!ability) {
            if (!target.AvoidFlag) AddCount(target.AvoidNum, 1);
            target.AvoidFlag = true;
        }
        return false;
    }
    if (target.GetBuffEffectValue(BUFF_INVALID_DAMAGE, level, fix) &&
        battle.GetRandRangePeplayPercentage() <=
            std::min(level, m_CalcMain->GetBtlOtherDataList(BtlOtherData::INVALID_DAMAGE_RATE_MAX))) {
        // Of the four refusals only this one clears the damage. INVALID also does not stop
        // SetAfterSkillCommon, so an abnormal state may still follow.
        record[Item::VALUE] = 0;
        record[Item::DAMAGE_STAT] = Stat::INVALID;
        return false;
    }
    return true;
}

// Avoidance is converted from a parameter to a percentage, and the attacker's accuracy is then
// taken off in points: 40 less 15 accuracy and 10 from the buff leaves 15.
bool BtlCalcUnitSkill::IsAvoided(const BtlCalcUnitMain& target) const {
    if (!target.ChkBuffEffectAny({BUFF_AVOID, BUFF_DISABLE_CLEAR_PARAM_AVOID})) return false;
    const auto& attacker = *m_UnitMain;
    auto C = [&](int32_t item) { return m_CalcMain->GetBtlOtherDataList(item); };
    int32_t avoid = target.GetBuffLevel(BUFF_AVOID), level, fix;
    AddCount(avoid, target.GetBuffLevel(BUFF_DISABLE_CLEAR_PARAM_AVOID));
    int32_t per = ToInt(GetPerConv(F(avoid), 0, F(C(BtlOtherData::AVOID_PARAM_MAX)), F(C(BtlOtherData::AVOID_PER_LOW)),
                                   F(C(BtlOtherData::AVOID_PER_HIGH)), true));
    // Tested before accuracy is taken off, so a target without real avoidance causes neither a
    // draw nor an event.
    if (per < 1) return false;
    // A negative accuracy counts as 0 and does not help the target.
    per -= std::max(attacker.m_UnitData->m_AccuracyPer, 0);
    if (attacker.GetBuffEffectValue(BUFF_ACCURACY, level, fix))
        per -= ToInt(GetPerConv(F(level), 0, F(C(BtlOtherData::ACCURACY_PARAM_MAX)),
                                F(C(BtlOtherData::ACCURACY_PER_LOW)), F(C(BtlOtherData::ACCURACY_PER_HIGH)), true));
    int32_t t = m_UnitMain->m_BattleMain->GetRandRangePeplayPercentage();
    BtlEvents::Chance(target, BUFF_AVOID, per, t, t < per && per > 0);
    return t < per && per > 0;
}

// Sends part of the damage back as a record on the attacker's own place. `fix` is the chance and
// `level` the share, so 1000 damage at level 30 starts with 300.
void BtlCalcUnitSkill::Reflect(BtlCalcUnitMain& receiver, int32_t damage, int32_t cut) {
    auto& battle = *m_UnitMain->m_BattleMain;
    auto& attacker = *m_UnitMain;
    int32_t level, fix;
    if (!receiver.GetBuffEffectValue(BUFF_REFLECTION, level, fix)) return;
    const int32_t t = battle.GetRandRangePeplayPercentage();
    BtlEvents::Chance(receiver, BUFF_REFLECTION, fix, t, t <= fix);
    if (t > fix) return;
    if (!receiver.ReflectionFlag) AddCount(receiver.ReflectionNum, 1);
    receiver.ReflectionFlag = true;
    float back = F(level) * 0.01f * F(damage);
    int32_t stat = Stat::NORMAL;
    if (receiver.ChkBuffEffectSubValueFix(BUFF_INVALID_DAMAGE, level, fix)) {
        if (battle.GetRandRangePeplayPercentage() <=
            std::min(level, m_CalcMain->GetBtlOtherDataList(BtlOtherData::INVALID_DAMAGE_RATE_MAX)))
            back = 0;
        stat = Stat::INVALID;
    } else if (attacker.ChkBuffEffectSubValueFix(BUFF_INVINCIBLE, level, fix)) {
        // The attacker is the one being hit now, so its own invincibility applies: 300 at level 80
        // leaves 60, and its healing while invincible sets in as well.
        back = back - back * F(level) / 100;
        DrainWhileInvincible(attacker);
    }
    back = F(CheckDamageCut(ToInt(back), attacker));
    // The receiver's team protection also shrinks what it sends back: 300 with a cut of 40 becomes
    // 180.
    if (cut > 0) back = (1 - F(cut) / 100) * back;
    // Written even when nothing is left, so that the result and its stat remain on record.
    auto& reflected = AddOwnRecord(HP_DAMAGE_BUFF_NUMBER, std::max(ToInt(back), 0));
    reflected[Item::DAMAGE_STAT] = stat;
    reflected[Item::OPTION_FLG] |= eOptionFlg::BY_REFLECTION;
    m_CalcMain->SetUnitPanelEffectReq2(receiver.m_TeamNo, receiver.m_SetPosNo, BtlCalcCore::eEffectType::REFLECTION);
    m_CalcMain->m_View.SetPlaySe(BtlCalcCore::eSe::ATK_REFLECT, 0);
}

// Takes off the unit's cut in percent, limited by DAMAGE_CUT_MAX: 1000 damage with level 90 and a
// maximum of 80 leaves 200. Reflect uses it for the attacker, the other callers for the target.
int32_t BtlCalcUnitSkill::CheckDamageCut(int32_t damage, const BtlCalcUnitMain& unit) const {
    int32_t level, fix;
    if (!unit.GetBuffEffectValue(BUFF_DAMAGE_CUT, level, fix)) return damage;
    int32_t cut = std::min(level, m_CalcMain->GetBtlOtherDataList(BtlOtherData::DAMAGE_CUT_MAX));
    AddCount(damage, -ToInt(F(cut) / 100 * F(damage)));
    return std::max(0, damage);
}

// Raises damage by the attacker's percentage, so 200 with a level of 30 becomes 260. A maximum of
// 0 or less means that there is no limit.
int32_t BtlCalcUnitSkill::CheckDamageUp(int32_t damage, const BtlCalcUnitMain& unit) const {
    int32_t up, fix;
    if (!unit.GetBuffEffectValue(BUFF_DAMAGE_UP, up, fix)) return damage;
    int32_t max = m_CalcMain->GetBtlOtherDataList(BtlOtherData::DAMAGE_UP_MAX);
    if (max > 0) up = std::min(up, max);
    AddCount(damage, ToInt(F(up) / 100 * F(damage)));
    return damage;
}

void BtlCalcUnitSkill::ProcNormalAttackCombo() {
    // The first entry of the target list decides, not the unit just hit, and only if it is on the
    // opposing side.
    const auto& first = m_RandTarList[0][0];
    if (first[eRandAtkList::TEAM_NO] != 1) return;
    int32_t hits = m_UnitMain->m_UnitData->GetParam(BtlCalcUnitData::COMBO, true);
    AddCount(hits, m_UnitMain->GetBuffLevel(NORMAL_ATTACK_COMBO_PLUS));
    int32_t level, fix;
    // A `fix` below 1 reduces the hits of any attack type, otherwise only those of the matching
    // one. The reduction leaves at least one hit: 4 hits less 5 give 1.
    if (GetUnit(1, first[eRandAtkList::UNIT_POS]).GetBuffEffectValue(NORMAL_ATTACK_COMBO_MINUS, level, fix) &&
        (fix < 1 || m_UnitMain->m_UnitData->CheckAttackType(fix)))
        hits = std::max(hits - level, 1);
    m_TeamMain[0]->SetNormalAttackNumAdd(hits);
}

// Gives the target the attacker's random abnormal state, provided the hit was not avoided, missed
// or countered. Without the buff nothing is drawn.
void BtlCalcUnitSkill::SetAfterSkillCommon(const Record& record, int32_t, int32_t, BtlCalcUnitMain& target) {
    int32_t stat = record[Item::DAMAGE_STAT];
    if (stat == Stat::AVOID || stat == Stat::MISS || stat == Stat::COUNTER) return;
    const auto* entry = m_UnitMain->GetBuffEffectList(RANDOM_ABNORMAL_STATE);
    if (!entry || m_UnitMain->m_BattleMain->GetRandRangePeplayPercentage() > (*entry)[eBuffListItem::TRIGGER_VALUE])
        return;
    int32_t kind = (*entry)[eBuffListItem::VALUE_FIX], level = (*entry)[eBuffListItem::VALUE_LEVEL];
    // VALUE_FIX chooses the state, 1 for paralysis and 2 for confusion. The level serves both as
    // the remaining time and as the strength.
    target.SetBuffEffectList({.skillSys = eSkillSys::ABILITY,
                              .effect = kind == 1   ? PARALYSIS
                                        : kind == 2 ? CONFUSION
                                                    : NONE,
                              .restMilli = level,
                              .valueFix = 0,
                              .valueLevel = level,
                              .teamNo = m_UnitMain->m_TeamNo,
                              .unitPos = m_UnitMain->m_SetPosNo});
}

// Reading also empties the stock. Other kinds of use answer 0 and leave it untouched, so it is
// kept until a skill attack or a heat action.
int32_t BtlCalcUnitSkill::GetTakenDamage(int32_t skillUseType) {
    if (skillUseType != eSkillUseType::BTL_SKILL_ATTACK && skillUseType != eSkillUseType::BTL_HEAT_ACTION) return 0;
    int32_t stock = m_UnitMain->GetTakenDamage();
    if (stock >= 1) m_UnitMain->ResetTakenDamage();
    return std::max(stock, 0);
}

bool BtlCalcUnitSkill::IsRegisteredTakenDamageTarget(int32_t team, int32_t pos) const {
    return std::any_of(takenDamageTargets.begin(), takenDamageTargets.end(),
                       [=](auto& place) { return place && place->TeamNo == team && place->UnitPos == pos; });
}

// A unit hit by several records takes one place only, and keeps its Registered mark. If no place
// is free, the target is not entered.
void BtlCalcUnitSkill::AddTakenDamageTarget(int32_t team, int32_t pos) {
    if (IsRegisteredTakenDamageTarget(team, pos)) return;
    for (auto& place : takenDamageTargets)
        if (!place) {
            place = BtlCalcTakenDamageTarget{team, pos};
            return;
        }
}

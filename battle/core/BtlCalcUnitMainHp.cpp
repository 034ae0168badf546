/*
 * Moves damage and healing from two ring buffers into a unit's HP and decides what happens when
 * the HP run out. Hits and heals are queued by SetDamageList and SetHpRecoverList, then summed and
 * applied by ContHpDamageCheck and ContHpRecoverCheck. Each ring has a last number for the writer
 * and a get number for the reader; both only grow, and the slot is the number modulo the ring
 * size. HP changes mostly pass through SetHpNow, which keeps the bounds, the HP share and the
 * replay data in step. At 0 HP SetDeadStart tries the ways of surviving in a fixed order before it
 * lets the unit die.
 */
#include "battle/core/BtlCalcBattleMain.h"
#include "battle/core/BtlEvents.h"

using enum BtlCalcDefine::eSkillEffItem_::Type;
using DamageOption = BtlCalcUnitSkill::DamageOptionFlag;

// During a last action positive values are ignored, so the HP can then only be set to 0. In a
// replay that has no death recorded for this unit, the HP stop at 1.
void BtlCalcUnitMain::SetHpNow(int32_t hp) {
    if (m_UnitLastActionFg && hp > 0) return;
    bool fallsNot = m_CalcMain->ChkBtlReplay() && !m_BattleMain->m_ReplayCont.ChkDead(m_TeamNo, m_SetPosNo);
    m_HpNow = std::max(hp, fallsNot ? 1 : 0);
    ContNowHpCheck();
}

void BtlCalcUnitMain::SetHpAdd(int32_t amount) {
    int32_t hp = m_HpNow;
    AddCount(hp, amount);
    SetHpNow(hp);
}

// The HP are bounded first because the share is computed from them. A maximum of 0 or less gives a
// share of 0 and avoids the division.
void BtlCalcUnitMain::ContNowHpCheck() {
    int32_t max = GetMaxHP();
    m_HpNow = std::clamp(m_HpNow, 0, std::max(max, 0));
    m_HpPer = max > 0 ? static_cast<float>(m_HpNow) / static_cast<float>(max) : 0;
    if (m_CalcMain->m_BattleSkipFg) m_BattleMain->m_ReplayCont.SetRestHpData(m_TeamNo, m_SetPosNo, m_HpNow);
}

// Applies only the difference to what was applied before, so an unchanged request costs nothing.
// Going from 100 to 150 raises the maximum by 50 and gives a living unit 50 HP; a lower maximum
// merely cuts off the HP above it.
void BtlCalcUnitMain::ContHpMaxUpdate() {
    if (m_HpAddMaxReq == m_HpAddMax) return;
    int32_t add = m_HpAddMaxReq - m_HpAddMax;
    m_HpAddMax = m_HpAddMaxReq;
    AddCount(m_HpMax, add);
    m_HpMax = std::max(m_HpMax, 1);  // abilities may take away more than there is
    if (add > 0 && m_UnitAliveFg)    // it revives nobody
        SetHpAdd(add);
    else
        ContNowHpCheck();
}

void BtlCalcUnitMain::SetDamageList(const Damage& damage) {
    if (m_TeamNo == eTeamNo::PLAYER && m_BattleMain->m_GvGKachikomiFg) return;
    // A ring full of unread hits: the oldest gives way, its damage goes into the next.
    if (m_DamageLastListNo + 1 - m_DamageGetListNo >= DAMAGE_LIST_MAX) {
        // Unread hits run from the get number to the last number: with 3 and 5 there are 5 + 1 - 3
        // = 3 of them.
        const auto& oldest = m_DamageList[m_DamageGetListNo % DAMAGE_LIST_MAX];
        auto& next = m_DamageList[(m_DamageGetListNo + 1) % DAMAGE_LIST_MAX];
        auto counts = [](const DamageRow& row) {
            int32_t stat = row[eDamageListItem::STAT];
            return stat != eDamageStat::AVOID && stat != eDamageStat::MISS && stat != eDamageStat::COUNTER;
        };
        if (counts(oldest)) {
            // GetDamageList reports 0 damage for a miss, so a next hit of that kind has to become
            // a normal one or the damage carried over would be lost. Its own number is cleared
            // first, as it was not meant to count.
            if (!counts(next)) next[eDamageListItem::DAMAGE] = 0, next[eDamageListItem::STAT] = eDamageStat::NORMAL;
            AddCount(next[eDamageListItem::DAMAGE], oldest[eDamageListItem::DAMAGE]);
        }
        m_DamageGetListNo++;
    }
    auto& row = m_DamageList[++m_DamageLastListNo % DAMAGE_LIST_MAX];
    // The values have to stand in the order of eDamageListItem, through which the rows are read.
    // The delay is stored in milliseconds, and GetDamageListDispTime turns it back into seconds.
    row = {damage.damage,
           damage.stat,
           -1,
           damage.breakDamage,
           damage.skillId,
           ToInt(damage.delay * 1000),
           damage.teamNo,
           damage.unitPos,
           damage.defCutPer,
           0,
           damage.critical,
           1,
           damage.option};
    // For 2 seconds after a last action has begun, hits are still queued but do no damage.
    if (m_UnitLastActionFg && m_BattleMain->m_WaveRunningSec - m_UnitLastActionSec < 2.0f) {
        row[eDamageListItem::DAMAGE] = 0;
        row[eDamageListItem::STAT] = eDamageStat::INVALID;
    }
    // Combo is filled in for attribute attacks by player units, or by the unit at position 1 of
    // another team. Both numbers are checked against negatives before they are used to look up the
    // unit.
    if ((damage.teamNo == eTeamNo::PLAYER || damage.unitPos == 1) && damage.teamNo >= 0 && damage.unitPos >= 0) {
        const auto* skill = m_CalcMain->m_Rules.m_Skill.GetOrNull(damage.skillId);
        const auto* giver = m_BattleMain->Unit(damage.teamNo, damage.unitPos).m_UnitData;
        if (skill && giver && skill->GetParam(BtlSkillRecord::USE_TYPE) == eSkillUseType::BTL_ATK_ATTRIBUTE)
            row[eDamageListItem::COMBO] = giver->GetParam(BtlCalcUnitData::COMBO, true);
    }
}

// Changes the hit queued last, so it has to be called before another hit arrives and before
// ContHpDamageCheck has read this one. The max keeps the index valid while nothing has been
// queued.
void BtlCalcUnitMain::SetDamageAdjust(int32_t amount) {
    AddCount(m_DamageList[std::max(m_DamageLastListNo, 0) % DAMAGE_LIST_MAX][eDamageListItem::DAMAGE], amount);
}

// Returns the hit's stat, or -1 for a number outside the list, and marks the row as read. Avoided,
// missed and countered hits report 0 damage. A number DAMAGE_LIST_MAX or more behind the last one
// lands on a slot that has since been reused.
int32_t BtlCalcUnitMain::GetDamageList(int32_t listNo, int32_t& damage, int32_t& skillId, int32_t& option) {
    damage = skillId = -1;
    option = 0;
    if (listNo < 0 || listNo > m_DamageLastListNo) return -1;
    auto& row = m_DamageList[listNo % DAMAGE_LIST_MAX];
    int32_t stat = row[eDamageListItem::STAT];
    bool none = stat == eDamageStat::AVOID || stat == eDamageStat::MISS || stat == eDamageStat::COUNTER;
    damage = none ? 0 : row[eDamageListItem::DAMAGE];
    skillId = row[eDamageListItem::SKILL_ID];
    option = row[eDamageListItem::DAMAGE_OPTION];
    row[eDamageListItem::GET_DAMAGE] = 1;
    return stat;
}

// Gives the raw row without marking it as read or checking the number against the last one;
// negative numbers are taken as 0.
const BtlCalcUnitMain::DamageRow& BtlCalcUnitMain::GetDamageList(int32_t listNo) const {
    return m_DamageList[std::max(listNo, 0) % DAMAGE_LIST_MAX];
}

int32_t BtlCalcUnitMain::GetDamageListDispTime(int32_t listNo, DamageDisp& disp) const {
    disp = {};
    if (listNo < 0 || listNo > m_DamageLastListNo) return -1;
    const auto& row = m_DamageList[listNo % DAMAGE_LIST_MAX];
    // The damage is passed on as stored, so unlike in GetDamageList a miss is not set to 0 here;
    // the returned stat tells them apart.
    disp = {row[eDamageListItem::DAMAGE],
            row[eDamageListItem::DISP_TIME],
            row[eDamageListItem::CRITICAL],
            row[eDamageListItem::SKILL_ID],
            row[eDamageListItem::BY_TEAM_NO],
            row[eDamageListItem::BY_UNIT_POS],
            static_cast<float>(row[eDamageListItem::EFF_RAG]) / 1000,
            row[eDamageListItem::DEF_CUT_PER]};
    return row[eDamageListItem::STAT];
}

void BtlCalcUnitMain::SetDamageListDispTime(int32_t listNo, int32_t milli) {
    if (listNo >= 0 && listNo <= m_DamageLastListNo)
        m_DamageList[listNo % DAMAGE_LIST_MAX][eDamageListItem::DISP_TIME] = milli;
}

// Looks ahead without consuming any hits: would the unit outlive what is still queued? With 100
// HP, hits of 60 and 40 give false, since the sum must stay below the HP. The sum has 64 bits
// because several large hits could exceed 32, and barriers are not taken into account.
bool BtlCalcUnitMain::ChkAliveAddDamage() const {
    if (!m_UnitAliveFg) return false;
    int64_t sum = 0;
    for (int32_t listNo = m_DamageGetListNo; listNo <= m_DamageLastListNo; listNo++)
        sum += std::max(m_DamageList[listNo % DAMAGE_LIST_MAX][eDamageListItem::DAMAGE], 0);
    return sum < m_HpNow;
}

// Applies the queued hits in one go: sum them, wear down the break gauge, let the barrier absorb
// its part, lower the HP, then settle death or the hit animation. Since the sums are applied
// together, several hits in one step lead to at most one break and one death check.
void BtlCalcUnitMain::ContHpDamageCheck() {
    int32_t normal = 0, piercing = 0;
    bool immortalityPenetrate = false, hit = false, read = false;
    std::array<int32_t, 5> skillIds;
    skillIds.fill(-1);
    size_t skillNum = 0;
    int32_t useType = eSkillUseType::BTL_ATK_ATTRIBUTE;
    for (; m_DamageGetListNo <= m_DamageLastListNo; m_DamageGetListNo++) {
        int32_t damage, skillId, option;
        int32_t stat = GetDamageList(m_DamageGetListNo, damage, skillId, option);
        read = true;
        AddCount(option & DamageOption::BARRIER_PENETRATE ? piercing : normal, damage);
        // The option counts only once some damage has been summed, this hit's included, so a first
        // hit that does nothing cannot switch immortality off.
        if ((normal > 0 || piercing > 0) && (option & DamageOption::IMMORTALITY_PENETRATE)) immortalityPenetrate = true;
        if (skillId < 0) continue;
        // SetDeadStart takes five skill ids, so further ones are dropped. The use type for the
        // animation, however, comes from the last skill read.
        if (skillNum < skillIds.size()) skillIds[skillNum++] = skillId;
        useType = m_CalcMain->m_Rules.m_Skill.Get(skillId)->GetParam(BtlSkillRecord::USE_TYPE);
        if (stat != eDamageStat::AVOID && stat != eDamageStat::MISS && stat != eDamageStat::COUNTER) hit = true;
    }
    // During a last action the check goes on even without hits, because the HP may have been set
    // to 0 by other means and SetDeadStart then has to run.
    if (!read && !m_UnitLastActionFg) return;

    int32_t total = normal;
    AddCount(total, piercing);
    bool broken = false;
    // The break gauge loses the whole damage, before any barrier. An empty gauge is skipped, so
    // further hits do not start the break again.
    if (m_BreakGaugeNow >= 1) {
        SetBreakGaugeAdd(-total);
        if (m_BreakGaugeNow == 0) {
            broken = true;
            SetBreakStatStart();
            m_HeatActionChargeFg = false;
            m_SecHeatActionChargeNow = 0;
        }
    }

    int32_t applied = 0;  // what reaches the HP
    auto* barrier = GetBuffEffectList(BUFF_BARRIER);
    // Piercing damage wears the barrier down and still reaches the HP in full. With a barrier of
    // 100, piercing 30 and normal 50, the barrier falls to 70 and then 20, and 30 reach the HP.
    // With normal 90 the remaining 70 are used up, and 20 + 30 = 50 reach the HP.
    if (barrier) {
        auto& rest = (*barrier)[eBuffListItem::VALUE_FIX];
        int32_t strength = rest;
        auto end = [&] { rest = (*barrier)[eBuffListItem::REST_SEC] = 0; };
        if (piercing > 0) {
            strength = std::max(strength - piercing, 0);
            if (strength == 0)
                end();
            else
                rest = strength;
        }
        if (int64_t{strength} - normal <= 0) {
            end();
            applied = normal - strength;
        } else {
            rest = strength - normal;
        }
        AddCount(applied, piercing);
    } else {
        applied = total;
    }
    SetHpAdd(-applied);
    m_BattleMain->m_CollectDataCont.RecordUnitTakenDamage(m_TeamNo, m_SetPosNo, applied);
    int32_t counted = barrier ? normal : total;
    if (counted > 0) m_TeamMain->SetTatalReDamageAdd(counted, m_SetPosNo);

    // SetDeadStart returns false when the unit was saved, and the code then goes on to the hit
    // animation.
    if (m_HpNow < 1 && SetDeadStart(skillIds, immortalityPenetrate)) {
        // Without any skill id the death did not come from a skill hit, so it is stored for the
        // replay as one caused by a buff.
        if (m_CalcMain->m_BattleSkipFg && skillNum == 0)
            m_BattleMain->m_ReplayCont.SetDeadDataByBuff(m_TeamNo, m_SetPosNo, m_BattleMain->m_SkipStartSec);
        if (m_UnitStatReq == eUnitStat::APPARENT_DEATH) return SetCharaAnimeReq(eCharaAnimeItem::APPARENT_DEATH);
        SetCharaAnimeReq(eCharaAnimeItem::DEAD);
        return m_CalcMain->m_View.SetEffectDeadReq(m_TeamNo, m_SetPosNo);
    }
    if (broken || hit) SetCharaAnimeReq(broken ? eCharaAnimeItem::DAMAGE_PIYO : eCharaAnimeItem::DAMAGE, useType);
}

// Works like the damage ring: when it is full, the oldest heal is added to the next one.
void BtlCalcUnitMain::SetHpRecoverList(int32_t amount, int32_t skillId, int32_t overRecoverInfo) {
    if (m_TeamNo == eTeamNo::PLAYER && m_BattleMain->m_GvGKachikomiFg) return;
    if (m_HpRecoverLastListNo + 1 - m_HpRecoverGetListNo >= HP_RECOVER_LIST_MAX) {
        const auto& oldest = m_HpRecoverList[m_HpRecoverGetListNo % HP_RECOVER_LIST_MAX];
        auto& next = m_HpRecoverList[(m_HpRecoverGetListNo + 1) % HP_RECOVER_LIST_MAX];
        AddCount(next[eRecoverListItem::RECOVER], oldest[eRecoverListItem::RECOVER]);
        m_HpRecoverGetListNo++;
    }
    // Negative amounts are stored as 0, because GetHpRecoverList uses -1 for the end of the list
    // and a negative entry would stop ContHpRecoverCheck at that point.
    m_HpRecoverList[++m_HpRecoverLastListNo % HP_RECOVER_LIST_MAX] = {std::max(amount, 0), skillId, overRecoverInfo};
    // The heal stays queued in any case; only the counting is skipped. A skill id of 0 counts as a
    // heal but not as one by a skill.
    if (skillId < 0 || amount == 0 || ChkBuffEffect(BUFF_NO_RECOVERY) || ChkBuffEffect(BUFF_NONE_RECOVERY)) return;
    AddHealCount();
    if (skillId != 0) AddHealBySkillCount();
}

int32_t BtlCalcUnitMain::GetHpRecoverList(int32_t listNo, int32_t& skillId, int32_t& overRecoverInfo) const {
    skillId = overRecoverInfo = 0;
    if (listNo < 0 || listNo > m_HpRecoverLastListNo) return -1;
    const auto& row = m_HpRecoverList[listNo % HP_RECOVER_LIST_MAX];
    skillId = row[eRecoverListItem::SKILL_ID];
    overRecoverInfo = row[eRecoverListItem::OVER_RECOVER_INFO];
    return row[eRecoverListItem::RECOVER];
}

void BtlCalcUnitMain::ContHpRecoverCheck() {
    int32_t sum = 0, info = 0;
    bool read = false;
    for (;; m_HpRecoverGetListNo++) {
        int32_t skillId, overInfo;
        int32_t amount = GetHpRecoverList(m_HpRecoverGetListNo, skillId, overInfo);
        if (amount < 0) break;
        m_CalcMain->SetEffectRecoverStartReq(m_TeamNo, m_SetPosNo,
                                             skillId >= 0 ? eEffSizeType::LEVEL_2 : eEffSizeType::LEVEL_1, amount);
        AddCount(sum, amount);
        info = overInfo;
        read = true;
    }
    // Under a buff that forbids recovery the heals have already been read by now, so they are used
    // up and not saved for later.
    if (!read || ChkBuffEffect(BUFF_NO_RECOVERY) || ChkBuffEffect(BUFF_NONE_RECOVERY)) return;
    // Has to be worked out before SetHpAdd, which cuts off everything above the maximum.
    int64_t over = int64_t{m_HpNow} + sum - GetMaxHP();
    SetHpAdd(sum);
    // The info holds two numbers: 5020 means 20 percent for 5000 milliseconds. With 300 HP healed
    // beyond the maximum, that gives a temporary bonus of 60. Only the info of the last heal read
    // is used.
    int32_t percent = info % 1000;
    if (percent > 0 && over > 0)
        SetBuffEffectList({.skillSys = eSkillSys::ACTIVE,
                           .effect = BUFF_TEMPORARY_MAXHP,
                           .restMilli = info / 1000 * 1000,
                           .valueFix = 0,
                           .valueLevel = MulDiv(percent, static_cast<int32_t>(std::min<int64_t>(over, INT32_MAX)), 100),
                           .teamNo = m_TeamNo,
                           .unitPos = m_SetPosNo});
    m_BattleMain->m_CollectDataCont.RecordUnitTakenRecovery(m_TeamNo, m_SetPosNo, sum);
}

namespace {
// Heals close together count once.
void CountHeal(int32_t& count, float& oldTime, float now) {
    // The time is measured from the last heal that counted, and skipped ones do not move it. Of
    // heals at 1.0, 1.15 and 1.25 seconds the first and the third count.
    if (now - oldTime <= 0.2f) return;
    count++;
    oldTime = now;
}
}  // namespace

void BtlCalcUnitMain::AddHealCount() { CountHeal(m_HealNum, m_HealAddOldTime, m_BattleMain->m_BtlStartSec); }

void BtlCalcUnitMain::AddHealBySkillCount() {
    CountHeal(m_HealBySkillNum, m_HealBySkillAddOldTime, m_BattleMain->m_BtlStartSec);
}

// Returns true only if the unit really goes down. The order is immortality, comeback, last action,
// then death, and the first that succeeds ends the method, so later ones are not drawn or used up.
bool BtlCalcUnitMain::SetDeadStart(const std::array<int32_t, 5>& skillIds, bool immortalityPenetrate) {
    // Immortality
    int32_t level1, level2, fix;
    bool type1 = GetBuffEffectValue(BUFF_IMMORTALITY, level1, fix);
    bool type2 = GetBuffEffectValue(BUFF_IMMORTALITY_TYPE2, level2, fix);
    if ((type1 || type2) && !immortalityPenetrate && !m_UnitLastActionFg) {
        int32_t max = m_CalcMain->GetBtlOtherDataList(BtlOtherData::IMMORTALITY_PER_MAX);
        // The first type fills up the second only as far as the limit: with a limit of 80, levels
        // 50 and 40 give 80. A second type already above the limit keeps its own level.
        int32_t chance = level2 <= max ? level2 + std::min(level1, max - level2) : level2;
        const int32_t drawn = m_BattleMain->GetRandRangePeplayPercentage();
        BtlEvents::Chance(*this, type2 ? BUFF_IMMORTALITY_TYPE2 : BUFF_IMMORTALITY, chance, drawn, drawn < chance);
        if (drawn < chance) {
            SetHpNow(1);
            m_CalcMain->SetAbilityPanelBuffImmortalityReq(m_TeamNo, m_SetPosNo);
            m_CalcMain->SetUnitPanelEffectReq2(m_TeamNo, m_SetPosNo, BtlCalcCore::eEffectType::IMMORTALITY);
            SetEffectSpecialRevive();
            return false;
        }
    }
    // Comeback
    int32_t level;
    if (ChkBuffEffectSubValueFix(BUFF_COMEBACK, level, fix)) {
        BtlEvents::Chance(*this, BUFF_COMEBACK, 100, -1, true);
        m_ComebackNum++;
        // The level is a percentage of the maximum HP: 30 of 2000 gives 600.
        SetHpNow(MulDiv(GetMaxHP(), level, 100));
        m_CalcMain->m_View.SetEffectRevivalStartReq(m_TeamNo, m_SetPosNo);
        SetEffectSpecialRevive();
        return false;
    }
    // Last action
    if (auto* ability = CheckImmediatelyBeforeDeadTrigger();
        ability && m_BattleMain->GetRandRangePeplayPercentage() < ability->TriggerValue()) {
        ability->m_ImmediatelyBeforeDead = true;
        // Has to come before the flag is raised, since SetHpNow ignores positive values during a
        // last action.
        SetHpNow(1);
        m_UnitLastActionFg = true;
        m_UnitLastActionSec = m_BattleMain->m_WaveRunningSec;
        return false;
    }

    int32_t terms = m_BattleMain->m_WinTermsType;
    // Under GUARD_BOSS the units other than the boss only seem to die, under SIMULTANEOUS the
    // bosses do. The win terms' value is then the number of seconds that ContApparentDeathUpdate
    // counts down.
    bool apparent = (terms == eBattleWaveWinTerms::GUARD_BOSS && !m_BossFg) ||
                    (terms == eBattleWaveWinTerms::SIMULTANEOUS && m_BossFg);
    m_UnitStatReq = apparent ? eUnitStat::APPARENT_DEATH : eUnitStat::DEAD;
    m_SecApparentDeath = static_cast<float>(m_BattleMain->m_WinTermsValue);
    m_UnitAliveFg = m_UnitLastActionFg = false;  // a last action would keep it from being revived
    SetBuffEffectClear();
    m_SecBreakStatRest = 0;
    m_BreakGaugeNow = 0;
    m_BreakStatFg = false;
    SetAttackGaugeClear();
    SetHeatActionCancel();
    m_BreakFeverFg = m_SkillAttackFg = m_AttributeAttackFg = false;
    m_CpuActionTypeReq = -1;               // a revived unit may attack again
    m_ForceInvokeHeatActionPriority = -1;  // the others' turns come
    // The team's claim on the heat gauge is released only if this unit holds it, so another unit's
    // claim survives.
    if (m_TeamMain->m_HeatGaugeUsePosNo == m_SetPosNo) m_TeamMain->SetHeatActionGaugeUseReqClear();
    m_DeadNum++;
    BtlEvents::Tell({.kind = BtlEvent::eKind::DEAD, .teamNo = m_TeamNo, .unitPos = m_SetPosNo});
    m_BattleMain->m_MissionMain.SetDeadData(m_TeamNo, skillIds);
    if (m_TeamNo == eTeamNo::ENEMY) ChkBtlItemSkill();
    m_CalcMain->m_View.SetPlaySe(IsHeli()                     ? BtlCalcCore::eSe::HELI_DOWN
                                 : m_TeamNo == eTeamNo::ENEMY ? BtlCalcCore::eSe::ENEMY_DEAD
                                                              : BtlCalcCore::eSe::PARTY_DEAD,
                                 0);
    StopBodyLoopSe();
    return true;
}

// Once the time is up the HP are written directly, so the share has to be set by hand. The unit is
// not yet alive again; SetRevivalDeadStart restores the stat and the alive flag.
void BtlCalcUnitMain::ContApparentDeathUpdate() {
    m_SecApparentDeath -= m_BattleMain->m_BattleSpeedSec;
    if (m_SecApparentDeath > 0) return;
    m_HpNow = GetMaxHP();
    m_HpPer = 1;
    m_CalcMain->SetEffectRecoverStartReq(m_TeamNo, m_SetPosNo, eEffSizeType::LEVEL_2, m_HpNow);
}

// Does not touch the HP, so they have to be refilled beforehand.
void BtlCalcUnitMain::SetRevivalDeadStart() {
    m_UnitStatReq = eUnitStat::NORMAL;
    m_UnitAliveFg = true;
    SetCharaAnimeReq(eCharaAnimeItem::REVIVAL);
    m_CalcMain->m_View.SetEffectRevivalStartReq(m_TeamNo, m_SetPosNo);
    PlayHeliBodyLoopSe();
}

// Shows the effect only for the one unit whose data id is configured for it.
void BtlCalcUnitMain::SetEffectSpecialRevive() {
    int32_t id = m_CalcMain->GetBtlOtherDataList(BtlOtherData::BTL_SPECIAL_REVIVE_EFF_CHARA_DATA_ID);
    if (m_UnitData && m_UnitData->GetParam(BtlCalcUnitData::DATA_ID, true) == id)
        m_CalcMain->SetUnitPanelEffectReq2(m_TeamNo, m_SetPosNo, BtlCalcCore::eEffectType::SPECIAL_REVIVE);
}

// The sums live in the unit data and not in this object, so without unit data nothing is recorded.
void BtlCalcUnitMain::AddTakenDamage(int32_t amount) {
    if (m_UnitData) AddCount(m_UnitData->m_Param[BtlCalcUnitData::TAKEN_DAMAGE], amount);
}

void BtlCalcUnitMain::AddTakenDamageSelf(int32_t amount) {
    if (m_UnitData) AddCount(m_UnitData->m_Param[BtlCalcUnitData::TAKEN_DAMAGE_SELF], amount);
}

// Clearing the source after the transfer keeps a second call from adding the same damage again.
void BtlCalcUnitMain::MoveTakenDamageSelf() {
    if (!m_UnitData) return;
    AddTakenDamage(m_UnitData->m_Param[BtlCalcUnitData::TAKEN_DAMAGE_SELF]);
    m_UnitData->m_Param[BtlCalcUnitData::TAKEN_DAMAGE_SELF] = 0;
}

int32_t BtlCalcUnitMain::GetTakenDamage() const {
    return m_UnitData ? m_UnitData->m_Param[BtlCalcUnitData::TAKEN_DAMAGE] : 0;
}

void BtlCalcUnitMain::ResetTakenDamage() {
    if (m_UnitData) m_UnitData->m_Param[BtlCalcUnitData::TAKEN_DAMAGE] = 0;
}

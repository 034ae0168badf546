/*
 * Keeps the unit's buffs in a fixed table of rows, where an EFFECT below 0 marks a free row.
 * m_BuffListLastNo bounds the searches and m_BuffEffectNum counts the rows of each effect, so both
 * must follow every change. SetBuffEffectList takes a new buff through immunities, replacement
 * rules and the choice of a row; ContBuffEffectUpdate ages the rows and runs the timed effects;
 * single rows are freed through SetBuffEffectClearOne. Closing gaps moves rows, so an index or
 * pointer doesn't outlive a ContBuffEffectFill, whereas LIST_NO stays with its entry.
 */
#include "battle/core/BtlCalcBattleMain.h"
#include "battle/core/BtlEvents.h"

using enum BtlCalcDefine::eSkillEffItem_::Type;
using Item = BtlCalcDefine::eBuffListItem;

// Takes the old effect out of the count before adding the new one, so overwriting a row with the
// same effect leaves the count unchanged. Raising m_BuffListLastNo is left to the caller.
void BtlCalcUnitMain::WriteBuffEffect(int32_t row, const BtlBuffEffect& entry) {
    int32_t old = m_BuffEffectList[row][Item::EFFECT];
    if (old >= 0) m_BuffEffectNum[old]--;
    m_BuffEffectList[row] = entry;
    if (entry[Item::EFFECT] >= 0) m_BuffEffectNum[entry[Item::EFFECT]]++;
}

// Frees a row without moving others, which lets callers clear rows while looping over the table. A
// row that is already free changes no count and sends no event.
void BtlCalcUnitMain::SetBuffEffectClearOne(int32_t row) {
    auto& effect = m_BuffEffectList[row][Item::EFFECT];
    if (effect >= 0) {
        m_BuffEffectNum[effect]--;
        BtlEvents::Tell({.kind = BtlEvent::eKind::EFFECT_END,
                         .teamNo = m_TeamNo,
                         .unitPos = m_SetPosNo,
                         .effect = effect,
                         .milli = m_BuffEffectList[row][Item::REST_SEC]});
    }
    // This is a reference into the row, so it may only be reset after the count and the event have
    // used the old value.
    effect = -1;
    // Only freeing the last row can shorten the used range; a gap further up stays until a fill.
    if (row == m_BuffListLastNo) ContBuffEffectListUseCheck();
}

void BtlCalcUnitMain::ContBuffEffectListUseCheck() {
    while (m_BuffListLastNo >= 0 && m_BuffEffectList[m_BuffListLastNo][Item::EFFECT] < 0) m_BuffListLastNo--;
}

// Moves the used rows to the front in their old order: rows 0, 2 and 5 become 0, 1 and 2, and the
// last row is then 2. The counts stay right because no entry is added or lost.
void BtlCalcUnitMain::ContBuffEffectFill() {
    int32_t to = 0;
    for (int32_t from = 0; from <= m_BuffListLastNo; from++) {
        if (m_BuffEffectList[from][Item::EFFECT] < 0) continue;
        if (from != to) {
            m_BuffEffectList[to] = m_BuffEffectList[from];
            // Without this the moved entry would exist twice.
            m_BuffEffectList[from][Item::EFFECT] = -1;
        }
        to++;
    }
    m_BuffListLastNo = to - 1;
}

// Empties the whole table at once and, unlike SetBuffEffectClearOne, sends no EFFECT_END events.
// List numbers start again from 0.
void BtlCalcUnitMain::SetBuffEffectClear() {
    for (auto& entry : m_BuffEffectList) entry[Item::EFFECT] = -1;
    m_BuffEffectNum.fill(0);
    m_BuffListNo = 0;
    m_BuffListLastNo = -1;
}

void BtlCalcUnitMain::SetBuffEffectClearByPlayer() {
    for (int32_t row = 0; row <= m_BuffListLastNo; row++) {
        const auto& entry = m_BuffEffectList[row];
        if (entry[Item::EFFECT] >= 0 && entry[Item::BY_TEAM_NO] == eTeamNo::PLAYER &&
            entry[Item::SKILL_TYPE] == eBuffSkillType::ABILITY)
            SetBuffEffectClearOne(row);
    }
}

// Adds one buff, or drops it without a row when a rule, an immunity, a protection, a stronger
// entry or a full table stands against it. The order matters: immunities come before replacement,
// so a refused buff doesn't remove older ones.
void BtlCalcUnitMain::SetBuffEffectList(const BuffAdd& add) {
    int32_t effect = add.effect, valueFix = add.valueFix, valueLevel = add.valueLevel;
    if (effect < 0 || effect >= eSkillEffItem::NUM) return;
    const auto& rule = BtlCalcSkillData::GetSkillData2(effect);
    const auto& calc = *m_CalcMain;
    int32_t level;

    // Some effects mean nothing with a zero value, and their rule marks which of the two values
    // counts.
    if ((valueLevel < 1 && rule.m_CancleLevelValueZero) || (valueFix < 1 && rule.m_CancleFixValueZero)) return;

    // Immunities and protections
    auto holdsOf = [&](int32_t kind, int32_t fix, int32_t skillType = eBuffSkillType::ALL) {
        return GetBuffEffectValueAddFix(level, kind, skillType, fix);
    };
    if (int32_t state = ToAbnormalStateIndex(effect)) {
        // Full immunity is asked before the protections below, because a protection loses a charge
        // when it answers. An index of 0 in the fix value covers all states.
        if (holdsOf(TEAM_DAMAGE_PROTECT, 0) || holdsOf(BUFF_NO_ABNORMAL_STATE, 0) ||
            holdsOf(BUFF_NO_ABNORMAL_STATE, state))
            return;
        // The protection for this very state is used first and the general one only if that finds
        // nothing, so one blocked buff costs one charge.
        if (ChkBuffEffectSubValueLvl(BUFF_ABNORMAL_STATE_PROTECT, state, level) ||
            ChkBuffEffectSubValueLvl(BUFF_ABNORMAL_STATE_PROTECT, 0, level))
            return calc.m_View.SetEffectAbnormalStateProtectStartReq(m_TeamNo, m_SetPosNo);
    }
    // Same pattern as for the abnormal states, except that this immunity counts only when it comes
    // from an ability.
    if (int32_t state = GetSpecialEffState(effect)) {
        if (holdsOf(BUFF_NO_SPECIAL_EFFECT_STATE, 0, eBuffSkillType::ABILITY) ||
            holdsOf(BUFF_NO_SPECIAL_EFFECT_STATE, state, eBuffSkillType::ABILITY) || holdsOf(TEAM_DAMAGE_PROTECT, 0))
            return;
        if (ChkBuffEffectSubValueLvl(BUFF_SPECIAL_EFFECT_PROTECT, state, level) ||
            ChkBuffEffectSubValueLvl(BUFF_SPECIAL_EFFECT_PROTECT, 0, level))
            return calc.m_View.SetEffectSpecialEffectProtectStartReq(m_TeamNo, m_SetPosNo);
    }

    // Replacement of older entries
    auto removeIf = [&](auto&& test) {
        bool removed = false;
        for (int32_t row = 0; row <= m_BuffListLastNo; row++)
            if (m_BuffEffectList[row][Item::EFFECT] == effect && test(m_BuffEffectList[row])) {
                SetBuffEffectClearOne(row);
                removed = true;
            }
        // Rows move only after the loop is through, so none is skipped.
        if (removed) ContBuffEffectFill();
    };
    if (rule.m_OverWriteFg) removeIf([](auto&) { return true; });
    if (rule.m_OverWriteValueFixFg) removeIf([&](auto& entry) { return entry[Item::VALUE_FIX] == valueFix; });
    // Replaces what the same unit left with the same skill in an earlier use. Rows from the
    // current use carry the id kept in m_LastUseSkillUniqId and are spared, so one use can add
    // several rows. Bit 1 of the option exempts the new entry as well as old ones.
    if (rule.m_OverWriteSameSkill && add.skillId > 1 && add.useSkillUniqId >= 0 && m_LastUseSkillUniqId >= 0 &&
        add.useSkillUniqId != m_LastUseSkillUniqId && (add.option & 1) == 0)
        removeIf([&](auto& entry) {
            return entry[Item::BY_SKILL_ID] == add.skillId && entry[Item::BY_TEAM_NO] == add.teamNo &&
                   entry[Item::BY_UNIT_POS] == add.unitPos && (entry[Item::OPTION_FLG] & 1) == 0;
        });
    if (rule.m_OverWriteUpLevelValue || rule.m_OverWriteUpFixValue) {
        int32_t column = rule.m_OverWriteUpLevelValue ? Item::VALUE_LEVEL : Item::VALUE_FIX;
        // Sizes are compared without sign, so -30 beats -20. The 64-bit type keeps std::abs
        // defined for the lowest 32-bit value.
        int64_t size = std::abs(int64_t{rule.m_OverWriteUpLevelValue ? valueLevel : valueFix});
        bool stronger = false;
        removeIf([&](auto& entry) {
            // Entries from the other side neither give way nor block the new one.
            if (entry[Item::BY_TEAM_NO] != add.teamNo) return false;
            bool weaker = std::abs(int64_t{entry[column]}) < size;
            // An equal value counts as stronger: a new 30 removes an old 20, but is dropped when a
            // 30 is already there.
            stronger = stronger || !weaker;
            return weaker;
        });
        if (stronger) return;
    }
    SwitchingConfusionAndFascination(effect);
    SwitchingDraknessAndFear(effect);
    ContBuffEffectFill();
    // At the limit the oldest entry, the one with the lowest list number, makes room for the new
    // one. Asking for at least one row ensures that an oldest is found even if the limit is 0.
    if (effect == BUFF_DISEASE && m_BuffEffectNum[effect] >= 1 &&
        m_BuffEffectNum[effect] >= calc.GetBtlOtherDataList(BtlOtherData::MAX_DISEASE_COUNT)) {
        int32_t oldest = -1;
        for (int32_t row = 0; row <= m_BuffListLastNo; row++)
            if (m_BuffEffectList[row][Item::EFFECT] == effect &&
                (oldest < 0 || m_BuffEffectList[row][Item::LIST_NO] < m_BuffEffectList[oldest][Item::LIST_NO]))
                oldest = row;
        SetBuffEffectClearOne(oldest);
        ContBuffEffectFill();
    }

    // The row
    int32_t target = -1;
    // A row of the same effect and skill system is reused where ChkBuffSkillNotOver asks for it;
    // otherwise the first free row is taken.
    if (ChkBuffSkillNotOver(add.skillSys, effect))
        for (int32_t row = 0; row <= m_BuffListLastNo && target < 0; row++)
            if (m_BuffEffectList[row][Item::EFFECT] == effect && m_BuffEffectList[row][Item::SKILL_SYS] == add.skillSys)
                target = row;
    for (int32_t row = 0; row < UNIT_BUFF_LIST_MAX && target < 0; row++)
        if (m_BuffEffectList[row][Item::EFFECT] < 0) target = row;
    // With no free row left, the buff is dropped without an event.
    if (target < 0) return;
    m_BuffListNo++;

    // A unit keeps one barrier, so a second one is poured into the row that exists. That row keeps
    // its remaining time and its source.
    if (effect == BUFF_BARRIER) {
        int32_t amount;
        int32_t old = PlusBuffBarrier(valueFix, amount);
        if (old >= 0) {
            auto& entry = m_BuffEffectList[old];
            AddCount(entry[Item::VALUE_FIX], amount);
            // VALUE_FIX is what is left of the barrier and VALUE_LEVEL its full size. With 400 of
            // 1000 left, adding 300 gives 700 of 1000, while adding 800 gives 1200 of 1200, before
            // the cap.
            entry[Item::VALUE_LEVEL] = std::max(entry[Item::VALUE_LEVEL], entry[Item::VALUE_FIX]);
            ChkBuffBarrierMax(entry);
            return m_CalcMain->SetEffectBuffStartReq(m_TeamNo, m_SetPosNo, effect, valueFix, valueLevel);
        }
        // Removing the old barrier may have moved the rows.
        target = 0;
        while (target < UNIT_BUFF_LIST_MAX && m_BuffEffectList[target][Item::EFFECT] >= 0) target++;
        if (calc.IsBattleKind({eBattleKind::PvP}))
            valueLevel = MulDiv(valueLevel, calc.GetBtlOtherDataList(BtlOtherData::PVP_TONIC_PER), 100);
        if (valueLevel < 1) return;
        // A new barrier starts full, with both values equal.
        valueFix = valueLevel;
    }

    // The times are in milliseconds, and a buff without a duration gets 1800000, which is 30
    // minutes. The event further down reports 0 for it instead.
    int32_t restMax = add.restMilli > 0 ? add.restMilli : 1800000;
    const auto* skill = add.skillId >= 1 ? calc.m_Rules.m_Skill.GetOrNull(add.skillId) : nullptr;
    int32_t skillType = eBuffSkillType::SKILL;
    // The type decides what can be removed later: SetBuffClear passes over ABILITY rows altogether
    // and spares ACTIVE_ABILITY rows unless it clears abnormal states.
    if (add.abilityId >= 0 || add.abilityId == -2)
        skillType = eBuffSkillType::ABILITY;
    else if ((add.abilityId == -1 && add.skillSys == eSkillSys::ABILITY) ||
             (skill && skill->GetParam(BtlSkillRecord::USE_TYPE) == eSkillUseType::BTL_ABILITY))
        skillType = eBuffSkillType::ACTIVE_ABILITY;
    BtlBuffEffect entry;
    entry[Item::SKILL_SYS] = add.skillSys;
    entry[Item::EFFECT] = effect;
    entry[Item::REST_SEC] = restMax - 1;
    entry[Item::REST_SEC_MAX] = restMax;
    entry[Item::VALUE_FIX] = valueFix;
    entry[Item::VALUE_LEVEL] = valueLevel;
    // A realtime entry starts at 1, falls to 0 in the next ContBuffEffectUpdate and is then freed
    // by ContBuffEffectRealtimeDelete, so it lasts only if it is added again. -1 keeps an entry
    // out of this.
    entry[Item::REALTIME] = !add.keepFg && add.realtimeFg ? 1 : -1;
    entry[Item::LIST_NO] = m_BuffListNo;
    entry[Item::TRIGGER_TYPE] = add.triggerType < 0 ? int32_t{eTriggerType::BUFF_ADD} : add.triggerType;
    entry[Item::TRIGGER_VALUE] = add.triggerValue;
    entry[Item::BY_TEAM_NO] = add.teamNo;
    entry[Item::BY_UNIT_POS] = add.unitPos;
    entry[Item::BY_ABIRITY_ID] = add.abilityId;
    entry[Item::BUFF_ALWAYS] = add.triggerType == eTriggerType::NONE;
    entry[Item::SKILL_TYPE] = skillType;
    entry[Item::BY_SKILL_ID] = add.skillId;
    entry[Item::COUNTER] = 0;
    entry[Item::OPTION_FLG] = add.option;
    ChkBuffBarrierMax(entry);
    WriteBuffEffect(target, entry);
    BtlEvents::Tell({.kind = BtlEvent::eKind::EFFECT_START,
                     .teamNo = m_TeamNo,
                     .unitPos = m_SetPosNo,
                     .effect = effect,
                     .fix = valueFix,
                     .level = valueLevel,
                     .milli = std::max(add.restMilli, 0)});
    // Stored after the replacement rules have run, since they compare the new id with that of the
    // previous use.
    if (add.useSkillUniqId >= 0) m_LastUseSkillUniqId = add.useSkillUniqId;
    m_BuffListLastNo = std::max(m_BuffListLastNo, target);
    if (effect == BUFF_TEMPORARY_MAXHP) {
        // The new maximum is set before the hp is added, so that the added hp is measured against
        // it. A negative level lowers the maximum and adds no hp.
        UpdateTemporaryHpMax();
        SetHpAdd(std::max(valueLevel, 0));
    }
    if (!add.keepFg && !add.realtimeFg && add.abilityId != -2)
        m_CalcMain->SetEffectBuffStartReq(m_TeamNo, m_SetPosNo, effect, valueFix, valueLevel);
}

// Returns the row of the present barrier and the amount to add, or -1 if the caller has to make a
// new one. A fix of 0 or less removes the old barrier, which can move rows.
int32_t BtlCalcUnitMain::PlusBuffBarrier(int32_t fix, int32_t& amount) {
    amount = 0;
    for (int32_t row = 0; row <= m_BuffListLastNo; row++) {
        if (m_BuffEffectList[row][Item::EFFECT] != BUFF_BARRIER) continue;
        if (fix <= 0) {
            SetBuffEffectClearOne(row);
            ContBuffEffectFill();
            return -1;
        }
        amount = m_CalcMain->IsBattleKind({eBattleKind::PvP})
                     ? MulDiv(fix, m_CalcMain->GetBtlOtherDataList(BtlOtherData::PVP_TONIC_PER), 100)
                     : fix;
        return row;
    }
    return -1;
}

void BtlCalcUnitMain::ChkBuffBarrierMax(BtlBuffEffect& entry) const {
    if (entry[Item::EFFECT] != BUFF_BARRIER) return;
    int32_t max = m_CalcMain->GetBtlOtherDataList(BtlOtherData::BARRIER_MAX);
    // The cap shrinks by the same percentage as the barriers do in PvP: 5000 at 50 percent becomes
    // 2500.
    if (m_CalcMain->IsBattleKind({eBattleKind::PvP}))
        max = MulDiv(max, m_CalcMain->GetBtlOtherDataList(BtlOtherData::PVP_TONIC_PER), 100);
    entry[Item::VALUE_FIX] = std::min(entry[Item::VALUE_FIX], max);
    entry[Item::VALUE_LEVEL] = std::min(entry[Item::VALUE_LEVEL], max);
}

// Ages the rows by one step. Values that depend on the whole table are worked out after the loop,
// once the expired rows are gone.
void BtlCalcUnitMain::ContBuffEffectUpdate() {
    bool frozen = m_BattleMain->m_ActionFreezeRestSec > 0;
    int32_t elapsed = ToInt(m_BattleMain->m_BattleSpeedSec * 1000);
    bool freed = false, barrierEnd = false;
    for (int32_t row = 0; row <= m_BuffListLastNo; row++) {
        auto& entry = m_BuffEffectList[row];
        int32_t effect = entry[Item::EFFECT];
        if (effect < 0) continue;
        // Counts down even while the action freeze stops the other timers.
        if (entry[Item::REALTIME] > 0) entry[Item::REALTIME]--;
        if (!frozen) {
            AddCount(entry[Item::COUNTER], 1);
            // The timed effects get the rest before and after this step. They run before the
            // expiry test below, so an effect still gets its last step.
            int32_t oldRest = entry[Item::REST_SEC];
            AddCount(entry[Item::REST_SEC], -elapsed);
            switch (effect) {
                case HP_TIME_RECOVER_PER:
                case HP_TIME_RECOVER_NUMBER:
                case BUFF_HP_TIME_RECOVER_PER:
                case BUFF_HP_TIME_RECOVER_NUMBER:
                    ContBuffEffectHpTimeRecover(entry, oldRest);
                    break;
                case HP_TIME_DAMAGE_PER:
                case HP_TIME_DAMAGE_NUMBER:
                case BUFF_BLEEDING:
                case BUFF_BRUISE:
                case BUFF_DISEASE:
                    ContBuffEffectHpTimeDamage(entry, oldRest);
                    break;
                case BUFF_HEAT_GAUGE_ADD:
                    ContBuffEffectHeatGaugeTimeAdd(entry, oldRest);
                    break;
                default:
                    break;
            }
        }
        if (entry[Item::REST_SEC] < 1) {
            // Only noted here, so that the panel effect is requested once after the table and the
            // hp are up to date.
            barrierEnd = barrierEnd || effect == BUFF_BARRIER;
            SetBuffEffectClearOne(row);
            freed = true;
        }
    }
    if (freed) ContBuffEffectListUseCheck();
    m_ParalysisFg = ChkBuffEffectAny({PARALYSIS, BUFF_PARALYSIS, FAINT, BUFF_SLEEP});
    // The temporary maximum comes before the hp check, because an expired buff may have lowered
    // it.
    UpdateTemporaryHpMax();
    ContNowHpCheck();
    ContHpMaxUpdate();
    if (barrierEnd) m_CalcMain->SetUnitPanelEffectReq2(m_TeamNo, m_SetPosNo, BtlCalcCore::eEffectType::BARRIER_END);
}

void BtlCalcUnitMain::UpdateTemporaryHpMax() {
    // The limits are shares of m_HpMax: with 1000 hp and settings of 20 and 30, the buff can move
    // the maximum by -200 to 300. Cutting each share at 0 keeps the lower limit at or below the
    // upper one, as std::clamp requires.
    auto share = [&](int32_t item) { return std::max(MulDiv(m_HpMax, m_CalcMain->GetBtlOtherDataList(item), 100), 0); };
    m_TemporaryHpMax = std::clamp(GetBuffLevel(BUFF_TEMPORARY_MAXHP), -share(BtlOtherData::TEMPORARY_MAXHP_MIN_PER),
                                  share(BtlOtherData::TEMPORARY_MAXHP_MAX_PER));
}

void BtlCalcUnitMain::ContBuffEffectRealtimeDelete() {
    for (int32_t row = 0; row <= m_BuffListLastNo; row++)
        if (m_BuffEffectList[row][Item::EFFECT] >= 0 && m_BuffEffectList[row][Item::REALTIME] == 0)
            SetBuffEffectClearOne(row);
}

// Removes the entries of the wanted kind and returns whether there were some. With checkOnly it
// stops at the first candidate, changes nothing and ignores protection against clearing.
bool BtlCalcUnitMain::SetBuffClear(int32_t target, bool checkOnly, bool force) {
    bool plusCleared = false, minusCleared = false;
    for (int32_t row = 0; row <= m_BuffListLastNo; row++) {
        // A copy is needed: freeing the row resets its effect, and the source of the buff is still
        // read afterwards.
        const BtlBuffEffect entry = m_BuffEffectList[row];
        int32_t effect = entry[Item::EFFECT];
        if (effect < 0 || entry[Item::SKILL_TYPE] == eBuffSkillType::ABILITY) continue;
        if (target == eBuffClearTargetType::Abnormal) {
            int32_t state = ToAbnormalStateIndex(effect);
            if (state == 0) continue;
            if (checkOnly) return true;
            // Index 0 holds the total and the others one state each. The flag lets only the first
            // state count until it is reset elsewhere.
            if (entry[Item::REST_SEC] > 0 && !ClearAbnormalStateFlag) {
                ClearAbnormalStateNum[0]++;
                ClearAbnormalStateNum[state]++;
                ClearAbnormalStateFlag = true;
            }
            minusCleared = true;
        } else {
            // The target rules out just the opposite kind, so a value other than Plus and Minus
            // here takes both.
            int32_t identity = BtlCalcSkillData::GetBuffIdentify(effect, entry[Item::VALUE_LEVEL]);
            bool plus = identity == eBuffIdentify::PLUS_FIX;
            if (entry[Item::SKILL_TYPE] == eBuffSkillType::ACTIVE_ABILITY || identity == eBuffIdentify::NONE ||
                target == (plus ? eBuffClearTargetType::Minus : eBuffClearTargetType::Plus))
                continue;
            if (checkOnly) return true;
            bool survives = BtlCalcSkillData::IsDisableClearBuff(effect);
            if (plus) {
                int32_t r = m_BattleMain->GetRandRangePeplayPercentage();  // also when nothing protects
                // With a rate of 30, draws below 30 keep the buff. force overrides this as well as
                // the effects that can't be cleared.
                survives = survives || r < GetRateInvalidForClearBuff(effect);
            }
            if (survives && !force) continue;
            if (!plus && entry[Item::REST_SEC] > 0) {
                // An effect can belong to several groups, and the total in index 0 grows once for
                // each of them.
                auto groups = GetIsMinusEffectIndex(effect);
                for (int32_t group = 1; group < MINUS_EFFECT_NUM; group++)
                    if (groups[group]) ClearMinusBuffNumForVerOneTime[0]++, ClearMinusBuffNumForVerOneTime[group]++;
            }
            (plus ? plusCleared : minusCleared) = true;
        }
        SetBuffEffectClearOne(row);
        // Tells the unit that gave the buff, so that its ability can react to the loss.
        m_BattleMain->SetAbilityBuffCancel(m_TeamNo, m_SetPosNo, entry[Item::BY_TEAM_NO], entry[Item::BY_UNIT_POS],
                                           entry[Item::BY_ABIRITY_ID]);
    }
    if (minusCleared && m_CalcMain->m_StepMain != BtlCalcCore::eStepMain::INIT_WAVE_START)
        m_CalcMain->SetUnitPanelEffectReq2(m_TeamNo, m_SetPosNo, BtlCalcCore::eEffectType::DEBUF_RECOVERY);
    if (plusCleared) m_CalcMain->SetUnitPanelEffectReq2(m_TeamNo, m_SetPosNo, BtlCalcCore::eEffectType::BUF_RECOVERY);
    return plusCleared || minusCleared;
}

int32_t BtlCalcUnitMain::GetRateInvalidForClearBuff(int32_t effect) const {
    // Adds the general protection, stored under -1, to the one for this effect: 20 and 30 make 50.
    return GetBuffLevelOf(BUFF_INVALID_PLUS_BUFF_CLEAR, -1) + GetBuffLevelOf(BUFF_INVALID_PLUS_BUFF_CLEAR, effect);
}

void BtlCalcUnitMain::SetBuffItemClear(int32_t effect) {
    // The count saves the search in the common case. It is indexed directly, so the effect must be
    // a valid number and not -1.
    if (m_BuffEffectNum[effect] == 0) return;
    for (int32_t row = 0; row <= m_BuffListLastNo; row++)
        if (m_BuffEffectList[row][Item::EFFECT] == effect) SetBuffEffectClearOne(row);
}

// Removes parameter and cool time gains that don't come from an ability. Unlike SetBuffClear, it
// asks for no protection and makes no random draw.
bool BtlCalcUnitMain::SetStatusPlusBuffClear() {
    bool cleared = false;
    for (int32_t row = 0; row <= m_BuffListLastNo; row++) {
        const auto& entry = m_BuffEffectList[row];
        int32_t effect = entry[Item::EFFECT], level = entry[Item::VALUE_LEVEL];
        if (effect < 0 || entry[Item::SKILL_TYPE] == eBuffSkillType::ABILITY ||
            !(BtlCalcUnitSkill::IsParamPlusEffect(effect, level) ||
              BtlCalcUnitSkill::IsCoolTimePlusEffect(effect, level)))
            continue;
        SetBuffEffectClearOne(row);
        cleared = true;
    }
    if (cleared) m_CalcMain->SetUnitPanelEffectReq2(m_TeamNo, m_SetPosNo, BtlCalcCore::eEffectType::BUF_RECOVERY);
    return cleared;
}

bool BtlCalcUnitMain::SetSpecifiedBuffClear(int32_t group) {
    // The argument picks a row of this table. The filler is -2 because free rows of the buff table
    // hold -1 and would otherwise match.
    static constexpr int32_t groups[][4] = {
        {BUFF_REFLECTION, BUFF_IMMORTALITY, BUFF_INVINCIBLE, BUFF_IMMORTALITY_TYPE2},
        {BUFF_INVINCIBLE, -2, -2, -2},
        {BUFF_ABNORMAL_STATE_PROTECT, -2, -2, -2},
        {BUFF_PENETRATE, -2, -2, -2},
        {BUFF_REFLECTION, -2, -2, -2},
        {BUFF_IMMORTALITY, BUFF_IMMORTALITY_TYPE2, -2, -2},
        {BUFF_COMEBACK, -2, -2, -2},
        {PROVOCATION, BUFF_PROVOCATION, -2, -2},
        {TEAM_DAMAGE_PROTECT, -2, -2, -2},
        {BUFF_COUNTER_DAMAGE, -2, -2, -2},
    };
    if (group < 0 || group >= static_cast<int32_t>(std::size(groups))) return false;
    bool cleared = false;
    for (int32_t row = 0; row <= m_BuffListLastNo; row++) {
        const auto& entry = m_BuffEffectList[row];
        if (entry[Item::SKILL_TYPE] == eBuffSkillType::ABILITY ||
            std::find(std::begin(groups[group]), std::end(groups[group]), entry[Item::EFFECT]) ==
                std::end(groups[group]))
            continue;
        SetBuffEffectClearOne(row);
        cleared = true;
    }
    if (cleared) m_CalcMain->SetUnitPanelEffectReq2(m_TeamNo, m_SetPosNo, BtlCalcCore::eEffectType::BUF_RECOVERY);
    return cleared;
}

void BtlCalcUnitMain::SetAbilityBuffCancel(int32_t teamNo, int32_t unitPos, int32_t abilityId) {
    if (!m_UnitAliveFg) return;
    for (auto& ability : m_Ability)
        if (ability.m_AbilityId == abilityId) ability.SetAbilityBuffCancel(teamNo, unitPos);
}

// Spends one charge of the first matching row and frees the row with the last one. fix returns the
// charges before the use, so a row with 3 reports 3 and keeps 2.
bool BtlCalcUnitMain::ChkBuffEffectSubValueFix(int32_t effect, int32_t& level, int32_t& fix) {
    level = fix = 0;
    for (int32_t row = 0; row <= m_BuffListLastNo; row++) {
        auto& entry = m_BuffEffectList[row];
        if (entry[Item::EFFECT] != effect || entry[Item::VALUE_FIX] < 1) continue;
        level = entry[Item::VALUE_LEVEL];
        fix = entry[Item::VALUE_FIX]--;
        if (entry[Item::VALUE_FIX] == 0) SetBuffEffectClearOne(row);
        return true;
    }
    return false;
}

// Spends one level of the first matching row. Here level returns what is left, so a row with 3
// reports 2, and 0 together with true means that the last one was used.
bool BtlCalcUnitMain::ChkBuffEffectSubValueLvl(int32_t effect, int32_t fix, int32_t& level) {
    constexpr int32_t ANY = -99999;
    level = 0;
    for (int32_t row = 0; row <= m_BuffListLastNo; row++) {
        auto& entry = m_BuffEffectList[row];
        if (entry[Item::EFFECT] != effect || (fix != ANY && entry[Item::VALUE_FIX] != fix) ||
            entry[Item::VALUE_LEVEL] < 1 || BtlCalcUnitAbility::IsAlwaysActiveBuff(entry[Item::TRIGGER_TYPE]))
            continue;
        level = --entry[Item::VALUE_LEVEL];
        if (level == 0) SetBuffEffectClearOne(row);
        return true;
    }
    return false;
}

// Shows the effect when an ability becomes active and stays quiet while it remains so: a known id
// only gets a new stamp. If the list is full, no effect is shown.
void BtlCalcUnitMain::SetEffectAbilityActivate(int32_t abilityId, int32_t effect, int32_t fix, int32_t level) {
    std::array<int32_t, eBuffActivateEffItem::NUM>* free = nullptr;
    for (auto& row : m_BuffActivateEffectList) {
        if (row[eBuffActivateEffItem::ABILITY_ID] == abilityId) {
            row[eBuffActivateEffItem::COUNT] = m_BattleMain->m_CntWaveStart;
            return;
        }
        // The search goes on after a free row is found, since the id may still stand further down.
        if (!free && row[eBuffActivateEffItem::ABILITY_ID] < 0) free = &row;
    }
    if (!free) return;
    *free = {abilityId, m_BattleMain->m_CntWaveStart};
    m_CalcMain->SetEffectBuffStartReq(m_TeamNo, m_SetPosNo, effect, fix, level);
}

// Keeps only rows stamped in the count just before this one: a stamp of 10 survives at 11 and is
// gone at 12 unless it was renewed. It must run before the stamps of the current count are set, or
// it would drop those too.
void BtlCalcUnitMain::ContEffectAbilityActivateUpdate() {
    for (auto& row : m_BuffActivateEffectList)
        if (row[eBuffActivateEffItem::ABILITY_ID] > 0 &&
            m_BattleMain->m_CntWaveStart != row[eBuffActivateEffItem::COUNT] + 1)
            row = {-1, -1};
}

// Returns the first row of the effect or null. The pointer goes into the table, so it is good only
// until rows are moved or freed.
const BtlBuffEffect* BtlCalcUnitMain::GetBuffEffectList(int32_t effect) const {
    if (effect < 0 || m_BuffEffectNum[effect] == 0) return nullptr;
    for (int32_t row = 0; row <= m_BuffListLastNo; row++)
        if (m_BuffEffectList[row][Item::EFFECT] == effect) return &m_BuffEffectList[row];
    return nullptr;
}

BtlBuffEffect* BtlCalcUnitMain::GetBuffEffectList(int32_t effect) {
    // Casting const away is allowed here because this overload is called on a unit that isn't
    // const.
    return const_cast<BtlBuffEffect*>(std::as_const(*this).GetBuffEffectList(effect));
}

// The pointers follow the order of the rows and become stale with the next fill, so use them
// before changing the table.
std::vector<BtlBuffEffect*> BtlCalcUnitMain::GetBuffEffectAllList(int32_t effect) {
    std::vector<BtlBuffEffect*> list;
    for (int32_t row = 0; row <= m_BuffListLastNo; row++)
        if (m_BuffEffectList[row][Item::EFFECT] == effect) list.push_back(&m_BuffEffectList[row]);
    return list;
}

namespace {
// Rows of type ALL match whatever types are asked for, and free rows match none.
bool IsOfTypes(const BtlBuffEffect& entry, int32_t skillType1, int32_t skillType2) {
    int32_t type = entry[Item::SKILL_TYPE];
    return entry[Item::EFFECT] >= 0 &&
           (type == skillType1 || type == skillType2 || type == BtlCalcDefine::eBuffSkillType::ALL);
}
}  // namespace

// Finds an entry by its list number, which stays the same when rows move; the ids come from
// GetBuffEffectNewList.
bool BtlCalcUnitMain::GetBuffEffectFromListId(int32_t listId, int32_t skillType1, int32_t skillType2, int32_t& effect,
                                              int32_t& level) const {
    effect = -1;
    level = 0;
    for (int32_t row = 0; row <= m_BuffListLastNo; row++) {
        const auto& entry = m_BuffEffectList[row];
        if (entry[Item::LIST_NO] != listId || !IsOfTypes(entry, skillType1, skillType2)) continue;
        effect = entry[Item::EFFECT];
        level = entry[Item::VALUE_LEVEL];
        return true;
    }
    return false;
}

std::vector<int32_t> BtlCalcUnitMain::GetBuffEffectNewList(int32_t num, int32_t skillType1, int32_t skillType2) const {
    std::vector<int32_t> list;
    for (int32_t row = 0; row <= m_BuffListLastNo; row++)
        if (IsOfTypes(m_BuffEffectList[row], skillType1, skillType2))
            list.push_back(m_BuffEffectList[row][Item::LIST_NO]);
    std::sort(list.begin(), list.end());
    // The numbers rise with each added buff, so the cut keeps the entries added first: 3, 7 and 9
    // with a num of 2 leave 3 and 7. A negative num gives an empty list.
    if (static_cast<int32_t>(list.size()) > num) list.resize(std::max(num, 0));
    return list;
}

// Without withAbilities, only SKILL rows count, which leaves out both kinds of ability buffs. The
// value decides too, as the same effect can be good or bad depending on its level.
bool BtlCalcUnitMain::ChkBuffIdentify(int32_t identity, bool withAbilities) const {
    if (identity == eBuffIdentify::NONE) return false;
    for (int32_t row = 0; row <= m_BuffListLastNo; row++) {
        const auto& entry = m_BuffEffectList[row];
        if ((withAbilities || entry[Item::SKILL_TYPE] == eBuffSkillType::SKILL) &&
            BtlCalcSkillData::GetBuffIdentify(entry[Item::EFFECT], entry[Item::VALUE_LEVEL]) == identity)
            return true;
    }
    return false;
}

/*
 * Looks up the buff rows a battle unit holds and applies the effects that run over time. The
 * lookups scan m_BuffEffectList up to and including m_BuffListLastNo, with m_BuffEffectNum as a
 * quick way out; they feed the yes/no checks, the parameter rates and the cut on timed damage. The
 * time methods take one row and its earlier rest, decide whether a tick is due, and pass the
 * amount to the unit's HP lists or the team's heat gauge. The row's REST_SEC must therefore be
 * lowered before they are called.
 */
#include "battle/core/BtlCalcBattleMain.h"
#include "battle/core/BtlCalcTypeJudgeData.h"

using enum BtlCalcDefine::eSkillEffItem_::Type;
using Item = BtlCalcDefine::eBuffListItem;

namespace {
// A negative type, or one from ALL upwards, turns the filter off.
bool IsOfType(const BtlBuffEffect& entry, int32_t skillType) {
    return skillType < 0 || skillType >= BtlCalcDefine::eBuffSkillType::ALL || entry[Item::SKILL_TYPE] == skillType;
}

int32_t Sum(int32_t value, int32_t add) {
    BtlCalcDefine::AddCount(value, add);
    return value;
}
}  // namespace

// Entries that act only at the moment of an attack or a hit do not count.
bool BtlCalcUnitMain::GetBuffEffectValue(int32_t effect, int32_t& level, int32_t& fix, int32_t skillType) const {
    // Both results are cleared before any return, so callers may pass unset variables and read
    // zero when nothing matches.
    level = fix = 0;
    if (effect < 0 || m_BuffEffectNum[effect] == 0) return false;
    const auto& rule = BtlCalcSkillData::GetSkillData2(effect);
    bool found = false;
    for (int32_t row = 0; row <= m_BuffListLastNo; row++) {
        const auto& entry = m_BuffEffectList[row];
        if (entry[Item::EFFECT] != effect || !IsOfType(entry, skillType) ||
            BtlCalcUnitAbility::IsAlwaysActiveBuff(entry[Item::TRIGGER_TYPE]))
            continue;
        found = true;
        // Level and fix each follow their own overlap rule. Two matching rows with levels 10 and
        // 20 give 30 if levels overlap; otherwise the later row replaces the earlier one and gives
        // 20, and it would do so even if it were smaller.
        level = Sum(entry[Item::VALUE_LEVEL], rule.m_OverlapValueLevel ? level : 0);
        fix = Sum(entry[Item::VALUE_FIX], rule.m_OverlapValueFix ? fix : 0);
    }
    return found;
}

// A matching row counts even when its level and fix are both zero, which a test on GetBuffLevel
// would miss.
bool BtlCalcUnitMain::ChkBuffEffect(int32_t effect) const {
    int32_t level, fix;
    return GetBuffEffectValue(effect, level, fix);
}

bool BtlCalcUnitMain::ChkBuffEffectAny(std::initializer_list<int32_t> effects) const {
    return std::any_of(effects.begin(), effects.end(), [this](int32_t effect) { return ChkBuffEffect(effect); });
}

// Here fix is a condition on the row, not a result: rows with another VALUE_FIX are passed over
// before the overlap rule is applied.
bool BtlCalcUnitMain::GetBuffEffectValueAddFix(int32_t& level, int32_t effect, int32_t skillType, int32_t fix) const {
    level = 0;
    if (effect < 0 || m_BuffEffectNum[effect] == 0) return false;
    bool sums = BtlCalcSkillData::GetSkillData2(effect).m_OverlapValueLevel, found = false;
    for (int32_t row = 0; row <= m_BuffListLastNo; row++) {
        const auto& entry = m_BuffEffectList[row];
        if (entry[Item::EFFECT] != effect || entry[Item::VALUE_FIX] != fix || !IsOfType(entry, skillType) ||
            BtlCalcUnitAbility::IsAlwaysActiveBuff(entry[Item::TRIGGER_TYPE]))
            continue;
        found = true;
        level = Sum(entry[Item::VALUE_LEVEL], sums ? level : 0);
    }
    return found;
}

int32_t BtlCalcUnitMain::GetBuffLevel(int32_t effect) const {
    int32_t level, fix;
    GetBuffEffectValue(effect, level, fix);
    return level;
}

int32_t BtlCalcUnitMain::GetBuffFix(int32_t effect) const {
    int32_t level, fix;
    GetBuffEffectValue(effect, level, fix);
    return fix;
}

int32_t BtlCalcUnitMain::GetBuffLevelOf(int32_t effect, int32_t fix) const {
    int32_t level;
    GetBuffEffectValueAddFix(level, effect, eBuffSkillType::ALL, fix);
    return level;
}

bool BtlCalcUnitMain::ChkPlusEffectKind(int32_t kind) const {
    switch (kind) {
        case 1:
            return ChkBuffEffect(BUFF_INVINCIBLE);
        case 2:
            return ChkBuffEffect(BUFF_ABNORMAL_STATE_PROTECT);
        case 3:
            return ChkBuffEffect(BUFF_PENETRATE);
        case 4:
            return ChkBuffEffect(BUFF_REFLECTION);
        case 5:
            return ChkBuffEffectAny({BUFF_IMMORTALITY, BUFF_IMMORTALITY_TYPE2});
        case 6:
            return ChkBuffEffect(BUFF_COMEBACK);
        case 7:
            return ChkBuffEffectAny({BUFF_PROVOCATION, PROVOCATION});
        case 8:
            return ChkBuffEffect(BUFF_BARRIER);
        case 9:
            return ChkBuffEffect(BUFF_COUNTER_DAMAGE);
        case 10:
            return ChkBuffEffectAny(
                {HP_TIME_RECOVER_PER, HP_TIME_RECOVER_NUMBER, BUFF_HP_TIME_RECOVER_PER, BUFF_HP_TIME_RECOVER_NUMBER});
        case 11:
            return ChkBuffEffect(BUFF_MINUS_EFFECT_PROTECT);
        case 12:
            return ChkBuffEffect(TEAM_DAMAGE_PROTECT);
        default:
            return false;
    }
}

namespace {
// Each value × 0.01, added in this order.
float SumPow(const BtlCalcUnitMain& unit, std::initializer_list<int32_t> fixes, std::initializer_list<int32_t> levels,
             int32_t whileDead) {
    float pow = 0;
    int32_t level, fix;
    for (int32_t effect : fixes)
        if (unit.GetBuffEffectValue(effect, level, fix)) pow += static_cast<float>(fix) * 0.01f;
    for (int32_t effect : levels)
        if (unit.GetBuffEffectValue(effect, level, fix)) pow += static_cast<float>(level) * 0.01f;
    // The level is added once if the team has at least one dead unit, not once for each. NONE
    // skips this step.
    if (whileDead != NONE && unit.m_TeamMain->m_DeadUnitNum > 0 && unit.GetBuffEffectValue(whileDead, level, fix))
        pow += static_cast<float>(level) * 0.01f;
    return pow;
}
}  // namespace

// PRM_ effects carry their amount in fix, the BUFF_ ones in level. Combined effects also stand in
// the lists for defense or speed, so a new one has to be entered in each method it touches.
float BtlCalcUnitMain::GetBuffEffectAttackPow() const {
    return SumPow(*this, {PRM_ATTACK, PRM_ATTACK_DEFENSE, PRM_ALL},
                  {BUFF_PARAM_ATTACK, BUFF_PARAM_ATK_DEF, BUFF_PARAM_ATK_SPD, BUFF_PARAM_ATK_DEF_SPD,
                   BUFF_DISABLE_CLEAR_PARAM_ATTACK, BUFF_DISABLE_CLEAR_PARAM_ATK_DEF, BUFF_DISABLE_CLEAR_PARAM_ATK_SPD,
                   BUFF_DISABLE_CLEAR_PARAM_ATK_DEF_SPD},
                  TEAM_MAN_DEAD_PRM_ATTACK);
}

float BtlCalcUnitMain::GetBuffEffectDefensePow() const {
    return SumPow(*this, {PRM_DEFENSE, PRM_ATTACK_DEFENSE, PRM_ALL},
                  {BUFF_PARAM_DEFENSE, BUFF_PARAM_ATK_DEF, BUFF_PARAM_DEF_SPD, BUFF_PARAM_ATK_DEF_SPD,
                   BUFF_DISABLE_CLEAR_PARAM_DEFENSE, BUFF_DISABLE_CLEAR_PARAM_ATK_DEF, BUFF_DISABLE_CLEAR_PARAM_DEF_SPD,
                   BUFF_DISABLE_CLEAR_PARAM_ATK_DEF_SPD},
                  TEAM_MAN_DEAD_PRM_DEFENCE);
}

float BtlCalcUnitMain::GetBuffEffectSpeedPow() const {
    return SumPow(*this, {PRM_MOVE_SPEED, PRM_ALL},
                  {BUFF_PARAM_SPEED, BUFF_PARAM_ATK_SPD, BUFF_PARAM_DEF_SPD, BUFF_PARAM_ATK_DEF_SPD,
                   BUFF_DISABLE_CLEAR_PARAM_SPEED, BUFF_DISABLE_CLEAR_PARAM_ATK_SPD, BUFF_DISABLE_CLEAR_PARAM_DEF_SPD,
                   BUFF_DISABLE_CLEAR_PARAM_ATK_DEF_SPD},
                  NONE);
}

void BtlCalcUnitMain::BaseParamPlusSkillEffProc(int32_t effect, int32_t value) {
    static constexpr int32_t items[][2] = {
        {BtlCalcUnitData::ATTACK, BtlCalcUnitData::ATTACK_CORRECTION},
        {BtlCalcUnitData::DEFENSE, BtlCalcUnitData::DEFENSE_CORRECTION},
        {BtlCalcUnitData::ACT_GAUGE_SPEED, BtlCalcUnitData::SPEED_CORRECTION},
        {BtlCalcUnitData::HP, BtlCalcUnitData::HP_CORRECTION},
    };
    if (effect <= HEAT_GAUGE_ADD_NON_TGT || effect > PARAM_MAXHP_PLUS_PER) return;
    // The effect numbers must run in groups of four in the order of the table: attack, defense,
    // speed, HP. An offset of 5 gives 5 % 4 = 1, the defense pair.
    auto [base, correction] = items[(effect - PARAM_ATTACK_PLUS_NUM) % 4];
    // From here up, value is a percentage of the base parameter: 10 with a base of 2000 becomes
    // 200. Lower effects add value as it stands.
    if (effect >= PARAM_ATTACK_PLUS_PER) value = MulDiv(value, m_UnitData->GetParam(base, false), 100);
    AddCount(m_UnitData->m_Param[correction], value);
    if (correction == BtlCalcUnitData::HP_CORRECTION) AddCount(m_HpAddMaxReq, value);
}

namespace {
// Adds the level of each row that counts accepts, whatever the overlap rule, skill type or trigger
// type, unlike GetBuffEffectValue. The effect is used directly as an index, so it must be a valid
// number.
template <class Counts>
int32_t SumLevels(const BtlCalcUnitMain& unit, int32_t effect, Counts&& counts) {
    int32_t sum = 0;
    if (unit.m_BuffEffectNum[effect] == 0) return 0;
    for (int32_t row = 0; row <= unit.m_BuffListLastNo; row++) {
        const auto& entry = unit.m_BuffEffectList[row];
        if (entry[Item::EFFECT] == effect && counts(entry[Item::VALUE_FIX]))
            BtlCalcDefine::AddCount(sum, entry[Item::VALUE_LEVEL]);
    }
    return sum;
}
}  // namespace

// A row with fix 0 counts for each state. With level 10 at fix 0 and level 5 at fix 3, state 3
// gets 15 and state 4 gets 10.
int32_t BtlCalcUnitMain::GetInflictBuffPer(int32_t state) const {
    return SumLevels(*this, BUFF_ABNORMAL_DEBUFF_UP, [=](int32_t fix) { return fix == 0 || fix == state; });
}

int32_t BtlCalcUnitMain::GetInflictSpacialBuffPer(int32_t state) const {
    return SumLevels(*this, BUFF_SPACIAL_EFFECT_PER_UP, [=](int32_t fix) { return fix == 0 || fix == state; });
}

int32_t BtlCalcUnitMain::GetAddAttackBuffCorrectionRate(int32_t effect) const {
    return SumLevels(*this, BUFF_ATK_ADD_BUFF_CRT_RATE, [=](int32_t fix) {
        return fix == 0 || (fix == 1 && ChkAbnormalState(effect)) ||
               (fix == 2 && BtlCalcUnitSkill::IsMinusEffect(effect, -1));
    });
}

namespace {
// A zero divisor gives 0 instead of a crash. With an interval of zero, a tick comes just at the
// end, and PerTick gives 0 unless the row is endless.
int32_t Quotient(int32_t value, int32_t divisor) { return divisor == 0 ? 0 : value / divisor; }

// One tick each time the rest crosses a multiple of the interval, and one in the last frame.
bool IsTick(const BtlBuffEffect& entry, int32_t oldRest, int32_t interval) {
    // With interval 60, going from 120 to 119 lowers the quotient from 2 to 1 and ticks, while 121
    // to 120 does not. The end needs its own test, because 1 to 0 leaves the quotient at 0.
    int32_t rest = entry[Item::REST_SEC];
    return rest < 1 || Quotient(rest, interval) < Quotient(oldRest, interval);
}

bool IsEndless(const BtlBuffEffect& entry) { return entry[Item::REST_SEC_MAX] > BtlCalcUnitMain::BUFF_OVER_REST_MAX; }

// A total is spread over the ticks; an endless entry gives it with each.
int32_t PerTick(const BtlBuffEffect& entry, int32_t total, int32_t interval) {
    // A total of 1000 with a duration of 300 and an interval of 60 gives 1000 / 5 = 200. Both
    // divisions drop the remainder, and a duration shorter than the interval gives 0.
    return IsEndless(entry) ? total : Quotient(total, Quotient(entry[Item::REST_SEC_MAX], interval));
}
}  // namespace

void BtlCalcUnitMain::ContBuffEffectHpTimeRecover(const BtlBuffEffect& entry, int32_t oldRest) {
    int32_t effect = entry[Item::EFFECT], fix = entry[Item::VALUE_FIX], level = entry[Item::VALUE_LEVEL];
    // VALUE_FIX has two roles: for these two effects it is the amount, given in full with each
    // tick, and the interval comes from the battle's data; for the BUFF_ ones it is the interval
    // and level holds the total.
    bool fixed = effect == HP_TIME_RECOVER_PER || effect == HP_TIME_RECOVER_NUMBER;
    int32_t interval = fixed ? m_CalcMain->GetBtlOtherDataList(BtlOtherData::HP_TIME_RECOVER_INTERVAL) : fix;
    if (!IsTick(entry, oldRest, interval)) return;
    int32_t amount = 0;
    switch (effect) {
        case HP_TIME_RECOVER_PER:
            amount = MulDiv(GetMaxHP(), fix, 10000);
            break;
        case HP_TIME_RECOVER_NUMBER:
            amount = fix;
            break;
        case BUFF_HP_TIME_RECOVER_PER:
            amount = PerTick(entry, MulDiv(GetMaxHP(), level, 100), interval);
            break;
        case BUFF_HP_TIME_RECOVER_NUMBER:
            amount = PerTick(entry, level, interval);
            break;
        default:
            return;
    }
    SetHpRecoverList(amount, -1, 0);
}

void BtlCalcUnitMain::ContBuffEffectHpTimeDamage(const BtlBuffEffect& entry, int32_t oldRest) {
    int32_t effect = entry[Item::EFFECT], fix = entry[Item::VALUE_FIX], level = entry[Item::VALUE_LEVEL];
    int32_t interval = fix, cutKind = 0;
    switch (effect) {
        case HP_TIME_DAMAGE_PER:
        case HP_TIME_DAMAGE_NUMBER:
            interval = m_CalcMain->GetBtlOtherDataList(BtlOtherData::HP_TIME_DAMAGE_INTERVAL);
            break;
        case BUFF_BLEEDING:
            cutKind = 1;
            break;
        case BUFF_BRUISE:
            cutKind = 2;
            break;
        case BUFF_DISEASE:
            interval = m_CalcMain->GetBtlOtherDataList(BtlOtherData::DISEASE_DAMAGE_INTERVAL);
            cutKind = 4;
            break;
        default:
            return;
    }
    if (!IsTick(entry, oldRest, interval)) return;

    int32_t cut = 0;
    // Cut rows with fix 0 apply to all three kinds, and rows with the matching number are added on
    // top. The two HP_TIME_DAMAGE effects keep cutKind 0 and take no cut.
    if (cutKind) cut = Sum(GetBuffLevelOf(BUFF_CON_DAMAGE_CUT, 0), GetBuffLevelOf(BUFF_CON_DAMAGE_CUT, cutKind));
    float cutRate = static_cast<float>(cut) / 1000.0f;
    // The cut is in thousandths: 250 takes 100 off 400 and leaves 300.
    auto cutOff = [&](int32_t damage) {
        return cut == 0 ? damage : damage - ToInt(cutRate * static_cast<float>(damage));
    };
    float maxHp = static_cast<float>(GetMaxHP());
    int32_t damage = 0;
    // A cut of 1000 or more leaves damage at 0, but the steps after the switch still run, so an
    // entry with zero damage is passed on.
    if (cut <= 999) switch (effect) {
            case HP_TIME_DAMAGE_PER:
                damage = MulDiv(GetMaxHP(), fix, 10000);
                break;
            case HP_TIME_DAMAGE_NUMBER:
                damage = fix;
                break;
            case BUFF_BLEEDING:
                // Level 10 at 5000 maximum HP is 500; a cut of 200 leaves 400, and five ticks give
                // 80 each.
                damage = PerTick(entry, cutOff(ToInt(static_cast<float>(level) / 100.0f * maxHp)), interval);
                break;
            case BUFF_BRUISE: {
                int32_t total = level;
                if (m_CalcMain->IsBattleKind({eBattleKind::PvP})) {
                    float per =
                        static_cast<float>(m_CalcMain->GetBtlOtherDataList(BtlOtherData::PVP_BRUISE_DAMAGE_PER));
                    // The two forms multiply in a different order, and float rounding can make
                    // their results differ, so they are not interchangeable.
                    total = IsEndless(entry) ? ToInt(per / 100.0f * static_cast<float>(total))
                                             : ToInt(static_cast<float>(total) * per / 100.0f);
                }
                damage = PerTick(entry, cutOff(total), interval);
                break;
            }
            default: {
                float total = static_cast<float>(level) / 1000.0f * maxHp;
                if (IsEndless(entry)) {
                    damage = cutOff(ToInt(total));
                } else {
                    if (cut != 0) total -= static_cast<float>(ToInt(cutRate * total));
                    // Keeps the fraction in the number of ticks, unlike PerTick: a total of 1000
                    // with duration 250 and interval 100 gives 1000 / 2.5 = 400, where whole ticks
                    // would give 500.
                    damage = interval == 0 ? 0
                                           : ToInt(total / (static_cast<float>(entry[Item::REST_SEC_MAX]) /
                                                            static_cast<float>(interval)));
                }
                break;
            }
        }
    // Requested with each tick, even if the cut has brought the damage to zero.
    if (effect == BUFF_BRUISE) m_ModelShakeReq = true;
    damage = std::max(damage, 0);
    SetDamageList({.damage = damage, .stat = eDamageStat::NORMAL});
    if (m_TeamNo == eTeamNo::ENEMY) m_BattleMain->m_Setting->SetAggregateWaveDamageAdd(damage);
}

void BtlCalcUnitMain::ContBuffEffectHeatGaugeTimeAdd(const BtlBuffEffect& entry, int32_t oldRest) {
    int32_t interval = entry[Item::VALUE_FIX];
    if (entry[Item::EFFECT] != BUFF_HEAT_GAUGE_ADD || !IsTick(entry, oldRest, interval)) return;
    // The split is done in whole numbers before the conversion: 100 over three ticks gives 33.0
    // each.
    m_TeamMain->SetHeatActionGaugeAdd(static_cast<float>(PerTick(entry, entry[Item::VALUE_LEVEL], interval)));
}

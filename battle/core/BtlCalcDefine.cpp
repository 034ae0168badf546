/*
 * Stateless lookups and arithmetic for the battle calculation. An effect is classified by
 * searching constant tables in which the row number is the answer and 0 means that it belongs
 * nowhere. The Chk functions build on those searches and add a wildcard value, ALL. The integer
 * helpers at the end work in 64 bits and clamp, so that large values stop at a limit instead of
 * wrapping.
 */
#include "battle/core/BtlCalcDefine.h"

using enum BtlCalcDefine::eSkillEffItem_::Type;

namespace {
// Valid attributes are 0 to 6. Rows and columns 0 and 6 of the table hold only 0, while attacker 1
// against defender 2 is WEAK and the reverse is RESIST.
constexpr int32_t ATTRIBUTE_NUM = 7;
using Stat = BtlCalcDefine::eDamageStat;
// By attacking, then defending attribute.
constexpr int32_t m_DamageAffinity[ATTRIBUTE_NUM][ATTRIBUTE_NUM] = {
    {},
    {0, 0, Stat::WEAK, Stat::RESIST},
    {0, Stat::RESIST, 0, Stat::WEAK},
    {0, Stat::WEAK, Stat::RESIST, 0},
    {0, 0, 0, 0, 0, Stat::WEAK},
    {0, 0, 0, 0, Stat::WEAK, 0},
    {},
};

// Groups of effects; group 0 is never matched and END fills the rest.
constexpr int32_t END = -2;
// The row number is the state, so the rows must stay in enum order. Spare cells need END because
// an omitted one would hold 0 and could match an effect numbered 0.
constexpr int32_t m_ConvSkillAbnormalState[eAbnormalStateType::NUM][2] = {
    {END, END},
    {HP_TIME_DAMAGE_PER, BUFF_BLEEDING},
    {PARALYSIS, BUFF_PARALYSIS},
    {FAINT, END},
    {CONFUSION, BUFF_CONFUSION},
    {HP_TIME_DAMAGE_NUMBER, BUFF_BRUISE},
    {BUFF_SKILL_SEALED, BUFF_SEALED},
    {BUFF_NO_RECOVERY, BUFF_NONE_RECOVERY},
    {HEAT_GAUGE_UP_RE_ATTACK_PER, BUFF_COWARDICE},
    {BUFF_FRACTURE, BUFF_FRACTURE2},
    {BUFF_RESTRANINT, END},
    {BUFF_FASCINATION, END},
};
constexpr int32_t m_SpacialEffectList[eSpecialEffectType::NUM] = {
    END, BUFF_INHIBITION, BUFF_SLEEP, BUFF_DARKNESS, BUFF_DISEASE, BUFF_FEAR, BUFF_DRUNK,
};
// Unlike the tables above, an effect may stand in several rows: BUFF_PARAM_ATK_DEF_SPD is in 1, 2
// and 5.
constexpr int32_t m_MinusEffectList[BtlCalcDefine::MINUS_EFFECT_NUM][4] = {
    {END, END, END, END},
    {BUFF_PARAM_ATTACK, BUFF_PARAM_ATK_DEF, BUFF_PARAM_ATK_SPD, BUFF_PARAM_ATK_DEF_SPD},
    {BUFF_PARAM_DEFENSE, BUFF_PARAM_ATK_DEF, BUFF_PARAM_DEF_SPD, BUFF_PARAM_ATK_DEF_SPD},
    {BUFF_CRITICAL, END, END, END},
    {BUFF_AVOID, END, END, END},
    {BUFF_PARAM_SPEED, BUFF_PARAM_ATK_SPD, BUFF_PARAM_DEF_SPD, BUFF_PARAM_ATK_DEF_SPD},
    {SKILL_ATK_COOL_TIME_PER, END, END, END},
    {HEAT_ACTION_COOL_TIME_PER, END, END, END},
};

// Padding is compared like any other entry, so the effect passed in must not be -2 itself.
bool Holds(std::span<const int32_t> group, int32_t effect) {
    return std::find(group.begin(), group.end(), effect) != group.end();
}
}  // namespace

int32_t BtlCalcDefine::ChkDamageStat(int32_t attackAttribute, int32_t defenceAttribute) {
    bool known = attackAttribute >= 0 && attackAttribute < ATTRIBUTE_NUM && defenceAttribute >= 0 &&
                 defenceAttribute < ATTRIBUTE_NUM;
    // The range test has to come before the table is indexed; an attribute outside it on either
    // side counts as NORMAL.
    return known ? m_DamageAffinity[attackAttribute][defenceAttribute] : eDamageStat::NORMAL;
}

int32_t BtlCalcDefine::GetDamageStatWeak(int32_t attackAttribute) {
    // Takes the lowest defending attribute that is WEAK to the attacker, and 0 when there is none.
    for (int32_t attribute = 0; attribute < eSpecialType::ATTR_NUM; attribute++)
        if (ChkDamageStat(attackAttribute, attribute) == eDamageStat::WEAK) return attribute;
    return 0;
}

bool BtlCalcDefine::ChkAbnormalState(int32_t effect, int32_t state) {
    int32_t index = ToAbnormalStateIndex(effect);
    // ALL still needs an index other than 0, so an effect without a state does not match it.
    return index != 0 && (state == eAbnormalStateType::ALL || index == state);
}

int32_t BtlCalcDefine::ToAbnormalStateIndex(int32_t effect) {
    for (int32_t state = 1; state < eAbnormalStateType::NUM; state++)
        if (Holds(m_ConvSkillAbnormalState[state], effect)) return state;
    return 0;
}

bool BtlCalcDefine::ChkSpecialEffState(int32_t effect, int32_t state) {
    int32_t index = GetSpecialEffState(effect);
    return index != 0 && (state == eSpecialEffectType::ALL || index == state);
}

int32_t BtlCalcDefine::GetSpecialEffState(int32_t effect) {
    for (int32_t state = 1; state < eSpecialEffectType::NUM; state++)
        if (m_SpacialEffectList[state] == effect) return state;
    return 0;
}

bool BtlCalcDefine::ShouldClearSpecialEffect(int32_t effect, int32_t clearValue) {
    return ChkSpecialEffState(effect, clearValue);
}

std::array<bool, BtlCalcDefine::MINUS_EFFECT_NUM> BtlCalcDefine::GetIsMinusEffectIndex(int32_t effect) {
    std::array<bool, MINUS_EFFECT_NUM> groups{};
    // Starts at 1, so entry 0 stays false. BUFF_PARAM_ATK_DEF sets entries 1 and 2.
    for (int32_t group = 1; group < MINUS_EFFECT_NUM; group++) groups[group] = Holds(m_MinusEffectList[group], effect);
    return groups;
}

int32_t BtlCalcDefine::GetSkillIdFromAttackCount(int32_t count, bool byDefence) {
    // A count out of range gets the first attack skill, even when byDefence is set.
    if (count < 1 || count > ATTRIBUTE_COMBO_MAX) return BtlOtherData::ATK_ATTRIBUTE_SKILL_ID;
    if (byDefence) return BtlOtherData::DEF_ATTRIBUTE1_SKILL_ID + count - 1;
    // Attack ids lie in two runs: count 5 is the first run's start plus 4, count 7 the second
    // run's start plus 1.
    return count <= 5 ? BtlOtherData::ATK_ATTRIBUTE_SKILL_ID + count - 1
                      : BtlOtherData::ATK_ATTRIBUTE6_SKILL_ID + count - 6;
}

bool BtlCalcDefine::ChkBuffSkillNotOver(int32_t skillSys, int32_t effect) {
    return skillSys == eSkillSys::ACTIVE && (effect == PRM_ATTACK || effect == PRM_DEFENSE || effect == PRM_MOVE_SPEED);
}

void BtlCalcDefine::AddCount(int32_t& count, int32_t add) {
    // The lower limit is -INT32_MAX, not INT32_MIN, so a count can be negated without overflow.
    count = static_cast<int32_t>(std::clamp<int64_t>(int64_t{count} + add, -INT32_MAX, INT32_MAX));
}

int32_t BtlCalcDefine::MulDiv(int32_t value, int32_t multiplier, int32_t divisor) {
    if (divisor == 0) return 0;
    // Clamped only after the division: 2000000000 * 3 / 4 gives 1500000000 although the product
    // exceeds 32 bits. The division truncates toward zero.
    return static_cast<int32_t>(std::clamp<int64_t>(int64_t{value} * multiplier / divisor, INT32_MIN, INT32_MAX));
}

float BtlCalcDefine::GetPerConv(float value, float min, float max, float resultMin, float resultMax, bool clamp) {
    // An empty source range would divide by zero, so it yields resultMin. Mapping 15 from 0..10
    // onto 100..200 gives 250, or 200 with clamp.
    float t = max == min ? 0 : (value - min) / (max - min);
    if (clamp) t = std::clamp(t, 0.0f, 1.0f);
    return resultMin + (resultMax - resultMin) * t;
}

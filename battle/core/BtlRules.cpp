/*
 * Derives numbers from the raw columns of skill, ability and equip records, and looks up patterns,
 * traits and icons in the tables of BtlRules. Nothing here changes a record, so results depend on
 * the arguments and the loaded data alone. Values that grow do so linearly from level 1, which
 * adds nothing.
 */
#include "battle/core/BtlRules.h"

// With VALUE_LV 100 and VALUE_ADD 10, level 5 gives 100 + 10 * 4 = 140.
int32_t BtlSkillRecord::GetEffLevel(int32_t row, int32_t level) const {
    return GetEff(row, VALUE_LV) + GetEff(row, VALUE_ADD) * (level - 1);
}

int32_t BtlSkillRecord::GetLimitTimeLevel(int32_t level, int32_t row) const {
    // A row outside 0 to 3 reads the last one, D.
    if (row < 0 || row >= EFF_ROW_NUM) row = EFF_ROW_NUM - 1;
    return GetEff(row, TIME_MIN) + GetEff(row, TIME_ADD) * (level - 1);
}

// A direct row settles the answer at once, even after a row with QTE_DATA. A QTE_DATA from 0 up
// means AFTER, so rows without one must hold a negative number.
int32_t BtlSkillRecord::GetSkillQteType() const {
    int32_t type = eSkillQteType::NONE;
    for (int32_t row = 0; row < EFF_ROW_NUM; row++) {
        int32_t effect = GetEff(row, TYPE);
        if (effect == eSkillEffType::QTE_D_DAMAGE_PER || effect == eSkillEffType::QTE_D_DAMAGE_NUMBER)
            return eSkillQteType::DIRECT;
        if (GetEff(row, QTE_DATA) >= 0) type = eSkillQteType::AFTER;
    }
    return type;
}

// Sums the four rows. A level value below 0 counts as 0, while HP_DAMAGE_PER is added as it
// stands, whatever the type of its row. Two attacking rows of 120 and 30, one of them with
// HP_DAMAGE_PER 5, give 155. Returns whether a timing row was among them.
bool BtlSkillRecord::GetAttackPer(int32_t& percent, int32_t level) const {
    percent = 0;
    bool timing = false;
    for (int32_t row = 0; row < EFF_ROW_NUM; row++) {
        switch (GetEff(row, TYPE)) {
            case eSkillEffType::QTE_D_DAMAGE_PER:
            case eSkillEffType::QTE_A_DAMAGE_PER:
                timing = true;
                [[fallthrough]];
            case eSkillEffType::DAMAGE_PER:
            case eSkillEffType::HP_DAMAGE_NO_DEF:
            case eSkillEffType::HP_DRAIN_PER:
            case eSkillEffType::HP_DAMAGE_MULTI_PER:
            case eSkillEffType::FRIEND_NUM_ATTACK:
            case eSkillEffType::PENETRATE_DAMAGE_PER:
            case eSkillEffType::DAMAGE_PER_BY_DEFENCE:
            case eSkillEffType::PENETRATE_DAMAGE_PER_BY_DEFENCE:
            case eSkillEffType::HP_DAMAGE_MULTI_PER_BY_DEF:
                percent += std::max(GetEffLevel(row, level), 0);
                break;
            default:
                break;
        }
        percent += GetEff(row, HP_DAMAGE_PER);
    }
    return timing;
}

// Row A alone decides. Multiple hits take their number from VALUE_FIX; a type not listed gives 0,
// even if a later row attacks.
int32_t BtlSkillRecord::GetAttackTimes() const {
    switch (GetEff(0, TYPE)) {
        case eSkillEffType::DAMAGE_PER:
        case eSkillEffType::DAMAGE_NUMBER:
        case eSkillEffType::HP_DAMAGE_NO_DEF:
        case eSkillEffType::HP_DRAIN_PER:
        case eSkillEffType::HP_DRAIN_NUMBER:
        case eSkillEffType::PENETRATE_DAMAGE_PER:
        case eSkillEffType::PENETRATE_DAMAGE_NUMBER:
        case eSkillEffType::DAMAGE_PER_BY_DEFENCE:
        case eSkillEffType::PENETRATE_DAMAGE_PER_BY_DEFENCE:
            return 1;
        case eSkillEffType::HP_DAMAGE_MULTI_PER:
        case eSkillEffType::HP_DAMAGE_MULTI_NUMBER:
        case eSkillEffType::HP_DAMAGE_MULTI_PER_BY_DEF:
            return GetEff(0, VALUE_FIX);
        default:
            return 0;
    }
}

int32_t BtlAbilityRecord::GetParamAddLevel(int32_t item, int32_t level) const {
    // An item without a growth column leaves -1, which GetParam reads as 0, so the level changes
    // nothing.
    int32_t add = item == EFF_A_EFFECT_TIME   ? EFF_A_EFFECT_TIME_ADD
                  : item == EFF_A_VALUE_LV1   ? EFF_A_VALUE_ADD
                  : item == EFF_B_EFFECT_TIME ? EFF_B_EFFECT_TIME_ADD
                  : item == EFF_B_VALUE_LV1   ? EFF_B_VALUE_ADD
                                              : -1;
    return GetParam(item) + GetParam(add) * (level - 1);
}

int32_t BtlEquipRecord::GetParamAddLevel(int32_t item, int32_t level) const {
    // Adding 1 to the item works because each VALUE_ADD column directly follows its VALUE_LV1.
    bool grows = item == EFF_A_VALUE_LV1 || item == EFF_B_VALUE_LV1;
    return GetParam(item) + (grows ? GetParam(item + 1) * (level - 1) : 0);
}

const std::array<int32_t, 8>& BtlRules::GetBtlAiPatternList(int32_t listNo) const {
    // Static, as the caller gets a reference to it.
    static const std::array<int32_t, 8> random{};
    return listNo >= 0 && listNo < static_cast<int32_t>(m_BtlAiPatternList.size()) ? m_BtlAiPatternList[listNo]
                                                                                   : random;
}

const BtlTraitRecord* BtlRules::GetCharaTraitFromCharaIdOrNull(int32_t charaId) const {
    auto found = m_CharaTrait.find(charaId);
    return found == m_CharaTrait.end() ? nullptr : &found->second;
}

bool BtlRules::GetAttackAttributeZan(const BtlSkillRecord& skill) const {
    // The data tells how many icons to compare; NUM caps the loop at the size of the enumeration.
    int32_t count = std::min<int32_t>(GetBtlOtherDataList(BtlOtherData::BTL_ITEM_ZAN_ICON_ID_MAX), BtlOtherData::NUM);
    for (int32_t i = 0; i < count; i++)
        if (GetBtlOtherDataList(BtlOtherData::BTL_ITEM_ZAN_ICON_ID_A + i) == skill.GetParam(BtlSkillRecord::ICON_NO))
            return true;
    return false;
}

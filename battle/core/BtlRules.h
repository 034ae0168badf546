#pragma once
// The master data as the fight reads it: plain records, filled once by whoever starts a fight and never changed by it,
// so that many fights may share them. Look-ups by id answer like the store's: the plain ones fall back to the first
// record, the ...OrNull ones do not.
#include <array>
#include <unordered_map>

#include "battle/core/BtlMasterEnums.h"

class ParamChara;
class ParamCharaTrait;

template <int32_t WIDTH>
struct BtlRecord {
    std::array<int32_t, WIDTH> m_Param{};
    int32_t GetParam(int32_t item) const { return item >= 0 && item < WIDTH ? m_Param[item] : 0; }
};

// A character; an enemy is one with more columns.
struct BtlCharaRecord : BtlRecord<87> {
    enum : int32_t {
        DATA_ID,
        PERSONAL_ID = 2,
        GENDER = 4,
        RARITY = 5,
        TYPE = 8,
        ATK_TYPE = 9,
        HP = 13,
        ATTACK = 14,
        DEFENSE = 15,
        BREAK_GAUGE = 16,
        ACT_GAUGE_START_PER_S = 17,
        ACT_GAUGE_START_PER_L = 18,
        ACT_GAUGE_SPEED = 19,
        OUGI_ID = 20,
        OUGI_LEVEL = 21,
        HEAT_ACTION_ID = 22,
        HEAT_ACTION_LEVEL = 23,
        SKILL_ATTACK_ID = 24,
        SKILL_ATTACK_LEVEL = 25,
        LEADER_SKILL_ID = 26,
        LEADER_SKILL_LEVEL = 27,
        ABILITY_ID_A = 28,
        AI_PATTERN = 40,
        COMBO = 41,
        OUGI_2_LEVEL = 47,
        LEADER_SKILL_B_LEVEL = 49,
        LEADER_SKILL_C_LEVEL = 51,
        HEAT_ACTION_B_ID = 52,
        HEAT_ACTION_B_LEVEL = 53,
        HEAT_ACTION_FIRST_TIMING = 86
    };
    // Of an enemy: skill id and level, change type, value and percentage, two timings and the most uses of its heat
    // actions A to F.
    static constexpr int32_t HEAT_COLUMNS[6][8] = {
        {22, 23, 44, 45, 46, 38, 39, 47}, {20, 21, 48, 49, 50, 51, 52, 53}, {54, 55, 56, 57, 58, 59, 60, 61},
        {62, 63, 64, 65, 66, 67, 68, 69}, {70, 71, 72, 73, 74, 75, 76, 77}, {78, 79, 80, 81, 82, 83, 84, 85},
    };
    std::string m_CardName;
    int32_t m_SpineNo = 0;
    const ParamChara* m_Source = nullptr;  // for those who draw the unit; the fight never looks into it
};

struct BtlTraitRecord {
    int32_t m_CharaId = -1;
    std::vector<int32_t> traitList;
    const ParamCharaTrait* m_Source = nullptr;
};

struct BtlSkillRecord : BtlRecord<84> {
    enum : int32_t {
        DATA_ID,
        ICON_NO = 2,
        USE_TYPE = 4,
        ROUGHLY = 5,
        HEAT_GAUGE = 9,
        COOL_TIME = 10,
        CHARGE_TIME = 11
    };
    // The columns of one effect row; rows 0 to 3 are A to D.
    enum eEff : int32_t {
        TRIGGER_TYPE,
        TRIGGER_VALUE,
        TRIGGER_SITU_TYPE,
        TARGET_TYPE,
        TARGET_VALUE,
        TARGET_MAX,
        HP_DAMAGE_PER,
        ATTRIBUTE,
        TYPE,
        CONTEXT_TYPE,
        TIME_MIN,
        TIME_ADD,
        VALUE_FIX,
        VALUE_LV,
        VALUE_ADD,
        QTE_DATA,
        STOCK_NUM,
        STOCK_VALUE,
        EFF_NUM
    };
    static constexpr int32_t EFF_ROW_NUM = 4;
    int32_t GetEff(int32_t row, eEff item) const { return m_Param[12 + row * EFF_NUM + item]; }
    int32_t GetEffLevel(int32_t row, int32_t level) const;        // VALUE_LV + VALUE_ADD * (level - 1)
    int32_t GetLimitTimeLevel(int32_t level, int32_t row) const;  // milliseconds
    int32_t GetSkillQteType() const;
    bool GetAttackPer(int32_t& percent, int32_t level) const;
    int32_t GetAttackTimes() const;
};

struct BtlAbilityRecord : BtlRecord<32> {
    enum : int32_t {
        DATA_ID,
        TARGET_TYPE = 5,
        TARGET_VALUE,
        TARGET_MAX,
        USE_TARGET_EFF_B,
        TARGET_TYPE_EFF_B,
        TARGET_VALUE_EFF_B,
        TARGET_MAX_EFF_B,
        TRIGGER_TYPE,
        TRIGGER_VALUE,
        EFF_A_TRIGGER_SITU_TYPE,
        EFF_A_TYPE,
        EFF_A_EFFECT_TIME = 17,
        EFF_A_COOL_TIME,
        EFF_A_VALUE_FIX,
        EFF_A_VALUE_LV1,
        EFF_A_VALUE_ADD,
        EFF_A_EFFECT_TIME_ADD,
        EFF_B_TRIGGER_SITU_TYPE,
        EFF_B_TYPE,
        EFF_B_EFFECT_TIME = 26,
        EFF_B_COOL_TIME,
        EFF_B_VALUE_FIX,
        EFF_B_VALUE_LV1,
        EFF_B_VALUE_ADD,
        EFF_B_EFFECT_TIME_ADD
    };
    int32_t GetParamAddLevel(int32_t item, int32_t level) const;
};

struct BtlEquipRecord : BtlRecord<24> {
    enum : int32_t {
        DATA_ID,
        TRIGGER_TYPE = 7,
        TRIGGER_VALUE,
        EFF_A_TRIGGER_SITU_TYPE,
        EFF_A_TYPE,
        EFF_A_VALUE_FIX,
        EFF_A_VALUE_LV1,
        EFF_A_VALUE_ADD,
        EFF_B_TRIGGER_SITU_TYPE,
        EFF_B_TYPE,
        EFF_B_VALUE_FIX,
        EFF_B_VALUE_LV1,
        EFF_B_VALUE_ADD,
        ABILITY_ID = 20
    };
    int32_t GetParamAddLevel(int32_t item, int32_t level) const;
};

struct BtlOugiRecord : BtlRecord<49> {
    enum : int32_t {
        DATA_ID,
        EFFECT_TARGET = 2,
        EFFECT_TYPE = 5,
        EFFECT_VALUE_FIX = 6,
        EFFECT2_TARGET = 19,
        EFFECT2_TYPE
    };
    int32_t GetParamAddLevel(int32_t level) const { return level >= 1 && level <= 10 ? m_Param[7 + level] : 0; }
    int32_t GetParam2AddLevel(int32_t level) const { return level >= 1 && level <= 10 ? m_Param[21 + level] : 0; }
};

// Records by the id in their first column; the first record of an id counts.
template <class T>
class BtlTable {
public:
    void Add(T record) {
        m_Index.try_emplace(record.GetParam(0), m_List.size());
        m_List.push_back(std::move(record));
    }
    void Clear() { m_List.clear(), m_Index.clear(); }
    const T* GetOrNull(int32_t id) const {
        auto found = id < 0 ? m_Index.end() : m_Index.find(id);
        return found == m_Index.end() ? nullptr : &m_List[found->second];
    }
    const T* Get(int32_t id) const {
        static const T empty;
        const T* record = GetOrNull(id);
        return record ? record : m_List.empty() ? &empty : &m_List[0];
    }

private:
    std::vector<T> m_List;
    std::unordered_map<int32_t, size_t> m_Index;
};

class BtlRules {
public:
    ENUM(eGuildRankData, RANK, NECESSARY_POINT, EFFECT_TARGET, EFFECT_CONDITIONS, EFFECT_TYPE, EFFECT_VALUE, NUM);

    BtlTable<BtlCharaRecord> m_Chara, m_Enemy;
    BtlTable<BtlSkillRecord> m_Skill;
    BtlTable<BtlAbilityRecord> m_Ability;
    BtlTable<BtlEquipRecord> m_Equip;
    BtlTable<BtlOugiRecord> m_Ougi;
    std::unordered_map<int32_t, BtlTraitRecord> m_CharaTrait;
    std::vector<std::array<int32_t, eGuildRankData::NUM>> m_GuildRankDataList;
    std::vector<std::array<int32_t, 4>> m_BtlItemGroupList;
    std::vector<std::array<int32_t, 8>> m_BtlAiPatternList;
    std::vector<int32_t> m_BtlOtherDataList;

    // A character's column at its level, awakening and limit break; without this the column itself.
    std::function<int32_t(const BtlCharaRecord&, int32_t item, int32_t level, int32_t awake, int32_t limit)>
        m_GetParamAddLevel;
    // Gets level, awakening, limit break, heat-action and skill level and the levels of abilities A to E.
    std::function<int32_t(const BtlCharaRecord&, const std::array<int32_t, 10>&)> m_GetBattlePower;

    int32_t GetBtlOtherDataList(int32_t item) const {
        return item >= 0 && item < static_cast<int32_t>(m_BtlOtherDataList.size()) ? m_BtlOtherDataList[item] : 0;
    }
    // Outside the list: a row of random targets.
    const std::array<int32_t, 8>& GetBtlAiPatternList(int32_t listNo) const;
    const BtlTraitRecord* GetCharaTraitFromCharaIdOrNull(int32_t charaId) const;
    bool GetAttackAttributeZan(const BtlSkillRecord& skill) const;
};

/*
 * Holds one equipment slot as a table of 32-bit values indexed by the unnamed enum, with 64-bit
 * ids beside it for what does not fit. A slot starts out cleared, is filled by SetParamAccess and
 * is then read through GetParam or the skill getters.
 */
#pragma once
#include <array>

#include "engine/base/Base.h"
#include "engine/base/DateTime.h"

class ParamEquip;
struct UserEquipList;

// One piece of equipment that the player owns; data id -1 = an empty slot.
class OwnerEquip {
public:
    enum : int32_t {
        DATA_ID,
        EXP,
        EXP_NEXT,
        LEVEL,
        FAVORITE,
        USER_CHARACTER_ID,
        ABILITY_LVL,
        POTENTIAL_ABILITY1,
        POTENTIAL_ABILITY2,
        POTENTIAL_ABILITY3,
        // Sizes m_Param, so new entries go before it. The three potential abilities must stay
        // adjacent because SetParamAccess addresses them as POTENTIAL_ABILITY1 + i.
        PARAM_ITEM_NUM
    };
    explicit OwnerEquip(int32_t list_id) : m_ListId(list_id) { SetClear(); }

    int32_t m_ListId;
    int64_t m_userEquipId = -1;
    std::array<int32_t, PARAM_ITEM_NUM> m_Param{};
    int64_t m_UserCharacterId = 0;  // the wearer in all 64 bits; 0 or less = nobody
    DateTime m_GetTime;

    int32_t ListId() const { return m_ListId; }
    int64_t userEquipId() const { return m_userEquipId; }
    DateTime GetTime() const { return m_GetTime; }
    // Resets just the two ids; the other values stay as they were, so check DATA_ID before reading
    // them.
    void SetClear() { m_userEquipId = -1, m_Param[DATA_ID] = -1; }
    int32_t GetParam(int32_t item) const { return m_Param[item]; }
    void SetParam(int32_t item, int32_t value);
    void SetParamAccess(const UserEquipList& prm);

    ParamEquip* GetMasterParam() const;
    // Level -1 = the piece's own.
    int32_t GetEquipSkillParam(int32_t skill_No, int32_t Type, int32_t inlevel = -1) const;
    std::string GetEquipSkillParamString(int32_t skill_No, int32_t Type, int32_t level,
                                         const std::string& plusString) const;
    int32_t GetEquipEffectType(int32_t skill_No) const;  // eSkillEffType
    int32_t GetAbilityMaxLevel() const;
};

#pragma once
#include <array>

#include "battle/core/BtlMasterEnums.h"

// A unit in few numbers, for battles that no start request sets up.
class BtlCalcUnitSet {
public:
    enum : int32_t {
        DATA_ID,
        LEVEL,
        AWAKE_NUM,
        LIMIT_BREAK_NUM,
        OUGI_LEVEL,
        HEAT_ACTION_LEVEL,
        SKILL_ATTACK_LEVEL,
        LEADER_SKILL_LEVEL,
        ABILITY_A_LEVEL,
        ABILITY_B_LEVEL,
        ABILITY_C_LEVEL,
        ABILITY_D_LEVEL,
        ABILITY_E_LEVEL,
        MASTER_TYPE,
        HP_ADD,
        HP_OVER,
        EQUIP_A_ID,
        EQUIP_B_ID,
        EQUIP_C_ID,
        EQUIP_A_LEVEL,
        EQUIP_B_LEVEL,
        EQUIP_C_LEVEL,
        EQUIP_A_ABI_LEVEL,
        EQUIP_B_ABI_LEVEL,
        EQUIP_C_ABI_LEVEL,
        EX_OUGI_LEVEL,
        EX_HEAT_ACTION_LEVEL,
        EX_SKILL_ATTACK_LEVEL,
        EX_LEADER_SKILL_LEVEL,
        EX_ABILITY_A_LEVEL,
        EX_ABILITY_B_LEVEL,
        EX_ABILITY_C_LEVEL,
        PARAM_ITEM_NUM
    };

    BtlCalcUnitSet(eTeamNo team_no, int32_t unit_pos) : m_SetPosNo(unit_pos), m_TeamNo(team_no) { SetClear(); }

    std::array<int32_t, PARAM_ITEM_NUM> m_Param{};
    int32_t m_SetPosNo;
    eTeamNo m_TeamNo;
    std::array<int32_t, PARAM_ITEM_NUM>& Param() { return m_Param; }
    int32_t SetPosNo() const { return m_SetPosNo; }
    eTeamNo TeamNo() const { return m_TeamNo; }

    void SetClear() { m_Param[DATA_ID] = -1; }
    void SetUnitParamData(int32_t type, int32_t data_id, int32_t level, int32_t awake, int32_t limit, int32_t hp_add,
                          int32_t hp_now) {
        if (data_id < 0) return SetClear();
        m_Param = {data_id, level, awake, limit};
        m_Param[MASTER_TYPE] = type, m_Param[HP_ADD] = hp_add, m_Param[HP_OVER] = hp_now;
        m_Param[EQUIP_A_ID] = m_Param[EQUIP_B_ID] = m_Param[EQUIP_C_ID] = -1;
    }
    void SetSkillLevel(int32_t heat, int32_t skill_attack, int32_t leader, int32_t ougi) {
        Write(OUGI_LEVEL, {ougi, heat, skill_attack, leader});
    }
    void SetAbilityLevel(int32_t abi_a, int32_t abi_b, int32_t abi_c, int32_t abi_d, int32_t abi_e) {
        Write(ABILITY_A_LEVEL, {abi_a, abi_b, abi_c, abi_d, abi_e});
    }
    void SetEquipData(int32_t equip1_id, int32_t equip2_id, int32_t equip3_id, int32_t equip1_lvl, int32_t equip2_lvl,
                      int32_t equip3_lvl, int32_t abi1_lvl, int32_t abi2_lvl, int32_t abi3_lvl) {
        Write(EQUIP_A_ID,
              {equip1_id, equip2_id, equip3_id, equip1_lvl, equip2_lvl, equip3_lvl, abi1_lvl, abi2_lvl, abi3_lvl});
    }
    void SetExSkillData(int32_t ex_heat, int32_t ex_skill_attack, int32_t ex_leader, int32_t ex_ougi, int32_t ex_abi_a,
                        int32_t ex_abi_b, int32_t ex_abi_c) {
        Write(EX_OUGI_LEVEL, {ex_ougi, ex_heat, ex_skill_attack, ex_leader, ex_abi_a, ex_abi_b, ex_abi_c});
    }

private:
    void Write(int32_t first, std::initializer_list<int32_t> values) {
        std::copy(values.begin(), values.end(), m_Param.begin() + first);
    }
};

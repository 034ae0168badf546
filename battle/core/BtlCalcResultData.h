#pragma once
// What GvG, PvP and scout-arena battles report of both sides.
#include <array>

#include "battle/core/BtlCalcDefine.h"

class BtlCalcResultData {
public:
    struct UnitData {
        int64_t m_Id = -1;  // -1: no unit
        int32_t m_HpStart = 0, m_HpEnd = 0;
    };
    struct TeamData {
        std::array<UnitData, BtlCalcDefine::UNIT_NUM> m_UnitData;
        int32_t m_KillNum = 0, m_TotalDamage = 0, m_MaxDamage = 0, m_HeatGauge = 0, m_AttackNum = 0,
                m_SkillAttackNum = 0, m_HeatActionNum = 0, m_StartHeatGauge = 0;
    };
    std::array<TeamData, BtlCalcDefine::TEAM_NUM> m_TeamData;

    void SetDataClear() {
        for (auto& team : m_TeamData)
            for (auto& unit : team.m_UnitData) unit.m_Id = -1;
    }
};

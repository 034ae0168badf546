#pragma once
// Rules that hang on a number of the master data: which effect an effect type stands for, how entries of an effect
// treat each other in a unit's buff list, and whom a target kind selects. Numbers beyond the tables do nothing.
#include <array>

#include "battle/core/BtlCalcDefine.h"

class BtlCalcSkillData : public BtlCalcDefine {
public:
    ENUM(eBuffIdentify, NONE, PLUS_FIX, MINUS_FIX, PLUS_VALUE, MINUS_VALUE, NUM);
    ENUM(eBuffClearTargetType, All, Minus, Plus, Abnormal);
    ENUM(eSkillTarPrmType, NONE, GENDER, TYPE, ATK_TYPE, PRM_ATK, PRM_DEF, PRM_SP, HP_REST, ABNORMAL, BUFF_MINUS,
         BUFF_PLUS, HP_PERCENTAGE, TRAIT, ABNORMAL2, LEARDER_BOSS, MULTIPLE_TYPE, MULTIPLE_TRAIT, CT_PERCENTAGE,
         CERTAIN_P_EFFECT, SPEACIAL_EFFECT, SPEACIAL_EFFECT2, CT_PERCENTAGE2, MULTIPLE_TRAIT2, NUM);
    ENUM(eSkillTarValueType, NONE, TARGET_VALUE, MALE, FEMALE, NUM);
    ENUM(eSkillTarCheckType, NONE, EQUAL, NOT_EQUAL, PRI_HIGH, PRI_LOW, PRI_EQUAL, PRI_NOT_EQUAL, NUM);

    struct BtlSkillData2 {
        bool m_OverWriteFg = false, m_OverWriteValueFixFg = false, m_OverWriteUpLevelValue = false,
             m_OverWriteUpFixValue = false, m_OverWriteSameSkill = false, m_CancleLevelValueZero = false,
             m_CancleFixValueZero = false, m_OverlapValueFix = false, m_OverlapValueLevel = false;
        int32_t m_BuffIdentify = eBuffIdentify::NONE;
    };
    struct BtlSkillTarData {
        int32_t m_TargetTeamNo;  // 0 own team, 1 opposing team, 2 both
        int32_t m_CheckParam, m_CheckValueType, m_CheckType;
    };

    // m_SkillData1: the effect (eSkillEffItem) of a master effect type; NONE beyond the table.
    static int32_t GetEffItem(int32_t effectType);
    static const BtlSkillData2& GetSkillData2(int32_t effect);
    static const BtlSkillTarData& GetSkillTarData(int32_t target);
    static const std::array<int32_t, 12> m_ConvAbnormalPriList;
    static const std::array<int32_t, 6> m_ConvSpecialPriList;

    static int32_t GetFromSkillTargetToTeamNo(int32_t target) { return GetSkillTarData(target).m_TargetTeamNo; }
    static int32_t GetFromSkillTargetToTargetNum(int32_t target);
    static int32_t GetBuffIdentify(int32_t effect, int32_t level);  // 0 neither, 1 plus, 2 minus
    static bool IsDisableClearBuff(int32_t effect);
};

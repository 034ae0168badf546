#pragma once
#include "data/master/ParamRecord.h"

// An active skill with up to four effects, A to D.
class ParamSkill : public ParamRecord<84> {
public:
    enum : int32_t {
        DATA_ID,
        SKILL_NO,
        ICON_NO,
        TEXTURE_NO,
        USE_TYPE,
        ROUGHLY,
        TRIGGER_TYPE,
        TRIGGER_VALUE,
        LEVEL_MAX,
        HEAT_GAUGE,
        COOL_TIME,
        CHARGE_TIME,
#define EFFECT(X)                                                                                                   \
    EFF_##X##_TRIGGER_TYPE, EFF_##X##_TRIGGER_VALUE, EFF_##X##_TRIGGER_SITU_TYPE, EFF_##X##_TARGET_TYPE,            \
        EFF_##X##_TARGET_VALUE, EFF_##X##_TARGET_MAX, EFF_##X##_HP_DAMAGE_PER, EFF_##X##_ATTRIBUTE, EFF_##X##_TYPE, \
        EFF_##X##_CONTEXT_TYPE, EFF_##X##_TIME_MIN, EFF_##X##_TIME_ADD, EFF_##X##_VALUE_FIX, EFF_##X##_VALUE_LV,    \
        EFF_##X##_VALUE_ADD, EFF_##X##_QTE_DATA, EFF_##X##_STOCK_NUM, EFF_##X##_STOCK_VALUE,
        EFFECT(A) EFFECT(B) EFFECT(C) EFFECT(D)
#undef EFFECT
    };
    static constexpr int32_t LEVEL_DATA_MAX = 10;
    static constexpr int32_t EFFECT_WIDTH = EFF_B_TRIGGER_TYPE - EFF_A_TRIGGER_TYPE;
    ENUM(eSkillType, TYPE_A, TYPE_B, TYPE_C, TYPE_D, NUM);
    // The numbers that the description offers of each effect.
    ENUM(SkillContentArryIndex, BY_LEVEL_VALUE, BY_LEVEL_VALUE_PER_1000, BY_LEVEL_VALUE_PER_10, FIX_VALUE,
         FIX_VALUE_PER_1000, FIX_VALUE_PER_10, EFFECT_TIME_PER_1000, AVOID_UP_BY_LEVEL_VALUE, AVOID_DOWN_BY_LEVEL_VALUE,
         DAMAGE_OF_TIME, NUM);

    explicit ParamSkill(int32_t list_id) : ParamRecord(list_id) {}

    PARAM_TEXT(m_DataName, GetDataName, SetDataName)
    PARAM_TEXT(m_Name, GetName, SetName)
    PARAM_TEXT(m_ShortContent, GetShortContentText, SetShortContentText)
    std::string m_Content;
    void SetContentText(std::string text) { m_Content = std::move(text); }

    int32_t MAXLEVEL() const { return m_Param[LEVEL_MAX]; }
    int32_t GetIconNo() const { return m_Param[ICON_NO]; }
    int32_t GetParamAddLevel(int32_t item, int32_t level) const;
    int32_t GetLimitTimeLevel(int32_t level, int32_t type) const;  // milliseconds
    std::string GetContentText(int32_t level) const;
    std::string GetLevelUpContext(int32_t lv, int32_t type) const;
    int32_t GetSkillQteType() const;
    bool GetAttackPer(int32_t& atk_per, int32_t level) const;
    int32_t GetAttackTimes() const;
    bool GetAttackAttributeZan() const;
};

// The template of a skill's level-up line.
class ParamSkillContext {
public:
    enum : int32_t {
        ATK_PAR,
        ATK_VALUE,
        ABSORAPTION,
        REFLECTION,
        ABNORMAL_GRANT,
        AVOIDANCE_BUF,
        DEF_BUF,
        ATK_BUF,
        HEAT_BUF,
        SATISFACTION,
        BLEEDING,
        BRUISE,
        COOL_TIME,
        COOL_TIE,
        COOL_TI,
        EFFECT_TIME,
        DAMEGE_PAR,
        DODGE = 41,
        TIME,
        DODGE_PLUS,
        EFFECT_TIME_ADD = 66
    };
    ENUM(eParam, LEVEL_UP_CONTEXT, NUM);

    int32_t m_id = -1;
    std::array<std::string, eParam::NUM> m_Param;

    int32_t GetTypeId() const { return m_id; }
    void SetTypeId(int32_t id) { m_id = id; }
    const std::string& GetParam(int32_t item) const { return m_Param[item]; }
    void SetParam(int32_t item, std::string text) { m_Param[item] = std::move(text); }

    // The line of that type: the figures at this level and at the next.
    static std::string GetText(int32_t contextType, int32_t lv, int32_t lv_1_value, int32_t lv_add_value,
                               int32_t lv_1_time_value, int32_t lv_add_time_value);
};

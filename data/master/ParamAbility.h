/*
 * Holds the table rows of abilities and of guild battle moves as fixed arrays of integer columns
 * with their texts. The enum names index m_Param directly, so their order is the column order and
 * a name put in the middle moves those after it. An ability pairs a base column with an ADD column
 * for its growth, while a move has a separate column for each level from 1 to 10. The text getters
 * merge these numbers into the stored templates.
 */
#pragma once
#include "data/master/ParamRecord.h"

// A passive ability with two effects, A and B; leader abilities too.
class ParamAbility : public ParamRecord<32> {
public:
    enum : int32_t {
        DATA_ID,
        ABILITY_NO,
        ICON_NO,
        SLOT_TYPE,
        ROUGHLY,
        TARGET_TYPE,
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
        EFF_A_CONTEXT_TYPE,
        EFF_A_EFFECT_TIME,
        EFF_A_COOL_TIME,
        EFF_A_VALUE_FIX,
        EFF_A_VALUE_LV1,
        EFF_A_VALUE_ADD,
        EFF_A_EFFECT_TIME_ADD,
        EFF_B_TRIGGER_SITU_TYPE,
        EFF_B_TYPE,
        EFF_B_CONTEXT_TYPE,
        EFF_B_EFFECT_TIME,
        EFF_B_COOL_TIME,
        EFF_B_VALUE_FIX,
        EFF_B_VALUE_LV1,
        EFF_B_VALUE_ADD,
        EFF_B_EFFECT_TIME_ADD,
        // A second set of names for columns 13 to 22, which are also TRIGGER_VALUE to
        // EFF_A_EFFECT_TIME_ADD. A row uses one reading or the other: writing MATERIAL_ITEM_A_ID
        // changes EFF_A_TRIGGER_SITU_TYPE too.
        MATERIAL_ABILITY_ID = 13,
        MATERIAL_ITEM_A_ID,
        MATERIAL_ITEM_A_NUM,
        MATERIAL_ITEM_B_ID,
        MATERIAL_ITEM_B_NUM,
        MATERIAL_ITEM_C_ID,
        MATERIAL_ITEM_C_NUM,
        MATERIAL_ITEM_D_ID,
        MATERIAL_ITEM_D_NUM,
        RANK
    };
    // Slots in the argument list of GetContentText, not columns. CONTENT_TEXT_MAX is the size of
    // that list, so a slot number has to stay below 22.
    enum : int32_t { CONTENT_TEXT_EFF1_AVOID_DOWN_PER = 16, CONTENT_TEXT_EFF2_AVOID_DOWN_PER, CONTENT_TEXT_MAX = 22 };

    explicit ParamAbility(int32_t list_id) : ParamRecord(list_id) {}

    PARAM_TEXT(m_DataName, GetDataName, SetDataName)
    PARAM_TEXT(m_Name, GetName, SetName)
    std::string m_Content, m_ShortContent;
    void SetContentText(std::string text) { m_Content = std::move(text); }
    void SetShortContentText(std::string text) { m_ShortContent = std::move(text); }

    int32_t GetIconNo() const { return m_Param[ICON_NO]; }
    int32_t GetParamAddLevel(int32_t item, int32_t level) const;
    std::string GetContentText(int32_t level, bool easy) const;
    std::string GetContentTextwithLengthCut(int32_t level, int32_t len) const;
    // Shows `len` - 1 characters and an ellipsis of a longer text; colour tags do not count and stay closed.
    static std::string GetContentTextwithLengthCut(const std::string& str, int32_t len);
    std::string GetLevelUpContext(int32_t lv, int32_t type) const;
};

// A group special move of the guild battles.
class ParamOugi : public ParamRecord<49> {
public:
    // The ten columns of EFFECT_VALUE, EFFECT2_VALUE and NEED_POINT must stay adjacent and in
    // level order, because LevelColumn reaches them by adding to the first. NUM follows 49 names
    // and so matches the size of the record.
    ENUM(eParam, DATA_ID, NO, EFFECT_TARGET, LEVEL_MAX, USE_LIMIT_COUNT, EFFECT_TYPE, EFFECT_VALUE_FIX,
         EFFECT_MEMBER_NUM, EFFECT_VALUE_1, EFFECT_VALUE_2, EFFECT_VALUE_3, EFFECT_VALUE_4, EFFECT_VALUE_5,
         EFFECT_VALUE_6, EFFECT_VALUE_7, EFFECT_VALUE_8, EFFECT_VALUE_9, EFFECT_VALUE_10, _NO_USE, EFFECT2_TARGET,
         EFFECT2_TYPE, EFFECT2_VALUE_FIX, EFFECT2_VALUE_1, EFFECT2_VALUE_2, EFFECT2_VALUE_3, EFFECT2_VALUE_4,
         EFFECT2_VALUE_5, EFFECT2_VALUE_6, EFFECT2_VALUE_7, EFFECT2_VALUE_8, EFFECT2_VALUE_9, EFFECT2_VALUE_10,
         NEED_POINT, NEED_POINT_2, NEED_POINT_3, NEED_POINT_4, NEED_POINT_5, NEED_POINT_6, NEED_POINT_7, NEED_POINT_8,
         NEED_POINT_9, NEED_POINT_10, ICON_NO, TEXTURE_NO_STATUS, PRODUCTION_TYPE, IS_GOUREI, CONDITIONS,
         CATEGORY_ICON_NO, POLIVY_TYPE, NUM);

    ParamOugi() = default;

    PARAM_TEXT(m_Name, GetName, SetName)
    PARAM_TEXT(m_Comment, GetComment, SetComment)
    std::string m_Content, m_Content2Lines;
    void SetContent(std::string text) { m_Content = std::move(text); }
    void SetContent2Lines(std::string text) { m_Content2Lines = std::move(text); }

    int32_t GetParamAddLevel(int32_t level) const { return LevelColumn(eParam::EFFECT_VALUE_1, level, 0); }
    int32_t GetParam2AddLevel(int32_t level) const { return LevelColumn(eParam::EFFECT2_VALUE_1, level, 0); }
    // Outside levels 1 to 10 the cost is 999, while the effect values fall back to 0.
    int32_t GetParamNeedPoint(int32_t level) const { return LevelColumn(eParam::NEED_POINT, level, 999); }
    int32_t GetParamGoureiNeedPoint(int32_t level) const { return GetParamNeedPoint(level); }
    // Both texts get the same numbers for a level; only the template differs.
    std::string GetContent(int32_t level) const { return GetContentCommon(m_Content, level); }
    std::string GetContent2Lines(int32_t level) const { return GetContentCommon(m_Content2Lines, level); }

private:
    std::string GetContentCommon(const std::string& content, int32_t level) const;
    // Levels count from 1: level 3 with EFFECT_VALUE_1 as `first` reads EFFECT_VALUE_3. Level 0 or
    // 11 would land in a neighbouring column, so it returns `other`.
    int32_t LevelColumn(int32_t first, int32_t level, int32_t other) const {
        return level >= 1 && level <= 10 ? m_Param[first + level - 1] : other;
    }
};

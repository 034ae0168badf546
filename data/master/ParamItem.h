#pragma once
#include "data/RewardKind.h"
#include "data/master/ParamRecord.h"

class ParamAbility;

// Kinds of item: the column TYPE.
ENUM(eItemKind, MAG_STONE = 1, ITEM, MONEY, TOKU, QUEST_POINT = 7, BTL_CONTINUE = 10, RARE_GACHA_TICKET = 20,
     POINT_MAX_UP = 22, CONFIRM_DICE = 29, CIRCLING_BOOST_DRINK = 31, CIRCLING_EVENT_POINT,
     EQUIP_RELEASE_POTENTIAL_ABILITY = 46, EQUIP_STRENGHTEN_ITEM = 54, EVENT_PLATE = 56, STAMP);

class ParamEquip : public ParamRecord<24> {
public:
    enum : int32_t {
        DATA_ID,
        ENABLE,
        EQUIP_NO,
        ICON_NO,
        EQUIP_TYPE,
        STRENGH_TYPE,
        RARITY,
        TRIGGER_TYPE,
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
        ABILITY_GROUP_ID,
        ABILITY_ID,
        ABILITY_LEVEL_START,
        ABILITY_LEVEL_MAX,
        SELL_DISABLE
    };
    ENUM(eSTRENGH_TYPE, NORMAL, STRENGH);

    explicit ParamEquip(int32_t list_id) : ParamRecord(list_id) {}

    PARAM_TEXT(m_DataName, GetDataName, SetDataName)
    PARAM_TEXT(m_Name, GetName, SetName)
    PARAM_TEXT(m_NameUnsettled, GetNameUnsettledText, SetNameUnsettledText)
    std::string m_Content, m_ShortContent;
    void SetContentText(std::string text) { m_Content = std::move(text); }
    void SetShortContentText(std::string text) { m_ShortContent = std::move(text); }

    int32_t GetParamAddLevel(int32_t item, int32_t level) const;
    int32_t GetEquipSkillParam(int32_t skill_No, int32_t Type, int32_t level) const;
    std::string GetEquipSkillParamString(int32_t skill_No, int32_t level, int32_t Type,
                                         const std::string& pulsString) const;
    std::string GetEffectText(int32_t level) const;  // a line for each of its effects
    std::string GetContentText(int32_t level, bool easy) const;
    ParamAbility* GetEquipAbility() const;
    // What this piece adds to a character's stats; `type` -1 = both effects, 0 = A, 1 = B.
    void GetEffectAddParam(int32_t& hp_add, int32_t& at_add, int32_t& df_add, int32_t& sp_add, int32_t eq_level,
                           int32_t hp_base, int32_t at_base, int32_t df_base, int32_t sp_base, int32_t type) const;
};

class ParamItem : public ParamRecord<13> {
public:
    enum : int32_t {
        DATA_ID,
        ITEM_NO,
        PICTURE_ID,
        RARITY,
        PRICE,
        EFFICACY1,
        EFFICACY2,
        EFFICACY3,
        EFFICACY4,
        TYPE,
        MAX_DISP,
        WAKU_DISP,
        GET_PLACE
    };
    enum : int32_t { SELL_KIND, SELL_VALUE, SELL_NUM, PARAM_SELL_NUM };
    static constexpr int32_t SELL_ITEM_MAX = 8;
    ENUM(eGetPlace, NONE, GUILD_SHOP, QUEST, SHOP);
    ENUM(eCategory, NONE, STAMINA, CHARA_UP_MATERIAL, RESOURCE, TICKET, PRESENT, EVENT, OTHER, EQUIP_UP_MATERIAL,
         NUM = 8);

    explicit ParamItem(int32_t list_id) : ParamRecord(list_id) {}

    PARAM_TEXT(m_Name, GetItemName, SetItemName)
    PARAM_TEXT(m_Content, GetContentText, SetContentText)
    std::vector<std::array<int32_t, PARAM_SELL_NUM>> m_SellParam;

    int32_t GetCategory() const { return m_Param[ITEM_NO] / 10000; }
    static int32_t CategorySort(int32_t category);  // unknown ones come last
    void SetSellParam(int32_t kind, int32_t value, int32_t num) { m_SellParam.push_back({kind, value, num}); }
    int32_t GetSellParam(int32_t index, int32_t param) const;
};

class ParamVip : public ParamRecord<3> {
public:
    enum : int32_t { DATA_ID, EFFECT_DAY, VIP_TYPE, PARAM_VIP_NUM };
    explicit ParamVip(int32_t list_id) : ParamRecord(list_id) {}
};

class ParamVipEffect : public ParamRecord<4> {
public:
    enum : int32_t { DATA_ID, VIP_TYPE, EFFECT_TYPE, EFFECT_VALUE, PARAM_VIP_EFFECT_NUM };
    explicit ParamVipEffect(int32_t list_id) : ParamRecord(list_id) {}
    PARAM_TEXT(m_EffectTypeName, EffectTypeName, SetEffectTypeName)
    PARAM_TEXT(m_Description, Description, SetDescription)
};

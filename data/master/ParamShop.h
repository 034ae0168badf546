#pragma once
#include "data/master/ParamRecord.h"

// An entry of a shop's lineup. No table fills it yet: the shops' lineups come with their replies.
class ParamShop : public ParamRecord<15> {
public:
    enum : int32_t {
        DATA_ID,
        LINEUP_ID,
        ICON_ID,
        SHOP_TYPE,
        UNLOCK_TYPE,
        UNLOCK_CONDITION_VALUE,
        UNLOCK_SUB_CONDITION_VALUE,
        REWORD_TYPE,
        REWORD_VALUE,
        REWORD_NUM,
        USE_TYPE,
        USE_VALUE,
        USE_NUM,
        GROUPE,
        EFFECT_TIME
    };
    explicit ParamShop(int32_t list_id) : ParamRecord(list_id) {}
    PARAM_TEXT(m_Name, GetItemName, SetItemName)
    PARAM_TEXT(m_Content, GetContentText, SetContentText)
    std::string m_StartData;
};

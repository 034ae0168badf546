/*
 * Loads an item slot from its record, formats the owned count and finds master data by the stored
 * data id.
 */
#include "data/player/OwnerItem.h"

#include "data/Records.h"
#include "data/master/GameParam.h"

ParamItem* OwnerItem::GetMasterParam() const { return GameParam::GetItemFromDataId(m_Param[DATA_ID]); }

// Leaves m_ItemDtlList alone; that arrives separately through SetItemDtlParam.
void OwnerItem::SetParamAccess(const UserItemList& list) {
    m_Param[DATA_ID] = list.itemId;
    m_Param[ITEM_NUM] = list.count;
    m_GetTime = list.createDt;
}

std::string OwnerItem::GetHaveNumText() const {
    return m_Param[ITEM_NUM] < 1000 ? std::to_string(m_Param[ITEM_NUM]) : "999+";
}

ParamAbility* OwnerAbility::GetMasterParam() const { return GameParam::GetAbility(m_Param[DATA_ID]); }

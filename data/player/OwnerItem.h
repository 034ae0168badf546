/*
 * Keeps owned items and abilities as slots, each with a small table of numbers indexed by the
 * class's own enum. The two enums share DATA_ID but differ after it, so an index of one class must
 * not be used with the other. A new slot starts out cleared, and GetMasterParam works from the
 * data id that is set later.
 */
#pragma once
#include <array>

#include "engine/base/Base.h"
#include "engine/base/DateTime.h"

class ParamAbility;
class ParamItem;
struct UserItemList;
namespace reply {
struct ItemFolder;
}

// One item that the player owns; data id -1 = an empty slot.
class OwnerItem {
public:
    enum : int32_t { DATA_ID, ITEM_NUM, PARAM_ITEM_NUM };
    explicit OwnerItem(int32_t id) : m_ListId(id) { SetClear(); }

    int32_t m_ListId;
    std::array<int32_t, PARAM_ITEM_NUM> m_Param{};
    DateTime m_GetTime;
    using ItemDtlList = std::shared_ptr<std::vector<reply::ItemFolder>>;
    // Shared with whoever set it or took a copy, and null until one is set.
    ItemDtlList m_ItemDtlList;

    int32_t ListId() const { return m_ListId; }
    DateTime GetTime() const { return m_GetTime; }
    const ItemDtlList& GetItemDtlParam() const { return m_ItemDtlList; }
    void SetItemDtlParam(ItemDtlList list) { m_ItemDtlList = std::move(list); }
    // The count keeps its value, so an empty slot is known by its data id alone.
    void SetClear() { m_Param[DATA_ID] = -1; }
    int32_t GetParam(int32_t item) const { return m_Param[item]; }
    void SetParam(int32_t item, int32_t value) { m_Param[item] = value; }
    ParamItem* GetMasterParam() const;
    void SetParamAccess(const UserItemList& list);
    std::string GetHaveNumText() const;  // "999+" from 1000 on
};

class OwnerAbility {
public:
    enum : int32_t { DATA_ID, POSSESSIONS_NUM, EQUIP_NUM, PARAM_ITEM_NUM };
    explicit OwnerAbility(int32_t id) : m_ListId(id) { SetClear(); }

    int32_t m_ListId;
    std::array<int32_t, PARAM_ITEM_NUM> m_Param{};

    void SetClear() { m_Param[DATA_ID] = -1; }
    int32_t GetParam(int32_t item) const { return m_Param[item]; }
    void SetParam(int32_t item, int32_t value) { m_Param[item] = value; }
    ParamAbility* GetMasterParam() const;
};

struct UnitData {
    int32_t index = 0, id = 0, level = 0, hp = 0, awake_num = 0, skill_lv = 0;
    std::array<int32_t, 3> ability_id{};
};

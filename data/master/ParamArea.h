/*
 * Describes the dispatch town as areas, stores and troubles, along with the loaders that fill them
 * from flat tables. Each record keeps its integer columns in the base class and its texts beside
 * them, so cells and texts arrive through separate SetList calls. An area also carries two tables
 * indexed by rank, one for level-up values and one for store ids, and these have loaders of their
 * own.
 */
#pragma once
#include <span>

#include "data/master/ParamRecord.h"

// An area of the dispatch town.
class ParamArea : public ParamRecord<19> {
public:
    // Kind and id alternate from column 3 on, so pair n starts at 3 + 2 * (n - 1): pair 8 takes
    // columns 17 and 18.
    enum : int32_t {
        DATA_ID,
        ITEM_TREND,
        PICTURE_ID,
        DISP_ITEM_KIND_1,
        DISP_ITEM_ID_1,
        DISP_ITEM_KIND_2,
        DISP_ITEM_ID_2,
        DISP_ITEM_KIND_3,
        DISP_ITEM_ID_3,
        DISP_ITEM_KIND_4,
        DISP_ITEM_ID_4,
        DISP_ITEM_KIND_5,
        DISP_ITEM_ID_5,
        DISP_ITEM_KIND_6,
        DISP_ITEM_ID_6,
        DISP_ITEM_KIND_7,
        DISP_ITEM_ID_7,
        DISP_ITEM_KIND_8,
        DISP_ITEM_ID_8
    };
    // PARAM_LEVUP_ITEM_NUM counts the names before it. It sizes m_LvUpParam and sets the row width
    // of the rank table, so a new item here needs a new cell in each row.
    enum : int32_t {
        LVUP_NEED_FUNDS,
        LVUP_UP_REWARD_RATE,
        LVUP_UP_REWARD_NUM,
        LVUP_REWARD_GRADE,
        LVUP_REWARD_SLOT,
        PARAM_LEVUP_ITEM_NUM
    };
    // Ranks index the arrays from 0, so 29 is the last valid one.
    static constexpr int32_t AREA_LEVEL_MAX = 30;

    // SetClear runs in this constructor because m_LvUpParam has no initial value of its own and
    // would hold undefined numbers.
    explicit ParamArea(int32_t list_id) { m_ListId = list_id, SetClear(); }

    PARAM_TEXT(m_AreaUnlockConten, GetAreaUnlockContent, SetAreaUnlockContent)
    std::array<std::array<int32_t, PARAM_LEVUP_ITEM_NUM>, AREA_LEVEL_MAX> m_LvUpParam;
    std::array<std::vector<int32_t>, AREA_LEVEL_MAX> m_StoreLimitParam;  // the stores that open at each rank

    void SetClear();
    int32_t GetLvUpParam(int32_t rank, int32_t item) const;
    void SetLvUpParam(int32_t rank, int32_t item, int32_t param);
    void SetStoreLimitParam(int32_t store_id, int32_t rank);
    bool IsUnlockStore(int32_t rank) const;
};

// A store of an area.
class ParamTennant : public ParamRecord<10> {
public:
    enum : int32_t {
        DATA_ID,
        NEED_TIME,
        STANDARD_POWER,
        PICTURE_ID,
        DISP_ITEM_ID_1,
        DISP_ITEM_ID_2,
        DISP_ITEM_ID_3,
        DISP_ITEM_ID_4,
        DISP_ITEM_ID_5,
        RARE_HOPE
    };
    explicit ParamTennant(int32_t list_id) : ParamRecord(list_id) {}
    PARAM_TEXT(m_TennantName, GetTennantName, SetTennantName)
};

// An incident with its enemy. Its two texts share one list, name first, which is why its text
// loader steps by two.
class ParamTrouble : public ParamRecord<7> {
public:
    enum : int32_t { DATA_ID, PIC_ID, ENEMY_PIC_ID, ENEMY_TYPE_01, ENEMY_TYPE_02, ENEMY_TYPE_03, ENEMY_POWER };
    explicit ParamTrouble(int32_t list_id) : ParamRecord(list_id) {}
    PARAM_TEXT(m_TroubleName, GetTroubleName, SetTroubleName)
    PARAM_TEXT(m_EnemySelifu, GetEnemySelifu, SetEnemySelifu)
};

// They take the cells of a whole table. Slot 0 of areas, troubles and stores stays empty.
struct AreaDataBase {
    static void SetList(std::span<const int32_t> cells);
    static void SetList(std::span<const std::string> texts);
};
struct AreaRankDatabase {
    static void SetList(std::span<const int32_t> cells);
};
struct AreaStoreLimitDatabase {
    static void SetList(std::span<const int32_t> cells);
};
struct AreaTrouble {
    static void SetList(std::span<const int32_t> cells);
    static void SetList(std::span<const std::string> texts);
};
struct StoreDataBase {
    static void SetList(std::span<const int32_t> cells);
    static void SetList(std::span<const std::string> texts);
};

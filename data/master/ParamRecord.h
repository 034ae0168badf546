#pragma once
#include <algorithm>
#include <array>
#include <span>
#include <string>

#include "engine/base/Base.h"

// A row of a master table: W whole numbers, the first of them its id. -1 there marks a slot that no row has filled.
template <int32_t W>
class ParamRecord {
public:
    static constexpr int32_t PARAM_ITEM_NUM = W;

    // Goes up with every change of an id in a record of this width, so that look-ups can keep an index.
    static inline uint32_t s_IdChanges = 0;

    std::array<int32_t, W> m_Param{};
    int32_t m_ListId = -1;

    int32_t ListId() const { return m_ListId; }
    void SetClear() { m_Param[0] = -1, ++s_IdChanges; }
    int32_t GetParam(int32_t item) const { return item >= 0 && item < W ? m_Param[item] : 0; }
    void SetParam(int32_t item, int32_t param) {
        if (item >= 0 && item < W) m_Param[item] = param;
        if (item == 0) ++s_IdChanges;
    }
    void SetRow(std::span<const int32_t> row) {  // of the table; what it lacks stays
        std::copy_n(row.begin(), std::min(row.size(), m_Param.size()), m_Param.begin());
        ++s_IdChanges;
    }

protected:
    ParamRecord() = default;
    explicit ParamRecord(int32_t list_id) : m_ListId(list_id) { SetClear(); }
    // The value that a column holds at level 1, and its growth a level from another column.
    int32_t AtLevel(int32_t item, int32_t add, int32_t level) const {
        return static_cast<int32_t>(m_Param[item] + static_cast<int64_t>(m_Param[add]) * (level - 1));
    }
};

// A text of a record with its plain operations: PARAM_TEXT(m_Name, GetName, SetName).
#define PARAM_TEXT(Field, Getter, Setter)               \
    std::string Field;                                  \
    const std::string& Getter() const { return Field; } \
    void Setter(std::string text) { Field = std::move(text); }

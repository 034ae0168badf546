#pragma once
// How the look-ups of GameParam search; for its .cpp files.
#include <initializer_list>
#include <set>
#include <unordered_map>
#include <utility>

#include "engine/base/Base.h"

// Says once for each kind that an index from a table or a reply lies outside.
inline void LogOutside(const char* what, int64_t index) {
    static std::set<std::string_view> said;
    if (said.insert(what).second) LogWarning(std::string(what) + ": there is no " + std::to_string(index));
}

template <class T>
T* AtOrNull(std::vector<T>& pool, int32_t index) {
    return index >= 0 && index < static_cast<int32_t>(pool.size()) ? &pool[index] : nullptr;
}
template <class T>
T* At(std::vector<T>& pool, int32_t index) {
    T* record = AtOrNull(pool, index);
    return record ? record : &pool.front();
}
// The same for indexes that no caller should get wrong.
template <class T>
T* AtChecked(std::vector<T>& pool, int32_t index, const char* what) {
    if (!AtOrNull(pool, index)) LogOutside(what, index);
    return At(pool, index);
}

// The first record whose column holds the value.
template <class T>
T* FindColumn(std::vector<T>& pool, int32_t column, int32_t value) {
    for (T& record : pool)
        if (record.m_Param[column] == value) return &record;
    return nullptr;
}
template <class T>
T* FindColumn(std::map<int32_t, T>& records, int32_t column, int32_t value) {
    for (auto& [row, record] : records)
        if (record.m_Param[column] == value) return &record;
    return nullptr;
}

// The first record with an id, through an index that is made anew after ids have changed.
template <class T>
T* FindId(std::vector<T>& pool, int32_t id) {
    static std::unordered_map<int32_t, int32_t> first;
    static uint32_t changes = T::s_IdChanges - 1;
    if (changes != T::s_IdChanges) {
        changes = T::s_IdChanges;
        first.clear();
        for (size_t i = 0; i < pool.size(); ++i) first.emplace(pool[i].m_Param[0], static_cast<int32_t>(i));
    }
    auto found = first.find(id);
    return found == first.end() ? nullptr : &pool[found->second];
}

using Where = std::initializer_list<std::pair<int32_t, int32_t>>;  // column, value
template <class R>
bool Matches(const R& row, Where where) {
    for (auto [column, value] : where)
        if (row[column] != value) return false;
    return true;
}
// The number of the first row that matches, -1 = none.
template <class R>
int32_t RowNo(const std::vector<R>& rows, Where where) {
    for (size_t i = 0; i < rows.size(); ++i)
        if (Matches(rows[i], where)) return static_cast<int32_t>(i);
    return -1;
}
template <class R>
const int32_t* FindRow(const std::vector<R>& rows, Where where) {
    int32_t row = RowNo(rows, where);
    return row < 0 ? nullptr : rows[row].data();
}
template <class R>
int32_t CountRows(const std::vector<R>& rows, Where where) {
    int32_t count = 0;
    for (auto& row : rows) count += Matches(row, where);
    return count;
}
template <class R>
int32_t Cell(const std::vector<R>& rows, int32_t row, int32_t item, const char* what) {
    if (row >= 0 && row < static_cast<int32_t>(rows.size()) && item >= 0 &&
        item < static_cast<int32_t>(rows[row].size()))
        return rows[row][item];
    LogOutside(what, row);
    return 0;
}
// An empty table has one row of zeros where a first row has to be given.
template <class R>
const int32_t* RowOrFirst(const std::vector<R>& rows, const int32_t* row) {
    static const R empty{};
    return row ? row : rows.empty() ? empty.data() : rows.front().data();
}

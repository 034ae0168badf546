#pragma once
#include <array>
#include <span>
#include <string>
#include <vector>

#include "engine/base/Base.h"

// Records whose type lists its members in the order of the table's columns: first whole numbers, then texts. An int
// table makes the records, a following text table fills the texts of the same records.
template <class T>
struct NamedColumns {
    static constexpr size_t INTS = std::tuple_size_v<decltype(T::Ints())>;
    static constexpr size_t TEXTS = std::tuple_size_v<decltype(T::Texts())>;

    // The records there are, or as many new ones as the cells give whole rows; surplus records keep their values.
    static std::vector<T> CreateAndInit(std::vector<T> records, std::span<const int32_t> ints,
                                        std::span<const std::string> texts) {
        if (records.empty())
            records.resize(INTS && !ints.empty() ? ints.size() / INTS : TEXTS ? texts.size() / TEXTS : 0);
        for (size_t row = 0; row < records.size(); ++row) {
            if constexpr (INTS > 0)
                for (size_t i = 0; i < INTS && row * INTS + i < ints.size(); ++i)
                    records[row].*T::Ints()[i] = ints[row * INTS + i];
            if constexpr (TEXTS > 0)
                for (size_t i = 0; i < TEXTS && row * TEXTS + i < texts.size(); ++i)
                    records[row].*T::Texts()[i] = texts[row * TEXTS + i];
        }
        return records;
    }
};

// INT_COLUMNS(LegionParamLegion, m_Id, m_CharacterId) declares the members and their order; so does TEXT_COLUMNS.
#define COLUMNS_1(m, T, a) m(T, a)
#define COLUMNS_2(m, T, a, ...) m(T, a) COLUMNS_1(m, T, __VA_ARGS__)
#define COLUMNS_3(m, T, a, ...) m(T, a) COLUMNS_2(m, T, __VA_ARGS__)
#define COLUMNS_4(m, T, a, ...) m(T, a) COLUMNS_3(m, T, __VA_ARGS__)
#define COLUMNS_5(m, T, a, ...) m(T, a) COLUMNS_4(m, T, __VA_ARGS__)
#define COLUMNS_6(m, T, a, ...) m(T, a) COLUMNS_5(m, T, __VA_ARGS__)
#define COLUMNS_7(m, T, a, ...) m(T, a) COLUMNS_6(m, T, __VA_ARGS__)
#define COLUMNS_8(m, T, a, ...) m(T, a) COLUMNS_7(m, T, __VA_ARGS__)
#define COLUMNS_9(m, T, a, ...) m(T, a) COLUMNS_8(m, T, __VA_ARGS__)
#define COLUMNS_10(m, T, a, ...) m(T, a) COLUMNS_9(m, T, __VA_ARGS__)
#define COLUMNS_11(m, T, a, ...) m(T, a) COLUMNS_10(m, T, __VA_ARGS__)
#define COLUMNS_12(m, T, a, ...) m(T, a) COLUMNS_11(m, T, __VA_ARGS__)
#define COLUMNS_13(m, T, a, ...) m(T, a) COLUMNS_12(m, T, __VA_ARGS__)
#define COLUMNS_14(m, T, a, ...) m(T, a) COLUMNS_13(m, T, __VA_ARGS__)
#define COLUMNS_PICK(_1, _2, _3, _4, _5, _6, _7, _8, _9, _10, _11, _12, _13, _14, N, ...) COLUMNS_##N
#define COLUMNS_EACH(m, T, ...) \
    COLUMNS_PICK(__VA_ARGS__, 14, 13, 12, 11, 10, 9, 8, 7, 6, 5, 4, 3, 2, 1, 0)(m, T, __VA_ARGS__)
#define COLUMN_INT(T, name) int32_t name = 0;
#define COLUMN_TEXT(T, name) std::string name;
#define COLUMN_AT(T, name) &T::name,
#define INT_COLUMNS(T, ...)                  \
    COLUMNS_EACH(COLUMN_INT, T, __VA_ARGS__) \
    static constexpr auto Ints() { return std::to_array<int32_t T::*>({COLUMNS_EACH(COLUMN_AT, T, __VA_ARGS__)}); }
#define TEXT_COLUMNS(T, ...)                  \
    COLUMNS_EACH(COLUMN_TEXT, T, __VA_ARGS__) \
    static constexpr auto Texts() { return std::to_array<std::string T::*>({COLUMNS_EACH(COLUMN_AT, T, __VA_ARGS__)}); }
#define NO_TEXT_COLUMNS \
    static constexpr std::array<int32_t, 0> Texts() { return {}; }

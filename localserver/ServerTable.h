#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Bytes.h"

// A table of numbers, read by the names that content/master/tables.txt gives its columns:
//     for (auto row : server.Table("m_user_lv_int")) if (row["EXP"] <= points) level = row["LEVEL"];
//     const int32_t rarity = server.Table("m_item_int").Find(item)["RARITY"];
class ServerTable {
public:
    class Row {
    public:
        // 0 in a row that is not there. Raises FormatError when the table has no such column.
        int32_t operator[](std::string_view column) const;
        explicit operator bool() const { return m_Cells; }

    private:
        friend class ServerTable;
        Row(const ServerTable* table, const int32_t* cells) : m_Table(table), m_Cells(cells) {}
        const ServerTable* m_Table;
        const int32_t* m_Cells;
    };
    class Iterator {
    public:
        Row operator*() const { return {m_Table, m_Cells}; }
        Iterator& operator++() { return m_Cells += m_Table->m_Columns.size(), *this; }
        bool operator==(const Iterator& other) const { return m_Cells == other.m_Cells; }

    private:
        friend class ServerTable;
        Iterator(const ServerTable* table, const int32_t* cells) : m_Table(table), m_Cells(cells) {}
        const ServerTable* m_Table;
        const int32_t* m_Cells;
    };

    ServerTable() = default;
    ServerTable(std::string name, const std::vector<std::string>& columns, ByteView data);
    Iterator begin() const { return {this, m_Cells.data()}; }
    Iterator end() const { return {this, m_Cells.data() + m_Cells.size()}; }
    Row Find(int64_t id) const;  // by the first column

    // All tables of a folder that `contenttool pack` made.
    static std::map<std::string, ServerTable> ReadAll(const std::string& content);

private:
    std::string m_Name;
    std::map<std::string, size_t, std::less<>> m_Columns;
    std::vector<int32_t> m_Cells;
};

#include "localserver/ServerTable.h"

#include <cstring>

#include "engine/base/Error.h"
#include "engine/base/File.h"
#include "engine/base/Reader.h"
#include "engine/base/Text.h"

int32_t ServerTable::Row::operator[](std::string_view column) const {
    auto place = m_Table->m_Columns.find(column);
    if (place == m_Table->m_Columns.end()) throw FormatError(m_Table->m_Name + " has no column " + std::string(column));
    return m_Cells ? m_Cells[place->second] : 0;
}

ServerTable::ServerTable(std::string name, const std::vector<std::string>& columns, ByteView data)
    : m_Name(std::move(name)) {
    for (size_t i = 0; i < columns.size(); ++i) m_Columns[columns[i]] = i;
    const size_t count = data.size() / 4, rows = count > 0 ? (count - 1) / columns.size() : 0;  // behind a header
    m_Cells.resize(rows * columns.size());
    if (!m_Cells.empty()) std::memcpy(m_Cells.data(), data.data() + 4, m_Cells.size() * 4);
}

ServerTable::Row ServerTable::Find(int64_t id) const {
    for (size_t at = 0; at < m_Cells.size(); at += m_Columns.size())
        if (m_Cells[at] == id) return {this, &m_Cells[at]};
    return {this, nullptr};
}

std::map<std::string, ServerTable> ServerTable::ReadAll(const std::string& content) {
    const std::string folder = content + "/data/Com/Param/";
    std::map<std::string, Bytes> files;
    // In the pack each file stands behind its name; both are headed by their size.
    const Bytes all = ReadFile(folder + "bin_pack.bytes").ValueOr({});
    if (!all.empty()) {
        Reader pack(all, "bin_pack");
        pack.Int32();
        for (int32_t rest = pack.Count(8); rest > 0; --rest) {
            const std::string name = pack.Utf8(pack.Int32());
            files[name] = pack.Take(pack.Int32()).Copy();
        }
    }
    std::map<std::string, ServerTable> tables;
    const std::string lines = ReadTextFile(content + "/columns").ValueOr("");
    for (auto line : Lines(lines)) {
        auto columns = Split(line, ' ');
        if (columns.size() < 2) continue;
        const std::string name = columns[0], file = name + ".bytes";
        columns.erase(columns.begin());
        tables[name] = {name, columns, files.contains(file) ? files[file] : ReadFile(folder + file).ValueOr({})};
    }
    return tables;
}

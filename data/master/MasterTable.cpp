#include "data/master/MasterTable.h"

#include "engine/base/Number.h"
#include "engine/base/Reader.h"

IntTable::IntTable(std::string_view name, ByteView bytes) : file(name) {
    Reader reader(bytes, file);
    header = reader.Int32("header");
    if (reader.Left() % 4) reader.Fail("last cell", "is cut");
    cells.resize(reader.Left() / 4);
    for (int32_t& cell : cells) cell = reader.Int32("cell");
}

std::span<const int32_t> IntTable::Rows(int32_t width) const {
    if (header < 0 || static_cast<int64_t>(header) * width != static_cast<int64_t>(cells.size()))
        Fail(std::to_string(header) + " rows of " + std::to_string(width) + " cells are announced, there are " +
             std::to_string(cells.size()) + " cells");
    return cells;
}

std::span<const int32_t> IntTable::WholeRows(int32_t width) const {
    if (cells.size() % static_cast<size_t>(width)) Fail("the last row is cut");
    return cells;
}

void IntTable::Fail(const std::string& why) const { throw FormatError(file + ": " + why); }

TextTable::TextTable(std::string_view name, std::string_view text) : file(name) {
    // A line ends at LF, CR LF or CR; the first one is the header.
    for (size_t at = 0; at < text.size();) {
        size_t end = std::min(text.find_first_of("\r\n", at), text.size());
        m_Lines.push_back(text.substr(at, end - at));
        if (text.substr(end, 2) == "\r\n") ++end;
        at = end + 1;
        if (m_Lines.size() == 1) m_Text = text.substr(std::min(at, text.size()));
    }
    m_At = std::min<size_t>(1, m_Lines.size());
}

void TextTable::Fail(const std::string& why) const {
    throw FormatError(file + ", line " + std::to_string(m_At + 1) + ": " + why);
}

std::string TextTable::Line() {
    if (IsEnd()) Fail("the text ends here");
    return std::string(m_Lines[m_At++]);
}
int32_t TextTable::Number() {
    if (IsEnd()) Fail("the text ends here");
    auto number = ParseInt(m_Lines[m_At]);
    if (!number) Fail("this is no number");
    ++m_At;
    return *number;
}
int32_t TextTable::NumberOr(int32_t other) { return ParseInt(Line(), other); }
int32_t TextTable::Count(int32_t linesEach) {
    int32_t count = Number();
    if (count < 0 || static_cast<size_t>(count) * static_cast<size_t>(linesEach) > m_Lines.size() - m_At) {
        --m_At;
        Fail("so many do not follow");
    }
    return count;
}

std::string TextTable::Block(bool ignoreFirstNewLine) {
    const int32_t lines = NumberOr(0);
    std::string text = Line();
    if (lines < 2) return ignoreFirstNewLine ? text : text + "\n";
    for (int32_t i = 1; i < lines; ++i) {
        if (i > 1 || !ignoreFirstNewLine) text += '\n';
        text += Line();
    }
    return text;
}
std::string TextTable::Group(const std::string& otherwise) {
    const int32_t lines = NumberOr(-1);
    if (lines < 1) return otherwise;
    std::string text = Line();
    for (int32_t i = 1; i < lines; ++i)
        if (std::string line = Line(); !line.empty()) text += '\n' + line;
    return text;
}
std::string TextTable::Rest() {
    m_At = m_Lines.size();
    return std::string(m_Text);
}
void TextTable::End() const {
    for (size_t i = m_At; i < m_Lines.size(); ++i)
        if (!m_Lines[i].empty()) Fail("more lines follow than are announced");
}

std::vector<PackEntry> ReadPack(ByteView bytes) {
    Reader reader(bytes, "bin_pack");
    reader.Int32("unused");
    // Entries of nothing have two lengths.
    const int32_t count = reader.Int32("count");
    std::vector<PackEntry> entries;
    for (int32_t i = 0; i < count; ++i) {
        reader.Record("entry", i);
        std::string name = reader.Utf8(reader.Int32("name length"), "name");
        entries.push_back({std::move(name), reader.Take(reader.Int32("data length"), "data").Copy()});
    }
    return entries;
}

/*
 * Gives the readers access to raw master files: IntTable as a span of cells, TextTable as a cursor
 * that shortens m_Rest with each line, ReadPack as a list of named pieces. They mostly look into
 * the caller's memory instead of copying it, so that memory must outlive them. A Fail names the
 * file and throws.
 */
#include "data/master/MasterTable.h"

#include <algorithm>
#include <bit>
#include <cstring>

#include "engine/base/Number.h"
#include "engine/base/Reader.h"

IntTable::IntTable(std::string_view name, ByteView bytes) : file(name) {
    static_assert(std::endian::native == std::endian::little);
    if (bytes.size() < 4) Fail("the header is cut");
    std::memcpy(&header, bytes.data(), 4);
    // One cell less for the header; spare bytes at the end are dropped: 15 bytes give two cells.
    const size_t count = bytes.size() / 4 - 1;
    if (reinterpret_cast<uintptr_t>(bytes.data()) % alignof(int32_t) == 0) {
        cells = {reinterpret_cast<const int32_t*>(bytes.data()) + 1, count};
        return;
    }
    // Bytes at an odd address cannot be read as int32_t in place, so they are copied and the cells
    // live in this table.
    m_Aligned.resize(count);
    if (count) std::memcpy(m_Aligned.data(), bytes.data() + 4, count * 4);
    cells = m_Aligned;
}

std::span<const int32_t> IntTable::Rows(int32_t width) const {
    if (header < 0 || static_cast<int64_t>(header) * width > static_cast<int64_t>(cells.size()))
        Fail(std::to_string(header) + " rows of " + std::to_string(width) + " cells are announced, there are " +
             std::to_string(cells.size()) + " cells");
    return cells.first(static_cast<size_t>(header) * static_cast<size_t>(width));
}

std::span<const int32_t> IntTable::WholeRows(int32_t width) const {
    return cells.first(cells.size() - cells.size() % static_cast<size_t>(width));
}

void IntTable::Fail(const std::string& why) const { throw FormatError(file + ": " + why); }

// Takes the header line at once. The search for CR is done once, so that files without any are
// spared it on each line.
TextTable::TextTable(std::string_view name, std::string_view text)
    : file(name), m_Text(text), m_Rest(text), m_HasReturns(text.find('\r') != text.npos) {
    if (!IsEnd()) Line();
}

void TextTable::Fail(const std::string& why) const {
    const std::string_view read = m_Text.substr(0, m_Text.size() - m_Rest.size());
    throw FormatError(file + ", line " + std::to_string(std::count(read.begin(), read.end(), '\n') + 1) + ": " + why);
}

std::string_view TextTable::Line() {
    // At the end one empty line is still given, for a text that closes with a line feed; the next
    // call throws.
    if (IsEnd() && std::exchange(m_IsOver, true)) Fail("the text ends here");
    const size_t feed = std::min(m_Rest.find('\n'), m_Rest.size());
    std::string_view line = m_Rest.substr(0, feed);
    if (size_t end = m_HasReturns ? line.find('\r') : line.npos; end != line.npos) {
        // In "ab\r\ncd" CR and LF go together; a lone CR ends the line by itself.
        const bool pair = end + 1 == feed && feed < m_Rest.size();
        line = line.substr(0, end);
        m_Rest.remove_prefix(end + 1 + pair);
    } else {
        m_Rest.remove_prefix(std::min(feed + 1, m_Rest.size()));
    }
    return line;
}
int32_t TextTable::Number() {
    auto number = ParseInt(Line());
    if (!number) Fail("the line before is no number");
    return *number;
}
int32_t TextTable::NumberOr(int32_t other) { return ParseInt(Line(), other); }
int32_t TextTable::Count(int32_t linesEach) {
    // Checked before callers allocate by it. The 1 stands for a last line without an end.
    const int32_t count = Number();
    // A line has at least its end.
    if (count < 0 || static_cast<size_t>(count) * static_cast<size_t>(linesEach) > m_Rest.size() + 1)
        Fail("so many do not follow");
    return count;
}

void TextTable::Block(std::string& text, bool ignoreFirstNewLine) {
    // Three lines a, b, c give "a\nb\nc", or "ab\nc" with the flag. One line is read even at a
    // count of 0, and without the flag it gets a line feed behind it.
    const int32_t lines = NumberOr(0);
    text = Line();
    if (lines < 2 && !ignoreFirstNewLine) text += '\n';
    for (int32_t i = 1; i < lines; ++i) {
        if (i > 1 || !ignoreFirstNewLine) text += '\n';
        text += Line();
    }
}
void TextTable::Group(std::string& text, const std::string& otherwise) {
    const int32_t lines = NumberOr(-1);
    if (lines < 1) {
        text = otherwise;
        return;
    }
    text = Line();
    // Empty lines after the first are left out: a, nothing, b give "a\nb".
    for (int32_t i = 1; i < lines; ++i)
        if (auto line = Line(); !line.empty()) (text += '\n') += line;
}

std::vector<PackEntry> ReadPack(ByteView bytes) {
    Reader reader(bytes, "bin_pack");
    reader.Int32("unused");
    // Entries of nothing have two lengths.
    const int32_t count = reader.Int32("count");
    std::vector<PackEntry> entries;
    // A negative count gives no entries.
    for (int32_t i = 0; i < count; ++i) {
        reader.Record("entry", i);
        const ByteView name = reader.Take(reader.Int32("name length"), "name");
        entries.push_back({name.Text(), reader.Take(reader.Int32("data length"), "data")});
    }
    return entries;
}

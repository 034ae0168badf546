#pragma once
#include <span>
#include <variant>

#include "engine/base/Base.h"
#include "engine/base/Bytes.h"
#include "engine/base/Error.h"

// The two kinds of master tables as their readers see them. What is missing or wrong raises a FormatError.

// A header, mostly the number of rows, and cells row by row.
class IntTable {
public:
    IntTable(std::string_view file, ByteView bytes);  // which must live as long
    // What follows the last whole row belongs to nobody.
    std::span<const int32_t> Rows(int32_t width) const;       // so many as the header says
    std::span<const int32_t> WholeRows(int32_t width) const;  // where the header says nothing

    std::string file;
    int32_t header = 0;
    std::span<const int32_t> cells;

    [[noreturn]] void Fail(const std::string& why) const;

private:
    std::vector<int32_t> m_Aligned;
};

// Lines behind a header line. A line ends at LF, CR LF or CR, the last one with the text: it may be empty.
class TextTable {
public:
    TextTable(std::string_view file, std::string_view text);

    bool IsEnd() const { return m_Rest.empty(); }
    std::string_view Line();
    int32_t Number();
    int32_t NumberOr(int32_t other);
    int32_t Count() { return Count(1); }
    int32_t Count(int32_t linesEach);  // of things that follow with at least so many lines
    void Block(std::string& text, bool ignoreFirstNewLine);
    void Group(std::string& text, const std::string& otherwise);
    std::string_view Rest() { return std::exchange(m_Rest, {}); }

    std::string file;

    [[noreturn]] void Fail(const std::string& why) const;

private:
    std::string_view m_Text, m_Rest;
    bool m_HasReturns, m_IsOver = false;
};

struct PackEntry {
    std::string_view name;
    ByteView data;
};
std::vector<PackEntry> ReadPack(ByteView bytes);  // the entries look into them

#pragma once
#include <string>
#include <string_view>

#include "engine/base/Bytes.h"
#include "engine/base/Error.h"

// Reads little-endian binary data and never past their end; what is missing or wrong raises a FormatError that names
// the file, the record and the value:
//   Reader reader(bytes, "m_item");
//   reader.Record("row", 3);  int32_t id = reader.Int32("id");
// It looks at the bytes and at the names that it is given; they have to stay.
class Reader {
public:
    Reader(ByteView bytes, std::string_view file) : m_Bytes(bytes), m_File(file) {}

    void Record(std::string_view kind, int64_t index = -1);

    uint8_t Byte(std::string_view value = "byte");
    int16_t Int16(std::string_view value = "int16");
    uint16_t UInt16(std::string_view value = "uint16");
    int32_t Int32(std::string_view value = "int32");
    uint32_t UInt32(std::string_view value = "uint32");
    int64_t Int64(std::string_view value = "int64");
    float Float(std::string_view value = "float");
    // A count of things that take at least `least` bytes each; refused when negative or more than the rest can hold.
    int32_t Count(size_t least, std::string_view value = "count");

    ByteView Take(int64_t count, std::string_view value = "bytes");
    std::string Ascii(int64_t count, std::string_view value = "text");  // a fixed field, up to its first zero
    std::string Utf8(int64_t count, std::string_view value = "text");
    std::string Utf16(int64_t count, std::string_view value = "text");  // `count` bytes

    size_t At() const { return m_At; }
    size_t Left() const { return m_Bytes.size() - m_At; }
    size_t Size() const { return m_Bytes.size(); }
    bool IsEnd() const { return m_At == m_Bytes.size(); }
    void Seek(int64_t offset, std::string_view value = "offset");
    void Skip(int64_t count, std::string_view value = "gap") { Take(count, value); }

    [[noreturn]] void Fail(std::string_view value, std::string_view why) const;

private:
    template <class T>
    T Number(std::string_view value);
    ByteView m_Bytes;
    std::string_view m_File;
    std::string_view m_Record;
    int64_t m_Index = -1;
    size_t m_At = 0;
};

// Lines of a text: LF, CR LF; the last one may lack its end.
std::vector<std::string_view> Lines(std::string_view text);

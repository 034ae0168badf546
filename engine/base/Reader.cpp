#include "engine/base/Reader.h"

#include <bit>
#include <cstring>

#include "engine/base/Text.h"

void Reader::Fail(std::string_view value, std::string_view why) const {
    std::string text(m_File);
    if (!m_Record.empty()) {
        text += ": ";
        text += m_Record;
        if (m_Index >= 0) text += " " + std::to_string(m_Index);
    }
    text += ": ";
    text += value;
    text += " ";
    text += why;
    throw FormatError(text);
}

void Reader::Record(std::string_view kind, int64_t index) {
    m_Record = kind;
    m_Index = index;
}

ByteView Reader::Take(int64_t count, std::string_view value) {
    if (count < 0) Fail(value, "has the length " + std::to_string(count));
    if (static_cast<uint64_t>(count) > Left())
        Fail(value, "lies behind the end (" + std::to_string(count) + " bytes at " + std::to_string(m_At) + " of " +
                        std::to_string(Size()) + ")");
    ByteView taken(m_Bytes.data() + m_At, static_cast<size_t>(count));
    m_At += static_cast<size_t>(count);
    return taken;
}

void Reader::Seek(int64_t offset, std::string_view value) {
    if (offset < 0 || static_cast<uint64_t>(offset) > Size())
        Fail(value, "is " + std::to_string(offset) + " of " + std::to_string(Size()));
    m_At = static_cast<size_t>(offset);
}

template <class T>
T Reader::Number(std::string_view value) {
    static_assert(std::endian::native == std::endian::little);
    T number;
    std::memcpy(&number, Take(sizeof(T), value).data(), sizeof(T));
    return number;
}

uint8_t Reader::Byte(std::string_view value) { return Number<uint8_t>(value); }
int16_t Reader::Int16(std::string_view value) { return Number<int16_t>(value); }
uint16_t Reader::UInt16(std::string_view value) { return Number<uint16_t>(value); }
int32_t Reader::Int32(std::string_view value) { return Number<int32_t>(value); }
uint32_t Reader::UInt32(std::string_view value) { return Number<uint32_t>(value); }
int64_t Reader::Int64(std::string_view value) { return Number<int64_t>(value); }
float Reader::Float(std::string_view value) { return Number<float>(value); }

int32_t Reader::Count(size_t least, std::string_view value) {
    int32_t count = Int32(value);
    if (count < 0 || static_cast<uint64_t>(count) * least > Left())
        Fail(value, "is " + std::to_string(count) + ", but only " + std::to_string(Left()) + " bytes follow");
    return count;
}

std::string Reader::Ascii(int64_t count, std::string_view value) {
    std::string_view field = Take(count, value).Text();
    return Decode(field.substr(0, field.find('\0')), Encoding::Ascii);
}

std::string Reader::Utf8(int64_t count, std::string_view value) { return Decode(Take(count, value), Encoding::Utf8); }

std::string Reader::Utf16(int64_t count, std::string_view value) {
    if (count % 2) Fail(value, "has the odd length " + std::to_string(count));
    return Decode(Take(count, value), Encoding::Utf16);
}

std::vector<std::string_view> Lines(std::string_view text) {
    std::vector<std::string_view> lines;
    while (!text.empty()) {
        size_t end = text.find('\n');
        std::string_view line = text.substr(0, end);
        text.remove_prefix(end == text.npos ? text.size() : end + 1);
        if (line.ends_with('\r')) line.remove_suffix(1);
        lines.push_back(line);
    }
    return lines;
}

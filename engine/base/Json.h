#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Error.h"
#include "engine/base/Record.h"

// A JSON document: tells 32-bit, 64-bit and real numbers and null apart and keeps the order of members.
class Json {
public:
    enum Kind : uint8_t { None, Null, Bool, Int, Long, Real, Text, Array, Object };  // None: there is no such value

    Json() = default;
    Json(std::nullptr_t) : m_Kind(Null) {}
    Json(bool value) : m_Kind(Bool), m_Long(value) {}
    Json(int32_t value) : m_Kind(Int), m_Long(value) {}
    Json(int64_t value) : m_Kind(value == static_cast<int32_t>(value) ? Int : Long), m_Long(value) {}
    Json(double value) : m_Kind(Real), m_Real(value) {}
    Json(std::string value) : m_Kind(Text), m_Text(std::move(value)) {}
    Json(std::string_view value) : m_Kind(Text), m_Text(value) {}
    Json(const char* value) : m_Kind(Text), m_Text(value) {}
    static Json MakeArray() { return Json(Array, 0); }
    static Json MakeObject() { return Json(Object, 0); }

    static Json Parse(std::string_view text, std::string_view file = "JSON");  // raises FormatError

    Kind GetKind() const { return m_Kind; }
    explicit operator bool() const { return m_Kind != None; }
    bool IsInteger() const { return m_Kind == Int || m_Kind == Long; }
    // The value as it is stored; 0 or "" when it is of another kind.
    bool AsBool() const { return m_Kind == Bool && m_Long; }
    int64_t AsLong() const { return IsInteger() ? m_Long : 0; }
    double AsReal() const { return m_Kind == Real ? m_Real : static_cast<double>(AsLong()); }
    const std::string& AsText() const { return m_Text; }

    size_t Count() const { return m_Items.size(); }
    const Json& operator[](size_t index) const;          // None outside
    const Json& operator[](std::string_view key) const;  // None when missing
    const Json& operator[](const char* key) const { return (*this)[std::string_view(key)]; }
    const Json& operator[](int32_t index) const { return (*this)[static_cast<size_t>(index)]; }
    const std::string& Key(size_t index) const { return m_Keys[index]; }
    const std::vector<Json>& Items() const { return m_Items; }

    Json& Add(Json value);                        // to an array
    Json& Set(std::string_view key, Json value);  // in an object; replaces

    std::string ToText() const;  // compact

private:
    Json(Kind kind, int64_t value) : m_Kind(kind), m_Long(value) {}
    friend struct JsonBuilder;
    Kind m_Kind = None;
    int64_t m_Long = 0;
    double m_Real = 0;
    std::string m_Text;
    std::vector<Json> m_Items;
    std::vector<std::string> m_Keys;
};

// Writes compact JSON piece by piece; commas come by themselves.
class JsonWriter {
public:
    // Ascii: every character outside 32 to 126 as \uXXXX in upper case.
    enum class Escape { Control, Ascii };
    explicit JsonWriter(Escape escape = Escape::Control) : m_Escape(escape) {}

    JsonWriter& Key(std::string_view name);
    JsonWriter& Text(std::string_view value);
    JsonWriter& Long(int64_t value);
    JsonWriter& Float(float value);
    JsonWriter& Real(double value);
    JsonWriter& Bool(bool value);
    JsonWriter& Null();
    JsonWriter& BeginObject() { return Open('{'); }
    JsonWriter& EndObject() { return Close('}'); }
    JsonWriter& BeginArray() { return Open('['); }
    JsonWriter& EndArray() { return Close(']'); }
    JsonWriter& Value(const Json& value);
    const std::string& Result() const { return m_Text; }

private:
    JsonWriter& Open(char bracket);
    JsonWriter& Close(char bracket);
    JsonWriter& Plain(std::string_view text);
    void Quote(std::string_view text);
    void Comma();
    std::string m_Text;
    Escape m_Escape;
    bool m_NeedsComma = false;
};

// The text of one member of a JSON object, as it stands there; empty when it is absent or the text is no object.
std::string_view JsonMemberText(std::string_view json, std::string_view key);

// Fills a record (see Record.h): names match exactly; a key that no field has fails; a missing one keeps what the field
// held. Numbers come as numbers or as text, -1 when that is unreadable (none in an optional). Raises FormatError.
void ReadJson(std::string_view json, const ValueType& type, void* value, std::string_view file);
template <class T>
void ReadJson(std::string_view json, T& value, std::string_view file = "JSON") {
    ReadJson(json, ValueTypeOf<T>(), &value, file);
}
// A parsed reply, of which one member is looked at first and then read into a record.
class JsonReply {
public:
    explicit JsonReply(std::string_view text, std::string file = "reply");  // raises FormatError
    ~JsonReply();
    // The numbers, texts and flags directly in the object `key`, without its lists and objects; None when it is
    // missing.
    Json PlainMembers(std::string_view key) const;
    void Read(std::string_view key, const ValueType& type, void* value) const;  // as ReadJson

private:
    struct Parsed;
    std::string m_File;
    std::unique_ptr<Parsed> m_Parsed;
};
// How a text becomes a date; as it stands when none is set. An unreadable one is 0001-01-01 00:00:00.
void SetJsonDateReader(DateTime (*read)(std::string_view text));

void WriteJson(JsonWriter& writer, const ValueType& type, const void* value);
template <class T>
std::string WriteJson(const T& value) {
    JsonWriter writer;
    WriteJson(writer, ValueTypeOf<T>(), &value);
    return writer.Result();
}

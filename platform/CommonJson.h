#pragma once
#include "engine/base/Base.h"
#include "engine/base/Record.h"

// The common library's own JSON: a tree of values that convert into each other, read from text without strictness
// (comments, commas before a closing bracket). Containers share their values.
namespace OKTFW::Common::Json {

ENUM(Type, Invalid = -1, Null, Dictionary, Array, String, Floating, Integer, Boolean);

class Data;
using Dictionary = std::map<std::string, Ptr<Data>>;
using List = std::vector<Ptr<Data>>;

class Data : public Object {
public:
    Data() = default;
    explicit Data(Type type) { Assume(type); }
    explicit Data(std::string value) { SetString(std::move(value)); }
    explicit Data(double value) { SetDouble(value); }
    explicit Data(int64_t value) { SetLong(value); }
    explicit Data(bool value) { SetBool(value); }
    explicit Data(Json::Dictionary members) : jsonType(Type::Dictionary), dict(std::move(members)) {}
    explicit Data(Json::List elements) : jsonType(Type::Array), list(std::move(elements)) {}
    static Ptr<Data> CreateDictionary() { return New<Data>(Type(Type::Dictionary)); }
    static Ptr<Data> CreateArray() { return New<Data>(Type(Type::Array)); }
    static Ptr<Data> CreateFromJsonText(std::string_view text);  // none when it cannot be read
    static bool IsNullOrInvalid(const Data* value) { return !value || value->jsonType == Type::Invalid; }
    Type JsonType() const { return jsonType; }

    // Converted as needed. These, and using a value as a container that it is not, raise FormatError.
    std::string GetString() const;
    double GetDouble() const;
    int64_t GetLong() const;
    bool GetBool() const;
    Ptr<Data> SetString(std::string value);
    Ptr<Data> SetDouble(double value);
    Ptr<Data> SetLong(int64_t value);
    Ptr<Data> SetBool(bool value);
    Ptr<Data> SetNull();

    // The same by width: surplus bits are cut off.
#define WHOLE(Name, Width)                                       \
    Width Name() const { return static_cast<Width>(GetLong()); } \
    void Set##Name(Width value) { SetLong(static_cast<int64_t>(value)); }
    WHOLE(Sbyte, int8_t)
    WHOLE(Byte, uint8_t)
    WHOLE(Short, int16_t)
    WHOLE(Ushort, uint16_t)
    WHOLE(Char, char16_t)
    WHOLE(Int, int32_t)
    WHOLE(Uint, uint32_t)
    WHOLE(Ulong, uint64_t)
#undef WHOLE
    int64_t Long() const { return GetLong(); }
    bool Bool() const { return GetBool(); }
    double Double() const { return GetDouble(); }
    float Float() const { return static_cast<float>(GetDouble()); }
    void SetFloat(float value) { SetDouble(value); }
    std::string String() const { return GetString(); }

    Json::Dictionary& Dict() { return Assume(Type::Dictionary), dict; }
    Json::List& List() { return Assume(Type::Array), list; }
    int32_t Count() const;
    int32_t Length() const { return Count(); }
    Ptr<Data>& operator[](const std::string& key);  // a missing member is added
    Ptr<Data>& operator[](int32_t index);           // so are missing elements
    Ptr<Data> Find(const std::string& name);        // none when missing
    Ptr<Data> Pickout(const std::string& name);     // takes it out
    Ptr<Data> Add(const std::string& name, Ptr<Data> value);
    Ptr<Data> Add(Ptr<Data> value);

private:
    void Assume(Type type);
    Ptr<Data> Become(Type type) { return jsonType = type, this; }
    Type jsonType = Type::Invalid;
    Json::Dictionary dict;
    Json::List list;
    std::string stringValue;
    double doubleValue = 0;
    int64_t longValue = 0;
    bool boolValue = false;
};

ENUM(TokenType, Invalid, ObjectEnd, ObjectSeparator, ArrayEnd, Separator, JsonData, End);
struct Token {
    TokenType type = TokenType::Invalid;
    Ptr<Data> data;
};

// Reads one text. What follows the first value is not looked at.
class Maker {
public:
    Ptr<Data> Make(std::string_view input);
    bool IsError = false;

private:
    static constexpr int32_t DEPTH_MAX = 500;
    bool SkipBlanks();  // false: nothing follows
    Token Next();
    Ptr<Data> ReadString();
    Ptr<Data> ReadCharacter();
    Ptr<Data> ReadNumber();
    Ptr<Data> ReadLiteral();
    Ptr<Data> ReadObject();
    Ptr<Data> ReadArray();
    std::optional<char32_t> ReadEscape(bool unicode);
    std::string_view text;
    size_t p = 0;
    int32_t m_Depth = 0;
};

// Records from trees: members go to the fields of their names.
void ToValue(Data* value, const ValueType& type, void* target);  // raises FormatError for what does not fit
template <class T>
std::optional<T> ToObject(Data* value) {
    if (!value || value->JsonType() <= Type::Null) return std::nullopt;
    T object{};
    ToValue(value, ValueTypeOf<T>(), &object);
    return object;
}
template <class T>
std::optional<T> ToObject(std::string_view text) {
    return ToObject<T>(Data::CreateFromJsonText(text).Get());
}
template <class T>
void Load(T& target, Data* value) {
    if (value && value->JsonType() == Type::Dictionary) ToValue(value, ValueTypeOf<T>(), &target);
}

}  // namespace OKTFW::Common::Json

/*
 * Reads JSON text into a tree of Data, converts single values between types and copies trees into
 * described records. Maker keeps one position in the text; Next() returns the token found there
 * and, at an opening bracket, calls a reader that calls Next() again for the contents. A reader
 * reports failure by returning none, Next() turns that into IsError, and the callers unwind until
 * Make() returns none. Data works by its type tag, and an untyped value becomes a container when
 * first used as one. ToValue() walks a finished tree along a ValueType and raises FormatError for
 * a value that does not fit.
 */
#include "platform/CommonJson.h"

#include <charconv>
#include <cmath>

#include "engine/base/Error.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"

namespace OKTFW::Common::Json {

namespace {
[[noreturn]] void Mismatch() { throw FormatError("Json Type Mismatch"); }

// from_chars takes no leading plus, so one is removed: "+1.5" gives 1.5, while "+-1" keeps its
// plus and fails. The whole text must be used up, so "1.2.3" is none.
std::optional<double> ParseDouble(std::string_view text) {
    double value = 0;
    if (text.find_first_not_of("0123456789+-.eE") != text.npos) return std::nullopt;  // "inf"
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    auto [end, failed] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (text.empty() || failed != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return value;
}
}  // namespace

// --- Values

void Data::Assume(Type type) {
    if (jsonType == Type::Invalid) jsonType = type;
    if (jsonType != type) Mismatch();
}

std::string Data::GetString() const {
    switch (jsonType) {
        case Type::Invalid:
            return "";
        case Type::Null:
            return "null";
        case Type::String:
            return stringValue;
        case Type::Floating:
            return ToText(doubleValue);
        case Type::Integer:
            return ToText(longValue);
        case Type::Boolean:
            return boolValue ? "true" : "false";
        default:
            Mismatch();
    }
}
double Data::GetDouble() const {
    switch (jsonType) {
        case Type::String:
            return ParseDouble(Trim(stringValue)).value_or(0);
        case Type::Floating:
            return doubleValue;
        case Type::Integer:
            return static_cast<double>(longValue);
        case Type::Boolean:
            return boolValue;
        case Type::Invalid:
        case Type::Null:
            return 0;
        default:
            Mismatch();
    }
}
int64_t Data::GetLong() const {
    switch (jsonType) {
        case Type::String:
            return ParseLong(stringValue, 0);
        case Type::Floating:
            // The cast is undefined outside the 64-bit range, so the size is tested first; NaN
            // fails the test too and gives INT64_MIN. Fractions are cut toward zero: -2.9 gives
            // -2.
            return std::abs(doubleValue) < 0x1p63 ? static_cast<int64_t>(doubleValue) : INT64_MIN;
        case Type::Integer:
            return longValue;
        default:
            return static_cast<int64_t>(GetDouble());
    }
}
bool Data::GetBool() const {
    if (jsonType == Type::String) return ToLower(Trim(stringValue)) == "true";
    return jsonType == Type::Integer ? longValue != 0 : GetDouble() != 0;
}

Ptr<Data> Data::SetString(std::string value) { return stringValue = std::move(value), Become(Type::String); }
Ptr<Data> Data::SetDouble(double value) { return doubleValue = value, Become(Type::Floating); }
Ptr<Data> Data::SetLong(int64_t value) { return longValue = value, Become(Type::Integer); }
Ptr<Data> Data::SetBool(bool value) { return boolValue = value, Become(Type::Boolean); }
Ptr<Data> Data::SetNull() { return Become(Type::Null); }

int32_t Data::Count() const {
    return static_cast<int32_t>(jsonType == Type::Array ? list.size() : jsonType == Type::Dictionary ? dict.size() : 0);
}
Ptr<Data>& Data::operator[](const std::string& key) {
    Ptr<Data>& member = Dict()[key];
    if (!member) member = New<Data>();
    return member;
}
// Elements are added up to the index: [5] on an empty array leaves six.
Ptr<Data>& Data::operator[](int32_t index) {
    if (index < 0) throw FormatError("an element before the first one");
    while (static_cast<int32_t>(List().size()) <= index) list.push_back(New<Data>());
    return list[static_cast<size_t>(index)];
}
Ptr<Data> Data::Find(const std::string& name) {
    // Asking an untyped value makes it an empty dictionary.
    auto found = Dict().find(name);
    return found == dict.end() ? nullptr : found->second;
}
Ptr<Data> Data::Pickout(const std::string& name) {
    auto node = Dict().extract(name);
    return node ? node.mapped() : nullptr;
}
Ptr<Data> Data::Add(const std::string& name, Ptr<Data> value) {
    // A repeated name replaces the earlier value, so the last of two equal members in a text wins.
    Dict()[name] = std::move(value);
    return this;
}
Ptr<Data> Data::Add(Ptr<Data> value) {
    List().push_back(std::move(value));
    return this;
}
Ptr<Data> Data::CreateFromJsonText(std::string_view text) { return Maker().Make(text); }

// --- Reading

Ptr<Data> Maker::Make(std::string_view input) {
    text = input;
    p = text.starts_with("\xEF\xBB\xBF") ? 3 : 0;
    m_Depth = 0;
    IsError = false;
    // A lone comma or closing bracket is a token without data, so it also ends as none.
    Token first = Next();
    return IsError ? nullptr : first.data;
}

bool Maker::SkipBlanks() {
    auto blank = [this] {
        return p < text.size() && std::string_view(" \t\n\r").find(text[p]) != std::string_view::npos;
    };
    do {
        while (blank()) ++p;
        if (text.substr(p, 2) == "//")
            p = std::min(text.find('\n', p), text.size());
        else if (text.substr(p, 2) == "/*")
            p = std::min(text.find("*/", p + 2), text.size() - 2) + 2;
    } while (blank());
    return p < text.size();
}

Token Maker::Next() {
    if (!SkipBlanks()) return {TokenType::End, {}};
    Ptr<Data> value;
    switch (text[p]) {
        case ',':
            return ++p, Token{TokenType::Separator, {}};
        case ':':
            return ++p, Token{TokenType::ObjectSeparator, {}};
        case ']':
            return ++p, Token{TokenType::ArrayEnd, {}};
        case '}':
            return ++p, Token{TokenType::ObjectEnd, {}};
        case '"':
            value = ReadString();
            break;
        case '\'':
            value = ReadCharacter();
            break;
        case '[':
            value = ReadArray();
            break;
        case '{':
            value = ReadObject();
            break;
        case 'f':
        case 'n':
        case 't':
            value = ReadLiteral();
            break;
        default:
            if (text[p] == '-' || (text[p] >= '0' && text[p] <= '9')) value = ReadNumber();
    }
    if (value && !IsError) return {TokenType::JsonData, value};
    IsError = true;
    return {};
}

// Behind a backslash; none when it is no escape.
std::optional<char32_t> Maker::ReadEscape(bool unicode) {
    // Letter and meaning share an index: 'n' is at 5 in the first, and the newline at 5 in the
    // second.
    constexpr std::string_view LETTERS = "\"/\\bfnrt", MEANINGS = "\"/\\\b\f\n\r\t";
    if (p >= text.size()) return std::nullopt;
    char letter = text[p++];
    if (size_t found = LETTERS.find(letter); found != LETTERS.npos) return MEANINGS[found];
    if (letter != 'u' || !unicode || text.size() - p < 4) return std::nullopt;
    auto code = ParseHex(Trim(text.substr(p, 4)));
    p += 4;
    return code;
}

Ptr<Data> Maker::ReadString() {
    std::string value;
    for (++p; p < text.size();) {
        char c = text[p++];
        if (c == '"') return New<Data>(value);
        if (c != '\\') {
            value += c;
            continue;
        }
        auto code = ReadEscape(true);
        if (!code) return {};
        if (*code >= 0xD800 && *code < 0xDC00) {  // the first half of a character
            if (text.substr(p, 2) != "\\u") return {};
            // Just the backslash is skipped, since ReadEscape() starts at the letter.
            ++p;
            auto second = ReadEscape(true);
            if (!second || *second < 0xDC00 || *second > 0xDFFF) return {};
            code = 0x10000 + ((*code - 0xD800) << 10) + (*second - 0xDC00);
        } else if (*code >= 0xDC00 && *code <= 0xDFFF) {
            return {};
        }
        AppendCharacter(value, *code);
    }
    return {};
}

// The result is a number, and a later character replaces an earlier one: 'ab' gives 98, '' gives
// 0.
Ptr<Data> Maker::ReadCharacter() {
    int64_t value = 0;
    for (++p; p < text.size();) {
        if (text[p] == '\'') return ++p, New<Data>(value);
        if (text[p] == '\\') {
            ++p;
            auto code = ReadEscape(false);
            if (!code) return {};
            value = *code;
            continue;
        }
        char32_t c = NextCharacter(text, p);
        if (c > 0xFFFF) c = 0xDC00 + ((c - 0x10000) & 0x3FF);  // its last 16-bit unit
        if (c) value = c;
    }
    return {};
}

Ptr<Data> Maker::ReadNumber() {
    // Takes the whole run of number characters, so "1-2" is one run and fails instead of being
    // read as 1.
    size_t end = std::min(text.find_first_not_of("0123456789+-.eE", p), text.size());
    std::string_view number = text.substr(p, end - p);
    p = end;
    if (number.find_first_of(".eE") != number.npos) {
        auto value = ParseDouble(number);
        return value ? New<Data>(*value) : nullptr;
    }
    // Without a point or exponent the result is an Integer; one too large for 64 bits fails and
    // does not become Floating.
    auto value = ParseLong(number);
    return value ? New<Data>(*value) : nullptr;
}

Ptr<Data> Maker::ReadLiteral() {
    for (std::string_view word : {"false", "true", "null"}) {
        // Only the beginning is compared: "truex" gives true and leaves the x unread.
        if (!text.substr(p).starts_with(word)) continue;
        p += word.size();
        // The word null gives an untyped value, not Type::Null, so GetString() returns "" for it
        // and it can still become a container.
        return word == "null" ? New<Data>() : New<Data>(word == "true");
    }
    return {};
}

Ptr<Data> Maker::ReadObject() {
    // Limits the recursion, so that deep nesting ends as an error before it uses up the stack. A
    // failure can leave the count raised; Make() sets it back for the next text.
    if (++m_Depth > DEPTH_MAX) return {};
    auto object = Data::CreateDictionary();
    ++p;
    // Runs at the start and behind each comma, where the closing bracket is accepted too: {} and
    // {"a":1,} are read, {,} is not. A name in single quotes is an Integer and is refused.
    for (Token token = Next(); !IsError; token = Next()) {
        if (token.type == TokenType::JsonData) {
            if (token.data->JsonType() != Type::String || Next().type != TokenType::ObjectSeparator) return {};
            Token value = Next();
            if (value.type != TokenType::JsonData) return {};
            object->Add(token.data->GetString(), value.data);
            token = Next();
            if (token.type == TokenType::Separator) continue;
        }
        --m_Depth;
        return token.type == TokenType::ObjectEnd ? object : nullptr;
    }
    return {};
}

Ptr<Data> Maker::ReadArray() {
    if (++m_Depth > DEPTH_MAX) return {};
    auto array = Data::CreateArray();
    ++p;
    for (Token token = Next(); !IsError; token = Next()) {
        if (token.type == TokenType::JsonData) {
            array->Add(token.data);
            token = Next();
            if (token.type == TokenType::Separator) continue;
        }
        --m_Depth;
        return token.type == TokenType::ArrayEnd ? array : nullptr;
    }
    return {};
}

// --- Records

void ToValue(Data* value, const ValueType& type, void* target) {
    using Kind = ValueType;
    // Relies on Invalid and Null being the lowest types. The field keeps what it held, so defaults
    // survive a null.
    if (!value || value->JsonType() <= Type::Null) return;
    Type from = value->JsonType();
    if (type.kind == Kind::Optional || type.kind == Kind::Shared)
        return ToValue(value, *type.item, type.make(target, 1));
    bool container = type.kind == Kind::Record || type.kind == Kind::List;
    // If the text cannot be read, the tree is none and the field stays as it was, without an
    // exception.
    if (container && from == Type::String)  // JSON within a text is unpacked
        return ToValue(Data::CreateFromJsonText(value->GetString()), type, target);
    if (type.kind == Kind::Record && from == Type::Dictionary) {
        // Members without a field are passed over, and fields without a member keep their value.
        for (auto& [name, member] : value->Dict())
            if (auto* field = type.record().Find(std::string_view(name)))
                ToValue(member, *field->type, static_cast<char*>(target) + field->offset);
        return;
    }
    if (type.kind == Kind::List && from == Type::Array) {
        auto* items = static_cast<char*>(type.make(target, value->List().size()));
        for (size_t i = 0; i < value->List().size(); ++i)
            ToValue(value->List()[i], *type.item, items + i * type.item->size);
        return;
    }
    // Whole-number fields take Integers and texts but no Floating, so 2.0 raises for an Int32.
    // Float and Double also take Integers; Bool takes no number.
    bool text = from == Type::String, whole = text || from == Type::Integer;
    switch (type.kind) {
        case Kind::Text:
            if (text) return void(*static_cast<std::string*>(target) = value->GetString());
            break;
        case Kind::Bool:
            if (text || from == Type::Boolean) return void(*static_cast<bool*>(target) = value->GetBool());
            break;
        case Kind::Int32:
            if (whole) return void(*static_cast<int32_t*>(target) = value->Int());
            break;
        case Kind::Int64:
            if (whole) return void(*static_cast<int64_t*>(target) = value->GetLong());
            break;
        case Kind::Float:
            if (whole || from == Type::Floating) return void(*static_cast<float*>(target) = value->Float());
            break;
        case Kind::Double:
            if (whole || from == Type::Floating) return void(*static_cast<double*>(target) = value->GetDouble());
            break;
        default:
            break;
    }
    // Fields filled before this stay filled: the target of Load() can be left partly updated,
    // while ToObject() drops its object.
    throw FormatError("a JSON value does not fit its field");
}

}  // namespace OKTFW::Common::Json

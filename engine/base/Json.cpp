/*
 * Moves JSON text into records and `Json` trees and back out. Reading goes through simdjson:
 * ParseText makes a DOM, from which RecordReader fills memory as a ValueType describes it, while
 * JsonBuilder copies it into a tree that stands alone. Writing goes through JsonWriter, fed by
 * Value for trees and by WriteJson for records. What ParseText or RecordReader refuses is raised
 * as FormatError, with the file first and then, inside a record, the path of keys. DOM elements
 * belong to the parser, which has to outlive their use.
 */
#include "engine/base/Json.h"

#include <simdjson.h>

#include <charconv>
#include <cmath>

#include "engine/base/Number.h"
#include "engine/base/Text.h"

namespace dom = simdjson::dom;
namespace ondemand = simdjson::ondemand;

namespace {
constexpr int MAX_DEPTH = 256;
DateTime (*g_ReadDate)(std::string_view) = nullptr;
// Lookups that miss return a reference to this one, so a chain such as json["z"]["y"][3] goes on
// giving None instead of referring to something that is gone.
const Json g_None;

[[noreturn]] void Fail(std::string_view file, std::string_view what) {
    throw FormatError(std::string(file) + ": " + std::string(what));
}

DateTime ReadDate(std::string_view text) {
    return g_ReadDate ? g_ReadDate(text) : DateTime::Parse(text).value_or(DateTime());
}

// Where the reader stands, for messages: linked on the stack, written out only when something is refused.
struct Place {
    const Place* outer;
    std::string_view key;
    // The outermost Place has an empty key and adds neither text nor dot. With "one" outside and
    // "colour" inside this gives "one.colour". List items reuse the Place of their list, so no
    // index appears.
    std::string Path() const { return (outer && !outer->key.empty() ? outer->Path() + "." : "") + std::string(key); }
};

struct RecordReader {
    std::string_view file;

    [[noreturn, gnu::cold, gnu::noinline]] void Refuse(const Place& place, const std::string& why) const {
        std::string path = place.Path();
        Fail(file, path.empty() ? why : path + " " + why);
    }

    // Takes a number, or a number written as text, and treats a misfit differently: the number
    // 70000 for an int16_t raises, the text "70000" stores -1. Null returns before the store, so
    // the field keeps what it held.
    template <class T>
    void Integer(dom::element json, void* to, const Place& place, bool* unreadable) {
        int64_t number = 0;
        std::string_view text;
        if (!json.get(number)) {
            if (number != static_cast<T>(number)) Refuse(place, "is too large: " + ToText(number));
        } else if (!json.get(text)) {
            // from_chars may stop early, so the whole text has to be used up: "12a" stops after 12
            // and is not accepted. " 12 " fails here as well, but ParseLong then reads it as 12.
            auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
            bool readable = error == std::errc() && end == text.data() + text.size();
            if (!readable) {
                auto parsed = ParseLong(text);  // allows for a "+" and white space
                readable = parsed.has_value();
                number = parsed.value_or(-1);
            }
            if (!readable || number != static_cast<T>(number)) {
                number = -1;
                if (unreadable) *unreadable = true;
            }
        } else if (!json.is_null()) {
            Refuse(place, "is no whole number");
        } else {
            return;
        }
        *static_cast<T*>(to) = static_cast<T>(number);
    }

    double Real(dom::element json, const Place& place) {
        double number = 0;
        std::string_view text;
        if (!json.get(text)) return ParseFloat(text, -1.0f);
        if (json.get(number)) Refuse(place, "is no number");
        return number;
    }

    // Flat: calls for each key and number would take more time than they do.
    [[gnu::flatten]] void Read(dom::element json, const ValueType& type, void* to, const Place& place,
                               bool* unreadable = nullptr) {
        // Integers leave before the null check below because Integer has its own rule for null:
        // the field stays as it was, whereas the other kinds are cleared if their type has a
        // `clear`.
        switch (type.kind) {
            case ValueType::Int16:
                return Integer<int16_t>(json, to, place, unreadable);
            case ValueType::Int32:
                return Integer<int32_t>(json, to, place, unreadable);
            case ValueType::Int64:
                return Integer<int64_t>(json, to, place, unreadable);
            default:
                break;
        }
        if (json.is_null()) {
            if (type.clear) type.clear(to);
            return;
        }
        switch (type.kind) {
            case ValueType::Int16:
            case ValueType::Int32:
            case ValueType::Int64:
                return;
            case ValueType::Float:
                *static_cast<float*>(to) = static_cast<float>(Real(json, place));
                return;
            case ValueType::Double:
                *static_cast<double*>(to) = Real(json, place);
                return;
            case ValueType::Bool: {
                bool flag = false;
                int32_t number = 0;
                if (json.get(flag)) Integer<int32_t>(json, &number, place, nullptr);
                *static_cast<bool*>(to) = flag || number != 0;
                return;
            }
            case ValueType::Text: {
                std::string_view text;
                int64_t number = 0;
                auto& value = *static_cast<std::string*>(to);
                if (!json.get(text))
                    value = text;
                else if (!json.get(number))
                    value = ToText(number);
                else
                    Refuse(place, "is no text");
                return;
            }
            case ValueType::Date: {
                std::string_view text;
                if (json.get(text)) Refuse(place, "is no date");
                *static_cast<DateTime*>(to) = ReadDate(text);
                return;
            }
            case ValueType::List: {
                dom::array array;
                if (json.get(array)) Refuse(place, "is no list");
                size_t count = array.size();
                if (count >= 0xFFFFFF) Refuse(place, "is too long");  // where the parser stops counting
                // The storage is made for `count` items and filled through a raw pointer that
                // moves by the item's size. A count that was too small would lead the loop past
                // the end, which is why a capped size is refused above.
                char* item = static_cast<char*>(type.make(to, count));
                for (auto element : array) {
                    Read(element, *type.item, item, place);
                    item += type.item->size;
                }
                return;
            }
            case ValueType::Optional:
            case ValueType::Shared: {
                // Null was dealt with above, so a value is made first and then read into. Integer
                // sets `none` for unreadable text and the value is taken away again: "x" for an
                // optional int32_t ends empty, while a real -1 stays.
                bool none = false;
                Read(json, *type.item, type.make(to, 1), place, &none);
                if (none) type.clear(to);
                return;
            }
            case ValueType::Record: {
                dom::object object;
                if (json.get(object)) Refuse(place, "is no object");
                const RecordType& record = type.record();
                // `expected` guesses that keys come in the order of the fields, so a document in
                // that order needs no search. With fields kind, value, name and keys value, kind,
                // the first guess fails and Find moves to value; the next guess is name, which
                // fails too, and Find goes back to kind.
                const RecordField *first = record.fields.data(), *end = first + record.fields.size(), *expected = first;
                for (auto [key, value] : object) {
                    Place inner{&place, key};
                    RecordKey name(key);
                    if (expected == end || !(expected->key == name)) {
                        expected = record.Find(name);
                        if (!expected) Refuse(inner, "is not known");
                    }
                    char* field = static_cast<char*>(to) + expected->offset;
                    // Most of every reply: a small number in a 32-bit field.
                    if (int64_t number; expected->type->kind == ValueType::Int32 && !value.get(number) &&
                                        number == static_cast<int32_t>(number))
                        *reinterpret_cast<int32_t*>(field) = static_cast<int32_t>(number);
                    else
                        Read(value, *expected->type, field, inner);
                    ++expected;
                }
                return;
            }
        }
    }
};

// allocate comes first because it carries the depth limit, which also bounds the recursion of Read
// and Build. The returned element points into `parser` and is void once that is destroyed or
// parses again.
dom::element ParseText(dom::parser& parser, std::string_view text, std::string_view file) {
    dom::element root;
    auto error = parser.allocate(std::max<size_t>(text.size(), 4096), MAX_DEPTH);
    if (!error) error = parser.parse(text.data(), text.size()).get(root);
    if (error) Fail(file, simdjson::error_message(error));
    return root;
}
}  // namespace

// A friend of Json, so that it can append keys and items directly, without the search that Set
// makes for each key. A key that occurs twice is therefore kept twice, and lookup by key finds the
// first.
struct JsonBuilder {
    static Json Build(dom::element from) {
        using Type = dom::element_type;
        switch (from.type()) {
            case Type::NULL_VALUE:
                return Json(nullptr);
            case Type::BOOL:
                return Json(bool(from));
            case Type::INT64:
                return Json(int64_t(from));
            // UINT64 stands for whole numbers too large for int64_t; as doubles they may lose
            // their last digits.
            case Type::UINT64:
            case Type::DOUBLE:
                return Json(double(from));
            case Type::STRING:
                return Json(std::string_view(from));
            case Type::ARRAY: {
                Json made = Json::MakeArray();
                made.m_Items.reserve(dom::array(from).size());
                for (auto item : dom::array(from)) made.m_Items.push_back(Build(item));
                return made;
            }
            case Type::OBJECT: {
                Json made = Json::MakeObject();
                made.m_Items.reserve(dom::object(from).size()), made.m_Keys.reserve(dom::object(from).size());
                for (auto [key, value] : dom::object(from)) {
                    // Member i has its name in m_Keys and its value in m_Items, so the two must
                    // grow together.
                    made.m_Keys.emplace_back(key);
                    made.m_Items.push_back(Build(value));
                }
                return made;
            }
        }
        return {};
    }
};

Json Json::Parse(std::string_view text, std::string_view file) {
    dom::parser parser;
    return JsonBuilder::Build(ParseText(parser, text, file));
}

const Json& Json::operator[](size_t index) const { return index < m_Items.size() ? m_Items[index] : g_None; }

const Json& Json::operator[](std::string_view key) const {
    for (size_t i = 0; i < m_Keys.size(); ++i)
        if (m_Keys[i] == key) return m_Items[i];
    return g_None;
}

// Turns None into an array on first use. The reference holds only until the next Add, which may
// move the items. An object must not come here, as its m_Items would outgrow m_Keys.
Json& Json::Add(Json value) {
    if (m_Kind == None) m_Kind = Array;
    m_Items.push_back(std::move(value));
    return m_Items.back();
}

Json& Json::Set(std::string_view key, Json value) {
    if (m_Kind == None) m_Kind = Object;
    for (size_t i = 0; i < m_Keys.size(); ++i)
        if (m_Keys[i] == key) return m_Items[i] = std::move(value);
    m_Keys.emplace_back(key);
    m_Items.push_back(std::move(value));
    return m_Items.back();
}

std::string Json::ToText() const { return JsonWriter().Value(*this).Result(); }

// m_NeedsComma says whether something already stands before the next piece at this level. For
// {"a":1,"b":2}, Open clears it, Key clears it again after the colon, the 1 sets it, and the
// second Key then writes the comma.
void JsonWriter::Comma() {
    if (m_NeedsComma) m_Text += ',';
    m_NeedsComma = true;
}

JsonWriter& JsonWriter::Open(char bracket) {
    Comma();
    m_Text += bracket;
    m_NeedsComma = false;
    return *this;
}

JsonWriter& JsonWriter::Close(char bracket) {
    m_Text += bracket;
    m_NeedsComma = true;
    return *this;
}

JsonWriter& JsonWriter::Plain(std::string_view text) {
    Comma();
    m_Text += text;
    return *this;
}

void JsonWriter::Quote(std::string_view text) {
    auto escape = [this](uint32_t unit) {
        static constexpr char HEX[] = "0123456789ABCDEF";
        m_Text += "\\u";
        for (int shift = 12; shift >= 0; shift -= 4) m_Text += HEX[unit >> shift & 15];
    };
    m_Text += '"';
    for (size_t at = 0; at < text.size();) {
        auto c = static_cast<unsigned char>(text[at]);
        static constexpr std::string_view NAMED = "\"\\\b\t\n\f\r", NAMES = "\"\\btnfr";
        if (size_t named = NAMED.find(static_cast<char>(c)); named != NAMED.npos) {
            m_Text += '\\';
            m_Text += NAMES[named];
            ++at;
        } else if (c < 32 || (c == 127 && m_Escape == Escape::Ascii)) {
            escape(c);
            ++at;
        } else if (c < 128) {
            m_Text += static_cast<char>(c);
            ++at;
        } else {
            // NextCharacter has to move `at` past the whole sequence, since this branch does not
            // advance it.
            char32_t character = NextCharacter(text, at);
            if (m_Escape == Escape::Control) {
                AppendCharacter(m_Text, character);
            } else if (character < 0x10000) {
                escape(character);
            } else {
                escape(0xD7C0 + (character >> 10));
                escape(0xDC00 + (character & 0x3FF));
            }
        }
    }
    m_Text += '"';
}

JsonWriter& JsonWriter::Key(std::string_view name) {
    Comma();
    Quote(name);
    m_Text += ':';
    m_NeedsComma = false;
    return *this;
}

JsonWriter& JsonWriter::Text(std::string_view value) {
    Comma();
    Quote(value);
    return *this;
}

JsonWriter& JsonWriter::Long(int64_t value) { return Plain(::ToText(value)); }
// JSON has no NaN or infinity, so both become null, here and in Real.
JsonWriter& JsonWriter::Float(float value) { return std::isfinite(value) ? Plain(::ToText(value)) : Null(); }
JsonWriter& JsonWriter::Bool(bool value) { return Plain(value ? "true" : "false"); }
JsonWriter& JsonWriter::Null() { return Plain("null"); }

JsonWriter& JsonWriter::Real(double value) {
    if (!std::isfinite(value)) return Null();
    std::string text = ::ToText(value);
    // A real number stays one when it is read again.
    return Plain(text.find_first_of(".E") == text.npos ? text + ".0" : text);
}

JsonWriter& JsonWriter::Value(const Json& value) {
    switch (value.GetKind()) {
        // None becomes null on its own or in an array, where leaving it out would shift the later
        // items. In an object the whole member is left out instead.
        case Json::None:
        case Json::Null:
            return Null();
        case Json::Bool:
            return Bool(value.AsBool());
        case Json::Int:
        case Json::Long:
            return Long(value.AsLong());
        case Json::Real:
            return Real(value.AsReal());
        case Json::Text:
            return Text(value.AsText());
        case Json::Array:
            BeginArray();
            for (auto& item : value.Items()) Value(item);
            return EndArray();
        case Json::Object:
            BeginObject();
            for (size_t i = 0; i < value.Count(); ++i)  // a member that was set to nothing is none
                if (value[i]) Key(value.Key(i)).Value(value[i]);
            return EndObject();
    }
    return *this;
}

// The result is a view into `json` and lasts as long as that text. The walk stops at the first
// matching key, so what comes after that member is not checked for errors.
std::string_view JsonMemberText(std::string_view json, std::string_view key) {
    simdjson::padded_string padded(json);
    ondemand::parser parser;
    try {
        auto document = parser.iterate(padded);
        for (auto member : document.get_object()) {
            if (member.unescaped_key().value() != key) continue;
            ondemand::value value = member.value();
            std::string_view text;
            auto type = value.type().value();
            if (type == ondemand::json_type::object)
                text = value.get_object().value().raw_json();
            else if (type == ondemand::json_type::array)
                text = value.get_array().value().raw_json();
            else
                text = value.raw_json_token();
            while (!text.empty() && std::string_view(" \t\r\n").find(text.back()) != std::string_view::npos)
                text.remove_suffix(1);
            // The padded copy holds the same bytes as `json`, so an offset in one is good in the
            // other. A view of the copy itself would dangle after the return.
            return json.substr(static_cast<size_t>(text.data() - padded.data()), text.size());
        }
    } catch (const simdjson::simdjson_error&) {
    }
    return {};
}

const RecordField* RecordType::Find(const RecordKey& key) const {
    for (auto& field : fields)
        if (field.key == key) return &field;
    return nullptr;
}

void SetJsonDateReader(DateTime (*read)(std::string_view text)) { g_ReadDate = read; }

// Fields are written as they are read: when FormatError is raised midway, `value` keeps what was
// filled up to then.
void ReadJson(std::string_view json, const ValueType& type, void* value, std::string_view file) {
    dom::parser parser;
    RecordReader{file}.Read(ParseText(parser, json, file), type, value, {});
}

// The root refers to memory of the parser, so the two have to live and end together.
struct JsonReply::Parsed {
    dom::parser parser;
    dom::element root;
};

JsonReply::JsonReply(std::string_view text, std::string file) : m_File(std::move(file)), m_Parsed(new Parsed) {
    m_Parsed->root = ParseText(m_Parsed->parser, text, m_File);
}
JsonReply::~JsonReply() = default;

// Gives None also when the reply itself is no object. A member that is no object is returned
// whole, so a list comes with its contents. Of a repeated name Set keeps the last value.
Json JsonReply::PlainMembers(std::string_view key) const {
    dom::element member;
    if (m_Parsed->root[key].get(member)) return {};
    dom::object object;
    if (member.get(object)) return JsonBuilder::Build(member);
    Json plain = Json::MakeObject();
    for (auto [name, value] : object)
        if (!value.is_array() && !value.is_object()) plain.Set(name, JsonBuilder::Build(value));
    return plain;
}

// The member is the root for RecordReader, so paths in messages start inside it and leave `key`
// out.
void JsonReply::Read(std::string_view key, const ValueType& type, void* value) const {
    dom::element member;
    if (m_Parsed->root[key].get(member)) Fail(m_File, std::string(key) + " is missing");
    RecordReader{m_File}.Read(member, type, value, {});
}

void WriteJson(JsonWriter& writer, const ValueType& type, const void* value) {
    switch (type.kind) {
        case ValueType::Bool:
            writer.Bool(*static_cast<const bool*>(value));
            break;
        case ValueType::Int16:
            writer.Long(*static_cast<const int16_t*>(value));
            break;
        case ValueType::Int32:
            writer.Long(*static_cast<const int32_t*>(value));
            break;
        case ValueType::Int64:
            writer.Long(*static_cast<const int64_t*>(value));
            break;
        case ValueType::Float:
            writer.Float(*static_cast<const float*>(value));
            break;
        case ValueType::Double:
            writer.Real(*static_cast<const double*>(value));
            break;
        case ValueType::Text:
            writer.Text(*static_cast<const std::string*>(value));
            break;
        case ValueType::Date:
            writer.Text(static_cast<const DateTime*>(value)->ToText());
            break;
        case ValueType::List:
            writer.BeginArray();
            for (size_t i = 0; i < type.count(value); ++i) WriteJson(writer, *type.item, type.at(value, i));
            writer.EndArray();
            break;
        case ValueType::Optional:
        case ValueType::Shared:
            if (type.count(value))
                WriteJson(writer, *type.item, type.at(value, 0));
            else
                writer.Null();
            break;
        case ValueType::Record:
            writer.BeginObject();
            // Fields go out in their declared order, which is the order Read guesses first.
            for (auto& field : type.record().fields)
                WriteJson(writer.Key(field.name), *field.type, static_cast<const char*>(value) + field.offset);
            writer.EndObject();
            break;
    }
}

/*
 * Keeps one table of the game's commands, with the types of their keys and replies, and holds Json
 * values against those types. Find looks a command up by its path; OnlyKnown walks a value and its
 * type side by side and copies what fits. ReplyMembers builds the same kind of tree either from
 * the types or from values really sent, so that the two can be set against each other. What does
 * not fit is gathered as text in a list and does not stop the work.
 */
#include "localserver/CommandRecords.h"

#include <algorithm>
#include <span>
#include <utility>

#include "engine/base/Number.h"
#include "net/commands/All.h"

namespace {
std::span<const CommandRecords> All() {
#define COMMANDS_AGAIN
#undef COMMAND
// The header was included above for the classes named here; included again inside the braces
// below, it turns each COMMAND into one row of the table.
#define COMMAND(Name, Path, ...) {Path, ValueTypeOf<Name::Keys>(), ValueTypeOf<Name::DecodeData>(), Name::CLAIMED},
    // Static, because the span and the pointers that Find gives out go on pointing into it after
    // the call.
    static const CommandRecords ALL[] = {
#include "net/commands/All.h"
    };
    return ALL;
}
}  // namespace

const CommandRecords* CommandRecords::Find(std::string_view path) {
    // The path must match exactly. The iterator outlives the temporary span because a span does
    // not own its elements; a container returned by value would not allow this.
    const auto found = std::ranges::find(All(), path, &CommandRecords::path);
    return found == All().end() ? nullptr : &*found;
}

namespace {
// Lists and other wrappers add no level of their own: a list of records puts the fields of its
// record straight below the list's name. The recursion follows types and not values, so a record
// must not contain itself.
void AddFields(ReplyMembers& members, const ValueType* type) {
    while (type->kind != ValueType::Record && type->item) type = type->item;
    if (type->kind != ValueType::Record) return;
    for (auto& field : type->record().fields) AddFields(members.below[std::string(field.name)], field.type);
}
}  // namespace
ReplyMembers ReplyMembers::Known() {
    ReplyMembers known;
    for (auto& command : All()) AddFields(known.below[std::string(command.path)], &command.reply);
    return known;
}
void ReplyMembers::Add(const Json& value) {
    if (value.GetKind() == Json::Array)
        for (auto& item : value.Items()) Add(item);
    if (value.GetKind() != Json::Object) return;
    for (size_t i = 0; i < value.Count(); ++i) {
        const Json& member = value[i];
        // Zero, empty text, "0" and empty lists say nothing: of {"a": 0, "b": "", "c": "0", "d":
        // 5} only d is noted. A list such as [0] does count, since it has an item.
        const bool says = member.Count() > 0 || member.AsReal() != 0 || !member.AsText().empty();
        if (!says || member.AsText() == "0") continue;
        auto known = below.find(value.Key(i));
        if (known == below.end()) known = below.emplace(value.Key(i), ReplyMembers()).first;
        known->second.Add(member);
    }
}
// Each member stands before those below it, and the map keeps names sorted, so equal trees give
// equal text: b below a gives the lines "a" and "a.b".
std::string ReplyMembers::Text(const std::string& place) const {
    std::string text;
    for (auto& [name, member] : below) {
        const std::string path = place.empty() ? name : place + "." + name;
        text += path + "\n" + member.Text(path);
    }
    return text;
}

namespace {
template <class T>
bool IsWhole(const Json& value) {  // numbers may be written as text
    const auto number = value.IsInteger() ? value.AsLong() : ParseLong(value.AsText());
    // A number beyond the range of T is refused and not cut short: 40000 is no Int16, which ends
    // at 32767, but it is an Int32.
    return number && std::in_range<T>(*number);
}
// Looks at the kind and, for whole numbers, the range. Text given for a Date, Float or Bool passes
// unread. Optional and Shared are unwrapped before the call.
bool Fits(const Json& value, ValueType::Kind type) {
    const Json::Kind kind = value.GetKind();
    switch (type) {
        case ValueType::List:
            return kind == Json::Array;
        case ValueType::Record:
            return kind == Json::Object;
        case ValueType::Date:
            return kind == Json::Text;
        case ValueType::Int16:
            return IsWhole<int16_t>(value);
        case ValueType::Int32:
            return IsWhole<int32_t>(value);
        case ValueType::Int64:
            return IsWhole<int64_t>(value);
        case ValueType::Float:
        case ValueType::Double:
            return kind == Json::Real || value.IsInteger() || kind == Json::Text;
        case ValueType::Bool:
            return kind == Json::Bool || value.IsInteger() || kind == Json::Text;
        default:
            return value.IsInteger() || kind == Json::Text;
    }
}

// Where a value stands; written out only when it is named.
struct Place {
    // Points into the caller's stack frame, so a Place holds only during the walk that made it.
    const Place* outer;
    std::string_view key;
    std::string Path() const { return (outer ? outer->Path() + "." : "") + std::string(key); }
};

bool IsNothing(const Json& value) { return !value || value.GetKind() == Json::Null; }

Json Known(const Json& value, const ValueType* type, const Place& place, std::vector<std::string>& wrong) {
    while (type && (type->kind == ValueType::Optional || type->kind == ValueType::Shared)) type = type->item;
    if (type && !Fits(value, type->kind)) {
        wrong.push_back(place.Path() + " is of another kind");
        return {};
    }
    if (value.GetKind() == Json::Array) {
        Json list = Json::MakeArray();
        // Empty items are dropped and later ones move up: [1, null, 2] becomes [1, 2]. Items share
        // the place of their list, so a complaint does not tell which item it means.
        for (auto& item : value.Items())
            if (!IsNothing(item)) list.Add(Known(item, type ? type->item : nullptr, place, wrong));
        return list;
    }
    // Single values stay as they were written: "12" for a whole number remains text.
    if (value.GetKind() != Json::Object) return value;
    Json object = Json::MakeObject();
    for (size_t i = 0; i < value.Count(); ++i) {
        const std::string& key = value.Key(i);
        if (IsNothing(value[i])) continue;
        const RecordField* field = type ? type->record().Find(std::string_view(key)) : nullptr;
        const Place inner{&place, key};
        // Without a type everything below is taken over untyped as well; with one, only the
        // record's own fields are.
        if (!type || field)
            object.Set(key, Known(value[i], field ? field->type : nullptr, inner, wrong));
        else if (!key.starts_with('_'))  // those are for the rules
            wrong.push_back(inner.Path() + " is not known to the game");
    }
    return object;
}
}  // namespace

// Adds to `wrong` without clearing it. With `where` "R" and a record whose only field is an Int16
// id, {"id": 40000, "x": 1, "_rank": 2} names R.id and R.x, and _rank goes silently.
Json OnlyKnown(const Json& value, const ValueType* type, const std::string& where, std::vector<std::string>& wrong) {
    return Known(value, type, {nullptr, where}, wrong);
}

const Json& RequestKeys::operator[](std::string_view key) const {
    // The complaint depends on the key asked for, not on what was sent, and each further asking
    // repeats it. The value is returned all the same, and without a command nothing is checked.
    if (m_Command && !m_Command->keys.record().Find(key)) m_Wrong.push_back("the game never sends " + std::string(key));
    return m_Sent[key];
}

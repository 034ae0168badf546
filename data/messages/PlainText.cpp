#include "data/messages/PlainText.h"

#include <algorithm>

#include "engine/base/Record.h"
#include "engine/base/Text.h"
#include "engine/render/FontWork.h"

namespace {
// The keys under which such texts come.
constexpr std::string_view PLAYERS[] = {"userName",        "playerName",
                                        "findUserName",    "opUserName",
                                        "enemyUserName",   "vsUserNm",
                                        "guildName",       "allyGuildName",
                                        "enemyGuildName",  "unityGuildName",
                                        "unityGuildName1", "unityGuildName2",
                                        "unityGuildName3", "corpsNm",
                                        "corpName",        "vsCorpsNm",
                                        "profile",         "comment",
                                        "bossComment",     "applyMsg",
                                        "bossShiftMsg",    "msg",
                                        "MESSAGE",         "param1",
                                        "param2",          "param3"};
// What the operator writes may have marks.
constexpr std::string_view OPERATOR[] = {"infoList", "legionLeaderList"};

// The fields that hold such texts, at any depth.
const std::vector<const RecordField*>& FieldsOf(const RecordType& record) {
    static std::map<const RecordType*, std::vector<const RecordField*>> known;
    auto [entry, added] = known.try_emplace(&record);
    if (!added) return entry->second;
    for (auto& field : record.fields) {
        const ValueType* type = field.type;
        while (type->item) type = type->item;
        const bool holds = type->kind == ValueType::Text ? std::ranges::count(PLAYERS, field.name)
                           : type->kind == ValueType::Record
                               ? !std::ranges::count(OPERATOR, field.name) && !FieldsOf(type->record()).empty()
                               : false;
        if (holds) entry->second.push_back(&field);
    }
    return entry->second;
}
}  // namespace

std::string MakePlain(std::string_view typed) { return Replace(typed, "<", FromUtf32({&PLAIN_LESS, 1})); }
std::string AsTyped(std::string_view plain) { return Replace(plain, FromUtf32({&PLAIN_LESS, 1}), "<"); }

void MakePlain(const ValueType& type, void* value) {
    if (type.kind == ValueType::Text) {
        auto& text = *static_cast<std::string*>(value);
        if (Contains(text, "<")) text = MakePlain(text);
    } else if (type.kind == ValueType::Record) {
        for (auto* field : FieldsOf(type.record())) MakePlain(*field->type, static_cast<char*>(value) + field->offset);
    } else if (type.item) {
        for (size_t i = 0; i < type.count(value); ++i) MakePlain(*type.item, const_cast<void*>(type.at(value, i)));
    }
}

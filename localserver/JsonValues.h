#pragma once
#include "engine/base/Json.h"

// Objects written down with their members: Object({{"itemId", 16}, {"count", 3}}).
namespace JsonValues {
using Values = std::initializer_list<std::pair<const char*, Json>>;
inline void Set(Json& object, Values values) {
    for (auto& [key, value] : values) object.Set(key, value);
}
inline Json Object(Values values) {
    Json object = Json::MakeObject();
    Set(object, values);
    return object;
}
}  // namespace JsonValues

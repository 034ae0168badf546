#pragma once
#include "engine/base/Json.h"

// Objects written down with their members: Object({{"itemId", 16}, {"count", 3}}).
namespace JsonValues {
struct KeyValue {
    const char* key;
    mutable Json value;  // goes into the object without being copied
};
using Values = std::initializer_list<KeyValue>;
inline void Set(Json& object, Values values) {
    for (auto& [key, value] : values) object.Set(key, std::move(value));
}
inline Json Object(Values values) {
    Json object = Json::MakeObject();
    Set(object, values);
    return object;
}
}  // namespace JsonValues

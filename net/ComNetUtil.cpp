#include "net/ComNetUtil.h"

#include "engine/base/Number.h"

std::string ComNetUtil::GetJsonString(const Json& json, std::string_view key, const std::string& otherwise) {
    const Json& value = json[key];
    if (value.IsInteger()) return ToText(value.AsLong());
    return value.GetKind() == Json::Text ? value.AsText() : otherwise;
}

int64_t ComNetUtil::GetJsonLong(const Json& json, std::string_view key, int64_t otherwise) {
    return ParseLong(GetJsonString(json, key)).value_or(otherwise);
}

int32_t ComNetUtil::GetJsonInt(const Json& json, std::string_view key, int32_t otherwise) {
    return ParseInt(GetJsonString(json, key)).value_or(otherwise);
}

const Json& ComNetUtil::GetJsonObject(const Json& json, std::string_view key) {
    static const Json none;
    const Json& value = json[key];
    return value.GetKind() == Json::Object ? value : none;
}

const Json& ComNetUtil::GetJsonArray(const Json& json, std::string_view key) {
    static const Json none;
    const Json& value = json[key];
    return value.GetKind() == Json::Array ? value : none;
}

#pragma once
#include "engine/base/Json.h"

// Reads single members of a parsed reply or message.
struct ComNetUtil {
    // Numbers as their decimal text.
    static std::string GetJsonString(const Json& json, std::string_view key, const std::string& otherwise = {});
    static int32_t GetJsonInt(const Json& json, std::string_view key, int32_t otherwise = 0);
    static int64_t GetJsonLong(const Json& json, std::string_view key, int64_t otherwise = 0);
    static const Json& GetJsonObject(const Json& json, std::string_view key);  // None when it is no object
    static const Json& GetJsonArray(const Json& json, std::string_view key);
    static bool ChkJsonArray(const Json& json, std::string_view key) { return bool(json[key]); }
};

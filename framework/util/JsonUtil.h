#pragma once
#include "engine/base/Json.h"

// Typed members of a parsed JSON object. Numbers may come as text; what is of another kind gives 0 or "".
class JsonUtil {
public:
    static const Json* GetArray(const Json& json, std::string_view key);  // none when the member is no array
    static const Json* GetArrayObject(const Json& json, std::string_view key, int32_t index);
    static const Json* GetObject(const Json& json, std::string_view key);
    static std::string GetString(const Json& json, std::string_view key, std::string_view notExistValue = {});
    static int32_t GetInt(const Json& json, std::string_view key, int32_t notExistValue = 0);
    static int32_t GetInt(const Json& json);
    static int64_t GetLong(const Json& json, std::string_view key, int64_t notExistValue = 0);
    static int64_t GetLong(const Json& json);
    static float GetFloat(const Json& json, std::string_view key, float notExistValue = 0);
    static bool GetFlag(const Json& json, std::string_view key, bool notExistValue = false);  // -1 counts as missing
    static bool IsExist(const Json& json, std::string_view key) { return bool(json[key]); }

    // Every value is written as a JSON string, a bool as True or False; without a value nothing is written.
    static void WriteValue(JsonWriter& writer, std::string_view propertyName, const Json& value);
    static void WriteObject(JsonWriter& writer, std::string_view objectName, const Json& properties);
    static void WriteArray(JsonWriter& writer, std::string_view arrayName, const Json& objects);
};

#include "framework/util/JsonUtil.h"

#include "engine/base/Number.h"

namespace {
const Json* OfKind(const Json& json, Json::Kind kind) { return json.GetKind() == kind ? &json : nullptr; }
}  // namespace

const Json* JsonUtil::GetArray(const Json& json, std::string_view key) { return OfKind(json[key], Json::Array); }
const Json* JsonUtil::GetObject(const Json& json, std::string_view key) { return OfKind(json[key], Json::Object); }
const Json* JsonUtil::GetArrayObject(const Json& json, std::string_view key, int32_t index) {
    const Json* array = GetArray(json, key);
    return array && (*array)[index] ? &(*array)[index] : nullptr;
}

std::string JsonUtil::GetString(const Json& json, std::string_view key, std::string_view notExistValue) {
    const Json& member = json[key];
    if (!member) return std::string(notExistValue);
    return member.IsInteger() ? ToText(member.AsLong()) : member.AsText();
}

int32_t JsonUtil::GetInt(const Json& json) {
    if (json.GetKind() == Json::Text) return ParseInt(json.AsText(), 0);
    return json.GetKind() == Json::Int ? static_cast<int32_t>(json.AsLong()) : 0;
}
int32_t JsonUtil::GetInt(const Json& json, std::string_view key, int32_t notExistValue) {
    return json[key] ? GetInt(json[key]) : notExistValue;
}

int64_t JsonUtil::GetLong(const Json& json) {
    return json.GetKind() == Json::Text ? ParseLong(json.AsText(), 0) : json.AsLong();
}
int64_t JsonUtil::GetLong(const Json& json, std::string_view key, int64_t notExistValue) {
    return json[key] ? GetLong(json[key]) : notExistValue;
}

float JsonUtil::GetFloat(const Json& json, std::string_view key, float notExistValue) {
    const Json& member = json[key];
    if (!member) return notExistValue;
    return member.GetKind() == Json::Text ? ParseFloat(member.AsText(), 0) : static_cast<float>(member.AsReal());
}

bool JsonUtil::GetFlag(const Json& json, std::string_view key, bool notExistValue) {
    int32_t value = GetInt(json, key, -1);
    return value == -1 ? notExistValue : value != 0;
}

void JsonUtil::WriteValue(JsonWriter& writer, std::string_view propertyName, const Json& value) {
    std::string text;
    switch (value.GetKind()) {
        case Json::Text:
            text = value.AsText();
            break;
        case Json::Int:
        case Json::Long:
            text = ToText(value.AsLong());
            break;
        case Json::Real:
            text = ToText(static_cast<float>(value.AsReal()));
            break;
        case Json::Bool:
            text = value.AsBool() ? "True" : "False";
            break;
        default:
            return;
    }
    if (!propertyName.empty()) writer.Key(propertyName);
    writer.Text(text);
}

void JsonUtil::WriteObject(JsonWriter& writer, std::string_view objectName, const Json& properties) {
    if (properties.GetKind() != Json::Object) return;
    if (!objectName.empty()) writer.Key(objectName);
    writer.BeginObject();
    for (size_t i = 0; i < properties.Count(); ++i) WriteValue(writer, properties.Key(i), properties[i]);
    writer.EndObject();
}

void JsonUtil::WriteArray(JsonWriter& writer, std::string_view arrayName, const Json& objects) {
    if (objects.GetKind() != Json::Array) return;
    if (!arrayName.empty()) writer.Key(arrayName);
    writer.BeginArray();
    for (auto& value : objects.Items()) WriteValue(writer, {}, value);
    writer.EndArray();
}

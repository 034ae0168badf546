#include "engine/base/Preferences.h"

#include "engine/base/File.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"

Preferences& AppPreferences() {
    static Preferences preferences;
    return preferences;
}

Result<void> Preferences::Open(const std::string& path) {
    m_Values.clear();
    m_Path = path;
    m_Changed = false;
    if (!FileExists(path)) return {};
    try {
        auto text = ReadTextFile(path);
        if (!text) throw FormatError(text.Error());
        Json json = Json::Parse(*text, path);
        if (json.GetKind() != Json::Object) throw FormatError(path + ": is no object");
        for (size_t i = 0; i < json.Count(); ++i) {
            if (json[i].GetKind() == Json::Int)
                m_Values[json.Key(i)] = static_cast<int32_t>(json[i].AsLong());
            else if (json[i].GetKind() == Json::Text)
                m_Values[json.Key(i)] = json[i].AsText();
            else
                LogWarning(path + ": left out \"" + json.Key(i) + "\", which is neither a number nor a text");
        }
    } catch (const FormatError& error) {
        m_Values.clear();
        if (auto aside = KeepAside(path); !aside) return Failure{aside.Error()};
        return Failure{error.what()};
    }
    return {};
}

Result<void> Preferences::Save() {
    if (!m_Changed || m_Path.empty()) return {};
    JsonWriter writer;
    writer.BeginObject();
    for (auto& [key, value] : m_Values) {
        writer.Key(key);
        if (auto number = std::get_if<int32_t>(&value))
            writer.Long(*number);
        else
            writer.Text(std::get<std::string>(value));
    }
    writer.EndObject();
    auto written = WriteFile(m_Path, writer.Result(), FileAccess::Private);
    if (written) m_Changed = false;
    return written;
}

std::vector<std::string> Preferences::Keys() const {
    std::vector<std::string> keys;
    for (auto& [key, value] : m_Values) keys.push_back(key);
    return keys;
}
int32_t Preferences::Int(std::string_view key, int32_t other) const {
    auto found = m_Values.find(key);
    auto number = found == m_Values.end() ? nullptr : std::get_if<int32_t>(&found->second);
    return number ? *number : other;
}

std::string Preferences::Text(std::string_view key, std::string_view other) const {
    auto found = m_Values.find(key);
    auto text = found == m_Values.end() ? nullptr : std::get_if<std::string>(&found->second);
    return text ? *text : std::string(other);
}

void Preferences::Set(std::string_view key, Value value) {
    auto [entry, added] = m_Values.try_emplace(std::string(key));
    if (!added && entry->second == value) return;
    entry->second = std::move(value);
    m_Changed = true;
}

void Preferences::Delete(std::string_view key) {
    auto found = m_Values.find(key);
    if (found == m_Values.end()) return;
    m_Values.erase(found);
    m_Changed = true;
}

void Preferences::DeleteAll() {
    m_Changed |= !m_Values.empty();
    m_Values.clear();
}

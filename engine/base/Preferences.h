#pragma once
#include <map>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/Error.h"

// Whole numbers and texts under keys, kept in memory. Setters only mark it changed; the main loop writes the whole
// file, readable by its owner only, at the end of the frame, on pause and on quit.
class Preferences {
public:
    Result<void> Open(const std::string& path);  // a missing file is an empty store, an unreadable one is kept aside
    Result<void> Save();                         // writes when something has changed
    bool IsChanged() const { return m_Changed; }

    std::vector<std::string> Keys() const;
    bool Has(std::string_view key) const { return m_Values.contains(key); }
    int32_t Int(std::string_view key, int32_t other = 0) const;  // `other` also for a text
    std::string Text(std::string_view key, std::string_view other = {}) const;
    void SetInt(std::string_view key, int32_t value) { Set(key, value); }
    void SetText(std::string_view key, std::string_view value) { Set(key, std::string(value)); }
    void Delete(std::string_view key);
    void DeleteAll();

private:
    using Value = std::variant<int32_t, std::string>;
    void Set(std::string_view key, Value value);
    std::map<std::string, Value, std::less<>> m_Values;
    std::string m_Path;  // empty: in memory only
    bool m_Changed = false;
};

Preferences& AppPreferences();

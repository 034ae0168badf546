#pragma once
#include <map>

#include "engine/base/Json.h"
#include "engine/base/Preferences.h"

template <class T>
struct SerializedList {
    std::vector<T> target;
    void each(auto&& f) { f("target", target); }
};
// Entry i is keys[i] -> values[i]. The optional lets a list of bool be one.
template <class K, class V>
struct SerializedDictionary {
    std::vector<K> keys;
    std::vector<std::optional<V>> values;
    void each(auto&& f) {
        f("keys", keys);
        f("values", values);
    }
};

// The player's stored settings: texts and whole numbers, and from them flags, records, lists and dictionaries.
class UtilSave {
public:
    static void SetString(std::string_view name, std::string_view data) { AppPreferences().SetText(name, data); }
    static void SetInt(std::string_view name, int32_t data) { AppPreferences().SetInt(name, data); }
    static void SetBool(std::string_view name, bool data) { SetInt(name, data); }
    static std::string GetString(std::string_view name) { return AppPreferences().Text(name); }
    static int32_t GetInt(std::string_view name, int32_t def = 0) { return AppPreferences().Int(name, def); }
    static bool GetBool(std::string_view name) { return GetInt(name) != 0; }
    static bool HasKey(std::string_view key) { return AppPreferences().Has(key); }
    static void SetDelete(std::string_view name) { AppPreferences().Delete(name); }
    static void SetDeleteAll() { AppPreferences().DeleteAll(); }
    static void SetWrite();

    // Damaged text counts as absent.
    template <class T>
    static void SetObject(std::string_view name, const T& data) {
        SetString(name, WriteJson(data));
    }
    template <class T>
    static std::optional<T> GetObject(std::string_view name) {
        T data{};
        if (!Read(name, ValueTypeOf<T>(), &data)) return std::nullopt;
        return data;
    }
    template <class T>
    static void SetList(std::string_view name, const std::vector<T>& list) {
        SetObject(name, SerializedList<T>{list});
    }
    template <class T>
    static std::optional<std::vector<T>> GetList(std::string_view name) {
        auto stored = GetObject<SerializedList<T>>(name);
        if (!stored) return std::nullopt;
        return std::move(stored->target);
    }
    template <class K, class V>
    static void SetDictionary(std::string_view name, const std::map<K, V>& data) {
        SerializedDictionary<K, V> stored;
        for (auto& [key, value] : data) stored.keys.push_back(key), stored.values.push_back(value);
        SetObject(name, stored);
    }
    template <class K, class V>
    static std::map<K, V> GetDictionary(std::string_view name) {
        std::map<K, V> data;
        if (auto stored = GetObject<SerializedDictionary<K, V>>(name))
            for (size_t i = 0; i < stored->keys.size() && i < stored->values.size(); ++i)
                data.try_emplace(stored->keys[i], stored->values[i].value_or(V{}));
        return data;
    }

private:
    static bool Read(std::string_view name, const ValueType& type, void* data);
};

// Dates of replies come in server time; once initialised, JSON records get them in the device's.
class UtilJsonMapper {
public:
    static constexpr std::string_view DATE_TIME_FORMAT = "yyyy'-'MM'-'dd HH':'mm':'ss";
    static inline bool initialzed = false;
    static void Initialize();
    static void Unregister();
};

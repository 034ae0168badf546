#pragma once
#include <map>
#include <string>

// What was loaded, by its exact path, with the number of its holders. Entries go only in ClearCache.
template <class T>
struct PathCache {
    struct Entry {
        int32_t RefCount = 0;
        T value{};
        void AddRef() { ++RefCount; }
        void SubRef() { --RefCount; }
        bool IsRef() const { return RefCount > 0; }
    };
    std::map<std::string, Entry> s_Caches;

    Entry* Find(const std::string& path) {
        auto found = s_Caches.find(path);
        return found == s_Caches.end() ? nullptr : &found->second;
    }
    // One reference more on what is there; none otherwise.
    Entry* Share(const std::string& path) {
        auto* entry = Find(path);
        if (entry) entry->AddRef();
        return entry;
    }
    Entry& Add(const std::string& path, T value, int32_t references = 1) {
        return s_Caches.insert_or_assign(path, Entry{references, std::move(value)}).first->second;
    }
    void Forget(const std::string& path) { s_Caches.erase(path); }
    void Unload(const std::string& path) {
        if (auto* entry = Find(path)) entry->SubRef();
    }
    template <class F>
    void ClearCache(F release) {
        for (auto& [path, entry] : s_Caches)
            if (!entry.IsRef()) release(entry.value);
        std::erase_if(s_Caches, [](auto& each) { return !each.second.IsRef(); });
    }
    void ClearCache() {
        ClearCache([](T&) {});
    }
};

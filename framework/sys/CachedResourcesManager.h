#pragma once
#include "framework/sys/ILoader.h"
#include "framework/sys/Singleton.h"

// Loads what ships with the game, once for each path; everybody shares it until a screen clears the cache.
class CachedResourcesManager : public SingletonPersistentBehaviour<CachedResourcesManager>, public ILoader {
public:
    static constexpr const char* FULL_NAME = "WyxSys.CachedResourcesManager";
    static const std::array<const char*, 15> RESIDENT_FILE_ARRAY;

    struct Resource {
        ENUM(State, NONE, LOADING, LOADED);
        int32_t RefCount = 1;
        std::string m_Path;
        std::vector<FileLoadedPostProcess> m_CallbackList;
        State m_State = State::NONE;
        bool m_isResident = false;
        Ptr<FileResultObject> Result;
    };

    void Initialize();  // the common texture packs, which survive ordinary clearing
    int32_t load_resident(const std::string& path);
    // Calls back inside the call when the path is loaded already. A missing asset gives a result without one; the
    // callback for failures is never called.
    int32_t Load(const std::string& path, FileLoadedPostProcess successCallback,
                 FileLoadedPostProcess failedCallback = nullptr, const Arguments& args = {},
                 int32_t argValue = 0) override;
    Asset LoadSync(const std::string& path, bool isResident = false);
    void ClearCache(bool in_isAll);
    void Unload(const std::string& in_path) { Unload(std::vector<std::string>{in_path}); }
    void Unload(const std::vector<std::string>& in_pathArray);
    bool isLoading() const override;
    float progress() const override { return 0; }

private:
    using Entry = std::shared_ptr<Resource>;
    Entry Make(const std::string& path, bool resident);
    void Start(const std::string& path, FileLoadedPostProcess callback, bool resident);
    Task LoadLater(Entry entry);
    static void Finish(Resource& entry);
    void Release(const std::string& path);
    std::map<std::string, Entry> m_ResourceCache;
};

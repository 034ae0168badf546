/*
 * Declares a loader that collects requests and works them off from its Update. A ResourcesInfo
 * carries the path, callback and result of one request; it passes from requestList to loadingList
 * and leaves that once it is loaded.
 */
#pragma once
#include "framework/sys/ILoader.h"
#include "framework/sys/Singleton.h"

// One request of the batch loader.
class ResourcesInfo : public Object {
public:
    using Arguments = ILoader::Arguments;
    explicit ResourcesInfo(std::string path_, FileLoadedPostProcess callback = {}, Arguments args_ = {},
                           int32_t argValue_ = 0);
    // Fetches the asset at once, but the callback still waits for Update.
    void Load();
    void LoadAsync();
    // Does its work a single time; later calls return at once until Load or LoadAsync resets
    // isLoaded.
    void Update();
    void CallLoadedPostProcess();
    // Nothing between 0 and 1, so the manager's sum counts the finished requests.
    float progress() const { return isLoaded ? 1 : 0; }

    Asset resourceObject;
    std::string path;
    FileLoadedPostProcess loadedPostProcess;
    bool isLoaded = false;
    Arguments args;
    int32_t argValue;
    // True: Update fetches the asset. False: Update relies on Load having done so.
    bool mAsyncMode = false;
};

// Loads what ships with the game in batches, without keeping it; a missing asset calls nobody.
class ResourcesManager : public SingletonPersistentBehaviour<ResourcesManager>, public ILoader {
public:
    static constexpr const char* FULL_NAME = "WyxSys.ResourcesManager";
    void Initialize();
    void Update() override;

    void Request(const std::string& path, FileLoadedPostProcess callback, const Arguments& args = {},
                 int32_t argValue = 0);
    void Load();  // starts what was requested
    void Load(Ptr<ResourcesInfo> info);
    int32_t Load(const std::string& path, FileLoadedPostProcess successCallback,
                 FileLoadedPostProcess failedCallback = nullptr, const Arguments& args = {},
                 int32_t argValue = 0) override;
    static std::string ConvertResourcesPath(const std::string& path);  // without its extension
    void Unload(Asset&) {}                                             // goes with its last holder
    void UnloadUnusedAssets();                                         // refused while one runs
    bool isUnloaded() const { return m_isUnloaded; }
    bool isLoading() const override { return m_isLoading; }
    float progress() const override { return m_progress; }
    int32_t loadingCount() const { return static_cast<int32_t>(loadingList.size()); }

private:
    Task Unloading();
    std::vector<Ptr<ResourcesInfo>> requestList, loadingList;
    bool callUnload = false, m_isUnloaded = false, m_isLoading = false;
    // Size of the batch last started by Load(), the divisor for m_progress.
    int32_t mRequestCount = 0;
    float m_progress = 0;
};

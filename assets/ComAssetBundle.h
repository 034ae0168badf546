#pragma once
#include <map>

#include "assets/UtilAssetBundle.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Component.h"
#include "net/web/WebRequest.h"

class ComNetFile;
class AssetBundleHandle;

// Loaded bundles by name, each fetched once however many ask for it. Every request is answered exactly once.
class ComAssetBundleCache : public Component {
public:
    using OnLoaded = std::function<void(const Asset&)>;
    struct OnLoadedCallback {
        std::string m_AssetName;
        OnLoaded m_OnLoaded;
    };
    class AssetBundleCache : public Object {
    public:
        AssetBundleCache(std::string name, std::string url, Hash128 hash);
        void AddCallback(const std::string& assetName, OnLoaded onLoaded);
        void AddRef() { ++m_RefCount; }
        void SubRef() { --m_RefCount; }
        bool IsRef() const { return m_RefCount > 0; }
        int32_t refCount() const { return m_RefCount; }
        Asset Find(const std::string& assetName) const;
        void Answer();  // those who wait
        void ForceEndLoaded() { IsLoaded = true; }

        const std::string m_BundleName, URL;
        const Hash128 Hash;
        std::shared_ptr<AssetBundleFile> ABFile;
        Ptr<ComNetFile> m_NetFile;
        bool IsLoaded = false, m_RequestUnload = false;
        int32_t m_RefCount = 0;
        std::vector<OnLoadedCallback> m_CallbackList;
    };
    using Handle = AssetBundleHandle;

    Ptr<Handle> Load(const std::string& bundleName, const std::string& assetName, OnLoaded onLoaded);
    Ptr<Handle> Load(const std::string& bundleName, OnLoaded onLoaded) {
        return Load(bundleName, bundleName, std::move(onLoaded));
    }
    Asset Get(const std::string& bundleName, const std::string& assetName) const;
    Asset Get(const std::string& bundleName) const { return Get(bundleName, bundleName); }
    bool IsLoading() const;
    bool IsCached() const { return !m_CacheList.empty(); }
    bool IsUnloading() const { return !m_UnloadingList.empty(); }
    bool IsBundleChache(const std::string& bundleName) const;
    void Unload();  // what nobody uses
    void UnloadForce();
    void UnloadForce(const std::string& name);  // all whose names contain it
    void ForceLoadStop();
    void OutputLog() const;
    void Update() override;
    void OnDestroy() override;

private:
    using Entry = Ptr<AssetBundleCache>;
    Task CoLoad(Entry entry);
    Task CoUnLoad(Entry entry);
    template <class F>
    void UnloadWhere(F chosen);
    bool IsUnloading(const std::string& bundleName) const;

    std::map<std::string, Entry> m_CacheList, m_UnloadReqList;
    std::vector<Entry> m_UnloadingList, m_StillUsedList;
};

// Keeps a bundle in use until it is released; letting go of the handle alone does not release it.
class AssetBundleHandle : public Object {
public:
    explicit AssetBundleHandle(Ptr<ComAssetBundleCache::AssetBundleCache> cache) : m_Cache(std::move(cache)) {
        m_Cache->AddRef();
    }
    void Release();

private:
    Ptr<ComAssetBundleCache::AssetBundleCache> m_Cache;
};

// The plain text download of a list.
class ComAssetListFileDownload : public NetFileBase {
public:
    ComAssetListFileDownload(std::shared_ptr<StringDownloadFile> file, const std::string& action);
    bool DownloadCompFg() const { return m_DownloadCompFg; }

protected:
    void DoResult() override { m_DownloadCompFg = true; }

private:
    bool m_DownloadCompFg = false;
};

struct AssetBundleDataInfo {
    Hash128 m_hash128{};
    int64_t m_fileSize = 0;
};

// The asset bundles of the content server: their list, and the way to their assets.
class ComAssetBundle : public Component {
public:
    using OnLoaded = ComAssetBundleCache::OnLoaded;
    using Handle = ComAssetBundleCache::Handle;
    ENUM(eListDownloadStep, START, LOAD_START, LOAD_WAIT, COMPLETE);

    static void Create();
    static ComAssetBundle* Instance() { return m_Instance; }
    void Awake() override;

    // Answers once: inside the call when the bundle is loaded already; with none when it has no such asset or cannot be
    // had. Without a second name the asset is named like the bundle.
    static Ptr<Handle> Load(const std::string& bundleName, const std::string& assetName, OnLoaded onLoaded);
    static Ptr<Handle> Load(const std::string& bundleName, OnLoaded onLoaded) {
        return Load(bundleName, bundleName, std::move(onLoaded));
    }
    // The same for an asset that its receiver keeps: the bundle is given back as soon as it has answered.
    static void LoadOnce(const std::string& bundleName, const std::string& assetName, OnLoaded onLoaded);
    static Asset Get(const std::string& bundleName, const std::string& assetName);
    static Asset Get(const std::string& bundleName) { return Get(bundleName, bundleName); }
    static bool IsLoading();
    static bool IsCached();
    static bool IsUnloading();
    static bool IsBundleChache(const std::string& bundleName);
    static void ForceLoadStop();  // nothing that is still loading will come; who waits for it is told so
    static void OutputLog();
    static void SetAssetBundleUnloadAll(bool force);  // `force`: also those in use
    static void ComAssetBundleUnload(const std::string& name);
    static void SetAssetBundleCleanCacheAll();  // the downloaded files

    // One step of fetching the list of bundles; true once it is there. `required`: anew.
    static bool GetAssetBundleList(bool required);
    static void ResetDownloadStep();
    void SetAssetBundleListPath() { m_ListFilePath = UtilAssetBundle::GetAssetListURL(); }
    static Hash128 GetAssetBundleHash(const std::string& bundleName);  // all zero when unknown
    static bool CheckAssetBundleInApp(const std::string& bundleName, const Hash128& hash);
    static int64_t GetAssetBundleDataSize(const std::string& bundleName);  // -1 when unknown
    static int64_t GetAssetBundleDataSizeAll();
    static bool ChkAssetBundleHash(const std::string& bundleName);
    static std::vector<std::string> GetAssetFileNameList(const std::string& prefix);
    static std::vector<std::string> GetAssetFileNameAllList() { return GetAssetFileNameList(""); }

private:
    void InitAssetBundleList(const std::string& text);
    const AssetBundleDataInfo* Find(const std::string& bundleName) const;

    static inline Ref<ComAssetBundle> m_Instance;
    Ref<ComAssetBundleCache> m_Cache;
    Ptr<ComAssetListFileDownload> m_Request;
    std::shared_ptr<StringDownloadFile> m_ListDownloadFile;
    std::vector<std::string> m_ListNames;  // in the list's order
    std::map<std::string, AssetBundleDataInfo> m_ListData;
    std::map<std::string, Hash128> m_InAppDataList;
    std::string m_ListFilePath;
    eListDownloadStep m_ListDownloadStep = eListDownloadStep::START;
    int64_t m_AssetBundleDataSize = 0;
    int32_t m_ListVerNo = -1;
};

// A table of bundles' versions by name; nothing fills it.
namespace nsAssetBundle {
struct AssetBundleImport {
    std::vector<std::string> m_NameTbl;
    std::vector<std::vector<int32_t>> m_VerTbl;
};
}  // namespace nsAssetBundle

// Rows of a downloaded or shipped list; a damaged one has none.
std::vector<std::vector<std::string>> ReadAssetList(const std::string& text, const std::string& name);

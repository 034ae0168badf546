#pragma once
#include "engine/scene/Asset.h"

class ComAssetBundleCache {
public:
    // Keeps a bundle in use until it is released.
    class Handle : public Object {
    public:
        void Release();
    };
};

// Asset bundles from the server.
class ComAssetBundle {
public:
    static void SetAssetBundleCleanCacheAll();
    static void ForceLoadStop();
    // One step of fetching the list of bundles; true once it is there. `required`: anew.
    static bool GetAssetBundleList(bool required);
    static bool IsCached();
    static void SetAssetBundleUnloadAll(bool force);
    // Answers once: inside the call when the bundle is loaded already; with none when it has no such asset.
    static Ptr<ComAssetBundleCache::Handle> Load(const std::string& bundleName, const std::string& assetName,
                                                 std::function<void(const Asset&)> done);
};

#pragma once
#include "engine/base/Base.h"

// Asset bundles from the server.
class ComAssetBundle {
public:
    static void SetAssetBundleCleanCacheAll();
    static void ForceLoadStop();
    // One step of fetching the list of bundles; true once it is there. `required`: anew.
    static bool GetAssetBundleList(bool required);
    static bool IsCached();
    static void SetAssetBundleUnloadAll(bool force);
};

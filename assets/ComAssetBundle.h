#pragma once
#include "engine/base/Base.h"

// Asset bundles from the server.
class ComAssetBundle {
public:
    static void SetAssetBundleCleanCacheAll();
    static void ForceLoadStop();
};

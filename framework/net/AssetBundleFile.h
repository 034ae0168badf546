#pragma once
#include "engine/base/Base.h"

class AssetBundle;

// A loaded bundle, as its owner holds it.
struct AssetBundleFile {
    std::shared_ptr<AssetBundle> mAssetBundleData;
};

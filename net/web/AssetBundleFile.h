#pragma once
#include "engine/scene/AssetBundle.h"

// A loaded bundle, as its owner holds it.
struct AssetBundleFile {
    std::shared_ptr<AssetBundle> mAssetBundleData;

    Asset LoadObject(const std::string& name) const {
        return mAssetBundleData ? mAssetBundleData->Load(name) : nullptr;
    }
    // The callback comes in a later frame, with none when the bundle has no such asset.
    void LoadObjectAsync(const std::string& name, std::function<void(Asset)> callback) const;
    void Unload(bool obj) {
        if (auto bundle = std::exchange(mAssetBundleData, nullptr)) bundle->Unload(obj);
    }
};

// Ends itself once it has answered.
class AssetBundleAsyncObjectLoader : public Component {
public:
    void Start() override { StartTask(Watch()); }
    std::shared_ptr<AssetBundle> mAssetBundleRequest;
    std::string m_Name;
    std::function<void(Asset)> mAsyncLoadedCallback;

private:
    Task Watch();
};

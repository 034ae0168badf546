#include "framework/layout/AssetSource.h"

#include "assets/ComAssetBundle.h"
#include "framework/sys/CachedResourcesManager.h"

void LoadAsset(const std::string& path, const std::string& bundle, std::function<void(const Asset&)> done) {
    if (!bundle.empty()) {
        ComAssetBundle::LoadOnce(bundle, path, std::move(done));
        return;
    }
    auto* cache = CachedResourcesManager::Instance();
    if (!cache) return done(nullptr);  // the program ends
    cache->Load(path, [done = std::move(done)](FileResultObject& result) {
        done(result.engineObject);
        return true;
    });
}

/*
 * Forwards a load to the resource cache and passes on the engine object of its result; a request
 * that names a bundle is answered at once with null.
 */
#include "framework/layout/AssetSource.h"

#include "framework/sys/CachedResourcesManager.h"

void LoadAsset(const std::string& path, const std::string& bundle, std::function<void(const Asset&)> done) {
    if (!bundle.empty()) {
        NotBuilt("layouts from asset bundles");
        done(nullptr);
        return;
    }
    auto* cache = CachedResourcesManager::Instance();
    if (!cache) return done(nullptr);  // the program ends
    cache->Load(path, [done = std::move(done)](FileResultObject& result) {
        done(result.engineObject);
        return true;
    });
}

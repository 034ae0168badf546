#include "assets/ComAssetBundle.h"

void ComAssetBundle::SetAssetBundleCleanCacheAll() { NotBuilt("ComAssetBundle::SetAssetBundleCleanCacheAll"); }
void ComAssetBundle::ForceLoadStop() { NotBuilt("ComAssetBundle::ForceLoadStop"); }
bool ComAssetBundle::GetAssetBundleList(bool) {
    NotBuilt("ComAssetBundle::GetAssetBundleList");
    return true;
}
bool ComAssetBundle::IsCached() {
    NotBuilt("ComAssetBundle::IsCached");
    return false;
}
void ComAssetBundle::SetAssetBundleUnloadAll(bool) { NotBuilt("ComAssetBundle::SetAssetBundleUnloadAll"); }
Ptr<ComAssetBundleCache::Handle> ComAssetBundle::Load(const std::string&, const std::string&,
                                                      std::function<void(const Asset&)> done) {
    NotBuilt("ComAssetBundle::Load");
    done(nullptr);
    return {};
}
void ComAssetBundleCache::Handle::Release() { NotBuilt("ComAssetBundleCache::Handle::Release"); }

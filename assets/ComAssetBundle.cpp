#include "assets/ComAssetBundle.h"

void ComAssetBundle::SetAssetBundleCleanCacheAll() { NotBuilt("ComAssetBundle::SetAssetBundleCleanCacheAll"); }
void ComAssetBundle::ForceLoadStop() { NotBuilt("ComAssetBundle::ForceLoadStop"); }

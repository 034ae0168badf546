#include "features/events/NetTowerCache.h"

void NetTowerCache::Create() { MakeKept("NetTowerCache"); }

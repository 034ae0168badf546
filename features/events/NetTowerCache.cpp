#include "features/events/NetTowerCache.h"

void NetTowerCache::Create() { MakeKept("NetTowerCache"); }
bool NetTowerCache::IsDuringEvent() const {
    NotBuilt("NetTowerCache::IsDuringEvent");
    return false;
}

#include "features/events/NetScoutArenaCache.h"

void NetScoutArenaCache::Create() { MakeKept("NetScoutArenaCache"); }

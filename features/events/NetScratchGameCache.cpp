#include "features/events/NetScratchGameCache.h"

void NetScratchGameCache::Create() { MakeKept("NetScratchGameCache"); }

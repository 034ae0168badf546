#include "features/raid/NetRaidCache.h"

void NetRaidCache::Create() { MakeKept("NetRaidCache"); }

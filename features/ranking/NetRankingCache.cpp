#include "features/ranking/NetRankingCache.h"

void NetRankingCache::Create() { MakeKept("NetRankingCache"); }

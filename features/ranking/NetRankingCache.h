#pragma once
#include "framework/sys/Singleton.h"

// Keeps the rankings' last replies.
class NetRankingCache : public SingletonBehaviour<NetRankingCache> {
public:
    static void Create();
};

#pragma once
#include "framework/sys/Singleton.h"

// Keeps the scout arena's last replies.
class NetScoutArenaCache : public SingletonBehaviour<NetScoutArenaCache> {
public:
    static void Create();
};

#pragma once
#include "framework/sys/Singleton.h"

// Keeps the scratch event's last replies.
class NetScratchGameCache : public SingletonBehaviour<NetScratchGameCache> {
public:
    static void Create();
};

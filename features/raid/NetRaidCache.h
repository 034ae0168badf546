#pragma once
#include "framework/sys/Singleton.h"

// Keeps the raid's last replies.
class NetRaidCache : public SingletonBehaviour<NetRaidCache> {
public:
    static void Create();
};

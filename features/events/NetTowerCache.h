#pragma once
#include "framework/sys/Singleton.h"

// Keeps the tower event's last replies.
class NetTowerCache : public SingletonBehaviour<NetTowerCache> {
public:
    static void Create();
    bool IsDuringEvent() const;
};

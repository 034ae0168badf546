#pragma once
#include "framework/sys/Singleton.h"

struct RaidEventList;

// Keeps the raid's last replies.
class NetRaidCache : public SingletonBehaviour<NetRaidCache> {
public:
    static void Create();

    static inline std::shared_ptr<RaidEventList> m_raidEvent;  // the current one
    static const RaidEventList* raidEventList() { return m_raidEvent.get(); }
};

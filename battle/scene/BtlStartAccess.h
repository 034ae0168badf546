#pragma once
#include "engine/base/Base.h"

// The start request of a battle: its reply fills both sides' units, the waves and the missions.
class BtlStartAccess : public Object {
public:
    // The failures of quests and the tower; raids know 1 (the boss has fallen) and 2, the others only 1.
    ENUM(eStartFaildType, NONE, LIMIT_OVER, COST_FAILED, OTHER);
    virtual bool IsReady() = 0;
    int32_t m_StartFaildType = eStartFaildType::NONE;

    // None for kinds whose screens sent the request before.
    static Ptr<BtlStartAccess> Create(int32_t battleKind);
};

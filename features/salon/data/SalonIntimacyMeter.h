#pragma once
#include "features/salon/data/SalonHostessInfo.h"

// The hostess's intimacy as the talk shows it: at most level 5 of rank 6.
class SalonIntimacyMeter : public Object {
public:
    Ptr<SalonIntimacyMeter> Setup(Ptr<SalonHostessInfo> hostess) {
        m_HostessInfo = std::move(hostess);
        return this;
    }
    bool IsInit() const { return true; }
    void Update() {
        if (m_IntimateRank > 6) m_IntimateRank = 6, m_IntimateLevel = 5;
    }
    SalonHostessInfo* HostessInfo() const { return m_HostessInfo; }
    PROPERTY(int32_t, IntimateLevel, m_IntimateLevel)
    PROPERTY(int32_t, IntimateRank, m_IntimateRank)

    Ptr<SalonHostessInfo> m_HostessInfo;
    int32_t m_IntimateLevel = 0, m_IntimateRank = 0;
};

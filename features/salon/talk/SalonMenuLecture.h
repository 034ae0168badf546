#pragma once
#include "features/salon/data/SalonHostessInfo.h"
#include "features/salon/framework/SalonFwBase.h"

// The talk with the hostess whom the player has designated.
class SalonMenuLecture : public SalonFwMenuBase {
public:
    void SetLadyInfo(Ptr<SalonHostessInfo> hostess) { m_HostessInfo = std::move(hostess); }
    void FormInsert() override;

    Ptr<SalonHostessInfo> m_HostessInfo;
};

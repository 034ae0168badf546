#pragma once
#include "features/salon/data/SalonBaseInfo.h"
#include "features/salon/framework/SalonFwBase.h"

// Loads an effect for each hostess, without a screen of its own.
class SalonMenuAsync : public SalonFwMenuBase {
public:
    void ResInsert() override;
    const std::vector<Ptr<SalonFwResBase>>& FuncItemResourceList() const { return m_FuncItemResourceList; }

private:
    std::vector<Ptr<SalonFwResBase>> m_FuncItemResourceList;
};

#include "features/salon/data/SalonBaseInfo.h"

#include "data/master/GameParam.h"
#include "data/master/ParamFeature.h"
#include "engine/render/Camera.h"
#include "features/salon/data/SalonHostessInfo.h"
#include "features/salon/data/SalonResourceLoad.h"

SalonBaseInfo::SalonBaseInfo() = default;
SalonBaseInfo::~SalonBaseInfo() = default;

void SalonBaseInfo::Init() {
    m_HostessDlImageList.clear();
    m_TouchTopPanelNo = -1;
    InitAllHostessList();
}

void SalonBaseInfo::InitAllHostessList() {
    m_AllHostessList.clear();
    auto& work = SalonNetData::WorkHostessList();
    for (int32_t i = 0; i < static_cast<int32_t>(work.size()); ++i) {
        const int32_t id = work[static_cast<size_t>(i)].hostessId;
        auto* hostess = GameParam::GetSalonHostess(id);
        // Without a picture there is no model to show.
        if (!hostess || hostess->GetParam(ParamSalonHostess::eParam::PICTURE_ID) <= 0 || FindHostess(id)) continue;
        m_AllHostessList.push_back(New<SalonHostessInfo>(i));
        m_AllHostessList.back()->m_TopDrawNo = i;
    }
}

SalonHostessInfo* SalonBaseInfo::FindHostess(int32_t hostessId) const {
    for (auto& hostess : m_AllHostessList)
        if (hostess->m_HostessId == hostessId) return hostess;
    return nullptr;
}

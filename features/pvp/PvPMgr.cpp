#include "features/pvp/PvPMgr.h"

#include "data/master/GameParam.h"
#include "engine/base/Number.h"
#include "framework/util/OfPlayer.h"

PvPMgr* PvPMgr::Instance() {
    static const PlayerHook forget([] { m_Instance = nullptr; });
    if (!m_Instance) m_Instance = New<PvPMgr>();
    return m_Instance;
}

std::string PvPMgr::GetCrownImageName(int32_t prevSeasonRankCrownId, bool LSize) {
    return (LSize ? "img_m_pvp_c_parts_crown_icon_" : "img_m_pvp_c_parts_crown_icon_s_") +
           ToTextPadded(GameParam::GetPvPHonorIDByImageID(prevSeasonRankCrownId), 2);
}

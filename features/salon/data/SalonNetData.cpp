#include "features/salon/data/SalonNetData.h"

#include "data/master/GameParam.h"
#include "data/master/ParamFeature.h"
#include "data/player/GameUser.h"

void SalonNetData::Clear() {
    m_NetSalonInfo = nullptr;
    m_NetDesignate = nullptr;
    m_NetTalkSelect = nullptr;
}

std::vector<sWorkHostessList>& SalonNetData::WorkHostessList() {
    static OfProgram<std::vector<sWorkHostessList>> nobody;
    return m_NetSalonInfo ? m_NetSalonInfo->workHostessList : (nobody.clear(), nobody);
}

sWorkHostessList* SalonNetData::GetWorkingHostessInfo(int32_t hostessId) {
    for (auto& entry : WorkHostessList())
        if (entry.hostessId == hostessId) return &entry;
    return nullptr;
}

int32_t SalonNetData::GetCardNum(int32_t hostessId) {
    const ParamSalonHostess* hostess = GameParam::GetSalonHostess(hostessId);
    if (!hostess) return 0;
    auto row = GameParam::GetSalonHostessLectureData(hostess->GetParam(ParamSalonHostess::eParam::ATTRIBUTE_TYPE));
    return row ? GameUser::GetOwnerItemNumFromDbId(row[GameParam::eSalonHostessLecture::ITEM]) : 0;
}

bool SalonNetData::CheckFirstHostess(int32_t hostessId) {
    for (auto& entry : WorkHostessList())
        if (hostessId < 0 ? entry.firstFlg > 0 : entry.hostessId == hostessId) return entry.firstFlg > 0;
    return false;
}

void SalonNetData::SetFirstHostess(int32_t hostessId) {
    if (auto* entry = GetWorkingHostessInfo(hostessId)) entry->firstFlg = 0;
}

SalonNetData::LevelRow SalonNetData::GetLevelData_from_Intimacy(int32_t intimacy) {
    auto& rows = GameParam::m_SalonHostessLevelDataList;
    size_t at = 0;
    // A threshold of 0 after the first row ends the levels.
    for (; at + 1 < rows.size(); ++at) {
        const int32_t next = rows[at + 1][GameParam::eSalonHostessLevelData::INTIMACY_POINT];
        if (next > intimacy || next == 0) break;
    }
    return GameParam::GetSalonHostessLevelData_from_Index(static_cast<int32_t>(at));
}

SalonNetData::LevelRow SalonNetData::GetLevelData_from_Level(int32_t level) {
    return GameParam::GetSalonHostessLevelData_from_Level(level);
}

#include "data/master/GameParamLoad.h"

#include "data/master/GameParam.h"
#include "data/master/GameParamExSkill.h"
#include "data/master/LegionParam.h"
#include "data/master/MasterReaders.h"
#include "data/master/ParamChara.h"
#include "data/master/PvPParam.h"

namespace {
const MasterFile* FileOf(int32_t step) {
    const int32_t row = step - GameParamLoad::eStepAll::AREA_SETTING_INT;
    return row >= 0 && row < static_cast<int32_t>(MasterFiles().size()) ? &MasterFiles()[row] : nullptr;
}
template <class F>
bool Apply(F read) {
    try {
        read();
        return true;
    } catch (const FormatError& error) {
        LogError(error.what());
        return false;
    }
}
}  // namespace

void GameParamLoad::ResetBytes() {
    GameParam::m_ParamLegionBuf.clear();
    GameParam::m_ParamLegionCollectionGroupBuf.clear();
    GameParam::m_ParamLegionFeverCategoryBuf.clear();
    GameParam::m_ParamLegionRewardLineupBuf.clear();
    GameParam::m_ParamLegionLoveLevelBuf.clear();
    GameParam::m_ParamLegionDonateRankBorderBuf.clear();
    GameParam::m_ParamLegionTalkBuf.clear();
    GameParam::m_ParamPvPSeasonTierBuf.clear();
    GameParam::m_ParamLegionAchieveBuf.clear();
    GameParam::m_ParamExSkillBuf.clear();
    GameParam::m_ParamExSkillLevelUpBuf.clear();
    GameParam::m_ParamPvPRewardRangeBuf.clear();
    GameParam::m_ParamSkillLearnBuf.clear();
}

bool GameParamLoad::SetParamInt(ByteView file_buf, int32_t step) {
    const MasterFile* file = FileOf(step);
    if (!file || file->IsText()) return true;
    return Apply([&] { std::get<0>(file->reader)(IntTable(file->name, file_buf)); });
}

bool GameParamLoad::SetParamString(std::string_view stringData, int32_t step) {
    const MasterFile* file = FileOf(step);
    if (!file || !file->IsText()) return true;
    return Apply([&] {
        TextTable table(file->name, stringData);
        std::get<1>(file->reader)(table);
    });
}

int32_t GameParamLoad::GetParamCharaDataIndex(int32_t id) {
    for (auto& chara : GameParam::m_ParamChara)
        if (chara.m_Param[ParamChara::DATA_ID] == id) return chara.m_ListId;
    return 0;
}

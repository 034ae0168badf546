#include "features/legion/LegionMgr.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "data/master/LegionParam.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerItem.h"
#include "engine/scene/SceneObject.h"
#include "features/legion/LegionDramaMgr.h"
#include "story/GameTuto.h"

namespace {
Ref<LegionMgr> g_Instance;
}  // namespace

LegionMgr* LegionMgr::Instance() { return g_Instance; }

LegionMgr* LegionMgr::Create() {
    if (g_Instance) return g_Instance;
    SceneObject* object = SceneObject::Create("LegionMgr");
    object->KeepOverScenes();
    g_Instance = object->Add<LegionMgr>();
    return g_Instance;
}

int32_t LegionMgr::GetLegionMax() {
    constexpr int32_t UNTIL_LOADED = 3;
    auto& legions = GameParam::ParamLegionBuf();
    return legions.empty() ? UNTIL_LOADED : static_cast<int32_t>(legions.size());
}
bool LegionMgr::IsAssigned() { return GameUser::m_LegionId >= 1 && GameUser::m_LegionId <= GetLegionMax(); }
bool LegionMgr::CheckStartLegionTutorial() {
    return GameUser::m_LegionFlag && !GameTuto::Instance()->Chk_LegionTutorialClear() && !IsAssigned();
}
// The highest position is called after the legion.
std::string LegionMgr::GetPositionName(int32_t position_id, int32_t legion_id) {
    auto& levels = GameParam::ParamLegionLoveLevelBuf();
    auto level = std::ranges::find(levels, position_id, &LegionParamLoveLevel::m_Level);
    if (level == levels.end()) return {};
    const bool top = std::ranges::max(levels, {}, &LegionParamLoveLevel::m_Level).m_Level == position_id;
    auto& legions = GameParam::ParamLegionBuf();
    auto legion = std::ranges::find(legions, legion_id, &LegionParamLegion::m_Id);
    return (top && legion != legions.end() ? legion->m_LegionName : std::string()) + level->m_PositionName;
}
std::string LegionMgr::GetLeaderAchieveBannerImageName(int32_t legion_id) {
    auto& legions = GameParam::ParamLegionBuf();
    auto found = std::ranges::find(legions, legion_id, &LegionParamLegion::m_Id);
    return found == legions.end() ? "res_banner_s_0101.png" : found->m_TaskBannerFileName;
}

void LegionMgr::SetNetGetLegionInfo(NetLegionGetLegionInfo::DecodeData info) {
    constexpr int32_t LEGION_POINTS = 259;
    m_LegionInfo = std::move(info);
    GameUser::m_LegionFeverFlag = m_LegionInfo->feverFlg != 0;
    LegionDramaMgr::Instance()->SetSpTalkList(m_LegionInfo->spTalkList);
    if (auto* points = GameUser::GetOwnerItemFromDbIdOrNull(LEGION_POINTS))
        points->SetParam(OwnerItem::ITEM_NUM, static_cast<int32_t>(m_LegionInfo->feverPoint));
}

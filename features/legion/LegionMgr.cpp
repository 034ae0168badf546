#include "features/legion/LegionMgr.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "battle/core/BtlMasterEnums.h"
#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerItem.h"
#include "engine/base/Number.h"
#include "engine/scene/SceneObject.h"
#include "features/events/ImageName.h"
#include "features/legion/LegionDramaMgr.h"
#include "story/GameTuto.h"

using Other = BtlOtherData_;

namespace {
Ref<LegionMgr> g_Instance;

template <class T>
const T* Find(const std::vector<T>& records, int32_t T::*field, int32_t value) {
    auto found = std::ranges::find(records, value, field);
    return found == records.end() ? nullptr : &*found;
}
std::vector<std::string> HelpImages(int32_t first) {
    return ImageNameExtension::Guide(ImageName::Event::eFormat::LegionTuto, first, 5);
}
}  // namespace

std::string LegionMes(int32_t index, const TextArgs& args) {
    return GameMessage::GetMes(GameMessage::eMesType::LEGION, index, args);
}

LegionMgr* LegionMgr::Instance() { return g_Instance; }

LegionMgr* LegionMgr::Create() {
    if (g_Instance) return g_Instance;
    SceneObject* object = SceneObject::Create("LegionMgr");
    object->KeepOverScenes();
    g_Instance = object->Add<LegionMgr>();
    return g_Instance;
}

int32_t LegionMgr::LegionId() { return GameUser::m_LegionId; }
int32_t LegionMgr::GetLegionMax() {
    constexpr int32_t UNTIL_LOADED = 3;
    auto& legions = GameParam::ParamLegionBuf();
    return legions.empty() ? UNTIL_LOADED : static_cast<int32_t>(legions.size());
}
bool LegionMgr::IsLegionFever() { return GameUser::m_LegionFeverFlag; }
bool LegionMgr::CheckStartLegionTutorial() {
    return GameUser::m_LegionFlag && !GameTuto::Instance()->Chk_LegionTutorialClear() && !IsAssigned();
}

// --- Of the tables

const LegionParamLegion& LegionMgr::GetLegionData(int32_t legion_id) {
    static const LegionParamLegion none{};
    auto* legion = Find(GameParam::ParamLegionBuf(), &LegionParamLegion::m_Id, legion_id);
    return legion ? *legion : none;
}
int32_t LegionMgr::GetLeaderSpineId(int32_t legion_id) { return ParseInt(GetLegionData(legion_id).m_SpineId, 0); }
namespace {
constexpr int32_t NO_BACKGROUND = 108938;
}
int32_t LegionMgr::GetTopBgId(int32_t legion_id) {
    return ParseInt(GetLegionData(legion_id).m_TopBgFileName, NO_BACKGROUND);
}
int32_t LegionMgr::GetPtPayBgId(int32_t legion_id) {
    return ParseInt(GetLegionData(legion_id).m_PtPayBgFileName, NO_BACKGROUND);
}
std::string LegionMgr::GetLeaderAchieveBannerImageName(int32_t legion_id) {
    auto* legion = Find(GameParam::ParamLegionBuf(), &LegionParamLegion::m_Id, legion_id);
    return legion ? legion->m_TaskBannerFileName : "res_banner_s_0101.png";
}

int32_t LegionMgr::GetPositionMax() { return static_cast<int32_t>(GameParam::ParamLegionLoveLevelBuf().size()); }
const LegionParamLoveLevel* LegionMgr::GetLoveLevelParam(int32_t love_level) {
    return Find(GameParam::ParamLegionLoveLevelBuf(), &LegionParamLoveLevel::m_Level, love_level);
}
int32_t LegionMgr::GetLoveLevelNextExp(int32_t love_level) {
    auto* next = GetLoveLevelParam(love_level + 1);
    return next ? next->m_NextExp : -1;
}
// The highest position is called after the legion.
std::string LegionMgr::GetPositionName(int32_t position_id, int32_t legion_id) {
    auto* level = GetLoveLevelParam(position_id);
    if (!level) return {};
    return (position_id == GetPositionMax() ? GetLegionData(legion_id).m_LegionName : "") + level->m_PositionName;
}
float LegionMgr::LoveGauge(int32_t love_level, int64_t exp) {
    const int32_t next = GetLoveLevelNextExp(love_level), base = std::max(0, GetLoveLevelNextExp(love_level - 1));
    if (next <= base) return 1;
    return std::clamp(static_cast<float>(exp - base) / static_cast<float>(next - base), 0.0f, 1.0f);
}

LegionParamFeverCategory LegionMgr::SafeGetParamFeverCategory(int32_t kind) {
    auto& categories = GameParam::ParamLegionFeverCategoryBuf();
    auto* found = Find(categories, &LegionParamFeverCategory::m_CategoryId, kind);
    return found ? *found : categories.empty() ? LegionParamFeverCategory{} : categories.front();
}

std::string LegionMgr::GetTutorialDramaId() {
    return "lg" + ToTextPadded(GameParam::GetBtlOtherData(Other::LEGION_TUTORIAL_DRAMA_ID), 8);
}
int32_t LegionMgr::LegionPointItemId() { return GameParam::GetBtlOtherData(Other::LEGION_POINT_ITEM_ID); }
float LegionMgr::TopNewsListUpdateSec() {
    return static_cast<float>(GameParam::GetBtlOtherData(Other::LEGION_NEWS_UPDATE_INTERVAL));
}
std::vector<std::string> LegionMgr::GetTopInfoImageList() { return HelpImages(Other::LEGION_TOP_INFO_IMAGE_ID01); }
std::vector<std::string> LegionMgr::GetLeaderSelectInfoImageIdList() {
    return HelpImages(Other::LEGION_LEADER_SELECT_INFO_IMAGE_ID01);
}

// --- Of the server's last word

void LegionMgr::SetNetGetLegionInfo(NetLegionGetLegionInfo::DecodeData info) {
    m_LegionInfo = std::move(info);
    GameUser::m_LegionFeverFlag = m_LegionInfo->feverFlg != 0;
    LegionDramaMgr::Instance()->SetSpTalkList(m_LegionInfo->spTalkList);
    if (auto* points = GameUser::GetOwnerItemFromDbIdOrNull(POINT_ITEM))
        points->SetParam(OwnerItem::ITEM_NUM,
                         static_cast<int32_t>(std::min<int64_t>(m_LegionInfo->feverPoint, INT32_MAX)));
}

bool LegionMgr::TopLeaderAchieveNoticeFlag() {
    if (!m_LegionInfo) return false;
    for (auto& count : m_LegionInfo->achieveCompleteCountList)
        if (count.completeKind == GameUser::m_TaskKind) return count.rewardCount > 0;
    return false;
}
std::vector<NetLegionGetLegionInfo::OrderList> LegionMgr::OrderList() {
    if (!m_LegionInfo) return {};
    return {m_LegionInfo->orderList.begin(), m_LegionInfo->orderList.end()};
}

DateTime LegionMgr::ChangeLimitTime() {
    return m_LegionInfo ? DateTime(m_LegionInfo->changeLimitDate) : DateTime(9999, 12, 31);
}
bool LegionMgr::EnableChangeLegion() { return DateTimeExtension::GetRestTime(ChangeLimitTime()).ticks <= 0; }
std::string LegionMgr::AfterChangeTimeStr() {
    if (!m_LegionInfo) return {};
    const TimeSpan rest = DateTimeExtension::GetRestTime(ChangeLimitTime());
    if (rest.Days() >= 1) return LegionMes(legion_Legion_Change_Rest_Day, {rest.Days(), rest.Hours(), rest.Minutes()});
    if (rest.Hours() >= 1) return LegionMes(legion_Legion_Change_Rest_Hour, {rest.Hours(), rest.Minutes()});
    if (rest.Minutes() >= 1) return LegionMes(legion_Legion_Change_Rest_Minute, {rest.Minutes()});
    return LegionMes(legion_Legion_Change_Rest_Second, {rest.Seconds()});
}

// --- Music and places

void LegionMgr::PlayLegionBgm(eLegionBgmKind kind) {
    auto* sound = GameSound::Instance();
    if (!sound) return;
    using Kind = eLegionBgmKind;
    switch (kind) {
        case Kind::TOPWASSOI:
            return sound->PlayBgm("bgm_wasshoi_clan_top_fever");
        case Kind::COLLECTION:
            return sound->PlayBgm("bgm_unit_enhance");
        case Kind::TASK:
            return sound->PlayBgm(eBgm::SYS_POPULARITY_POLL);
        case Kind::WASSOI:
            return sound->PlayBgm("bgm_wasshoi_commendation");
        default:
            return sound->PlayBgm("bgm_conf_top");
    }
}

std::string LegionMgr::GetTopSpineDispId(int32_t position) {
    static constexpr const char* PLACES[] = {"legion_top",      "legion_pt_pay",  "legion_achievement",
                                             "legion_runk_mov", "legion_profile", "legion_talk"};
    return PLACES[position > 0 && position < std::ssize(PLACES) ? position : 0];
}

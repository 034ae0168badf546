#pragma once
#include <optional>

#include "data/master/LegionParam.h"
#include "data/messages/MessageLabels.h"
#include "engine/base/TextArg.h"
#include "engine/scene/Component.h"
#include "framework/util/OfPlayer.h"
#include "net/commands/Legion.h"

// Keeps what the legion's screens share for the whole run, and answers what they ask about legions, positions and
// music.
class LegionMgr : public Component {
public:
    using News = NetLegionGetLegionNewsList::LegionNewsList;
    using NewsList = std::vector<News>;
    static constexpr int32_t NEWS_KIND_FEVER_GAUGE = 1, NEWS_KIND_NEWCOMER = 2, NEWS_KIND_GACHA = 3,
                             NEWS_KIND_PROMOTION = 4, ACHIEVE_COMPLETE_KIND_Beginner = 1, POINT_ITEM = 259;
    ENUM(eSpinePosId, TOP, PT_PAY, TASK, RUNK_MOV, PROFILE, TALK);  // where the leader stands
    ENUM(eLegionBgmKind, TOP, PTPAY, RANKING, LEADERSELECT, LEADERPROFILE, TOPWASSOI, COLLECTION, TASK, WASSOI);
    ENUM(eLegionSelectType, TUTO, MOVE);  // the player's first legion, or another one

    static LegionMgr* Create();  // the first call makes it
    static LegionMgr* Instance();

    static int32_t LegionId();
    static int32_t GetLegionMax();
    static bool IsValidLegionId(int32_t legion_id) { return legion_id >= 1 && legion_id <= GetLegionMax(); }
    static bool IsAssigned() { return IsValidLegionId(LegionId()); }  // the player belongs to one
    static bool IsLegionFever();
    static bool CheckStartLegionTutorial();

    // --- Of the tables. A legion that is not there answers an empty one.
    static const LegionParamLegion& GetLegionData(int32_t legion_id);
    static const LegionParamLegion& GetLegionData() { return GetLegionData(LegionId()); }
    static int32_t GetLeaderSpineId(int32_t legion_id);
    static int32_t GetTopBgId(int32_t legion_id);
    static int32_t GetPtPayBgId(int32_t legion_id);
    static std::string GetLeaderAchieveBannerImageName(int32_t legion_id);
    static std::string GetForumUrl(int32_t legion_id) { return GetLegionData(legion_id).m_ForumUrl; }
    static int32_t GetPositionMax();
    static const LegionParamLoveLevel* GetLoveLevelParam(int32_t love_level);
    static int32_t GetLoveLevelNextExp(int32_t love_level);  // -1: there is no next one
    static std::string GetPositionName(int32_t position_id, int32_t legion_id);
    static std::string GetPositionName(int32_t position_id) { return GetPositionName(position_id, LegionId()); }
    static LegionParamFeverCategory SafeGetParamFeverCategory(int32_t kind);  // the first for an unknown one
    static std::string GetGoalIconTextureName(int32_t kind) { return SafeGetParamFeverCategory(kind).m_IconName; }
    static std::string GetTutorialDramaId();
    static int32_t LegionPointItemId();
    static float TopNewsListUpdateSec();
    static constexpr float TopLeaderCommentUpdateSec() { return 5; }
    static std::vector<std::string> GetTopInfoImageList();
    static std::vector<std::string> GetLeaderSelectInfoImageIdList();

    // --- Of the server's last word about the legion
    static void SetNetGetLegionInfo(NetLegionGetLegionInfo::DecodeData info);
    static int32_t LoveLevel() { return m_LegionInfo ? m_LegionInfo->loveLevel : 1; }  // the player's position
    static int32_t PlayerPosition() { return LoveLevel(); }
    static std::string PlayerPositionName() { return GetPositionName(PlayerPosition()); }
    static int32_t LoveExp() { return m_LegionInfo ? m_LegionInfo->loveExp : 0; }
    static int32_t LegionLevel() { return m_LegionInfo ? m_LegionInfo->legionLevel : 0; }
    static int64_t PlayerFeverPoint() { return m_LegionInfo ? m_LegionInfo->feverPoint : 0; }
    static int64_t LegionFeverPoint() { return PlayerFeverPoint(); }
    static int32_t LegionFeverGauge() { return m_LegionInfo ? m_LegionInfo->feverGauge : 0; }
    static int32_t FeverRanking() { return m_LegionInfo ? m_LegionInfo->feverRank : 0; }
    static int32_t LegionTaskCompleteNum() { return m_LegionInfo ? m_LegionInfo->currentCompleteNum : 0; }
    static bool TopLeaderAchieveCompleteFlag() { return m_LegionInfo && m_LegionInfo->completeBeginnerFlg != 0; }
    static bool TopCollectionNewFlag() { return m_LegionInfo && m_LegionInfo->collectionNewFlg != 0; }
    static bool TopLeaderAchieveNoticeFlag();
    static bool IsDailyFirst() { return m_LegionInfo && m_LegionInfo->dailyFirstFlg == 1; }
    static std::vector<NetLegionGetLegionInfo::OrderList> OrderList();
    static DateTime ChangeLimitTime();
    static bool EnableChangeLegion();
    static std::string AfterChangeTimeStr();
    static NewsList& LegionNewsList() { return m_NewsList; }

    // How much of a position's way lies behind a member with that experience: 0 to 1, at the top always 1.
    static float LoveGauge(int32_t love_level, int64_t exp);

    static void PlayLegionBgm(eLegionBgmKind kind);
    static std::string GetTopSpineDispId(int32_t position);

private:
    static inline OfPlayer<std::optional<NetLegionGetLegionInfo::DecodeData>> m_LegionInfo;
    static inline OfPlayer<NewsList> m_NewsList;
};

// The legion's texts.
std::string LegionMes(int32_t index, const TextArgs& args = {});

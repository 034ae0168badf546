#pragma once
#include <optional>

#include "engine/scene/Component.h"
#include "framework/util/OfPlayer.h"
#include "net/commands/Legion.h"

// Keeps what the legion's screens share for the whole run.
class LegionMgr : public Component {
public:
    static LegionMgr* Create();  // the first call makes it
    static LegionMgr* Instance();

    static int32_t GetLegionMax();
    static bool IsAssigned();  // the player belongs to one
    static bool CheckStartLegionTutorial();
    static std::string GetPositionName(int32_t position_id, int32_t legion_id);
    static std::string GetLeaderAchieveBannerImageName(int32_t legion_id);

    // Of the server's last word about the legion
    static void SetNetGetLegionInfo(NetLegionGetLegionInfo::DecodeData info);
    static int32_t LoveLevel() { return m_LegionInfo ? m_LegionInfo->loveLevel : 1; }  // the player's position
    static int64_t PlayerFeverPoint() { return m_LegionInfo ? m_LegionInfo->feverPoint : 0; }
    static int32_t LegionFeverGauge() { return m_LegionInfo ? m_LegionInfo->feverGauge : 0; }
    static int32_t FeverRanking() { return m_LegionInfo ? m_LegionInfo->feverRank : 0; }
    static int32_t LegionTaskCompleteNum() { return m_LegionInfo ? m_LegionInfo->currentCompleteNum : 0; }
    static bool TopLeaderAchieveCompleteFlag() { return m_LegionInfo && m_LegionInfo->completeBeginnerFlg != 0; }

private:
    static inline OfPlayer<std::optional<NetLegionGetLegionInfo::DecodeData>> m_LegionInfo;
};

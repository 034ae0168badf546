#pragma once
#include "data/master/NamedColumns.h"

// A legion with its leader.
struct LegionParamLegion {
    INT_COLUMNS(LegionParamLegion, m_Id, m_CharacterId)
    TEXT_COLUMNS(LegionParamLegion, m_LegionName, m_Name, m_TalkName, m_SpineId, m_Profile, m_TaskBannerFileName,
                 m_TopBgFileName, m_PtPayBgFileName, m_ForumUrl)
};
struct LegionParamCollectionGroup {
    INT_COLUMNS(LegionParamCollectionGroup, m_Id, m_Rarity)
    TEXT_COLUMNS(LegionParamCollectionGroup, m_Name)
};
struct LegionParamFeverCategory {
    INT_COLUMNS(LegionParamFeverCategory, m_CategoryId, m_TranId)
    TEXT_COLUMNS(LegionParamFeverCategory, m_Name, m_IconName)
};
struct LegionParamRewardLineup {
    INT_COLUMNS(LegionParamRewardLineup, m_Level, m_Kind, m_Value, m_Count, m_Rarity)
    NO_TEXT_COLUMNS
};
struct LegionParamLoveLevel {
    INT_COLUMNS(LegionParamLoveLevel, m_Level, m_NextExp, m_UseFunds)
    TEXT_COLUMNS(LegionParamLoveLevel, m_PositionName)
};
struct LegionParamDonateRankBorder {
    INT_COLUMNS(LegionParamDonateRankBorder, m_Min, m_Max, m_CollectionNum, m_RewardNum)
    NO_TEXT_COLUMNS
};
struct LegionParamTalk {
    INT_COLUMNS(LegionParamTalk, m_Id, m_LegionId, m_Weight, m_Kind, m_PositionLimitMin, m_PositionLimitMax,
                m_ConditionKind, m_ConditionValue1, m_ConditionValue2)
    TEXT_COLUMNS(LegionParamTalk, m_TextDummy, m_Text, m_MotionId, m_SkinId, m_VoiceId)
};
struct LegionAchieveCategory {
    INT_COLUMNS(LegionAchieveCategory, m_CategoryId, m_TransType)
    TEXT_COLUMNS(LegionAchieveCategory, m_CategoryName, m_CategoryIconFileName)
};

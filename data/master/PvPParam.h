#pragma once
#include "data/master/NamedColumns.h"

// A class of the season; class c stands at index c - 1.
struct PvPParamSeasonTier {
    INT_COLUMNS(PvPParamSeasonTier, m_Index, m_BeginBorder, m_EndBorder, m_ChainBonusBaseAtk, m_ChainBonusBaseDef)
    TEXT_COLUMNS(PvPParamSeasonTier, m_Name, m_FileName)
};
struct PvPParamRewardRange {
    INT_COLUMNS(PvPParamRewardRange, m_Index, m_Season, m_Start, m_End, m_GroupId)
    NO_TEXT_COLUMNS
};

// The rewards of the season's ranking by their group.
struct PvPParamRewardLineup {
    struct PvPParamRewardDetail {
        int32_t m_Kind = 0, m_Value = 0, m_Count = 0;
    };
    struct PvPParamReward {
        int32_t m_GroupId = 0;
        std::vector<PvPParamRewardDetail> m_detailList;
    };
    std::vector<PvPParamReward> m_PvPParamRewardLineup;

    static PvPParamRewardLineup CreateAndInit(std::span<const int32_t> value_int_buf);
};

// What one source adds to the chance of learning a skill: kind 0 a card of the same character, 1 another card, 2 an
// item.
struct SkillLearnParam {
    INT_COLUMNS(SkillLearnParam, m_Rarity, m_Kind, m_No, m_Value)
    NO_TEXT_COLUMNS
};

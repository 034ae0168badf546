#pragma once
#include "engine/base/Base.h"
#include "engine/base/DateTime.h"

struct PvpCorpBonusList;

// The arena's state between its screens.
class PvPMgr : public Object {
public:
    static PvPMgr* Instance();  // made on first use

    int32_t GetPvpLevel() const {
        NotBuilt("the player's level in the arena");
        return 0;
    }
    // What the character is worth in the arena's decks of these days; none as a rule.
    const PvpCorpBonusList* GetCorpBonus(int32_t /*charaId*/) const {
        NotBuilt("the arena's bonus of a character");
        return nullptr;
    }
    // Of a place among the last season's best.
    static std::string GetCrownImageName(int32_t prevSeasonRankCrownId, bool LSize);
    std::string GetBattleBgm() const { return "bgm_pvp_btl"; }

    // What a fight costs comes from this, which refills with time.
    int32_t m_BattleCost = 0, m_MaxBattleCost = 0;
    DateTime m_CostRecoveryTime;

    // From the report of the last battle: fights that were lost meanwhile, and what they cost.
    bool m_DefeatFlag = false;
    int32_t m_DefeatNum = 0, m_DefeatPt = 0;

private:
    static inline Ptr<PvPMgr> m_Instance;
};

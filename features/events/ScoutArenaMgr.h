#pragma once
#include "engine/base/Base.h"
#include "engine/base/DateTime.h"

// The scout arena's state between its screens.
class ScoutArenaMgr : public Object {
public:
    static ScoutArenaMgr* Instance();  // made on first use

    // The guild's buff now, and what one more purchase adds.
    int32_t m_AttackBonus = 0, m_DefenseBonus = 0, m_CriticalBonus = 0, m_BSCTBonus = 0;
    int32_t m_AttackBonusConst = 0, m_DefenseBonusConst = 0, m_CriticalBonusConst = 0, m_BSCTBonusConst = 0;

    // What a fight costs comes from this, which refills with time.
    int32_t m_BattleCost = 0, m_MaxBattleCost = 0;
    DateTime m_CostRecoveryTime;

    std::string m_DefaultBtlBGM = "bgm_vs_harrowkai";
    int32_t m_EditingDeckType = 0;  // GameOwnerScoutArenaCorps::DeckType
    bool m_IsArenaShopTab = false;
    bool IsCharaInfo = false;  // the status of one of its characters is shown

    // Cards are those of the arena's own store: its screens or a list of its characters are shown.
    static bool IsCardFromArena();
    void SetArenaShopFlg(int32_t shopKind);  // the counter that the shop shows
    void SetNetScoutArenaInfo(bool reset);   // takes the last reply over

private:
    static inline Ptr<ScoutArenaMgr> m_Instance;
};

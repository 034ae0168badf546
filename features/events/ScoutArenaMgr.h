#pragma once
#include "features/pvp/ArenaState.h"
#include "framework/util/OfPlayer.h"

class CorpsData;

// The scout arena's state between its screens.
class ScoutArenaMgr : public ArenaState {
public:
    static ScoutArenaMgr* Instance();  // made on first use
    static void Release() { m_Instance = nullptr; }

    // The guild's buff now, and what one more purchase adds.
    int32_t m_AttackBonus = 0, m_DefenseBonus = 0, m_CriticalBonus = 0, m_BSCTBonus = 0;
    int32_t m_AttackBonusConst = 0, m_DefenseBonusConst = 0, m_CriticalBonusConst = 0, m_BSCTBonusConst = 0;

    int32_t m_TitleTextureId = 0;
    std::string m_DefaultEventTopBGM, m_DefaultBtlBGM = "bgm_vs_harrowkai";
    int32_t m_EditingDeckType = 0;  // GameOwnerScoutArenaCorps::DeckType
    bool m_IsArenaShopTab = false;
    bool IsCharaInfo = false;  // the status of one of its characters is shown

    // Cards are those of the arena's own store: its screens or a list of its characters are shown.
    static bool IsCardFromArena();
    void SetArenaShopFlg(int32_t shopKind);  // the counter that the shop shows

    // Takes the last reply over. The chosen opponent stays when only the player's means have changed.
    void SetNetScoutArenaInfo(bool recover_flg);
    void SetGuildBuff();
    bool EnableBattleStart() const { return m_OpUserId >= 0; }
    bool IsOverBattleCost() const;
    CorpsData& GetRaidCorpData() const;
    CorpsData& GetInterceptCorpData() const;
    bool HasFighters() const;         // somebody is in the deck that attacks
    int32_t GetLeadeSpineId() const;  // 0: nobody leads the attack

private:
    static inline OfPlayer<Ptr<ScoutArenaMgr>> m_Instance;
};

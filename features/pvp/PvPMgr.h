#pragma once
#include "features/pvp/ArenaState.h"
#include "framework/util/OfPlayer.h"
#include "net/commands/Pvp.h"

class CorpsData;
class RawImageEx;
class UiDLTexture;

struct PvpTopTypes {
    ENUM(eDeckType, Attack, Defence);
    ENUM(ePvPDeckBonusType, NONE, UP, DOWN);
};

// The arena's state between its screens.
class PvPMgr : public ArenaState, public PvpTopTypes {
public:
    PvPMgr();
    ~PvPMgr() override;
    struct ConstDefine {
        static constexpr int32_t UltimateLevel = 1;
    };
    static PvPMgr* Instance();  // made on first use
    static void Release() { m_Instance = nullptr; }

    void SetNetPvpInfo(const NetPvpGetPvpInfo::DecodeData& reply);
    // Classes count down to 1, the highest; 0: nothing has been heard of the arena yet.
    int32_t GetPvpLevel() const { return m_NetInfo.pvpLevel; }
    int32_t GetPvpPt() const { return m_NetInfo.pvpPoint; }
    int32_t GetPvpRank() const { return m_NetInfo.pvpRank; }
    bool IsUltimateLevel() const { return GetPvpLevel() == ConstDefine::UltimateLevel; }
    std::string GetPvPRankImagePath() const { return GetPvPRankImagePath(GetPvpLevel()); }
    static std::string GetPvPRankImagePath(int32_t level);  // none: there is no such class

    std::string GetBattleBgm() const { return "bgm_pvp_btl"; }
    int32_t GetBattleBgId() const { return 108938; }
    std::string GetVsMedalNumStr() const;

    // --- The player's decks. The attack deck is the one that fights, whichever is shown.
    CorpsData& GetRaidCorpData() const { return Corps(eDeckType::Attack); }
    CorpsData& GetInterceptCorpData() const { return Corps(eDeckType::Defence); }
    CorpsData& GetSelectCorpData() const { return Corps(m_SelectDeckType); }
    std::string GetCurrentCorpName() const;
    int32_t GetActiveDeckBattleCost() const;
    bool IsOverBattleCost() const { return m_BattleCost >= GetActiveDeckBattleCost(); }
    bool EnableBattleStart() const { return IsOverBattleCost() && m_OpUserId >= 0; }
    void SetDeckType(eDeckType type) { m_SelectDeckType = type; }
    int32_t GetSelectDeckNo() const { return GetSelectDeckNo(m_SelectDeckType); }
    static int32_t GetSelectDeckNo(eDeckType type);
    void SetSelectDeckNo(int32_t no) { SetSelectDeckNo(m_SelectDeckType, no); }
    static void SetSelectDeckNo(eDeckType type, int32_t no);  // before the first comes the last
    int32_t AddSelectDeckNo(int32_t add);
    std::string GetDeckBaseImage() const { return GetDeckBaseImage(m_SelectDeckType); }
    static std::string GetDeckBaseImage(eDeckType type);
    int32_t GetLeadeSpineId() const { return GetLeadeSpineId(m_SelectDeckType); }
    int32_t GetLeadeSpineId(eDeckType type) const;  // 0: nobody leads it

    // Of a place among the last season's best.
    static std::string GetCrownImageName(int32_t prevSeasonRankCrownId, bool LSize);
    void ShowCrown(RawImageEx* image, int32_t prevSeasonRankCrownId, bool LSize);  // below 1: none
    std::vector<std::string> GetTopInfoImageList() const;                          // the pages that explain the arena
    static std::vector<std::string> getInfoImageList(int32_t btl_other_data_idx);

    // --- What characters are worth in the arena's decks of these days; none as a rule
    const ReplyList<PvpCorpBonusList>& GetCorpBonusList() const { return m_NetInfo.corpBonusList; }
    const PvpCorpBonusList* GetCorpBonusData(int32_t charaId) const;
    int32_t GetCorpBonus(int32_t charaId) const;
    std::string GetCorpBonusStr(int32_t charaId) const;
    int32_t GetTotalDeckBonus(std::span<const int64_t> deckCharas) const;

    NetPvpGetPvpInfo::DecodeData m_NetInfo;
    eDeckType m_SelectDeckType = eDeckType::Attack;
    int32_t m_NextLevelPt = 0;  // to the next class
    int32_t m_PvpLevel = -1;    // the class that was heard of last
    bool IsRankUp = false;      // a rise is still to be celebrated

    // From the report of the last battle: fights that were lost meanwhile, and what they brought.
    bool m_DefeatFlag = false;
    int32_t m_DefeatNum = 0, m_DefeatPt = 0;

private:
    static CorpsData& Corps(eDeckType type);
    void PasteCrowns();
    Ptr<UiDLTexture> m_Crowns;
    std::vector<std::pair<Ref<RawImageEx>, std::string>> m_CrownsToCome;  // while they load
    static inline OfPlayer<Ptr<PvPMgr>> m_Instance;
};

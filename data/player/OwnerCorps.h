#pragma once
#include <array>

#include "data/player/CorpsCheck.h"

struct CorpsDataList;
struct CorpsList;
struct PvpCorpsList;

// One deck. A slot holds the db id of a card; below 1 = empty.
class CorpsData {
public:
    explicit CorpsData(int32_t id) : m_ListId(id) {}

    int32_t m_ListId;
    std::string m_CorpsName;
    std::array<int64_t, 5> m_CharaDbId{};
    int32_t m_TotalPower = 0;  // as last computed
    int32_t m_LeaderPos = 0;
    int32_t m_HeatActionId = 0;
    int32_t m_BattleCost = 0;  // as last computed

    int32_t ListId() const { return m_ListId; }
    const std::string& CorpsName() const { return m_CorpsName; }
    void SetCorpsName(std::string name) { m_CorpsName = std::move(name); }
    std::array<int64_t, 5>& CharaDbId() { return m_CharaDbId; }
    void SetCharaDbId(const std::array<int64_t, 5>& ids) { m_CharaDbId = ids; }
    PROPERTY(int32_t, TotalPower, m_TotalPower)
    PROPERTY(int32_t, LeaderPos, m_LeaderPos)
    PROPERTY(int32_t, HeatActionId, m_HeatActionId)
    PROPERTY(int32_t, BattleCost, m_BattleCost)

    void SetClear(bool isSetCorpsName);
    void SetTotalPowerUpdate(bool scout_arena_flg);
    void SetCorpBattleCost(bool scout_arena_flg);
    int32_t GetCorpBattleCost() const;
    // Takes name and the first `members` ids of a reply.
    void SetCorps(const CorpsList& data, int32_t members);
};

// The story decks, and the arena's.
class OwnerCorps : public CorpsCheck {
public:
    static constexpr int32_t CORPS_LIST_MAX = 5, CORPS_UNIT_MAX = 5;
    OwnerCorps();

    std::vector<CorpsData> m_CorpsList;
    int32_t m_ActiveDataNo = 0;

    std::vector<CorpsData>& CorpsList() { return m_CorpsList; }
    PROPERTY(int32_t, ActiveDataNo, m_ActiveDataNo)
    void SetClear();
    int32_t GetActiveTotalPower() const;
    void SetCorpsListAccess(const std::vector<CorpsDataList>& list);
    void SetCorpsDataAccess(const ::CorpsList& data);
    int64_t GetLeaderDbId(int32_t corps_no) const;

protected:
    std::vector<Ids> Decks() const override;
    int32_t CharaId(const GameCardDataAdapter& card) const override;
};

// Two sets of five decks: to attack with, and those that others fight.
class PvpDecks : public CorpsCheck {
public:
    static constexpr int32_t CORPS_LIST_TYPE_MAX = 2, CORPS_LIST_MAX = 5;
    struct PvpCorpsData {
        std::vector<CorpsData> m_CorpsList;
        std::vector<CorpsData>& CorpsList() { return m_CorpsList; }
    };
    std::array<PvpCorpsData, CORPS_LIST_TYPE_MAX> m_CorpsList;
    int32_t m_ActiveRaidDataNo = 0, m_ActiveInterCeptDataNo = 0;

    std::array<PvpCorpsData, CORPS_LIST_TYPE_MAX>& CorpsList() { return m_CorpsList; }
    void SetClear();
    void SetCorpsListAccess(const std::vector<PvpCorpsList>& list);
    void SetCorpsDataAccess(int32_t type, const ::CorpsList& data, int32_t no = 0);

protected:
    PvpDecks(int32_t members, bool scoutArena, int32_t& selectedRaid, int32_t& selectedInterCept);
    std::vector<Ids> Decks() const override;
    GameCardDataAdapter* Card(int64_t dbId) const override;

private:
    int32_t m_Members;
    bool m_ScoutArena;
    int32_t &m_SelectedRaid, &m_SelectedInterCept;
};

class GameOwnerPvpCorps : public PvpDecks {
public:
    static constexpr int32_t CORPS_UNIT_MAX = 4;
    ENUM(PvpDeckType, RAID, INTERCEPT);
    GameOwnerPvpCorps();
};

class GameOwnerScoutArenaCorps : public PvpDecks {
public:
    static constexpr int32_t CORPS_UNIT_MAX = 5;
    ENUM(DeckType, RAID, INTERCEPT);
    using ScoutArenaCorpsData = PvpCorpsData;
    GameOwnerScoutArenaCorps();
};

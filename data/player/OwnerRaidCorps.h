/*
 * Defines the raid and tower decks on a common base. EventCorpsData holds the name, list id and
 * five card ids along with the card lookup; the two deck classes add their own sums.
 * OwnerRaidCorps and OwnerTowerCorps each keep a vector of such decks and supply CorpsCheck with
 * the card ids by overriding Decks.
 */
#pragma once
#include <array>

#include "data/player/CorpsCheck.h"

struct CorpsList;
struct RaidCorpsList;
struct TowerCorpsList;

// A deck of an event that has cards of its own choice: five slots, the first one leads.
class EventCorpsData {
public:
    std::string m_CorpsName;
    std::array<int64_t, 5> m_CharaDbId{};
    int32_t m_ListId;

    int32_t ListId() const { return m_ListId; }
    const std::string& CorpsName() const { return m_CorpsName; }
    void SetCorpsName(std::string name) { m_CorpsName = std::move(name); }
    // Returns a live reference, so the caller can change the slots in place without going through
    // SetChara.
    std::array<int64_t, 5>& CharaDbId() { return m_CharaDbId; }
    void SetCharaDbId(const std::array<int64_t, 5>& ids) { m_CharaDbId = ids; }
    // Needs a first slot whose card GameUser can find; the other four may be empty.
    bool isSallyEnable() const { return GetOwnerChara(0) != nullptr; }
    GameCardDataAdapter* GetOwnerChara(int32_t in_index) const;  // null for an empty slot or a card that is gone
    void SetClear(bool isSetCorpsName);
    void SetChara(const std::vector<int64_t>& charaDbIdList);
    void SetChara(int32_t index, int64_t charaDbId);
    int32_t GetTotalBattlePower() const;

protected:
    // Protected, so that decks are created through the derived classes.
    explicit EventCorpsData(int32_t id) : m_ListId(id) {}
};

class RaidCorpsData : public EventCorpsData {
public:
    explicit RaidCorpsData(int32_t id) : EventCorpsData(id) {}
    int32_t GetTotalCost() const;
    int32_t GetToalCost() const;         // counts the first card in place of one that is gone
    int32_t GetTotalDropUpRate() const;  // features/raid/UtilRaid.cpp
    void SetCorps(const CorpsList& corps);
};

class TowerCorpsData : public EventCorpsData {
public:
    explicit TowerCorpsData(int32_t id) : EventCorpsData(id) {}
    int32_t m_TotalPower = 0, m_LeaderPos = 0;
    PROPERTY(int32_t, TotalPower, m_TotalPower)
    PROPERTY(int32_t, LeaderPos, m_LeaderPos)
    void SetTotalPowerUpdate();
};

class OwnerRaidCorps : public CorpsCheck {
public:
    static constexpr int32_t CORPS_LIST_MAX = 5, CORPS_UNIT_MAX = 5;
    OwnerRaidCorps();
    // Filled by the constructor with five decks; SetCorps overwrites them in place and does not
    // change their count.
    std::vector<RaidCorpsData> m_CorpsList;
    std::vector<RaidCorpsData>& CorpsList() { return m_CorpsList; }
    void SetClear();
    void SetCorps(const std::vector<RaidCorpsList>& in_raidCorpsListList);
    bool CheckSameGroupCharacter(int64_t chara_dbid) const { return SamePersonInDecks(chara_dbid); }

protected:
    std::vector<Ids> Decks() const override;
};

class OwnerTowerCorps : public CorpsCheck {
public:
    static constexpr int32_t CORPS_LIST_MAX = 5, CORPS_UNIT_MAX = 5;
    OwnerTowerCorps();
    std::vector<TowerCorpsData> m_CorpsList;
    int32_t m_ActiveDataNo = 0;
    std::vector<TowerCorpsData>& CorpsList() { return m_CorpsList; }
    PROPERTY(int32_t, ActiveDataNo, m_ActiveDataNo)
    void SetClear();
    void SetCorps(const std::vector<TowerCorpsList>& in_towerCorpsListList);
    // The leading :: is needed because the CorpsList() method above hides the struct of the same
    // name.
    void SetCorpsDataAccess(const ::CorpsList& in_data);
    bool CheckSameGroupCharacter(int64_t chara_dbid) const { return SamePersonInDecks(chara_dbid); }

protected:
    std::vector<Ids> Decks() const override;
};

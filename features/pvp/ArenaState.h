#pragma once
#include "data/Records.h"
#include "engine/base/Base.h"
#include "engine/base/DateTime.h"

// What both arenas keep between their screens: the points that a fight costs and how they refill, and whom the player
// has chosen to fight.
class ArenaState : public Object {
public:
    int32_t m_BattleCost = 0, m_MaxBattleCost = 0;
    DateTime m_CostRecoveryTime;  // when the next point comes; the earliest time when there is none to come
    DateTime m_ResetOpListTime;   // from when the player may ask for other opponents
    int64_t m_OpUserId = -1;      // -1: nobody
    std::vector<UserCharaList> m_OpUserCharaList;

    void SetCost(int32_t cost, int32_t max, DateTime updated, int32_t recoverySeconds);
    // Once a frame; true when a point has come. Without a pace (below 1) none does.
    bool ContCost(int32_t recoverySeconds);
    std::string CostRestText() const;  // minutes and seconds to the next point
    float CostRate() const;
    bool CanResetOpList() const;
    void ClearOpponent() { m_OpUserId = -1, m_OpUserCharaList.clear(); }

    // The members of a reply's deck; one that is missing has the id 0.
    static std::vector<UserCharaList> MembersOf(const CorpsUserCharacterList& corps, size_t members);
};

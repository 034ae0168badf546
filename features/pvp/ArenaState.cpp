#include "features/pvp/ArenaState.h"

#include <algorithm>

#include "data/GameClock.h"

void ArenaState::SetCost(int32_t cost, int32_t max, DateTime updated, int32_t recoverySeconds) {
    m_BattleCost = cost, m_MaxBattleCost = max, m_CostRecoveryTime = updated;
    if (cost < max && updated <= GameClock::ServerNow())
        m_CostRecoveryTime = updated.AddSeconds(std::max(recoverySeconds, 0));
}

bool ArenaState::ContCost(int32_t recoverySeconds) {
    if (m_BattleCost >= m_MaxBattleCost || recoverySeconds < 1 || m_CostRecoveryTime > GameClock::ServerNow())
        return false;
    m_CostRecoveryTime = ++m_BattleCost < m_MaxBattleCost ? m_CostRecoveryTime.AddSeconds(recoverySeconds) : DateTime();
    return true;
}

std::string ArenaState::CostRestText() const {
    return DateTimeExtension::ToStringRestTime_MM_SS(std::max(TimeSpan(), m_CostRecoveryTime - GameClock::ServerNow()));
}
float ArenaState::CostRate() const {
    if (m_MaxBattleCost < 1) return 0;
    return std::clamp(static_cast<float>(m_BattleCost) / static_cast<float>(m_MaxBattleCost), 0.0f, 1.0f);
}
bool ArenaState::CanResetOpList() const { return m_ResetOpListTime <= GameClock::ServerNow(); }

std::vector<UserCharaList> ArenaState::MembersOf(const CorpsUserCharacterList& corps, size_t members) {
    std::vector<UserCharaList> list{corps.ucharaData1, corps.ucharaData2, corps.ucharaData3, corps.ucharaData4,
                                    corps.ucharaData5};
    list.resize(std::min(members, list.size()));
    return list;
}

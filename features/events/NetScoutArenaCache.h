#pragma once
#include "framework/sys/Singleton.h"

// Keeps the scout arena's last replies.
class NetScoutArenaCache : public SingletonBehaviour<NetScoutArenaCache> {
public:
    static void Create();

    // The guild's buff: members, those who have bought it, what it adds, and what one more purchase adds.
    int32_t m_Members = 0, m_BuffMembers = 0;
    int32_t m_AttackBonus = 0, m_DefenseBonus = 0, m_CriticalBonus = 0, m_BSCTBonus = 0;
    int32_t m_AttackBonusConst = 0, m_DefenseBonusConst = 0, m_CriticalBonusConst = 0, m_BSCTBonusConst = 0;
    bool m_ExecBuffFlg = false;  // it runs
};

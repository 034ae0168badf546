#pragma once
#include "framework/sys/Singleton.h"
#include "net/commands/ScoutArena.h"

// Keeps what the server last said of the scout arena.
class NetScoutArenaCache : public SingletonBehaviour<NetScoutArenaCache> {
public:
    using Reply = NetScoutArenaGetEventTop::DecodeData;
    static void Create();
    void Renew(const Reply& reply);
    void SetGuildBuff(const NetScoutArenaExecGuildBuff::sGuildBuffList& buff);
    bool EndGuildBuff();  // when its time has come; true in that moment

    Reply m_Reply;  // its "userCharaList" is the arena's, not the player's
    // The guild's buff: members, those who have bought it, what it adds, and what one more purchase adds.
    int32_t m_Members = 0, m_BuffMembers = 0;
    int32_t m_AttackBonus = 0, m_DefenseBonus = 0, m_CriticalBonus = 0, m_BSCTBonus = 0;
    int32_t m_AttackBonusConst = 0, m_DefenseBonusConst = 0, m_CriticalBonusConst = 0, m_BSCTBonusConst = 0;
    DateTime m_ExecBuffDt;
    bool m_ExecBuffFlg = false;  // it runs
};

#include "features/events/NetScoutArenaCache.h"

#include "data/GameClock.h"

void NetScoutArenaCache::Create() { MakeKept("NetScoutArenaCache"); }

void NetScoutArenaCache::Renew(const Reply& reply) {
    m_Reply = reply;
    if (!reply.guildBuffList.empty()) SetGuildBuff(reply.guildBuffList[0]);
}

void NetScoutArenaCache::SetGuildBuff(const NetScoutArenaExecGuildBuff::sGuildBuffList& buff) {
    m_Members = buff.members, m_BuffMembers = buff.buffMembers;
    m_AttackBonus = buff.attackBonus, m_AttackBonusConst = buff.attackBonusConst;
    m_DefenseBonus = buff.defenseBonus, m_DefenseBonusConst = buff.defenseBonusConst;
    m_CriticalBonus = buff.criticalBonus, m_CriticalBonusConst = buff.criticalBonusConst;
    m_BSCTBonus = buff.bsctBonus, m_BSCTBonusConst = buff.bsctBonusConst;
    m_ExecBuffDt = buff.execBuffDt;
    m_ExecBuffFlg = m_ExecBuffDt > GameClock::ServerNow();
}

bool NetScoutArenaCache::EndGuildBuff() {
    if (!m_ExecBuffFlg || m_ExecBuffDt > GameClock::ServerNow()) return false;
    m_BuffMembers = m_AttackBonus = m_DefenseBonus = m_CriticalBonus = m_BSCTBonus = 0;
    m_ExecBuffFlg = false;
    return true;
}

#include "features/events/NetTowerCache.h"

#include "game/GameClock.h"
#include "game/GameDefine.h"

void NetTowerCache::Create() { MakeKept("NetTowerCache"); }

void NetTowerCache::Update() { m_Stamina.Recover(GameDefine::TowerStaminaRecoverySec()); }

void NetTowerCache::SetStamina(const ReplyList<reply::TowerStamina>& stamina) {
    const auto now = stamina.empty() ? reply::TowerStamina() : stamina[0];
    m_Stamina = {now.towerPoint, now.towerPointMax, now.towerPointUpdDt};
    Update();
}

void NetTowerCache::Renew(const NetQuestStartTowerBattle::DecodeData& reply) { SetStamina(reply.stamina); }

void NetTowerCache::Renew(const NetQuestEndTowerBattle::DecodeData& reply) {
    if (!reply.stamina.empty()) SetStamina(reply.stamina);
    if (!reply.rankingHiscore.empty()) {
        const auto& own = reply.rankingHiscore[0];
        m_highScoreRank = own.rank, m_highScoreRankingPoint = own.point;
        m_highScoreRankingUntilNextRankPoint = own.nextPoint;
    }
    if (!reply.rankingTotal.empty()) {
        const auto& own = reply.rankingTotal[0];
        m_totalRank = own.rank, m_totalRankingPoint = own.point, m_untilNextRewardPoint = own.nextRewardPoint;
    }
}

bool NetTowerCache::IsDuringEvent() const {
    return m_IsExistsHomeIcon || (m_QuestOpList && GameClock::ServerNow() <= m_QuestOpList->eventEndDt);
}

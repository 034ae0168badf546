#pragma once
#include "features/events/EventStamina.h"
#include "framework/sys/Singleton.h"
#include "net/commands/Quest.h"
#include "net/commands/Tower.h"

// Keeps the tower event's last replies. Its stamina goes on recovering between them.
class NetTowerCache : public SingletonBehaviour<NetTowerCache> {
public:
    static void Create();
    void Update() override;

    void Renew(const NetQuestStartTowerBattle::DecodeData& reply);
    void Renew(const NetQuestEndTowerBattle::DecodeData& reply);
    void Renew(const NetTowerRecoveryTower::DecodeData& reply) { SetStamina(reply.stamina); }
    void Renew(const UserQuestOpList& quests) { m_QuestOpList = quests; }
    bool IsDuringEvent() const;

    PROPERTY(int32_t, eventStamina, m_Stamina.now)
    PROPERTY(int32_t, eventStaminaMax, m_Stamina.max)
    PROPERTY(DateTime, eventStaminaRecoverTime, m_Stamina.next)
    int32_t m_highScoreRank = 0, m_totalRank = 0;
    int64_t m_highScoreRankingPoint = 0, m_highScoreRankingUntilNextRankPoint = 0, m_totalRankingPoint = 0,
            m_untilNextRewardPoint = 0;
    std::optional<UserQuestOpList> m_QuestOpList;
    bool m_IsExistsHomeIcon = false;  // the home screen leads to it
    bool Loosed = false;              // the last battle was lost

private:
    void SetStamina(const ReplyList<reply::TowerStamina>& stamina);
    EventStamina m_Stamina;
};

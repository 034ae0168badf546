#pragma once
#include "framework/sys/Singleton.h"
#include "game/Stamina.h"
#include "net/CommandCom.h"
#include "net/commands/Quest.h"
#include "net/commands/Tower.h"

struct RankingPage;

// Keeps the tower event's last replies. Its stamina goes on recovering between them.
class NetTowerCache : public SingletonBehaviour<NetTowerCache> {
public:
    ENUM(RANKING_TYPE, TOTAL, HISCORE);
    ENUM(QUEST_DIFFICULTY, NORMAL, HARD);
    using EventList = NetTowerGetTowerEventList::DecodeData;
    static void Create();
    void Update() override;
    void OnPause(bool paused) override;

    void Renew(const EventList& reply);
    void Renew(const UserQuestOpList& quests);
    void Renew(const NetQuestStartTowerBattle::DecodeData& reply) { SetStamina(reply.stamina); }
    void Renew(const NetQuestEndTowerBattle::DecodeData& reply);
    void Renew(const NetTowerRecoveryTower::DecodeData& reply) { SetStamina(reply.stamina); }
    void Renew(const NetTowerGetTowerRankingRewardList::DecodeData& reply);
    void Renew(int32_t type, const RankingPage& page);  // the player's own place on it

    // Its quest as the server tells it, or none.
    const UQstList* Quest(int32_t difficulty) const;
    const UQstFldList* Folder() const;
    int32_t GetQuestCost(int32_t difficulty) const;
    bool CouldSally(int32_t difficulty) const;  // the chosen deck has a leader, and the stamina is enough
    bool IsDuringEvent() const;

    int32_t GetRankByType(int32_t type) const;
    int64_t GetRankingPointByType(int32_t type) const;
    int64_t GetHighScoreRankingUntilNextRankPoint() const {
        return std::max<int64_t>(m_highScoreRankingUntilNextRankPoint, 0);
    }
    std::string eventStaminaRecoverTimeStr() const;

    PROPERTY(int32_t, eventStamina, m_Stamina.now)
    PROPERTY(int32_t, eventStaminaMax, m_Stamina.max)
    PROPERTY(DateTime, eventStaminaRecoverTime, m_Stamina.next)
    ReplyList<reply::RankReward> m_HighScoreRankingRewardList, m_RankingRewardList;
    ReplyList<TowerFirstArrivalRewardsList> m_FirstComeRewardList;  // the highest first
    ReplyList<RaidArrivalRewardsList> m_ArrivalRewardList;
    int32_t m_highScoreRank = 0, m_totalRank = 0;
    int64_t m_highScoreRankingPoint = 0, m_highScoreRankingUntilNextRankPoint = 0, m_totalRankingPoint = 0,
            m_untilNextRewardPoint = 0;
    std::optional<UserQuestOpList> m_QuestOpList;
    bool m_IsExistsHomeIcon = false;  // the home screen leads to it
    bool Loosed = false;              // the last battle was lost
    // The last fight is to be tried again: the tower's screen opens its window.
    bool OpenDeckNormal = false, OpenDeckHard = false;

private:
    void SetStamina(const ReplyList<reply::TowerStamina>& stamina);
    template <class Reply>
    void SetOwnRanks(const Reply& reply);
    void SetFirstComers(ReplyList<TowerFirstArrivalRewardsList> rewards);
    Stamina m_Stamina;
};

// Asks for them; the cache has the answer before onSucceeded runs. That the event has gone is said by its own screen.
template <class C>
class NetTowerComBase : public CommandCom<C> {
public:
    explicit NetTowerComBase(typename C::Keys keys = {}) : CommandCom<C>(std::move(keys)) {
        this->m_TellsRefusal = false;
    }

protected:
    void OnSucceeded() override {
        if (auto* cache = NetTowerCache::Instance()) cache->Renew(this->m_DecodeData);
        CommandCom<C>::OnSucceeded();
    }
};
using NetTowerGetEventListCom = NetTowerComBase<NetTowerGetTowerEventList>;
using NetTowerGetRankingRewardCom = NetTowerComBase<NetTowerGetTowerRankingRewardList>;

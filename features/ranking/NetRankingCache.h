#pragma once
#include "features/events/MenuEventStack.h"
#include "framework/sys/Singleton.h"
#include "net/CommandCom.h"
#include "net/commands/Assault.h"
#include "net/commands/EventCommon.h"

struct RankingPage;

// The rewards of the running event's ranking and how far the player is, for the screens that show them.
class NetRankingCache : public SingletonBehaviour<NetRankingCache> {
public:
    using Reply = NetEventCommonGetRewardList::DecodeData;
    static void Create();
    void Renew(const Reply& reply);
    void Renew(const NetAssaultGetReward::DecodeData& reply);  // guilds have no rewards there
    void Renew(const RankingPage& guildMembers);               // they carry how the guild stands

    PROPERTY(const ReplyList<reply::RankReward>&, rankingRewardList, m_rankingRewardList)
    PROPERTY(const ReplyList<RaidArrivalRewardsList>&, arrivalRewardList, m_arrivalRewardList)
    PROPERTY(const ReplyList<RaidArrivalRewardsList>&, guildArrivalRewardList, m_guildArrivalRewardList)
    ReplyList<reply::RankReward> m_rankingRewardList;
    ReplyList<RaidArrivalRewardsList> m_arrivalRewardList, m_guildArrivalRewardList;
    int32_t m_achieveClearCount = 0, m_achieveRewardCount = 0, m_achieveCount = 0, m_rank = 0;
    int64_t m_point = 0, m_guildRank = 0, m_guildPoint = 0;
    ReplyList<reply::ArrivalReward> m_eventArrivalRewardList;  // reached with the last quest
};

// Asks for them; the cache has them before onSucceeded runs.
class NetEventCommonGetRewardCom : public CommandCom<NetEventCommonGetRewardList> {
public:
    using eNetEventKind = MenuEventStack::eNetEventKind;
    void InitializeByNetEventKind(eNetEventKind eventKind) { m_Keys.event_kind = eventKind; }

protected:
    void OnSucceeded() override;
};

class NetAssaultGetRewardCom : public CommandCom<NetAssaultGetReward> {
protected:
    void OnSucceeded() override;
};

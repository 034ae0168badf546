#include "features/ranking/RankingPage.h"

#include <algorithm>

#include "data/GameClock.h"
#include "features/events/NetTowerCache.h"
#include "net/ComStack.h"
#include "net/CommandCom.h"
#include "net/commands/Assault.h"
#include "net/commands/Dispute.h"
#include "net/commands/EventCommon.h"
#include "net/commands/Raid.h"
#include "net/commands/Tower.h"

using Kind = RankingQuery::eRankingType;
using Get = RankingQuery::eGetType;

int32_t RankingPage::Find(int64_t id) const {
    const auto found = std::ranges::find(Ranking, id, &Row::Id);
    return found == Ranking.end() ? -1 : static_cast<int32_t>(found - Ranking.begin());
}
bool RankingPage::isEndEvent() const { return GameClock::ServerNow() > EndDt; }

namespace {
RankingPage::Row MakeRow(const auto& row) {
    RankingPage::Row made{.Rank = row.pointRank, .TotalPoint = row.eventPoint, .CharaID = row.leaderCharaList.mCharaId};
    if constexpr (requires { row.guildId; }) {
        made.Id = row.guildId, made.Name = row.guildName, made.BossName = row.userName, made.EmblemID = row.emblemId;
        made.EventWinCount = row.eventVictory, made.EventLoseCount = row.eventDefeat, made.HonorData = row.honorData;
    } else {
        made.Id = row.userId, made.Name = row.userName, made.PlateId = row.eventPlateId;
        made.VipOverlapNum = static_cast<int32_t>(row.vipIdList.size());
    }
    if constexpr (requires { row.tournamentStatus; }) made.TournamentStatus = row.tournamentStatus;
    return made;
}

RankingPagePtr MakePage(const auto& reply) {
    auto page = std::make_shared<RankingPage>();
    page->TopNo = reply.number, page->MaxNo = std::max(reply.numberMax, 1);
    page->StartDt = reply.startDt, page->EndDt = reply.endDt;
    if constexpr (requires { reply.myPointRank; })
        page->myPointRank = reply.myPointRank, page->myEventPoint = reply.myEventPoint;
    else
        page->myPointRank = reply.myGuildMemberRank, page->myEventPoint = reply.myGuildTotalPoint;
    if constexpr (requires { reply.nextRewardPoint; }) page->NextRewardPoint = reply.nextRewardPoint;
    if constexpr (requires { reply.myGuildId; }) page->myGuildId = reply.myGuildId;
    if constexpr (requires { reply.leagueZone; }) page->LeagueZone = reply.leagueZone;
    if constexpr (requires { reply.gvgRank; }) {
        page->gvgRank = reply.gvgRank;
        page->upStartRank = reply.upStartRank, page->upEndRank = reply.upEndRank;
        page->downStartRank = reply.downStartRank, page->downEndRank = reply.downEndRank;
    }
    if constexpr (requires { reply.killList; })
        for (auto& kill : reply.killList)
            if (kill.rarity > 0 && kill.rarity < RankingPage::eRarity::NUM) page->KillCount[kill.rarity] = kill.count;
    for (auto& row : reply.rankingList) page->Ranking.push_back(MakeRow(row));
    return page;
}

template <class C>
class PageCom : public CommandCom<C> {
public:
    PageCom(typename C::Keys keys, RankingQuery::Done done) : CommandCom<C>(std::move(keys)) {
        this->onSucceeded = [done](auto& reply) { done(MakePage(reply)); };
        this->onFailed = [done] { done({}); };
        this->m_TellsRefusal = false;  // the screen does
    }
};
template <class C>
Ptr<ComBase> Make(typename C::Keys keys, RankingQuery::Done done) {
    return New<PageCom<C>>(std::move(keys), std::move(done));
}
}  // namespace

int16_t RankingQuery::EventKind(eRankingType kind) {
    constexpr std::pair<int32_t, int16_t> KINDS[] = {
        {Kind::ASSAULT, 4}, {Kind::SCRATCH, 3}, {Kind::CIRCLING, 6}, {Kind::LEVEL_UP, 1}, {Kind::SCOUT_ARENA, 8}};
    const auto* found = std::ranges::find(KINDS, kind, &std::pair<int32_t, int16_t>::first);
    return found == std::end(KINDS) ? int16_t{0} : found->second;
}

Ptr<ComBase> RankingQuery::Com(Done done) const {
    const auto get = static_cast<int16_t>(type), part = static_cast<int16_t>(group), range = int16_t{month};
    const int16_t event = EventKind(kind);
    const bool byNumber = type == Get::NUMBER;
    switch (kind) {
        case Kind::GVG:
            if (byNumber) return Make<NetDisputeGetDisputeRankingNumber>({number, part, range}, done);
            return Make<NetDisputeGetDisputeRankingType>({get, part, range}, done);
        case Kind::GVG_WAR:
            if (byNumber) return Make<NetDisputeGetUnityRankingNumber>({number, part}, done);
            return Make<NetDisputeGetUnityRankingType>({get, part}, done);
        case Kind::RAID:
            if (byNumber) return Make<NetRaidGetRaidRankingNumber>({number}, done);
            return Make<NetRaidGetRaidRankingType>({get}, done);
        case Kind::TOWER:
            done = [done, kept = group](RankingPagePtr page) {
                if (auto* cache = page ? NetTowerCache::Instance() : nullptr) cache->Renew(kept, *page);
                done(std::move(page));
            };
            if (byNumber) return Make<NetTowerGetTowerRankingNumber>({number, group}, done);
            return Make<NetTowerGetTowerRankingType>({get, group}, done);
        case Kind::ASSAULT:  // its first page is that of any event
            if (byNumber) return Make<NetAssaultGetRankingNumber>({number, event}, done);
            if (type != Get::TOP) return Make<NetAssaultGetRankingType>({get, event}, done);
            break;
        default:
            break;
    }
    if (type == Get::GUILD_MEMBER) return Make<NetEventCommonGetGuildMemberRanking>({event}, done);
    if (byNumber) return Make<NetEventCommonGetRankingNumber>({number, event}, done);
    return Make<NetEventCommonGetRankingType>({get, event}, done);
}

void RankingQuery::Ask(Done done) const {
    if (MenuMan::FindStackType<ComStack>()) return;  // pressed twice
    auto answer = std::make_shared<std::optional<RankingPagePtr>>();
    auto com = Com([answer](RankingPagePtr page) { *answer = std::move(page); });
    MenuMan::MenuStackPush(New<ComStack>(com, [answer, done = std::move(done)] {
        if (*answer) done(**answer);
    }));
}

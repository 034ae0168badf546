#include "features/events/NetTowerCache.h"

#include <algorithm>

#include "data/GameDefine.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerRaidCorps.h"
#include "features/events/tower/MenuEventTower.h"
#include "features/ranking/RankingPage.h"
#include "features/shop/MenuMiniShop.h"
#include "framework/screen/MenuMan.h"

void NetTowerCache::Create() { MakeKept("NetTowerCache"); }

void NetTowerCache::Update() { m_Stamina.Recover(GameDefine::TowerStaminaRecoverySec()); }

// What others have done meanwhile; a purchase makes the application pause, too.
void NetTowerCache::OnPause(bool paused) {
    if (!paused && !MenuMan::FindStackType<MenuMiniShopStack>()) MenuEventTower::Reload();
}

// --- What the server has told

void NetTowerCache::SetStamina(const ReplyList<reply::TowerStamina>& stamina) {
    const auto now = stamina.empty() ? reply::TowerStamina() : stamina[0];
    m_Stamina = {now.towerPoint, now.towerPointMax, now.towerPointUpdDt};
    Update();
}

template <class Reply>
void NetTowerCache::SetOwnRanks(const Reply& reply) {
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
void NetTowerCache::SetFirstComers(ReplyList<TowerFirstArrivalRewardsList> rewards) {
    std::ranges::stable_sort(rewards, std::greater(), &TowerFirstArrivalRewardsList::point);
    m_FirstComeRewardList = std::move(rewards);
}

void NetTowerCache::Renew(const EventList& reply) {
    m_RankingRewardList = reply.rankingTotalRewardList, m_HighScoreRankingRewardList = reply.rankingHiscoreRewardList;
    m_ArrivalRewardList = reply.arrivalRewardList;
    SetFirstComers(reply.firstArrivalRewardList);
    if (!reply.stamina.empty()) SetStamina(reply.stamina);
    SetOwnRanks(reply);
    GameUser::TowerCorps().SetCorps(reply.corpsList);
}
void NetTowerCache::Renew(const UserQuestOpList& quests) {
    m_QuestOpList = quests;
    if (quests.towerData.empty()) return;
    m_Stamina.now = quests.towerData[0].tower_point, m_Stamina.max = quests.towerData[0].tower_point_max;
    Update();
}
void NetTowerCache::Renew(const NetQuestEndTowerBattle::DecodeData& reply) {
    if (!reply.stamina.empty()) SetStamina(reply.stamina);
    SetOwnRanks(reply);
}
void NetTowerCache::Renew(const NetTowerGetTowerRankingRewardList::DecodeData& reply) {
    SetFirstComers(reply.firstArrivalRewardList);
}
void NetTowerCache::Renew(int32_t type, const RankingPage& page) {
    (type == RANKING_TYPE::TOTAL ? m_totalRank : m_highScoreRank) = static_cast<int32_t>(page.myPointRank);
    (type == RANKING_TYPE::TOTAL ? m_totalRankingPoint : m_highScoreRankingPoint) = page.myEventPoint;
}

// --- What follows from it

const UQstFldList* NetTowerCache::Folder() const {
    return m_QuestOpList && !m_QuestOpList->uQstFldList.empty() ? &m_QuestOpList->uQstFldList[0] : nullptr;
}
const UQstList* NetTowerCache::Quest(int32_t difficulty) const {
    if (!Folder()) return nullptr;
    auto& quests = Folder()->uQstList;
    const auto quest = std::ranges::find(quests, difficulty, &UQstList::difficulty);
    return quest == quests.end() ? nullptr : &*quest;
}
int32_t NetTowerCache::GetQuestCost(int32_t difficulty) const {
    const auto* quest = Quest(difficulty);
    return quest ? quest->cost : 0;
}
bool NetTowerCache::CouldSally(int32_t difficulty) const {
    auto& decks = GameUser::TowerCorps().m_CorpsList;
    const auto chosen = static_cast<size_t>(GameUser::m_SelectTowerCorpsNo);
    return Quest(difficulty) && eventStamina() >= GetQuestCost(difficulty) && chosen < decks.size() &&
           decks[chosen].isSallyEnable();
}

int32_t NetTowerCache::GetRankByType(int32_t type) const {
    return type == RANKING_TYPE::HISCORE ? m_highScoreRank : type == RANKING_TYPE::TOTAL ? m_totalRank : 0;
}
int64_t NetTowerCache::GetRankingPointByType(int32_t type) const {
    return type == RANKING_TYPE::HISCORE ? m_highScoreRankingPoint
           : type == RANKING_TYPE::TOTAL ? m_totalRankingPoint
                                         : 0;
}
std::string NetTowerCache::eventStaminaRecoverTimeStr() const {
    return m_Stamina.max >= 1 && m_Stamina.now >= m_Stamina.max ? "" : m_Stamina.RestText();
}
bool NetTowerCache::IsDuringEvent() const {
    return m_IsExistsHomeIcon || (m_QuestOpList && GameClock::ServerNow() <= m_QuestOpList->eventEndDt);
}

#include <gtest/gtest.h>

#include "battle/menu/TowerEventTotalResultWindow.h"
#include "engine/scene/SceneObject.h"
#include "features/events/NetTowerCache.h"

namespace {
struct TowerCache : testing::Test {
    TowerCache() : cache(*SceneObject::Create("tower")->Add<NetTowerCache>()) {}
    ~TowerCache() override { cache.Owner()->Destroy(); }
    static UserQuestOpList Event(std::initializer_list<std::pair<int32_t, int32_t>> quests) {
        UserQuestOpList event;
        event.uQstFldList.emplace_back();
        for (auto [difficulty, cost] : quests) {
            UQstList quest;
            quest.difficulty = difficulty, quest.cost = cost;
            event.uQstFldList[0].uQstList.push_back(quest);
        }
        return event;
    }
    NetTowerCache& cache;
};

TEST_F(TowerCache, KnowsEachFightByItsDifficulty) {
    EXPECT_EQ(cache.GetQuestCost(0), 0);
    cache.Renew(Event({{1, 20}, {0, 10}}));  // the newest first
    EXPECT_EQ(cache.GetQuestCost(0), 10);
    EXPECT_EQ(cache.GetQuestCost(1), 20);
    cache.Renew(Event({{0, 10}}));
    EXPECT_EQ(cache.Quest(1), nullptr);
    EXPECT_FALSE(cache.CouldSally(1)) << "no fight, whatever its strength";
}

TEST_F(TowerCache, KeepsWhatAReplyLeavesOut) {
    auto event = Event({{0, 10}});
    event.towerData.emplace_back();
    event.towerData[0].tower_point = 3, event.towerData[0].tower_point_max = 5;
    cache.Renew(event);
    EXPECT_EQ(cache.eventStamina(), 3);
    NetTowerCache::EventList reply;
    reply.rankingHiscore.emplace_back();
    reply.rankingHiscore[0].rank = 7, reply.rankingHiscore[0].nextPoint = -20;
    for (int64_t point : {100, 300, 200}) {
        reply.firstArrivalRewardList.emplace_back();
        reply.firstArrivalRewardList.back().point = point;
    }
    cache.Renew(reply);
    EXPECT_EQ(cache.eventStamina(), 3);
    EXPECT_EQ(cache.GetRankByType(NetTowerCache::RANKING_TYPE::HISCORE), 7);
    EXPECT_EQ(cache.GetHighScoreRankingUntilNextRankPoint(), 0);
    EXPECT_EQ(cache.m_FirstComeRewardList[0].point, 300);
    EXPECT_EQ(cache.m_FirstComeRewardList[2].point, 100);
}

TEST(TowerLadder, PutsAScoreBetweenItsRanks) {
    using Res = TowerEventTotalResultWindowRes;
    const std::vector<Res::Step> ladder = {{0, 1000}, {1, 2000}, {2, 4000}};
    const struct {
        int64_t score;
        int32_t from;
        float height;
    } cases[] = {{500, 0, 0},       {1000, 0, 0},     {1500, 0, 54.5f}, {2000, 1, 0},
                 {1500, 1, -54.5f}, {3000, 1, 54.5f}, {4000, 2, 54.5f}, {9000, 2, 54.5f}};
    for (auto& one : cases) EXPECT_FLOAT_EQ(Res::HeightOf(ladder, one.score, one.from), one.height) << one.score;
    EXPECT_EQ(Res::GetRankString(7), "s");
    EXPECT_EQ(Res::GetRankString(8), "");
}
}  // namespace

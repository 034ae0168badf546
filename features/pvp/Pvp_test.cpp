#include <gtest/gtest.h>

#include "data/player/GameUser.h"
#include "features/pvp/InterceptLogWindow.h"
#include "features/pvp/PvPMgr.h"
#include "features/pvp/PvpResult.h"
#include "game/GameClock.h"

TEST(Arena, PointsRefill) {
    ArenaState arena;
    const DateTime now = GameClock::ServerNow();
    arena.SetCost(3, 5, now.AddSeconds(-10), 60);
    EXPECT_EQ(arena.m_CostRecoveryTime, now.AddSeconds(50));
    EXPECT_FALSE(arena.ContCost(60));
    arena.SetCost(3, 5, now.AddSeconds(-130), 60);
    EXPECT_TRUE(arena.ContCost(60));
    EXPECT_TRUE(arena.ContCost(60)) << "the second one is due, too";
    EXPECT_FALSE(arena.ContCost(60)) << "it is full";
    EXPECT_EQ(arena.m_BattleCost, 5);
    EXPECT_EQ(arena.m_CostRecoveryTime, DateTime());
    arena.SetCost(3, 5, now.AddSeconds(-10), 0);
    EXPECT_FALSE(arena.ContCost(0)) << "without a pace nothing comes";
}

TEST(Arena, DecksGoRound) {
    PvPMgr arena;
    arena.SetSelectDeckNo(0);
    EXPECT_EQ(arena.AddSelectDeckNo(-1), 4);
    EXPECT_EQ(arena.AddSelectDeckNo(1), 0);
    EXPECT_EQ(arena.GetLeadeSpineId(), 0) << "nobody leads an empty deck";
}

TEST(Arena, ChainBonuses) {
    ReplyList<PvpAtkBonusList> bonuses;
    auto& attack = bonuses.emplace_back();
    attack.type = 0, attack.bonusValue = 12;
    EXPECT_EQ(PvpResultMenu::GetBonusRate(0, bonuses), 12);
    EXPECT_EQ(PvpResultMenu::GetBonusRate(1, bonuses), 0);
}

TEST(Arena, FiguresCountUp) {
    int32_t shown = 0, ends = 0;
    PvpResultMenu::CountUp points{10, 30, [&](int32_t now) { shown = now; }, [&] { ++ends; }};
    EXPECT_FALSE(points.Step(0.5f));
    EXPECT_EQ(shown, 20);
    EXPECT_TRUE(points.Step(0.6f));
    points.End();
    EXPECT_EQ(shown, 30);
    EXPECT_EQ(ends, 1);
}

TEST(Arena, PagesOfTheLog) {
    using Type = RankingRow::eType;
    NetScoutArenaGetDefenseLog::DecodeData reply;
    reply.number = 2, reply.numberMax = 3;
    reply.interceptLogList.resize(2);
    const auto page = ArenaLogPage::Of(reply);
    const std::vector<RankingRow> rows{
        {Type::PREV_ARROW, 1}, {Type::ENTRY, 0}, {Type::ENTRY, 1}, {Type::NEXT_ARROW, 3}};
    EXPECT_EQ(page.rows, rows);
}

#include <gtest/gtest.h>

#include "data/master/GameParam.h"
#include "features/legion/LegionPtPayGauge.h"
#include "features/legion/LegionRankingMenu.h"
#include "framework/util/TimeLerpManager.h"

namespace {
// Positions that begin with 0, 20 and 10 000 points.
void SetPositions() {
    GameParam::ParamLegionLoveLevelBuf().assign(3, {});
    for (auto [i, points] : {std::pair{0, 0}, {1, 20}, {2, 10'000}}) {
        auto& position = GameParam::ParamLegionLoveLevelBuf()[static_cast<size_t>(i)];
        position.m_Level = i + 1, position.m_NextExp = points, position.m_PositionName = "p" + std::to_string(i + 1);
    }
}
}  // namespace

TEST(Legion, PointsFillTheGaugeUpToTheTop) {
    SetPositions();
    for (const bool fast : {false, true}) {
        LegionPtPayGauge gauge;
        gauge.Start(1, 5);
        std::vector<int32_t> reached;
        int32_t steps = 0;
        int64_t points = 12'000;
        for (; points > 0 && steps < 1000; ++steps) {
            const int64_t before = points;
            points = gauge.Fill(points, fast);
            EXPECT_LT(points, before) << "a small position takes a point a step at least";
            if (gauge.IsReached()) reached.push_back(gauge.Level());
        }
        EXPECT_EQ(reached, (std::vector<int32_t>{2, 3})) << fast;
        EXPECT_LE(steps, fast ? 2 : 80);
        EXPECT_TRUE(gauge.IsTop());
        EXPECT_EQ(gauge.NeedExp(), 0);
    }
    EXPECT_EQ(LegionMgr::GetPositionName(2), "p2") << "only the highest is called after the legion";
    EXPECT_EQ(LegionMgr::GetPositionName(9), "");
}

TEST(Legion, RankingHasArrowsWhereMorePagesAre) {
    using Cell = LegionRankingCell;
    const auto cells = [](LegionRankingTypes::Page page) {
        std::string row;
        for (int32_t i = 0; i < page.rows + page.HasPrev() + page.HasNext(); ++i)
            row += "^-v"[Cell::TypeOf(page, i) == Cell::CellType::PREV_ARROW ? 0
                         : Cell::TypeOf(page, i) == Cell::CellType::RANKING  ? 1
                                                                             : 2];
        return row;
    };
    EXPECT_EQ(cells({1, 3, 3}), "---");
    EXPECT_EQ(cells({1, 9, 3}), "---v");
    EXPECT_EQ(cells({4, 9, 3}), "^---v");
    EXPECT_EQ(cells({7, 9, 3}), "^---");
    EXPECT_EQ(cells({1, 0, 0}), "");
    EXPECT_EQ((LegionRankingTypes::Page{2, 9, 3}.Prev()), 1);
}

TEST(TimeLerpManager, EndsWithItsGoal) {
    TimeLerpManager lerps;
    std::vector<float> heard;
    lerps.Add([&](float value) { heard.push_back(value); }, 1, 3, 1);
    lerps.Add([&](float value) { lerps.Add([&](float last) { heard.push_back(last); }, 0, value, 0); }, 0, 9, 0.1f);
    for (int i = 0; i < 3; ++i) lerps.Update(0.5f);
    EXPECT_EQ(heard, (std::vector<float>{2, 9, 3}));
}

#include "features/ranking/RankingRows.h"
#include "features/ranking/RankingKinds.h"

#include <gtest/gtest.h>

#include <numeric>

namespace {
using Type = RankingRow::eType;
using Places = std::vector<std::pair<int32_t, int32_t>>;  // which row, and what it is or where it leads

RankingBars Bars(int32_t first, int32_t count, int32_t up, int32_t down) {
    std::vector<int32_t> ranks(count);
    std::iota(ranks.begin(), ranks.end(), first);
    return RankingBars::Find(ranks, up, down);
}
Places Special(const std::vector<RankingRow>& rows) {
    Places places;
    for (size_t i = 0; i < rows.size(); ++i)
        if (rows[i].type != Type::ENTRY) places.emplace_back(i, rows[i].type);
    return places;
}

TEST(RankingRows, HaveBarsWhereGuildsRiseAndFall) {
    const auto first = RankingRows(30, 1, 30, 30, Bars(1, 30, 3, 28));
    EXPECT_EQ(first.size(), 32u);
    EXPECT_EQ(Special(first), (Places{{3, Type::UP_RANK_BAR}, {28, Type::DOWN_RANK_BAR}}));
    const auto second = RankingRows(30, 31, 100, 30, Bars(31, 30, 33, 58));
    EXPECT_EQ(
        Special(second),
        (Places{{0, Type::PREV_ARROW}, {4, Type::UP_RANK_BAR}, {29, Type::DOWN_RANK_BAR}, {33, Type::NEXT_ARROW}}));
    EXPECT_EQ(Special(RankingRows(10, 31, 40, 30, Bars(31, 10, 30, 0))),
              (Places{{0, Type::PREV_ARROW}, {1, Type::UP_RANK_BAR}}))
        << "the last that rises ends the page before";
    EXPECT_EQ(Special(RankingRows(10, 1, 90, 10, Bars(1, 10, 0, 11))),
              (Places{{10, Type::DOWN_RANK_BAR}, {11, Type::NEXT_ARROW}}));
}

TEST(RankingRows, LeadToThePagesAround) {
    const struct {
        int32_t top, most, before, after;  // -1: none
    } pages[] = {{1, 20, -1, -1}, {1, 21, -1, 21}, {20, 30, 1, -1}, {21, 41, 1, 41}, {41, 50, 21, -1}};
    for (auto& page : pages) {
        const auto rows = RankingRows(3, page.top, page.most, 20);
        EXPECT_EQ(rows.front().type == Type::PREV_ARROW ? rows.front().value : -1, page.before) << page.top;
        EXPECT_EQ(rows.back().type == Type::NEXT_ARROW ? rows.back().value : -1, page.after) << page.top;
    }
    EXPECT_EQ(RankingRows(3, 21, 100).size(), 3u) << "a list without pages";
}
// The guilds' classes stand on two sheets; the months are of the whole ranking only.
TEST(RankingKind, GuildClassesStandByThemselves) {
    const auto &week = RankingKind::OfGuildClasses(), &all = RankingKind::Of(RankingKind::eRankingType::GVG);
    ASSERT_EQ(week.screens.size(), 2u);
    EXPECT_EQ(week.screens[0].tabs.size(), all.screens[0].tabs.size());
    EXPECT_EQ(week.screens[1].tabs[0].list, RankingTab::eList::GUILD_CLASS);
    for (auto& screen : week.screens) EXPECT_FALSE(screen.month);
}
}  // namespace

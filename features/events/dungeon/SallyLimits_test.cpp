#include "features/events/dungeon/SallyLimits.h"

#include <gtest/gtest.h>

#include "features/events/dungeon/BattleDungeonScreens.h"

namespace {
// Of type 2, who attacks, a man, of rarity 3.
const SallyLimits::Member MEMBER{{2, 0, 0, 3}, 40, 17};

ChalSallyLimitList Limit(int32_t kind, int32_t val1, int32_t val2 = 0, std::vector<int32_t> charas = {}) {
    ChalSallyLimitList limit;
    limit.kind = kind, limit.val1 = val1, limit.val2 = val2, limit.name = "limit " + std::to_string(kind);
    limit.chalCharaList.assign(charas.begin(), charas.end());
    return limit;
}
}  // namespace

TEST(SallyLimits, WhoCanGoAtAll) {
    const struct {
        int32_t kind, fits, fails;
    } rows[] = {{3, 2, 1}, {6, 0, 1}, {9, 0, 1}, {12, 3, 4}, {13, 40, 41}, {14, 40, 39}, {15, 40, 41}};
    for (auto& row : rows) {
        EXPECT_TRUE(SallyLimits::IsAllowed({Limit(row.kind, row.fits)}, MEMBER)) << row.kind;
        EXPECT_FALSE(SallyLimits::IsAllowed({Limit(row.kind, row.fails)}, MEMBER)) << row.kind;
    }
    EXPECT_TRUE(SallyLimits::IsAllowed({Limit(18, 0, 0, {16, 17})}, MEMBER));
    EXPECT_FALSE(SallyLimits::IsAllowed({Limit(18, 0, 0, {16})}, MEMBER));
    EXPECT_TRUE(SallyLimits::IsAllowed({Limit(1, 5, 1), Limit(19, 5), Limit(0, 5)}, MEMBER)) << "counted, or unknown";
}

TEST(SallyLimits, HowManyGo) {
    const std::vector<SallyLimits::Member> two{MEMBER, {{1, 1, 1, 3}, 1, 18}};
    const struct { int32_t kind, val1; } rows[] = {{1, 2}, {4, 0}, {7, 0}, {10, 4}, {16, 0}};
    for (auto& row : rows) {
        const int32_t count = row.kind == 10 ? 0 : 1;
        const auto least = [&](int32_t members) { return Limit(row.kind, row.val1, members, {17}); };
        const auto most = [&](int32_t members) { return Limit(row.kind + 1, row.val1, members, {17}); };
        EXPECT_EQ(SallyLimits::Errors({least(count), most(count)}, two), "") << row.kind;
        EXPECT_EQ(SallyLimits::Errors({least(count + 1)}, two), "limit " + std::to_string(row.kind) + "\n");
        EXPECT_EQ(SallyLimits::Errors({most(0)}, two).empty(), count == 0) << row.kind;
    }
}

TEST(DungeonFloor, ThePawnHopsOver) {
    using Floor = BattleDungeonForm_Dungeon;
    EXPECT_EQ(Floor::PawnPlace(0), Vec2(0, 0));
    EXPECT_EQ(Floor::PawnPlace(1), Vec2(50, 0));
    EXPECT_GT(Floor::PawnPlace(0.5f).y, 50);
}

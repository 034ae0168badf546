#include "features/dispatch/DispatchTown.h"

#include <gtest/gtest.h>

#include "data/master/ParamArea.h"
#include "features/dispatch/DispatchResults.h"

using namespace DispatchTown;

TEST(DispatchTown, ReturnsCostWhatTheServerReckons) {
    for (auto [minutes, off, price] :
         {std::tuple{600, 0, 10}, {600, 10, 8}, {600, 20, 8}, {600, 30, 6}, {600, 90, 5}, {90, 0, 2}, {1, 0, 1}})
        EXPECT_EQ(ReturnPrice(minutes, 60, off, 50), price) << minutes << " minutes, " << off << " % off";
    EXPECT_EQ(ReturnPrice(600, 0, 0, 50), std::nullopt) << "the server names no price";
}

TEST(DispatchTown, RewardsStandInTheMiddle) {
    for (auto [count, first] : {std::pair{1, 12}, {2, 4}, {3, 11}, {7, 9}, {8, 1}})
        EXPECT_EQ(RewardPlace(0, count), first) << count;
}

TEST(DispatchTown, RanksFindTheNextThatGivesMore) {
    ParamArea area(1);
    for (int32_t rank = 1; rank <= 5; ++rank) {
        area.SetLvUpParam(rank, ParamArea::LVUP_NEED_FUNDS, rank * 100);
        area.SetLvUpParam(rank, ParamArea::LVUP_REWARD_GRADE, rank < 4 ? 1 : 12);
    }
    EXPECT_EQ(RankMax(area), 5);
    EXPECT_EQ(NextRank(area, 1, ParamArea::LVUP_REWARD_GRADE), 4);
    EXPECT_EQ(NextRank(area, 4, ParamArea::LVUP_REWARD_GRADE), 0);
    EXPECT_STREQ(GradeName(12), "SSS") << "no rank is above it";
}

TEST(DispatchTown, KnowsWhatTheLastReplyHeld) {
    auto& town = GameUser::Town();
    const auto area = [](int32_t id, int32_t open) {
        NetAreaGetDispatchList::sUserAreaList one;
        one.areaId = id, one.unlockFlg = open;
        one.storeList.resize(2);
        one.storeList[0].storeId = id * 10, one.storeList[1].storeId = id * 10 + 1;
        one.storeList[1].unlockFlg = 1;
        return one;
    };
    const auto party = [](int32_t id, int32_t status) {
        DispatchList one;
        one.areaId = id, one.status = status;
        return one;
    };
    TakeAreas({area(1, 1), area(2, 1), area(3, 0), area(4, 1)});
    town.SetDispatchCorp({party(4, Status::TROUBLE), party(3, Status::RETURN), party(2, Status::RETURN)});
    EXPECT_EQ(DueAreas(-1), (std::vector<int32_t>{2, 4})) << "the first has no party, the third is closed";
    EXPECT_EQ(DueAreas(4), (std::vector<int32_t>{4, 2}));
    EXPECT_EQ(FirstStore(*FindArea(2), 20), 21) << "the last one is closed by now";

    TakeAreas({area(2, 1)});
    EXPECT_EQ(FindArea(4), nullptr);
    EXPECT_EQ(StoresOf(*FindArea(2)).size(), 2u);
    EXPECT_FALSE(IsOver(*FindArea(2), DateTime(2030, 1, 1))) << "it has no end";
    town.SetClear();
}

TEST(DispatchTown, LongNamesAreCut) {
    EXPECT_EQ(DispatchRewardDetailCell::ShortName("一二三四五六七八九十"), "一二三四五六七八九十");
    EXPECT_EQ(DispatchRewardDetailCell::ShortName("一二三四五六七八九十百"), "一二三四五六七八九…");
}

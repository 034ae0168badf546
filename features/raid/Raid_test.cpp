#include <gtest/gtest.h>

#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/source/SampleData.h"
#include "features/raid/RaidRelief.h"
#include "features/raid/RaidResultMenu.h"
#include "features/raid/UtilRaid.h"
#include "game/Stamina.h"

namespace {
using Row = RaidResultForm::Row;
using Type = NetRaid::eRewardType;

TEST(Stamina, ComesBackInSteps) {
    const DateTime now = GameClock::ServerNow();
    Stamina stamina{10, 20, now.AddSeconds(-630)};
    stamina.Recover(180);
    EXPECT_EQ(stamina.now, 14) << "at once, and three times since";
    EXPECT_EQ(stamina.next, now.AddSeconds(90));
    stamina = {18, 20, now.AddSeconds(-9000)};
    stamina.Recover(180);
    EXPECT_EQ(stamina.now, 20);
    EXPECT_EQ(stamina.next, DateTime());
    stamina = {25, 20, now.AddSeconds(-9000)};
    stamina.Recover(180);
    EXPECT_EQ(stamina.now, 25) << "more than the most stays";
}

TEST(RaidRelief, NamesTheGroups) {
    const int16_t types[] = {1, 2, 4, 3, 5, 6, 7};  // members 1, followed 2, followers 4 and their sums
    for (int32_t mask = 1; mask <= 7; ++mask) EXPECT_EQ(RaidReliefForm::RescueType(mask), types[mask - 1]) << mask;
}

TEST(RaidResult, GroupsRewardsByTheirReason) {
    RaidResultList result;
    const auto add = [&](int32_t type, int32_t kind, int64_t value, int64_t count) {
        RaidRewardList reward;
        reward.rewardType = type, reward.kind = kind, reward.value = static_cast<int32_t>(value);
        reward.count = static_cast<int32_t>(count);
        result.raidRewardList.push_back(reward);
    };
    for (int i = 0; i < 6; ++i) add(Type::PARTICIPANT, eRewardKind::ITEM, 157, 10);
    add(Type::DISCOVERER, eRewardKind::ITEM, 8, 1);
    const auto rows = RaidResultForm::RewardRows(result);
    ASSERT_EQ(rows.size(), 5u);
    EXPECT_EQ(rows[0].rewardType, Type::DISCOVERER) << "first, whatever the server's order";
    EXPECT_EQ(rows[3].rewards.size(), Row::REWARDS_A_ROW);
    EXPECT_EQ(rows[4].rewards.size(), 1u);
    EXPECT_EQ(RaidResultForm::TotalPoint(result, 157), 60);
}

TEST(UtilRaid, SaysWhatARewardIs) {
    ReadSampleData();
    const auto text = [](int32_t kind, int32_t value, int32_t count) {
        RewardList reward;
        reward.kind = kind, reward.value = value, reward.count = count;
        return UtilRaid::GetRewardStr(reward);
    };
    EXPECT_EQ(text(eRewardKind::ITEM, 8, 30), GameParam::GetItemFromDataIdOrNull(8)->m_Name + "×30");
    EXPECT_TRUE(text(eRewardKind::MONEY, 0, 50000).ends_with("×5万銭")) << text(eRewardKind::MONEY, 0, 50000);
}
}  // namespace

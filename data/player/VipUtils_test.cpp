#include "data/player/VipUtils.h"

#include <gtest/gtest.h>

#include "data/GameClock.h"

TEST(VipPasses, RunUntilTheirLastMoment) {
    const DateTime now = GameClock::ServerNow();
    const auto effect = [&](int32_t pass, int32_t seconds, int32_t type) {
        VipEffectList one;
        one.vipId = pass, one.limitDt = now.AddSeconds(seconds), one.effectType = type;
        return one;
    };
    constexpr int32_t DAY = 86400;
    const VipUtils::Effects effects{effect(1, 3 * DAY + 600, 1), effect(1, 3 * DAY + 600, 2), effect(2, DAY + 600, 3),
                                    effect(3, -600, 4)};
    EXPECT_EQ(VipUtils::GetOverlapNum(effects), 2);
    EXPECT_EQ(VipUtils::GetOverlapDaysByVipId(effects, 1), 3);
    EXPECT_EQ(VipUtils::GetMinOverlapDays({}), -1);
    EXPECT_TRUE(VipUtils::IsVipEffectExpired(effects, 4));
    EXPECT_FALSE(VipUtils::IsVipEffectExpired(effects, 3));
    EXPECT_TRUE(VipUtils::IsActive(effects, 1));
    EXPECT_FALSE(VipUtils::IsActive(effects, 3));
    EXPECT_FALSE(VipUtils::IsActiveEffect(effects, 1, 3)) << "another pass has that effect";
    EXPECT_TRUE(VipUtils::HasQuestVipEffect(effects)) << "an ended effect stays until the list drops it";
    EXPECT_FALSE(VipUtils::HasVipCostDownEffect(effects));
}

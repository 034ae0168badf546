#include "features/home/HomeGetListAccess.h"

#include <gtest/gtest.h>

#include "data/GameClock.h"
#include "engine/base/Clock.h"

TEST(HomeList, BelongsToTheServersDayWhereverThePlayerIs) {
    Clock::Reset();
    Clock::FollowFrames(DateTime(2024, 1, 2, 12));
    {
        auto clock = New<GameClock>();
        const int64_t device = clock->m_ClientTimeZoneOffset.ticks / TimeSpan::SECOND;
        clock->SetServerTimeZoneOffset(device + 24 * 3600);
        EXPECT_EQ(HomeGetListAccess::Today() - GameClock::ServerNow().Date(), TimeSpan{TimeSpan::DAY});
    }
    FreeReleasedObjects();
    Clock::Reset();
}

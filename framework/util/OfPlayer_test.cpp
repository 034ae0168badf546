#include "framework/util/OfPlayer.h"

#include <gtest/gtest.h>

TEST(OfPlayer, IsUsedLikeTheValueAndForgottenAsAWhole) {
    struct Cache {
        OfPlayer<std::vector<int64_t>> cards;
        OfPlayer<std::optional<std::string>> name;
        OfPlayer<int32_t> corps = -1;
        OfPlayer<std::shared_ptr<Cache>> below;
    };
    static Cache cache;
    cache.cards = std::vector<int64_t>{3, 4}, cache.cards.push_back(5);
    cache.name = "Hana";
    ++cache.corps, cache.corps += 2;
    cache.below = std::make_shared<Cache>();
    cache.below->corps = 7;
    EXPECT_EQ(cache.cards.size() + static_cast<size_t>(cache.corps), 5u);
    ForgetPlayer();
    EXPECT_TRUE(cache.cards.empty());
    EXPECT_FALSE(cache.name || cache.below);
    EXPECT_EQ(cache.corps, -1);
    cache.cards = std::exchange(cache.cards, {});
    ForgetPlayer();  // those that ended meanwhile are not asked
}

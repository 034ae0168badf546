#include "battle/menu/BtlResultBoard.h"

#include <gtest/gtest.h>

#include "battle/GameBattle.h"
#include "battle/net/BtlResultStatus.h"

// The server's reply lists what characters of a running event have added behind the drops.
TEST(BtlResultBoard, AnEventsAdditionsAreShownWithWhatTheyAddTo) {
    using Res = BtlResUiResultBoardMain;
    using Item = BtlResultStatus::eRewardItem;
    auto row = [](int32_t kind, int32_t value, int32_t count, int32_t eventChara) {
        BtlResultStatus::Reward reward{};
        reward[Item::KIND] = kind, reward[Item::VALUE] = value, reward[Item::COUNT] = count;
        reward[Item::EVENT_CHARA] = eventChara;
        return reward;
    };
    constexpr int32_t TRAINING_POINT = 250, BOARD_POINT = 231;
    auto& scene = GameBattle::m_QuestListInt[GameBattle::eQuestInt::RETURN_SCENE];
    scene = GameBattle::eReturnScene::CIRCLING_EVENT;
    BtlResultStatus status;
    status.m_RewardList = {row(1, 16, 2, 0),
                           row(1, TRAINING_POINT, 5, 0),
                           row(1, BOARD_POINT, 7, 0),
                           row(1, 16, 3, 1),
                           row(1, 16, 4, 1),  // its drop has been added to already
                           row(2, 16, 9, 1),  // of another kind
                           row(1, TRAINING_POINT, 6, 1),
                           row(1, BOARD_POINT, 8, 1)};
    Res::Special special;
    auto rewards = Res::MergeRewards(status, special);
    scene = 0;
    std::vector<int32_t> counts;
    for (const auto& reward : rewards) counts.push_back(reward.count);
    EXPECT_EQ(counts, (std::vector<int32_t>{5, 11, 15, 4, 9}));
    EXPECT_EQ(special.num, 3);
    EXPECT_EQ(special.trainingPnt, 6);
    EXPECT_EQ(special.circlingPnt, 8);
}

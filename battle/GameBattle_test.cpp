#include "battle/GameBattle.h"

#include <gtest/gtest.h>

#include "battle/GameBattleData.h"
#include "battle/core/BtlCalcResultData.h"

using Int = GameBattle::eQuestInt;

TEST(GameBattle, EveryLaunchStartsFromAClearRecord) {
    GameBattle::SetParamFriend("lender", 5, 10, 2, 3000, 0, 3, 1);
    EXPECT_EQ(GameBattle::GetFriendParam(false).m_GuildFg + GameBattle::GetFriendParam(false).m_FriendFg, 2);
    GameBattle::SetParamBeforeBattle(7, 1, 2, 99, 3, 0, GameBattle::eReturnScene::STORY, "", 4, 0, {}, {1, 2, 3}, 0, 0);
    EXPECT_EQ(GameBattle::GetFriendParam(false).m_ReserveUserId, 99);
    EXPECT_EQ(GameBattle::GetFriendParam(false).m_CharaId, 5);
    EXPECT_EQ(GameBattle::m_QuestListInt[Int::COMP_REWARD_COUNT], 3);

    GameBattle::SetBtlAutoRepeat();  // this one
    GameBattle::SetParamBeforeDungeonBattle({4, 5});
    EXPECT_FALSE(GameBattle::m_BtlAutoRepeatFg);
    EXPECT_EQ(GameBattle::m_QuestListInt[Int::CORPS_NO], -1);
    EXPECT_EQ(GameBattle::m_QuestListInt[Int::RETURN_SCENE], -1);
    EXPECT_EQ(GameBattle::GetFriendParam(false).m_CharaId, 5);
    GameBattle::SetParamBeforeTowerBattle(7, 1, 2, 0);
    EXPECT_EQ(GameBattle::m_QuestListInt[Int::EVENT_TYPE], 7);
    EXPECT_EQ(GameBattle::GetFriendParam(false).m_CharaId, -1);
}

TEST(GameBattle, SuspendedBattlesAreReadWholeOrNotAtAll) {
    GameBattle::SetParamBeforeBattle(123456789012, 1, 2, -1, 3, 0, GameBattle::eReturnScene::STORY, "", 4, 0, {}, {}, 0,
                                     0);
    std::string text = "GameBattle[1,2," + GameBattle::GetSuspensionText();
    auto longs = GameBattle::m_QuestListLong;
    auto ints = GameBattle::m_QuestListInt;
    GameBattle::SetParamClear();
    ASSERT_TRUE(GameBattle::SetSuspensionText(text));
    EXPECT_EQ(GameBattle::m_QuestListLong, longs);
    EXPECT_EQ(GameBattle::m_QuestListInt, ints);

    auto changed = [&](int32_t item, int32_t value) {
        GameBattle::m_QuestListInt[item] = value;
        std::string damaged = GameBattle::GetSuspensionText();
        GameBattle::m_QuestListInt = ints;
        return damaged;
    };
    for (const auto& damaged :
         {std::string(), std::string("GameBattle["), text.substr(0, text.size() - 5), changed(Int::BATTLE_KIND, 9),
          changed(Int::CORPS_NO, 5), changed(Int::RETURN_SCENE, -2), std::string("GameBattle[1,x,")}) {
        EXPECT_FALSE(GameBattle::SetSuspensionText(damaged)) << damaged;
        EXPECT_EQ(GameBattle::m_QuestListInt, ints);
    }
}

TEST(GameBattle, ResultsComeFromTheBattle) {
    GameBattle::m_ResultData = std::make_shared<BtlCalcResultData>();
    auto& team = GameBattle::m_ResultData->m_TeamData[0];
    team.m_TotalDamage = 19, team.m_AttackNum = 3, team.m_SkillAttackNum = 2, team.m_HeatActionNum = 1;
    GameBattle::SetParamAfterAIGvGBattle();
    EXPECT_EQ(GameBattle::AIGvGBattleResultData->bonus, 1);
    EXPECT_EQ(GameBattle::AIGvGBattleResultData->chain, 6);
    GameBattle::m_ResultData.reset();
    GameBattle::SetParamAfterPvPBattle(eBattleResult::WIN);
    EXPECT_EQ(GameBattle::PvPBattleResultData->chain, 0);

    auto rewards = std::make_shared<std::vector<GameBattle::AchieveRewardList>>(2);
    GameBattle::SetAchieveRewardList(rewards);
    GameBattle::SetAchieveRewardList(GameBattle::m_AchieveRewardList);
    EXPECT_EQ(GameBattle::m_AchieveRewardList->size(), 2u);
}

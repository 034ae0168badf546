#include "features/home/UserItemAccess.h"

#include <gtest/gtest.h>

#include "data/player/GameUser.h"
#include "framework/screen/JobBase.h"

TEST(UserItems, AreUsedAndTheStockFollows) {
    auto use = New<UserItemUseUserItemCom>();
    int32_t went = 0;
    use->SetUseItemData(11, 2, 3, [&] { ++went; });  // of a type that says nothing
    use->SetEnable(true);
    for (int32_t i = 0; i < 8; ++i) {
        JobMan::ExecJob();
        if (i != 2) continue;
        auto& command = static_cast<NetUserItemUseUserItem&>(*use->m_Access->m_NetAccess);
        EXPECT_EQ(command.keys.itemId, 11);
        EXPECT_EQ(command.keys.count, 2);
        EXPECT_EQ(command.keys.useType, 3);
        command.data.commonList = std::vector<CommonList>(1);
        command.data.commonList[0].questPointMax = 110;
        command.m_ResultCode = 0;
        command.mIsCompleted = true;
    }
    EXPECT_TRUE(use->IsReady());
    EXPECT_EQ(went, 1);
    EXPECT_EQ(GameUser::m_MaxStamina, 110);
    GameUser::Clear();
    FreeReleasedObjects();
}

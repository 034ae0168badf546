/*
 * Checks that the jobs store a good reply and that a bad one leads to the error page. Run steps a
 * job, takes the command out of its access and writes the answer into it by hand. The results land
 * in static state, which the fixture's destructor resets for the next test.
 */
#include "net/CommonAccess.h"

#include <gtest/gtest.h>

#include "data/player/GameUser.h"
#include "data/player/ScoutArenaGameUser.h"
#include "framework/screen/JobBase.h"
#include "scenes/GameSceneBase.h"

namespace {
struct CommonAccess : testing::Test {
    ~CommonAccess() override {
        GameUser::Clear();
        ScoutArenaGameUser::SetUserEventCharaList(nullptr);
        GameSceneBase::SetErrorPage(0, "");
        GameSceneBase::SetErrorPageClear();
        FreeReleasedObjects();
    }
    // Steps the job; its command is answered after two frames.
    template <class C>
    C* Run(CommonAccessCom& job, std::function<void(C&)> reply, int32_t code = 0) {
        // The first step makes the access, the reply is put in after the third, and the other five
        // let the job find and apply it.
        job.SetEnable(true);
        Ptr<C> command;
        for (int32_t i = 0; i < 8; ++i) {
            JobMan::ExecJob();
            if (i != 2) continue;
            // The cast is unchecked: C must be the very command that the job's access makes.
            command = Ptr<C>(static_cast<C*>(job.m_Access->m_NetAccess.Get()));
            reply(*command);
            // Data and code must stand before the next step, which finds the command completed and
            // reads them.
            command->m_ResultCode = code;
            command->mIsCompleted = true;
        }
        return command;
    }
};
}  // namespace

TEST_F(CommonAccess, RefreshesThePlayersState) {
    auto stones = New<GameCharacterChargeCharacterMaxAccessCom>();
    int32_t ended = 0;
    stones->ComEndFunc = [&] { ++ended; };
    Run<NetCharacterChargeCharacterMax>(*stones, [](auto& command) {
        command.data.magicStoneFree = 7;
        command.data.magicStoneCharge = 8;
        command.data.maxCharacterCount = 90;
    });
    EXPECT_TRUE(stones->IsReady());
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(GameUser::m_FreeStone, 7);
    EXPECT_EQ(GameUser::m_PayStone, 8);
    EXPECT_EQ(GameUser::m_UnitCapacity, 90);

    // Two entries first and none after, so the second round passes only if the list is replaced
    // and not added to.
    for (size_t featured : {2, 0}) {  // a reply without them empties the list
        auto lists = New<GameCommonGetCommonListAccessCom>()->SetUp(true, false, true, false, true, true);
        lists->m_AfterTask = [&] { ++ended; };
        auto* sent = Run<NetCommonGetCommonList>(
            *lists, [&](auto& command) { command.data.eventCharaList = std::vector<EventCharaList>(featured); });
        auto& keys = sent->keys;
        EXPECT_EQ((std::vector{keys.commonListFlg, keys.eventCharaListFlg, keys.userCharacterListFlg,
                               keys.userItemListFlg, keys.userEquipListFlg}),
                  (std::vector{1, 0, 1, 0, 1}));
        EXPECT_EQ(GameUser::UserEventCharaList()->size(), featured);
        EXPECT_EQ(ScoutArenaGameUser::UserEventCharaList()->size(), featured);
    }
    // One call of ComEndFunc and one m_AfterTask from each of the two rounds: 1 + 2 = 3.
    EXPECT_EQ(ended, 3);
}

TEST_F(CommonAccess, FailuresLeadToTheErrorPage) {
    auto job = New<GameCommonGetCommonListAccessCom>();
    // A failed command ends the job with a status other than COMPLETE, so this must not run; the
    // error page gets the code as it came.
    job->m_AfterTask = [] { ADD_FAILURE() << "nothing was refreshed"; };
    Run<NetCommonGetCommonList>(
        *job, [](auto&) {}, -20101);
    EXPECT_EQ(GameSceneBase::ErrorCode(), -20101);
}

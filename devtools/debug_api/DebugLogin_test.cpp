/*
 * Walks a developer's login id from unknown, through registration and naming, to a normal login,
 * then changes that player's money and stones. Jobs and net steps are driven by hand, frame by
 * frame, and the order matters, since each login answer depends on the requests before it.
 */
#include <gtest/gtest.h>

#include "data/player/GameUser.h"
#include "devtools/debug_api/DebugSteps.h"
#include "framework/sys/SystemManager.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "scenes/SceneTest.h"
#include "scenes/TitleComAccess.h"

namespace {
struct DebugLogin : SceneTest {
    DebugLogin() : SceneTest(testing::TempDir() + "debug_login") {
        SystemManager::Create();
        GameManager::Create();
        GameUpdate::Create();
        GameUser::m_LoginId = "developer";
    }
    ~DebugLogin() override { GameUser::Clear(), GameUser::m_LoginId.clear(); }

    template <class Job>
    static Ptr<Job> Run(Ptr<Job> job) {
        job->SetEnable(true);
        for (int32_t i = 0; i < 300 && !job->IsReady(); ++i) JobMan::ExecJob(), Frame();
        EXPECT_TRUE(job->IsReady());
        return job;
    }
    static void Send(Ptr<GameNetStepBase> step) {
        int32_t status = 0;
        // Any status other than 0 ends the loop, a failure too, so the check below tells success
        // from an error or from 300 frames without an answer.
        for (int32_t i = 0; i < 300 && status == 0; ++i) status = step->ContMain(), Frame();
        EXPECT_EQ(status, GameNetStepBase::eAccessStat::COMPLETE);
    }
};

TEST_F(DebugLogin, AnIdNamesItsPlayerAndChangesWhatHeHas) {
    EXPECT_TRUE(Run(New<TitleComLoginAccess>())->LoginIdLess());
    Send(New<Access<NetDebugRegistLoginId>>(NetDebugRegistLoginId::Keys{"developer"}));
    EXPECT_TRUE(Run(New<TitleComLoginAccess>())->NewPlayerFg());
    auto name = New<TitleComNewPlayerAccess>();
    name->SetSendData("開発者");
    Run(name);
    EXPECT_EQ(GameUser::m_UserName, "開発者");
    auto login = Run(New<TitleComLoginAccess>());
    EXPECT_FALSE(login->NewPlayerFg() || login->LoginIdLess());

    const auto refresh = [] { Send(New<GameCommonGetCommonListAccess>(true, false, false, false, false)); };
    refresh();
    const int64_t money = GameUser::m_Money;
    const int32_t stones = GameUser::m_FreeStone;
    // Money and free stones are changes, not totals: with 500 in hand this asks for -501, and the
    // result must stop at 0. The step writes nothing to GameUser, so refresh has to fetch the
    // outcome.
    Send(New<MenuDebugEditUserMaterialAccess>(-money - 1, 3, 0, 10, 20, 0));
    refresh();
    EXPECT_EQ(GameUser::m_Money, 0);
    EXPECT_EQ(GameUser::m_FreeStone, stones + 10);
    EXPECT_EQ(GameUser::m_PayStone, 20);
}
}  // namespace

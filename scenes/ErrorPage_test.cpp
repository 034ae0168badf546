#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/Path.h"
#include "engine/device/GameLoop.h"
#include "engine/device/PlayScript.h"
#include "engine/http/HttpTest.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/screen/MenuMan.h"
#include "localserver/HttpServer.h"
#include "net/GameAddress.h"
#include "net/GameNetGeneral.h"
#include "net/commands/Home.h"
#include "net/web/WebRequestManager.h"
#include "scenes/GameScenes.h"
#include "ui/GameUiDialogMain.h"

namespace {
TEST(ErrorPage, IsReachedAndLeftWhateverTheServerDoes) {
    struct Case {
        const char* name;
        ServerReply reply;
        bool asks;  // the player is asked whether to try again
    };
    const Case cases[] = {
        {"refused by the server", {.body = R"({"param":{"sc":"-20101","em":"no","ver":"0","fv":"0"}})"}, false},
        {"broken", {.body = R"({"param":{"sc":)"}, false},
        {"late", {.silent = true}, true},
        {"unanswered", {.refuse = true}, true},
    };
    Folders().shipped = "content";
    Clock::Reset();
    Clock::FollowFrames(DateTime(2026, 1, 1));
    RegisterGameScenes();
    ScenePlayer::Load("Start");
    ServerReply reply;
    HttpServer server({.request = [&](auto&) { return reply; }});
    auto run = [](auto done) {
        for (int i = 0; i < 3000 && !done(); ++i) {
            GameLoop::Frame(1 / 30.0, GameLoop::eDrawing::SKIP);
            AwaitTransfers();
        }
        EXPECT_TRUE(done());
    };
    auto play = [&](const char* lines) {
        PlayScript script(lines);
        run([&] { return script.Step(false), script.IsFinished(); });
        EXPECT_EQ(script.Error(), "");
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.name);
        run([] { return ScenePlayer::ActiveScene() == "Title" && MenuMan::IsCurrentMenuReady(); });
        play("frames 40");
        reply = c.reply;
        GameAddress::SetAutoSelectUrl(server.Url(), "", "", "");
        MenuMan::MenuStackPush(New<GameNetGeneralStackBase>(
            GameNetCallbacks{[] { return Ptr<GameNetPostBase>(New<NetHomeGetBannerList>()); }, [](auto&) { return 1; },
                             [](auto&) { return MenuMan::MenuStackPop(), GameNetCallbacks::eFailure::ERROR_PAGE; }}));
        if (c.asks) {
            play("tap con_btn_no");
        } else {  // what a failed screen does late does not hold it up
            play("wait con_btn_ok");
            GameUiDialogMain::Instance()->ForceClose();
        }
        play("tap con_btn_ok");
        run([] { return ScenePlayer::ActiveScene() == "Title"; });
        EXPECT_FALSE(WebRequestManager::Instance()->IsConnect());
    }
    GameAddress::ResetAutoSelectUrl();
    GameLoop::Shutdown();
    ScenePlayer::Reset();
    Clock::Reset();
}
}  // namespace

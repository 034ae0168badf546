#include <gtest/gtest.h>

#include <thread>

#include "data/UtilSave.h"
#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/sys/DebugScreen.h"
#include "game/GameInstaller.h"
#include "game/Pool.h"
#include "localserver/HttpServer.h"

namespace {
struct Scene : testing::Test {
    ~Scene() override {
        ScenePlayer::Reset();
        Clock::Reset();
        FreeReleasedObjects();
    }
    void Frame(double seconds = 1 / 30.0) {
        Clock::NextFrame(seconds);
        ScenePlayer::Frame(static_cast<float>(seconds));
        FreeReleasedObjects();
    }
};

struct PoolTest : Scene {};
TEST_F(PoolTest, TakesElementsInTurn) {
    SceneObject* prefab = SceneObject::Create("shot");
    prefab->Add<PoolObject>();
    Pool<PoolObject> pool;
    pool.Create("my", nullptr, prefab, 2);
    EXPECT_TRUE(ScenePlayer::Find("myPool(shot)"));
    PoolObject* first = pool.Alloc();
    EXPECT_EQ(first->ObjectName(), "shot-000");
    PoolObject* second = pool.Alloc();
    EXPECT_EQ(pool.Alloc(), nullptr);
    EXPECT_NE(pool.AllocForce(), nullptr);
    second->Free();
    EXPECT_EQ(pool.Alloc(), second);
    pool.FreeAll();
    EXPECT_TRUE(pool.MakeUsingList().empty());
    pool.Dispose();
    EXPECT_FALSE(ScenePlayer::Find("myPool(shot)"));
    EXPECT_EQ(pool.AllocForce(), nullptr);
}

struct DebugScreenTest : Scene {};
TEST_F(DebugScreenTest, StacksTextsFromTheCorner) {
    SceneObject* line = SceneObject::CreateRect("line");
    line->Add<DebugTextObject>([&](DebugTextObject& object) { object.text = line->Add<CanvasText>(); });
    auto* renderer = SceneObject::CreateRect("renderer")->Add<DebugTextRenderer>();
    renderer->mDebugTextObject = line;
    LogCapture log;
    renderer->Print("a", DebugTextRenderer::Anchor::UpperLeft);
    renderer->Print("b");
    renderer->Print("b");
    Frame();
    ASSERT_EQ(renderer->Owner()->ChildCount(), 2);
    SceneObject* second = renderer->Owner()->Child(1);
    EXPECT_EQ(second->LocalPosition(), (Vec3{-667, 355}));
    EXPECT_EQ(second->Get<CanvasText>()->Text(), "b");
    Frame();
    EXPECT_EQ(second->Get<CanvasText>()->Text(), "");
}

TEST_F(DebugScreenTest, MeasuresFrames) {
    Clock::FollowFrames(DateTime(2024, 1, 1));
    auto* fps = SceneObject::Create("fps")->Add<DebugFPS>();
    for (int i = 0; i < 40; ++i) Frame(1 / 64.0);
    EXPECT_NEAR(fps->fps(), 64, 2);
}

struct InstallerTest : Scene {};
TEST_F(InstallerTest, InstallsWhatIsNewer) {
    std::string folder = testing::TempDir() + "installer_test/";
    std::string list = "a.bin,x/a,100,,,\nold.bin,x/old,5,,,\nshort,row\n";
    HttpServer server({.request = [&](const ServerRequest& request) {
        return ServerReply{.body = request.path == "/list" ? list : "bytes of " + request.path};
    }});
    UtilSave::SetString("Install_old.bin", "5");
    auto run = [&] {
        GameInstaller::Begin(server.Url() + "/list", server.Url() + "/", folder);
        for (int i = 0; i < 2000 && ScenePlayer::Find("GameInstaller"); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame();
        }
    };
    run();
    EXPECT_TRUE(GameInstaller::IsCompleted());
    EXPECT_EQ(*ReadTextFile(folder + "a.bin"), "bytes of /x/a");
    EXPECT_FALSE(FileExists(folder + "old.bin"));
    EXPECT_EQ(UtilSave::GetString("Install_a.bin"), "100");

    LogCapture log;
    list = "../evil,x/a,100,,,\n";
    run();
    EXPECT_TRUE(GameInstaller::IsFailed());
    EXPECT_FALSE(FileExists(folder + "../evil"));
    UtilSave::SetDeleteAll();
    EXPECT_TRUE(DeleteFolder(folder));
}
}  // namespace

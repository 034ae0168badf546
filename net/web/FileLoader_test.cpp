#include "net/web/FileLoader.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/render/PictureWorkers.h"
#include "engine/render/Texture.h"
#include "engine/scene/ScenePlayer.h"
#include "localserver/HttpServer.h"
#include "net/web/AssetBundleFile.h"
#include "net/web/WebRequestManager.h"

namespace {
struct Files : testing::Test {
    Files() : server({.request = [this](const ServerRequest& request) { return Answer(request); }}) {
        WebRequestManager::Create();
        UrlRequestManager::Create();
        FileLoader::Release();  // one from an earlier test listens to that one's requests
        loader = FileLoader::Create();
    }
    ~Files() override {
        FileLoader::Release();
        ScenePlayer::Reset();
        FreeReleasedObjects();
    }
    ServerReply Answer(const ServerRequest& request) {
        ++sent;
        auto found = files.find(request.path);
        if (request.path == "/slow") return {.silent = true};
        return found == files.end() ? ServerReply{.status = 404, .body = "none"} : ServerReply{.body = found->second};
    }
    template <class F>
    void Until(F done, double seconds = 1.0 / 30) {
        for (int i = 0; i < 5000 && !done(); ++i) {
            std::this_thread::sleep_for(std::chrono::microseconds(300));
            Clock::NextFrame(seconds);
            ScenePlayer::Frame(float(seconds));
            loader->Update();
        }
        EXPECT_TRUE(done());
    }
    // Waits for the load; answers what the callbacks saw: "bytes:...", "failed" ...
    std::string Load(const std::string& path, double seconds = 1.0 / 30) {
        std::string seen;
        loader->Load(
            server.Url() + path,
            [&](auto& result) {
                return seen += "+" + (result.bytes ? std::string(ByteView(*result.bytes).Text()) : "-"), true;
            },
            [&](auto& result) { return seen += "!" + std::string(result.isError() ? "" : "no reason"), true; });
        Until([&] { return !loader->isLoading(); }, seconds);
        return seen;
    }
    std::map<std::string, std::string> files{{"/a", "A"}, {"/b", "B"}};
    int32_t sent = 0;
    FileLoader* loader;
    HttpServer server;
};

TEST_F(Files, ArriveOnceForEveryoneWhoAsks) {
    LogCapture log;
    std::string order;
    std::string a = server.Url() + "/a";
    int32_t first = loader->Request(a, [&](auto&) { return order += "1", true; });
    // Asked again in the next frame as long as it answers false.
    int32_t second = loader->Request(a, [&](auto&) { return order += "2", order.size() > 3; });
    EXPECT_EQ(first, second);
    loader->Load();
    Until([&] { return !loader->isLoading(); });
    EXPECT_EQ(order, "1222");
    EXPECT_EQ(sent, 1);
    EXPECT_EQ(Load("/a"), "+A");
    EXPECT_EQ(sent, 1);
    EXPECT_TRUE(loader->Unload(first));
    EXPECT_FALSE(loader->Unload(a));
    EXPECT_EQ(Load("/a"), "+A");
    EXPECT_EQ(sent, 2);

    EXPECT_EQ(Load("/missing"), "!");
    EXPECT_EQ(sent, 6);  // sent again three times
    files["/missing"] = "here now";
    EXPECT_EQ(Load("/missing"), "+here now");
    EXPECT_EQ(Load("/slow", 1), "!");
    EXPECT_EQ(Load("/b"), "+B");

    // Whatever a callback does, the file can be asked for again.
    int32_t offered = 0;
    loader->Load(server.Url() + "/slow", nullptr, [&](auto&) { return ++offered == 3; });
    Until([&] { return offered == 3; }, 1);
    EXPECT_TRUE(loader->fileLoadingDic.empty());
    files["/c"] = "C";
    loader->Load(server.Url() + "/c", [](auto&) -> bool { throw std::runtime_error("damaged"); });
    EXPECT_EQ(Load("/c"), "+C");

    loader->Load(server.Url() + "/slow", [&](auto&) { return ADD_FAILURE(), true; });
    loader->Cancel();
    EXPECT_TRUE(loader->fileLoadingDic.empty());
}

TEST_F(Files, BundlesAreKeptByTheirHash) {
    LogCapture log;
    std::string folder = Folders().cache;
    Folders().cache = "build/test_bundles";
    Bytes picture = EncodePng({2, 1, {{255, 0, 0, 255}, {0, 255, 0, 255}}});
    Bytes bytes = AssetBundle::Pack({{"icon.png", picture}, {"folder/words.txt", "hello"}});
    files["/bundle"] = std::string(ByteView(bytes).Text());
    struct Get : NetFileBase {
        using NetFileBase::NetFileBase;
        void DoResult() override {}
    };
    auto fetch = [&](Hash128 hash) {
        auto file = std::make_shared<AssetBundleFile>();
        WebRequestManager::Instance()->Request(New<Get>(file, server.Url() + "/bundle", hash));
        Until([] { return !WebRequestManager::Instance()->IsConnect(); });
        PictureWorkers::Wait();  // the copy is written beside the game
        return file;
    };
    for (auto [hash, sends] : {std::pair{Hash128{1}, 1},
                               {Hash128{1}, 1},
                               {Hash128{2}, 2},
                               {Hash128{1}, 3},
                               {Hash128{}, 4},
                               {Hash128{}, 5}}) {
        auto file = fetch(hash);
        EXPECT_EQ(sent, sends);
        ASSERT_TRUE(file->mAssetBundleData);
        EXPECT_EQ(ByteView(*file->LoadObject("words").As<Bytes>()).Text(), "hello");
        EXPECT_EQ(file->LoadObject("icon").As<Texture>()->Width(), 2);
        EXPECT_FALSE(file->LoadObject("none"));
        Asset icon = file->LoadObject("icon");
        file->Unload(true);
        EXPECT_EQ(icon.As<Texture>()->Width(), 2);
        EXPECT_FALSE(file->LoadObject("icon"));
    }
    // Damaged ones are no bundles.
    for (size_t size = 0; size < bytes.size(); size += 3)
        EXPECT_FALSE(AssetBundle::FromBytes(Bytes(bytes.begin(), bytes.begin() + size), "cut")) << size;
    EXPECT_TRUE(BundleCache::Clear());
    Folders().cache = folder;
}
}  // namespace

#pragma once
#include <gtest/gtest.h>
#include <unistd.h>

#include "assets/ComAssetBundle.h"
#include "assets/CriDataMan.h"
#include "data/DataKeys.h"
#include "engine/base/Clock.h"
#include "engine/base/Codec.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/http/HttpTest.h"
#include "engine/render/PictureWorkers.h"
#include "engine/render/Texture.h"
#include "engine/scene/AssetBundle.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/sys/SystemManager.h"
#include "framework/util/GameSetting.h"
#include "localserver/GameServer.h"
#include "net/GameAddress.h"
#include "net/web/WebRequestManager.h"
#include "scenes/GameSceneBase.h"

// A content server with the files that a test writes, and a client that has been told its address.
struct AssetsTest : testing::Test {
    AssetsTest() {
        Folders().persistent = folder + "/device";
        Folders().cache = folder + "/device/cache";
        Folders().shipped = folder + "/shipped";
        EXPECT_TRUE(WriteFile(folder + "/content/version", "1\n"));
        server = std::make_unique<GameServer>(GameServer::Options{folder + "/content"});
        SystemManager::BinaryEncryptFg = true;
        GameVersion::m_FileVerName = "1";
        GameAddress::SetAutoSelectUrl("", server->Url() + "/data/", "", "");
        WebRequestManager::Create();
        WebRequestManager::Instance()->SetRetryChkCallback([] { return 2; });
        ComAssetBundle::Create();
    }
    ~AssetsTest() override {
        ClearErrorPage();
        ScenePlayer::Reset();
        FreeReleasedObjects();
        server.reset();
        GameAddress::ResetAutoSelectUrl();
        GameVersion::m_FileVerName = "0";
        SystemManager::BinaryEncryptFg = false;
        Folders() = {};
        EXPECT_TRUE(DeleteFolder(folder));
    }

    void Serve(const std::string& path, ByteView bytes) {
        EXPECT_TRUE(WriteFile(folder + "/content/data/" + path, bytes));
    }
    void ServeBundle(const std::string& name, const std::vector<AssetBundle::Entry>& entries) {
        Serve("Assets/And/" + name, AssetBundle::Pack(entries));
    }
    static std::string Row(const std::string& name, ByteView bytes) {
        return name + "," + ToHex(Md5(bytes)) + "," + std::to_string(bytes.size()) + "\n";
    }
    static std::string Enciphered(ByteView plain) {
        return ToBase64(*AesEncrypt(Deflate(plain), *FromBase64(DATA_AES_KEY), *FromBase64(DATA_AES_IV)));
    }
    void LoadAssetList(const std::string& text) {
        Serve("Assets/And/asset_list.csv", text);
        bool first = true;
        EXPECT_TRUE(Run([&] { return ComAssetBundle::GetAssetBundleList(std::exchange(first, false)); }));
    }
    int32_t Asked(const std::string& part) {
        int32_t count = 0;
        for (auto& path : server->Log()) count += path.find(part) != path.npos;
        return count;
    }

    static void Frame(double seconds = 1.0 / 30) {
        Clock::NextFrame(seconds);
        ScenePlayer::Frame(float(seconds));
        FreeReleasedObjects();
    }
    static void Frames(int count) {
        while (count-- > 0) Frame();
    }
    // Frames until something holds; false when it never does.
    template <class F>
    static bool Run(F done, double seconds = 1.0 / 30) {
        for (int i = 0; i < 5000; ++i) {
            if (done()) {
                PictureWorkers::Wait();  // what came is kept beside the game
                return true;
            }
            AwaitTransfers();
            Frame(seconds);
        }
        return false;
    }
    static void ClearErrorPage() {
        GameSceneBase::SetErrorPage(0, "");
        GameSceneBase::SetErrorPageClear();
    }
    // What the error page does on its way.
    static void StopEverything() {
        CriDataMan::DownloadAllBreak();
        ComAssetBundle::ForceLoadStop();
        WebRequestManager::Instance()->CancelAll();
    }

    const std::string folder = "build/test_assets_" + std::to_string(getpid());  // several programs use this
    std::unique_ptr<GameServer> server;
    LogCapture log;
};

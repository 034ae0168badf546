#pragma once
#include <unistd.h>

#include "engine/base/File.h"
#include "engine/http/HttpTest.h"
#include "engine/scene/AssetBundle.h"
#include "framework/util/GameSetting.h"
#include "localserver/GameServer.h"
#include "net/GameAddress.h"
#include "ui/DialogsFixture.h"

// The game's services, and a content server with the bundles that a test writes.
struct Overlays : Dialogs {
    void SetUp() override {
        ASSERT_TRUE(WriteFile(folder + "/content/version", "1\n"));
        m_Server = std::make_unique<GameServer>(GameServer::Options{folder + "/content"});
        m_Persistent = Folders().persistent, m_Cache = Folders().cache;
        Folders().persistent = folder + "/device";
        Folders().cache = folder + "/device/cache";
        m_Version = std::exchange(GameVersion::m_FileVerName, "1");
        GameAddress::SetAutoSelectUrl("", m_Server->Url() + "/data/", "", "");
        Dialogs::SetUp();
    }
    void TearDown() override {
        Dialogs::TearDown();
        GameAddress::ResetAutoSelectUrl();
        GameVersion::m_FileVerName = m_Version;
        Folders().persistent = m_Persistent, Folders().cache = m_Cache;
        m_Server.reset();
        EXPECT_TRUE(DeleteFolder(folder));
    }
    void Serve(const std::string& path, ByteView bytes) {
        ASSERT_TRUE(WriteFile(folder + "/content/data/Assets/" + path, bytes));
    }
    void ServeBundle(const std::string& name, const std::vector<AssetBundle::Entry>& entries) {
        Serve("And/" + name, AssetBundle::Pack(entries));
    }
    static std::vector<uint8_t> Picture(Color32 color) { return EncodePng({2, 2, std::vector<Color32>(4, color)}); }
    // Frames until something holds; false when it never does.
    template <class F>
    static bool Wait(F done, double seconds = 1 / 30.0) {
        for (int32_t i = 0; i < 4000; ++i) {
            if (done()) return true;
            AwaitTransfers();
            GameLoop::Frame(seconds, GameLoop::eDrawing::SKIP);
        }
        return false;
    }
    // The layout of that name, if it is shown.
    static SceneObject* Shown(const std::string& name) {
        auto* object = ScenePlayer::Find(name + "_layout_root(Clone)");
        return object && object->ActiveInHierarchy() ? object : nullptr;
    }

    const std::string folder = "build/test_overlays_" + std::to_string(getpid());  // several programs use this
    std::unique_ptr<GameServer> m_Server;
    std::string m_Persistent, m_Cache, m_Version;
};

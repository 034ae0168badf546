#pragma once
#include <gtest/gtest.h>

#include <filesystem>
#include <thread>

#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/base/Text.h"
#include "engine/device/GameLoop.h"
#include "engine/http/HttpClient.h"
#include "engine/scene/ScenePlayer.h"
#include "engine/sound/SoundMixer.h"
#include "framework/screen/MenuMan.h"
#include "localserver/GameServer.h"
#include "net/GameAddress.h"
#include "net/GameNetPostBase.h"
#include "scenes/GameScenes.h"

// The game's scenes with the sample content and a server of their own. Nothing is loaded yet.
struct SceneTest : testing::Test {
    static std::string Content() {
        return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
    }
    GameServer server{{.content = Content()}};

    explicit SceneTest(const std::string& folder) {
        Folders() = {folder, folder + "/cache", Content()};
        Clock::Reset();
        Clock::FollowFrames(DateTime::UtcNow());
        SoundMixer::Start(SoundMixer::eOutput::SILENT);
        RegisterGameScenes();
        GameAddress::SetAutoSelectUrl(server.Url(), "", "", "");
    }
    ~SceneTest() override {
        MenuMan::DestroyMenuStack();
        MenuMan::MenuStackPop();
        ComMan::SetComBaseReleaseAll();  // one may still wait for the server that goes now
        GameLoop::Shutdown();
        ScenePlayer::Reset();
        Clock::Reset();
        EXPECT_TRUE(DeleteFolder(Folders().persistent));
        GameAddress::ResetAutoSelectUrl();
        GameNetPostBase::SetSessionId({}), GameNetPostBase::SetUserId(0);  // another server does not know them
        Folders() = {};
    }
    // The player's past is that of a play script: its orders to the server.
    void LiveAsIn(const std::string& script) {
        const auto text = ReadTextFile("client/play/" + script + ".play");
        ASSERT_TRUE(text) << script;
        for (auto& line : Split(*text, '\n')) {
            if (line.starts_with("wait ")) break;
            if (line.starts_with("server know ") || line.starts_with("server give ")) {
                EXPECT_TRUE(server.Order(line.substr(7))) << line;
            }
        }
    }
    static void Frame() {
        GameLoop::Frame(1 / 30.0, GameLoop::eDrawing::SKIP);
        for (int32_t i = 0; i < 5000 && RunningTransfers() > 0; ++i)  // so that a busy machine changes nothing
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
};

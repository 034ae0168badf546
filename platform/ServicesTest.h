#pragma once
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/device/GameLoop.h"
#include "engine/http/HttpTest.h"
#include "engine/scene/ScenePlayer.h"
#include "engine/sound/SoundMixer.h"
#include "framework/screen/MenuMan.h"
#include "framework/sys/SystemManager.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "scenes/GameSceneBase.h"

// The game's services in a scene without screens.
struct ServicesScene : testing::Test {
    ServicesScene() {
        Folders() = {"build/test_services", "build/test_services/cache",
                     std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content"};
        EXPECT_TRUE(DeleteFolder(Folders().persistent));
        Clock::Reset();
        Clock::FollowFrames(DateTime::UtcNow());
        SoundMixer::Start(SoundMixer::eOutput::SILENT);
        ScenePlayer::Register("Services", [] {
            SystemManager::Create();
            GameManager::Create();
            ComUpdate::Create();
            GameUpdate::Create();
        });
        ScenePlayer::Load("Services");
        for (int32_t i = 0; i < 5; ++i) Frame();
    }
    ~ServicesScene() override {
        GameSceneBase::SetErrorPage(0, "");
        GameSceneBase::SetErrorPageClear();
        MenuMan::DestroyMenuStack();
        MenuMan::MenuStackPop();
        GameLoop::Shutdown();
        ScenePlayer::Reset();
        Clock::Reset();
        EXPECT_TRUE(DeleteFolder(Folders().persistent));
        Folders() = {};
    }
    static void Frame() {
        GameLoop::Frame(1 / 30.0, GameLoop::eDrawing::SKIP);
        AwaitTransfers();
    }
    template <class F>
    static bool Until(F done, int32_t frames = 2000) {
        while (frames-- > 0) {
            if (done()) return true;
            Frame();
        }
        return false;
    }
};

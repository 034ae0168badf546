#pragma once
#include <gtest/gtest.h>

#include <filesystem>
#include <thread>

#include "battle/GameBattle.h"
#include "battle/GameBattleData.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/hud/BtlFormUiMain.h"
#include "battle/scene/BtlMenuMain.h"
#include "battle/scene/SceneBtl.h"
#include "data/master/GameParam.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/source/SampleData.h"
#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/base/Json.h"
#include "engine/base/Path.h"
#include "engine/device/GameLoop.h"
#include "engine/http/HttpClient.h"
#include "engine/scene/ScenePlayer.h"
#include "engine/sound/SoundMixer.h"
#include "framework/screen/MenuMan.h"
#include "localserver/GameServer.h"
#include "net/ApplyReply.h"
#include "net/GameAddress.h"
#include "net/commands/Home.h"
#include "scenes/GameScenes.h"
#include "ui/GameUiContDialog.h"

// A battle of the sample player's cards against themselves.
struct Battle : testing::Test {
    static std::string Content() {
        return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
    }
    GameServer server{{.content = Content()}};
    std::vector<int64_t> cards;

    void SetUp() override {
        Folders() = {"build/test_battle", "build/test_battle/cache", Content()};
        Clock::Reset();
        Clock::FollowFrames(DateTime::UtcNow());
        SoundMixer::Start(SoundMixer::eOutput::SILENT);
        RegisterGameScenes();
        GameAddress::SetAutoSelectUrl(server.Url(), "", "", "");
        ReadSampleData();
        GameUser::Clear();
        decltype(NetHomeGetHomeList::data) home;
        ReadJson(*ReadTextFile("content/server/Home/getHomeList.json"), home);
        ApplyReply(home);
        for (const auto* card : GameUser::GetOwnerCharaAll()) cards.push_back(card->POwnerChara()->DbId());
        cards.resize(4);
        Launch();
        ScenePlayer::Load("Btl");
        while (!SceneBtl::m_CalcMain || !GameUiContDialog::ContLayoutInitAll()) Frame();
    }
    virtual void Launch() {
        auto launch = std::make_shared<PvPBattleDataClass>();
        launch->isAIMode = true;
        launch->aiBtlData = PvPAIBattleDataClass{cards, cards, 50, 0, 60, "", ""};
        GameBattle::SetParamBeforePvPBattle(launch);
    }
    void TearDown() override {
        MenuMan::DestroyMenuStack();
        MenuMan::MenuStackPop();
        SceneBtl::m_CalcMain = nullptr;
        GameLoop::Shutdown();
        ScenePlayer::Reset();
        Clock::Reset();
        EXPECT_TRUE(DeleteFolder(Folders().persistent));
        GameAddress::ResetAutoSelectUrl();
        Folders() = {};
        GameUser::Clear();
        GameParam::Reset();
    }
    BtlCalcMain& Calc() { return *SceneBtl::m_CalcMain; }
    bool RunUntil(int32_t step, int32_t frames = 60000) {
        while (frames-- > 0 && !SceneBtl::m_BtlEndReq && Calc().m_StepMain != step) Frame();
        return Calc().m_StepMain == step;
    }
    BtlFormUiMain& Form() { return *Calc().m_MenuMain->m_FormUiMain; }
    static void Frame() {
        GameLoop::Frame(1 / 30.0, GameLoop::eDrawing::SKIP);
        for (int32_t i = 0; i < 5000 && RunningTransfers() > 0; ++i)  // so that a busy machine changes nothing
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
};

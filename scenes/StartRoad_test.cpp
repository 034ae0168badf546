#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <map>
#include <set>
#include <thread>

#include "assets/ComAssetBundle.h"
#include "assets/SecretlyDownload.h"
#include "data/GameClock.h"
#include "data/master/GameParamLoad.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/base/Text.h"
#include "engine/device/GameLoop.h"
#include "engine/device/Input.h"
#include "engine/http/HttpClient.h"
#include "engine/scene/ScenePlayer.h"
#include "engine/sound/SoundMixer.h"
#include "features/dispatch/DispatchStack.h"
#include "features/events/NetTowerCache.h"
#include "features/events/ScoutArenaMgr.h"
#include "features/legion/LegionMgr.h"
#include "features/raid/NetRaidCache.h"
#include "framework/screen/MenuMan.h"
#include "game/GameUpdate.h"
#include "localserver/GameServer.h"
#include "net/GameAddress.h"
#include "net/web/WebRequestManager.h"
#include "platform/AtomManager.h"
#include "scenes/GameSceneBase.h"
#include "scenes/GameScenes.h"
#include "scenes/GameUuid.h"
#include "scenes/SceneHome.h"
#include "scenes/SusDataMain.h"
#include "scenes/TitleMenuStackBase.h"
#include "scenes/TitleMenuTitleLogo.h"
#include "scenes/TitlePurchase.h"
#include "story/GameTuto.h"
#include "ui/ComKeyboard.h"
#include "ui/GameUiContDialog.h"
#include "ui/GameUiDialogMain.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Step = TitleMenuTitleLogo::eStepMain;
using B = GameUiDialogMain::eBtnType;

// Somebody who wants to play: starts the game at the title, answers every question and gives up what fails.
struct Player {
    enum Where { HOME, TITLE, BATTLE, NOWHERE };
    static inline bool s_GoesOn = false;     // says yes instead
    static inline int32_t s_Told = 0;        // how often something was told, or asked after a failure
    static inline std::string s_Last;        // what was told last
    static inline int32_t s_Patience = 300;  // ms: who has not answered after so long never will

    static TitleMenuTitleLogo* Menu() {
        auto stack = MenuMan::FindStackType<TitleMenuStackTitleLogo>();
        return stack && ScenePlayer::ActiveScene() == "Title" ? stack->MenuTitleLogo() : nullptr;
    }
    static bool AtTitle() { return Menu() && Menu()->StepMain() == Step::CONT_WAIT_TITLE_LOGO && StartButton(); }
    static UiButtonAnimeBase* StartButton() {
        for (auto* top : ScenePlayer::TopLevel())
            for (auto* button : top->GetAllBelow<UiButtonAnimeBase>())
                if (button->UiBtnType() == eUiBtnType::Btn02 && button->Owner()->ActiveInHierarchy() &&
                    button->IsEnableTouch() && button->Owner()->Parent()->Name().starts_with("con_btns"))
                    return button;
        return nullptr;
    }
    // When nobody answers any more the time flies. A busy machine changes nothing.
    static void Frame() {
        static int32_t waited = 0;
        GameLoop::Frame(waited < s_Patience ? 1 / 30.0 : 0.1, GameLoop::eDrawing::SKIP);
        if (RunningTransfers() == 0) waited = 0;
        for (; RunningTransfers() > 0 && waited < s_Patience; ++waited)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        if (waited >= s_Patience || ComAssetBundle::IsLoading())
            std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    // The answer that gives up, where there is one.
    static void Answer() {
        auto& used = GameUiDialogMain::Instance()->DialogData().m_BtnUseFg;
        s_Last = GameUiDialogMain::Instance()->DialogData().m_TextMain;
        s_Told += used[B::OK] || used[B::NO];
        if (s_GoesOn && used[B::YES]) return GameUiContDialog::CallbackDialogBtnAnimEnd(eUiBtnType::Yes);
        for (auto [shown, button] : {std::pair{B::NO, eUiBtnType::No},
                                     {B::OK, eUiBtnType::Ok},
                                     {B::BTN1_1, eUiBtnType::Btn00},
                                     {B::BTN2_1, eUiBtnType::Btn01}})
            if (used[shown]) return GameUiContDialog::CallbackDialogBtnAnimEnd(button);
    }
    static Where Play(int32_t patience = 300) {
        s_Patience = patience;
        bool started = false, touches = false;
        int32_t seen = 0, quiet = 0;  // for how long the title has been ready, and home
        for (int32_t frame = 0; frame < 12000; ++frame) {
            Frame();
            // Home is reached when nothing more is asked for.
            const bool home = SceneHome::GetNowScene() == SceneHome::SceneTab::SCENE_HOME &&
                              !SceneHome::IsTransition() && MenuMan::IsCurrentMenuReady() &&
                              !WebRequestManager::Instance()->IsConnect();
            quiet = home ? quiet + 1 : 0;
            if (quiet > 90) return HOME;
            if (ScenePlayer::ActiveScene() == "Btl") return BATTLE;
            const bool logo = MenuMan::FindStackType<TitleMenuStackMakerLogo>();
            if (logo || touches)
                Input::AddTouch(0, (touches = logo && frame % 10 == 0) ? eTouchPhase::BEGAN : eTouchPhase::ENDED,
                                {10, 10});
            if (frame % 10) continue;
            if (GameUiDialogMain::Instance() && GameUiDialogMain::Instance()->GetDialogOpen())
                Answer();
            else if (auto* keyboard = ComKeyboard::GetInstance())
                keyboard->OnClickSubmit();
            else if (!AtTitle())
                seen = 0;
            else if (++seen > 2) {
                if (std::exchange(started, true)) return TITLE;
                Ref<UiButtonAnimeBase> button = StartButton();
                button->OnDown();
                for (int32_t i = 0; i < 10; ++i) Frame();
                if (button) button->OnClick();
                for (int32_t i = 0; i < 40 && AtTitle(); ++i) Frame();
            }
        }
        return NOWHERE;
    }
    static void Leave() {
        MenuMan::DestroyMenuStack();
        MenuMan::MenuStackPop();
    }
    static void BackToTitle() {
        if (ScenePlayer::ActiveScene() == "Title") return;
        GameTuto::Instance()->SetPlayFinish();
        Leave();
        if (auto* scene = ScenePlayer::FindFirst<MainSceneBase>()) scene->NextScene("Title");
        for (int32_t i = 0; i < 3000 && ScenePlayer::ActiveScene() != "Title"; ++i) Frame();
    }
};

struct StartRoad : testing::Test {
    StartRoad() {
        const std::string folder = "build/test_road_" + std::to_string(getpid());
        Folders() = {folder, folder + "/cache", Content()};
        EXPECT_TRUE(DeleteFolder(Folders().persistent));
        GameAddress::GameAddressSetting.BootUrl = server.Url();
        ForgetPlayer();
        GameNetPostBase::SetUserId(0);
        DispatchStack::m_DispatchStep = DispatchStack::eDispatchStep::NONE;  // where another test may have been
        SoundMixer::Start(SoundMixer::eOutput::SILENT);
        RegisterGameScenes();
        ScenePlayer::Load("Start");
        for (int32_t i = 0; i < 60; ++i) Player::Frame();
        GameOption::SetTermsOfServiceVer("1");
    }
    ~StartRoad() override {
        Player::Leave();
        GameLoop::Shutdown();
        ScenePlayer::Reset();
        Clock::Reset();
        GameAddress::GameAddressSetting.BootUrl.clear();
        GameAddress::ResetAutoSelectUrl();
        GameNetPostBase::SetSessionId({}), GameNetPostBase::SetUserId(0);  // another server does not know them
        EXPECT_TRUE(DeleteFolder(Folders().persistent));
        Folders() = {};
    }
    // The next one chooses a name, and comes home without a lesson.
    void ForgetPlayer() {
        server.ForgetPlayer();
        for (const char* name : {"uuid", "userName"}) server.Keep(name, "earlier");
    }
    // As if nothing had ever been downloaded.
    static void ForgetFiles() {
        GameParamLoad::SetLastReleasedChara(123456789);
        ComAssetBundle::SetAssetBundleCleanCacheAll();
        EXPECT_TRUE(DeleteFolder(Folders().cache));
        for (auto& file : ListFiles(Folders().persistent)) {
            const bool sound = file.ends_with(".acb") || file.ends_with(".hca");
            EXPECT_TRUE(!sound || DeleteFile(file));
        }
        SecretlyDownload::SetFirstDownload(true);
    }
    static std::string Content() {
        std::string content = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
        EXPECT_TRUE(FileExists(content + "/version")) << "the content is not packed";
        return content;
    }
    // The next midnight must not come while the time flies. The server's never goes back, so this comes first.
    struct EarlyClock {
        EarlyClock() { Clock::Reset(), Clock::FollowFrames(DateTime::UtcNow().Date()); }
    } m_Early;
    GameServer server{{.content = Content()}};
};

// Every request on the way home, as the server has seen them, goes wrong in every way. The player is told of it, and
// from the title the game can be started again. That takes long, so the requests are shared out to tests that can run
// side by side.
struct StartRoadFaults : StartRoad, testing::WithParamInterface<size_t> {
    static constexpr size_t PARTS = 4;
};
INSTANTIATE_TEST_SUITE_P(Parts, StartRoadFaults, testing::Range(size_t{0}, StartRoadFaults::PARTS));
TEST_P(StartRoadFaults, EveryAnswerMayFail) {
    struct Fault {
        std::string name, command;
    };
    const std::vector<Fault> ways = {{"missing", "status 404"},    {"late", "silent"},
                                     {"cut off", "cut 30"},        {"refused", "refuse"},
                                     {"malformed", "body {\"par"}, {"an error", "code -20101"}};
    // Pictures may be missing and sounds silent, and what is only fetched ahead comes later.
    auto isDoneWithout = [](const std::string& path, const Fault& fault) {
        if (path.ends_with(".png")) return true;
        return fault.name == "malformed" && (path.find("/cri/") != path.npos || path.ends_with("dl_title.csv")) &&
               !path.ends_with("cri_list.csv");
    };
    const std::string player = Folders().persistent + "/player.json";
    ASSERT_TRUE(WriteFile(player, R"({"userId":100001,"userName":"リナ","sid":"","tutorialList":[],"bonusDay":")" +
                                      DateTime::Now().Date().ToText() + "\"}"));
    GameServer forKnown{{.content = Content(), .stateFile = player}};
    std::set<std::string> broken;
    std::map<std::string, size_t> alike;  // how many files of a kind were broken
    for (auto* from : {&server, &forKnown}) {
        GameAddress::GameAddressSetting.BootUrl = from->Url();
        auto begin = [&](bool withFiles) {
            if (from == &server) ForgetPlayer();
            GameNetPostBase::SetUserId(0);
            if (!withFiles) ForgetFiles();
        };
        begin(false);
        ASSERT_EQ(Player::Play(60'000), Player::HOME) << "so far all is answered, be it slowly";
        for (auto& path : from->Log()) {
            if (!broken.insert(path).second) continue;
            const bool isFile = path.starts_with("/data/");
            std::vector<Fault> faults = ways;
            if (isFile) {
                faults.pop_back();
                // The first of a kind is broken in every way, each other one in one.
                const size_t number = alike[path.ends_with(".csv") ? path : path.substr(0, path.rfind('/'))]++;
                if (number > 0) faults = {faults[number % faults.size()]};
            }
            if (std::hash<std::string>()(path) % PARTS != GetParam()) continue;
            size_t before = 0;
            auto isAskedFor = [&] {
                auto log = from->Log();
                return std::find(log.begin() + static_cast<ptrdiff_t>(before), log.end(), path) != log.end();
            };
            for (auto& fault : faults) {
                SCOPED_TRACE(path + " is " + fault.name);
                Player::BackToTitle();
                begin(!isFile);
                before = from->Log().size();
                Player::s_Told = 0;
                from->AddFault({path, fault.command, -1});
                const auto where = Player::Play();
                from->ClearFaults();
                EXPECT_TRUE(isAskedFor());
                EXPECT_EQ(where, isDoneWithout(path, fault) ? Player::HOME : Player::TITLE);
                EXPECT_EQ(Player::s_Told > 0, where == Player::TITLE) << Player::s_Last;
            }
            SCOPED_TRACE(path + " is right again");
            Player::BackToTitle();
            begin(true);
            before = from->Log().size();
            ASSERT_EQ(Player::Play(), Player::HOME);
            EXPECT_TRUE(isAskedFor());
        }
        Player::BackToTitle();
    }
    EXPECT_TRUE(broken.contains("/Msg/getUnreadCount")) << "the last one of an arrival";
}

TEST_F(StartRoad, TheTitleForgetsThePlayer) {
    ASSERT_EQ(Player::Play(), Player::HOME);
    NetRaidCache::m_raidEvent = std::make_shared<RaidEventList>();
    NetRaidCache::Instance()->m_bossLevelList.emplace_back();
    NetTowerCache::Instance()->m_totalRank = 3;
    ScoutArenaMgr::Instance()->m_AttackBonus = 4;
    NetLegionGetLegionInfo::DecodeData legion;
    legion.loveLevel = 5;
    LegionMgr::SetNetGetLegionInfo(legion);
    GameUser::m_FavoriteCharaList = {7};
    Player::BackToTitle();
    for (int32_t i = 0; i < 6000 && !Player::AtTitle(); ++i) {
        Input::AddTouch(0, i % 10 ? eTouchPhase::ENDED : eTouchPhase::BEGAN, {10, 10});  // past the logo
        Player::Frame();
    }
    ASSERT_TRUE(Player::AtTitle());
    EXPECT_FALSE(NetRaidCache::raidEventList());
    EXPECT_TRUE(NetRaidCache::Instance()->m_bossLevelList.empty());
    EXPECT_EQ(NetTowerCache::Instance()->m_totalRank, 0);
    EXPECT_EQ(ScoutArenaMgr::Instance()->m_AttackBonus, 0);
    EXPECT_EQ(LegionMgr::LoveLevel(), 1);
    EXPECT_TRUE(GameUser::m_FavoriteCharaList.empty());
}

// The server has done what it was asked for, but nobody heard of it: the same request is sent again, in the end because
// the player wants it.
TEST_F(StartRoad, LostAnswersAreAskedForAgain) {
    ASSERT_EQ(Player::Play(), Player::HOME);
    Player::s_GoesOn = true;
    for (auto& path : server.Log()) {
        if (path.starts_with("/data/")) continue;
        for (int32_t times : {1, 4}) {
            SCOPED_TRACE(path + " lost " + std::to_string(times) + " times");
            Player::BackToTitle();
            ForgetPlayer();
            GameNetPostBase::SetUserId(0);
            Player::s_Told = 0;
            server.AddFault({path, "refuse", times});
            EXPECT_EQ(Player::Play(), Player::HOME);
            EXPECT_EQ(Player::s_Told > 0, times > 3) << "the first resends ask nobody";
            server.ClearFaults();
        }
    }
    Player::s_GoesOn = false;
}

TEST_F(StartRoad, NoticesLeadBackToTheTitle) {
    const char* newer = R"(body {"param":{"sc":"0","ver":"99.0.0","fv":"1","st":"2030-01-01 12:00:00","storeUrl":""}})";
    for (auto [path, answer] : {std::pair{"/System/getMaintenance", "code -19005"},
                                {"/System/getFileVersion", newer},
                                {"/System/getMaintenance", newer}}) {
        SCOPED_TRACE(answer);
        server.AddFault({path, answer});
        EXPECT_EQ(Player::Play(), Player::TITLE);
        EXPECT_EQ(ScenePlayer::ActiveScene(), "Title");
        EXPECT_FALSE(GameSceneBase::ChkErrorRequest());
    }
    EXPECT_EQ(Player::Play(), Player::HOME);
}

// From the first request on the player sees the server's time, also abroad.
TEST_F(StartRoad, TheServersZoneIsKnownBeforeTheLogin) {
    server.AddFault({"/System/getMaintenance", R"(with {"timeZoneOffset":"39600"})"});
    server.AddFault({"/Login/loginSp", "code -20101"});
    EXPECT_EQ(Player::Play(), Player::TITLE);
    const GameClock& clock = *GameUpdate::Instance()->Clock();
    const TimeSpan apart = clock.ServerTimeZoneOffset() - clock.m_ClientTimeZoneOffset;
    EXPECT_NEAR(clock.m_ClientTimeDiff.TotalHours(), apart.TotalHours(), 0.1);
}

TEST_F(StartRoad, DamagedOptionsLockNobodyOut) {
    GameOption::SetInitFailedFg(true);
    EXPECT_EQ(Player::Play(), Player::HOME);
    GameOption::SetInitFailedFg(false);
}

// Neither an account is missing then nor a connection.
TEST_F(StartRoad, AFullDiskIsToldAsWhatItIs) {
    GameUuid::Forget();
    GameOption::m_UuidData.clear();
    const std::string folder = std::exchange(Folders().persistent, "/proc/nothing");
    EXPECT_EQ(Player::Play(), Player::TITLE);
    EXPECT_TRUE(Contains(Player::s_Last, "保存できません")) << Player::s_Last;
    Folders().persistent = folder;
    EXPECT_EQ(Player::Play(), Player::HOME);
}

// Steps of the title that wait for something each frame: none may wait for ever.
TEST_F(StartRoad, WhatTheTitleWaitsForEnds) {
    ASSERT_EQ(Player::Play(), Player::HOME);
    int32_t dialogs = 0;
    auto run = [&](auto step) {
        dialogs = 0;
        bool open = false;
        for (int32_t frame = 0; frame < 3000; ++frame) {
            if (step()) return true;
            Player::Frame();
            bool now = GameUiDialogMain::Instance()->GetDialogOpen();
            dialogs += now && !open;
            open = now;
            if (now && frame % 10 == 0) Player::Answer();
        }
        return false;
    };
    auto purchase = New<TitlePurchase>();
    purchase->OnEndPurchase(TitlePurchase::eResult::SUCCESS, "no longer sold");
    EXPECT_TRUE(run([&] { return purchase->ContUpdate(); }));
    EXPECT_EQ(dialogs, 1);

    auto permission = New<TitlePermission>();
    EXPECT_TRUE(run([&] { return permission->GetPermissionStatus() == 2; }));
    EXPECT_EQ(dialogs, 1);
}

// Also a link that the server refuses must not come back at every start; one that it has not judged does.
TEST_F(StartRoad, ALaunchLinkIsUsedOnce) {
    ASSERT_EQ(Player::Play(), Player::HOME);
    int32_t links = 0;
    const std::string link = "qeld.atom://gift?code=1";
    for (auto [answer, where, left] : {std::tuple{"code -20101", Player::TITLE, link},
                                       {"body {\"par", Player::TITLE, link},
                                       {"pieces 1", Player::HOME, ""},
                                       {"code -22502", Player::HOME, ""}}) {
        SCOPED_TRACE(answer);
        Player::BackToTitle();
        AtomManager::Instance()->AddURLScheme(link);
        server.AddFault({"/SpecialFavor/getSerialReward", answer});
        EXPECT_EQ(Player::Play(), where);
        EXPECT_EQ(AtomManager::Instance()->GetURLScheme(), left);
        EXPECT_EQ(std::ranges::count(server.Log(), "/SpecialFavor/getSerialReward"), ++links);
    }
}

TEST_F(StartRoad, ASuspendedBattleIsOffered) {
    ASSERT_EQ(Player::Play(), Player::HOME);
    auto suspend = [] {
        Player::BackToTitle();
        SusDataMain::ContSusDataSaveQuest(R"({"seq":")" + std::to_string(GameNetPostBase::SeqNo() - 1) + R"(","st":")" +
                                          DateTime::Now().ToText() + R"(","endDt":"2099-01-01 00:00:00"})");
    };
    suspend();
    EXPECT_EQ(Player::Play(), Player::HOME);
    EXPECT_FALSE(GameOutputFile::ContOutputFileLoad(SusDataMain::FILE_NAME));
    suspend();
    Player::s_GoesOn = true;
    EXPECT_EQ(Player::Play(), Player::BATTLE);
    EXPECT_TRUE(GameBattle::m_SuspensionFg);
    Player::s_GoesOn = false;
    SusDataMain::ContSusDataDelete();
}
}  // namespace

#include "game/GameManager.h"

#include <gtest/gtest.h>

#include "assets/CriDataMan.h"
#include "data/master/GameParam.h"
#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/canvas/Canvas.h"
#include "engine/device/GameLoop.h"
#include "engine/device/Input.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/gfx/Fade.h"
#include "framework/screen/MenuMan.h"
#include "game/BackKey.h"
#include "game/GameUpdate.h"
#include "net/GameAddress.h"
#include "scenes/ErrorPageStackBase.h"
#include "scenes/GameExitDialog.h"
#include "scenes/GameScenes.h"
#include "scenes/SceneTitle.h"
#include "story/GameTuto.h"
#include "ui/GameUiDialogMain.h"

using namespace std::string_literals;

namespace {
// The game as it stands in its title, without a picture.
struct Game : testing::Test {
    void Run(int32_t frames = 1, double seconds = 1 / 30.0) {
        while (frames--) GameLoop::Frame(seconds, GameLoop::eDrawing::SKIP);
    }
    bool RunTo(const char* scene) {
        for (int32_t i = 0; i < 200 && ScenePlayer::ActiveScene() != scene; ++i) Run();
        return ScenePlayer::ActiveScene() == scene;
    }
    void SetUp() override {
        Clock::Reset();
        Clock::FollowFrames(DateTime(2026, 1, 1));
        GameSceneBase::SetErrorPageClear();
        RegisterGameScenes();
        ScenePlayer::Load("Start");
        ASSERT_TRUE(RunTo("Title"));
        for (int32_t i = 0; i < 300 && GameManager::IsFadeAll(); ++i) Run();
        Run(30);
    }
    void TearDown() override {
        GameLoop::Shutdown();
        ScenePlayer::Reset();
        Clock::Reset();
    }
};
}  // namespace

TEST_F(Game, StartsThroughBootToTheTitle) {
    EXPECT_EQ(ScenePlayer::FindAll<GameManager>().size(), 1u);
    EXPECT_EQ(GameManager::GetLastFrameRate(), 30);
    EXPECT_EQ(GameUpdate::Instance()->GetNowScene(), GameUpdate::SceneType::TITLE);
    EXPECT_TRUE(MenuMan::IsCurrentMenuReady());
    EXPECT_FALSE(GameManager::IsFadeAll());
}

TEST_F(Game, FadesOnlyTheOtherWay) {
    GameManager::FadeOut(0.1f);
    GameManager::FadeOut(5);
    Run(4);
    EXPECT_TRUE(GameManager::IsFadeOut() && !GameManager::IsFading());
    GameManager::FadeIn(0);
    Run();
    EXPECT_FALSE(GameManager::IsFadeAll());
    GameManager::FadeReset(0, 0, 0, 1);
    GameManager::FadeIn(0);  // a covered screen can be faded in
    EXPECT_TRUE(GameManager::IsFading());
}

TEST_F(Game, TheBackKeyIsTheNewestWindows) {
    std::string ran;
    BackKey a, b;
    a.Set([&] { ran += "A"; });
    b.Set([&] { ran += "B"; });
    GameManager::PressBackKey();
    GameManager::PressBackKey();
    b.Clear();
    GameManager::PressBackKey();
    EXPECT_EQ(ran, "BBA");
    GameUpdate::Instance()->SetCanvasRaycastOffReq();
    Run();
    GameManager::PressBackKey();  // nothing while the server answers
    for (int32_t i = 0; i < 7; ++i) Run();
    GameManager::FadeOut();
    GameManager::PressBackKey();  // nor under a fade
    EXPECT_EQ(ran, "BBA");
}

TEST_F(Game, EachPressOfTheBackKeyClosesOneWindow) {
    int32_t below = 0;
    BackKey screen, window;
    screen.Set([&] { ++below; });
    window.Set([&] { window.Clear(); });
    const auto press = [&] { Input::AddBack(), Run(); };
    press();
    EXPECT_FALSE(window.IsSet());
    EXPECT_EQ(below, 0);
    press();
    EXPECT_EQ(below, 1);
}

TEST_F(Game, AWindowsBackKeyLivesAndDiesWithIt) {
    struct Window : Object {
        BackKey key;
        int32_t closed = 0;
        void Close() { ++closed, key.Clear(); }
    };
    int32_t below = 0;
    BackKey screen;
    screen.Set([&] { ++below; });
    auto window = New<Window>(), last = New<Window>();
    window->key.Set(Late(window.Get(), &Window::Close));
    last->key.Block();
    GameManager::PressBackKey();
    EXPECT_EQ(window->closed, 0);
    last = nullptr;
    FreeReleasedObjects();
    GameManager::PressBackKey();
    EXPECT_EQ(window->closed, 1);
    EXPECT_EQ(below, 0);
    GameManager::PressBackKey();
    EXPECT_EQ(below, 1);
}

TEST_F(Game, WindowsThatOpenInATutorialGetTheirBackKeyAfterIt) {
    std::string pressed;
    BackKey before, tutorial, window;
    before.Set([&] { pressed += "before "; });
    GameTuto::Instance()->m_TutoPlayFg = true;
    window.Set([&] { pressed += "window "; });
    GameManager::PressBackKey();
    tutorial.SetInTutorial([&] { pressed += "tutorial "; });
    GameManager::PressBackKey();
    tutorial.Clear();
    GameTuto::Instance()->m_TutoPlayFg = false;
    GameManager::PressBackKey();
    EXPECT_EQ(pressed, "before tutorial window ");
}

TEST_F(Game, ReturnsFromTheBackground) {
    int32_t neglected = 0, slept = 0;
    float away = 0;
    GameManager::AwakeSleepTask = [&] { ++slept; };
    GameManager::AwakeNeglectTask = [&] { ++neglected; };
    GameManager::AwakeSleepForGVGTask = [&](float seconds) { away = seconds; };
    auto leaveFor = [&](double seconds) {
        ScenePlayer::Pause(true);
        Run(1, seconds);
        ScenePlayer::Pause(false);
    };
    leaveFor(59);
    EXPECT_EQ(neglected, 0);
    leaveFor(61);
    EXPECT_EQ(neglected, 1);
    EXPECT_NEAR(away, 61, 0.1f);
    EXPECT_EQ(slept, 2);
    GameManager::SetEnableAwakeTaskFlag(false);
    leaveFor(61);
    EXPECT_EQ(neglected + slept, 3);
    GameManager::AwakeSleepForGVGTask = nullptr;
}

TEST_F(Game, TouchesRestWhileTheServerAnswersAndUnderAFade) {
    auto* update = GameUpdate::Instance();
    auto touch = [] { return GameUpdate::GetCanvasUI()->m_Raycast; };
    update->SetCanvasRaycastOffReq();
    for (int32_t i = 0; i < 6; ++i) {
        Run();
        EXPECT_FALSE(touch()) << i;
    }
    Run();
    EXPECT_TRUE(touch());
    GameManager::FadeOut();
    Run();
    EXPECT_FALSE(touch());
    EXPECT_TRUE(GameUpdate::UguiCanvas(GameUpdate::eCanvasType::FADE)->m_Raycast);
    EXPECT_EQ(update->ContAccessRetryCallback(), 0);  // the question can be answered under a fade
    Run();
    EXPECT_TRUE(touch());
}

TEST_F(Game, TheQuestionOfAFailedRequestNeverWaitsForAWindowThatIsGone) {
    auto* update = GameUpdate::Instance();
    auto* dialog = GameUiDialogMain::Instance();
    EXPECT_EQ(update->ContAccessRetryCallback(), 0);
    Run(10);
    EXPECT_EQ(update->ContAccessRetryCallback(), 0);
    ASSERT_TRUE(dialog->GetDialogOpen());
    dialog->ForceClose();
    Run(10);
    EXPECT_EQ(update->ContAccessRetryCallback(), 0);
    EXPECT_TRUE(dialog->GetDialogOpen()) << "asked again";

    GameSceneBase::SetErrorPage(-10, "new data");
    int32_t answer = 0;
    for (int32_t i = 0; i < 200 && !answer; ++i) Run(), answer = update->ContAccessRetryCallback();
    EXPECT_EQ(answer, 2);
    EXPECT_FALSE(GameUpdate::IsAccessRetry);
    EXPECT_TRUE(RunTo("ErrorPage"));
}

TEST_F(Game, AsksBeforeItQuits) {
    EXPECT_FALSE(ScenePlayer::AskQuit());
    Run(10);
    auto* question = GameManager::GameExitDialog();
    EXPECT_TRUE(question->ChkDialogDisp());
    // A screen that comes up meanwhile keeps its back key.
    int32_t pressed = 0;
    BackKey screen;
    screen.Set([&] { ++pressed; });
    question->m_BtnInputType = GameExitDialog::eBtnInputType::NO;
    Run(2);
    EXPECT_FALSE(question->ChkDialogDisp());
    GameManager::PressBackKey();
    EXPECT_EQ(pressed, 1);
    question->ForceQuitFlgTrue();
    EXPECT_TRUE(ScenePlayer::AskQuit());
}

TEST_F(Game, ClearsDownloadsAndNothingElse) {
    AppFolders before = Folders();
    std::string install = std::exchange(CriDataMan::m_InstallFolder, "build/test_clean");
    Folders() = {"build/test_clean", "build/test_clean/cache", before.shipped};
    std::string storage = GameAddress::GetStoragePath();
    if (storage.starts_with("file://")) storage.erase(0, 7);
    ASSERT_TRUE(IsBelow("build/test_clean", storage));
    auto left = [&] {
        std::string names;
        for (auto& path : ListFiles("build/test_clean")) names += std::string(FileName(path)) + " ";
        return names;
    };
    EXPECT_TRUE(DeleteFolder("build/test_clean"));
    for (auto& path : {"build/test_clean/options.json"s, "build/test_clean/a.acb"s, "build/test_clean/deeper/b.acb"s,
                       JoinPath(storage, "c.bytes"), JoinPath(storage, "deeper/d.bytes"), JoinPath(storage, "e.txt")})
        ASSERT_TRUE(WriteFile(path, "x"));
    GameUpdate::Instance()->ContCleanCacheBinary();
    EXPECT_EQ(left().find(".bytes"), std::string::npos) << left();
    EXPECT_NE(left().find("e.txt"), std::string::npos) << left();
    GameUpdate::Instance()->ContCleanCacheAll();
    EXPECT_EQ(left(), "b.acb options.json ");
    EXPECT_FALSE(GameUpdate::Instance()->ChkFileIoError());
    EXPECT_TRUE(DeleteFolder("build/test_clean"));
    Folders() = before;
    CriDataMan::m_InstallFolder = install;
}

TEST_F(Game, AGameSpeedLastsFiveFrames) {
    GameUpdate::Instance()->SetGameSpeed(2);
    Run(5);
    EXPECT_EQ(Clock::TimeScale(), 2);
    Run(2);
    EXPECT_EQ(Clock::TimeScale(), 1);
}

TEST_F(Game, AnErrorEndsEverythingAndShowsItsPageOnce) {
    auto scene = [] { return ScenePlayer::FindFirst<SceneTitle>(); };
    GameSceneBase::SetErrorPage(-5, "first");
    EXPECT_FALSE(GameSceneBase::ChkErrorAccess());
    Run();
    EXPECT_TRUE(GameSceneBase::ChkErrorAccess());
    GameSceneBase::SetErrorPage(-11, "second");
    ASSERT_TRUE(scene());
    ASSERT_TRUE(RunTo("ErrorPage"));
    Run(30);
    EXPECT_TRUE(MenuMan::FindStackType<ErrorPageStackBase>());
    EXPECT_EQ(GameSceneBase::ErrorCode(), -11);
    EXPECT_EQ(GameSceneBase::ErrorMessage(), "second");
    EXPECT_FALSE(GameSceneBase::ChkErrorAccess());
    SceneErrorPage::SetFinishReq();
    EXPECT_TRUE(RunTo("Title"));
    Run(30);
    EXPECT_TRUE(MenuMan::IsCurrentMenuReady() && MenuMan::m_MenuCurrent);
}

TEST_F(Game, AnUnknownCharacterAsksForNewerDataOnce) {
    GameParam::SetFailLoadCharaData(true);
    Run(10);
    EXPECT_FALSE(GameParam::FailLoadCharaData());
    EXPECT_FALSE(GameSceneBase::ChkErrorRequest());
    Run(10);
    EXPECT_EQ(GameSceneBase::ErrorCode(), -10);
    EXPECT_TRUE(RunTo("ErrorPage"));
}

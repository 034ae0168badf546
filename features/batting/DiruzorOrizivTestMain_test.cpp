#include "features/batting/DiruzorOrizivTestMain.h"

#include "data/master/GameParam.h"
#include "engine/base/File.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/canvas/EventTrigger.h"
#include "engine/render/Camera.h"
#include "engine/render/ObjectFile.h"
#include "engine/scene/TemplateStore.h"
#include "features/batting/stage/DiruzorOrizivInput.h"
#include "ui/DialogsFixture.h"
#include "ui/DiruzorOrizivUtil.h"

namespace {
using Main = DiruzorOrizivTestMain;
using Mode = Main::eGameMode;
using Mgr = DiruzorOrizivMgr;
using Define = DiruzorOrizivDefine;

// The stage with a game, and no screens.
struct Batting : Dialogs {
    void SetUp() override {
        Dialogs::SetUp();
        GameParam::ParamDiruzorOriziv() = *ReadTextFile("content/master/tables/batting_center.txt");
        Open({.battingId = 101, .clearHrNum = 4, .ballId = 1});
    }
    void TearDown() override {
        Mgr::Delete();
        Dialogs::TearDown();
    }
    static void Open(BattingInfoList course) {
        const std::string file = "content/bundles/mdl_diruzororiziv/mdl_diruzororiziv.prefab/object.txt";
        auto* stage = TemplateStore::Make("stage", [&](SceneObject& root) {
            ObjectFile::Build(ObjectFile::Read(*ReadTextFile(file), file), root, [](auto&) { return Texture::White(); });
        });
        Mgr::GetInfo info;
        info.battingList.emplace_back().battingInfoList.push_back(course);
        Mgr::Delete();
        Mgr::Create(info, stage, {}, {});
        ASSERT_TRUE(Mgr::GameMain());
        DiruzorOrizivUIGame::SetGameInputActive(true);
        Run(2);
    }
    static Main& Game() { return *Mgr::GameMain(); }
    static void Touch(bool down) {
        DiruzorOrizivUIGame::InputLowArea()->Get<EventTrigger>()->Call(down ? ePointerEvent::DOWN : ePointerEvent::UP);
    }
    static void Step(int32_t rate) { GameLoop::Frame(1.0 / rate, GameLoop::eDrawing::SKIP); }
    static void Begin(int32_t course = 1) {
        Game().ReqInitGame();
        Game().ReqStartGame(course, Mgr::GetBattingInfoListByIdx(0));
    }
    static bool RunTo(Mode mode) {
        for (int32_t i = 0; i < 900 && Game().GameMode() != mode; ++i) Run();
        return Game().GameMode() == mode;
    }
    // Charges well and strikes so many seconds late.
    static bool Strike(float late, int32_t rate = 30) {
        constexpr float CHARGE = 0.9f;
        bool held = false, next = false;
        for (int32_t i = 0; i < 30 * rate; ++i) {
            const float rest = Game().TimeToSwing() + late;
            next = next || rest > CHARGE;
            if (held && rest <= 1.0f / static_cast<float>(rate)) return Touch(false), Step(rate), true;
            if (next && !held && rest <= CHARGE) Touch(held = true);
            Step(rate);
        }
        return false;
    }
};
}  // namespace

TEST_F(Batting, AGameGoesTheSameWayAtEveryFrameRate) {
    // The middle panel, that of early and that of late blows, and again.
    const float LATE[] = {-0.03f, -0.13f, 0.06f, -0.03f, -0.13f, 0.06f, -0.03f, -0.13f, 0.06f, -0.03f};
    std::vector<std::string> games;
    for (int32_t rate : {30, 60}) {
        SetRandomSeed(7);
        std::string log;
        bool ended = false;
        Game().OnSetRemainBallNum = [&](int32_t balls) { log += " " + std::to_string(balls); };
        Game().OnPlayMessage = [&](int32_t message) { log += "GEFSCO"[message]; };
        Game().OnGameEnd = [&](int32_t homeRuns, int32_t twoBreaks) {
            log += " " + std::to_string(homeRuns) + "," + std::to_string(twoBreaks);
            ended = true;
        };
        Begin();
        for (float late : LATE) ASSERT_TRUE(Strike(late, rate)) << log;
        for (int32_t i = 0; i < 12 * rate && !ended; ++i) Step(rate);
        games.push_back(log);
        Step(rate), Step(rate);
    }
    EXPECT_EQ(games[0], " 10 9G 8G 7G 6G 5G 4G 3G 2G 1G 0GC 10,0") << "three panels come again when all are broken";
    EXPECT_EQ(games[1], games[0]);
}

TEST_F(Batting, ABallCanBreakTwoPanelsOrMissTheWall) {
    const struct {
        const char* what;
        float z;
        size_t broken;
        bool touched;
    } CASES[] = {{"a seam", 2.7f, 2, true},
                 {"one of those two again", 0, 0, true},
                 {"the first panel", -5.4f, 1, true},
                 {"beside the wall", 9.7f, 0, false}};
    Begin();
    ASSERT_TRUE(RunTo(Mode::PitchingWait));
    for (auto& test : CASES) {
        SCOPED_TRACE(test.what);
        DiruzorOrizivBall ball;
        const BallPitchingParam pitch{"slow70", 5};
        ball.Init(nullptr, DiruzorOrizivParamMgr::GetBallMoveParam("slow70"), &pitch);
        ball.ReqHit(ball.GetJustTime(), {Define::PANEL_POS_X + 0.05f, Define::PANEL_POS_Y, test.z}, false);
        for (int32_t frame = 0; frame < 300 && !ball.IsFall(); ++frame) ball.Update(1 / 60.0f);
        EXPECT_EQ(ball.GetBreakNum(), test.broken);
        EXPECT_EQ(ball.IsPanelCollision(), test.touched);
    }
}

TEST_F(Batting, ThePitchPassesTheAimedCell) {
    const struct {
        float speed, kept;
        size_t points;
        float just, justSpeed;
    } CASES[] = {{100, 1, 72, 0.63f, 100}, {100, 0.5f, 98, 0.832f, 56.18f}, {20, 1, 280, 2.5f, 25.2f}};
    for (auto& test : CASES) {
        SCOPED_TRACE(test.points);
        const BallMoveParam move{.m_Spd0_kmh = test.speed, .m_Frac0 = test.kept, .m_Frac1 = test.kept};
        DiruzorOrizivBallCurve curve;
        curve.Setup(move, -1, 1);
        EXPECT_EQ(curve.m_PosList.size(), test.points);
        EXPECT_NEAR(curve.m_JustTime, test.just, 0.002f);
        const Vec3 plate = curve.ConvertToWorld(curve.GetCurvePos(curve.m_JustTime));
        EXPECT_NEAR(plate.x, -0.5f, 0.01f);
        EXPECT_NEAR(plate.y, 0.839f + 0.2f, 0.01f) << "the upper row";
        EXPECT_NEAR(plate.z, -0.2f, 0.01f) << "the left column";
        DiruzorOrizivBall ball;
        const BallPitchingParam pitch{"", 5};
        ball.Init(nullptr, &move, &pitch);
        EXPECT_NEAR(ball.GetJustSpeedKMH(), test.justSpeed, 0.1f);
    }
}

TEST_F(Batting, ACourseWithAGapIsNamedAndStaysClosed) {
    ASSERT_TRUE(Mgr::IsOpen(Mgr::GetBattingInfoListByIdx(0)));
    for (const char* key : {"m_MoveBuf", "m_PanelId"}) {
        SCOPED_TRACE(key);
        LogCapture log;
        const std::string text = *ReadTextFile("content/master/tables/batting_center.txt");
        GameParam::ParamDiruzorOriziv() = Replace(text, key, "missing");
        Open({.battingId = 101, .clearHrNum = 4, .ballId = 1});
        EXPECT_FALSE(Mgr::IsOpen(Mgr::GetBattingInfoListByIdx(0)));
        EXPECT_TRUE(log.Has("the batting course 1 "));
    }
}

TEST_F(Batting, APauseGivesTheThrowUpAndAQuitTheGame) {
    int32_t balls = 0;
    Game().OnSetRemainBallNum = [&](int32_t left) { balls = left; };
    Begin();
    ASSERT_TRUE(RunTo(Mode::PitchingWait));
    while (Game().TimeToSwing() > 2) Run();
    Touch(true);
    Run(5);
    EXPECT_TRUE(Game().m_Player->IsSwingStart());
    Game().ReqPause(true);
    Run(60);
    EXPECT_TRUE(Game().IsPaused());
    EXPECT_TRUE(Game().m_Player->IsWait()) << "he does not stay in his charge";
    EXPECT_EQ(balls, 10);
    Game().ReqPause(false);
    ASSERT_TRUE(RunTo(Mode::Play)) << "the pitch comes again";
    EXPECT_EQ(balls, 9);
    Game().ReqQuitGame();
    Run(2);
    EXPECT_EQ(Game().GameMode(), Mode::Play) << "only between two throws";
    ASSERT_TRUE(RunTo(Mode::PitchingWait));
    Game().ReqPause(true);
    Run(2);
    Game().ReqQuitGame();
    Run(2);
    EXPECT_EQ(Game().GameMode(), Mode::CourseSelect);
    Begin();
    Game().ReqPause(true);
    ASSERT_TRUE(RunTo(Mode::PitchingWait));
    Run(2);
    EXPECT_TRUE(Game().IsPaused()) << "asked for before the first step of the game";
}

TEST_F(Batting, WhoChargesTooLongHitsBesideTheWallAndWhoRestsStrikesOut) {
    std::string log;
    Game().OnPlayMessage = [&](int32_t message) { log += "GEFSCO"[message]; };
    Begin();
    const float LONGEST = DiruzorOrizivParamMgr::SystemParam()->m_HoldMotionMaxSec;
    ASSERT_TRUE(RunTo(Mode::PitchingWait));
    while (Game().TimeToSwing() > LONGEST) Run();
    Touch(true);
    for (int32_t i = 0; i < 120 && log.empty(); ++i) Run();
    EXPECT_EQ(log, "F");
    Touch(false);
    for (int32_t i = 0; i < 240 && log.size() < 2; ++i) Run();
    EXPECT_EQ(log, "FS");
}

TEST_F(Batting, ABallThatNobodySwingsAtIsAStrikeHoweverFastItIs) {
    constexpr int32_t FASTEST = 4;
    std::string log;
    bool ended = false;
    Game().OnPlayMessage = [&](int32_t message) { log += "GEFSCO"[message]; };
    Game().OnGameEnd = [&](int32_t, int32_t) { ended = true; };
    for (int32_t rate = 20; rate <= 60; rate += 4) {
        log.clear(), ended = false;
        Begin(FASTEST);
        for (int32_t i = 0; i < 120 * rate && !ended; ++i) Step(rate);
        EXPECT_EQ(log, "SSSSSSSSSSO") << rate;
        Step(rate), Step(rate);
    }
}

// Nothing on the screens asks for these.
TEST_F(Batting, OtherWaysToThrowToSwingAndToLook) {
    auto& mgr = *Mgr::Instance();
    std::string log;
    Game().OnPlayMessage = [&](int32_t message) { log += "GEFSCO"[message]; };
    mgr.SetSwingType(Mgr::eSwingType::Touch), mgr.SetThrowTiming(Mgr::eThrowTiming::Manual);
    Begin();
    ASSERT_TRUE(RunTo(Mode::PitchingWait));
    Run(120);
    EXPECT_EQ(Game().GameMode(), Mode::PitchingWait) << "the player says when";
    Game().ReqAimMode(true);
    Run(30);
    EXPECT_TRUE(Game().IsAimMode());
    EXPECT_NEAR(DiruzorOrizivCameraMgr::GameCamera()->Owner()->Position().y, 2.4f, 0.01f);
    Game().ReqAimMode(false);
    ASSERT_TRUE(RunTo(Mode::PitchingWait));
    Run(2);
    Touch(true), Run(), Touch(false);
    ASSERT_TRUE(RunTo(Mode::Play));
    while (Game().TimeToSwing() > 0) Run();
    Touch(true), Run(), Touch(false);
    for (int32_t i = 0; i < 90 && log.empty(); ++i) Run();
    EXPECT_EQ(log, "G");
}

TEST_F(Batting, WithoutAWholeStageOrParametersThereIsNone) {
    Mgr::Delete();
    auto* stage = TemplateStore::Make("stage", [](SceneObject& root) { SceneObject::Create("BgStage", &root); });
    Mgr::Create({}, stage, {}, {});
    EXPECT_FALSE(Mgr::Instance());
    EXPECT_EQ(Mgr::GetBattingInfoListNum(), 0);
    EXPECT_EQ(Mgr::GetCourseIdByBattingId(5), 1);
    EXPECT_TRUE(Mgr::IsPracticeMode());
}

TEST_F(Batting, ANewCourseIsNewUntilItIsTold) {
    const auto reply = [](int32_t locked) {
        Mgr::GetInfo info;
        info.battingList.emplace_back().battingInfoList = {};
        for (auto [id, lock] : {std::pair{101, 0}, {102, locked}})
            info.battingList[0].battingInfoList.push_back({.battingId = id, .ballId = 1, .lockFlg = lock});
        return info;
    };
    int32_t id = 0;
    for (int32_t locked : {1, 1, 0, 0}) Mgr::SetNetGetBattingInfoData(reply(locked));
    EXPECT_TRUE(Mgr::CheckNewOpenBattingId(id));
    EXPECT_EQ(id, 102);
    Mgr::ClearNewOpen(id);
    Mgr::SetNetGetBattingInfoData(reply(0));
    EXPECT_FALSE(Mgr::CheckNewOpenBattingId(id));
}

TEST_F(Batting, TheCameraFollowsTheHeadOfItsList) {
    using Cameras = DiruzorOrizivCameraMgr;
    const auto height = [] { return Cameras::GameCamera()->Owner()->Position().y; };
    DiruzorOrizivCameraInfo debug, game;
    debug.m_Priority = DiruzorOrizivCameraInfo::ePriority::Debug;
    debug.m_Pos.y = 10, game.m_Pos.y = 20;
    const float before = height();
    Cameras::Entry(&debug, 1);
    Run(15);
    EXPECT_NEAR(height(), (before + 10) / 2, 0.01f) << "halfway";
    Run(20);
    Cameras::Entry(&game, 1);
    Run(5);
    EXPECT_NEAR(height(), 10, 0.01f);
    Cameras::Release(&debug, 0);
    Run(1);
    EXPECT_NEAR(height(), 20, 0.01f);
    Cameras::Release(&game, 0);

    BallCamera ball;
    ball.Init({0, 1, 0}, {0, 1, 10});
    ball.SetTargetPos({10, 0.5f, 1});
    for (int32_t i = 0; i < 40; ++i) ball.Update();
    EXPECT_NEAR(Camera::Main()->Owner()->LocalEuler().y, 90, 0.1f);
}

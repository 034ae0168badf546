#include "story/GameEventScriptPlay.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "battle/GameBattle.h"
#include "engine/base/Text.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasText.h"
#include "engine/sound/SoundMixer.h"
#include "framework/layout/AbsoluteLayout.h"
#include "game/BackKey.h"
#include "story/GameEventScriptMain.h"
#include "story/GameEventScriptMenu.h"
#include "ui/OverlaysFixture.h"
#include "ui/UiButtonNotifyBase.h"

namespace {
using Wait_ = GameEventScriptPlay::eWaitType;
using eContStep = GameEventScriptMain::eContStep;

// Stories that a test writes, played over an empty screen.
struct Stories : Overlays {
    static GameEventScriptMain& Main() { return *GameEventScriptMain::Instance(); }
    static GameEventScriptPlay& Play() { return *Main().Play(); }
    static GameUiEventScriptMain& Ui() { return *Play().m_UiMain; }

    void SetUp() override {
        Overlays::SetUp();
        SystemManager::BinaryEncryptFg = false;
        SoundMixer::Start(SoundMixer::eOutput::SILENT);
    }
    void TearDown() override {
        Stop();
        Overlays::TearDown();
    }
    // As the error page does it.
    static void Stop() {
        Main().ForceStop();
        Main().InitAll();
        MenuMan::DestroyMenuStack();
        MenuMan::DestroyCurrentMenu();
    }
    // Under a new name each time: the game keeps what it has fetched.
    std::string Offer(const std::string& text) {
        std::string name = "story" + std::to_string(++m_Offered) + ".bytes";
        EXPECT_TRUE(WriteFile(folder + "/content/data/Com/Event/" + name, ByteView(text)));
        return name;
    }
    int32_t m_Offered = 0;
    // Each line counts as an entry, except those that are indented.
    void Begin(const std::string& lines, GameEventScriptMain::eLayoutType type = {}, bool preInit = false) {
        std::string script;
        int32_t entries = 0;
        for (auto& line : Split(lines, '\n')) {
            bool text = line.starts_with("  ");
            entries += !text;
            script += (text ? line.substr(2) : line) + "\n";
        }
        Main().SetEventStartReq(Offer("x\nx,1," + std::to_string(entries) + "\n" + script), false, preInit, type);
        ASSERT_TRUE(Wait([] { return Main().Step() == eContStep::CONT_SCRIPT_MAIN; }));
    }
    static bool Waits(Wait_ type) {
        return Wait([&] { return Play().WaitType() == type; });
    }
    static bool IsOver() { return !Main().EventPlayFg() && !MenuMan::FindStackType<GameEventScriptMenuStack>(); }
    static bool Ends() { return Wait(IsOver); }
    static void Touch() {
        Play().SetNextCommandReq();
        Run();
    }
    // Touches and answers until the end.
    static bool ReadOn(int32_t answer = 0) {
        return Wait([&] {
            if (IsOver()) return true;
            Play().SetNextCommandReq();
            if (Play().WaitType() == Wait_::SELECT) Ui().m_Select.SelectText(answer);
            return false;
        });
    }
    static std::string Text(int32_t number) { return Ui().Cockpit("BC")->GetText(number)->Text(); }
    std::string Log() const {
        std::string said;
        for (auto& log : Play().GetLogList()) said += log->Text() + " ";
        return said;
    }
};

const std::string CHOICE = "SET_SELECT,3,0,1\nMESSAGE,10\n  a\nMESSAGE,3\n  b\nEND_SELECT\n";
}  // namespace

TEST_F(Stories, ATouchShowsTheWholeTextAndTheNextGoesOn) {
    Begin("TALK,-,2,,1,NONE,1\n  とても長いせりふがここにある\nWAIT_TOUCH\nMESSAGE,0,1\n  おわり\nEND");
    ASSERT_TRUE(Waits(Wait_::TEXT));
    int32_t talk = Play().CommandStep();
    Run(10);
    EXPECT_NEAR(Units(Text(1)), 10, 1) << "30 characters a second";
    Touch();
    EXPECT_EQ(Play().WaitType(), Wait_::TOUCH);
    EXPECT_EQ(Text(1), "とても長いせりふがここにある");
    Touch();
    EXPECT_EQ(Play().CommandStep(), talk + 1);
    Touch();
    Run(2);
    EXPECT_EQ(Text(1), "おわり");
    EXPECT_EQ(Play().GetLogList().size(), 2u);
    Touch();
    EXPECT_TRUE(Ends());
}

TEST_F(Stories, EveryStoryComesToItsEnd) {
    struct {
        const char *name, *lines;
        int32_t points;
    } const cases[] = {
        {"no END", "WAIT_SEC,0.1", 0},
        {"no place to jump to", "FORCED_JUMP,1\nWAIT_TOUCH", 0},
        {"no line after the answer", "SET_SELECT,3,0,1\nMESSAGE,10\n  a\nEND_SELECT\nWAIT_SEC,0.2\nSKIP_POS\nEND", 10},
        {"no answers", "SET_SELECT,3,0,1\nEND_SELECT\nJUMP_SELECT,3,0\nEND", 0},
        {"no answers and a time limit", "SET_SELECT,3,1,1\nEND_SELECT\nJUMP_SELECT,3,0\nEND", 0},
        {"only an answer for when time is up", "SET_SELECT,3,1,1\nMESSAGE,4\n  a\nEND_SELECT\nJUMP_SELECT,3,0\nEND", 4},
        {"no character",
         "SET_MODEL_CHARA,CH7700077,2,0,DISP_ON,1\nSET_ACTION_CHARA,CH7700077,1,1\nSET_VOICE,CH7700077,1\nEND", 0},
        {"no pictures",
         "SET_TEX_BG,0,77,0\nSET_TEX_BG,1,77,1\nSET_INSERT_IN,77\nSET_TITLE,77\nCHARACTER_APPEAR,77\nSET_TEX_ITEM,-"
         "5\nEND",
         0},
        {"no voices", "LOAD_BTL_VOICE,gv_nobody\nSET_VOICE,nobody,laugh\nSET_VOICE,nobody,1\nEND", 0},
        {"no cut scene", "SET_CUT_SCENE,nowhere\nEND", 0},
        {"numbers beyond every table",
         "SET_TEX_BG,77,1,0\nSET_ANIM_BG,-3,SHAKE,1\nSET_BG_ZOOM,9,1,0,0,0\nSET_SE_SYSTEM,NOISE\n"
         "SET_SE_OTHER,9999\nSET_VOICE,CH1300001,9999\nTALK,99999,0,,1,NONE,1\n  x\nEND",
         0}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.name);
        Begin(c.lines);
        EXPECT_TRUE(ReadOn());
        EXPECT_EQ(Main().GetSelectPoint(), c.points);
    }
}

TEST_F(Stories, AnAnswerLeadsToItsLinesAndCountsOnce) {
    const std::string lines =
        CHOICE +
        "JUMP_SELECT,3,0\nMESSAGE,0,1\n  first\nFORCED_JUMP,1\n"
        "JUMP_SELECT,3,1\nMESSAGE,0,1\n  second\nFORCED_JUMP_PLACE,1\nMESSAGE,0,1\n  after\nWAIT_TOUCH\nEND";
    const std::string said[] = {"first after ", "second after "};
    for (int32_t answer : {0, 1}) {
        Begin(lines);
        ASSERT_TRUE(Waits(Wait_::SELECT));
        Ui().m_Select.SelectText(answer);
        Run(2);
        Touch();
        Run(2);
        EXPECT_EQ(Log(), said[answer]);
        EXPECT_EQ(Main().GetSelectPoint(), answer ? 3 : 10);
        EXPECT_TRUE(ReadOn());
    }
}

TEST_F(Stories, AnswersAreShownThreeAtMost) {
    struct {
        int32_t limit;
        std::vector<std::string> texts;
        std::string shown;
        int32_t late;  // the answer when time is up
    } const cases[] = {{0, {"a"}, "a", -1},
                       {0, {"a", "b"}, "ab", -1},
                       {0, {"a", "b", "c"}, "abc", -1},
                       {0, {"a", "b", "c", "d"}, "abc", -1},
                       {0, {"a", "b", "c", "d", "e"}, "abc", -1},
                       {1, {"a", "b", "c"}, "ab", 2},
                       {1, {"a"}, "", 0}};
    Begin("WAIT_TOUCH\nEND");
    ASSERT_TRUE(Wait([] { return Ui().m_Select.IsLayout(); }));
    for (auto& c : cases) {
        GameEventScriptSelectInfo info;
        info.m_SelectText = c.texts;
        info.SetLimit(static_cast<float>(c.limit));
        Ui().m_Select.SelectWindowOn(info);
        Run();
        std::string shown;
        for (auto* text : GameUpdate::GetCanvasOver()->Owner()->GetAllBelow<CanvasText>(eSearch::ACTIVE))
            for (auto* above = text->Owner(); above; above = above->Parent())
                if (above->Name().starts_with("sub_adv_sel")) shown += text->Text();
        EXPECT_EQ(shown, c.shown);
        int32_t frames = 0;
        while (c.limit && !Ui().m_Select.SelectLimitUpdate(info)) Run(), ++frames;
        EXPECT_NEAR(frames, c.limit * 30, 1);
        EXPECT_EQ(info.m_Result, c.late);
    }
    Ui().m_Select.SelectText(0);
    EXPECT_TRUE(ReadOn());
}

TEST_F(Stories, ASkipLandsOnItsPlaceOrAtTheEnd) {
    for (std::string before : {"WAIT_TOUCH\n", "WAIT_SEC,100\n", CHOICE.c_str()})
        for (std::string after : {"SKIP_POS\nMESSAGE,0,1\n  landed\nEND", "MESSAGE,0,1\n  never\nEND"}) {
            SCOPED_TRACE(before + after);
            Begin(before + "MESSAGE,0,1\n  passed over\n" + after);
            ASSERT_TRUE(Wait([] { return Play().WaitType() != Wait_::NONE && Play().WaitType() != Wait_::DATA_LOAD; }));
            Play().SetSkipFg();
            EXPECT_TRUE(GameBattle::m_TheaterSkipFg);
            if (after.starts_with("SKIP_POS")) {
                ASSERT_TRUE(Wait([this] { return Log() == "landed " && Play().WaitType() == Wait_::TOUCH; }));
                Play().SetSkipFg();
                Run(2);
                EXPECT_EQ(Play().WaitType(), Wait_::TOUCH) << "its place has been passed";
                Touch();
            }
            EXPECT_TRUE(Ends());
        }
}

TEST_F(Stories, SkippingIsAskedForOnce) {
    for (bool passed : {false, true})
        for (auto answer : {Btn::No, Btn::Yes}) {
            SCOPED_TRACE(passed * 10 + answer);
            Begin(std::string(passed ? "SKIP_POS\nMAIN_UI_ON\n" : "MAIN_UI_ON\n") +
                  "WAIT_TOUCH\nSKIP_POS\nWAIT_TOUCH\nEND");
            ASSERT_TRUE(Waits(Wait_::TOUCH));
            int32_t step = Play().CommandStep();
            auto* skip = Ui().Cockpit("TR")->GetButton(Btn::Btn02);
            Back();
            ASSERT_TRUE(Wait([] { return Service().GetDialogInitialize(); }));
            Appear();
            EXPECT_EQ(Dialogs::Text(1), GameMessage::GetComMes(common_SkipSceneConfirm));
            Press(Window(), answer);
            ASSERT_TRUE(Wait([] { return !Service().GetDialogInitialize(); }));
            Run(30);
            bool skipped = answer == Btn::Yes && !passed;
            EXPECT_EQ(Play().CommandStep(), skipped ? step + 2 : step);
            EXPECT_EQ(skip->IsEnableTouch(), !skipped);
            EXPECT_TRUE(Ui().Cockpit("CC")->GetButton(Btn::Btn00)->ButtonNotify()->IsEnableLayer());
            EXPECT_TRUE(ReadOn());
        }
}

TEST_F(Stories, TheBacklogStopsTheStory) {
    Begin("TALK,-,0,,1,NONE,1\n  one\nWAIT_SEC,1\nMESSAGE,0,1\n  two\nEND");
    ASSERT_TRUE(Waits(Wait_::TOUCH));
    for (bool byKey : {true, false}) {
        Play().SetLogFg();
        ASSERT_TRUE(Wait([] { return Play().LogStep() == GameEventScriptPlay::eLogStep::UPDATE; }));
        EXPECT_TRUE(Ui().m_Text.LogBase()->GetActive());
        Touch();
        EXPECT_EQ(Log(), "one ");
        if (byKey)
            Back();
        else
            Play().SetLogFg();
        ASSERT_TRUE(Wait([] { return !Play().LogModeFg(); }));
        EXPECT_FALSE(Ui().m_Text.LogBase()->GetActive());
        EXPECT_EQ(Text(1), "one") << "the window comes back with its text";
    }
    EXPECT_TRUE(ReadOn());
    Begin("MESSAGE,0,1\n  one\nEND", GameEventScriptMain::eLayoutType::BATTLE);
    ASSERT_TRUE(Waits(Wait_::TOUCH));
    EXPECT_EQ(Log(), "");
    EXPECT_TRUE(ReadOn());
}

TEST_F(Stories, AStoppedStoryLeavesNothingBehind) {
    int32_t below = 0;
    BackKey screen;
    screen.Set([&] { ++below; });
    Begin("WAIT_TOUCH\nEND", GameEventScriptMain::eLayoutType::BATTLE);
    ASSERT_TRUE(Waits(Wait_::TOUCH));
    EXPECT_FLOAT_EQ(GameSound::Instance()->m_DuckingRateReq, 0.4f);
    Play().SetLogFg();
    Play().SetSkipFg();
    Stop();
    EXPECT_FALSE(Main().EventPlayFg());
    EXPECT_EQ(GameSound::Instance()->m_DuckingRateReq, 1);
    Run();
    Back();
    EXPECT_EQ(below, 1);

    MenuMan::MenuStackPush(New<BelowStack>());
    Begin("WAIT_TOUCH\nEND", {}, true);
    Run(5);
    EXPECT_TRUE(Main().IsPreInit());
    EXPECT_EQ(Play().CommandStep(), -1) << "it waits for its start";
    Main().EventStartReq();
    ASSERT_TRUE(Waits(Wait_::TOUCH));
    EXPECT_FALSE(Play().LogModeFg());
    Run(5);
    EXPECT_EQ(Play().CommandStep(), 0);
    EXPECT_TRUE(ReadOn());
}

TEST_F(Stories, ADamagedScriptIsGivenUp) {
    std::string name = Offer("x\nx,1,5\nSTART\n");
    Main().SetEventStartReq(name);
    ASSERT_TRUE(Wait([] { return Service().GetDialogInitialize(); }));
    Appear();
    EXPECT_EQ(Dialogs::Text(1), "シナリオファイルが読み込めませんでした。\n");
    auto log = m_Server->Log();
    EXPECT_EQ(std::ranges::count_if(log, [&](auto& path) { return path.ends_with(name); }), 3);
    Press(Window(), Btn::Close);
    EXPECT_TRUE(Ends());
}

TEST_F(Stories, HoldingTheScreenDoublesTheSpeed) {
    auto hold = [](int32_t frames) {
        for (; frames; --frames) {
            Input::AddTouch(0, eTouchPhase::MOVED, {100, 100});
            Run();
        }
    };
    Begin("WAIT_SEC,3\nWAIT_SEC,100\nEND");
    ASSERT_TRUE(Waits(Wait_::TIME));
    Input::AddTouch(0, eTouchPhase::BEGAN, {100, 100});
    hold(28);
    EXPECT_FALSE(Ui().m_Controls.FastForward());
    hold(3);
    EXPECT_TRUE(Ui().m_Controls.FastForward());
    EXPECT_TRUE(Ui().Cockpit("FBC")->GetActive());
    int32_t step = Play().CommandStep();
    hold(31);
    EXPECT_EQ(Play().CommandStep(), step + 1) << "two seconds went by in one";
    Input::AddTouch(0, eTouchPhase::ENDED, {100, 100});
    Run(2);
    EXPECT_FALSE(Ui().m_Controls.FastForward());
    Play().SetSkipFg();
    EXPECT_TRUE(Ends());
}

TEST_F(Stories, TheWindowShakesWhenItsTimeHasCome) {
    struct {
        float seconds, delay;
        int32_t from, to;  // frames after the request
    } const cases[] = {{0.5f, 0, 1, 15}, {0.5f, 0.5f, 15, 30}, {-1, -5, 5, 20}};
    Begin("WAIT_TOUCH\nEND");
    ASSERT_TRUE(Waits(Wait_::TOUCH));
    for (auto& c : cases) {
        Ui().m_Text.SetMainWindowTextReq(0, "", std::string(20, 'x'), "", -1, 1);
        Ui().m_Text.SetMesShake(1, c.seconds, c.delay);
        int32_t first = 0, last = 0;
        for (int32_t frame = 1; frame < 60; ++frame) {
            Run();
            Ui().m_Text.ChkMainWindowTextFinish();
            auto* layer = Ui().Cockpit("BC")->GetAbsoluteLayer("sw_anim_adv_mes_set_adv_mes");
            if (layer->GetAnimCount() < layer->SearchLabelTime("s_03")) continue;
            if (!first) first = frame;
            last = frame;
        }
        EXPECT_NEAR(first, c.from, 2) << c.delay;
        EXPECT_NEAR(last, c.to, 2) << c.delay;
    }
    EXPECT_TRUE(ReadOn());
}

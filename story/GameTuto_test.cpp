#include "story/GameTuto.h"

#include <filesystem>

#include "assets/ComImageLoad.h"
#include "data/Records.h"
#include "engine/canvas/Canvas.h"
#include "game/BackKey.h"
#include "net/GameNetGeneral.h"
#include "scenes/GameSceneBase.h"
#include "story/GameEventScriptMain.h"
#include "story/MenuTutoPictureStack.h"
#include "story/TutoData.h"
#include "story/TutoPlayMain.h"
#include "ui/OverlaysFixture.h"

namespace {
using Id = GameTuto::eTutoDef;
using Clear = GameTuto::eClearFg;

// One record of a script: the command and its texts, as they are written in the sources.
std::string Script(std::initializer_list<std::string> lines) {
    std::string script;
    for (std::string line : lines) {
        for (auto commas = std::ranges::count(line, ','); commas < TutoPlayMain::COMMAND_PARAM_NUM; ++commas)
            line += ',';
        script += line + '\0';
    }
    return script;
}

// A script as it is packed for delivery.
Bytes Delivered(const std::string& name) {
    std::string content = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
    auto script = ReadFile(content + "/data/Com/Param/" + name + ".bytes");
    EXPECT_TRUE(script) << "the content is not packed";
    return script.ValueOr({});
}

struct Tutorials : Overlays {
    void SetUp() override {
        Overlays::SetUp();
        GameAddress::SetAutoSelectUrl(m_Server->Url(), m_Server->Url() + "/data/", "", "");
        SystemManager::BinaryEncryptFg = false;
        Tuto().m_TutoClearList.fill(Clear::NOT_CLEAR);
    }
    void TearDown() override {
        Tuto().SetPlayFinish();
        Tuto().SetPlayForcedTermination();
        GameSceneBase::SetErrorPageClear();
        Overlays::TearDown();
    }
    static GameTuto& Tuto() { return *GameTuto::Instance(); }
    void Start(const std::string& script, int32_t step = -1) {
        ASSERT_TRUE(WriteFile(folder + "/content/data/Com/Param/tutorial_001.bytes", ByteView(script)));
        ASSERT_TRUE(WriteFile(folder + "/content/server/User/editTutorialData.json",
                              ByteView(std::string_view(R"({"rewardList": [{"kind": 1, "value": 2, "count": 3}]})"))));
        ASSERT_TRUE(Tuto().SetStartReq(Id::STEP_TUTO_FLAG001, step));
        ASSERT_TRUE(Wait([] { return Tuto().IsReady(); }));
    }
    static bool WaitAt(int32_t point) {
        return Wait([&] { return Tuto().GetStepScriptNeedInput() == point; });
    }
    static bool Ends() {
        return Wait([] { return !Tuto().ChkPlay(); });
    }
    static void Touch(Vec2 pixel = {700, 400}) {
        Input::AddTouch(0, eTouchPhase::BEGAN, pixel);
        Run();
        Input::AddTouch(0, eTouchPhase::ENDED, pixel);
        Run(2);
    }
};
}  // namespace

TEST(TutorialScripts, ReadWhatCanBePlayed) {
    struct Case {
        const char* name;
        std::string bytes;
        std::vector<std::string> commands;
    };
    const std::string good = Script({"WaitBlank", "SetMessage,0,label,a,b,c"});
    const Case cases[] = {
        {"whole", good, {"WaitBlank", "SetMessage"}},
        {"cut off", good.substr(0, good.size() - 1), {"WaitBlank"}},
        {"cut off in a name", good + "Wait", {"WaitBlank", "SetMessage"}},
        // These are passed over, but keep their places: screens jump to fixed ones.
        {"an unknown command", Script({"SetPlayFinish", "WaitBlank"}), {"-", "WaitBlank"}},
        {"an unknown wait point",
         Script({"WaitFree,NOWHERE", "WaitFree,GOTO_BATTLE_1_1", "WaitFree,1"}),
         {"-", "WaitFree", "WaitFree"}},
        {"empty", "", {}},
    };
    for (auto& test : cases) {
        std::vector<std::string> names;
        auto read = TutoPlayMain::ReadScript(ByteView(test.bytes));
        for (auto& command : read) names.push_back(command.m_Operation ? command.m_CommandName : "-");
        EXPECT_EQ(names, test.commands) << test.name;
    }
    EXPECT_EQ(TutoPlayMain::ReadScript(ByteView(good))[1].m_Param[3], "b,c") << "the last text may hold commas";
}

TEST_F(Tutorials, TheServersListSaysWhatIsOpen) {
    Tuto().SetTutoListSave({});
    EXPECT_TRUE(Tuto().ChkClear(Id::STEP_TUTO_FLAG001));
    EXPECT_FALSE(Tuto().SetStartReq(Id::STEP_TUTO_FLAG001));
    TutorialList open[5];
    const int32_t ids[] = {0, 1, 46, 47, -3};
    for (size_t i = 0; i < std::size(open); ++i) open[i].tutorialId = ids[i];
    Tuto().SetTutoListSave({std::begin(open), std::end(open)});
    EXPECT_EQ(std::ranges::count(Tuto().m_TutoClearList, Clear::NOT_CLEAR), 2);
    EXPECT_FALSE(Tuto().ChkClear(Id::STEP_TUTO_FLAG001) || Tuto().ChkClear(Id::STEP_TUTO_FLAG125));
    GameParam::m_BtlOtherDataList.resize(151);  // older data lack what is needed for a changed character
    Tuto().SetTutoListSave({});
    for (int32_t id : {-1, 46}) EXPECT_FALSE(Tuto().SetStartReq(id, -1, true) || Tuto().ForceStartReq(id)) << id;
}

TEST_F(Tutorials, ScreensLeadOn) {
    Start(Script({"WaitBlank", "Dance", "WaitFree,GOTO_BATTLE_1_1", "WaitFree,3", "WaitBlank", "WaitFree,5"}), 1);
    EXPECT_FALSE(Tuto().SetStartReq(Id::STEP_TUTO_FLAG003)) << "one plays";
    ASSERT_TRUE(WaitAt(1));
    Tuto().SetDisableNext(true);
    Tuto().SetStepScriptNext();
    Run(3);
    EXPECT_EQ(Tuto().GetStepScriptNeedInput(), 1);
    Tuto().SetDisableNext(false);
    Tuto().SetStepScriptNext();
    Run(2);
    EXPECT_EQ(Tuto().GetStepScriptNeedInput(), 3);
    Tuto().SetStepScriptNext();
    Run(2);
    EXPECT_EQ(Tuto().GetStepScriptNeedInput(), -1);
    Tuto().SetStepScriptReq(99);
    EXPECT_TRUE(Ends());
    EXPECT_EQ(Tuto().GetPlayId(), -1);
}

TEST_F(Tutorials, EveryReportIsSentBeforeTheEnd) {
    Start(Script({"WaitFree,1"}));
    ASSERT_TRUE(WaitAt(1));
    std::vector<int32_t> rewards;
    Tuto().ComAccessFunc = [&](auto& list) { rewards.push_back(list.at(0).count); };
    EXPECT_TRUE(Tuto().SetClearAccessReq());
    EXPECT_TRUE(Tuto().SetClearAccessReq(Id::STEP_TUTO_FLAG003));  // while the first one is on its way
    EXPECT_TRUE(Tuto().SetClearAccessReq(Id::STEP_TUTO_FLAG003));
    EXPECT_FALSE(Tuto().ChkClearAccessComp());
    Tuto().SetStepScriptNext();
    Run(5);
    EXPECT_TRUE(Tuto().ChkPlayId(Id::STEP_TUTO_FLAG001)) << "it waits for its report";
    ASSERT_TRUE(Ends());
    auto log = m_Server->Log();
    EXPECT_EQ(std::ranges::count(log, "/User/editTutorialData"), 2);
    EXPECT_TRUE(Tuto().ChkClear(Id::STEP_TUTO_FLAG001) && Tuto().ChkClear(Id::STEP_TUTO_FLAG003));
    EXPECT_TRUE(Tuto().ChkClearAccessComp());
    EXPECT_EQ(rewards, std::vector{3});
    EXPECT_FALSE(Tuto().SetClearAccessReq(Id::STEP_TUTO_FLAG001)) << "cleared already";
    EXPECT_FALSE(Tuto().SetClearAccessReq()) << "nothing plays";
}

TEST_F(Tutorials, AFailedReportDoesNotBlockLaterOnes) {
    Start(Script({"WaitBlank"}));
    m_Server->AddFault({"/User/editTutorialData", "code -20101"});
    EXPECT_TRUE(Tuto().SetClearAccessReq());
    ASSERT_TRUE(Wait([] { return Tuto().TutoClearAccessReq() == -1; }));
    EXPECT_EQ(Tuto().StepClearAccess(), GameTuto::eStepClearAccess::NONE);
    EXPECT_FALSE(Tuto().ChkClear(Id::STEP_TUTO_FLAG001) || Tuto().ChkClearAccessComp());
    Tuto().SetStepClearAccess(GameTuto::eStepClearAccess::WAIT);
    Tuto().SetPlayForcedTermination();
    EXPECT_EQ(Tuto().StepClearAccess(), GameTuto::eStepClearAccess::NONE);
}

TEST_F(Tutorials, ItsBackKeyGoesWithIt) {
    int32_t below = 0;
    BackKey screen;
    screen.Set([&] { ++below; });
    Start(Script({"WaitInput", "WaitFree,1"}));
    Run(2);
    Back();
    EXPECT_TRUE(WaitAt(1)) << "the back key goes on where a touch would";
    Back();
    EXPECT_EQ(below, 0);
    Tuto().SetPlayFinish();
    Run();
    Back();
    EXPECT_EQ(below, 1);
}

// The fight looks for these points in this order; it begins at 20 and goes on at 93 when it is over early.
TEST(TutorialScripts, TheFirstFightFindsItsPlaces) {
    auto script = Delivered("tutorial_001");
    auto commands = TutoPlayMain::ReadScript(script);
    ASSERT_GT(commands.size(), 93u);
    std::vector<std::string> points;
    for (size_t i = 20; i < commands.size(); ++i)
        if (commands[i].m_CommandName == "WaitFree") {
            points.push_back(commands[i].m_Param[0]);
            EXPECT_EQ(i > 93, points.back() == "GOTO_HOME_1_1") << points.back();
        }
    EXPECT_EQ(points, (std::vector<std::string>{"WAIT_NORMAL_ATACK_1_1", "PLAY_SKILL_ATACK_1_1", "PLAY_SKILL_ATACK_1_2",
                                                "WAIT_HEAT_ACTION_1_1", "PLAY_HEAT_ACTION_1_1", "PLAY_QTE_1_1",
                                                "GOTO_HOME_1_1"}));
    EXPECT_EQ(commands[20].m_CommandName, "WaitBlank");
}

// All commands in one script, as it is delivered; nobody but the player does anything.
TEST_F(Tutorials, ThePlayerSeesEverythingThatThereIs) {
    auto script = Delivered("tutorial_009");
    std::set<std::string> used;
    for (auto& command : TutoPlayMain::ReadScript(script)) used.insert(command.m_CommandName);
#define TUTO_COMMAND(Name) EXPECT_TRUE(used.contains(#Name)) << #Name;
    TUTO_COMMANDS(TUTO_COMMAND)
#undef TUTO_COMMAND
    Start(std::string(ByteView(script).Text()));
    bool spoken = false, pages = false;
    for (int32_t i = 0; i < 3000 && Tuto().GetStepScriptNeedInput() != 1300; ++i) {
        spoken |= Shown("root_tutorial_00_a") != nullptr;
        pages |= Shown("root_tutorial_02") != nullptr;
        if (i % 25 == 0) Touch();
        if (i % 40 == 0 && Shown("root_tutorial_02")) {
            UiButtonAnimeEventArgs next(eUiBtnType::Btn04, 0), close(eUiBtnType::Btn02, 0);
            Tuto().PlayMain()->CallbackTutorialPictureLayoutBtnAnimEnd(nullptr, next);
            Tuto().PlayMain()->CallbackTutorialPictureLayoutBtnAnimEnd(nullptr, close);
        }
        Run();
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    EXPECT_EQ(Tuto().GetStepScriptNeedInput(), 1300) << "step " << Tuto().GetStepScript();
    EXPECT_TRUE(spoken && pages);
    EXPECT_FALSE(Tuto().IsActiveTutorialLayout()) << "all has been put away";
    Tuto().SetStepScriptReq(1000);
    EXPECT_TRUE(Ends());
    EXPECT_FALSE(Shown("root_tutorial_00_a") || Shown("root_tutorial_02"));
}

TEST_F(Tutorials, WhatWasNeverShownIsNoHindrance) {
    Start(Script({"SetMessage,9,Tuto_01_000",
                  "HideMessage",
                  "HideWindow",
                  "HideArrow",
                  "DispArrowCore,1,1,1",
                  "HideCursor",
                  "DispPanelLayout",
                  "SetCharacterActive,1",
                  "DispCursor,1,1,1,-4",
                  "DispArrow,1,1,1",
                  "DispArrow,1,1,1",
                  "DispArrow,1,1,1",
                  "DispArrow,1,1,1",
                  "DispArrow,1,1,1",
                  "DispArrow,1,1,1",
                  "SetCharacter,4",
                  "HideMessage",
                  "HideMessage",
                  "DispWindow,Tuto_01_000",
                  "HideWindow",
                  "HideWindow",
                  "WaitFree,7"}));
    EXPECT_TRUE(WaitAt(7)) << Tuto().GetStepScript();
}

TEST_F(Tutorials, MasksLetTouchesThroughTheirHole) {
    Start(Script({"MaskScreen,100,50,200,80", "WaitFree,1"}));
    ASSERT_TRUE(WaitAt(1));
    Run(15);
    auto* mask = Tuto().PlayMain()->BlackBackMask();
    ASSERT_TRUE(mask && mask->Owner()->ActiveInHierarchy());
    EXPECT_EQ(mask->m_Mask, Rect(-567, 245, 200, 80));
    struct Point {
        const char* name;
        Vec2 at;
        bool caught;
    };
    for (auto& [name, at, caught] : std::initializer_list<Point>{{"within", {-467, 285}, false},
                                                                 {"on the edge", {-567, 245}, false},
                                                                 {"left", {-567.5f, 285}, true},
                                                                 {"above", {-467, 325.5f}, true},
                                                                 {"right", {-366.5f, 285}, true}})
        EXPECT_EQ(mask->HitTest(at), caught) << name;
    Rect box = mask->Mesh().Box();
    EXPECT_LE(box.width, 1334 + 1) << "the hole has come to its size";
    mask->CloseMask();
    Run(14);
    EXPECT_FALSE(mask->Owner()->ActiveSelf());
}

TEST_F(Tutorials, TargetsAreFoundOnceTheyStand) {
    auto* canvas = GameUpdate::GetCanvasUI()->Owner();
    int32_t answers = 0;
    Ref<SceneObject> found;
    auto tell = [&](SceneObject* object) { ++answers, found = object; };
    EXPECT_FALSE(TutoGameObjectFinder::Create("", tell));
    TutoGameObjectFinder::Create("Target", tell);
    Run(10);
    auto* target = SceneObject::CreateRect("Target", canvas);
    for (int32_t i = 0; i < 20; ++i) {
        target->GetRect()->SetAnchoredPosition({static_cast<float>(i) * 5, 40});
        Run();
    }
    EXPECT_EQ(answers, 0) << "it moves";
    Run(5);
    EXPECT_EQ(answers, 1);
    EXPECT_EQ(found, target);
    EXPECT_FALSE(ScenePlayer::Find("TutoGameObjectFinder"));
    std::string x = "10", y = "20";
    TutoGameObjectFinder::ConvertScriptPosParam(target, x, y);
    EXPECT_EQ(x + "," + y, "772,355");
    TutoGameObjectFinder::Create("Nobody", tell);
    Run(80);
    EXPECT_EQ(answers, 2) << "not for ever";
    EXPECT_FALSE(found);
}

TEST_F(Tutorials, BattlesKnowWhenTheyTakeNoTouches) {
    using Steps = TutoData001::eStepScript;
    EXPECT_FALSE(TutoData001::m_ControlFg[Steps::FREE02] || TutoData001::m_ControlFg[Steps::HEAT_QTE01]);
    EXPECT_TRUE(TutoData001::m_ControlFg[Steps::FREE01] && TutoData001::m_ControlFg[-1] &&
                TutoData001::m_ControlFg[99]);
    EXPECT_FALSE(TutoData002::m_ControlFg[TutoData002::eStepScript::ENEMY_CHARGE05] ||
                 TutoData002::m_ControlFg[TutoData002::eStepScript::FREE03]);
}

// --- Picture pages

namespace {
struct PicturePages : Tutorials {
    static TutoPictureLayoutForm* Form() {
        auto stack = MenuMan::FindStackType<MenuTutoPictureStack>();
        auto menu = stack ? stack->MenuFind<TutoPictureLayoutMenu>() : nullptr;
        return menu && !menu->m_FormList.empty() ? As<TutoPictureLayoutForm>(menu->m_FormList[0]) : nullptr;
    }
    static bool Shows() {
        return Wait(
            [] { return Form() && Form()->m_Step == TutoPictureLayoutForm::eStep::WAIT && Shown("root_tutorial_02"); });
    }
    static bool Closed() {
        return Wait([] { return !MenuMan::FindStackType<MenuTutoPictureStack>(); });
    }
    static bool IsButtonShown(eUiBtnType type) {
        auto* button = Form()->m_Res->m_RootLayout->GetButton(type);
        return button && button->Owner()->ActiveInHierarchy();
    }
    static void Click(eUiBtnType type) {
        Form()->CallbackBtnClick(nullptr, UiButtonAnimeEventArgs(type, 0));
        Run(3);
    }
    template <class... A>
    static void Open(A&&... arguments) {
        MenuMan::MenuStackPush(New<MenuTutoPictureStack>(std::forward<A>(arguments)...));
    }
};
using Pictures = std::vector<std::string>;
}  // namespace

TEST_F(PicturePages, TurnAndClose) {
    int32_t below = 0;
    BackKey screen;
    screen.Set([&] { ++below; });
    Open(Pictures{"missing1.png", "../outside.png", "missing2.png"});
    ASSERT_TRUE(Shows()) << "pictures that cannot be had are blank pages";
    EXPECT_TRUE(IsButtonShown(eUiBtnType::Btn00) && IsButtonShown(eUiBtnType::Btn04));
    EXPECT_FALSE(IsButtonShown(eUiBtnType::Btn01) || IsButtonShown(eUiBtnType::Btn05));
    for (auto [button, page] : {std::pair{eUiBtnType::Btn03, 0},
                                {eUiBtnType::Btn04, 1},
                                {eUiBtnType::Btn04, 2},
                                {eUiBtnType::Btn04, 2},
                                {eUiBtnType::Btn03, 1}}) {
        Click(button);
        EXPECT_TRUE(Wait([page = page] { return Form()->m_DispPanelIndex == page; })) << page;
    }
    Back();
    EXPECT_TRUE(Closed());
    EXPECT_EQ(below, 0);
    Run();
    Back();
    EXPECT_EQ(below, 1) << "its own back key is gone, the one below is there";
}

TEST_F(PicturePages, CloseWhileTheyWaitAndWithoutPages) {
    Open(Pictures{});
    EXPECT_TRUE(Closed());
    m_Server->AddFault({"/data/", "silent", 100});
    Open(Pictures{"late.png"});
    ASSERT_TRUE(Wait([] { return Form() != nullptr; }));
    MenuMan::FindStackType<MenuTutoPictureStack>()->MenuFind<TutoPictureLayoutMenu>()->Close();
    EXPECT_TRUE(Closed());
    for (const bool byKey : {false, true}) {
        Open(Pictures{"dead.png", "dead too.png"});
        Run(240);
        ASSERT_TRUE(Form());
        EXPECT_TRUE(IsButtonShown(eUiBtnType::Btn04)) << "after some seconds the window is there without it";
        Click(eUiBtnType::Btn04);
        byKey ? Back() : Click(eUiBtnType::Btn00);
        EXPECT_TRUE(Closed()) << byKey;
    }
}

TEST_F(PicturePages, TheirButtonsAskTheScreen) {
    std::vector<int32_t> asked;
    bool closes = false;
    Open(Pictures{"a.png"}, "左", "右", [&](int32_t button) { return asked.push_back(button), closes; });
    ASSERT_TRUE(Shows());
    EXPECT_FALSE(IsButtonShown(eUiBtnType::Btn04)) << "one page";
    Click(eUiBtnType::Btn01);
    Click(eUiBtnType::Btn02);
    EXPECT_EQ(asked, (std::vector{0, 1}));
    EXPECT_TRUE(Form());
    closes = true;
    Click(eUiBtnType::Btn02);
    EXPECT_TRUE(Closed());
}

TEST_F(PicturePages, BannersLeadOnlyWhereThereIsAWay) {
    std::vector<BannerList> banners(2);
    banners[1].tranType = 5;
    for (auto& banner : banners) banner.imageFileName = "b.png";
    Open(banners);
    ASSERT_TRUE(Shows());
    auto* go = Form()->m_Res->m_RootLayout->GetButton(eUiBtnType::Btn01);
    EXPECT_FALSE(go->IsEnableTouch());
    Click(eUiBtnType::Btn04);
    ASSERT_TRUE(Wait([] { return Form()->m_DispPanelIndex == 1; }));
    EXPECT_TRUE(go->IsEnableTouch());
}

/*
 * Plays through the home scene with the helpers of the HomeScene fixture and checks which requests
 * are refused, where the way back leads, when the cover and the touch block end, and which
 * argument each link produces. A test asks for a tab, lets frames run until the switch has
 * settled, and then reads the static state of SceneHome, MenuMan, GameUser or the menu classes.
 * That state carries over from step to step, so the order of the calls within a test matters.
 */
#include "scenes/SceneHome.h"

#include "data/GameClock.h"
#include "data/GameDefine.h"
#include "data/master/GameParam.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/source/SampleData.h"
#include "engine/base/Text.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/device/Input.h"
#include "features/cards/MenuListStack.h"
#include "features/events/MenuEventStack.h"
#include "features/gacha/MenuGacha2Types.h"
#include "features/gvg/MenuGvGTopResultStackTypes.h"
#include "features/home/MenuHomeStack.h"
#include "features/legion/LegionWasshoiMenuTypes.h"
#include "features/presents/MenuPresent2Types.h"
#include "features/shop/MenuShop2Types.h"
#include "framework/sys/SystemManager.h"
#include "game/GameUpdate.h"
#include "scenes/HomeSceneTest.h"
#include "scenes/MenuBootStack.h"
#include "story/GameTuto.h"
#include "ui/GameUiLoadingMain.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeFade.h"
#include "ui/home/HomeResource.h"
#include "ui/home/HomeWindow.h"

namespace {
using Tab = SceneHome::SceneTab;
using Type = SceneHome::eSceneTranType;

TEST_F(HomeScene, RefusesWhatHasNoScreen) {
    Go(Tab::SCENE_SHOP);
    // A valid object of the wrong type for two of the tabs below, which shows that the type of an
    // argument is tested and not just its presence.
    auto talk = New<LegionWasshoiMenuTypes::sWasshoiTransitionArgument>(0);
    const struct {
        int32_t tab;
        SceneHome::Argument argument;
    } requests[] = {
        {-1, {}},
        {68, {}},
        {4, {}},
        {33, {}},
        {-70000, {}},
        {500, {}},
        {2, {}},
        {10, {}},
        {13, {}},
        {27, {}},
        {38, {}},
        {62, {}},
        {Tab::SCENE_SUPPORT_SELECTION, {}},
        {Tab::SCENE_SUPPORT_SELECTION, talk},
        {Tab::SCENE_GVG_RESULT, {}},
        {Tab::SCENE_LEGION_SELECT, talk},
        {Tab::SCENE_LEGION_AUDIENCE, New<SupportSceneTransitionArguments>(1, 0)},
    };
    LogCapture log;
    for (auto& [tab, argument] : requests) {
        SceneHome::Transition(static_cast<Tab>(tab), argument);
        // No frame is needed before this check, since an accepted request sets the flag at once.
        EXPECT_FALSE(SceneHome::IsTransition()) << tab;
    }
    // After 17 refusals the current tab and the way back are both as the first Go left them.
    EXPECT_EQ(SceneHome::GetNowScene(), Tab::SCENE_SHOP);
    EXPECT_EQ(SceneHome::GetPrevSceneTab(), Tab::SCENE_HOME);
    // The same object that was refused above is accepted by the tab whose row names its type.
    Go(Tab::SCENE_LEGION_AUDIENCE, talk);
    // 24 * 60 minutes are one day, counted from the server's clock and written as a number of the
    // form YYYYMMDD.
    const int32_t yesterday = DateTimeExtension::ToIntYYYYMMDD(GameClock::ServerNow() - TimeSpan::FromMinutes(24 * 60));
    Go(Tab::SCENE_GVG_RESULT, New<MenuGvGTopResultStackTypes::TransitionArg>(yesterday, 1));
    Go(Tab::SCENE_SUPPORT_SELECTION, New<SupportSceneTransitionArguments>(1, 0));
    EXPECT_EQ(SceneHome::GetNowScene(), Tab::SCENE_SUPPORT_SELECTION);
    // The result of a guild battle is not shown again on the way back.
    Back();
    // The step back from SCENE_SUPPORT_SELECTION would lead to SCENE_GVG_RESULT; it ends at
    // SCENE_GVG_TOP instead, a tab this test never opened itself.
    EXPECT_EQ(SceneHome::GetNowScene(), Tab::SCENE_GVG_TOP);
}

TEST_F(HomeScene, TheHeaderNamesTheScreenAndLeadsBack) {
    auto& header = *HomeResource::Instance();
    auto& bar = *HomeBottomButton::Instance();
    auto frames = [](int32_t count) {
        while (count--) Frame();
    };
    // Gives the screen 40 frames to come to rest before the button is pressed and two more to
    // react to it.
    auto back = [&] {
        frames(40);
        Input::AddBack();
        frames(2);
    };
    using Mode = HomeResource::eModeType;
    EXPECT_EQ(header.NowType(), Mode::MAP);
    EXPECT_FALSE(header.IsSubLayout());
    Go(Tab::SCENE_GACHA);
    EXPECT_EQ(header.NowType(), Mode::GACHA);
    EXPECT_TRUE(header.IsSubLayout());
    // Changes the header alone: the tab stays SCENE_GACHA while the header remembers the mode it
    // had and can return to it.
    header.SetSubLayoutMode(Mode::SHOP, true);
    EXPECT_EQ(header.PrevType(), Mode::GACHA);
    header.SetPrevSubLayoutMode();
    EXPECT_EQ(header.NowType(), Mode::GACHA);

    bar.SetOpen(true, true);
    frames(40);
    ASSERT_TRUE(bar.IsOpen());
    header.ActPrevBotton();
    EXPECT_FALSE(bar.IsOpen()) << "back first closes the bar";
    int32_t once = 0;
    // A screen can take the back button for itself. While the handler is set, a press runs it and
    // the tab stays; after Clear the next press leads home.
    HeaderBack screen;
    screen.Set([&] { ++once; });
    back();
    EXPECT_EQ(once, 1);
    screen.Clear();
    EXPECT_EQ(SceneHome::GetNowScene(), Tab::SCENE_GACHA);
    back();
    EXPECT_TRUE(Settle());
    EXPECT_EQ(SceneHome::GetNowScene(), Tab::SCENE_HOME);
    EXPECT_FALSE(header.IsSubLayout());
}

// The shown money walks to the new amount in 45 frames and then is exactly that.
TEST_F(HomeScene, TheHeaderKeepsThePlayersFigures) {
    // A limit far above the 1000000 used below, so that it cannot cut the shown amount short.
    GameDefine::SetMaxFunds(9999999999);
    GameUser::m_UserLevel = 5, GameUser::m_Stamina = 9, GameUser::m_MaxStamina = 10, GameUser::m_Money = 1000;
    // More than the 45 frames of a walk, so the count starts from a display at rest.
    for (int32_t i = 0; i < 100; ++i) Frame();
    // Adds one mark for each running digit image below the money layout, so the length of the
    // string is the number of digits on the screen, not the amount itself.
    auto digits = [] {
        std::string shown;
        for (auto* top : ScenePlayer::TopLevel())
            if (auto* money = top->FindBelow("set_hd_money (AbsoluteLayout)"))
                for (auto* image : money->GetAllBelow<RawImageEx>())
                    if (image->IsRunning() && Contains(image->Owner()->Name(), "num_b_00_")) shown += '#';
        return shown.size();
    };
    EXPECT_EQ(digits(), 4u);
    GameUser::m_Money = 1000000;
    Frame(), Frame();
    // An even walk from 1000 to 1000000 would add 999000 / 45 = 22200 a frame. One step would show
    // 23200 and two 45400, five digits in both cases, which proves that the display neither stands
    // still nor jumps.
    EXPECT_EQ(digits(), 5u);
    for (int32_t i = 0; i < 46; ++i) Frame();
    EXPECT_EQ(digits(), 7u);

    // One point is missing, 9 of 10, and falls due in a second. Once the maximum is reached there
    // is nothing left to recover, so the time must go back to its default.
    GameUser::m_StaminaRecoverTime = GameClock::ServerNow().AddSeconds(1);
    for (int32_t i = 0; i < 120; ++i) Frame();
    EXPECT_EQ(GameUser::m_Stamina, 10);
    EXPECT_TRUE(DateTimeExtension::isDefaultValue(GameUser::m_StaminaRecoverTime));
    // The figures are static and would otherwise be seen by the next test.
    GameUser::Clear();
}

TEST_F(HomeScene, ASecondRequestChangesNothing) {
    Go(Tab::SCENE_SHOP);
    Go(Tab::SCENE_GACHA);
    Go(Tab::SCENE_FRIEND);
    // Only the first of these three requests counts, as the other two arrive while it runs. Had
    // the second step back counted too, the scene would end at SCENE_SHOP and not at SCENE_GACHA.
    SceneHome::PrevTransition();
    SceneHome::PrevTransition();
    SceneHome::Transition(Tab::SCENE_GUILD);
    Settle();
    EXPECT_EQ(SceneHome::GetNowScene(), Tab::SCENE_GACHA);
    Back();
    EXPECT_EQ(SceneHome::GetNowScene(), Tab::SCENE_SHOP);
    Back();
    EXPECT_EQ(SceneHome::GetNowScene(), Tab::SCENE_HOME);
    bool ran = false;
    // At home the list is empty, so a step back starts no switch and must not run the event that
    // waits for one.
    SceneHome::SetPushBackEvent([&] { ran = true; });
    SceneHome::PrevTransition();
    EXPECT_FALSE(SceneHome::IsTransition() || ran);
}

// Its script has a wait for each part of the way, and hears nothing before it is there.
TEST_F(HomeScene, ALessonMayTakeLongerThanTheCover) {
    // Entries are separated by a null character. It is appended as a char, because a std::string
    // made from a literal ends at the first null inside it.
    std::string script = "WaitFree,1,,,";
    script += '\0';
    // Sixty entries between the button and WaitBlank keep the script busy while the switch is
    // already under way.
    for (int32_t i = 0; i < 60; ++i) script += std::string("SetMaskParent,,,,") + '\0';
    for (const char* wait : {"WaitBlank,,,,", "WaitFree,2,,,"}) script += wait + std::string(1, '\0');
    const std::string folder = Folders().persistent + "/lesson";
    ASSERT_TRUE(WriteFile(folder + "/data/Com/Param/tutorial_020.bytes", ByteView(script)));
    // A second server hands out the lesson's files, and the address set below sends file requests
    // there while the fixture's own server answers the rest.
    GameServer files({.content = folder});
    GameAddress::SetAutoSelectUrl(server.Url(), files.Url() + "/data/", "", "");
    // The script was written as plain bytes, so it must not be decrypted when read.
    SystemManager::BinaryEncryptFg = false;
    auto& lesson = *GameTuto::Instance();
    ASSERT_TRUE(lesson.SetStartReq(GameTuto::eTutoDef::STEP_TUTO_FLAG020, -1, true));
    // The number reported is the one behind WaitFree in the script: 1 at the first wait and, after
    // the switch to the shop, 2 at the last.
    ASSERT_TRUE(Wait([&] { return lesson.GetStepScriptNeedInput() == 1; }));
    lesson.SetStepScriptNext();  // the press of a button
    Go(Tab::SCENE_SHOP);
    Run(3);
    EXPECT_EQ(lesson.GetStepScriptNeedInput(), 2);
    // The lesson belongs to a singleton; left running, it would go on into later tests, where a
    // running tutorial also changes which requests are accepted.
    lesson.SetPlayFinish();
}

TEST_F(HomeScene, NamesTheScreenThatKeepsThePlayerWaiting) {
    // A menu that never reports itself as standing, so the cover has no reason to go.
    struct Late : MenuBase {
        void ComInsert() override {}
        void ResInsert() override {}
        void FormInsert() override {}
        bool Stands() override { return false; }
    };
    struct LateStack : MenuStackBase {
        void MenuInsert() override { MenuCreate<Late>(); }
    };
    struct Window : MenuStackBase {
        void MenuInsert() override {}
    };
    LogCapture log;
    MenuMan::MenuStackPush(New<LateStack>());
    // An empty stack lies on top, so the log line has to name the one below that is late and not
    // simply the topmost.
    MenuMan::MenuStackPush(New<Window>());
    SceneHome::UncoverWhenReady();
    // Long enough to pass the point at which the wait is reported.
    Run(610);
    EXPECT_TRUE(log.Has("LateStack has kept the player waiting"));
}

TEST_F(HomeScene, AWindowWhosePicturesDoNotComeHoldsNobodyUp) {
    // Never counts as filled, as if its pictures did not arrive.
    struct Window : HomeWindowForm {
        Window() : HomeWindowForm({"m_raid/root_m_raid_bosscall_pop_cc"}) {}
        void Fill() override {}
        bool IsFilled() const override { return false; }
    };
    // True while touches are blocked.
    const auto rest = [] { return !GameUpdate::GetCanvasUI()->m_Raycast; };
    MenuMan::MenuStackPush(New<HomeFormStack>(New<Window>()));
    ASSERT_TRUE(Wait([] { return MenuMan::IsCurrentMenuReady(); }));
    Run(30);
    EXPECT_TRUE(rest()) << "a second touch would open another one";
    // IsFilled still returns false here, so the block must end by itself after a while and not
    // because the window became complete.
    EXPECT_TRUE(Wait([&] { return !rest(); }));
}

TEST_F(HomeScene, TheWayBackIsForgottenAtHomeAndInTheTown) {
    // Each round ends at home with an empty list, so the next one starts without traces of the
    // last.
    for (auto [from, kept] :
         {std::pair{Tab::SCENE_MISSION, true}, {Tab::SCENE_PANEL_MISSION, true}, {Tab::SCENE_SHOP, false}}) {
        Go(from);
        Go(Tab::SCENE_DISPATCH);
        EXPECT_EQ(MenuHomeStack::Mission_to_TownFlag, kept);
        // From the two mission tabs the way back survives the town; from the shop it is dropped,
        // which gives NONE.
        EXPECT_EQ(SceneHome::GetPrevSceneTab(), kept ? from : Tab::NONE);
        Go(Tab::SCENE_HOME);
        EXPECT_EQ(SceneHome::GetPrevSceneTab(), Tab::NONE);
    }
}

TEST_F(HomeScene, InformationLeavesTheScreenAsItIs) {
    Go(Tab::SCENE_SHOP);
    // Kept to compare the object itself: a shop that was closed and opened anew would be a
    // different stack.
    Ptr<MenuStackBase> shop = MenuMan::m_MenuCurrent;
    Go(Tab::SCENE_INFO);
    EXPECT_EQ(SceneHome::GetNowScene(), Tab::SCENE_SHOP);
    EXPECT_TRUE(MenuMan::m_MenuStackTbl.empty()) << "the page has a window of its own";
    EXPECT_EQ(MenuMan::m_MenuCurrent, shop);
}

TEST_F(HomeScene, BothPresentBoxesShareOneFilter) {
    ReadSampleData();  // characters are among the presents
    auto filter = [](Tab tab) {
        // An argument of an unrelated type, given on purpose: the present tabs must replace it
        // with their own.
        Go(tab, New<MenuGacha2Types::sTransitionGachaId>(1));
        auto* argument = As<MenuPresent2Types::sPresentFilterTransitionArgument>(SceneHome::NowSceneArgment());
        return argument ? argument->filterData : nullptr;
    };
    auto own = filter(Tab::SCENE_PRESENT);
    EXPECT_TRUE(own);
    // Compares pointers, so two filters with equal contents would not pass.
    EXPECT_EQ(filter(Tab::SCENE_PRESENT_GUILD), own);
}

TEST_F(HomeScene, LinksOpenTheirScreensWithArguments) {
    auto chosen = New<MenuGacha2Types::sTransitionGachaId>(7);
    auto go = [](Type type, SceneHome::Argument argument = {}) {
        SceneHome::Transition(type, argument);
        // Read before any frame runs, while the argument is still pending and before it becomes
        // that of the current screen.
        auto next = SceneHome::NextSceneArgument();
        EXPECT_TRUE(Settle()) << type;
        return next;
    };
    using Shop = ShopLayoutFormTypes::eShopKind;
    for (auto [type, kind] :
         {std::pair{Type::SCENE_SHOP_ITEM, Shop::SALE}, {Type::SCENE_SHOP_EVENT07, Shop::EVENT_07}}) {
        auto* shop = As<MenuShop2Types::sShopTransitionArgument>(go(type));
        ASSERT_TRUE(shop);
        EXPECT_EQ(shop->shopKind, kind);
    }
    const struct {
        Type type;
        SceneHome::Argument argument;
        int32_t gachaType, gachaId;  // -1: no argument
    } gachas[] = {{Type::SCENE_GACHA_RARE, {}, 0, -1},
                  {Type::SCENE_GACHA_BOX, chosen, 11, 7},
                  {Type::SCENE_GACHA_STEPUP, chosen, 3, 7},
                  {Type::SCENE_GACHA_STEPUP, {}, -1, 0}};
    for (auto& row : gachas) {
        auto* gacha = As<MenuGacha2Types::sPrevArgData>(go(row.type, row.argument));
        // A step-up link without a chosen gacha must bring no argument at all, which its row marks
        // with a gachaType of -1.
        ASSERT_EQ(gacha != nullptr, row.gachaType >= 0);
        if (gacha) {
            // For SCENE_GACHA_RARE nothing was chosen, so the expected gachaId of -1 is the
            // default of a new argument.
            EXPECT_EQ(std::pair(int32_t(gacha->gachaType), gacha->gachaId), std::pair(row.gachaType, row.gachaId));
        }
    }
    go(Type::SCENE_HARD_QUEST);
    EXPECT_EQ(GameOption::m_QuestDifficulty, 1);
    go(Type::SCENE_TOWER);
    // The event type is not part of the argument, so the static is checked instead.
    EXPECT_EQ(MenuEventStack::m_EventType, MenuEventStack::eEventType::TOWER);
    // The list of all equipment can always be left again.
    SceneHome::ResetPrevList();
    // Asks for a switch that leaves no trace, with the list just emptied. SCENE_EVENT, the tab the
    // tower link opened, must be recorded all the same.
    SceneHome::Transition(Type::SCENE_ALL_EQUIP, {}, true);
    EXPECT_TRUE(Settle());
    EXPECT_EQ(SceneHome::GetPrevSceneTab(), Tab::SCENE_EVENT);
    EXPECT_EQ(MenuListStack::NowArgument()->page, MenuListStack::eBtnTab::EQUIP_LIST);

    // None of these may start a switch, whether the number is unknown or negative.
    for (int32_t type : {0, 12, 19, 70, 999, 1000, -5}) {  // the offer wall has no address here
        SceneHome::Transition(static_cast<Type>(type));
        EXPECT_FALSE(SceneHome::IsTransition()) << type;
    }
}
}  // namespace

/*
 * Drives MenuMan by hand, one Update per frame, and checks how stacks load, cover each other,
 * replace each other and share menus. Run also frees released objects after each Update. The
 * counters of Menu tell how often a menu was made, ended or restarted, and SetUp zeroes them
 * because they are static.
 */
#include "framework/screen/MenuMan.h"

#include <gtest/gtest.h>

#include "framework/screen/MenuCreateMissing.h"

namespace {
using MenuType = MenuMan::MenuType;

struct Menu : MenuBase {
    static inline int32_t made = 0, ended = 0, restarted = 0;
    bool finish = true;
    Menu() { ++made; }
    void Destroy() override { ++ended; }
    void RestartMenu() override { ++restarted; }
    bool IsFinish() override { return finish; }
};
struct Window : Menu {
    static inline Ref<Window> s_Instance;
    Window() { s_Instance = this; }
    static Window* Instance() { return s_Instance; }
};
struct Stack : MenuStackBase {
    MenuType type;
    Ptr<Menu> menu;
    int32_t active = -1;
    explicit Stack(MenuType shared = MenuType::NONE) : type(shared) {}
    void MenuInsert() override { menu = MenuCreate<Menu>(type); }
    void SetActive(bool on) override {
        active = on;
        MenuStackBase::SetActive(on);
    }
};
struct Screens : testing::Test {
    Ptr<MenuMan> man = New<MenuMan>();
    void SetUp() override { Menu::made = Menu::ended = Menu::restarted = 0; }
    void Run(int32_t frames = 20) {
        while (frames--) man->Update(), FreeReleasedObjects();
    }
    void TearDown() override {
        // The stacks go first, because MenuCmnRefresh ends just the shared menus whose count has
        // come down to zero.
        MenuMan::DestroyMenuStack();
        MenuMan::DestroyCurrentMenu();
        MenuMan::m_MenuNext = nullptr;
        MenuMan::MenuCmnRefresh();
        FreeReleasedObjects();
    }
};
}  // namespace

// Each pass moves the mode on by one step at most: five for the calls and loads, MenuInsert in the
// sixth, MENU_WAIT up to the tenth while the menu prepares itself, then START_WAIT, MENU_START and
// MENU_EXEC in passes 11, 12 and 13.
TEST_F(Screens, AStackRunsInItsThirteenthPass) {
    auto stack = New<Stack>();
    MenuMan::MenuStackPush(stack);
    Run(6);
    ASSERT_TRUE(stack->menu);
    Run(4);
    EXPECT_EQ(stack->m_BaseMode, MenuStackBase::BASEMODE::MENU_WAIT);
    Run(2);
    EXPECT_EQ(stack->m_BaseMode, MenuStackBase::BASEMODE::MENU_START);
    Run(1);
    EXPECT_TRUE(stack->IsCreate());
    EXPECT_EQ(stack->menu->m_BaseMode, MenuBase::BASEMODE::MENU_IDLE);
}

TEST_F(Screens, PushAndPop) {
    std::vector<Ptr<Stack>> stacks;
    LogCapture log;
    // The first push saves nothing and the tenth saves the ninth stack, the first one above
    // MENU_STACK_MAX, hence one warning.
    for (int32_t i = 0; i < 10; ++i) MenuMan::MenuStackPush(stacks.emplace_back(New<Stack>()));
    EXPECT_EQ(MenuMan::m_MenuStackTbl.size(), 9u);  // one more than is meant to be, and none is lost
    EXPECT_EQ(log.Count(), 1);
    Run();
    // Being covered set it to 0 before it had started; its own MENU_START then made it 1.
    EXPECT_EQ(stacks[0]->active, 1);  // a saved one starts, too

    MenuMan::MenuStackPop(stacks[4]);
    EXPECT_EQ(Menu::ended, 1);
    EXPECT_EQ(MenuMan::m_MenuStackTbl[4], stacks[5]);
    MenuMan::MenuStackPop(stacks[4]);  // is gone already
    MenuMan::MenuStackPop();
    EXPECT_EQ(MenuMan::m_MenuCurrent, stacks[8]);
    EXPECT_EQ(stacks[8]->active, 1);
    EXPECT_EQ(MenuMan::m_MenuStackTbl.size(), 7u);
    // Stack 8 and seven saved ones remain, so the ninth pop finds nothing; with 4 and 9 that makes
    // ten ended menus.
    for (int32_t i = 0; i < 9; ++i) MenuMan::MenuStackPop();
    EXPECT_FALSE(MenuMan::m_MenuCurrent);
    EXPECT_EQ(Menu::ended, 10);
}

TEST_F(Screens, ASwitchWaitsForTheOldScreenAndKeepsSharedMenus) {
    auto first = New<Stack>(MenuType::HEADER), second = New<Stack>(MenuType::HEADER);
    MenuMan::MenuStackPush(first);
    Run();
    first->menu->finish = false;
    // The second stack loads while it waits and finds the header still held by the first, so the
    // count is 2 and the menu is restarted, not made anew.
    MenuMan::MenuStackNext(second);
    Run();
    EXPECT_EQ(MenuMan::m_MenuCurrent, first);
    EXPECT_EQ(second->m_BaseMode, MenuStackBase::BASEMODE::START_WAIT);
    first->menu->finish = true;
    Run();
    EXPECT_EQ(MenuMan::m_MenuCurrent, second);
    EXPECT_EQ(second->menu, first->menu);
    EXPECT_EQ(Menu::made, 1);
    EXPECT_EQ(Menu::restarted, 1);
    EXPECT_EQ(Menu::ended, 0);

    MenuMan::MenuStackNext(New<Stack>());
    Run();
    EXPECT_EQ(Menu::ended, 1);  // nobody took the header over
    EXPECT_FALSE(MenuMan::MenuCmnGet<Menu>(MenuType::HEADER));
}

TEST_F(Screens, AScreenHasItsOwnWindowAlsoWhenTheOldOneGoesLate) {
    struct Screen : Stack {
        void MenuInsert() override { Stack::MenuInsert(), MenuCreateMissing<Window>(*this); }
    };
    auto first = New<Screen>();
    MenuMan::MenuStackPush(first);
    Run();
    auto over = New<Screen>();
    MenuMan::MenuStackPush(over);
    Run();
    EXPECT_FALSE(over->MenuFind<Window>()) << "the one below serves it";
    // Holding the first screen back lets the second run MenuInsert while the old window still
    // stands; IsToGo then answers true and the second makes its own.
    first->menu->finish = false;
    auto second = New<Screen>();
    MenuMan::MenuStackNext(second);
    Run();
    first->menu->finish = true;
    Run();
    EXPECT_EQ(MenuMan::m_MenuCurrent, second);
    EXPECT_TRUE(second->MenuFind<Window>());
}

TEST_F(Screens, AQuestionAboveALoadingScreenLeavesItTheSharedMenus) {
    auto first = New<Stack>(MenuType::HEADER), question = New<Stack>();
    MenuMan::MenuStackPush(first);
    Run();
    auto second = New<Stack>(MenuType::HEADER);
    MenuMan::MenuStackNext(second);
    Run(2);
    MenuMan::MenuStackPush(question);
    // The question has loaded since the start of the test, so two passes take it from START_WAIT
    // to MENU_EXEC. The second stack has no menu by then, and the refresh is put off, which keeps
    // the header at count zero.
    Run(2);
    ASSERT_TRUE(question->IsCreate());
    ASSERT_FALSE(second->menu);
    Run();
    EXPECT_EQ(second->menu, first->menu);
    EXPECT_EQ(Menu::restarted, 1);
}

// Otherwise the new scene's own screen would be taken for an old one, once it had finished.
TEST_F(Screens, ASceneThatEndsTakesItsUnfinishedScreensAlong) {
    auto first = New<Stack>();
    MenuMan::MenuStackPush(first);
    Run();
    first->menu->finish = false;
    MenuMan::LeaveScene();
    EXPECT_EQ(MenuMan::m_MenuCurrent, first) << "nobody leaves";
    MenuMan::MenuStackNext(New<Stack>(), "Elsewhere");
    Run();
    EXPECT_EQ(MenuMan::m_MenuCurrent, first);
    MenuMan::LeaveScene();
    EXPECT_FALSE(MenuMan::m_MenuCurrent);
    EXPECT_EQ(MenuMan::GetNextSceneName(), "Elsewhere");

    // m_NextSceneName is filled, so Update compares scenes only and does not ask whether this
    // stack has finished.
    auto own = New<Stack>();
    MenuMan::MenuStackPush(own);
    Run();
    EXPECT_EQ(MenuMan::m_MenuCurrent, own);
}

// A window of which there is one ends the older one, whose screen may still be loading.
TEST_F(Screens, AMenuThatIsEndedEarlyDoesNotHoldUpItsScreen) {
    auto loading = New<Stack>(), next = New<Stack>();
    MenuMan::MenuStackPush(loading);
    Run(7);
    ASSERT_FALSE(loading->menu->IsReady());
    // The ended menu stays in its stack's list, and the stack can get past MENU_WAIT and finish
    // only if that menu still answers as ready.
    loading->menu->MenuDestroy();
    MenuMan::MenuStackNext(next);
    Run(40);
    EXPECT_EQ(MenuMan::m_MenuCurrent, next);
}

TEST_F(Screens, AFaultyScreenLetsTheOthersWorkAndGo) {
    struct Faulty : Stack {
        Faulty() { JobAdd(&Faulty::Exec); }
        void Exec() { throw std::runtime_error("no luck"); }
        bool IsFinish() override { throw std::runtime_error("no end"); }
    };
    struct Call : ComBase {
        bool IsReady() override { throw std::runtime_error("no answer"); }
    };
    LogCapture log;
    auto faulty = New<Faulty>();
    faulty->ComCreate<Call>();
    MenuMan::MenuStackPush(faulty);
    auto next = New<Stack>();
    // IsFinish of the faulty stack throws, which leaves the answer true, so the next one need not
    // wait for it.
    MenuMan::MenuStackNext(next);
    Run();
    EXPECT_EQ(MenuMan::m_MenuCurrent, next);
    EXPECT_TRUE(next->IsCreate());
    EXPECT_EQ(log.Count(), 2) << "once each";
}

TEST_F(Screens, AReplacedRequestIsEndedAndTheAwaitedSceneFollowsTheNewOne) {
    // With no stack to wait for, the first frame makes way at once, and the name stays set since
    // that scene does not become active.
    MenuMan::MenuStackNext(New<Stack>(), "Elsewhere");
    Run();
    EXPECT_EQ(MenuMan::GetNextSceneName(), "Elsewhere");
    EXPECT_EQ(Menu::made, 1);
    auto next = New<Stack>();
    MenuMan::MenuStackNext(next);
    EXPECT_EQ(Menu::ended, 1);
    Run();
    EXPECT_EQ(MenuMan::m_MenuCurrent, next);
    EXPECT_EQ(MenuMan::GetNextSceneName(), "");
}

TEST_F(Screens, CallsOfAllScreensRunOneAtATime) {
    static std::string ran;
    struct Call : ComBase {
        char name = 0;
        int32_t left = 2;
        Call() { JobAdd(&Call::Exec); }
        void Exec() { ran += name, --left; }
        bool IsReady() override { return left <= 0; }
    };
    struct Unit : UnitBase {};
    ran.clear();
    auto x = New<Unit>(), y = New<Unit>();
    x->ComCreate<Call>()->name = 'a';
    y->ComCreate<Call>()->name = 'b';
    auto c = x->ComCreate<Call>();
    c->name = 'c';
    // Each call takes two passes, so a runs in the first two and b in the third; removing b after
    // one pass lets c run next.
    Run(1);
    EXPECT_EQ(ran, "a");
    Run(2);
    EXPECT_EQ(ran, "aab");
    y->UnitDestroy();  // the running one goes: the next takes its turn
    Run(1);
    EXPECT_EQ(ran, "aabc");
    ComMan::SetComBaseReleaseAll();
    Run(3);
    EXPECT_EQ(ran, "aabc");
    x->UnitDestroy();  // destroyed twice
    x->ComCreate<Call>()->name = 'd';
    Run(1);
    EXPECT_EQ(ran, "aabcd");
    x->UnitDestroy();
}

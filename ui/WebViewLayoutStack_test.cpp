#include "ui/WebViewLayoutStack.h"

#include "engine/device/Device.h"
#include "game/BackKey.h"
#include "scenes/GameWebView.h"
#include "ui/DialogsFixture.h"

namespace {
struct WebPages : Dialogs {
    void SetUp() override {
        Dialogs::SetUp();
        Application::SetOption("phone", "1");
    }
    void TearDown() override {
        Application::SetOption("phone", "");
        Dialogs::TearDown();
    }
    static WebViewObject* Page() { return GameUpdate::Instance()->WebView()->Page(); }
    static bool IsOpen() { return MenuMan::FindStackType<WebViewLayoutStack>(); }
    static void Open(const std::string& url) {
        MenuMan::MenuStackPush(New<WebViewLayoutStack>("お知らせ", url, false, false));
        Run(25);
    }
};
}  // namespace

TEST_F(WebPages, ShowUntilTheyAreClosed) {
    int32_t below = 0;
    BackKey screen;
    screen.Set([&] { ++below; });
    Open("https://a.example/?cid=[cid]&ref=top");
    ASSERT_TRUE(IsOpen() && Page());
    EXPECT_EQ(Page()->Url(), "https://a.example/?cid=&ref=top");
    Run(30);
    EXPECT_TRUE(Page()->Owner()->FindBelow("Address"));
    Back();
    Run(30);
    EXPECT_FALSE(IsOpen() || Page());
    EXPECT_EQ(below, 0);
    Back();
    EXPECT_EQ(below, 1) << "its own task is gone";
}

TEST_F(WebPages, OnesThatNeverComeAreGivenUp) {
    MenuMan::MenuStackPush(New<WebViewLayoutStack>("", "https://a.example/", false, false));
    for (int32_t i = 0; i < 60 && !Page(); ++i) Run();
    ASSERT_TRUE(Page());
    Page()->SetEnabled(false);
    Run(28 * 30);
    EXPECT_FALSE(Service().GetDialogInitialize());
    Run(3 * 30);
    ASSERT_TRUE(Service().GetDialogOpen());
    EXPECT_EQ(Text(1), "ページを開けませんでした。");
    Back();
    Run(15);
    EXPECT_FALSE(IsOpen());
}

TEST_F(WebPages, OnesThatFailSaySoAtOnce) {
    MenuMan::MenuStackPush(New<WebViewLayoutStack>("", "https://a.example/", false, false));
    for (int32_t i = 0; i < 60 && !Page(); ++i) Run();
    ASSERT_TRUE(Page());
    Run(3);
    Page()->Fail("no connection");
    EXPECT_FALSE(Page());
    Appear();
    EXPECT_EQ(Text(1), "ページを開けませんでした。");
    Back();
    Run(15);
    EXPECT_FALSE(IsOpen());
}

TEST_F(WebPages, NothingStaysOfAnAddressThatIsNotShownHere) {
    Open("");
    EXPECT_FALSE(IsOpen());
    MenuMan::MenuStackPush(New<WebViewLayoutStack>("", "file:///etc/passwd", false, true));  // the browser refuses it
    Run(15);
    EXPECT_FALSE(IsOpen());
    EXPECT_TRUE(MenuMan::IsCurrentMenuType<BelowStack>());
}

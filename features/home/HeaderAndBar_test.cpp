#include "features/home/HeaderAndBar.h"

#include "features/home/HdRootLayout.h"
#include "scenes/HomeSceneTest.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
struct Bars : HomeScene {
    static HomeResource& Header() { return *HomeResource::Instance(); }
    static bool TakesTouches() {
        for (auto& res : Header().m_ResList)
            if (auto* layouts = As<HdRootLayoutRes>(res))
                return layouts->Layout(HdRootLayoutRes::eRootLayout::MAIN)
                    ->GetButton(eUiBtnType::Btn05)
                    ->IsEnableTouch();
        return false;
    }
};

TEST_F(Bars, AreOffAsLongAsAScreenWantsItAndNoLonger) {
    ASSERT_TRUE(TakesTouches());
    struct Screen : Object {
        HeaderAndBarOff off;
    };
    auto first = New<Screen>(), second = New<Screen>();
    first->off.Set(true), first->off.Set(true), second->off.Set(true);
    Header().SetActive(false), Header().SetActive(true);  // a window opened and closed meanwhile
    EXPECT_FALSE(TakesTouches());
    first->off.Set(false);
    EXPECT_FALSE(TakesTouches());
    second = nullptr;
    Frame();
    EXPECT_TRUE(TakesTouches());
}

TEST_F(Bars, TheBackButtonIsAWindowsAsLongAsItIsOpen) {
    Go(SceneHome::SceneTab::SCENE_FRIEND);
    Run(60);  // the header has come in
    std::string pressed;
    auto press = [&] { Header().ActPrevBotton(), Run(30); };
    Header().PushBackUniqueEvent = [&] { pressed += "screen "; };
    HeaderBack window;
    {
        HeaderBack chart;
        window.Set([&] { pressed += "window "; });
        chart.Set([&] { pressed += "chart "; });
        press(), press();
    }
    press();
    window.Clear();
    press();
    EXPECT_EQ(pressed, "chart chart window screen ");
}
}  // namespace

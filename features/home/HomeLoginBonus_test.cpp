#include "features/home/HomeLoginBonus.h"

#include "framework/screen/MenuButton.h"
#include "scenes/HomeSceneTest.h"

// Who taps on while the next one is still on his way would else see a board that nobody has brought.
TEST_F(HomeScene, TouchesDoNotBeginADailyBonusBeforeItsCharacterIsThere) {
    auto layouts = New<HomeLayoutRootRes>();
    layouts->CreateLoginBonusLayout();
    ASSERT_TRUE(Wait([&] { return layouts->IsLoginBonusLayoutReady(); }));
    auto buttons = New<MenuButton>();
    auto board = New<HomeLoginBonus>(layouts, *buttons);
    board->SetBonusLayoutVariable(6, 2, 1, {{.kind = eRewardKind::MONEY, .count = 5}}, "");
    for (int32_t touch = 0; touch < 5; ++touch) board->NextLoginBonusStep();
    EXPECT_TRUE(layouts->m_LoginBonusBgLayout->GetActive());
    EXPECT_FALSE(board->IsDisp());
    board->Release();
    layouts->Destroy();
}

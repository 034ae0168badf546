#include "features/status/MenuUiStatusUnit.h"

#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/source/SampleData.h"
#include "engine/device/Input.h"
#include "features/status/MenuUiStatusUnitForm.h"
#include "features/status/MenuUiStatusUnitRes.h"
#include "presentation/CardLLayout.h"
#include "scenes/HomeSceneTest.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeResource.h"
#include "ui/home/HomeUtil.h"

namespace {
using On = MenuUiStatusUnit::eCanvasType;

struct UnitWindow : HomeScene {
    static bool Shown() { return MenuUiStatusUnit::Instance() && MenuUiStatusUnit::Instance()->IsOpenComplete(); }
    static bool Gone() { return !MenuMan::FindStackType<MenuUnitStack>() && !MenuUiStatusUnit::Instance(); }
};
}  // namespace

// Over a screen without a window of its own, one comes for as long as it is open, and gives the header's buttons back.
TEST_F(UnitWindow, ComesGoesAndGivesTheHeaderBack) {
    auto& header = *HomeResource::Instance();
    int32_t backs = 0;
    HeaderBack below;
    below.Set([&] { ++backs; });
    for (bool byKey : {true, false}) {
        MenuUiStatusUnit::Request([] { MenuUiStatusUnit::Instance()->Open(int64_t{1}, On::OVER); });
        ASSERT_TRUE(Wait(Shown));
        EXPECT_EQ(header.NowType(), HomeResource::eModeType::UNIT_STATUS);
        Run(30);
        if (byKey)
            Input::AddBack();
        else
            header.ActPrevBotton();
        ASSERT_TRUE(Wait(Gone)) << byKey;
        EXPECT_EQ(header.NowType(), HomeResource::eModeType::MAP);
        EXPECT_TRUE(header.GetActive());
    }
    EXPECT_EQ(backs, 0) << "the button belongs to the window";
    HeaderBack::Newest()();
    EXPECT_EQ(backs, 1);

    // What shows nothing leaves nothing behind.
    MenuUiStatusUnit::Request([] { MenuUiStatusUnit::Instance()->Open(24, 0, On::OVER, 0, 0, false, false); });
    ASSERT_TRUE(Wait([] { return MenuUiStatusUnit::Instance() != nullptr; }));
    EXPECT_TRUE(Wait(Gone));
    EXPECT_TRUE(header.GetActive());
}

TEST_F(UnitWindow, ShowsWhatWasAskedForLast) {
    MenuUiStatusUnit::Request([] {
        auto& window = *MenuUiStatusUnit::Instance();
        window.Open(int64_t{1}, On::OVER);
        window.Open(24, 30, On::OVER, 0, 0, false, false);
        window.Open(int64_t{2}, On::OVER);
    });
    ASSERT_TRUE(Wait(Shown));
    Ptr<MenuUiStatusUnit> window = MenuUiStatusUnit::Instance();
    EXPECT_EQ(window->m_MenuUiStatusUnitRes->m_CardL->m_UnitDbid, 2);
    // Another player's card says nothing about its secret skill, whatever the one before did.
    window->Open(1, *GameUser::GetOwnerCharaFromDbId(1)->POwnerChara()->CharaList(), On::OVER);
    EXPECT_EQ(window->ActivatingOugi(), -1);
    ASSERT_TRUE(Wait(Shown));
    EXPECT_EQ(window->m_MenuUiStatusUnitRes->m_CardL->m_UnitDbid, -1);
    Input::AddBack();
    EXPECT_TRUE(Wait(Gone));
}

// The server's answer decides: it is asked once, and the player's cards are as it says.
TEST_F(UnitWindow, SwitchesLocksAndSells) {
    ReadSampleData();
    constexpr int64_t CARD = 7;  // with two secret skills
    std::vector<int64_t> heard;
    MenuUiStatusUnit::Request([&] {
        auto& window = *MenuUiStatusUnit::Instance();
        window.SetSellCompleteAction([&](int64_t id) { heard.push_back(id); });
        window.SetFavoriteCompleteAction([&](int64_t id) { heard.push_back(-id); });
        window.Open(CARD, On::OVER);
    });
    ASSERT_TRUE(Wait(Shown));
    auto& window = *MenuUiStatusUnit::Instance();
    const auto card = [] { return GameUser::GetOwnerCharaFromDbIdOrNull(CARD); };
    for (int32_t ougi : {1, 0}) {
        window.ComSwitchOugi();
        ASSERT_TRUE(Wait([&] { return window.ActivatingOugi() == ougi; }));
        EXPECT_EQ(card()->POwnerChara()->UseOugi2Skill(), ougi == 1);
    }
    window.m_MenuUiStatusUnitForm->SetCharacterFavoriteAccess(CARD, 1, {});
    ASSERT_TRUE(Wait([&] { return heard.size() == 1; }));
    EXPECT_EQ(card()->POwnerChara()->FavoriteFlag(), 1);
    window.m_MenuUiStatusUnitForm->UnitSellAccess(CARD);
    ASSERT_TRUE(Wait([&] { return !card(); }));
    EXPECT_EQ(heard, (std::vector<int64_t>{-CARD, CARD}));
}

TEST_F(UnitWindow, TheNewestIsTheOneThatIsReached) {
    auto first = New<MenuUiStatusUnit>(), second = New<MenuUiStatusUnit>();
    EXPECT_EQ(MenuUiStatusUnit::Instance(), second);
    for (int32_t i = 0; i < 2; ++i) second->ContRelease();  // which runs several times
    EXPECT_EQ(MenuUiStatusUnit::Instance(), first);
    first->ContRelease();
    EXPECT_FALSE(MenuUiStatusUnit::Instance());
}

// When the error page comes while the window is on its way, nothing opens it any more: it has gone.
TEST_F(UnitWindow, IsNotOpenedOnTheWayToTheErrorPage) {
    int32_t frames = 0;
    bool opened = false;
    for (int32_t before : {0, 1, 2, 3}) {  // the first shows how many frames it takes
        MenuUiStatusUnit::Request([&] {
            opened = true;
            EXPECT_FALSE(HomeUtil::IsErrorPage());
        });
        const Ptr<MenuStackBase> window = MenuMan::m_MenuCurrent;
        for (; before == 0 && !opened; ++frames) Frame();
        if (before > 0) {
            Run(frames - before);
            GameSceneBase::SetErrorPage(-5, "");
            Run(5);
            GameSceneBase::SetErrorPageClear();
        }
        MenuMan::MenuStackPop(window);
    }
}

#include "features/status/MenuUiStatusUnit.h"

#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/device/Input.h"
#include "features/home/HomeResource.h"
#include "features/status/MenuUiStatusUnitRes.h"
#include "presentation/CardLLayout.h"
#include "scenes/HomeSceneTest.h"

namespace {
using On = MenuUiStatusUnit::eCanvasType;

struct UnitWindow : HomeScene {
    template <class F>
    static bool Wait(F done) {
        for (int32_t i = 0; i < 600; ++i) {
            if (done()) return true;
            Frame();
        }
        return false;
    }
    static bool Shown() { return MenuUiStatusUnit::Instance() && MenuUiStatusUnit::Instance()->IsOpenComplete(); }
    static bool Gone() { return !MenuMan::FindStackType<MenuUnitStack>() && !MenuUiStatusUnit::Instance(); }
};
}  // namespace

// Over a screen without a window of its own, one comes for as long as it is open, and gives the header's buttons back.
TEST_F(UnitWindow, ComesGoesAndGivesTheHeaderBack) {
    auto& header = *HomeResource::Instance();
    int32_t backs = 0;
    header.PushBackUniqueEvent = [&] { ++backs; };
    for (bool byKey : {true, false}) {
        MenuUiStatusUnit::Request([] { MenuUiStatusUnit::Instance()->Open(int64_t{1}, On::OVER); });
        ASSERT_TRUE(Wait(Shown));
        EXPECT_EQ(header.NowType(), HomeResource::eModeType::UNIT_STATUS);
        if (byKey)
            Input::AddBack();
        else
            header.PushBackUniqueEvent();
        ASSERT_TRUE(Wait(Gone)) << byKey;
        EXPECT_EQ(header.NowType(), HomeResource::eModeType::MAP);
        EXPECT_TRUE(header.GetActive());
    }
    header.PushBackUniqueEvent();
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

TEST_F(UnitWindow, TheNewestIsTheOneThatIsReached) {
    auto first = New<MenuUiStatusUnit>(), second = New<MenuUiStatusUnit>();
    EXPECT_EQ(MenuUiStatusUnit::Instance(), second);
    for (int32_t i = 0; i < 2; ++i) second->ContRelease();  // which runs several times
    EXPECT_EQ(MenuUiStatusUnit::Instance(), first);
    first->ContRelease();
    EXPECT_FALSE(MenuUiStatusUnit::Instance());
}

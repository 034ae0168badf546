#include "features/deck/MenuStackEquipChange.h"

#include "data/Records.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/source/SampleData.h"
#include "features/deck/EquipChangeForm.h"
#include "features/deck/EquipConfWindow.h"
#include "scenes/HomeSceneTest.h"
#include "ui/GameUiDialogMain.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
// What another one wears is asked about, and a refusal of the server leaves all as it was.
TEST_F(HomeScene, APieceIsPutOnWhenAllAgree) {
    ReadSampleData();
    GameOption::Reset();
    const auto own = [] {
        std::vector<UserCharaList> cards(2);
        cards[0].userCharaId = 1, cards[0].mCharaId = 1, cards[0].level = 1;
        cards[1].userCharaId = 2, cards[1].mCharaId = 2, cards[1].level = 1, cards[1].equipId1.userEquipId = 4;
        std::vector<UserEquipList> pieces(1);
        pieces[0].userEquipId = 4, pieces[0].equipId = 7, pieces[0].level = 1, pieces[0].userCharacterId = 2;
        GameUser::SetParamCharaAccess(cards);
        GameUser::SetEquipParamAccess(pieces);
    };
    own();
    const auto wait = [](auto done) {
        for (int32_t i = 0; i < 300 && !done(); ++i) Frame();
        return done();
    };
    const auto worn = [] { return GameUser::GetOwnerCharaFromDbId(1)->POwnerChara()->m_userEquipIdList[0]; };

    using Types = MenuStackEquipChangeTypes;
    Go(SceneHome::SceneTab::SCENE_EQUIP_CHANGE,
       New<Types::sEquipChangeTransitionArgument>(Types::EquipChangeValue{1, 0}));
    Ptr<MenuStackBase> stack = MenuMan::m_MenuCurrent;
    auto* form = As<EquipChangeForm>(stack->MenuFind<MenuEquipChange>()->m_FormList.front());
    const auto decide = [&](eUiBtnType answer) {
        form->CallbackPanelTouch(4, true, false);
        form->m_EquipChangeAccessReq = true;
        ASSERT_TRUE(wait([] {
            return MenuMan::IsCurrentMenuType<MenuStackEquipmentCharaChangeConfWindow>() &&
                   MenuMan::m_MenuCurrent->IsCreate();
        }));
        for (int32_t i = 0; i < 40; ++i) Frame();
        auto* window = As<EquipConfWindowRes>(MenuMan::m_MenuCurrent->m_MenuDataList[0].menu->m_ResList.at(0));
        auto* button = window->m_UiObject->GetButton(answer);
        button->OnDown();
        for (int32_t i = 0; i < 6; ++i) Frame();
        button->OnClick();
        ASSERT_TRUE(wait([&] { return MenuMan::m_MenuCurrent == stack; }));
    };
    decide(eUiBtnType::No);
    EXPECT_FALSE(form->m_EquipChangeAccessReq);
    EXPECT_EQ(form->SelectEquip(), 4);

    server.AddFault({"/UserEquip/slipOnEquip", "code -22409"});
    decide(eUiBtnType::Yes);
    ASSERT_TRUE(wait([] { return GameUiDialogMain::Instance()->GetDialogOpen(); }));
    EXPECT_LT(worn(), 1);
    for (int32_t i = 0; i < 40; ++i) Frame();
    GameUiDialogMain::Instance()->Close();
    ASSERT_TRUE(wait([] { return GameUiDialogMain::Instance()->GetDialogCloseComp(); }));
    Frame(), Frame();

    decide(eUiBtnType::Yes);
    EXPECT_TRUE(wait([&] { return worn() == 4; }));
    EXPECT_TRUE(wait([&] { return form->SelectEquip() == -1; }));
    EXPECT_EQ(form->BaseEquip(), 4);
    EXPECT_LT(GameUser::GetOwnerCharaFromDbId(2)->POwnerChara()->m_userEquipIdList[0], 1);
    GameUser::Clear();
}
}  // namespace

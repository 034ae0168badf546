#include "features/deck/MenuStackCharacterTop.h"

#include "data/player/GameUser.h"
#include "engine/canvas/Canvas.h"
#include "game/GameUpdate.h"
#include "scenes/HomeSceneTest.h"
#include "ui/GameUiDialogMain.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Step = MenuBaseCharacterTop::eStepMain;

struct CharacterTop : HomeScene {
    // As soon as a dialog has come in.
    static void Answer(eUiBtnType answer) {
        ASSERT_TRUE(Wait([] { return GameUiDialogMain::Instance()->GetDialogOpen(); }));
        for (int32_t i = 0; i < 30; ++i) Frame();
        for (auto* button : GameUpdate::GetCanvasSystem()->Owner()->GetAllBelow<UiButtonAnimeBase>(eSearch::ACTIVE))
            if (button->UiBtnType() == answer) button->OnDown(), button->OnClick();
    }
};
}  // namespace

TEST_F(CharacterTop, RoomIsPaidForAndARefusalChangesNothing) {
    Go(SceneHome::SceneTab::SCENE_CHARACTER_TOP);
    auto menu = MenuMan::m_MenuCurrent->MenuFind<MenuBaseCharacterTop>();
    const int32_t room = GameUser::m_UnitCapacity, stones = GameUser::AllStone();
    server.AddFault({"/Character/chargeCharacterMax", "code -20107"});
    for (bool refused : {true, false}) {
        As<CharacterTopForm>(menu->m_FormList.front())->m_AddCardReq = true;
        Answer(eUiBtnType::Yes);
        ASSERT_TRUE(Wait([&] { return menu->StepMain() == (refused ? Step::ADD_CARD_ERROR : Step::ADD_CARD_LOOP); }));
        EXPECT_EQ(GameUser::m_UnitCapacity > room, !refused);
        EXPECT_EQ(GameUser::AllStone() < stones, !refused);
        Answer(refused ? eUiBtnType::Ok : eUiBtnType::Btn02);
        EXPECT_TRUE(Wait([&] { return menu->StepMain() == Step::CONT_WAIT; }));
    }
    GameUser::Clear();
}

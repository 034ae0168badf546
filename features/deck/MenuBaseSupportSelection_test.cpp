#include "features/deck/MenuBaseSupportSelection.h"

#include "data/Records.h"
#include "data/master/ParamChara.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerCorps.h"
#include "data/source/SampleData.h"
#include "features/deck/SlipOnSupportCharacterCom.h"
#include "scenes/HomeSceneTest.h"
#include "scenes/MenuBootStack.h"
#include "ui/GameUiDialogMain.h"

namespace {
UserCharaList Card(int64_t id, int32_t character, std::vector<UserSupportCharaList> supports = {}) {
    UserCharaList card;
    card.userCharaId = id, card.mCharaId = character, card.level = 1;
    supports.resize(4);
    card.supportCharaList = supports;
    return card;
}

TEST_F(HomeScene, ASupportIsFreeAndNobodyWhoIsThereAlready) {
    ReadSampleData();
    GameOption::Reset();
    constexpr int64_t CARD = 10;
    GameParam::GetCharaFromDataId(24)->SetParam(ParamChara::RARITY, 5);
    const struct {
        const char* who;
        int64_t id;
        bool first, second;  // for the first and for the second place
    } cases[] = {
        {"the card itself", CARD, false, false},
        {"who stands there", 11, false, false},
        {"who stands in the other place", 12, false, false},
        {"another card of the one in the first place", 13, true, false},
        {"a member of a deck", 14, false, false},
        {"who has a support", 15, false, false},
        {"another's support", 16, false, false},
        {"a much rarer one", 17, false, false},
        {"anybody else", 18, true, true},
    };
    for (int32_t place : {0, 1}) {
        GameUser::SetParamCharaAccess(
            std::vector{Card(CARD, 1, {{11, 2, 0, 0, 1}, {12, 6, 0, 0, 1}}), Card(11, 2), Card(12, 6), Card(13, 2),
                        Card(14, 3), Card(15, 7, {{16, 8, 0, 0, 1}}), Card(16, 8), Card(17, 24), Card(18, 5)});
        GameUser::Corps().CorpsList()[0].m_CharaDbId[0] = 14;
        Go(SceneHome::SceneTab::SCENE_SUPPORT_SELECTION, New<SupportSceneTransitionArguments>(CARD, place));
        auto menu = MenuMan::m_MenuCurrent->MenuFind<MenuBaseSupportSelection>();
        auto* form = As<SupportSelectionForm>(menu->m_FormList.front());
        for (auto& row : cases)
            EXPECT_EQ(form->OnCheckCardEnabled(row.id), place == 0 ? row.first : row.second) << row.who << " " << place;
        Back();
    }
    GameUser::Clear();
}

TEST_F(HomeScene, ARefusedSupportChangesNothing) {
    for (bool refused : {true, false}) {
        if (refused) server.AddFault({"/Character/slipOnSupportCharacter", "code -20128"});
        GameUser::SetParamCharaAccess(std::vector{Card(1, 1), Card(5, 8)});
        int64_t support = 0;  // in the player's state, when the request says that it is done
        auto com = New<SlipOnSupportCharacterCom>();
        com->SetParams(1, 5, 4, [&] {
            support = GameUser::GetOwnerCharaFromDbId(1)->POwnerChara()->m_SupportCharaList[3].userCharaId;
        });
        com->SetEnable(true);
        for (int32_t i = 0; i < 40; ++i) Frame();
        EXPECT_EQ(support, refused ? 0 : 5);
        EXPECT_EQ(GameUser::GetHaveCharaNum() == 2, refused);
        EXPECT_EQ(com->IsReady(), !refused) << "the message has to be closed first";
        GameUiDialogMain::Instance()->Close();
        for (int32_t i = 0; i < 40; ++i) Frame();
        EXPECT_TRUE(com->IsReady());
        com->Destroy();
    }
    GameUser::Clear();
}
}  // namespace

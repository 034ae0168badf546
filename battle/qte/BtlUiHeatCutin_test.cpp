#include "battle/qte/BtlUiHeatCutin.h"

#include "battle/hud/BtlResUiMain.h"
#include "battle/scene/BattleTest.h"
#include "ui/GameUiObject.h"

// Without a film three rings close, after 1.5, 2.5 and 3.5 seconds; the fight gets their average.
TEST_F(Battle, RingsOfAHeatActionAreJudgedOneByOne) {
    ASSERT_TRUE(RunUntil(BtlCalcMain::eStepMain::CONT_BATTLE_MAIN));
    auto& film = *Form().m_HeatCutin;
    auto& fight = *Calc().m_BattleMain;
    auto& background = *Form().m_ResUiMain->m_UiBgObject;
    film.InitHeatCutinStart(0, 0);
    film.SetHeatQteStartReq(1);
    int32_t frames = 0;
    for (bool over = false; !over && frames < 400; frames++) {
        fight.m_ActionQteType = BtlCalcBattleMain::eActionQteType::AFTER;
        fight.m_BattleSpeedSec = 1 / 30.0f;
        // One touch at the right moment, none, and one far too early.
        const auto& ring = film.m_QteButton[0];
        film.m_QteBtnInputFg = (ring.m_QteNo == 1 && ring.m_SecChargeNow < 0.25f) || film.m_QteInputNo == 3;
        EXPECT_EQ(background.GetActive(), frames < 2);
        over = film.SetHeatQteMain();
    }
    EXPECT_NEAR(frames, 4.75f * 30, 8);
    EXPECT_EQ(film.m_QteInputNo, 4);
    EXPECT_EQ(film.m_QteChargeResultPer, (130 + 60 + 80) / 3);
    EXPECT_EQ(fight.m_QteChargePer2, film.m_QteChargeResultPer);
    EXPECT_TRUE(background.GetActive());

    film.SetHeatQteStartReq(1);  // one that the fight leaves behind
    for (int32_t i = 0; i < 30; i++) film.SetHeatQteMain();
    EXPECT_FALSE(background.GetActive());
    film.ContInitWaveStart();
    EXPECT_TRUE(background.GetActive());
}

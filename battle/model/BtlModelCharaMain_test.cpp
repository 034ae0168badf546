#include "battle/model/BtlModelCharaMain.h"

#include <set>

#include "battle/effect/BtlEffectMain.h"
#include "battle/model/BtlResModelMain.h"
#include "battle/scene/BattleTest.h"

// Enemies of the next wave take over the models that look like them, and nobody shares one.
TEST_F(Battle, ModelsStayForTheNextWave) {
    using Step = BtlCalcMain::eStepMain;
    ASSERT_TRUE(RunUntil(Step::CONT_BATTLE_MAIN));
    auto& calc = Calc();
    auto& models = *calc.m_MenuMain->m_ResModelMain->m_ModelCharaMain;
    auto model = [&](int32_t team, int32_t pos) { return models.m_CharaUnit[team][pos]->m_CharaOne.Get(); };
    auto data = [&](int32_t pos) { return calc.m_BattleMain->Unit(1, pos).m_UnitData; };
    auto* first = model(1, 0);
    auto* second = model(1, 1);
    ASSERT_TRUE(first && second && first->m_ModelId != second->m_ModelId);

    calc.m_BattleMain->m_Setting->m_WaveNo = 2;
    std::swap(calc.m_BattleMain->Unit(1, 0).m_UnitData, calc.m_BattleMain->Unit(1, 1).m_UnitData);
    data(2)->SetUnitSpineId(1400001);
    calc.m_UnitModelLoadFg = false;
    calc.m_StepMain = Step::INIT_WAVE_LOAD;
    for (calc.m_CntStepMain = 0; !calc.m_UnitModelLoadFg && calc.m_CntStepMain < 3000; calc.m_CntStepMain++) {
        models.ContMain();
        if (calc.m_CntStepMain == 0) {
            EXPECT_EQ(model(1, 0), second);
            EXPECT_EQ(model(1, 1), first);
            EXPECT_EQ(model(1, 2)->m_ModelId, -1) << "what it showed before is gone";
        }
        GameLoop::Frame(0, GameLoop::eDrawing::SKIP);
        calc.m_StepMain = Step::INIT_WAVE_LOAD;
    }
    EXPECT_EQ(model(1, 2)->m_ModelId, 1400001);
    std::set<BtlModelCharaOne*> all;
    for (int32_t team : {0, 1})
        for (int32_t pos = 0; pos < 4; pos++) all.insert(model(team, pos));
    EXPECT_EQ(all.size(), 8u);
}

// A card that was just struck stays as it hangs, and an effect that waits waits on.
TEST_F(Battle, InThePauseAllStandsStill) {
    using Step = BtlCalcMain::eStepMain;
    ASSERT_TRUE(RunUntil(Step::CONT_BATTLE_MAIN));
    auto& struck = Calc().m_BattleMain->Unit(1, 0);
    const auto upright = struck.m_SpineModelPos;
    struck.m_CharaAnimeReq = BtlCalcUnitMain::eCharaAnimeItem::DAMAGE;
    auto& effects = *Calc().m_EffectMain;
    const int32_t waits = effects.SetEffectCanvasReq(1, 0, 0, BtlEffectMain::eLayerType::ON_CANVAS_UI, {.rag = 1});
    Frame();
    Calc().SetPauseReq();
    for (int32_t i = 0; i < 30; i++) Frame();  // the shaking ends
    ASSERT_EQ(Calc().m_StepMain, Step::CONT_PAUSE_MAIN);
    const auto hangs = struck.m_SpineModelPos;
    EXPECT_NE(hangs, upright);
    for (int32_t i = 0; i < 100; i++) Frame();
    EXPECT_EQ(struck.m_SpineModelPos, hangs);
    EXPECT_EQ(std::ranges::count(effects.m_EffRequest, waits, &BtlEffectMain::EffRequest::m_EffectNo), 1);
}

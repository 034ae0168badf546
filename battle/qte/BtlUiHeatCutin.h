#pragma once
#include "battle/hud/BtlUiPart.h"

// A heat action's film with its game of timing, and the short form without one.
class BtlUiHeatCutin : public BtlUiPart {
public:
    using BtlUiPart::BtlUiPart;
    ENUM(eStepQteDisp, NONE = -1, INIT, DOWNLOAD, BEFORE, START, DISP, EFFECT, WAIT_ERASE, FINISH, NUM, ERASE);
    ENUM(eStepCutinEasy, NONE = -1, START, DIR_START, DIR_WAIT, DIR_FINISH_WAIT, FINISH, NUM);
    ENUM(eQteTimingType, VERY_FAST = -1, FAST, GREAT_FAST, EXCELLENT, GREAT_SLOW, SLOW, VERY_SLOW, NUM);

    void InitHeatCutinStart(int32_t /*teamNo*/, int32_t /*unitPos*/) { NotBuilt("a heat action's film"); }
    void InitHeatCutinEasyStart(int32_t /*teamNo*/, int32_t /*unitPos*/) { NotBuilt("an enemy's heat action"); }
    void SetHeatQteStartReq(int32_t /*skillId*/) { NotBuilt("BtlUiHeatCutin::SetHeatQteStartReq"); }
    bool SetHeatQteMain() {  // true once it is over
        NotBuilt("BtlUiHeatCutin::SetHeatQteMain");
        return true;
    }
    void ContHeatActionCutinEasyUpdate() { NotBuilt("BtlUiHeatCutin::ContHeatActionCutinEasyUpdate"); }

    int32_t m_StepEasyCutin = eStepCutinEasy::NONE;
};

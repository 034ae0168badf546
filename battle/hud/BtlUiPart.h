#pragma once
#include "engine/base/Base.h"

class BtlCalcBattleMain;
class BtlCalcMain;
class BtlCalcSetting;
class BtlCalcTeamMain;
class BtlCalcUnitMain;
class BtlFormUiMain;
class BtlResUiMain;

// A part of the battle's panels: reads the fight, moves its own layouts and sends back requests. The form makes each
// part once and tells it when a battle, the next quest in the same scene, or a wave begins.
class BtlUiPart : public Object {
public:
    explicit BtlUiPart(BtlFormUiMain& form) : m_FormUiMain(form) {}

    virtual void ContInitStart() {}           // all layouts are there; again after a retry
    virtual void ContInitNextQuestStart() {}  // before ContInitStart
    virtual void ContInitWaveStart() {}

    BtlFormUiMain& m_FormUiMain;

protected:
    // From ContInitStart on.
    BtlCalcMain& Calc() const;
    BtlCalcBattleMain& Battle() const;
    BtlCalcSetting& Setting() const;
    BtlCalcTeamMain& Team(int32_t teamNo) const;
    BtlCalcUnitMain& Unit(int32_t teamNo, int32_t unitPos) const;
    BtlResUiMain& Res() const;
    float BattleSec() const;  // the frame's seconds at the battle's speed, 0 while it is held
};

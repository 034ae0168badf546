#pragma once
#include "battle/hud/BtlUiPart.h"
#include "battle/panel/BtlUiHpGauge.h"

class GameUiObject;

// The panel of one enemy; a touch makes him the target.
class BtlUiPanelEnemy : public BtlUiPart {
public:
    ENUM(eHpItem, SAVE, DISP, NUM);
    ENUM(eBtlItemTargetIconType, SELECT_OFF, SELECT_ON, ALL, OFF, NUM);
    BtlUiPanelEnemy(BtlFormUiMain& form, int32_t unitPos) : BtlUiPart(form), m_UnitPos(unitPos) {}

    void InitPanelLayout() { NotBuilt("BtlUiPanelEnemy::InitPanelLayout"); }
    void SetPanelEnemyStart() { NotBuilt("BtlUiPanelEnemy::SetPanelEnemyStart"); }
    void ContPanelCharaUpdate() { NotBuilt("BtlUiPanelEnemy::ContPanelCharaUpdate"); }
    void ContPanelEnemyResultMain() { NotBuilt("BtlUiPanelEnemy::ContPanelEnemyResultMain"); }
    void SetBtlItemTargetIconDisp(int32_t /*eBtlItemTargetIconType*/) { NotBuilt("the mark of an item's targets"); }
    void SetBtlItemTargetIconClaer() { NotBuilt("taking the marks of an item's targets away"); }
    void SetBtlItemAdd(GameUiObject* /*object*/) { NotBuilt("BtlUiPanelEnemy::SetBtlItemAdd"); }

    const int32_t m_UnitPos;
    UiHpGauge m_BarrierGauge;
};

#pragma once
#include "battle/hud/BtlUiPart.h"

// What fallen enemies leave: chests, and items to be kept, or used at once by tapping.
class BtlUiBtlItem : public BtlUiPart {
public:
    using BtlUiPart::BtlUiPart;
    ENUM(eStepDropItemCutin, NONE = -1, START, QTE_BEFORE, QTE_TITLE, QTE_START, QTE_WAIT, QTE_FINISH, NO_QTE_TITLE,
         FINISH);

    void ContDropItemUpdate() { NotBuilt("BtlUiBtlItem::ContDropItemUpdate"); }
    void ContDropItemSkillButtonUpdate() { NotBuilt("BtlUiBtlItem::ContDropItemSkillButtonUpdate"); }
    void ContDropItemSkillCutinUpdate() { NotBuilt("BtlUiBtlItem::ContDropItemSkillCutinUpdate"); }
    void SetDropItemCutinStart() { m_StepDropItemCutin = m_StepDropItemCutinReq = eStepDropItemCutin::START; }
    void SetBtlItemEffectClear() { NotBuilt("BtlUiBtlItem::SetBtlItemEffectClear"); }
    // A film hides the item on the field, and gives it back.
    void SetFieldItemDisp(bool /*show*/) { NotBuilt("BtlUiBtlItem::SetFieldItemDisp"); }
    void SetBtlStockItemUseFgClear() { NotBuilt("BtlUiBtlItem::SetBtlStockItemUseFgClear"); }

    int32_t m_StepDropItemCutin = eStepDropItemCutin::NONE, m_StepDropItemCutinReq = eStepDropItemCutin::NONE;
    // The item in use: eBtlItemType, its skill and the unit that uses it.
    int32_t m_UseBtlItemType = -1, m_UseBtlItemSkillId = -1, m_UseBtlItemSkillLevel = -1;
    int32_t m_BtlStockItemSkillId = -1, m_BtlStockItemSkillLevel = 1, m_BtlStockItemUseUnitPos = -1;
    int32_t m_BtlItemLoopEffectId = -1;
    bool m_BtlItemDispFg = false, m_BtlStockItemUseFg = false;
};

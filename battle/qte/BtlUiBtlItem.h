#pragma once
#include <array>

#include "battle/hud/BtlUiPart.h"
#include "framework/util/NewShape.h"
#include "framework/util/UtilMath.h"

class GameUiObject;
class ParamSkill;

// What fallen enemies leave: chests, and items to be kept, or used at once by tapping.
class BtlUiBtlItem : public BtlUiPart {
public:
    using BtlUiPart::BtlUiPart;
    ENUM(eStepDropItemCutin, NONE = -1, START, QTE_BEFORE, QTE_TITLE, QTE_START, QTE_WAIT, QTE_FINISH, NO_QTE_TITLE,
         FINISH);
    ENUM(eDropKind, GOLD, SILVER, COPPER, TO_STOCK, ON_FIELD);  // chests by colour, then items

    void ContInitStart() override;
    void ContInitNextQuestStart() override;
    void ContInitWaveStart() override;

    void ContDropItemUpdate();
    void ContDropItemSkillButtonUpdate();
    void ContDropItemSkillCutinUpdate();
    void SetDropItemCutinStart();
    void SetBtlItemEffectClear();
    void SetFieldItemDisp(bool show);  // a film hides the item on the field, and gives it back
    void SetBtlStockItemUseFgClear();

    int32_t m_StepDropItemCutin = eStepDropItemCutin::NONE, m_StepDropItemCutinReq = eStepDropItemCutin::NONE;
    // The item in use: eBtlItemType, its skill and the unit that uses it.
    int32_t m_UseBtlItemType = -1, m_UseBtlItemSkillId = -1, m_UseBtlItemSkillLevel = -1;
    int32_t m_BtlStockItemSkillId = -1, m_BtlStockItemSkillLevel = 1, m_BtlStockItemUseUnitPos = -1;
    int32_t m_BtlItemLoopEffectId = -1;
    bool m_BtlItemDispFg = false, m_BtlStockItemUseFg = false;

private:
    // Drops.
    void SetDropItemReq(int32_t unitPos, int32_t kind, int32_t iconNo, int32_t skillId);
    void SetDropItemList(int32_t colour);
    void SetBtlItemEffect(int32_t unitPos, int32_t skillId, bool loopOnly);
    void SetSign(bool in);
    void ContFieldItemErase();
    void ContFieldItemUseCancel();
    void CallbackBtlItemDropBtnAnimEnd();
    void HideDrops();
    // The kept item's button in the header.
    void ContBtlStockItemSkillButtonUpdate();
    void SetBtlStockItemButtonDisp(bool show);
    void SetStockButtonReady();
    void SetBtlItemGetEffectStart(int32_t unitPos);
    void ContBtlItemGetEffectUpdate();
    // The game of tapping.
    int32_t ContCutinStep();  // the next step, or the same
    void SetCutinStart();
    void SetTitle(bool in);
    void SetCutinEnd();
    bool ContDropItemInput();
    void ContStrike();
    void ContBtlItemSkillCutinRestNumberUpdate();
    void ContBtlItemCutinTargetIconUpdate();
    void ContHeaderBtlItemCutinUpdate();
    float GetInputSec() const;
    const ParamSkill* UsedSkill() const;

    std::array<int32_t, 3> m_DropItemDispNum{};
    std::array<bool, 5> m_EnemyDropItemDisp{};
    int32_t m_BtlStockItemUnitPos = -1, m_BtlFieldItemUseUnitPos = -1;
    int32_t m_BtlItemEffBackupUnitPos = -1, m_BtlItemEffBackupSkillId = -1;
    int32_t m_BtlDropItemSkillId = -1, m_BtlDropItemSkillLevel = 1;
    bool m_BtlFieldItemEraseFg = false, m_BtlStockItemDispFg = false, m_BtlItemCutinAfter = false;

    int32_t m_CntDropItemCutin = -1, m_BtlItemSkillRoughly = -1;
    float m_SecDropItemCutin = 0;
    int32_t m_DropItemAttackMax = 0, m_DropItemAttackNum = 0;
    int32_t m_StrikeUnitPos = -1;  // whom the strike under way is for; below 0: none
    float m_SecStrike = 0;
    bool m_StrikeHitFg = false;

    float m_SecBtlStockEffectRest = -1;
    int32_t m_BtlStockEffectObjId = -1;
    std::array<float, 2> m_BtlStockItemEffPosEd{};  // x 0: not known yet
    NewShape m_NewShape{[this] { m_BtlStockItemEffPosEd = {}; }};
    UtilSpline m_Spline1, m_Spline2;
};

#pragma once
#include "battle/hud/BtlUiPart.h"

// The pictures that cut in when somebody uses a skill, and the way into a heat action's film and back.
class BtlUiSkillCutin : public BtlUiPart {
public:
    using BtlUiPart::BtlUiPart;
    ENUM(eStepSkillAttackCutin, NONE = -1, START, ANIM0, ANIM1, ANIM2, WAIT, ANIM3, ANIM4, ERASE);
    ENUM(eStepHeatActionCutin, NONE = -1, START, QTE_BEFORE, QTE_START, QTE_WAIT, QTE_FINISH, FINISH);

    void ChkSkillCutinStart() { NotBuilt("BtlUiSkillCutin::ChkSkillCutinStart"); }
    void ContHeatActionCutinUpdate() { NotBuilt("BtlUiSkillCutin::ContHeatActionCutinUpdate"); }
    void ContSkillAttackCutinUpdate() { NotBuilt("BtlUiSkillCutin::ContSkillAttackCutinUpdate"); }
    void ContEnemySkillAttackCutinUpdate() { NotBuilt("BtlUiSkillCutin::ContEnemySkillAttackCutinUpdate"); }
    void SetSkillCutinFinish() { NotBuilt("BtlUiSkillCutin::SetSkillCutinFinish"); }
    void SetSkillCutinClearAll() { NotBuilt("BtlUiSkillCutin::SetSkillCutinClearAll"); }

    int32_t m_StepSkillAttackCutin = eStepSkillAttackCutin::NONE,
            m_StepEnemySkillAttackCutin = eStepSkillAttackCutin::NONE,
            m_StepHeatActionCutin = eStepHeatActionCutin::NONE;
    bool m_CutinSkillDispFg = false;  // a heat action's names are on screen
};

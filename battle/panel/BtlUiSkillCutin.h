#pragma once
#include <array>

#include "battle/hud/BtlUiPart.h"

class GameUiObject;
class Material;

// The pictures that cut in when somebody uses a skill, and the way into a heat action's film and back.
class BtlUiSkillCutin : public BtlUiPart {
public:
    using BtlUiPart::BtlUiPart;
    ENUM(eStepSkillAttackCutin, NONE = -1, START, ANIM0, ANIM1, ANIM2, WAIT, ANIM3, ANIM4, ERASE);
    ENUM(eStepHeatActionCutin, NONE = -1, START, QTE_BEFORE, QTE_START, QTE_WAIT, QTE_FINISH, FINISH);

    void ContInitStart() override;
    void ContInitNextQuestStart() override;
    void ContInitWaveStart() override;

    void ChkSkillCutinStart();
    void ContHeatActionCutinUpdate();
    void ContSkillAttackCutinUpdate();
    void ContEnemySkillAttackCutinUpdate();
    void SetSkillCutinFinish();
    void SetSkillCutinClearAll();

    int32_t m_StepSkillAttackCutin = eStepSkillAttackCutin::NONE,
            m_StepEnemySkillAttackCutin = eStepSkillAttackCutin::NONE,
            m_StepHeatActionCutin = eStepHeatActionCutin::NONE;
    int32_t m_SkillAttackUnitPos = 0;  // of the acting side
    int32_t m_HeatActionSkillId = -1;
    bool m_CutinSkillDispFg = false;  // a heat action's names are on screen

private:
    void StartSkillAttack();
    void SetTexts(GameUiObject& object, int32_t teamNo);
    void SetMask(size_t mask);
    void SetFootersActive(bool active);
    GameUiObject& NamePlate() const;

    int32_t m_SkillAttackPosType = 0;  // eSkillAttackPosType
    float m_SecSkillAttackDir = 0;     // since the latest cut-in began
    bool m_SkillDispFg = true;
    std::array<std::shared_ptr<Material>, 3> m_SkillAttackMask;
};

#pragma once
#include "battle/calc/BtlCalcShake.h"
#include "battle/model/BtlModelCharaOne.h"

class BtlCalcUnitMain;
class BtlModelCharaMain;

// Shows what one unit of the fight does: where its model stands, how it moves, is hit, falls, and celebrates.
class BtlModelCharaUnit : public Object {
public:
    ENUM(eAnimeType, NONE, ATTACK, DAMAGE, DEAD, DAMAGE_PIYO, PROVOCATION, APPARENT_DEATH, REVIVAL, CONTINUE,
         SKILL_ATTACK, NUM);
    ENUM(eStepAtkAnime, NONE = -1, START, WAIT_BEFORE, WAIT_MOVE1, WAIT_MOVE2, WAIT_ANIME, WAIT_OUT1, WAIT_OUT2, NUM);
    ENUM(ePlUnitPosType, FACE, POP_ST, POP_ED1, POP_ED2, POP_OUT1, POP_OUT2, ATK_EFF, SKILL_ATTACK, NUM);

    BtlModelCharaUnit(BtlModelCharaMain& charaMain, int32_t teamNo, int32_t unitPos)
        : m_CharaMain(charaMain), m_TeamNo(teamNo), m_UnitPos(unitPos) {}
    void SetCharaOneAdress(BtlModelCharaOne* /*one*/) { NotBuilt("BtlModelCharaUnit::SetCharaOneAdress"); }
    void InitWaveStart(bool /*free*/) { NotBuilt("BtlModelCharaUnit::InitWaveStart"); }
    void ContWaveFinish() { NotBuilt("BtlModelCharaUnit::ContWaveFinish"); }
    void ContMain() { NotBuilt("BtlModelCharaUnit::ContMain"); }

    BtlModelCharaMain& m_CharaMain;
    const int32_t m_TeamNo, m_UnitPos;
    Ptr<BtlModelCharaOne> m_CharaOne;  // of this wave; may be none
    BtlCalcUnitMain* m_UnitMain = nullptr;
    int32_t m_ModelId = -1, m_ModelType = 0, m_Gender = 0;
    BtlCalcShake m_DamageShake;
    Vec4 m_RtKizunaPos;  // where the result board shows the unit whose bond has grown
};

#pragma once
#include "battle/core/BtlMasterEnums.h"

class BtlCalcBattleMain;
class BtlCalcMain;

// The fight's side of the tutorials: holds the fight while the script waits for the player, brings about what it tells
// of, and moves it on when that has happened.
class BtlCalcTuto {
public:
    ENUM(eStepShinan, WAIT, ACCESS, FINISH, NUM);

    explicit BtlCalcTuto(BtlCalcMain& calcMain);

    void ChkTutoStart();
    bool ChkTutoShinan() const;
    int32_t ChkTutoForced() const;
    bool ChkTutoActionReq() const { return false; }
    void ContTutoUpdate();

    BtlCalcMain* m_CalcMain;
    BtlCalcBattleMain* m_BattleMain;
    float m_SecStepScript = 0;
    int32_t m_StepScript = -1, m_StepScriptReq = 0, m_CntStepScript = -1;
    int32_t m_ItemAttackNum = 0;
    bool m_TutoPlayFg = false, m_BtlStopFg = false;
    // What the player did, written by the battle's screens.
    bool m_SkillAttackInputFg = false, m_HeatActionInputFg = false, m_HeatActionQteFg = false,
         m_DropItemInputFg = false;
    bool m_ResultFinishFg = true;  // the result may go on
    bool m_TutoForcedFg = false, m_TutoShinanFg = false, m_TutoInterruptFg = false;

private:
    void ContFirstBattle();
    void ContSecondBattle();
    void ContAttributes();
    void ContGvG();
    void ContShinan();
    void Next(bool script);
    // Asks for the tutorial's clear in the first frame; true once that is done or not needed.
    bool ContClearAccess(int32_t id);
};

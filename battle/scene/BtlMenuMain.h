#pragma once
#include "framework/screen/MenuBase.h"
#include "framework/screen/MenuStackBase.h"

class BtlCalcMain;
class BtlComAccess;
class BtlFormModelMain;
class BtlFormUiMain;
class BtlResModelMain;
class BtlResUiMain;

// The battle's stack.
class BtlStackBase : public MenuStackBase {
public:
    void MenuInsert() override;
};

// Sends the start request, runs the fight frame by frame, and starts it again or ends it.
class BtlMenuMain : public MenuBase {
public:
    ENUM(eStepBtlStartAccess, NONE, INIT_START, CONT_ACCESS, INIT_TUTORIAL, CONT_TUTORIAL, COMP_ACCESS, NUM);
    ENUM(eStepBtlStartFailed, INIT_START, CONT_WAIT_DIALOG, FINISH, NUM);

    BtlMenuMain();
    ~BtlMenuMain() override;

    Ptr<BtlResUiMain> m_ResUiMain;
    Ptr<BtlResModelMain> m_ResModelMain;
    Ptr<BtlFormUiMain> m_FormUiMain;
    Ptr<BtlFormModelMain> m_FormModelMain;
    Ptr<BtlComAccess> m_BtlStartAccess;
    bool m_ResUiInitFg = false;  // the forms exist
    bool m_CalcEndFg = false;
    int32_t m_StepBtlStartAccess = eStepBtlStartAccess::NONE, m_StepBtlStartFailed = eStepBtlStartFailed::INIT_START;
    bool m_IsGvG, m_IsPvP;

    void ResInsert() override;
    void FormInsert() override;
    void SetBattleFinish();
    void InitResultStart();
    void InitContinueStart();
    void InitPauseStart();

private:
    void CallbackContUpdate();
    bool ContBtlStartAccessUpdate();
    bool ContBtlStartFailedUpdate();
    void RestartInScene();
};

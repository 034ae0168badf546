#pragma once
#include "scenes/GameSceneBase.h"

class ErrorPageMenuMain : public MenuBase {
public:
    ENUM(eStepMain, NONE = -1, INIT_START, CONT_WAIT_MAIN, CONT_WAIT_FADEOUT, FINISH, NUM);
    void ResInsert() override;
    bool IsFinish() override { return m_StepMain == eStepMain::FINISH; }

    int32_t m_CntStepMain = -1;
    eStepMain m_StepMain = eStepMain::NONE, m_StepMainReq = eStepMain::INIT_START;

private:
    void CallbackContUpdate();
    void OpenDialog();
    bool m_Read = false;
};

class SceneErrorPage : public GameSceneBase {
public:
    static void SetFinishReq() { m_FinishReq = true; }
    void DoAwake() override;
    void DoUpdateGameMain() override;

private:
    static inline bool m_FinishReq = false;
};

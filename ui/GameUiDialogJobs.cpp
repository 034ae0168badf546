#include "ui/GameUiDialogJobs.h"

#include "ui/GameUiContDialog.h"

GameUiResDialog::GameUiResDialog() { JobAdd(&GameUiResDialog::ContMain); }
void GameUiResDialog::ContMain() {
    if (m_StepInit == eStepInit::START && GameUiContDialog::ContLayoutInitAll()) m_StepInit = eStepInit::COMPLETE;
}

void GameUiMenuDialogBase::ResInsert() {
    if (!GameUiContDialog::GetInitAllFg()) ResCreate<GameUiResDialog>();
}

GameUiFormDialog::GameUiFormDialog() { JobAdd(&GameUiFormDialog::ContMain); }
void GameUiFormDialog::ContMain() {
    if (m_StepMain != m_StepMainReq) {
        m_StepMain = m_StepMainReq;
        m_CntStepMain = -1;
    }
    ++m_CntStepMain;
    if (m_StepMain == eStepMain::INIT_START) {
        GameUiContDialog::ContInitStart();
        m_DialogSize = GameUiDialogMain::Instance()->GetDialogSize();
        m_StepMainReq = eStepMain::CONT_WAIT;
    } else if (m_StepMain == eStepMain::CONT_WAIT) {
        GameUiContDialog::ContUpdate();
        if (GameUiContDialog::ChkDialogClose()) m_StepMainReq = eStepMain::FINISH;
    }
}

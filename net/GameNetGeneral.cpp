/*
 * Runs a command given by three callbacks as a job, which drives its access until the answer is
 * not 0. The stack hands the callbacks over before the job's first run, because the access is
 * built from them then. MenuBaseCom does the popping.
 */
#include "net/GameNetGeneral.h"

#include "framework/screen/ErrorPage.h"

GameNetComGeneral::GameNetComGeneral() { JobAdd(&GameNetComGeneral::CallbackContAccess); }

// An access that went to the error page keeps answering 0, so the step alone would never reach
// COMPLETE.
bool GameNetComGeneral::IsReady() { return ErrorPage::ChkErrorAccess() || m_StepAccess == eStepAccess::COMPLETE; }

void GameNetComGeneral::Destroy() {
    m_StepAccess = eStepAccess::COMPLETE;
    ComBase::Destroy();
}

void GameNetComGeneral::CallbackContAccess() {
    if (m_StepAccess == eStepAccess::START) {
        m_NetAccess = New<GameNetGeneralAccess>(m_Callbacks);
        m_StepAccess = eStepAccess::WAIT;
    }
    if (m_StepAccess == eStepAccess::WAIT && m_NetAccess->ContMain() != 0) {
        // Whatever the answer, the command was carried out: it is not sent a second time.
        m_StepAccess = eStepAccess::COMPLETE;
    }
}

void GameNetGeneralStackBase::ComInsert() {
    m_ComAccess = ComCreate<GameNetComGeneral>();
    m_ComAccess->SetAccessCallback(m_Callbacks);
}

void MenuBaseCom::FormInsert() {
    if (ComStack)
        MenuMan::MenuStackPop(ComStack);
    else
        MenuMan::MenuStackPop();
}

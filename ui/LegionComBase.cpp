/*
 * Runs one network access as a job that is called again and again. CallbackContAccess creates the
 * access at START, polls it in WAIT and then reports success or failure. A failure with a dialog
 * may stay in MESSAGE until the dialog is closed, and only then calls onFailed.
 */
#include "net/LegionComBase.h"

#include "ui/GameUiDialogMain.h"

int32_t LegionAccessBase::ContCompleted() {
    if (m_OnContCompleted) m_OnContCompleted(*m_NetAccess);
    return eAccessStat::COMPLETE;
}

LegionComCore::LegionComCore() { JobAdd(&LegionComCore::CallbackContAccess); }

bool LegionComCore::IsCloseErrorDialog() const { return GameUiDialogMain::Instance()->GetDialogCloseComp(); }

void LegionComCore::CallbackContAccess() {
    if (m_StepAccess == eStepAccess::START) {
        m_NetAccess = CreateAccessBase();
        m_SuccessFg = false;
        m_ErrorCode = 0;
        m_StepAccess = eStepAccess::WAIT;
    }
    if (m_StepAccess == eStepAccess::MESSAGE && IsCloseErrorDialog()) {
        // The step changes before the callback, so that onFailed can set a new one without losing
        // it.
        m_StepAccess = eStepAccess::COMPLETE;
        if (onFailed) onFailed();
    }
    if (m_StepAccess != eStepAccess::WAIT || !m_NetAccess) return;
    int32_t status = m_NetAccess->ContMain();
    // Zero means still under way.
    if (status == 0) return;
    // The callbacks may end this job; the access goes first.
    Ptr<LegionAccessBase> access = std::exchange(m_NetAccess, nullptr);
    m_StepAccess = eStepAccess::COMPLETE;
    if (status == LegionAccessBase::eAccessStat::COMPLETE) {
        m_SuccessFg = true;
        OnSucceeded();
        return;
    }
    // Any other claimed status is a failure too: running again would send the command twice.
    if (access->m_EnableCommonErrorDialogFlag) {
        auto* dialog = GameUiDialogMain::Instance();
        dialog->SetDispDialogOk(GameUiDialogMain::eDialogSize::SIZE_S, access->GetErrorMessage());
        dialog->SetDispDialogScrButton();
    }
    // Set before onFailed runs, so that it can read the code.
    m_ErrorCode = access->GetErrorCode();
    m_SuccessFg = false;
    if (access->m_EnableCommonErrorDialogFlag && m_WaitsForMessage)
        m_StepAccess = eStepAccess::MESSAGE;
    else if (onFailed)
        onFailed();
}

/*
 * Takes a command through its steps, one call at a time: make it, wait for the reply, hand out the
 * status. A step asked for in m_StepReq takes effect at the next call. END_ALL returns the status
 * once and asks for INIT_START again, whereas the error page step stays and keeps answering 0.
 */
#include "net/GameNetStepBase.h"

#include "framework/screen/ErrorPage.h"

int32_t GameNetStepBase::ContMain() {
    if (m_Step != m_StepReq) {
        m_Step = m_StepReq;
        m_CntStep = -1;
    }
    // It is 0 in the first call of a step, on which the error page relies, and stops at the
    // maximum instead of overflowing.
    if (m_CntStep < INT32_MAX) ++m_CntStep;
    switch (m_Step) {
        case eStep::INIT_START:
            m_AccessStat = eAccessStat::WAIT;
            m_NetAccess = nullptr;
            InitStart();
            m_StepReq = eStep::CONT_ACCESS_WAIT;
            break;
        case eStep::CONT_ACCESS_WAIT: {
            bool errorPage = false, retry = false;
            if (!m_NetAccess)
                errorPage = true;  // nothing was sent, so nothing will come
            else if (!m_NetAccess->ChkCompleted())
                ContAccessWait();
            else if (m_NetAccess->ResultCode() == GameNetErrorCode::SUCCESS)
                m_AccessStat = ContCompleted();
            else
                m_AccessStat = ContErrorAll(errorPage, retry);
            if (errorPage || retry) {
                // At once: the failure's handler may have ended the screen whose job calls this.
                m_StepReq = eStep::CONT_ERROR_PAGE;
                return ContMain();
            }
            // A status of 0 keeps the step, so ContCompleted or the wait runs again next time.
            if (m_AccessStat != eAccessStat::WAIT) m_StepReq = eStep::END_ALL;
            break;
        }
        case eStep::CONT_ERROR_PAGE:
            if (m_CntStep == 0)
                ErrorPage::SetErrorPage(m_NetAccess ? m_NetAccess->ResultCode() : GameNetErrorCode::ERR_NULL,
                                        m_NetAccess ? m_NetAccess->ErrorMessage() : std::string());
            return 0;
        case eStep::END_ALL:
            m_StepReq = eStep::INIT_START;
            return m_AccessStat;
        default:
            break;
    }
    ShowWaiting();
    return 0;
}

int32_t GameNetStepBase::ContErrorAll(bool& errorPage, bool& retry) {
    errorPage = false;
    // A timeout is never offered to ContError; it goes straight to the error page.
    retry = m_NetAccess->ResultCode() == GameNetErrorCode::ERR_TIMEOUT;
    if (retry) return eAccessStat::RETRY;
    int32_t status = eAccessStat::WAIT;
    ContError(status);
    // A handler that leaves the status at WAIT has not claimed the failure.
    if (status != eAccessStat::WAIT) return status;
    errorPage = true;
    return m_NetAccess->ResultCode() == GameNetErrorCode::ERR_19005 ? eAccessStat::MAINTENANCE : eAccessStat::ERROR;
}

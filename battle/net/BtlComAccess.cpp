/*
 * Runs one server request as a job: START creates the access, WAIT polls it until it completes or
 * TakeStatus claims its status, and without an access the job completes at once.
 */
#include "battle/net/BtlComAccess.h"

BtlComAccess::BtlComAccess() { JobAdd(&BtlComAccess::CallbackContAccess); }

void BtlComAccess::CallbackContAccess() {
    if (m_StepAccess == eStepAccess::START) {
        m_NetAccess = CreateAccess();
        m_StepAccess = m_NetAccess ? eStepAccess::WAIT : eStepAccess::COMPLETE;
    } else if (m_StepAccess == eStepAccess::WAIT) {
        int32_t status = m_NetAccess->ContMain();
        if (status == GameNetStepBase::eAccessStat::COMPLETE ||
            (status != GameNetStepBase::eAccessStat::WAIT && TakeStatus(status)))
            m_StepAccess = eStepAccess::COMPLETE;
    }
}

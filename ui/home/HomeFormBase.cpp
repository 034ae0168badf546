#include "ui/home/HomeFormBase.h"

#include "scenes/GameSceneBase.h"

HomeFormBase::HomeFormBase() { JobAdd(&HomeFormBase::ContMain); }

void HomeFormBase::Destroy() {
    m_StepMainReq = eStepMain::FINISH;
    if (m_ResUiMain) m_Ending = this;
    MarkDestroyed();  // answers that come later find nobody: the layouts may go before its last step
}

void HomeFormBase::ContMain() {
    m_StepMain = m_StepMainReq;
    if (GameSceneBase::ChkErrorAccess()) {
        m_StepMain = m_StepMainReq = eStepMain::FINISH;
        return ContRelease();
    }
    if (m_StepMain == eStepMain::INIT_START && m_ResUiMain && m_ResUiMain->IsReady()) {
        m_StepMainReq = eStepMain::CONT_WAIT;
        ContInitStart();
    } else if (m_StepMain == eStepMain::CONT_WAIT) {
        ContWaitMain();
    } else if (m_StepMain == eStepMain::FINISH) {
        ContRelease();
    }
}

void HomeFormBase::ContRelease() {
    JobDestroy();
    if (auto res = std::exchange(m_ResUiMain, nullptr)) res->Destroy();
    MarkDestroyed();
    m_Ending = nullptr;
}

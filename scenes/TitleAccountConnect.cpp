#include "scenes/TitleAccountConnect.h"

#include "assets/SecretlyDownload.h"
#include "data/player/GameUser.h"
#include "framework/screen/TakeStep.h"
#include "platform/AdjustManagerQeld.h"
#include "scenes/TitleMenuTitleLogo.h"
#include "scenes/TitleResTitleLogo.h"

TitleAccountConnect::TitleAccountConnect(TitleMenuTitleLogo* menu, Ptr<TitleResTitleLogo> res)
    : m_MenuTitleLogo(menu),
      m_ResTitleLogo(std::move(res)),
      m_Windows(New<AccountWindows>(m_ResTitleLogo->m_UiConnect)) {
    const auto go = [this](eStepMain step) { return Late(this, [this, step] { m_StepMainReq = step; }); };
    m_Windows->Register = go(eStepMain::CONT_WAIT_PASSWARD);
    m_Windows->Transfer = go(eStepMain::CONT_WAIT_CONNECT);
    m_Windows->Cancelled = go(eStepMain::FINISH);
    m_Windows->Noted = m_Windows->TakenOver = Late(this, [this] {
        m_ChangedFg = true;
        m_StepMainReq = eStepMain::START;
    });
}

bool TitleAccountConnect::ContUpdate() {
    const int32_t count = TakeStep(m_StepMain, m_StepMainReq, m_CntStepMain);
    int32_t code = 0;
    const auto answered = [&] {
        m_StepMainReq = eStepMain::CONT_WAIT_TOP;
        m_Windows->Answered(code);
    };
    switch (m_StepMain) {
        case eStepMain::START:
            m_StepMainReq = eStepMain::CONT_WAIT_LOGIN;
            break;
        case eStepMain::CONT_WAIT_LOGIN:
            if (const int32_t login = m_MenuTitleLogo->ContLoginUpdate(count)) LoggedIn(login == 1);
            break;
        case eStepMain::CONT_WAIT_PASSWARD:
            if (m_MenuTitleLogo->ContPasswardAccess(count, code)) answered();
            break;
        case eStepMain::CONT_WAIT_CONNECT: {
            const int32_t result = m_MenuTitleLogo->ContAccountConnectAccess(count, code);
            if (result == 0) break;
            if (result == 1) {
                SecretlyDownload::SetFirstDownload(false);
                m_TransferFg = true;
            }
            answered();
            break;
        }
        case eStepMain::FINISH:
            m_ResTitleLogo->ServiceBgFilterEnable(false);
            m_StepMain = m_StepMainReq = eStepMain::START;
            return true;
        default:
            break;
    }
    return false;
}

void TitleAccountConnect::LoggedIn(bool hasAccount) {
    if (std::exchange(m_TransferFg, false)) AdjustManagerQeld::SetSessionCallbackParameter(GameUser::m_UserId);
    m_StepMainReq = std::exchange(m_ChangedFg, false) ? eStepMain::FINISH : eStepMain::CONT_WAIT_TOP;
    if (m_StepMainReq == eStepMain::FINISH) return;
    m_ResTitleLogo->ServiceBgFilterEnable(true);
    m_Windows->Open(hasAccount);
}

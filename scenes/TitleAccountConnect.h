#pragma once
#include "engine/base/Base.h"

class TitleFormTitleLogo;
class TitleMenuTitleLogo;

// Takes an account along to another device: a password is registered for it on the old one, code and password are
// entered on the new one. The title's form shows the windows.
class TitleAccountConnect : public Object {
public:
    static constexpr int32_t PASSWARD_CHARA_MIN = 8, PASSWARD_CHARA_MAX = 20;
    ENUM(eStepMain, START, CONT_WAIT_LOGIN, CONT_WAIT_TOP, CONT_WAIT_PASSWARD, CONT_WAIT_CONNECT, FINISH);
    ENUM(eStepTop, INIT_START, CONT_WAIT_DIALOG, FINISH_PASSWARD, FINISH_CONNECT, FINISH_BACK);
    ENUM(eStepPassward, INIT_START, CONT_WAIT_DIALOG, CONT_WAIT_ACCESS, CONT_WAIT_COMPLETE, FINISH, CLOSE);
    ENUM(eStepConnect, INIT_START, CONT_WAIT_DIALOG, CONT_WAIT_ACCESS, CONT_WAIT_COMPLETE, CONT_WAIT_FAILED, FINISH,
         CLOSE);
    ENUM(ePassBtnState, INIT, ON, OFF);

    TitleAccountConnect(TitleMenuTitleLogo* menu, TitleFormTitleLogo* form)
        : m_MenuTitleLogo(menu), m_FormTitleLogo(form) {}
    bool ContUpdate();  // once a frame; true = back to the title
    void ChkPasswardString();

    bool LoginFg() const { return m_LoginFg; }
    eStepMain StepMain() const { return m_StepMain; }
    eStepTop StepTop() const { return m_StepTop; }
    eStepPassward StepPassward() const { return m_StepPassward; }
    eStepConnect StepConnect() const { return m_StepConnect; }

private:
    void ContTop();
    void ContPassward();
    void ContConnect();
    bool ContWarning();
    void LoginAgain();
    void BackToTop();

    Ref<TitleMenuTitleLogo> m_MenuTitleLogo;
    Ref<TitleFormTitleLogo> m_FormTitleLogo;
    ePassBtnState m_PassSetBtnEnable = ePassBtnState::INIT;
    int32_t m_CntStepMain = -1, m_CntStepTop = -1, m_CntStepPassward = -1, m_CntStepConnect = -1;
    int32_t m_AccountConnectErrorCode = 0;
    bool m_LoginFg = false;  // this device has an account
    bool m_PassWarningOpen = false;
    bool m_TransferFg = false;  // the next login is that of the account that was taken along
    eStepMain m_StepMain = eStepMain::START, m_StepMainReq = eStepMain::START;
    eStepTop m_StepTop = eStepTop::INIT_START, m_StepTopReq = eStepTop::INIT_START;
    eStepPassward m_StepPassward = eStepPassward::INIT_START, m_StepPasswardReq = eStepPassward::INIT_START;
    eStepConnect m_StepConnect = eStepConnect::INIT_START, m_StepConnectReq = eStepConnect::INIT_START;
};

#pragma once
#include "scenes/AccountWindows.h"

class TitleMenuTitleLogo;
class TitleResTitleLogo;

// Takes an account along to another device: a password is registered for it on the old one, code and password are
// entered on the new one. Then the title logs in as that account.
class TitleAccountConnect : public Object {
public:
    ENUM(eStepMain, START, CONT_WAIT_LOGIN, CONT_WAIT_TOP, CONT_WAIT_PASSWARD, CONT_WAIT_CONNECT, FINISH);
    TitleAccountConnect(TitleMenuTitleLogo* menu, Ptr<TitleResTitleLogo> res);
    bool ContUpdate();  // once a frame; true = back to the title

private:
    void LoggedIn(bool hasAccount);
    Ref<TitleMenuTitleLogo> m_MenuTitleLogo;
    Ptr<TitleResTitleLogo> m_ResTitleLogo;
    Ptr<AccountWindows> m_Windows;
    int32_t m_CntStepMain = -1;
    bool m_ChangedFg = false;   // the account is another one, or can be taken along now
    bool m_TransferFg = false;  // the next login is that of the account that was taken along
    eStepMain m_StepMain = eStepMain::START, m_StepMainReq = eStepMain::START;
};

#pragma once
#include "framework/screen/FormBase.h"
#include "framework/screen/ResBase.h"
#include "scenes/AccountWindows.h"

// The title's windows about an account for another device, over the options.
class ConfigInheritanceRes : public ResBase {
public:
    ConfigInheritanceRes() { JobAdd(&ConfigInheritanceRes::CallbackLayoutInitAll); }
    bool IsReady() override { return m_StepInit == 2; }
    void Destroy() override;
    const AccountWindows::Windows& UiConnect() const { return m_UiConnect; }

private:
    void CallbackLayoutInitAll();
    AccountWindows::Windows m_UiConnect;
    Ref<SceneObject> m_ServiceBgFilter;  // takes the touches beside the windows
    int32_t m_StepInit = 0;
};

// Makes the account ready for another device, or takes another account over. The options screen runs the requests that
// this asks for.
class ConfigInheritanceForm : public FormBase {
public:
    ENUM(eStepMain, WAIT_LAYOUT, OPEN, PASSWARD_ACCESS, CONNECT_ACCESS, TITLE, END);
    ConfigInheritanceForm() { JobAdd(&ConfigInheritanceForm::CallbackContUpdate); }
    void Destroy() override;
    void SetResBase(Ptr<ConfigInheritanceRes> res) { m_Res = std::move(res); }

    bool IsFinish() const { return m_StepMain == eStepMain::END; }
    bool GoTitle() const { return m_StepMain == eStepMain::TITLE; }
    bool IsPasswordAccess() const { return m_StepMain == eStepMain::PASSWARD_ACCESS; }
    bool IsAccountConnectAccess() const { return m_StepMain == eStepMain::CONNECT_ACCESS; }
    void SetNetResult(int32_t code);  // how the request ended: 0, or why not

private:
    void CallbackContUpdate();
    Ptr<ConfigInheritanceRes> m_Res;
    Ptr<AccountWindows> m_Windows;
    eStepMain m_StepMain = eStepMain::WAIT_LAYOUT;
};

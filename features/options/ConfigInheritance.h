#pragma once
#include <array>

#include "framework/screen/FormBase.h"
#include "framework/screen/ResBase.h"
#include "ui/GameUiObject.h"

// The title's windows about an account for another device, over the options.
class ConfigInheritanceRes : public ResBase {
public:
    ENUM(eWindow, TOP, ENTRY, DONE, NUM);
    ConfigInheritanceRes() { JobAdd(&ConfigInheritanceRes::CallbackLayoutInitAll); }
    bool IsReady() override { return m_StepInit == 2; }
    void Destroy() override;
    GameUiObject& Window(eWindow window) const { return *m_UiConnect[window]; }

private:
    void CallbackLayoutInitAll();
    std::array<Ptr<GameUiObject>, eWindow::NUM> m_UiConnect;
    Ref<SceneObject> m_ServiceBgFilter;  // takes the touches beside the windows
    int32_t m_StepInit = 0;
};

// Makes the account ready for another device, or takes another account over. The options screen runs the requests that
// this asks for. A password stays no longer than it is needed.
class ConfigInheritanceForm : public FormBase {
public:
    static constexpr int32_t PASSWARD_CHARA_MIN = 8, PASSWARD_CHARA_MAX = 20;
    ENUM(eStepMain, WAIT_LAYOUT, INIT, TOP, PASSWARD, CONNECT, END);
    ConfigInheritanceForm();
    void Destroy() override;
    void SetResBase(Ptr<ConfigInheritanceRes> res) { m_Res = std::move(res); }

    bool IsFinish() const { return m_StepMain == eStepMain::END; }
    bool GoTitle() const { return m_GoTitle; }
    bool IsPasswordAccess() const { return m_PasswerdAccess; }
    bool IsAccountConnectAccess() const { return m_AccountConnectAccess; }
    // How the request ended: 1, or -1 with the server's code.
    void SetNetResult(int32_t result, int32_t errorCode = 0);
    void ContAccountConnectAccess(int32_t result, int32_t errorCode);

private:
    using eWindow = ConfigInheritanceRes::eWindow;
    // The steps of each window, by tens.
    ENUM(eSubStep, TOP_OPEN, TOP_WAIT, PASSWARD_OPEN = 10, PASSWARD_WAIT, PASSWARD_ACCESS, CONNECT_OPEN = 20,
         CONNECT_WAIT, CONNECT_ASK, CONNECT_ANSWER, CONNECT_ACCESS, DONE_OPEN = 30, DONE_WAIT, DONE_TITLE,
         FAILED_OPEN = 40, FAILED_WAIT);
    void CallbackContUpdate();
    void ContInitStart();
    void ContTop();
    void ContPassward();
    void ContConnect();
    void ContFailed();
    void GoTopDialog();
    void Go(eStepMain main, eSubStep sub);
    bool CallbackBackButton();
    void Pressed(eWindow window, eUiBtnType type);

    GameUiObject& Window(eWindow window) const { return m_Res->Window(window); }
    void Show(eWindow window);
    void Hide(eWindow window);
    void ShowEntry(bool registration);
    void ShowCodeAndPassward();
    bool ContWarning();
    void SetEntryButtons(bool enable);
    void OpenKeyboard(bool passward);
    void ChkPasswardString();

    Ptr<ConfigInheritanceRes> m_Res;
    eStepMain m_StepMain = eStepMain::WAIT_LAYOUT;
    eSubStep m_ConnectSubStep = eSubStep::TOP_OPEN;
    std::array<int32_t, eWindow::NUM> m_BtnInput{-1, -1, -1};  // what was pressed in each window
    std::array<bool, eWindow::NUM> m_Hiding{};
    bool m_GoTitle = false, m_PassWarningOpen = false, m_PasswerdAccess = false, m_AccountConnectAccess = false;
    int32_t m_NetResult = 0, m_AccountConnectErrorCode = 0;
};

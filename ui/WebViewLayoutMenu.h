#pragma once
#include <array>

#include "game/BackKey.h"
#include "net/CommandCom.h"
#include "net/commands/User.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"
#include "ui/home/MenuHomeBase.h"

// Fetches the player's code as web pages take it. Failures lead to the error page.
using UserGetEncryptedCodeAccess = Access<NetUserGetEncryptedCode>;
class UserGetEncryptedCodeAccessCom : public CommandCom<NetUserGetEncryptedCode> {
public:
    void SetSendData(std::function<void(const std::string& code)> task) {
        onSucceeded = [task = std::move(task)](auto& reply) { task(reply.encryptCode); };
    }
};

class WebViewLayoutRes : public HomeResBase {
public:
    static constexpr const char *INFO_CC_PATH = "Layout/ms_info/root_ms_info_cc_layout_root",
                                *INFO_TC_PATH = "Layout/ms_info/root_ms_info_tc_layout_root",
                                *INFO_TF_PATH = "Layout/ms_info/root_ms_info_tf_layout_root";
    enum { BACK, TITLE, FRAME, NUM };
    void ContLoad() override;
    void Destroy() override;

    std::array<Ptr<GameUiObject>, NUM> m_RootLayout;
};

class WebViewLayoutForm : public HomeForm<WebViewLayoutRes> {
public:
    ENUM(eStep, INIT, LOAD, DISP, ERROR, END);
    static constexpr float INIT_WAIT_TIME = 5, PROGRESS_WAIT_TIME = 30;  // seconds

    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    void CloseLayout();

    std::string m_TitleText, m_HeaderText, m_Url;

protected:
    virtual void OnButton(int32_t /*eUiBtnType*/) { CloseLayout(); }
    virtual void EndStack();
    GameUiObject& Title() const { return *m_Res->m_RootLayout[WebViewLayoutRes::TITLE]; }

private:
    Rect PageRect() const;
    void WebViewError();

    BackKey m_BackKey;
    eStep m_Step = eStep::INIT;
    int32_t m_OldProgress = 0;
    float m_ProgressStopTime = 0;
};

class WebViewLayoutMenu : public MenuHomeBase {
public:
    void ResInsert() override;
    void FormInsert() override;
    std::string m_TitleText, m_HeaderText, m_Url;

protected:
    virtual Ptr<WebViewLayoutForm> CreateForm() { return FormCreate<WebViewLayoutForm>(); }

private:
    Ptr<WebViewLayoutRes> m_WebViewLayoutRes;
    Ptr<WebViewLayoutForm> m_WebViewLayoutForm;
};

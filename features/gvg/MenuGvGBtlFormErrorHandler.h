#pragma once
#include "framework/screen/FormBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "framework/util/OfPlayer.h"
#include "ui/home/HomeBar.h"

struct GvGErrorInfo {
    std::string mCommand = "NONE";  // of the server
    int32_t mStatusCode = 0;
    std::string mErrorMessage = "No Message";
};

// A failure of a guild battle. It can come at any time, also during a strike: it waits here until the battle screen
// runs again and tells it. One that stops the battle is kept until Clear.
class MenuGvGBtlFormErrorHandler : public FormBase {
public:
    ENUM(eState, NONE, OPEN_DLG, WAIT_DLG, DONE, EXIT_GVG);
    static void SetErrorInfo(GvGErrorInfo info) { m_ErrorInfo = std::move(info); }
    static void StartRuntimeErrorHandle(GvGErrorInfo info) {
        if (m_SetError) return;  // the error that stops the battle is the one to tell
        SetErrorInfo(std::move(info));
        StartRuntimeErrorHandle();
    }
    static void StartRuntimeErrorHandle();
    static bool IsGameError();  // a rule of the game: the battle goes on
    static std::string GetGameErrorMessage();
    static eState State() { return m_DialogState; }
    static bool IsExec() { return m_DialogState != eState::NONE; }
    static bool IsErrorOccurred() { return m_SetError; }
    static bool NeedExit() { return m_NeedExit; }
    static void SetNeedExit(bool need) { m_NeedExit = need; }
    static void Clear();

    void StartInitialErrorHandle();  // the battle could not be shown at all
    void Update();                   // once a frame
    void Destroy() override;

private:
    static std::string Text();
    void Answered(eUiBtnType);
    HeaderAndBarHidden m_BarsHidden;
    static inline OfPlayer<eState> m_DialogState = eState::NONE;
    static inline OfPlayer<std::optional<GvGErrorInfo>> m_ErrorInfo;
    static inline OfPlayer<bool> m_SetError = false, m_NeedExit = false;
};

#pragma once
#include "framework/screen/MenuStackBase.h"

// The one road for fatal errors. What has failed says so here, and GameSceneBase shows it.
class ErrorPage {
public:
    // From anywhere, at any time: the running scene fades out, stops all services and shows the error page.
    static void SetErrorPage(int32_t code, const std::string& message) {
        m_ErrorCode = code;
        m_ErrorMessage = message;
        m_ErrorPageReq = true;
    }
    // On the way to the error page or there: whoever waits for the server stops waiting.
    static bool ChkErrorAccess() { return m_CntErrorPageReq > 0 || m_ErrorPageStartFg; }
    static bool ChkErrorRequest() { return m_CntErrorPageReq >= 0; }
    static bool ChkErrorPage() { return m_ErrorPageStartFg; }
    static void SetErrorPageClear() {
        m_CntErrorPageReq = -1;
        m_ErrorPageReq = m_ErrorPageStartFg = false;
    }
    static int32_t ErrorCode() { return m_ErrorCode; }
    static const std::string& ErrorMessage() { return m_ErrorMessage; }

protected:
    static inline std::string m_ErrorMessage;
    static inline int32_t m_CntErrorPageReq = -1, m_ErrorCode = 0;
    static inline bool m_ErrorPageReq = false, m_ErrorPageStartFg = false;
};

// What went wrong, in one dialog; then the game starts over at the title (scenes/ErrorPageStackBase.cpp).
class ErrorPageStackBase : public MenuStackBase {
public:
    void MenuInsert() override;
};

#pragma once
#include "game/MainSceneBase.h"

// The base of the game's scenes, with the one road for fatal errors.
class GameSceneBase : public MainSceneBase {
public:
    // From anywhere, at any time: the running scene fades out, stops all services and shows the error page.
    static void SetErrorPage(int32_t code, const std::string& message);
    // On the way to the error page or there: whoever waits for the server stops waiting.
    static bool ChkErrorAccess() { return m_CntErrorPageReq > 0 || m_ErrorPageStartFg; }
    static bool ChkErrorRequest() { return m_CntErrorPageReq >= 0; }
    static bool ChkErrorPage() { return m_ErrorPageStartFg; }
    static void SetErrorPageClear();
    static int32_t ErrorCode() { return m_ErrorCode; }
    static const std::string& ErrorMessage() { return m_ErrorMessage; }

    void DoUpdateMain() override;
    virtual void DoUpdateGameMain() {}  // the scene's own work

private:
    void StartErrorPage();
    static inline std::string m_ErrorMessage;
    static inline int32_t m_CntErrorPageReq = -1, m_ErrorCode = 0;
    static inline bool m_ErrorPageReq = false, m_ErrorPageStartFg = false;
};

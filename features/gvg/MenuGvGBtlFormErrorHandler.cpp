#include "features/gvg/MenuGvGBtlFormErrorHandler.h"

#include "data/messages/GameMessage.h"
#include "ui/GameUiDialogMain.h"
#include "ui/SpinePool.h"

namespace {
constexpr int32_t LOGIN_TAKEN_OVER = -10104, GAME_ERRORS_ABOVE = 20000;
constexpr std::pair<int32_t, int32_t> GAME_ERRORS[] = {{20102, 1736}, {20103, 1737}, {20107, 1738}};  // code, message

int32_t GameErrorMessage(int32_t code) {
    for (auto [known, message] : GAME_ERRORS)
        if (code == known || code == -known) return message;
    return 0;
}
}  // namespace

bool MenuGvGBtlFormErrorHandler::IsGameError() { return m_ErrorInfo && GameErrorMessage(m_ErrorInfo->mStatusCode); }

std::string MenuGvGBtlFormErrorHandler::GetGameErrorMessage() {
    return IsGameError() ? GameMessage::GetComMes(GameErrorMessage(m_ErrorInfo->mStatusCode)) : "";
}

void MenuGvGBtlFormErrorHandler::StartRuntimeErrorHandle() {
    if (m_SetError) return;
    int32_t code = m_ErrorInfo ? m_ErrorInfo->mStatusCode : 0;
    if (!IsGameError() && code <= GAME_ERRORS_ABOVE && code >= -GAME_ERRORS_ABOVE) m_SetError = true;
    if (auto* dialog = GameUiDialogMain::Instance()) dialog->Close();
    if (!m_ErrorInfo) return;
    m_NeedExit = code == LOGIN_TAKEN_OVER;
    m_DialogState = m_NeedExit ? eState::EXIT_GVG : eState::OPEN_DLG;
    SpinePool::Prefab::ResetRegulateParam();
}

void MenuGvGBtlFormErrorHandler::Clear() {
    m_DialogState = eState::NONE;
    m_ErrorInfo.reset();
    m_SetError = m_NeedExit = false;
}

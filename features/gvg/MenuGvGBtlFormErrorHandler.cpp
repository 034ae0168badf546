#include "features/gvg/MenuGvGBtlFormErrorHandler.h"

#include "data/messages/GameMessage.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/MenuGvGBtl.h"
#include "features/gvg/battle/MenuGvGBtlFormRoot.h"
#include "net/Refusal.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/SpinePool.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

namespace {
using Handler = MenuGvGBtlFormErrorHandler;
using Info = GvGBtlStateContext::eGvGGetInfoState;
constexpr int32_t GAME_ERRORS_ABOVE = 20000, AWAY_TOO_LONG = 18000, BAD_DECK = 19006;
constexpr std::pair<int32_t, int32_t> GAME_ERRORS[] = {{20102, 1736}, {20103, 1737}, {20107, 1738}};  // code, message

int32_t GameErrorMessage(int32_t code) {
    for (auto [known, message] : GAME_ERRORS)
        if (code == known || code == -known) return message;
    return 0;
}
int32_t GetInfoState() {
    auto* state = GvGBtlStateContext::Instance();
    return state ? state->GvGGetInfoState() : int32_t(Info::NONE);
}
}  // namespace

bool Handler::IsGameError() { return m_ErrorInfo && GameErrorMessage(m_ErrorInfo->mStatusCode); }

std::string Handler::GetGameErrorMessage() {
    return IsGameError() ? GameMessage::GetComMes(GameErrorMessage(m_ErrorInfo->mStatusCode)) : "";
}

void Handler::StartRuntimeErrorHandle() {
    if (m_SetError) return;
    int32_t code = m_ErrorInfo ? m_ErrorInfo->mStatusCode : 0;
    if (!IsGameError() && code <= GAME_ERRORS_ABOVE && code >= -GAME_ERRORS_ABOVE) m_SetError = true;
    if (m_ErrorInfo) {
        m_NeedExit = code == eRefusal::OTHER_SESSION;
        m_DialogState = m_NeedExit ? eState::EXIT_GVG : eState::OPEN_DLG;  // before an older error's window closes
    }
    if (auto* dialog = GameUiDialogMain::Instance()) dialog->Close();
    if (m_ErrorInfo) SpinePool::Prefab::ResetRegulateParam();
}

void Handler::StartInitialErrorHandle() {
    if (m_SetError) return;
    m_SetError = true;
    m_BarsHidden.Set(true);
    m_NeedExit = !m_ErrorInfo;
    m_DialogState = m_NeedExit ? eState::EXIT_GVG : eState::OPEN_DLG;
    SpinePool::Prefab::ResetRegulateParam();
}

void Handler::Clear() {
    m_DialogState = eState::NONE;
    m_ErrorInfo.reset();
    m_SetError = m_NeedExit = false;
}

void Handler::Destroy() {
    FormBase::Destroy();
    m_BarsHidden.Set(false);
    m_ErrorInfo.reset();
}

void Handler::Update() {
    if (GvGBtlStateContext::GvGBattleFrontState != GvGBtlStateContext::eGvGBattleFrontState::バトルフロントイン ||
        SceneHome::IsTransition())
        return;
    if (m_DialogState == eState::EXIT_GVG) m_DialogState = eState::DONE;
    if (m_DialogState != eState::OPEN_DLG) return;
    if (auto* bar = HomeBottomButton::Instance(); bar && bar->IsOpenChat()) bar->CloseChat(true);
    MenuGvGBtlFormRoot::m_ButtonTimer = 1;
    m_DialogState = eState::WAIT_DLG;
    Ask({.text = Text(), .buttons = eAsk::OK}, this, &Handler::Answered);
}

std::string Handler::Text() {
    int32_t code = m_ErrorInfo ? m_ErrorInfo->mStatusCode : 0, size = std::abs(code);
    if (GetInfoState() == Info::ERROR_ALREADY_CLOSED) return ComMes(common_GuildBattleOver);
    if (GetInfoState() == Info::ERROR_TIMEOUT) return ComMes(common_ConnectionFailed);
    if (IsGameError()) return GetGameErrorMessage();
    if (size == AWAY_TOO_LONG) return ComMes(common_AwayTooLong);
    if (size == BAD_DECK) return ComMes(common_CorpsInvalid);
    std::string text = ComMes(code == eRefusal::NOT_HELD   ? common_NoGuildBattle
                              : code == eRefusal::WAR_OVER ? common_GuildBattleOver
                              : size > GAME_ERRORS_ABOVE   ? common_CommandNotNow
                                                           : common_GuildBattleError);
    if (size <= 1) return text;
    return text + "\r\n" + ComMes(common_ErrorCommand, {m_ErrorInfo->mCommand}) + "\r\n" +
           ComMes(common_ErrorState, {size}) + "\r\n" + m_ErrorInfo->mErrorMessage;
}

void Handler::Answered(eUiBtnType) {
    if (m_DialogState != eState::WAIT_DLG) return;
    int32_t size = m_ErrorInfo ? std::abs(m_ErrorInfo->mStatusCode) : 0;
    m_DialogState = eState::DONE;
    if (size == AWAY_TOO_LONG)
        MenuGvGBtl::RequestTransitionTitleScene();
    else if (!IsGameError() && size <= GAME_ERRORS_ABOVE)
        MenuGvGBtl::RequestStartResult();
}

#include "scenes/ErrorPageStackBase.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameTextData.h"
#include "framework/screen/MenuMan.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "net/GameNetErrorCode.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/GameUiLoadingMain.h"

void ErrorPageStackBase::MenuInsert() { MenuCreate<ErrorPageMenuMain>(); }

void ErrorPageMenuMain::ResInsert() {
    ComMan::SetComBaseReleaseAll();
    JobAdd(&ErrorPageMenuMain::CallbackContUpdate);
}

void ErrorPageMenuMain::CallbackContUpdate() {
    if (m_StepMain != m_StepMainReq) {
        m_StepMain = m_StepMainReq;
        m_CntStepMain = -1;
    }
    ++m_CntStepMain;
    auto next = [&] { m_StepMainReq = static_cast<eStepMain>(m_StepMain + 1); };
    switch (m_StepMain) {
        case eStepMain::INIT_START:
            OpenDialog();
            GameManager::FadeIn();
            next();
            break;
        case eStepMain::CONT_WAIT_MAIN:
            if (!GameUiDialogMain::Instance() || m_Read) next();
            break;
        case eStepMain::CONT_WAIT_FADEOUT:
            if (m_CntStepMain == 0) GameManager::FadeOut();
            if (GameManager::IsFadeOut()) next();
            break;
        case eStepMain::FINISH:
            MenuMan::MenuStackPop();
            SceneErrorPage::SetFinishReq();
            break;
        default:
            break;
    }
}

void ErrorPageMenuMain::OpenDialog() {
    int32_t code = GameSceneBase::ErrorCode();
    std::string text = GameSceneBase::ErrorMessage();
    auto size = eDialogSize::SIZE_S;
    if (code == GameNetErrorCode::ERR_19005) {
        text = GameTextData::GetTextData(GameTextData::eTextNo::MAINTE_ERROR_DIALOG);
    } else if (code != GameNetErrorCode::ERR_NEW_APRI && code != GameNetErrorCode::ERR_NEW_VERSION &&
               code != GameNetErrorCode::ERR_TIMEOUT) {
        text = GameMessage::GetComErrorCodeMes(code, {text});
        if (std::ranges::count(text, '\n') >= 4) size = eDialogSize::SIZE_M;
    }
    Ask({.size = size, .text = text, .buttons = eAsk::OK}, this, [this](eUiBtnType answer) {
        m_Read = answer == eUiBtnType::Ok;
        if (!m_Read) OpenDialog();  // somebody has closed it, and nothing else leads on from here
    });
}

void SceneErrorPage::DoAwake() {
    ComUpdate::Create();
    GameUpdate::Create();
    GameTuto::Instance()->SetPlayFinish();
    GameTuto::Instance()->SetPlayForcedTermination();
    m_FinishReq = false;
    GameUpdate::Instance()->m_NowScene = GameUpdate::SceneType::ERROR;
    GameSound::Instance()->StopBgm();
    GameUiLoadingMain::Instance()->SetLoadingFinish();
    GameUiLoadingMain::Instance()->SetLoadingGaugeDisp(false);
    SetErrorPageClear();
}

void SceneErrorPage::DoUpdateGameMain() {
    if (GameTuto::Instance()->ChkPlay()) GameTuto::Instance()->SetPlayFinish();
    if (std::exchange(m_FinishReq, false)) NextScene("Title");
}

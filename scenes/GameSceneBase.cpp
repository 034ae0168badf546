#include "scenes/GameSceneBase.h"

#include "assets/ComAssetBundle.h"
#include "assets/CriDataMan.h"
#include "assets/SecretlyDownload.h"
#include "data/master/GameParamLoad.h"
#include "data/messages/GameMessage.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "framework/screen/MenuMan.h"
#include "game/GameManager.h"
#include "net/web/WebRequestManager.h"
#include "presentation/EffectManager.h"
#include "scenes/ErrorPageStackBase.h"
#include "scenes/GameAssetInstall.h"
#include "story/GameEventScriptMain.h"
#include "ui/GameUiMoviePlayer.h"

void GameSceneBase::DoUpdateMain() {
    DoUpdateGameMain();
    if (std::exchange(m_ErrorPageReq, false) && m_CntErrorPageReq < 0) m_CntErrorPageReq = 0;
    if (m_ErrorPageStartFg || m_CntErrorPageReq < 0) return;
    if (m_CntErrorPageReq == 0)
        GameManager::FadeOut();
    else if (GameManager::IsFadeOut() || m_CntErrorPageReq > 100)
        StartErrorPage();
    ++m_CntErrorPageReq;
}

void GameSceneBase::StartErrorPage() {
    GameManager::m_IsEnableAwakeTask = true;
    GameParamLoad::SetResetAll();
    GameMessage::SetResetAll();
    if (auto* movies = GameUiMoviePlayer::Instance()) movies->ForgetRequests();
    CriDataMan::DownloadAllBreak();
    GameAssetInstall::Release();
    ComAssetBundle::ForceLoadStop();
    SecretlyDownload::Reset();
    EffectManager::SetEffectParamRestart();
    if (auto* script = GameEventScriptMain::Instance()) {
        script->ForceStop();
        script->InitAll();
    }
    if (auto* gvg = GvGBtlStateContext::Instance())
        gvg->SetGvGTransitionState(GvGBtlStateContext::eGvGTransitionState::FIRST);
    MenuMan::DestroyMenuStack();
    MenuMan::MenuStackPop();
    ResMan::ResRemoveAll();
    WebRequestManager::Instance()->CancelAll();
    MenuMan::MenuStackNext(New<ErrorPageStackBase>(), "ErrorPage");
    m_ErrorPageStartFg = true;
    NextScene("ErrorPage");
}

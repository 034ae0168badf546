#include "game/MainSceneBase.h"

#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/sys/SceneAsyncLoader.h"
#include "framework/sys/SystemManager.h"
#include "game/GameManager.h"
#include "ui/ComKeyboard.h"
#include "ui/GameUiObjectPool.h"
#include "ui/SpinePool.h"

void MainSceneBase::Awake() {
    enableFade = true;
    mNextSceneName.clear();
    m_updateState = &MainSceneBase::UpdateEnter;
    SystemManager::Create();
    GameManager::Create();
    using Mask = SystemConst::LayerMask;
    if (auto* camera = Get<Camera>())
        camera->m_CullingMask &= ~(Mask::UserSprite | Mask::UserFade | Mask::UserMeshSprite);
    DoAwake();
}

void MainSceneBase::Update() {
    if (m_updateState) (this->*m_updateState)();
}

void MainSceneBase::OnDestroy() {
    if (Application::IsQuitting()) DoOnApplicationQuit();
}

void MainSceneBase::NextScene(const std::string& name) {
    mPrevSceneName = ScenePlayer::ActiveScene();
    mNextSceneName = name;
    if (auto* entry = ComKeyboard::GetInstance()) entry->OnClickCancel();  // it would lie over the next one
}

void MainSceneBase::UpdateEnter() {
    if (!DoUpdateEnter()) return;
    if (enableFade) GameManager::FadeIn();
    m_updateState = enableFade ? &MainSceneBase::UpdateEnterFadeIn : &MainSceneBase::UpdateMain;
}

void MainSceneBase::UpdateEnterFadeIn() {
    if (!GameManager::IsFading()) m_updateState = &MainSceneBase::UpdateMain;
}

void MainSceneBase::UpdateMain() {
    if (subScene) {
        (subScene.Get()->*subScene->update)();
        if (subScene->isEnd) {
            Ptr<SubSceneBase> ended = subScene;
            subScene = ended->nextScene;
            if (subScene) subScene->Enter(ended);
        }
        return;
    }
    DoUpdateMain();
    if (mNextSceneName.empty()) return;
    if (enableFade) GameManager::FadeOut();
    m_updateState = enableFade ? &MainSceneBase::UpdateLeaveFadeOut : &MainSceneBase::UpdateLeave;
}

void MainSceneBase::UpdateLeaveFadeOut() {
    if (!GameManager::IsFading()) m_updateState = &MainSceneBase::UpdateLeave;
}

void MainSceneBase::UpdateLeave() {
    if (!DoUpdateLeave()) return;
    asyncLoader = SceneAsyncLoader::Create(mNextSceneName);
    m_updateState = &MainSceneBase::UpdateLoad;
    GameUiObjectPool::Release(GameUiObjectPool::PoolType::Scene);
    SpinePool::SpineObj::Release(SpinePool::eCategory::Scene);
}

void MainSceneBase::UpdateLoad() {
    if (!asyncLoader || !asyncLoader->isLoaded()) return;
    asyncLoader->Owner()->Destroy();
    asyncLoader = nullptr;
}

void MainSceneBase::NextSubScene(Ptr<SubSceneBase> sub) {
    if (subScene) return subScene->NextSubScene(sub);
    subScene = sub;
    sub->Enter(nullptr);
}
void MainSceneBase::ReturnMainScene() {
    if (subScene) subScene->Leave();
}

SubSceneBase::SubSceneBase(MainSceneBase* main) : mainScene(main) {}

void SubSceneBase::Enter(SubSceneBase* previous) {
    if (previous) previous->nextScene = nullptr;
    isEnd = false;
    update = &SubSceneBase::UpdateEnter;
}
void SubSceneBase::UpdateEnter() {
    if (!DoUpdateEnter()) return;
    useFadeIn() ? GameManager::FadeIn() : GameManager::FadeReset();
    update = &SubSceneBase::UpdateEnterFadeIn;
}
void SubSceneBase::UpdateEnterFadeIn() {
    if (!GameManager::IsFading()) update = &SubSceneBase::UpdateMain;
}
void SubSceneBase::UpdateMain() { DoUpdateMain(); }
void SubSceneBase::Leave() {
    useFadeOut() ? GameManager::FadeOut() : GameManager::FadeReset();
    update = &SubSceneBase::UpdateLeaveFadeOut;
}
void SubSceneBase::UpdateLeaveFadeOut() {
    if (!GameManager::IsFading()) update = &SubSceneBase::UpdateLeave;
}
void SubSceneBase::UpdateLeave() {
    if (DoUpdateLeave()) isEnd = true;
}
void SubSceneBase::NextSubScene(Ptr<SubSceneBase> next) {
    nextScene = std::move(next);
    Leave();
}

void PausableBehaviour::Update() { isPause || IsPause() ? PausableInPause() : PausableUpdate(); }

void BootBlankScene::Update() { ScenePlayer::Load("Boot"); }

/*
 * Defines the out-of-line members of MainSceneBase and BootBlankScene, each reporting its
 * qualified name to NotBuilt. None of them calls a Do step, changes the state pointer or stores a
 * scene name. OnQuit then answers false.
 */
#include "framework/shell/MainSceneBase.h"

void MainSceneBase::NextScene(const std::string&) { NotBuilt("MainSceneBase::NextScene"); }
void MainSceneBase::UpdateEnter() { NotBuilt("MainSceneBase::UpdateEnter"); }
void MainSceneBase::UpdateEnterFadeIn() { NotBuilt("MainSceneBase::UpdateEnterFadeIn"); }
void MainSceneBase::UpdateMain() { NotBuilt("MainSceneBase::UpdateMain"); }
void MainSceneBase::UpdateLeaveFadeOut() { NotBuilt("MainSceneBase::UpdateLeaveFadeOut"); }
void MainSceneBase::UpdateLeave() { NotBuilt("MainSceneBase::UpdateLeave"); }
void MainSceneBase::Awake() { NotBuilt("MainSceneBase::Awake"); }
void MainSceneBase::Update() { NotBuilt("MainSceneBase::Update"); }
bool MainSceneBase::OnQuit() {
    NotBuilt("MainSceneBase::OnQuit");
    return {};
}
void MainSceneBase::UpdateLoad() { NotBuilt("MainSceneBase::UpdateLoad"); }
void BootBlankScene::Update() { NotBuilt("BootBlankScene::Update"); }

#include "scenes/SceneHome.h"

#include "framework/screen/MenuMan.h"
#include "framework/shell/GameUpdate.h"
#include "scenes/MenuBootStack.h"

SceneHome::SceneTab SceneHome::GetNowScene() {
    NotBuilt("SceneHome::GetNowScene");
    return {};
}
SceneHome::SceneTab SceneHome::GetNextScene() {
    NotBuilt("SceneHome::GetNextScene");
    return {};
}
SceneHome::SceneTab SceneHome::GetPrevSceneTab() {
    NotBuilt("SceneHome::GetPrevSceneTab");
    return {};
}
bool SceneHome::IsTransition() {
    NotBuilt("SceneHome::IsTransition");
    return {};
}
void SceneHome::SetIsTransition(bool) { NotBuilt("SceneHome::SetIsTransition"); }
void SceneHome::Transition(SceneTab, Argument, bool) { NotBuilt("SceneHome::Transition"); }
void SceneHome::TransitionNotRelease(SceneTab, Argument, bool) { NotBuilt("SceneHome::TransitionNotRelease"); }
void SceneHome::PrevTransition(bool, Argument) { NotBuilt("SceneHome::PrevTransition"); }
void SceneHome::ResetPrevList() { NotBuilt("SceneHome::ResetPrevList"); }
void SceneHome::AddPrevSceneList(SceneTab, Argument) { NotBuilt("SceneHome::AddPrevSceneList"); }
SceneHome::Argument SceneHome::NowSceneArgment() {
    NotBuilt("SceneHome::NowSceneArgment");
    return {};
}
void SceneHome::SetNowSceneArgment(Argument) { NotBuilt("SceneHome::SetNowSceneArgment"); }
SceneHome::Argument SceneHome::NextSceneArgument() {
    NotBuilt("SceneHome::NextSceneArgument");
    return {};
}
void SceneHome::SetPushBackHomeEvent(std::function<void()>) { NotBuilt("SceneHome::SetPushBackHomeEvent"); }
void SceneHome::SetPushBackEvent(std::function<void()>) { NotBuilt("SceneHome::SetPushBackEvent"); }
void SceneHome::SetWaitTransitFlag(std::function<bool()>) { NotBuilt("SceneHome::SetWaitTransitFlag"); }
SceneHome::eUseListType SceneHome::UseListType() {
    NotBuilt("SceneHome::UseListType");
    return {};
}
void SceneHome::SetUseListType(eUseListType) { NotBuilt("SceneHome::SetUseListType"); }
bool SceneHome::CheckDispatchStack() {
    NotBuilt("SceneHome::CheckDispatchStack");
    return true;
}
void SceneHome::SetInstanceClear() { NotBuilt("SceneHome::SetInstanceClear"); }
void SceneHome::TransitionBattle() { NotBuilt("SceneHome::TransitionBattle"); }
void SceneHome::TransitionTitle() { NotBuilt("SceneHome::TransitionTitle"); }
bool SceneHome::WaitUGUIRuntime() {
    NotBuilt("SceneHome::WaitUGUIRuntime");
    return {};
}
bool SceneHome::IsTransitCheck_NoFade(SceneTab) {
    NotBuilt("SceneHome::IsTransitCheck_NoFade");
    return {};
}
bool SceneHome::IsTransitCheck_NoFade(SceneTab, SceneTab) {
    NotBuilt("SceneHome::IsTransitCheck_NoFade");
    return {};
}
void SceneHome::DoAwake() {
    NotBuilt("SceneHome::DoAwake");
    enableFade = false;
    ComUpdate::Create();
    GameUpdate::Create();
    GameUpdate::Instance()->m_NowScene = GameUpdate::SceneType::HOME;
    if (!std::exchange(SkipCreateBootFlag, false)) MenuMan::MenuStackNext(New<MenuBootStack>());
}
void SceneHome::DoUpdateGameMain() { NotBuilt("SceneHome::DoUpdateGameMain"); }
bool SceneHome::DoUpdateLeave() {
    NotBuilt("SceneHome::DoUpdateLeave");
    return true;
}
void SceneHome::Transition(eSceneTranType, Argument, bool) { NotBuilt("SceneHome::Transition by its type"); }

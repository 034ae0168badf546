/*
 * Gives each GameManager member a body that hands its own qualified name to NotBuilt. The
 * parameters are unnamed, so no argument has an effect, and no body reads or changes the object's
 * state. Members with a result follow the report with a value-initialised one: false, 0, a null
 * pointer or an empty Task. No member calls another, so there is no order to keep between them
 * here.
 */
#include "framework/shell/GameManager.h"

void GameManager::Create() { NotBuilt("GameManager::Create"); }
void GameManager::Release() { NotBuilt("GameManager::Release"); }
void GameManager::SetFrameRate(int32_t) { NotBuilt("GameManager::SetFrameRate"); }
void GameManager::SetFrameRateSw() { NotBuilt("GameManager::SetFrameRateSw"); }
void GameManager::AddAndroidBackTask(BackTask, bool, int32_t) { NotBuilt("GameManager::AddAndroidBackTask"); }
void GameManager::PopAndroidBackTask(int32_t) { NotBuilt("GameManager::PopAndroidBackTask"); }
void GameManager::ClearAndroidBackTask() { NotBuilt("GameManager::ClearAndroidBackTask"); }
void GameManager::VokeAndroidBackTask(int32_t) { NotBuilt("GameManager::VokeAndroidBackTask"); }
void GameManager::FadeIn(float, eFadeType) { NotBuilt("GameManager::FadeIn"); }
void GameManager::FadeOut(float, eFadeType) { NotBuilt("GameManager::FadeOut"); }
void GameManager::FadeReset() { NotBuilt("GameManager::FadeReset"); }
// Reports the same name as the overload without parameters, so the text alone does not tell which
// of the two was called.
void GameManager::FadeReset(float, float, float, float) { NotBuilt("GameManager::FadeReset"); }
bool GameManager::IsFading() {
    NotBuilt("GameManager::IsFading");
    // An empty brace list makes a bool false, so a caller that waits for a fade to end goes
    // straight on.
    return {};
}
bool GameManager::IsFadeAll() {
    NotBuilt("GameManager::IsFadeAll");
    return {};
}
bool GameManager::IsFadeOut() {
    NotBuilt("GameManager::IsFadeOut");
    return {};
}
void GameManager::InitVibration() { NotBuilt("GameManager::InitVibration"); }
void GameManager::StartVibration() { NotBuilt("GameManager::StartVibration"); }
void GameManager::Vibration() { NotBuilt("GameManager::Vibration"); }
::GameExitDialog* GameManager::GameExitDialog() {
    // The return type needs its leading :: because inside the class the plain name means this
    // method, not the type.
    NotBuilt("GameManager::GameExitDialog");
    return {};
}
void GameManager::Awake() { NotBuilt("GameManager::Awake"); }
void GameManager::Update() { NotBuilt("GameManager::Update"); }
void GameManager::OnPause(bool) { NotBuilt("GameManager::OnPause"); }
bool GameManager::OnQuit() {
    NotBuilt("GameManager::OnQuit");
    return {};
}
int32_t GameManager::FindBackTask(int32_t) {
    NotBuilt("GameManager::FindBackTask");
    return {};
}
void GameManager::Initialize() { NotBuilt("GameManager::Initialize"); }
void GameManager::CreateUgui() { NotBuilt("GameManager::CreateUgui"); }
Task GameManager::FailLoadChara() {
    NotBuilt("GameManager::FailLoadChara");
    // With no co_await or co_return in the body this is an ordinary function, not a coroutine: the
    // report is made during the call and a default Task is handed back.
    return {};
}

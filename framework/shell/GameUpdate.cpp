/*
 * Defines the members of GameUpdate and ComUpdate, each of which passes its own qualified name to
 * NotBuilt. Arguments are ignored and neither class's state is touched. Where a result is due, a
 * value-initialised one follows: zero, false or a null pointer. The two classes do not call each
 * other here.
 */
#include "framework/shell/GameUpdate.h"

void GameUpdate::Create() { NotBuilt("GameUpdate::Create"); }
void GameUpdate::SetGameSpeed(float) { NotBuilt("GameUpdate::SetGameSpeed"); }
float GameUpdate::GetFrameSec() {
    NotBuilt("GameUpdate::GetFrameSec");
    // Gives 0.0f, so time steps multiplied by it come to nothing, and code that divides by it must
    // check first.
    return {};
}
void GameUpdate::SetCanvasRaycastOffReq() { NotBuilt("GameUpdate::SetCanvasRaycastOffReq"); }
void GameUpdate::SetCanvasRaycastOffEnable(bool) { NotBuilt("GameUpdate::SetCanvasRaycastOffEnable"); }
bool GameUpdate::IsCanvasRaycastEnable() {
    NotBuilt("GameUpdate::IsCanvasRaycastEnable");
    // Gives false, which a caller reads as raycasts being off, whatever was passed to
    // SetCanvasRaycastOffEnable.
    return {};
}
void GameUpdate::UpdateAnchorAdjust(int32_t) { NotBuilt("GameUpdate::UpdateAnchorAdjust"); }
GameClock* GameUpdate::Clock() const {
    NotBuilt("GameUpdate::Clock");
    // A null pointer: callers have to test it before use. The same holds for WebView and
    // LocalNotification below.
    return {};
}
::WebView* GameUpdate::WebView() const {
    // The method has the name of the type it returns, hence the :: in front of the return type.
    NotBuilt("GameUpdate::WebView");
    return {};
}
::LocalNotification* GameUpdate::LocalNotification() const {
    NotBuilt("GameUpdate::LocalNotification");
    return {};
}
int32_t GameUpdate::ContAccessRetryCallback() {
    NotBuilt("GameUpdate::ContAccessRetryCallback");
    // Gives 0 whatever happened before, so the number carries no information about a retry.
    return {};
}
void GameUpdate::SetAdjustRequest(eAdjustType, int32_t) { NotBuilt("GameUpdate::SetAdjustRequest"); }
void GameUpdate::SetAdjustRequestUserLogin(eAdjustType, const std::string&) {
    NotBuilt("GameUpdate::SetAdjustRequestUserLogin");
}
void GameUpdate::ContCleanCacheAll() { NotBuilt("GameUpdate::ContCleanCacheAll"); }
void GameUpdate::ContCleanCacheBinary() { NotBuilt("GameUpdate::ContCleanCacheBinary"); }
void GameUpdate::SetFileDeleteError(const std::string&) { NotBuilt("GameUpdate::SetFileDeleteError"); }
void GameUpdate::Awake() { NotBuilt("GameUpdate::Awake"); }
void GameUpdate::Start() { NotBuilt("GameUpdate::Start"); }
void GameUpdate::Update() { NotBuilt("GameUpdate::Update"); }
void GameUpdate::OnPause(bool) { NotBuilt("GameUpdate::OnPause"); }
void GameUpdate::OnDestroy() { NotBuilt("GameUpdate::OnDestroy"); }
void GameUpdate::CreateUgui() { NotBuilt("GameUpdate::CreateUgui"); }
void GameUpdate::CreateCanvas(int32_t) { NotBuilt("GameUpdate::CreateCanvas"); }
void GameUpdate::ContCanvasUpdate() { NotBuilt("GameUpdate::ContCanvasUpdate"); }
void ComUpdate::Create() { NotBuilt("ComUpdate::Create"); }
void ComUpdate::SetOpenBrowser(const std::string&) { NotBuilt("ComUpdate::SetOpenBrowser"); }
void ComUpdate::Awake() { NotBuilt("ComUpdate::Awake"); }
void ComUpdate::Update() { NotBuilt("ComUpdate::Update"); }

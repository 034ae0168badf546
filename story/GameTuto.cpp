#include "story/GameTuto.h"

GameTuto::GameTuto() {}
GameTuto::~GameTuto() {}
GameTuto* GameTuto::Create() {
    if (!m_Instance) m_Instance = New<GameTuto>();
    return m_Instance;
}
bool GameTuto::SetClearAccessReq(int32_t, bool) {
    NotBuilt("GameTuto::SetClearAccessReq");
    return {};
}
void GameTuto::SetTutoListSave(const std::vector<TutorialList>&) { NotBuilt("GameTuto::SetTutoListSave"); }
bool GameTuto::SetStartReq(int32_t, int32_t, bool) {
    NotBuilt("GameTuto::SetStartReq");
    return {};
}
bool GameTuto::ForceStartReq(int32_t) {
    NotBuilt("GameTuto::ForceStartReq");
    return {};
}
void GameTuto::InitPlayStart() { NotBuilt("GameTuto::InitPlayStart"); }
int32_t GameTuto::GetStepScript() const {
    NotBuilt("GameTuto::GetStepScript");
    return {};
}
int32_t GameTuto::GetStepScriptNeedInput() const {
    NotBuilt("GameTuto::GetStepScriptNeedInput");
    return {};
}
bool GameTuto::DisableNext() const {
    NotBuilt("GameTuto::DisableNext");
    return {};
}
void GameTuto::SetDisableNext(bool) { NotBuilt("GameTuto::SetDisableNext"); }
bool GameTuto::IsActiveTutorialLayout() const {
    NotBuilt("GameTuto::IsActiveTutorialLayout");
    return {};
}
void GameTuto::SetStepScriptNext() { NotBuilt("GameTuto::SetStepScriptNext"); }
void GameTuto::SetStepScriptReq(int32_t) { NotBuilt("GameTuto::SetStepScriptReq"); }
void GameTuto::SetPlayFinish() { NotBuilt("GameTuto::SetPlayFinish"); }
void GameTuto::SetPlayForcedTermination() { NotBuilt("GameTuto::SetPlayForcedTermination"); }
void GameTuto::ContUpdate() { NotBuilt("GameTuto::ContUpdate"); }

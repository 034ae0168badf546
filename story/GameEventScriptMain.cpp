#include "story/GameEventScriptMain.h"

#include "story/GameEventScriptMenu.h"
#include "story/GameEventScriptPlay.h"

GameEventScriptMain::GameEventScriptMain() = default;
GameEventScriptMain::~GameEventScriptMain() = default;
GameEventScriptMain* GameEventScriptMain::Create() {
    if (!m_Instance) m_Instance = New<GameEventScriptMain>();
    return m_Instance;
}
void GameEventScriptMain::InitAll() { NotBuilt("GameEventScriptMain::InitAll"); }
void GameEventScriptMain::SetEventStartReq(const std::string&, bool, bool, eLayoutType, bool) {
    NotBuilt("GameEventScriptMain::SetEventStartReq");
}
bool GameEventScriptMain::IsPreInit() const { return false; }
void GameEventScriptMain::EventStartReq() { NotBuilt("GameEventScriptMain::EventStartReq"); }
int32_t GameEventScriptMain::GetSelectPoint() const { return 0; }
void GameEventScriptMain::ContUpdate() { NotBuilt("GameEventScriptMain::ContUpdate"); }
void GameEventScriptMain::ForceStop() { NotBuilt("GameEventScriptMain::ForceStop"); }

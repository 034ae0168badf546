#include "story/GameEventScriptMain.h"

GameEventScriptMain* GameEventScriptMain::Create() {
    if (!m_Instance) m_Instance = New<GameEventScriptMain>();
    return m_Instance;
}
void GameEventScriptMain::InitAll() { NotBuilt("GameEventScriptMain::InitAll"); }
void GameEventScriptMain::ContUpdate() { NotBuilt("GameEventScriptMain::ContUpdate"); }
void GameEventScriptMain::ForceStop() { NotBuilt("GameEventScriptMain::ForceStop"); }

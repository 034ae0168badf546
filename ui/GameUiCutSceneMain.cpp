#include "ui/GameUiCutSceneMain.h"

GameUiCutSceneMain* GameUiCutSceneMain::Create() {
    if (!m_Instance) m_Instance = New<GameUiCutSceneMain>();
    return m_Instance;
}
void GameUiCutSceneMain::ContUpdate() { NotBuilt("GameUiCutSceneMain::ContUpdate"); }

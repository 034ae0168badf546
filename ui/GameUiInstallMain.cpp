#include "ui/GameUiInstallMain.h"

bool GameUiInstallMain::ContLoadMain(bool) {
    NotBuilt("GameUiInstallMain::ContLoadMain");
    m_StopButtonFg = false;
    return true;
}
void GameUiInstallMain::ContMain() { NotBuilt("GameUiInstallMain::ContMain"); }
void GameUiInstallMain::SetRelease() { NotBuilt("GameUiInstallMain::SetRelease"); }

#include "devtools/MenuDebug.h"

#include "ui/GameUiLoadingMain.h"

void MenuDebug::ContMain() {
    GameUiLoadingMain::Instance()->SetLoadingFinish();
    NotBuilt("the developer menu");
}

#include "devtools/menus/MenuDebug.h"

#include "engine/base/Clock.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiLoadingMain.h"

bool MenuDebug::IsOpen() { return Clock::FrameCount() - s_Frame <= 1; }
void MenuDebug::Toggle() { IsOpen() ? SceneHome::PrevTransition() : SceneHome::Transition(SceneHome::SceneTab::SCENE_DEBUG); }

void MenuDebug::ContMain() {
    s_Frame = Clock::FrameCount();
    GameUiLoadingMain::Instance()->SetLoadingFinish();
    NotBuilt("the developer menu");
}

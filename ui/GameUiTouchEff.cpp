#include "ui/GameUiTouchEff.h"

void GameUiTouchEff::ContLoadMain() { NotBuilt("GameUiTouchEff::ContLoadMain"); }
void GameUiTouchEff::ContMain() { NotBuilt("GameUiTouchEff::ContMain"); }

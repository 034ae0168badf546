#include "scenes/GameExitDialog.h"

void GameExitDialog::ContMainUpdate() { NotBuilt("GameExitDialog::ContMainUpdate"); }
void GameExitDialog::SetOnApplicationQuit() { NotBuilt("GameExitDialog::SetOnApplicationQuit"); }

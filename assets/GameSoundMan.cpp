#include "assets/GameSoundMan.h"

void GameSoundMan::UnloadBgmAll() { NotBuilt("GameSoundMan::UnloadBgmAll"); }

#include "scenes/GameAssetInstall.h"

void GameAssetInstall::Release() { NotBuilt("GameAssetInstall::Release"); }
